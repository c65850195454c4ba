/*
 * Runs the course of a battle: walkers until the countdown ends, then a boss on every side, then
 * the next round. `step` drives this and needs to be called repeatedly, with `isBossFight` telling
 * it which phase it is in. Spawning, leaks, judging and results are separate methods, so that a
 * subclass can replace one and keep the rest. An instance holds the spawn times and phase of one
 * battle and must not be shared between battles.
 */
import type { Fields } from '../../../src/protocol';
import { MonsterType, RoomType } from '../../../src/protocol';
import type { MonsterVo } from '../../../src/tables';
import type { Battle } from '../battle';
import { damageOf } from '../messages';
import type { Monster } from '../monster';
import { rules } from '../rules';
import type { Side } from '../side';
import type { Earned, Mode, Result } from './mode';

/** The rules that all modes vary: every side faces the same waves, and bosses swallow what is left of them. */
export class BaseMode implements Mode {
  pathLength = 1400;
  coop = false;
  seats = 2;
  countdown = 60_000;
  protected isBossFight = false;
  /**
   * A side without an entry counts as due at once, so its first monster comes in the first step
   * that sends any.
   */
  private readonly nextSpawn = new Map<Side, number>();

  constructor(readonly fighttype: number) {}

  /** Monsters match the dice, so that every league has a fair fight. */
  strength(average: number) {
    return average;
  }

  step(battle: Battle) {
    // `bossAt` stays in the past during the whole boss fight; the flag is what stops a new boss
    // from arriving at every step.
    if (battle.now >= battle.bossAt && !this.isBossFight) return this.arrive(battle);
    // The round ends only when no side has a boss left. A side that beats its boss early gets
    // walkers again while the other still fights.
    if (this.isBossFight && !battle.sides.some((side) => side.hasBoss)) {
      this.isBossFight = false;
      this.nextRound(battle);
    }
    this.sendMonsters(battle);
  }

  protected sendMonsters(battle: Battle) {
    for (const side of battle.sides) {
      if (side.hasBoss || (this.nextSpawn.get(side) ?? 0) > battle.now) continue;
      // The first monsters leave time to get used to the board.
      const early = Math.max(0, 800 - battle.seconds * 25);
      // The pause shrinks by 90 per round to a floor of 480: round 2 gives 750, round 5 and later
      // 480. The factor 0.6 applies after the floor, so it can go below it, as 750 becomes 450.
      // The early extra falls from 800 to nothing at 32 seconds.
      this.nextSpawn.set(
        side,
        battle.now + Math.max(480, 930 - battle.round * 90) * (battle.now < side.doorUntil ? 0.6 : 1) + early,
      );
      this.spawn(side, nextWalker(side));
    }
  }

  spawn(side: Side, row: MonsterVo, distance = 0) {
    const { battle } = side;
    // Slow monsters get more health, as they are in range for longer: speed 200 halves it, speed
    // 50 doubles it, and anything slower stays at double.
    const tough = (row.type === MonsterType.tough ? 4 : 1) * Math.min(2, 100 / row.speed);
    const addsp = (11 + battle.round * 6) * (row.type === MonsterType.tough ? 3 : 1);
    return side.spawn(row.id, battle.strength * this.health(battle.seconds) * tough, addsp, distance);
  }

  /** Health of a plain monster after that many seconds, as a multiple of `battle.strength`. */
  health(seconds: number) {
    // At 0 seconds this is 0.5, at 66 seconds 0.5 + 5.5 + 1 = 7. The power term is small at first
    // and outgrows the linear one in long battles.
    return 0.5 + seconds / 12 + (seconds / 66) ** 3.1;
  }

  /**
   * Life may drop below 0 here, which `judge` uses to compare two fallen sides and `result` cuts
   * off at 0.
   */
  leaked(side: Side, monster: Monster) {
    side.life -= monster.isBoss ? 2 : 1;
    monster.blood = 0;
  }

