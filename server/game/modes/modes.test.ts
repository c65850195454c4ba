/*
 * Plays the event modes from the client's side: sockets send commands to a test world whose clock
 * the tests move by hand. `rivals` supplies two unlocked players and a `win` function that plays a
 * complete duel, and `tournament` builds on it to bring both into a running royale. Where the
 * battle itself does not matter, tests hand a partial outcome straight to `game.finish`, cast with
 * `as never`. Much depends on the time of day, so the order of clock changes, `pass` calls and
 * commands is part of what is tested.
 */
import { expect, it } from 'vitest';
import { diamondChest, goldenChest } from '../../../content/tables/itemIds';
import { unlocks } from '../../../content/tables/unlocks';
import { DataBase } from '../../../src/tables';
import type { Table } from '../../battle/table';
import { memoryStore } from '../../store';
import { enter, fetchJson, logInAs as newcomer, quickPlayer, reachLevel, TestSocket, testWorld } from '../../testing';
import type { World } from '../../world';
import { day, untilNext, week } from '../clock';
import { countOf } from '../player/counters';
import { eventModes } from '.';
import { residentFor, tournamentOf } from './tournament';

const minute = 60_000;
const hour = 60 * minute;

/** Logs in a player for whom every mode is unlocked. */
async function player(world: World, account: string) {
  const one = await newcomer(world, account);
  reachLevel(world.game.realm.player(one.uid)!, unlocks.ban.level);
  return one;
}

/** Ann and Ben, each with diamonds to spend, and a way to let Ben give up a battle against Ann. */
async function rivals() {
  const test = testWorld({ dev: true });
  const { world, pass, clock } = test;
  const ann = await player(world, 'ann');
  const ben = await player(world, 'ben');
  // Tickets, arena runs and royale fees are paid in diamonds, so without this gift the purchases
  // in the tests would be refused.
  for (const name of ['ann', 'ben']) await fetchJson(world, `/dev/give?account=${name}&items=1000002:1000`);
  const win = async (type: number, length = 0) => {
    const search = `type=${type}&state=0&groupid=0`;
    // Ann searches first and waits. Ben's search completes the pair, and Ann has to ask a second
    // time to receive the data of the battle that was found.
    await ann.match(search);
    const found = [await ben.match(search), await ann.match(search)];
    expect(found.map(({ info }) => info)).toEqual(['', '']);
    const [loser, winner] = [enter(world, found[0].data, ben.uid), enter(world, found[1].data, ann.uid)];
    // The table is fetched while the battle is running, because the fighters are read from it
    // after the result has arrived.
    const table = world.battles.of(ann.uid) as Table;
    pass(500);
    for (const socket of [loser, winner]) socket.send('CROSS_PVP_START');
    pass(500);
    // Only the clock moves here, so the battle counts as having lasted that long without being
    // simulated for the time. Ben gives up afterwards, which makes Ann the winner in every call.
    clock.now += length;
    loser.send('CROSS_PVP_GIVE_UP');
    const result = winner.last('CROSS_PVP_RESULT')!;
    const { sides } = table.battle;
    loser.drop();
    winner.drop();
    clock.now += 30_000;
    return { ...result, lost: loser.last('CROSS_PVP_RESULT')!, fighters: sides.map((side) => side.player) };
  };
  // `ann` and `ben` are bare sockets here. The complete logins, with `match`, `uid` and `token`,
  // are in `players` in the same order.
  return { ...test, ann: ann.socket, ben: ben.socket, match: ann.match, win, uid: ann.uid, players: [ann, ben] };
}

/**
 * Counts ranking prizes by the opening words that `mailPrize` writes, so that other letters, such
 * as a returned royale fee, do not disturb the number.
 */
function prizesOf(socket: TestSocket) {
  socket.send('MAIL_HOME');
  return socket.last('MAIL_HOME')!.maillist.filter(({ content }) => content.startsWith('恭喜上榜')).length;
}

/**
 * Halls are numbered from 1, hence the subtraction. The tests below use hall 4 for the royale and
 * hall 5 for the world boss.
 */
function championOf(socket: TestSocket, hall: number) {
  socket.send('HALLFAME_INFO');
  return socket.last('HALLFAME_INFO')!.halloffamelist[hall - 1];
}

// The fields with `to` describe the opponent. After two duels Ann sees 2 wins of 2 against Ben's
// 0, and Ben sees the same numbers the other way round, with 10_000 as the rate for two wins out
// of two.
it('shows both players the same totals after a duel, and recommends a line-up to the loser', async () => {
  const { win } = await rivals();
  await win(0);
  const won = await win(0);
  expect(won).toMatchObject({ allnum: 2, allwinnum: 2, toallnum: 2, toallwinnum: 0, recommenddice: 0 });
  expect(won.lost).toMatchObject({ allnum: 2, allwinnum: 0, toallnum: 2, toallwinnum: 2, toprobability: 10_000 });
  expect(DataBase.getElementById('recommenddice', won.lost.recommenddice)).toMatchObject({ functiontype: 0 });
});

it('withholds some legendary dice from Full Fire each week', async () => {
  const { ann, clock } = await rivals();
  const offer = () => {
    ann.send('ACTIVE_FULLFIRE_DICELIST');
    return ann.last('ACTIVE_FULLFIRE_DICELIST')!.dicelist.map(({ diceid }) => diceid);
  };
  const before = offer();
  clock.now += 7 * 24 * hour;
  const after = offer();
  // Resting dice are those offered last week and missing now. Their qualities must reduce to
  // exactly [4], which also fails if no die rests at all.
  const resting = before.filter((id) => !after.includes(id));
  expect([...new Set(resting.map((id) => DataBase.getElementById('dice', id)!.quality))]).toEqual([4]);
  // Four dice on offer and one resting die: a single unavailable one is enough to have the whole
  // choice refused.
  ann.send('ACTIVE_FULLFIRE_CHOICEDICE', { intlist: [...after.slice(0, 4), resting[0]] });
  expect(ann.last('ACTIVE_FULLFIRE_CHOICEDICE')!.status).toBe(1);
});

