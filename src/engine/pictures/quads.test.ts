/*
 * Checks quads against Pixi itself: their placement against a real sprite, and the rebuilding of
 * batches that hold a destroyed texture. Both tests work on hand-built objects and need no
 * renderer.
 */
import '../headless';

import { Batch, BatchTextureArray, Container, Matrix, Rectangle, Sprite, Texture, TextureSource } from 'pixi.js';
import { expect, it } from 'vitest';
import { dropDestroyedTextures, Quad } from './quads';

/**
 * Transforms all four corners and rounds them to three decimals, so that floating point noise does
 * not fail the comparison.
 */
const cornersOf = ({ minX, minY, maxX, maxY }: Quad['bounds'], transform: Matrix) =>
  [minX, maxX].flatMap((x) => [minY, maxY].map((y) => transform.apply({ x, y }))).map(({ x, y }) => [x.toFixed(3), y.toFixed(3)]);

it('puts a quad exactly where a sprite with the same transform would lie', () => {
  const texture = new Texture({
    source: new TextureSource({ width: 100, height: 100 }),
    frame: new Rectangle(10, 10, 30, 20),
    orig: new Rectangle(0, 0, 40, 36),
    trim: new Rectangle(4, 9, 30, 20),
  });
  const node = new Matrix().scale(2, 3).rotate(0.4).translate(100, 50);
  const sprite = new Sprite({ texture, x: 7, y: -3, angle: 30, scale: { x: 1.5, y: -0.5 }, pivot: { x: 12, y: 5 } });
  sprite.updateLocalTransform();

  const quad = Object.assign(new Quad(), { x: 7, y: -3, scaleX: 1.5, scaleY: -0.5 });
  quad.show(texture, 12, 5);
  quad.turn(30);
  quad.place(node);
  // `append` changes `node` in place, so the quad has to be placed before this line.
  expect(cornersOf(quad.bounds, quad.transform)).toEqual(cornersOf(sprite.visualBounds, node.append(sprite.localTransform)));
});

it('rebuilds a render group when a texture that it still uses is destroyed', () => {
  const root = new Container({ isRenderGroup: true });
  const { renderGroup } = root.addChild(new Container({ isRenderGroup: true }));
  const source = new TextureSource();
  const batch = Object.assign(new Batch(), { textures: new BatchTextureArray() });
  batch.textures.textures.push(source);
  renderGroup.instructionSet.add(batch);
  // Adding the child may have set the flag already. It is cleared so that only the call under test
  // can set it.
  renderGroup.structureDidChange = false;
  dropDestroyedTextures(root.renderGroup);
  expect(renderGroup.structureDidChange).toBe(false);
  source.destroy();
  // The call gets the root, while the batch sits in the child group, so this also covers the walk
  // down the groups.
  dropDestroyedTextures(root.renderGroup);
  expect(renderGroup.structureDidChange).toBe(true);
});
