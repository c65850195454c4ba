import { ImageSource, Texture } from 'pixi.js';
import { fontOf } from './fonts';
import type { TextStyle } from './looks';

/** The line width of an outline, and the offset of its second copy, which serves as a drop shadow. */
export const outlineWidth = (strokeWidth: number): number => strokeWidth * 1.6;
export const shadowOffset = (size: number): number => size * 0.07;

/** How far below the middle of its line a text stands, in sizes: ideographs reach lower than capitals and digits. */
export function baselineOf(text: string): number {
  if (!/[\u2e80-\u9fff]/.test(text)) return 0.315;
  return /[\w]/.test(text) ? 0.345 : 0.38;
}
export const lineHeight = 1.25;

export type Ink = Pick<TextStyle, 'color' | 'stroke' | 'strokeWidth' | 'bold'>;

export interface PlacedText {
  text: string;
  x: number;
  /** The baseline. */
  y: number;
  size: number;
  color?: string;
  bold?: boolean;
}

/** Draws all outlines first and the letters over them, so that no outline covers its neighbour. */
export function drawTexts(pen: CanvasRenderingContext2D, texts: PlacedText[], ink: Ink): void {
  pen.lineJoin = 'round';
  pen.textBaseline = 'alphabetic';
  if (ink.strokeWidth) {
    pen.strokeStyle = ink.stroke;
    pen.lineWidth = outlineWidth(ink.strokeWidth);
    for (const { text, x, y, size } of texts) {
      pen.font = fontOf(size);
      pen.strokeText(text, x, y + shadowOffset(size));
      pen.strokeText(text, x, y);
    }
  }
  for (const { text, x, y, size, color, bold } of texts) {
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
  const pixelWidth = Math.max(1, Math.ceil(width * sharpness));
  const pixelHeight = Math.max(1, Math.ceil(height * sharpness));
  scratch ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;
  const { canvas } = scratch;
  if (canvas.width < pixelWidth) canvas.width = pixelWidth;
  if (canvas.height < pixelHeight) canvas.height = pixelHeight;
  scratch.resetTransform();
  scratch.clearRect(0, 0, pixelWidth, pixelHeight);
  scratch.scale(sharpness, sharpness);
  paint(scratch);
  return textureOf(scratch.getImageData(0, 0, pixelWidth, pixelHeight), sharpness);
}

/** Raw pixels can be uploaded too, though the types only allow canvases and pictures. */
export const textureOf = (pixels: ImageData | HTMLCanvasElement, resolution: number): Texture =>
  new Texture({ source: new ImageSource({ resource: pixels as HTMLCanvasElement, resolution }) });

interface SharedTexture {
  texture: Texture;
  userCount: number;
}
const sharedTextures = new Map<string, SharedTexture>();

/** Equal texts in equal looks, such as one button in every row of a list, share one texture. */
export const textTextures = {
  use(key: string, make: () => Texture): Texture {
    let sheet = sharedTextures.get(key);
    if (!sheet) {
      sheet = { texture: make(), userCount: 0 };
      sharedTextures.set(key, sheet);
    }
    sheet.userCount++;
    return sheet.texture;
  },
  drop(key: string): void {
    const sheet = sharedTextures.get(key);
    if (!sheet || --sheet.userCount) return;
    sharedTextures.delete(key);
    sheet.texture.destroy(true);
  },
};
