/*
 * Plays the union pages through a test client, tapping what the screen shows, while the game
 * server's own functions set up unions, members and messages. One client serves all the tests, so
 * its player, counts and open tab carry over from one to the next. Before each test the player is
 * taken out of the union, and a test that needs one calls lead. Changes made directly on the
 * server's records reach the screen through settle or the passing of time. Results are checked on
 * the screen, in the requests sent and in the server's records.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { day } from '../../../server/game/clock';
import { count } from '../../../server/game/player/counters';
import { grant } from '../../../server/game/player/items';
import { addMember, contribute, createUnion, departure, removeMember, speak, unionOf } from '../../../server/game/union/registry';
import { logInAs, makeVeteran } from '../../../server/testing';
import { TestClient } from '../../../test/node/client';
import { HallCollection } from '../../common';
import { findAll, tap, texts } from '../../dev';
import type { Node } from '../../engine';
import { app, factories } from '../../framework';
import { type DiceEntity, diceList, userInfo } from '../../model';
import { applicationOutdated, commands } from '../../protocol';
import { DataBase } from '../../tables';
import type { FightDiceTabContainer } from '../dice/lineup/fightDiceTab';
import type { Stepper } from './cells';
import type { UnionChatPanel } from './chat/chatPanel';
import type { UnionDetailPanel } from './detail/detailPanel';
import type { ChangeDiceElement } from './help/cells';
import { unionHelps } from './model/help';
import { UnionDetailInfo, type UnionPlayerVo } from './model/unions';
import type { UnionStationPanel } from './stationPanel';
import { placeOf } from './task/taskPanel';

let client: TestClient;
const [diamonds, trophies, experience, swapCoin] = [1000002, 1000005, 1000004, 1000047];

/**
 * Takes the first match and casts it to the type asked for. With no match it is undefined, which
 * the type does not tell.
 */
const shown = <T extends Node>(name: string) => findAll(name)[0] as T;

/** Leaves nothing open. */
async function clean() {
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
  await client.pass(1500);
  // Cleared after the wait, so that effects which appear during it go as well.
  app.topEffectLayer.clear();
}

beforeAll(async () => {
  client = new TestClient();
  await Promise.all([import('../dice/info'), import('./page')]);
  await client.enterHall();
  const dice = DataBase.getTableByName('dice').filter(({ quality }) => quality === 3);
  await client.give(
    { id: experience, num: 5000 },
    { id: trophies, num: 1600 },
    { id: diamonds, num: 1000 },
    { id: swapCoin, num: 1 },
  );
  // Five dice of quality 3 get 12 copies each. The swaps below use dice of that quality and move
  // 10 copies at a time.
  await client.give(...dice.slice(0, 5).map(({ articleid }) => ({ id: articleid, num: 12 })));
  // The experience given above brings up the notice of a new level, which has to be confirmed
  // before the hall can be used.
  await client.until('等级提升');
  await client.tap('确定');
  await clean();
  factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', 4);
  await client.until('UnionPanel');
  await client.pass(1000);
});

/**
 * Counts up so that the unions made by lead have different names within one run.
 */
let founded = 0;
const realmOf = () => client.world.game.realm;
/**
 * Looked up at each call, since the player changes unions between tests. It expects the player to
 * be in one.
 */
const ownUnion = () => unionOf(realmOf(), client.player)!;

async function settle() {
  // The records were changed without a request from the client, so the server has to be told to
  // bring the client up to date.
  client.world.game.synchronise(client.player);
  await client.pass(600);
}

beforeEach(async () => {
  await clean();
  // Leaving a union brings a new list of recommended ones, whatever was searched before.
  if (!userInfo.unionid) await lead();
  // The station opens again on the tab that was open last. Choosing the chat here lets the next
  // test start from it, whichever tab the previous one used.
  await client.tap('聊天');
  removeMember(ownUnion(), realmOf(), client.player, 'left');
  // Moves the departure far into the past, so that the player does not count as having just left.
  departure(client.player).at = 0;
  await settle();
});