it('announces each royale sign-up to players who may take part, unless they muted it for the day', async () => {
  const { ann, world, clock, pass } = await rivals();
  // The second player, logged in without the level that unlocks the modes, must get no calls. The
  // name `ben` stands for the socket of account cem in this test.
  const { socket: ben } = await newcomer(world, 'cem');
  const callsAfter = (time: number) => {
    clock.now += time;
    pass(50);
    // The numbers are totals since login, not new calls. Ann goes from 1 to 2 in the first two
    // hours, stays at 2 in the hour after muting, and reaches 3 a day later when the mute has
    // lapsed.
    return [ann, ben].map((socket) => socket.all('ROYALE_BATTLE_STATE').filter(({ state }) => state === 1).length);
  };
  expect([callsAfter(hour), callsAfter(hour)]).toEqual([
    [1, 0],
    [2, 0],
  ]);
  ann.send('ROYALE_SKIP_HINT');
  expect([callsAfter(hour)[0], callsAfter(24 * hour)[0]]).toEqual([2, 3]);
});

it('calls players who have signed up when the royale starts, even after a server restart', async () => {
  const store = memoryStore();
  const before = testWorld({ store });
  const { clock } = before;
  // Moves to the next full hour, because the royale follows the hour: sign-up opens at minute 0
  // and the battles start at minute 15. A clock already on the hour moves on by a whole one.
  clock.now += hour - (clock.now % hour);
  const { socket, token } = await player(before.world, 'ann');
  socket.send('ROYALE_SIGN');
  expect(socket.last('ROYALE_SIGN')!.status).toBe(0);
  // A second world on the same store plays the restarted server. It shares the clock of the first,
  // so the 15 minutes added below bring it to the start of the royale that Ann signed up for
  // before.
  const { world } = testWorld({ store, now: () => clock.now });
  const ann = new TestSocket(world, 'ws://test/game');
  ann.send('USER_LOGIN', { token });
  clock.now += 15 * minute;
  world.step();
  expect(ann.last('ROYALE_BATTLE_STATE')).toMatchObject({ state: 3 });
});

it('sells a run in the arena, ends it after three losses, and pays each win once', async () => {
  const { ann, ben, match, win } = await rivals();
  expect(await match('type=3&state=0')).toMatchObject({ status: 1 });
  for (const socket of [ann, ben]) {
    socket.send('ACTIVE_ARENA_BUY');
    socket.send('ACTIVE_ARENA_DICE_SELECT_LIST');
    const offer = socket.last('ACTIVE_ARENA_DICE_SELECT_LIST')!.listdiceinfo.map(({ diceid }) => diceid);
    // The first choice ignores the offer and is refused with status 2. The second takes five dice
    // from the offer and is accepted, so the list of answers reads [2, 0].
    socket.send('ACTIVE_ARENA_DICE_SELECT', { intlist: [1, 2, 3, 4, 5] });
    socket.send('ACTIVE_ARENA_DICE_SELECT', { intlist: offer.slice(0, 5) });
    expect(socket.all('ACTIVE_ARENA_DICE_SELECT').map(({ status }) => status)).toEqual([2, 0]);
  }
  // Ann's three wins are Ben's three losses, so one loop prepares both halves of the test: her
  // claims and the end of his run.
  for (let battle = 0; battle < 3; battle++) await win(3);
  ann.send('ACTIVE_ARENA_REWARD_GET', { id: 2 });
  ann.send('ACTIVE_ARENA_REWARD_GET', { id: 2 });
  ann.send('ACTIVE_ARENA_REWARD_GET', { id: 3 });
  // With three wins id 2 is paid the first time and refused the second, and id 3 is still out of
  // reach.
  expect(ann.all('ACTIVE_ARENA_REWARD_GET').map(({ status }) => status)).toEqual([0, 1, 1]);
  ann.send('ACTIVE_ARENA_END', { type: 1 });
  ben.send('ACTIVE_ARENA');
  expect(ben.last('ACTIVE_ARENA')).toMatchObject({ winnum: 0, failnum: 3 });
  ben.send('ACTIVE_ARENA_END');
  expect([ann, ben].map((socket) => socket.last('ACTIVE_ARENA_END')!.status)).toEqual([1, 0]);
});

it('takes a mirror ticket for each battle and pays its prize to the winner', async () => {
  const { ann, ben, win } = await rivals();
  // Type 1 is the dearer ticket, stored as 2. After the battle both type fields must be 0, which
  // shows that the ticket was used up even though Ann won.
  for (const socket of [ann, ben]) socket.send('ACTIVE_MIRROR_BUY', { type: 1 });
  const { award, fighters } = await win(2);
  expect(award).toMatchObject([{ id: 1000002 }]);
  expect(fighters[0].dice).toEqual(fighters[1].dice);
  expect(fighters).toMatchObject([ann, ben].map(() => ({ dice: Array(5).fill({ level: 10 }), criticalDamage: 15_000 })));
  ann.send('ACTIVE_MIRROR');
  expect(ann.last('ACTIVE_MIRROR')).toMatchObject({ type: 0, type2: 0 });
});

