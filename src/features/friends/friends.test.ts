/*
 * Exercises the friends feature from the tap to the server's records. A test client enters the
 * hall of a game whose server state can be read and changed directly, so tests check both what the
 * client sends and what the server keeps. One client, one player and the same residents serve all
 * tests. `beforeEach` therefore resets the delay, pop-ups, chat, friendships and hearts, while
 * other changes, such as opened factories or faked answers, are undone by the test that made them.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { day } from '../../../server/game/clock';
import { befriend, socialOf } from '../../../server/game/friends/friends';
import type { Player } from '../../../server/game/player/player';
import { TestClient } from '../../../test/node/client';
import { answer } from '../../../test/node/hall';
import { find, findAll, middleOf, tap, texts } from '../../dev';
import { CheckBox, type Input } from '../../engine';
import { app, factories } from '../../framework';
import { friendList, userInfo } from '../../model';
import { FriendChatType } from '../../protocol';
import { t } from '../../tables';
import { bondFill } from './bondPanel';
import { bondStep } from './friendElement';

let client: TestClient;
let player: Player;
let friends: Player[];

/**
 * Finds an input by the class of the panel around it; just the first match counts.
 */
const field = (within: string) => findAll('Input', findAll(within)[0])[0] as Input;

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  const { realm } = client.world.game;
  player = realm.player(userInfo.serveruid)!;
  // Tests pick their friends from the residents by index. The highest index used is 9, so the
  // realm needs at least ten.
  friends = realm.players().filter(({ uid }) => realm.isResident(uid));
  // Sets the level on the server and in the client's model together, so that the two agree.
  player.record.level = userInfo.level = 10;
  factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', 5);
  await client.until('FriendPanel');
  await client.pass(1000);
});

beforeEach(async () => {
  client.delay = undefined;
  // Pop-ups are cleared first, so that none is left over the chat when its back button is tapped.
  for (const pop of [app.popUpManager, app.toppopUpManager]) pop.removeAll();
  if (client.sees('FriendChatPanel')) await client.tap('btnBack');
  // Each player has a social record of their own, so the residents are reset as well. Applications
  // are not covered; tests that add some have to use them up or clear them.
  for (const one of [player, ...friends]) Object.assign(socialOf(one), { friends: {}, hearts: 0 });
  await refreshList();
});

async function refreshList() {
  // The push makes the page request its list again, and the pause leaves time for the answer.
  // Changes made directly in the server's records reach the client this way.
  player.push('FRIEND_REFRESH_LIST', { type: 1 });
  await client.pass(600);
}

async function meet(...others: Player[]) {
  for (const other of others) befriend(player, other);
  await refreshList();
}

const rowOf = ({ record }: Player) => findAll('FriendElement').find((one) => texts(one).includes(record.playername))!;

async function chatWith(friend: Player) {
  tap(findAll('Button', rowOf(friend))[0]);
  // The panel opens with the server's reply and not with the tap, so the test has to wait for it.
  await client.until('FriendChatPanel');
  await client.pass(300);
}

/**
 * Pushes a line to the player as if the friend had just written it, without any action by that
 * friend.
 */
function hear({ uid }: Player, content = 'psst') {
  const chatinfo = { senduid: uid, touid: player.uid, content, sendtime: client.servers.time };
  player.push('FRIEND_CHAT_PUSH', { uid, chatinfo });
}

test.each([
  [0, 1, 0],
  [12, 1, 0],
  [13, 1, 1],
  [25, 1, 2],
  [35, 1, 3],
  [49, 1, 3],
  [50, 1, 4],
  [150, 3, 4],
  [36, 3, 0],
])('a bond of %i at level %i fills its heart to step %i', (friendliness, friendlv, step) => {
  expect(bondStep({ friendliness, friendlv }, [0, 50, 150])).toBe(step);
});

test('the friendship bar fills from one heart to the next', () => {
  const levels = [10, 50, 150];
  // Counted in sixths of the bar: 25 lies halfway from 0 to 50 and gives 3, between 2 and 4.
  // Likewise 100 lies halfway from 50 to 150 and gives 5. Anything past the last level stays at 6.
  expect([0, 25, 50, 100, 150, 999].map((value) => bondFill(value, levels) * 6)).toEqual([2, 3, 4, 5, 6, 6]);
  // With a single level there is no next heart to fill towards, so the bar is full.
  expect(bondFill(0, [10])).toBe(1);
  // An empty table must give step 0 and not fail.
  expect(bondStep({ friendliness: 5, friendlv: 1 }, [])).toBe(0);
});

