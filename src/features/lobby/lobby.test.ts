/*
 * Plays through the modes of the hall with a test client whose requests are answered by the real
 * server handlers. One client and one player serve all tests, so the setup before each test closes
 * what is open and moves the clock on by a week. A test reaches its state in two ways: visit lets
 * the server finish battles before the mode opens, and client.tell hands the client a made-up
 * reply. The outcome is read from the texts and windows on the stage and from the commands sent
 * meanwhile.
 */
import { beforeAll, beforeEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import type { Outcome } from '../../../server/battle/table';
import { week } from '../../../server/game/clock';
import { refuse } from '../../../server/game/feature';
import { handlers } from '../../../server/game/features';
import type { Player } from '../../../server/game/player/player';
import { TestClient } from '../../../test/node/client';
import type { DiceIcon } from '../../common';
import { findAll, tap, texts } from '../../dev';
import type { Node } from '../../engine';
import { pointer } from '../../engine';
import { factories } from '../../framework';
import { by, sock, userInfo } from '../../model';
import { FightTypeEnum } from '../../protocol';
import { AppConfig, DataBase } from '../../tables';
import { activityInfo } from './activityInfo';
import { ActiveType, activeModes, endActionOf } from './modes';
import { RoyaleStateFightSituation } from './royale/views';

/**
 * Set once in beforeAll and shared, so dice, gold and diamonds carry over from test to test.
 */
let client: TestClient;
let player: Player;

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  player = client.player;
  // The record belongs to the server and userInfo to the client. Both are written by hand and must
  // agree, or the client would judge locks and prices differently from the server.
  Object.assign(player.record, { level: 20, nextexp: 1e6, diamond: 5000 });
  Object.assign(userInfo, { level: 20, diamond: 5000 });
  // Gives one of each die, which the ban test relies on to fill its pool.
  await client.give(...DataBase.getTableByName('dice').map(({ articleid }) => ({ id: articleid, num: 1 })));
  client.turnTo(4);
  await client.until('ActivePanel');
  await client.pass(1000);
});

/**
 * Sorts by place on the stage, top to bottom and then left to right, so that an index means the
 * cell a player would count to.
 */
const inReadingOrder = (nodes: Node[]) =>
  nodes.sort(
    by(
      (node) => node.toStage().y,
      (node) => node.toStage().x,
    ),
  );

/** Every test begins at the list of modes, in a new week, in which all tries and rewards are fresh. */
beforeEach(async () => {
  // Only modes that are running are disposed of.
  for (const { module } of Object.values(activeModes))
    if (factories.find(module)?.isStart) factories.get(module).disposeFactory();
  // Tries and rewards run by the week, so this jump keeps the battles of one test out of the next.
  client.servers.time += week;
  factories.get('SceneFactory').dispatchAction('.back.to.active');
  await client.pass(1000);
  // Comes last, so that windows opened on the way back to the list are closed too.
  await client.closeWindows();
});

/** Opens the screen of a mode for a player who has just ended these battles of it. */
async function visit(type: ActiveType, ...outcomes: Partial<Outcome>[]) {
  const { module, fighttype } = activeModes[type];
  // A lost battle of one round. An empty outcome in a test therefore means a plain defeat, and a
  // test names only what differs.
  const plain = { fighttype, won: false, rounds: 1, score: 0, seconds: 60, summons: 0, bosses: 0, standings: [] };
  // The battles end before the mode starts, so the first state it receives already counts them.
  for (const outcome of outcomes) client.world.game.finish(player.uid, { ...plain, ...outcome } as Outcome);
  await factories.get(module).prepare();
  factories.get(module).startFactory();
  await client.pass(600);
  return factories.get(module);
}

