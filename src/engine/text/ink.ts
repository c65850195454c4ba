import { ImageSource, Texture } from 'pixi.js';
import { fontOf } from './fonts';
import type { TextStyle } from './looks';

/** The line width of an outline, and the offset of its second copy, which serves as a drop shadow. */
export const strokeReach = (strokeWidth: number): number => strokeWidth * 1.6;
export const strokeDepth = (size: number): number => size * 0.07;

/** How far below the middle of its line a text stands, in sizes: ideographs reach lower than capitals and digits. */
export function baselineOf(text: string): number {
  if (!/[\u2e80-\u9fff]/.test(text)) return 0.315;
  return /[\w]/.test(text) ? 0.345 : 0.38;
}
export const lineHeight = 1.25;

export type Ink = Pick<TextStyle, 'color' | 'stroke' | 'strokeWidth' | 'bold'>;

export interface Sign {
  text: string;
  x: number;
  /** The baseline. */
  y: number;
  size: number;
  color?: string;
  bold?: boolean;
}

/** Draws all outlines first and the letters over them, so that no outline covers its neighbour. */
export function write(pen: CanvasRenderingContext2D, signs: Sign[], ink: Ink): void {
  pen.lineJoin = 'round';
  pen.textBaseline = 'alphabetic';
  if (ink.strokeWidth) {
    pen.strokeStyle = ink.stroke;
    pen.lineWidth = strokeReach(ink.strokeWidth);
    for (const { text, x, y, size } of signs) {
      pen.font = fontOf(size);
      pen.strokeText(text, x, y + strokeDepth(size));
      pen.strokeText(text, x, y);
    }
  }
  for (const { text, x, y, size, color, bold } of signs) {
    pen.font = fontOf(size);
    pen.fillStyle = color ?? ink.color;
    pen.fillText(text, x, y);
    if (!(bold ?? ink.bold)) continue;
    pen.strokeStyle = pen.fillStyle;
    pen.lineWidth = size / 24;
    pen.strokeText(text, x, y);
  }
}

let scratch: CanvasRenderingContext2D | undefined;

/** Paints a texture, measured in stage pixels. One canvas serves all: making canvases costs more than writing on them. */
export function paintTexture(
  width: number,
  height: number,
  sharpness: number,
  paint: (pen: CanvasRenderingContext2D) => void,
): Texture {
  const across = Math.max(1, Math.ceil(width * sharpness));
  const down = Math.max(1, Math.ceil(height * sharpness));
  scratch ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  const { canvas } = scratch;
  if (canvas.width < across) canvas.width = across;
  if (canvas.height < down) canvas.height = down;
  scratch.resetTransform();
  scratch.clearRect(0, 0, across, down);
  scratch.scale(sharpness, sharpness);
  paint(scratch);
  return textureOf(scratch.getImageData(0, 0, across, down), sharpness);
}

/** Raw pixels can be uploaded too, though the types only allow canvases and pictures. */
export const textureOf = (pixels: ImageData | HTMLCanvasElement, resolution: number): Texture =>
  new Texture({ source: new ImageSource({ resource: pixels as HTMLCanvasElement, resolution }) });

interface Shared {
  texture: Texture;
  users: number;
}
const sheets = new Map<string, Shared>();

/** Equal texts in equal looks, such as one button in every row of a list, share one texture. */
export const written = {
  use(key: string, make: () => Texture): Texture {
    let sheet = sheets.get(key);
    if (!sheet) {
      sheet = { texture: make(), users: 0 };
      sheets.set(key, sheet);
    }
    sheet.users++;
    return sheet.texture;
  },
  drop(key: string): void {
    const sheet = sheets.get(key);
    if (!sheet || --sheet.users) return;
    sheets.delete(key);
    sheet.texture.destroy(true);
  },
};
