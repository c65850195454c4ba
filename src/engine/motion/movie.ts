/*
 * Turns the time that the base class hands to show into a picture of the atlas, and puts it on a
 * single quad. A request to play is kept in playback, so it may come before the atlas has loaded:
 * sheetReady then starts it, and stop or finish clears it. Without a request the frame in
 * shownFrame stands still.
 */
import type { Node, NodeOptions } from '../node';
import { greyed } from '../pictures/grey';
import type { Sheet } from '../pictures/textures';
import { timers } from '../time';
import { Motion } from './motion';

export interface MovieOptions extends NodeOptions {
  atlas?: string;
  /** Milliseconds a frame. */
  interval?: number;
  phase?: number;
  loop?: boolean;
  /** Seen only while it plays. */
  hideAtRest?: boolean;
  /** False waits on the first frame. */
  playing?: boolean;
  /** The point of the first frame, 0 to 1, that lies at x and y. It becomes the pivot once the frame's size is known. */
  anchorX?: number;
  anchorY?: number;
}

/** Plays the pictures of an atlas one after the other. */
export class Movie extends Motion {
  private readonly anchorX: number | undefined;
  private readonly anchorY: number | undefined;
  private readonly hideAtRest: boolean;
  private source = '';
  private frameTime: number;
  /** How to play once the atlas has loaded. */
  private playback: { loop: boolean } | undefined;
  private shownFrame = 0;
  private isGrey = false;

  constructor(parent?: Node | null, options: MovieOptions = {}) {
    super();
    this.set(options);
    this.anchorX = options.anchorX;
    this.anchorY = options.anchorY;
    this.hideAtRest = options.hideAtRest ?? false;
    this.frameTime = options.interval ?? 50;
    parent?.add(this, options.under);
    this.atlas = options.atlas ?? '';
    // begin reads the phase, so it is set before play: 0.25 in a loop of 8 frames of 50 ms skips
    // 100 ms and opens on frame 2.
    this.phase = options.phase ?? 0;
    if (options.playing ?? true) this.play(options.loop);
  }

  get atlas(): string {
    return this.source;
  }
  set atlas(url: string) {
    if (url === this.source) return;
    this.source = url;
    if (url) this.setSheet(url, () => this.playback && !this.playback.loop && this.finish());
  }

  get interval(): number {
    return this.frameTime;
  }
  set interval(milliseconds: number) {
    this.frameTime = milliseconds;
    // The length of a round follows from the interval, so playing starts over.
    if (this.playback) this.play(this.playback.loop);
  }

  set grey(value: boolean) {
    this.isGrey = value;
    this.showFrame(this.shownFrame);
  }

  /** The number of frames, 0 until the atlas has loaded. */
  get frameCount(): number {
    return this.sheet?.frames.length ?? 0;
  }

  get frame(): number {
    return this.shownFrame;
  }

  /** Plays from the first picture. */
  play(loop = true): void {
    this.playback = { loop };
    // A single picture is drawn once, yet without loop it still ends after one interval.
    if (this.ready) this.begin(this.frameCount * this.frameTime, loop, 1, this.frameCount < 2);
    else if (this.isBroken && !loop) timers.atFrameEnd(this, this.finish);
  }

  stop(frame = 0): void {
    this.playback = undefined;
    // Before the atlas is ready showFrame does nothing; sheetReady shows this frame later.
    this.shownFrame = frame;
    this.halt();
    this.showFrame(frame);
  }

  protected override sheetReady({ frames }: Sheet): void {
    const [first] = frames;
    if (!first) return;
    this.fitContent(first.width, first.height);
    if (this.anchorX !== undefined) this.pivotX = this.width * this.anchorX;
    if (this.anchorY !== undefined) this.pivotY = this.height * this.anchorY;
    if (this.playback) this.play(this.playback.loop);
    else this.showFrame(this.shownFrame);
  }

  protected override show(time: number): void {
    // The small addition keeps a quotient that rounding left just below a whole number from
    // showing the frame before.
    this.showFrame(Math.floor(time / this.frameTime + 1e-6));
  }

  private showFrame(frame: number): void {
    if (!this.ready) return;
    // finish shows the full duration, one past the last frame: 8 frames of 50 ms give 400 / 50 =
    // 8, held to 7.
    this.shownFrame = Math.max(0, Math.min(frame, this.frameCount - 1));
    const coloured = this.sheet!.frames[this.shownFrame];
    const texture = coloured && this.isGrey ? greyed(coloured, false) : coloured;
    const [quad] = this.setQuads(texture && (this.playback || !this.hideAtRest) ? 1 : 0);
    if (!quad || quad.texture === texture) return;
    quad.show(texture);
    this.repaint();
  }

  protected override finish(): void {
    // Cleared first, so that hideAtRest takes the picture away in super.finish, and a play called
    // by an 'end' listener keeps its request.
    this.playback = undefined;
    super.finish();
  }
}

export const movie = (parent?: Node | null, options?: MovieOptions): Movie => new Movie(parent, options);
