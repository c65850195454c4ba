import type { Fields } from '../../../src/protocol';
import { ReportState, WorldBossOutcome } from '../../../src/protocol';
import { ConstCollection } from '../../../src/tables';
import type { Battle } from '../battle';
import { damageOf } from '../messages';
import type { Monster } from '../monster';
import type { Side } from '../side';
import { BaseMode } from './baseMode';
import type { Earned, Result } from './mode';

const shareOf = (side: Side) => {
  const total = side.battle.sides.reduce((sum, other) => sum + other.damage, 0);
  return total > 0 ? (side.damage / total) * 100 : 0;
};

/** Damage per second of a newcomer's die. */
const newcomerStrength = 30;

/** In modes that rank how far players get, monsters are equally strong for everybody: better dice hold out longer. */
class Challenge extends BaseMode {
  override strength() {
    return newcomerStrength;
  }

  /** Grows slowly enough that every level of the dice makes a difference, and in the end outgrows every board. */
  override health(seconds: number) {
    return (0.5 + seconds / 18 + (seconds / 38) ** 2) * Math.max(1, 2 ** ((seconds - 660) / 90));
  }
}

/** Two players hold out together, round after round; every boss they defeat brings keys. */
export class Coop extends Challenge {
  override coop = true;
  override pathLength = 1120;
  readonly joinDistance = ConstCollection.coop_intersection;
  override countdown = 30_000;

  /** The pair has its lives in common. */
  override leaked(side: Side, monster: Monster) {
    for (const one of side.battle.sides) one.life -= monster.isBoss ? 2 : 1;
    monster.blood = 0;
  }

  override judge(battle: Battle) {
    if (battle.sides[0].life <= 0) battle.end();
  }

  protected override nextRound(battle: Battle) {
    battle.keysGained = 1 + Math.floor(battle.round / 4);
    battle.keys += battle.keysGained;
    super.nextRound(battle);
  }

  override result(side: Side, earned: Earned): Result {
    const { player, rival, battle } = side;
    return {
      command: 'CROSS_PVE_RESULT',
      fields: {
        round: battle.round,
        damage: shareOf(side),
        level: player.level,
        rank: player.rank,
        playername: player.name,
        avatar: player.avatar,
        fightblood: damageOf(side),
        hangup: side.idle ? 1 : 0,
        ...(rival && {
          todamage: shareOf(rival),
          torank: rival.player.rank,
          toplayername: rival.player.name,
          toavatar: rival.player.avatar,
          tofightblood: damageOf(rival),
          tohangup: rival.idle ? 1 : 0,
        }),
        hangupstate: side.reported ? (rival?.idle ? ReportState.confirmed : ReportState.failed) : ReportState.none,
        hangupstate1: side.judgedIdle ? 1 : 0,
        ...(earned as Fields<'Gameovercooperation'>),
      },
    };
  }
}

/** Reaching this round clears the challenge. */
const lastRound = 20;

/** One player against ever stronger rounds. */
export class Solo extends Challenge {
  override seats = 1;
  override countdown = 25_000;

  override judge(battle: Battle) {
    if (battle.sides[0].life <= 0 || battle.round >= lastRound) battle.end();
  }

  override score(side: Side) {
    return side.battle.round * 100 + side.kills;
  }

  override result(side: Side, earned: Earned): Result {
    const { battle } = side;
    return {
      command: 'CROSS_PERSON_RESULT',
      fields: {
        round: battle.round,
        maxround: lastRound,
        score: this.score(side),
        time: battle.seconds * 1000,
        fightblood: damageOf(side),
        avatar: side.player.avatar,
        ...(earned as Fields<'Gameoverfuben'>),
      },
    };
  }
}

/** One attempt at a boss that all players fight together: what counts is the damage done before it escapes. */
export class WorldBoss extends BaseMode {
  override seats = 1;
  override countdown = 60_000;
  private boss?: Monster;

  override health(seconds: number) {
    return super.health(seconds * 0.6);
  }

  protected override arrive(battle: Battle) {
    const [side] = battle.sides;
    // Swallowed monsters would make the boss stronger here than in the battles of other players.
    for (const monster of side.monsters) monster.blood = 0;
    super.arrive(battle);
    [this.boss] = side.monsters;
  }

  protected override bossHealth(battle: Battle) {
    return battle.bossHealth ?? super.bossHealth(battle);
  }

  override leaked(side: Side, monster: Monster) {
    if (monster === this.boss) side.life = 0;
    else super.leaked(side, monster);
  }

  override judge(battle: Battle) {
    if (battle.sides[0].life <= 0 || (this.boss && this.boss.blood <= 0)) battle.end();
  }

  override score() {
    return this.boss ? this.boss.maxBlood - Math.ceil(this.boss.blood) : 0;
  }

  override result(side: Side, earned: Earned): Result {
    const state = this.boss && this.boss.blood <= 0 ? WorldBossOutcome.defeated : WorldBossOutcome.escaped;
    return {
      command: 'CROSS_WORLD_BOSS_RESULT',
      fields: {
        killblood: this.score(),
        state,
        fightblood: damageOf(side),
        ...(earned as Fields<'Gameoverworldboss'>),
      },
    };
  }
}
