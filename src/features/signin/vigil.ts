import {
  addMsg,
  CloseType,
  changeSecondToHourString,
  type Item,
  RewardState,
  StageClosePanel,
  showGiftReward,
} from '../../common';
import { ActivityGraphWorker, activityModule, type ButtonView, Rewards, showButton } from '../../common/activity';
import { button, label, list, markup, Node, picture, type Row } from '../../engine';
import { ClientObject, keep, send, type Timed } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, ColorEnum, Locale, t } from '../../tables';

type Slot = Message<'StayUpInfo'>;

/** The hours of the night, in the order in which they come. */
const Phase = { ahead: 0, open: 1, over: 2 };
const isCounting = ({ type, status }: Slot) => type < Phase.over && status !== RewardState.claimed;

/** Hours at which somebody who is there gets a present. */
class StayingUpData extends ClientObject implements Timed {
  stayups: Slot[] = [];

  setInfo({ stayup }: Reply<'STAYINGUP_INFO'>): void {
    this.stayups = stayup;
  }

  refreshTime(seconds: number): boolean {
    const counting = this.stayups.filter(isCounting);
    for (const slot of counting) slot.cdtime -= seconds * 1000;
    return counting.length > 0;
  }
}

const vigil = keep(new StayingUpData(), { STAYINGUP_INFO: (data, reply) => data.setInfo(reply) });

/** By phase. */
const buttons: (ButtonView | undefined)[] = [
  { text: '待领取', look: 'yellow-small' },
  { text: '领取', look: 'green-small' },
  undefined,
];
const claimed: ButtonView = { text: '已领取', look: 'green-small', grey: true };
const times = [
  { text: '待开启时间', color: ColorEnum.COLOR_GREEN_TEXT },
  { text: '剩余领取时间', color: ColorEnum.COLOR_RED_TEXT },
];

class StayingUpElement extends Node implements Row<Slot> {
  private readonly lamp = picture(this, { x: 4, y: 8, width: 92, height: 120 });
  private readonly timeTxt = label(this, { look: 'caption', x: 4, y: 56, width: 92, align: 'center', overflow: 'shrink' });
  private readonly ground = picture(this, { src: 'stayingup/cell_bg.png', x: 108, y: 4 });
  private readonly rewards = new Rewards(this.ground, { x: 16, y: 18, size: 86 });
  private readonly descTxt = markup(this.ground, { look: 'small', x: 246, y: 14, width: 240, height: 28, align: 'center' });
  private readonly btn = button(this.ground, { look: 'yellow-small', x: 306, y: 52, width: 150, height: 54 });
  private readonly over = picture(this.ground, { src: 'stayingup/img_over.png', x: 322, y: 18 });
  private entry!: { slot: Slot; index: number };

  constructor(parent: Node, press: (slot: Slot, index: number) => void) {
    super(parent, { width: 612, height: 138 });
    this.descTxt.overflow = 'shrink';
    this.btn.on('tap', () => press(this.entry.slot, this.entry.index));
  }

  show(slot: Slot, index: number): void {
    this.entry = { slot, index };
    const { needtime, articlelist, type, status, cdtime } = slot;
    const isDone = status === RewardState.claimed;
    this.lamp.src = `stayingup/denglong_bg_${type === Phase.open && status === RewardState.ready ? 1 : 0}.png`;
    this.timeTxt.text = needtime;
    this.rewards.setItems(articlelist as Item[]);
    showButton(this.btn, isDone ? claimed : buttons[type]);
    this.over.visible = !isDone && type === Phase.over;
    const time = isDone ? undefined : times[type];
    const left = changeSecondToHourString(Math.max(0, Math.floor(cdtime / 1000)));
    this.descTxt.text = time ? (Locale.getHtmlString(time.text, [time.color, left]) ?? '') : '';
  }
}

const tallest = 960;

/** Emits 'ItemCellClick' with an hour and its index. */
class StayingUpPanel extends StageClosePanel {
  private readonly slots;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}stayingup_bg.png`, closeType: CloseType.both });
    this.frame.slice = '240,40,40,40';
    const press = (slot: Slot, index: number) => this.emit('ItemCellClick', slot, index);
    picture(this.body, { src: 'stayingup/hint_up.png', centerX: 0, y: 226 });
    const row = (parent: Node) => new StayingUpElement(parent, press);
    this.slots = list<Slot>(this.body, { x: 34, y: 262, width: 612, height: 630, space: 10, row });
    picture(this.body, { src: 'stayingup/hint_down.png', centerX: 0, bottom: 28 });
    this.setHelpInfo(t('除夕守岁活动说明'), t('除夕守岁活动说明内容'));
  }

  setInfo({ stayups }: StayingUpData): void {
    this.height = Math.min(tallest, 262 + 148 * stayups.length + 50);
    this.slots.height = this.height - 312;
    this.slots.items = stayups;
  }
}

class StayingUpGraphWorker extends ActivityGraphWorker<StayingUpPanel> {
  constructor(panel: StayingUpPanel) {
    super('StayingUpGraphWorker', panel, 'STAYINGUP_INFO');
    const draw = () => panel.setInfo(vigil);
    this.shows(draw);
    this.counts(() => vigil.stayups.some((slot) => isCounting(slot) && slot.cdtime <= 0), draw);
    this.claims('STAYINGUP_GETREWARD');
    panel.on('ItemCellClick', ({ status, type }: Slot, id: number) => {
      if (status === RewardState.claimed) addMsg(t('已领取'));
      else if (type === Phase.over) addMsg(t('已失效'));
      else if (type === Phase.ahead) addMsg(t('待开启'));
      else send('STAYINGUP_GETREWARD', { id });
    });
  }

  protected override reward(items: Item[]): void {
    showGiftReward(items);
  }
}

export default activityModule({
  pictures: ['stayingup_bg.png'],
  panel: () => new StayingUpPanel(),
  worker: (panel) => new StayingUpGraphWorker(panel),
  waits: true,
  isReleased: true,
});
