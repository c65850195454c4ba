import { countPastZero, holding, keep, type Timed } from '../../../model';
import { RoyaleStanding } from '../../../protocol';

export class RoyaleInfo extends holding('Newfightmain') implements Timed {
  refreshTime(seconds: number): boolean {
    return countPastZero(this, ['remainingtime', 'cdtime'], seconds);
  }

  get isIn(): boolean {
    return this.issignup === 1 && this.gameover !== RoyaleStanding.out;
  }

  get hasChampion(): boolean {
    return this.newfightnum !== 1 && this.lastwinplayername !== '';
  }
}

export const royaleInfo = keep(new RoyaleInfo(), { ROYALE_INFO: 'whole' });
