import { type Node, type Point, tween } from '../../../engine';
import { angleTo } from '../geometry';
import { pictureUrl, pinnedPicture } from './effects';

interface Flight {
  time?: number;
  /** The size with which it starts. */
  scale?: number;
}

/** A pointing picture flies until its tip touches the target; then it is gone. */
export function flyPointer(
  layer: Node,
  name: string,
  from: Point,
  to: Point,
  { time = 200, scale = 1 }: Flight,
  done: () => void,
): void {
  const angle = angleTo(from, to);
  const pointer = pinnedPicture(layer, { src: pictureUrl(name), anchorY: 1, ...from, angle, scale });
  const turn = (angle * Math.PI) / 180;
  const length = pointer.height;
  tween(pointer)
    .to({ x: to.x - Math.sin(turn) * length, y: to.y + Math.cos(turn) * length, scale: 1 }, time)
    .call(() => {
      pointer.destroy();
      done();
    });
}
