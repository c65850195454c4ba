import type { Container } from 'pixi.js';
import { fontsMissing, fontsVersion, loadFonts } from './fonts';
import { Sized } from './sized';
import { drawing, stage } from './stage';
import { clock } from './time';

const largestZoom = 3;
/** Milliseconds without any text; after that the system's fonts stand in until ours arrive. */
const longestWait = 3000;
const shown = new Set<Writing>();
const stale = new Set<Writing>();
let isWaiting = false;

/**
 * Something written. Its signs are drawn once before the next picture, however often it changed, and only on the stage:
 * off it, nothing of it stays in graphics memory.
 */
export abstract class Writing extends Sized {
  private measuredWith = fontsVersion;

  constructor() {
    super();
    this.on('enter', this.entered);
    this.on('leave', this.gone);
    this.disposer(() => {
      shown.delete(this);
      stale.delete(this);
      this.erase();
    });
  }

  /** Works out lines and size. */
  protected abstract measure(): void;
  /** Puts the signs on the stage, with this many screen pixels to one of its own. */
  abstract draw(sharpness: number): void;
  abstract erase(): void;

  protected changed(): void {
    this.measuredWith = fontsVersion;
    this.measure();
    this.redraw();
  }

  protected redraw(): void {
    if (this.onStage) stale.add(this);
  }

  protected override arrange(): void {
    this.changed();
  }

  /** How much larger than the stage it is seen. Something that is only popping up small is drawn for its full size. */
  protected get zoom(): number {
    let zoom = 1;
    for (let at: Container | null = this; at && at !== stage; at = at.parent) zoom *= Math.abs(at.scale.x);
    return Math.max(1, Math.min(zoom, largestZoom));
  }

  refresh(): void {
    if (this.measuredWith !== fontsVersion) this.changed();
    else this.redraw();
  }

  private entered(): void {
    shown.add(this);
    this.refresh();
  }

  private gone(): void {
    shown.delete(this);
    // Moving to another parent leaves and enters at once: what is drawn goes only if it is still away by then.
    stale.add(this);
  }
}

/** What is hidden waits: a long document is drawn as far as it is read. */
function isSeen(node: Container): boolean {
  for (let at: Container | null = node; at; at = at.parent) if (!at.visible) return false;
  return true;
}

const refreshAll = () => {
  for (const writing of shown) writing.refresh();
};

stage.on('fit', refreshAll);

async function fetchFonts(): Promise<void> {
  isWaiting = true;
  const goOn = () => {
    isWaiting = false;
  };
  setTimeout(goOn, longestWait);
  await loadFonts();
  goOn();
  refreshAll();
}

clock.beforeDraw(() => {
  if (!stale.size || !drawing()) return;
  if (fontsMissing()) fetchFonts();
  if (isWaiting) return;
  const ratio = stage.fit.scale * window.devicePixelRatio;
  for (const writing of [...stale]) {
    if (writing.onStage && !isSeen(writing)) continue;
    stale.delete(writing);
    if (writing.onStage) writing.draw(ratio);
    else writing.erase();
  }
});
