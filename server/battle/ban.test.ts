/*
 * Plays ban battles through a test world, with sockets that send real commands and remember the
 * answers. Time passes only where a test steps the table itself, so a test chooses whether a
 * player acts or runs out of time. Each test opens a table, joins it with CROSS_BAN_FIGHT_INFO and
 * then reads the last message of a kind.
 */
import { expect, it } from 'vitest';
import { BanStage, FightTypeEnum } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { quickPlayer, TestSocket, testWorld } from '../testing';
import { modeOf } from './modes';
import { rules } from './rules';
import { bot, combatant } from './testing';

/**
 * Fifteen kinds leave at least eleven after the four bans, enough for any line-up of five.
 */
const pool = () => {
  const ids = DataBase.getTableByName('dice').map(({ id }) => id);
  return combatant(0, ids.slice(0, 15)).dice;
};

it('gives players the combo skills of the dice they picked, not those of their line-up', () => {
  const { world, clock } = testWorld();
  const [combo, stale] = DataBase.getTableByName('syncytiumdice');
  const groups = DataBase.getTableByName('syncytiumdice').map(({ diceids }) => diceids);
  // Dice that belong to no combo at all, so that filling up a line-up with them cannot complete a
  // second one.
  const plain = DataBase.getTableByName('dice').flatMap(({ id }) => (groups.some((ids) => ids.includes(id)) ? [] : id));
  const picks = [[...combo.diceids, ...plain].slice(0, 5), plain.slice(0, 5)];
  // The picks use at most the first five plain dice. Banning the next four therefore never touches
  // a picked die.
  const banned = plain.slice(5, 9);
  // The players arrive with a stale combo skill. If the table kept it instead of working out the
  // skills again, the last expectation would fail.
  const players = picks.map((dice, seat) => ({
    ...combatant(quickPlayer(world, `picker${seat}`).self.uid),
    pool: combatant(0, [...dice, ...banned]).dice,
    comboSkills: [{ type: stale.type, level: 1, combinationskillid: [stale.id] }],
  }));
  const { players: seated, ...seating } = world.game.seating(FightTypeEnum.BAN_FIGHT, players);
  const { id } = world.battles.open(modeOf(FightTypeEnum.BAN_FIGHT)!, seated, clock.now, seating);
  const sockets = players.map(({ uid }) => new TestSocket(world, `/battle/${world.game.ticket(uid)}`));

  for (const socket of sockets) socket.send('CROSS_BAN_FIGHT_INFO', { id });
  // Turns alternate from seat 0, so the four bans come from seats 0, 1, 0, 1.
  for (const [turn, die] of banned.entries()) sockets[turn % 2].send('CROSS_BAN_DICE', { id: die });
  for (const [seat, diceidlist] of picks.entries()) sockets[seat].send('CROSS_BAN_SELECT_GROUP', { diceidlist });
  sockets[0].send('CROSS_PVP_ENTER', { id });
  expect(sockets[0].last('CROSS_PVP_ENTER')).toMatchObject({
    currentTime: clock.now,
    combinationskillfight: [{ type: combo.type, combinationskillid: [combo.id] }],
    tocombinationskillfight: [],
  });
});

it('gives the next player their turn when a player runs out of time to ban a die', () => {
  const { world, clock } = testWorld();
  const players = ['sleeper', 'waiter'].map((name) => ({ ...combatant(quickPlayer(world, name).self.uid), pool: pool() }));
  const table = world.battles.open(modeOf(FightTypeEnum.BAN_FIGHT)!, players, clock.now);
  const socket = new TestSocket(world, `/battle/${world.game.ticket(players[1].uid)}`);
  socket.send('CROSS_BAN_FIGHT_INFO', { id: table.id });
  // The sleeper sends nothing, so the stage ends when its time is up and the server bans for them.
  while (socket.last('CROSS_BAN_FIGHT_INFO')?.state === BanStage.first) table.step();
  expect(socket.last('CROSS_BAN_FIGHT_INFO')).toMatchObject({ state: 2, deldices: [], todeldices: [expect.any(Number)] });
});

it('lets a bot pick its dice after a moment, and tells a player in the battle when it breaks off', () => {
  const { world, clock } = testWorld();
  const { uid } = quickPlayer(world, 'ann').self;
  const players = [combatant(uid), bot(combatant(-1))].map((player) => ({ ...player, pool: pool() }));
  const table = world.battles.open(modeOf(FightTypeEnum.BAN_FIGHT)!, players, clock.now);
  const socket = new TestSocket(world, `/battle/${world.game.ticket(uid)}`);
  socket.send('CROSS_BAN_FIGHT_INFO', { id: table.id });
  const info = () => socket.last('CROSS_BAN_FIGHT_INFO')!;
  while (info().state !== BanStage.lock) table.step();
  // Four seconds exceed the bot's thinking time but not the player's time to choose, so only the
  // bot has locked its dice.
  for (let time = 0; time < 4000; time += rules.step) table.step();
  expect(info()).toMatchObject({ state: BanStage.lock, toischeckdice: 1 });

  // The player's remaining time runs out here, and the server picks for them too.
  while (info().state !== BanStage.battle) table.step();
  socket.send('CROSS_PVP_ENTER', { id: table.id });
  table.dismiss('战斗异常结束');
  expect(socket.last('MESSAGE_PUSH')).toMatchObject({ status: 1 });
});
