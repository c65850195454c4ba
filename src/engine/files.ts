// Where files lie and how their bytes are read.
import { fileNameOf } from './formats';

/** "art/pictures.json", written by the art build. */
interface PictureIndex {
  /** Page pixels per design pixel of loose pictures. */
  scale: number;
  /** The pictures of each atlas. */
  atlases: Record<string, string[]>;
  /** The files that each language pack has of its own, mostly pictures with words. */
  packs: Record<string, string[]>;
}

const mediaFile = /\.(png|jpe?g|webp|atlas|sk|mp3|ogg)$/;
const absoluteUrl = /^([a-z][a-z\d+.-]*:|\/)/i;
const packFolder = /^(cn|tw|en)\//;

let index: PictureIndex = { scale: 1, atlases: {}, packs: {} };
let packFiles = new Set<string>();
let atlasOfPicture = new Map<string, string>();
let started: Promise<void> | undefined;
let ready = false;
const waiting: (() => void)[] = [];

async function fetchBytes(address: string): Promise<Uint8Array> {
  const response = await fetch(address);
  if (!response.ok) throw new Error(`${address}: ${response.status}`);
  return new Uint8Array(await response.arrayBuffer());
}

async function readIndex(): Promise<void> {
  try {
    index = JSON.parse(new TextDecoder().decode(await files.read(`${files.root}art/pictures.json`)));
  } catch {
    // Without an index every picture counts as shared and loose.
  }
  packFiles = new Set(Object.entries(index.packs).flatMap(([pack, paths]) => paths.map((path) => `${pack}/${path}`)));
  atlasOfPicture = new Map(Object.entries(index.atlases).flatMap(([atlas, names]) => names.map((name) => [name, atlas])));
  ready = true;
  for (const next of waiting.splice(0)) next();
}

export const files = {
  /** What all resource addresses start with. */
  root: '',
  /** The folder of the chosen language pack. */
  pack: 'cn/',

  read: fetchBytes,

  /** Maps an address in the code to its file: a language pack's own if it has one, else the shared one. */
  address(url: string): string {
    const { root } = files;
    const path = root && url.startsWith(root) ? url.slice(root.length) : url;
    if (absoluteUrl.test(path) || !mediaFile.test(path)) return url;
    const real = fileNameOf(path).replace(/\.(png|jpe?g)$/, '.webp');
    if (real.startsWith('art/')) return root + real;
    const pack = packFolder.exec(real)?.[0] ?? files.pack;
    const file = real.replace(packFolder, '');
    return root + (packFiles.has(pack + file) ? pack : 'art/') + file;
  },

  /** The address of the file that holds a picture: an atlas, or a file of its own. */
  sheetAddress(picture: string): string {
    const atlas = atlasOfPicture.get(picture);
    return files.address(atlas === undefined ? picture : `${files.root}${files.pack}res/atlas/${atlas}.atlas`);
  },

  /** Page pixels per design pixel of a loose picture; pictures from other servers are shown in their own size. */
  scale: (address: string): number => (absoluteUrl.test(address.slice(files.root.length)) ? 1 : index.scale),

  /** Reads the index of pictures, once. */
  loadIndex(): Promise<void> {
    started ??= readIndex();
    return started;
  },

  whenReady(next: () => void): void {
    if (ready) next();
    else {
      waiting.push(next);
      files.loadIndex();
    }
  },
};

/** Resolves a path relative to another file. */
export function resolvePath(file: string, path: string): string {
  const parts = file.split('/').slice(0, -1);
  for (const part of path.split('/')) {
    if (part === '..' && parts.length) parts.pop();
    else parts.push(part);
  }
  return parts.join('/');
}
