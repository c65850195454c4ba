/*
 * Maps skill names to handlers that act by the battle's clock. Those built on `every` and `forms`
 * compare it with `die.due` at each tick, while `isDue` does so with the time of a shot. A `due`
 * of 0 stands for no schedule yet, and as a die has a single `due`, it can follow one schedule at
 * a time. Handlers that change a form, counter or layer store it on the die and call
 * `boardChanged`, after which the `aura` works out the bonus from it.
 */
import { BuffTypeEnum, GroundBuffId, mostPips, ShotType, SideEffect, SpLook } from '../../../src/protocol';
import type { Die } from '../die';
import type { Monster } from '../monster';
import { rules } from '../rules';
import type { Shot } from '../shot';
import type { Ground, Side } from '../side';
import { counting } from './merges';
import { type Skill, timesOf } from './skill';

// Skills that depend on time.

const every = (period: (die: Die) => number, act: (side: Side, die: Die) => void): Skill => ({
  tick(side, die) {
    const { now } = side.battle;
    // The first turn comes one period after the die was born: with 1000 and a period of 5000 it
    // acts at 6000, then at 11000.
    if (die.due === 0) die.due = die.born + period(die);
    if (now < die.due) return;
    // Counts on from the planned time and not from now, so a late step does not shift later turns.
    // The minimum of 500 keeps a very short period from firing at every step.
    die.due += Math.max(500, period(die));
    act(side, die);
  },
});

const num2 = (die: Die) => die.num2;

/** Deals damage without a shot, and shows it as a skill of the die. */
function skillHit(side: Side, die: Die, monster: Monster, blood: number) {
  // Worked out once, so the number that the client shows is the one the monster loses.
  const damage = monster.damageTaken(blood, side.battle.now);
  side.skillHits.push({
    monsterid: monster.id,
    blood: damage,
    location: side.cellOf(die),
    diceid: die.kind.id,
    fighttype: ShotType.skill,
    awakentype: die.awakening ? 1 : 0,
  });
  side.hurt(monster, damage, die);
}

/** Whether this is the skill shot that comes every `num2` milliseconds; the first one comes sooner. */
function isDue({ die, time }: Shot) {
  // With `born` 0 and `num2` 9000 the first skill shot is due at 3000. If the next shot comes at
  // 3100, the one after that is due at 12100, as the wait starts at the shot.
  die.due ||= die.born + die.num2 / 3;
  if (time < die.due) return false;
  die.due = time + die.num2;
  return true;
}

const standing = (side: Side) => side.monsters.filter((monster) => monster.blood > 0);

/** Steps through forms that each last their own time; the form decides the bonus. */
const forms = (durations: (die: Die) => number[], bonus: (die: Die) => void): Skill => ({
  tick(side, die) {
    const times = durations(die);
    if (die.due === 0) die.due = die.born + times[0];
    if (side.battle.now < die.due) return;
    die.state = (die.state + 1) % times.length;
    // Adds the time of the form just entered. For `surge` with `num2` 4000, a die born at 0
    // changes at 10000, 14000 and 24000.
    die.due += times[die.state];
    side.queueChange(side.cellOf(die), { type: 1 });
    side.battle.boardChanged();
  },
  aura: (_side, die) => bonus(die),
});

/** Grows by one for every period in its place, up to a limit. */
const growing = (period: (die: Die) => number, most: number, bonus: (die: Die) => void): Skill => ({
  ...every(period, (side, die) => {
    // At the limit the bonus can no longer change, so the board is not worked out again.
    if (die.counter >= most) return;
    die.counter++;
    side.battle.boardChanged();
  }),
  aura: (_side, die) => bonus(die),
});

const extra = (die: Die) => {
  // Set, not added, so a rerun gives the same: a counter of 4 with `num1` 25 makes 100.
  die.extra = die.counter * die.num1;
};

