/*
 * Plays battles through the client's real factories, sockets and panels against a server world
 * that lives in the same process and is shared by all tests. Most tests open a battle with
 * handOver or enterBattle, let time pass through the client, and then compare the server's table
 * with fightData and with what is on screen. AppConfig.SERVERUID and runState tie the two ends
 * together: handOver sets them, and table() looks the battle up by the same uid. The factories are
 * disposed after each test, because they outlive it.
 */
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import type { Combatant } from '../../../../server/battle/combatant';
import { modeOf } from '../../../../server/battle/modes';
import type { Side } from '../../../../server/battle/side';
import type { Table } from '../../../../server/battle/table';
import { logInAs } from '../../../../server/testing';
import { TestClient } from '../../../../test/node/client';
import { enterWatching, MusicPlayer } from '../../../common';
import { findAll, flaws, tap, texts } from '../../../dev';
import { clock, type Node, pointer } from '../../../engine';
import { app, factories } from '../../../framework';
import { FIGHT_TYPES, fsock, latest, runState, sock } from '../../../model';
import { type CommandName, Currency, type Fields, FightTypeEnum } from '../../../protocol';
import { AppConfig, DataBase, t } from '../../../tables';
import { FightResources } from '../fightResources';
import { fightData } from '../model/fightData';
import { cansyn } from '../model/rules';
import { PVPFightPanel } from '../view';
import { banDiceInfo } from './banPick/banDiceInfo';
import type { BanDiceElement } from './banPick/cells';
import type { PVEFightPanel } from './coop/fightPanel';

const statistics = '战斗统计';
const modes = {
  coop: FightTypeEnum.PVE_FIGHT,
  mirror: FightTypeEnum.MIRROR_FIGHT,
  arena: FightTypeEnum.ARENA_FIGHT,
  royale: FightTypeEnum.ROYALE_FIGHT,
  circle: FightTypeEnum.CIRCLE_FIGHT,
  survival: FightTypeEnum.MULTIPLY_FIGHT,
  'open fire': FightTypeEnum.OPENFIRE_FIGHT,
  single: FightTypeEnum.PERSON_FIGHT,
  'world boss': FightTypeEnum.WORLDBOSS_FIGHT,
};

let client: TestClient;
/**
 * Grows with each handOver, so that the logins mode0, mode1 and so on stay distinct in the shared
 * world.
 */
let players = 0;

beforeAll(async () => {
  client = new TestClient();
  await factories.get('LoadingFightFactory').prepare();
});

beforeEach(() => {
  // Battle resources count as loaded at once. The spy has to be set for each test anew, because
  // afterEach restores all mocks.
  vi.spyOn(FightResources.prototype, 'load').mockResolvedValue(true);
});

afterEach(async () => {
  factories.disposeAllFactory([]);
  await client.pass(2000);
  // Restored last, so that whatever still runs in the two seconds after disposal meets the mocked
  // loader.
  vi.restoreAllMocks();
});

/**
 * Searches on each call, so a test gets the panel that is open now, and undefined if there is
 * none.
 */
const field = () => app.uiLayer.children.find((child) => child instanceof PVPFightPanel) as PVPFightPanel;
const coop = () => field() as PVEFightPanel;
const table = () => client.world.battles.of(AppConfig.SERVERUID) as Table;

/** Opens a battle against bots as the mode does, but without its event's entry conditions. Returns the module to start. */
async function handOver(fighttype: number, more: Partial<Combatant> = {}, ofBots = more) {
  const { game, battles } = client.world;
  const { uid } = await logInAs(client.world, `mode${players++}`);
  const combatant = { ...(game.combatant(uid, 0, 0) as Combatant), ...more };
  const mode = modeOf(fighttype)!;
  // Fills each seat but the player's. Without ofBots the bots get the same overrides as the
  // player; the test that bans and picks passes a second pool, so that both sides choose from
  // different dice.
  const bots = Array.from({ length: mode.seats - 1 }, () => ({ ...game.opponent(combatant), ...ofBots }));
  const { players: seated, ...seating } = game.seating(fighttype, [combatant, ...bots]);
  const { id } = battles.open(mode, seated, client.servers.time, seating);
  // These values point the client at the new battle. The test of the ban phase later puts 999 into
  // fight_table_id to break this link.
  AppConfig.SERVERUID = uid;
  Object.assign(runState, { fight_socket_url: `/battle/${game.ticket(uid)}`, fight_table_id: id });
  const battle = factories.get(FIGHT_TYPES[fighttype].module);
  await battle.prepare();
  return battle;
}

