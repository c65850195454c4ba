/*
 * Drives the season windows by taps and checks the commands they send, the model and the texts on
 * the screen. The client works against the game's own server code, while amend, answer and
 * client.tell supply chosen values for single commands. One client and one player serve all the
 * tests, so each test starts by taking back what an earlier one may have bought or gained.
 * Payments are either caught at startRecharge or booked directly on the server through pay.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { day } from '../../../server/game/clock';
import { gainTrophies } from '../../../server/game/player/progress';
import { seasonEnd } from '../../../server/game/seasons/calendar';
import { passOf } from '../../../server/game/seasons/crowns';
import { amend, answer, client, inOrder, reads, startInHall, tapNth, tapShade } from '../../../test/node/hall';
import { RechargeManager, RechargeType } from '../../common';
import { findAll, tap } from '../../dev';
import { clock, type Node } from '../../engine';
import { app, factories } from '../../framework';
import { crownBoxList, latest, runState, userInfo } from '../../model';
import { Currency, RewardState, RewardTrack } from '../../protocol';
import { DataBase } from '../../tables';
import { BuyTokenPanel } from './buyTokenPanel';
import { confirmBuyEveryday } from './offer';
import { LeagueRewardGrid } from './trophyTrack';

const { waiting, ready, claimed } = RewardState;

startInHall();

// Purchases and levels live on the server's player and would otherwise leak into the next test.
// The trophies come last, because setting them also sends the restored record to the client.
beforeEach(async () => {
  const { player } = client;
  Object.assign(passOf(player), { level: 0, crowns: 0, token: false, free: [], privilege: [] });
  Object.assign(player.record, { rankvip: 0, maxrank: 1 });
  await setTrophies(0);
});

/**
 * Sets an exact number of trophies, up or down: from 900 to 500 it gains -400. The rewards go back
 * to waiting first, so that claims from earlier don't remain. The short pass of time lets the
 * client receive the new state.
 */
async function setTrophies(score: number): Promise<void> {
  const { player } = client;
  player.record.rewards.fill(waiting);
  player.record.rankvipreward.fill(waiting);
  gainTrophies(player, score - player.record.score);
  player.synchronise();
  await client.pass(100);
}

const crowns = (num: number) => client.give({ id: Currency.crown, num });
/**
 * Replaces the real payment and returns the live list of calls, so a test can fetch it before the
 * taps and read it afterwards.
 */
const purchases = () => vi.spyOn(RechargeManager, 'startRecharge').mockReturnValue().mock.calls;
/**
 * Books a payment on the server without going through the client's startRecharge. The result is
 * the list of commands that the client sends in response.
 */
const pay = (type: RechargeType, amount: number) =>
  client.sentBy(() => client.world.game.buy(client.player.uid, type, amount, 0));

/**
 * The tests reach into private fields of the pages through these types, so renaming such a field
 * breaks them without a compile error.
 */
type Row = Node & { free: Node; paid: Node; text: { text: string } };
type Road = Node & { area: Node & { offset: number }; rows: Row[]; skip: Node; waitPlate: Node; topOf(index: number): number };

async function openRoad(module: 'CrownBoxFactory' | 'FormatFactory'): Promise<Road> {
  const panel = module === 'CrownBoxFactory' ? 'CrownBoxPanel' : 'FormatPanel';
  await client.open(module, panel);
  return findAll(panel)[0] as Road;
}

