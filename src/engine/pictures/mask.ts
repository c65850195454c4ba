import { Graphics } from 'pixi.js';
import type { Area, Node } from '../node';
import { Pen } from './pen';

/** The visible part of a node: a rectangle, a wedge (degrees, clockwise from the top) or any drawn shape. */
export type MaskArea =
  | { rect: Area & { radius?: number } }
  | { pie: { x: number; y: number; radius: number; from?: number; to: number } }
  | { shape: (pen: Pen) => void };

const masks = new WeakMap<Node, Graphics>();

/** Shows only a part of the node; without an area all of it again. */
export function mask(node: Node, area?: MaskArea): void {
  let graphics = masks.get(node);
  if (!area) {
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
  if ('rect' in area) pen.rect(area.rect.x, area.rect.y, area.rect.width, area.rect.height, '#ffffff', 1, area.rect.radius);
  else if ('pie' in area) pen.pie(area.pie.x, area.pie.y, area.pie.radius, area.pie.from ?? 0, area.pie.to, '#ffffff');
  else area.shape(pen);
}
