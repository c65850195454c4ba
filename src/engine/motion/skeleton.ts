import type { SkeletonClip, SkeletonPart, SkeletonTrack } from '../formats';
import type { Node, NodeOptions } from '../node';
import type { Sheet } from '../pictures/textures';
import { timers } from '../time';
import { Motion } from './motion';

export interface SkeletonOptions extends NodeOptions {
  file?: string;
  /** A name, or an index in the file. */
  clip?: string | number;
  loop?: boolean;
  rate?: number;
}

interface Playback {
  clip: string | number;
  loop: boolean;
  rate: number;
}

const frameLength = 1000 / 60;

/** The value at a time; sine-eased between two keyframes. */
function valueAt(track: SkeletonTrack, time: number): number {
  let next = 0;
  while (next < track.length && track[next] <= time) next += 2;
  if (next === 0) return track[1];
  const from = track[next - 1];
  if (next >= track.length) return from;
  const part = (time - track[next - 2]) / (track[next] - track[next - 2]);
  return from + ((track[next + 1] - from) * (1 - Math.cos(Math.PI * part))) / 2;
}

/** The tracks of a part that moves. All have one shape, which keeps reading them quick. */
function moveOf(part: SkeletonPart, index: number) {
  const { x, y, rotation, scaleX, scaleY, alpha } = part.tracks ?? {};
  return { index, fromX: part.x, fromY: part.y, x, y, rotation, scaleX, scaleY, alpha };
}
type Move = ReturnType<typeof moveOf>;
const movesOfClips = new WeakMap<SkeletonClip, Move[]>();

/** The parts that move in a clip, worked out once for all skeletons that play it. */
function movesOf(clip: SkeletonClip): Move[] {
  let moves = movesOfClips.get(clip);
  if (!moves) {
    moves = clip.parts.flatMap((part, index) => (Object.keys(part.tracks ?? {}).length ? moveOf(part, index) : []));
    movesOfClips.set(clip, moves);
  }
  return moves;
}

/** A figure of several pictures that moves in clips. Its origin is the skeleton's. */
export class Skeleton extends Motion {
  private source = '';
  private currentClip: SkeletonClip | undefined;
  private moves: Move[] = [];
  private playback: Playback | undefined;
  private currentRate: number;

  constructor(parent?: Node | null, options: SkeletonOptions = {}) {
    super();
    this.set(options);
    this.currentRate = options.rate ?? 1;
    parent?.add(this, options.under);
    if (options.clip !== undefined) this.play(options.clip, options.loop, options.rate);
    this.file = options.file ?? '';
  }

  get file(): string {
    return this.source;
  }
  set file(url: string) {
    if (url === this.source) return;
    this.source = url;
    if (url) this.setSheet(url, () => this.playback && !this.playback.loop && this.finish());
  }

  /** Plays a clip from its beginning, as soon as the file is there. One that does not exist ends at once. */
  play(clip: string | number, loop = true, rate = this.currentRate): void {
    this.playback = { clip, loop, rate };
    this.currentRate = rate;
    if (this.isBroken && !loop) timers.atFrameEnd(this, this.finish);
    if (!this.ready) return;
    const found = this.find(clip);
    if (found) this.pose(found);
    this.begin(found?.duration ?? 0, loop && !!found, rate, !this.moves.length);
  }

  /** Stops where it is. */
  pause(): void {
    this.stopAt(this.time);
  }

  /** The frame of the clip, 60 a second. Setting it stops there. */
  get frame(): number {
    return Math.round(this.time / frameLength);
  }
  set frame(frame: number) {
    this.stopAt(frame * frameLength);
  }

  private stopAt(time: number): void {
    this.playback = undefined;
    this.halt(time);
    this.show(time);
  }

  /** The length of the clip, in frames. */
  get frameCount(): number {
    return (this.currentClip?.duration ?? 0) / frameLength;
  }

  has(clip: string | number): boolean {
    return this.find(clip) !== undefined;
  }

  private find(clip: string | number): SkeletonClip | undefined {
    const clips = this.sheet?.clips ?? [];
    return typeof clip === 'number' ? clips[clip] : clips.find(({ name }) => name === clip);
  }

  protected override sheetReady({ clips }: Sheet): void {
    this.currentClip = undefined;
    if (this.playback) this.play(this.playback.clip, this.playback.loop, this.playback.rate);
    else if (clips[0]) this.pose(clips[0]);
  }

  /** Puts the pictures of a clip in their places. */
  private pose(clip: SkeletonClip): void {
    if (clip === this.currentClip) return;
    this.currentClip = clip;
    this.moves = movesOf(clip);
    const quads = this.setQuads(clip.parts.length);
    clip.parts.forEach(({ frame, x, y, pivotX = 0, pivotY = 0 }, i) => {
      const texture = this.sheet!.frames[frame];
      const quad = quads[i];
      quad.show(texture, texture.width / 2 + pivotX, texture.height / 2 + pivotY);
      quad.turn(0);
      quad.x = x;
      quad.y = y;
      quad.scaleX = quad.scaleY = quad.alpha = 1;
    });
    this.show(0);
  }

  protected override show(time: number): void {
    const { quads } = this;
    if (!quads.length) return;
    for (const { index, fromX, fromY, x, y, rotation, scaleX, scaleY, alpha } of this.moves) {
      const quad = quads[index];
      if (x) quad.x = fromX + valueAt(x, time);
      if (y) quad.y = fromY + valueAt(y, time);
      if (rotation) quad.turn(valueAt(rotation, time));
      if (scaleX) quad.scaleX = valueAt(scaleX, time);
      if (scaleY) quad.scaleY = valueAt(scaleY, time);
      if (alpha) quad.alpha = valueAt(alpha, time);
    }
    this.repaint();
  }

  protected override finish(): void {
    this.playback = undefined;
    super.finish();
  }
}

export const skeleton = (parent?: Node | null, options?: SkeletonOptions): Skeleton => new Skeleton(parent, options);
