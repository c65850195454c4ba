// The two fonts of the game, cut to the glyphs that its texts use.
import { createHash } from 'node:crypto';
import { copyFileSync, existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import subsetFont from 'subset-font';
import { toTraditional } from '../../content/texts/traditional';

const fonts = {
  latin: 'node_modules/@expo-google-fonts/baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf',
  chinese: 'node_modules/@expo-google-fonts/noto-sans-sc/700Bold/NotoSansSC_700Bold.ttf',
};
const basicGlyphs = `${Array.from({ length: 0x250 - 0x20 }, (_, i) => String.fromCharCode(0x20 + i)).join('')}–—‘’“”…•←↑→↓×÷`;

export const readAll = (folders: string[], endings: RegExp) =>
  folders
    .filter((folder) => existsSync(folder))
    .flatMap((folder) => readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => join(folder, name)))
    .filter((path) => endings.test(path) && !path.includes('generated'))
    .sort()
    .map((path) => readFileSync(path, 'utf8'));

/** Writes the fonts that the page loads, each with its licence, and gives the files that the rasteriser reads. */
export async function buildFonts(): Promise<string[]> {
  const written = readAll(['content', 'src', 'server'], /\.(ts|json|xml|txt|csv|md|yaml)$/).join('');
  const chinese = (written.match(/[\u2e80-\uffef]+/g) ?? []).join('\n');
  // Most traditional texts are in no file: they are converted from the simplified ones.
  const used = [...new Set(chinese + toTraditional(chinese))].sort().join('');
  const output = 'build/res/art/font';
  mkdirSync(output, { recursive: true });
  mkdirSync('build/cache', { recursive: true });
  const build = async ([name, source]: [string, string]) => {
    const glyphs = name === 'chinese' ? basicGlyphs + used : basicGlyphs;
    const hash = createHash('sha1').update(source).update(glyphs).digest('hex').slice(0, 12);
    const ttfFile = `build/cache/${name}-${hash}.ttf`;
    const woff2File = `${output}/${name}.woff2`;
    copyFileSync(join(source, '../../LICENSE_FONT'), `${output}/${name}-licence.txt`);
    if (!existsSync(ttfFile) || !existsSync(woff2File)) {
      const font = readFileSync(source);
      writeFileSync(woff2File, await subsetFont(font, glyphs, { targetFormat: 'woff2' }));
      writeFileSync(ttfFile, await subsetFont(font, glyphs, { targetFormat: 'sfnt', preserveNameIds: [1, 2, 16, 17] }));
    }
    return ttfFile;
  };
  return Promise.all(Object.entries(fonts).map(build));
}
