import { BuffTypeEnum, MonsterType } from '../../../src/protocol';
import type { MonsterVo } from '../../../src/tables';
import type { Battle } from '../battle';
import type { Monster } from '../monster';
import { rules } from '../rules';
import type { Side } from '../side';
import { BaseMode } from './baseMode';

/** Time between two monsters on a path, and between two waves when a player cannot clear theirs. */
const spacing = 500;
const longestWave = 25_000;
const largestWave = 9;

/** The first and last of the seven bosses who are usual in Silver, Gold, Diamond and King, as the help beside "Ranked" says. */
const bossesByLeague = [
  [0, 2],
  [0, 5],
  [2, 6],
  [2, 6],
];
const ranksInLeague = 5;
const rareBoss = 0.1;

interface Arrival {
  row: MonsterVo;
  /** Defeated on the other path already. */
  isGuest: boolean;
}

/**
 * Two players against each other. Both get the same waves, and every monster that one defeats is sent to the other's
 * path, once: clearing a path quickly crowds the opponent's.
 */
export class Versus extends BaseMode {
  private wave = 0;
  private waveAt = 0;
  private pausesUntil = 0;
  /** How far the last wave walked, and the monsters' health as adapted to the waves before. */
  private reach = 0;
  private toughness = 1;
  private readonly gates = new Map<Side, { waiting: Arrival[]; opensAt: number }>();
  private readonly travellers = new WeakSet<Monster>();

  protected override sendMonsters(battle: Battle) {
    if (battle.now < this.pausesUntil) return;
    const free = battle.sides.filter((side) => !side.hasBoss);
    const isClear = free.every((side) => side.monsters.length === 0 && this.gateOf(side).waiting.length === 0);
    if (isClear || battle.now >= this.waveAt + longestWave) this.startWave(battle, free);
    for (const side of free) {
      this.admit(side);
      for (const { distance } of side.monsters) this.reach = Math.max(this.reach, distance);
    }
  }

  override spawn(side: Side, row: MonsterVo, distance = 0) {
    const monster = super.spawn(side, row, distance);
    monster.addsp = Math.round(18 + side.battle.seconds * 0.7) * (row.type === MonsterType.tough ? 3 : 1);
    return monster;
  }

  /** The usual bosses of the weaker player's league, and rarely any other. */
  usualBosses({ random, sides, config }: Battle) {
    if (random() < rareBoss) return config.bosses;
    const league = Math.floor((Math.min(...sides.map(({ player }) => player.rank)) - 1) / ranksInLeague);
    const [first, last] = bossesByLeague[Math.min(league, bossesByLeague.length - 1)];
    return config.bosses.slice(first, last + 1);
  }

  /** Monsters' health never falls below a curve that in the end outgrows every board. */
  override health(seconds: number) {
    const overtime = Math.max(1, 2 ** ((seconds - 310) / 20));
    return Math.max(this.toughness, (1 + seconds / 16 + (seconds / 92) ** 4.9) * overtime);
  }

  /** After a lost life the other monsters are thrown back, so that one bad wave is not the end. */
  override leaked(side: Side, monster: Monster) {
    super.leaked(side, monster);
    for (const other of side.monsters) {
      side.addBuffOfType(other, BuffTypeEnum.RETURN_BUFF, 0, 800);
      other.distance *= 0.6;
    }
  }

  killed(side: Side, monster: Monster) {
    if (side.rival && !this.isBossFight && this.travellers.has(monster)) {
      this.gateOf(side.rival).waiting.push({ row: monster.row, isGuest: true });
    }
  }

  protected override arrive(battle: Battle) {
    super.arrive(battle);
    this.gates.clear();
    this.reach = 0;
  }

  protected override nextRound(battle: Battle) {
    super.nextRound(battle);
    this.reach = 0;
    this.pausesUntil = battle.now + rules.reel;
  }

  private startWave(battle: Battle, sides: Side[]) {
    if (sides.length === 0) return;
    if (!this.isBossFight) this.adapt(battle);
    this.waveAt = battle.now;
    this.reach = 0;
    const rows = waveOf(battle, this.wave++);
    for (const side of sides) this.gateOf(side).waiting.push(...rows.map((row) => ({ row, isGuest: false })));
  }

  /** Makes waves tough enough to get a little farther each time, so that no line-up makes the battle dull or ends it at once. */
  private adapt({ seconds }: Battle) {
    if (this.reach === 0) return;
    const wanted = this.pathLength * Math.min(0.7, 0.45 + seconds / 800);
    const slack = this.pathLength / 2;
    const fastest = 1.25 + 15 / (seconds + 10);
    this.toughness = this.health(seconds) * Math.min(fastest, (wanted + slack) / (this.reach + slack));
  }

  private admit(side: Side) {
    const gate = this.gateOf(side);
    const { now } = side.battle;
    if (now < gate.opensAt || gate.waiting.length === 0) return;
    const { row, isGuest } = gate.waiting.shift()!;
    gate.opensAt = now + (now < side.doorUntil ? spacing / 2 : spacing);
    const monster = this.spawn(side, row);
    if (!isGuest) this.travellers.add(monster);
  }

  private gateOf(side: Side) {
    const gate = this.gates.get(side) ?? { waiting: [], opensAt: 0 };
    this.gates.set(side, gate);
    return gate;
  }
}

/** The plain monster with a few of another kind; from the third wave on a tough one leads them. */
function waveOf({ config }: Battle, wave: number): MonsterVo[] {
  const plain = config.walkers.filter((row) => row.type === MonsterType.plain);
  const tough = config.walkers.filter((row) => row.type === MonsterType.tough);
  const others = plain[wave % plain.length];
  const rows = Array.from({ length: Math.min(largestWave, 4 + wave) }, (_, index) => (index % 2 ? others : plain[0]));
  if (wave >= 2) rows[0] = tough[wave % tough.length];
  return rows;
}
