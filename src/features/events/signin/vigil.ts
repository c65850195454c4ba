/*
 * Runs the vigil event, in which each time slot has a reward that can be claimed while the slot is
 * open. The info reply fills one shared data object, and the worker then hands its slots to the
 * panel. Between replies the countdown lowers the time left in those slots, and the panel rewrites
 * only the parts of its rows that depend on time. A press travels from the row through the panel
 * to the worker, which answers with a message or sends the claim.
 */
import { addMsg, CloseType, changeSecondToHourString, richText, StageClosePanel, showGiftReward } from '../../../common';
import {
  ActivityGraphWorker,
  activityModule,
  greenButton,
  greyButton,
  RewardShelf,
  showButton,
  yellowButton,
} from '../../../common/eventWindow';
import { button, label, list, markup, Node, picture, type Row } from '../../../engine';
import { bindReplies, ClientObject, send, type Timed } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { RewardState, VigilPhase } from '../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../tables';

type Slot = Message<'StayUpInfo'>;

/**
 * True for a slot that is ahead or open and not yet claimed. Its time then runs towards the
 * opening or towards the end.
 */
const isCounting = ({ type, status }: Slot) => type < VigilPhase.over && status !== RewardState.claimed;

/** Time slots, each with a reward for being online during it. */
class StayingUpData extends ClientObject implements Timed {
  stayups: Slot[] = [];

  setInfo({ stayup }: Reply<'STAYINGUP_INFO'>): void {
    this.stayups = stayup;
  }

  /**
   * Lowers the time in the slot objects themselves, which the rows read at each tick; five seconds
   * take off 5000. The result is false once no slot is counting.
   */
  refreshTime(seconds: number): boolean {
    const counting = this.stayups.filter(isCounting);
    for (const slot of counting) slot.cdtime -= seconds * 1000;
    return counting.length > 0;
  }
}

const vigil = bindReplies(new StayingUpData(), { STAYINGUP_INFO: (data, reply) => data.setInfo(reply) });

const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** The presents of a time slot, beside a lantern that is lit while they can be claimed. */
class StayingUpElement extends Node implements Row<Slot> {
  private readonly imgDeng = picture(this, { y: 6 });
  private readonly timeHtml = label(this.imgDeng, { ...centred, look: 'amount', x: 6, y: 40, width: 80, height: 32 });
  private readonly imgBg = picture(this, { slice: '24,24,24,24', x: 100, width: 532, height: 130 });
  private readonly listItem = new RewardShelf(this.imgBg, { x: 10, y: 14, scrolls: true });
  private readonly descHtml = markup(this.imgBg, { ...centred, look: 'small', right: 10, y: 12, width: 220, height: 30 });
  private readonly btn = button(this.imgBg, { look: 'yellow-small', right: 50, width: 140, height: 56 });
  private readonly imgGet = picture(this.imgBg, { src: 'stayingup/img_over.png', right: 50, centerY: -3 });
  /**
   * Set by show, which has to run before updateTime or a tap can use it.
   */
  private entry!: [slot: Slot, index: number];

  constructor(parent: Node, press: (slot: Slot, index: number) => void) {
    super(parent, { width: 632, height: 130 });
    // Bound once, but the entry is read at the tap, so a row that was shown again reports its
    // present slot.
    this.btn.on('tap', () => press(...this.entry));
  }

  show(slot: Slot, index: number): void {
    const isLit = slot.type === VigilPhase.open && slot.status === RewardState.ready;
    this.entry = [slot, index];
    this.imgDeng.src = `stayingup/denglong_bg_${isLit ? 1 : 0}.png`;
    this.imgBg.src = `library/task_${isLit ? 'ready' : isCounting(slot) ? 'open' : 'quiet'}.png`;
    this.timeHtml.text = slot.needtime;
    this.timeHtml.restyle({ color: isLit ? ColorEnum.COLOR_WHITE : '#dfbec5', stroke: '#720d13' });
    this.listItem.setItems(slot.articlelist, 290);
    this.updateTime();
  }

