import { addMsg } from '../../common';
import { assets, timers } from '../../engine';
import { Module } from '../../framework';
import { http } from '../../framework/data';
import { runState, sock } from '../../model';
import { t } from '../../tables';
import { MatchGraphWorker } from './matchWorker';
import { searchPictures } from './searchPanel';

/** Searches for a battle of any mode. Started with the fight type. */
export default class MatchModule extends Module {
  private readonly matcher = new MatchGraphWorker();
  override readonly dataWorkers = [http, sock];
  override readonly graphWorkers = [this.matcher];
  /** Set two seconds after a refusal: the next start goes through even if a battle still seems to run. */
  private startsAnyway = false;
  private pictures: Promise<boolean> | undefined;

  override start(fighttype?: number | string): void {
    if (runState.isFighting && !this.startsAnyway) {
      addMsg(t('已经匹配上'));
      this.factory.disposeFactory();
      timers.once(2000, this, this.allowNextStart);
      return;
    }
    this.matcher.startup(Number.parseInt(`${fighttype}`, 10) || 0);
    // Loaded early, so that the search panel can show at once. A lesson needs no pictures, and has already closed this module.
    if (this.factory.isStart) this.pictures ??= assets.load(searchPictures());
  }

  override dispose(): void {
    this.startsAnyway = false;
  }

  private allowNextStart(): void {
    this.startsAnyway = true;
  }
}
