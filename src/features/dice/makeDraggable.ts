import type { Node, Point, Touch } from '../../engine';
import { app } from '../../framework';

/** Pixels by which a carried node is raised, so that the finger does not hide it. */
const lift = 20;

interface DragOptions {
  /** Called when the node is picked up, and again when it is released. */
  onHold: (isHeld: boolean) => void;
  /** Called with the stage point of the release; the node is back in its place by then. */
  onDrop: (point: Point) => void;
}

/** Lets the finger drag a node over everything else on the screen. */
export function makeDraggable(node: Node, { onHold, onDrop }: DragOptions): void {
  let home: { parent: Node; x: number; y: number } | undefined;
  let grip: Point = { x: 0, y: 0 };

  const follow = ({ x, y }: Point) => {
    const place = app.moveLayer.fromStage(x, y);
    node.position.set(place.x - grip.x, place.y - grip.y - lift);
  };
  node.on('down', (touch: Touch) => {
    // Nothing else may take this press for a swipe or a tap.
    touch.dragged = true;
    home = { parent: node.parent as Node, x: node.x, y: node.y };
    grip = touch.local(node);
    app.moveLayer.add(node);
    follow(touch);
    onHold(true);
  });
  node.on('move', (touch: Touch) => home && follow(touch));
  node.on('up', (touch: Touch) => {
    if (!home) return;
    const { parent, x, y } = home;
    home = undefined;
    parent.add(node);
    node.position.set(x, y);
    onHold(false);
    if (!touch.cancelled) onDrop(touch);
  });
}
