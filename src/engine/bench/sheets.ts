/*
 * Swaps the engine's file reader for an in-memory table of one manifest, one atlas, one skeleton
 * file and a page drawn at run time. Atlas and skeleton cut their frames from the same grid of
 * cells, so a single page serves both. Await `serveSheets` before loading art, because the reader
 * is replaced only once the page is drawn.
 */
import { files } from '../files';
import type { AtlasFile, AtlasFrame, SkeletonFile } from '../formats';

const page = 512;
const cell = 64;
/**
 * Numbers the cells row by row, eight to a row: index 17 gives x = 1088 % 512 = 64 and y = 2 * 64
 * = 128.
 */
const frame = (index: number): AtlasFrame => [
  0,
  (index * cell) % page,
  Math.floor((index * cell) / page) * cell,
  cell,
  cell,
  0,
  0,
  cell,
  cell,
];

const atlas: AtlasFile = {
  pages: ['page.webp'],
  scale: 1,
  frames: Object.fromEntries(Array.from({ length: 16 }, (_, i) => [`things/${i}.png`, frame(i)])),
};
const die: SkeletonFile = {
  page: 'page.webp',
  scale: 1,
  frames: [16, 17, 18, 19, 20].map(frame),
  clips: [
    { name: 'face', duration: 1000, parts: [0, 1, 2].map((i) => ({ frame: i, x: 0, y: i * 2 })) },
    { name: 'pip', duration: 1000, parts: [{ frame: 3, x: 0, y: 0 }] },
    {
      name: 'fire',
      duration: 300,
      parts: [{ frame: 3, x: 0, y: 0, tracks: { scaleX: [0, 1, 100, 1.6, 300, 1], scaleY: [0, 1, 100, 1.6, 300, 1] } }],
    },
  ],
};

async function drawPage(): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(page, page);
  const pen = canvas.getContext('2d')!;
  for (let i = 0; i < (page / cell) ** 2; i++) {
    pen.fillStyle = `hsl(${i * 47} 80% 60%)`;
    pen.beginPath();
    // The end angle 7 exceeds a full turn, so the circle closes; radius 28 leaves 4 pixels free on
    // each side.
    pen.arc(((i * cell) % page) + cell / 2, (Math.floor((i * cell) / page) + 0.5) * cell, cell / 2 - 4, 0, 7);
    pen.fill();
  }
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}

/** Serves stand-ins for the built art, so that the measurements do not depend on it. */
export async function serveSheets(): Promise<void> {
  const text = (content: object) => new TextEncoder().encode(JSON.stringify(content));
  const picture = await drawPage();
  const disk: Record<string, Uint8Array> = {
    'art/pictures.json': text({ scale: 1, atlases: { things: Object.keys(atlas.frames) }, packs: {} }),
    'art/res/atlas/things.atlas': text(atlas),
    'art/res/atlas/page.webp': picture,
    'art/dice/die.sk': text(die),
    'art/dice/page.webp': picture,
  };
  // An address outside the table rejects, with the address as the message.
  files.read = async (address) => disk[address] ?? Promise.reject(new Error(address));
}
