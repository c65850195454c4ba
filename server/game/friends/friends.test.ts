/*
 * Plays scenarios with four players on a test server, from friendships, invitations and
 * matchmaking to unions, dice swaps and mail. Each test builds a fresh world through `company`, so
 * no state passes between tests. Commands travel through the players' sockets, and the tests check
 * the replies and pushes as a client would receive them; `self` gives direct access to a player's
 * stored state for setting up cases. Time is moved by hand, with `pass` or through `clock.now`,
 * and many steps depend on that order.
 */
import { describe, expect, it } from 'vitest';
import { type CommandName, commands, everybody, HeartAction, Office, RED_DOTS, type RequestFields } from '../../../src/protocol';
import { DataBase, parseRewards } from '../../../src/tables';
import type { Table } from '../../battle/table';
import { enter, logInAs, quickPlayer, reachLevel, testWorld } from '../../testing';
import { day, hour } from '../clock';
import { collectionOf, gainDice } from '../dice/collection';
import { sendMail } from '../mail';
import { amountOf, grant, ownedOf } from '../player/items';
import { addMember, contribute, createUnion, unionById } from '../union/registry';
import { exchangeCoin, ownedDie } from '../union/swaps';
import { befriend } from './friends';

/** Four players on one server. `ask` returns the reply to a command, `refusal` only why it failed. */
async function company() {
  const { world, clock, pass } = testWorld();
  const { realm } = world.game;
  const join = async (name: string) => {
    const one = await logInAs(world, name);
    reachLevel(realm.player(one.uid)!, 5);
    // Reads the last reply right after sending, so it relies on the server answering within
    // `send`.
    const ask = <C extends CommandName>(command: C, fields?: RequestFields<C>) => {
      one.socket.send(command, ...([fields] as never));
      return one.socket.last(command)!;
    };
    const refusal = <C extends CommandName>(command: C, fields?: RequestFields<C>) =>
      (ask(command, fields) as { info: string }).info;
    // Searches every tip received so far. It tells whether the dot was ever lit, not whether it
    // still is.
    const hasDot = (dot: number) => one.socket.all('NEW_TIP').some(({ reds }) => reds.some(({ id, type }) => id === dot && type));
    return { ...one, ask, refusal, hasDot, self: realm.player(one.uid)! };
  };
  const [ann, ben, cem, dan] = await Promise.all(['ann', 'ben', 'cem', 'dan'].map(join));
  /** Ann leads, Ben and Cem are members, Dan stays outside. */
  const unite = () => {
    // Builds the union directly in the registry instead of through commands. Only tests that call
    // `unite` have one.
    const union = createUnion(realm, ann.self, { name: 'Six', iconid: 1001, joinstatus: 0, needtrophy: 0 });
    for (const { self } of [ben, cem]) addMember(union, realm, self);
    return union;
  };
  return { world, realm, clock, pass, ann, ben, cem, dan, unite };
}

