import '../headless';

import { ImageSource, Rectangle, Texture, TextureSource } from 'pixi.js';
import { files, resolvePath } from '../files';
import type { AtlasFile, AtlasFrame, SkeletonClip, SkeletonFile } from '../formats';
import { drawing } from '../stage';
import { clock, timers } from '../time';

/** Sheets stay this long after their last user: a screen opened again shows its pictures at once. */
const lingerTime = 5000;

const sheets = new Map<string, Sheet>();
const pages = new Map<string, Page>();

/** One picture file in memory; atlases may share it. */
class Page {
  sheetCount = 0;
  readonly source: Promise<TextureSource>;

  constructor(
    readonly key: string,
    address: string,
    scale: number,
  ) {
    this.source = readSource(address, scale);
  }

  static acquire(address: string, scale: number): Page {
    const key = `${scale} ${address}`;
    const page = pages.get(key) ?? new Page(key, address, scale);
    pages.set(key, page);
    page.sheetCount++;
    return page;
  }

  release(): void {
    if (--this.sheetCount) return;
    pages.delete(this.key);
    this.source.then(
      (source) => {
        const bitmap: ImageBitmap | undefined = source.resource;
        source.destroy();
        // Otherwise its memory waits for the garbage collector, which does not know how large a picture is.
        bitmap?.close();
      },
      () => {},
    );
  }
}

const uploadQueue: TextureSource[] = [];

/** Uploads one loaded atlas page to the GPU per frame: uploading many on their first use would stall the screen. */
clock.beforeDraw(() => {
  const source = uploadQueue.shift();
  if (source && !source.destroyed) drawing()?.renderer.texture.initSource(source);
});

async function readSource(address: string, scale: number): Promise<TextureSource> {
  const bytes = await files.read(address);
  if (typeof createImageBitmap === 'function') {
    const resource = await createImageBitmap(new Blob([bytes as BlobPart]));
    // Pages are made for phones with dense screens; mipmaps keep them smooth in a small window.
    return new ImageSource({ resource, resolution: scale, alphaMode: 'premultiply-alpha-on-upload', autoGenerateMipmaps: true });
  }
  // Without a screen the size is enough: layout and touches then work as on a phone.
  const { width, height } = webpSize(bytes);
  return new TextureSource({ width: width / scale, height: height / scale, resolution: scale });
}

function webpSize(bytes: Uint8Array): { width: number; height: number } {
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  const kind = String.fromCharCode(...bytes.subarray(12, 16));
  if (kind === 'VP8X') return { width: (view.getUint32(24, true) & 0xffffff) + 1, height: (view.getUint32(26, true) >>> 8) + 1 };
  if (kind === 'VP8 ') return { width: view.getUint16(26, true) & 0x3fff, height: view.getUint16(28, true) & 0x3fff };
  const bits = view.getUint32(21, true);
  return { width: (bits & 0x3fff) + 1, height: ((bits >>> 14) & 0x3fff) + 1 };
}

/** The textures of one file: the frames of an atlas, those of a skeleton, or a single picture. */
export class Sheet {
  readonly frames: Texture[] = [];
  clips: SkeletonClip[] = [];
  /** True when loaded, false when that failed. */
  loaded: Promise<boolean>;
  ready = false;
  private hasFailed = false;
  private readonly pictures = new Map<string, Texture>();
  private readonly pages: Page[] = [];
  private waiting: (() => void)[] = [];
  private userCount = 0;

  private constructor(readonly address: string) {
    this.loaded = this.begin();
  }

  /** Claims a sheet, which is loaded if need be; every holder must call `release`. */
  static acquire(address: string): Sheet {
    const sheet = sheets.get(address) ?? new Sheet(address);
    sheets.set(address, sheet);
    // Callbacks that have waited since a failed attempt run then, too.
    if (sheet.hasFailed) sheet.loaded = sheet.begin();
    sheet.userCount++;
    return sheet;
  }

  static find(address: string): Sheet | undefined {
    return sheets.get(address);
  }

  release(): void {
    if (--this.userCount === 0) timers.once(lingerTime, this, this.freeUnused);
  }

