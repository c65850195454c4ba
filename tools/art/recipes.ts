/*
 * Loads the recipes from content/art and turns their pictures into SVG markup. Art may be a
 * function that receives a translator for its words, and whether it is one decides if a picture is
 * drawn once or for each language. Recipes of the same kind and name can be joined into one, and
 * the names drawn are given without endings, so that they can be compared with the names the game
 * asks for.
 */
import { readdirSync } from 'node:fs';
import { pathToFileURL } from 'node:url';
import { svg } from '../../content/art/kit';
import { type Language, type Picture, Recipe, type Say } from '../../content/art/recipe';
import { toTraditional } from '../../content/texts/traditional';

const sayIn: Record<Language, Say> = {
  cn: (simplified) => simplified,
  // The conversion runs only where the art gives no traditional text of its own.
  tw: (simplified, _english, traditional = toTraditional(simplified)) => traditional,
  en: (_simplified, english) => english,
};
export const isWorded = ({ art }: Picture) => typeof art === 'function';
export const artOf = ({ art }: Picture, language: Language = 'en') => (typeof art === 'function' ? art(sayIn[language]) : art);
export const markupOf = (picture: Picture, language?: Language) =>
  svg(picture.width, picture.height, artOf(picture, language), picture.margin);

/** Every recipe that a file of content/art exports, alone or in a list. */
export async function readRecipes(): Promise<Recipe[]> {
  const files = readdirSync('content/art', { recursive: true, encoding: 'utf8' }).filter((name) => /(?<!\.test)\.ts$/.test(name));
  // Sorting fixes the order of the recipes whatever order the folder is listed in, and Promise.all
  // keeps it. That order decides who wins in merged.
  const modules = await Promise.all(files.sort().map((name) => import(pathToFileURL(`content/art/${name}`).href)));
  return modules.flatMap((module) => Object.values(module).flat()).filter((value): value is Recipe => value instanceof Recipe);
}

/** An atlas may be written in several files: its recipes become one. */
export function merged(recipes: Recipe[]): Recipe[] {
  const found = new Map<string, Recipe>();
  for (const recipe of recipes) {
    const key = `${recipe.kind} ${recipe.name}`;
    const earlier = found.get(key);
    const pictures = { ...earlier?.pictures, ...recipe.pictures };
    const skeletons = { ...earlier?.skeletons, ...recipe.skeletons };
    // For a repeated picture or skeleton key the later recipe wins, but for options the earlier
    // one does: scales 1 and then 2 give 1.
    found.set(key, new Recipe(recipe.kind, recipe.name, pictures, skeletons, { ...recipe.options, ...earlier?.options }));
  }
  return [...found.values()];
}

const withoutEnding = (name: string) => name.replace(/\.\w+$/, '');

/** Names of all that recipes draw, without endings: "library/btnclose", "effect/combo", "library". */
export const drawnNames = (recipes: Recipe[]): Set<string> =>
  new Set(
    recipes.flatMap(({ kind, name, pictures, skeletons }) => {
      // An animation counts only under its own name, an atlas under its own and those of its
      // contents.
      const inside =
        kind === 'animation' ? [] : Object.keys({ ...pictures, ...skeletons }).map((key) => `${name}/${withoutEnding(key)}`);
      return kind === 'atlas' || kind === 'animation' ? [name, ...inside] : inside;
    }),
  );
