import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Player } from '../../../server/game/player';
import { gainTrophies } from '../../../server/game/progress';
import { gainCrowns } from '../../../server/game/seasons/crownPass';
import { seasonTime } from '../../../server/game/seasons/season';
import { welcome } from '../../../server/game/welcome';
import { TestClient } from '../../../test/node/client';
import { findAll, tap } from '../../dev';
import type { Node } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { crownBoxList, latest, userInfo } from '../../model';
import { ConstCollection, DataBase } from '../../tables';
import { Track } from './road';
import { LeagueRewardGrid } from './trophyTrack';

let client: TestClient;
let player: Player;

const money = { crownToken: 2, season: 4 };

async function open<Panel extends Node>(module: ModuleName, panel: string): Promise<Panel> {
  await factories.get(module).prepare();
  client.start(module);
  await client.until(panel);
  await client.pass(500);
  return findAll(panel)[0] as Panel;
}

beforeAll(async () => {
  client = new TestClient();
  await client.enterHall();
  player = client.player;
});

beforeEach(async () => {
  app.toppopUpManager.removeChildrens();
  app.popUpManager.removeChildrens();
  client.sent.length = 0;
  await client.pass(300);
});

type Road = Node & { area: { offset: number }; topOf(index: number): number };

test('crown road: claims, the level for diamonds, and the token that ends the waiting', async () => {
  const { game } = client.world;
  gainCrowns({ player, realm: game.realm }, 40);
  const page = await open<Road & { skip: Node; wait: Node; showPlace(pass: object): void }>('CrownBoxFactory', 'CrownBoxPanel');
  const { crownlevel } = crownBoxList;
  expect(crownlevel).toBeGreaterThan(4);

  page.emit('.click', Track.free, 4);
  await client.pass(300);
  expect(client.lastSent('ARTICLE_LIST')).toMatchObject({ id: 4, type: Track.free });
  expect(crownBoxList.crownmaininfo[4].crownrewardstatus).toBe(2);
  // Neither what is claimed nor what needs the token.
  page.emit('.click', Track.free, 4);
  page.emit('.click', Track.paid, 4);
  expect(client.timesSent('ARTICLE_LIST')).toBe(1);

  player.record.diamond = 5000;
  page.skip.emit('tap', undefined as never);
  await client.pass(400);
  await client.tap(String(crownBoxList.needdiamond));
  await client.pass(300);
  expect(crownBoxList.crownlevel).toBe(crownlevel + 1);

  gainCrowns({ player, realm: game.realm }, 2000);
  factories.get('CrownBoxFactory').disposeFactory();
  const again = await open<typeof page>('CrownBoxFactory', 'CrownBoxPanel');
  expect(crownBoxList.crownlevel).toBe(crownBoxList.unlocklevel);
  expect([again.wait.visible, again.skip.visible]).toEqual([true, false]);
  game.buy(player.uid, money.crownToken, latest('CROWN_INFO')!.money, 0);
  await client.pass(300);
  expect(crownBoxList.crownlevel).toBeGreaterThan(crownBoxList.unlocklevel);
  expect(again.wait.visible).toBe(false);

  const levels = crownBoxList.crownmaininfo.map((level) => ({ ...level, crownrewardstatus: 0, crownviprewardstatus: 0 }));
  const reached = { crownlevel: 12, skiplevel: 0, unlocklevel: 10, crownmaininfo: levels };
  for (const [crownisvip, place] of [
    [0, 10],
    [1, 12],
  ]) {
    again.showPlace({ ...reached, crownisvip });
    expect(again.area.offset).toBe(again.topOf(place - 1));
  }
  factories.get('CrownBoxFactory').disposeFactory();
});

test('trophy road: the hall marks what is claimed; the second row needs the privilege', async () => {
  gainTrophies(player, 500);
  player.synchronise();
  await client.pass(300);
  const page = await open<Road>('FormatFactory', 'FormatPanel');
  page.emit('.click', Track.free, 0);
  await client.pass(300);
  expect(client.lastSent('CUP_CHEST_GET')).toMatchObject({ id: 1 });
  expect(userInfo.rewards.slice(0, 2)).toEqual([2, 1]);

  page.emit('.click', Track.paid, 0);
  expect(client.timesSent('TROPHY_VIP_REWARD')).toBe(0);
  client.world.game.buy(player.uid, money.season, userInfo.rankvipmoney, 0);
  await client.pass(300);
  expect([userInfo.rankvip, userInfo.rankvipreward[0]]).toEqual([1, 1]);
  page.emit('.click', Track.paid, 0);
  await client.pass(300);
  expect(userInfo.rankvipreward[0]).toBe(2);
  factories.get('FormatFactory').disposeFactory();
});

