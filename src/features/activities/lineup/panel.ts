import {
  CloseType,
  changeSecondToDateString1,
  comboValue,
  DiceIcon,
  paper,
  StageClosePanel,
  showArticleTip,
} from '../../../common';
import { buttonOf, Rewards, showButton } from '../../../common/activity';
import { button, label, list, markup, Node, picture, type Row, row } from '../../../engine';
import { diceList } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, ColorEnum, DataBase, Locale, t } from '../../../tables';
import type { NoviceCombinationInfo } from './model';

export type Step = Message<'ActivationDice'>;
export type Source = Message<'RecommendedDice'>;

const html = (key: string, ...parameters: (string | number)[]) => Locale.getHtmlString(key, parameters) ?? '';
const width = 612;
const owned = 1;

/** A reward for owning some of the dice. The last one tells what all five together do. */
class NoviceCombinationElement extends Node implements Row<Step> {
  private readonly ground = picture(this, { width, height: 148 });
  private readonly light = picture(this, { src: 'novicecombination/light.png', right: -14, top: -20, touchable: false });
  private readonly text = markup(this, { look: 'amount', x: 20, y: 10, height: 40, valign: 'middle' });
  private readonly skillName = picture(this, { y: 10, width: 170, height: 42, fit: 'inside' });
  private readonly value = markup(this, {
    look: 'caption',
    right: 72,
    y: 10,
    width: 220,
    height: 40,
    align: 'right',
    valign: 'middle',
  });
  private readonly rewards = new Rewards(this, { x: 16, y: 60, size: 74 });
  private readonly btn = button(this, { look: 'yellow-small', width: 150, height: 54, right: 20, y: 70 });
  private entry!: { step: Step; index: number };

  constructor(
    parent: Node,
    private readonly event: () => NoviceCombinationInfo | undefined,
    press: (step: Step, index: number) => void,
  ) {
    super(parent, { width, height: 148 });
    this.value.overflow = 'shrink';
    this.btn.on('tap', () => press(this.entry.step, this.entry.index));
  }

  show(step: Step, index: number): void {
    this.entry = { step, index };
    const event = this.event();
    const combo = index === (event?.dicellist.length ?? 0) - 1 ? event?.skill : undefined;
    this.ground.src = `novicecombination/shouji_content_${combo ? 3 : 2}.png`;
    this.light.visible = this.skillName.visible = this.value.visible = !!combo;
    this.text.text = combo
      ? html('全部获取激活', ColorEnum.COLOR_YELLOW_TEXT)
      : html('任意获得x个骰子', ColorEnum.COLOR_RED_TEXT, step.hasnum);
    if (combo) {
      this.skillName.src = combo.skill.nameIcon;
      this.skillName.x = this.text.x + this.text.textWidth + 5;
      this.value.text = html(
        '组合技的数值',
        combo.group.describe,
        ColorEnum.COLOR_YELLOW_TEXT,
        comboValue(combo.skill, combo.group),
      );
    }
    this.rewards.setItems(step.rewards);
    showButton(this.btn, buttonOf(step.status, '未获取'));
  }
}

