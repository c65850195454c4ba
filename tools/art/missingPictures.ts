// Finds the pictures that the game asks for, by name in the code or in the tables, but that no recipe draws.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const quoted = /['"`](?:\$\{[^}]+\})?((?:[\w${}.()[\] +-]+\/)*[\w${}.()[\] +-]+\.(?:png|jpg|atlas))['"`]/g;
const placeholder = /\$\{[^}]*\}/;

function namedInCode(): string[] {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (name) => name.endsWith('.ts') && !/\.test\.ts$|generated|\bbench\b/.test(name),
  );
  return files.flatMap((name) => [...readFileSync(join('src', name), 'utf8').matchAll(quoted)].map((match) => match[1]));
}

function namedInTables(): string[] {
  const list = 'build/pictures-wanted.txt';
  return existsSync(list) ? readFileSync(list, 'utf8').split('\n').filter(Boolean) : [];
}

/** Full names ("bg/a.png", "effect/b.atlas") of pictures that no recipe draws. `${…}` in a name matches any text. */
export function missingPictures(drawn: Set<string>): string[] {
  const stems = new Set([...drawn].map((name) => name.slice(name.lastIndexOf('/') + 1)));
  const missing = new Set<string>();
  for (const written of new Set([...namedInCode(), ...namedInTables()])) {
    const name = written.replace(/^(cn|tw|en|art)\//, '').replace(/^res\/atlas\//, '');
    const stem = name.replace(/\.\w+$/, '');
    const last = stem.slice(stem.lastIndexOf('/') + 1);
    if (!/^(\w|\$\{)/.test(name) || last.replace(placeholder, '') === '') continue;
    // The folder of a bare name is in some constant, so a picture of that name in any folder will do.
    const isBare = !name.includes('/') && !name.endsWith('.atlas');
    const candidates = isBare ? stems : drawn;
    const full = isBare ? `bg/${name}` : name;
    if (!placeholder.test(stem)) {
      if (!candidates.has(stem)) missing.add(full);
      continue;
    }
    const pattern = new RegExp(
      `^${stem
        .split(placeholder)
        .map((part) => part.replace(/\W/g, '\\$&'))
        .join('.+')}$`,
    );
    if (![...candidates].some((known) => pattern.test(known))) missing.add(full.replace(new RegExp(placeholder, 'g'), '0'));
  }
  return [...missing].sort();
}
