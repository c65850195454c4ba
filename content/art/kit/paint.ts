// SVG building blocks for every picture of the game.
// Each part returns markup that starts at its top-left corner; at() places it and svg() closes the picture.

export const INK = '#2b2f5e';
/**
 * Softer than INK; the default outline of text().
 */
export const TEXT_OUTLINE = '#414f6b';

// Every colour comes from a ramp: glow, light, base, deep.
export const ramps = {
  red: ['#ffd5c8', '#ff8f78', '#f04a58', '#a3234f'],
  orange: ['#ffe6b0', '#ffb54d', '#f8802a', '#b4441f'],
  yellow: ['#fffbd0', '#ffe566', '#ffc021', '#cc7a10'],
  lime: ['#f4ffc0', '#cbf062', '#8fd034', '#4b8d27'],
  green: ['#d2ffd6', '#84e58f', '#37bd6b', '#1a7c58'],
  teal: ['#ccfff2', '#68e8d4', '#20bab2', '#137a84'],
  sky: ['#dcf9ff', '#8be0ff', '#38b2f5', '#1b70c0'],
  blue: ['#d6e4ff', '#8ab1ff', '#4c7af2', '#2c47b2'],
  violet: ['#efe0ff', '#bf9dff', '#895cee', '#5231b0'],
  pink: ['#ffe0f2', '#ffa3d4', '#f05caa', '#aa2e82'],
  wood: ['#ffe6c4', '#e6b074', '#bf7943', '#784531'],
  stone: ['#edf2fb', '#bfcbe2', '#8696bb', '#4f5c87'],
  cream: ['#ffffff', '#fff8e6', '#f5e2bb', '#c9a26c'],
  night: ['#c9c4ff', '#7d78c8', '#4b4690', '#2a2660'],
  grass: ['#a4dc62', '#5fbb5e', '#3a9560', '#1f6656'],
  sand: ['#fce7b6', '#eccb8e', '#cf9a5c', '#84553c'],
  slate: ['#9db4f5', '#5d78cf', '#40549f', '#2d3a78'],
  heather: ['#b79bee', '#8b6fd0', '#6650ab', '#40307c'],
  rose: ['#fbdcd2', '#ecb9b4', '#c98292', '#7d4672'],
  plum: ['#f0b0dc', '#a867b8', '#714391', '#432a63'],
  frost: ['#ffffff', '#dcebfa', '#a9c6e6', '#6484b4'],
  ice: ['#e8f6ff', '#b4d8f2', '#7ea9d3', '#4a6ea3'],
  iris: ['#c8c6f2', '#9a97d8', '#716cb4', '#474386'],
  dune: ['#ffe3a0', '#f0bd68', '#d1934a', '#8f5a38'],
  clay: ['#f2a878', '#d97b52', '#ad5541', '#71352f'],
  sugar: ['#ffd9ee', '#f7a8d0', '#d877ae', '#94487f'],
  mint: ['#c9f7e4', '#8fe0c4', '#5fb8a2', '#35796f'],
  moss: ['#5f7ec2', '#41589e', '#303f7d', '#1f2858'],
  royal: ['#d9b8ff', '#a27ae0', '#7450b4', '#432b7c'],
  marble: ['#f6ecd6', '#e4d2ac', '#cfb074', '#98713f'],
  coal: ['#a3608c', '#753f74', '#54305d', '#342042'],
} satisfies Record<string, [string, string, string, string]>;
/**
 * Any key of the table is a valid ramp, and satisfies checks that each has four colours.
 */
export type Ramp = keyof typeof ramps;

// A paint's id contains its colours, so svg() can define every paint that it finds in the markup.
const idOf = (colors: string[]) => colors.map((color) => color.slice(1)).join('_');
/**
 * Returns only a reference, such as url(#down_ffffff_dfe8fb); the gradient exists once svg() has
 * found it in the markup. Colours need a leading # and six or eight hex digits. The gradient spans
 * each element's own box, so two ovals under one fill each get the whole run.
 */
export const down = (...colors: string[]) => `url(#down_${idOf(colors)})`;
export const across = (...colors: string[]) => `url(#across_${idOf(colors)})`;
export const radial = (...colors: string[]) => `url(#radial_${idOf(colors)})`;
/**
 * Uses only the middle two colours, light above base, leaving glow and deep for highlights and
 * shade.
 */
export const metal = (ramp: Ramp) => down(ramps[ramp][1], ramps[ramp][2]);
export const gold = metal('yellow');
export const white = down('#ffffff', '#dfe8fb');

/**
 * Values are the pieces of the id after its kind, still as strings.
 */
type Definition = (id: string, values: string[]) => string;
const gradient =
  (tag: string, direction: string): Definition =>
  (id, colors) => {
    // Stops are spread evenly: three colours lie at 0, 0.5 and 1. A single colour would divide 0
    // by 0, so give at least two.
    const stops = colors.map((color, i) => {
      // Digits seven and eight are the alpha: 66 gives 0.4, and a colour without them counts as
      // ff, fully opaque.
      const opacity = parseInt(color.slice(6) || 'ff', 16) / 255;
      return `<stop offset="${i / (colors.length - 1)}" stop-color="#${color.slice(0, 6)}" stop-opacity="${opacity}"/>`;
    });
    return `<${tag} id="${id}" ${direction}>${stops.join('')}</${tag}>`;
  };

