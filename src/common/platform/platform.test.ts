/*
 * Checks what the statistics and the page scripts hand to the world outside the game: the order of
 * a hook's arguments, the query of a request, and the number of tries for a script. Because
 * hostPage is globalThis itself, stubbing a global is enough to make it a setting or function of
 * the page.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { jsonp } from '../../framework/data';
import { userInfo } from '../../model';
import { AppConfig } from '../../tables';
import { DynamicLoadJs } from './pageScripts';
import { StatisManager } from './statistics';

afterEach(() => {
  vi.unstubAllGlobals();
  AppConfig.isApp = false;
});

Object.assign(AppConfig, {
  CHANNEL: 'ch',
  USERNAME: 'user',
  SERVERUID: 7,
  SERVERID: 1,
  OLD_SERVERID: 2,
  SERVERNAME: 'home',
  IP: 'ip',
});
Object.assign(userInfo, { playername: 'Ann', level: 5 });

test.each([
  ['levelUp', 'levelUp', ['ch', 'user', 7, 'Ann', 1, 2, 'home', 5]],
  ['guideEnd', 'guide_end', ['user', 'ch', 2, 'home', 7, 'Ann', 5, 'ip']],
] as const)('the page’s hook for %s gets its values in the expected order', (milestone, hook, values) => {
  const heard = vi.fn();
  vi.stubGlobal(hook, heard);
  StatisManager.reportMilestone(milestone);
  expect(heard.mock.calls).toEqual([values]);
});

test('the app sends its statistics to the address of its channel, with a fixed query', () => {
  const request = vi.spyOn(jsonp, 'send').mockReturnValue();
  vi.stubGlobal('statisDic', { ch: 'stats/' });
  AppConfig.isApp = true;
  StatisManager.sendStatis('Api/watchVideo');
  expect(request.mock.calls[0][1]).toBe('stats/Api/watchVideo?channel=ch&serverid=2&type=0&cp_userid=user&pt=android');
});

test.each([
  [2, true],
  [3, false],
])('a page script that fails to load %i times is loaded in the end: %s', async (failures, arrives) => {
  let attempts = 0;
  // Ends each script as soon as it is appended. With 2 failures, the first two calls run onerror
  // and the third runs onload.
  const append = (script: HTMLScriptElement) => (script[attempts++ < failures ? 'onerror' : 'onload'] as () => void)();
  vi.stubGlobal('document', { createElement: () => ({ remove() {} }), head: { append } });
  vi.stubGlobal('jsDic', { pay: 'pay.js' });
  const done = vi.fn();
  DynamicLoadJs.loadJS('pay', { done });
  // loadJS returns before its promise chain has run, so the outcome can be read only after this
  // wait.
  await new Promise(setImmediate);
  // Both cases stop at three tries; after a third failure no further try follows and `done` is not
  // called.
  expect([attempts, done.mock.calls.length]).toEqual([3, Number(arrives)]);
});
