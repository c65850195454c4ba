/*
 * Shows a raffle with graded prizes: three cards name the winners of the upper tiers, the fourth
 * tier opens in a window of its own, and the player's tickets stand below. `setInfo` draws the day
 * of the selected tab from the reply that the controller keeps, so changing tabs needs no request.
 * The two buttons merely send commands; their windows open when the replies arrive. `addWinner`
 * draws a winner's line both on the cards and in the separate window.
 */
import { CloseType, onAccepted, StageClosePanel } from '../../../../common';
import { activityModule, openPrizes, PicturePanel } from '../../../../common/eventWindow';
import { button, column, label, list, Node, picture, type Row } from '../../../../engine';
import { refresh, send, userInfo } from '../../../../model';
import { DrawDayState, type Message, type Reply } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import { DayTabs, DrawGraphWorker } from '../kit';
import { TicketList } from './tickets';

type Raffle = Reply<'NEW_LUCKY_CHARM_INFO'>;
type Winner = Message<'Winning'>;

const help = [
  '1.活动期间，任意的人民币消费行为，都会获得锦鲤券一张',
  '2.锦鲤活动，每晚22点开奖。届时，玩家可以查看自己的奖券是否中奖',
  '3.中奖档位：金锦鲤1名、紫锦鲤2名、蓝锦鲤3名、白锦鲤若干名',
  '4.除了在活动主界面查看金、紫、蓝锦鲤的中奖名单外，还可点击【点击查看】按钮，查看白锦鲤的中奖情况',
  '5.每晚22点后获取的锦鲤券，将会纳入下次抽奖的抽奖池',
];

/**
 * Tiers count from 1, and the number is part of the text key: the first card looks up 锦鲤_1.
 * Strings are accepted too, as this also names the `rank` in the prize window.
 */
const tierName = (tier: number | string) => t(`锦鲤_${tier}`);

/** Who won, with which number; the player's own win stands out. */
function addWinner(parent: Node, { playername, prizeNumber, serviceuid }: Winner, width: number): void {
  // The player is recognised by the id, not by the name that is displayed.
  const isOwn = serviceuid === userInfo.serveruid;
  const line = new Node(parent, { width, height: 30 });
  const text = {
    look: 'caption',
    color: isOwn ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE,
    height: 30,
    valign: 'middle',
  } as const;
  label(line, { ...text, text: playername, x: 6, width: width - 110, overflow: 'shrink' });
  // The player's own number moves left to make room for the icon: 28 for its width plus the usual
  // 6 gives 34.
  label(line, { ...text, text: prizeNumber, right: isOwn ? 34 : 6, width: 80, align: 'right' });
  if (isOwn) picture(line, { src: 'newluckycharm/me_icon.png', right: 0, width: 28, height: 28 });
}

/** Where the winners of each kind of carp stand. */
const tierPlaces = [
  { x: 170, y: 322, width: 340, height: 110 },
  { x: 34, y: 442, width: 300, height: 172 },
  { x: 346, y: 442, width: 300, height: 172 },
];
/**
 * Follows the three tiers that have cards, whose names use index + 1.
 */
const whiteTier = 4;
/** The margin of a tier's card, left and right of its winners. */
const rim = 14;

