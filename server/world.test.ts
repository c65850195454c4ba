/*
 * Plays the whole server in memory through the world that testWorld makes: logs players in, sends
 * web requests and socket frames, and checks the replies. Time moves only when a test calls pass,
 * so waits of seconds or half an hour cost nothing and the outcomes repeat. Most battle tests
 * start from duel, which brings two accounts through log-in, matchmaking and entering; the others
 * build their own world, so no state passes from one test to the next. An account's own socket and
 * its battle socket are separate, and a test must pick the one that the command belongs to.
 */
import { describe, expect, it } from 'vitest';
import { askedAtStart } from '../src/protocol';
import { rules } from './battle/rules';
import { seeded } from './random';
import { enter, fetchJson, logInAs, TestSocket, testWorld } from './testing';
import { inLanguage } from './translation';

/**
 * Query of an ordinary search. With state=0 a player searches, and repeating the same request asks
 * how the search stands; state=1 cancels it. Room tests append roomtype and roomid.
 */
const ranked = 'type=0&state=0&groupid=0';

/** Two players who meet in ranked matchmaking, their battle just begun. */
async function duel() {
  const test = testWorld();
  const { world, pass } = test;
  const ann = await logInAs(world, 'ann');
  const ben = await logInAs(world, 'ben');
  // Ann's first request only starts her search. Ben's then finds her, and Ann has to ask once more
  // to learn of the battle, so the order inside the object below matters: Ben's request is
  // evaluated first.
  await ann.match(ranked);
  const found = { ben: await ben.match(ranked), ann: await ann.match(ranked) };
  // Each player enters with the data of their own reply, since the ticket in it belongs to one
  // account.
  const sockets = { ann: enter(world, found.ann.data, ann.uid), ben: enter(world, found.ben.data, ben.uid) };
  pass(500);
  for (const socket of Object.values(sockets)) socket.send('CROSS_PVP_START');
  pass(500);
  return { ...test, ann, ben, found, sockets };
}

describe('accounts', () => {
  it('opens an account with its first log-in and lets nobody else in', async () => {
    const { world } = testWorld();
    const { token, record } = await logInAs(world, 'ann');
    expect(record).toMatchObject({ status: 0, playername: 'ann', level: 1, gold: 1000 });
    expect(await fetchJson(world, '/Index/qorToken?account=ann&password=wrong')).toMatchObject({ status: 1 });
    // None of these may count as a log-in: an empty token, invented ones, and the real one with a
    // character added or its last one changed.
    for (const forged of ['', 'x', `${token}0`, token.replace(/.$/, 'x'), '10001.', '10001']) {
      expect(await fetchJson(world, `/Game/getServers?token=${forged}`)).toMatchObject({ status: 1 });
    }
    // An account's ticket opens no battle and no match of another account.
    const other = await logInAs(world, 'ben');
    expect(await fetchJson(world, `${record.httpurl.slice(11)}?serveruid=${other.uid}&${ranked}`)).toMatchObject({ status: 1 });
    // The state is read right after connecting, so an unknown ticket has to close the socket at
    // once, without any time passing.
    expect(new TestSocket(world, 'ws://test/battle/10001-0000').closed).toBe(true);
  });

  it('answers the reports of a phone, which loads them as scripts', async () => {
    const { world } = testWorld();
    // No handler has this name, so the request falls through to the one that ignores reports.
    // Without a callback parameter the reply is an empty script instead of JSON.
    const report = await world.request({ url: '/Api/watchVideo?channel=phone&type=5', host: 'test' });
    expect(report).toMatchObject({ type: expect.stringContaining('javascript'), body: '' });
  });

  it('ends the earlier session when an account logs in again', async () => {
    const { world } = testWorld();
    const first = await logInAs(world, 'ann');
    const second = await logInAs(world, 'ann');
    expect(first.socket.last('MESSAGE_PUSH')).toMatchObject({ status: 1 });
    // Both sockets send the same command, but only the newer session may get an answer; the counts
    // show this better than the last reply would.
    first.socket.send('DICE_LIST');
    second.socket.send('DICE_LIST');
    expect([first.socket.all('DICE_LIST').length, second.socket.all('DICE_LIST').length]).toEqual([0, 1]);
  });

  it('speaks the language that the player reads', async () => {
    const { world } = testWorld();
    const { socket, token } = await logInAs(world, 'ann');
    // Asks for one text at the top of a reply and one nested in a list, so that both depths of the
    // translation are covered.
    const texts = () => {
      socket.send('ACTIVATION_CODE', { str: 'nothing' });
      socket.send('DICE_LIST');
      return [socket.last('ACTIVATION_CODE')?.info, socket.last('DICE_LIST')?.groupdice[0].groupname];
    };
    expect(texts()).toEqual(['兑换码不存在', '阵容1']);
    socket.send('USER_LOGIN', { token, language: 2 });
    expect(texts()).toEqual(['兌換碼不存在', '陣容1']);
    socket.send('USER_LOGIN', { token, language: 3 });
    expect(texts()).toEqual(['We do not know that code', 'Line-up 1']);
    // The request names no language. The order handler takes the one stored for the account, here
    // 3 from the log-in just above. The missing numbers are read as 0, and nothing is sold.
    expect(await fetchJson(world, `/order?token=${token}`)).toMatchObject({ status: 1, message: 'That order is not valid' });
    // The server's own text also serves as a key: even for language 1 the wording that players see
    // can differ from it.
    expect([1, 2].map((language) => inLanguage('作答时间已到', language))).toEqual(['你的作答时间已到！', '你的作答時間已到！']);
  });

  it('answers the whole log-in chain and commands that no feature knows', async () => {
    const { world } = testWorld();
    const { socket } = await logInAs(world, 'ann');
    for (const command of [...askedAtStart, 'RELINK_FIGHT_GAME'] as const) {
      socket.send(command);
      expect(socket.last(command)).toMatchObject({ status: 0 });
    }
    expect(socket.last('DICE_LIST')!.dicelist.length).toBeGreaterThanOrEqual(5);
    // An id of -1 says that there is no battle to return to.
    expect(socket.last('RELINK_FIGHT_GAME')!.id).toBe(-1);
  });
});