  /**
   * Also called by show, so a new row and a ticking one get their texts in the same way. Part
   * seconds are dropped and a time below zero reads as zero: 59,900 ms gives 59 seconds, and -500
   * gives 0.
   */
  updateTime(): void {
    const [slot] = this.entry;
    const left = changeSecondToHourString(Math.max(0, Math.floor(slot.cdtime / 1000)));
    const isAhead = slot.type === VigilPhase.ahead;
    const waiting = isAhead ? yellowButton('待领取') : greenButton('领取');
    const line = isAhead ? richText('待开启时间', left) : richText('剩余领取时间', left, ColorEnum.COLOR_RED_TEXT);
    const isClaimed = slot.status === RewardState.claimed;
    this.descHtml.text = isCounting(slot) ? line : '';
    this.btn.y = isCounting(slot) ? 50 : 34;
    // Marks a slot that ended unclaimed. Such a slot gets no button below, so the two do not share
    // the place.
    this.imgGet.visible = !isClaimed && !isCounting(slot);
    // Claimed is tested first, because a claimed slot no longer counts either and would otherwise
    // lose its grey button.
    showButton(this.btn, isClaimed ? greyButton('已领取') : isCounting(slot) ? waiting : undefined);
  }
}

/** Emits 'ItemCellClick' with a time slot and its index. */
class StayingUpPanel extends StageClosePanel {
  private readonly slots;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}stayingup_bg.png`, closeType: CloseType.both });
    const press = (slot: Slot, index: number) => this.emit('ItemCellClick', slot, index);
    picture(this.body, { src: 'stayingup/hint_up.png', centerX: 0, y: 226 });
    const row = (parent: Node) => new StayingUpElement(parent, press);
    this.slots = list<Slot>(this.body, { x: 24, y: 266, width: 632, height: 682, space: 8, row });
    picture(this.body, { src: 'stayingup/hint_down.png', centerX: 0, bottom: 28 });
    this.setHelpInfo(t('除夕守岁活动说明'), t('除夕守岁活动说明内容'));
  }

  setInfo({ stayups }: StayingUpData): void {
    this.slots.items = stayups;
  }

  /** The rows stay as they are, so that a press on one of them survives the tick. */
  setTime(): void {
    // The list may have no row for an index, and such a slot is passed over.
    for (const index of this.slots.items.keys()) (this.slots.rowOf(index) as StayingUpElement | undefined)?.updateTime();
  }
}

class StayingUpGraphWorker extends ActivityGraphWorker<StayingUpPanel> {
  constructor(panel: StayingUpPanel) {
    super('StayingUpGraphWorker', panel, 'STAYINGUP_INFO', { refusal: 'told' });
    // Reads the shared data and not the reply, so the data must have taken in the reply before
    // this runs.
    this.onInfo(() => panel.setInfo(vigil));
    this.onCountdown(
      () => vigil.stayups.some((slot) => isCounting(slot) && slot.cdtime <= 0),
      () => panel.setTime(),
    );
    this.onClaim('STAYINGUP_GETREWARD', { showsFirst: true, show: (items) => showGiftReward(items) });
    // The order matters: a slot can be both claimed and over, and then the player is told that it
    // was claimed. An open slot is sent whatever its other state, so the server has the last word
    // on it.
    panel.on('ItemCellClick', ({ status, type }: Slot, id: number) => {
      if (status === RewardState.claimed) addMsg(t('已领取'));
      else if (type === VigilPhase.over) addMsg(t('已失效'));
      else if (type === VigilPhase.ahead) addMsg(t('待开启'));
      else send('STAYINGUP_GETREWARD', { id });
    });
  }
}

export default activityModule({
  pictures: ['stayingup_bg.png'],
  panel: () => new StayingUpPanel(),
  worker: (panel) => new StayingUpGraphWorker(panel),
  releasesOnClose: true,
});
