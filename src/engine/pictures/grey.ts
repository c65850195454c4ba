/*
 * Makes colourless copies of textures on a 2D canvas and keeps them in two weak maps, one for the
 * plain and one for the dark look. A copy is drawn, recoloured with blend modes and then cut back
 * to the picture's own transparency.
 */
import { ImageSource, Rectangle, Texture } from 'pixi.js';

const greys = new WeakMap<Texture, Texture>();
const darks = new WeakMap<Texture, Texture>();

/** The picture without its colours: a copy, since a filter would cost every frame. */
export function greyed(texture: Texture, dark: boolean): Texture {
  const copies = dark ? darks : greys;
  const known = copies.get(texture);
  if (known) return known;
  const resource = texture.source.resource as CanvasImageSource | undefined;
  // The original is returned without being stored, so a later call tries again.
  if (!resource || typeof document === 'undefined') return texture;
  const { frame, trim, orig, source } = texture;
  const { resolution } = source;
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(frame.width * resolution));
  canvas.height = Math.max(1, Math.round(frame.height * resolution));
  const pen = canvas.getContext('2d')!;
  const draw = () => {
    const from = [frame.x, frame.y, frame.width, frame.height].map((value) => value * resolution);
    pen.drawImage(resource, from[0], from[1], from[2], from[3], 0, 0, canvas.width, canvas.height);
  };
  draw();
  const blend = (operation: GlobalCompositeOperation, color: string) => {
    pen.globalCompositeOperation = operation;
    pen.fillStyle = color;
    pen.fillRect(0, 0, canvas.width, canvas.height);
  };
  blend('saturation', '#808080');
  if (dark) {
    blend('multiply', '#4a569c');
    blend('lighten', '#2b2f5e');
  }
  // The fills also coloured transparent pixels. Drawing the picture again in this mode keeps the
  // result only where the picture is opaque.
  pen.globalCompositeOperation = 'destination-in';
  draw();
  const copy = new Texture({
    source: new ImageSource({ resource: canvas, resolution }),
    frame: new Rectangle(0, 0, frame.width, frame.height),
    orig: orig.clone(),
    trim: trim?.clone(),
  });
  copies.set(texture, copy);
  // The copy owns its canvas source, so that is destroyed along with it.
  texture.once('destroy', () => copy.destroy(true));
  return copy;
}
