import { SystemTime } from '../../../common';
import { copyFields } from '../../../model';
import type { Message } from '../../../protocol';
import { DataBase } from '../../../tables';
import { buffSkin } from './monster';

export enum GroundState {
  /** To be shown at once. */
  fresh,
  /** Waits for the shot that lays it. */
  thrown,
  shown,
}

export enum WipeState {
  live,
  removed,
  exploded,
}

const longestThrow = 500;

/** A trap or boon on a path. It lies there from `starttime` for `intervaltime` milliseconds. */
export class FightGroundBuff {
  id = 0;
  buffid = 0;
  type = 0;
  starttime = 0;
  bufftime = 0;
  num = 0;
  intervaltime = 0;
  buffnum = 0;
  nexttime = 0;
  /** Pixels along the path, and how far it reaches each way. */
  distance = 0;
  radius = 0;
  diceid = 0;

  state = GroundState.fresh;
  wipe = WipeState.live;
  /** 0: from the list that comes with the monsters; 1: from the separate one. Each list updates only its own buffs. */
  showtype = 0;

  setData(entry: Message<'GroundBuff'>): void {
    copyFields(this, entry, true);
  }

  /** Whether to show the buff without its throw, which can get lost with its die or in a crowd of shots. The buff acts anyway. */
  get isDue(): boolean {
    if (this.state !== GroundState.thrown) return this.state === GroundState.fresh;
    return this.wipe === WipeState.live && SystemTime.now() > this.starttime + longestThrow;
  }

  get buff() {
    return DataBase.getElementById('buff', this.buffid);
  }
  get skin(): string {
    return buffSkin(this.buff, this.buffnum);
  }
}
