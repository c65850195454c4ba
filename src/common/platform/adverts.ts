import { sdk } from '../../framework/data';
import { send } from '../../model';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';
import { StatisManager } from './statistics';

/** The outcome of an advert that was played to its end. */
const watched = 0;

let pendingAdvert: { slot: number; reward?: () => void } | undefined;

/** Has the phone or the page show rewarded adverts, one at a time, and hands out their rewards. */
export const AdvertisementManager = {
  /** Asks for the advert of a slot that is open (AdvertisementCollection); `reward` gives what was promised for it. */
  confirmAd(slot: number, reward?: () => void): void {
    pendingAdvert = { slot, reward };
    StatisManager.advertSlot = slot;
    if (hostPage.localdebug) AdvertisementManager.callback(watched);
    else if (AppConfig.isApp) {
      sdk.send('showRewardedAd');
      StatisManager.sendStatis('Api/watchVideo');
    } else if (hostPage.watchVideo) hostPage.watchVideo(AppConfig.CHANNEL, slot, AppConfig.OLD_SERVERID);
    else AdvertisementManager.callback(watched);
  },

  /** A phone may report the end of an advert twice, but an advert is rewarded once. */
  callback(code = -1): void {
    if (code !== watched || !pendingAdvert) return;
    const { slot, reward } = pendingAdvert;
    pendingAdvert = undefined;
    reward?.();
    send('WATCH_VIDEO_SUCCESS', { id: slot });
  },
};
