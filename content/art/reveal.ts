/*
 * Draws a square of soft yellow light with rays over it, as one loose file.
 */
import { definePictures, picture } from '../../tools/art/recipe';
import { glow, rays } from './kit';

const size = 320;

/** Turns behind whatever was won. */
export const reveal = definePictures('bg', {
  'reveal_light.png': picture(size, size, glow(size, '#fff6b8') + rays(size, '#fffbe0', 14, 0.8)),
});