/** The player leads a new union that has unlocked help and swaps. */
async function lead() {
  const union = createUnion(realmOf(), client.player, {
    name: `Union ${++founded}`,
    iconid: 1001,
    joinstatus: 1,
    needtrophy: 600,
  });
  // Given before settle, so the client learns of the union and of its contribution together.
  contribute(union, client.player, 120);
  await settle();
}

/** A veteran on another socket, with a coin for epic swaps. */
async function stranger(name: string) {
  const { uid, socket } = await logInAs(client.world, name);
  const self = realmOf().player(uid)!;
  makeVeteran(client.world, self);
  grant(self, [{ id: swapCoin, num: 1 }], () => 0.5);
  // self is the record on the server, for checks and direct changes; the socket sends requests as
  // that player would.
  return { self, socket };
}

async function member(name: string) {
  const one = await stranger(name);
  // Joins through the registry without an application, so lead must have run before.
  addMember(ownUnion(), realmOf(), one.self);
  return one;
}

const chooseDie = (die: DiceEntity) =>
  tap((findAll('ChangeDiceElement') as ChangeDiceElement[]).find(({ vo }) => vo?.diceid === die.diceid)!);

test('the advanced union search can be adjusted again after a search without results', async () => {
  // The second round is the point of the test: the form has to open and work again after the first
  // search found nothing.
  for (const _ of [1, 2]) {
    await client.tap('高级');
    await client.pass(300);
    const [, level] = findAll('Stepper');
    // Nine taps are enough to go from level 1 to level 10.
    for (let step = 1; step < 10; step++) tap(findAll('plus', level)[0]);
    await client.tap('搜索');
    expect(client.lastSent('SEARCH_UNION')).toMatchObject({ searchtype: 2, level: 10 });
    expect(client.count('LegionElement')).toBe(0);
  }
});

test('an officer lets one applicant in and turns another away', async () => {
  await lead();
  // lead founds unions with a joinstatus of 1. With 0 the applications wait for an officer's
  // decision.
  ownUnion().joinstatus = 0;
  const applicants = [await stranger('Cy'), await stranger('Di')];
  for (const { socket } of applicants) socket.send('UNION_APPLY', { lid: ownUnion().unionid });
  for (const control of ['btnApply', '申请列表', '同意', '拒绝']) await client.tap(control);
  expect(client.sees('暂无公会申请记录')).toBe(true);
  // Sorting puts the 0 of the rejected player first, so it does not matter which of the two was
  // let in.
  expect(applicants.map(({ self }) => self.record.unionid).sort()).toEqual([0, userInfo.unionid]);
  expect(texts()).toContain('在线：2/2');
});

test('an open list of union applicants shows new ones, and a closed one requests nothing', async () => {
  await lead();
  ownUnion().joinstatus = 0;
  for (const control of ['btnApply', '申请列表']) await client.tap(control);
  const apply = async (name: string) => {
    // Resolves to the requests that the officer's client sends while the application comes in, not
    // to those of the applicant.
    const { socket } = await stranger(name);
    return client.sentBy(() => socket.send('UNION_APPLY', { lid: ownUnion().unionid }), 1500);
  };
  for (const name of ['Gil', 'Hal']) {
    await apply(name);
    expect(client.sees(name)).toBe(true);
  }
  await clean();
  // With the window closed, the same application must not make the client ask for the list.
  expect(await apply('Ida')).toEqual([]);
});

// An outdated application means that the list on display is old, so it is requested again. Another
// refusal leaves the list alone.
test.each([
  [applicationOutdated, ['APPLY_JOIN_INFO']],
  [1, []],
])('a decision refused with status %i is explained, and followed by %j', async (status, asked) => {
  await lead();
  for (const control of ['btnApply', '申请列表']) await client.tap(control);
  // The refusal is handed to the client directly, so no real application is needed.
  expect(await client.sentBy(() => client.tell('AGREE_JOIN', { status, info: 'Too late' }))).toEqual(asked);
  await client.until('Too late');
});