test('modes that the player can enter come first, then those closest to being unlocked', () => {
  // The player has level 20, so of these levels only 5 is reached. The locked modes must follow by
  // rising level: 25, 25, 30, 40.
  const levels = { looplocklevel: 30, bloodylevel: 25, banlevel: 25, imagelevel: 5, randomlevel: 40 };
  // The two modes told as 2 are those expected in the second list.
  const open = { loopopen: 1, bloodyopen: 1, banopen: 1, imageopen: 1, randomopen: 1, newfightopen: 2, fullopen: 2 };
  client.tell('ACTIVE_INFO', { ...levels, ...open });
  expect(activityInfo.openList).toEqual([2, 9, 6, 8, 5, 1]);
  expect(activityInfo.unopenList).toEqual([7, 3]);
  expect(texts('ActivePanel')).toContain('即将开启');
});

// Both kinds of ticket count as bought; only 0 leaves the strip hidden.
test.each([0, 1, 2])('the mirror mode’s card shows whether a ticket was bought (ticket type %i)', (imageticket) => {
  client.tell('ACTIVE_INFO', { imageopen: 1, imageticket });
  expect(client.sees('您已购买门票')).toBe(imageticket > 0);
});

test('an arena run leads from the ticket to the line-up, and giving up returns to the list of modes', async () => {
  // Scrolls by the card's distance from y 400: a card at 1500 scrolls the list by 1100 and can
  // then be tapped.
  pointer.wheel(360, 640, findAll('active_1')[0].toStage().y - 400);
  await client.tap('active_1');
  await client.tap('购买门票');
  await client.until('ArenaPanel');
  await client.tap('阵容挑选');
  const cells = () => inReadingOrder(findAll('DiceEyeChoiceIcon')) as DiceIcon[];
  // Noted before the first tap, so that the ids sent later can be compared with the dice as they
  // were offered.
  const offered = cells().map(({ vo }) => vo!);
  // The sixth finds no room, and a gap is filled by the next die.
  for (const index of [0, 1, 2, 3, 4, 5, 1, 7]) tap(cells()[index]);
  // A refused selection must not request anything, and the choice made so far has to survive it
  // for the next step.
  expect(await client.sentBy(() => client.tell('ACTIVE_ARENA_DICE_SELECT', { status: 2, info: 'No' }))).toEqual([]);
  expect(await client.sentBy(() => tap('确定'), 1000)).toEqual([
    'ACTIVE_ARENA_DICE_SELECT',
    'ACTIVE_ARENA_DICE_SELECT_LIST',
    'ACTIVE_ARENA',
  ]);
  // The first five taps fill the places and the tap on 5 is ignored. The second tap on 1 empties
  // the second place, which 7 then takes: 0, 7, 2, 3, 4.
  const chosen = [0, 7, 2, 3, 4].map((i) => offered[i].diceid);
  expect(client.lastSent('ACTIVE_ARENA_DICE_SELECT')).toMatchObject({ intlist: chosen });
  expect(client.sees('开始竞赛')).toBe(true);
  // A later acceptance must request the line-up again, even without a tap before it.
  expect(await client.sentBy(() => client.tell('ACTIVE_ARENA_DICE_SELECT', { status: 1 }))).toContain(
    'ACTIVE_ARENA_DICE_SELECT_LIST',
  );

  // Giving up asks for a confirmation first.
  expect(await client.sentBy(() => client.tap('放弃'))).toEqual([]);
  await client.tap('确定');
  await client.pass(500);
  expect(client.sees('ArenaPanel')).toBe(false);
  expect(client.sees('active_1')).toBe(true);
});

test('a mode reconnects after its battle and requests its state once', async () => {
  const factory = factories.get('BloodyFactory');
  factory.startFactory();
  await client.until('BloodyPanel');
  await client.pass(500);
  // Three seconds leave time for the log-in, so a second request caused by it would be caught
  // here.
  const sent = await client.sentBy(() => factory.dispatchAction(endActionOf(ActiveType.bloody)), 3000);
  expect(sent.filter((id) => id === 'BLOODY_INFO')).toHaveLength(1);
  // A request sent before the log-in would ask over a connection that does not know the player
  // yet.
  expect(sent.indexOf('USER_LOGIN')).toBeLessThan(sent.indexOf('BLOODY_INFO'));
  factory.disposeFactory();
});