it('counts wins and points of the week, and rewards the best places by mail when it ends', async () => {
  const { ann, ben, win, clock, match, world, pass, uid } = await rivals();
  const intlist = DataBase.getTableByName('dice')
    .slice(0, 5)
    .map(({ id }) => id);
  for (const socket of [ann, ben]) socket.send('ACTIVE_FULLFIRE_CHOICEDICE', { intlist });
  expect(await win(9)).toMatchObject({ winnumtotal: 1, jifenadd: 30 });
  await win(5);
  ann.send('LOOP_INFO');
  // The duel of type 5 gives one circle win. That reaches rung 0 of the free ladder, which needs
  // 1, while the paid ladder counts 0 wins without the pass and refuses the same claim.
  expect(ann.last('LOOP_INFO')).toMatchObject({ winnum: 1, isloopvip: 0 });
  ann.send('LOOP_REWARD', { id: 0 });
  ann.send('LOOP_VIP_REWARD', { id: 0 });
  expect([ann.last('LOOP_REWARD')!.status, ann.last('LOOP_VIP_REWARD')!.status]).toEqual([0, 1]);

  // Three tries a day; nobody defends, so each ends by itself.
  for (let battle = 0; battle < 3; battle++) {
    const { data } = await match('type=6&state=0&groupid=0&robot=1');
    const socket = enter(world, data, uid);
    pass(120_000);
    // Place 4 is the last of the four players at the table, as expected of one who never defends.
    expect(socket.last('CROSS_MUTIPLY_RESULT')).toMatchObject({ userrank: 4 });
    socket.drop();
    pass(300_000);
  }
  expect(await match('type=6&state=0&groupid=0&robot=1')).toMatchObject({ status: 1 });
  ann.send('BLOODY_INFO');
  ann.send('BLOODY_RECORD_LIST');
  expect(ann.last('BLOODY_INFO')!.score).toBeGreaterThan(0);
  const names = ({ recordlist }: { recordlist: { playername: string }[] }) =>
    new Set(recordlist.map((one) => one.playername)).size;
  // Three battles leave three records, and each must list four different names, so that no
  // opponent appears twice at one table.
  expect(ann.last('BLOODY_RECORD_LIST')!.recordlist.map(names)).toEqual([4, 4, 4]);
  // A week later the score is back to 0 and the three tries are renewed, and the prize letter lies
  // unread on top of the list.
  clock.now += 7 * 86_400_000;
  ann.send('BLOODY_INFO');
  ann.send('MAIL_HOME');
  expect(ann.last('BLOODY_INFO')).toMatchObject({ score: 0, hasnum: 3 });
  expect(ann.last('MAIL_HOME')!.maillist[0]).toMatchObject({ ishas: 1, isread: 0 });
});

it('mails weekly prizes to absent players, even if the server was down when the week ended', async () => {
  const test = testWorld();
  const { socket, uid } = await player(test.world, 'ann');
  // Reports a finished battle inside a transaction of the records, without playing it. The fight
  // type alone decides that survival receives the score.
  const fight = ({ records, game }: World) =>
    records.transaction(() => game.finish(uid, { fighttype: 6, score: 9000, standings: [] } as never));
  // The letters are read from the player's stored part, since Ann's socket is dropped and she must
  // get her prizes while absent.
  const prizes = ({ game }: World) =>
    game
      .player(uid)!
      .part('mails', () => ({ list: [] as { title: string; content: string }[] }))
      .list.filter(({ content }) => content.startsWith('恭喜上榜'))
      .map(({ title }) => title);
  fight(test.world);
  socket.drop();
  test.clock.now += untilNext(week, test.clock.now);
  test.pass(50);
  const ofOneWeek = ['血战到底', '暴击榜'];
  expect(prizes(test.world)).toEqual(ofOneWeek);
  // Correcting the clock may take it back over midnight.
  for (const correction of [-1000, 1000]) {
    test.clock.now += correction;
    fight(test.world);
  }
  expect(prizes(test.world)).toEqual(ofOneWeek);
  // The two fights during the correction counted for the new week. A world opened on the same
  // store a week later ends that one too, which gives both titles a second time.
  const { world } = testWorld({ store: test.world.records.store, now: () => test.clock.now + week });
  expect(prizes(world)).toEqual([...ofOneWeek, ...ofOneWeek]);
});

it('pays solo rewards for rounds, not for defeated monsters, and restores all tries with a reset', async () => {
  const { ann, world, uid } = await rivals();
  // The score is far above the rounds on purpose: if 1300 counted for the rewards, id 1 would be
  // paid as well. Three runs also use up the three tries, so the reset has something to restore.
  const outcome = { fighttype: 100, rounds: 4, score: 1300, seconds: 100, standings: [] };
  for (let run = 0; run < 3; run++) world.game.finish(uid, outcome as never);
  for (const id of [0, 1]) ann.send('ACTIVE_PERSON_GET', { id });
  expect(ann.all('ACTIVE_PERSON_GET').map(({ status }) => status)).toEqual([0, 1]);
  ann.send('ACTIVE_RESET');
  ann.send('ACTIVE_PERSON_INFO');
  expect(ann.last('ACTIVE_PERSON_INFO')).toMatchObject({ round: 4, score: 1300, hasnum: 3 });
});

it('gives a try for an advert only when none is left, and in survival at most twice a day', async () => {
  const { ann, world, uid } = await rivals();
  // Each of the five steps spends a try and then asks for an advert. With three tries the first
  // two requests come too early and the third succeeds. Its extra try feeds the fourth step and
  // that one the fifth, where survival refuses because two adverts a day are its limit.
  const watchAfterEach = (fighttype: number, command: 'ACTIVE_PERSON_LOOK' | 'BLOODY_ADVERTISEMENT') =>
    Array.from({ length: 5 }, () => {
      world.game.finish(uid, { fighttype, rounds: 1, score: 1, seconds: 1, standings: [] } as never);
      ann.send(command);
      return ann.last(command)!.status;
    });
  expect(watchAfterEach(100, 'ACTIVE_PERSON_LOOK')).toEqual([1, 1, 0, 0, 0]);
  expect(watchAfterEach(6, 'BLOODY_ADVERTISEMENT')).toEqual([1, 1, 0, 0, 1]);
  ann.send('BLOODY_INFO');
  expect(ann.last('BLOODY_INFO')).toMatchObject({ hasnum: 0, lookmax: 0 });
});

it('lets a Full Fire battle from last week cost no life of the new run', async () => {
  const { ann, world, uid, clock, pass } = await rivals();
  // The start is noted before the week changes. The lost battle is then reported in the new week
  // with the old start, and must not raise its count of losses.
  const began = clock.now;
  clock.now += week;
  pass(50);
  world.game.finish(uid, { fighttype: 9, began, won: false, standings: [] } as never);
  ann.send('ACTIVE_FULLFIRE_INFO');
  expect(ann.last('ACTIVE_FULLFIRE_INFO')!.failcount).toBe(0);
});

