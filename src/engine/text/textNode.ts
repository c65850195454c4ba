import type { Container } from 'pixi.js';
import { QuadNode } from '../pictures/quads';
import { drawing, stage } from '../stage';
import { clock } from '../time';
import { fontsMissing, fontsVersion, loadFonts } from './fonts';

const largestZoom = 3;
/** How long texts wait for their fonts, in milliseconds; after that the system's fonts stand in until ours arrive. */
const longestWait = 600;
/** How many texts that are out of sight are drawn per render, so that they are there when the player scrolls. */
const aheadPerRender = 4;
/** A text that left the stage keeps its texture this long: pages and windows are often opened again. */
const lingerTime = 5000;
const shown = new Set<TextNode>();
const stale = new Set<TextNode>();
/** When each text left the stage, the earliest first. */
const leftAt = new Map<TextNode, number>();
let isWaiting = false;

/**
 * The base of texts. A text is drawn once before the next render, however often it changed, and only on the stage.
 * Soon after it has left, its graphics memory is freed.
 */
export abstract class TextNode extends QuadNode {
  private measuredWith = fontsVersion;

  constructor() {
    super();
    this.on('enter', this.entered);
    this.on('leave', this.gone);
    this.onDestroy(() => {
      shown.delete(this);
      stale.delete(this);
      leftAt.delete(this);
      this.erase();
    });
  }

  /** Whether it may be drawn later while it is out of sight. */
  abstract readonly canWait: boolean;

  /** Works out lines and size. */
  protected abstract measure(): void;
  /** Draws the text at `sharpness` screen pixels per stage pixel. */
  abstract draw(sharpness: number): void;

  erase(): void {
    this.setQuads(0);
  }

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

  /** How much it is enlarged on the stage; at least 1, so that a window that pops up from small is sharp at its full size. */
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
    leftAt.delete(this);
    shown.add(this);
    this.refresh();
  }

  private gone(): void {
    shown.delete(this);
    stale.delete(this);
    leftAt.set(this, clock.now());
  }
}

/** Hidden texts are not drawn yet: of a long document, only as much as the player has read. */
function isVisible(node: Container): boolean {
  for (let at: Container | null = node; at; at = at.parent) if (!at.visible) return false;
  return true;
}

/** Whether it lies within the stage: lists and pages reach far beyond it. */
function isWithinStage(node: TextNode): boolean {
  const { x, y } = node.toStage(node.width / 2, node.height / 2);
  const reach = Math.max(node.width, node.height) / 2;
  if (Math.abs(x - stage.width / 2) > stage.width / 2 + reach) return false;
  return Math.abs(y - stage.height / 2) <= stage.height / 2 + reach;
}

function eraseForgotten(): void {
  const now = clock.now();
  for (const [node, since] of leftAt) {
    if (now - since < lingerTime) return;
    leftAt.delete(node);
    node.erase();
  }
}

const refreshAll = () => {
  for (const node of shown) node.refresh();
};

stage.on('fit', refreshAll);

async function fetchFonts(): Promise<void> {
  isWaiting = true;
  const stopWaiting = () => {
    isWaiting = false;
  };
  setTimeout(stopWaiting, longestWait);
  await loadFonts();
  stopWaiting();
  refreshAll();
}

clock.beforeDraw(() => {
  eraseForgotten();
  if (!stale.size || !drawing()) return;
  if (fontsMissing()) fetchFonts();
  if (isWaiting) return;
  const ratio = stage.fit.scale * window.devicePixelRatio;
  let aheadCount = 0;
  for (const node of stale) {
    if (!isVisible(node) || (node.canWait && !isWithinStage(node) && ++aheadCount > aheadPerRender)) continue;
    stale.delete(node);
    node.draw(ratio);
  }
});
