/**
 * Draws all pictures into build/res: npx tsx tools/art/build.ts [--sheet] [only…]
 * With names after it ("library", "effect/", "bg/skin", "dice/sz_fire"), only what starts with one of them is drawn; "--sheet" also writes contact sheets.
 */
import { existsSync, mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { pathToFileURL } from 'node:url';
import { svg } from '../../content/art/kit';
import type { AtlasFile, AtlasFrame, SkeletonFile } from '../../src/engine/formats';
import { draw } from './draw';
import { buildFonts } from './fonts';
import { defineAnimation, defineAtlas, definePictures, type Language, languages, type Picture, Recipe, type Say } from './recipe';
import type { Job, Result } from './render';
import { writeSheet } from './sheet';
import { standIn, standInFrames } from './standin';
import { looseFolders, wantedPictures } from './wanted';

const looseScale = 1.5;
const root = 'build/res';
const only = process.argv.slice(2).filter((argument) => !argument.startsWith('--'));
const wantedKeys = <T>(folder: string, entries: Record<string, T>) =>
  Object.fromEntries(Object.entries(entries).filter(([key]) => only.some((start) => `${folder}/${key}`.startsWith(start))));
/** The recipe as far as it was asked for: an atlas is drawn whole, loose files one by one. */
function chosen(recipe: Recipe): Recipe[] {
  const { kind, name, pictures, skeletons, options } = recipe;
  if (!only.length || only.includes(name)) return [recipe];
  if (kind === 'atlas' || kind === 'animation') return only.some((start) => name.startsWith(start)) ? [recipe] : [];
  const part = new Recipe(kind, name, wantedKeys(name, pictures), wantedKeys(name, skeletons), options);
  return Object.keys({ ...part.pictures, ...part.skeletons }).length ? [part] : [];
}

const speak: Record<Language, Say> = {
  cn: (simplified) => simplified,
  tw: (simplified, _english, traditional = simplified) => traditional,
  en: (_simplified, english) => english,
};
const worded = ({ art }: Picture) => typeof art === 'function';
const body = ({ art }: Picture, language: Language = 'en') => (typeof art === 'function' ? art(speak[language]) : art);
const markup = (picture: Picture, language?: Language) =>
  svg(picture.width, picture.height, body(picture, language), picture.margin);

async function readRecipes(): Promise<Recipe[]> {
  const files = readdirSync('content/art').filter((name) => /^(?!kit\.)[\w-]+\.ts$/.test(name));
  const modules = await Promise.all(files.sort().map((name) => import(pathToFileURL(`content/art/${name}`).href)));
  return modules.flatMap((module) => Object.values(module).flat()).filter((value): value is Recipe => value instanceof Recipe);
}

const frameName = (recipe: Recipe, key: string) => `${recipe.name}/${key}`;

/** Recipes that fill the gaps, and what they stand in for. */
function standIns(recipes: Recipe[]): { recipes: Recipe[]; missing: string[] } {
  const drawn = new Set(
    recipes.flatMap((recipe) =>
      recipe.kind === 'animation'
        ? [`${recipe.name}.atlas`]
        : Object.keys({ ...recipe.pictures, ...recipe.skeletons }).map((key) => frameName(recipe, key)),
    ),
  );
  const atlases = new Set(recipes.filter(({ kind }) => kind === 'atlas').map(({ name }) => `${name}.atlas`));
  const loose = (name: string) => name.replace(/\.\w+$/, '');
  const known = new Set([...drawn].map(loose));
  const missing = [...wantedPictures(drawn)].filter((name) => !known.has(loose(name)) && !atlases.has(name)).sort();
  const folders = new Map<string, Record<string, Picture>>();
  const added: Recipe[] = [];
  for (const name of missing) {
    if (name.endsWith('.atlas')) {
      const atlas = name.slice(0, -6);
      added.push(name.includes('/') ? defineAnimation(atlas, standInFrames(atlas)) : defineAtlas(atlas, {}));
      continue;
    }
    const cut = name.lastIndexOf('/');
    const folder = name.slice(0, cut);
    folders.set(folder, { ...folders.get(folder), [name.slice(cut + 1)]: standIn(name) });
  }
  for (const [folder, pictures] of folders) {
    added.push(looseFolders.includes(folder.split('/')[0]) ? definePictures(folder, pictures) : defineAtlas(folder, pictures));
  }
  return { recipes: added, missing };
}

/** An atlas may be written in several files: its recipes become one. */
function mergeAtlases(recipes: Recipe[]): Recipe[] {
  const merged = new Map<string, Recipe>();
  for (const recipe of recipes) {
    const key = `${recipe.kind} ${recipe.name}`;
    const earlier = merged.get(key);
    const pictures = { ...earlier?.pictures, ...recipe.pictures };
    const skeletons = { ...earlier?.skeletons, ...recipe.skeletons };
    merged.set(key, new Recipe(recipe.kind, recipe.name, pictures, skeletons, { ...recipe.options, ...earlier?.options }));
  }
  return [...merged.values()];
}

type Files = Map<string, (results: Map<string, Result>) => object>;

const writeJson = (path: string, content: object) => {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, JSON.stringify(content));
};
const base = (path: string) => path.slice(path.lastIndexOf('/') + 1);