test('two members ask for dice and give them to each other', async () => {
  await lead();
  const { socket } = await member('Ed');
  const [die] = diceList.getDiceChangeList(1);
  await client.give({ id: die.dice!.articleid, num: 5 });
  await clean();
  // Read after the copies were granted, so that the later differences come from the donations
  // alone.
  const before = die.hasnum;
  for (const control of ['公会互助', '助力骰子']) await client.tap(control);
  await client.pass(300);
  chooseDie(die);
  for (const control of ['选用', '确定']) await client.tap(control);
  // At this point the list holds just the player's own request, so the first entry is the one to
  // give to.
  socket.send('UNION_HELP_OTHER', { lid: unionHelps.list[0].id });
  await client.pass(500);
  expect(die.hasnum).toBe(before + 1);

  socket.send('UNION_HELP_REQUEST', { id: die.diceid });
  await client.until('Ed需要助力');
  expect(await client.sentBy(() => client.tap('捐赠'))).toEqual(['UNION_HELP_OTHER', 'UNION_HELP_LIST']);
  // The copy received and the copy given cancel out, and each of the two requests has one copy.
  expect([die.hasnum, ...unionHelps.list.map(({ num }) => num)]).toEqual([before, 1, 1]);
});

test('every tap on Donate gives a copy, however slow the line is', async () => {
  await lead();
  const { socket } = await member('Flo');
  const [die] = diceList.getDiceChangeList(1);
  await client.give({ id: die.dice!.articleid, num: 9 });
  await clean();
  const before = die.hasnum;
  await client.tap('公会互助');
  socket.send('UNION_HELP_REQUEST', { id: die.diceid });
  await client.until('Flo需要助力');
  client.delay = () => 300;
  for (let times = 0; times < 6; times++) {
    tap('捐赠');
    // One second between taps leaves time for the answer over the slow line, so each tap counts as
    // a separate donation.
    await client.pass(1000);
  }
  client.delay = undefined;
  // Nine copies were granted, so six donations cannot fail for want of dice.
  expect(before - die.hasnum).toBe(6);
});

test('quick taps on Donate give nothing to a request that moves up under the finger, until the player pauses', async () => {
  await lead();
  const members = [await member('Kim'), await member('Lou')];
  const [die] = diceList.getDiceChangeList(1);
  await client.give({ id: die.dice!.articleid, num: 9 });
  await clean();
  await client.tap('公会互助');
  for (const { socket } of members) socket.send('UNION_HELP_REQUEST', { id: die.diceid });
  await client.until('Lou需要助力');
  const [first, second] = ownUnion().wishes;
  // Two more copies fill the first request. It then leaves the list and the second one moves to
  // where the finger is.
  first.num = first.maxnum - 2;
  client.delay = () => 300;
  // Twenty taps, 150 ms apart, go on for three seconds, well past the moment when the first
  // request is full.
  for (let times = 0; times < 20; times++) {
    tap('捐赠', findAll('捐赠').length - 1);
    await client.pass(150);
  }
  client.delay = undefined;
  // The first request got exactly its two missing copies, and none of the other taps reached the
  // second.
  expect([first.num, second.num]).toEqual([first.maxnum, 0]);
  await client.pass(600);
  await client.tap('捐赠');
  // After a pause of 600 ms a tap is taken as meant for the request now in that place.
  expect(second.num).toBe(1);
});

test.each([
  ['公会互助', 'UNION_HELP_LIST'],
  ['公会任务', 'UNION_TASK_INFO'],
] as const)('the tab %s that stays open at midnight shows the new day', async (tab, command) => {
  await lead();
  await client.tap(tab);
  client.servers.time += day;
  // Nothing is tapped: the empty action just lets a second pass in which the client has to ask by
  // itself.
  expect(await client.sentBy(() => {}, 1000)).toContain(command);
});

