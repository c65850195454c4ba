import { appendFileSync, readFileSync } from 'node:fs';
import type { Plugin } from 'vite';

const read = (path: string) => readFileSync(`node_modules/${path}`, 'utf8');

/**
 * Vite collects the licences of the libraries in the page, but of this one only the name, since it ships no text: one notice
 * stands in its code, and TypeScript has the other licence.
 */
export const addMissingLicences = (file: string): Plugin => ({
  name: 'licences',
  apply: 'build',
  writeBundle() {
    const [notice] = read('@bufbuild/protobuf/dist/esm/wire/varint.js').match(/^(\/\/.*\n)+/)!;
    const texts = ['## @bufbuild/protobuf, in full', notice.replaceAll(/^\/\/ ?/gm, ''), read('typescript/LICENSE')];
    appendFileSync(file, `\n${texts.join('\n\n')}`);
  },
});
