/*
 * Builds the main window of the treasure hunt and turns server replies into what it shows. The
 * panel sends nothing itself: its buttons, the news box and the stage ladder are public so that
 * the worker can attach handlers and fill them. Draw prices, stages and the time left come in
 * through one method, the podium and the player's own rank through another, so either part can be
 * refreshed without the other.
 */
import {
  CloseType,
  costButton,
  durationToTheMinute,
  LeaderBoard,
  podiumPlaces,
  richText,
  setComponentRed,
} from '../../../../common';
import { RewardLadder, type Step } from '../../../../common/eventWindow';
import { Button, button, label, markup, type Node } from '../../../../engine';
import { DrawKind, type Reply, RewardState } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import { newsPlace, type Ranking, SeekingNoticeBox, TicketDrawPanel, ticketsFor } from '../kit';

type Hunt = Reply<'SEEKING_TREASURES_INFO'>;

/** Opens the dialog of a stage. */
class ProgressRewardsElement extends Button {
  constructor(parent: Node, index: number) {
    // The index counts from 0, the label from 1: index 0 reads as stage 1.
    super(parent, { look: 'green-small', text: t('X阶段进度奖', [index + 1]), textSize: 20, width: 150, height: 52 });
  }

  /**
   * Lit only while the reward is ready; waiting and claimed stages stay dark.
   */
  setInfo({ state }: Step): void {
    setComponentRed(this, state === RewardState.ready, 0.8);
  }
}

export class SeekingTreasuresPanel extends TicketDrawPanel {
  readonly news = new SeekingNoticeBox(this.body, newsPlace);
  readonly btnShop = button(this.body, { skin: 'union/btn_plus.png', x: 204, y: 232, width: 40, height: 40 });
  readonly btnExtra = button(this.body, { look: 'yellow-small', text: t('额外奖励'), x: 100, y: 534, width: 190 });
  readonly btnList = button(this.body, { look: 'blue-small', text: t('探宝奖励一览'), right: 100, y: 534, width: 190 });
  readonly btnOnce = costButton(this.body, { look: 'yellow', text: t('探宝x次', [1]), width: 250, x: 70, y: 596 });
  readonly btnTen = costButton(this.body, { look: 'blue', text: t('探宝x次', [10]), width: 250, right: 70, y: 596 });
  readonly stages = new RewardLadder(this.body, {
    x: 40,
    y: 716,
    width: 600,
    layout: 'shares',
    spacing: { side: 0, interval: 175 },
    marker: 'always',
    format: (count) => t('X次', [count]),
    cell: (parent, index) => new ProgressRewardsElement(parent, index),
  });
  private readonly best = new LeaderBoard(this.body, { y: 910, width: 580, compact: true, emptyText: '' });
  private readonly ownTxt = label(this.body, { look: 'good', size: 22, x: 56, y: 1052, width: 240, overflow: 'shrink' });
  private readonly countTxt = markup(this.body, { look: 'amount', x: 56, y: 1088 });
  readonly btnRank = button(this.body, { look: 'blue-small', text: t('总榜'), x: 306, y: 1066, width: 140 });
  readonly btnPrizes = button(this.body, { look: 'blue-small', text: t('排行奖励一览'), x: 458, y: 1066, width: 176 });

  constructor() {
    super({
      background: 'secret_setting.png',
      closeType: CloseType.both,
      help: { title: '秘境探宝说明', rules: ['秘境探宝说明内容'] },
    });
  }

  setInfo(info: Hunt): void {
    const { torchnum, ticketarticle, remainingtime } = info;
    const torch = { id: ticketarticle?.id, num: torchnum };
    this.tickets.setInfo(torch);
    // The position in this list doubles as the index into info.ticket and is compared with
    // DrawKind, so the order must stay single, then ten.
    for (const [type, btn] of [this.btnOnce, this.btnTen].entries()) {
      const cost = ticketsFor(info.ticket[type]);
      // An empty ticket list must not pass for a free draw, and a cost of 0 counts as free for the
      // single draw alone.
      const isFree = type === DrawKind.single && cost === 0 && info.ticket.length > 0;
      this.setPrice(btn, isFree ? 'free' : cost, torch);
      setComponentRed(btn, torchnum >= cost, 0.9);
    }
    const stages = info.explore.map(({ phasenum, type }) => ({ needed: phasenum, state: type }));
    this.stages.setInfo(stages, info.explorenum);
    // The time left is in milliseconds: 90500 gives 90 seconds, and a negative value gives 0.
    const left = durationToTheMinute(Math.max(0, Math.floor(remainingtime / 1000)));
    this.timeTxt.text = richText('活动倒计时', left, ColorEnum.COLOR_RED_TEXT);
  }

  showRankInfo({ rankinfo, ranking, score }: Ranking): void {
    const value = (draws: number) => richText('探索XX次', draws, ColorEnum.COLOR_YELLOW_TEXT);
    // Takes the leading entries in the order received, without sorting, so the list must arrive
    // best first; the place shown is the entry's own ranking.
    this.best.setInfo(rankinfo.slice(0, podiumPlaces).map((one) => ({ ...one, place: one.ranking, value: value(one.score) })));
    // A ranking of 0 or less means the player is not on the list.
    this.ownTxt.text = t('我的排名X', [ranking > 0 ? ranking : t('未上榜')]);
    this.countTxt.text = value(score);
  }
}
