/*
 * Plays battles of the real client against a server world in the same process, over a connection
 * that TestClient can cut or silence. The tests change the server's table directly or tell the
 * client a message, let time pass so that the news arrives, and then compare the stage, fightData
 * and the open windows. Game time moves only when a test moves it. Loading of resources is
 * replaced by a promise that the test settles through finishLoad, so a battle can be held at the
 * loading page as long as needed.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { Table } from '../../../server/battle/table';
import { logInAs } from '../../../server/testing';
import { TestClient } from '../../../test/node/client';
import { findAll, tap } from '../../dev';
import { clock, type Node, type Picture, pointer } from '../../engine';
import { app, factories } from '../../framework';
import { platform } from '../../framework/data';
import { AdvertisementCollection, fsock, latest, runState } from '../../model';
import { Currency, MoveType } from '../../protocol';
import { AppConfig, DataBase } from '../../tables';
import { FightResources } from './fightResources';
import { fightData } from './model/fightData';
import { cansyn } from './model/rules';
import { PVPFightPanel } from './view';
import type { CellView } from './viewInterfaces';

const statistics = '战斗统计';
const disconnected = '与服务器断开连接';

let client: TestClient;
/**
 * Set when the battle calls load, so a test has to start the battle and let some time pass before
 * it calls this.
 */
let finishLoad: () => void;
/**
 * Makes a new name for each test, because the tests share one server world and a player's record
 * would carry over.
 */
let players = 0;
const battle = factories.get('PVPFactory');

beforeAll(async () => {
  client = new TestClient();
  await Promise.all([battle.prepare(), factories.get('LoadingFightFactory').prepare()]);
});

/** Each test begins with a new player who has found an opponent. */
beforeEach(async () => {
  vi.spyOn(FightResources.prototype, 'load').mockImplementation(() => new Promise((done) => (finishLoad = () => done(true))));
  const { uid, match } = await logInAs(client.world, `player${players++}`);
  const { data } = await match('type=0&state=0&groupid=0&robot=1');
  AppConfig.SERVERUID = uid;
  // Where the battle connects to and which table it asks for; a test that needs a refusal
  // overwrites the table id after this.
  Object.assign(runState, { fight_socket_url: data.socketurl, fight_table_id: data.id });
});

// Runs after a failed test too, so a broken line or a mocked method does not reach the next one.
// The two seconds at the end let the closing battle finish on both sides.
afterEach(async () => {
  battle.disposeFactory();
  client.isOffline = client.isDeaf = false;
  vi.restoreAllMocks();
  await client.pass(2000);
});

/**
 * Undefined until the panel is opened, in spite of the cast; tests that look earlier turn it into
 * a boolean.
 */
const field = () => app.uiLayer.children.find((child) => child instanceof PVPFightPanel) as PVPFightPanel;
/**
 * The server's own object: a change to it reaches the client with a later message, not at once.
 */
const table = () => client.world.battles.of(AppConfig.SERVERUID) as Table;
const isLocked = () => app.lockLayer.width > 0;
const isLoading = () => factories.get('LoadingFightFactory').isStart;
const diceCount = () => fightData.self.diceTower.filter(({ diceid }) => diceid).length;
const middle = (node: Node | CellView) => node.toStage(node.width / 2, node.height / 2);

/**
 * Goes through connecting, loading and opening, then waits until the server's battle runs, for ten
 * seconds of game time at most.
 */
async function enterBattle(): Promise<PVPFightPanel> {
  battle.startFactory();
  await client.pass(300);
  finishLoad();
  await client.pass(500);
  for (let time = 0; !table().battle.running && time < 10_000; time += 100) await client.pass(100);
  return field();
}

/**
 * Takes two cells of the player's own field by index. The gesture is over when this returns, but
 * the server's answer needs time to pass.
 */
function drag(from: number, to: number): void {
  const { towers } = field().self;
  const [start, end] = [middle(towers[from]), middle(towers[to])];
  pointer.down(start.x, start.y);
  pointer.move(end.x, end.y);
  pointer.up(end.x, end.y);
}