describe('matchmaking', () => {
  it('pairs two searching players, and gives a lone one a bot within ten seconds', async () => {
    const { found, world, pass } = await duel();
    expect(found.ann.data).toMatchObject({ state: 1, robot: 0, id: found.ben.data.id });
    const cem = await logInAs(world, 'cem');
    let reply = await cem.match(ranked);
    // Ann and Ben are already in a battle, so nobody is left for Cem. He asks again after each
    // second, as a client does, because a search that goes unasked for a while lapses; the loop
    // ends at the first found battle or after ten seconds.
    for (let second = 0; reply.data.state !== 1 && second < 10; second++) {
      pass(1000);
      reply = await cem.match(ranked);
    }
    expect(reply.data).toMatchObject({ state: 1, robot: 1 });
  });

  it('waits for other players again when an abandoned search is resumed', async () => {
    const { world, pass } = testWorld();
    const ann = await logInAs(world, 'ann');
    await ann.match(ranked);
    // A minute is far longer than the wait for a bot. State 0 afterwards shows that the silent
    // time does not count towards that wait.
    pass(60_000);
    expect((await ann.match(ranked)).data.state).toBe(0);
  });

  // Each row holds the query that the host adds and a function that makes the guest's from the
  // room code. A plain search has no code, so its function returns nothing.
  it.each([
    ['a search', '', () => ''],
    ['a room', '&roomtype=1', (code: number) => `&roomtype=1&roomid=${code}`],
  ])('dissolves a found battle when a player cancels %s just after being seated', async (_, asHost, asGuest) => {
    const { world, pass } = testWorld();
    const [ann, ben] = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
    const waiting = await ann.match(ranked + asHost);
    const found = await ben.match(ranked + asGuest(waiting.data.roomid));
    const seat = enter(world, found.data, ben.uid);
    // Ben has already taken his seat, while Ann has not asked again and does not know of the
    // battle. Her cancelling must free both players and tell Ben.
    await ann.match(`type=0&state=1${asHost}`);
    expect([world.battles.of(ann.uid), world.battles.of(ben.uid)]).toEqual([undefined, undefined]);
    expect(seat.last('MESSAGE_PUSH')?.status).toBe(1);
    // Two minutes later there must still be no record, so the dissolved battle was not played on
    // and counted as a loss.
    pass(120_000);
    ann.socket.send('FIGHT_RECORD');
    expect(ann.socket.last('FIGHT_RECORD')?.fithginfo).toEqual([]);
  });

  it('does not let players cancel a battle that they have entered', async () => {
    const { world, ann } = await duel();
    await ann.match('type=0&state=1');
    expect(world.battles.of(ann.uid)).toBeDefined();
  });

  it('lets friends meet with a room code, and refuses wrong and used codes', async () => {
    const { world } = testWorld();
    const [ann, ben] = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
    const { data } = await ann.match(`${ranked}&roomtype=1`);
    expect(data.state).toBe(0);
    expect(data.roomid).toBeGreaterThanOrEqual(100_000);
    // With roomtype=2 a code is only looked up: the reply gives the room's type, and the room
    // stays open for the joining below.
    expect((await ben.match(`roomid=${data.roomid}&roomtype=2`)).data.type).toBe(0);
    expect(await ben.match(`${ranked}&roomtype=1&roomid=99`)).toMatchObject({ status: 1 });
    const joined = await ben.match(`${ranked}&roomtype=1&roomid=${data.roomid}`);
    const owner = await ann.match(`${ranked}&roomtype=1`);
    expect(joined.data).toMatchObject({ state: 1, roomid: data.roomid });
    expect(owner.data.id).toBe(joined.data.id);
    expect(await ben.match(`roomid=${data.roomid}&roomtype=2`)).toMatchObject({ status: 1 });
  });

  it('ignores the search of a closed page, but keeps the room of a host who left to send its code', async () => {
    const { world, pass } = testWorld();
    const [ann, ben] = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
    await ann.match(ranked);
    // Ann has not asked for 2.5 seconds, so her search counts as abandoned and Ben is not paired
    // with her.
    pass(2500);
    expect((await ben.match(ranked)).data.state).toBe(0);
    const host = () => ann.match(`${ranked}&roomtype=1`);
    const { roomid } = (await host()).data;
    const check = async () => (await ben.match(`roomid=${roomid}&roomtype=2`)).status;
    pass(60_000);
    expect(await check()).toBe(0);
    // A log-in with reconnect set continues the session and keeps the room. The plain log-in
    // further down starts afresh, after which the code is refused.
    ann.socket.send('USER_LOGIN', { token: ann.token, reconnect: 1 });
    expect((await host()).data.roomid).toBe(roomid);
    ann.socket.send('USER_LOGIN', { token: ann.token });
    expect(await check()).toBe(1);
  });
});