async function enterBattle(fighttype: number) {
  const battle = await handOver(fighttype);
  battle.startFactory();
  // Waits in steps of 100 ms, for 20 s at the longest. Running out of time raises no error here,
  // so a battle that never starts shows up in the later steps of a test.
  for (let time = 0; !table()?.battle.running && time < 20_000; time += 100) await client.pass(100);
  return battle;
}

/** Summons whenever there is SP, and merges when the board is full. */
function play() {
  const { diceTower, sp } = fightData.self;
  if (fightData.cost <= sp) tap(field().btnBuy!);
  // An empty cell has a diceid of 0. Merging starts with 12 of the 15 cells taken, so a few
  // summons still fit while a pair is sought.
  if (diceTower.filter(({ diceid }) => diceid).length < 12) return;
  // Takes the first die for which cansyn is positive with some cell, then the first cell that fits
  // it. Without such a pair the board stays as it is, and playUntil tries again 250 ms later.
  const from = diceTower.find((cell) => diceTower.some((other) => cansyn(cell, other) > 0));
  const to = from && diceTower.find((cell) => cansyn(from, cell) > 0);
  if (!from || !to) return;
  // A cell's id is also the index of its tower. The point (38, 38) is given in the tower's own
  // coordinates and has to be turned into stage coordinates for the pointer.
  const [start, end] = [from, to].map(({ id }) => field().self.towers[id].toStage(38, 38));
  pointer.down(start.x, start.y);
  pointer.move(end.x, end.y);
  pointer.up(end.x, end.y);
}

/** Plays until the condition holds. */
async function playUntil(isDone: () => unknown, longest = 30_000) {
  // The condition is checked before playing, so one that already holds returns at once. With the
  // default limit the error comes at 30,250 ms, the first step beyond 30,000, and its message
  // contains the source of the condition.
  for (let time = 0; !isDone(); time += 250) {
    if (time > longest) throw new Error(`Never came about: ${isDone}`);
    play();
    await client.pass(250);
  }
}

/** More monsters than anybody could stop, a few steps from their goal. The first one takes the last life. */
function overrun(side: Side) {
  const { mode, config } = side.battle;
  side.life = 1;
  // Modes with a ring get 50 monsters instead of 3. Each starts 30 before the end of the path, so
  // the end of the battle is near whatever the board looks like.
  for (let i = 0; i < (mode.ring ? 50 : 3); i++) side.spawn(config.walkers[0].id, 1e8, 0, mode.pathLength - 30);
}

// A whole battle takes minutes, so the test brings on its boss, its next round and its end.
it.each(Object.entries(modes))('plays a battle through all its stages: %s', async (name, fighttype) => {
  // The spy calls through, so leaving the battle still works while the end action is recorded.
  const ends = vi.spyOn(factories, 'dispatchAllFactory');
  const module = await enterBattle(fighttype);
  const { battle } = table();
  const [own] = battle.sides;
  expect(field().self.towers).toHaveLength(15);
  // Spares the wait for SP, so that the board soon holds enough dice for play() to merge.
  own.sp = 2000;
  await playUntil(() => field().monsterSp.children.length);
  // Kills are read from the server and levels from the client, so both ends must have kept up
  // before the test goes on.
  await playUntil(() => own.kills > 0 && fightData.self.diceTower.some(({ level }) => level > 1));

  const hasBosses = name !== 'circle' && name !== 'survival';
  // Makes the boss due at once. The wait below ends when restsUntil has been set and lies more
  // than 500 ms back.
  battle.bossAt = battle.now;
  if (hasBosses) await playUntil(() => battle.restsUntil && battle.now > battle.restsUntil + 500);
  if (name !== 'circle' && name !== 'world boss') {
    // Counted before the monsters lose their blood, because the next round shows in the client
    // sending this command once more than before.
    const starts = client.timesSent('CROSS_PVP_START');
    for (const side of battle.sides) for (const monster of side.monsters) monster.blood = 0;
    await playUntil(() => client.timesSent('CROSS_PVP_START') > starts);
  }

  overrun(own);
  await playUntil(() => client.sees(statistics));
  await client.tap('确定');
  await client.pass(2000);
  expect(module.isStart).toBe(false);
  expect(ends).toHaveBeenCalledWith(FIGHT_TYPES[fighttype].endAction);
  // A node left behind in one of these layers would outlast the battle that made it.
  const layers = [app.uiLayer, app.effectLayer, app.hpLayer, app.moveLayer, app.topLayer];
  expect(layers.map((layer) => layer.children.length)).toEqual([0, 0, 0, 0, 0]);
});

