import { widthOf } from './fonts';
import type { TextStyle } from './looks';

/** A stretch of text in one style; what it does not set is inherited from the label. */
export interface Run extends Partial<Pick<TextStyle, 'size' | 'color' | 'bold'>> {
  text: string;
  link?: string;
}

/** A run, or a part of one, in its place on a line. */
export interface Piece extends Run {
  size: number;
  x: number;
  width: number;
}

export interface Line {
  pieces: Piece[];
  width: number;
  /** The largest size on it. */
  size: number;
}

const ideograph = '\\u2e80-\\u9fff\\uac00-\\ud7af\\uf900-\\ufaff\\uff00-\\uffef';
const opening = '（《「『【“‘';
const closing = '，。！？：；、）》」』】”’…％,.!?:;%)';
const sign = `[${opening}]*[${ideograph}][${closing}]*`;
/**
 * The units between which a line may break: blanks, a word up to its hyphen, or one ideograph with the punctuation that
 * clings to it. The last ideograph keeps what is before it, so that it never stands on a line alone.
 */
const unit = new RegExp(
  `\\n|[^\\S\\n]+|(?:${sign}|\\d+)${sign}(?=\\n|$)|${sign}|[A-Za-z]+-(?=[A-Za-z])|[^\\s${ideograph}]+[${closing}]*`,
  'gu',
);

/** Breaks runs into lines no wider than `maxWidth`. `scale` multiplies the sizes of the runs. */
export function breakLines(runs: Run[], size: number, maxWidth = Number.POSITIVE_INFINITY, scale = 1): Line[] {
  let line: Line = { pieces: [], width: 0, size: size * scale };
  const lines = [line];
  const startLine = () => {
    const last = line.pieces.at(-1);
    if (last) {
      // Blanks at the end would push a centred line aside.
      last.text = last.text.trimEnd();
      last.width = widthOf(last.text, last.size);
      line.width = last.x + last.width;
    }
    line = { pieces: [], width: 0, size: size * scale };
    lines.push(line);
  };

  for (const run of runs) {
    const runSize = (run.size ?? size) * scale;
    let piece: Piece | undefined;
    const put = (text: string) => {
      if (!piece || !line.pieces.includes(piece)) {
        piece = { ...run, text: '', size: runSize, x: line.width, width: 0 };
        line.pieces.push(piece);
        line.size = line.pieces.length === 1 ? runSize : Math.max(line.size, runSize);
      }
      piece.text += text;
      piece.width += widthOf(text, runSize);
      line.width = piece.x + piece.width;
    };
    for (const [text] of run.text.matchAll(unit)) {
      if (text === '\n') {
        startLine();
        continue;
      }
      const fits = (part: string) => line.width + widthOf(part, runSize) <= maxWidth + 0.01;
      const blank = !text.trim();
      if (fits(text) || (blank && line.width)) {
        put(text);
        continue;
      }
      if (line.width) startLine();
      if (blank) continue;
      if (fits(text)) {
        put(text);
        continue;
      }
      // Longer than a whole line: broken wherever the line is full.
      for (const char of text) {
        if (line.width && !fits(char)) startLine();
        put(char);
      }
    }
  }
  return lines;
}
