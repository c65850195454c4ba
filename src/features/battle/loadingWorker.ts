/*
 * Runs the loading screen until the battle may begin. Load reports raise the bar, and a check on
 * each frame watches it; a finished load, a long pause or a long wait near the end all lead to the
 * same final event. The bar's progress is the state they share, so startup resets it before the
 * check begins.
 */
import { MusicPlayer } from '../../common';
import { timers } from '../../engine';
import { factories, GraphWorker } from '../../framework';
import type { FightResources } from './fightResources';
import type { LoadingFightFrame } from './loadingFrame';

const nearlyDone = 0.96;
/** How many frames to wait for the last few resources. */
const longestWait = 120;
/** After this long without progress the battle begins anyway: missing resources load when they are first shown. */
const longestPause = 15_000;

export class LoadingFightGraphWorker extends GraphWorker<LoadingFightFrame> {
  private resources: FightResources | undefined;
  private frames = 0;

  constructor(frame: LoadingFightFrame) {
    super('LoadingFightGraphWorker', frame);
  }

  startup(resources: FightResources | undefined): void {
    this.resources = resources;
    if (!resources) {
      this.factory?.disposeFactory();
      return;
    }
    this.frames = 0;
    this.base.setTips();
    this.base.bar.progress = 0;
    timers.everyFrame(this, this.onTimerHandler);
    this.awaitProgress();
    // Completion reports 1 itself, so the bar gets full even if the last partial report was lower.
    resources.load((part) => this.progressHandler(resources, part)).then(() => this.progressHandler(resources, 1));
    MusicPlayer.lowerMusic();
    MusicPlayer.playSound('match');
  }

  override onRemove(): void {
    this.resources = undefined;
    timers.clear(this);
  }

  /** Ignores reports of an earlier battle's load. */
  private progressHandler(resources: FightResources, part: number): void {
    // The bar only rises: at 0.6, a report of 0.5 or 0.6 is dropped and does not count as
    // progress.
    if (resources !== this.resources || part <= this.base.bar.progress) return;
    this.base.bar.progress = part;
    this.awaitProgress();
  }

  private awaitProgress(): void {
    if (this.base.bar.progress < 1) timers.once(longestPause, this, this.completeHandler);
  }

  private completeHandler(): void {
    this.base.bar.progress = 1;
  }

  private onTimerHandler(): void {
    // With the bar stuck at 0.97, the 120th such frame ends the wait.
    if (this.base.bar.progress >= nearlyDone) this.frames++;
    if (this.base.bar.progress < 1 && this.frames < longestWait) return;
    // Clearing the timers and resources first keeps the event from being sent again and makes late
    // reports fail the check in progressHandler.
    timers.clear(this);
    this.resources = undefined;
    factories.dispatchAllFactory('.fight.load.ok');
  }
}
