import type { BaseScenePanel } from '../../common';
import { type LadderOptions, RewardLadder } from '../../common/eventWindow';
import { label, type Markup, markup, Node, type NodeOptions, picture } from '../../engine';
import { factories } from '../../framework';
import { ColorEnum } from '../../tables';

// The blocks of which the screens of the modes are built.

export const blockWidth = 680;
export const titleTop = 124;
export const centred = { align: 'center', valign: 'middle' } as const;

/** The ribbon at the top of a page. */
export function addTitle(page: BaseScenePanel, text: string): void {
  const ribbon = picture(page.container, { src: 'library/title_bg.png', centerX: 0, y: page.changeScenePos(titleTop) });
  label(ribbon, {
    look: 'title',
    stroke: ColorEnum.COLOR_YELLOW_STROKE,
    text,
    x: 60,
    width: 300,
    height: 60,
    ...centred,
    overflow: 'shrink',
  });
}

/** A board with a line of markup for a title. */
export class Section extends Node {
  private readonly titleTxt: Markup;

  constructor(parent: Node, { title = '', ...options }: NodeOptions & { height: number; title?: string }) {
    super(parent, { width: blockWidth, centerX: 0, ...options });
    picture(this, { src: 'active/title_bg.png', slice: '54,20,20,20', width: blockWidth, height: this.height });
    const line = { x: 60, width: blockWidth - 120, height: 52, ...centred, overflow: 'shrink' } as const;
    this.titleTxt = markup(this, { look: 'value', size: 27, text: title, ...line });
  }

  set title(text: string) {
    this.titleTxt.text = text;
  }
}

/** A low board, with a line of markup in its middle. */
export class Strip extends Node {
  private readonly line: Markup;

  constructor(parent: Node, options?: NodeOptions) {
    super(parent, { width: blockWidth, height: 68, centerX: 0, ...options });
    const { width, height } = this;
    picture(this, { src: 'active/label_bg.png', slice: '24,24,24,24', width, height });
    this.line = markup(this, { look: 'value', x: 70, width: width - 140, height: height - 4, ...centred, overflow: 'shrink' });
  }

  set message(text: string) {
    this.line.text = text;
  }
}

/** The poster of a mode without rewards and rankings. */
export const addPoster = (parent: Node, src: string) =>
  picture(parent, { src, width: blockWidth, height: 560, centerX: 0, touchable: false });

/** Marks the text of a board as a countdown. */
export const addClock = (board: Node, y = 9) =>
  picture(board, { src: 'library/clock.png', x: 18, y, width: 36, height: 36, fit: 'inside' });

/** The rewards of a mode on their bar. */
export class LadderSection extends Section {
  readonly ladder: RewardLadder;

  constructor(parent: Node, { y = 56, ...options }: Partial<LadderOptions>) {
    super(parent, { height: y + (options.extra ? 282 : 180) });
    this.ladder = new RewardLadder(this, { x: 12, y, width: blockWidth - 24, ...options });
    // While a finger is on the ladder, the hall does not turn its pages.
    const keepPage = (stays: boolean) => factories.get('SceneFactory').dispatchAction('.stop.move.scene', stays);
    this.ladder.on('down', () => keepPage(true));
    this.ladder.on('up', () => keepPage(false));
  }
}