// Each row holds the case, the fields added to the result, the keys whose texts must show and
// those whose texts must not. A hangupstate of 2 confirms the report against the partner, but a
// hangupstate1 of 1 marks the player as idle, which hides both the rewards and that confirmation.
it.each([
  ['nobody was reported', {}, ['奖励', '导师额外奖励'], ['你已被判定为挂机']],
  ['the partner was idle', { hangupstate: 2 }, ['举报成功：对方挂机', '奖励'], []],
  ['the player was idle too', { hangupstate: 2, hangupstate1: 1 }, ['你已被判定为挂机'], ['奖励', '举报成功：对方挂机']],
])('shows the outcome of a co-op battle where %s', async (_, verdict, shown, hidden) => {
  await enterBattle(modes.coop);
  const keys = [{ id: Currency.key, num: 3 }];
  client.tell('CROSS_PVE_RESULT', { round: 7, damage: 60, todamage: 40, award: keys, award1: keys, ...verdict });
  // Checks both lists at once: an expected text that is missing shortens the filtered list, and an
  // unwanted one lengthens it.
  expect([...shown, ...hidden].filter((key) => client.sees(t(key)))).toEqual(shown);
});

const gold = [{ id: Currency.gold, num: 120 }];
const duel = { life: 2, tolife: 0, award: gold };

// Times are cut down to whole seconds, so 59,999 ms reads 00:59 and 125,999 ms reads 02:05. Damage
// is rounded to two places: 60.456 becomes 60.46%. In the open fire row the gain comes first and
// the new total follows in brackets, as in +25 and (1025).
it.each<[keyof typeof modes, CommandName, object, string[]]>([
  ['survival', 'CROSS_MUTIPLY_RESULT', { userrank: 2, round: 7, time: 59_999, jifen: 215 }, ['2', '7回合', '00:59', '215']],
  [
    'single',
    'CROSS_PERSON_RESULT',
    { round: 9, maxround: 20, usermaxround: 12, score: 931, time: 125_999 },
    ['9回合', '20回合', '12回合', '931', '02:05'],
  ],
  ['world boss', 'CROSS_WORLD_BOSS_RESULT', { killblood: 54_321 }, ['54321']],
  ['royale', 'CROSS_PVP_RESULT', { ...duel, cdtime: 90_500 }, ['120', '+50%', '01:30']],
  ['open fire', 'CROSS_PVP_RESULT', { ...duel, jifenadd: 25, jifentotal: 1025, winnumtotal: 4 }, ['+25', '(1025)', '+1', '(4)']],
  ['coop', 'CROSS_PVE_RESULT', { round: 7, damage: 60.456, todamage: 39.544 }, ['7回合', '60.46%', '39.54%']],
])('shows every value in the result of %s without overlaps', async (name, command, fields, values) => {
  const heard = vi.spyOn(MusicPlayer, 'playSound');
  await enterBattle(modes[name]);
  client.tell(command, { ...fields, fighttype: modes[name] } as never);
  // The result is added to uiLayer after the battlefield, so it is the last child.
  const screen = app.uiLayer.children.at(-1) as Node;
  // The bar between the texts keeps a value from matching across two neighbouring labels.
  const shown = texts(screen).join('|');
  for (const value of values) expect(shown).toContain(value);
  await client.pass(1000);
  expect(flaws()).toEqual([]);
  // This mode shows points instead of rewards, and plays no fanfare.
  if (name === 'open fire')
    expect([client.sees('ResultReward'), heard.mock.calls.flat().includes('fight_win')]).toEqual([false, false]);
  await client.tap(statistics);
  expect(client.sees('CombatStatisticsPanel')).toBe(true);
  app.toppopUpManager.removeAll();
});

