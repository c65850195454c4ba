/*
 * Runs the screen of one battle mode, from the server's replies to the panel and from the player's
 * taps back to the server. Replies to BLOODY_INFO are kept in the shared `bloodyInfo`, which the
 * panel reads itself, so a redraw needs no data passed in. The worker redraws everything through
 * `showInfo`, while its countdown redraws only the clock texts. Rankings, records and prize lists
 * are not kept: each accepted reply opens its own window.
 */
import { AdvertisementManager, CloseType, currencyEnough, isPlaceTaken, onAccepted, richText, timeLeft } from '../../common';
import type { Step } from '../../common/eventWindow';
import { openPrizes } from '../../common/eventWindow';
import { AdvertisementCollection, bindReplies, messageModel, send } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';
import { addClock } from './blocks';
import { ModeModule } from './modeModule';
import { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';
import { BloodyVictoryRankPanel } from './rankings/modeRankings';
import { BloodyRecordPanel } from './rankings/records';
import { TriesPanel } from './tries';

const advert = AdvertisementCollection.BLOODY_COUNT_ADD;
/**
 * These are text keys, looked up only when the prize list arrives; each becomes one line of the
 * note.
 */
const prizeNotes = ['玩家的积分可领取相应的奖励', '进入排行榜的还可领取额外奖励'];

class BloodyInfo extends messageModel('BloodyMainInfo') {}
const bloodyInfo = bindReplies(new BloodyInfo(), { BLOODY_INFO: 'whole' }, ['cdtime', 'overtime']);

class BloodyPanel extends TriesPanel {
  /**
   * Field initialisers run after the constructor of TriesPanel has returned, so `this.board`
   * already exists for the buttons below.
   */
  readonly btnRecord = this.addButton('active/record.png', 'btnRecord');
  readonly btnRank = this.board.addTitleButton();
  readonly btnReward = this.board.addTitleButton('library/btn_help.png', 'btnReward');

  constructor() {
    // The titles are translated here, but `buyText` goes in as a key because StartBox passes it
    // through `t` itself.
    super({
      title: t('血战到底'),
      type: ActiveType.bloody,
      board: { title: t('血战到底排行') },
      buyText: '购买次数',
      ladder: { spacing: { side: 60, interval: 205, beyond: 20 }, reward: { shakes: true } },
    });
    addClock(this.rewards);
  }

  setInfo(scrolls: boolean): void {
    const { hasnum, maxnum, money, lookmax, ranklist, rewardlist, score } = bloodyInfo;
    // With `hasnum` 2 and `maxnum` 3 the start button is shown with "2/3". With `hasnum` 0 the buy
    // button takes its place, joined by the advert button if `lookmax` is above 0 and the advert
    // is open.
    this.startBox.setInfo({ left: `${hasnum}/${maxnum}`, canStart: hasnum > 0, price: money, canWatch: lookmax > 0 }, advert);
    // The filter sees the rows as the server sent them. The added fields come after the spread, so
    // they win over fields of the same name.
    this.board.setInfo(ranklist.filter(isPlaceTaken).map((row) => ({ ...row, place: row.bloodyrank, value: row.score })));
    // Steps are mapped one to one, so a step keeps the position of its entry in `rewardlist`.
    // Sorting or filtering here would break the link between a tapped index and the server's list.
    const steps = rewardlist.map((step) => ({ needed: step.score, item: step.articlelist }));
    this.ladder.setInfo(steps, score, scrolls);
    this.setTime();
  }

  /**
   * Kept apart from `setInfo` so that the countdown can refresh both clocks without rebuilding the
   * ladder and the board.
   */
  setTime(): void {
    const { hasnum, overtime, cdtime } = bloodyInfo;
    this.rewards.title = richText('距离本期结束x', timeLeft(overtime));
    this.startBox.setTime(hasnum > 0 ? '' : '刷新倒计时：', cdtime);
  }
}

class BloodyGraphWorker extends ModeGraphWorker<BloodyPanel> {
  constructor(panel: BloodyPanel) {
    super('BloodyGraphWorker', panel, ActiveType.bloody);
    this.onClaim('BLOODY_REWARD');
    this.askAfter('BLOODY_RESET');
    this.askAfter('BLOODY_ADVERTISEMENT', { refusal: 'ignored' });
    onAccepted(this, 'BLOODY_RANK_INFO', (reply) => new BloodyVictoryRankPanel(reply).openAlone());
    onAccepted(this, 'BLOODY_RECORD_LIST', ({ recordlist }) => new BloodyRecordPanel(recordlist).openAlone());
    onAccepted(this, 'BLOODY_RANK_REWAED', ({ rewardlist }) =>
      openPrizes(rewardlist, {
        closeType: CloseType.shade,
        note: prizeNotes.map((key) => Locale.getHtmlString(key, [ColorEnum.COLOR_YELLOW_TEXT])).join('<br/>'),
      }),
    );
    // The wait for new tries and the current round have separate clocks, and either one running
    // out fulfils the first function.
    this.onCountdown(
      () => bloodyInfo.cdtime <= 0 || bloodyInfo.overtime <= 0,
      () => panel.setTime(),
    );
    const { startBox, ladder } = panel;
    startBox.btnStart.on('tap', () => this.match());
    // The price is read at the tap, so it is that of the latest reply; nothing is sent if the
    // diamonds do not suffice.
    startBox.btnBuy.on('tap', () => currencyEnough('diamond', bloodyInfo.money) && send('BLOODY_RESET'));
    startBox.btnAdvert.on('tap', () => AdvertisementManager.confirmAd(advert, () => send('BLOODY_ADVERTISEMENT')));
    panel.btnRank.on('tap', () => send('BLOODY_RANK_INFO'));
    panel.btnReward.on('tap', () => send('BLOODY_RANK_REWAED'));
    panel.btnRecord.on('tap', () => send('BLOODY_RECORD_LIST'));
    ladder.on('.select', (index: number, { item }: Step) => this.pickReward('BLOODY_REWARD', index, item));
  }

  protected override showInfo(isFirst: boolean): void {
    // The flag arrives as `scrolls`, so later redraws do not ask the ladder to scroll again.
    this.base.setInfo(isFirst);
  }
}

export default class BloodyModule extends ModeModule {
  override readonly graphWorkers = [new BloodyGraphWorker(new BloodyPanel())] as const;
}
