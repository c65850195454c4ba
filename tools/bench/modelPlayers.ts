// Plays series of battles, given as JSON with their seeds, and prints the results.
import { BanTable } from '../../server/battle/ban';
import { moveOf } from '../../server/battle/moves';
import { type Actor, move, raisePower } from '../../server/battle/playerCommands';
import { rules } from '../../server/battle/rules';
import type { Side } from '../../server/battle/side';
import { collectionOf, newDie } from '../../server/game/dice/collection';
import type { Realm } from '../../server/game/feature';
import { gainTrophies } from '../../server/game/player/progress';
import { seeded } from '../../server/random';
import { fetchJson, makeVeteran, quickPlayer, type TestSocket, testWorld } from '../../server/testing';
import { FightTypeEnum, lineUpSize, MoveType, trialGroupId } from '../../src/protocol';
import { DataBase } from '../../src/tables';

type Kind = Side['kinds'][number];

const pipsOf = (side: Side, kind: Kind) => side.cells.reduce((sum, die) => sum + (die?.kind === kind ? die.level : 0), 0);
const priceOf = ({ power }: Kind) => rules.powerPrices[power - 1] ?? Number.POSITIVE_INFINITY;
const maxBy = (kinds: Kind[], worth: (kind: Kind) => number) => kinds.toSorted((a, b) => worth(b) - worth(a)).at(0);

/** All model players summon and merge. Their habits differ in which kind they power up next, and when. */
const habits = {
  never: () => undefined,
  nowAndThen: ({ battle, kinds }: Side) => (battle.random() < 0.1 ? battle.pick(kinds) : undefined),
  whileCheap: (side: Side) =>
    maxBy(
      side.kinds.filter((kind) => kind.attack > 0 && priceOf(kind) <= side.price),
      (kind) => pipsOf(side, kind),
    ),
  well(side: Side) {
    const gain = (kind: Kind) => pipsOf(side, kind) / priceOf(kind);
    const best = maxBy(side.kinds, gain)!;
    const hasPlenty = side.emptyCells.length === 0 && side.sp > 3 * side.price;
    return gain(best) * side.price >= 3 || hasPlenty ? best : undefined;
  },
};
export type Habit = keyof typeof habits;

/** One move: a power-up, a summon, or on a full board the merge that costs least. */
function act(actor: Actor, habit: Habit): void {
  const { side } = actor;
  const { pick } = side.battle;
  // A client sells no power-ups for an empty board.
  const raised = side.takenCells.length > 0 ? habits[habit](side) : undefined;
  if (raised && raisePower(actor, raised.id)) return;
  const [diceid, diceid1] = [pick(side.kinds).id, pick(side.kinds).id];
  const request = { type: MoveType.summon, from: -1, to: -1, diceid, to1: -1, diceid1, level: 1 };
  if (side.emptyCells.length > 0) {
    if (side.sp >= side.price) move(actor, { ...request, to: pick(side.emptyCells) });
    return;
  }
  const pairs = side.takenCells.flatMap((from) =>
    side.takenCells.flatMap((to) => {
      const [a, b] = [side.cells[from]!, side.cells[to]!];
      const type = moveOf(a, b);
      return type && type !== MoveType.swap && a.isFree && b.isFree ? [{ type, from, to, to1: from, pips: a.level }] : [];
    }),
  );
  const lowest = Math.min(...pairs.map(({ pips }) => pips));
  if (pairs.length > 0) move(actor, { ...request, ...pick(pairs.filter(({ pips }) => pips === lowest)) });
}

// No player is connected, so that no messages have to be built. The server must not end the battles as deserted.
rules.deserted = Number.POSITIVE_INFINITY;

/** Milliseconds between two moves. */
const pace = 1500;
const minute = 60_000;

/** The four best dice that shoot, and the best of the others. */
function bestLineUp(dice: { diceid: number }[], { random }: Realm): number[] {
  const rows = dice.map(({ diceid }) => ({ ...DataBase.getElementById('dice', diceid)!, luck: random() }));
  rows.sort((a, b) => b.quality - a.quality || a.luck - b.luck);
  const shooters = rows.filter(({ attack, attacktype }) => attack > 0 && attacktype === 1).slice(0, lineUpSize - 1);
  return [...shooters, rows.find((row) => !shooters.includes(row))!].map(({ id }) => id);
}

