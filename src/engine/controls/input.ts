import type { Container } from 'pixi.js';
import { Node, type NodeOptions } from '../node';
import { drawing, pointer, stage } from '../stage';
import { lineHeight } from '../text/drawTexts';
import { fontOf } from '../text/fonts';
import { Label } from '../text/label';
import type { Look, TextStyle } from '../text/looks';
import { clock } from '../time';

export interface InputOptions extends NodeOptions {
  text?: string;
  /** Shown while there is no text. */
  prompt?: string;
  /** The greatest number of characters. */
  limit?: number;
  /** Characters that do not match are left out. */
  allow?: RegExp;
  password?: boolean;
  /** More than one makes a field of several lines. */
  lines?: number;
  look?: Look;
  size?: number;
  color?: string;
  align?: TextStyle['align'];
}

type Field = HTMLInputElement | HTMLTextAreaElement;

/**
 * A text field. At rest it is drawn as a label; a tap puts an HTML field in its place, so that phone keyboards and input
 * methods work. Emits 'change' on every change by the player, 'submit' on the return key and 'blur' at the end.
 */
export class Input extends Node {
  limit: number;
  allow: RegExp | undefined;
  private readonly textLabel: Label;
  private readonly password: boolean;
  private readonly multiline: boolean;
  private content = '';
  private hint: string;
  private field: Field | undefined;
  private unfollow: (() => void) | undefined;

  constructor(parent?: Node | null, options: InputOptions = {}) {
    super();
    const { text = '', prompt = '', limit = Number.POSITIVE_INFINITY, allow, password = false, lines = 1 } = options;
    const { look, size, color, align } = options;
    this.hint = prompt;
    this.limit = limit;
    this.allow = allow;
    this.password = password;
    this.multiline = lines > 1;
    const valign = this.multiline ? 'top' : 'middle';
    this.textLabel = new Label(this, { look, size, color, align, valign, wrap: this.multiline, overflow: 'clip' });
    this.on('resize', () => this.textLabel.resize(this.width, this.height));
    this.set(options);
    this.text = text;
    this.touchable = true;
    this.on('tap', this.focus);
    this.on('leave', this.blur);
    parent?.add(this, options.under);
  }

  get prompt(): string {
    return this.hint;
  }
  set prompt(text: string) {
    this.hint = text;
    this.write();
  }

  /** Includes the word that an input method is still composing: a tap on "Send" comes before the composition ends. */
  get text(): string {
    return this.field ? this.accepted(this.field.value) : this.content;
  }
  set text(value: string) {
    this.content = this.accepted(String(value ?? ''));
    if (this.field && this.field.value !== this.content) this.field.value = this.content;
    this.write();
  }

  /** Enters text as the player does: filtered by `allow` and `limit`, and emitting 'change'. */
  type(text: string): void {
    const before = this.content;
    this.text = text;
    if (this.content !== before) this.emit('change', this.content);
  }

  focus(): void {
    const host = drawing()?.canvas.parentElement;
    if (!host || this.field) return;
    const field = document.createElement(this.multiline ? 'textarea' : 'input');
    if (field instanceof HTMLInputElement) field.type = this.password ? 'password' : 'text';
    field.value = this.content;
    field.placeholder = this.prompt;
    field.autocomplete = 'off';
    field.spellcheck = false;
    field.addEventListener('input', (event) => {
      // An input method is still composing: its letters are not the text yet.
      if (!(event as InputEvent).isComposing) this.type(field.value);
    });
    field.addEventListener('compositionend', () => this.type(field.value));
    field.addEventListener('keydown', (event) => {
      const { key, isComposing, keyCode, shiftKey } = event as KeyboardEvent;
      // In some browsers only this code tells that the key went to the input method.
      if (isComposing || keyCode === 229) return;
      if (key === 'Tab') {
        event.preventDefault();
        this.moveFocus(shiftKey ? -1 : 1);
      }
      if (key !== 'Enter' || this.multiline) return;
      this.blur();
      this.emit('submit', this.content);
    });
    field.addEventListener('blur', () => this.blur());
    this.field = field;
    this.textLabel.visible = false;
    this.follow();
    this.unfollow = clock.beforeDraw(() => (this.isCovered() ? this.blur() : this.follow()));
    host.append(field);
    field.focus();
  }

  blur(): void {
    const { field } = this;
    if (!field) return;
    this.field = undefined;
    this.unfollow?.();
    this.type(field.value);
    field.remove();
    if (this.destroyed) return;
    this.textLabel.visible = true;
    this.emit('blur');
  }

  /** Focuses the next or previous field. The browser cannot, since the page holds only the focused one. */
  private moveFocus(step: number): void {
    const fields = inputsIn(stage).filter((one) => !one.isCovered());
    fields.at((fields.indexOf(this) + step) % fields.length)?.focus();
  }

  private accepted(text: string): string {
    const { allow, limit } = this;
    const chars = [...text].filter((char) => !allow || new RegExp(allow.source, allow.flags.replace(/[gy]/g, '')).test(char));
    return chars.slice(0, limit).join('');
  }

  private write(): void {
    const { content, prompt, textLabel } = this;
    textLabel.text = (this.password ? '•'.repeat(content.length) : content) || prompt;
    textLabel.alpha = content ? 1 : 0.55;
  }

  /** Whether its screen is hidden or lies below another one, where the HTML field would still be seen. */
  private isCovered(): boolean {
    const { x, y } = this.toStage(this.width / 2, this.height / 2);
    const found = pointer.nodeAt(x, y);
    // The lock layer on top of everything does not count: it only blocks taps for a moment.
    return !this.contains(found) && !(stage.children.at(-1) as Node).contains(found);
  }

  /** Keeps the field over its place on the stage. */
  private follow(): void {
    const { field, textLabel } = this;
    if (!field) return;
    const { scale, x, y } = stage.fit;
    const from = this.toStage(0, 0);
    const to = this.toStage(this.width, this.height);
    const zoom = (scale * (to.x - from.x)) / (this.width || 1);
    const style: Partial<CSSStyleDeclaration> = {
      position: 'absolute',
      boxSizing: 'border-box',
      left: `${x + from.x * scale}px`,
      top: `${y + from.y * scale}px`,
      width: `${(to.x - from.x) * scale}px`,
      height: `${(to.y - from.y) * scale}px`,
      margin: '0',
      padding: '0',
      border: '0',
      outline: '0',
      resize: 'none',
      background: 'transparent',
      color: textLabel.color,
      caretColor: textLabel.color,
      textAlign: textLabel.align,
      font: fontOf(textLabel.size * zoom),
      lineHeight: this.multiline ? String(lineHeight) : `${(to.y - from.y) * scale}px`,
    };
    Object.assign(field.style, style);
  }
}

const inputsIn = ({ children }: Container): Input[] =>
  children.flatMap((child) => (child instanceof Input ? child : inputsIn(child)));

export const input = (parent?: Node | null, options?: InputOptions): Input => new Input(parent, options);
