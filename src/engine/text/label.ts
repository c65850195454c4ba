/*
 * Lays text out in lines inside a node and draws it as textured quads. Style setters go through
 * restyle, which merges the value into the overrides, derives the full style from look and
 * overrides, and reports the change. From then on data flows one way: measure breaks the parsed
 * runs into rows, pieces places the rows in the node, and draw groups the pieces into sheets. Each
 * sheet borrows a texture counted by key in textTextures, so each key taken must be dropped once.
 */
import type { Node, NodeOptions } from '../node';
import type { Quad } from '../pictures/quads';
import { baselineOf, drawTexts, lineHeight, outlineWidth, paintTexture, shadowOffset, textTextures } from './drawTexts';
import { fontsVersion } from './fonts';
import { breakLines, type Line, type Piece, type Run } from './lines';
import { type Look, styleOf, type TextStyle } from './looks';
import { TextNode } from './textNode';

export interface TextOptions extends NodeOptions, Partial<TextStyle> {
  text?: string | number;
  look?: Look;
}

/**
 * The shrink loop multiplies by 0.96 while above this, so the smallest size tried is about 0.407
 * of the given one.
 */
const smallestScale = 0.4;
const readableScale = 0.7;
/** Longer texts are cut into several textures: GPUs limit their size. */
const sheetHeight = 1000;

interface PlacedPiece extends Piece {
  /** The middle of its line. */
  y: number;
  /**
   * Shared by all pieces of a line, whatever their sizes.
   */
  baseline: number;
}

/**
 * Starts at minus one leading because leading stands only between lines: two lines of size 20 with
 * leading 4 give -4 + 29 + 29 = 54.
 */
const heightOf = (lines: Line[], leading: number) =>
  lines.reduce((sum, line) => sum + line.size * lineHeight + leading, -leading);

export class Label extends TextNode {
  readonly canWait = true;
  private content: string;
  private lookName: Look | undefined;
  /**
   * Entries may be undefined, which styleOf skips in favour of the look.
   */
  private overrides: Partial<TextStyle>;
  private style: TextStyle;
  /**
   * The sizes in these lines already include textScale.
   */
  private rows: Line[] = [];
  /**
   * Kept apart from the rows because the outline width has to shrink by it as well.
   */
  private textScale = 1;
  /** The keys of the textures that it uses. */
  private keys: string[] = [];

  constructor(
    parent?: Node | null,
    options: TextOptions = {},
    private readonly parse: (text: string) => Run[] = (text) => [{ text }],
  ) {
    // Fields and the parser are assigned only after super() returns, so the base constructor must
    // not reach measure. The parent receives the node last, with its content and style set.
    super();
    const { text = '', look, size, color, stroke, strokeWidth, bold, leading, align, valign, wrap, overflow } = options;
    this.content = String(text);
    this.lookName = look;
    this.overrides = { size, color, stroke, strokeWidth, bold, leading, align, valign, wrap, overflow };
    this.style = styleOf(look, this.overrides);
    this.set(options);
    this.changed();
    parent?.add(this, options.under);
  }

  get text(): string {
    return this.content;
  }
  set text(value: string | number) {
    // Null and undefined become empty text, and the number 5 equals the text "5", so setting it
    // again causes no new layout.
    const text = String(value ?? '');
    if (text === this.content) return;
    this.content = text;
    this.changed();
  }

  get look(): Look | undefined {
    return this.lookName;
  }
  set look(value: Look | undefined) {
    this.lookName = value;
    // An empty change keeps the overrides: a colour set by hand survives a new look.
    this.restyle({});
  }

  /** Changes several values of the style at once; undefined resets a value to that of the look. */
  restyle(change: Partial<TextStyle>): void {
    // An undefined value replaces the earlier override. With the look "title" and size 30 set by
    // hand, restyling size to undefined brings back 40.
    this.overrides = { ...this.overrides, ...change };
    this.style = styleOf(this.lookName, this.overrides);
    this.changed();
  }

  get size(): number {
    return this.style.size;
  }
  set size(size: number) {
    this.restyle({ size });
  }
  get color(): string {
    return this.style.color;
  }
  set color(color: string) {
    this.restyle({ color });
  }
  get stroke(): string {
    return this.style.stroke;
  }
  set stroke(stroke: string) {
    this.restyle({ stroke });
  }
  get strokeWidth(): number {
    return this.style.strokeWidth;
  }
  set strokeWidth(strokeWidth: number) {
    this.restyle({ strokeWidth });
  }
  get bold(): boolean {
    return this.style.bold;
  }
  set bold(bold: boolean) {
    this.restyle({ bold });
  }
  get leading(): number {
    return this.style.leading;
  }
  set leading(leading: number) {
    this.restyle({ leading });
  }
  get align(): TextStyle['align'] {
    return this.style.align;
  }
  set align(align: TextStyle['align']) {
    this.restyle({ align });
  }
  get valign(): TextStyle['valign'] {
    return this.style.valign;
  }
  set valign(valign: TextStyle['valign']) {
    this.restyle({ valign });
  }
  get wrap(): boolean {
    return this.style.wrap;
  }
  set wrap(wrap: boolean) {
    this.restyle({ wrap });
  }
  get overflow(): TextStyle['overflow'] {
    return this.style.overflow;
  }
  set overflow(overflow: TextStyle['overflow']) {
    this.restyle({ overflow });
  }