test('an expired dice request that is still listed reloads the list only now and then', async () => {
  await lead();
  await client.tap('公会互助');
  // endtime 1000 lies before nowtime 5000, so the entry counts as expired from the start.
  const stale = { nowtime: 5000, exchangeinfo: [{ id: 1, diceid: 1001, maxnum: 5, endtime: 1000 }] };
  const before = client.timesSent('UNION_HELP_LIST');
  // 160 rounds of 50 ms make 8 seconds. The stale list is told again in each round, so a real
  // answer cannot end the situation, and yet just two requests may go out.
  for (let frames = 0; frames < 160; frames++) {
    client.tell('UNION_HELP_LIST', stale);
    await client.pass(50);
  }
  expect(client.timesSent('UNION_HELP_LIST') - before).toBe(2);
});

test('a member’s swap offer can be accepted for one of the offered dice', async () => {
  await lead();
  const { socket } = await member('Flo');
  const [wanted, first, second] = diceList.getDiceChangeList(3);
  // Flo asks for the wanted die and offers a choice of two, joined by a comma in str.
  socket.send('UNION_CHANGE_SEND', { id: wanted.diceid, str: `${first.diceid},${second.diceid}` });
  await client.give({ id: wanted.dice!.articleid, num: 10 }, { id: swapCoin, num: 1 });
  await clean();
  const before = [wanted.hasnum, second.hasnum];
  for (const control of ['公会互助', '交换']) await client.tap(control);
  const window = shown('ChangeDiceAlert');
  expect(texts(window)).not.toContain('或');
  tap(findAll('ChangeDiceIcon', window)[0]);
  // The same kind of button is tapped twice: first to accept the chosen die, then to confirm the
  // swap.
  for (const _ of ['choice', 'confirmation']) await client.tap('CurrencyButton');
  // Ten copies go each way, and the die received is the second of those offered.
  expect([wanted.hasnum, second.hasnum]).toEqual([before[0] - 10, before[1] + 10]);
  await client.until('交换成功');
});

test('the reward box of a union task can be claimed only when the task is done', async () => {
  await lead();
  // One win finishes one task, which makes its reward ready while the next stays open.
  count(client.player, realmOf().now(), 'wins');
  await client.tap('公会任务');
  // findAll gives the lower rows first here, so the list is turned round to let index 0 mean the
  // top row.
  const tapBox = (index: number) => client.sentBy(() => tap(findAll('rewardBox').toReversed()[index]));
  expect(await tapBox(1)).toEqual([]);
  // The claim is followed by the two requests that bring the tasks and the union's progress up to
  // date.
  expect(await tapBox(0)).toEqual(['UNION_TASK_REWARD', 'UNION_TASK_INFO', 'UNION_INFO']);
  expect(client.lastSent('UNION_TASK_REWARD')).toMatchObject({ id: 2 });
});

test('a union is founded with the values of the form, and then has its own page', async () => {
  expect(client.sees('UnionStationPanel')).toBe(false);
  await client.tap('Tea Thieves');
  // Applying to this union does not make the player a member yet, so founding one is still
  // possible afterwards.
  await client.tap('申请加入');
  await client.until('申请成功');
  await clean();

  await client.tap('创建');
  await client.pass(500);
  const form = shown('CreateLegion');
  const [stepper] = findAll('Stepper', form) as Stepper[];
  for (const name of ['plus', 'minus', 'minus']) tap(findAll(name, stepper)[0]);
  // The same 600 has to turn up as needtrophy in the request below.
  expect(stepper.value).toBe(600);
  tap(findAll('任何人', form)[0]);
  const [name] = findAll('Input', form) as (Node & { type(text: string): void; text: string })[];
  name.type('骰子骰子骰子骰子');
  // Eight characters were typed and the field keeps six.
  expect(name.text).toBe('骰子骰子骰子');
  tap(findAll('NCostButton', form)[0]);
  await client.pass(1000);
  expect(client.lastSent('CREATE_LEGION_INFO')).toMatchObject({ name: '骰子骰子骰子', joinstatus: 1, needtrophy: 600 });
  expect(client.sees('UnionStationPanel')).toBe(true);
  expect(client.sees('骰子骰子骰子')).toBe(true);
});