describe('friends', () => {
  it('receive a request at once, unless they refuse requests or have blocked the sender', async () => {
    const { ann, ben, cem, dan, pass } = await company();
    pass(2000);
    cem.ask('FRIEND_APPLY_SHIELD');
    // One request names Cem, who refuses requests, Ann herself, and Ben. Targets that cannot be
    // asked are left out of the answer and do not stop the others.
    expect(ann.ask('FRIEND_APPLY', { longlist: [cem.uid, ann.uid, ben.uid] }).uid).toEqual([ben.uid]);
    // With a single target the reason for the failure reaches the sender.
    expect(ann.refusal('FRIEND_APPLY', { longlist: [cem.uid] })).toBe('对方拒绝添加好友');
    pass(1200);
    expect(ben.hasDot(RED_DOTS.FRIENDS_APPLY_TIP)).toBe(true);
    // Ann has never applied to Dan, so there is nothing for him to agree to.
    expect(dan.refusal('FRIEND_AGREE', { lid: ann.uid })).toBe('申请已失效');
    // Ben agrees before he blocks Ann, so this also shows that blocking ends an existing
    // friendship: the chat below is refused. The two refused applications differ in text,
    // depending on who did the blocking.
    ben.ask('FRIEND_AGREE', { lid: ann.uid });
    ben.ask('FRIEND_BLACK', { lid: ann.uid });
    expect(ann.refusal('FRIEND_APPLY', { longlist: [ben.uid] })).toBe('对方拒绝添加好友');
    expect(ben.refusal('FRIEND_APPLY', { longlist: [ann.uid] })).toBe('对方在你的黑名单中');
    expect(ann.refusal('FRIEND_CHAT_SEND', { touid: ben.uid, content: 'hi' })).toBe('对方不是你的好友');
  });

  it('give each other one heart a day, and can send only emotes and line-ups they own', async () => {
    const { ann, ben } = await company();
    befriend(ann.self, ben.self);
    // Each row is who acts, the type (1 collects, 2 gives) and the friend. The rows run in order
    // and build on each other: nothing to collect yet, a gift, a second gift on the same day, the
    // collection, and a second collection. Only the gift and the first collection succeed, with
    // status 0.
    const hearts = [
      [ben, 1, ann],
      [ann, 2, ben],
      [ann, 2, ben],
      [ben, 1, ann],
      [ben, 1, ann],
    ] as const;
    expect(hearts.map(([one, type, { uid }]) => one.ask('FRIEND_KEY_GET', { type, lid: uid }).status)).toEqual([1, 0, 1, 0, 1]);
    const { useexpressions } = ann.ask('FRIEND_CHAT_LIST', { lid: ben.uid });
    // An emote from the table that Ann does not own, to show that an id being real is not enough.
    const sold = DataBase.getChatWordsByType(0).find(({ id }) => !ownedOf(ann.self, 'emotes').includes(id))!;
    // `img` carries the emote's id for type 1 and the line-up's index for type 3.
    const say = (type: number, img: number) => ann.refusal('FRIEND_CHAT_SEND', { touid: ben.uid, type, img });
    expect([say(1, useexpressions[0]), say(1, sold.id), say(3, 0), say(3, 6)]).toEqual([
      '',
      '尚未拥有该表情',
      '',
      '阵容尚未解锁',
    ]);
  });

  it('are suggested only while they still come', async () => {
    const { cem, dan, clock } = await company();
    // Cem has to be offline, since the test is about how long he has stayed away.
    cem.socket.drop();
    const suggestsCem = () => dan.ask('FRIEND_RECOMMEND_LIST').addbuddylist.some(({ serveruid }) => serveruid === cem.uid);
    const before = suggestsCem();
    clock.now += 8 * day;
    expect([before, suggestsCem()]).toEqual([true, false]);
  });

  it('can send more hearts than a player may collect in a day, and the red dot goes out at the limit', async () => {
    const { world, ann, pass } = await company();
    // 41 gifts are one more than can be collected in a day, so one heart is left over at the end.
    for (let count = 0; count < 41; count++) {
      const { self, socket } = quickPlayer(world, `friend${count}`);
      befriend(ann.self, self);
      socket.send('FRIEND_KEY_GET', { type: HeartAction.give, lid: ann.uid });
    }
    // Lets time pass so that changed dots are sent, then takes the newest state of this dot.
    // `hasDot` would not do here, because it would still find the earlier lit one.
    const isLit = () => {
      pass(1200);
      const reds = ann.socket.all('NEW_TIP').flatMap((tip) => tip.reds);
      return reds.findLast(({ id }) => id === RED_DOTS.FRIENDS_LOVE_TIP)?.type;
    };
    expect(isLit()).toBe(1);
    ann.ask('FRIEND_KEY_GET', { type: everybody });
    // The leftover heart must not keep the dot lit, as Ann cannot collect it today.
    expect([ann.ask('FRIEND_LIST').box?.getnum, isLit()]).toEqual([40, 0]);
  });

  it('have one open invitation at a time, which only they can answer, and are free again when it fails', async () => {
    const { ann, ben, cem } = await company();
    for (const { self } of [ann, cem]) befriend(self, ben.self);
    ann.ask('FRIEND_INVITE_MATCH', { lid1: ben.uid });
    const lid2 = ben.socket.last('FRIEND_INVITE_PUSH')!.id;
    expect(cem.refusal('FRIEND_INVITE_MATCH', { lid1: ben.uid })).toBe('对方正忙，请稍后再试');
    // Invitations are looked up by the player they were sent to, so knowing the id does not help
    // Cem.
    expect(cem.refusal('FRIEND_INVITE_REPLY', { lid2 })).toBe('邀请已失效');
    // Losing the sender's connection withdraws the invitation: Ben is told with type 1, and the id
    // is dead from then on.
    ann.socket.drop();
    expect(ben.socket.last('FRIEND_INVITE_PUSH')).toMatchObject({ type: 1, uid: ann.uid });
    expect(ben.refusal('FRIEND_INVITE_REPLY', { lid2 })).toBe('邀请已失效');

    // Succeeds only because Ben is free again after the withdrawal.
    expect(cem.refusal('FRIEND_INVITE_MATCH', { lid1: ben.uid, type: 1 })).toBe('');
    // Cem's co-op attempts must run out after he has sent the invitation. `invite` checks the
    // sender's ability to fight as well, and would otherwise refuse at once.
    cem.self.record.coordinationtime = 0;
    const { id } = ben.socket.last('FRIEND_INVITE_PUSH')!;
    // The failed acceptance also declines the invitation. So Cem receives one refusal, and a
    // second answer finds nothing.
    expect(ben.refusal('FRIEND_INVITE_REPLY', { lid2: id })).toBe('协同模式次数不足');
    expect(cem.socket.all('FRIEND_INVITE_REFUSE_PUSH')).toHaveLength(1);
    expect(ben.refusal('FRIEND_INVITE_REPLY', { lid2: id })).toBe('邀请已失效');
  });

  it('can still answer an invitation after a reconnection; restarting or staying away declines it', async () => {
    const { ann, ben, pass } = await company();
    befriend(ann.self, ben.self);
    // With `reconnect` 1 the client resumes its session; with 0 it has been started anew.
    const logIn = (reconnect: number) => ben.socket.send('USER_LOGIN', { token: ben.token, reconnect });
    // Sends a fresh invitation, cuts Ben's connection for a second, runs `leave`, and reports
    // whether Ann has received one more refusal. No invitation may be open beforehand, so the
    // steps between the calls clear the previous one.
    const isDeclinedAfter = (leave: () => void) => {
      const declined = () => ann.socket.all('FRIEND_INVITE_REFUSE_PUSH').length;
      const before = declined();
      ann.ask('FRIEND_INVITE_MATCH', { lid1: ben.uid });
      ben.socket.drop();
      pass(1000);
      leave();
      return declined() > before;
    };
    // Having reconnected after one second, Ben may take ten more to think.
    expect(isDeclinedAfter(() => [logIn(1), pass(10_000)])).toBe(false);
    // Refuses the invitation that survived, so that the next round can send its own.
    expect(ben.refusal('FRIEND_INVITE_REPLY', { type: 1, lid2: ben.socket.last('FRIEND_INVITE_PUSH')!.id })).toBe('');
    // A restarted client declines at once, without any waiting.
    expect(isDeclinedAfter(() => logIn(0))).toBe(true);
    // Each absence counts from its own beginning.
    const leaveAgain = () => {
      // The absences last 1000 and 4900. Together they make 5900, but the second alone is still
      // short enough, so the invitation stays open.
      logIn(1);
      pass(3000);
      ben.socket.drop();
      pass(4900);
    };
    expect(isDeclinedAfter(leaveAgain)).toBe(false);
    // Clears the invitation left open by the round before, and brings Ben back online.
    logIn(0);
    // Here the absence is unbroken: the second inside `isDeclinedAfter` and these 5000 make 6000,
    // which is too long.
    expect(isDeclinedAfter(() => pass(5000))).toBe(true);
  });

  it('hear after each reconnection whether an invitation is open, over or has led to a battle', async () => {
    const { world, ann, ben } = await company();
    befriend(ann.self, ben.self);
    // Remembers how many pushes had come before the break, and returns just those that the
    // reconnection brought.
    const told = (command: 'FRIEND_INVITE_PUSH' | 'FRIEND_INVITE_FIGHT_START') => {
      const before = ben.socket.all(command).length;
      ben.socket.drop();
      ben.socket.send('USER_LOGIN', { token: ben.token, reconnect: 1 });
      return ben.socket.all(command).slice(before);
    };
    ann.ask('FRIEND_INVITE_MATCH', { lid1: ben.uid });
    const { id } = ben.socket.last('FRIEND_INVITE_PUSH')!;
    expect(told('FRIEND_INVITE_PUSH')).toMatchObject([{ type: 0, uid: ann.uid, id }]);
    ann.ask('FRIEND_INVITE_CANCEL');
    // The withdrawal is repeated after the reconnection, because the client may still be showing
    // the invitation.
    expect(told('FRIEND_INVITE_PUSH')).toMatchObject([{ type: 1 }]);
    ann.ask('FRIEND_INVITE_MATCH', { lid1: ben.uid });
    // Ids count up by one, so Ann's second invitation has the number after the first.
    ben.ask('FRIEND_INVITE_REPLY', { lid2: id + 1 });
    expect(told('FRIEND_INVITE_FIGHT_START')).toMatchObject([{ id: world.battles.of(ben.uid)!.id, type: 0 }]);
  });

  it('invite each other to different battles: the later request is refused, and its sender sees the earlier one', async () => {
    const { ann, ben, pass } = await company();
    befriend(ann.self, ben.self);
    ann.ask('FRIEND_INVITE_MATCH', { lid1: ben.uid, type: 0 });
    // Ben's request crosses Ann's with another type, so it does not count as agreement.
    expect(ben.refusal('FRIEND_INVITE_MATCH', { lid1: ann.uid, type: 1 })).toBe('对方正忙，请稍后再试');
    // Ann's invitation is shown again by a delayed step, which needs the clock to move.
    pass(50);
    const heard = ben.socket.heard.map(({ id }) => id);
    // Clients ignore an invitation that comes before the answer to their own request, so the last
    // push must follow the reply.
    expect(heard.lastIndexOf(commands.FRIEND_INVITE_PUSH.id)).toBeGreaterThan(heard.indexOf(commands.FRIEND_INVITE_MATCH.id));
    expect(ben.socket.last('FRIEND_INVITE_PUSH')).toMatchObject({ type: 0, uid: ann.uid, fighttype: 0 });
  });

  it('enter a battle by invitation with the line-ups they chose, which closes a room they waited in', async () => {
    const { world, realm, ann, ben } = await company();
    befriend(ann.self, ben.self);
    // Ann opens a room and waits in it, which sets up the check that accepting closes it.
    const { roomid } = (await ann.match('type=0&state=0&groupid=0&roomtype=1')).data;
    // Both get a line-up at index 1 that starts with die 1001. Ben names that index and Ann names
    // none, so the first dice, 1001 and 1011, prove that each side uses its own choice. The
    // inviting player takes the first side.
    for (const { self } of [ann, ben]) collectionOf(self).groups[1].diceidlist = [1001, 1002, 1003, 1004, 1005];
    ben.ask('FRIEND_INVITE_MATCH', { lid1: ann.uid, groupid: 1 });
    expect(ann.refusal('FRIEND_INVITE_REPLY', { lid2: ann.socket.last('FRIEND_INVITE_PUSH')!.id })).toBe('');
    expect(realm.rooms.find(roomid)).toBeUndefined();
    const { sides } = (world.battles.of(ann.uid) as Table).battle;
    expect(sides.map(({ player }) => [player.uid, player.dice[0].id])).toEqual([
      [ben.uid, 1001],
      [ann.uid, 1011],
    ]);
  });

  it('include server residents, who play co-op well and with dice near the player’s level', async () => {
    const { world, realm, ann, pass } = await company();
    const [friend] = realm.residents();
    befriend(ann.self, friend);
    // Raised well above the level checked below, so that the resident's dice can only pass if they
    // follow Ann's strength.
    for (const die of collectionOf(ann.self).dice) die.level = 10;
    ann.ask('FRIEND_INVITE_MATCH', { type: 1, lid1: friend.uid });
    // Residents accept after 2500, so 3000 is enough.
    pass(3000);
    const { bot, side } = (world.battles.of(ann.uid) as Table).seats[1];
    expect([side.player.name, bot]).toMatchObject([friend.record.playername, { skill: 0.9 }]);
    expect(Math.min(...side.player.dice.map(({ level }) => level))).toBeGreaterThan(5);
  });
});

