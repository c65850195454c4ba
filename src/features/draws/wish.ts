/*
 * Runs a wishing well: a wish costs coins, or diamonds for missing ones, and a tossed coin plays
 * before the prizes appear. A second draw depends on the luck value: the player first chooses his
 * wishes, then opens parcels on a ring once the bar is full. The worker takes both from the last
 * info reply, so it asks again after a draw or a choice. While the coin flies or the light runs,
 * taps are locked.
 */
import {
  addMsg,
  CloseType,
  costButton,
  EffectDirectMove,
  hear,
  type Item,
  ItemGrid,
  MusicPlayer,
  setComponentRed,
} from '../../common';
import { activityModule } from '../../common/activity';
import { bar, button, ease, label, Node, picture, tween } from '../../engine';
import { send } from '../../model';
import type { Reply } from '../../protocol';
import { t } from '../../tables';
import {
  Countdown,
  DrawGraphWorker,
  endsIn,
  ItemsPanel,
  iconOf,
  MidComboLotteryPanel,
  TicketBoothPanel,
  ticketsFor,
} from './kit';
import { ChoicePanel, LuckyDrawPanel } from './wishChoice';

type Well = Reply<'WISH_POOL_INFO'>;

const drawing = new Countdown('WISH_POOL_INFO');
const exchanging = new Countdown('WISH_POOL_SHOP_INFO');
/**
 * Builds the keys of seven rule texts, which differ in their last digit.
 */
const help = [1, 2, 3, 4, 5, 6, 7].map((line) => `许愿池规则${line}`);
/**
 * Where the tossed coin ends: `toss` starts above or below this point but keeps its `x`.
 */
const water = { x: 340, y: 578 };

/** A prize that floats above the well in a bubble. */
function addBubble(parent: Node, x: number, y: number, size: number): ItemGrid {
  // `x` and `y` are the middle of the bubble, while a picture is placed by its corner. The first
  // bubble, at 160, 466 with a size of 146, gets its corner at 87, 393.
  const bubble = picture(parent, { src: 'wish/bubble.png', x: x - size / 2, y: y - size / 2, width: size, height: size });
  const prize = new ItemGrid(bubble, { centerX: 0, centerY: 0, width: size * 0.84, height: size * 0.84 });
  prize.showTip = true;
  // The time of a rise depends on the place: bubbles at 160, 340 and 520 take 1160, 1340 and 1520
  // milliseconds, so they drift out of step.
  const rise = 1000 + x;
  // Both targets are worked out here, before the bubble moves. The path ends where it began, so
  // the repeat shows no jump.
  tween(bubble)
    .to({ y: bubble.y - 14 }, rise, ease.sineInOut)
    .to({ y: bubble.y }, rise, ease.sineInOut)
    .repeat();
  return prize;
}

/** Turns golden and glistens when it is full. */
class LuckBar extends Node {
  private readonly bar = bar(this, { skin: 'wish/prograss_red.png', fill: 'wish/prograss_red$bar.png' });
  /**
   * A window over the bar: when it is full, the light that runs across is clipped to this area and
   * doesn't spill over the edges.
   */
  private readonly glass = new Node(this, { x: 12, y: 3, width: 376, height: 30 });
  private readonly light = new EffectDirectMove(this.glass, 'scene/chest_light.png', this.glass.width);
  private readonly text = label(this, { look: 'amount', width: 400, height: 34, align: 'center', valign: 'middle' });

  setInfo(luck: number, needed: number): void {
    // Reaching the goal is enough. With 30 of 100 the bar stands at 0.3; with 120 of 100 it stays
    // at 1, while the text still shows 120/100. A goal of 0 counts as full for a luck of 0 or
    // more, so nothing is divided by zero.
    const isFull = luck >= needed;
    this.bar.skin = `wish/prograss_${isFull ? 'yellow' : 'red'}$bar.png`;
    this.bar.value = isFull ? 1 : luck / needed;
    this.text.text = `${t('幸运值')}${luck}/${needed}`;
    this.glass.clip = this.glass.visible = isFull;
    if (isFull) this.light.playEffect();
    else this.light.stopEffect();
  }
}

