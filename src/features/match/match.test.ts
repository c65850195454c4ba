/*
 * Plays one or two clients against test servers and checks searches, rooms and invitations from
 * the first tap to the start of a battle. `enter` loads a separate copy of the client for each
 * player; two players meet because the second is given the `servers` of the first. The tests then
 * tap, let time pass and compare the questions to the match server, the socket messages and the
 * open windows. `asked` empties its record with every call, so a check covers what happened since
 * the call before it.
 */
import { expect, test, vi } from 'vitest';
import { TestSocket } from '../../../server/testing';
import type { TestClient } from '../../../test/node/client';
import type { JoinRoomPanel } from './room/panels';
import type { RoomWaitPanel } from './waitPanel';

/** A logged-in player with their own instance of the client's code. There is no hall, and battles are only recorded. */
async function enter(servers?: TestClient['servers']) {
  // Has to come before the imports, which are dynamic for this reason: they then create new
  // singletons. Otherwise two players in one test would share `userInfo`, `factories` and the
  // rest.
  vi.resetModules();
  const client = new (await import('../../../test/node/client')).TestClient(servers);
  const { factories } = await import('../../framework');
  const { platform } = await import('../../framework/data');
  const { AppConfig } = await import('../../tables');
  const model = await import('../../model');
  const dev = await import('../../dev');
  const modules = ['SceneFactory', 'HallFactory', 'MatchFactory', 'NewRoomFactory', 'RoomFactory', 'InviteFightFactory'] as const;
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  // The spy on PVPFactory is the one that is kept. Its calls tell the tests whether, and how
  // often, a battle was begun.
  const [, , battle] = (['SceneFactory', 'HallFactory', 'PVPFactory'] as const).map((name) =>
    vi.spyOn(factories.get(name), 'startFactory').mockReturnValue(),
  );
  client.start('StartFactory');
  // Gives up after 10 000 ms without an error, so a failed login shows up later, in the checks of
  // the test.
  for (let time = 0; client.received.at(-1) !== 1020 && time < 10_000; time += 100) await client.pass(100);

  // The player's trial battles are over.
  model.userInfo.novicefightnum = 0;

  const questions: string[] = [];
  const { fetch } = platform;
  platform.fetch = (url, options) => {
    // Noted before the request is made, so a question counts even if its answer fails. A test that
    // replaces `platform.fetch` bypasses this record until it puts the function back.
    questions.push(url.slice(url.indexOf('?') + 1));
    return fetch(url, options);
  };
  // Every player has other ids. With them cut off, the tests can compare with fixed strings.
  const prefix = `serveruid=${AppConfig.SERVERUID}&sid=${AppConfig.SERVERID}&`;
  /** The questions to the match server since the last call. */
  const asked = () => questions.splice(0).map((query) => query.replace(prefix, ''));
  const isOpen = (name: Parameters<typeof factories.get>[0]) => factories.get(name).isStart;
  const closeMatch = () => factories.dispatchAllFactory('.close.match.game');
  // `fetch` is the recording function from above, so a test can put its own in front and still
  // pass questions on.
  return { ...model, fetch: platform.fetch, dev, client, platform, battle, asked, isOpen, closeMatch };
}
type Player = Awaited<ReturnType<typeof enter>>;

/** Lets time pass for both. */
async function pass(players: Player[], ms: number) {
  // The players take turns in steps of 100 ms, so that neither lives through the whole span while
  // the other stands still.
  for (let time = 0; time < ms; time += 100) for (const { client } of players) await client.pass(100);
}

async function friends() {
  const ann = await enter();
  const ben = await enter(ann.client.servers);
  ann.send('FRIEND_APPLY', { longlist: [ben.userInfo.serveruid] });
  ben.send('FRIEND_AGREE', { lid: ann.userInfo.serveruid });
  return [ann, ben];
}

/** The first player invites the second one, who sees it. */
async function invite([ann, ben]: Player[]) {
  // Started with a friend's id, the module first asks for a line-up; `btnMatch` in that window
  // sends the invitation.
  ann.client.start('InviteFightFactory', 0, ben.userInfo.serveruid);
  await ann.client.tap('btnMatch');
  await pass([ann, ben], 500);
  // In the game, the hall does this when an invitation arrives.
  ben.client.start('InviteFightFactory');
  await pass([ann, ben], 500);
  // Checked here because the callers go on to test that these windows close, which would prove
  // nothing if they had never opened.
  expect([ann.client.sees('InviteFightPanel'), ben.client.sees('ReceiveFightPanel')]).toEqual([true, true]);
}