test('crown pass: levels are claimed or bought with diamonds, and the token ends the waiting', async () => {
  await crowns(12);
  const page = await openRoad('CrownBoxFactory');
  expect(await client.sentBy(() => tap(page.rows[1].free))).toEqual(['ARTICLE_LIST', 'CROWN_INFO']);
  expect(client.lastSent('ARTICLE_LIST')).toMatchObject({ id: 1, type: RewardTrack.free });
  // Twelve crowns reach level 2: the rewards of levels 0 to 2 were ready, the tap has claimed
  // level 1, and level 3 still waits.
  expect(crownBoxList.crownmaininfo.slice(0, 4).map((level) => level.crownrewardstatus)).toEqual([
    ready,
    claimed,
    ready,
    waiting,
  ]);
  // Without the token, a tap on a paid reward sends no command. It opens a window instead, which
  // is closed before the test goes on.
  expect(await client.sentBy(() => tap(page.rows[1].paid))).toEqual([]);
  await tapShade();

  await client.sentBy(() => tap(page.skip));
  // The confirming button is found by its price in diamonds. The purchase raises the level from 2
  // to 3.
  await client.tap(String(crownBoxList.needdiamond));
  expect([crownBoxList.crownlevel, userInfo.diamond]).toEqual([3, 4900]);

  await client.pass(500);
  // Puts the limit at the level that was just reached. The claim below makes the client ask for
  // CROWN_INFO, which brings the changed limit to the page.
  amend('CROWN_INFO', { unlocklevel: 3 });
  await client.sentBy(() => tap(page.rows[0].free));
  expect([page.waitPlate.visible, page.skip.visible]).toEqual([true, false]);
  await pay(RechargeType.crownToken, latest('CROWN_INFO')!.money);
  // With the token the limit no longer holds: the waiting plate gives way to the skip button, and
  // the paid reward of level 3 becomes ready.
  expect([page.waitPlate.visible, page.skip.visible, crownBoxList.crownmaininfo[3].crownviprewardstatus]).toEqual([
    false,
    true,
    ready,
  ]);
});

// At level 12, a limit of 10 holds the page at 10 without the token, but not with it. A limit of
// 20 lies ahead and changes nothing. At 40, the last of the 41 levels, the place is still 12 but
// no skip is offered.
test.each([
  { crownisvip: 0, unlocklevel: 10, place: 10, skip: false },
  { crownisvip: 1, unlocklevel: 10, place: 12, skip: true },
  { crownisvip: 0, unlocklevel: 20, place: 12, skip: true },
  { crownisvip: 0, unlocklevel: 40, place: 12, skip: false },
])('crown pass at level 12 with nothing to claim opens at the right level: %j', async ({ place, skip, ...pass }) => {
  // The levels carry nothing but their number, so no reward is ready and the opening position
  // depends on the level and the limit alone.
  amend('CROWN_INFO', { ...pass, crownlevel: 12, crownmaininfo: Array.from({ length: 41 }, (_, level) => ({ level })) });
  const page = await openRoad('CrownBoxFactory');
  // A step is shown together with the one before it, so place 10 means the top of step 9.
  expect([page.area.offset, page.skip.visible]).toEqual([page.topOf(place - 1), skip]);
});

test('the token cannot be bought before its price is known', async () => {
  const started = purchases();
  // A price of 0 stands for a price that isn't known, and no price may appear on the button.
  answer('CROWN_TOKEN_INFO', { money: 0 });
  await client.open('BoxTokenFactory', 'BoxTokenPanel');
  expect(reads('￥')).toBe(false);
  client.tell('CROWN_TOKEN_INFO', { money: 30, showmoney: '30.00' });
  await client.tap('￥30.00');
  client.tell('CROWN_TOKEN_INFO', { money: 30, crownvip: 1 });
  await client.tap('已购买');
  // Two taps but one payment: the second tap came after the token was owned.
  expect(started).toEqual([[30, RechargeType.crownToken]]);
});

test('the framed token offer sells the token, and closes when the season is over', async () => {
  const started = purchases();
  // The time is in milliseconds, so 2000 leaves two seconds: the first countDown below shows one
  // second, and the second closes the window.
  client.tell('CROWN_TOKEN_INFO', { money: 30, showmoney: '30', times: 2000 });
  const open = async () => {
    const panel = new BuyTokenPanel(latest('CROWN_TOKEN_INFO')!, confirmBuyEveryday);
    await panel.startup();
    return panel;
  };
  await open();
  await client.tap('￥30');
  expect([started, client.sees('BuyTokenPanel')]).toEqual([[[30, RechargeType.crownToken]], false]);
  // Opened a second time, because the purchase closed the first window.
  const panel = await open();
  panel.countDown();
  await client.pass(300);
  expect(reads('离主题季结束还有1秒')).toBe(true);
  await client.sentBy(() => panel.countDown(), 400);
  expect(client.sees('BuyTokenPanel')).toBe(false);
});

