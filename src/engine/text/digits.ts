import { Rectangle, Texture } from 'pixi.js';
import type { Node, NodeOptions } from '../node';
import { baselineOf, drawTexts, lineHeight, outlineWidth, shadowOffset, textureOf } from './drawTexts';
import { widthOf } from './fonts';
import { type Look, styleOf, type TextStyle } from './looks';
import { TextNode } from './textNode';

export interface DigitsOptions extends NodeOptions {
  /** The look in which the glyphs are drawn. */
  look: Look;
  text?: string | number;
  align?: TextStyle['align'];
}

const sheetSize = 512;
const alignments = { left: 0, center: 0.5, right: 1 };

/** The glyphs of one look, each drawn when it is first needed, all on one sheet: a number that changes only swaps quads. */
class Font {
  readonly edge: number;
  /** Glyphs stand a little apart, so that no outline covers its neighbour. */
  readonly gap: number;
  /** How many numbers show its glyphs. */
  userCount = 0;
  private readonly sheet: Texture;
  private readonly pen: CanvasRenderingContext2D;
  private readonly glyphs = new Map<string, Texture>();
  private x = 0;
  private y = 0;

  constructor(
    readonly style: TextStyle,
    readonly sharpness: number,
  ) {
    const { size, strokeWidth } = style;
    this.edge = outlineWidth(strokeWidth) / 2 + shadowOffset(size) + 1;
    this.gap = gapOf(style);
    const canvas = document.createElement('canvas');
    canvas.width = canvas.height = sheetSize;
    this.pen = canvas.getContext('2d')!;
    this.pen.scale(sharpness, sharpness);
    this.sheet = textureOf(canvas, sharpness);
  }

  glyph(text: string): Texture {
    const known = this.glyphs.get(text);
    if (known) return known;
    const { style, edge, sheet, sharpness } = this;
    const whole = (length: number) => Math.ceil(length * sharpness) / sharpness;
    const width = whole(widthOf(text, style.size) + 2 * edge);
    const height = whole(style.size * lineHeight + 2 * edge);
    const room = sheet.width;
    if (this.x + width > room) {
      this.x = 0;
      this.y += height;
    }
    if (this.y + height > room) return Texture.EMPTY;
    const middle = this.y + height / 2;
    drawTexts(this.pen, [{ text, x: this.x + edge, y: middle + style.size * baselineOf(text), size: style.size }], style);
    sheet.source.update();
    const texture = new Texture({ source: sheet.source, frame: new Rectangle(this.x, this.y, width, height) });
    this.glyphs.set(text, texture);
    this.x += width;
    return texture;
  }

  destroy(): void {
    this.sheet.destroy(true);
  }
}

/** About a fourteenth of the size is free between glyphs already, and a slight overlap of outlines does not show. */
const gapOf = ({ size, strokeWidth }: TextStyle) => Math.max(0, outlineWidth(strokeWidth) / 2 - size * 0.07) * 0.6;

const fonts = new Map<Look, Font>();

/** Frees a font that another has replaced, but not while numbers show it: hidden ones are redrawn only when they appear. */
function freeUnused(look: Look, font: Font | undefined): void {
  if (font && !font.userCount && fonts.get(look) !== font) font.destroy();
}

function fontFor(look: Look, sharpness: number): Font {
  const known = fonts.get(look);
  if (known?.sharpness === sharpness) return known;
  const font = new Font(styleOf(look), sharpness);
  fonts.set(look, font);
  freeUnused(look, known);
  return font;
}

/** A number that may change every frame. */
export class Digits extends TextNode {
  /** Swapping quads takes too little time to be put off. */
  readonly canWait = false;
  private readonly look: Look;
  private readonly style: TextStyle;
  private readonly align: TextStyle['align'];
  private content: string;
  private contentWidth = 0;
  /** The font whose glyphs it shows. */
  private font: Font | undefined;

  constructor(parent: Node | null | undefined, options: DigitsOptions) {
    super();
    this.look = options.look;
    this.style = styleOf(options.look);
    this.align = options.align ?? 'left';
    this.content = String(options.text ?? '');
    this.set(options);
    this.changed();
    parent?.add(this, options.under);
  }

  get text(): string {
    return this.content;
  }
  set text(value: string | number) {
    const text = String(value);
    if (text === this.content) return;
    this.content = text;
    this.changed();
  }

  get textWidth(): number {
    return this.contentWidth;
  }

  protected measure(): void {
    const { style } = this;
    const gap = gapOf(style);
    this.contentWidth = -gap;
    for (const char of this.content) this.contentWidth += widthOf(char, style.size) + gap;
    this.fitContent(this.contentWidth, style.size * lineHeight);
  }

  draw(sharpness: number): void {
    const font = fontFor(this.look, sharpness);
    this.use(font);
    // On whole screen pixels, so that a resting number is sharp.
    const snap = (value: number) => Math.round(value * sharpness) / sharpness;
    const chars = [...this.content];
    let x = (this.width - this.contentWidth) * alignments[this.align];
    this.setQuads(chars.length).forEach((quad, i) => {
      quad.show(font.glyph(chars[i]));
      quad.x = snap(x - font.edge);
      quad.y = snap((this.height - quad.texture.height) / 2);
      x += widthOf(chars[i], font.style.size) + font.gap;
    });
    this.repaint();
  }

  override erase(): void {
    super.erase();
    this.use(undefined);
  }

  private use(font: Font | undefined): void {
    const before = this.font;
    if (font === before) return;
    this.font = font;
    if (font) font.userCount++;
    if (before) before.userCount--;
    freeUnused(this.look, before);
  }
}

export const digits = (parent: Node | null | undefined, options: DigitsOptions): Digits => new Digits(parent, options);
