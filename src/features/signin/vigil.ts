/*
 * Offers presents that can be taken during certain hours. The STAYINGUP_INFO reply fills one kept
 * object, whose countdowns are lowered as time passes; the panel draws from that object and not
 * from the reply, so a redraw shows the current time left. A press travels from the row through
 * 'ItemCellClick' to the worker, which sends the claim.
 */
import { CloseType, changeSecondToHourString, type Item, rich, StageClosePanel, showGiftReward } from '../../common';
import { ActivityGraphWorker, ActivityRow, activityModule, buttonOf, type RowView, word } from '../../common/activity';
import { list, Node, picture, type Row } from '../../engine';
import { ClientObject, keep, send, type Timed } from '../../model';
import type { Message, Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import { AppConfig, ColorEnum, t } from '../../tables';

type Slot = Message<'StayUpInfo'>;

/** The hours of the night, in the order in which they come. */
const Phase = { ahead: 0, open: 1, over: 2 };
/**
 * An hour ahead counts down to its opening and an open one to its end; a claimed or finished one
 * has nothing to wait for. The comparison relies on the order of the numbers in Phase.
 */
const isCounting = ({ type, status }: Slot) => type < Phase.over && status !== RewardState.claimed;

/** Hours at which somebody who is there gets a present. */
class StayingUpData extends ClientObject implements Timed {
  stayups: Slot[] = [];

  setInfo({ stayup }: Reply<'STAYINGUP_INFO'>): void {
    this.stayups = stayup;
  }

  /**
   * cdtime is in milliseconds, the argument in seconds. The filter runs before the subtraction and
   * does not look at cdtime, so an hour that has run out still counts until its type or status
   * changes, and its time may fall below zero.
   */
  refreshTime(seconds: number): boolean {
    const counting = this.stayups.filter(isCounting);
    for (const slot of counting) slot.cdtime -= seconds * 1000;
    return counting.length > 0;
  }
}

const vigil = keep(new StayingUpData(), { STAYINGUP_INFO: (data, reply) => data.setInfo(reply) });

function slotView({ articlelist, needtime, type, status, cdtime }: Slot): RowView {
  const view = { text: needtime, rewards: articlelist };
  // Rounded down to whole seconds and held at zero: 61,500 gives 61, and -200 gives 0.
  const left = changeSecondToHourString(Math.max(0, Math.floor(cdtime / 1000)));
  // Tested before the phase, so an hour that was claimed and is now over shows as claimed and not
  // as '已失效'.
  if (status === RewardState.claimed) return { ...view, state: status, button: buttonOf(status) };
  if (type === Phase.over) return { ...view, button: word('已失效') };
  if (type === Phase.ahead) return { ...view, note: rich('待开启时间', left), button: word('待领取') };
  return {
    ...view,
    state: RewardState.ready,
    note: rich('剩余领取时间', left, ColorEnum.COLOR_RED_TEXT),
    button: buttonOf(RewardState.ready),
  };
}

/** An hour's presents beside a lantern that is lit while they can be taken. */
class StayingUpElement extends Node implements Row<Slot> {
  private readonly lamp = picture(this, { x: 2, y: 6, width: 80, height: 104 });
  private readonly row;

  constructor(parent: Node, press: (slot: Slot, index: number) => void) {
    super(parent, { width: 632, height: 118 });
    this.row = new ActivityRow(this, { width: 544, view: slotView, press });
    // The row begins right of the lantern: 88 + 544 fills the width of 632.
    this.row.x = 88;
  }

  show(slot: Slot, index: number): void {
    const isLit = slot.type === Phase.open && slot.status === RewardState.ready;
    this.lamp.src = `stayingup/denglong_bg_${isLit ? 1 : 0}.png`;
    this.row.show(slot, index);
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
    this.slots = list<Slot>(this.body, { x: 24, y: 266, width: 632, height: 630, space: 8, row });
    picture(this.body, { src: 'stayingup/hint_down.png', centerX: 0, bottom: 28 });
    this.setHelpInfo(t('除夕守岁活动说明'), t('除夕守岁活动说明内容'));
  }

  setInfo({ stayups }: StayingUpData): void {
    // The list begins at 266, a row takes 118 and a gap of 8, and 54 stay free below. Three hours
    // give 266 + 378 + 54 = 698; six would give 1076 and are held at 960.
    this.height = Math.min(tallest, 266 + 126 * stayups.length + 54);
    // 320 is the 266 above the list and the 54 below it, so three hours leave it exactly 3 * 126 =
    // 378.
    this.slots.height = this.height - 320;
    this.slots.items = stayups;
  }
}

class StayingUpGraphWorker extends ActivityGraphWorker<StayingUpPanel> {
  constructor(panel: StayingUpPanel) {
    super('StayingUpGraphWorker', panel, 'STAYINGUP_INFO');
    const draw = () => panel.setInfo(vigil);
    this.onInfo(draw);
    // Tells when an hour that still counts has reached zero; draw then reads the lowered times
    // from vigil.
    this.onCountdown(() => vigil.stayups.some((slot) => isCounting(slot) && slot.cdtime <= 0), draw);
    this.onClaim('STAYINGUP_GETREWARD');
    // The claim names the hour by its index in the list, so the order of the reply must be kept.
    panel.on('ItemCellClick', (_slot: Slot, id: number) => send('STAYINGUP_GETREWARD', { id }));
  }

  protected override showReward(items: Item[]): void {
    showGiftReward(items);
  }
}

export default activityModule({
  pictures: ['stayingup_bg.png'],
  panel: () => new StayingUpPanel(),
  worker: (panel) => new StayingUpGraphWorker(panel),
  opens: 'withReply',
  isReleased: true,
});
