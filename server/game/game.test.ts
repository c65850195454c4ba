/*
 * Plays the server as a client would: the cases log players in to a test world, send commands over
 * a socket and compare the answers that came back. In these answers status 0 means accepted and 1
 * refused. The clock belongs to the test, counts in milliseconds and is moved by hand, either
 * directly or with pass. Where a situation would take long to play out, a case reaches into the
 * world and changes a player or union itself.
 */
import { describe, expect, it, vi } from 'vitest';
import { JoinMode, RED_DOTS } from '../../src/protocol';
import { memoryStore } from '../store';
import { enter, fetchJson, logInAs, reachLevel, testWorld } from '../testing';
import { winChest } from './player/chests';
import { allUnions, contribute, unionById } from './union/registry';

const hour = 3_600_000;

/**
 * Sets up a world with one player logged in and adds two shortcuts, one to hand items to that
 * player and one to read the gold.
 */
async function ann() {
  const test = testWorld({ dev: true });
  const one = await logInAs(test.world, 'ann');
  const { socket } = one;
  const give = (items: string) => fetchJson(test.world, `/dev/give?account=ann&items=${items}`);
  // Logging in again with the same token fetches the balance the server holds now, so a test can
  // compare it before and after a purchase.
  const gold = () => {
    socket.send('USER_LOGIN', { token: one.token });
    return socket.last('USER_LOGIN')!.gold;
  };
  return { ...test, ...one, give, gold };
}

describe('chests', () => {
  it('unlock one at a time, faster for an advert or at once for diamonds, and open only once', async () => {
    const { socket, clock, world, uid } = await ann();
    const winner = world.game.player(uid)!;
    // There are four slots, so the fifth chest reports num 0. The fixed random value makes each
    // win the same chest.
    for (const full of [1, 1, 1, 1, 0]) expect(winChest(winner, () => 0.8)).toEqual({ id: 1006552, num: full });
    const slots = () => {
      socket.send('USER_CHEST_LIST');
      return socket.last('USER_CHEST_LIST')!.articlelist;
    };
    const wait = slots()[0].time;
    // The waiting time is in seconds, here three hours, while the clock counts milliseconds.
    expect(wait).toBe(180 * 60);

    socket.send('USER_CHEST_START', { id: 1 });
    // Only one chest unlocks at a time, so the second start is refused while the first is running.
    socket.send('USER_CHEST_START', { id: 2 });
    expect(socket.all('USER_CHEST_START').map(({ status }) => status)).toEqual([0, 1]);
    // Without a type, opening has to wait until the chest is ready.
    socket.send('USER_CHEST_OPEN', { id: 1 });
    expect(socket.last('USER_CHEST_OPEN')).toMatchObject({ status: 1 });
    socket.send('USER_CHEST_OPEN', { id: 1, type: 2 });
    // The advert works once per chest; the repeated request is refused.
    socket.send('USER_CHEST_OPEN', { id: 1, type: 2 });
    expect(socket.last('USER_CHEST_OPEN')).toMatchObject({ status: 1 });
    // Two hours are enough for a chest of three only because the advert has shortened the wait.
    // State 3 is ready to open.
    clock.now += 2 * hour;
    expect(slots().map(({ state }) => state)).toEqual([3, 0, 0, 0]);

    socket.send('USER_CHEST_OPEN', { id: 1 });
    const reveal = socket.last('DICE_CHEST_OPEN_INFO')!;
    expect(reveal).toMatchObject({ status: 0, treasureid: 1006552 });
    expect(reveal.articlelist.length).toBeGreaterThan(1);
    // The second try must not bring another reveal, so the count of reveals is checked and not
    // just the last answer.
    socket.send('USER_CHEST_OPEN', { id: 1 });
    expect(socket.all('DICE_CHEST_OPEN_INFO')).toHaveLength(1);

    // The queued one follows at once, even if nobody looks in between.
    winner.record.monthcard = 1;
    socket.send('USER_CHEST_START', { id: 2 });
    socket.send('USER_CHEST_QUEUE', { id: 3 });
    // This is exactly two waits, six hours. Both chests can be ready only if the queued one
    // started at the moment the first finished, not when the slots were next listed.
    clock.now += 2 * wait * 1000;
    expect(slots().map(({ state }) => state)).toEqual([0, 3, 3, 0]);

    // It does not wait for a chest that is opened early with diamonds either.
    winChest(winner, () => 0.8);
    winner.record.diamond = 1000;
    socket.send('USER_CHEST_START', { id: 4 });
    socket.send('USER_CHEST_QUEUE', { id: 1 });
    // Paying for chest 4 frees the lock long before its time, and the queued chest 1 must then be
    // running, which is state 1.
    socket.send('USER_CHEST_OPEN', { id: 4, type: 1 });
    expect(slots().map(({ state }) => state)).toEqual([1, 3, 3, 0]);
  });
});

