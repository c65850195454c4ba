/*
 * Shows a draw in which five digit reels roll to the diamonds won while a paw waves. A worker
 * passes each info reply to the panel and sends a draw when the start button is tapped and the
 * play is allowed. The first reward of the draw reply starts the turn; when its time is up, the
 * panel emits '.complete', on which the worker ends the show and asks for info again. Two events
 * share this code and differ in message names, red dot, background and help text.
 */
import { addMsg, CloseType, currencyEnough, htmlTransform, MusicPlayer, richText } from '../../../common';
import { activityModule, PicturePanel, showConfetti } from '../../../common/eventWindow';
import { button, ease, label, list, markup, Node, picture, type Row, tween } from '../../../engine';
import { noFurtherTier, type RedDot, type Reply } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { DrawGraphWorker } from './kit';

type Cat = Reply<'FORTUNECAT_INFO'>;

/**
 * Also sets the place values in digitOf: five reels show 0 to 99999, and higher digits of a larger
 * amount are dropped.
 */
const reelCount = 5;
/**
 * Milliseconds. Both the reels and the wait in startTurn use it, so the button comes back just as
 * the digits stop.
 */
const turnTime = 3000;
const digit = { width: 88, height: 118 };

/** One digit of the amount, on a strip that rolls upwards. */
class FortuneCatNumElement extends Node {
  private readonly digits;
  private passed = 0;

  constructor(parent: Node, x: number) {
    super(parent, { x, y: 410, ...digit });
    picture(this, { src: 'fortunecat/catnum_bg.png', ...digit });
    const strip = new Node(this, { x: 10, y: 12, width: digit.width - 20, height: digit.height - 30 });
    strip.clip = true;
    const look = {
      look: 'title',
      size: 62,
      color: '#f04a58',
      stroke: ColorEnum.COLOR_WHITE,
      align: 'center',
      valign: 'middle',
    } as const;
    // Two labels are enough, as each is as high as the clipped strip: one leaves while the next
    // enters.
    this.digits = [0, 1].map(() => label(strip, { ...look, width: strip.width, height: strip.height }));
    // Goes through the setter, which needs the labels to exist already.
    this.turned = 0;
  }

  /** Digits passed so far, the part of the next one included. */
  get turned(): number {
    return this.passed;
  }
  /**
   * The tween in turnTo writes this at each step. The fraction shifts both labels: 12.25 gives the
   * digits 2 and 3 at y -22 and 66, with labels 88 high.
   */
  set turned(value: number) {
    this.passed = value;
    const first = Math.floor(value);
    for (const [index, one] of this.digits.entries()) {
      one.text = (first + index) % 10;
      one.y = (first + index - value) * one.height;
    }
  }

  turnTo(target: number): void {
    // Dropping the full tens leaves the visible digit as it is but keeps the next turn long. From
    // 47 to the digit 2 with three rounds, the reel runs from 7 to 32; without this step it would
    // run backwards.
    this.turned %= 10;
    const rounds = 3 + Math.floor(Math.random() * 2);
    tween(this).to({ turned: 10 * rounds + target }, turnTime, ease.circleOut);
  }
}

/** The record of an earlier play. */
class FortuneElement extends Node implements Row<string> {
  private readonly text = markup(this, { look: 'caption', width: 560, height: 32, align: 'center', valign: 'middle' });

  constructor(parent: Node) {
    super(parent, { width: 560, height: 32 });
  }

  show(record: string): void {
    this.text.text = htmlTransform(record);
  }
}

class FortuneCatPanel extends PicturePanel {
  private readonly paw = picture(this.body, { src: 'fortunecat/paw.png', x: 386, y: 150 });
  private readonly reels = Array.from({ length: reelCount }, (_, i) => new FortuneCatNumElement(this.body, 152 + i * 94));
  private readonly records = list<string>(this.body, {
    x: 60,
    y: 566,
    width: 560,
    height: 140,
    space: 4,
    row: (parent) => new FortuneElement(parent),
  });
  private readonly emptyTxt = label(this.body, { look: 'value', text: t('暂无记录'), y: 620, width: 680, align: 'center' });
  private readonly stake = this.addAmount(60, '本次将投入');
  private readonly topPrize = this.addAmount(360, '最高可获得');
  private readonly usedUpTxt = label(this.body, { look: 'value', text: t('招财最大次数'), y: 756, width: 680, align: 'center' });
  readonly btnStart = button(this.body, { look: 'yellow', text: t('开启好运'), centerX: 0, y: 816, width: 300, height: 82 });
  private readonly remainingTxt = markup(this.body, { look: 'amount', x: 60, y: 926 });
  private readonly chanceTxt = markup(this.body, { look: 'amount', size: 20, right: 50, y: 926, width: 400, align: 'right' });

  constructor(background: string, help: string) {
    super({ background, closeType: CloseType.shade, help: { title: '幸运招财说明', rules: [help] } });
    picture(this.body, { src: 'library/icon_diamond.png', x: 66, y: 432, width: 76, height: 76, fit: 'grow' });
    this.paw.origin.set(30, 112);
    this.wave(900);
  }

  /** `time`: milliseconds for one stroke of the paw. */
  private wave(time: number): void {
    // The stroke repeats without end, so the old one has to go before another speed starts on the
    // same paw.
    tween.cancel(this.paw);
    tween(this.paw).to({ angle: 48 }, time, ease.sineInOut).to({ angle: 18 }, time, ease.sineInOut).repeat();
  }

