import { CloseType, paper, StageClosePanel } from '../../common';
import { box, label, type Node } from '../../engine';
import { t } from '../../tables';

const top = 92;
const lineHeight = 84;
const captionWidth = 190;

/** A window to fill in: captions on the left, controls on the right. */
export class FormPanel extends StageClosePanel {
  private readonly ground;
  private lines = 0;

  constructor(options: { title: string; lines: number /** Room below the lines. */; foot?: number }) {
    const { lines, foot = 150 } = options;
    super({ height: top + lines * lineHeight + foot, title: options.title, closeType: CloseType.button });
    this.ground = paper(this, { y: top - 14, insetX: 56, insetY: foot + top - 28 });
  }

  /** The next line; its controls begin at its left end. */
  protected addLine(caption: string): Node {
    const y = 14 + this.lines++ * lineHeight;
    const style = { look: 'paper', size: 24, valign: 'middle', overflow: 'shrink' } as const;
    label(this.ground, { ...style, text: t(caption), x: 20, y, width: captionWidth, height: lineHeight });
    return box(this.ground, { x: captionWidth + 34, y, width: 362, height: lineHeight });
  }
}