export const timed = {
  surge: forms(
    (die) => [10_000, die.num2],
    (die) => {
      // Added, not set, because other auras may also have changed this die's haste.
      if (die.state === 1) die.haste += die.num1;
    },
  ),
  moods: forms(
    (die) => [die.num2, die.num2],
    (die) => {
      if (die.state === 0) die.haste += die.num1;
      else die.strength += die.num1;
    },
  ),
  sunlight: forms(
    (die) => [6000, die.num2, die.num2],
    (die) => {
      if (die.state === 1) die.strength += die.num1;
      if (die.state === 2) die.haste += die.num1;
    },
  ),
  whirl: growing(
    () => 1000,
    10,
    (die) => {
      die.haste += die.counter * die.num1;
    },
  ),
  rooted: growing(num2, 10, extra),
  layers: {
    ...every(num2, (side, die) => {
      const [front] = side.targets;
      if (front) skillHit(side, die, front, die.attack);
      // Only the growth ends at 9 layers; the hit above goes on. The layers also grow while there
      // is no monster to hit.
      if (die.layer >= 9) return;
      die.layer++;
      side.queueChange(side.cellOf(die));
      side.battle.boardChanged();
    }),
    aura: (_side, die) => {
      // The first layer gives no bonus, and the ninth gives 8 times `num1`.
      die.extra = (die.layer - 1) * die.num1;
    },
  },
  volley: every(num2, (side, die) => {
    const monsters = standing(side);
    // Five balls, or ten with luck. With no monster there are none, which keeps `pick` from
    // getting an empty list. Each ball is drawn anew, so one monster can take several.
    const balls = monsters.length > 0 ? 5 * timesOf(side, die) : 0;
    for (let ball = 0; ball < balls; ball++) skillHit(side, die, side.battle.pick(monsters), die.num1);
  }),
  breath: every(num2, (side, die) => {
    for (const monster of standing(side)) {
      side.addBuff(monster, die.kind.row.buffid, 0, die.num1);
      skillHit(side, die, monster, die.attack);
    }
  }),
  wave: {
    shoot(shot) {
      shot.hit(shot.target);
      if (!isDue(shot)) return;
      shot.fightskill = 1;
      // The shot's target is among these, so it takes the wave on top of the normal hit.
      for (const monster of standing(shot.targetSide)) shot.strike(monster, shot.die.num1);
    },
  },
  blizzard: every(num2, (side, die) => {
    for (const monster of standing(side)) side.addBuff(monster, die.kind.row.buffid, die.num1, 3000);
    side.battle.tellSides(side, 'CROSS_PVP_DICE_SKILL', { diceid: die.kind.id, awakentype: die.awakening ? 1 : 0 });
  }),
  dragon: {
    ...every(num2, (side, die) => {
      // `every` brings the `tick` and `counting` brings `merged` and `aura`, so neither spread
      // overwrites the other. A handler added to one of them could.
      for (const monster of standing(side)) skillHit(side, die, monster, die.attack * 3);
    }),
    ...counting(SideEffect.dragonCombo),
  },
  spTime: every(num2, (side, die) => side.earn(die, die.num1 * die.level, SpLook.number)),
  grow: every(
    (die) => die.num1,
    (side, die) => {
      if (die.level === mostPips) return;
      // The new die is of a random kind from the player's own set and has one pip more, so it may
      // have a wholly different skill.
      const grown = side.create(side.battle.pick(side.kinds), die.level + 1);
      side.replace(side.cellOf(die), grown, { grow: die.awakening ? 2 : 1 });
    },
  ),
  mimic: every(
    (die) => die.num1,
    (side, die) => {
      const counts = new Map<Die['kind'], number>();
      for (const other of side.cells)
        if (other && other.kind !== die.kind) counts.set(other.kind, (counts.get(other.kind) ?? 0) + 1);
      // On a tie the kind met first in cell order wins, since the map keeps that order and the
      // sort is stable. With no other kind on the board the die stays as it is.
      const [most] = [...counts].sort((a, b) => b[1] - a[1]);
      if (most) side.replace(side.cellOf(die), side.create(most[0], die.level), { exchange: 1 });
    },
  ),
  ground: { shoot: (shot) => throwTrap(shot, shot.die.kind.row.buffid) },
  mines: { shoot: (shot) => throwTrap(shot, shot.die.awakening ? GroundBuffId.awakenedMine : GroundBuffId.mine) },
  wall: {
    shoot(shot) {
      const { die, side, target, time } = shot;
      // Between shields the die fires plain hits; the shot that lays one does no damage itself.
      if (!isDue(shot)) return void shot.hit(target);
      // Renewed at every step, the buff holds even a boss without a gap.
      const touch = (monster: Monster) => side.addBuffOfType(monster, BuffTypeEnum.LOCK_BUFF, 0, 800);
      shot.ground = side.lay(GroundBuffId.shield, ahead(side, target), 15, die.num1, {
        starttime: time + rules.flight,
        again: true,
        touch,
      });
    },
  },
  bull: every(num2, (side, die) => {
    const monsters = standing(side);
    if (monsters.length === 0) return;
    // The `touch` does nothing because the damage is dealt at once below, not when a monster walks
    // in.
    const ground = side.lay(GroundBuffId.bull, ahead(side, side.targets[0] ?? monsters[0]), 30, 2000, { touch: () => {} });
    side.hurtOnPath(ground, monsters, die.num1, die);
    // Bosses hold their place; others go back 60, but not past the start of the path.
    for (const monster of monsters) if (!monster.isBoss) monster.distance = Math.max(0, monster.distance - 60);
  }),
} satisfies Record<string, Skill>;

/** Rows of the buff table that slow a monster while it stands in them. */
const slowingGrounds = [1013, 1018];

/**
 * Puts the thing 120 ahead of the monster, but at least 40 before the end. On a path of 1000, a
 * monster at 500 gives 620 and one at 900 gives 960.
 */
const ahead = ({ battle }: Side, monster: Monster) => Math.min(battle.mode.pathLength - 40, battle.positionOf(monster) + 120);

/** The shot flies to a place on the path, where the trap then appears. */
function throwTrap(shot: Shot, buffid: number) {
  const { die, side, time } = shot;
  const { battle } = side;
  // Keeps 100 free at both ends: on a path of 1000 the trap lands between 100 and 900.
  const place = 100 + battle.random() * (battle.mode.pathLength - 200);
  const starttime = time + rules.flight;
  if (slowingGrounds.includes(buffid)) {
    // Each slowdown is short, but `again` renews it while the monster stays inside, so it ends
    // soon after it leaves.
    const touch = (monster: Monster) => side.addBuffOfType(monster, BuffTypeEnum.SPEED_DOWN_BUFF, die.num1, 600);
    shot.ground = side.lay(buffid, place, 60, 20_000, { starttime, again: true, touch });
    return;
  }
  // 1 or 2 pips give stage 1, 3 or 4 give 2, and from 5 on it is 3. Thorns still get the stage,
  // but their damage does not grow with it.
  const stage = Math.min(3, Math.ceil(die.level / 2));
  const strength = buffid === GroundBuffId.thorns ? 1 : stage;
  const touch = (stepper: Monster, ground: Ground) => {
    // The monster that set the trap off is hit wherever it now stands; others must be within 40 of
    // the place.
    const near = battle
      .passing(side, place)
      .filter((other) => other.blood > 0 && (other === stepper || Math.abs(battle.positionOf(other) - place) <= 40));
    side.hurtOnPath(ground, near, die.num1 * strength, die);
  };
  shot.ground = side.lay(buffid, place, 10, 20_000, { starttime, once: true, touch, stage });
}