test('trophy road: the first column can be claimed, and the second needs the privilege', async () => {
  await setTrophies(500);
  const page = await openRoad('FormatFactory');
  // The offset of 0 shows that the road opens at its start. A step may have no text, as the fifth
  // row does.
  expect([page.area.offset, page.rows[3].text.text, page.rows[4].text.text]).toEqual([0, '220', '']);
  await client.sentBy(() => tap(page.rows[0].free));
  // The ids of this road begin at 1, so row 0 claims id 1; on the crown pass, row 1 did.
  expect(client.lastSent('CUP_CHEST_GET')).toMatchObject({ id: 1 });
  expect(userInfo.rewards.slice(0, 2)).toEqual([claimed, ready]);

  // Without the privilege the paid column sends nothing. The window that opens instead leads on to
  // the sale.
  expect(await client.sentBy(() => tap(page.rows[0].paid))).toEqual([]);
  await client.tap('领取');
  await client.until('LeagueBuyPanel');
  await pay(RechargeType.season, userInfo.rankvipmoney);
  // The sale window is still open and has to follow the payment by itself.
  expect(reads('已购买')).toBe(true);
  await tapShade();
  await client.sentBy(() => tap(page.rows[0].paid));
  expect(userInfo.rankvipreward[0]).toBe(claimed);
});

test('the season’s time passes while the trophy road is closed', async () => {
  client.tell('USER_INFO_SYN', { longlist: [{ key: 'rankremainingtime', value: 5.5 * 3_600_000 }] });
  // The clock stands still two hours after the message, so 5.5 hours become 3.5.
  vi.spyOn(clock, 'date').mockReturnValue(clock.date() + 2 * 3_600_000);
  await openRoad('FormatFactory');
  expect(reads('3小时30分钟')).toBe(true);
});

test('an open trophy road shows the new season when the old one ends', async () => {
  await setTrophies(4100);
  await openRoad('FormatFactory');
  // Moves the server half a day into the new season while the page stays open.
  client.servers.time = seasonEnd(client.servers.time) + day / 2;
  await client.until('SeasonImgHintPanel');
  // The new season starts the score at 3500 instead of 4100, and the rewards follow the new score:
  // index 32 is still reached, index 33 is not.
  expect([userInfo.score, userInfo.rewards[32], userInfo.rewards[33]]).toEqual([3500, ready, waiting]);
  expect(userInfo.rankcycle).toBe(userInfo.rankseason);
  // Matches the text up to the first digit after the days, so the test doesn't depend on the exact
  // hour.
  expect(reads('29天1')).toBe(true);
});

test('league rewards: every row sells the offer, and after the purchase only reached rows can be claimed', async () => {
  const started = purchases();
  await setTrophies(900);
  await client.open('RankLevelRewardFactory', 'RankLevelRewardPanel');
  const { price } = latest('USER_RANK_GROW_REWARD')!;
  // Before the purchase, a tap on an unreached row and one on a reached row send no command, and
  // no red mark is shown. Both start a payment instead, as the next check shows.
  expect([await tapNth('未达成'), await tapNth('领取'), inOrder('redImage').length]).toEqual([[], [], 0]);
  expect(started).toEqual(Array(2).fill([price, RechargeType.rankRewards]));
  await pay(RechargeType.rankRewards, price);
  // After the purchase the same unreached row and the grey button do nothing, and one red mark
  // points to the reward that can be claimed.
  expect([await tapNth('未达成'), await tapNth('已购买'), inOrder('redImage').length]).toEqual([[], [], 1]);
  // The order matters: the claim is accepted first, then the shop's information and the list are
  // asked for again.
  expect(await tapNth('领取')).toEqual(['USER_RANK_GROW_REWARD_GET', 'SHOP_INFO', 'USER_RANK_GROW_REWARD']);
  expect([started.length, userInfo.diamond]).toEqual([2, 5080]);
});

test('season prizes: each tab loads when it is shown, and the window has no close button', async () => {
  answer('FORMAT_REWARD_INFO', { rewardlist: [{ rank: '20' }, { rank: '0' }] });
  await client.open('FormatChallengeFactory', 'FormatChallengePanel');
  expect([reads('其他段位'), reads(DataBase.getElementById('rank', 20)!.name)]).toEqual([true, false]);
  expect(await tapNth('排行奖励')).toEqual(['FORMAT_SETTLEMENT_INFO']);
  expect([reads('4-10'), (findAll('FormatChallengePanel')[0] as Node & { btnClose: Node }).btnClose.visible]).toEqual([
    true,
    false,
  ]);
  // Going back to the first tab asks again, so a tab doesn't rely on what it loaded earlier.
  expect(await tapNth('结算奖励')).toEqual(['FORMAT_REWARD_INFO']);
});