  private addAmount(x: number, title: string) {
    const box = new Node(this.body, { x, y: 738, width: 260, height: 62 });
    label(box, { look: 'caption', text: t(title), width: 260, align: 'center' });
    const plate = picture(box, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', x: 50, y: 30, width: 160, height: 36 });
    picture(plate, { src: 'library/icon_diamond.png', x: -12, y: -4, width: 44, height: 44, fit: 'inside' });
    return { box, value: label(plate, { look: 'value', width: 160, height: 34, align: 'center', valign: 'middle' }) };
  }

  setInfo({ lastdiamond, needdiamond, getdiamond, recordlist, times, needmoney, nowmoney }: Cat): void {
    // With no earlier win the reels keep the digits they show.
    if (lastdiamond > 0) for (const [index, reel] of this.reels.entries()) reel.turned = digitOf(lastdiamond, index);
    this.stake.value.text = needdiamond;
    // Takes the part after the first underscore, so '100_500' gives '500'. Without an underscore
    // indexOf returns -1 and the whole text stays.
    this.topPrize.value.text = getdiamond.slice(getdiamond.indexOf('_') + 1);
    this.records.items = recordlist;
    this.emptyTxt.visible = !recordlist.length;
    this.remainingTxt.text = richText('剩余次数', times);
    // Rounds to two decimals, because subtraction leaves binary remainders: 6 - 5.9 would
    // otherwise show as 0.09999999999999964.
    const missing = Math.round((needmoney - nowmoney) * 100) / 100;
    this.chanceTxt.text = needmoney > 0 ? richText('获得招财机会', missing, ColorEnum.COLOR_YELLOW_TEXT) : t('招财最大档位');
    // Both conditions count: on the last tier with plays left, the stake and the top prize stay
    // visible.
    const isUsedUp = needmoney === noFurtherTier && times === 0;
    this.usedUpTxt.visible = isUsedUp;
    this.stake.box.visible = this.topPrize.box.visible = !isUsedUp;
    this.btnStart.grey = times === 0;
  }

  startTurn(amount: number): void {
    this.btnStart.disabled = true;
    this.wave(130);
    MusicPlayer.playSound('adturnstart');
    for (const [index, reel] of this.reels.entries()) reel.turnTo(digitOf(amount, index));
    // The button's own tween serves as the timer for the end of the turn.
    tween(this.btnStart)
      .wait(turnTime)
      .call(() => {
        this.btnStart.disabled = false;
        this.wave(900);
        showConfetti(this.reels[2], 'diamond');
        this.emit('.complete');
      });
  }
}

/**
 * Index 0 is the leftmost reel. For 1234, index 0 gives 0 and index 1 gives floor(1.234) = 1, so
 * short amounts get leading zeros.
 */
const digitOf = (amount: number, index: number) => Math.floor(amount / 10 ** (reelCount - 1 - index)) % 10;

interface CatOptions {
  name: string;
  info: 'FORTUNECAT_INFO' | 'NEW_FORTUNECAT_INFO';
  play: 'FORTUNECAT_REWARD' | 'NEW_FORTUNECAT_REWARD';
  tip: RedDot;
  background: string;
  help: string;
}

class FortunecatGraphWorker extends DrawGraphWorker<FortuneCatPanel, CatOptions['info']> {
  constructor(panel: FortuneCatPanel, { name, info, play, tip }: CatOptions) {
    super(name, panel, info);
    // The returned function is called after every info reply, once the panel has its new values.
    const showTips = this.trackRedDots([panel.btnStart, tip]);
    this.onInfo((reply) => {
      panel.setInfo(reply);
      showTips();
    });
    // Only the first reward is shown. Without one no turn starts and '.complete' never comes, so
    // the show is ended here.
    this.onDraw(play, ({ rewardlist: [won] }) => (won ? panel.startTurn(won.num) : this.endShow()));
    panel.btnStart.on('tap', () => this.canPlay() && this.sendDraw(play));
    panel.on('.complete', () => {
      this.endShow();
      this.ask();
    });
  }

  /**
   * Refuses silently before the first info or while mustWait holds; with no plays left, a message
   * tells whether a further tier could still bring more.
   */
  private canPlay(): boolean {
    if (!this.info || this.mustWait()) return false;
    const { times, needmoney, needdiamond } = this.info;
    if (times === 0) {
      addMsg(t(needmoney === noFurtherTier ? '招财最大次数' : '招财次数不足'));
      return false;
    }
    return currencyEnough('diamond', needdiamond, this.goShop);
  }
}

const catModule = (options: CatOptions) =>
  activityModule({
    pictures: [options.background],
    panel: () => new FortuneCatPanel(options.background, options.help),
    worker: (panel) => new FortunecatGraphWorker(panel, options),
  });

export const FortuneCat = catModule({
  name: 'FortunecatGraphWorker',
  info: 'FORTUNECAT_INFO',
  play: 'FORTUNECAT_REWARD',
  tip: 'FORTUNECAT_TIP_ID',
  background: 'fortunecat_bg.png',
  help: '幸运招财说明内容',
});

export const NewFortuneCat = catModule({
  name: 'NewFortuneCatGraphWorker',
  info: 'NEW_FORTUNECAT_INFO',
  play: 'NEW_FORTUNECAT_REWARD',
  tip: 'NEW_FORTUNECAT_TIP_ID',
  background: 'fortunecat1_bg.png',
  help: '新幸运招财说明内容',
});