/** What a player has to do before a battle of an event mode. Doing it again is refused, which does no harm. */
const preparations: Record<number, (socket: TestSocket, realm: Realm, clock: { now: number }) => void> = {
  [FightTypeEnum.MIRROR_FIGHT]: (socket) => socket.send('ACTIVE_MIRROR_BUY', { type: 0 }),
  [FightTypeEnum.ARENA_FIGHT](socket, realm) {
    socket.send('ACTIVE_ARENA_BUY');
    socket.send('ACTIVE_ARENA_DICE_SELECT_LIST');
    socket.send('ACTIVE_ARENA_DICE_SELECT', {
      intlist: bestLineUp(socket.last('ACTIVE_ARENA_DICE_SELECT_LIST')!.listdiceinfo, realm),
    });
  },
  [FightTypeEnum.OPENFIRE_FIGHT](socket, realm) {
    socket.send('ACTIVE_FULLFIRE_DICELIST');
    socket.send('ACTIVE_FULLFIRE_CHOICEDICE', { intlist: bestLineUp(socket.last('ACTIVE_FULLFIRE_DICELIST')!.dicelist, realm) });
  },
  [FightTypeEnum.BAN_FIGHT](socket) {
    socket.send('DICE_LIST');
    const intlist = socket.last('DICE_LIST')!.dicelist.map(({ diceid }) => diceid);
    socket.send('ACTIVITY_BANFIGHT_BUYTICKET');
    socket.send('ACTIVITY_BANFIGHT_CHIOCEDICE', { intlist: intlist.slice(0, 15) });
  },
  /** Moves the clock to the next sign-up, and then to the start. */
  [FightTypeEnum.ROYALE_FIGHT](socket, _realm, clock) {
    clock.now = Math.ceil(clock.now / (60 * minute)) * 60 * minute + minute;
    socket.send('ROYALE_SIGN');
    clock.now += 15 * minute;
  },
};

/** Battles in a row, against the opponents that the server finds. */
export interface Series {
  habit: Habit;
  battles: number;
  fighttype?: number;
  /** A line-up with its levels, in place of a newcomer's dice. */
  dice?: [diceid: number, level: number][];
  /** The player's trophies before each battle; by default those won so far. */
  trophies?: number;
}

export interface SeriesResult {
  won: number[];
  keys: number[];
  rounds: number[];
  trophies: number[];
}

async function play({ habit, battles, fighttype = 0, dice, trophies }: Series, seed: number): Promise<SeriesResult> {
  const { world, clock } = testWorld({ random: seeded(seed) });
  const { self, socket } = quickPlayer(world, 'Model');
  const address = new URL(socket.last('USER_LOGIN')!.httpurl).pathname;
  if (dice) {
    const collection = collectionOf(self);
    collection.dice = dice.map(([diceid, level]) => ({ ...newDie(diceid), level }));
    for (const group of collection.groups) group.diceidlist = dice.map(([diceid]) => diceid);
    self.record.novicefightnum = 0;
  }
  if (fighttype) world.records.transaction(() => makeVeteran(world, self));
  const played: SeriesResult = { won: [], keys: [], rounds: [], trophies: [] };
  for (let count = 0; count < battles; count++) {
    if (trophies !== undefined) gainTrophies(self, trophies - self.record.score);
    preparations[fighttype]?.(socket, world.game.realm, clock);
    const group = self.record.novicefightnum > 0 ? trialGroupId : 0;
    const search = `serveruid=${self.uid}&state=0&robot=1&type=${fighttype}&groupid=${group}`;
    const { info } = await fetchJson(world, `${address}?${search}`);
    const place = world.battles.of(self.uid);
    if (!place) throw new Error(`No battle of type ${fighttype}: ${info}`);
    const seat = () => (place instanceof BanTable ? place.table : place)?.seats.find(({ bot }) => !bot);
    for (let next = 0; place.seated(self.uid); ) {
      clock.now += rules.step;
      world.battles.step(clock.now);
      const own = seat();
      if (own) own.loaded = own.started = true;
      if (!own?.side.battle.running || own.side.out || clock.now < next) continue;
      next = clock.now + pace;
      act(own.actor, habit);
    }
    const { side } = seat()!;
    played.won.push(side.life > 0 && side.place <= 1 ? 1 : 0);
    played.keys.push(side.battle.keys);
    played.rounds.push(side.battle.round);
    played.trophies.push(self.record.score);
    clock.now += 5000;
  }
  return played;
}

const asked: [series: Series, seed: number][] = JSON.parse(process.argv[2]);
const results: SeriesResult[] = [];
for (const [series, seed] of asked) results.push(await play(series, seed));
console.log(JSON.stringify(results));