test('officers can change the union’s notice, name and rules, which the page shows at once', async () => {
  await lead();
  tap(shown<UnionStationPanel>('UnionStationPanel').icon);
  await client.until('UnionDetailPanel');
  await client.pass(500);
  const panel = shown<UnionDetailPanel>('UnionDetailPanel');
  await client.tap('设置');
  await client.until('ModifyLegionPanel');
  await client.tap('更改团名');
  await client.pass(500);
  (findAll('Input', shown('UnionChangeNamePanel'))[0] as Node & { type(text: string): void }).type('Six');
  client.delay = () => 300;
  await client.tap('确定');
  // The next name costs diamonds, which only the answer tells.
  tap('更改团名');
  await client.pass(100);
  // The answer is still on its way, so the second tap must not have opened the window with the old
  // price.
  expect(client.sees('UnionChangeNamePanel')).toBe(false);
  client.delay = undefined;
  await client.pass(500);
  await client.tap('修改');
  await client.pass(500);
  expect(client.lastSent('UPDATE_UNION_APPLY')).toMatchObject({ joinstatus: 1, needtrophy: 600 });
  // The new name has to appear in two places at once, as the change goes to each model that holds
  // the union.
  expect(findAll('Six').length).toBe(2);

  tap(panel.btnEdit);
  (findAll('Input', panel)[0] as Node & { type(text: string): void }).type('Tea at six');
  tap(panel.btnAnnounce);
  await client.pass(500);
  // Closes the detail window, so the notice found next is the one on the station page.
  await clean();
  expect(client.sees('Tea at six')).toBe(true);
});

test('a member’s card stays open after a promotion, and closes when the member is expelled', async () => {
  await lead();
  const { self: bo } = await member('Bo');
  await client.until('在线：2/2');
  await factories.get('MemberInfoFactory').prepare();
  tap(shown<UnionStationPanel>('UnionStationPanel').icon);
  await client.tap('Bo');
  // Expelling works from the same card only if the promotion left it open.
  for (const order of ['晋升', '踢出']) {
    await client.tap(order);
    await client.tap('确定');
  }
  await client.pass(500);
  // The expelled player is in no union, the card is gone and one row is left in the member list.
  expect([bo.record.unionid, client.sees('MemberInfoPanel'), client.count('UnionPlayerElement')]).toEqual([0, false, 1]);
  expect(texts()).toEqual(expect.arrayContaining(['在线：1/1', expect.stringMatching(/^1\/\d\d$/)]));
  // With one member left, the union's trophies equal the player's own score, so the number appears
  // twice. It would not if the expelled member's trophies were still counted.
  expect(findAll(`${client.player.record.score}`, shown('UnionDetailPanel'))).toHaveLength(2);
  await clean();
});

test('union members are sorted by presence, office and donations', () => {
  const row = (uid: number, state: number, unionposition: number, donation: number) =>
    ({ uid, state, unionposition, donation }) as UnionPlayerVo;
  const detail = new UnionDetailInfo();
  // Player 1 has the highest office and donation but a state of 1, so comes last. Among the rest,
  // 5 leads by office, 2 by donation, and 3 and 4 are equal up to the uid.
  detail.playerlist = [row(1, 1, 3, 90), row(4, 0, 0, 5), row(3, 0, 0, 5), row(2, 0, 0, 9), row(5, 0, 2, 0)];
  detail.sortPlayer();
  expect(detail.playerlist.map(({ uid }) => uid)).toEqual([5, 2, 3, 4, 1]);
});

