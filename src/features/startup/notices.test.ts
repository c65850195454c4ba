/*
 * Tests the chain of log-in notices and the reward for adverts. Real factories run with empty
 * window modules, and the clock is advanced by hand, so the waits between windows pass at once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AdvertisementManager, showAlert } from '../../common';
import { clock } from '../../engine';
import { app, factories, Module, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import * as net from '../../model/net';
import '../../modules';
import { LoginNotifyModule } from '.';

class Window extends Module {}

/** Makes a module run the given class, as if its code had been loaded. */
function pretend(name: ModuleName, code: typeof Module): void {
  // Counts as ready, so the chain starts the module directly instead of waiting for `prepare`.
  Object.assign(factories.get(name), { source: code, moduleClass: code, loaded: true });
}

afterEach(() => {
  factories.disposeAllFactory();
  // The place in the chain and the poster flag live in the worker's fields, and must not carry
  // over to the next test.
  factories.get('LoginNotifyFactory').clearFactory();
});

const isOpen = (name: ModuleName) => factories.get(name).isStart;

/**
 * The empty `Window` sends nothing when it closes, so the event that moves the chain on is sent
 * here.
 */
function close(name: ModuleName): void {
  factories.get(name).disposeFactory();
  factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
}

test('log-in notices open one after the other, and the poster only once', () => {
  clock.takeOver();
  pretend('LoginNotifyFactory', LoginNotifyModule as never);
  for (const name of ['SignFactory', 'letterFactory', 'GiftBagFactory'] as const) pretend(name, Window as never);
  const ends = vi.fn();
  factories.get('SceneFactory').actions.on('.login.notify.end', {}, ends);
  // These values make the poster, the sign-in, the letter and the recharge offer due.
  // `posterstatus` 1 skips the season poster; `ischarge` 1 with `showrecharge` 0 selects the gift
  // bag rather than a random offer.
  Object.assign(userInfo, { activitytip: 0, issignin: 1, posterstatus: 1, theplayerlet: 7, ischarge: 1, showrecharge: 0 });

  factories.get('LoginNotifyFactory').startFactory();
  const [poster] = app.toppopUpManager.getAllPanels();
  // While the poster is open no end is announced, as `showNext` returns early.
  expect([!!poster, isOpen('SignFactory'), ends.mock.calls.length]).toEqual([true, false, 0]);

  poster.removeForParent();
  clock.advance(1000);
  // The end is announced as soon as a notice has been opened, not after the last one closes.
  expect([isOpen('SignFactory'), isOpen('letterFactory'), ends.mock.calls.length]).toEqual([true, false, 1]);

  // A reconnection resets `activitytip`, which must not show the poster again.
  userInfo.activitytip = 0;
  // The index moves from 0 to 1, then past the notices that are not due to the letter at 3.
  close('SignFactory');
  expect([isOpen('letterFactory'), isOpen('GiftBagFactory')]).toEqual([true, false]);
  expect(app.toppopUpManager.getAllPanels()).toEqual([]);

  close('letterFactory');
  expect(isOpen('GiftBagFactory')).toBe(true);

  close('GiftBagFactory');
  const { length } = ends.mock.calls;
  // One of the windows was opened again from the menu.
  close('letterFactory');
  // The index now equals the length of the list and no notice is showing, so a further close only
  // announces the end again.
  expect(ends).toHaveBeenCalledTimes(length + 1);
});

test('closing another window while the log-in notices wait does not skip a notice', () => {
  clock.takeOver();
  const chain = factories.get('LoginNotifyFactory');
  pretend('LoginNotifyFactory', LoginNotifyModule as never);
  pretend('SignFactory', Window as never);
  Object.assign(userInfo, { activitytip: 1, issignin: 1 });
  const gazette = showAlert('gazette')!;
  chain.startFactory();
  gazette.closePanel();
  // The chain is still waiting for the alert to go and shows nothing yet, so this event must leave
  // the index at 0.
  chain.dispatchAction('.next.step.event');
  clock.advance(2000);
  expect(isOpen('SignFactory')).toBe(true);
});

test('an advert is rewarded once, and only when watched to its end', () => {
  const send = vi.spyOn(net.sock, 'send').mockReturnValue();
  const page = globalThis as { watchVideo?: () => void };
  page.watchVideo = vi.fn();
  const reward = vi.fn();
  AdvertisementManager.confirmAd(8, reward);
  AdvertisementManager.callback(1);
  // Status 1 pays nothing; the first 0 pays, and the second finds nothing left to pay.
  expect(reward).not.toHaveBeenCalled();
  AdvertisementManager.callback(0);
  AdvertisementManager.callback(0);
  expect([reward.mock.calls.length, send.mock.calls.length]).toEqual([1, 1]);
  // Without the page's `watchVideo` the reward is given at once, which makes two calls in total.
  delete page.watchVideo;
  AdvertisementManager.confirmAd(8, reward);
  expect(reward).toHaveBeenCalledTimes(2);
});
