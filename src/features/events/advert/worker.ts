/*
 * Drives the advert chest by showing the shared `advertisingBox` in the panel and turning taps
 * into commands. A draw starts with a confirmed advert; the reply locks the screen and turns the
 * roulette, and '.complete' leads to fresh info and the alert with the winnings. Claims and help
 * read `advertisingBox` when the tap comes, so they work on the state of that moment.
 */
import {
  AdvertisementManager,
  changeTimeToDateFormat,
  claimOrExplain,
  getHelpContent,
  showArticleTip,
  showHelpAlert,
} from '../../../common';
import { ActivityGraphWorker, type ActivityWindow } from '../../../common/eventWindow';
import { AdvertisementCollection, advertisingBox, latest, send } from '../../../model';
import { ColorEnum, DataBase, Locale, t } from '../../../tables';
import { type AdvertiseChestPanel, AdvertiseRewardPanel } from './panel';
import { isFeatured } from './roulette';

const dieColor = ColorEnum.COLOR_ORANGE_TEXT;

export class AdvertiseChestGraphWorker extends ActivityGraphWorker<AdvertiseChestPanel, 'ADVERTISE_CHEST_LIST'> {
  /** The prize that was won last: it stays in the frame. */
  private wonIndex = 0;

  constructor(panel: AdvertiseChestPanel) {
    super('AdvertiseChestGraphWorker', panel, 'ADVERTISE_CHEST_LIST', { lockKey: 'adverselottery', refusal: 'told' });
    this.onInfo(() => {
      panel.setInfo(advertisingBox, this.wonIndex);
      panel.showCount(advertisingBox);
    });
    this.onCountdown(
      () => {
        // The box holds the running times, `latest` the reply as it came. If a reply gave the
        // gifts 2000 and the box has run down to 0, they have just ended and the list is due for a
        // reload.
        const { cdstatus, cdtime, issueendtime } = advertisingBox;
        // Gifts that were over when the server answered have no end to wait for.
        const hadGifts = (latest('ADVERTISE_CHEST_LIST')?.issueendtime ?? 0) > 0;
        return (cdstatus === 1 && cdtime <= 0) || (hadGifts && issueendtime <= 0);
      },
      () => panel.showCount(advertisingBox),
    );
    this.onClaim(['ADVERTISE_CHEST_NEW_REWARD', 'ADVERTISE_CHEST_GET'], { showsFirst: true });
    this.onDraw('ADVERTISE_CHEST_LOTTERY', ({ index, crit, article }) => {
      this.wonIndex = index;
      this.lock(true);
      panel.turnTo(index, crit);
      // Listening after `turnTo` is early enough, since the turn takes seconds. `once` keeps
      // handlers of earlier draws from firing again.
      panel.once('.complete', () => {
        // The roulette has ended its turning state before this event, so it accepts the prizes of
        // the new reply.
        this.ask();
        new AdvertiseRewardPanel(article, crit).openAlert();
        this.endShow();
      });
    });
    panel.btnWatch.on('tap', () => {
      const turn = () => this.sendDraw('ADVERTISE_CHEST_LOTTERY');
      // With no views left the tap does nothing. The draw itself is sent from the callback, not on
      // the tap.
      if (advertisingBox.cannum > 0) AdvertisementManager.confirmAd(AdvertisementCollection.FREE_CHEST_1, turn);
    });
    panel.roleImg.on('tap', () => {
      for (const prize of advertisingBox.article) if (isFeatured(prize)) showArticleTip(prize);
    });
    panel.reward.on('tap', () => {
      const { endstatus, endarticle } = advertisingBox;
      claimOrExplain(endstatus, endarticle[0], () => send('ADVERTISE_CHEST_GET'));
    });
    panel.ladder.on('.select', (id: number) => {
      // `id` is the position in `issuetask`, and the same number goes to the server.
      const { status, rewards } = advertisingBox.issuetask[id];
      claimOrExplain(status, rewards[0], () => send('ADVERTISE_CHEST_NEW_REWARD', { id }));
    });
    panel.btnHelp.visible = true;
    panel.btnHelp.on('tap', () => this.explain());
  }

  /**
   * One worker can serve several windows in turn. Resetting first makes a new window start with
   * prize 0 in the frame, not with the last win.
   */
  override begin(window: ActivityWindow): void {
    this.wonIndex = 0;
    super.begin(window);
  }

  protected override onInfoRefused(): void {
    this.window?.close();
  }

  /** Names the die that is more likely now, if there is one. */
  private explain(): void {
    const { article, starttime, endtime } = advertisingBox;
    const rows = article.filter(isFeatured).map(({ id }) => DataBase.getElementById('article', id));
    // Several prizes may be featured; the last one that is a die counts. Without a die, or without
    // a known quality for it, no help is shown.
    const die = rows.filter((row) => row?.isdice).at(-1);
    const quality = DataBase.getElementById('dice', die?.secondid ?? 0)?.quality;
    if (!die || !quality) return;
    const name = [t(`dice_qulity_name_${quality}`), die.name];
    const dates = [starttime, endtime].map((time) => changeTimeToDateFormat(time, t('详细年月日')));
    // The values fill the text by position: colour, quality, name, start, end, colour.
    const text = Locale.getHtmlString('广告宝箱说明内容', [dieColor, ...name, ...dates, dieColor]) ?? '';
    showHelpAlert(getHelpContent(text), t('广告宝箱说明'));
  }
}
