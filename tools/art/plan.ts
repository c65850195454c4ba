// Works out what to draw and which files tell the client where it lies.
import { posix } from 'node:path';
import { type Language, languages, type Picture, type Recipe } from '../../content/art/recipe';
import { type AtlasFile, type AtlasFrame, fileNameOf, type SkeletonFile } from '../../src/engine/formats';
import { isWorded, markupOf } from './recipes';
import type { Job, Result } from './render';

/**
 * The posix variants keep forward slashes in the page paths on every platform.
 */
const { dirname, relative } = posix;

export const root = 'build/res';
/** Page pixels per design pixel: of loose pictures always, of atlases and skeletons unless they say otherwise. */
export const usualScale = 1.5;

/**
 * A job is known by its target. Each function in files looks its results up under that target, so
 * it may run only when the results of the jobs it reads are in the map.
 */
export interface Plan {
  jobs: Job[];
  /** Written once the pictures are drawn, by path. */
  files: Map<string, (results: Map<string, Result>) => AtlasFile | SkeletonFile>;
}

/**
 * The path has no ending: the renderer adds .webp to it, with a page number where pages are
 * numbered, and the callers here add .sk or .atlas.
 */
const pathOf = (folder: string, name: string) => `${root}/${folder}/${fileNameOf(name)}`;

/**
 * A picture with words gives one job per language, each in that language's folder; one without
 * words gives a single job under art. Nothing is added to files, since a loose picture has no
 * frames to describe.
 */
const planPictures = ({ jobs }: Plan, { name, pictures }: Recipe) => {
  for (const [key, picture] of Object.entries(pictures)) {
    const draw = (folder: string, language?: Language) => {
      const target = pathOf(folder, `${name}/${key.replace(/\.\w+$/, '')}`);
      jobs.push({ target, scale: usualScale, packed: false, drawings: [markupOf(picture, language)] });
    };
    if (isWorded(picture)) for (const language of languages) draw(language, language);
    else draw('art');
  }
};

const planSkeletons = ({ jobs, files }: Plan, { name, skeletons }: Recipe) => {
  for (const [key, { pictures, clips, scale = usualScale }] of Object.entries(skeletons)) {
    const target = pathOf('art', `${name}/${key}`);
    // No language is passed, so a part with words is drawn in English. The .sk file has room for
    // one page name only, hence singlePage, with which the renderer throws if the parts need a
    // second page.
    jobs.push({ target, scale, packed: true, singlePage: true, drawings: pictures.map((part) => markupOf(part)) });
    files.set(`${target}.sk`, (results) => {
      const { pages, frames } = results.get(target)!;
      // Only the name after the last slash is kept, because the page lies in the same folder as
      // the .sk file.
      return { page: pages[0].slice(pages[0].lastIndexOf('/') + 1), scale, frames, clips };
    });
  }
};

interface Entry {
  recipe: Recipe;
  key: string;
  picture: Picture;
}

/**
 * The renderer stores frames by the index of the drawing, so entries must be the same list, in the
 * same order, as the job's drawings. Filtering by recipe therefore happens after the index is
 * used. With firstPage 2, a frame on page 0 of its own job becomes page 2 of the atlas.
 */
const framesOf = (recipe: Recipe, entries: Entry[], { frames }: Result, firstPage = 0): Record<string, AtlasFrame> =>
  Object.fromEntries(
    entries.flatMap((entry, i) => {
      const [page, ...rest] = frames[i];
      return entry.recipe === recipe ? [[`${recipe.name}/${entry.key}`, [page + firstPage, ...rest]]] : [];
    }),
  );

/**
 * Plans atlases that share their pages. Pictures with words lie on separate pages in each language pack; the pack then has an
 * atlas file of its own that refers to the common pages as well.
 */
const planAtlases = ({ jobs, files }: Plan, group: string, members: Recipe[]) => {
  // The members share pages, so one scale holds for the whole group: that of its first member.
  const scale = members[0].options.scale ?? usualScale;
  const entries = members.flatMap((recipe) =>
    Object.entries(recipe.pictures).map(([key, picture]) => ({ recipe, key, picture })),
  );
  const common = entries.filter(({ picture }) => !isWorded(picture));
  const worded = entries.filter(({ picture }) => isWorded(picture));
  const target = pathOf('art', `res/atlas/${group}`);
  // This job is planned even if every picture has words, because the functions below look up its
  // result in any case.
  jobs.push({ target, scale, packed: true, drawings: common.map(({ picture }) => markupOf(picture)) });
  const wordsOf = (language: Language) => pathOf(language, `res/atlas/${group}_words`);
  if (worded.length) {
    for (const language of languages) {
      const drawings = worded.map(({ picture }) => markupOf(picture, language));
      jobs.push({ target: wordsOf(language), scale, packed: true, drawings });
    }
  }
  for (const recipe of members) {
    const file = (folder: string) => pathOf(folder, `res/atlas/${recipe.name}.atlas`);
    // Pages are named from the folder of the atlas file. Seen from build/res/en/res/atlas/x.atlas,
    // the page build/res/art/res/atlas/g_0.webp becomes ../../../art/res/atlas/g_0.webp.
    const relativeTo = (atlas: string, pages: string[]) => pages.map((page) => relative(dirname(atlas), page));
    files.set(file('art'), (results) => {
      const drawn = results.get(target)!;
      return { pages: relativeTo(file('art'), drawn.pages), scale, frames: framesOf(recipe, common, drawn) };
    });
    // A member without worded pictures of its own needs only the file under art, even when others
    // in its group have words.
    if (!worded.some((entry) => entry.recipe === recipe)) continue;
    for (const language of languages) {
      files.set(file(language), (results) => {
        const [drawn, words] = [results.get(target)!, results.get(wordsOf(language))!];
        // The shift by drawn.pages.length relies on the common pages standing before the word
        // pages in the list below.
        const frames = { ...framesOf(recipe, common, drawn), ...framesOf(recipe, worded, words, drawn.pages.length) };
        return { pages: relativeTo(file(language), [...drawn.pages, ...words.pages]), scale, frames };
      });
    }
  }
};

/**
 * Loose pictures and skeletons are planned at once. The other kinds are first collected by group,
 * since their shared pages can be packed only when all members are known; a recipe without
 * options.pages forms a group under its own name.
 */
export function makePlan(recipes: Recipe[]): Plan {
  const plan: Plan = { jobs: [], files: new Map() };
  const groups = new Map<string, Recipe[]>();
  for (const recipe of recipes) {
    if (recipe.kind === 'pictures') planPictures(plan, recipe);
    else if (recipe.kind === 'skeletons') planSkeletons(plan, recipe);
    else {
      const group = recipe.options.pages ?? recipe.name;
      groups.set(group, [...(groups.get(group) ?? []), recipe]);
    }
  }
  for (const [group, members] of groups) planAtlases(plan, group, members);
  return plan;
}