test('one tap exchanges hearts with all friends, only once a day', async () => {
  const heart = 'FRIEND_KEY_GET';
  // Without friends the tap ends in a message, and nothing is sent.
  expect(await client.sentBy(() => client.tap('一键赠送和领取'))).toEqual([]);
  await meet(friends[6], friends[7]);
  expect(await client.sentBy(() => client.tap('一键赠送和领取'))).toContain(heart);
  // Residents return the favour, so there is something to take now.
  await client.pass(500);
  expect(await client.sentBy(() => client.tap('一键赠送和领取'))).toContain(heart);
  // One heart from each of the two friends.
  expect(socialOf(player).hearts).toBe(2);
  // The client still counts hearts already taken as something to claim; the server decides.
  expect(friendList.isFlag()).toBe(false);
});

test('the friends’ chest opens with enough hearts, and otherwise shows what it holds', async () => {
  const open = 'FRIEND_CHEST_OPEN';
  // With no hearts the tap opens a tip about the chest, which has to be closed before going on.
  expect(await client.sentBy(() => client.tap('FriendChest'))).not.toContain(open);
  await client.pass(500);
  await client.tap('确定');
  await client.pass(500);
  // Opening costs 40, so 41 proves that the price is deducted and the rest kept. The client judges
  // by its own copy of the list, hence the refresh.
  socialOf(player).hearts = 41;
  await refreshList();
  expect(await client.sentBy(() => client.tap('FriendChest'))).toContain(open);
  expect(socialOf(player).hearts).toBe(1);
  await client.tap('确定');
  await client.pass(1000);
});

test('a private chat shows its own messages, and those of others only light a dot', async () => {
  const [first, second] = friends;
  await meet(first, second);
  await chatWith(first);
  const say = async (text: string) => {
    field('FriendChatPanel').type(text);
    return client.sentBy(() => client.tap('发言'));
  };
  // Blank text is not sent at all.
  expect(await say('   ')).toEqual([]);
  // One character over the limit of 60, so the last is cut off.
  field('FriendChatPanel').type('x'.repeat(61));
  expect(field('FriendChatPanel').text).toHaveLength(60);
  expect(await say(' hello ')).toContain('FRIEND_CHAT_TIP_REMOVE');
  // The spaces around the word are gone in the line shown.
  expect(texts()).toContain('hello');
  expect(field('FriendChatPanel').text).toBe('');

  await client.pass(4000);
  // By now a second line has joined the player's own.
  expect(friendList.getChat(first.uid)?.list).toHaveLength(2);
  // A line from someone who is not in the open chat must not trigger any command, such as one that
  // marks it as read.
  expect(await client.sentBy(() => hear(second))).toEqual([]);
  expect(texts()).not.toContain('psst');
  // 0 stands for the friend whose chat is open, 1 for the one with an unread line.
  expect([first, second].map(({ uid }) => friendList.getChat(uid)?.player.chatstate)).toEqual([0, 1]);
  tap(findAll('FriendChatHead').find((one) => texts(one).includes(second.record.playername))!);
  await client.pass(300);
  // The first text in the panel is the name of the current partner, so it shows that the chat has
  // switched.
  expect(findAll('FriendChatPanel').flatMap((panel) => texts(panel))[0]).toBe(second.record.playername);
});

test('an emote and a line-up can be sent in a private chat', async () => {
  await meet(friends[2]);
  await chatWith(friends[2]);
  const sent = [];
  // Each pair is a path of taps: the first opens the choice, the second makes it.
  for (const controls of [
    ['btnFace', 'FaceButton'],
    ['阵容分享', '分享'],
  ]) {
    for (const control of controls) await client.tap(control);
    sent.push(client.lastSent('FRIEND_CHAT_SEND'));
  }
  expect(sent).toMatchObject([1, 3].map((type) => ({ type, touid: friends[2].uid })));
});

test('an emote or a message that is sent twice on a slow line arrives twice', async () => {
  await meet(friends[3]);
  await chatWith(friends[3]);
  // Answers take 300 but taps follow every 100, so the second message leaves before the first is
  // answered.
  client.delay = () => 300;
  for (const face of ['btnFace', 'FaceButton', 'btnFace', 'FaceButton']) {
    tap(face);
    await client.pass(100);
  }
  for (let times = 0; times < 2; times++) {
    field('FriendChatPanel').type('hi');
    tap('发言');
    await client.pass(100);
  }
  await client.pass(1000);
  const { lines } = socialOf(player).friends[friends[3].uid];
  const { face, text } = FriendChatType;
  // Reads the server's record and keeps the player's own lines, since the friend may have answered
  // in between.
  expect(lines.filter(({ senduid }) => senduid === player.uid).map(({ type }) => type)).toEqual([face, face, text, text]);
});

