/*
 * Sends equally large waves down the paths of all who still play and ranks players by the order in
 * which they drop out. While a wave is being sent, step counts down its remaining monsters, one
 * per path every 500 ms; only at zero does it look for a cleared path or a passed deadline and
 * raise the round. judge hands out the places, which score turns into points.
 */
import type { Battle } from '../battle';
import { damageOf } from '../messages';
import type { Side } from '../side';
import { BaseMode, nextWalker } from './baseMode';
import type { Result } from './mode';

const waveTime = 25_000;
const betweenMonsters = 500;
const pointsByPlace = [300, 200, 120, 60];

/** Up to four players, each with their own path. The first to clear a wave brings on the next one for everybody. */
export class Survival extends BaseMode {
  override seats = 4;
  override countdown = waveTime;
  private left = 0;
  private nextAt = 0;

  override step(battle: Battle) {
    if (this.left === 0) {
      // The whole wave has been sent by now, so an empty path is a cleared one, except in the
      // first two seconds, which do not count.
      const done = battle.now > battle.startedAt + 2000 ? battle.playing.find((side) => side.monsters.length === 0) : undefined;
      const first = battle.round === 1 && battle.playing.every((side) => side.walkerCount === 0);
      if (first) this.startWave(battle);
      else if (done || battle.now >= battle.bossAt) {
        battle.round++;
        battle.bossAt = battle.now + waveTime;
        battle.announceRound(done?.player.uid);
        this.startWave(battle);
      }
    }
    if (this.left === 0 || battle.now < this.nextAt) return;
    this.left--;
    this.nextAt = battle.now + betweenMonsters;
    for (const side of battle.playing) this.spawn(side, nextWalker(side));
  }

  override judge(battle: Battle) {
    for (const side of battle.playing) {
      if (side.life > 0) continue;
      // Read before the side is ended, while it still counts as playing: the first of four to fall
      // gets place 4.
      side.place = battle.playing.length;
      battle.end(side);
      for (const other of battle.playing) battle.tell(other, 'CROSS_PLAYER_OBTAIN', { playername: side.player.name });
    }
    const [champion, second] = battle.playing;
    if (second) return;
    if (champion) champion.place = 1;
    battle.end();
  }

  extras(side: Side) {
    const manypeoplelist = side.battle.sides.map(({ player, life, monsters, kills, out }) => ({
      serveruid: player.uid,
      playername: player.name,
      avatar: player.avatar,
      rank: player.rank,
      level: player.level,
      blood: out && life <= 0 ? 0 : life,
      monsternum: monsters.length,
      killnum: kills,
    }));
    return { manypeoplelist };
  }

  /** A player who still fights is sure of the worst place that is still open. */
  override score({ place, battle, kills }: Side) {
    // With three still playing and 9 kills, a player without a place gets 120 + 2 = 122.
    return pointsByPlace[(place || battle.playing.length || this.seats) - 1] + Math.floor(kills / 4);
  }

  override result(side: Side): Result {
    const { player, battle } = side;
    return {
      command: 'CROSS_MUTIPLY_RESULT',
      fields: {
        round: battle.round,
        time: battle.seconds * 1000,
        jifen: this.score(side),
        serveruid: player.uid,
        playername: player.name,
        rank: player.rank,
        userrank: side.place,
        avatar: player.avatar,
        fightblood: damageOf(side),
      },
    };
  }

  private startWave({ round }: Battle) {
    // Round 1 sends 10 monsters down each path and round 2 sends 12, since step raises the round
    // first.
    this.left = 8 + round * 2;
  }
}