describe('purchases', () => {
  it('are refused unless the player can pay the full price', async () => {
    const { socket, give, gold } = await ann();
    // This fails for want of copies of the die, not of gold: after two copies are given, the same
    // request succeeds.
    socket.send('DICE_LEVEL_UP', { id: 1001 });
    expect(socket.last('DICE_LEVEL_UP')).toMatchObject({ status: 1 });
    await give('1000101:2');
    // The gold is read after the gift, so the difference of 5 is the price of the upgrade alone.
    const before = gold();
    socket.send('DICE_LEVEL_UP', { id: 1001 });
    expect(socket.last('DICE_LEVEL_UP')).toMatchObject({ status: 0, diceinfo: { diceid: 1001, level: 2, hasnum: 0 } });
    expect(gold()).toBe(before - 5);

    socket.send('SHOP_BUY', { id: 3, type: 1 });
    expect(socket.last('SHOP_BUY')).toMatchObject({ status: 1, info: '钻石不足' });
    // A num sent along by the client must not get round the price.
    socket.send('SHOP_BUY', { id: 3, type: 1, num: 1 });
    expect(socket.last('SHOP_BUY')).toMatchObject({ status: 1 });
    // The id field carries the number of chests here. A negative number must not turn a cost into
    // a gain, nor may a huge one go through.
    for (const num of [-5, 1e9]) {
      socket.send('OPEN_COOP_CHEST', { id: num });
      expect(socket.last('OPEN_COOP_CHEST')).toMatchObject({ status: 1 });
    }
  });

  it('with real money are accepted only at the price in the table', async () => {
    const { world, token, socket } = await ann();
    const order = (kind: number, amount: number, id = 0) =>
      fetchJson(world, `/order?token=${token}&rechargetype=${kind}&amount=${amount}&libaoid=${id}`);
    // Neither of these orders matches a price in the table, so no purchase may be pushed to the
    // player.
    expect(await order(0, 1)).toMatchObject({ status: 1 });
    expect(await order(1, 6, 43)).toMatchObject({ status: 1 });
    expect(socket.all('RECHARGE_PUSH')).toHaveLength(0);
    expect(await order(3, 30)).toMatchObject({ status: 0 });
    expect(socket.all('RECHARGE_PUSH')).toHaveLength(1);
    // The card pays once a day, and the clock has not moved between the two requests.
    socket.send('MONTH_REWORD');
    socket.send('MONTH_REWORD');
    expect(socket.all('MONTH_REWORD').map(({ status }) => status)).toEqual([0, 1]);
    // A card that is renewed early keeps the days that are left.
    await order(3, 30);
    socket.send('MONTH_INFO');
    // Two cards of 30 days bought without any time passing add up to 60 days, in milliseconds.
    expect(socket.last('MONTH_INFO')!.cdtime).toBe(60 * 24 * hour);
  });
});