it('lets a battle from before midnight use no try of the new day and not hurt the new world boss', async () => {
  const { ann, match, world, uid, clock, pass } = await rivals();
  // The three numbers are the tries for coop, survival and solo, in the same order as the fight
  // types 1, 6 and 100 in the loops below.
  const triesLeft = () => {
    ann.send('BLOODY_INFO');
    ann.send('ACTIVE_PERSON_INFO');
    const { coordinationtime } = world.game.realm.player(uid)!.record;
    return [coordinationtime, ann.last('BLOODY_INFO')!.hasnum, ann.last('ACTIVE_PERSON_INFO')!.hasnum];
  };
  const fresh = triesLeft();
  // Starts a battle and returns a function that ends it, so that a test can let midnight pass in
  // between. Setting the life of all sides to 0 ends the battle in each of these modes.
  const fight = async (type: number) => {
    const socket = enter(world, (await match(`type=${type}&state=0&groupid=0&robot=1`)).data, uid);
    const { battle } = world.battles.of(uid) as Table;
    pass(500);
    socket.send('CROSS_PVP_START');
    pass(500);
    return () => {
      for (const side of battle.sides) side.life = 0;
      pass(500);
      socket.drop();
    };
  };
  // Battles that begin and end on one day cost one try each. Without this check the loop below
  // would pass even if no battle ever cost anything.
  for (const type of [1, 6, 100]) (await fight(type))();
  expect(triesLeft()).toEqual(fresh.map((tries) => tries - 1));
  for (const type of [1, 6, 100]) {
    // The battle begins 20 seconds before midnight and ends about 40 seconds after it. All tries
    // must then be as fresh as at the start of a day.
    clock.now += untilNext(day, clock.now) - 20_000;
    const end = await fight(type);
    clock.now += minute;
    pass(50);
    end();
    expect(triesLeft()).toEqual(fresh);
  }
  // This battle began five minutes ago, before midnight, so its huge damage belongs to yesterday's
  // boss and must leave today's at a best damage of 0.
  const outcome = { fighttype: 102, began: clock.now - 5 * minute, won: true, score: 10_000_000, standings: [] };
  world.game.finish(uid, outcome as never);
  ann.send('WORLD_BOSS_INFO');
  expect(ann.last('WORLD_BOSS_INFO')).toMatchObject({ type: 2, resetstate: 0, bestdamage: 0 });
});

it('sends all players against the same daily world boss, and rewards the last blow', async () => {
  const { ann, match, world, clock, pass, uid } = await rivals();
  const { data } = await match('type=102&state=0&groupid=0');
  const boss = () => {
    ann.send('WORLD_BOSS_INFO');
    return ann.last('WORLD_BOSS_INFO')!;
  };
  const before = boss();
  expect(before).toMatchObject({ type: 2, resetstate: 0, bestdamage: 0 });
  const battle = enter(world, data, uid);
  expect(battle.last('CROSS_PVP_ENTER')!.monsterid).toBe(before.bosscont!.id);
  pass(500);
  battle.send('CROSS_PVP_START');
  const [side] = (world.battles.of(uid) as Table).battle.sides;
  side.life = 1000;
  // The boss appears later in the battle, so the side gets life to last until then and time passes
  // in steps of a second.
  while (!side.hasBoss) pass(1000);
  const { bossreward, damage } = before.bosscont!;
  // The last reward threshold equals the full health of the boss. Subtracting the damage already
  // done by everybody gives the health with which it enters this battle.
  expect(side.monsters[0].blood).toBe(bossreward.at(-1)!.num2 - damage);
  side.hurt(side.monsters[0], 1000);
  pass(60_000);
  expect(battle.last('CROSS_WORLD_BOSS_RESULT')).toMatchObject({ state: 0, killblood: 1000 });
  expect(boss()).toMatchObject({ resetstate: 1, bestdamage: 1000, bosscont: { damage: damage + 1000 } });
  const chest = () => boss().bosscont!.bossreward[3].articlelist[0].id;
  expect(chest()).toBe(goldenChest);
  expect((await match('type=102&state=0&groupid=0')).info).toBe('冷却中');
  ann.send('WORLD_BOSS_RESET_TIME', { type: 1 });
  expect(boss()).toMatchObject({ resetstate: 0 });
  // One blow that is enough for all the health that the boss has left.
  const outcome = { fighttype: 102, won: true, score: 10_000_000, standings: [] };
  expect(world.game.finish(uid, outcome as never)).toMatchObject({ state: 2, playername: 'ann' });
  world.game.buy(uid, 3, 30, 0);
  expect(boss()).toMatchObject({ type: 3, thef: { serverid: uid, state: 1 } });
  expect(boss().ranklist[0]).toMatchObject({ playername: 'ann', monthcard: 1 });
  // Another player was fighting the boss at the same time.
  const cem = quickPlayer(world, 'cem').self;
  expect(world.game.finish(cem.uid, outcome as never)).toMatchObject({ state: 2, playername: 'ann' });
  expect(boss().thef).toMatchObject({ serverid: uid, state: 1 });
  ann.send('WORLD_BOSS_RESET_TIME', { type: 1 });
  expect(ann.last('WORLD_BOSS_RESET_TIME')!.info).toBe('首领已经被击败了');
  for (const _ of [1, 2]) ann.send('WORLD_BOSS_LAST_BLOW', {});
  ann.send('WORLD_BOSS_REWARD_GET', { id: 4 });
  expect(ann.all('WORLD_BOSS_LAST_BLOW').map(({ status }) => status)).toEqual([0, 1]);
  expect(ann.last('WORLD_BOSS_REWARD_GET')!.status).toBe(0);
  clock.now += 86_400_000;
  expect(boss()).toMatchObject({ type: 2, bestdamage: 0, thef: { state: 0 }, bosscont: { level: 2 } });
  expect(chest()).toBe(diamondChest);
  // Ann's total is the 1000 from the played battle plus the full 10_000_000 of the fatal blow;
  // damage beyond the boss's remaining health counts as well.
  expect(championOf(ann, 5)).toMatchObject({ score: 10_001_000, user: [{ name: 'ann' }] });
  expect(prizesOf(ann)).toBe(1);
  // The next boss escapes, so there are no prizes.
  world.game.finish(uid, { ...outcome, score: 1000 } as never);
  // A boss that survives its day pays no prizes, so Ann's letters stay at 1, and the next boss is
  // back at level 1.
  clock.now += 86_400_000;
  expect([boss().bosscont!.level, prizesOf(ann)]).toEqual([1, 1]);
});

