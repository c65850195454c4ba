import { type Movie, type MovieOptions, movie, type Node, type Picture, type PictureOptions, picture } from '../../../engine';
import { AppConfig } from '../../../tables';

export const effectUrl = (name: string): string => `${AppConfig.RES_URL}effect/${name}.atlas`;
export const pictureUrl = (name: string): string => `${AppConfig.BG_URL}${name}.png`;

export type EffectOptions = Omit<MovieOptions, 'atlas'>;

/** An animation pinned by its middle, or as `anchorX` and `anchorY` say, that goes on until it is stopped or destroyed. */
export const pinnedMovie = (parent: Node, atlas: string, options: EffectOptions = {}): Movie =>
  movie(parent, { atlas, anchorX: 0.5, anchorY: 0.5, ...options });

/** Plays an effect once and destroys it. `done` is not called if the effect is destroyed early, for example with its parent. */
export function playOnce(parent: Node, atlas: string, options: EffectOptions = {}, done?: () => void): Movie {
  const effect = pinnedMovie(parent, atlas, { ...options, loop: false });
  effect.once('end', () => {
    effect.destroy();
    done?.();
  });
  return effect;
}

/** A picture pinned by a point of itself, 0 to 1 each way, even when it later shows another file. */
export function pinnedPicture(
  parent: Node | null,
  { anchorX = 0.5, anchorY = 0.5, ...options }: PictureOptions & { anchorX?: number; anchorY?: number },
): Picture {
  const shown = picture(parent, options);
  const pin = () => shown.pivot.set(shown.width * anchorX, shown.height * anchorY);
  shown.on('ready', pin);
  pin();
  return shown;
}