test('trophy track: the marker finds its place on both sides of the gap, and cells tell their step', async () => {
  const steps = DataBase.getTableByName('trophy');
  const strip = new LeagueRewardGrid(app.uiLayer, steps, { y: 400 });
  const { marker, bar, orangebar, maxBar } = strip as unknown as Record<string, Node>;
  const before = steps.filter(({ reset }) => reset === 0);
  const [gap, end] = [250 + before.length * 185, 600 + steps.length * 185];
  const [kept, last] = [before.at(-1)!.consume, steps.at(-1)!.consume];
  for (const [cups, x] of [
    [0, 250],
    [(steps[0].consume + steps[1].consume) / 2, 250 + 1.5 * 185],
    [kept, gap + 350],
    [last, end],
    [last + 1, end + 250 / 3],
  ]) {
    strip.setCup(cups, last);
    expect([marker.x, bar.width, orangebar.visible, maxBar.width]).toEqual([x, Math.min(x, gap), x > gap, end]);
  }

  gainTrophies(player, 100);
  player.synchronise();
  await client.pass(300);
  strip.setInfo(userInfo);
  strip.setCup(steps[1].consume, userInfo.score);
  await client.pass(100);
  const cells = findAll('RoadReward', strip).reverse();
  expect(cells.length).toBe(steps.length + before.length);
  const isLocked = (cell: Node) => (cell as unknown as { lock: Node }).lock.visible;
  expect(cells.slice(0, steps.length).map(isLocked)).toEqual(steps.map(({ consume }) => consume > userInfo.score));
  const clicked = vi.fn();
  strip.on('.click', clicked);
  for (const cell of [cells[1], cells[steps.length + 1]]) tap(cell);
  expect(clicked.mock.calls).toEqual([
    [Track.free, 1],
    [Track.paid, 1],
  ]);
  strip.destroy();
});

test('a new season sets the best back, renews the end of the road and pays for the last one', () => {
  const { realm } = client.world.game;
  const { record } = player;
  gainTrophies(player, 5000);
  const last = DataBase.getTableByName('trophy')
    .filter(({ reset }) => reset !== 1)
    .at(-1)!;
  expect([record.score > last.consume, record.rewards[last.id]]).toEqual([true, 1]);
  const letters = () => player.part('mails', () => ({ list: [] as unknown[] })).list.length;
  const before = letters();
  const next = Object.create(realm, { now: { value: () => realm.now() + seasonTime } });
  for (let logIn = 0; logIn < 2; logIn++) welcome({ player, realm: next });
  expect([record.score, record.rewards[last.id], record.rewards[last.id - 1]]).toEqual([last.consume, 0, 1]);
  expect([record.posterstatus, letters()]).toEqual([0, before + 1]);
});

test('the season’s poster waits for the end of a battle, and the notices wait for the poster', async () => {
  const goesOn = vi.fn();
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, goesOn);
  const push = (type: number) => player.push('SEASON_RANK_POSTER_PUSH', { type, index: 3, endtime: 0 });
  const poster = () =>
    findAll('SeasonImgHintPanel')[0] as (Node & { checkBox: { checked: boolean }; closePanel(): void }) | undefined;
  const comeBack = async () => {
    factories.get('SceneFactory').dispatchAction('return.Scene');
    await client.pass(600);
  };
  ConstCollection.fight_state = true;
  push(0);
  await client.pass(600);
  expect(poster()).toBeUndefined();
  ConstCollection.fight_state = false;
  await comeBack();
  expect([!!poster(), userInfo.rankseason]).toEqual([true, 3]);

  poster()!.checkBox.checked = true;
  poster()!.closePanel();
  await client.pass(600);
  expect([goesOn.mock.calls.length, client.lastSent('SEASON_RANK_POSTER_CAHGNE')?.type]).toEqual([1, 1]);
  await comeBack();
  expect(poster()).toBeUndefined();
});

test('what all players have done together pays only those who had a hand in it', async () => {
  const page = await open('CaristmasRewardFactory', 'ChristmasRewardPanel');
  const { personalkill, rewardlist2 } = latest('CARISTMAS_BOSS_INFO')!;
  expect([personalkill, rewardlist2[0].num2]).toEqual([0, 1]);
  tap(findAll('StepReward', (page as Node & { all: Node }).all).at(-1)!);
  await client.pass(300);
  expect([client.timesSent('CARISTMAS_BOSS_GET_REWARD'), client.sees('Alert')]).toEqual([0, true]);
});
