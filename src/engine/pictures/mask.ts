import { Graphics } from 'pixi.js';
import type { Area, Node } from '../node';
import { Pen } from './pen';

/** The visible part of a node: a rectangle, a wedge (degrees, clockwise from the top) or any drawn shape. */
export type Cut =
  | { rect: Area & { radius?: number } }
  | { pie: { x: number; y: number; radius: number; from?: number; to: number } }
  | { shape: (pen: Pen) => void };

const masks = new WeakMap<Node, Graphics>();

/** Shows only a part of the node; without a cut all of it again. */
export function mask(node: Node, cut?: Cut): void {
  let graphics = masks.get(node);
  if (!cut) {
    node.mask = null;
    graphics?.destroy();
    masks.delete(node);
    return;
  }
  if (!graphics || graphics.destroyed) {
    graphics = new Graphics();
    masks.set(node, graphics);
    node.addChild(graphics);
    node.mask = graphics;
  }
  const pen = new Pen(graphics.clear());
  if ('rect' in cut) pen.rect(cut.rect.x, cut.rect.y, cut.rect.width, cut.rect.height, '#ffffff', 1, cut.rect.radius);
  else if ('pie' in cut) pen.pie(cut.pie.x, cut.pie.y, cut.pie.radius, cut.pie.from ?? 0, cut.pie.to, '#ffffff');
  else cut.shape(pen);
}
