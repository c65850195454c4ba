import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { answer } from '../../../test/node/hall';
import { findAll, tap, texts } from '../../dev';
import type { Node } from '../../engine';
import { app, factories } from '../../framework';
import { diceList, recommendList, userInfo } from '../../model';
import { RewardState } from '../../protocol';
import { DataBase } from '../../tables';
import type { TreasureDiceDetailPanel } from './codex/detailPanels';
import { LikeButton } from './likeButton';
import { RecommendDiceContainer } from './recommend/container';

const bomb = 1301;
let client: TestClient;

const cardsOf = (diceid: number, num: number) => ({ id: DataBase.getElementById('dice', diceid)!.articleid, num });
const topmost = (name: string, within?: Node) => findAll(name, within).at(-1)!;

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
});

afterEach(async () => {
  vi.restoreAllMocks();
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
  factories.get('TreasureBookFactory').disposeFactory();
  await client.pass(500);
});

test('a complete recommended line-up is listed first, pays once and can replace one of the player’s', async () => {
  const { name, diceids } = DataBase.getTableByName('recommenddice').findLast((row) => row.functiontype === 0)!;
  await client.give(...diceids.map((id) => cardsOf(id, 1)));
  await client.open('RecommendDiceFactory', 'SynergiaGroupElement');
  const card = () => findAll(name)[0].parent as Node;
  const isGrey = (one: Node) => (findAll('Button', one)[0] as Node & { grey: boolean }).grey;
  const above = findAll('SynergiaGroupElement').filter(({ y }) => y < card().y);
  expect([above.some(isGrey), client.sees('全服总胜率：'), client.sees('LikeButton')]).toEqual([false, false, false]);

  const before = userInfo.diamond;
  const claim = () => client.sentBy(() => tap(findAll('CommonChoiceItemElement', card())[0]));
  expect([await claim(), await claim()]).toEqual([['DICE_GROUP_GETREWARDS', 'LIKE_RECOMMEND_INFO'], []]);
  expect(userInfo.diamond).toBe(before + 20);
  tap(findAll('使用', card())[0]);
  await client.tap('替换至当前的【阵容2】阵容');
  expect(diceList.groupArr[1].diceidlist).toEqual(diceids);
});

test('the page of recommended line-ups opens its first group, and shows win rates only for duels', async () => {
  client.tell('LIKE_RECOMMEND_INFO', {});
  const page = app.uiLayer.add(new RecommendDiceContainer(720, 1200));
  page.setInfo(recommendList);
  const shown = () => findAll('RecommendGroupElement', page).length;
  const ofLeague = (type: number) => recommendList.getListByType(0).filter((one) => one.recommenddice.type === type).length;
  expect([findAll('VlistBoxElement', page).length, shown(), client.sees('全服总胜率：')]).toEqual([4, ofLeague(1), true]);
  tap(topmost('VlistBoxElement', page).children[0] as Node);
  expect(shown()).toBe(0);
  await client.tap('合作');
  expect([client.sees('SynergiaGroupElement'), client.sees('全服总胜率：')]).toEqual([true, false]);
  page.destroy();
});

test('during the smelting animation dice cannot be smelted again, and closing the window shows the result', async () => {
  await client.give(cardsOf(bomb, 6));
  await client.open('SmeltingFactory', 'SmeltingElement');
  for (let copy = 0; copy < 5; copy++) tap(findAll('大炸弹', findAll('SmeltingPanel')[0])[0]);
  expect(['5/5', '可获得:1'].map(client.sees)).toEqual([true, true]);
  await client.tap('熔炼');
  await client.tap('确定');
  await client.tap('熔炼');
  expect(['确定要进行熔炼吗？', '恭喜获得'].map(client.sees)).toEqual([false, false]);
  factories.get('SmeltingFactory').disposeFactory();
  await client.pass(600);
  expect(client.count('恭喜获得')).toBe(1);
});

test('the codex shows modes as tiles, four to a row, which open their pages', async () => {
  await client.open('TreasureBookFactory', 'NameDiceIcon');
  await client.tap('模式');
  const tiles = findAll('NameIconElement');
  expect([tiles.filter(({ y }) => y === 0).length, tiles.flatMap((tile) => texts(tile))]).toEqual([4, []]);
  tap(tiles[0]);
  await client.until('TreasureCommonDetailPanel');
  expect(client.sees('学习奖励')).toBe(false);
});

test('the guide of a die requests the codex and its likes, and shows a refusal', async () => {
  const sent = await client.sentBy(() => client.open('TreasureDetailFactory', '推荐阵容', bomb, true));
  expect(sent).toEqual(['TREASUREBOOK_INFO', 'LIKE_DICE_INFO', 'LIKE_DICE_OPEN']);
  client.tell('TREASUREBOOK_INFO', { status: 1, info: '稍后再试' });
  await client.until('稍后再试');
});

test('the guide of a die stays empty until the likes of that die have arrived', async () => {
  const other = 1302;
  answer('LIKE_DICE_INFO', { praiseinfo: { id: bomb } });
  await client.open('TreasureDetailFactory', 'TreasureDiceDetailPanel', other, true);
  expect(texts('TreasureDiceDetailPanel')).toEqual([]);
  client.tell('LIKE_DICE_INFO', { praiseinfo: { id: other } });
  expect(client.sees('推荐阵容')).toBe(true);
});

test('a guide’s hidden like button and reward area follow replies and send requests', async () => {
  await client.open('TreasureDetailFactory', '推荐阵容', bomb, true);
  const panel = findAll('TreasureDiceDetailPanel')[0] as TreasureDiceDetailPanel;
  expect([client.sees('LikeButton'), client.sees('解锁奖励')]).toEqual([false, false]);
  panel.like.visible = panel.btnClaim.parent!.visible = true;
  expect([texts(panel.like), panel.btnClaim.text, panel.btnClaim.disabled]).toEqual([['0'], '未解锁', true]);
  client.tell('LIKE_DICE_INFO', { praiseinfo: { id: bomb, num: 7 } });
  client.tell('TREASUREBOOK_INFO', { list: [{ id: bomb, rewardtype: RewardState.ready }] });
  await client.pass(100);
  expect([texts(panel.like), panel.btnClaim.text]).toEqual([['7'], '领取']);
  expect(await client.sentBy(() => tap(panel.like.btn))).toEqual(['LIKE_DICE']);
  expect(await client.sentBy(() => tap(panel.btnClaim))).toEqual(['TREASUREBOOK_GET_REWARDS']);
  client.tell('TREASUREBOOK_INFO', { list: [{ id: bomb, rewardtype: RewardState.waiting }] });
});

test('a line-up’s hidden like button gives, counts and withdraws a like', async () => {
  await client.open('RecommendDiceFactory', 'SynergiaGroupElement');
  const like = topmost('SynergiaGroupElement').children.find((child) => child instanceof LikeButton)!;
  like.visible = true;
  await client.sentBy(() => tap(like.btn));
  const { id, type } = client.lastSent('LIKE_RECOMMEND')!;
  client.tell('LIKE_RECOMMEND', { praiseinfo: { id, num: 12, ispraise: 1 } });
  await client.sentBy(() => tap(like.btn));
  expect([type, texts(like), client.lastSent('LIKE_RECOMMEND')?.type]).toEqual([0, ['12'], 1]);
});