  /** Runs `next` when the sheet has loaded, at once if it already has; after a failure only when another `acquire` reloads it. */
  whenReady(next: () => void): void {
    if (this.ready) next();
    else this.waiting.push(next);
  }

  picture(name: string): Texture | undefined {
    return this.pictures.get(name) ?? (this.pictures.size ? undefined : this.frames[0]);
  }

  private begin(): Promise<boolean> {
    this.hasFailed = false;
    return this.load().then(
      () => {
        this.ready = true;
        for (const next of this.waiting) next();
        this.waiting = [];
        return true;
      },
      () => {
        console.warn(`BaseGrid is Error !  url = ${this.address}`);
        this.clear();
        this.hasFailed = true;
        return false;
      },
    );
  }

  private async load(): Promise<void> {
    if (this.address.endsWith('.atlas')) {
      const file = await this.read<AtlasFile>();
      await this.cut(file.pages, file.scale, Object.values(file.frames));
      Object.keys(file.frames).forEach((name, i) => void this.pictures.set(name, this.frames[i]));
    } else if (this.address.endsWith('.sk')) {
      const file = await this.read<SkeletonFile>();
      await this.cut([file.page], file.scale, file.frames);
      this.clips = file.clips;
    } else {
      const page = Page.acquire(this.address, files.scale(this.address));
      this.pages.push(page);
      this.frames.push(new Texture({ source: await page.source }));
    }
  }

  private async read<T>(): Promise<T> {
    return JSON.parse(new TextDecoder().decode(await files.read(this.address)));
  }

  private async cut(paths: string[], scale: number, frames: AtlasFrame[]): Promise<void> {
    this.pages.push(...paths.map((path) => Page.acquire(resolvePath(this.address, path), scale)));
    const sources = await Promise.all(this.pages.map((page) => page.source));
    if (drawing()) uploadQueue.push(...sources);
    const area = (x: number, y: number, width: number, height: number) =>
      new Rectangle(x / scale, y / scale, width / scale, height / scale);
    for (const [page, x, y, width, height, left, top, fullWidth, fullHeight] of frames) {
      const trimmed = width !== fullWidth || height !== fullHeight;
      this.frames.push(
        new Texture({
          source: sources[page],
          frame: area(x, y, width, height),
          orig: area(0, 0, fullWidth, fullHeight),
          trim: trimmed ? area(left, top, width, height) : undefined,
        }),
      );
    }
  }

  private freeUnused(): void {
    // A sheet still on its way is freed by the next user who leaves.
    if (this.userCount === 0) this.loaded.then(() => this.userCount === 0 && this.free());
  }

  private free(): void {
    if (sheets.get(this.address) === this) sheets.delete(this.address);
    this.clear();
  }

  private clear(): void {
    for (const texture of this.frames.splice(0)) texture.destroy();
    for (const page of this.pages.splice(0)) page.release();
    this.pictures.clear();
    this.ready = false;
  }
}

interface Claim {
  sheet?: Sheet;
}
const claims = new WeakMap<object, Map<string, Claim>>();

/** Pictures by name ("library/button_blue.png"), counted by user: freed when the last one lets go. */
export const textures = {
  /** The picture if it is there. */
  get: (name: string): Texture | undefined => Sheet.find(files.sheetAddress(name))?.picture(name),

  /** Claims a picture for a user (any object). `onReady` runs as soon as the picture is there, but not after `drop`. */
  use(name: string, user: object, onReady?: (texture: Texture) => void): void {
    const userClaims = claims.get(user) ?? new Map<string, Claim>();
    claims.set(user, userClaims);
    const earlier = userClaims.get(name);
    const claim: Claim = {};
    userClaims.set(name, claim);
    const held = () => userClaims.get(name) === claim;
    files.whenReady(() => {
      if (!held()) return;
      const sheet = Sheet.acquire(files.sheetAddress(name));
      claim.sheet = sheet;
      sheet.whenReady(() => {
        const texture = held() ? sheet.picture(name) : undefined;
        if (texture) onReady?.(texture);
      });
    });
    earlier?.sheet?.release();
  },

  drop(name: string, user: object): void {
    const userClaims = claims.get(user);
    userClaims?.get(name)?.sheet?.release();
    userClaims?.delete(name);
  },
};