test('a private message is sent only to the member it names, and not at all if that name is damaged', async () => {
  await lead();
  const [realm, union] = [realmOf(), ownUnion()];
  const friend = { senduid: 77, playername: 'Bo', unionposition: 0, photo: 1001 };
  // Two whispers from the same sender, so that the older one has to lose its offer of a room.
  for (const content of ['first', 'second'])
    speak(realm, union, { ...friend, touid: userInfo.serveruid, type: 3, subtype: 0, content });
  speak(realm, union, { ...friend, type: 1, subtype: 0, content: 'hello' });
  speak(realm, union, { ...friend, senduid: 78, playername: 'Cy', type: 1, subtype: 0, content: 'welcome' });
  await client.pass(500);
  // Only the newest whisper offers a room.
  expect(client.count('开私房')).toBe(1);

  const panel = shown<UnionChatPanel>('UnionChatPanel');
  // Climbs two levels from the words to reach the whole message, and taps the last picture found
  // there, which is the sender's head.
  const tapHeadBeside = (words: string) => tap(findAll('Picture', findAll(words)[0].parent?.parent as Node).at(-1)!);
  const whisper = async (more: string) => {
    tapHeadBeside('hello');
    await client.tap('私聊');
    // Choosing the private chat has already put the addressee into the input, so the text is added
    // behind it and not in its place.
    panel.inputTxt.type(panel.inputTxt.text + more);
  };
  await whisper('psst');
  // Opening another member's menu does not change the addressee.
  tapHeadBeside('welcome');
  tap('welcome');
  await client.tap('发言');
  // The addressee travels as touid, and the content is free of the name shown in the input.
  expect(client.lastSent('UNION_CHAT_SEND')).toMatchObject({ type: 3, touid: 77, content: 'psst' });
  await whisper('x');
  // Cutting off the first character damages the addressee's name. The input is then emptied as a
  // whole, so the remaining words cannot go out to the whole union.
  panel.inputTxt.type(panel.inputTxt.text.slice(1));
  expect(panel.inputTxt.text).toBe('');
  expect(await client.sentBy(() => client.tap('发言'))).toEqual([]);
});

test('the dice page leads to the union’s chat after sharing a line-up, not after a line written before', async () => {
  await lead();
  for (const words of ['hello', 'hello again']) {
    shown<UnionChatPanel>('UnionChatPanel').inputTxt.type(words);
    // The answer to the written line arrives after the player has turned to the dice page, where
    // it must not pull the player back to the chat.
    client.delay = () => 500;
    tap('发言');
    client.turnTo(HallCollection.Function_Hall_Dice);
    await client.pass(2000);
    client.delay = undefined;
    expect(['DicePanel', 'UnionChatPanel'].map(client.sees)).toEqual([true, false]);
    // Sharing does lead to the chat. The second round of the loop shows that an earlier share is
    // not remembered for the next line.
    tap(shown<FightDiceTabContainer>('FightDiceTabContainer').formation.btnShare);
    await client.pass(2000);
    expect(['DicePanel', 'UnionChatPanel'].map(client.sees)).toEqual([false, true]);
  }
});

test('a chat invitation to a room that is gone is deleted as soon as it arrives', async () => {
  await lead();
  const scene = factories.get('SceneFactory');
  const { code } = client.world.game.realm.rooms.keep(userInfo.serveruid, 1, 0);
  // The room is cancelled before the invitation goes out, so the invitation points to a room that
  // no longer exists when it comes back as a message.
  scene.dispatchAction('.union.chat.cancel.room', code);
  scene.dispatchAction('.union.chat.create.room', [1, code]);
  await client.pass(1000);
  expect(client.lastSent('UNION_CHAT_SEND')).toMatchObject({ type: 1, roomid: code, roomtype: 1 });
  // The client asks for the deletion by itself, and the button to join is not left on the screen.
  expect(client.sent).toContain(commands.UNION_CHAT_DELETE.id);
  expect(client.sees('加入对局')).toBe(false);
});