/** Emits '.click' with a step and its index. */
export class NoviceCombinationPanel extends StageClosePanel {
  private event: NoviceCombinationInfo | undefined;
  private readonly strip = picture(this.body, { src: 'novicecombination/shouji_dj.png', centerX: 0, y: 336 });
  private readonly dice = row(this.strip, { y: 14, space: 30 });
  private readonly hint = picture(this.body, { src: 'novicecombination/shouji_content_4.png', centerX: 0, y: 460 });
  readonly contentbtn = button(this.hint, { look: 'blue-small', text: t('获取途径'), width: 150, right: 8, centerY: 0 });
  private readonly steps;
  private readonly timeTxt = label(this.body, { look: 'caption', width: 680, bottom: 22, height: 28, align: 'center' });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}shouji_bg.png`, closeType: CloseType.both });
    picture(this.body, { src: 'novicecombination/banner.png', centerX: 0, y: 234 });
    const text = t('单体爆发、群攻输出、升点补给、伤害加深');
    label(this.hint, { look: 'small', text, x: 16, width: 430, height: 56, valign: 'middle', wrap: true, overflow: 'shrink' });
    const press = (step: Step, index: number) => this.emit('.click', step, index);
    const make = (parent: Node) => new NoviceCombinationElement(parent, () => this.event, press);
    this.steps = list<Step>(this.body, { x: 34, y: 530, width, height: 536, space: 10, row: make });
  }

  setInfo(event: NoviceCombinationInfo): void {
    this.event = event;
    this.steps.items = event.dicellist;
    this.dice.clear();
    for (const { diceid, type } of event.dice) {
      const cell = new Node(this.dice, { width: 84, height: 92 });
      const die = diceList.getDiceAlways(diceid);
      const icon = new DiceIcon(cell, { x: 7, width: 70, height: 70 });
      icon.setInfo(die);
      icon.levelBg.visible = icon.typeImg.visible = false;
      icon.dice.grey = type !== owned;
      icon.showTip = true;
      const name = die?.dice?.article?.name ?? '';
      label(cell, { look: 'small', text: name, x: -10, y: 70, width: 104, align: 'center', overflow: 'shrink' });
    }
    this.dice.x = (width - this.dice.width) / 2;
    this.setTime(event);
  }

  setTime({ enttime }: NoviceCombinationInfo): void {
    this.timeTxt.text = t('活动倒计时x', [changeSecondToDateString1(Math.max(0, Math.floor(enttime / 1000)))]);
  }
}

/** Pictures of the places where dice come from. */
const places = ['tz_guiche', 'tz_shensheng', 'tz_zhanqi', 'tz_jiping', 'tz_moxing'];

class NoviceCombinationAlertElement extends Node implements Row<Source> {
  private readonly way = picture(this, { x: 8, y: 6 });
  private readonly icon = picture(this, { x: 14, y: 66, width: 76, height: 70, fit: 'inside' });
  private readonly text = label(this, {
    look: 'amount',
    x: 108,
    y: 66,
    width: 290,
    height: 66,
    valign: 'middle',
    overflow: 'shrink',
  });
  private readonly btn = button(this, { look: 'yellow-small', width: 160, height: 54, right: 18, y: 72 });
  private source!: Source;

  constructor(parent: Node, press: (source: Source) => void) {
    super(parent, { width: 592, height: 144 });
    const frame = { slice: '10,10,10,10', width: 592, under: true };
    picture(this, { ...frame, src: 'library/rounded_rectangle.png', height: 62 });
    picture(this, { ...frame, src: 'library/grid_bg_1.png', height: 144 });
    this.btn.on('tap', () => press(this.source));
    this.icon.on('tap', () => showArticleTip(DataBase.getElementById('dice', this.source.diceid)?.articleid ?? 0));
  }

  show(source: Source): void {
    this.source = source;
    const { diceid, getid, getname, type } = source;
    const article = DataBase.getElementById('article', DataBase.getElementById('dice', diceid)?.articleid ?? 0);
    this.way.src = places[getid] ? `novicecombination/${places[getid]}.png` : '';
    this.icon.src = article?.iconUrl ?? '';
    this.icon.alpha = type === owned ? 1 : 0.6;
    this.text.text = `${article?.name ?? ''} · ${getname}`;
    showButton(this.btn, { text: type === owned ? '已获取' : '前往获取', look: 'yellow-small', disabled: type === owned });
  }
}

/** Where each die of the line-up is to be had. */
export class NoviceCombinationAlert extends StageClosePanel {
  constructor(dice: Source[], choose: (source: Source) => void) {
    super({ height: 914, closeType: CloseType.shade, title: t('获取途径') });
    const ground = paper(this, { y: 70, across: 24, down: 106 });
    const press = (source: Source) => {
      choose(source);
      this.closePanel();
    };
    const make = (parent: Node) => new NoviceCombinationAlertElement(parent, press);
    list<Source>(ground, { centerX: 0, y: 18, width: 592, height: ground.height - 36, space: 8, row: make, items: dice });
  }
}
