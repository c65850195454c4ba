import { files, resolvePath } from './files';
import type { AtlasFile, SkeletonFile } from './formats';
import { Sheet } from './pictures/textures';
import { sound } from './sound';
import { withTimeout } from './time';

export type AssetKind = 'atlas' | 'picture' | 'skeleton' | 'sound' | 'xml' | 'text' | 'json' | 'bytes' | 'script';
export interface Asset {
  url: string;
  kind: AssetKind;
}

/** After this many milliseconds the next prefetch starts anyway. */
const stalledAfter = 5000;
/** At most this many prefetches run at once: a browser has six connections to a server, and the player needs some. */
const mostPrefetches = 3;
const prefetches = new Set<Promise<void>>();

const contents = new Map<string, Uint8Array>();
const held = new Map<string, Sheet[]>();

function loadSheet({ url }: Asset): Promise<boolean> {
  const sheet = Sheet.acquire(files.sheetAddress(url));
  held.set(url, [...(held.get(url) ?? []), sheet]);
  return sheet.loaded;
}

async function loadBytes({ url }: Asset): Promise<boolean> {
  if (!contents.has(url)) contents.set(url, await files.read(files.address(url)));
  return true;
}

function loadScript({ url }: Asset): Promise<boolean> {
  return new Promise((resolve) => {
    const script = document.createElement('script');
    script.onload = () => resolve(true);
    script.onerror = () => resolve(false);
    script.src = files.address(url);
    document.head.append(script);
  });
}

const loaders: Record<AssetKind, (asset: Asset) => Promise<boolean>> = {
  atlas: loadSheet,
  picture: loadSheet,
  skeleton: loadSheet,
  sound: ({ url }) => sound.load(url),
  xml: loadBytes,
  text: loadBytes,
  json: loadBytes,
  bytes: loadBytes,
  script: loadScript,
};

async function load(asset: Asset): Promise<boolean> {
  try {
    return await loaders[asset.kind](asset);
  } catch {
    return false;
  }
}

/** Fetches a file and, for an atlas or a skeleton, the pages that it names. */
async function fetchAhead({ url, kind }: Asset): Promise<void> {
  const address = kind === 'sound' ? sound.address(url) : files.sheetAddress(url);
  const bytes = await files.read(address);
  if (!/\.(atlas|sk)$/.test(address)) return;
  const file: AtlasFile | SkeletonFile = JSON.parse(new TextDecoder().decode(bytes));
  for (const page of 'pages' in file ? file.pages : [file.page]) await files.read(resolvePath(address, page));
}

export const assets = {
  /** Never rejects; true when every file was loaded. Progress goes from 0 to 1. */
  async load(list: Asset[], onProgress?: (part: number) => void): Promise<boolean> {
    await files.loadIndex();
    let done = 0;
    const results = await Promise.all(
      list.map(async (asset) => {
        const arrived = await load(asset);
        onProgress?.(++done / list.length);
        return arrived;
      }),
    );
    return results.every(Boolean);
  },

  /** Brings files into the browser's cache, not into memory. One at a time, so that other requests keep their bandwidth. */
  async prefetch(list: Asset[]): Promise<void> {
    for (const asset of list) {
      while (prefetches.size >= mostPrefetches) await Promise.race(prefetches);
      const coming = fetchAhead(asset)
        .catch(() => {})
        .finally(() => prefetches.delete(coming));
      prefetches.add(coming);
      await withTimeout(stalledAfter, coming);
    }
  },

  /** Releases the files of one `load`. Pictures that are still shown stay in memory. */
  release(list: Asset[]): void {
    for (const { url, kind } of list) {
      const sheets = held.get(url);
      sheets?.pop()?.release();
      if (!sheets?.length) held.delete(url);
      contents.delete(url);
      if (kind === 'sound') sound.release(url);
    }
  },

  bytes: (url: string): Uint8Array | undefined => contents.get(url),

  text(url: string): string | undefined {
    const bytes = contents.get(url);
    return bytes && new TextDecoder().decode(bytes);
  },

  json<T = unknown>(url: string): T | undefined {
    const text = assets.text(url);
    return text === undefined ? undefined : JSON.parse(text);
  },
};
