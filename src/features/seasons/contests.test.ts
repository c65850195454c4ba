/*
 * Plays through the season screens in a simulated hall: a test prepares replies, opens a screen,
 * taps things, and checks the texts shown and the commands sent. The hall is started once for the
 * whole file, so the tests run in one client. `answer` and `amend` set up what a request will get,
 * whereas `tell` delivers a message unasked, which is how refusals and late updates are tried.
 * Arrays of results are compared in one `expect`, so a failure shows them side by side.
 */
import { expect, test, vi } from 'vitest';
import { amend, answer, client, reads, startInHall, tapNth, tapShade } from '../../../test/node/hall';
import { MusicPlayer, RechargeManager, RechargeType } from '../../common';
import { findAll, tap } from '../../dev';
import type { Node } from '../../engine';
import { app } from '../../framework';
import { honorList, latest } from '../../model';
import { Currency, RewardState } from '../../protocol';
import { DataBase } from '../../tables';
import { FramedHonorTabContainer } from './fame/honors';

const { waiting, ready } = RewardState;
const gold = { id: Currency.gold, num: 100 };

startInHall();

/**
 * Reaches fields by name, private ones included, on the first panel found. The panel must be open,
 * or the lookup on undefined throws.
 */
const memberOf = (panel: string, name: string) => (findAll(panel)[0] as unknown as Record<string, Node>)[name];
/**
 * Returns the scroll area itself and not its number, so a test can read the current offset later
 * and also set it.
 */
const offsetOf = (ladder: Node) => (ladder as unknown as { area: { offset: number } }).area;

// Both modules open the same panel class. The table holds what differs: whether the ladder scrolls
// at first, and whether tapping a die that is not yet earned opens an explanation.
test.each([
  { module: 'VictoryFactory', info: 'VICTORY_INFO', claim: 'VICTORY_REWARD_GET', scrolls: true, explainsDice: false },
  { module: 'DuelFactory', info: 'DUEL_INFO', claim: 'DUEL_GET_REWARD', scrolls: false, explainsDice: true },
] as const)('$module: ladder, claims and ranking', async ({ module, info, claim, scrolls, explainsDice }) => {
  const die = { id: DataBase.getTableByName('dice')[0].articleid, num: 3, state: waiting };
  // Four rungs for 1 to 4 wins: the first can be claimed, the second is a die still waiting, and
  // the last two have no state at all.
  const rewardinfo = [{ ...gold, state: ready }, die, gold, gold].map((articlelist, i) => ({ victorynum: i + 1, articlelist }));
  answer(info, { rewardinfo, victorynum: 3, cdtime: 90_000 });
  answer(claim, { rewardinfo: [gold] });
  await client.open(module, 'VictoryPanel');
  const area = offsetOf(memberOf('VictoryPanel', 'ladder'));
  expect([area.offset > 0, reads('暂无记录'), reads('我的胜场')]).toEqual([scrolls, true, false]);
  // Put back to 0 before reopening, so that a second automatic scroll would show up as an offset
  // above 0.
  area.offset = 0;
  await tapShade();
  await client.open(module, 'VictoryPanel');
  expect(area.offset).toBe(0);

  const sounds = vi.spyOn(MusicPlayer, 'playSound');
  // A claim is followed by a fresh request for the ladder.
  expect(await tapNth('StepReward', 0)).toEqual([claim, info]);
  await tapNth('StepReward', 1, 1000);
  // Both taps click, the one that claims and the one on the waiting die.
  expect(sounds.mock.calls.filter(([name]) => name === 'click').length).toBe(2);
  // Counts the windows of both managers. The panel is one of them, so 2 means that the explanation
  // of the die lies on top.
  const windows = () => [app.popUpManager, app.toppopUpManager].flatMap((manager) => manager.getAllPanels());
  expect(windows().length).toBe(explainsDice ? 2 : 1);
  if (explainsDice) await tapShade();

  await tapNth('btnRank');
  expect([reads('胜场:0'), memberOf('VictoryRankingPanel', 'btnHelp').visible]).toEqual([true, false]);
});

test('boss raid: a server-wide reward also needs enough kills by the player', async () => {
  // The same rung serves in both ladders: it is ready and asks for 8 own kills where the player
  // has 5. Any difference in behaviour must then come from the ladder tapped.
  const rung = { num: 1, num2: 8, status: ready, articlelist: [gold] };
  amend('CARISTMAS_BOSS_INFO', { personalkill: 5, allkill: 1, rewardlist1: [rung], rewardlist2: [rung] });
  answer('CARISTMAS_BOSS_GET_REWARD');
  await client.open('CaristmasRewardFactory', 'ChristmasRewardPanel');
  // The first reward on the panel belongs to the shared ladder: nothing is sent, and the alert
  // shows 5 of 8.
  expect([await tapNth('StepReward', 0), reads('（5/8）')]).toEqual([[], true]);
  await client.tap('确定');
  // The player's own ladder ignores the 8 and sends the claim, with type 0.
  expect(await tapNth('StepReward', 1)).toEqual(['CARISTMAS_BOSS_GET_REWARD', 'CARISTMAS_BOSS_INFO']);
  expect(client.lastSent('CARISTMAS_BOSS_GET_REWARD')).toMatchObject({ id: 0, type: 0 });
  await client.sentBy(() => tap(memberOf('ChristmasRewardPanel', 'btnRank')));
  expect([reads('个人击退排行榜'), reads('未上榜')]).toEqual([true, true]);
});

