// Contact sheets: all pictures of a recipe side by side with their names, to look at while drawing.
import { mkdirSync, writeFileSync } from 'node:fs';
import { Resvg } from '@resvg/resvg-js';
import { down, rect, svg, text, tint } from '../../content/art/kit';
import type { Picture } from '../../content/art/recipe';

/**
 * Lays the pictures out from left to right in rows, keeping x, y and the height of the current row
 * between them, and returns the path of the PNG.
 */
export function writeSheet(
  name: string,
  pictures: [name: string, picture: Picture][],
  markup: (picture: Picture) => string,
  fontFiles: string[],
) {
  const width = 1400;
  let [x, y, rowHeight] = [12, 12, 0];
  const placed = pictures.map(([title, picture]) => {
    const { width: w, height: h, margin } = picture;
    // Pictures are shrunk to 680 wide, margins included, but never enlarged: 1360 gives a scale of
    // 0.5.
    const scale = Math.min(1, 680 / (w + 2 * margin));
    const [spanX, spanY] = [(w + 2 * margin) * scale, (h + 2 * margin) * scale];
    // A long title may need more room than its picture: 20 characters take 128, plus 14 of space.
    const room = Math.max(spanX, title.length * 6.4) + 14;
    // The right side is evaluated first, so y moves down by the height of the finished row before
    // that is reset.
    if (x + room > width) [x, y, rowHeight] = [12, y + rowHeight, 0];
    const caption = text(x, y + spanY + 14, title, 11, { anchor: 'start', outline: 'none' });
    // Clipped like the final picture, so that one sees what sticks out and is cut off.
    const [fullWidth, fullHeight] = [w + 2 * margin, h + 2 * margin];
    const frame = `x="${x}" y="${y}" width="${spanX}" height="${spanY}" viewBox="${-margin} ${-margin} ${fullWidth} ${fullHeight}"`;
    const drawn = `<svg ${frame}>${markup(picture)}</svg>${caption}`;
    x += room;
    rowHeight = Math.max(rowHeight, spanY + 28);
    return drawn;
  });
  // Known only now, as the map above has moved y to the last row.
  const height = Math.ceil(y + rowHeight + 8);
  const ground = tint(down('#6f8fdf', '#4f70c4'), rect(0, 0, width, height));
  const font = { fontFiles, loadSystemFonts: false, defaultFontFamily: 'Baloo 2' };
  // Slashes would otherwise ask for folders that are not created.
  const path = `build/sheets/${name.replaceAll('/', '-')}.png`;
  mkdirSync('build/sheets', { recursive: true });
  writeFileSync(path, new Resvg(svg(width, height, ground + placed.join('')), { font }).render().asPng());
  return path;
}