test('the newest message of a friend who is chosen in a chat is shown at once, since the next one goes to them', async () => {
  await meet(friends[3], friends[4]);
  await chatWith(friends[3]);
  // Twelve lines are meant to outgrow the view, so that the newest shows only if the chat scrolls
  // to the end.
  for (let line = 1; line <= 12; line++) hear(friends[4], `line ${line}`);
  await client.pass(300);
  // The delay of 800 outlasts the pause of 300 below, so the line has to appear without waiting
  // for the server.
  client.delay = () => 800;
  tap(findAll('FriendChatHead').find((head) => texts(head).includes(friends[4].record.playername)));
  await client.pass(300);
  // A smaller y is higher up: the newest line must stand above the controls and not behind or
  // below them.
  expect(middleOf(find('line 12')).y).toBeLessThan(middleOf(find('阵容分享')).y);
});

test('lines that arrive quickly on a slow line leave the chat free to answer', async () => {
  await meet(friends[3]);
  await chatWith(friends[3]);
  client.delay = () => 300;
  // Empties the log, so that the count below covers these two lines alone.
  client.sent.length = 0;
  for (let times = 0; times < 2; times++) hear(friends[3]);
  await client.pass(400);
  // Each line is marked as read with a command of its own, and the loading screen must not be up
  // while the answers are under way.
  expect([client.timesSent('FRIEND_CHAT_TIP_REMOVE'), client.sees('TurnLoad')]).toEqual([2, false]);
});

test('a switch that is turned on and off on a slow line ends up off, with a message for each change', async () => {
  const turnTwice = async (text: string) => {
    client.delay = () => 300;
    // The first pause of 200 is shorter than the delay, so the second tap comes before the first
    // answer. The pause of 1000 lets both answers arrive.
    for (const pause of [200, 1000]) {
      tap(text);
      await client.pass(pause);
    }
    client.delay = undefined;
    return texts().filter((line) => /^已(开启|关闭)/.test(line));
  };
  expect(await turnTwice('屏蔽好友游戏邀请')).toEqual(['已开启屏蔽好友游戏邀请', '已关闭屏蔽好友游戏邀请']);
  await client.open('FriendManagerFactory', 'FriendManagerPanel', 1);
  expect(await turnTwice('屏蔽好友申请')).toEqual(['已开启屏蔽好友申请', '已关闭屏蔽好友申请']);
  const { noInvitations, noApplications } = socialOf(player);
  // The server's own flags must be back at false too, not just the boxes on the screen.
  expect([noInvitations, noApplications]).toEqual([false, false]);
  factories.get('FriendManagerFactory').disposeFactory();
});

test('a switch that the server refuses to turn stays as it was, and the player reads why', async () => {
  const turn = async (text: string) => {
    await client.tap(text);
    await client.until('Not now');
    // The same text can match other nodes as well, so the check box is picked out by its class.
    const { checked } = findAll(text).find((node) => node instanceof CheckBox) as CheckBox;
    return [checked, texts().some((line) => /^已(开启|关闭)/.test(line))];
  };
  for (const command of ['FRIEND_BLACK_INVITATION', 'FRIEND_APPLY_SHIELD'] as const)
    answer(command, { status: 1, info: 'Not now' });
  // The box is unchecked again, and no message claims a change.
  expect(await turn('屏蔽好友游戏邀请')).toEqual([false, false]);
  await client.open('FriendManagerFactory', 'FriendManagerPanel', 1);
  expect(await turn('屏蔽好友申请')).toEqual([false, false]);
  vi.restoreAllMocks();
  factories.get('FriendManagerFactory').disposeFactory();
});

test('the status menu sets the line that friends see, unless the server refuses it', async () => {
  const choose = async (line: string) => {
    for (const what of ['statusbg', t(line)]) await client.tap(what);
    return [friendList.onlinemsg, client.sees('已成功更新状态'), client.sees('StateTextMenu')];
  };
  answer('UD_PATEON_LINE_MSG', { status: 1, info: 'Not now' });
  // The page closes the menu on success only; after a refusal it is gone because the tap on the
  // line also counts as the next tap anywhere.
  expect(await choose('state_text_3')).toEqual([0, false, false]);
  vi.restoreAllMocks();
  // The lines are counted from 0, so the third has the id 2.
  expect(await choose('state_text_3')).toEqual([2, true, false]);
});

