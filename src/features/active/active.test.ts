/*
 * Drives the list of modes and the screens of the modes through a test client that also gives
 * access to the server's `player` and `world`. One client and one player serve all tests, so
 * tries, gold and started factories carry over from one to the next. A test sends an action or a
 * server message, lets time pass, and then looks at the commands sent and the texts shown. The
 * cases that expect untouched tries therefore stand before those whose battles use them up.
 */
import { beforeAll, expect, test } from 'vitest';
import type { Outcome } from '../../../server/battle/table';
import type { Player } from '../../../server/game/player';
import { TestClient } from '../../../test/node/client';
import { findAll, tap, texts } from '../../dev';
import { app, factories } from '../../framework';
import { userInfo } from '../../model';
import { activityInfo } from './activityInfo';
import { ActiveType, activeModes, endActionOf } from './modes';
import type { DicePicker } from './run';

let client: TestClient;
let player: Player;

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  player = client.player;
  // Level and diamonds go into both the server's record and the client's `userInfo`, because the
  // client compares a price with its own figures before it sends a purchase.
  Object.assign(player.record, { level: 20, diamond: 5000 });
  Object.assign(userInfo, { level: 20, diamond: 5000 });
  factories.get('HallFactory').dispatchAction('.scene.function.select', [4, false]);
  await client.until('ActivePanel');
  await client.pass(1000);
  // Offers of the day.
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeChildrens();
});

// The hall still fetches what the player may open next.

test('what the player can enter comes first, then what he is closest to', () => {
  // At level 20 the player meets only `imagelevel`, 5. The other four lie 5, 5, 10 and 20 levels
  // above him, which gives the sorting by distance something to tell apart.
  const levels = { looplocklevel: 30, bloodylevel: 25, banlevel: 25, imagelevel: 5, randomlevel: 40 };
  const open = { loopopen: 1, bloodyopen: 1, banopen: 1, imageopen: 1, randomopen: 1, newfightopen: 2, fullopen: 2 };
  client.tell('ACTIVE_INFO', { ...levels, ...open });
  expect(activityInfo.openList).toEqual([2, 9, 6, 8, 5, 1]);
  expect(activityInfo.unopenList).toEqual([7, 3]);
  expect(texts(findAll('ActivePanel')[0])).toContain('即将开启');
});

test('from the ticket to the line-up: an arena run asks for what it needs, and the way back leads to the list', async () => {
  expect(await client.sentBy(() => factories.get('SceneFactory').dispatchAction('.back.to.active'))).toEqual(['ACTIVE_INFO']);
  findAll('ActivePanel')[0].emit('.click', 1);
  await client.tap('购买门票');
  await client.until('ArenaPanel');
  await client.tap('阵容挑选');
  const picker = findAll('DicePicker')[0] as DicePicker;
  // The picks below are indices into this list, so the expected ids must be read from the same
  // list in the same order.
  const offered = (picker as unknown as { all: Parameters<DicePicker['toggle']>[0][] }).all;
  for (const die of offered.slice(0, 6)) picker.toggle(die);
  // A gap is filled by the next die.
  picker.toggle(offered[1]);
  picker.toggle(offered[7]);
  // One tap sets off a chain: the accepted pick makes the client ask for the list, and a list
  // reply that holds five dice ends the picking and asks for the run itself.
  expect(await client.sentBy(() => tap('确定'), 1000)).toEqual([
    'ACTIVE_ARENA_DICE_SELECT',
    'ACTIVE_ARENA_DICE_SELECT_LIST',
    'ACTIVE_ARENA',
  ]);
  // The line-up has five places, so the sixth die, index 5, finds none. The second tap on index 1
  // empties the second place and index 7 moves in there, not at the end: 0, 7, 2, 3, 4.
  const chosen = [0, 7, 2, 3, 4].map((i) => offered[i].diceid);
  expect(client.lastSent('ACTIVE_ARENA_DICE_SELECT')).toMatchObject({ intlist: chosen });
  expect(client.sees('开始竞赛')).toBe(true);

  // Nothing is lost by accident: giving up takes a word.
  expect(await client.sentBy(() => client.tap('放弃'))).toEqual([]);
  // Only this consent sends the end of the run. The screen closes when the server's answer
  // arrives, hence the wait before looking.
  await client.tap('确定');
  await client.pass(500);
  expect(client.sees('ArenaPanel')).toBe(false);
  expect(client.sees('active_1')).toBe(true);
});

test('after its battle a mode connects anew and asks once how things stand', async () => {
  const factory = factories.get('BloodyFactory');
  factory.startFactory();
  await client.until('BloodyPanel');
  await client.pass(500);
  // Stands in for the end of a battle: the controller reconnects, waits for the log-in to be
  // answered and only then asks for its info. The long span leaves room for that round trip and
  // would also show a second request.
  const sent = await client.sentBy(() => factory.dispatchAction(endActionOf(ActiveType.bloody)), 3000);
  expect(sent.filter((id) => id === 'BLOODY_INFO')).toHaveLength(1);
  expect(sent.indexOf('USER_LOGIN')).toBeLessThan(sent.indexOf('BLOODY_INFO'));
  factory.disposeFactory();
});