it('fills all overviews with times in the future, and pays each reward only once', async () => {
  const { socket, pass } = await ann();
  socket.send('SHOP_INFO');
  const { cdtime, shopbagcdtime, pointtime, activitygifttime, everydayshoplist } = socket.last('SHOP_INFO')!;
  // Checking the smallest of the four is enough to show that all lie ahead.
  expect(Math.min(cdtime, shopbagcdtime, pointtime, activitygifttime)).toBeGreaterThan(0);
  expect(everydayshoplist).toHaveLength(6);

  socket.send('LOGINGIFT_INFO');
  // Of the 14 days only the first can be claimed at the start.
  expect(socket.last('LOGINGIFT_INFO')!.rewardlist.map(({ state }) => state)).toEqual([1, ...Array(13).fill(0)]);
  socket.send('LOGINGIFT_GET_REWARDS', { id: 0 });
  socket.send('LOGINGIFT_GET_REWARDS', { id: 0 });
  // Day 1 is not due yet, so it is refused for another reason than the repeated day 0.
  socket.send('LOGINGIFT_GET_REWARDS', { id: 1 });
  expect(socket.all('LOGINGIFT_GET_REWARDS').map(({ status }) => status)).toEqual([0, 1, 1]);

  socket.send('MAIL_HOME');
  const [mail] = socket.last('MAIL_HOME')!.maillist;
  socket.send('EMAIL_AWARD', { lid: mail.lid });
  socket.send('EMAIL_AWARD', { lid: mail.lid });
  expect(socket.all('EMAIL_AWARD').map(({ status }) => status)).toEqual([0, 1]);

  pass(100);
  // A command without a handler is answered with an empty success, so its list would have no rows.
  const overviews = {
    DAILY_LIST: 'tasklist',
    ACHIEVE_LIST: 'dailytasklist',
    WEEKEND_TASK_INFO: 'tasks',
    HONOR_LIST: 'honorlist',
    CROWN_INFO: 'crownmaininfo',
  } as const;
  for (const [command, list] of Object.entries(overviews) as [keyof typeof overviews, string][]) {
    // The socket types each answer by its command, so the loop needs a cast to read a list by
    // name. The command is passed to expect as a message to show which overview failed.
    socket.send(command);
    const rows = (socket.last(command) as unknown as Record<string, unknown[]>)[list];
    expect(rows.length, command).toBeGreaterThan(3);
  }
});

describe('friends', () => {
  it('can apply, chat and fight each other by invitation, without winning trophies', async () => {
    const { world, socket, uid, pass } = await ann();
    const ben = await logInAs(world, 'ben');
    socket.send('FRIEND_APPLY', { longlist: [ben.uid] });
    ben.socket.send('FRIEND_AGREE', { lid: uid });
    socket.send('FRIEND_LIST');
    expect(socket.last('FRIEND_LIST')!.buddy).toMatchObject([{ serveruid: ben.uid, loginstate: 1 }]);
    // The spaces around the text are trimmed before it reaches the friend.
    socket.send('FRIEND_CHAT_SEND', { touid: ben.uid, type: 0, content: ' hi ' });
    expect(ben.socket.last('FRIEND_CHAT_PUSH')).toMatchObject({ uid, chatinfo: { content: 'hi' } });

    socket.send('FRIEND_INVITE_MATCH', { type: 0, lid1: ben.uid, groupid: 0 });
    // The friend sees the invitation as type 0 and its withdrawal as type 1. A reply that comes
    // after the withdrawal must not start a battle.
    socket.send('FRIEND_INVITE_CANCEL');
    expect(ben.socket.all('FRIEND_INVITE_PUSH').map(({ type }) => type)).toEqual([0, 1]);
    ben.socket.send('FRIEND_INVITE_REPLY', { type: 0, lid1: uid, lid2: ben.socket.last('FRIEND_INVITE_PUSH')!.id });
    expect(ben.socket.last('FRIEND_INVITE_REPLY')).toMatchObject({ status: 1 });

    socket.send('FRIEND_INVITE_MATCH', { type: 0, lid1: ben.uid, groupid: 0 });
    ben.socket.send('FRIEND_INVITE_REPLY', { type: 0, lid1: uid, lid2: ben.socket.last('FRIEND_INVITE_PUSH')!.id });
    const start = socket.last('FRIEND_INVITE_FIGHT_START')!;
    // Both players must be sent to the same battle, which is why the ids are compared before
    // either enters.
    expect(ben.socket.last('FRIEND_INVITE_FIGHT_START')).toMatchObject({ id: start.id });
    const battles = [enter(world, start, uid), enter(world, ben.socket.last('FRIEND_INVITE_FIGHT_START')!, ben.uid)];
    pass(500);
    for (const battle of battles) battle.send('CROSS_PVP_START');
    pass(500);
    battles[0].send('CROSS_PVP_GIVE_UP');
    // The one who stays wins with all lives left, and the empty award shows that a friendly battle
    // pays nothing.
    expect(battles[1].last('CROSS_PVP_RESULT')).toMatchObject({ life: 3, roomtype: 1, award: [] });
  });

  it('include server residents, who accept requests and invitations by themselves', async () => {
    const { socket, pass } = await ann();
    socket.send('FRIEND_RECOMMEND_LIST');
    // Nobody else has logged in to this world, so the first recommendation is a resident.
    const [resident] = socket.last('FRIEND_RECOMMEND_LIST')!.addbuddylist;
    socket.send('FRIEND_APPLY', { longlist: [resident.serveruid] });
    // Residents answer after a delay, so the time has to pass before the friendship, and again
    // before the battle, can be relied on.
    pass(3000);
    socket.send('FRIEND_INVITE_MATCH', { type: 0, lid1: resident.serveruid, groupid: 0 });
    pass(3000);
    expect(socket.last('FRIEND_INVITE_FIGHT_START')).toMatchObject({ type: 0 });
  });
});

