/*
 * Gives bosses their arrival, their skills and their second life. While a boss lives, each step
 * outside a rest calls `act`, which starts a skill that is due by setting `boss.skill`; once the
 * cast time has passed, a later step runs the matching entry of `casts`. Progress is kept on the
 * monster, in `skill`, `skillTimes`, `hatchesAt` and `reborn`, so `arrive` has to set the skill
 * times before `act` can choose by them.
 */
import { BossChange, BossSkillId } from '../../src/protocol';
import type { Battle } from './battle';
import type { Monster } from './monster';
import type { Side } from './side';

const castTime = 1500;
const eggTime = 5000;
const ghostling = 10032;

type Cast = (battle: Battle, side: Side, boss: Monster) => void;

/** What the boss skills do when their cast ends, by row of the skill table. */
const casts: Record<number, Cast> = {
  [BossSkillId.summon]: (battle, side) => {
    const [plain] = battle.config.walkers;
    for (const [index, row] of [plain, plain, battle.config.monster(ghostling)].entries())
      battle.mode.spawn(side, row, index * -40);
  },
  [BossSkillId.petrify]: (battle, side) => {
    for (const cell of randomCells(battle, side, 2)) {
      side.cells[cell]!.locked = true;
      side.queueChange(cell);
    }
    battle.boardChanged();
  },
  [BossSkillId.transform]: (battle, side) => {
    // Locked dice are included here, unlike in the skills that use `randomCells`. The level stays,
    // and the kind drawn may be the old one.
    for (const cell of side.takenCells) {
      side.replace(cell, side.create(battle.pick(side.kinds), side.cells[cell]!.level), { change: 1 });
    }
  },
  [BossSkillId.meteor]: (battle, side) => {
    for (const cell of randomCells(battle, side, 1)) side.destroy(cell, { del: 1 });
  },
  [BossSkillId.purify]: (_battle, _side, boss) => boss.buffs.clear(),
  [BossSkillId.heal]: (_battle, _side, boss) => heal(boss, boss.maxBlood / 4),
  [BossSkillId.downgrade]: (battle, side) => {
    // Draws 4 to 8 dice: a random value of 0.5 gives 4 + floor(2.5) = 6.
    for (const cell of randomCells(battle, side, 4 + Math.floor(battle.random() * 5))) side.addPips(cell, -1, { downgrade: 1 });
  },
  [BossSkillId.fireRain]: (battle, side, boss) => {
    for (const cell of randomCells(battle, side, 1 + Math.floor(battle.random() * 2))) side.destroy(cell, { del1: 1 });
    const addblood = heal(boss, boss.maxBlood / 10);
    battle.tellAll('CROSS_SYN_BOSS', { id: boss.id, type: BossChange.heal, addblood });
  },
  [BossSkillId.summonBoss]: (battle, side, boss) => {
    const other = battle.pick(battle.config.bosses.filter((row) => row.id !== boss.row.id));
    side.spawn(other.id, boss.maxBlood / 6, boss.addsp / 4);
  },
};

function randomCells(battle: Battle, side: Side, count: number) {
  const cells = side.takenCells.filter((cell) => !side.cells[cell]!.locked);
  const chosen: number[] = [];
  // Splicing from the filtered copy prevents repeats. When the copy runs out, callers get fewer
  // cells than `count`, or none.
  while (chosen.length < count && cells.length > 0) chosen.push(...cells.splice(Math.floor(battle.random() * cells.length), 1));
  return chosen;
}

function heal(boss: Monster, amount: number) {
  // Healing stops at full health: with 900 of 1000 left, an amount of 250 heals 100.
  const healed = Math.floor(Math.min(amount, boss.maxBlood - boss.blood));
  boss.blood += healed;
  return healed;
}

/**
 * "2000,,x" gives [2000, 0, 0]. Callers replace 0 with a default, so a 0 in the table also means
 * the default.
 */
const numbers = (text: string) => text.split(',').map((part) => Number(part) || 0);

export class Bosses {
  constructor(private readonly battle: Battle) {}