// The first flag is for the button to give up, the second for both emote buttons.
it.each<[keyof typeof modes, giveUp: boolean, emotes: boolean]>([
  ['arena', true, true],
  ['coop', false, true],
  ['circle', false, true],
  ['survival', false, false],
  ['single', true, false],
  ['world boss', false, false],
])('shows only the controls of the mode: %s', async (name, giveUp, emotes) => {
  await enterBattle(modes[name]);
  const { btnGiveUp, btnChatSelf, btnChatOppo } = field();
  // A button that was never made would give undefined, which does not equal false, so a hidden
  // button has to exist as well.
  expect([btnGiveUp, btnChatSelf, btnChatOppo].map((button) => button?.visible)).toEqual([giveUp, emotes, emotes]);
});

it('counts a solo challenge as cleared when its last round is reached', async () => {
  await enterBattle(modes.single);
  const { battle } = table();
  // Jumps straight to maxround instead of playing through the rounds before it. The life that is
  // left at the end shows that the run was cleared and not lost.
  battle.round = 20;
  await client.until(statistics);
  expect(latest('CROSS_PERSON_RESULT')).toMatchObject({ round: 20, maxround: 20 });
  expect(battle.sides[0].life).toBeGreaterThan(0);
});

it.each(['coop', 'mirror', 'single'] as const)(
  'shows a missed result even after a first attempt to load it broke off: %s',
  async (name) => {
    // The module is prepared but not started, so the battle runs and ends on the server while the
    // client shows nothing of it. That leaves a result which the player has not seen.
    const module = await handOver(modes[name]);
    const missed = table();
    while (!missed.battle.running) await client.pass(1000);
    for (const side of missed.battle.sides) side.life = 0;
    missed.battle.end();
    missed.handOutResults();
    // This promise never settles, so the first start hangs in loading until disposeFactory breaks
    // it off.
    const load = vi.mocked(FightResources.prototype.load).mockReturnValue(new Promise(() => {}));
    module.startFactory();
    await client.pass(1000);
    module.disposeFactory();
    await client.pass(2000);
    // The broken-off start must not use up the result; it counts as seen once the second start has
    // shown it.
    expect(missed.hasUnseenResult(AppConfig.SERVERUID)).toBe(true);

    load.mockResolvedValue(true);
    module.startFactory();
    await client.until(statistics);
    expect(missed.hasUnseenResult(AppConfig.SERVERUID)).toBe(false);
  },
);

it('notices a silent battle connection despite chat messages, and closes the report window at the end', async () => {
  await enterBattle(modes.coop);
  await client.pass(300);
  for (let second = 0; second < 13; second++) {
    // A chat message arrives with each of the 13 seconds. If chat counted as a sign of life, the
    // offer to reconnect that is tapped below would not appear.
    clock.advance(1000);
    client.tell('CROSS_PVE_CHAT_PUSH', { serveruid: fightData.oppo.serveruid, content: 'hello?' });
  }
  await client.tap('重新连接');
  tap(coop().imgReport);
  await client.until('PVEReportPanel');
  client.tell('CROSS_PVE_RESULT', { round: 7 });
  await client.pass(300);
  expect(client.sees('PVEReportPanel')).toBe(false);
});

it('lets a co-op player chat with the partner, mute them and report them once', async () => {
  await enterBattle(modes.coop);
  const { chatPanel } = coop();
  const { inputTxt } = chatPanel;
  const lines = () => fightData.chatList.map(({ content }) => content);
  // The push goes to side 0, which is the player's because handOver seats them first, but it names
  // the partner as the sender.
  const partnerSays = (content: string) =>
    table().battle.tell(table().battle.sides[0], 'CROSS_PVE_CHAT_PUSH', {
      serveruid: fightData.oppo.serveruid,
      content,
      time: 1,
    });
  partnerSays('merge!');
  await client.pass(100);
  tap(coop().ticker);
  // The spaces around the word show that the text is trimmed before it is listed. Sending must
  // also empty the input.
  inputTxt.text = '  wait  ';
  tap(chatPanel.btnSend);
  await client.pass(100);
  expect([inputTxt.text, lines()]).toEqual(['', ['merge!', 'wait']]);
  coop().closeChat();
  // This tap mutes the partner, so the message that follows must leave the list as it was.
  tap(coop().btnChatOppo!);
  partnerSays('hello?');
  await client.pass(100);
  expect(lines()).toEqual(['merge!', 'wait']);

  tap(coop().imgReport);
  await client.tap('我要举报');
  expect(fightData.self.reported).toBe(1);
  // The report button still answers after a report, but with the note that one has been made, and
  // no second command goes out.
  tap(coop().imgReport);
  await client.tap('已举报');
  expect(client.timesSent('CROSS_REORT_PLAYER')).toBe(1);
});

