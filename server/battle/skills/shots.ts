/*
 * Maps skill names to `shoot` handlers that fill a shot with hits. The main blow goes through
 * `shot.hit`, which can take a factor or an effect, and extra damage through `shot.strike`. Buffs
 * and pushes are handed to the hit as callbacks and not run by the handler itself. What must last
 * from one shot to the next, such as `counter` and `focus`, is kept on the die, so a handler has
 * to update it exactly as often as it means to count.
 */
import { BuffTypeEnum, GroundBuffId, mostPips, ShotType } from '../../../src/protocol';
import type { Monster } from '../monster';
import type { Shot } from '../shot';
import type { BuffOptions } from '../side';
import type { Skill } from './skill';

// What happens where a shot hits.

/** Counts the shot. Every `needed` shots, one is a skill shot. */
const isSkillShot = (shot: Shot, needed: number) => {
  const { die } = shot;
  die.counter++;
  // With `needed` 3, two shots return false and the third resets the counter and marks the shot.
  // Since asking also counts, a handler may ask only once per shot.
  if (die.counter < needed) return false;
  die.counter = 0;
  shot.fighttype = ShotType.skill;
  return true;
};

const near = (shot: Shot, radius: number) =>
  shot.targetSide.monsters.filter((monster) => {
    // The target itself is left out, so callers that want it hurt too must add it. The edge of the
    // radius belongs to the area.
    return monster !== shot.target && monster.blood > 0 && Math.abs(monster.distance - shot.target.distance) <= radius;
  });

/**
 * Gives the closest followers first: with the target at 300 and others at 320, 280 and 100, a
 * count of 1 gives the one at 280. Monsters level with the target count as behind it. Sorting
 * works on the filtered copy, so the side's own list keeps its order.
 */
const behind = (shot: Shot, count: number) =>
  shot.targetSide.monsters
    .filter((monster) => monster !== shot.target && monster.blood > 0 && monster.distance <= shot.target.distance)
    .sort((a, b) => b.distance - a.distance)
    .slice(0, count);

/**
 * The kind's luck is added in thousandths: 100 with a luck of 50 succeeds 15 times in 100.
 */
const chance = (shot: Shot, perMille: number) => shot.side.battle.random() * 1000 < perMille + shot.die.kind.boost.luck;

/** A hit that also lays the kind's own effect on its target, and on those around it. */
function hitWithBuff(shot: Shot, num: number, duration: number, { radius, ...options }: BuffOptions & { radius?: number } = {}) {
  // The neighbours are chosen when the shot is filled, not when the effect runs. They get the buff
  // alone; the hit itself goes to the target.
  const all = radius ? [shot.target, ...near(shot, radius)] : [shot.target];
  const effect = () => {
    for (const monster of all) shot.side.addBuff(monster, shot.die.kind.row.buffid, num, duration, options);
  };
  shot.hit(shot.target, 1, { effect });
}

/**
 * `more` is in thousandths of the normal hit, so 250 gives a factor of 1.25.
 */
const hit = (shot: Shot, more = 0) => shot.hit(shot.target, 1 + more / 1000);

const splash = (shot: Shot, damage: number, radius: number) => {
  for (const monster of near(shot, radius)) shot.strike(monster, damage);
};

const bonusDamage = (bonus: (shot: Shot, target: Monster) => number): Skill => ({
  shoot: (shot) => void hit(shot, bonus(shot, shot.target)),
});

/**
 * For `shatter` one of these buffs is enough, and several at once bring no more than one does.
 */
const hindered = [
  BuffTypeEnum.ICE_BUFF,
  BuffTypeEnum.LOCK_BUFF,
  BuffTypeEnum.RAGE_BUFF,
  BuffTypeEnum.SPEED_DOWN_BUFF,
  BuffTypeEnum.EYE_BUFF,
  BuffTypeEnum.MUSIC_BUFF,
  BuffTypeEnum.ICEBOUND_BUFF,
  BuffTypeEnum.CAKE_BUFF,
];

