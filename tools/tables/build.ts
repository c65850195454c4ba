// Writes the configuration tables and texts of every language pack from the content that people edit.
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { texts } from '../../content/texts';
import { packs } from './languages';
import { wantedPictures } from './pictures';
import { tables } from './tables';
import { langPackFile, tableFiles, textFile } from './xml';

const target = 'build/res';

function write(path: string, content: string) {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}

for (const { folder } of packs) {
  for (const [name, content] of tableFiles(tables, folder)) write(join(target, folder, name), content);
  write(join(target, folder, 'lang.xml'), textFile(texts, folder));
}
write(join(target, 'langpack.xml'), langPackFile());
write('build/pictures-wanted.txt', `${wantedPictures().join('\n')}\n`);