class WishPanel extends TicketBoothPanel {
  private readonly showcase = [
    addBubble(this.body, 160, 466, 146),
    addBubble(this.body, 340, 440, 190),
    addBubble(this.body, 520, 466, 146),
  ];
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('排名'), x: 50, y: 768, width: 180 });
  readonly btnBrowse = button(this.body, { look: 'blue-small', text: t('奖励一览'), x: 250, y: 768, width: 180 });
  readonly btnShop = button(this.body, { look: 'blue-small', text: t('兑换'), x: 450, y: 768, width: 180 });
  private readonly luck = new LuckBar(this.body, { x: 52, y: 856 });
  readonly btnLuck = button(this.body, { look: 'green-small', text: t('幸运抽奖'), right: 50, y: 850, width: 160 });
  readonly btnOnce = costButton(this.body, { look: 'yellow', width: 250, x: 70, y: 936 });
  readonly btnMany = costButton(this.body, { look: 'blue', width: 250, right: 70, y: 936 });

  constructor() {
    super({ background: 'wish_bg.png', closeType: CloseType.both, help: { title: '许愿池活动说明', rules: help } });
  }

  setInfo({ articlelist, ticketarticle, luckyGuy: [once, many], luckyvalue, maxluckyvalue, othernum }: Well): void {
    // There are three bubbles. With fewer prizes the remaining ones keep what they show, and
    // further prizes are left out.
    for (const [index, cell] of this.showcase.entries()) if (articlelist[index]) cell.setInfo(articlelist[index]);
    if (ticketarticle) this.tickets.setInfo(ticketarticle);
    this.setPrice(this.btnOnce, t('许愿x次', [1]), once, ticketarticle);
    // The size of the large draw comes from the reply, so the text on the button follows the
    // server.
    this.setPrice(this.btnMany, t('许愿x次', [othernum]), many, ticketarticle);
    // The dot shows when the coins cover the large draw; a missing coin item counts as 0.
    setComponentRed(this.btnMany, (ticketarticle?.num ?? 0) >= ticketsFor(many), 0.9);
    this.luck.setInfo(luckyvalue, maxluckyvalue);
    this.setTime();
  }

  /** What was paid flies into the water. */
  toss(coin: Item | undefined, done: () => void): void {
    // The pivot at 48 is the middle of the picture of 96, so the coin turns and shrinks around its
    // centre.
    const flying = picture(this.body, { src: iconOf(coin), x: water.x, y: 960, width: 96, height: 96, pivotX: 48, pivotY: 48 });
    MusicPlayer.playSound('adturnstart');
    // Two tweens run side by side: two full turns in 700 milliseconds, and the flight of 420 up
    // and 280 down, which takes just as long.
    tween(flying).to({ angle: 720 }, 700);
    tween(flying)
      .to({ y: 360, scale: 1.4 }, 420, ease.quadOut)
      .to({ y: water.y, scale: 0.3 }, 280, ease.quadIn)
      .call(() => {
        // The coin is gone before `done` brings up the prizes.
        flying.destroy();
        done();
      });
  }

  setTime(): void {
    this.timeTxt.text = endsIn('活动结束倒计时', drawing.remainingtime);
  }
}

class WishGraphWorker extends DrawGraphWorker<WishPanel, 'WISH_POOL_INFO'> {
  /**
   * The parcels can be opened from the button, after a choice and with a prize, so they share one
   * window.
   */
  private readonly parcels = this.sideWindow(() => this.makeParcels());
  private readonly browse = this.sideWindow(() => new ItemsPanel('奖励一览'));