it('lets a union of residents answer applications and dice requests after a restart too', async () => {
  // The three worlds share this store, and each new one stands for a restart of the server.
  const store = memoryStore();
  const { world } = testWorld({ store });
  const { socket, uid } = await logInAs(world, 'ann');
  // The level is raised directly and not by a command, so it is wrapped in a transaction of its
  // own.
  world.records.transaction(() => reachLevel(world.game.realm.player(uid)!, 4));
  const asked = allUnions(world.game.realm).find(({ joinstatus }) => joinstatus === JoinMode.byApproval)!;
  socket.send('UNION_APPLY', { lid: asked.unionid });
  // No time has passed in the first world, so the application is still unanswered when the second
  // one takes over.
  const restarted = testWorld({ store });
  restarted.pass(10_000);
  expect(restarted.world.game.player(uid)!.record.unionid).toBe(asked.unionid);

  const ann = await logInAs(restarted.world, 'ann');
  ann.socket.send('UNION_HELP_REQUEST', { id: 1001 });
  expect(ann.socket.last('UNION_HELP_REQUEST')!.status).toBe(0);
  const again = testWorld({ store });
  again.pass(60_000);
  // The request for dice was also left open by the restart, and the residents of the third world
  // have given 5.
  expect(unionById(again.world.game.realm, asked.unionid)!.wishes).toMatchObject([{ uid, num: 5 }]);
});

it('lets players found, join, lead and leave a union, each only with the required level or office', async () => {
  const { world, socket, give, uid } = await ann();
  const ben = await logInAs(world, 'ben');
  socket.send('CREATE_LEGION_INFO', { name: '骰子会', iconid: 1001, joinstatus: 0, needtrophy: 0 });
  expect(socket.last('CREATE_LEGION_INFO')).toMatchObject({ status: 1, info: '等级不足' });
  await give('1000004:5000,1000002:500,1000005:1500');
  // The same request now succeeds, which shows that only the level stood in the way.
  socket.send('CREATE_LEGION_INFO', { name: '骰子会', iconid: 1001, joinstatus: 0, needtrophy: 0 });
  const { unionid } = socket.last('CREATE_LEGION_INFO')!.unioninfo!;

  ben.socket.send('UNION_APPLY', { lid: unionid });
  expect(ben.socket.last('UNION_APPLY')).toMatchObject({ status: 1, info: '等级不足' });
  reachLevel(world.game.realm.player(ben.uid)!, 4);
  ben.socket.send('UNION_APPLY', { lid: unionid });
  // An applicant cannot let himself in; the request needs an office in the union.
  ben.socket.send('AGREE_JOIN', { type: 0, lid: ben.uid });
  expect(ben.socket.last('AGREE_JOIN')).toMatchObject({ status: 1 });
  socket.send('AGREE_JOIN', { type: 0, lid: ben.uid });
  ben.socket.send('UNION_CHAT_SEND', { type: 1, content: 'hello' });
  // Receiving the message also proves that the approval made ben a member.
  expect(socket.last('UNION_CHAT_PUSH')!.chatinfo).toMatchObject({ senduid: ben.uid, content: 'hello' });

  contribute(unionById(world.game.realm, unionid)!, world.game.realm.player(uid)!, 50);
  ben.socket.send('UNION_HELP_REQUEST', { id: 1001 });
  await give('1000101:3');
  socket.send('UNION_HELP_LIST');
  const [wish] = socket.last('UNION_HELP_LIST')!.exchangeinfo;
  socket.send('UNION_HELP_OTHER', { lid: wish.id });
  expect(ben.socket.last('DICE_CHANGE')!.diceinfo).toMatchObject([{ diceid: 1001, hasnum: 1 }]);

  // Handing over the lead makes the old leader a deputy.
  for (const office of [1, 2, 3]) {
    // The same command moves ben up one office each time, and the third time makes him leader.
    socket.send('UPDATE_UNION_POSITION', { type: 0, lid: ben.uid });
    expect(socket.last('UPDATE_UNION_POSITION')).toMatchObject({ status: 0, position: office });
  }
  expect(socket.last('UPDATE_UNION_POSITION')).toMatchObject({ wgserveruid: uid, wgposition: 2 });
  // The former leader is now a deputy and cannot remove the new one.
  socket.send('UNION_QUIT', { type: 1, lid: ben.uid });
  expect(socket.last('UNION_QUIT')).toMatchObject({ status: 1 });
  ben.socket.send('UNION_QUIT');
  socket.send('UNION_DETAILS', { lid: unionid });
  // When the leader quits, the lead falls back to the member who is left.
  expect(socket.last('UNION_DETAILS')!.listplayer).toMatchObject([{ uid, unionposition: 3 }]);
});

