/*
 * Tests the profile and avatar windows, partly as plain calculations and partly through a client
 * whose game world the tests can also reach directly. The client is started once, up to the hall,
 * and shared, so the user window is disposed after each test. Some replies come in answer to the
 * client's requests; others are fed in with `tell` to bring about a certain state.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll, tap } from '../../dev';
import { factories } from '../../framework';
import { userInfo } from '../../model';
import { DataBase } from '../../tables';
import { trackPosition } from './leagueTrack';
import { type LevelTabContainer, ladderHeight } from './levelRewards';

let client: TestClient;

beforeAll(async () => {
  client = new TestClient();
  await Promise.all([import('../startup'), import('../hall/pager/module'), import('../hall/module'), import('./module')]);
  client.start('StartFactory');
  await client.until('HallTool');
});

afterEach(async () => {
  // Runs after the plain calculations too, where no window was opened. The pause gives the closing
  // time to finish before the next test looks for nodes.
  factories.get('UserFactory').disposeFactory();
  await client.pass(500);
});

// The first threshold lies at 102 and the others follow 108 apart. 450 trophies are halfway from
// 300 to 600, so 210 + 54 = 264. 7000 trophies exceed 5100, but with 15 open ranks the fill stops
// at 102 + 15 * 108 = 1722. Beyond the last threshold it ends at 2154 + 51 = 2205.
test.each([
  [0, 20, 102],
  [300, 20, 210],
  [450, 20, 264],
  [8000, 20, 2154],
  [9000, 20, 2205],
  [7000, 15, 1722],
])('%i trophies with %i open ranks fill the track to %i pixels', (trophies, ranks, place) => {
  const thresholds = [
    0, 300, 600, 900, 1200, 1500, 1800, 2100, 2400, 2700, 3000, 3400, 3800, 4200, 4600, 5100, 5600, 6400, 7200, 8000,
  ];
  expect(trackPosition(thresholds, trophies, ranks)).toBe(place);
});

test('the level ladder is filled up to the reward of the player’s level', () => {
  // From level 2 on, a level adds 132: level 12 gives 164 + 10 * 132 = 1484. The last level adds
  // another 82: 164 + 48 * 132 + 82 = 6582.
  expect([1, 2, 12, 50].map((level) => ladderHeight(level, 50))).toEqual([82, 164, 1484, 6582]);
});

test('claiming a level reward updates the rewards without moving the ladder', async () => {
  const player = [...client.world.game.realm.players()].find(({ uid }) => uid === userInfo.serveruid)!;
  const { levelRewards } = await import('../../../server/game/player/progress');
  // 1 makes the reward of level 11 ready to be claimed; after the tap below, 2 is expected in the
  // same place.
  levelRewards(player)[11] = 1;
  userInfo.level = 11;
  // Emptied so that the counts below start with the opening of the window.
  client.sent.length = 0;
  client.start('UserFactory', 1);
  await client.until('LevelTabContainer');
  await client.pass(400);
  expect([client.timesSent('LEVEL_INFO'), client.timesSent('ROLR_INFO')]).toEqual([1, 0]);
  const page = findAll('LevelTabContainer')[0] as LevelTabContainer;
  const offset = () => findAll('Scroll', page.grown)[0] as unknown as { offset: number };
  // The reward of the player's level starts in the middle of the view: level 11 lies at 164 + 9 *
  // 132 = 1352, less half the visible height.
  expect(offset().offset).toBe(164 + 9 * 132 - page.grown.height / 2);
  // A place other than the one chosen on opening, so a refresh that scrolled again would fail the
  // check for 1000 below.
  offset().offset = 1000;

  await client.tap('领取');
  await client.pass(300);
  // The second LEVEL_INFO is the refresh after the claim; the first came from opening the tab.
  expect([client.timesSent('LEVEL_INFO_GET'), client.timesSent('LEVEL_INFO')]).toEqual([1, 2]);
  expect(levelRewards(player)[11]).toBe(2);
  expect(client.sees('领取')).toBe(false);
  expect(offset().offset).toBe(1000);
  // A tap on a claimed reward only explains it.
  await client.tap('已领取');
  await client.tap('确定');
  expect(client.timesSent('LEVEL_INFO_GET')).toBe(1);
  // An unknown state offers nothing.
  client.tell('LEVEL_INFO', { reward: Array(49).fill(7) });
  expect(client.sees('领取')).toBe(false);
});

test('the level tab ignores replies while the profile tab is shown', async () => {
  await client.open('UserFactory', 'LevelTabContainer', 1);
  // Feeds in a claim reply without a tap and returns the requests that it sets off: one for the
  // levels on their own tab, none on the profile tab.
  const answer = () => client.sentBy(() => client.tell('LEVEL_INFO_GET', {}));
  expect(await answer()).toEqual(['LEVEL_INFO']);
  await client.tap('个人信息');
  expect(await answer()).toEqual([]);
});

test('the explanation of levels disappears with its window', async () => {
  // Searches without naming a panel, so a picture that outlived its window would still be found.
  const hint = () => findAll('Picture').some((node) => (node as { src?: string }).src === 'user/jiemian2.png');
  client.start('UserFactory', 1);
  await client.tap('NProgressBar');
  expect(hint()).toBe(true);
  factories.get('UserFactory').disposeFactory();
  await client.pass(500);
  expect(hint()).toBe(false);
});

test('a tapped avatar is put on only if the player owns it and does not wear it yet', async () => {
  await client.open('PhotoFactory', 'PhotoPanel');
  const [first, second, third] = DataBase.getTableByName('photo');
  const photolist = [
    { id: first.id, ishas: 1, isuse: 1 },
    { id: second.id, ishas: 1 },
    { id: third.id, ishas: 0 },
  ];
  client.tell('PHOTO_INFO', { photolist });
  const asked = [];
  // The order is worn, not owned, owned. The owned one comes last because an accepted change
  // closes the panel and takes the cells with it.
  for (const index of [0, 2, 1]) {
    // Sorted by x to match the order of `photolist`; three avatars fit into the first row of four,
    // so x alone is enough.
    const cells = findAll('PhotoElement').sort((a, b) => a.x - b.x);
    asked.push((await client.sentBy(() => tap(cells[index]))).includes('USE_PHOTO'));
  }
  expect(asked).toEqual([false, false, true]);
  factories.get('PhotoFactory').disposeFactory();
});