describe('a battle', () => {
  it('relays every move to both players, and refuses what the rules forbid', async () => {
    const { sockets } = await duel();
    const { ann, ben } = sockets;
    // A from of -1 puts a new dice on the board, and to is its slot. The reply's sp is what
    // remains of the starting amount after the first price. Each player gets a copy of the move,
    // with flag 0 for their own and 1 for the opponent's.
    ann.send('CROSS_PVP_SYN_DICE', { type: 0, from: -1, to: 3, diceid: 1001 });
    expect(ann.last('CROSS_PVP_SYN_DICE')).toMatchObject({
      status: 0,
      flag: 0,
      to: 3,
      sp: rules.startSp - rules.firstPrice,
      level: 1,
    });
    expect(ben.last('CROSS_PVP_SYN_DICE')).toMatchObject({ status: 0, flag: 1, to: 3, diceid: 1001 });
    const forbidden = [
      { type: 0, from: -1, to: 4, diceid: 1305 },
      { type: 1, from: 3, to: 3, diceid: 1001 },
      { type: 1, from: 3, to: 9, diceid: 1001 },
      { type: 6, from: 3, to: -5, diceid: 1001 },
    ];
    for (const move of forbidden) {
      ann.send('CROSS_PVP_SYN_DICE', move);
      expect(ann.last('CROSS_PVP_SYN_DICE')).toMatchObject({ status: 1 });
    }
    // The single frame is the valid move above: refused moves reach nobody but their sender.
    expect(ben.all('CROSS_PVP_SYN_DICE')).toHaveLength(1);
  });

  it('lets a disconnected player return while the opponent plays on', async () => {
    const { world, pass, clock, ann, found, sockets } = await duel();
    for (const socket of [sockets.ann, sockets.ben]) {
      for (const to of [6, 7, 8]) socket.send('CROSS_PVP_SYN_DICE', { type: 0, from: -1, to, diceid: 1001 });
    }
    sockets.ann.drop();
    const heardBefore = sockets.ben.all('CROSS_PVP_SYN_FIGHT').length;
    const droppedAt = clock.now;
    pass(15_000);
    const heard = sockets.ben.all('CROSS_PVP_SYN_FIGHT').length - heardBefore;
    // One frame belongs to each rules.step of the time gone by, so the exact count shows that the
    // battle neither paused nor skipped while Ann was away.
    expect(heard).toBe((clock.now - droppedAt) / rules.step);

    // The last argument marks a return from a broken connection, answered with offline 0. Entering
    // without it, as after the restart below, gives offline 1.
    const back = enter(world, found.ann.data, ann.uid, 1);
    const snapshot = back.last('CROSS_PVP_ENTER')!;
    expect(snapshot).toMatchObject({ status: 0, offline: 0 });
    expect(snapshot.fightdice[7]).toMatchObject({ diceid: 1001, level: 1 });
    expect(snapshot.fightmuzzle.map((muzzle) => muzzle.fightdiceid)).toEqual([6, 7, 8]);
    back.send('CROSS_PVP_START');
    pass(1000);
    expect(back.all('CROSS_PVP_SYN_FIGHT').length).toBeGreaterThanOrEqual(3);

    // After a restart of the whole client the log-in leads back, and the opening is skipped.
    const again = await logInAs(world, 'ann');
    again.socket.send('RELINK_FIGHT_GAME');
    const rejoin = again.socket.last('RELINK_FIGHT_GAME')!;
    expect(rejoin.id).toBe(found.ann.data.id);
    expect(enter(world, rejoin, ann.uid).last('CROSS_PVP_ENTER')).toMatchObject({ offline: 1 });
  });

  it('keeps the latest missed result until the player has received it', async () => {
    const { world, pass, ann, ben, found, sockets } = await duel();
    const awaited = () => {
      ann.socket.send('RELINK_FIGHT_GAME');
      return ann.socket.last('RELINK_FIGHT_GAME')!;
    };
    // The order matters: the socket is dead before the rival gives up, so the result is sent but
    // not received, and only then does the connection drop. The half hour shows that the result is
    // kept long after the battle.
    const miss = (own: TestSocket, rival: TestSocket) => {
      own.isDead = true;
      rival.send('CROSS_PVP_GIVE_UP');
      own.drop();
      pass(1_800_000);
    };
    miss(sockets.ann, sockets.ben);
    expect(awaited()).toMatchObject({ id: found.ann.data.id, type: 0 });

    await ann.match(ranked);
    const { data } = await ben.match(ranked);
    const [own, rival] = [ann, ben].map(({ uid }) => enter(world, data, uid));
    pass(500);
    miss(own, rival);
    // The second missed result replaces the first; they do not queue up.
    expect(awaited().id).toBe(data.id);
    // Entering and dropping at once does not use up the result, which the next connection still
    // gets, exactly once.
    enter(world, awaited(), ann.uid).drop();
    const back = enter(world, awaited(), ann.uid, 1);
    expect(back.all('CROSS_PVP_RESULT')).toHaveLength(1);
    // The player locks the phone, which only breaks the connection: the result counts as seen.
    back.drop();
    expect(awaited().id).toBe(-1);
  });

  it('gives both players a result when one surrenders, but trophies only to the winner', async () => {
    const { ann, ben, sockets } = await duel();
    sockets.ann.send('CROSS_PVP_GIVE_UP');
    // Both results describe the same end from the receiver's side: life is their own and tolife
    // the opponent's, so the two values are swapped for the winner.
    expect(sockets.ann.last('CROSS_PVP_RESULT')).toMatchObject({ life: 0, tolife: 3, tosurrender: 0 });
    const won = sockets.ben.last('CROSS_PVP_RESULT')!;
    expect(won).toMatchObject({ life: 3, tolife: 0, tosurrender: 1, allwinnum: 1 });
    expect(won.award[0]).toMatchObject({ id: 1000005 });
    ben.socket.send('FIGHT_RECORD');
    expect(ben.socket.last('FIGHT_RECORD')!.fithginfo).toMatchObject([{ fightwin: 1, ranknum: won.award[0].num }]);
    ben.socket.send('USER_CHEST_LIST');
    expect(ben.socket.last('USER_CHEST_LIST')!.articlelist.filter((slot) => slot.articleid > 0)).toHaveLength(1);
    expect(ann.socket.all('USER_INFO_SYN').some(({ intlist }) => intlist.some(({ key }) => key === 'diamond'))).toBe(false);
  });
});