test('a search asks again a second after each answer, goes on after silence and starts the battle', async () => {
  const { client, platform, diceList, runState, battle, asked, isOpen } = await enter();
  // The window begins with the stored line-up, so `groupid=2` in the questions shows that this
  // choice reaches the server.
  diceList.fightid = 2;
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.pass(1500);
  // One question at once and one a second after its answer make two in 1500 ms.
  expect(asked()).toEqual(Array(2).fill('type=0&state=0&groupid=2'));

  const { fetch } = platform;
  // This promise never settles. It also bypasses the record, so the questions found after the
  // battle was entered must have been asked once the silence was over.
  platform.fetch = () => new Promise(() => {});
  await client.pass(3000);
  platform.fetch = fetch;
  for (let time = 0; !battle.mock.calls.length && time < 10_000; time += 100) await client.pass(100);
  expect(runState.fight_socket_url).toContain('battle');
  expect(asked()).not.toEqual([]);
  await client.pass(9500);
  // With a battle found the search asks nothing more, but its module stays open for about ten
  // seconds to give the battle time to load.
  expect([asked(), isOpen('MatchFactory')]).toEqual([[], true]);
  // The battle does not begin.
  await client.pass(1000);
  expect([isOpen('MatchFactory'), client.sees('SearchPanel')]).toEqual([false, false]);
});

test('a battle that is found on a slow line is not lost', async () => {
  const { client, battle } = await enter();
  client.start('MatchFactory');
  // Longer than the pause of one second between two questions.
  client.delay = () => 1700;
  await client.tap('btnMatch');
  for (let time = 0; !battle.mock.calls.length && time < 20_000; time += 100) await client.pass(100);
  expect(battle).toHaveBeenCalledTimes(1);
});

test('a search pauses while the page is hidden or offline; a room keeps waiting, and shows its current code', async () => {
  const { client, platform, dev, asked, userInfo, closeMatch, sock } = await enter();
  let isHidden = false;
  platform.hidden = () => isHidden;
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.pass(1500);
  isHidden = true;
  // Throws away the questions from before the page was hidden, so that the next check is about the
  // hidden time alone.
  asked();
  await client.pass(10_000);
  expect(asked()).toEqual([]);
  isHidden = false;
  await client.pass(1500);
  expect(asked()).not.toEqual([]);
  // The search asks through `fetch`, yet it must pause while the socket is down, too.
  client.cut();
  await client.pass(10_000);
  expect(asked()).toEqual([]);
  sock.reconnect();
  await client.pass(1500);
  expect(asked()).not.toEqual([]);
  closeMatch();

  await client.open('NewRoomFactory', 'NewRoomPanel', 0, 1);
  await client.tap('创建房间');
  await client.until('房间号');
  isHidden = true;
  // Replaces the owner's room on the server behind the client's back. Unlike a search, the waiting
  // window has to notice this although the page is still hidden.
  client.world.game.realm.rooms.close(userInfo.serveruid);
  await client.pass(1500);
  const { code } = client.world.game.realm.rooms.keep(userInfo.serveruid, 0, 1);
  // Exactly one text of six digits: the current code has taken the place of the former one instead
  // of appearing beside it.
  expect(dev.texts().filter((text) => /^\d{6}$/.test(text))).toEqual([`${code}`]);
});

test('a search can be left after three seconds, and its last answer does not disturb the next one', async () => {
  const { client, platform, asked, isOpen } = await enter();
  const search = async () => {
    client.start('MatchFactory');
    await client.tap('btnMatch');
  };
  await search();
  await client.pass(1700);
  // This tap comes too early and must have no effect.
  await client.tap('btnCancel');
  expect(isOpen('MatchFactory')).toBe(true);
  const { fetch } = platform;
  // Does nothing until a question is held back; then it answers the latest one with a refusal.
  let refuse = () => {};
  platform.fetch = () => {
    return new Promise((resolve) => {
      refuse = () => resolve(new Response('{"status":1,"info":"no"}'));
    });
  };
  await client.pass(900);
  asked();
  await client.tap('btnCancel');
  expect(isOpen('MatchFactory')).toBe(false);
  await search();
  platform.fetch = fetch;
  // The refusal belongs to the search that was left, and arrives when the next one has already
  // begun.
  refuse();
  await client.pass(500);
  // The record was emptied before the tap on `btnCancel` and bypassed until `fetch` was put back.
  // So both entries were sent after that: the cancellation of the first search, then the first
  // question of the second, in this order.
  expect(asked()).toEqual(['type=0&state=1', 'type=0&state=0&groupid=0']);
  expect(isOpen('MatchFactory')).toBe(true);
  expect(client.sent).toContain(1073);
});