it('lets a player enter, summon, power up, give up and leave through the result', async () => {
  battle.startFactory();
  await client.pass(300);
  // Connected and loading: the loading page has taken over from the lock, and the field does not
  // exist yet.
  expect([isLocked(), isLoading(), !!field()]).toEqual([false, true, false]);
  finishLoad();
  await client.pass(500);
  expect([isLoading(), !!field()]).toEqual([false, true]);
  while (!table().battle.running) await client.pass(100);

  const { sp } = fightData.self;
  tap(field().btnBuy!);
  // The tap alone changes nothing; points and dice follow the server's answer.
  expect([fightData.self.sp, diceCount()]).toEqual([sp, 0]);
  await client.pass(100);
  // The first die costs 10, and the next one will cost 20.
  expect([fightData.self.sp, diceCount(), fightData.cost]).toEqual([sp - 10, 1, 20]);

  // Gives exactly the price of one upgrade, so that afterwards 0 points are left and a single die
  // has reached level 2.
  table().battle.sides[0].sp = fightData.self.dices[0].price;
  await client.pass(300);
  tap('DiceScienceElement');
  await client.pass(100);
  expect([fightData.self.sp, fightData.self.dices.filter(({ technologylevel }) => technologylevel === 2).length]).toEqual([0, 1]);

  tap(field().btnGiveUp!);
  await client.pass(300);
  await client.tap('确定');
  await client.until(statistics);
  // Keeps the part of the file name that tells whose crown it is; other pictures yield an empty
  // list and vanish. Giving up leaves all three to the opponent.
  const crowns = (findAll('Picture') as Picture[]).flatMap(({ src }) => /crown_(self|oppo)/.exec(src)?.[1] ?? []);
  expect(crowns).toEqual(['oppo', 'oppo', 'oppo']);
  await client.tap('确定');
  expect(battle.isStart).toBe(false);
});

it('runs past a boss to its end against a bot, and leaves nothing on the stage', async () => {
  await enterBattle();
  // The highest count of each kind of view. Without it, the empty layers at the end would prove
  // little, since nothing might have been drawn at all.
  const most = { numbers: 0, bullets: 0, monsters: 0 };
  for (let time = 0; !client.sees(statistics) && time < 600_000; time += 250) {
    await client.pass(250);
    const { diceTower, sp } = fightData.self;
    if (fightData.cost <= sp) tap(field().btnBuy!);
    // Merging starts at twelve dice: this finds a cell with at least one partner, and the next
    // line drags it onto the first partner that fits.
    const from = diceCount() > 11 && diceTower.find((cell) => diceTower.some((other) => cansyn(cell, other) > 0));
    if (from) drag(from.id, diceTower.find((cell) => cansyn(from, cell) > 0)!.id);
    most.numbers = Math.max(most.numbers, app.hpLayer.children.length);
    most.bullets = Math.max(most.bullets, field().bulletSp.children.length);
    most.monsters = Math.max(most.monsters, field().monsterSp.children.length);
  }
  expect(Math.min(fightData.self.life, fightData.oppo.life)).toBeLessThanOrEqual(0);
  // Takes the smallest of the three peaks, so each kind must have had more than ten views at once.
  expect(Math.min(...Object.values(most))).toBeGreaterThan(10);
  await client.tap('确定');
  await client.pass(2000);
  const layers = [app.uiLayer, app.effectLayer, app.hpLayer, app.moveLayer, app.topLayer];
  expect(layers.map((layer) => layer.children.length)).toEqual([0, 0, 0, 0, 0]);
}, 60_000);

it('leaves no view, window, lock or connection behind, whenever it is closed', async () => {
  const ends = vi.spyOn(factories, 'dispatchAllFactory');
  // Cumulative: to close at one stage, its step and those before it are run in this order.
  // Loading, for instance, means starting, 17 ms and then 300 ms.
  const steps: Record<string, () => unknown> = {
    connecting: () => {},
    entering: () => client.pass(17),
    loading: () => client.pass(300),
    'waiting for the server': () => finishLoad(),
    opening: () => client.pass(1500),
    fighting: () => client.pass(7000),
    'asking to give up': () => tap(field().btnGiveUp!),
  };
  for (const stage of Object.keys(steps)) {
    battle.startFactory();
    for (const step of Object.keys(steps)) {
      await steps[step]();
      if (step === stage) break;
    }
    battle.disposeFactory();
    // Closing a second time must do nothing; the last check would count a second end of the fight.
    battle.disposeFactory();
    await client.pass(2000);
    const layers = [app.uiLayer, app.topLayer, app.moveLayer, app.hpLayer, app.effectLayer, app.topEffectLayer];
    const left = {
      views: layers.map((layer) => layer.children.length),
      windows: app.toppopUpManager.getAllPanels().length,
      open: [...factories.open.keys()],
      holds: [isLocked(), fsock.isConnect(), runState.fight_state],
    };
    // The stage is part of both sides, so that a failure names the moment at which the battle was
    // closed.
    expect({ stage, ...left }).toEqual({ stage, views: [0, 0, 0, 0, 0, 0], windows: 0, open: [], holds: [false, false, false] });
  }
  expect(ends.mock.calls.filter(([type]) => type === '.pvp.fight.end')).toHaveLength(Object.keys(steps).length);
});