test.each([
  [ActiveType.arena, '阵容挑选'],
  [ActiveType.mirror, '请选择你要进入的战场'],
  [ActiveType.single, '开始战斗 3/3'],
  [ActiveType.loop, '0/25'],
  [ActiveType.bloody, '开始战斗 3/3'],
  [ActiveType.worldBoss, '虚位以待'],
  [ActiveType.ban, '报名'],
  [ActiveType.fullFire, '开始竞赛'],
])('mode %i requests its state and shows it', async (type, text) => {
  const factory = factories.get(activeModes[type].module);
  // Prepared outside sentBy, so that the list holds just what starting the mode sends.
  await factory.prepare();
  expect(await client.sentBy(() => factory.startFactory())).toContain(activeModes[type].info);
  // The screens of the modes are part of the panel of the list, so their texts are found there.
  expect(texts('ActivePanel')).toContain(text);
  factory.disposeFactory();
});

test.each([
  ['before the sign-up', { state: 0 }, '报名'],
  ['while there are seats', { state: 1, nowpeople: 3 }, '报名'],
  ['when all seats are taken', { state: 1, nowpeople: 64 }, '已满员'],
  ['for those who are in', { state: 1, issignup: 1, nowpeople: 64 }, '已报名'],
  ['before the start', { state: 2, issignup: 1 }, '等待开始'],
  ['for those who came too late', { state: 2 }, '未报名'],
  ['during the royale', { state: 3, issignup: 1, cdtime: 60_000 }, '开始匹配'],
  ['for those who have lost', { state: 3, issignup: 1, gameover: 1 }, undefined],
])('the royale shows the right button %s', async (_when, info, button) => {
  await visit(ActiveType.royale);
  // Counts and time are the defaults; the spread comes last so that a case can override them.
  client.tell('ROYALE_INFO', { totalpeople: 64, remainingtime: 60_000, ...info });
  const shown = texts('RoyalePanel');
  const all = ['报名', '已满员', '已报名', '等待开始', '未报名', '开始匹配'];
  // Compares whole texts, so 已报名 does not pass for 报名. All other captions must be absent, and a
  // player who has lost sees none of the six.
  expect(all.filter((text) => shown.includes(text))).toEqual(button ? [button] : []);
});

/**
 * Finds a reward by its amount as a whole text, so 100 does not match 1000. Of several matches the
 * last one counts.
 */
const rewardOf = (amount: number) => findAll('StepReward').findLast((cell) => texts(cell).includes(`${amount}`))!;

test.each([
  ['single', { rounds: 3, score: 400 }, 100],
  ['loop', { won: true }, 200],
  ['bloody', { score: 300 }, 200],
  ['worldBoss', { score: 10 }, 500],
  ['fullFire', { won: true }, 300],
] as const)('%s pays a reached reward after one tap, and only once', async (name, outcome, gold) => {
  await visit(ActiveType[name], outcome);
  const before = userInfo.gold;
  // The pause lets the first claim be answered, so the second tap meets a reward already paid. A
  // gain of 100 passes, 200 would be a double payment.
  for (const _ of [1, 2]) {
    tap(rewardOf(gold));
    await client.pass(600);
  }
  expect(userInfo.gold - before).toBe(gold);
});

test.each([
  ['single', '重置次数', '确定', '开始战斗 3/3'],
  ['bloody', '购买次数', undefined, '开始战斗 1/3'],
  ['worldBoss', '购买次数', '确定', '开始战斗'],
  ['fullFire', '重置败场', '确定', '开始竞赛'],
] as const)('%s sells new tries to a player who has none left', async (name, offer, consent, start) => {
  // Three defeats use up the tries, which is why the start button is missing until the purchase.
  await visit(ActiveType[name], {}, {}, {});
  const before = userInfo.diamond;
  expect(client.sees(start)).toBe(false);
  await client.tap(offer);
  // The bloody mode sells without asking, so its case has no consent. It also sells a single try,
  // hence 1/3, where the single mode's reset restores 3/3.
  if (consent) await client.tap(consent);
  await client.pass(600);
  expect([client.sees(start), userInfo.diamond < before]).toEqual([true, true]);
});