// Light falls from the upper left: a lit rim on top, a soft shade of the same hue below.
const volume: Definition = (id, [radius]) => {
  const r = Number(radius);
  // Shade is what remains of the shape after a blurred copy, moved up and left, is cut out of it,
  // so it gathers at the lower right. The rim comes from a sharp copy moved down. For a radius of
  // 3 the copies move by -5.1 and 2.1 vertically.
  return `<filter id="${id}" x="-10%" y="-10%" width="120%" height="120%" color-interpolation-filters="sRGB">
  <feGaussianBlur in="SourceAlpha" stdDeviation="${r}"/><feOffset dx="${-r / 2}" dy="${-r * 1.7}" result="lit"/>
  <feComposite in="SourceAlpha" in2="lit" operator="out" result="low"/>
  <feColorMatrix in="SourceGraphic" values=".8 0 0 0 0 0 .6 0 0 0 0 0 .78 0 0 0 0 0 1 0"/><feComposite in2="low" operator="in" result="shade"/>
  <feOffset in="SourceAlpha" dx="${r / 4}" dy="${r * 0.7}" result="inner"/><feComposite in="SourceAlpha" in2="inner" operator="out" result="edge"/>
  <feColorMatrix in="SourceGraphic" values=".4 0 0 0 .6 0 .4 0 0 .6 0 0 .4 0 .6 0 0 0 1 0"/><feComposite in2="edge" operator="in" result="rim"/>
  <feMerge><feMergeNode in="SourceGraphic"/><feMergeNode in="shade"/><feMergeNode in="rim"/></feMerge></filter>`;
};

/**
 * A key must also be in the pattern that svg() searches for, and may not contain an underscore,
 * since ids are split there.
 */
const definitions: Record<string, Definition> = {
  down: gradient('linearGradient', 'x2="0" y2="1"'),
  across: gradient('linearGradient', ''),
  radial: gradient('radialGradient', ''),
  // The wide region leaves room for the blur to spread; the default one would cut it off sooner.
  blur: (id, [r]) =>
    `<filter id="${id}" x="-60%" y="-60%" width="220%" height="220%"><feGaussianBlur stdDeviation="${r}"/></filter>`,
  volume,
};