/** The first in the list: the last ones are scrolled out of sight. */
const freeToBan = () => (findAll('BanDiceElement') as BanDiceElement[]).findLast(({ vo }) => !vo?.isban);

/**
 * Takes 15 rows of the dice table from the given index: banPool() gives rows 0 to 14 and
 * banPool(15) rows 15 to 29, so the two pools share no row.
 */
const banPool = (from = 0) =>
  DataBase.getTableByName('dice')
    .slice(from, from + 15)
    .map(({ id }) => ({ id, level: 9, awaken: 0 }));

it('closes the question before banning a die when the turn is over', async () => {
  const choice = await handOver(FightTypeEnum.BAN_FIGHT, { pool: banPool() });
  choice.startFactory();
  await client.until('BanDicePanel');
  tap(freeToBan()!);
  await client.tap('禁用');
  expect(client.sees('Alert')).toBe(true);
  // Lets the turn run out while the question is still open. The 300 ms after it leave the panel
  // time to react.
  while (banDiceInfo.isOwnTurn) await client.pass(1000);
  await client.pass(300);
  expect(client.sees('Alert')).toBe(false);
});

it('leaves the ban phase when its battle is gone, and offers to reconnect when nobody answers', async () => {
  const choice = await handOver(FightTypeEnum.BAN_FIGHT, { pool: banPool() });
  // Stands for the running module, the flag of the ban phase and the socket. Leaving clears all
  // three, while a lost connection clears just the last, so the phase is still there to reconnect
  // to.
  const state = () => [choice.isStart, runState.ban_state, fsock.isConnect()];
  // Kept so that the real table can be put back for the second half, after 999 has stood for a
  // battle that is gone.
  const { fight_table_id } = runState;
  runState.fight_table_id = 999;
  choice.startFactory();
  expect(runState.ban_state).toBe(true);
  await client.tap('退出战斗');
  expect(state()).toEqual([false, false, false]);

  runState.fight_table_id = fight_table_id;
  choice.startFactory();
  await client.until('BanDicePanel');
  // The player's turn runs out, and the next state does not come.
  vi.spyOn(fsock as unknown as { receive(): void }, 'receive').mockReturnValue();
  // The wait has to cover the rest of the player's turn as well as the silence after it, hence the
  // longer limit.
  await client.until('与服务器断开连接', 40_000);
  expect(state()).toEqual([true, true, false]);
});

it('bans and picks dice, and fights with those that were picked', async () => {
  const battle = await handOver(FightTypeEnum.BAN_FIGHT, { pool: banPool() }, { pool: banPool(15) });
  // The fight after the picks has a factory of its own. It is prepared here, but the test never
  // starts it: that happens through the ban module once the dice are locked.
  await factories.get('BanFightFactory').prepare();
  battle.startFactory();
  await client.until('BanDicePanel');
  const own: number[] = [];
  // Runs until the button that locks the line-up appears. Outside the player's own turn a pass
  // just lets 250 ms go by.
  while (!client.sees('锁定阵容')) {
    await client.pass(250);
    const free = freeToBan();
    if (!banDiceInfo.isOwnTurn || !free?.vo) continue;
    own.push(free.vo.diceid);
    // Scrolls the start of the pool into view for the tap. The wheel turns the other way
    // afterwards, which leaves the pool scrolled, so the check of the next list's position has
    // something to prove.
    pointer.wheel(360, 640, -5000);
    tap(free);
    pointer.wheel(360, 640, 5000);
    await client.tap('禁用');
    await client.tap('确定');
  }
  expect(own).toHaveLength(2);
  // The player has scrolled through the pool, but the list of their own dice starts at its top.
  expect(findAll('SelectDiceElement').at(-1)!.toStage().y).toBe(findAll('BanDicePanel')[0].toStage().y + 385);
  expect(banDiceInfo.self.ban.map(({ diceid }) => diceid)).toEqual(own);
  const open = banDiceInfo.selfDice.filter(({ isban }) => !isban).map(({ diceid }) => diceid);
  // Taps each die in turn, banned and surplus ones included. Still exactly five must reach the
  // fight, all of them from the open ones.
  for (const element of findAll('SelectDiceElement')) tap(element);
  await client.tap('锁定阵容');
  await client.tap('确定');
  await client.until('BanFightPanel', 30_000);
  const picked = fightData.self.dices.map(({ id }) => id);
  expect(picked).toHaveLength(5);
  expect(open).toEqual(expect.arrayContaining(picked));
  expect([battle.isStart, factories.get('BanFightFactory').isStart]).toEqual([false, true]);
});

