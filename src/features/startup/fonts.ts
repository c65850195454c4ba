/*
 * Turns font descriptions into glyph tables and registers them with the engine. The assets from
 * files must have been loaded before parseFont runs, as parsing reads their text.
 */
import { type Asset, assets, bitmapFonts, type Glyph } from '../../engine';
import { AppConfig, readXml } from '../../tables';

const fileOf = (name: string) => `${AppConfig.FONT_URL}${name}.fnt`;

/** The bitmap fonts that are loaded with the tables; this edition lists none. */
export const FontEnum = {
  FONT_ARRAY: [] as string[],
  SALES_FONT: 'salesfont',

  files: (): Asset[] => FontEnum.FONT_ARRAY.map((name) => ({ url: fileOf(name), kind: 'xml' })),

  parseFont(): void {
    for (const name of FontEnum.FONT_ARRAY) FontEnum.parseOneFont(name);
  },

  parseOneFont(name: string, spaceWidth = 10): void {
    const glyphs = new Map<string, Glyph>();
    // The id is a code point, so 65 becomes the key 'A'; the other attributes are turned into
    // numbers.
    for (const { id, ...measures } of readXml(assets.text(fileOf(name)) ?? '', 'char').rows) {
      const glyph = Object.fromEntries(Object.entries(measures).map(([key, value]) => [key, Number(value)]));
      glyphs.set(String.fromCodePoint(Number(id)), glyph as Record<keyof Glyph, number>);
    }
    // Drops the file's own space, leaving its width to spaceWidth.
    glyphs.delete(' ');
    bitmapFonts.set(name, { picture: `${AppConfig.FONT_URL}${name}.png`, glyphs, spaceWidth });
  },
};