class NewLuckyCharmPanel extends PicturePanel {
  readonly days = new DayTabs(this.body, { x: 34, y: 240, width: 612, space: 5 });
  /**
   * Position in `tierPlaces` ties everything together: it selects the pictures, the name and, in
   * `setInfo`, the entry of `thewinning`. A reordering has to keep all of these in step.
   */
  private readonly tiers = tierPlaces.map((place, index) => {
    const card = picture(this.body, { src: `newluckycharm/tier_${index}.png`, slice: '60,20,28,20', ...place });
    picture(card, { src: `newluckycharm/carp_${index}.png`, x: 8, y: -18 });
    const text = tierName(index + 1);
    label(card, { look: 'value', text, x: 50, y: 10, width: place.width - 50, align: 'center' });
    // Only the column for the winners is kept, so clearing it in `setInfo` leaves the card's title
    // and carp in place.
    return column(card, { x: rim, y: 56 });
  });
  readonly btnPrizes = button(this.body, { look: 'yellow-small', text: t('奖励'), x: 522, y: 354, width: 124 });
  private readonly white = picture(this.body, { src: 'newluckycharm/tier_white.png', x: 120, y: 622 });
  private readonly pending = label(this.white, {
    look: 'amount',
    text: t('待定'),
    x: 256,
    y: 9,
    width: 166,
    height: 40,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  /**
   * Shares its place with `pending`; `setInfo` shows the button after the draw and the text before
   * it.
   */
  readonly btnWhite = button(this.white, {
    look: 'blue-small',
    text: t('点击查看'),
    x: 252,
    y: 7,
    width: 174,
    height: 46,
    visible: false,
  });
  private readonly tickets = new TicketList(this.body, 'newluckycharm', { y: 710, height: 346 });

  constructor() {
    super({ background: 'new_lucky_charm_bg.png', closeType: CloseType.both, help: { title: '幸运锦鲤大放送', rules: help } });
    picture(this.white, { src: 'newluckycharm/carp_3.png', x: 8, y: -10 });
    label(this.white, {
      look: 'value',
      text: tierName(whiteTier),
      x: 88,
      width: 160,
      height: 58,
      valign: 'middle',
      overflow: 'shrink',
    });
    label(this.body, { look: 'caption', text: t('开奖时间：每晚22点'), y: 1078, width: 680, align: 'center' });
  }

  setInfo({ listbrocad, openday }: Raffle): void {
    this.days.setDays(listbrocad, openday);
    const day = listbrocad[this.days.index];
    if (!day) return;
    const isDrawn = day.open === DrawDayState.drawn;
    for (const [index, box] of this.tiers.entries()) {
      // The lines fit between the margins of the card: 340 - 2 * 14 = 312 for the first, 300 - 28
      // = 272 for the others.
      const width = tierPlaces[index].width - 2 * rim;
      box.clear();
      // After the draw, a tier without an entry in `thewinning` leaves its card empty; the text
      // for a pending result belongs to days that are not yet drawn.
      if (isDrawn) for (const winner of day.thewinning[index]?.thewinning1 ?? []) addWinner(box, winner, width);
      else label(box, { look: 'amount', text: t('待定'), width, align: 'center' });
    }
    this.btnWhite.visible = isDrawn;
    this.pending.visible = !isDrawn;
    this.tickets.setInfo(
      day.oneself.map(({ prizeNumber, state, time }) => ({ number: prizeNumber, state, time })),
      isDrawn,
    );
  }
}

class WinnerRow extends Node implements Row<Winner> {
  constructor(parent: Node) {
    super(parent, { width: 580, height: 40 });
  }

  show(winner: Winner, index: number): void {
    this.clear();
    // Rows at even positions get a background, starting with the first, which gives stripes.
    if (index % 2 === 0) picture(this, { src: 'active/blank_bg.png', slice: '3,7,3,7', width: 580, height: 40 });
    // `addWinner` places its line at the origin of its parent, so an extra node supplies the
    // offset. A width of 520 leaves 30 on each side of the 580 wide row.
    addWinner(new Node(this, { x: 30, y: 5 }), winner, 520);
  }
}

/**
 * Takes its winners once, when it is built; each reply therefore gets a new window.
 */
class NewWhiteLuckyCharmPanel extends StageClosePanel {
  constructor(winners: Winner[]) {
    super({ height: 760, closeType: CloseType.shade, title: tierName(whiteTier) });
    const frame = { slice: '20,20,20,20', centerX: 0, y: 80, width: 630, height: 645 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', ...frame });
    label(ground, { look: 'value', text: t('玩家名称'), x: 60, y: 18 });
    label(ground, { look: 'value', text: t('中奖号码'), right: 50, y: 18 });
    list<Winner>(ground, {
      x: 25,
      y: 66,
      width: 580,
      height: 565,
      space: 6,
      items: winners,
      row: (parent) => new WinnerRow(parent),
    });
  }
}

class NewLuckyCharmGraphWorker extends DrawGraphWorker<NewLuckyCharmPanel, 'NEW_LUCKY_CHARM_INFO'> {
  constructor(panel: NewLuckyCharmPanel) {
    super('NewLuckyCharmGraphWorker', panel, 'NEW_LUCKY_CHARM_INFO', { refusal: 'ignored' });
    this.onInfo((reply) => panel.setInfo(reply));
    onAccepted(this, 'NEW_LUCKY_CHARM_REWARD_INFO', ({ rewardlist }) =>
      openPrizes(rewardlist, { closeType: CloseType.shade, rankText: ({ rank }) => tierName(rank) }),
    );
    onAccepted(this, 'NEW_WHITE_LUCKY_CHARM_INFO', ({ thewinning1 }) => new NewWhiteLuckyCharmPanel(thewinning1).openAlone());
    panel.days.on('change', () => this.info && panel.setInfo(this.info));
    panel.days.on('due', () => refresh('NEW_LUCKY_CHARM_INFO'));
    panel.btnPrizes.on('tap', () => send('NEW_LUCKY_CHARM_REWARD_INFO'));
    // The day is identified by its tab index, so the winners requested are those of the day on
    // display.
    panel.btnWhite.on('tap', () => send('NEW_WHITE_LUCKY_CHARM_INFO', { id: panel.days.index }));
  }

  override onRegister(): void {
    this.base.days.reset();
  }
}

export default activityModule({
  pictures: ['new_lucky_charm_bg.png'],
  panel: () => new NewLuckyCharmPanel(),
  worker: (panel) => new NewLuckyCharmGraphWorker(panel),
});