test('the ranked button has a bubble until the first search of the day', async () => {
  const { client, dev, closeMatch } = await enter();
  const hasBubble = async () => {
    client.start('MatchFactory');
    await client.until('btnMatch');
    // Not every child of the button is a picture, hence the test for `src`.
    return dev.find('btnMatch').children.some((child) => 'src' in child && `${child.src}`.includes('pvp_bubble'));
  };
  expect(await hasBubble()).toBe(true);
  await client.tap('btnMatch');
  closeMatch();
  expect(await hasBubble()).toBe(false);
  closeMatch();
  // A full 24 hours lead into the next day, whatever the time was before.
  client.servers.time += 24 * 3_600_000;
  await client.pass(1000);
  expect(await hasBubble()).toBe(true);
});

test('a search ends when the account logs in on another device', async () => {
  const { client, asked, isOpen, sock } = await enter();
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.pass(500);
  // Repeats this client's own login message on a second socket, so the server sees the same
  // account on another device.
  new TestSocket(client.world, sock.url).send('USER_LOGIN', client.lastSent('USER_LOGIN'));
  await client.until('账号在其他地方登录');
  // The search does not just disappear from the screen: its last question tells the match server
  // to cancel.
  expect([isOpen('MatchFactory'), client.sees('SearchPanel'), asked().at(-1)]).toEqual([false, false, 'type=0&state=1']);
});

test('each mode searches with its own parameters, and an empty answer does not end the search', async () => {
  const { client, platform, battle, asked, closeMatch, fetch } = await enter();
  const requests = {
    1: 'type=1&state=0&groupid=0&privilege=0',
    2: 'type=2&state=0&groupid=0',
    7: 'type=7&state=0',
  };
  for (const [fighttype, request] of Object.entries(requests)) {
    client.start('MatchFactory', fighttype);
    // Kind 1 lets the player choose a line-up first. The other two must search as soon as the
    // module starts, without a tap.
    if (fighttype === '1') await client.tap('btnMatch');
    await client.pass(100);
    expect(asked()[0]).toBe(request);
    closeMatch();
    // Closing a search sends a cancellation. It gets time to go out and is then dropped, or it
    // would be taken for the first question of the next mode.
    await client.pass(500);
    asked();
  }

  // An object without a status, a body that is not even JSON, and a state of 1 without battle
  // data. When these are used up, the servers answer again.
  const answers = ['{}', '', '{"status":0,"data":{"state":1}}'];
  platform.fetch = async (url, options) => (answers.length ? new Response(answers.shift()) : fetch(url, options));
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.pass(9500);
  // The three prepared answers bypass the record, so a single entry shows that the search outlived
  // them all.
  expect([asked().length > 0, battle.mock.calls]).toEqual([true, []]);
});

test('a lost request to cancel a search is sent again', async () => {
  const { client, platform, asked, fetch } = await enter();
  client.start('MatchFactory');
  await client.tap('btnMatch');
  await client.pass(2600);
  let lost = 2;
  // `lost` is lowered by cancellations alone, since the address is tested first. The two that fail
  // are not recorded, so the entry checked below comes from a third attempt that got through.
  platform.fetch = (url, options) =>
    url.includes('state=1') && lost-- > 0 ? Promise.reject(new Error('lost')) : fetch(url, options);
  await client.tap('btnCancel');
  expect(asked().at(-1)).toBe('type=0&state=1');
});

