import { beforeAll, expect, test } from 'vitest';
import { allUnions, enroll, speak } from '../../../server/game/union/book';
import { player } from '../../../server/testing';
import { TestClient } from '../../../test/node/client';
import { findAll, tap } from '../../dev';
import type { Node } from '../../engine';
import { app, factories } from '../../framework';
import { type DiceEntity, diceList, userInfo } from '../../model';
import { commands } from '../../protocol';
import { DataBase } from '../../tables';
import type { Stepper } from './cells';
import type { UnionChatPanel } from './chat/chatPanel';
import type { UnionDetailPanel } from './detail/detailPanel';
import type { ChangeDiceElement } from './help/cells';
import type { UnionHelpPanel } from './help/helpPanel';
import { unionHelps } from './model/help';
import { UnionDetailInfo, type UnionPlayerVo } from './model/unions';
import type { UnionStationPanel } from './stationPanel';
import { placeOf } from './task/taskPanel';

let client: TestClient;
const [diamonds, trophies, experience, swapCoin] = [1000002, 1000005, 1000004, 1000047];

const shown = <T extends Node>(name: string) => findAll(name)[0] as T;

/** Leaves nothing open. */
async function clean() {
  app.toppopUpManager.removeChildrens();
  app.popUpManager.removeChildrens();
  app.topEffectLayer.clear();
  await client.pass(500);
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
    { id: swapCoin, num: 2 },
  );
  await client.give(...dice.slice(0, 5).map(({ articleid }) => ({ id: articleid, num: 12 })));
  await client.until('等级提升');
  await client.tap('确定');
  await clean();
  factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', 4);
  await client.until('UnionPanel');
  await client.pass(1000);
});

test('a player founds a union with what the form says, and only then has a station', async () => {
  expect(client.sees('UnionStationPanel')).toBe(false);
  await client.tap('Tea Thieves');
  await client.tap('申请加入');
  expect(client.sees('申请成功')).toBe(true);
  await clean();

  await client.tap('创建');
  await client.pass(500);
  const form = shown('CreateLegion');
  const [stepper] = findAll('Stepper', form) as Stepper[];
  for (const name of ['plus', 'minus', 'minus']) tap(findAll(name, stepper)[0]);
  expect(stepper.value).toBe(600);
  tap(findAll('任何人', form)[0]);
  const [name] = findAll('Input', form) as (Node & { type(text: string): void; text: string })[];
  name.type('骰子骰子骰子骰子');
  expect(name.text).toBe('骰子骰子骰子');
  tap(findAll('NCostButton', form)[0]);
  await client.pass(1000);
  expect(client.lastSent('CREATE_LEGION_INFO')).toMatchObject({ name: '骰子骰子骰子', joinstatus: 1, needtrophy: 600 });
  expect(client.sees('UnionStationPanel')).toBe(true);
  expect(client.sees('骰子骰子骰子')).toBe(true);
});

test('officers change notice, name and rules, and the head of the page follows', async () => {
  tap(shown<UnionStationPanel>('UnionStationPanel').icon);
  await client.until('UnionDetailPanel');
  await client.pass(500);
  const panel = shown<UnionDetailPanel>('UnionDetailPanel');
  await client.tap('设置');
  await client.until('ModifyLegionPanel');
  await client.tap('更改团名');
  await client.pass(500);
  (findAll('Input', shown('UnionChangeNamePanel'))[0] as Node & { type(text: string): void }).type('Six');
  await client.tap('确定');
  expect(client.sees('UnionChangeNamePanel')).toBe(false);
  await client.tap('修改');
  await client.pass(500);
  expect(client.lastSent('UPDATE_UNION_APPLY')).toMatchObject({ joinstatus: 1, needtrophy: 600 });
  expect(findAll('Six').length).toBe(2);

  tap(panel.btnEdit);
  (findAll('Input', panel)[0] as Node & { type(text: string): void }).type('Tea at six');
  tap(panel.btnAnnounce);
  await client.pass(500);
  await clean();
  expect(client.sees('Tea at six')).toBe(true);
});

test('the card of a member stays in front while he is promoted, and goes with him', async () => {
  const { realm } = client.world.game;
  const bo = realm.player((await player(client.world, 'Bo')).uid)!;
  enroll(allUnions(realm).at(-1)!, realm, bo);
  await factories.get('MemberInfoFactory').prepare();
  await client.until('在线：2/2');
  tap(shown<UnionStationPanel>('UnionStationPanel').icon);
  await client.tap('Bo');
  for (const order of ['晋升', '踢出']) {
    await client.tap(order);
    await client.tap('确定');
  }
  await client.pass(500);
  expect([bo.record.unionid, client.sees('MemberInfoPanel'), client.count('UnionPlayerElement')]).toEqual([0, false, 1]);
  await clean();
});

