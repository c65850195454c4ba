import { sdk, update } from '../../framework/data';
import { send } from '../../model';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';
import { StatisManager } from './statistics';

let waiting: { slot: number; reward?: () => void } | undefined;

/** Rewarded adverts: one at a time from a feature to whoever can show it, and its reward back. */
export const AdvertisementManager = {
  /** Asks for the advert of a slot that is open (AdvertisementCollection); the handler gives what was promised for it. */
  confirmAd(slot: number, reward?: () => void): void {
    waiting = { slot, reward };
    StatisManager.advertSlot = slot;
    if (hostPage.localdebug) AdvertisementManager.callback(0);
    else if (AppConfig.isApp) {
      sdk.send('showRewardedAd');
      StatisManager.sendStatis('Api/watchVideo');
    } else if (hostPage.watchVideo) hostPage.watchVideo(AppConfig.CHANNEL, slot, AppConfig.OLD_SERVERID);
    else AdvertisementManager.callback(0);
  },

  /** 0: watched to the end. A phone may say so twice, but an advert is rewarded once. */
  callback(code = -1): void {
    if (code !== 0 || !waiting) return;
    const { slot, reward } = waiting;
    waiting = undefined;
    reward?.();
    update.update2('.watch.video.complete', slot);
    send('WATCH_VIDEO_SUCCESS', { id: slot });
  },
};
