// File formats shared by the art build and the engine.

/** The file name of a picture or atlas, without "advert": ad blockers block any address that contains it. */
export const fileNameOf = (name: string): string => name.replace(/advert(ise)?/g, 'free');

/** Where a frame lies on its page, in page pixels, and where the trimmed frame lies in its untrimmed picture. */
export type AtlasFrame = [
  page: number,
  x: number,
  y: number,
  width: number,
  height: number,
  left: number,
  top: number,
  fullWidth: number,
  fullHeight: number,
];

/** "<name>.atlas": pictures by name ("library/button_blue.png"). In an animation the written order is the playing order. */
export interface AtlasFile {
  /** Picture files beside the atlas. */
  pages: string[];
  /** Page pixels per design pixel. */
  scale: number;
  frames: Record<string, AtlasFrame>;
}

/** Time and value in turn: [0, 0, 400, 5, 800, 0]; milliseconds, smooth (sine) in between. */
export type SkeletonTrack = number[];

export interface SkeletonPart {
  /** Index into the file's frames. */
  frame: number;
  /** The part's pivot, seen from the skeleton's origin, in design pixels. */
  x: number;
  y: number;
  /** The pivot, seen from the picture's middle, in design pixels. */
  pivotX?: number;
  pivotY?: number;
  /** x and y are added to the part's place; rotation is in degrees; scales and alpha multiply. */
  tracks?: Partial<Record<'x' | 'y' | 'rotation' | 'scaleX' | 'scaleY' | 'alpha', SkeletonTrack>>;
}

export interface SkeletonClip {
  name: string;
  /** Milliseconds of one round. */
  duration: number;
  /** Back to front. */
  parts: SkeletonPart[];
}

/** "<name>.sk": a skeleton's frames on one page of its own and its clips. */
export interface SkeletonFile {
  page: string;
  scale: number;
  frames: AtlasFrame[];
  clips: SkeletonClip[];
}