test('members stand in order: present, high in office, generous', () => {
  const member = (uid: number, state: number, unionposition: number, donation: number) =>
    ({ uid, state, unionposition, donation }) as UnionPlayerVo;
  const detail = new UnionDetailInfo();
  detail.playerlist = [member(1, 1, 3, 90), member(4, 0, 0, 5), member(3, 0, 0, 5), member(2, 0, 0, 9), member(5, 0, 2, 0)];
  detail.sortPlayer();
  expect(detail.playerlist.map(({ uid }) => uid)).toEqual([5, 2, 3, 4, 1]);
});

test('words for one member reach only him, and a broken address speaks to nobody', async () => {
  const { realm } = client.world.game;
  const union = allUnions(realm).find(({ unionid }) => unionid === userInfo.unionid)!;
  const friend = { senduid: 77, playername: 'Bo', unionposition: 0, photo: 1001 };
  for (const content of ['first', 'second'])
    speak(realm, union, { ...friend, touid: userInfo.serveruid, type: 3, subtype: 0, content });
  speak(realm, union, { ...friend, type: 1, subtype: 0, content: 'hello' });
  await client.pass(500);
  // Only the newest whisper offers a room.
  expect(client.count('开私房')).toBe(1);

  const panel = shown<UnionChatPanel>('UnionChatPanel');
  const whisper = async (more: string) => {
    const line = findAll('hello')[0].parent?.parent as Node;
    tap(findAll('Picture', line).at(-1)!);
    await client.tap('私聊');
    panel.inputTxt.type(panel.inputTxt.text + more);
  };
  await whisper('psst');
  await client.tap('发言');
  expect(client.lastSent('UNION_CHAT_SEND')).toMatchObject({ type: 3, touid: 77, content: 'psst' });
  await whisper('x');
  panel.inputTxt.type(panel.inputTxt.text.slice(1));
  expect(panel.inputTxt.text).toBe('');
  expect(await client.sentBy(() => client.tap('发言'))).toEqual([]);
});

test('the invitation to a room that is gone leaves as soon as it arrives', async () => {
  const scene = factories.get('SceneFactory');
  const { code } = client.world.game.realm.rooms.keep(userInfo.serveruid, 1, 0);
  scene.dispatchAction('.union.chat.cancel.room', code);
  scene.dispatchAction('.union.chat.create.room', [1, code]);
  await client.pass(1000);
  expect(client.lastSent('UNION_CHAT_SEND')).toMatchObject({ type: 1, roomid: code, roomtype: 1 });
  expect(client.sent).toContain(commands.UNION_CHAT_DELETE.id);
  expect(client.sees('加入房间')).toBe(false);
});

test('a swap is offered with up to three dice of the same quality, and taken back', async () => {
  shown<UnionStationPanel>('UnionStationPanel').tabNavigator.selectIndex = 1;
  await client.pass(500);
  tap(shown<UnionHelpPanel>('UnionHelpPanel').btnChange);
  await client.until('DiceChangeAlert');
  await client.tap('史诗');
  const dice = diceList.getDiceChangeList(3);
  const choose = (die: DiceEntity) => tap((findAll('ChangeDiceElement') as ChangeDiceElement[]).find(({ vo }) => vo === die)!);
  choose(dice[0]);
  await client.tap('选用');
  await client.until('ChangeSelectDiceAlert');
  await client.pass(500);
  // The fourth finds no room, and the second goes again.
  for (const die of [dice[1], dice[2], dice[3], dice[4], dice[2]]) choose(die);
  await client.tap('交换');
  await client.until('ChangeDiceConfirmAlert');
  await client.tap('确定');
  await client.pass(500);
  const [first, , third] = dice.slice(1).map(({ diceid }) => diceid);
  expect(client.lastSent('UNION_CHANGE_SEND')).toMatchObject({ id: dice[0].diceid, str: `${first},${third}` });
  const offered = dice[1];
  const before = offered.hasnum;
  await client.tap('撤回');
  await client.tap('确定');
  await client.pass(500);
  expect(offered.hasnum).toBe(before + 10);
  expect(unionHelps.list).toEqual([]);
});

test('the track ends at a threshold reached, and a little past the last', () => {
  const steps = [10, 30, 60];
  expect([0, 10, 20, 30, 99].map((points) => Math.round(placeOf(points, steps)))).toEqual([14, 134, 194, 254, 419]);
});
