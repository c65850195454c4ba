/*
 * Turns the live state of a battle into the field objects that clients receive. `snapshot` and
 * `boards` give full boards with shots that are still to come, while `synchronisation` carries
 * monsters, ground effects and newly announced shots. Those two routes divide the shots through
 * `side.announced`: `newShots` takes what is in it, `muzzlesOf` leaves it out. Fields about the
 * rival are the same values under names with "to" in front.
 */
import type { Fields } from '../../src/protocol';
import { FightTypeEnum } from '../../src/protocol';
import type { Battle } from './battle';
import { mentorLevel } from './combatant';
import type { Die, Muzzle } from './die';
import type { Kind } from './kind';
import type { Monster } from './monster';
import { rules } from './rules';
import type { Shot } from './shot';
import type { CellChange, Ground, Side } from './side';

// Messages to a player's client. Fields about the other side have the names of the player's own, with "to" before them.

export const userDice = (kind: Kind): Fields<'UserDice'> => ({
  id: kind.id,
  level: kind.level,
  technologylevel: kind.power,
  num: kind.count,
  awakennum: kind.awakening,
});

/**
 * An empty cell becomes dice 0 at level 0, and `change` is then ignored. For a die, `change` is
 * spread last, so it overrides both the die's own values and its marks. A binding is sent as a
 * flag: `boundUntil` 9000 gives `lock1` 1, not the time.
 */
export const fightDice = (id: number, die?: Die, change: CellChange = {}): Fields<'FightDice'> =>
  die
    ? {
        id,
        diceid: die.kind.id,
        level: die.level,
        awakennum: die.awakening,
        nextfighttime: die.muzzles.map((muzzle) => muzzle.firesAt),
        state: die.state,
        numconnection: die.links,
        layer: die.layer,
        lock: die.locked ? 1 : 0,
        lock1: die.boundUntil ? 1 : 0,
        ...die.marks,
        ...change,
      }
    : { id, diceid: 0, level: 0 };

/**
 * Position in the array is the cell number, so empty cells must stay in the list.
 */
export const boardOf = (side: Side) => side.cells.map((die, cell) => fightDice(cell, die));

export const muzzle = ({ id }: Muzzle, fightdiceid: number, shots: Shot[] = []): Fields<'Dicefightmuzzle'> => ({
  id,
  fightdiceid,
  nextattack: shots.map(nextAttack),
});

/** All muzzles of these cells, with the shots that are still to come. */
export function muzzlesOf(side: Side, cells: number[]) {
  // A shot due exactly now no longer counts as waiting. Shots in `announced` are left out further
  // down because `newShots` reports them; without that check a client could get the same shot
  // twice.
  const waiting = side.landings.map(({ shot }) => shot).filter((shot) => shot.time > side.battle.now);
  return cells.flatMap(
    (cell) =>
      side.cells[cell]?.muzzles.map((one) =>
        muzzle(
          one,
          cell,
          waiting.filter((shot) => shot.muzzle === one && !side.announced.includes(shot)),
        ),
      ) ?? [],
  );
}

const allCells = Array.from({ length: rules.cells }, (_, cell) => cell);

/** Both boards as they stand, for a client that has lost track of them. */
export const boards = (side: Side): Fields<'Sydicetoall'> => ({
  fightdice: boardOf(side),
  fightmuzzle: muzzlesOf(side, allCells),
  ...(side.rival && { tofightdice: boardOf(side.rival), tofightmuzzle: muzzlesOf(side.rival, allCells) }),
});

/**
 * A shot at the ground has no target monster, so `fightmonster` is 0 and the ground's own fields
 * are added instead. The hits are listed in either case, each with its own damage and critical
 * flag.
 */
const nextAttack = (shot: Shot): Fields<'Dicenextattack'> => ({
  fighttime: shot.time,
  fightmonster: shot.ground ? 0 : shot.target.id,
  fighttype: shot.fighttype,
  fightskill: shot.fightskill,
  ...(shot.ground && { buffid: shot.ground.buffid, distance: shot.ground.distance, groundid: shot.ground.id }),
  listnextattack: shot.hits.map(({ monster, blood, crit, fighttype, fightskill, fightskill1 }) => ({
    fightmonster: monster.id,
    fightblood: blood,
    critrate: crit ? 1 : 0,
    fighttype,
    fightskill,
    fightskill1,
  })),
});

/**
 * Groups the announced shots by muzzle object, not by muzzle id. A group exists only once it has a
 * shot, so `shots[0]` is there to tell the cell; muzzles without new shots are not sent.
 */
const newShots = (side: Side) => {
  const byMuzzle = new Map<Muzzle, Shot[]>();
  for (const shot of side.announced) {
    const shots = byMuzzle.get(shot.muzzle);
    if (shots) shots.push(shot);
    else byMuzzle.set(shot.muzzle, [shot]);
  }
  return [...byMuzzle].map(([one, shots]) => muzzle(one, side.cellOf(shots[0].die), shots));
};

const monsterOf = (monster: Monster, now: number): Fields<'Monstercross'> => ({
  id: monster.id,
  monsterid: monster.row.id,
  blood: monster.blood,
  distance: monster.distance,
  addsp: monster.addsp,
  buff: [...monster.buffs.values()].map(({ buffid, type, starttime, num, intervaltime, nexttime, buffnum, by }) => {
    // The number of a buff with `by` set first passes through `damageTaken` at the current time,
    // so the client gets the adjusted value. Other buffs send `num` as it is.
    return { buffid, type, starttime, num: by ? monster.damageTaken(num, now) : num, intervaltime, nexttime, buffnum };
  }),
  monsterskill: monster.skill ? [monster.skill] : [],
});