test('trophy track: the marker is placed correctly on both sides of the gap, and cells report their step', async () => {
  const steps = DataBase.getTableByName('trophy');
  const strip = new LeagueRewardGrid(app.uiLayer, steps, { y: 400 });
  const { marker, bar, orangebar, maxBar } = strip as unknown as Record<string, Node>;
  const before = steps.filter(({ reset }) => reset === 0);
  // The strip begins at 250, gives each step 185 and leaves 350 for the gap after the steps whose
  // reset is 0; 600 is 250 + 350.
  const [gap, end] = [250 + before.length * 185, 600 + steps.length * 185];
  const [kept, last] = [before.at(-1)!.consume, steps.at(-1)!.consume];
  // Halfway between the first two steps lies 1.5 steps along, at 527.5. The trophies of the last
  // step before the gap already put the marker beyond it, and one trophy more than the last step
  // moves it a third of 250 past the end.
  for (const [cups, x] of [
    [0, 250],
    [(steps[0].consume + steps[1].consume) / 2, 250 + 1.5 * 185],
    [kept, gap + 350],
    [last, end],
    [last + 1, end + 250 / 3],
  ]) {
    strip.setCup(cups, last);
    // The first bar stops at the gap and the orange one takes over behind it. The bar for the
    // maximum reaches the end in each case, because the maximum passed in stays the same.
    expect([marker.x, bar.width, orangebar.visible, maxBar.width]).toEqual([x, Math.min(x, gap), x > gap, end]);
  }

  await setTrophies(100);
  strip.setInfo(userInfo);
  strip.setCup(steps[1].consume, userInfo.score);
  await client.pass(100);
  // Turned round, the list has the free cells first, one for each step, followed by the paid ones,
  // which exist only for the steps before the gap.
  const cells = findAll('RoadReward', strip).reverse();
  expect(cells.length).toBe(steps.length + before.length);
  const isLocked = (cell: Node) => (cell as unknown as { lock: Node }).lock.visible;
  expect(cells.slice(0, steps.length).map(isLocked)).toEqual(steps.map(({ consume }) => consume > userInfo.score));
  const clicked = vi.fn();
  strip.on('.click', clicked);
  // The second cell of each column belongs to the same step, so both report index 1 and differ in
  // the track.
  for (const cell of [cells[1], cells[steps.length + 1]]) tap(cell);
  expect(clicked.mock.calls).toEqual([
    [RewardTrack.free, 1],
    [RewardTrack.paid, 1],
  ]);
  strip.destroy();
});

test('the season’s poster waits for the end of a battle, and the notices wait for the poster', async () => {
  const goesOn = vi.fn();
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, goesOn);
  const push = (type: number) => client.player.push('SEASON_RANK_POSTER_PUSH', { type, index: 3, endtime: 0 });
  const poster = () => findAll('SeasonImgHintPanel')[0];
  const comeBack = async () => {
    factories.get('SceneFactory').dispatchAction('return.Scene');
    await client.pass(600);
  };
  // A push during a battle must not open the poster; it is kept until the player returns to the
  // scene.
  runState.fight_state = true;
  push(0);
  await client.pass(600);
  expect(poster()).toBeUndefined();
  runState.fight_state = false;
  await comeBack();
  expect([!!poster(), userInfo.rankseason]).toEqual([true, 3]);

  await client.tap('本赛季不再提醒');
  await tapShade();
  await client.pass(600);
  // Closing the poster lets the notices go on exactly once, and the ticked box is reported to the
  // server as type 1.
  expect([goesOn.mock.calls.length, client.lastSent('SEASON_RANK_POSTER_CAHGNE')?.type]).toEqual([1, 1]);
  // A second return must not bring back the poster that was already shown.
  await comeBack();
  expect(poster()).toBeUndefined();
});