it('shows a spectator a battle to its end without letting them act', async () => {
  const { game, battles } = client.world;
  // Serves to log in and to fill runState. The battle that is watched is a second one, opened
  // below between two bots with the uids 1 and 2.
  await handOver(modes.royale);
  const bots = [1, 2].map((uid) => ({ ...game.opponent(game.combatant(AppConfig.SERVERUID, 0, 0) as Combatant), uid }));
  const { id, battle } = battles.open(modeOf(modes.royale)!, bots, client.servers.time) as Table;
  // Waits for the first die, so that the spectator joins a battle under way and has to be given a
  // board that is already in use.
  while (!battle.sides[0].takenCells.length) await client.pass(500);
  const watching = factories.get('WatchRoyaleFightFactory');
  await watching.prepare();
  enterWatching({ url: runState.fight_socket_url, roomid: id, wssid: 1, status: 0 });
  await client.pass(1000);
  // The count is compared again after the drag, the taps on the badges and the end of the battle:
  // watching must send nothing from here on.
  const sent = client.sent.length;
  const dice = () => fightData.self.diceTower.map(({ diceid }) => diceid);
  // An empty cell on the server has no die and is read as 0, which is the diceid of an empty cell
  // on the client.
  expect(dice()).toEqual(battle.sides[0].cells.map((die) => die?.kind.id ?? 0));
  const cell = field()
    .self.towers.find(({ vo }) => vo?.diceid)!
    .toStage(38, 38);
  pointer.down(cell.x, cell.y);
  // A die being dragged would lie in moveLayer, so an empty layer shows that the drag did not
  // begin.
  expect(app.moveLayer.children).toHaveLength(0);
  pointer.up(cell.x, cell.y);
  for (const badge of [field().self.rankIcon!, field().oppo.rankIcon!]) tap(badge);
  expect(client.sees('RankDisplayView')).toBe(false);
  // Other servers let ranked battles be watched as well.
  fightData.fighttype = FightTypeEnum.PVP_FIGHT;
  overrun(battle.sides[0]);
  await client.until(statistics);
  expect(client.sent.length).toBe(sent);
  await client.tap('确定');
  expect(watching.isStart).toBe(false);
});

it('lists the battles that can be watched, and opens the chosen one unless it is a co-op battle', async () => {
  const [list, watching] = [factories.get('WatchFightFactory'), factories.get('WatchRoyaleFightFactory')];
  await list.prepare();
  // Both calls are cut off: the chosen battle does not really open, and the list gets its replies
  // from this test alone.
  const watch = vi.spyOn(watching, 'startFactory').mockReturnValue();
  const asked = vi.spyOn(sock, 'send').mockReturnValue();
  const open = async (reply: Fields<'WatchingMain'>) => {
    list.startFactory();
    client.tell('ROYALE_WATCHING_INFO', reply);
    await client.pass(500);
  };
  const battle = { rivalname: 'Pip', servicename: 'Mochi', url: '/battle/7', roomid: 7 };

  // A reply without battles closes the list silently, and one with a status and an info closes it
  // and shows the text.
  await open({});
  expect([list.isStart, client.sees('WatchFightPanel')]).toEqual([false, false]);
  await open({ status: 1, info: 'closed' });
  expect([list.isStart, client.sees('closed')]).toEqual([false, true]);
  // A co-op battle is listed with its label, but choosing it closes the list without starting the
  // watching module.
  await open({ wat: [{ ...battle, status: FightTypeEnum.PVE_FIGHT }] });
  expect(['Pip  VS  Mochi', t('协同')].map((text) => client.sees(text))).toEqual([true, true]);
  await client.tap('观战');
  expect([list.isStart, watch.mock.calls.length]).toEqual([false, 0]);
  await open({ wat: [battle] });
  await client.tap('观战');
  expect([list.isStart, watch.mock.calls.length, runState.fight_table_show_id]).toEqual([false, 1, 7]);
  // The list asks once for each start, and this test starts it four times.
  expect(asked).toHaveBeenCalledTimes(4);
});
