/*
 * Draws an arrow between the centres of two areas and lets a hand slide along it, over and over.
 */
import { type Area, Node, picture, tween } from '../../engine';

const slideTime = 1000;

const middle = ({ x, y, width, height }: Area) => ({ x: x + width / 2, y: y + height / 2 });

/** A hand that goes from one die to another, along an arrow. */
export class MergeHint extends Node {
  constructor(parent: Node, [first, second]: Area[]) {
    super(parent, { touchable: false });
    const [from, to] = [middle(first), middle(second)];
    const arrow = picture(this, { src: 'library/tutor_arrow.png', slice: '25,0,5,0', ...to, pivotX: 22 });
    arrow.resize(44, Math.hypot(to.x - from.x, to.y - from.y));
    // Degrees clockwise from straight up, hence the swapped arguments: a target directly to the
    // right gives atan2(100, 0), which is 90.
    arrow.angle = (Math.atan2(to.x - from.x, from.y - to.y) * 180) / Math.PI;
    const hand = picture(this, { src: 'library/tutor_point.png' });
    const slide = () => {
      hand.position.set(from.x, from.y);
      tween(hand).to(to, slideTime).call(slide);
    };
    slide();
  }
}