test('a swap is offered with up to three dice of the same quality, and taken back', async () => {
  await lead();
  const dice = diceList.getDiceChangeList(3);
  await client.give(...dice.map((die) => ({ id: die.dice!.articleid, num: 10 })));
  const { socket } = await member('Jo');
  // Jo's offer gives the player something to accept later, which shows whether the swap coin is
  // free.
  socket.send('UNION_CHANGE_SEND', { id: dice[1].diceid, str: `${dice[0].diceid}` });
  await clean();
  for (const control of ['公会互助', '交换骰子']) await client.tap(control);
  await client.until('DiceChangeAlert');
  await client.tap('史诗');
  chooseDie(dice[0]);
  await client.tap('选用');
  await client.until('ChangeSelectDiceAlert');
  await client.pass(500);
  // The fourth finds no room, and the second goes again.
  for (const die of [dice[1], dice[2], dice[3], dice[4], dice[2]]) chooseDie(die);
  await client.tap('交换');
  await client.until('ChangeDiceConfirmAlert');
  await client.tap('确定');
  await client.pass(500);
  // After the taps dice[1] and dice[3] remain. Without the first die they stand at positions 0 and
  // 2, hence the gap in the pattern.
  const [first, , third] = dice.slice(1).map(({ diceid }) => diceid);
  expect(client.lastSent('UNION_CHANGE_SEND')).toMatchObject({ id: dice[0].diceid, str: `${first},${third}` });
  const offered = dice[1];
  const before = offered.hasnum;
  // The only coin is tied up in the offer, and comes back with the dice.
  await client.tap('交换');
  expect(client.sees('交换币不足，不能交换')).toBe(true);
  await client.tap('撤回');
  await client.tap('确定');
  await client.pass(500);
  // The offer had taken 10 copies of this die, and taking it back returns them all.
  expect(offered.hasnum).toBe(before + 10);
  expect(client.sees('撤回')).toBe(false);
  await client.tap('交换');
  // The same tap that failed for want of a coin now opens the window, so the coin has come back
  // too.
  expect(client.sees('ChangeDiceAlert')).toBe(true);
});

test('the union’s points track is filled up to the points reached, and a little past the last step', () => {
  const steps = [10, 30, 60];
  // The stretch before the first reward is one interval of 120 long, not the full margin of 134,
  // so 0 points start at 14.
  expect([0, 10, 20, 30, 99].map((points) => Math.round(placeOf(points, steps)))).toEqual([14, 134, 194, 254, 419]);
});

test('a reconnection leaves the page of the union as it is, unless the player has been expelled meanwhile', async () => {
  await lead();
  const leaves = vi.fn();
  shown('UnionStationPanel').on('leave', leaves);
  const reconnect = async (meanwhile = () => {}) => {
    client.cut();
    await client.until('重新连接');
    // Runs while the line is cut, so the client cannot learn of the change before it is connected
    // again.
    meanwhile();
    await client.tap('重新连接');
    await client.pass(1000);
  };
  await reconnect();
  // The station must not even leave for a moment and return, which a look at the finished screen
  // would miss.
  expect(leaves).not.toHaveBeenCalled();
  await reconnect(() => {
    departure(client.player).isExpelled = true;
    removeMember(ownUnion(), realmOf(), client.player, 'expelled');
  });
  expect([client.sees('UnionStationPanel'), client.sees('UnionRecommendPanel')]).toEqual([false, true]);
  // The notice of the expulsion may appear once, not once for each message that reports it.
  expect(client.count('您已被请离公会')).toBe(1);
});
