import { CloseType, paper, StageClosePanel, showRules } from '../../common';
import { Button, type ButtonOptions, button, label, list, Node, picture } from '../../engine';
import { type DiceGroup, diceList } from '../../model';
import { t } from '../../tables';
import { lineUpFields } from './enterBattle';
import { DiceGroupElement, LineUpCard } from './lineUpCard';

const cardStep = 358;

/** The other line-ups, below the button that unfolds them. */
class DiceGroupExchange extends Node {
  private readonly ground = picture(this, { src: 'scene/cup_num_bg.png', slice: '15,15,15,15', width: 624 });
  private readonly noneTxt = label(this.ground, { look: 'paper', text: t('暂无其他阵容'), centerX: 0, centerY: 0 });
  private readonly groups;

  constructor(parent: Node, choose: (group: DiceGroup) => void) {
    super(parent, { width: 624, centerX: 0, y: 160, touchable: true, visible: false });
    picture(this, { src: 'scene/arraw_up.png', right: 50, top: -22 });
    const row = (parent: Node) => new DiceGroupElement(parent, choose);
    this.groups = list<DiceGroup>(this, { x: 22, y: 22, width: 580, space: 18, row });
  }

  /** Shows the line-ups, and grows with them as far as the screen allows. */
  setInfo(groups: DiceGroup[]): void {
    this.height = this.ground.height = Math.min(Math.max(groups.length * cardStep + 26, 110), 660);
    this.groups.height = this.height - 44;
    this.groups.items = groups;
    this.noneTxt.visible = !groups.length;
  }
}

/** A button with its price under its caption. */
class PveCostButton extends Button {
  constructor(parent: Node, price: string, options: ButtonOptions) {
    super(parent, { ...options, textSize: 25 });
    label(this, { look: options.look, size: 20, text: price, centerX: 0, y: 33 });
  }

  protected override arrange(): void {
    super.arrange();
    this.caption.height = 42;
  }
}

export interface LineUpOptions {
  title?: string;
  /** What the mode is about; empty for a window without a description. */
  about?: string;
  /** The picture beside the description. */
  illustration?: 'rivals' | 'allies' | 'horde' | 'friends';
  /** Room above the buttons for what a mode adds. */
  extraHeight?: number;
  /** The caption of the start button. */
  start?: string;
  /** The price under that caption. */
  price?: string;
  /** Offers a room for a friend beside it. */
  withFriend?: boolean;
}

/** Lets the player choose a line-up before a battle. Emits '.start' or '.friend' with the number of the line-up. */
export class PVPMatchAlert extends StageClosePanel {
  protected readonly card: LineUpCard;
  readonly btnMatch: Button;
  readonly btnFriend: Button | undefined;
  private readonly group: DiceGroupExchange;
  private selectid = 0;
  /** The line-up on the card. */
  lineUp: DiceGroup | undefined;

  constructor({
    title = t('对战模式'),
    about = t('对战模式匹配说明'),
    illustration = 'rivals',
    extraHeight = 0,
    ...buttons
  }: LineUpOptions = {}) {
    super({ height: (about ? 648 : 512) + extraHeight, title, closeType: CloseType.both });
    const { start = t('快速匹配'), price, withFriend } = buttons;
    paper(this, { y: 66, insetX: 40, insetY: (about ? 212 : 216) + extraHeight });
    this.card = new LineUpCard(this.body, { centerX: 0, y: 84 });
    const btnChange = button(this.card, { name: 'btnChange', skin: 'scene/btnchange.png', right: 14, y: 4 });
    btnChange.on('tap', () => {
      this.body.add(this.group).visible = !this.group.visible;
    });
    if (about) {
      picture(this.body, { src: `scene/about_${illustration}.png`, x: 40, y: 354 });
      const words = { x: 264, y: 352, width: 352, height: 140, valign: 'middle', wrap: true, overflow: 'shrink' } as const;
      label(this.body, { look: 'paper', size: 24, text: about, ...words });
    }
    const place = { width: 250, centerX: withFriend ? 140 : 0, bottom: 50 };
    const options = { name: 'btnMatch', look: 'yellow', text: start, ...place } as const;
    this.btnMatch = price ? new PveCostButton(this.body, price, options) : button(this.body, options);
    this.btnMatch.on('tap', () => this.emit('.start', this.selectid));
    if (withFriend) {
      this.btnFriend = button(this.body, { name: 'btnFriend', look: 'blue', text: t('与好友一起'), ...place, centerX: -140 });
      this.btnFriend.on('tap', () => this.emit('.friend', this.selectid));
    }
    this.group = new DiceGroupExchange(this.body, ({ id }) => this.select(id));
  }

  /** Begins with the line-up that the player last used in that kind of battle. */
  selectStored(fighttype: number): void {
    this.select(diceList[lineUpFields[fighttype]]);
  }

  /** Shows a line-up and offers the others. An id that the client does not know is kept too: the server may know it. */
  protected select(id: number, group = diceList.getGroupById(id)): void {
    this.selectid = id;
    if (group) this.setInfo(group);
    this.group.visible = false;
    this.group.setInfo(diceList.groupArr.filter((one) => one.isUnlocked && one.id !== id));
  }

  protected setInfo(group: DiceGroup): void {
    this.lineUp = group;
    this.card.setInfo(group);
  }
}

const roleHelp = [
  '1.协同系统会根据你阵容中的骰子，自动计算你阵容的定位（输出/辅助）',
  '2.定位不同，匹配到的玩家也会有所差别',
  '3.定位成【输出】的阵容，可以匹配到使用【输出】、【辅助】阵容的玩家',
  '4.定位成【辅助】的阵容，只能匹配到使用【输出】阵容的玩家',
];

/** For co-op battles: tells whether the line-up is one that attacks or one that helps. */
export class PVEMatchAlert extends PVPMatchAlert {
  private readonly role = picture(this.card, { x: 340, y: 5 });

  constructor() {
    super({
      title: t('协同模式'),
      about: t('协同模式匹配说明'),
      illustration: 'allies',
      start: t('普通匹配'),
      price: t('协同次数-1'),
      withFriend: true,
    });
    label(this.card, {
      look: 'caption',
      text: t('阵容定位'),
      x: 214,
      y: 4,
      width: 120,
      height: 52,
      align: 'right',
      valign: 'middle',
    });
    const onTap = () => showRules('协同匹配机制说明', roleHelp);
    button(this.card, { name: 'btnTypeHelp', skin: 'library/btn_help.png', x: 402, y: 6, onTap });
  }

  protected override setInfo(group: DiceGroup): void {
    super.setInfo(group);
    const sum = (side: 'output' | 'auxiliary') => group.diceGroup.reduce((total, { dice }) => total + (dice?.[side] ?? 0), 0);
    this.role.src = sum('output') > sum('auxiliary') ? 'diceres/type_attact.png' : 'diceres/type_assist.png';
  }
}
