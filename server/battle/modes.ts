import type { Fields } from '../../src/protocol';
import type { MonsterVo } from '../../src/tables';
import type { Battle } from './battle';
import type { Monster } from './monster';
import { rules } from './rules';
import type { Side } from './side';

/** What makes one fight type differ from another. */
export interface Mode {
  fighttype: number;
  /** Length of the monsters' path. */
  path: number;
  coop: boolean;
  seats: number;
  /** Until the first boss arrives. */
  countdown: number;
  /** Sends monsters. */
  step(battle: Battle): void;
  spawn(side: Side, row: MonsterVo, distance?: number): Monster;
  leaked(side: Side, monster: Monster): void;
  killed?(side: Side, monster: Monster): void;
  /** Ends the battle when it is decided. */
  judge(battle: Battle): void;
  /** Fields that only this mode sends with snapshots and synchronisations. */
  extras?(side: Side): Pick<Fields<'Symonster'>, 'circlemessage' | 'tocirclemessage' | 'manypeoplelist'>;
}

/** Health of a plain monster after so many seconds, in what an average die does in a second. */
const health = (seconds: number) => 1.1 + seconds / 14 + (seconds / 66) ** 3.1;

/** Waves that both sides face alike; a boss swallows what is left of each. */
export function duel(fighttype: number, changes: Partial<Mode> = {}): Mode {
  const nextSpawn = new Map<Side, number>();
  let bossesOut = false;

  const mode: Mode = {
    fighttype,
    path: 1400,
    coop: false,
    seats: 2,
    countdown: 60_000,

    step(battle) {
      if (battle.now >= battle.bossAt && !bossesOut) return arrive(battle);
      if (bossesOut && battle.sides.every((side) => !side.monsters.some((monster) => monster.isBoss))) {
        bossesOut = false;
        nextRound(battle);
      }
      for (const side of battle.sides) {
        if (side.monsters.some((monster) => monster.isBoss) || (nextSpawn.get(side) ?? 0) > battle.now) continue;
        nextSpawn.set(side, battle.now + Math.max(480, 930 - battle.round * 90));
        mode.spawn(side, walker(battle, side));
      }
    },

    spawn(side, row, distance = 0) {
      const { battle } = side;
      const tough = (row.type === 2 ? 4 : 1) * Math.min(2, 100 / row.speed);
      return side.spawn(
        row.id,
        battle.strength * health(battle.seconds) * tough,
        (11 + battle.round * 6) * (row.type === 2 ? 3 : 1),
        distance,
      );
    },

    leaked(side, monster) {
      side.life -= monster.isBoss ? 2 : 1;
      monster.blood = 0;
    },

    judge(battle) {
      if (battle.sides.some((side) => side.life <= 0)) battle.over = true;
    },
    ...changes,
  };

  /** Every fifth monster or so is a special one; both sides meet the same ones. */
  function walker(battle: Battle, side: Side): MonsterVo {
    const { walkers } = battle.tables;
    const plain = walkers.filter((row) => row.type === 1);
    const count = ++side.met;
    if (count % 12 === 0) return battle.pick(walkers.filter((row) => row.type === 2)) ?? plain[0];
    return count % 5 === 0 ? plain[(count / 5 + battle.round) % plain.length] : plain[0];
  }

  function arrive(battle: Battle) {
    bossesOut = true;
    battle.restsUntil = battle.now + rules.bossArrival;
    const blood = battle.strength * health(battle.seconds) * 22;
    const bosses = battle.sides.map((side) => battle.bosses.arrive(side, battle.boss, blood, 150 + battle.round * 100));
    for (const side of battle.sides) {
      const own = bosses[battle.sides.indexOf(side)];
      const other = side.rival ? bosses[battle.sides.indexOf(side.rival)] : own;
      battle.tell(side, 'CROSS_PVP_BOSS_OUT', {
        monsterid: battle.boss,
        id: own.id,
        blood: own.blood,
        toid: other.id,
        toblood: other.blood,
      });
    }
  }

  function nextRound(battle: Battle) {
    battle.round++;
    battle.boss = battle.pick(battle.tables.bosses).id;
    battle.bossAt = battle.now + mode.countdown;
    for (const side of battle.sides) battle.tell(side, 'CROSS_PVP_LOADING', loading(battle));
  }

  return mode;
}

const modes: Record<number, () => Mode> = {
  0: () => duel(0),
  2: () => duel(2),
  3: () => duel(3),
  4: () => duel(4),
  8: () => duel(8),
  9: () => duel(9),
};

/** A fresh mode for one battle: it keeps the state of its waves. */
export const modeOf = (fighttype: number): Mode | undefined => modes[fighttype]?.();

export const loading = (battle: Battle): Fields<'CrossLoading'> => ({
  status: 0,
  bossid: battle.boss,
  countdown: battle.countdown,
  round: battle.round,
  rewardnum: 0,
  rewardtotal: battle.keys,
  serveruid: -1,
});