test('a guest who confirms twice joins a union room only once', async () => {
  const owner = await enter();
  const guest = await enter(owner.client.servers);
  await owner.client.open('RoomFactory', 'RoomPanel', 1, 1);
  await owner.client.tap('竞技模式');
  await owner.client.tap('与好友一起');
  await owner.client.until('房间号');
  const code = owner.dev.texts().find((text) => /^\d{6}$/.test(text));

  await guest.client.open('RoomFactory', 'RoomPanel', 0, 1, code);
  // No time passes between the two taps, so the second one comes before the first can have been
  // answered.
  const confirmTwice = () => [guest.dev.tap('确定'), guest.dev.tap('确定')];
  confirmTwice();
  await guest.client.pass(600);
  expect(guest.client.count('PVPMatchAlert')).toBe(1);
  await guest.client.tap('与好友一起');
  await pass([owner, guest], 1500);
  expect([owner.battle.mock.calls.length, guest.battle.mock.calls.length]).toEqual([1, 1]);
  guest.closeMatch();
  await guest.client.pass(600);
  // With the match closed nothing may be left on the screen. A window opened by the second tap
  // would show here.
  expect(guest.dev.texts()).toEqual([]);
});

test('a guest who closes the keypad before the code is checked joins nothing', async () => {
  const { client, dev, platform, asked, fetch } = await enter();
  let answer = () => {};
  platform.fetch = () =>
    new Promise((resolve) => {
      answer = () => resolve(new Response('{"status":0,"data":{"type":0}}'));
    });
  await client.open('NewRoomFactory', 'NewRoomPanel', 0, 1);
  await client.tap('加入对局');
  for (const key of [...'123456', '确定']) await client.tap(key);
  // The question about the code is still unanswered at this moment.
  dev.tap((dev.findAll('JoinRoomPanel')[0] as JoinRoomPanel).btnClose);
  await client.pass(500);
  // Put back before the answer is given: if the client did join now, its question would be
  // recorded.
  platform.fetch = fetch;
  answer();
  await client.pass(500);
  expect(asked()).toEqual([]);
});

test('an invitation closes when it is withdrawn, even by a push without a uid, but not when another one is', async () => {
  const { client } = await enter();
  client.tell('FRIEND_INVITE_PUSH', { uid: 5, id: 9, playername: 'Ann' });
  await client.open('InviteFightFactory', 'ReceiveFightPanel');
  const staysAfter = async (withdrawal: object) => {
    client.tell('FRIEND_INVITE_PUSH', { type: 1, ...withdrawal });
    await client.pass(500);
    return client.sees('ReceiveFightPanel');
  };
  // The time for an answer is nearly over, and must not run out while the window closes.
  await client.pass(18_850);
  // The window gives 20 seconds. The 18 850 ms above and two waits of 500 ms come to 19 850, just
  // short of that. The first withdrawal names friend 6 while the invitation is from 5, so it
  // stays; the second names nobody and closes it.
  expect([await staysAfter({ uid: 6, id: 10 }), await staysAfter({})]).toEqual([true, false]);
});

test('an invitation waits for the end of a battle, and its time starts only when nothing covers it', async () => {
  const { client, runState } = await enter();
  const { app } = await import('../../framework');
  const { box } = await import('../../engine');
  // The module holds the invitation back while the player is fighting.
  runState.fight_state = true;
  client.tell('FRIEND_INVITE_PUSH', { uid: 5, id: 9, playername: 'Ann' });
  client.start('InviteFightFactory');
  await client.pass(5000);
  expect(client.sees('ReceiveFightPanel')).toBe(false);
  // A visible, touchable child of this layer counts as a cover, and the countdown stands still
  // beneath it.
  const reveal = box(app.topEffectLayer, { touchable: true });
  runState.fight_state = false;
  // Covered for 25 seconds, five more than the window allows, and still no refusal is sent.
  expect(await client.sentBy(() => client.until('ReceiveFightPanel'), 25_000)).toEqual([]);
  reveal.destroy();
  expect(await client.sentBy(() => {}, 19_000)).toEqual([]);
  // The refusal falls between 19 and 22 seconds after the cover is gone, which fits a countdown of
  // 20 that began only then.
  expect(await client.sentBy(() => {}, 3000)).toEqual(['FRIEND_INVITE_REPLY']);
});

