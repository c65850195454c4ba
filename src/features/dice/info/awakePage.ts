/*
 * Fills the shared sheet with the figures of a die's current awakening. Two switches flip a flag
 * each and run `setInfo` again on the remembered die, so everything shown follows from the die and
 * these flags. Awakening itself is left to the listener, which hears of it after the player
 * confirms in a panel.
 */
import { InfoMode } from '../../../common';
import { button, picture } from '../../../engine';
import type { DiceEntity } from '../../../model';
import { t } from '../../../tables';
import { awakeningOf, awakeningText } from '../attributes';
import { DiceAwakePanel } from './awakePanel';
import { InfoChoice } from './choices';
import { DiceSheet } from './diceSheet';

const width = 192;

/** The awakening page, with versus or co-op figures. Emits the same events as `DiceInfoContainer`. */
export class DiceAwakeContainer extends DiceSheet {
  readonly btnUse;
  private readonly btnAwake;
  private readonly btnMode = this.addSwitch(0, '', () => this.toggle('isCoop'));
  private readonly btnEffect = this.addSwitch(1, '', () => this.toggle('showsEffect'));
  /**
   * Sits where the second switch is, at 196 + 142 = 338. The two do not collide: this shows at
   * zero awakenings, the switch only above zero.
   */
  private readonly unawake = picture(this, { src: 'diceres/unawake.png', x: 338, y: 166, touchable: false });
  private vo: DiceEntity | undefined;
  private isCoop = false;
  private showsEffect = false;

  constructor(private readonly type: InfoMode) {
    super();
    this.btnAwake = button(this.buttons, { width, look: 'yellow', onTap: () => this.showAwakePanel() });
    this.btnUse = button(this.buttons, {
      width,
      name: 'btnUse',
      look: 'blue',
      text: t('使用'),
      onTap: () => this.emit('.use'),
    });
    this.btnAwake.visible = this.btnUse.visible = type === InfoMode.owned;
    // For a die viewed in another mode, a single button that asks for removal replaces the two
    // actions.
    if (type === InfoMode.owned) return;
    button(this.buttons, { width, look: 'yellow', text: t('确定'), onTap: () => this.emit('.remove') });
  }

  setInfo(vo: DiceEntity): void {
    this.vo = vo;
    const { awakennum, isMaxAwake, awakeConsume: current, nextAwakeConsume: next } = vo;
    // Without a row for the awakening the sheet keeps its former content.
    if (!current) return;
    const { isCoop, showsEffect } = this;
    this.showHead(vo, awakeningText(awakennum), isCoop ? current.describe1 : current.describe, true);
    this.noteTxt.text = current.describe2;
    // Passing the current row as the next one makes all differences zero, so no gains appear until
    // the player asks for them.
    this.showAttributes(awakeningOf(vo, current, showsEffect ? next : current, isCoop), 'diceres/attr_lvup_bg.png');
    // Before the first awakening the figures are only a preview, hence grey.
    for (const cell of this.cells) cell.grey = !awakennum;
    this.unawake.visible = !awakennum;
    this.btnMode.text = isCoop ? t('对战模式') : t('协同模式');
    this.btnEffect.text = showsEffect ? t('取消查看') : t('升级效果');
    this.btnEffect.visible = this.type === InfoMode.owned && awakennum > 0 && !isMaxAwake;
    this.btnAwake.disabled = isMaxAwake;
    this.btnAwake.text = isMaxAwake ? t('已满级') : awakennum ? t('升级') : t('觉醒');
  }

  private toggle(view: 'isCoop' | 'showsEffect'): void {
    this[view] = !this[view];
    if (this.vo) this.setInfo(this.vo);
  }

  private showAwakePanel(): void {
    // The panel relies on a next awakening, so a die at the maximum must not get here.
    if (this.vo && !this.vo.isMaxAwake) new DiceAwakePanel(this.vo, () => this.emit('.choose', InfoChoice.awaken)).openAlert();
  }
}