it('leaves a battle that refuses the player, and offers to reconnect when nobody answers', async () => {
  const broadcasts = vi.spyOn(factories, 'dispatchAllFactory');
  const freed = () => broadcasts.mock.calls.filter(([type]) => type === '.close.match.game').length;
  // No table has this id, so the server refuses the player.
  runState.fight_table_id = 999;
  battle.startFactory();
  await client.pass(300);
  expect(client.sees('战斗已结束')).toBe(false);
  expect([battle.isStart, isLocked(), freed()]).toEqual([false, false, 1]);

  // Messages of the client vanish from here on, so the server has nothing to answer.
  vi.spyOn(fsock, 'send').mockReturnValue();
  battle.startFactory();
  await client.pass(9000);
  expect([battle.isStart, isLocked()]).toEqual([true, true]);
  await client.until(disconnected);
  // The battle stays open for a new try, and the lock goes so that the alert can be tapped. The
  // match is not given up a second time: the count is still the 1 from the refusal.
  expect([battle.isStart, isLocked(), freed()]).toEqual([true, false, 1]);
});

it('shows a combo skill, with the screen locked, before the boss is drawn', async () => {
  const [{ id, type }] = DataBase.getTableByName('syncytiumdice');
  // Has to be set before the battle starts. The skill belongs to the opponent and consists of the
  // first die in the table.
  table().battle.sides[1].player.comboSkills = [{ type, level: 1, combinationskillid: [id] }];
  battle.startFactory();
  await client.pass(300);
  finishLoad();
  await client.until('FightComboSkillEffect');
  // Both are checked at the moment the effect appears; the boss may follow only when it has gone.
  expect([isLocked(), client.sees('SelectBossPanel')]).toEqual([true, false]);
  await client.until('SelectBossPanel', 3000);
  expect(client.sees('FightComboSkillEffect')).toBe(false);
});

it('keeps the boss a secret until the reel stops, and takes the reel away when the result comes', async () => {
  const { bossIcon } = await enterBattle();
  const { battle } = table();
  // Announces a further round at once, instead of waiting for the present one to end.
  battle.announceRound();
  await client.pass(1000);
  expect([client.sees('SelectBossPanel'), bossIcon.visible]).toEqual([true, false]);
  // With no life left the opponent has lost, and the result interrupts the reel.
  battle.sides[1].life = 0;
  await client.pass(500);
  expect([client.sees(statistics), client.sees('SelectBossPanel'), isLocked()]).toEqual([true, false, false]);
});

it('removes the question about giving up and the last damage numbers when the result comes', async () => {
  const { btnGiveUp, btnBuy } = await enterBattle();
  await client.pass(300);
  tap(btnBuy!);
  tap(btnGiveUp!);
  await client.until('是否投降放弃比赛？');
  // Waits for at least one damage number, as the check for an empty layer would otherwise pass
  // without testing anything.
  while (!app.hpLayer.children.length) await client.pass(50);
  table().battle.sides[1].life = 0;
  await client.until(statistics);
  expect(app.hpLayer.children).toEqual([]);
  // The numbers are gone together with the result, while the window gets a moment to close.
  await client.pass(300);
  expect(client.sees('是否投降放弃比赛？')).toBe(false);
});

it('closes an open window about a die when the result comes', async () => {
  await enterBattle();
  await client.pass(300);
  await client.tap('btnCheck');
  // This wait runs in real time, not on the game clock.
  await vi.waitFor(() => expect(app.toppopUpManager.getAllPanels()).toHaveLength(1), 10_000);
  table().battle.sides[1].life = 0;
  await client.until(statistics);
  await client.pass(300);
  expect(app.toppopUpManager.getAllPanels()).toEqual([]);
});