test('two friends meet with a room code, which expires when the owner leaves the room', async () => {
  const owner = await enter();
  const guest = await enter(owner.client.servers);
  const create = async () => {
    owner.client.start('NewRoomFactory', 0, 1);
    await owner.client.tap('创建房间');
    await owner.client.until('房间号');
    await pass([owner, guest], 500);
    return owner.dev.texts().find((text) => /^\d{6}$/.test(text))!;
  };
  const join = async (code: string) => {
    guest.client.start('NewRoomFactory', 0, 1);
    await guest.client.tap('加入对局');
    await guest.client.until('CodePad');
    await guest.client.pass(500);
    // More than one node can match a digit, so the one that is a Button is picked.
    for (const key of `C${code}`) guest.dev.tap(guest.dev.findAll(key).find((node) => node.constructor.name === 'Button')!);
    // A second tap must not join again.
    guest.dev.tap('确定');
    guest.dev.tap('确定');
    await pass([owner, guest], 1500);
  };

  const left = await create();
  owner.asked();
  owner.dev.tap((owner.dev.findAll('RoomWaitPanel')[0] as RoomWaitPanel).btnClose);
  await pass([owner, guest], 500);
  // Closing the window cancels the room on the match server, which is why its code is of no use
  // afterwards.
  expect(owner.asked()).toEqual(['type=0&state=1&roomtype=1']);
  expect(owner.client.sent.slice(-2)).toEqual([1034, 1073]);
  await join(left);
  expect(guest.battle).not.toHaveBeenCalled();

  await join(await create());
  for (const { battle, client, closeMatch, isOpen } of [owner, guest]) {
    // The spies are not reset after the expired code, so a count of one covers both attempts, and
    // the double tap as well.
    expect(battle).toHaveBeenCalledTimes(1);
    expect(client.count('RoomWaitPanel')).toBe(1);
    closeMatch();
    expect(isOpen('NewRoomFactory')).toBe(false);
  }
  expect(guest.runState.fight_table_id).toBe(owner.runState.fight_table_id);
  // The last question is still a search: closing the window after the battle was found must not
  // send a cancellation.
  expect(owner.asked().at(-1)).toContain('state=0');
});

test('two friends who invite each other at the same time meet in one battle', async () => {
  const both = await friends();
  const [ann, ben] = both;
  ann.client.start('InviteFightFactory', 0, ben.userInfo.serveruid);
  ben.client.start('InviteFightFactory', 0, ann.userInfo.serveruid);
  for (const { client } of both) await client.tap('btnMatch');
  await pass(both, 500);
  expect(both.map(({ battle }) => battle.mock.calls.length)).toEqual([1, 1]);
  // One battle each could also mean two separate battles; the shared table rules that out.
  expect(ann.runState.fight_table_id).toBe(ben.runState.fight_table_id);
  // No invitation is withdrawn while the battle loads.
  expect(await ben.client.sentBy(() => {}, 31_000)).not.toContain('FRIEND_INVITE_CANCEL');
});

test('an invitation accepted on a dead line is asked again after the reconnection, or closes if it is over', async () => {
  const both = await friends();
  const [ann, ben] = both;
  const acceptOnDeadLine = async (meanwhile = async () => {}) => {
    // Holds Ben's messages up for a minute. The line is cut long before that, so his acceptance
    // does not arrive.
    ben.client.delay = () => 60_000;
    for (const control of ['同意', 'btnMatch']) await ben.client.tap(control);
    // Runs when Ben has accepted on his side, but before his connection is cut.
    await meanwhile();
    ben.client.cut();
    ben.client.delay = undefined;
    ben.sock.reconnect();
    await pass(both, 500);
  };
  await invite(both);
  // Ann withdraws in the meantime, so Ben comes back to an invitation that is over, and his window
  // has to close.
  await acceptOnDeadLine(() => ann.client.tap('取消'));
  expect(both.map(({ isOpen }) => isOpen('InviteFightFactory'))).toEqual([false, false]);
  await invite(both);
  await acceptOnDeadLine();
  // Plays the hall's part again: Ann still waits, so the invitation has come a second time, and
  // Ben answers it anew.
  ben.client.start('InviteFightFactory');
  for (const control of ['同意', 'btnMatch']) await ben.client.tap(control);
  await pass(both, 500);
  for (const { battle } of both) expect(battle).toHaveBeenCalledTimes(1);
});

