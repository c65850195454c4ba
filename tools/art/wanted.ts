// Which pictures the game asks for: names quoted in the code, and those that the tables' build lists.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Folders of loose files; any other folder is an atlas. */
export const looseFolders = ['bg', 'icon', 'monster', 'buff', 'skill', 'rank', 'photo', 'dice', 'activebanner', 'treasuryicon'];

const codeFiles = () =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((name) => /\.ts$/.test(name) && !/\.test\.ts$|generated|\bbench\b/.test(name))
    .map((name) => join('src', name));

/** "library/a.png", "bg/b.jpg", "effect/c.atlas". `${…}` stands for one digit where nothing drawn fits. */
export function wantedPictures(drawn: Set<string>): Set<string> {
  const quoted = /['"`](?:\$\{[^}]+\})?((?:[\w${}.()[\] +-]+\/)*[\w${}.()[\] +-]+\.(?:png|jpg|atlas))['"`]/g;
  const named = codeFiles().flatMap((path) => [...readFileSync(path, 'utf8').matchAll(quoted)].map((match) => match[1]));
  const list = 'build/pictures-wanted.txt';
  if (existsSync(list)) named.push(...readFileSync(list, 'utf8').split('\n').filter(Boolean));
  const wanted = new Set<string>();
  for (const written of named) {
    if (/^\W/.test(written)) continue;
    const name = written.replace(/^(cn|tw|en|art)\//, '').replace(/^res\/atlas\//, '');
    const full = name.includes('/') || name.endsWith('.atlas') ? name : `bg/${name}`;
    if (!full.includes('${') && !full.includes('}')) wanted.add(full);
    else if (/(^|\/)\$\{[^}]*\}\.\w+$/.test(full)) continue;
    else {
      const escaped = full.split(/\$\{[^}]*\}/).map((part) => part.replace(/[.*+?^()|[\]\\{}$]/g, '\\$&'));
      const pattern = new RegExp(`^${escaped.join('.+')}$`);
      if ([...drawn].some((known) => pattern.test(known))) continue;
      for (let digit = 0; digit < 6; digit++) wanted.add(full.replace(/\$\{[^}]*\}/g, String(digit)));
    }
  }
  return wanted;
}
