import { files } from '../files';
import { QuadNode } from '../pictures/quads';
import { Sheet } from '../pictures/textures';
import { clock, timers, withTimeout } from '../time';

/** After this many milliseconds a sheet counts as lost, though it may still arrive: a request can hang for minutes. */
const longestWait = 5000;

const moving = new Set<Motion>();
let stopDrawing: (() => void) | undefined;

function drawAll(): void {
  const now = clock.now();
  for (const motion of moving) if (motion.globalDisplayStatus === allVisible) motion.draw(now);
}

/** The `globalDisplayStatus` of a node that is visible together with all its parents. */
const allVisible = 0b111;

function setMoving(motion: Motion, wanted: boolean): void {
  if (wanted) moving.add(motion);
  else moving.delete(motion);
  if (moving.size && !stopDrawing) {
    stopDrawing = clock.beforeDraw(drawAll);
  } else if (!moving.size) {
    stopDrawing?.();
    stopDrawing = undefined;
  }
}

/**
 * The base of animations: loads its sheet and plays by the clock. Only visible animations are updated per frame, but hidden
 * ones still end on time. Emits 'ready' when the sheet has loaded and 'end' after playing once; when the sheet fails to
 * load or does not come, 'end' comes without it, so that nobody waits for ever.
 */
export abstract class Motion extends QuadNode {
  protected sheet: Sheet | undefined;
  /** The sheet failed to load: a single play ends at once. */
  protected isBroken = false;
  private playing = false;
  private startedAt = 0;
  /** The time that is shown while the animation is stopped. */
  private restTime = 0;
  private duration = 0;
  private looped = false;
  private speed = 1;
  /** How far into its round a loop begins, from 0 to 1: equal animations side by side need not run in step. */
  phase = 0;

  constructor() {
    super();
    this.onDestroy(() => {
      this.halt();
      this.sheet?.release();
    });
  }

  get ready(): boolean {
    return this.sheet?.ready === true;
  }

  /** Switches to another sheet; the animation restarts when that has loaded. */
  protected setSheet(url: string, failed: () => void): void {
    files.whenReady(() => {
      if (this.destroyed) return;
      const before = this.sheet;
      const sheet = Sheet.acquire(files.address(url));
      this.sheet = sheet;
      this.isBroken = false;
      this.setQuads(0);
      before?.release();
      sheet.whenReady(() => {
        if (this.destroyed || this.sheet !== sheet) return;
        this.isBroken = false;
        this.sheetReady(sheet);
        this.emit('ready');
      });
      if (sheet.ready) return;
      withTimeout(longestWait, sheet.loaded).then((loaded) => {
        if (loaded || this.destroyed || this.sheet !== sheet) return;
        this.isBroken = true;
        failed();
      });
    });
  }

  protected abstract sheetReady(sheet: Sheet): void;
  /** Shows the state at a time of the round. */
  protected abstract show(time: number): void;

  /** Plays `duration` milliseconds from the start. A `still` animation has no changing frames and is drawn once. */
  protected begin(duration: number, loop: boolean, speed = 1, still = false): void {
    this.playing = !still;
    const skipped = loop ? this.phase * duration : 0;
    this.startedAt = clock.now() - skipped / speed;
    this.duration = duration;
    this.looped = loop;
    this.speed = speed;
    this.restTime = 0;
    this.show(skipped);
    setMoving(this, this.playing && this.onStage);
    if (loop) timers.clear(this, this.finish);
    else timers.once(duration / speed, this, this.finish);
  }

  /** Stops at a time of the round. */
  protected halt(time = 0): void {
    this.playing = false;
    this.restTime = time;
    setMoving(this, false);
    timers.clear(this, this.finish);
  }

  /** The present time within the round. */
  protected get time(): number {
    return this.playing ? this.timeAt(clock.now()) : this.restTime;
  }

  private timeAt(now: number): number {
    const passed = (now - this.startedAt) * this.speed;
    return this.looped && this.duration ? passed % this.duration : Math.min(passed, this.duration);
  }

  draw(now: number): void {
    this.show(this.timeAt(now));
  }

  protected finish(): void {
    this.halt(this.duration);
    this.show(this.duration);
    this.emit('end');
  }

  protected override setOnStage(onStage: boolean): void {
    super.setOnStage(onStage);
    if (this.playing) setMoving(this, this.onStage);
  }
}