it('gives the next world boss health for those who came after the last had fallen, and less once one has escaped', async () => {
  const { ann, ben, world, uid, clock, pass } = await rivals();
  // Ends a day with the given damage and returns the health of the next boss without the 50_000
  // that each level adds. Late visitors look twice, to show that one person is counted once.
  const healthAfter = (score: number, late: TestSocket[] = []) => {
    world.game.finish(uid, { fighttype: 102, began: clock.now, won: true, score, standings: [] } as never);
    for (const socket of [ann, ...late, ...late]) socket.send('WORLD_BOSS_INFO');
    clock.now += day;
    pass(50);
    ann.send('WORLD_BOSS_INFO');
    const { level, bossreward } = ann.last('WORLD_BOSS_INFO')!.bosscont!;
    return bossreward.at(-1)!.num2 - level * 50_000;
  };
  const kill = 10_000_000;
  // The base stays at 200_000 after an escape and after a plain kill, rises to 280_000 when Ben
  // comes after the fall, and stays there when nobody does. The calls build on each other, so
  // their order matters.
  expect([healthAfter(1), healthAfter(kill), healthAfter(kill, [ben]), healthAfter(kill)]).toEqual(
    [200, 200, 280, 280].map((k) => k * 1000),
  );
  expect(healthAfter(1)).toBeLessThan(220_000);
});

it('mails the chest for the last blow once if it has not been claimed by midnight', async () => {
  const { ann, world, uid, clock, pass } = await rivals();
  world.game.finish(uid, { fighttype: 102, won: true, score: 10_000_000, standings: [] } as never);
  // The first midnight mails the unclaimed chest, and the second must not mail it again. Claiming
  // it by hand afterwards is refused with status 1.
  for (const _ of [1, 2]) {
    clock.now += untilNext(day, clock.now);
    pass(50);
  }
  ann.send('WORLD_BOSS_LAST_BLOW', {});
  ann.send('MAIL_HOME');
  const chests = ann.last('MAIL_HOME')!.maillist.filter(({ title }) => title === '最后一击奖励');
  expect([ann.last('WORLD_BOSS_LAST_BLOW')!.status, chests.length]).toEqual([1, 1]);
});

/** Ann and Ben have signed up, and the royale has just begun. */
async function tournament() {
  const test = await rivals();
  const { ann, ben, clock, pass } = test;
  const royale = (socket: TestSocket) => {
    socket.send('ROYALE_INFO');
    return socket.last('ROYALE_INFO')!;
  };
  // Moves forward to the next moment when the clock shows that minute of the hour. From minute 50,
  // `goTo(15)` adds 25 minutes; at exactly that minute it adds nothing.
  const goTo = (minutes: number) => {
    clock.now += (minutes * minute - (clock.now % hour) + hour) % hour;
  };
  goTo(1);
  expect(royale(ann)).toMatchObject({ state: 1, issignup: 0 });
  for (const socket of [ann, ben]) socket.send('ROYALE_SIGN');
  expect(await test.match('type=4&state=0&groupid=0')).toMatchObject({ status: 1 });
  goTo(15);
  pass(100);
  expect(ann.last('ROYALE_BATTLE_STATE')).toMatchObject({ state: 3 });
  return { ...test, royale, goTo };
}

/** Lets that player win at once, and returns the id of the loser. */
function beatRival(table: Table, uid: number) {
  const { rival } = table.battle.sides.find((side) => side.player.uid === uid)!;
  // Takes the rival's life and then runs the judgement and the results by hand, so the battle ends
  // at the present clock time without another step of the world.
  rival!.life = 0;
  table.battle.mode.judge(table.battle);
  table.handOutResults();
  return rival!.player.uid;
}

it('keeps a player in a royale who wins and finds the next battle in time, and nobody else', async () => {
  const { ann, ben, win, royale, goTo } = await tournament();
  expect((await win(4, 4 * minute)).cdtime).toBeGreaterThan(0);
  expect(royale(ann)).toMatchObject({ state: 3, gameover: 0, winnum: 1, adddicecriticalstrike: 500 });
  expect(royale(ben)).toMatchObject({ gameover: 1 });
  // Ann has won once but found no further battle in time, so she is out as well and may now watch.
  // Asking twice must give the same number of battles.
  goTo(29);
  expect(royale(ann)).toMatchObject({ gameover: 1, watchingstate: 1 });
  for (const _ of [1, 2]) ann.send('ROYALE_WATCHING_INFO');
  expect(ann.all('ROYALE_WATCHING_INFO').map(({ wat }) => wat.length)).toEqual([3, 3]);
  goTo(46);
  const { state, lastranking, lastwinplayername } = royale(ann);
  expect(state).toBe(4);
  expect(lastranking).toBeGreaterThan(16);
  expect(lastranking).toBeLessThan(royale(ben).lastranking);
  // With no early champion the royale runs its full 30 minutes, from minute 15 to 45, and that
  // time is the score of the winner.
  expect(championOf(ann, 4)).toMatchObject({ score: 30 * minute, user: [{ name: lastwinplayername }] });
  goTo(0);
  expect(royale(ann)).toMatchObject({ state: 1, issignup: 0, lastranking });
});

