import 'pixi.js/graphics';
import 'pixi.js/mesh';
import 'pixi.js/sprite-nine-slice';
import 'pixi.js/unsafe-eval';
import { AlphaMask, CanvasSource, Container, DOMAdapter, extensions, ImageSource, StencilMask, WebGLRenderer } from 'pixi.js';
import { Node } from './node';
import { dropDestroyedTextures, QuadPipe } from './pictures/quads';
import { clock } from './time';
import { Pointer } from './touch';

extensions.add(AlphaMask, StencilMask, ImageSource, CanvasSource, QuadPipe);

/** show-all keeps the whole stage visible; fill-width always fits the width and may cut off top and bottom. */
export type Scaling = 'show-all' | 'fill-width';

class Stage extends Node {
  /** The colour above and below the stage, in a window that has become narrower than the stage was made for. */
  background = '#2b2f5e';
  /** The client area in page pixels. */
  screen = { width: 720, height: 1280 };
  private mode: Scaling = 'show-all';

  constructor() {
    super();
    this.onStage = true;
    this.touchable = true;
    this.resize(720, 1280);
  }

  protected override get isRoot(): boolean {
    return true;
  }

  setScaling(mode: Scaling, width: number, height: number): void {
    this.mode = mode;
    this.resize(width, height);
    this.emit('fit');
  }

  /** Page pixels per stage pixel, and where the stage begins in the client area. */
  get fit(): { scale: number; x: number; y: number } {
    const { width, height } = this.screen;
    const across = width / this.width;
    const scale = this.mode === 'fill-width' ? across : Math.min(across, height / this.height);
    return { scale, x: (width - this.width * scale) / 2, y: (height - this.height * scale) / 2 };
  }

  setScreen(width: number, height: number): void {
    this.screen = { width, height };
    this.emit('fit');
    this.emit('screen');
  }

  /** The stage is never destroyed, only emptied. */
  override destroy(): void {
    this.clear();
  }
}

export const stage = new Stage();
export const pointer = new Pointer(stage);

export interface Drawing {
  renderer: WebGLRenderer;
  canvas: HTMLCanvasElement;
  /** Renders a frame now. */
  draw(): void;
  stop(): void;
}

let current: Drawing | undefined;
/** The running renderer, if there is one: tests and servers have none. */
export const drawing = (): Drawing | undefined => current;

/**
 * PixiJS makes a second graphics context just to query the shader precision, which takes as long as making the first.
 * Its shaders ask for no more than every GPU offers.
 */
async function withoutSecondContext(start: () => Promise<void>): Promise<void> {
  const adapter = DOMAdapter.get();
  const chip = { getShaderPrecisionFormat: () => ({ precision: 23 }), isContextLost: () => true };
  DOMAdapter.set({ ...adapter, createCanvas: () => ({ getContext: () => chip }) as unknown as HTMLCanvasElement });
  await start().finally(() => DOMAdapter.set(adapter));
}

/**
 * Starts renderer, touches and frame loop in an element of the page. A pause between renders, in milliseconds, leaves a
 * machine without a GPU time for other work; the game itself runs no slower.
 */
export async function startDrawing(host: HTMLElement, pause = 0): Promise<Drawing> {
  const renderer = new WebGLRenderer();
  const canvas = document.createElement('canvas');
  await withoutSecondContext(() =>
    renderer.init({
      canvas,
      skipExtensionImports: true,
      width: 720,
      height: 1280,
      antialias: false,
      backgroundColor: stage.background,
      powerPreference: 'high-performance',
      resolution: 1,
    }),
  );
  canvas.style.cssText = 'position:absolute;display:block;touch-action:none;user-select:none;-webkit-user-select:none';
  host.append(canvas);
  // After a lost context PixiJS still believes that the textures beyond the sixteenth unit are bound, and draws them black.
  canvas.addEventListener('webglcontextrestored', () => renderer.resetState());
  const root = new Container();
  root.addChild(stage);

  // The canvas is as wide as the stage and as high as the page, so that bands above and below the stage can be filled.
  const fit = () => {
    const { scale, x, y } = stage.fit;
    const ratio = window.devicePixelRatio || 1;
    const width = Math.round(stage.width * scale);
    renderer.resize(width, stage.screen.height, ratio);
    canvas.style.width = `${width}px`;
    canvas.style.height = `${stage.screen.height}px`;
    canvas.style.left = `${x}px`;
    canvas.style.top = '0px';
    stage.position.set(0, y);
    stage.scale.set(scale);
  };
  const measure = () => stage.setScreen(host.clientWidth || window.innerWidth, host.clientHeight || window.innerHeight);
  stage.on('fit', fit);
  measure();
  // The insets of a phone can change while the window keeps its size.
  const resizeObserver = new ResizeObserver(measure);
  resizeObserver.observe(host);
  // The pixel ratio can change while the host keeps its size: the window was moved to another screen.
  window.addEventListener('resize', measure);

  const placeOf = (event: MouseEvent): [number, number] => {
    const { scale, x, y } = stage.fit;
    const bounds = host.getBoundingClientRect();
    return [(event.clientX - bounds.left - x) / scale, (event.clientY - bounds.top - y) / scale];
  };
  const touch = (method: 'down' | 'move' | 'up') => (event: PointerEvent) => pointer[method](...placeOf(event), event.pointerId);
  const touches = {
    // One finger at a time: a second one could hold a button down across an input lock or a window that opens.
    // Only the first button of a mouse presses.
    pointerdown: (event: PointerEvent) => event.isPrimary && event.button === 0 && touch('down')(event),
    pointermove: touch('move'),
    pointerup: touch('up'),
    pointercancel: (event: PointerEvent) => pointer.cancel(event.pointerId),
  };
  canvas.addEventListener('pointerdown', touches.pointerdown);
  for (const name of ['pointermove', 'pointerup', 'pointercancel'] as const) window.addEventListener(name, touches[name]);
  canvas.addEventListener('wheel', (event) => pointer.wheel(...placeOf(event), event.deltaY / stage.fit.scale), {
    passive: true,
  });
  canvas.addEventListener('contextmenu', (event) => event.preventDefault());

  let last = performance.now();
  const advance = (now: number) => {
    clock.advance(Math.max(0, now - last));
    last = now;
  };
  const draw = () => {
    if (root.renderGroup) dropDestroyedTextures(root.renderGroup);
    renderer.render({ container: root, clearColor: stage.background });
  };
  let frame = 0;
  let nextRender = 0;
  const loop = (now: number) => {
    frame = requestAnimationFrame(loop);
    advance(now);
    if (now < nextRender) return;
    nextRender = now + pause;
    draw();
  };
  frame = requestAnimationFrame(loop);
  // A hidden page gets no frames, but its heartbeats and countdowns go on.
  const hiddenTimer = setInterval(() => document.hidden && advance(performance.now()), 1000);

  current = {
    renderer,
    canvas,
    draw,
    stop() {
      cancelAnimationFrame(frame);
      clearInterval(hiddenTimer);
      resizeObserver.disconnect();
      window.removeEventListener('resize', measure);
      for (const name of ['pointermove', 'pointerup', 'pointercancel'] as const) window.removeEventListener(name, touches[name]);
      stage.off('fit', fit);
      stage.removeFromParent();
      renderer.destroy({ removeView: true });
      current = undefined;
    },
  };
  return current;
}