test('the Full Fire ranking leads to the line-ups with which a player has won', async () => {
  await visit(ActiveType.fullFire);
  await client.tap('btnRank');
  await client.until('RankRow');
  await client.pass(600);
  // The last row found is the top of the ranking; the prize table test reverses its rows for the
  // same reason.
  const first = findAll('RankRow').at(-1)!;
  tap(findAll('查看', first)[0]);
  await client.until('FullDiceGroupElement');
  expect(texts('FullDiceGroupPanel')).toContain('MrThunder');
  expect(client.count('FullDiceGroupElement')).toBe(1);
});

test('the combos of a Full Fire line-up show the lent dice in colour, at their lent level', async () => {
  await visit(ActiveType.fullFire);
  const { id, type, diceids } = DataBase.getElementById('syncytiumdice', 1002)!;
  // Lends exactly the dice of one combo at level 12, so each icon has to show that level and none
  // may be grey.
  client.tell('ACTIVE_FULLFIRE_INFO', {
    countdown: 60_000,
    dicelist: diceids.map((diceid) => ({ diceid, level: 12 })),
    combinationskillfight: [{ type, level: 6, combinationskillid: [id] }],
  });
  await client.tap('ActiveComboSkillLabel');
  const shown = findAll('SmallDice') as DiceIcon[];
  expect(shown.map((icon) => [icon.dice.grey, ...texts(icon)])).toEqual(diceids.map(() => [false, '12']));
});

test.each([
  ['loop', 'btnRank', 'LoopVictoryRankPanel'],
  ['bloody', 'btnRank', 'BloodyVictoryRankPanel'],
  ['bloody', 'btnReward', 'CommonRankingRewardAlert'],
  ['bloody', 'btnRecord', 'BloodyRecordPanel'],
  ['royale', 'btnRank', 'RoyaleRankPanel'],
  ['worldBoss', 'btnRank', 'WorldBossRankingPanel'],
  ['fullFire', 'btnRank', 'FullAllRankPanel'],
] as const)('in %s two quick taps on %s open one %s', async (name, control, window) => {
  await visit(ActiveType[name]);
  // No time passes between the taps, so the second one comes before the first window has been able
  // to open.
  for (const _ of [1, 2]) tap(control);
  await client.pass(600);
  expect(client.count(window)).toBe(1);
});

// The same three ranks read differently: the royale keeps the list 4,10,20 and a bare -1, while
// the bloody mode makes a range of the first two numbers and names -1 as the reward for taking
// part.
test.each([
  ['royale', 'ROYALE_RANK_REWARD', ['第1名', '第4,10,20名', '-1']],
  ['bloody', 'BLOODY_RANK_REWAED', ['第1名', '第4-10名', '参与奖励']],
] as const)('the prize table of %s names its ranks in the wording of that mode', async (name, command, ranks) => {
  await visit(ActiveType[name]);
  client.tell(command, { rewardlist: ['1', '4,10,20', '-1'].map((rank) => ({ rank })) });
  await client.pass(300);
  // The rows are found from the bottom up, so the expected order is reversed.
  expect(findAll('PrizeRow').flatMap((row) => texts(row))).toEqual(ranks.toReversed());
});

// Covers times that run out after two seconds as well as times that are already at 0 or below when
// the reply arrives.
test.each([
  ['single', { cdtime: 2000 }],
  ['single', { cdtime: -1 }],
  ['loop', { countdown: 2000 }],
  ['bloody', { cdtime: 2000, overtime: 60_000 }],
  ['worldBoss', { boostypecdtime: 2000 }],
  ['fullFire', { isopen: 0, countdown: 2000 }],
  ['fullFire', { isopen: 1, countdown: 0 }],
  ['royale', { state: 1, remainingtime: 0 }],
] as const)('%s requests its state again when the time in %o has run out', async (name, reply) => {
  await visit(ActiveType[name]);
  const { info } = activeModes[ActiveType[name]];
  // Waits 3.5 seconds, longer than the longest of the short times, 2 seconds.
  expect(await client.sentBy(() => client.tell(info, reply as never), 3500)).toContain(info);
});