  constructor(panel: WishPanel) {
    super('WishGraphWorker', panel, 'WISH_POOL_INFO');
    const showTips = this.trackRedDots([panel.btnOnce, 'Wish_Pool_Free_Tip'], [panel.btnLuck, 'Wish_Pool_Tip']);
    this.onInfo((reply) => {
      panel.setInfo(reply);
      panel.news.setLines(reply.contents);
      // The parcels may be open while new info arrives, so their state of luck is renewed here as
      // well.
      this.parcels.shown?.setLuck(reply.luckyvalue >= reply.maxluckyvalue);
      showTips();
    });
    this.onCountdown(
      () => drawing.remainingtime <= 0,
      () => panel.setTime(),
    );
    hear(this, 'WISH_POOL_REWARD', ({ articlelist }) => {
      // The answer is already there, but the prizes wait for the coin. The lock keeps a second
      // wish from starting during the flight.
      this.lock(true);
      panel.toss(this.info?.ticketarticle, () => {
        this.lock(false);
        new MidComboLotteryPanel(() => this.ask()).setInfo(articlelist);
      });
    });
    hear(this, 'WISH_POOL_CHOICE_REWARD', () => {
      // The chosen wishes are in the info reply, so it has to be fetched again before `chosen` can
      // give them.
      this.ask();
      this.parcels.open();
    });
    hear(this, 'WISH_POOL_LUCKLY_REWARD', (reply) => this.unwrap(reply));
    this.ranks('WISH_POOL_RANKING_INFO', '许愿次数', (reply) => reply);
    this.trades('WISH_POOL_SHOP_INFO', 'WISH_POOL_SHOP_EXCHANGE', {
      time: exchanging,
      show: (shop, { shoplist, shoplist2, exchange1 = {}, exchange2 = {} }) =>
        shop.setInfo([
          { goods: shoplist, coin: exchange1 },
          { goods: shoplist2, coin: exchange2 },
        ]),
    });
    panel.btnOnce.on('tap', () => this.wish(0));
    panel.btnMany.on('tap', () => this.wish(1));
    panel.btnRank.on('tap', () => send('WISH_POOL_RANKING_INFO'));
    panel.btnShop.on('tap', () => send('WISH_POOL_SHOP_INFO'));
    // Opens without a command, because the list of prizes is part of the info; before the first
    // reply it is empty.
    panel.btnBrowse.on('tap', () => this.browse.open().setItems(this.info?.allreward ?? []));
    panel.btnLuck.on('tap', () => this.tryLuck());
  }

  private wish(type: 0 | 1): void {
    if (!this.info) return;
    const { luckyGuy, ticketarticle, ticketprice } = this.info;
    this.payTickets(luckyGuy[type], ticketarticle, ticketprice, '许愿币不足', () => send('WISH_POOL_REWARD', { type }));
  }

  /**
   * Empty both before the first reply and while nothing has been chosen. `tryLuck` tells the two
   * apart by checking `info`.
   */
  private get chosen(): Item[] {
    return this.info?.choicelucklyreward ?? [];
  }

  /** The six wishes are chosen once; from then on the parcels wait. */
  private tryLuck(): void {
    if (this.chosen.length) this.parcels.open();
    else if (this.info)
      new ChoicePanel(this.info.lucklyreward, (intlist) => send('WISH_POOL_CHOICE_REWARD', { intlist })).openAlert();
  }

  private makeParcels(): LuckyDrawPanel {
    const panel = new LuckyDrawPanel();
    // A function rather than a value, so a tap is judged by the newest info and not by the luck at
    // the time the window was built.
    const isFull = () => !!this.info && this.info.luckyvalue >= this.info.maxluckyvalue;
    panel.setLuck(isFull());
    panel.btnStart.on('tap', () => (isFull() ? send('WISH_POOL_LUCKLY_REWARD') : addMsg(t('幸运值不足'))));
    panel.btnChosen.on('tap', () => {
      // Made anew for each tap, so it shows the wishes as they are at that moment.
      const chosen = new ItemsPanel('已选骰子');
      chosen.setItems(this.chosen);
      chosen.openAlert();
    });
    return panel;
  }

  private unwrap({ index, articlelist: [prize] }: Reply<'WISH_POOL_LUCKLY_REWARD'>): void {
    // `open` returns the panel, so the ring is at hand even if the window was closed while the
    // command ran.
    const { ring } = this.parcels.open();
    this.ask();
    // Clears the mark of an earlier draw before the light starts again.
    for (const parcel of ring.cells) parcel.select = false;
    // The prize is put into its parcel when the light has stopped there; before that the cell
    // would give it away.
    this.spin(ring, index, () => ring.cells[index]?.setInfo(prize));
  }
}

export default activityModule({
  pictures: ['wish_bg.png', 'wish_choise_bg.png'],
  panel: () => new WishPanel(),
  worker: (panel) => new WishGraphWorker(panel),
});