test('critical ranking: percentages and dice counts are shown, and stay after a refusal', async () => {
  // Scores are tenths of a percent, rounded down: 3459 reads 345% and 505 reads 50%. The end time
  // of 7,200,000 milliseconds is 2 hours, and the reply leaves out the player's own ranking, which
  // shows as unranked.
  const ranklist = [{ ranking: 4, playername: 'Ann', score: 3459, dicenum: [11, 12, 13, 14, 15, 16] }];
  answer('CRITICAL_STRIKE_RANK_INFO', { ranklist, criticalstrike: 505, endtime: 7_200_000 });
  await client.open('CriticalstrikeRankFactory', 'CriticalstrikeRankPanel');
  // The refusal arrives after the list was drawn. Its text must appear while the earlier figures
  // remain.
  client.tell('CRITICAL_STRIKE_RANK_INFO', { status: 1, info: 'Busy' });
  await client.pass(200);
  const expected = ['Busy', '345%', '收集骰子数量', '暴击伤害：50%', '活动结束倒计时：2小时', '未上榜'];
  // Keeps the texts that are not on screen, so a failure names the missing ones.
  expect(expected.filter((text) => !reads(text))).toEqual([]);
});

test('anniversary pass: diamonds open the next level, and the privilege opens the second column', async () => {
  // Replaces the real start of a payment. The purchase itself is made further down, directly in
  // the simulated game.
  const started = vi.spyOn(RechargeManager, 'startRecharge').mockReturnValue().mock.calls;
  await client.open('AdmittanceFactory', 'AdmittancePanel');
  const rows = memberOf('AdmittancePanel', 'rows') as unknown as Record<'free' | 'paid', Node>[];
  await client.sentBy(() => tap(rows[0].free));
  expect(client.lastSent('ADMITTANCE_GET_REWARDS')).toMatchObject({ id: 0, type: 0 });
  await client.sentBy(() => tap(memberOf('AdmittancePanel', 'moneyGrid')));
  // The skip waits for the confirm button, and the pass is requested again afterwards.
  expect(await tapNth('确定')).toEqual(['ADMITTANCE_SKIP', 'ADMITTANCE_INFO']);
  const { money, unlocklevel } = latest('ADMITTANCE_INFO')!;
  expect(unlocklevel).toBe(2);

  expect(await client.sentBy(() => tap(memberOf('AdmittancePanel', 'privilegeImage')))).toEqual([]);
  await client.tap(`￥${money}`);
  expect(started).toEqual([[money, RechargeType.birthdayPass]]);
  client.world.game.buy(client.player.uid, RechargeType.birthdayPass, money, 0);
  await client.until('已购买');
  // Two levels are open after the skip, so the privilege makes two paid rewards ready and leaves
  // the third waiting.
  expect(
    latest('ADMITTANCE_INFO')!
      .psasinfo.map((level) => level.crownviprewardlist?.state)
      .slice(0, 3),
  ).toEqual([ready, ready, waiting]);
});

test('hall of fame: a category without a period has no champion; worship names the champions', async () => {
  const user = ['A', 'B'].map((name, i) => ({ name, serveruids: 900 + i }));
  // The first category has a name but period 0, so that name must not be shown. In the last one
  // 3,661,001 milliseconds read 01:01:02, because the odd millisecond rounds the second up.
  answer('HALLFAME_INFO', {
    halloffamelist: [
      { type: 1, num: 0, user: [{ name: 'Stale' }] },
      { type: 3, num: 7, user },
      { type: 4, num: 2, score: 3_661_001, isworship: 1 },
    ],
  });
  answer('HALLFAME_WARSHIP', { reward: [gold] });
  await client.open('HallFameFactory', 'HallFamePanel');
  expect([reads('Stale'), client.count('虚位以待'), reads('上届赛季第一'), reads('01:01:02')]).toEqual([false, 2, true, true]);
  // A category worshipped already sends nothing when tapped. The other sends its type 3 and its
  // period 7 as the id.
  expect(await tapNth('已膜拜')).toEqual([]);
  expect(await tapNth('膜拜')).toEqual(['HALLFAME_WARSHIP', 'HALLFAME_INFO']);
  expect([client.lastSent('HALLFAME_WARSHIP'), reads('【A】 【B】')]).toMatchObject([{ type: 3, id: 7 }, true]);
});

test('honour wall: a claimed card turns to colour, unless it shows another honour by then', async () => {
  answer('HONOR_LIST', { honorlist: [1, 4].map((id) => ({ id, status: ready })) });
  answer('HONOR_GET', { reward: [gold] });
  await client.open('HallFameFactory', 'HallFamePanel');
  await tapNth('荣誉墙');
  expect(await tapNth('领取', 0, 3000)).toEqual(['HONOR_GET']);
  // One of the two ready honours is now claimed, and the other still offers its button.
  expect([reads('已领取'), client.sees('领取')]).toEqual([true, true]);

  await tapNth('领取');
  // The new list comes while the claimed card is still changing. The wait that follows lets that
  // change finish, and it must not mark a card that now shows another honour.
  client.tell('HONOR_LIST', { honorlist: [2, 3].map((id) => ({ id, status: waiting })) });
  await client.pass(3000);
  expect([reads('已领取'), reads('0/12'), reads('0/3500')]).toEqual([false, true, true]);
});

test('the framed honour wall has wider cards and no red dots', async () => {
  client.tell('HONOR_LIST', { honorlist: [{ id: 1, status: ready }] });
  const wall = app.uiLayer.add(new FramedHonorTabContainer({ width: 720, height: 900 }));
  wall.setInfo(honorList.list);
  await client.pass(100);
  expect([findAll('HonorElement', wall)[0].width, reads('领取', wall), findAll('redImage', wall)]).toEqual([335, true, []]);
  // The wall was added straight to the layer and belongs to no window, so the test removes it
  // itself.
  wall.destroy();
});