it('shows a royale player who beat a resident and fell early the same place in the ranking as on the page', async () => {
  const { ann, world, uid, royale, clock, goTo } = await tournament();
  const [{ uid: resident }] = world.game.realm.residents();
  // One win and then one loss against the same resident. The place comes from two commands, which
  // must agree with each other and with Ann's own row in the list.
  for (const won of [true, false]) {
    clock.now += 2 * minute;
    world.game.finish(uid, { fighttype: 4, won, rival: { uid: resident, dice: [] }, standings: [] } as never);
  }
  goTo(50);
  const { lastranking } = royale(ann);
  ann.send('ROYALE_RANK_INFO');
  const { ranking, rankling } = ann.last('ROYALE_RANK_INFO')!;
  expect(lastranking).toBeGreaterThan(16);
  expect([ranking, rankling.find(({ serveruid }) => serveruid === uid)?.hungerrank]).toEqual([lastranking, lastranking]);
});

it('gives a royale player who only pretends to search no top place and no prize', async () => {
  const { ann, royale, clock, goTo, world, uid } = await tournament();
  // 300 beats of 5 seconds cover 25 minutes, most of the royale, in which Ann claims to search but
  // never asks for a match.
  for (let beat = 0; beat < 300; beat++) {
    ann.send('ROYALE_BEAT_HEART', { id: 0 });
    clock.now += 5000;
  }
  goTo(50);
  expect(royale(ann).lastranking).toBeGreaterThan(32);
  expect(prizesOf(ann)).toBe(0);
  // The fee was paid back, and does not count as spent.
  expect(countOf(world.game.realm.player(uid)!, clock.now, 'diamonds')).toBe(0);
});

// Six battles of 6 minutes with 20 seconds before each take 38 minutes and end near minute 53, so
// all six count. At 7.5 minutes they take 47 and run past the full hour, and five wins are
// counted.
it.each([
  ['wins six battles of a royale', 6 * minute, 6],
  ['is unbeaten when the time of a royale is up', 7.5 * minute, 5],
])('crowns a player who %s, and lists them in the hall of fame', async (_who, length, championwins) => {
  const { ann, world, uid, royale, clock, match, pass } = await tournament();
  // A set of the losers' ids: its size of 6 proves that no rival came twice.
  const met = new Set<number>();
  for (let battle = 0; battle < 6; battle++) {
    clock.now += 20_000;
    while (!world.battles.of(uid)) {
      expect((await match('type=4&state=0&groupid=0')).info).toBe('');
      pass(1000);
    }
    const socket = enter(world, (await match('type=4&state=0&groupid=0')).data, uid);
    const table = world.battles.of(uid) as Table;
    pass(500);
    socket.send('CROSS_PVP_START');
    pass(500);
    clock.now += length;
    royale(ann);
    met.add(beatRival(table, uid));
    socket.drop();
  }
  expect(met.size).toBe(6);
  expect(royale(ann)).toMatchObject({ lastranking: 1, lastwinplayername: 'ann', championwins });
  ann.send('ROYALE_RANK_INFO');
  expect(ann.last('ROYALE_RANK_INFO')).toMatchObject({ ranking: 1, winnum: championwins });
  expect(prizesOf(ann)).toBe(1);
  expect(championOf(ann, 4)).toMatchObject({ score: royale(ann).championtime, user: [{ name: 'ann' }] });
  // After 25 more hours the list of former champions has 21 entries, and Ann's is still there as
  // the last one.
  for (let hours = 0; hours < 25; hours++) {
    clock.now += hour;
    royale(ann);
  }
  ann.send('HALLFAME_PREVIOUS_INFO', { type: 4 });
  const editions = ann.last('HALLFAME_PREVIOUS_INFO')!.halloffamelist;
  expect([editions.length, editions[20].user[0].name]).toEqual([21, 'ann']);
});

it('does not reset the time to find a royale battle when one that was found is cancelled', async () => {
  const { ann, win, royale, match, clock } = await tournament();
  // Finds a battle, cancels it with state 1, and compares the remaining time. The clock stands
  // still in between, so any difference would come from the cancelled search.
  const callOff = async () => {
    const { cdtime } = royale(ann);
    expect((await match('type=4&state=0&groupid=0&robot=1')).data.state).toBe(1);
    await match('type=4&state=1');
    expect(royale(ann).cdtime).toBe(cdtime);
  };
  clock.now += minute;
  await callOff();
  await win(4);
  await callOff();
  // The time for the next battle is three minutes and began with the win. It has run out now,
  // although a battle was found and cancelled meanwhile.
  clock.now += 3 * minute;
  expect(royale(ann)).toMatchObject({ gameover: 1, winnum: 1 });
});

it('gives royale players new time to find their next battle after a server restart', async () => {
  const { ann, win, match, uid, pass, clock, world } = await tournament();
  await win(4);
  const socket = enter(world, (await match('type=4&state=0&groupid=0&robot=1')).data, uid);
  pass(500);
  socket.send('CROSS_PVP_START');
  pass(500);
  clock.now += 5 * minute;
  ann.drop();
  // The running battle does not survive the restart. Ann had been fighting for five minutes,
  // longer than the search time, so without a fresh three minutes she would be out at once.
  const restarted = testWorld({ store: world.records.store, now: () => clock.now });
  const { socket: again } = await newcomer(restarted.world, 'ann');
  const info = () => {
    again.send('ROYALE_INFO');
    return again.last('ROYALE_INFO')!;
  };
  expect(info()).toMatchObject({ gameover: 0, winnum: 1, cdtime: 3 * minute });
  clock.now += 4 * minute;
  expect(info()).toMatchObject({ gameover: 1 });
});

it('lets a player finish another battle when a royale starts, and then calls them', async () => {
  const { ann, ben, royale, goTo, match, world, uid, pass, clock, players } = await tournament();
  // Rounding up hides the moments lost between the start of the countdown and the message, so a
  // full search time reads as 3.
  const calls = () => ann.all('ROYALE_PUSH_FIGHT_TIME').map(({ time }) => Math.ceil(time / minute));
  expect(calls()).toEqual([3]);
  goTo(1);
  for (const socket of [ann, ben]) socket.send('ROYALE_SIGN');
  goTo(14);
  const socket = enter(world, (await match('type=0&state=0&groupid=0&robot=1')).data, uid);
  goTo(15);
  pass(500);
  socket.send('CROSS_PVP_START');
  goTo(20);
  // Ann is kept in while her other battle lasts, but Ben, who was free and did not search, has
  // already lost his place. No call may disturb her until she is done.
  expect([royale(ann).gameover, royale(ben).gameover]).toEqual([0, 1]);
  expect(calls()).toHaveLength(1);
  socket.send('CROSS_PVP_GIVE_UP');
  clock.now += minute;
  ann.send('USER_LOGIN', { token: players[0].token });
  for (const _ of [1, 2]) ann.send('ACTIVE_INFO');
  expect(calls().slice(1)).toEqual([3, 3]);
});