test('the ban mode accepts a sign-up only with fifteen dice', async () => {
  await visit(ActiveType.ban);
  await client.tap('报名');
  await client.pass(300);
  // The first fifteen cells in reading order are the pool, so the slice leaves the owned dice. The
  // cells are looked up again for every tap, because lists and dice change in between.
  const toggle = (index: number) => tap(inReadingOrder(findAll('DieCell')).slice(15)[index]);
  // Chooses the dice 0 to 12, two short of a full pool.
  for (let index = 0; index < 13; index++) toggle(index);
  // A new connection replaces all dice. The first is still chosen, so a tap takes it out.
  sock.reconnect();
  await client.pass(1000);
  // Die 13 makes fourteen and the tap on 0 leaves thirteen, so the sign-up must send nothing.
  for (const index of [13, 0]) toggle(index);
  expect(await client.sentBy(() => client.tap('确定报名'))).toEqual([]);
  // Dice 0 and 14 bring the pool from thirteen to fifteen.
  for (const index of [0, 14]) toggle(index);
  // Replaced for one call, so that the accepted sign-up does not lead into a real match.
  const match = vi.spyOn(factories.get('MatchFactory'), 'startFactory').mockImplementationOnce(() => {});
  const sent = await client.sentBy(() => client.tap('确定报名'));
  // The order is part of the check: the dice go out only after the ticket is accepted, and the new
  // state is requested after the dice.
  expect(sent).toEqual(['ACTIVITY_BANFIGHT_BUYTICKET', 'ACTIVITY_BANFIGHT_CHIOCEDICE', 'ACTIVITY_BANFIGHT_INFO']);
  expect(match).toHaveBeenCalledWith(FightTypeEnum.BAN_FIGHT);
  // If the dice are refused, the ticket stays paid.
  const refused = () => client.tell('ACTIVITY_BANFIGHT_CHIOCEDICE', { status: 1, info: 'No' });
  // Nothing but the state is requested again: no second purchase and no second set of dice.
  expect(await client.sentBy(refused)).toEqual(['ACTIVITY_BANFIGHT_INFO']);
  // The ticket outlasts the week.
  client.world.game.finish(player.uid, { fighttype: FightTypeEnum.BAN_FIGHT, summons: 0, bosses: 0, standings: [] } as never);
});

