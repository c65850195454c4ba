import { label, Node, type NodeOptions, picture } from '../../engine';

/** A sleeping figure and a text that says why, in the middle of a list that has nothing to show. */
export class EmptyNote extends Node {
  constructor(parent: Node, text: string, options?: NodeOptions) {
    super(parent, { width: 560, height: 290, centerX: 0, centerY: 0, touchable: false, ...options });
    picture(this, { src: 'scene/nothing_here.png', centerX: 0 });
    const plate = picture(this, { src: 'library/substrate.png', slice: '24,24,24,24', centerX: 0, y: 200 });
    const words = label(plate, { look: 'value', size: 24, text, x: 26, y: 14, align: 'center' });
    words.wrap = true;
    words.width = Math.min(words.textWidth + 2, this.width - 52);
    plate.resize(words.width + 52, words.textHeight + 30);
  }
}
