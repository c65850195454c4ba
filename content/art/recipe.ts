/**
 * How pictures are written. Every file below "content/art" may export recipes; the build finds and draws them:
 *
 *   export const library = defineAtlas('library', {
 *     'btnclose.png': picture(52, 52, button(52, 52, { tone: 'red' }) + at(12, 9, icon(28, 'close'))),
 *     'title.png': picture(200, 60, (say) => ribbon(200, 60) + text(100, 40, say('胜利', 'Victory'), 34)), // word art
 *   });
 *   export const sparkle = defineAnimation('effect/dice_effect', [picture(…), picture(…)]);     // frames in playing order
 *   export const backgrounds = definePictures('bg', { 'nbg.jpg': picture(720, 1280, …) });      // loose files
 *   export const dice = defineSkeletons('dice', {
 *     sz_fire: { pictures: [picture(…)], clips: [{ name: 'x', duration: 800, parts: […] }] },
 *   });
 *
 * Sizes are design pixels. `margin` gives room to what reaches out of the box on every side; the picture grows by it and
 * its middle stays the pivot. `scale` is page pixels per design pixel: 1.5 unless an atlas is large or always blurred.
 * Atlases of one `pages` name share their pages: for small things that are always loaded together.
 * To see the drawings, `npm run art -- --sheet library` writes "build/sheets/library.png".
 */
import type { SkeletonClip } from '../../src/engine/formats';

export const languages = ['cn', 'tw', 'en'] as const;
export type Language = (typeof languages)[number];
/** Gives the words of the language being drawn; traditional Chinese is made from the simplified unless it is given. */
export type Say = (simplified: string, english: string, traditional?: string) => string;

export interface Picture {
  width: number;
  height: number;
  /** Markup by the kit; a function where the picture carries words. */
  art: string | ((say: Say) => string);
  margin: number;
}

export const picture = (width: number, height: number, art: Picture['art'], margin = 0): Picture => ({
  width,
  height,
  art,
  margin,
});

export interface SkeletonRecipe {
  pictures: Picture[];
  clips: SkeletonClip[];
  scale?: number;
}

export interface Options {
  scale?: number;
  pages?: string;
}

export class Recipe {
  constructor(
    readonly kind: 'atlas' | 'animation' | 'pictures' | 'skeletons',
    /** The atlas's name, or the folder of loose files. */
    readonly name: string,
    readonly pictures: Record<string, Picture>,
    readonly skeletons: Record<string, SkeletonRecipe>,
    readonly options: Options,
  ) {}
}

export const defineAtlas = (name: string, pictures: Record<string, Picture>, options: Options = {}) =>
  new Recipe('atlas', name, pictures, {}, options);

export const defineAnimation = (name: string, frames: Picture[], options: Options = {}) =>
  new Recipe('animation', name, Object.fromEntries(frames.entries()), {}, options);

/** Loose files share one scale, since there is no atlas file that could state it for each. */
export const definePictures = (folder: string, pictures: Record<string, Picture>) =>
  new Recipe('pictures', folder, pictures, {}, {});

/** Each skeleton keeps its scale, since those of one folder may come from several files. */
export function defineSkeletons(folder: string, skeletons: Record<string, SkeletonRecipe>, { scale }: Options = {}) {
  const scaled = Object.entries(skeletons).map(([name, skeleton]) => [name, { scale, ...skeleton }]);
  return new Recipe('skeletons', folder, {}, Object.fromEntries(scaled), {});
}
