// Writes the configuration tables and texts of every language pack from the content that people edit.
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { texts } from '../../content/texts';
import { bannedWords, documents } from '../../content/texts/documents';
import { packs } from './languages';
import { wantedPictures } from './pictures';
import { tables } from './tables';
import { documentFile, langPackFile, tableFiles, textFile } from './xml';

const target = 'build/res';

function write(path: string, content: string) {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, content);
}

for (const { folder } of packs) {
  for (const [name, content] of tableFiles(tables, folder)) write(join(target, folder, name), content);
  write(join(target, folder, 'lang.xml'), textFile(texts, folder));
  for (const [name, document] of Object.entries(documents))
    write(join(target, folder, `${name}.txt`), documentFile(document, folder));
}
// Read before a pack is chosen, so these speak the default language.
for (const [name, document] of Object.entries(documents)) write(join(target, `${name}.txt`), documentFile(document, 'cn'));
write(join(target, 'badword.dic'), `${bannedWords.join('\n')}\n`);
for (const name of ['channel.js', 'manifest.webmanifest']) write(join(target, name), readFileSync(join('content', name), 'utf8'));
write(join(target, 'langpack.xml'), langPackFile());
write('build/pictures-wanted.txt', `${wantedPictures().join('\n')}\n`);