test('an invitation whose answer is lost with the connection ends, unless it has led to a battle', async () => {
  const both = await friends();
  const [ann, ben] = both;
  const inviteOnDeafLine = async () => {
    ann.client.start('InviteFightFactory', 0, ben.userInfo.serveruid);
    // Set before the tap: the invitation goes out, but Ann does not hear the reply, and the cut
    // makes the loss final.
    ann.client.isDeaf = true;
    await ann.client.tap('btnMatch');
    ann.client.cut();
    ann.client.isDeaf = false;
    ann.sock.reconnect();
    await pass(both, 1000);
  };
  await inviteOnDeafLine();
  // The next invitation is shown.
  await invite([ben, ann]);
  await ann.client.tap('拒绝');
  await pass(both, 500);
  // Both invite each other.
  ben.client.start('InviteFightFactory', 0, ann.userInfo.serveruid);
  await ben.client.tap('btnMatch');
  // Ben's invitation is already waiting, so Ann's leads straight to a battle. She misses the news
  // of it and has to be brought into that battle after the reconnection.
  await inviteOnDeafLine();
  for (const { battle, client } of both) expect([battle.mock.calls.length, client.sees('RoomWaitPanel')]).toEqual([1, true]);
});

test('an invitation closes on both sides, however it ends', async () => {
  const both = await friends();
  const [ann, ben] = both;
  // Looks at the modules, not at the windows, so a worker that still runs without a window is
  // found too. The same two players go through all the endings in turn, and whatever one ending
  // leaves behind would disturb the next invitation.
  const expectEnd = () => expect(both.map(({ isOpen }) => isOpen('InviteFightFactory'))).toEqual([false, false]);

  await invite(both);
  await ben.client.tap('拒绝');
  await pass(both, 500);
  expectEnd();
  await invite(both);
  await ann.client.tap('取消');
  await pass(both, 500);
  expectEnd();
  await invite(both);
  // Here the inviter's connection is replaced. The server withdraws the invitation for that, which
  // must close both sides.
  ann.sock.reconnect();
  await pass(both, 500);
  expectEnd();
  // An invitation that ended while its receiver was offline closes after the reconnection.
  await invite(both);
  ben.client.cut();
  await pass(both, 6000);
  ben.sock.reconnect();
  await pass(both, 1000);
  expectEnd();
  // An invitation ends the search of the player who gets it.
  ben.client.start('MatchFactory');
  await ben.client.tap('btnMatch');
  expect(ben.client.sees('SearchPanel')).toBe(true);
  await invite(both);
  // The search is not merely hidden by the invitation: it is closed and cancelled on the match
  // server.
  expect([ben.isOpen('MatchFactory'), ben.asked().at(-1)]).toEqual([false, 'type=0&state=1']);
  // Nobody answers. Ben's window refuses by itself when its 20 seconds are over, and that refusal
  // ends Ann's wait before her own 30 are up.
  await pass(both, 20_000);
  expectEnd();
  // It also replaces an invitation that this player was preparing but has not sent.
  ben.client.start('InviteFightFactory', 0, ann.userInfo.serveruid);
  await ben.client.until('btnMatch');
  await invite(both);
  await ben.client.tap('拒绝');
  await pass(both, 500);
  expectEnd();
  // If the friend never sees the invitation, the inviter's window gives up after half a minute.
  ann.client.start('InviteFightFactory', 0, ben.userInfo.serveruid);
  await ann.client.tap('btnMatch');
  expect(await ann.client.sentBy(() => {}, 29_000)).toEqual([]);
  // The cancellation falls between 29 and 30.5 seconds, as the inviter's countdown of 30 demands.
  expect(await ann.client.sentBy(() => {}, 1500)).toEqual(['FRIEND_INVITE_CANCEL']);
  expectEnd();

  await invite(both);
  await ben.client.tap('同意');
  await ben.client.tap('btnMatch');
  await pass(both, 500);
  for (const { battle } of both) expect(battle).toHaveBeenCalledTimes(1);
  // A battle between friends has no room number to show, so `startFight` passes 0 for it.
  expect(ann.runState).toMatchObject({ fight_table_id: ben.runState.fight_table_id, fight_table_show_id: 0 });
  // However long the battle takes to load, the invitation is not withdrawn.
  expect(await ann.client.sentBy(() => {}, 31_000)).not.toContain('FRIEND_INVITE_CANCEL');
  for (const { closeMatch } of both) closeMatch();
  expectEnd();
});
