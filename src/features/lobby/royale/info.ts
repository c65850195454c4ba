/*
 * Keeps the royale's info in one shared object that follows each reply, and works out from it
 * whether the player is still in.
 */
import { bindReplies, countPastZero, messageModel, type Timed } from '../../../model';
import { RoyaleStanding } from '../../../protocol';

export class RoyaleInfo extends messageModel('Newfightmain') implements Timed {
  refreshTime(seconds: number): boolean {
    return countPastZero(this, ['remainingtime', 'cdtime'], seconds);
  }

  get isSurvivor(): boolean {
    return this.issignup === 1 && this.gameover !== RoyaleStanding.out;
  }

  get hasChampion(): boolean {
    // With a `newfightnum` of 1 this is false, whatever the name.
    return this.newfightnum !== 1 && this.lastwinplayername !== '';
  }
}

export const royaleInfo = bindReplies(new RoyaleInfo(), { ROYALE_INFO: 'whole' });
