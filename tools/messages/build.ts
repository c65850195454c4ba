// Turns the message catalogue into TypeScript. Does nothing while the result is newer than every file of the catalogue.
import { execFileSync } from 'node:child_process';
import { existsSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const folder = fileURLToPath(new URL('../../src/protocol/', import.meta.url));
const catalogue = join(folder, 'catalogue');
const generated = join(folder, 'generated');
/** Written last, so that its time tells whether all is up to date. */
const index = join(generated, 'index.ts');

/**
 * Each name becomes part of an identifier below, so a file name may hold only characters that
 * TypeScript allows there; a hyphen would break the index.
 */
const families = readdirSync(catalogue).map((file) => file.replace('.proto', ''));
const changedAt = (path: string) => statSync(path).mtimeMs;
/**
 * The folder counts as a source too: deleting a file changes only the folder's time.
 */
const sources = [catalogue, ...families.map((name) => join(catalogue, `${name}.proto`))];

if (!existsSync(index) || sources.some((path) => changedAt(path) > changedAt(index))) {
  // Clears modules of deleted families, and the index with them, so a run that fails below is
  // repeated next time.
  rmSync(generated, { recursive: true, force: true });
  const program = (name: string) =>
    join(dirname(createRequire(import.meta.url).resolve(`@bufbuild/${name}/package.json`)), 'bin', name);
  const plugin = { local: [process.execPath, program('protoc-gen-es')], out: generated, opt: ['target=ts'] };
  const template = JSON.stringify({ version: 'v2', plugins: [plugin] });
  // Throws when the generator fails, which keeps the index from being written.
  execFileSync(process.execPath, [program('buf'), 'generate', '--template', template], { cwd: catalogue, stdio: 'inherit' });
  // `export *` brings no names into the index's own scope, so the array needs the imports as well.
  const lines = [
    ...families.map((name) => `import { file_${name} } from './${name}_pb';`),
    ...families.map((name) => `export * from './${name}_pb';`),
    `export const files = [${families.map((name) => `file_${name}`).join(', ')}];`,
  ];
  writeFileSync(index, `${lines.join('\n')}\n`);
}
