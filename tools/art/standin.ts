// Stand-ins for pictures without a recipe: their name on something of about the right shape, so that nothing is ever blank.
import { at, bar, button, icon, panel, plate, rect, ribbon, text, tint } from '../../content/art/kit';
import { defineAnimation, defineAtlas, definePictures, type Picture, picture, type Recipe } from '../../content/art/recipe';

/** Folders of loose files; any other folder is an atlas. */
const looseFolders = ['bg', 'icon', 'monster', 'buff', 'skill', 'rank', 'photo', 'dice', 'activebanner', 'treasuryicon'];

/**
 * The first match wins, so narrow patterns must stand before wide ones. They are tested against
 * the whole name with its folder: "bg/loading.png" gets 640 × 900, while "bg/x.png" falls through
 * to the star.
 */
const shapes: [pattern: RegExp, width: number, height: number, draw: (width: number, height: number) => string][] = [
  [/(btn|button).*(small|_s\b)|(small|_s\b).*btn/, 136, 44, (w, h) => button(w, h, { tone: 'blue' })],
  [/btn|button/, 180, 70, (w, h) => button(w, h, { tone: 'blue' })],
  [/^bg\/.*banner|banner/, 640, 200, (w, h) => panel(w, h)],
  [/^bg\/.*(bg|loading)/, 640, 900, (w, h) => panel(w, h)],
  [/^bg\//, 120, 120, (w) => icon(w, 'star')],
  [/title|ribbon/, 300, 60, (w, h) => ribbon(w, h)],
  [/progra?e?ss|bar\b|bar_|_bar/, 200, 28, (w, h) => bar(w, h, 1)],
  [/line/, 300, 4, (w, h) => tint('#9db7ff', rect(0, 0, w, h, 2), 0.6)],
  [/(bg|cell|grid|item|mask|kuang)/, 160, 120, (w, h) => plate(w, h, 18)],
];

function standIn(name: string): Picture {
  const label = name.replace(/^.*\//, '').replace(/\.\w+$/, '');
  const [, width, height, draw] = shapes.find(([pattern]) => pattern.test(name)) ?? [
    /./,
    72,
    72,
    (w: number, h: number) => plate(w, h, 16),
  ];
  // Long labels shrink to fit: 12 letters on a width of 72 give 9. Lengths below 4 count as 4, and
  // 20 is the upper limit.
  const size = Math.min(20, (width * 1.5) / Math.max(4, label.length));
  // A shape no higher than 20, such as the line of 4, has no room for a caption.
  const caption = height > 20 ? text(width / 2, height / 2 + size / 3, label, size) : '';
  return picture(width, height, draw(width, height) + caption);
}

/**
 * Three frames make the star pulse. The offset keeps it centred: at 0.6 it starts at 26 and is 48
 * wide, so its middle stays at 50.
 */
const standInFrames = (name: string): Picture[] =>
  [0.6, 1, 0.8].map((scale) =>
    picture(
      100,
      100,
      at(50 - 40 * scale, 50 - 40 * scale, icon(80, 'star'), scale) + text(50, 92, name.replace(/^.*\//, ''), 10),
    ),
  );

/** Recipes for the missing pictures. */
export const standIns = (missing: string[]): Recipe[] =>
  missing.map((name) => {
    // Apart from atlases, names must contain a slash, which missingPictures ensures by putting bg/
    // before bare ones.
    const cut = name.lastIndexOf('/');
    const [folder, key] = [name.slice(0, cut), name.slice(cut + 1)];
    const atlas = name.replace(/\.atlas$/, '');
    // An atlas name without a folder gives an empty atlas, one with a folder an animation.
    if (atlas !== name) return cut < 0 ? defineAtlas(atlas, {}) : defineAnimation(atlas, standInFrames(atlas));
    const define = looseFolders.includes(folder.split('/')[0]) ? definePictures : defineAtlas;
    // Each name gives a recipe of its own, so several can share kind and folder until merged joins
    // them.
    return define(folder, { [key]: standIn(name) });
  });