/** What to draw, and the files that tell the client where it lies. */
function plan(recipes: Recipe[]) {
  const jobs: Job[] = [];
  const files: Files = new Map();
  const atlases: Record<string, string[]> = {};
  const packs: Record<string, string[]> = {};
  const groups = new Map<string, Recipe[]>();

  for (const recipe of recipes) {
    const { kind, name, pictures, skeletons, options } = recipe;
    if (kind === 'pictures') {
      for (const [key, picture] of Object.entries(pictures)) {
        const path = `${name}/${key.replace(/\.\w+$/, '')}`;
        const draw = (folder: string, language?: Language) =>
          jobs.push({
            target: `${root}/${folder}/${path}`,
            scale: looseScale,
            packed: false,
            drawings: [markup(picture, language)],
          });
        if (!worded(picture)) draw('art');
        else {
          for (const language of languages) {
            draw(language, language);
            packs[language] = [...(packs[language] ?? []), `${path}.webp`];
          }
        }
      }
    } else if (kind === 'skeletons') {
      for (const [key, { pictures: parts, clips }] of Object.entries(skeletons)) {
        const target = `${root}/art/${name}/${key}`;
        const scale = options.scale ?? 1.5;
        jobs.push({ target, scale, packed: true, alone: true, drawings: parts.map((part) => markup(part)) });
        files.set(`${target}.sk`, (results) => {
          const { pages, frames } = results.get(target)!;
          return { page: base(pages[0]), scale, frames, clips } satisfies SkeletonFile;
        });
      }
    } else {
      const group = options.pages ?? name;
      groups.set(group, [...(groups.get(group) ?? []), recipe]);
      atlases[name] = kind === 'atlas' ? Object.keys(pictures).map((key) => frameName(recipe, key)) : [];
    }
  }

  for (const [group, members] of groups) {
    const scale = members[0].options.scale ?? 1.5;
    const entries = members.flatMap((recipe) =>
      Object.entries(recipe.pictures).map(([key, picture]) => ({ recipe, key, picture })),
    );
    const shared = entries.filter(({ picture }) => !worded(picture));
    const words = entries.filter(({ picture }) => worded(picture));
    const target = `${root}/art/res/atlas/${group}`;
    jobs.push({ target, scale, packed: true, drawings: shared.map(({ picture }) => markup(picture)) });
    const framesOf = (recipe: Recipe, list: typeof entries, { frames }: Result, firstPage = 0): Record<string, AtlasFrame> =>
      Object.fromEntries(
        list.flatMap((entry, i) => {
          const [page, ...rest] = frames[i];
          return entry.recipe === recipe ? [[frameName(recipe, entry.key), [page + firstPage, ...rest]]] : [];
        }),
      );
    for (const recipe of members) {
      const up = '../'.repeat(recipe.name.split('/').length - 1);
      const page = (path: string) => up + path.slice(`${root}/art/res/atlas/`.length);
      files.set(`${root}/art/res/atlas/${recipe.name}.atlas`, (results) => {
        const result = results.get(target)!;
        return { pages: result.pages.map(page), scale, frames: framesOf(recipe, shared, result) } satisfies AtlasFile;
      });
      if (!words.some((entry) => entry.recipe === recipe)) continue;
      for (const language of languages) {
        const own = `${root}/${language}/res/atlas/${group}_words`;
        files.set(`${root}/${language}/res/atlas/${recipe.name}.atlas`, (results) => {
          const [common, worded] = [results.get(target)!, results.get(own)!];
          const pages = [
            ...common.pages.map((path) => `${up}../../../art/res/atlas/${page(path).slice(up.length)}`),
            ...worded.pages.map((path) => up + base(path)),
          ];
          const frames = { ...framesOf(recipe, shared, common), ...framesOf(recipe, words, worded, common.pages.length) };
          return { pages, scale, frames } satisfies AtlasFile;
        });
        packs[language] = [...(packs[language] ?? []), `res/atlas/${recipe.name}.atlas`, `res/atlas/${group}_words_0.webp`];
      }
    }
    if (words.length) {
      for (const language of languages) {
        const drawings = words.map(({ picture }) => markup(picture, language));
        jobs.push({ target: `${root}/${language}/res/atlas/${group}_words`, scale, packed: true, drawings });
      }
    }
  }
  return { jobs, files, index: { scale: looseScale, atlases, packs } };
}

/** Removes what earlier recipes left behind. */
function removeOthers(folder: string, built: Set<string>) {
  if (!existsSync(folder)) return;
  for (const name of readdirSync(folder, { recursive: true, encoding: 'utf8' })) {
    const path = `${folder}/${name.replaceAll('\\', '/')}`;
    if (/\.(webp|atlas|sk)$/.test(path) && !built.has(path)) rmSync(path);
  }
}

const started = performance.now();
const fontFiles = await buildFonts();
const written = await readRecipes();
const gaps = standIns(written);
const recipes = mergeAtlases([...written, ...gaps.recipes]);
const drawnNow = recipes.flatMap(chosen);
const { jobs, files, index } = plan(drawnNow);
const { results, drawn } = await draw(jobs, fontFiles);
for (const [path, content] of files) writeJson(path, content(results));
if (!only.length) {
  const built = new Set([...files.keys(), ...[...results.values()].flatMap(({ pages }) => pages)]);
  for (const folder of ['art', ...languages]) removeOthers(`${root}/${folder}`, built);
  writeJson(`${root}/art/pictures.json`, index);
  writeFileSync('build/pictures-missing.txt', gaps.missing.map((name) => `${name}\n`).join(''));
}
if (process.argv.includes('--sheet')) {
  for (const recipe of drawnNow) {
    const parts = Object.entries(recipe.skeletons).flatMap(([name, { pictures }]) =>
      pictures.map((part, i): [string, Picture] => [`${name} ${i}`, part]),
    );
    console.log(writeSheet(recipe.name, [...Object.entries(recipe.pictures), ...parts], (picture) => body(picture), fontFiles));
  }
}
if (gaps.missing.length) console.log(`Stand-ins for ${gaps.missing.length} pictures, listed in build/pictures-missing.txt`);
console.log(`Art: ${drawn} of ${jobs.length} files drawn in ${((performance.now() - started) / 1000).toFixed(1)} s`);