/**
 * Monsters whose blood has run out may still be in the side's list; they are not sent.
 */
export const monstersOf = ({ monsters, battle }: Side) =>
  monsters.filter(({ blood }) => blood > 0).map((monster) => monsterOf(monster, battle.now));

const groundOf = ({ id, buffid, starttime, endtime, distance, radius, buffnum }: Ground): Fields<'GroundBuff'> => {
  // Here `intervaltime` is the whole duration, not a pause between effects: a ground from 4000 to
  // 9000 sends 5000.
  return { id, buffid, starttime, intervaltime: endtime - starttime, distance, radius, buffnum };
};

/** The state of a side: made once, then sent to each player under the field names for their own or the other side. */
export function stateOf(side: Side) {
  // `awakendicetime` is the time left, not a point in time. Once `doorUntil` has passed, the
  // difference would turn negative, so it stops at 0.
  return {
    monsterlist: monstersOf(side),
    fightmuzzle: newShots(side),
    groundBuff: side.ground.map(groundOf),
    awakendicetime: Math.max(0, side.doorUntil - side.battle.now),
  };
}

/**
 * Stands in for the rival's state when a caller passes none, so that the "to" lists are empty
 * arrays rather than absent.
 */
const nothing: ReturnType<typeof stateOf> = { monsterlist: [], fightmuzzle: [], groundBuff: [], awakendicetime: 0 };

/**
 * The caller must pass the state of `side` as `own` and that of its rival as `other`; swapped,
 * they would show the player the wrong monsters. The mode's extras come last and win over fields
 * of the same name.
 */
export function synchronisation(side: Side, own: ReturnType<typeof stateOf>, other = nothing): Fields<'Symonster'> {
  const { battle, rival } = side;
  return {
    status: 0,
    currentTime: battle.now,
    countdown: battle.countdown,
    sp: side.sp,
    life: side.life,
    tolife: rival?.life ?? 0,
    ...own,
    tomonsterlist: other.monsterlist,
    tofightmuzzle: other.fightmuzzle,
    togroundBuff: other.groundBuff,
    toawakendicetime: other.awakendicetime,
    ...battle.mode.extras?.(side),
  };
}

/**
 * The rival's half is built by the same `halfOf` and renamed key by key, `sp` to `tosp` and
 * `fightdice` to `tofightdice`. Without a rival these fields are absent, and `isfriends` and
 * `tutor` are 0. Outside coop `unreported` is -1, which keeps it apart from the 0 and 1 of coop.
 */
export function snapshot(side: Side, offline: 0 | 1): Fields<'Crossmain'> {
  const { battle, player, rival } = side;
  return {
    status: 0,
    offline,
    fighttype: battle.mode.fighttype,
    currentTime: battle.now,
    monsterid: battle.boss,
    countdown: battle.countdown,
    round: battle.round,
    rewardnum: battle.keysGained,
    rewardtotal: battle.keys,
    huodongtype: battle.isDressedUp ? 1 : 0,
    isfriends: rival && player.friends?.includes(rival.player.uid) ? 1 : 0,
    tutor: rival && battle.mode.fighttype === FightTypeEnum.PVE_FIGHT ? mentorLevel(player.rank, rival.player.rank) : 0,
    firstsp: rules.firstPrice,
    addsp: rules.priceStep,
    needtechnologysp: rules.powerPrices,
    buynum: side.summons,
    delsp: side.discount,
    useexpressionlist: player.emotes,
    unreported: battle.mode.coop ? Number(side.reported) : -1,
    tounreported: -1,
    ...halfOf(side),
    ...(rival && Object.fromEntries(Object.entries(halfOf(rival)).map(([name, value]) => [`to${name}`, value]))),
    ...battle.mode.extras?.(side),
  };
}

/**
 * `triggeredBy` ends up in `serveruid`; -1 means that no player is named.
 */
export const loading = (battle: Battle, triggeredBy = -1): Fields<'CrossLoading'> => ({
  status: 0,
  bossid: battle.boss,
  countdown: battle.countdown,
  round: battle.round,
  rewardnum: battle.keysGained,
  rewardtotal: battle.keys,
  serveruid: triggeredBy,
});

/**
 * A field added here goes out twice in a snapshot with a rival, once plain and once with "to", so
 * its name must make sense to the client in both forms.
 */
const halfOf = (side: Side) => ({
  serveruid: side.player.uid,
  playername: side.player.name,
  rank: side.player.rank,
  avatar: side.player.avatar,
  bg: side.player.skin,
  privilege: side.player.privilege,
  sp: side.sp,
  life: side.life,
  dices: side.kinds.map(userDice),
  fightdice: boardOf(side),
  fightmuzzle: muzzlesOf(side, allCells),
  groundBuff: side.ground.map(groundOf),
  awakendicetime: Math.max(0, side.doorUntil - side.battle.now),
  combinationskillfight: side.player.comboSkills,
});

/**
 * Damage is summed with fractions and rounded down only here, so 99.7 is reported as 99 while the
 * running total keeps its fraction.
 */
export const damageOf = (side: Side): Fields<'Dicefightblood'>[] =>
  side.kinds.map((kind) => ({
    diceid: kind.id,
    level: kind.level,
    fightblood: Math.floor(kind.damage),
    diceawaken: kind.awakening,
  }));
