/**
 * Draws all pictures into build/res: npm run art -- [--sheet] [only…]
 * With names after it ("library", "effect/", "bg/skin", "dice/sz_fire"), only what starts with one of them is drawn.
 * "--sheet" also writes contact sheets.
 */
import { existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { languages, type Picture, Recipe } from '../../content/art/recipe';
import { draw } from './draw';
import { buildFonts } from './fonts';
import { missingPictures } from './missingPictures';
import { makePlan, root, usualScale } from './plan';
import { artOf, drawnNames, merged, readRecipes } from './recipes';
import { writeSheet } from './sheet';
import { standIns } from './standin';

/**
 * Options are left out here, so `--sheet` alone still counts as a full build.
 */
const only = process.argv.slice(2).filter((argument) => !argument.startsWith('--'));

/** The part of a recipe that was asked for: an atlas is drawn whole, loose files one by one. */
function chosen(recipe: Recipe): Recipe[] {
  const { kind, name, pictures, skeletons, options } = recipe;
  const asked = (path: string) => only.some((start) => path.startsWith(start));
  // An exact name takes the whole recipe, as does a call without names.
  if (!only.length || only.includes(name)) return [recipe];
  // These kinds cannot be split: either a given start fits the recipe's name, or nothing of it is
  // drawn.
  if (kind === 'atlas' || kind === 'animation') return asked(name) ? [recipe] : [];
  // Keeps the entries whose full path fits. With `dice/sz_fire`, the recipe `dice` keeps its keys
  // that begin with `sz_fire`.
  const some = <T>(entries: Record<string, T>) =>
    Object.fromEntries(Object.entries(entries).filter(([key]) => asked(`${name}/${key}`)));
  const part = new Recipe(kind, name, some(pictures), some(skeletons), options);
  // A recipe with nothing left is dropped, so that no empty one reaches the plan.
  return Object.keys({ ...part.pictures, ...part.skeletons }).length ? [part] : [];
}

const writeJson = (path: string, content: object) => {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, JSON.stringify(content));
};

/**
 * A folder that does not exist yet counts as empty. Backslashes become slashes, so that the names
 * can be compared with the paths in `built`.
 */
const filesIn = (folder: string) =>
  existsSync(folder) ? readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((name) => name.replaceAll('\\', '/')) : [];

/** Deletes files that are no longer drawn, and lists for the client the pictures of each atlas and the files of each pack. */
function finish(recipes: Recipe[], built: Set<string>) {
  for (const folder of ['art', ...languages]) {
    for (const name of filesIn(`${root}/${folder}`)) {
      const path = `${root}/${folder}/${name}`;
      // Only these three endings are removed, so other files, such as `pictures.json`, stay.
      if (/\.(webp|atlas|sk)$/.test(name) && !built.has(path)) rmSync(path);
    }
  }
  // An animation is listed with no pictures of its own, an atlas with the full path of each.
  const atlases = recipes
    .filter(({ kind }) => kind === 'atlas' || kind === 'animation')
    .map(({ kind, name, pictures }) => [name, kind === 'atlas' ? Object.keys(pictures).map((key) => `${name}/${key}`) : []]);
  const packs = languages.map((language) => {
    const own = `${root}/${language}/`;
    // Paths in a pack are relative to the folder of its language.
    return [language, [...built].filter((path) => path.startsWith(own)).map((path) => path.slice(own.length))];
  });
  writeJson(`${root}/art/pictures.json`, {
    scale: usualScale,
    atlases: Object.fromEntries(atlases),
    packs: Object.fromEntries(packs),
  });
}

const started = performance.now();
const fontFiles = await buildFonts();
const written = await readRecipes();
const missing = missingPictures(drawnNames(written));
const recipes = merged([...written, ...standIns(missing)]).flatMap(chosen);
const { jobs, files } = makePlan(recipes);
const { results, drawn } = await draw(jobs, fontFiles);
// The content of these files depends on the drawing results, so they can be written only now.
for (const [path, content] of files) writeJson(path, content(results));
// In a partial build `built` knows only the chosen files, and `finish` would delete all other
// pictures.
if (!only.length) {
  finish(recipes, new Set([...files.keys(), ...[...results.values()].flatMap(({ pages }) => pages)]));
  writeFileSync('build/pictures-missing.txt', missing.map((name) => `${name}\n`).join(''));
}
if (process.argv.includes('--sheet')) {
  for (const { name, pictures, skeletons } of recipes) {
    // Skeleton parts have no names of their own and are labelled with the skeleton and their
    // position, such as `sz_fire 0`.
    const parts = Object.entries(skeletons).flatMap(([skeleton, { pictures: list }]) =>
      list.map((part, i): [string, Picture] => [`${skeleton} ${i}`, part]),
    );
    console.log(writeSheet(name, [...Object.entries(pictures), ...parts], (picture) => artOf(picture), fontFiles));
  }
}
if (missing.length) console.log(`Stand-ins, since no recipe draws them: ${missing.join(', ')}`);
// `drawn` counts only the jobs that were done anew; the rest came from the cache.
console.log(`Art: ${drawn} of ${jobs.length} files drawn in ${((performance.now() - started) / 1000).toFixed(1)} s`);
