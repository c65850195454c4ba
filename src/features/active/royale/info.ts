import { holding, keep } from '../../../model';

/** Of a tournament; in all other states it is not yet announced. */
export enum Phase {
  signUp = 1,
  closed,
  running,
}
export enum Standing {
  fights,
  isOut,
  hasWon,
}

export class RoyaleInfo extends holding('Newfightmain') {
  get isIn(): boolean {
    return this.issignup === 1 && this.gameover !== Standing.isOut;
  }

  get hasChampion(): boolean {
    return this.newfightnum !== 1 && this.lastwinplayername !== '';
  }
}

export const royaleInfo = keep(new RoyaleInfo(), { ROYALE_INFO: 'whole' }, ['remainingtime', 'cdtime']);