  /** The number of lines. */
  get lineCount(): number {
    return this.rows.length;
  }
  /**
   * Needs rows: before the first measure the maximum of nothing is -Infinity. Empty text still
   * yields one line, of width 0.
   */
  get textWidth(): number {
    return Math.max(...this.rows.map((row) => row.width));
  }
  get textHeight(): number {
    return heightOf(this.rows, this.style.leading);
  }

  protected measure(): void {
    const { size, wrap, overflow } = this.style;
    const runs = this.parse(this.content);
    this.rows = breakLines(runs, size, wrap && this.hasWidth ? this.width : undefined);
    this.textScale = 1;
    // The second attempt, with wrapping, starts again from full size, and its rows and scale
    // replace those of the first.
    if (overflow === 'shrink' && this.hasWidth) {
      this.shrink(runs, wrap);
      // Two lines are easier to read than one tiny one.
      if (!wrap && this.textScale < readableScale && this.hasHeight) this.shrink(runs, true);
    }
    this.fitContent(this.textWidth, this.textHeight);
  }

  private shrink(runs: Run[], wrap: boolean): void {
    const { size, leading } = this.style;
    for (this.textScale = 1; this.textScale > smallestScale; this.textScale *= 0.96) {
      this.rows = breakLines(runs, size, wrap ? this.width : undefined, this.textScale);
      if (wrap ? !this.hasHeight || heightOf(this.rows, leading) <= this.height : this.textWidth <= this.width) return;
    }
  }

  /** Every piece of the text where it stands in this node. */
  pieces(): PlacedPiece[] {
    const { align, valign, leading } = this.style;
    const alignments = { left: 0, top: 0, center: 0.5, middle: 0.5, right: 1, bottom: 1 };
    // Spare room is shared out by fraction and may be negative: a centred row of 240 in a width of
    // 200 starts at -20.
    let top = (this.height - this.textHeight) * alignments[valign];
    return this.rows.flatMap((row) => {
      const left = (this.width - row.width) * alignments[align];
      const y = top + (row.size * lineHeight) / 2;
      top += row.size * lineHeight + leading;
      // Judged by the whole row, so that Latin and Chinese pieces stand on one baseline. A Latin
      // row of size 20 at the top has its middle at 12.5 and its baseline at 18.8.
      const baseline = y + row.size * baselineOf(row.pieces.map((piece) => piece.text).join(''));
      return row.pieces.map((piece) => ({ ...piece, x: left + piece.x, y, baseline }));
    });
  }

  draw(sharpness: number): void {
    const sheets: PlacedPiece[][] = [];
    let end = Number.NEGATIVE_INFINITY;
    for (const piece of this.pieces()) {
      // Blank pieces leave no ink. Skipping them here also means that no sheet is ever empty,
      // which drawSheet relies on.
      if (!piece.text.trim()) continue;
      // Pieces of one row share y, so a row is never split between sheets.
      if (piece.y > end) {
        sheets.push([]);
        end = piece.y + sheetHeight;
      }
      sheets.at(-1)!.push(piece);
    }
    // The old keys are dropped only after the new ones are taken; otherwise an unchanged texture
    // could fall to zero users, be destroyed and be painted again.
    const before = this.keys;
    this.keys = this.setQuads(sheets.length).map((quad, i) => this.drawSheet(quad, sheets[i], sharpness * this.zoom));
    for (const key of before) textTextures.drop(key);
    this.repaint();
  }

  private drawSheet(quad: Quad, pieces: PlacedPiece[], sharpness: number): string {
    const { color, stroke, bold, overflow } = this.style;
    const strokeWidth = this.style.strokeWidth * this.textScale;
    const size = Math.max(...pieces.map((piece) => piece.size));
    // Room for half the outline, the shadow and one spare pixel: stroke width 4 at size 25 gives
    // 3.2 + 1.75 + 1 = 5.95.
    const edge = outlineWidth(strokeWidth) / 2 + shadowOffset(size) + 1;
    const half = (size * lineHeight) / 2 + edge;
    let left = Math.min(...pieces.map((piece) => piece.x)) - edge;
    let right = Math.max(...pieces.map((piece) => piece.x + piece.width)) + edge;
    let top = pieces[0].y - half;
    let bottom = pieces.at(-1)!.y + half;
    // Clipping cuts the texture itself to the node, so nothing outside is painted.
    if (overflow === 'clip') {
      left = Math.max(left, 0);
      top = Math.max(top, 0);
      right = Math.min(right, this.width);
      bottom = Math.min(bottom, this.height);
    }
    // Positions count from the corner of the sheet, so equal texts at different places in their
    // nodes can get the same key.
    const texts = pieces.map(({ text, x, baseline, size, color, bold }) => {
      return { text, x: x - left, y: baseline - top, size, color, bold };
    });
    const ink = { color, stroke, strokeWidth, bold };
    const area = [right - left, bottom - top, sharpness] as const;
    // The key must hold everything that affects the pixels. fontsVersion keeps textures painted
    // before a font arrived from being reused.
    const key = JSON.stringify([texts, ink, area, fontsVersion]);
    quad.show(textTextures.use(key, () => paintTexture(...area, (pen) => drawTexts(pen, texts, ink))));
    quad.x = left;
    quad.y = top;
    quad.roundPixels = 1;
    return key;
  }

  override erase(): void {
    super.erase();
    // Emptying the list as it is read keeps a second erase from dropping keys that other labels
    // still use.
    for (const key of this.keys.splice(0)) textTextures.drop(key);
  }
}

export const label = (parent?: Node | null, options?: TextOptions): Label => new Label(parent, options);