// Each case uses a friend of its own; the last column is the index among the residents.
test.each([
  ['删除好友', '确定', 'FRIEND_DELETE', 8],
  ['拉黑', '拉黑', 'FRIEND_BLACK', 9],
] as const)('%s on a friend’s card asks for confirmation, and then removes the friend', async (action, consent, command, who) => {
  await meet(friends[who]);
  await client.open('MemberInfoFactory', 'FriendInfoPanel', friends[who].uid, 1);
  // The first tap must only ask; the command may leave with the consent.
  expect(await client.sentBy(() => client.tap(action))).toEqual([]);
  expect(await client.sentBy(() => client.tap(consent))).toContain(command);
  expect([client.sees('FriendInfoPanel'), client.count('FriendElement')]).toEqual([false, 0]);
});

test('a refused list of applicants is still shown, without an error message', async () => {
  await client.open('FriendManagerFactory', 'FriendManagerPanel', 1);
  // The status marks a refusal, yet the reply carries a list, which has to be shown all the same.
  client.tell('FRIEND_APPLY_LIST', { status: 1, info: 'Busy', addbuddylist: [{ serveruid: 5, playername: 'Zoe' }] });
  await client.pass(300);
  expect([client.sees('Zoe'), client.sees('Busy')]).toEqual([true, false]);
  factories.get('FriendManagerFactory').disposeFactory();
});

test('an open list of applicants shows each one who arrives', async () => {
  await client.open('FriendManagerFactory', 'FriendManagerPanel', 1);
  for (const { uid, record } of friends.slice(0, 2)) {
    // Written straight into the server's record while the panel is open, so the name can appear
    // only if the client learns of the change by itself.
    socialOf(player).applications.push(uid);
    client.world.game.realm.tellChanges(player);
    await client.pass(1500);
    expect(texts(findAll('ApplyTabContainer')[0])).toContain(record.playername);
  }
  socialOf(player).applications = [];
  factories.get('FriendManagerFactory').disposeFactory();
});

test('accepting an expired application removes it from the list', async () => {
  socialOf(player).applications.push(friends[4].uid);
  await client.open('FriendManagerFactory', 'ApplyTabElement', 1);
  // Withdrawn after the client has loaded it, so the client accepts something the server no longer
  // knows.
  socialOf(player).applications = [];
  // The second command fetches the list anew, which is what clears the stale entry.
  expect(await client.sentBy(() => client.tap('一键同意'))).toEqual(['FRIEND_AGREE', 'FRIEND_APPLY_LIST']);
  expect([client.sees('申请已失效'), client.count('ApplyTabElement')]).toEqual([true, 0]);
  factories.get('FriendManagerFactory').disposeFactory();
});

test('the invitation window hands out its gift once a day, also while it stays open', async () => {
  await client.open('InviteFriendFactory', 'InviteFriendPanel');
  const tapGift = () => client.sentBy(() => client.tap('CommonStateItemElement'));
  expect(await tapGift()).toEqual(['INVITATION_DAY_GET_REWARDS', 'INVITATION_FRIEND_INFO']);
  // A second tap on the same day sends nothing.
  expect(await tapGift()).toEqual([]);
  await client.tap('确定');
  // Moves the server's clock on by a day while the window stays open; the gift must become
  // available without reopening it.
  client.servers.time += day;
  await client.pass(1000);
  expect(await tapGift()).toContain('INVITATION_DAY_GET_REWARDS');
  factories.get('InviteFriendFactory').disposeFactory();
});

test('players can be found by their number and asked once, and their applications accepted', async () => {
  client.start('FriendManagerFactory');
  await client.until('RecommendTabElement');
  const stranger = friends[3];
  // The letter is dropped, which leaves ten digits, and the field keeps nine of them.
  field('FriendManagerPanel').type('12a34567890');
  expect(field('FriendManagerPanel').text).toBe('123456789');
  field('FriendManagerPanel').type(`${stranger.uid}`);
  await client.tap('搜索');
  await client.until('搜索结果');
  // The one result replaces the recommendations, and the search field is emptied.
  expect([client.count('RecommendTabElement'), field('FriendManagerPanel').text]).toEqual([1, '']);
  await client.tap('加为好友');
  // The button disappears after the request, so the same player cannot be asked twice from here.
  expect(client.count('加为好友')).toBe(0);

  // The application is added before its tab is opened, so that the tab finds it there.
  socialOf(player).applications.push(friends[5].uid);
  await client.tap('申请');
  await client.tap('一键同意');
  expect(socialOf(player).friends).toHaveProperty(`${friends[5].uid}`);
  // Waiting for the note about an empty list shows that the accepted application has left it.
  await client.until('暂无申请信息');
  factories.get('FriendManagerFactory').disposeFactory();
  await client.pass(500);
});
