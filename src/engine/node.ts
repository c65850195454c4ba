import './headless';

import { Container, type RenderGroup } from 'pixi.js';
import { mask } from './pictures/mask';

export interface Point {
  x: number;
  y: number;
}

export interface Area extends Point {
  width: number;
  height: number;
}

export interface NodeOptions {
  x?: number;
  y?: number;
  width?: number;
  height?: number;
  left?: number;
  top?: number;
  right?: number;
  bottom?: number;
  centerX?: number;
  centerY?: number;
  scale?: number;
  scaleX?: number;
  scaleY?: number;
  angle?: number;
  pivotX?: number;
  pivotY?: number;
  alpha?: number;
  visible?: boolean;
  name?: string;
  touchable?: boolean;
  holdTime?: number;
  /** Insert below the parent's other children. */
  under?: boolean;
}

// Replaces PixiJS's listener types, which belong to its event system; that is not in use.
// biome-ignore lint/suspicious/noExplicitAny: listeners of every shape share one list
export type Listener = (...args: any[]) => void;

const edges = ['left', 'top', 'right', 'bottom', 'centerX', 'centerY'] as const;
type Edge = (typeof edges)[number];

/**
 * A place on the stage with a size of its own, which neither its scale nor its content changes: the size is what anchors
 * refer to and what a finger hits.
 */