describe('matchmaking', () => {
  it('fills every seat of a battle, and refuses a seated player’s search for another mode', async () => {
    const { world, ann, ben, pass } = await company();
    const survival = 'type=6&state=0&groupid=0';
    // The search has to be repeated every second until the seats are filled. Ann and Ben take two
    // of the four, and the server finds players for the others.
    for (let second = 0; second < 8; second++) {
      for (const { match } of [ann, ben]) await match(survival);
      pass(1000);
    }
    expect(world.battles.of(ann.uid)).toBe(world.battles.of(ben.uid));
    expect(world.battles.of(ann.uid)).toMatchObject({ seats: { length: 4 } });
    expect(await ann.match('type=0&state=0&groupid=0')).toMatchObject({ status: 1, info: '已经匹配上' });
  });

  it('pairs a player with support dice only with an attacker, and pays a mentor more keys', async () => {
    const { world, ann, ben, cem, pass } = await company();
    // Dice whose support value exceeds their attack value. Five of them make a line-up that cannot
    // attack well.
    const helpers = DataBase.getTableByName('dice').filter(({ output, auxiliary }) => auxiliary > output);
    for (const { self } of [ann, ben]) collectionOf(self).groups[0].diceidlist = helpers.slice(0, 5).map(({ id }) => id);
    // Cem keeps his usual dice and gets a high rank, so he serves both as the attacker who is
    // needed and as the mentor.
    cem.self.record.rank = 11;
    const coop = 'type=1&state=0&groupid=0';
    await ann.match(coop);
    // Ann is already searching, but two supporters are not paired, so Ben is left without a match.
    expect((await ben.match(coop)).data.state).toBe(0);
    const battles = [];
    // One after the other, as the order matters: Cem must be matched with the waiting Ann before
    // she asks again.
    for (const { match, uid } of [cem, ann]) battles.push(enter(world, (await match(coop)).data, uid));
    expect(battles.map((battle) => battle.last('CROSS_PVP_ENTER')!.tutor)).toEqual([2, 2]);
    pass(500);

    // Just the fields that finishing a battle needs here. With 10 keys won, Cem at rank 11 earns 4
    // more beside rank 1 and 2 more beside rank 6. Ann, the lower one beside rank 11, earns none.
    const outcome = { fighttype: 1, keys: 10, rounds: 5, summons: 0, bosses: 0, lives: 0, standings: [] };
    const earned = (uid: number, rank: number) => world.game.finish(uid, { ...outcome, rival: { rank, dice: [] } } as never);
    expect([earned(cem.uid, 1), earned(cem.uid, 6), earned(ann.uid, 11)]).toMatchObject([
      { award1: [{ num: 4 }] },
      { award1: [{ num: 2 }] },
      { award1: [] },
    ]);
  });
});

