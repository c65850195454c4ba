import { Node, pointer, type Shape, shape, stage, type Touch, timers } from '../engine';
import { runIsolated } from './actions';
import { lockStage } from './lock';
import type { BasePanel } from './panel';

export interface PopUpOptions {
  /** Removes the other windows first. */
  clear?: boolean;
  /** Lays a shade behind the window, which also keeps touches off what is below. */
  modal?: boolean;
  modalAlpha?: number;
  /** Runs when the window has been removed. */
  closeHandler?: () => void;
  /** Destroys the window after it was removed and all listeners were told. */
  destroy?: boolean;
  /** Waits until no other window is shown. */
  queue?: boolean;
  playStart?: boolean;
  playClose?: boolean;
  startStyle?: PopUpStyle;
  closeStyle?: PopUpStyle;
}

/** One shown window: the wrapper holds the shade and then the panel. */
export interface PopLayer extends PopUpOptions {
  panel: BasePanel;
  wrapper: Node;
  shade?: Shape;
  modalAlpha: number;
  /** Set during the close animation; finishes it at once. */
  finish?: () => void;
}

/** Called once a frame until it returns false. */
export type PopUpStyle = (layer: PopLayer) => () => boolean;

/** Scales a panel about its middle, frame by frame, and ends at its full size. */
const scaling =
  (steps: number[], shadeAt: (part: number) => number): PopUpStyle =>
  (layer) => {
    const { panel, shade, modalAlpha } = layer;
    // The size is read again each time: a picture or a reply may change it on the way.
    const middle = { x: panel.x + panel.width / 2, y: panel.y + panel.height / 2 };
    let frame = 0;
    const show = (scale: number) => {
      if (panel.destroyed) return;
      panel.scale.set(scale);
      panel.position.set(middle.x - (panel.width * scale) / 2, middle.y - (panel.height * scale) / 2);
      if (shade) shade.alpha = modalAlpha * shadeAt(frame / steps.length);
    };
    show(steps[0]);
    return () => {
      frame++;
      show(steps[frame] ?? 1);
      return frame < steps.length;
    };
  };

/** Overshoots its size and settles: open on the 6th frame. */
const springOpen = scaling([0.5, 0.76, 0.95, 1.05, 1.06, 1.03], (part) => part);
/** Swells a little, then shrinks away: gone on the 11th frame. */
const dropAway = scaling([1.02, 1.03, 1.02, 0.98, 0.91, 0.81, 0.68, 0.53, 0.36, 0.18, 0.01], (part) => 1 - part);

const lockKey = 'panel';
/** The running window animations of all managers. */
const moving = new Set<{ step: () => boolean; end: () => void }>();

const fingerWidth = 80;
const doubleTapTime = 250;
const slowDoubleTapTime = 500;

/** Blocks taps under the finger for a moment: the second tap of a double tap was not meant for what has just appeared there. */
function blockDoubleTap(time = doubleTapTime): Node {
  const { x, y } = pointer.lastPoint;
  const place = { x: x - fingerWidth / 2, y: y - fingerWidth / 2, width: fingerWidth, height: fingerWidth };
  const cover = new Node(stage.children.at(-1) as Node, { ...place, touchable: true });
  timers.once(time, cover, cover.destroy);
  return cover;
}

/** Blocks for longer where a price or a question may appear under the finger: even a slow double tap must not accept it. */
export const blockSlowDoubleTap = (): void => void blockDoubleTap(slowDoubleTapTime);

/** Blocks until the player pauses: all quick taps of a series were meant for what was there when it began. */
export function blockTapSeries(): void {
  const cover = blockDoubleTap(slowDoubleTapTime);
  cover.on('down', () => timers.once(slowDoubleTapTime, cover, cover.destroy));
}

/** Returns a function that finishes the animation at once. */
function animate(step: () => boolean, end: () => void): () => void {
  blockDoubleTap();
  if (!moving.size) timers.everyFrame(moving, moveAll);
  const movement = { step, end };
  moving.add(movement);
  lockStage(true, lockKey);
  return () => {
    if (moving.delete(movement)) runIsolated(end);
  };
}

function moveAll(): void {
  for (const one of [...moving]) {
    let goesOn = false;
    runIsolated(() => {
      goesOn = one.step();
    });
    if (goesOn) continue;
    moving.delete(one);
    runIsolated(one.end);
  }
  if (moving.size) return;
  timers.clear(moving);
  lockStage(false, lockKey);
}

/** Shows windows over the scene, centred, one above the other. */
export class PopUpManager extends Node {
  /** Shown windows in order of addition. */
  private readonly layers = new Map<BasePanel, PopLayer>();
  private queued: [BasePanel, PopUpOptions][] = [];
  private topPanel: BasePanel | undefined;
  private grip = { x: 0, y: 0 };

  getTopPanel(): BasePanel | undefined {
    return this.topPanel;
  }

  /** The shown windows, without those that a battle has hidden. */
  getAllPanels(): BasePanel[] {
    return [...this.layers.values()].filter(({ wrapper }) => wrapper.visible).map(({ panel }) => panel);
  }