it('lets nobody who has lost a watched battle of a royale fight on or win it', async () => {
  const { ann, world, royale, goTo, pass } = await tournament();
  const watched = new Map<number, TestSocket>();
  // Names of those who lost a watched battle. A result with life left means that the player shown
  // first survived, so the other name is the loser's.
  const losers = () =>
    [...watched.values()].flatMap((spectator) => {
      const result = spectator.last('CROSS_PVP_RESULT');
      return result ? (result.life > 0 ? result.toplayername : result.playername) : [];
    });
  const back: string[] = [];
  // Looks every 5 seconds from minute 22 until the royale leaves state 3. Losers are compared with
  // the names of each new battle before it is watched, so `back` collects those who returned after
  // a defeat.
  for (goTo(22); royale(ann).state === 3; pass(5000)) {
    ann.send('ROYALE_WATCHING_INFO');
    for (const { roomid, url, servicename, rivalname } of ann.last('ROYALE_WATCHING_INFO')!.wat) {
      if (watched.has(roomid)) continue;
      back.push(...losers().filter((name) => name === servicename || name === rivalname));
      watched.set(roomid, new TestSocket(world, url));
      watched.get(roomid)!.send('CROSS_WATCH_FIGHT_ENTER', { roomid });
    }
  }
  // At least six losers must have been seen, or an empty `back` would prove nothing.
  expect(losers().length).toBeGreaterThan(5);
  expect(back).toEqual([]);
  expect(losers()).not.toContain(royale(ann).lastwinplayername);
});

it('denies the title to a player who enters a royale late and has only a few wins', async () => {
  const { ann, royale, goTo, match, world, uid, pass } = await tournament();
  goTo(1);
  ann.send('ROYALE_SIGN');
  goTo(14);
  const socket = enter(world, (await match('type=0&state=0&groupid=0&robot=1')).data, uid);
  pass(500);
  // Ann's other battle holds her until minute 58 of the hour. She then gets four quick wins, and a
  // minute later the royale closes without giving her first place.
  goTo(58);
  socket.send('CROSS_PVP_GIVE_UP');
  const [{ uid: rival }] = world.game.realm.residents();
  const outcome = { fighttype: 4, won: true, rival: { uid: rival, dice: [] }, standings: [] };
  for (let wins = 0; wins < 4; wins++) world.game.finish(uid, outcome as never);
  expect(royale(ann)).toMatchObject({ gameover: 0, winnum: 4 });
  goTo(59);
  expect(royale(ann)).toMatchObject({ gameover: 1 });
  expect(royale(ann).lastranking).toBeGreaterThan(1);
});

it('keeps royale sign-ups through a small clock correction, and ignores battles of the last royale', async () => {
  const { ann, ben, royale, match, world, uid, clock, goTo } = await tournament();
  const editions = () => {
    ann.send('HALLFAME_PREVIOUS_INFO', { type: 4 });
    return ann.last('HALLFAME_PREVIOUS_INFO')!.halloffamelist.length;
  };
  goTo(0);
  for (const socket of [ann, ben]) socket.send('ROYALE_SIGN');
  const before = editions();
  // The battle began two minutes before the full hour, in the last royale. Its loss must not put
  // Ann out of the one she has just signed up for.
  const outcome = { fighttype: 4, began: clock.now - 2 * minute, won: false, standings: [] };
  world.game.finish(uid, outcome as never);
  // Five seconds back crosses the full hour again. The sign-up has to survive that, and the
  // finished royale must not be entered in the hall of fame twice.
  clock.now -= 5000;
  expect(royale(ann)).toMatchObject({ state: 1, issignup: 1, gameover: 0 });
  clock.now += 16 * minute;
  expect((await match('type=4&state=0&groupid=0')).info).toBe('');
  expect(editions()).toBe(before);
  // Five hours is no small correction: the sign-up is dropped and the fee of 20 diamonds comes
  // back by mail.
  clock.now -= 5 * hour;
  expect(royale(ann)).toMatchObject({ issignup: 0 });
  ann.send('MAIL_HOME');
  expect(ann.last('MAIL_HOME')!.maillist[0].articlelist).toMatchObject([{ id: 1000002, num: 20 }]);
});

it('brings a beaten resident back to a royale without fresh opponents, but never one in a battle', async () => {
  const { world, players, uid } = await tournament();
  const { realm } = world.game;
  const { game } = tournamentOf(realm);
  // Every resident is marked as beaten, so a search can succeed only by bringing one of them back.
  const beaten = Object.fromEntries(realm.residents().map((one) => [one.uid, minute]));
  Object.assign(game, { beaten });
  expect((await players[0].match('type=4&state=0&groupid=0&robot=1')).data.state).toBe(1);
  // Ben's resident is chosen while Ann's battle is still running, and so has to differ from the
  // one she is fighting.
  const next = residentFor(realm, game, realm.player(players[1].uid)!)!;
  const rival = beatRival(world.battles.of(uid) as Table, uid);
  expect(next.uid).not.toBe(rival);
  expect(tournamentOf(realm).game.beaten).toEqual(beaten);
});

it('keeps the last unbeaten resident of a royale for a final, so that nobody who has lost gets the title', async () => {
  const { world, uid } = await tournament();
  const { realm } = world.game;
  const { game } = tournamentOf(realm);
  const [best, ...others] = realm.residents();
  game.beaten = Object.fromEntries(others.map((one) => [one.uid, minute]));
  // With no wins Ann must not meet the last unbeaten resident, though nobody else is fresh. With
  // five wins her next battle is a final, and then she does.
  const meetsBest = [0, 5].map((wins) => {
    game.entrants[uid].wins = wins;
    return residentFor(realm, game, realm.player(uid)!) === best;
  });
  expect(meetsBest).toEqual([false, true]);
});

