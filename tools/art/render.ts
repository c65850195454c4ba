// One of several processes that turn markup into WebP pages, so that all cores draw at once.
import { mkdirSync } from 'node:fs';
import { dirname } from 'node:path';
import { Resvg } from '@resvg/resvg-js';
import { MaxRectsPacker } from 'maxrects-packer/dist/maxrects-packer.mjs';
import sharp from 'sharp';
import type { AtlasFrame } from '../../src/engine/formats';

export interface Job {
  /** Path of the page without its ending; packed pages are numbered. */
  target: string;
  scale: number;
  /** Packed and trimmed, or one picture as it is. */
  packed: boolean;
  /** The only page of a skeleton: it keeps its plain name. */
  singlePage?: boolean;
  drawings: string[];
}

export interface Result {
  pages: string[];
  frames: AtlasFrame[];
}

interface Bitmap {
  /** Premultiplied RGBA. */
  pixels: Buffer;
  width: number;
  height: number;
}

const pageSize = 2048;
const gap = 2;

const rasterise = (markup: string, scale: number, fontFiles: string[]): Bitmap => {
  const font = { fontFiles: markup.includes('<text') ? fontFiles : [], loadSystemFonts: false, defaultFontFamily: 'Baloo 2' };
  const image = new Resvg(markup, { font, fitTo: { mode: 'zoom', value: scale } }).render();
  return { pixels: image.pixels, width: image.width, height: image.height };
};

/** The visible part; whole where little would be won, so that surfaces cut into nine keep their exact size. */
function visibleBox({ pixels, width, height }: Bitmap) {
  let [left, top, right, bottom] = [width, height, 0, 0];
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      if (pixels[(y * width + x) * 4 + 3] < 3) continue;
      if (x < left) left = x;
      if (x >= right) right = x + 1;
      if (y < top) top = y;
      bottom = y + 1;
    }
  }
  if (right <= left) return { left: 0, top: 0, width: 1, height: 1 };
  const saved = 1 - ((right - left) * (bottom - top)) / (width * height);
  return saved > 0.15 ? { left, top, width: right - left, height: bottom - top } : { left: 0, top: 0, width, height };
}

const unpremultiply = (pixels: Buffer) => {
  for (let i = 0; i < pixels.length; i += 4) {
    const alpha = pixels[i + 3];
    if (alpha === 0 || alpha === 255) continue;
    for (let c = i; c < i + 3; c++) pixels[c] = Math.min(255, Math.round((pixels[c] * 255) / alpha));
  }
  return pixels;
};

/** Keeps colours out of the outlines of small things. Backgrounds look the same without, and are written four times as fast. */
const careful = { effort: 4, smartSubsample: true };
const quick = { effort: 2 };
const backgroundPixels = 400_000;

const write = async ({ pixels, width, height }: Bitmap, path: string, way: object = careful) => {
  mkdirSync(dirname(path), { recursive: true });
  const image = sharp(unpremultiply(pixels), { raw: { width, height, channels: 4 } });
  await image.webp({ quality: 80, alphaQuality: 80, ...way }).toFile(path);
};

export async function render(job: Job, fontFiles: string[]): Promise<Result> {
  const bitmaps = job.drawings.map((markup) => rasterise(markup, job.scale, fontFiles));
  if (!job.packed) {
    const [whole] = bitmaps;
    await write(whole, `${job.target}.webp`, whole.width * whole.height > backgroundPixels ? quick : careful);
    return { pages: [`${job.target}.webp`], frames: [] };
  }
  const boxes = bitmaps.map(visibleBox);
  const packer = new MaxRectsPacker(pageSize, pageSize, gap, {
    smart: true,
    pot: false,
    square: false,
    allowRotation: false,
  });
  packer.addArray(boxes.map((box, index) => ({ x: 0, y: 0, width: box.width, height: box.height, index })) as never[]);
  const frames: AtlasFrame[] = [];
  if (job.singlePage && packer.bins.length > 1) throw new Error(`${job.target} must fit one page`);
  const pages = packer.bins.map(async (bin, page) => {
    const sheet = Buffer.alloc(bin.width * bin.height * 4);
    for (const { x, y, index } of bin.rects as unknown as { x: number; y: number; index: number }[]) {
      const { pixels, width, height } = bitmaps[index];
      const box = boxes[index];
      frames[index] = [page, x, y, box.width, box.height, box.left, box.top, width, height];
      for (let row = 0; row < box.height; row++) {
        const from = ((box.top + row) * width + box.left) * 4;
        pixels.copy(sheet, ((y + row) * bin.width + x) * 4, from, from + box.width * 4);
      }
    }
    const path = job.singlePage ? `${job.target}.webp` : `${job.target}_${page}.webp`;
    await write({ pixels: sheet, width: bin.width, height: bin.height }, path);
    return path;
  });
  return { pages: await Promise.all(pages), frames };
}

if (process.send) {
  sharp.concurrency(1);
  process.on('message', async ({ job, fontFiles }: { job: Job; fontFiles: string[] }) => {
    const result = await render(job, fontFiles);
    if (process.connected) process.send?.(result);
  });
}