  /** Brings a boss, which swallows all other monsters of its side and gains half their health. */
  arrive(side: Side, monsterid: number, blood: number, addsp: number) {
    const swallowed = side.monsters.reduce((sum, monster) => sum + Math.max(0, monster.blood), 0);
    // A loop still running over the old list skips monsters without health, so they must be
    // emptied as well as dropped.
    for (const monster of side.monsters) monster.blood = 0;
    side.monsters = [];
    const boss = side.spawn(monsterid, blood + swallowed / 2, addsp);
    this.battle.boardChanged();
    const delays = numbers(boss.row.initialskilltime);
    // Delays count from the end of the rest, so `restsUntil` must be set before the boss arrives.
    // Without delays in the table, the skills come 3, 8 and 13 seconds after it.
    boss.skillTimes = boss.row.skillList.map((_, index) => this.battle.restsUntil + (delays[index] || 3000 + index * 5000));
    return boss;
  }

  act(side: Side, boss: Monster) {
    const { now } = this.battle;
    if (boss.hatchesAt) {
      if (now >= boss.hatchesAt) this.hatch(boss);
      return;
    }
    const { skill } = boss;
    if (skill && now >= skill.endtime && !skill.cast) {
      skill.cast = true;
      casts[skill.skillid]?.(this.battle, side, boss);
    }
    // The client applies a skill for as long as it is sent, so a dash stays until it ends.
    if (skill && now >= skill.nexttime) boss.skill = undefined;
    if (boss.skill) return;
    // Among skills that are due, the first in the list wins and the others wait. Rebirth is left
    // out because `tryRebirth` handles it.
    const next = boss.row.skillList.findIndex((row, index) => row.id !== BossSkillId.rebirth && boss.skillTimes[index] <= now);
    if (next < 0) return;
    const { id } = boss.row.skillList[next];
    // The cooldown runs from the start of the cast: a skill begun at 10,000 with the default takes
    // effect at 11,500 and is due again at 24,000.
    boss.skillTimes[next] = now + (numbers(boss.row.skillcd)[next] || 14_000);
    const endtime = now + castTime;
    boss.skill = {
      skillid: id,
      starttime: now,
      endtime,
      nexttime: id === BossSkillId.dash ? endtime + 1200 : endtime,
      cast: false,
      addblood: id === BossSkillId.heal ? Math.floor(Math.min(boss.maxBlood / 4, boss.maxBlood - boss.blood)) : 0,
      speed: id === BossSkillId.dash ? 300 : 0,
    };
  }

  /** The phoenix does not die at once: it leaves an egg that must be broken in time. */
  tryRebirth(side: Side, monster: Monster) {
    // An egg that is broken, or a boss that has already hatched, gets no further egg.
    if (monster.hatchesAt || monster.reborn || !monster.row.skillList.some((row) => row.id === BossSkillId.rebirth)) {
      if (monster.isBoss) this.freeDice(side);
      return false;
    }
    monster.hatchesAt = this.battle.now + eggTime;
    monster.blood = Math.ceil(monster.maxBlood / 4);
    // A cast under way is dropped, so its effect never comes.
    monster.skill = undefined;
    monster.buffs.clear();
    this.battle.tellAll('CROSS_SYN_BOSS', { id: monster.id, type: BossChange.egg, addblood: 0 });
    return true;
  }

  private hatch(boss: Monster) {
    boss.hatchesAt = 0;
    boss.reborn = true;
    boss.blood = boss.maxBlood;
    this.battle.tellAll('CROSS_SYN_BOSS', { id: boss.id, type: BossChange.reborn, addblood: 0 });
  }

  /** A boss's death frees the dice that it turned to stone, even if the partner defeated it. */
  private freeDice({ pair }: Side) {
    this.battle.boardChanged();
    for (const side of pair) {
      // A side that still has a boss keeps its stone dice.
      if (side.hasBoss) continue;
      for (const [cell, die] of side.cells.entries()) {
        if (!die?.locked) continue;
        die.locked = false;
        side.arm(die);
        side.queueChange(cell, { changemuzzle: 1 });
      }
    }
  }
}
