/*
 * Turns text with a few tags into styled runs and makes its links tappable. The parser keeps a
 * stack of open tags, each with its complete inherited style, and gives every stretch of text the
 * style on top. Label runs this parser when it measures; a link stays on its run through line
 * breaking, so the placed pieces show which link lies under a point.
 */
import type { Node, Point } from '../node';
import type { Touch } from '../touch';
import { Label, type TextOptions } from './label';
import type { Run } from './lines';

const entities: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'", nbsp: '\u00a0' };
/**
 * Unknown names stay as written. Six digits at most keep the number within what fromCodePoint
 * accepts without throwing.
 */
const decodeEntities = (text: string) =>
  text.replace(/&(?:#(\d{1,6})|(\w+));/g, (whole, code, name) =>
    code ? String.fromCodePoint(Number(code)) : Object.hasOwn(entities, name) ? entities[name] : whole,
  );

const colour = /^(#[\da-f]{3,8}|[a-z]+)$/i;
const linkColour = '#7fd4ff';

/** What an attribute, or an entry of "style", may set. Everything else is ignored. */
const settings: Record<string, (value: string) => Partial<Run>> = {
  // A value that fails the test sets nothing, so the inherited colour remains.
  color: (value) => (colour.test(value) ? { color: value } : {}),
  // Units are ignored: "30px" gives 30.
  size: (value) => (Number.parseFloat(value) > 0 ? { size: Number.parseFloat(value) } : {}),
  bold: (value) => ({ bold: value === 'true' }),
  'font-weight': (value) => ({ bold: value === 'bold' }),
  href: (value) => ({ link: value.replace(/^event:/, '') }),
};
settings.fontsize = settings['font-size'] = settings.size;

function readAttributes(text: string): Partial<Run> {
  const found: Partial<Run> = {};
  const apply = (written: string, value: string) => {
    const name = written.trim().toLowerCase();
    if (Object.hasOwn(settings, name)) Object.assign(found, settings[name](value.trim()));
  };
  for (const [, name, , quoted, bare] of text.matchAll(/([\w-]+)\s*=\s*(?:(["'])(.*?)\2|([^\s"'>]+))/g)) {
    const value = decodeEntities(quoted ?? bare);
    // Style entries are cut at their first colon, so a value may contain more: "href: event:shop"
    // gives the link "shop".
    if (name.toLowerCase() !== 'style') apply(name, value);
    else for (const entry of value.split(';')) apply(entry.split(':')[0], entry.slice(entry.indexOf(':') + 1));
  }
  return found;
}

const tag = /<br\s*\/?>|<(\/?)(span|font|b|a)((?:\s+[\w-]+\s*=\s*(?:"[^"]*"|'[^']*'|[^\s"'>]+))*)\s*>/gi;

/** Reads text with colours, sizes, bold, links and line breaks. Everything else stays plain text. */
export function parseMarkup(text: string): Run[] {
  const runs: Run[] = [];
  const open: { name: string; style: Partial<Run> }[] = [];
  let at = 0;
  const put = (part: string) => part && runs.push({ ...open.at(-1)?.style, text: part });
  for (const found of text.matchAll(tag)) {
    // Decoded only after the tags are found, so an escaped angle bracket never starts a tag.
    put(decodeEntities(text.slice(at, found.index)));
    at = found.index + found[0].length;
    const [, end, written, attributes] = found;
    const name = written?.toLowerCase();
    // A line break has no captured name; its newline run makes breakLines start a line.
    if (!name) put('\n');
    else if (end) {
      // Closes the innermost open tag of that name and all opened inside it. An end without a
      // start is ignored.
      const from = open.map((one) => one.name).lastIndexOf(name);
      if (from >= 0) open.length = from;
    } else {
      // A copy, so the enclosing style stays intact. Attributes come last: a link's own colour
      // wins over the default.
      const style: Partial<Run> = { ...open.at(-1)?.style };
      if (name === 'b') style.bold = true;
      if (name === 'a') style.color = linkColour;
      open.push({ name, style: Object.assign(style, readAttributes(attributes)) });
    }
  }
  put(decodeEntities(text.slice(at)));
  return runs;
}

/** Text with markup. A tap on a link emits 'link' with its address. */
export class Markup extends Label {
  constructor(parent?: Node | null, options?: TextOptions) {
    super(parent, options, parseMarkup);
    this.on('tap', (touch: Touch) => this.emit('link', this.linkAt(touch.local(this))));
  }

  /** Only links take touches. */
  override covers(point: Point): boolean {
    return this.linkAt(point) !== undefined;
  }

  /**
   * Reaches 0.7 of the size above and below the middle: 14 at size 20, where half a line is 12.5.
   * Where two lines overlap, the upper one wins.
   */
  private linkAt({ x, y }: Point): string | undefined {
    return this.pieces().find((piece) => {
      return piece.link !== undefined && x >= piece.x && x < piece.x + piece.width && Math.abs(y - piece.y) < piece.size * 0.7;
    })?.link;
  }
}

export const markup = (parent?: Node | null, options?: TextOptions): Markup => new Markup(parent, options);