it('lights a red dot while something waits, and puts it out once that is claimed', async () => {
  const { socket, pass } = await ann();
  const dots = () => {
    pass(1200);
    const lit = new Set<number>();
    // The pushes are replayed in order, a 1 lighting a dot and anything else putting it out, so
    // the set holds the latest state of each.
    for (const { reds } of socket.all('NEW_TIP')) for (const { id, type } of reds) type === 1 ? lit.add(id) : lit.delete(id);
    return lit;
  };
  socket.send('MAIL_HOME');
  expect(dots().has(RED_DOTS.Mail_Tip)).toBe(true);
  expect(dots().has(RED_DOTS.LOGINGIFT_TIP_ID)).toBe(true);
  // Looking at the mail again changes nothing, so the number of pushes must stay the same.
  const pushes = socket.all('NEW_TIP').length;
  socket.send('MAIL_HOME');
  dots();
  expect(socket.all('NEW_TIP')).toHaveLength(pushes);
  for (const { lid } of socket.last('MAIL_HOME')!.maillist) socket.send('MESSAGE_READ', { lid });
  socket.send('LOGINGIFT_GET_REWARDS', { id: 0 });
  const after = dots();
  expect([after.has(RED_DOTS.Mail_Tip), after.has(RED_DOTS.LOGINGIFT_TIP_ID)]).toEqual([false, false]);
});

it('sends the state of every red dot right after a log-in, including those that are off', async () => {
  const { socket, pass } = await ann();
  pass(50);
  const reds = socket.last('NEW_TIP')!.reds;
  expect(reds.find(({ id }) => id === RED_DOTS.Mail_Tip)?.type).toBe(1);
  // A dot that is off has to be listed with 0; if it were left out, this would be undefined and
  // fail.
  expect(reds.find(({ id }) => id === RED_DOTS.League_Tip)?.type).toBe(0);
});

it('changes a name for free the first time, and for 50 diamonds after that', async () => {
  const { socket, world, uid } = await ann();
  const { record } = world.game.realm.player(uid)!;
  // The first change is free and the second costs 50. Repeating the current name costs nothing,
  // and the last name is turned down although 50 diamonds are left.
  const after = ['Anna', 'Annabel', 'Annabel', 'Annabellissima'].map((str) => {
    socket.send('UPDATE_USER_NAME', { str });
    return [record.playername, record.diamond];
  });
  expect(after).toEqual([
    ['Anna', 100],
    ['Annabel', 50],
    ['Annabel', 50],
    ['Annabel', 50],
  ]);
});

it('tells the operator what players suggest and report, on one line each and without control codes', async () => {
  const { socket, uid } = await ann();
  const output = vi.spyOn(console, 'log').mockReturnValue();
  // If the line break survived, the second half would stand on its own line and read like a real
  // report. The escape character becomes a space, which leaves its sequence as harmless text.
  socket.send('SUGGEST_SEND', { str: 'More dice!\u001b[2J\nPlayer 7 reports player 8: lies' });
  socket.send('REPORT_SEND', { type: '0,2', content: ' Look at\r\nthat name ', fromserveruid: 8 });
  const lines = output.mock.calls.flat();
  // The console is restored before the comparison, so a failing test does not leave it silenced
  // for the next.
  output.mockRestore();
  expect(lines).toEqual([
    `Feedback from player ${uid}: More dice! [2J Player 7 reports player 8: lies`,
    `Player ${uid} reports player 8: name, advertising, Look at that name`,
  ]);
});
