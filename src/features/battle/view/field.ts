import type { Node } from '../../../engine';

/** The battlefield as its parts see it: they emit their events on it, and draw on its layers. */
export interface Field extends Node {
  /** Its coordinates are those of the battle. */
  readonly container: Node;
  /** Over dice and monsters. */
  readonly effectLayer: Node;
  /** Over everything on the screen but numbers and windows, and in the same coordinates. */
  readonly overlay: Node;
}