// Crests, horns and wings reach out of their box: the margin keeps them in the picture and the pivot in its middle.
// Keep every object at least partly inside: the rasteriser aborts on a filter or clip that lies wholly outside.
export function svg(width: number, height: number, body: string, margin = 0) {
  // A set, so that a paint used many times is defined once. Ids of clip() are left out because
  // their definition travels in the markup itself.
  const ids = new Set([...body.matchAll(/url\(#((?:down|across|radial|blur|volume)_[\w.]+)\)/g)].map((match) => match[1]));
  const defs = [...ids].map((id) => {
    // blur_3 becomes the kind blur with the value 3, and a gradient gets one value for each
    // colour.
    const [kind, ...values] = id.split('_');
    return definitions[kind](id, values);
  });
  // The margin is added on both sides while the view starts at minus the margin, so 0,0 of the
  // body stays where it was.
  const [w, h] = [width + 2 * margin, height + 2 * margin];
  const frame = `width="${w}" height="${h}" viewBox="${-margin} ${-margin} ${w} ${h}"`;
  return `<svg xmlns="http://www.w3.org/2000/svg" ${frame}><defs>${defs.join('')}</defs>${body}</svg>`;
}

// Drawing. A shape is path data or markup without colours.
export const path = (d: string) => `<path d="${d}"/>`;
/**
 * A capital M at the start marks path data. Path data joined to an element would be taken for one
 * long path, so wrap it with path() before joining; mirror() and turn() already return elements.
 */
export const markup = (shape: string) => (shape.startsWith('M') ? path(shape) : shape);
/**
 * The body is scaled around its own 0,0 and then moved, so x and y are not scaled. It takes
 * finished markup, not path data.
 */
export const at = (x: number, y: number, body: string, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${body}</g>`;
/**
 * Turns around 0,0, so draw the shape relative to that point.
 */
export const turn = (degrees: number, shape: string) => `<g transform="rotate(${degrees})">${markup(shape)}</g>`;
/**
 * Flips across x = 0 and keeps the original, so one half of a symmetric shape is enough.
 */
export const mirror = (shape: string) => `${markup(shape)}<g transform="scale(-1 1)">${markup(shape)}</g>`;
export const radiate = (count: number, shape: string) =>
  Array.from({ length: count }, (_, i) => turn((i * 360) / count, shape)).join('');
export const rect = (x: number, y: number, w: number, h: number, r = 0) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}"/>`;
export const oval = (x: number, y: number, rx: number, ry = rx) => `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}"/>`;
/**
 * The opacity applies to each element in the shape, so overlapping ones show through each other
 * when it is below 1.
 */
export const tint = (fill: string, shape: string, opacity = 1) =>
  `<g fill="${fill}" fill-opacity="${opacity}">${markup(shape)}</g>`;
export const soft = (radius: number, body: string) => `<g filter="url(#blur_${radius})">${body}</g>`;
/**
 * Dashes get flat ends because round ones grow by half the width: at width 53 they would close a
 * gap of 6.
 */
export const line = (d: string, color: string, width: number, opacity = 1, dash = 'none') =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-dasharray="${dash}" stroke-opacity="${opacity}"
    stroke-linejoin="round" stroke-linecap="${dash === 'none' ? 'round' : 'butt'}"/>`;

/**
 * Outer and inner corners alternate, starting straight up at -90 degrees. Five points make ten
 * corners, 36 degrees apart.
 */
export const star = (points: number, outer: number, inner: number) => {
  const corners = Array.from({ length: 2 * points }, (_, i) => {
    const angle = (i * Math.PI) / points - Math.PI / 2;
    const r = i % 2 ? inner : outer;
    return `${(r * Math.cos(angle)).toFixed(1)} ${(r * Math.sin(angle)).toFixed(1)}`;
  });
  return `M${corners.join('L')}Z`;
};

export const clip = (shape: string, body: string) => {
  // The id is a hash of the shape, so the same shape repeats the same definition and its repeats
  // do no harm. The shift by 0 keeps the sum within 32 unsigned bits.
  const id = `clip_${[...shape].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) >>> 0, 7)}`;
  return `<clipPath id="${id}">${markup(shape)}</clipPath><g clip-path="url(#${id})">${body}</g>`;
};

// The one way to draw an object: ink outside, volume inside.
export const solid = (shape: string, fill: string, outline = 3, depth = 3) =>
  `<g fill="${INK}" stroke="${INK}" stroke-width="${outline * 2}" stroke-linejoin="round">${markup(shape)}</g>
   <g fill="${fill}" filter="url(#volume_${depth})">${markup(shape)}</g>`;

// Art on a 100 x 100 grid around 0,0. The outline it is given keeps small pictures relatively bolder.
export const onGrid = (size: number, draw: (outline: number) => string) =>
  at(size / 2, size / 2, draw((1.6 + size / 60) * (100 / size)), size / 100);

export interface TextStyle {
  color?: string;
  outline?: string;
  width?: number;
  anchor?: 'start' | 'middle' | 'end';
}
/**
 * Draws the text twice: a copy in the outline colour 7% of the size lower as a thick lower edge,
 * then the real one on top.
 */
export const text = (x: number, y: number, value: string | number, size: number, options: TextStyle = {}) => {
  const { color = '#ffffff', outline = TEXT_OUTLINE, width = Math.max(3, size / 7), anchor = 'middle' } = options;
  // Only & and < would break the markup; they become &#38; and &#60;.
  const escaped = String(value).replace(/[&<]/g, (sign) => `&#${sign.charCodeAt(0)};`);
  const layer = (dy: number, fill: string) =>
    `<text x="${x}" y="${y + dy}" fill="${fill}" paint-order="stroke">${escaped}</text>`;
  // A stroke is centred on the letter's edge, so a width of 10 makes a stroke of 16, of which 8
  // lie outside. Painting the stroke first keeps the fill at full weight.
  return `<g font-family="'Baloo 2','Noto Sans SC'" font-weight="800" font-size="${size}" text-anchor="${anchor}"
    stroke="${outline}" stroke-width="${width * 1.6}" stroke-linejoin="round">${layer(size * 0.07, outline)}${layer(0, color)}</g>`;
};

// Pips take places on a 3 x 3 grid, in the order in which they fire. Level 7 lights the emblem instead.
const pipPlaces = [[], [4], [2, 6], [2, 6, 4], [2, 6, 0, 8], [2, 6, 0, 8, 4], [2, 6, 0, 8, 3, 5], []];
/**
 * Places count from 0 at the top left, row by row. Place 2 lands at stepX, -stepY and place 6 at
 * -stepX, stepY. The count must be a whole number from 0 to 7.
 */
export const pipGrid = (count: number, stepX: number, stepY: number, draw: string) =>
  pipPlaces[count].map((place) => at(stepX * ((place % 3) - 1), stepY * (Math.floor(place / 3) - 1), draw)).join('');

/**
 * Centred on 0,0 for pipGrid(). The halo fades to zero alpha, so it blends into whatever wall is
 * behind it.
 */
export const pip = (ramp: Ramp) =>
  tint(radial(`${ramps[ramp][1]}aa`, `${ramps[ramp][1]}00`), oval(0, 0, 14)) +
  tint(INK, oval(0, 0, 8.8)) +
  tint(radial('#ffffff', ...ramps[ramp].slice(0, 2)), oval(0, 0, 6.8)) +
  tint('#ffffff', oval(-2, -2.6, 2.4, 1.7));