it('lets unbeaten players play on after a royale has its first champion, and become champions too', async () => {
  const { ann, ben, world, royale, clock, players } = await tournament();
  const residents = world.game.realm.residents();
  // Each outcome takes another resident from the end of the list, so the ten wins are over ten
  // different rivals and both players stand one win before the title.
  const outcome = () => ({ fighttype: 4, won: true, rival: { uid: residents.pop()!.uid, dice: [] }, standings: [] });
  for (const { uid } of players) for (let won = 0; won < 5; won++) world.game.finish(uid, outcome() as never);
  const finals: Table[] = [];
  for (const { match, uid } of players) {
    expect((await match('type=4&state=0&groupid=0&robot=1')).data.state).toBe(1);
    finals.push(world.battles.of(uid) as Table);
  }
  // The finals end one after the other. When Ann has won hers the royale is over for her, while
  // Ben still sees it running with his five wins; after his own win he gets first place too.
  const finalists = players.map(({ uid }, index) => {
    clock.now += minute;
    const rival = beatRival(finals[index], uid);
    expect(royale([ann, ben][index])).toMatchObject({ state: 4, gameover: 2, lastranking: 1 });
    if (index === 0) expect(royale(ben)).toMatchObject({ state: 3, gameover: 0, winnum: 5 });
    return rival;
  });
  expect(new Set(finalists).size).toBe(2);
  expect([ann, ben].map((socket) => [royale(socket).lastwinplayername, prizesOf(socket)])).toEqual([
    ['ann', 1],
    ['ben', 1],
  ]);
  // Both names share one entry. They are sorted because their order is not part of the test.
  expect(
    championOf(ann, 4)
      .user.map(({ name }) => name)
      .sort(),
  ).toEqual(['ann', 'ben']);
});

it.each([
  [30, 3],
  [45, 2],
  [55, 1],
])('brings a level 2 world boss that fell after %i minutes back at level %i', async (minutes, level) => {
  const { ann, world, uid, clock } = await rivals();
  const strike = (score: number) => world.game.finish(uid, { fighttype: 102, won: true, score, standings: [] } as never);
  clock.now += untilNext(day, clock.now) + hour;
  strike(10_000_000);
  clock.now += day;
  // This small blow opens the fight an hour after midnight, and the fatal one follows exactly
  // `minutes` later. The boss is at level 2 by now because the first one was defeated.
  strike(1);
  clock.now += minutes * minute;
  strike(10_000_000);
  clock.now += day;
  ann.send('WORLD_BOSS_INFO');
  expect(ann.last('WORLD_BOSS_INFO')!.bosscont!.level).toBe(level);
});

it('lets newcomers enter no event mode and buy no ticket', async () => {
  const { match, socket } = await newcomer(testWorld().world, 'ann');
  for (const type of Object.keys(eventModes)) expect((await match(`type=${type}&state=0&groupid=0`)).info).toBe('等级不足');
  for (const command of ['ACTIVE_ARENA_BUY', 'ACTIVE_MIRROR_BUY', 'ACTIVITY_BANFIGHT_BUYTICKET'] as const) {
    socket.send(command);
    expect(socket.last(command)!.info).toBe('等级不足');
  }
});

it('lets both players of a ban battle ban and pick dice before they fight', async () => {
  const { world, pass } = testWorld({ dev: true });
  const players = [await player(world, 'ann'), await player(world, 'ben')];
  const search = 'type=7&state=0';
  for (const name of ['ann', 'ben']) await fetchJson(world, `/dev/give?account=${name}&items=dice`);
  const intlist = DataBase.getTableByName('dice')
    .slice(0, 15)
    .map(({ id }) => id);
  for (const { socket, match } of players) {
    socket.send('ACTIVITY_BANFIGHT_CHIOCEDICE', { intlist });
    expect(await match(search)).toMatchObject({ status: 1 });
    socket.send('ACTIVITY_BANFIGHT_BUYTICKET', {});
  }
  await players[0].match(search);
  const { data } = await players[1].match(search);
  const sockets = players.map(({ uid }) => {
    // Each player needs a ticket of their own, so the last part of the shared address is replaced
    // before connecting.
    const socket = new TestSocket(world, data.socketurl.replace(/[^/]*$/, world.game.ticket(uid)));
    socket.send('CROSS_BAN_FIGHT_INFO', { id: data.id, serveruid: uid });
    return socket;
  });
  const turnOf = () => sockets.findIndex((socket) => socket.last('CROSS_BAN_FIGHT_INFO')!.firstcheck === 1);
  const first = turnOf();
  // The player who is not to move tries first and is refused. The same ban by the other one is
  // accepted and shows up on the opponent's screen.
  sockets[1 - first].send('CROSS_BAN_DICE', { id: 1001 });
  expect(sockets[1 - first].last('CROSS_BAN_DICE')).toMatchObject({ status: 1 });
  sockets[first].send('CROSS_BAN_DICE', { id: 1001 });
  expect(sockets[1 - first].last('CROSS_BAN_FIGHT_INFO')).toMatchObject({ state: 2, todeldices: [1001] });
  // For the rest the players let their time run out, and the server chooses for them.
  pass(150_000);
  expect(sockets[0].last('CROSS_BAN_FIGHT_INFO')!.state).toBe(6);
  sockets[0].send('CROSS_PVP_ENTER', { id: data.id, serveruid: players[0].uid });
  const snapshot = sockets[0].last('CROSS_PVP_ENTER')!;
  // The banned die must be missing from both line-ups, including the dice that the server picked
  // for the players.
  expect([...snapshot.dices, ...snapshot.todices].map(({ id }) => id)).not.toContain(1001);
  expect(snapshot.dices).toHaveLength(5);
});