it('keeps a trap from the separate list of ground buffs until that list drops it', async () => {
  const { groundSp } = await enterBattle();
  const cloud = { id: 9001, buffid: 1008, distance: 700, starttime: table().battle.now, intervaltime: 60_000 };
  client.tell('CROSS_SYN_GROUND_BUFF', { groundBuff: [cloud] });
  // A second of ordinary battle messages passes here, and none of them may remove the trap.
  await client.pass(1000);
  expect(groundSp.children.map(({ x, y }) => [x, y])).toEqual([[360, 665]]);
  // A message without a list means that no ground buffs are left.
  client.tell('CROSS_SYN_GROUND_BUFF', {});
  await client.pass(100);
  expect(groundSp.children).toEqual([]);
});

// The loser is a side of the table: 1 is the opponent, so the player wins, and 0 is the player.
it.each([
  ['doubles the gold of a win', 1, '广告额外奖励'],
  ['gives back the trophies of a loss', 0, '广告免扣奖杯'],
])('an advert %s, once', async (_, loser, text) => {
  vi.spyOn(AdvertisementCollection, 'getAdOpen').mockReturnValue(true);
  const { record } = client.world.game.realm.player(AppConfig.SERVERUID)!;
  // A score of 100 gives the loser trophies to lose, and is the number that the advert has to
  // restore.
  Object.assign(record, { novicefightnum: 0, score: 100 });
  await enterBattle();
  table().battle.sides[loser].life = 0;
  await client.until('30s');
  // The page is in the background for ten seconds.
  clock.release();
  // The countdown has to go by the time that has passed, not by the frames it was shown: 30
  // seconds become 20 in one leap.
  clock.advance(10_000);
  clock.takeOver();
  expect(client.sees('20s')).toBe(true);
  const [{ id, num }] = latest('CROSS_PVP_RESULT')!.award2;
  const owned = () => (id === Currency.gold ? record.gold : record.score);
  const before = owned();
  expect([id, client.sees(text)]).toEqual([loser ? Currency.gold : Currency.trophy, false]);
  await client.tap('20s');
  // A win adds the second award once more to the gold; after a loss the score is back at 100.
  expect([client.sees(text), owned()]).toEqual([true, loser ? before + num : 100]);
  // The server has no further advert reward to give for this battle.
  expect(client.world.game.rewardAdvert(AppConfig.SERVERUID)).toBe(false);
});

it('waits for an opponent who is still loading, until the server ends the battle', async () => {
  battle.startFactory();
  await client.pass(300);
  // Turns the bot into a player who has not finished loading. This must happen before finishLoad,
  // or the battle could open.
  Object.assign(table().seats[1], { bot: undefined, loaded: false });
  finishLoad();
  await client.until('WaitOtherPanel');
  table().dismiss('战斗异常结束');
  await client.until('战斗异常结束');
  await client.tap('退出战斗');
  expect([client.sees('WaitOtherPanel'), battle.isStart]).toEqual([false, false]);
});

it.each(['loads', 'waits for the opponent'])(
  'nothing covers the reconnection alert when the line breaks while the battle %s',
  async (stage) => {
    battle.startFactory();
    await client.pass(300);
    Object.assign(table().seats[1], { bot: undefined, loaded: false });
    const steps = [() => client.cut(), () => finishLoad()];
    // Cutting first breaks the line during loading, and loading then ends without a connection. In
    // reverse order the client is already waiting for the opponent when the line breaks.
    for (const step of stage === 'loads' ? steps : steps.reverse()) {
      step();
      await client.pass(2000);
    }
    expect([client.sees(disconnected), client.sees('WaitOtherPanel')]).toEqual([true, false]);
  },
);

it('shows a player who is removed only the reason, and no connection alert', async () => {
  await enterBattle();
  await client.pass(300);
  table().dismiss('战斗异常结束');
  await client.pass(300);
  // Moving the clock alone brings no messages, so a connection that was still watched would seem
  // silent here.
  clock.advance(12_000);
  await client.pass(300);
  expect(['战斗异常结束', disconnected].map(client.sees)).toEqual([true, false]);
});

it('sends chat phrases, and shows those of the opponent until they are muted', async () => {
  const { btnChatSelf, btnChatOppo } = await enterBattle();
  await client.pass(300);
  tap(btnChatSelf!);
  await client.tap('请多指教');
  expect([client.lastSent('CROSS_PVP_CHAT')?.id, client.count('请多指教')]).toEqual([2006, 1]);
  client.tell('CROSS_PVP_CHAT', { id: 2001 });
  tap(btnChatOppo!);
  client.tell('CROSS_PVP_CHAT', { id: 2004 });
  // The first phrase came before the opponent was muted and remains in view; the one sent
  // afterwards is not shown.
  expect(['职业选手', '不讲武德'].map(client.sees)).toEqual([true, false]);
});

