/*
 * Cuts textures out of other textures without copying pixels: the results share the source and
 * differ in frame, orig and trim. Both exports go through one cache, keyed weakly by the texture
 * object and then by a string, so a repeated call returns the same part.
 */
import { Rectangle, Texture } from 'pixi.js';

const parts = new WeakMap<Texture, Map<string, Texture>>();

function cached(texture: Texture, key: string, make: () => Texture): Texture {
  const known = parts.get(texture) ?? new Map<string, Texture>();
  parts.set(texture, known);
  const part = known.get(key) ?? make();
  known.set(key, part);
  return part;
}

/** A trimmed atlas frame as a texture without its transparent margin. */
export const trimmed = (texture: Texture): Texture =>
  cached(texture, 'trimmed', () => {
    const { source, frame } = texture;
    return new Texture({ source, frame, orig: new Rectangle(0, 0, frame.width, frame.height) });
  });

/** One of `count` pictures that stand below each other in one texture. */
export const partOf = (texture: Texture, index: number, count: number): Texture =>
  cached(texture, `${index}/${count}`, () => {
    const { source, frame, orig } = texture;
    const kept = texture.trim ?? new Rectangle(0, 0, orig.width, orig.height);
    const height = orig.height / count;
    const top = Math.max(kept.y, index * height);
    // The outer max keeps the height from going negative when a part lies wholly in the trimmed
    // margin. With 20 kept rows in a picture 100 high, part 1 of 2 starts and ends at 50.
    const bottom = Math.max(top, Math.min(kept.y + kept.height, (index + 1) * height));
    return new Texture({
      source,
      frame: new Rectangle(frame.x, frame.y + top - kept.y, frame.width, bottom - top),
      orig: new Rectangle(0, 0, orig.width, height),
      trim: new Rectangle(kept.x, top - index * height, kept.width, bottom - top),
    });
  });
