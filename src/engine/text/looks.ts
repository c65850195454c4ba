/** How a text is written and set. Lengths in stage pixels. */
export interface TextStyle {
  size: number;
  color: string;
  stroke: string;
  strokeWidth: number;
  /** Thickens the letters a little. */
  bold: boolean;
  /** Room added between lines. */
  leading: number;
  align: 'left' | 'center' | 'right';
  valign: 'top' | 'middle' | 'bottom';
  /** Breaks lines at the given width. */
  wrap: boolean;
  /** What becomes of text that is too large for the given size. */
  overflow: 'visible' | 'clip' | 'shrink';
}

const plain: TextStyle = {
  size: 22,
  color: '#ffffff',
  stroke: '#414f6b',
  strokeWidth: 0,
  bold: false,
  leading: 0,
  align: 'left',
  valign: 'top',
  wrap: false,
  overflow: 'visible',
};

const onButton = (stroke: string) => ({ size: 31, stroke, strokeWidth: 4 });
const onSmallButton = (stroke: string) => ({ size: 25, stroke, strokeWidth: 4 });
const onPaper = { color: '#37444c' };

/** The styles of the whole client, by what the text is for. */
export const looks = {
  plain: {},
  caption: { size: 20, strokeWidth: 3 },
  small: { size: 18, strokeWidth: 3 },
  amount: { size: 22, strokeWidth: 4 },
  value: { size: 25, strokeWidth: 4 },
  tab: { size: 25, strokeWidth: 3 },
  heading: { size: 31, strokeWidth: 4 },
  title: { size: 40, strokeWidth: 4 },
  good: { size: 22, color: '#a7ffce', strokeWidth: 4 },
  emphasis: { size: 22, color: '#fff17c', strokeWidth: 4 },
  danger: { size: 22, color: '#ff8f78', strokeWidth: 4 },
  paper: { ...onPaper, size: 22 },
  paperSmall: { ...onPaper, size: 18 },
  paperTitle: { ...onPaper, size: 28, bold: true },
  hint: { size: 22, color: '#8696bb' },

  yellow: onButton('#935f05'),
  blue: onButton('#1778af'),
  green: onButton('#29837c'),
  red: onButton('#b7425d'),
  'yellow-small': onSmallButton('#935f05'),
  'blue-small': onSmallButton('#1778af'),
  'green-small': onSmallButton('#29837c'),
  'red-small': onSmallButton('#b7425d'),

  health: { size: 20, strokeWidth: 3 },
  bossHealth: { size: 25, strokeWidth: 4 },
  // Dozens of these numbers rise from one monster: none of them may be mistaken for its health.
  damage: { size: 18, color: '#ffcf9a', stroke: '#9a3b1f', strokeWidth: 2 },
  poison: { size: 18, color: '#d669ff', strokeWidth: 3 },
  heal: { size: 29, color: '#a7ffce', strokeWidth: 3 },
  critical: { size: 29, color: '#fff17c', stroke: '#a3482f', strokeWidth: 4 },
} satisfies Record<string, Partial<TextStyle>>;

export type Look = keyof typeof looks;

/** The style of a look; `overrides` win over it. */
export function styleOf(name: Look | undefined, overrides: Partial<TextStyle> = {}): TextStyle {
  const given = Object.fromEntries(Object.entries(overrides).filter(([, value]) => value !== undefined));
  return { ...plain, ...(name && looks[name]), ...given };
}