it('removes dice that the server does not know when their merge is refused', async () => {
  const { self } = await enterBattle();
  await client.pass(300);
  // Puts the dice on the client's side only, so the server finds both cells empty and refuses the
  // merge.
  for (const cell of [2, 4]) fightData.self.setDice(fightData.self.diceTower[cell], fightData.self.dices[0].id, 1, 0);
  field().setTower(fightData);
  drag(2, 4);
  await client.pass(100);
  expect([diceCount(), self.towers[2].dice, self.towers[4].dice]).toEqual([0, undefined, undefined]);
});

it('is up to date at once when a boss has come and gone while the page was hidden', async () => {
  await enterBattle();
  const { battle } = table();
  const hidden = vi.spyOn(platform, 'hidden').mockReturnValue(true);
  // Makes the boss due now, while the client's page counts as hidden.
  battle.bossAt = battle.now;
  await client.pass(3000);
  for (const side of battle.sides) side.hurt(side.monsters[0], 1e9);
  // Kills what is left on each side after the first monster, so that the server's field is empty
  // before the page returns.
  for (const side of battle.sides) for (const egg of side.monsters) side.hurt(egg, 1e9);
  await client.pass(500);
  hidden.mockReturnValue(false);
  await client.pass(300);
  expect([fightData.self.monsters, fightData.self.sp]).toEqual([[], battle.sides[0].sp]);
});

it('shows a result that came while the battle was loading', async () => {
  battle.startFactory();
  await client.pass(300);
  // Keeps hold of the table, whose battle is ended and whose results are handed out by hand in the
  // next two lines.
  const found = table();
  found.battle.end();
  found.handOutResults();
  await client.pass(300);
  // The result has arrived but must wait until loading is over.
  expect(client.sees(statistics)).toBe(false);
  finishLoad();
  await client.until(statistics);
  expect(isLoading()).toBe(false);
});

it('keeps every monster in its place when the phone corrects its clock', async () => {
  await enterBattle();
  await client.pass(3000);
  const places = () => fightData.self.monsters.map(({ distance }) => Math.round(distance));
  // Keeps the original function, since the replacement would call itself if it asked clock.date.
  const { date } = clock;
  vi.spyOn(clock, 'date').mockImplementation(() => date() + 10_000);
  const before = places();
  await client.pass(50);
  // With no monsters on the way, the comparison below would pass without testing anything.
  expect(before.length).toBeGreaterThan(0);
  // In 50 ms a monster moves a little, which the margin of 20 allows; a leap of ten seconds would
  // carry it much further.
  expect(places().filter((place, i) => place - before[i] > 20)).toEqual([]);
});

it('leaves a silent connection and enters the battle again on a new one', async () => {
  await enterBattle();
  tap(field().btnBuy!);
  await client.pass(500);
  // Moves the clock without delivering messages. After 9 seconds the connection is still kept,
  // after 13 it has been given up.
  const silence = (time: number) => clock.advance(time);
  silence(9000);
  expect(fsock.isConnect()).toBe(true);
  silence(4000);
  expect(fsock.isConnect()).toBe(false);
  const update = vi.spyOn(field(), 'update');
  await client.pass(1000);
  // While the alert is open the battle stands still: its panel is not updated.
  expect(update).not.toHaveBeenCalled();
  // The network is still down at the first try, which fails at once.
  client.isOffline = true;
  await client.tap('重新连接');
  await client.pass(500);
  client.isOffline = false;
  // Then the new socket never opens.
  const tunnel = vi.spyOn(platform, 'openSocket').mockReturnValue({ readyState: 0, close() {} } as WebSocket);
  await client.tap('重新连接');
  // Long enough for the client to give up on a socket that stays in the connecting state and to
  // offer the button again.
  await client.pass(10_500);
  tunnel.mockRestore();
  await client.tap('重新连接');
  await client.pass(500);
  expect(client.sees(disconnected)).toBe(false);
  expect(update).toHaveBeenCalled();
  // The die bought before the break is still there, and the mark for a reconnection has been taken
  // back.
  expect([diceCount(), runState.fight_relink]).toEqual([1, false]);
});

