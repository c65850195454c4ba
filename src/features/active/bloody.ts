/*
 * Shows the bloody mode with its tries, score ladder and ranking, and sells or grants further
 * tries. `BLOODY_INFO` fills the shared `bloodyInfo`, from which the panel draws; the panel's taps
 * become commands in the controller. A tick redraws the times alone and asks for new info when one
 * has run out.
 */
import { AdvertisementManager, ClockGrid, currencyEnough, highlight, timeLeft } from '../../common';
import { isTaken } from '../../common/leaderBoard';
import { ScoreRankingPanel } from '../../common/rankedRows';
import { countDown, holding, keep, onTick, refresh, send, type Timed } from '../../model';
import { AdvertisementCollection, t } from '../../tables';
import { ModeGraphWorker, ModeModule } from './frame';
import { ActiveType } from './modes';
import { BloodyRankReward } from './rankings/prizes';
import { BloodyRecordPanel } from './rankings/records';
import { TriesPanel } from './tries';

const advert = AdvertisementCollection.BLOODY_COUNT_ADD;

/**
 * Two times run down together: `cdtime`, which the start block shows, and `overtime`, the rest of
 * the period.
 */
class BloodyInfo extends holding('BloodyMainInfo') implements Timed {
  refreshTime(seconds: number): boolean {
    return countDown(this, ['cdtime', 'overtime'], seconds);
  }
}
const bloodyInfo = keep(new BloodyInfo(), { BLOODY_INFO: 'whole' });

class BloodyPanel extends TriesPanel {
  private readonly clock = new ClockGrid(this.container, { y: this.from, height: 50 });
  readonly btnRecord = this.sign('active/record.png');
  readonly btnReward = this.board.sign('library/btn_help.png');

  constructor() {
    super({ title: t('血战到底'), board: t('血战到底排行'), interval: 205, beyond: 20, more: '购买次数' }, true);
  }

  setInfo(scrolls: boolean): void {
    const { hasnum, maxnum, money, lookmax, ranklist, rewardlist, score } = bloodyInfo;
    this.start.setInfo({ left: `${hasnum}/${maxnum}`, canStart: hasnum > 0, price: money, canWatch: lookmax > 0 }, advert);
    // Places that nobody holds are dropped, and the fields get the names that the board expects.
    // The full ranking below does the same renaming.
    this.board.setInfo(ranklist.filter(isTaken).map((row) => ({ ...row, place: row.bloodyrank, value: row.score })));
    const steps = rewardlist.map((step) => ({ at: step.score, item: step.articlelist }));
    this.ladder.setInfo(steps, score, scrolls);
    this.setTime();
  }

  /**
   * Kept apart from `setInfo` so that the tick can redraw the times without rebuilding board and
   * ladder.
   */
  setTime(): void {
    const { hasnum, overtime, cdtime } = bloodyInfo;
    this.clock.setInfo(highlight('距离本期结束x', timeLeft(overtime)));
    // The caption for the refill appears only when no try is left; with 2 of 3 left it is empty.
    this.start.setTime(hasnum > 0 ? '' : '刷新倒计时：', cdtime);
  }
}

class BloodyGraphWorker extends ModeGraphWorker<BloodyPanel> {
  constructor(panel: BloodyPanel) {
    super('BloodyGraphWorker', panel, ActiveType.bloody);
    this.hearChanges('BLOODY_REWARD', 'BLOODY_RESET', 'BLOODY_ADVERTISEMENT');
    this.hear('BLOODY_RANK_INFO', ({ rankinfo, ranking, score }) => {
      const rows = rankinfo.map((row) => ({ ...row, place: row.bloodyrank, value: row.score, diceawaken: row.diceawakenlist }));
      new ScoreRankingPanel('积分:', rows, ranking, score).openAlert();
    });
    this.hear('BLOODY_RECORD_LIST', ({ recordlist }) => new BloodyRecordPanel(recordlist).openAlert());
    this.hear('BLOODY_RANK_REWAED', ({ rewardlist }) => new BloodyRankReward(rewardlist).openAlert());
    // Either time at zero makes the shown data out of date, so new info is asked for. The times
    // are drawn in any case.
    onTick(this, 'BLOODY_INFO', () => {
      if (bloodyInfo.cdtime <= 0 || bloodyInfo.overtime <= 0) refresh('BLOODY_INFO');
      panel.setTime();
    });
    const { start, ladder, board } = panel;
    start.btnStart.on('tap', () => this.match());
    // The purchase is sent only if the diamonds suffice, and without a question in between.
    start.btnBuy.on('tap', () => currencyEnough('diamond', bloodyInfo.money) && send('BLOODY_RESET'));
    // The command for the extra try sits in the callback, so a tap alone does not send it.
    start.btnAdvert.on('tap', () => AdvertisementManager.confirmAd(advert, () => send('BLOODY_ADVERTISEMENT')));
    board.btnRank.on('tap', () => send('BLOODY_RANK_INFO'));
    panel.btnReward.on('tap', () => send('BLOODY_RANK_REWAED'));
    panel.btnRecord.on('tap', () => send('BLOODY_RECORD_LIST'));
    // The index is that of the step in `rewardlist`, in the order in which `setInfo` passed the
    // steps on.
    ladder.on('.select', (index: number) => this.claim('BLOODY_REWARD', index));
  }

  protected override showInfo(isFirst: boolean): void {
    this.base.setInfo(isFirst);
  }
}

export default class BloodyModule extends ModeModule {
  override readonly graphWorkers = [new BloodyGraphWorker(new BloodyPanel())] as const;
}
