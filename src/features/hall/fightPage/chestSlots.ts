/*
 * Turns a tap on a chest slot into a request or a window. The helpers take a chest and return the
 * callback that a window runs later, so those that depend on its state or price read them again at
 * the tap. A chest that is ready is claimed without a window.
 */
import { AdvertisementManager, Alert, currencyEnough, DotEnum, MusicPlayer, openRecharge, showAlert } from '../../../common';
import { factories } from '../../../framework';
import { AdvertisementCollection, type ChestInfo, chestList, send, userInfo } from '../../../model';
import { ChestOpening, ChestState } from '../../../protocol';
import { t } from '../../../tables';
import { priceOf, TimeTreasureCountPanel, TimeTreasurePanel, TimeTreasureQueuePanel } from './chestPanels';

const { CHEST_COUNT } = AdvertisementCollection;

/** The price falls while the question is open; what counts is the price when the player agrees. */
const payFor = (chest: ChestInfo) => () => {
  // The request goes out only if the balance covers the price.
  const confirm = () =>
    currencyEnough('diamond', priceOf(chest)) && send('USER_CHEST_OPEN', { id: chest.id, type: ChestOpening.diamonds });
  showAlert(t('是否花费钻石直接开启宝箱', [priceOf(chest)]), { flag: Alert.CONFIRM_CANCEL, confirm });
};

const hurry = (chest: ChestInfo) => () => {
  // Tested before the advert and again after it, because the chest may have finished or been
  // hurried in the meantime.
  const canHurry = () => chest.state === ChestState.unlocking && chest.advertising === 0;
  if (!canHurry()) return;
  AdvertisementManager.confirmAd(CHEST_COUNT, () => {
    if (canHurry()) send('USER_CHEST_OPEN', { id: chest.id, type: ChestOpening.advert });
  });
};

const queue = (chest: ChestInfo) => () => {
  // Without a card the tap leads to the card's window; a chest that is already queued sends
  // nothing.
  if (userInfo.monthcard === 0) factories.get('MonthlyCardFactory').startFactory();
  else if (chest.state === ChestState.locked) send('USER_CHEST_QUEUE', { id: chest.id });
};

const unlock = (chest: ChestInfo) => () => {
  send('USER_CHEST_START', { id: chest.id });
  MusicPlayer.playSound('chestunlock');
};

/**
 * The order of the cases matters. An unlocking chest with no advert available falls through to the
 * last one, where it cannot be started and so can only be bought.
 */
function panelFor(chest: ChestInfo) {
  const isUnlocking = chest.state === ChestState.unlocking;
  if (isUnlocking && AdvertisementCollection.getAdOpen(CHEST_COUNT))
    return new TimeTreasureCountPanel(chest, payFor(chest), hurry(chest));
  if (chestList.isopen && !isUnlocking && openRecharge()) return new TimeTreasureQueuePanel(chest, payFor(chest), queue(chest));
  const canStart = !chestList.isopen && chest.state === ChestState.locked;
  return new TimeTreasurePanel(chest, !canStart, canStart ? unlock(chest) : payFor(chest));
}

/** Handles a tap on one of the four chest slots. */
export function openChestSlot(chest?: ChestInfo): void {
  if (!chest) return;
  if (chest.state === ChestState.ready) send('USER_CHEST_OPEN', { id: chest.id, type: ChestOpening.claim });
  else panelFor(chest).openAlert();
  DotEnum.addDot(DotEnum.FIGHT_CHEST);
}
