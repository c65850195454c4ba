import type { Node } from '../../../engine';

/** What the things on the battlefield know of it: they tell it what happens, and draw on its layers. */
export interface Field extends Node {
  /** Its coordinates are those of the battle. */
  readonly container: Node;
  /** Over dice and monsters. */
  readonly effectLayer: Node;
  /** Over everything on the screen but numbers and windows, and in the same coordinates. */
  readonly sky: Node;
}