export const shots = {
  splash: {
    shoot(shot) {
      hit(shot);
      splash(shot, shot.die.num1, 60);
    },
  },
  chain: {
    shoot(shot) {
      hit(shot);
      // A `num2` of 0 means two more monsters, not none.
      for (const monster of behind(shot, shot.die.num2 || 2)) shot.strike(monster, shot.die.num1);
    },
  },
  poison: { shoot: (shot) => hitWithBuff(shot, shot.die.num1, 5000, { by: shot.die }) },
  slow: { shoot: (shot) => hitWithBuff(shot, shot.die.num1, 5000, { most: 3 }) },
  slowArea: { shoot: (shot) => hitWithBuff(shot, shot.die.num1, shot.die.num2, { radius: 80 }) },
  stun: {
    shoot(shot) {
      // Both branches hit the target once; luck only decides whether the buff comes along.
      if (chance(shot, shot.die.num1)) hitWithBuff(shot, 0, shot.die.num2);
      else hit(shot);
    },
  },
  boss: bonusDamage((shot, target) => (target.isBoss ? shot.die.num1 : 0)),
  random: bonusDamage((shot) => shot.side.battle.random() * shot.die.num1),
  opener: bonusDamage((shot, target) => (target.blood === target.maxBlood ? shot.die.num1 : 0)),
  finisher: bonusDamage((shot, target) => (target.blood < target.maxBlood / 2 ? shot.die.num1 : 0)),
  opportunist: bonusDamage((shot, target) => target.buffs.size * shot.die.num1),
  shatter: bonusDamage((shot, target) => (hindered.some((type) => target.has(type, shot.time)) ? shot.die.num1 : 0)),
  sniper: bonusDamage((shot) => (shot.die.level === mostPips ? shot.die.num1 : 0)),
  jackpot: {
    shoot(shot) {
      hit(shot);
      // The normal hit is already in the shot, so a lucky draw adds a second blow and does not
      // replace the first.
      if (!chance(shot, shot.die.num1)) return;
      shot.fighttype = ShotType.skill;
      shot.strike(shot.target, shot.die.num2, { fightskill1: 1 });
    },
  },
  charge: {
    shoot(shot) {
      hit(shot);
      if (isSkillShot(shot, shot.die.num1)) shot.strike(shot.target, shot.die.num2, { fightskill1: 1 });
    },
  },
  linkCharge: {
    shoot(shot) {
      hit(shot);
      // `isSkillShot` adds the last 1, so each shot counts as many as there are links. With 3
      // links and `num1` 10 the counter goes 3, 6, 9, and the fourth shot reaches 12 and fires;
      // the surplus is dropped.
      shot.die.counter += shot.die.links - 1;
      if (isSkillShot(shot, shot.die.num1)) shot.strike(shot.target, shot.die.num2, { fightskill1: 1 });
    },
    // The die counts itself, so one without a neighbour of its kind has 1 link and charges at the
    // normal pace.
    aura: (side, die) => side.link(die, 1 + side.neighbours(side.cellOf(die)).filter((other) => other.kind === die.kind).length),
  },
  daze: {
    shoot(shot) {
      if (isSkillShot(shot, shot.die.num1)) hitWithBuff(shot, 0, shot.die.num2);
      else hit(shot);
    },
  },
  double: {
    shoot(shot) {
      // A skill shot has no normal hit besides the two strikes, as a third entry would spoil the
      // picture described below.
      if (!isSkillShot(shot, shot.die.num1)) return void hit(shot);
      // The client shows the sword only for exactly two hits: a monster that walks alone takes both.
      const [next = shot.target] = behind(shot, 1);
      for (const monster of [shot.target, next]) shot.strike(monster, shot.die.num2);
    },
  },
  pop: {
    shoot(shot) {
      const { die, target } = shot;
      // Looks at the buff before this shot adds to it: a monster with 2 bubbles bursts now, one
      // with fewer gets another.
      const burst = (target.buffs.get(BuffTypeEnum.BUBBLE_BUFF)?.buffnum ?? 0) >= 2;
      if (!burst) return hitWithBuff(shot, 0, 8000, { most: 3 });
      shot.fightskill = 1;
      // Taking the buff away lets the bubbles start again from none.
      shot.hit(target, 1, { fightskill: 1, effect: () => target.buffs.delete(BuffTypeEnum.BUBBLE_BUFF) });
      for (const monster of [target, ...near(shot, 60)]) shot.strike(monster, die.num1);
    },
  },
  weaken: { shoot: (shot) => hitWithBuff(shot, shot.die.num1, 5000, { weakness: shot.die.num1 }) },
  weakenArea: { shoot: (shot) => hitWithBuff(shot, shot.die.num1, 4000, { radius: 80, weakness: shot.die.num1 }) },
  infect: {
    shoot(shot) {
      const { die, side, target } = shot;
      // `ill` and `cloud` call each other: an ill monster leaves a cloud when it dies, and a
      // monster that touches the cloud falls ill in turn. The callback sits on the buff, so it has
      // to be looked up after `addBuff`.
      const ill = (monster: Monster) => {
        side.addBuff(monster, die.kind.row.buffid, die.num1, 5000, { by: die });
        const buff = monster.buffs.get(BuffTypeEnum.VIRUS_BUFF);
        if (buff) buff.onDeath = () => cloud(monster);
      };
      const cloud = (monster: Monster) => side.lay(GroundBuffId.cloud, side.battle.positionOf(monster), 45, 5000, { touch: ill });
      shot.hit(target, 1, { effect: ill });
    },
  },
  deathBlast: {
    shoot(shot) {
      const { die, side, target } = shot;
      const curse = () => {
        side.addBuff(target, die.kind.row.buffid, 0, 5000);
        // The map of buffs is keyed by type while the kind holds a row id, so the config
        // translates one into the other.
        const buff = target.buffs.get(side.battle.config.buff(die.kind.row.buffid)?.type ?? 0);
        if (buff) buff.onDeath = () => side.explode(target, die.num1, 80, die);
      };
      shot.hit(target, 1, { effect: curse });
    },
  },
  scatter: {
    shoot(shot) {
      hit(shot);
      const others = shot.targetSide.monsters.filter((monster) => monster !== shot.target && monster.isTargetable);
      for (let spark = 0; spark < shot.die.num2 && others.length > 0; spark++) {
        // Taking the drawn monster out of the list keeps it from being struck twice. With `num2` 5
        // and three others, the loop ends after three sparks.
        const [monster] = others.splice(Math.floor(shot.side.battle.random() * others.length), 1);
        shot.strike(monster, shot.die.num1);
      }
    },
  },
  execute: {
    shoot(shot) {
      if (chance(shot, shot.die.num1)) shot.execute(shot.target, shot.die.kind.row.buffid);
      else hit(shot);
    },
  },
  throwBack: {
    shoot(shot) {
      const { die, side, target } = shot;
      // Bosses are sorted out first and use up no random number; they take a normal hit.
      if (target.isBoss || !chance(shot, die.num1)) return void hit(shot);
      shot.hit(target, 1, {
        effect: () => {
          side.addBuff(target, die.kind.row.buffid, 0, 800);
          // Stops at the start of the path: from 50, a push of 80 ends at 0.
          target.distance = Math.max(0, target.distance - die.num2);
        },
      });
    },
  },
  ramp: {
    shoot(shot) {
      const { die, target } = shot;
      // A new target starts the bonus again from nothing.
      if (die.focus !== target) {
        die.focus = target;
        die.counter = 0;
      }
      // The counter is read before it rises, so the first shot has no bonus. With `num1` 100 and
      // `num2` 250 the shots add 0, 100, 200, 250 and then stay at 250 thousandths.
      hit(shot, Math.min(die.num2, die.counter++ * die.num1));
    },
  },
  element: {
    shoot(shot) {
      const { die, side, target } = shot;
      // Shots take turns: remainder 0 splashes, 1 lays buff 1002 and 2 lays buff 1001, which also
      // names the die as its cause.
      const turn = die.shots % 3;
      const effect = () => {
        if (turn === 1) side.addBuff(target, 1002, die.num2, 3000);
        else side.addBuff(target, 1001, die.num1, 5000, { by: die });
      };
      shot.hit(target, 1, turn === 0 ? {} : { effect });
      if (turn === 0) splash(shot, die.num1, 60);
    },
  },
  share: {
    shoot(shot) {
      hit(shot);
      // Takes thousandths of the blood left, and ten-thousandths from a boss: with `num1` 20 and
      // 5000 blood that is 100, or 10 for a boss.
      shot.strike(shot.target, (shot.target.blood * shot.die.num1) / (shot.target.isBoss ? 10_000 : 1000));
    },
  },
  critPower: { shoot: (shot) => void shot.hit(shot.target, 1, { critBonus: shot.die.num1 }) },
  lava: { shoot: (shot) => hitWithBuff(shot, shot.die.num1 * shot.die.level, shot.die.num2, { radius: 50, by: shot.die }) },
} satisfies Record<string, Skill>;