describe('a union', () => {
  it('lets only its officers give orders, and limits the number of officers', async () => {
    const { realm, ann, ben, cem, dan, unite, pass } = await company();
    const union = unite();
    pass(2000);
    dan.ask('UNION_APPLY', { lid: union.unionid });
    pass(1200);
    // Ben is a plain member at this point, so Dan's application lights the dot for Ann alone.
    expect([ann, ben].map(({ hasDot }) => hasDot(RED_DOTS.Affairs_Tip))).toEqual([true, false]);
    const orders = ['APPLY_JOIN_INFO', 'AGREE_JOIN', 'UNION_CHANGE_ANNOUNCE', 'UPDATE_UNION_APPLY', 'UNION_CHANGE_NAME'] as const;
    // The orders are sent without any fields, so the refusal shows that rights are examined before
    // the contents.
    for (const order of orders) expect(ben.refusal(order), order).toBe('权限不足');
    expect(ben.refusal('UNION_QUIT', { type: 1, lid: cem.uid })).toBe('权限不足');
    // The first agreement succeeds; the second finds Dan already dealt with and answers 4.
    expect([0, 1].map(() => ann.ask('AGREE_JOIN', { lid: dan.uid }).status)).toEqual([0, 4]);

    const raise = (by: typeof ann, { uid }: typeof ann) => by.refusal('UPDATE_UNION_POSITION', { type: 0, lid: uid });
    // Ann lifts Ben by two steps. Ben can then lift Cem by one, but not by the second step, which
    // would make Cem his equal.
    expect([raise(ann, ben), raise(ann, ben), raise(ben, cem), raise(ben, cem)]).toEqual(['', '', '', '权限不足']);
    // Ann can give Cem that second step. With Ben and Cem both in the office it is full, so Dan
    // stops one step below, as the last check confirms.
    expect([raise(ann, cem), raise(ann, dan), raise(ann, dan)]).toEqual(['', '', '该职务人数已满']);
    expect(ben.refusal('UNION_CHANGE_NAME', { str: 'Seven' })).toBe('');
    expect(realm.player(dan.uid)!.record.unionposition).toBe(Office.elite);
  });

  it('that is full has room for one newcomer at a time when members have not come for a month', async () => {
    const { world, clock, ann } = await company();
    const unionsFound = () => ann.ask('SEARCH_UNION').unioninfo;
    // Fills whichever union the search lists first until it lists none. The visitors go offline at
    // once, so that all of them count as absent later.
    for (let visitor = 0; unionsFound().length > 0; visitor++) {
      const { self, socket } = quickPlayer(world, `visitor${visitor}`);
      addMember(unionById(world.game.realm, unionsFound()[0].unionid)!, world.game.realm, self);
      socket.drop();
    }
    clock.now += 31 * day;
    // Two unions are listed again, and each offers a single place however many of its members have
    // stayed away.
    expect(unionsFound().map(({ membernum, maxmembernum }) => maxmembernum - membernum)).toEqual([1, 1]);
  });

  it('replaces a leader who has missed seven days on which the server ran, and rewards contributions only once', async () => {
    const { world, clock, ann, ben, cem, unite } = await company();
    // Cem is the only one to contribute, which makes him the successor rather than Ben.
    contribute(unite(), cem.self, 30);
    ann.socket.drop();
    const isLeaderAfter = (days: number) => {
      for (let count = 0; count < days; count++) {
        // The server takes a step on every single day, because days on which it did not run are
        // not counted against the leader.
        clock.now += day;
        world.step();
      }
      ben.ask('UNION_INFO');
      return ann.self.record.unionposition === Office.leader;
    };
    // The server was off for two weeks, and the day of the return is the first that counts.
    clock.now += 14 * day;
    // The counts add up from call to call: the day of the return is the first, five more make six,
    // and one more makes the seventh, which costs Ann her office.
    expect([0, 5, 1].map(isLeaderAfter)).toEqual([true, true, false]);
    expect([ann, ben, cem].map(({ self }) => self.record.unionposition)).toEqual([Office.member, Office.member, Office.leader]);
    // The second claim of the same reward fails.
    expect([2, 2, 3].map((id) => cem.ask('UNION_ACTIVE_REWARD', { id }).status)).toEqual([0, 1, 1]);
  });

  it('keeps the words of a blocked member from whoever has blocked them', async () => {
    const { ann, ben, cem, unite } = await company();
    unite();
    befriend(ann.self, ben.self);
    ann.ask('FRIEND_BLACK', { lid: ben.uid });
    // One line to the whole union and one whisper to Ann. Cem counts one line, because the whisper
    // is not for him, and Ann counts none.
    ben.ask('UNION_CHAT_SEND', { type: 1, content: 'hello' });
    ben.ask('UNION_CHAT_SEND', { type: 3, touid: ann.uid, content: 'psst' });
    // Counts Ben's lines in the live pushes and in the stored list, since blocking has to work in
    // both.
    const heard = ({ socket, ask }: typeof ann) =>
      [socket.all('UNION_CHAT_PUSH').map(({ chatinfo }) => chatinfo!), ask('UNION_CHAT_LIST').chatinfo].map(
        (lines) => lines.filter(({ senduid }) => senduid === ben.uid).length,
      );
    expect([heard(ann), heard(cem)]).toEqual([
      [0, 0],
      [1, 1],
    ]);
  });

  it('shows a whisper only to its two members, and keeps a room invitation while the room exists', async () => {
    const { ann, ben, cem, dan, unite } = await company();
    unite();
    // Drops lines without a sender, so that only what players wrote is counted.
    const said = ({ ask }: typeof ann) => ask('UNION_CHAT_LIST').chatinfo.filter(({ senduid }) => senduid);
    ann.ask('UNION_CHAT_SEND', { type: 3, touid: ben.uid, content: 'psst' });
    expect([said(ben).length, said(cem).length]).toEqual([1, 0]);
    expect(ann.refusal('UNION_CHAT_SEND', { type: 3, touid: dan.uid, content: 'psst' })).toBe('对方不是公会成员');
    // Type 2 is refused even to Ann, who leads the union.
    expect(ann.refusal('UNION_CHAT_SEND', { type: 2, content: 'Ann is king' })).toBe('权限不足');

    const room = 'type=0&state=0&groupid=0&roomtype=1';
    const { roomid } = (await ann.match(room)).data;
    // The room exists, but it is Ann's, so Ben cannot advertise it.
    expect(ben.refusal('UNION_CHAT_SEND', { type: 1, roomid })).toBe('房间不存在');
    ann.ask('UNION_CHAT_SEND', { type: 1, roomid });
    const [{ id: lid }] = said(cem);
    expect(cem.refusal('UNION_CHAT_DELETE', { lid })).toBe('权限不足');
    // Cem gains the right to delete the invitation by joining its room, and the deletion is pushed
    // to the other members.
    await cem.match(`${room}&roomid=${roomid}`);
    cem.ask('UNION_CHAT_DELETE', { lid });
    expect(ben.socket.last('UNION_CHAT_DELETE_PUSH')).toMatchObject({ id: lid });
  });

  it('unlocks help at its second level, and swaps at its third', async () => {
    const { ann, unite } = await company();
    const union = unite();
    // Returns the status of help first and of swaps second, after adding the points to those
    // already given.
    const statusesAfter = (points: number) => {
      contribute(union, ann.self, points);
      return [ann.ask('UNION_HELP_INFO').status, ann.ask('UNION_CHANGE_INFO').status];
    };
    expect(ann.refusal('UNION_HELP_REQUEST', { id: 1001 })).toContain('2级');
    expect(ann.refusal('UNION_CHANGE_SEND', { id: 1001, str: '1002' })).toContain('3级');
    // The totals are 49, 50 and 120. Help opens exactly at 50, while swaps are still closed there
    // and open by 120.
    expect([49, 1, 70].map(statusesAfter)).toEqual([
      [1, 1],
      [0, 1],
      [0, 0],
    ]);
  });

  it('swaps only dice that both members own, and charges nothing for a refused request', async () => {
    const { realm, ann, ben, dan, unite } = await company();
    contribute(unite(), ann.self, 120);
    const [wanted, offered] = DataBase.getTableByName('dice').filter(({ quality }) => quality === 4);
    // One coin each, and no more: if the refused offer below had cost Ann hers, the offer after it
    // would fail.
    for (const { self } of [ann, ben]) grant(self, [{ id: exchangeCoin(4), num: 1 }], realm.random);
    gainDice(ann.self, offered.id, 3);
    gainDice(ben.self, wanted.id, 3);
    const offer = () => ann.ask('UNION_CHANGE_SEND', { id: wanted.id, str: `${offered.id}` });
    // Ann does not own the die she asks for yet. One copy, gained on the next line, is enough to
    // make the same offer valid.
    expect(offer().info).toBe('尚未拥有该骰子');
    gainDice(ann.self, wanted.id, 1);
    const lid = offer().exinfo!.id;
    // Ben owns the wanted die but not the one he would receive, and both are required.
    expect(ben.refusal('UNION_CHANGE_DICE', { id: offered.id, lid })).toBe('尚未拥有该骰子');
    // Only the member who made an offer can cancel it.
    expect(ben.refusal('UNION_CHANGE_CANCEL', { lid })).toBe('请求已失效');
    ann.ask('UNION_CHANGE_CANCEL', { lid });
    expect(ann.ask('UNION_HELP_RECORD').recordlist).toEqual([]);

    dan.self.record.diamond = 100;
    // Dan is outside the union, and the refusal must leave his diamonds untouched.
    expect([dan.refusal('UNION_HELP_RESET'), dan.self.record.diamond]).toEqual(['尚未加入公会', 100]);
  });
});