it('survives ten thousand random, late, repeated and broken frames at both sockets', async () => {
  const { world, pass, ann, sockets } = await duel();
  // A fixed seed gives the same frames on each run, so a failure can be repeated.
  const random = seeded(7);
  const ids = [1001, 1007, 1029, 1059, 1060, 2001, 2002, 2003, 2004, 2005, 2009 + 1, 2014, 5002, 5004, 5013, 65535];
  const bytes = () => {
    const id = ids[Math.floor(random() * ids.length)];
    // The id comes first, low byte before high: 1001 becomes 233 and 3, as 3 * 256 + 233 = 1001.
    // Fractions are cut off, so 0 to 39 random bytes follow, each from 0 to 255.
    return Uint8Array.from([id & 255, id >> 8, ...Array.from({ length: random() * 40 }, () => random() * 256)]);
  };
  let last = bytes();
  for (let frame = 0; frame < 10_000; frame++) {
    // About one frame in five repeats the previous one unchanged.
    if (random() < 0.8) last = bytes();
    (random() < 0.5 ? ann.socket : sockets.ann).sendBytes(last);
    // Time moves 50 ms per ten frames, 50 seconds in all, so frames arrive at about 200 a second
    // over both sockets.
    if (frame % 10 === 0) pass(50);
  }
  const back = await logInAs(world, 'ann');
  expect(back.record).toMatchObject({ status: 0, playername: 'ann' });
  for (const value of [back.record.gold, back.record.diamond, back.record.level]) expect(value).toBeGreaterThanOrEqual(0);
  // Nobody defended the other player's path, so the battle has run to its end.
  expect(sockets.ben.last('CROSS_PVP_RESULT')).toMatchObject({ fighttype: 0 });
});
