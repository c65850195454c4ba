/*
 * Shows a die's figures at its level and reports the player's choices as events; it changes
 * neither the die nor the gold itself. `setInfo` is the entry for new data and also refreshes
 * prices and button visibility. The science switch changes which gains the cells show, while the
 * star switch exchanges the cells for a second grid in the same place.
 */
import { costButton, formatValue, InfoMode } from '../../../common';
import { button, grid, label, Node, picture } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { ColorEnum, type DiceVo, Locale, t } from '../../../tables';
import { AttributeView, attributesOf, noValue } from '../attributes';
import { InfoChoice } from './choices';
import { DiceSheet } from './diceSheet';
import { DiceUpgradeInfo } from './upgradeInfo';

/**
 * Indexed by `AttributeView`, so the order must match the values of that enum.
 */
const grounds = ['diceres/attr_lvup_bg.png', 'diceres/attr_scienceup_bg.png', 'diceres/attr_sp_bg.png'];

/** What the die gains with one more pip. */
class DiceStarElement extends Node {
  private readonly text;

  constructor(parent: Node, pip: number) {
    super(parent, { width: 288, height: 86 });
    picture(this, { src: 'diceres/attr_bg.png', slice: '14,14,14,14', width: 288, height: 86 });
    picture(this, { src: `diceres/start_point_${pip}.png`, x: 12, y: 11 });
    this.text = label(this, { look: 'caption', x: 84, y: 5, width: 194, height: 74, valign: 'middle', wrap: true });
    this.text.overflow = 'shrink';
  }

  setInfo(text: string): void {
    // An empty text in the table means that this pip brings nothing.
    this.text.text = text || noValue;
  }
}

const size = { width: 192, height: 84 };
const pips = [1, 2, 3, 4, 5, 6] as const;

/** A die at its level. Emits '.choose' with an `InfoChoice`, '.use' and '.remove'. */
export class DiceInfoContainer extends DiceSheet {
  readonly btnUse;
  private readonly btnLevelup;
  private readonly btnUpgradeAll;
  private readonly btnScience = this.addSwitch(0, t('查看科技'), () => this.switchScience());
  private readonly btnStar = this.addSwitch(1, t('点数提升'), () => this.switchStars());
  private readonly btnDetail = this.addSwitch(2, t('攻略'), () => this.emit('.choose', InfoChoice.guide));
  /**
   * Lies exactly over the attributes, so one of the two grids has to be hidden.
   */
  private readonly stars = grid(this, { columns: 2, spaceX: 12, spaceY: 10, centerX: 0, y: this.attributes.y, visible: false });
  private vo: DiceEntity | undefined;
  private showType = AttributeView.level;

  constructor(
    private readonly type: InfoMode,
    action = t('确定'),
  ) {
    super();
    // Stays hidden until `showDetail` reports that a guide exists.
    this.btnDetail.visible = false;
    for (const pip of pips) new DiceStarElement(this.stars, pip);
    const isOwned = type === InfoMode.owned;
    const upgradeAll = () => this.emit('.choose', InfoChoice.upgradeAll);
    this.btnUpgradeAll = costButton(this.buttons, { ...size, look: 'blue', currency: 'gold', onTap: upgradeAll });
    const cost = { look: 'yellow', text: t('升级'), currency: 'gold' } as const;
    this.btnLevelup = costButton(this.buttons, { ...size, ...cost, onTap: () => this.levelup() });
    this.btnUse = button(this.buttons, {
      ...size,
      name: 'btnUse',
      look: 'blue',
      text: t('使用'),
      onTap: () => this.emit('.use'),
    });
    // Hidden buttons leave no gap in the row, so the other modes can add their single button to
    // it.
    this.btnUpgradeAll.visible = this.btnLevelup.visible = this.btnUse.visible = isOwned;
    if (isOwned) return;
    // Outside the owned mode the button emits the same choice as an upgrade, whatever its text
    // says; the listener has to know what it means there.
    const confirm = () => this.emit('.choose', InfoChoice.upgrade);
    button(this.buttons, { ...size, look: 'yellow', text: action, onTap: confirm });
  }

  showDetail(hasGuide: boolean): void {
    this.btnDetail.visible = hasGuide;
  }

  setInfo(vo: DiceEntity): void {
    this.vo = vo;
    const row = vo.dice as DiceVo;
    const { isMax, enough, diceConsume } = vo;
    this.showHead(vo, `${t('x级', [vo.level])}  ${t(`dice_qulity_name_${row.quality}`)}`, row.describe);
    // Called without a view, so new data brings back the usual one.
    this.showScience();
    (this.stars.children as DiceStarElement[]).forEach((star, i) => {
      // The table keeps the six texts in separate fields, numbered from 1.
      star.setInfo(row[`risestar${pips[i]}`]);
    });
    // A die without a row of upgrade costs counts as a gain of 0.
    const gain = [ColorEnum.COLOR_GREEN_TEXT, `+${formatValue(1, diceConsume?.critratedamage ?? 0)}`];
    this.noteTxt.text = isMax || !enough ? '' : (Locale.getHtmlString('提升等级暴击伤害加x', gain) ?? '');
    // The rest concerns upgrade buttons, which are hidden in the other modes.
    if (this.type !== InfoMode.owned) return;
    const { count, gold } = vo.upgrades;
    this.btnLevelup.visible = !isMax;
    this.btnLevelup.price = diceConsume?.consumegold ?? 0;
    // With a single affordable level this button would do the same as the ordinary upgrade, so it
    // needs at least two.
    this.btnUpgradeAll.visible = enough && count > 1;
    this.btnUpgradeAll.text = t('升x级', [count]);
    this.btnUpgradeAll.price = gold;
  }

  /**
   * The default is evaluated at each call, and passing `undefined` selects it as well.
   */
  private showScience(view = this.usualView): void {
    this.showType = view;
    if (this.vo) this.showAttributes(attributesOf(this.vo, view), grounds[view]);
  }

  private get usualView(): AttributeView {
    // Science level 1 adds nothing in battle, so the battle view is used from level 2 on.
    return this.type === InfoMode.battle && (this.vo?.scienceLv ?? 0) > 1 ? AttributeView.battle : AttributeView.level;
  }

  private switchScience(): void {
    const isOn = this.showType === AttributeView.powerUp;
    // Switching off returns to the usual view, which in battle mode may be the battle view and not
    // the level view.
    this.showScience(isOn ? undefined : AttributeView.powerUp);
    this.btnScience.text = isOn ? t('查看科技') : t('取消查看');
  }

  private switchStars(): void {
    const { stars, attributes } = this;
    stars.visible = !stars.visible;
    // Derived from the new state of the stars, so exactly one grid is visible after each tap.
    attributes.visible = !stars.visible;
    this.btnStar.text = stars.visible ? t('取消查看') : t('点数提升');
  }

  private levelup(): void {
    if (!this.vo || this.vo.isMax) return;
    // If the die lacks what it needs, the player gets an explaining window instead of a choice.
    // Its callback asks for this page to be removed.
    if (this.vo.enough) this.emit('.choose', InfoChoice.upgrade);
    else new DiceUpgradeInfo(this.vo, () => this.emit('.remove')).openAlert();
  }
}
