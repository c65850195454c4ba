import { Node, type NodeOptions } from './node';
import { picture } from './pictures/picture';

/** A character's place on its font's picture, and its metrics; the names are those of the ".fnt" format. */
export interface Glyph {
  x: number;
  y: number;
  width: number;
  height: number;
  xoffset: number;
  yoffset: number;
  xadvance: number;
}

export interface BitmapFont {
  picture: string;
  glyphs: Map<string, Glyph>;
  /** Also used for characters that the font lacks. */
  spaceWidth: number;
}

export const bitmapFonts = new Map<string, BitmapFont>();

/** A line of text that never changes, in a registered bitmap font. This edition registers none. */
export function bitmapText(parent: Node | null, { font, text, ...options }: NodeOptions & { font: string; text: string }): Node {
  const { picture: src, glyphs, spaceWidth } = bitmapFonts.get(font)!;
  const line = new Node(parent, options);
  let [x, bottom] = [0, 0];
  for (const glyph of [...text].map((char) => glyphs.get(char))) {
    if (glyph) {
      const cut = new Node(line, { x: x + glyph.xoffset, y: glyph.yoffset, width: glyph.width, height: glyph.height });
      cut.clip = true;
      picture(cut, { src, x: -glyph.x, y: -glyph.y });
      bottom = Math.max(bottom, glyph.yoffset + glyph.height);
    }
    x += glyph?.xadvance ?? spaceWidth;
  }
  line.resize(x, bottom);
  return line;
}
