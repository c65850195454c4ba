import { MonsterType } from '../../../src/protocol';
import type { Battle } from '../battle';
import type { Side } from '../side';
import { BaseMode, nextWalker } from './baseMode';

const ringCapacity = 50;
const killsForBoss = 20;

/** How much room these monsters take up on a ring; all others take 1. */
const loads: Record<number, number> = { [MonsterType.tough]: 2, [MonsterType.boss]: 3 };
/** How full a ring is. */
const loadOf = ({ monsters }: Side) => monsters.reduce((sum, { row }) => sum + (loads[row.type] ?? 1), 0);

/** Monsters circle until they are killed, and a player whose ring is full loses. Kills send bosses to the other ring. */
export class Circle extends BaseMode {
  override pathLength = 1980;
  readonly ring = true;
  private readonly kills = new Map<Side, number>();
  private readonly bosses = new Map<Side, number>();
  private nextAt = 0;

  override step(battle: Battle) {
    if (battle.now < this.nextAt) return;
    this.nextAt = battle.now + Math.max(420, 1000 - battle.seconds * 2.5);
    battle.round = 1 + Math.floor(battle.seconds / 60);
    for (const side of battle.sides) this.spawn(side, nextWalker(side));
  }

  killed(side: Side) {
    const kills = (this.kills.get(side) ?? 0) + 1;
    this.kills.set(side, kills % killsForBoss);
    if (kills < killsForBoss || !side.rival) return;
    const { battle } = side;
    side.rival.spawn(this.bossOf(side), battle.strength * this.health(battle.seconds) * 12, 100);
    this.bosses.set(side, battle.pick(battle.config.bosses).id);
  }

  override judge(battle: Battle) {
    for (const side of battle.sides) if (loadOf(side) >= ringCapacity) side.life = 0;
    super.judge(battle);
  }

  extras(side: Side) {
    return { circlemessage: this.message(side), tocirclemessage: side.rival && this.message(side.rival) };
  }

  private bossOf(side: Side) {
    return this.bosses.get(side) ?? side.battle.boss;
  }

  private message(side: Side) {
    return {
      bossid: this.bossOf(side),
      totalnum: ringCapacity,
      nownum: loadOf(side),
      killnum: this.kills.get(side) ?? 0,
      killtotalnum: killsForBoss,
    };
  }
}