it('waits as long as the server does for an opponent who never loads', async () => {
  battle.startFactory();
  await client.pass(300);
  Object.assign(table().seats[1], { bot: undefined, loaded: false });
  finishLoad();
  await client.until('btnBuy', 26_000);
  // The wait is over and the battle goes on without the opponent; twelve more seconds show that no
  // alert about the connection follows.
  await client.pass(12_000);
  expect([client.sees(disconnected), table().battle.running]).toEqual([false, true]);
});

it.each([
  ['the opponent is waited for', () => {}, 27_000],
  ['the battle opens', () => client.until('SelectBossPanel'), 16_000],
])('offers to reconnect when the line falls silent while %s', async (_, reach, longest) => {
  battle.startFactory();
  await client.pass(300);
  finishLoad();
  await reach();
  // The line stays open but brings nothing more, so only the client's own watch can notice. The
  // last number of each case is the longest time this may take, in milliseconds.
  client.isDeaf = true;
  await client.until(disconnected, longest);
});

it('joins a battle that went on without this client', async () => {
  await enterBattle();
  // Only the client leaves; the table on the server plays on.
  battle.disposeFactory();
  await client.pass(500);
  battle.startFactory();
  await client.pass(300);
  // Set on coming back to a running battle, and 0 again once the field is open. The monsters then
  // come from the server's state.
  expect(fightData.offline).toBe(1);
  finishLoad();
  await client.pass(500);
  expect(fightData.offline).toBe(0);
  expect(fightData.self.monsters.length).toBeGreaterThan(0);
});

it('keeps a dragged die above the finger, and lets it go when the server replaces it', async () => {
  const { self } = await enterBattle();
  const { diceTower, dices } = fightData.self;
  const [side] = table().battle.sides;
  for (const cell of [2, 4]) {
    // Both sides must know the two dice, or the server would answer by removing them.
    fightData.self.setDice(diceTower[cell], dices[0].id, 1, 0);
    // The server refuses to merge them, so that the test can answer in its own time.
    side.put(cell, Object.assign(side.create(side.kinds[0], 1), { locked: true }));
  }
  field().setTower(fightData);
  await client.pass(50);
  const [from, to] = [middle(self.towers[2]), middle(self.towers[4])];

  // Two ways to lose the finger: the system cancels the touch, or it slides off the left edge of
  // the stage.
  const breakOffs = [() => pointer.cancel(), () => pointer.move(-5, to.y)];
  for (const breakOff of breakOffs) {
    pointer.down(from.x, from.y);
    pointer.move(to.x, to.y);
    breakOff();
    expect(app.moveLayer.children).toHaveLength(0);
    // The die was let go before the finger was lifted, so lifting it over another cell must not
    // send a move.
    expect(await client.sentBy(() => pointer.up(to.x, to.y))).toEqual([]);
  }

  pointer.down(from.x, from.y);
  pointer.move(to.x, to.y);
  const [die] = app.moveLayer.children;
  // The view itself is moved to the upper layer, not a copy, and its cell still refers to it.
  expect(die).toBe(self.towers[2].dice);
  expect(die.y).toBe(self.towers[4].toStage().y - 20);
  pointer.up(to.x, to.y);
  await client.pass(50);
  expect(client.lastSent('CROSS_PVP_SYN_DICE')).toMatchObject({ type: MoveType.merge, from: 2, to: 4 });
  // The die returns to its cell at once and waits there for the answer.
  expect([app.moveLayer.children.length, die.parent]).toEqual([0, self.towers[2]]);

  // Grabbed again before the answer has come.
  pointer.down(to.x, to.y);
  expect(app.moveLayer.children).toHaveLength(1);
  // Plays the server's answer by hand: cell 2 becomes empty, and cell 4 gets another die of level
  // 2 while its old one is held.
  client.tell('CROSS_PVP_SYN_DICE', { type: MoveType.merge, from: 2, to: 4, diceid: dices[1].id, level: 2 });
  await client.pass(50);
  pointer.move(from.x, from.y);
  // The finger is still down, but moving it must not lift the new die, which was never grabbed.
  expect(app.moveLayer.children).toHaveLength(0);
  expect(self.towers[4].dice?.parent).toBe(self.towers[4]);
  expect(self.towers[2].dice).toBeUndefined();
  pointer.up(from.x, from.y);
});