// Each mode is opened by its own factory and shows its text inside `ActivePanel`, since its screen
// is laid over the list. For loop, `0/25` means no wins yet out of the 25 that the last reward
// needs.
test.each([
  [ActiveType.arena, '阵容挑选'],
  [ActiveType.mirror, '请选择你要进入的战场'],
  [ActiveType.single, '开始战斗 3/3'],
  [ActiveType.loop, '0/25'],
  [ActiveType.bloody, '开始战斗 3/3'],
  [ActiveType.worldBoss, '虚位以待'],
  [ActiveType.ban, '报名'],
  [ActiveType.fullFire, '开始竞赛'],
])('mode %i shows what the server tells of it', async (type, text) => {
  const factory = factories.get(activeModes[type].module);
  await factory.prepare();
  expect(await client.sentBy(() => factory.startFactory())).toContain(activeModes[type].info);
  expect(texts(findAll('ActivePanel')[0])).toContain(text);
  factory.disposeFactory();
});

// Each row overrides a few fields of one `ROYALE_INFO` message; 64 of 64 seats means full. An
// undefined button means that none of the six texts may appear.
test.each([
  ['before the sign-up', { state: 0 }, '报名'],
  ['while there are seats', { state: 1, nowpeople: 3 }, '报名'],
  ['when all seats are taken', { state: 1, nowpeople: 64 }, '已满员'],
  ['for those who are in', { state: 1, issignup: 1, nowpeople: 64 }, '已报名'],
  ['before the start', { state: 2, issignup: 1 }, '等待开始'],
  ['for those who came too late', { state: 2 }, '未报名'],
  ['during the royale', { state: 3, issignup: 1, cdtime: 60_000 }, '开始匹配'],
  ['for those who have lost', { state: 3, issignup: 1, gameover: 1 }, undefined],
])('royale, %s', async (_when, info, button) => {
  const factory = factories.get('RoyaleFactory');
  // Started by the first row only. Later rows push a new message to the same open screen, so they
  // also check that it leaves nothing of the previous state behind.
  if (!factory.isStart) {
    await factory.prepare();
    factory.startFactory();
    await client.pass(300);
  }
  client.tell('ROYALE_INFO', { totalpeople: 64, remainingtime: 60_000, ...info });
  const shown = texts(findAll('RoyalePanel')[0]);
  const all = ['报名', '已满员', '已报名', '等待开始', '未报名', '开始匹配'];
  // Whole texts have to be compared here: as a part of a text, 报名 would also be found in 已报名 and
  // 未报名, and those rows would report two buttons.
  expect(all.filter((text) => shown.includes(text))).toEqual(button ? [button] : []);
});

/** Opens the screen of a mode for a player who has just ended these battles of it. */
async function visit(type: ActiveType, ...outcomes: Partial<Outcome>[]) {
  // A screen left open by an earlier test would keep its old state, so started modes are closed
  // first; the visit then begins with a new screen.
  for (const { module } of Object.values(activeModes))
    if (factories.find(module)?.isStart) factories.get(module).disposeFactory();
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeChildrens();
  const { module, fighttype } = activeModes[type];
  const plain = { fighttype, won: false, rounds: 1, score: 0, seconds: 60, summons: 0, bosses: 0, standings: [] };
  // The battles end on the server before the screen opens, so its first info already counts them.
  // An empty outcome stands for a lost battle of one round with no score.
  for (const outcome of outcomes) client.world.game.finish(player.uid, { ...plain, ...outcome } as Outcome);
  await factories.get(module).prepare();
  factories.get(module).startFactory();
  await client.pass(600);
}

/**
 * Takes the last cell that shows exactly this amount, so 100 does not match a cell with 1000.
 */
const rewardOf = (amount: number) =>
  [...findAll('StepReward'), ...findAll('ShakePackageRewardGrid')].findLast((cell) => texts(cell).includes(`${amount}`))!;

test.each([
  ['single', { rounds: 3, score: 400 }, 100],
  ['loop', { won: true }, 200],
  ['bloody', { score: 300 }, 200],
  ['worldBoss', { score: 10 }, 500],
  ['fullFire', { won: true }, 300],
] as const)('%s pays the reward that a battle has reached for one tap, and once', async (name, outcome, gold) => {
  await visit(ActiveType[name], outcome);
  const before = userInfo.gold;
  // The first tap claims and the second comes after the answer. The gain has to equal the reward
  // exactly, so a second payment would fail the test.
  for (const _ of [1, 2]) {
    tap(rewardOf(gold));
    await client.pass(600);
  }
  expect(userInfo.gold - before).toBe(gold);
});

// Three lost battles use up the tries. What a purchase restores differs: single is back at 3/3,
// while bloody gains one try and shows 1/3. Bloody has no consent text because its button sends
// the purchase at once.
test.each([
  ['single', '重置次数', '确定', '开始战斗 3/3'],
  ['bloody', '购买次数', undefined, '开始战斗 1/3'],
  ['worldBoss', '购买次数', '确定', '开始战斗'],
  ['fullFire', '重置败场', '确定', '开始竞赛'],
] as const)('%s lets whoever has no tries left buy his way back in', async (name, offer, consent, start) => {
  await visit(ActiveType[name], {}, {}, {});
  const before = userInfo.diamond;
  expect(client.sees(start)).toBe(false);
  await client.tap(offer);
  if (consent) await client.tap(consent);
  await client.pass(600);
  expect([client.sees(start), userInfo.diamond < before]).toEqual([true, true]);
});

test('the ranking of full fire leads to the line-ups with which somebody has won', async () => {
  await visit(ActiveType.fullFire);
  await client.tap('btnRank');
  await client.until('RankRow');
  await client.pass(600);
  // The row is searched for its own button, because each row may carry one with the same text.
  const first = findAll('RankRow').at(-1)!;
  tap(findAll('查看', first)[0]);
  await client.until('FullDiceGroupElement');
  expect(texts(findAll('WinningLineUps')[0])).toContain('MrThunder');
  expect(client.count('FullDiceGroupElement')).toBe(1);
});