  addPopUp(panel: BasePanel, options: PopUpOptions = {}): void {
    const shown = this.layers.get(panel);
    if (shown && !shown.finish) {
      this.bringToFront(panel);
      return;
    }
    // Reopened during its close animation.
    shown?.finish?.();
    if (panel.destroyed) return;
    if (options.queue && this.topPanel) {
      this.queued.push([panel, options]);
      return;
    }
    if (options.clear) this.removeAll();
    this.show(panel, options);
  }

  private show(panel: BasePanel, options: PopUpOptions): void {
    const { modal = true, modalAlpha = 0.7, playStart = true, startStyle = springOpen } = options;
    const wrapper = new Node(this, modal ? { width: this.width, height: this.height, touchable: true } : {});
    const shade = modal
      ? shape(wrapper, {
          alpha: modalAlpha,
          // Also covers the bands above and below the stage.
          draw: (pen) => pen.rect(0, -200, this.width, this.height + 400, '#000000'),
        })
      : undefined;
    const layer: PopLayer = { ...options, panel, wrapper, shade, modalAlpha };
    panel.manager = this;
    this.layers.set(panel, layer);
    wrapper.add(panel);
    panel.emit('.panel.add.to.stage');
    panel.position.set(Math.trunc((this.width - panel.width) / 2), Math.trunc((this.height - panel.height) / 2));
    this.stopDrag();
    this.topPanel = panel;
    panel.head.on('down', this.startDrag, this);
    panel.on('down', this.pressed, this);
    if (panel.isOffer) blockSlowDoubleTap();
    if (playStart) animate(startStyle(layer), () => panel.emit('.panel.open'));
  }

  removePopUp(panel: BasePanel, playClose = true): void {
    this.queued = this.queued.filter(([waiting]) => waiting !== panel);
    const layer = this.layers.get(panel);
    if (!layer) {
      this.chooseTop();
      return;
    }
    if (!playClose || layer.playClose === false || !layer.wrapper.visible) {
      this.detach(layer);
      if (!layer.finish && layer.destroy) panel.destroy();
      return;
    }
    if (layer.finish) return;
    this.release(panel);
    layer.finish = animate((layer.closeStyle ?? dropAway)(layer), () => {
      if (this.layers.get(panel) === layer) this.detach(layer);
      panel.emit('.panel.close');
      if (layer.destroy) panel.destroy();
    });
  }

  private detach({ panel, wrapper, closeHandler }: PopLayer): void {
    this.release(panel);
    this.layers.delete(panel);
    panel.remove();
    wrapper.destroy();
    panel.manager = undefined;
    panel.emit('.remove');
    if (closeHandler) runIsolated(closeHandler);
    runIsolated(() => panel.clearDestroy());
    this.chooseTop();
  }

  /** Makes the earliest window still shown the top one; when none is left, shows the next in the queue. */
  private chooseTop(): void {
    this.topPanel = this.layers.keys().next().value;
    if (this.topPanel) return;
    const next = this.queued.shift();
    if (next) this.addPopUp(...next);
  }

  removeAll(): void {
    for (const panel of this.getAllPanels()) this.removePopUp(panel, false);
  }

  /** Removes the window of that name, if there is one. */
  removePanel(name: string): void {
    const panel = this.getAllPanels().find((one) => one.name === name);
    if (panel) this.removePopUp(panel, false);
  }

  /** Centres the top window again after it has changed its size. */
  centerPanel(): void {
    const top = this.topPanel;
    top?.position.set(Math.trunc((this.width - top.width) / 2), Math.trunc((this.height - top.height) / 2));
  }

  private pressed({ current }: Touch): void {
    if (current !== this.topPanel) this.bringToFront(current as BasePanel);
  }

  private bringToFront(panel: BasePanel): void {
    this.add(this.layers.get(panel)!.wrapper);
    this.topPanel = panel;
  }

  private release(panel: BasePanel): void {
    panel.head.off('down', this.startDrag, this);
    panel.off('down', this.pressed, this);
    this.stopDrag();
  }

  private startDrag(touch: Touch): void {
    const panel = touch.current.parent as BasePanel;
    this.bringToFront(panel);
    this.grip = touch.local(panel);
    stage.on('move', this.drag, this);
    stage.on('up', this.drop, this);
  }

  private drag({ x, y }: Touch): void {
    this.topPanel?.position.set(Math.trunc(x - this.grip.x), Math.trunc(y - this.grip.y));
  }

  /** At least a fifth of the window stays on screen, and the whole of its head. */
  private drop(): void {
    this.stopDrag();
    const top = this.topPanel;
    if (!top) return;
    const { width, head } = top;
    top.x = Math.trunc(Math.min(Math.max(top.x, -0.8 * width), this.width - 0.2 * width));
    top.y = Math.trunc(Math.max(Math.min(top.y, this.height - head.height), 0));
  }

  private stopDrag(): void {
    stage.off('move', this.drag, this);
    stage.off('up', this.drop, this);
  }
}
