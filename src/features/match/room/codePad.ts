/*
 * Shows a keypad for a six-digit code and keeps what is typed in a single string. Key taps and
 * outside callers alike go through the code setter, which stores the string and redraws the
 * places, so the two stay in step. The confirm button hands the string over as it is, even when it
 * is too short, so whoever listens has to check the length.
 */
import { MusicPlayer } from '../../../common';
import { type ButtonOptions, button, grid, label, markup, Node, type NodeOptions, picture, row } from '../../../engine';
import { ColorEnum, Locale, t } from '../../../tables';

const codeLength = 6;
const yellow = ColorEnum.COLOR_YELLOW_TEXT;
const keys = ['1', '2', '3', '4', '5', '6', '7', '8', '9', 'C', '0', '<'];
/**
 * Spread after a key's common options, so these win. Digits have no entry here, and spreading
 * undefined changes nothing.
 */
const otherKeys: Record<string, ButtonOptions> = {
  C: { skin: 'room/btn_clear.png', textLook: 'red' },
  '<': { skin: 'room/btn_back.png', text: '', name: '<' },
};

/** Six places for digits and the keys to fill them. Emits '.confirm' with the typed code. */
export class CodePad extends Node {
  private readonly digits;
  private typed = '';

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, { width: 600, height: 660, ...options });
    const places = row(this, { space: 12, centerX: 0 });
    this.digits = Array.from({ length: codeLength }, () => {
      const place = picture(places, { src: 'library/centerbg.png', slice: '20,20,20,20', width: 76, height: 90 });
      return label(place, { look: 'paperTitle', size: 54, centerX: 0, centerY: 0 });
    });
    const pad = grid(this, { columns: 3, spaceX: 18, spaceY: 14, centerX: 0, y: 112 });
    for (const key of keys) {
      button(pad, {
        skin: 'room/btn_num.png',
        text: key,
        textLook: 'blue',
        textSize: 42,
        ...otherKeys[key],
        onTap: () => this.press(key),
      });
    }
    button(this, {
      look: 'yellow',
      text: t('确定'),
      width: 250,
      centerX: 0,
      y: 522,
      onTap: () => this.emit('.confirm', this.typed),
    });
    const hint = Locale.getHtmlString('输入房间码开始游戏', [yellow, yellow]);
    markup(this, { look: 'amount', text: hint, centerX: 0, y: 612 });
    // The keypad's tab was chosen.
    this.on('.select', () => {
      this.code = '';
    });
  }

  get code(): string {
    return this.typed;
  }
  set code(code: string) {
    this.typed = code;
    // Places past the end of the code are blanked: '12' fills the first two and empties the other
    // four.
    this.digits.forEach((digit, i) => {
      digit.text = code[i] ?? '';
    });
  }

  private press(key: string): void {
    MusicPlayer.playSound('click');
    // Deleting from an empty code leaves it empty, and a digit after the sixth is dropped. Each
    // branch assigns through the setter, so the places follow.
    if (key === 'C') this.code = '';
    else if (key === '<') this.code = this.code.slice(0, -1);
    else if (this.code.length < codeLength) this.code += key;
  }
}
