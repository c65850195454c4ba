/*
 * Runs the advert chest, a wheel that is turned by watching an advert, with rewards for the turns
 * beside it. A tap on the watch button leads through the advert to the lottery request; the reply
 * locks the stage and sets the wheel turning, and when it stops the list is asked for again, the
 * prize is shown and the lock is lifted. What is drawn comes from the shared `advertisingBox`,
 * apart from the prize won last, which the worker keeps. Rewards follow one pattern: a tap claims
 * what is ready and otherwise explains it.
 */
import { AdvertisementManager, changeTimeToDateFormat, hear, RewardState, showArticleTip, showHelpAlert } from '../../../common';
import { ActivityGraphWorker, type ActivityWindow, activityModule } from '../../../common/activity';
import { lockStage } from '../../../framework';
import { advertisingBox, send } from '../../../model';
import { AdvertisementCollection, DataBase, t } from '../../../tables';
import { AdvertiseChestPanel, AdvertiseRewardPanel } from './panel';

const lockKey = 'adverselottery';
const dieColor = '#d86d0e';

class AdvertiseChestGraphWorker extends ActivityGraphWorker<AdvertiseChestPanel, 'ADVERTISE_CHEST_LIST'> {
  /** The prize that was won last: it stays in the frame. */
  private won = 0;

  constructor(panel: AdvertiseChestPanel) {
    super('AdvertiseChestGraphWorker', panel, 'ADVERTISE_CHEST_LIST');
    this.shows(() => {
      panel.setInfo(advertisingBox, this.won);
      panel.showCount(advertisingBox);
    });
    // The first function tells when a countdown has run out: `cdtime` counts just while `cdstatus`
    // is 1, `issueendtime` in any case. The second one redraws the counts alone and leaves the
    // wheel as it is.
    this.counts(
      () => (advertisingBox.cdstatus === 1 && advertisingBox.cdtime <= 0) || advertisingBox.issueendtime <= 0,
      () => panel.showCount(advertisingBox),
    );
    this.claims('ADVERTISE_CHEST_NEW_REWARD', 'ADVERTISE_CHEST_GET');
    hear(this, 'ADVERTISE_CHEST_LOTTERY', ({ index, crit, article }) => {
      // Kept before the list is asked for again, so the redraw after the turn puts the wheel on
      // this prize and not back at the first.
      this.won = index;
      // Held from the reply to the end of the turn, so that no tap can start a second turn or
      // close the window in between.
      lockStage(true, lockKey);
      panel.selectBoss(index, crit);
      // Registered for one turn at a time. With `on` instead of `once` the listeners would pile
      // up, and a later turn would show earlier prizes again.
      panel.once('.complete', () => {
        this.ask();
        new AdvertiseRewardPanel(article, crit).openAlert();
        lockStage(false, lockKey);
      });
    });
    panel.btnWatch.on('tap', () => {
      const turn = () => send('ADVERTISE_CHEST_LOTTERY');
      // The turn is handed over as a callback and not sent right away. Without a turn left the tap
      // does nothing.
      if (advertisingBox.cannum > 0) AdvertisementManager.confirmAd(AdvertisementCollection.FREE_CHEST_1, turn);
    });
    panel.roleImg.on('tap', () => {
      for (const prize of advertisingBox.article) if (prize.state === 1) showArticleTip(prize);
    });
    panel.reward.on('.select', () => {
      const { endstatus, endarticle } = advertisingBox;
      if (endstatus === RewardState.ready) send('ADVERTISE_CHEST_GET');
      else if (endarticle.length) showArticleTip(endarticle[0]);
    });
    panel.steps.on('.click', (id: number) => {
      // `id` is the index in `issuetask`, and the same number goes to the server.
      const { status, rewards } = advertisingBox.issuetask[id];
      if (status === RewardState.ready) send('ADVERTISE_CHEST_NEW_REWARD', { id });
      else if (rewards.length) showArticleTip(rewards[0]);
    });
    panel.btnHelp.visible = true;
    panel.btnHelp.on('tap', () => this.explain());
  }

  override begin(window: ActivityWindow): void {
    // Comes before the base class starts, so a new opening draws the wheel at prize 0.
    this.won = 0;
    super.begin(window);
  }

  /** Whatever ends the module in the middle of a turn must not leave the stage locked. */
  override onRemove(): void {
    super.onRemove();
    lockStage(false, lockKey);
  }

  /** Names the die that is more likely now, if there is one. */
  private explain(): void {
    const { article, starttime, endtime } = advertisingBox;
    const rows = article.filter(({ state }) => state === 1).map(({ id }) => DataBase.getElementById('article', id));
    // The last match wins: if two prizes with state 1 are dice, the later one in the list is
    // named.
    const die = rows.findLast((row) => row?.isdice);
    const quality = DataBase.getElementById('dice', die?.secondid ?? 0)?.quality;
    // Without a die two empty strings take the places of quality and name, so the dates after them
    // keep their positions in the help text.
    const name = die ? [t(`dice_qulity_name_${quality}`), die.name] : ['', ''];
    const dates = [starttime, endtime].map((time) => changeTimeToDateFormat(time, t('详细年月日')));
    showHelpAlert(t('广告宝箱说明内容', [dieColor, ...name, ...dates, dieColor]), t('广告宝箱说明'));
  }
}

export default activityModule({
  pictures: ['advertisebg.png'],
  panel: () => new AdvertiseChestPanel(),
  worker: (panel) => new AdvertiseChestGraphWorker(panel),
  waits: true,
});