export class Node extends Container {
  override name = '';
  /** True takes touches; false keeps them from its children too; undefined takes them while it has touch listeners. */
  touchable: boolean | undefined = undefined;
  /** After this many milliseconds a press emits 'hold'. */
  holdTime = 1000;
  /** Touches outside this area of the node miss its children too. */
  touchArea: Area | undefined = undefined;
  onStage = false;
  private ownWidth = 0;
  private ownHeight = 0;
  private anchors: Partial<Record<Edge, number>> | undefined = undefined;
  private disposers: (() => void)[] | undefined = undefined;
  private clipping: Area | boolean = false;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super();
    if (options) this.set(options);
    parent?.add(this, options?.under);
  }

  /** Sets several values at once, as a constructor does. */
  set(options: NodeOptions): this {
    for (const [key, value] of Object.entries(options)) {
      if (value !== undefined && key in nodeKeys) (this as unknown as Record<string, unknown>)[key] = value;
    }
    return this;
  }

  override get width(): number {
    return this.ownWidth;
  }
  override set width(value: number) {
    this.resize(value, this.ownHeight);
  }
  override get height(): number {
    return this.ownHeight;
  }
  override set height(value: number) {
    this.resize(this.ownWidth, value);
  }

  resize(width: number, height: number): void {
    if (width === this.ownWidth && height === this.ownHeight) return;
    this.ownWidth = width;
    this.ownHeight = height;
    this.place();
    for (const child of this.children) if (child instanceof Node) child.place();
    if (this.clipping === true) this.clip = true;
    this.resized();
    this.emit('resize');
  }

  /** For subclasses whose content follows their size. */
  protected resized(): void {}

  get scaleX(): number {
    return this.scale.x;
  }
  set scaleX(value: number) {
    this.scale.x = value;
    this.place();
  }
  get scaleY(): number {
    return this.scale.y;
  }
  set scaleY(value: number) {
    this.scale.y = value;
    this.place();
  }
  get pivotX(): number {
    return this.pivot.x;
  }
  set pivotX(value: number) {
    this.pivot.x = value;
    this.place();
  }
  get pivotY(): number {
    return this.pivot.y;
  }
  set pivotY(value: number) {
    this.pivot.y = value;
    this.place();
  }

  get left(): number | undefined {
    return this.anchors?.left;
  }
  set left(value: number | undefined) {
    this.anchor('left', value);
  }
  get top(): number | undefined {
    return this.anchors?.top;
  }
  set top(value: number | undefined) {
    this.anchor('top', value);
  }
  get right(): number | undefined {
    return this.anchors?.right;
  }
  set right(value: number | undefined) {
    this.anchor('right', value);
  }
  get bottom(): number | undefined {
    return this.anchors?.bottom;
  }
  set bottom(value: number | undefined) {
    this.anchor('bottom', value);
  }
  get centerX(): number | undefined {
    return this.anchors?.centerX;
  }
  set centerX(value: number | undefined) {
    this.anchor('centerX', value);
  }
  get centerY(): number | undefined {
    return this.anchors?.centerY;
  }
  set centerY(value: number | undefined) {
    this.anchor('centerY', value);
  }

  private anchor(edge: Edge, value: number | undefined): void {
    this.anchors = { ...this.anchors, [edge]: value };
    this.place();
  }

  private place(): void {
    const { anchors, parent } = this;
    if (!anchors || !(parent instanceof Node)) return;
    const along = (near?: number, center?: number, far?: number, room = 0, size = 0, pivot = 0) => {
      if (near !== undefined) return near + pivot;
      if (center !== undefined) return (room - size) / 2 + center + pivot;
      return far === undefined ? undefined : room - size - far + pivot;
    };
    const { x: scaleX, y: scaleY } = this.scale;
    const { left, centerX, right, top, centerY, bottom } = anchors;
    const x = along(left, centerX, right, parent.width, this.ownWidth * scaleX, this.pivot.x * scaleX);
    const y = along(top, centerY, bottom, parent.height, this.ownHeight * scaleY, this.pivot.y * scaleY);
    if (x !== undefined) this.x = x;
    if (y !== undefined) this.y = y;
  }

  add<T extends Container>(child: T, under = false): T {
    return under ? this.addChildAt(child, 0) : this.addChild(child);
  }

  /** Takes the node off its parent; it can be added again. */
  remove(): this {
    this.removeFromParent();
    return this;
  }

  /** Destroys the children. */
  clear(): void {
    for (const child of [...this.children]) if (child !== this.mask) child.destroy({ children: true });
  }

  /** The only area in which the node is seen and touched; true stands for its own size. */
  get clip(): Area | boolean {
    return this.clipping;
  }
  set clip(value: Area | boolean) {
    this.clipping = value;
    const rect = value === true ? { x: 0, y: 0, width: this.ownWidth, height: this.ownHeight } : value;
    this.touchArea = rect || undefined;
    mask(this, rect ? { rect } : undefined);
  }

  /** Caches the subtree as one texture, for complex content that seldom changes. */
  get cached(): boolean {
    return this.isCachedAsTexture;
  }
  set cached(value: boolean) {
    this.cacheAsTexture(value);
  }

  /** Invalidates the cached textures of this node and its ancestors. */
  repaint(): void {
    for (let group: RenderGroup | null = this.renderGroup ?? this.parentRenderGroup; group; group = group.renderGroupParent) {
      if (group.isCachedAsTexture) group.updateCacheTexture();
    }
  }

  override addChild<U extends Container[]>(...children: U): U[0] {
    const first = super.addChild(...children);
    for (const child of children) this.arrived(child);
    return first;
  }

  override addChildAt<U extends Container>(child: U, index: number): U {
    super.addChildAt(child, index);
    this.arrived(child);
    return child;
  }

  override removeChild<U extends Container[]>(...children: U): U[0] {
    const first = super.removeChild(...children);
    for (const child of children) if (child instanceof Node && child.parent !== this) child.setOnStage(false);
    return first;
  }

  override removeChildren(begin?: number, end?: number): Container[] {
    const removed = super.removeChildren(begin, end);
    for (const child of removed) if (child instanceof Node) child.setOnStage(false);
    return removed;
  }

  private arrived(child: Container): void {
    if (!(child instanceof Node)) return;
    child.place();
    child.setOnStage(this.onStage);
  }

  /** Emits 'enter' or 'leave' on the node and all its descendants. */
  protected setOnStage(onStage: boolean): void {
    if (this.onStage === onStage) return;
    this.onStage = onStage;
    this.emit(onStage ? 'enter' : 'leave');
    for (const child of [...this.children]) if (child instanceof Node) child.setOnStage(onStage);
  }

  override destroy(): void {
    if (this.destroyed) return;
    this.removeFromParent();
    this.clear();
    for (const dispose of this.disposers ?? []) dispose();
    this.disposers = undefined;
    super.destroy({ children: true });
  }

  /** Runs when the node is destroyed. */
  onDestroy(dispose: () => void): void {
    this.disposers = [...(this.disposers ?? []), dispose];
  }

  contains(node: Container | null | undefined): boolean {
    for (let at = node; at; at = at.parent) if (at === this) return true;
    return false;
  }

  findChild<T extends Node = Node>(name: string): T | undefined {
    for (const child of this.children) {
      if (!(child instanceof Node)) continue;
      const found = child.name === name ? (child as T) : child.findChild<T>(name);
      if (found) return found;
    }
    return undefined;
  }

  /** Where a point of this node lies on the stage. */
  toStage(x = 0, y = 0): Point {
    let point = { x, y };
    for (let at: Container | null = this; at && !(at instanceof Node && at.isRoot); at = at.parent) {
      at.updateLocalTransform();
      point = at.localTransform.apply(point);
    }
    return point;
  }

  /** Where a point of the stage lies in this node. */
  fromStage(x: number, y: number): Point {
    if (this.isRoot) return { x, y };
    const { parent } = this;
    const outer = parent instanceof Node ? parent.fromStage(x, y) : { x, y };
    this.updateLocalTransform();
    return this.localTransform.applyInverse(outer);
  }

  hits(stageX: number, stageY: number): boolean {
    return this.covers(this.fromStage(stageX, stageY));
  }

  covers({ x, y }: Point): boolean {
    return x >= 0 && y >= 0 && x < this.ownWidth && y < this.ownHeight;
  }

  protected get isRoot(): boolean {
    return false;
  }

  override on(type: string | symbol, listener: Listener, owner?: unknown): this {
    return super.on(type, listener, owner);
  }
  override once(type: string | symbol, listener: Listener, owner?: unknown): this {
    return super.once(type, listener, owner);
  }
  override off(type: string | symbol, listener?: Listener, owner?: unknown, once?: boolean): this {
    return super.off(type, listener, owner, once);
  }
}

const nodeKeys: Record<Exclude<keyof NodeOptions, 'under'>, true> = {
  x: true,
  y: true,
  width: true,
  height: true,
  left: true,
  top: true,
  right: true,
  bottom: true,
  centerX: true,
  centerY: true,
  scale: true,
  scaleX: true,
  scaleY: true,
  angle: true,
  pivotX: true,
  pivotY: true,
  alpha: true,
  visible: true,
  name: true,
  touchable: true,
  holdTime: true,
};

/** Calls a method whenever one of the node's children comes, goes, hides, shows or changes its size. */
export function watchChildren(node: Node, changed: () => void, owner: unknown): void {
  const events = ['resize', 'visibleChanged'];
  node.on('childAdded', (child: Container) => {
    if (!(child instanceof Node)) return;
    for (const event of events) child.on(event, changed, owner);
    changed.call(owner);
  });
  node.on('childRemoved', (child: Container) => {
    if (!(child instanceof Node)) return;
    for (const event of events) child.off(event, changed, owner);
    changed.call(owner);
  });
}

export const box = (parent?: Node | null, options?: NodeOptions): Node => new Node(parent, options);
