import '../headless';

import {
  Batch,
  type Batcher,
  Bounds,
  type DefaultBatchableQuadElement,
  ExtensionType,
  type InstructionSet,
  Matrix,
  type Renderer,
  type RenderGroup,
  type RenderLayer,
  Texture,
} from 'pixi.js';
import { AutoSizeNode } from './autoSizeNode';

/**
 * One picture in a node. It goes straight into the renderer's batch: a sprite in its place would be a node of its own, and
 * looking after nodes is most of what a crowded battlefield costs.
 */
export class Quad implements DefaultBatchableQuadElement {
  x = 0;
  y = 0;
  scaleX = 1;
  scaleY = 1;
  alpha = 1;
  /** 1 keeps it on whole screen pixels. */
  roundPixels: 0 | 1 = 0;
  texture = Texture.EMPTY;
  private cos = 1;
  private sin = 0;

  // What the batch reads and keeps.
  readonly bounds = { minX: 0, minY: 0, maxX: 0, maxY: 0 };
  readonly transform = new Matrix();
  color = 0;
  readonly batcherName = 'default';
  readonly blendMode = 'normal';
  readonly topology = 'triangle-list';
  readonly packAsQuad = true;
  readonly attributeSize = 4;
  readonly indexSize = 6;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;

  /** The pivot is the point of the picture that lies at x and y, and around which it turns and grows. */
  show(texture: Texture, pivotX = 0, pivotY = 0): void {
    const { bounds } = this;
    const { trim, orig } = texture;
    this.texture = texture;
    bounds.minX = (trim ? trim.x : 0) - pivotX;
    bounds.minY = (trim ? trim.y : 0) - pivotY;
    bounds.maxX = bounds.minX + (trim ?? orig).width;
    bounds.maxY = bounds.minY + (trim ?? orig).height;
  }

  turn(degrees: number): void {
    const angle = (degrees * Math.PI) / 180;
    this.cos = Math.cos(angle);
    this.sin = Math.sin(angle);
  }

  /** Computes its transform from that of its node. */
  place({ a, b, c, d, tx, ty }: Matrix): void {
    const { transform, x, y, scaleX, scaleY, cos, sin } = this;
    transform.a = (cos * a + sin * c) * scaleX;
    transform.b = (cos * b + sin * d) * scaleX;
    transform.c = (cos * c - sin * a) * scaleY;
    transform.d = (cos * d - sin * b) * scaleY;
    transform.tx = x * a + y * c + tx;
    transform.ty = x * b + y * d + ty;
  }
}

/** A node that shows pictures itself, below its children. */
export class QuadNode extends AutoSizeNode {
  override readonly renderPipeId = QuadPipe.extension.name;
  /** Back to front. Call `repaint` after changing one. */
  readonly quads: Quad[] = [];

  /** Adds or drops quads until there are `count`. */
  protected setQuads(count: number): Quad[] {
    const { quads } = this;
    if (count === quads.length) return quads;
    while (quads.length < count) quads.push(new Quad());
    quads.length = count;
    const group = this.renderGroup ?? this.parentRenderGroup;
    if (group) group.structureDidChange = true;
    this.repaint();
    return quads;
  }

  override repaint(): void {
    if (this.didViewUpdate) return;
    this.didViewUpdate = true;
    this._didViewChangeTick++;
    const group = this.renderGroup ?? this.parentRenderGroup;
    group?.onChildViewUpdate(this);
    super.repaint();
  }

  /** The bounds of its quads; the renderer needs them to cache a subtree as a texture. */
  get bounds(): Bounds {
    const all = new Bounds();
    for (const { bounds, transform } of this.placeQuads(Matrix.IDENTITY)) all.addBounds(bounds, transform);
    return all;
  }

  private placeQuads(within: Matrix): Quad[] {
    const { quads, groupColor, groupAlpha } = this;
    for (const quad of quads) {
      quad.place(within);
      quad.color = groupColor | ((groupAlpha * quad.alpha * 255) << 24);
    }
    return quads;
  }

  override collectRenderablesSimple(instructions: InstructionSet, renderer: Renderer, layer: RenderLayer): void {
    const { batch } = renderer.renderPipes;
    for (const quad of this.placeQuads(this.groupTransform)) batch.addToBatch(quad, instructions);
    this.didViewUpdate = false;
    super.collectRenderablesSimple(instructions, renderer, layer);
  }

  /** Brings its quads up to date in the batch that they are in. */
  updateBatch(): void {
    for (const quad of this.placeQuads(this.groupTransform)) quad._batcher.updateElement(quad);
  }
}

/** The render pipe that updates quad nodes while the scene graph keeps its structure. */
export class QuadPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'quads' } as const;

  /** True when the batch must be rebuilt, since it lacks a page that is now shown. */
  validateRenderable({ quads }: QuadNode): boolean {
    for (const quad of quads) if (!quad._batcher?.checkAndUpdateTexture(quad, quad.texture)) return true;
    return false;
  }

  updateRenderable(node: QuadNode): void {
    node.updateBatch();
  }

  destroy(): void {}
}

/**
 * A batch keeps binding a texture that its quads have stopped showing, until it is built again. Binding a destroyed texture
 * throws and freezes the screen, so groups with such a batch are rebuilt.
 */
export function dropDestroyedTextures(group: RenderGroup): void {
  const { instructions, instructionSize } = group.instructionSet;
  for (let i = 0; i < instructionSize; i++) {
    const batch = instructions[i];
    if (batch instanceof Batch && batch.textures.textures.some((source) => source?.destroyed)) group.structureDidChange = true;
  }
  for (const child of group.renderGroupChildren) dropDestroyedTextures(child);
}