describe('while time passes without requests or with the server down', () => {
  it('a swap offer ends after eight hours and returns its dice and coin', async () => {
    const { world, realm, clock, ann, unite } = await company();
    contribute(unite(), ann.self, 120);
    const [wanted, offered] = DataBase.getTableByName('dice').filter(({ quality }) => quality === 4);
    grant(ann.self, [{ id: exchangeCoin(4), num: 2 }], realm.random);
    for (const { id } of [wanted, offered]) gainDice(ann.self, id, 3);
    // What an offer holds back: copies of the offered die, and coins.
    const held = (player = ann.self) => [ownedDie(player, offered.id)!.hasnum, amountOf(player, exchangeCoin(4))];
    const before = held();
    const offer = () => ann.refusal('UNION_CHANGE_SEND', { id: wanted.id, str: `${offered.id}` });
    // Making the offer takes one copy and one coin at once, not when somebody accepts it.
    expect([offer(), held()]).toEqual(['', before.map((num) => num - 1)]);
    clock.now += 8 * hour;
    // No request follows the change of time, so this step alone has to end the offer.
    world.step();
    // The second offer is made on purpose: it stays open for the restart below.
    expect([held(), offer()]).toEqual([before, '']);

    // A second server on the same stored records, nine hours later. The offer ran out while no
    // server was running, and the first step must still return everything.
    const { world: restarted } = testWorld({ store: world.records.store, now: () => clock.now + 9 * hour });
    restarted.step();
    expect(held(restarted.game.player(ann.uid))).toEqual(before);
  });

  it('the server remembers when a player was last online', async () => {
    const { world, clock, ann, ben, unite } = await company();
    unite();
    befriend(ann.self, ben.self);
    ben.ask('FRIEND_LIST');
    // Ann never disconnected from the first server, so the time of her last visit has to come from
    // the stored records.
    const { world: restarted } = testWorld({ store: world.records.store, now: () => clock.now + 2 * hour });
    const { socket } = await logInAs(restarted, 'ben');
    for (const command of ['FRIEND_LIST', 'UNION_INFO'] as const) socket.send(command);
    expect(socket.last('FRIEND_LIST')!.buddy[0].Offlinetime).toBe(2 * hour);
    expect(restarted.game.player(ann.uid)!.record.unionposition).toBe(Office.leader);
  });
});

