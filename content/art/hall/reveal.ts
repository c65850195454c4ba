import { at, glow, rays } from '../kit';
import { definePictures, picture } from '../recipe';

const size = 320;

/** The light that turns behind a prize. */
export const reveal = definePictures('bg', {
  'reveal_light.png': picture(
    size,
    size,
    rays(size, '#ffd23f', 14, 1) + glow(size, '#ffe566') + at(size / 8, size / 8, rays(size * 0.75, '#fffbe0', 14, 1)),
  ),
});