  /**
   * Needs two sides, since it reads the life of both. On equal lives and equal kills the first
   * side wins.
   */
  judge(battle: Battle) {
    const [first, second] = battle.sides;
    if (first.life > 0 && second.life > 0) return;
    if (first.life <= 0 && second.life <= 0) {
      // Both fell in the same step: more lives win, then more kills.
      const winner =
        first.life === second.life ? (first.kills >= second.kills ? first : second) : first.life > second.life ? first : second;
      // One life makes the winner count as a survivor in `result`, which looks at nothing but
      // `life`.
      winner.life = 1;
    }
    battle.end();
  }

  score(side: Side) {
    return side.kills;
  }

  /**
   * `earned` is spread last, so its fields override those set here. A line-up is recommended only
   * to a side without lives; a survivor gets 0.
   */
  result(side: Side, earned: Earned): Result {
    const { player, rival, battle } = side;
    return {
      command: 'CROSS_PVP_RESULT',
      fields: {
        life: Math.max(0, side.life),
        level: player.level,
        rank: player.rank,
        playername: player.name,
        avatar: player.avatar,
        fightblood: damageOf(side),
        fighttype: this.fighttype,
        roomtype: battle.room ? RoomType.friends : RoomType.matched,
        recommenddice: side.life > 0 ? 0 : battle.config.lineUpLike(side.kinds.map(({ id }) => id)),
        ...(rival && {
          tolife: Math.max(0, rival.life),
          tolevel: rival.player.level,
          torank: rival.player.rank,
          toplayername: rival.player.name,
          toavatar: rival.player.avatar,
          tofightblood: damageOf(rival),
          tosurrender: rival.surrendered ? 1 : 0,
        }),
        ...(earned as Fields<'Gameover'>),
      },
    };
  }

  protected arrive(battle: Battle) {
    this.isBossFight = true;
    battle.restsUntil = battle.now + rules.bossArrival;
    const blood = this.bossHealth(battle);
    // All bosses must exist before the first message goes out, because each side is also told the
    // id and blood of its rival's boss.
    const bosses = new Map(
      battle.sides.map((side) => [side, battle.bosses.arrive(side, battle.boss, blood, 150 + battle.round * 100)]),
    );
    for (const [side, own] of bosses) {
      const other = side.rival && bosses.get(side.rival);
      battle.tell(side, 'CROSS_PVP_BOSS_OUT', {
        monsterid: battle.boss,
        id: own.id,
        blood: own.blood,
        toid: other?.id,
        toblood: other?.blood,
      });
    }
  }

  protected bossHealth(battle: Battle) {
    return battle.strength * this.health(battle.seconds) * 22;
  }

  /**
   * The announcement comes last, when round, boss and `bossAt` already hold their new values. The
   * countdown starts from the end of the boss fight, not from the previous `bossAt`.
   */
  protected nextRound(battle: Battle) {
    battle.round++;
    battle.boss = battle.nextBoss();
    battle.bossAt = battle.now + this.countdown;
    battle.announceRound();
  }
}

/** The next monster: mostly the plain one, sometimes another kind, rarely a tough one. */
export function nextWalker(side: Side): MonsterVo {
  const { config, round } = side.battle;
  const plain = config.walkers.filter((row) => row.type === MonsterType.plain);
  const tough = config.walkers.filter((row) => row.type === MonsterType.tough);
  // Each call advances the count, so call this only for a monster that is really sent. The choice
  // depends on count and round alone, which gives both sides the same sequence. With four plain
  // kinds in round 1, walker 10 is `plain[3]`, from (2 + 1) % 4. Walker 60 fits both rules and is
  // tough, as 12 is tested first.
  const count = ++side.walkerCount;
  if (count % 12 === 0) return tough[(count / 12 + round) % tough.length];
  return count % 5 === 0 ? plain[(count / 5 + round) % plain.length] : plain[0];
}
