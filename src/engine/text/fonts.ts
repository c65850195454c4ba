import { files } from '../files';

const families = "'Baloo 2', 'Noto Sans SC', 'Noto Sans CJK SC', 'PingFang SC', 'Microsoft YaHei', sans-serif";

export const fontOf = (size: number): string => `800 ${size}px ${families}`;

/** Widths of the characters from space to ~ in hundredths of the size, for Node, which has no canvas. */
const widths = [
  20, 30, 41, 71, 57, 80, 67, 22, 31, 31, 35, 55, 24, 35, 24, 34, 61, 39, 52, 52, 60, 52, 56, 48, 56, 56, 26, 27, 49, 51, 49, 50,
  107, 63, 62, 57, 67, 55, 53, 66, 67, 31, 41, 62, 51, 80, 68, 70, 58, 71, 61, 55, 56, 66, 63, 86, 60, 57, 56, 30, 36, 32, 49, 51,
  30, 54, 59, 49, 59, 55, 43, 57, 59, 28, 29, 56, 28, 85, 58, 59, 59, 59, 41, 49, 40, 58, 55, 79, 52, 55, 48, 34, 28, 34, 50,
];

const widthByTable = (text: string): number => {
  let sum = 0;
  for (const char of text) {
    const code = char.codePointAt(0)!;
    sum += widths[code - 32] ?? (code < 0x2e80 ? 55 : 100);
  }
  return sum / 100;
};

const measuredSize = 100;
const mostKept = 4000;
const widthCache = new Map<string, number>();
let ruler: CanvasRenderingContext2D | null | undefined;

/** How wide a line of text is. */
export function widthOf(text: string, size: number): number {
  if (ruler === undefined) ruler = typeof document === 'undefined' ? null : document.createElement('canvas').getContext('2d');
  let width = widthCache.get(text);
  if (width === undefined) {
    if (ruler) {
      want(text);
      ruler.font = fontOf(measuredSize);
      width = ruler.measureText(text).width / measuredSize;
    } else {
      width = widthByTable(text);
    }
    if (widthCache.size >= mostKept) widthCache.clear();
    widthCache.set(text, width);
  }
  return width * size;
}

/** Counts how often the fonts have changed: after each change texts must be measured again. */
export let fontsVersion = 0;

interface Face {
  family: string;
  file: string;
  /** The characters that make it load. */
  chars: RegExp;
  isWanted: boolean;
  isRequested: boolean;
}

const face = (family: string, file: string, chars: RegExp): Face => ({
  family,
  file,
  chars,
  isWanted: false,
  isRequested: false,
});
/** The Chinese font is twenty times as large, so it loads only when a text needs it. */
const faces = [face('Baloo 2', 'latin', /./), face('Noto Sans SC', 'chinese', /[\u2190-\uffef]/)];

function want(text: string): void {
  for (const one of faces) one.isWanted ||= one.chars.test(text);
}

const missing = () => faces.filter(({ isWanted, isRequested }) => isWanted && !isRequested);

/** Whether a measured text needs a font that has not been requested yet. */
export const fontsMissing = (): boolean => missing().length > 0;

/** Fetches the fonts that are missing. The system's font stands in for one that fails to load. */
export async function loadFonts(): Promise<void> {
  await Promise.all(
    missing().map(async (one) => {
      one.isRequested = true;
      try {
        const bytes = await files.read(`${files.root}art/font/${one.file}.woff2`);
        document.fonts.add(await new FontFace(one.family, bytes as BufferSource, { weight: '100 900' }).load());
      } catch {
        console.warn(`The font "${one.file}" is missing`);
      }
    }),
  );
  widthCache.clear();
  // Some browsers keep measuring in the font that a canvas found at first.
  ruler = undefined;
  fontsVersion++;
}