it('mails a choice chest, and gives the item that the player picks', async () => {
  const { realm, ann } = await company();
  const chest = DataBase.getTableByName('article').findLast((row) => row.isChoiceChest)!;
  sendMail(ann.self, realm.now(), 'early', '');
  grant(ann.self, [{ id: chest.id, num: 1 }], realm.random);
  const { maillist } = ann.ask('MAIL_HOME');
  // The newest letter comes first. The granted chest arrives as a letter instead of going straight
  // to the items.
  expect(maillist.map(({ title }) => title)).toEqual(['自选宝箱', '欢迎来到骰子王国', 'early']);
  const [{ lid }] = maillist;
  expect(ann.refusal('DELETE_SINGLE_MESSAGE', { lid })).toBe('奖励未领取无法删除');
  // Exactly one valid index is needed: none, one out of range and two at once are refused alike,
  // and the letter stays claimable.
  for (const intlist of [[], [99], [0, 1]]) expect(ann.refusal('EMAIL_AWARD', { lid, intlist })).toBe('请先选择奖励');
  const { id } = parseRewards(chest.ids)[2];
  expect(ann.ask('EMAIL_AWARD', { lid, intlist: [2] }).articlelist).toMatchObject([{ id }]);
  // The article that was picked stands for a die, linked through `secondid`, and Ann now owns that
  // die.
  expect(ownedDie(ann.self, DataBase.getElementById('article', id)!.secondid)).toBeDefined();
  expect(ann.refusal('EMAIL_AWARD', { lid, intlist: [2] })).toBe('附件已领取');
  // Two chests in one letter allow a single pick at a time. The remaining one comes back in a new
  // letter, under the chest title and not as "two".
  sendMail(ann.self, realm.now(), 'two', '', [{ id: chest.id, num: 2 }]);
  const letter = ann.ask('MAIL_HOME').maillist[0];
  ann.ask('EMAIL_AWARD', { lid: letter.lid, intlist: [1] });
  expect(ann.ask('MAIL_HOME').maillist[0]).toMatchObject({ title: '自选宝箱', articlelist: [{ id: chest.id, num: 1 }] });
});

it('keeps a mailed choice chest until it is claimed', async () => {
  const { realm, clock, ann } = await company();
  const { id } = DataBase.getTableByName('article').findLast((row) => row.isChoiceChest)!;
  grant(ann.self, [{ id, num: 1 }], realm.random);
  const chests = () => ann.ask('MAIL_HOME').maillist.filter(({ articlelist }) => articlelist.some((item) => item.id === id));
  const [{ lid }] = chests();
  clock.now += 90 * day;
  // After 90 days it is still the same letter, and the time it shows has not run down.
  expect(chests()).toMatchObject([{ lid, time: 30 }]);
  expect(ann.ask('EMAIL_AWARD', { lid, intlist: [0] }).status).toBe(0);
  // Once claimed, the chest no longer appears in the mail.
  expect(chests()).toEqual([]);
});
