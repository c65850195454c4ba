/*
 * A node that shows vector drawing made by a callback. The callback gets a pen and the node's
 * current size, and it runs on creation, on resize and when `draw` replaces it.
 */
import { Graphics } from 'pixi.js';
import { Node, type NodeOptions } from '../node';
import { Pen } from './pen';

type Draw = (pen: Pen, width: number, height: number) => void;

export interface ShapeOptions extends NodeOptions {
  /** Runs again when the size changes. */
  draw?: Draw;
}

export class Shape extends Node {
  private readonly graphics = this.addChild(new Graphics());
  private drawing: Draw | undefined;

  constructor(parent?: Node | null, options: ShapeOptions = {}) {
    super();
    this.set(options);
    this.drawing = options.draw;
    // The options are applied first, so this first drawing already sees the given size.
    this.redraw();
    this.on('resize', this.redraw);
    parent?.add(this, options.under);
  }

  /** Replaces what is drawn. */
  draw(drawing: Draw): void {
    this.drawing = drawing;
    this.redraw();
  }

  private redraw(): void {
    // The graphics are cleared on each run, so a drawing must paint everything anew.
    this.drawing?.(new Pen(this.graphics.clear()), this.width, this.height);
    this.repaint();
  }
}

export const shape = (parent?: Node | null, options?: ShapeOptions): Shape => new Shape(parent, options);
