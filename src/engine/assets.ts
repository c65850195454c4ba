import { beside, files } from './files';
import type { AtlasFile, SkeletonFile } from './formats';
import { Sheet } from './pictures/textures';
import { sound } from './sound';
import { within } from './time';

export type AssetKind = 'atlas' | 'picture' | 'skeleton' | 'sound' | 'xml' | 'text' | 'json' | 'bytes' | 'script';
export interface Asset {
  url: string;
  kind: AssetKind;
}

/** After this many milliseconds the next prefetch starts anyway. */
const stalled = 5000;
/** At most this many prefetches run at once: a browser has six connections to a server, and the player needs some. */
const mostStalled = 3;
const underWay = new Set<Promise<void>>();

const contents = new Map<string, Uint8Array>();
const held = new Map<string, Sheet[]>();

function hold({ url }: Asset): Promise<boolean> {
  const sheet = Sheet.hold(files.holder(url));
  held.set(url, [...(held.get(url) ?? []), sheet]);
  return sheet.loaded;
}

async function keep({ url }: Asset): Promise<boolean> {
  if (!contents.has(url)) contents.set(url, await files.read(files.address(url)));
  return true;
}

function run({ url }: Asset): Promise<boolean> {
  return new Promise((resolve) => {
    const script = document.createElement('script');
    script.onload = () => resolve(true);
    script.onerror = () => resolve(false);
    script.src = files.address(url);
    document.head.append(script);
  });
}

const loaders: Record<AssetKind, (asset: Asset) => Promise<boolean>> = {
  atlas: hold,
  picture: hold,
  skeleton: hold,
  sound: ({ url }) => sound.load(url),
  xml: keep,
  text: keep,
  json: keep,
  bytes: keep,
  script: run,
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
  const address = kind === 'sound' ? sound.address(url) : files.holder(url);
  const bytes = await files.read(address);
  if (!/\.(atlas|sk)$/.test(address)) return;
  const file: AtlasFile | SkeletonFile = JSON.parse(new TextDecoder().decode(bytes));
  for (const page of 'pages' in file ? file.pages : [file.page]) await files.read(beside(address, page));
}

export const assets = {
  /** Never rejects; true when every file was loaded. Progress goes from 0 to 1. */
  async load(list: Asset[], onProgress?: (part: number) => void): Promise<boolean> {
    await files.start();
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

  /** Brings files into the browser's cache and keeps nothing in memory. One at a time, so that other requests keep their bandwidth. */
  async prefetch(list: Asset[]): Promise<void> {
    for (const asset of list) {
      while (underWay.size >= mostStalled) await Promise.race(underWay);
      const coming = fetchAhead(asset)
        .catch(() => {})
        .finally(() => underWay.delete(coming));
      underWay.add(coming);
      await within(stalled, coming);
    }
  },

  /** Releases the files of one `load`. Pictures that are still shown stay in memory. */
  release(list: Asset[]): void {
    for (const { url, kind } of list) {
      const sheets = held.get(url);
      sheets?.pop()?.letGo();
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
