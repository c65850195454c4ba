import { box, Node, type NodeOptions } from '../engine';
import type { PopUpManager } from './popUps';

/** The base of every window that a pop-up manager shows. */
export class BasePanel extends Node {
  /** Set while the window is shown. */
  manager: PopUpManager | undefined;
  /** Stays in sight when a battle begins. */
  isUrgent = false;
  /** Its button spends something: the second tap of a double tap that opened the window must not press it. */
  isOffer = false;
  /** The handle for dragging the window; a window whose head has no size cannot be dragged. */
  readonly head = box(this);
  /** The visible content of the window. */
  readonly body = box(this);

  constructor(options?: NodeOptions) {
    super();
    if (options) this.set(options);
    this.on('.panel.add.to.stage', () => this.addToPopPanel());
    this.on('leave', () => this.removeToPopPanel());
  }

  protected override resized(): void {
    this.body.resize(this.width, this.height);
  }

  /** The window is about to be shown; it is centred after this. */
  protected addToPopPanel(): void {}
  protected removeToPopPanel(): void {}
  /** For cleaning up: called last when the window is taken away. */
  clearDestroy(): void {}

  removeForParent(): void {
    this.manager?.removePopUp(this);
  }
}