describe('a royale', () => {
  test('requests its state every five seconds, even while it is refused', async () => {
    await visit(ActiveType.royale);
    const answer = vi.spyOn(handlers, 'ROYALE_INFO').mockImplementation(() => refuse('暂未开放'));
    // In 21 seconds the requests fall at 5, 10, 15 and 20, which makes four.
    const sent = await client.sentBy(() => {}, 21_000);
    // Restored before the check, so that a failure does not leave the handler refusing in later
    // tests.
    answer.mockRestore();
    expect(sent.filter((name) => name === 'ROYALE_INFO')).toHaveLength(4);
  });

  test('sends a heartbeat every second of a search, and stops when the battle begins', async () => {
    const factory = await visit(ActiveType.royale);
    // Counts the beats within 3.5 seconds of an action.
    const beats = async (action: '.start.royale.match' | '.royale.game.start') =>
      (await client.sentBy(() => factory.dispatchAction(action), 3500)).filter((name) => name === 'ROYALE_BEAT_HEART').length;
    // The elements run in this order, so the battle begins during the search. Three full seconds
    // and the beat at the start make four; after the battle begins one more is sent and then no
    // other.
    expect([await beats('.start.royale.match'), await beats('.royale.game.start')]).toEqual([4, 1]);
  });

  test('shows its result once, for the first state received after the log-in', async () => {
    const factory = await visit(ActiveType.royale);
    // The server reports the loss from now on, so the result can come only from a state requested
    // after this line.
    const answer = vi.spyOn(handlers, 'ROYALE_INFO').mockReturnValue({ state: 3, issignup: 1, gameover: 1, cdtime: 60_000 });
    factory.dispatchAction(endActionOf(ActiveType.royale));
    // Arrives ahead of the log-in and reports no loss; it must not use up the one chance to show
    // the result.
    client.tell('ROYALE_INFO', { state: 3, issignup: 1, cdtime: 60_000 });
    // The result does not open again with the next info.
    await client.pass(8000);
    answer.mockRestore();
    expect(client.count('RoyaleResultPanel')).toBe(1);
  });

  // Each row holds the time left, the number of windows expected at first and, optionally, the
  // step of a lesson. One second is too short for a call, three are enough.
  test.each([
    [1000, 0],
    [3000, 1],
    [3000, 0, 2001],
  ])('calls the player to the next battle if there is time (%i ms), but not in a lesson', async (time, atFirst, lesson = -1) => {
    AppConfig.TUTOR_STEP = lesson;
    client.tell('ROYALE_PUSH_FIGHT_TIME', { time });
    await client.pass(600);
    // Reset before the checks, since the step is global and a failure would otherwise put later
    // tests into a lesson.
    AppConfig.TUTOR_STEP = -1;
    expect(client.count('RoyaleCountAlert')).toBe(atFirst);
    await client.pass(2500);
    // By now 3.1 seconds have passed, so even the longer time is over and the window must have
    // closed by itself.
    expect(client.count('RoyaleCountAlert')).toBe(0);
  });

  test.each([true, false])('with watching set to %s lists the last battles, or says that watching comes soon', async (isOn) => {
    await visit(ActiveType.royale);
    RoyaleStateFightSituation.OpenWatch = isOn;
    // The switch is static, so it is turned on again even when the test fails.
    onTestFinished(() => {
      RoyaleStateFightSituation.OpenWatch = true;
    });
    // Starts from the sign-up state, so that the change to the running royale happens while the
    // commands are recorded.
    client.tell('ROYALE_INFO', { state: 1, remainingtime: 60_000 });
    const sent = await client.sentBy(() => client.tell('ROYALE_INFO', { state: 3, watchingstate: 1, cdtime: 60_000 }));
    // Exactly one of the two may occur: the request for the battles or the notice.
    expect([sent.includes('ROYALE_WATCHING_INFO'), client.sees('观战功能  敬请期待！')]).toEqual([isOn, !isOn]);
  });

  test('replaces an open call with the next one', async () => {
    const calls = ['SkipHintAlert', 'Alert', 'RoyaleCountAlert'];
    const seen = async (call: () => void) => {
      call();
      await client.pass(600);
      // Returns all calls that are visible, so a list of one also proves that the call before it
      // is gone.
      return calls.filter(client.sees);
    };
    expect(await seen(() => client.tell('ROYALE_BATTLE_STATE', { state: 1 }))).toEqual(['SkipHintAlert']);
    expect(await seen(() => client.tell('ROYALE_BATTLE_STATE', { state: 3 }))).toEqual(['Alert']);
    expect(await seen(() => client.tell('ROYALE_PUSH_FIGHT_TIME', { time: 60_000 }))).toEqual(['RoyaleCountAlert']);
  });

  test.each([1, 3])('leads away from any open window when it calls in state %i', async (state) => {
    pointer.wheel(360, 640, findAll('active_1')[0].toStage().y - 400);
    await client.tap('active_1');
    // The window of another mode has to be open before the call arrives, as the way out of it is
    // what is tested.
    await client.until('ArenaBuyAlert');
    client.tell('ROYALE_BATTLE_STATE', { state });
    await client.tap('确定');
    await client.until('RoyalePanel');
    // Reaching the royale is not enough; a window left open would cover it.
    expect(client.sees('ArenaBuyAlert')).toBe(false);
  });
});
