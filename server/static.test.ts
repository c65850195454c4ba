/*
 * Starts a real HTTP server over a temporary folder and checks what clients receive: compressed
 * copies, ranges, caching headers and version tables. Requests go to the tables first, then to the
 * files, and end as 404 if neither answers. The tests share the folder, the server and one map of
 * versions, which is taken before the first request, so files that later tests add have no
 * version.
 */
import { once } from 'node:events';
import { appendFileSync, mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { type AddressInfo, connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, it } from 'vitest';
import { compress } from '../tools/compress';
import { serveFiles, serveVersions, versionsIn } from './static';

const home = mkdtempSync(join(tmpdir(), 'static-'));
const folder = join(home, 'web');
/**
 * 7,000 bytes of one repeated word: they shrink far more than tenfold, and byte 7 begins the
 * second "roll".
 */
const code = 'roll();'.repeat(1000);
mkdirSync(folder);
writeFileSync(join(folder, 'game.js'), code);
writeFileSync(join(home, 'secret.txt'), 'secret');
await compress(folder);

const versions = versionsIn(folder);
const [tables, files] = [serveVersions(versions), serveFiles(folder, versions)];
const server = createServer((request, response) => {
  tables(request, response, () => files(request, response, () => response.writeHead(404).end()));
});
await once(server.listen(0, '127.0.0.1'), 'listening');
const { port } = server.address() as AddressInfo;
/**
 * Unless told otherwise, fetch asks for compression and unpacks the body, while content-length
 * remains that of the packed bytes.
 */
const get = (path: string, headers = {}) => fetch(`http://127.0.0.1:${port}/${path}`, { headers });

afterAll(() => {
  server.close();
  // Connections that fetch keeps alive could otherwise outlast the tests.
  server.closeAllConnections();
  rmSync(home, { recursive: true });
});

it('sends compressed files to clients that accept them, and answers range requests', async () => {
  const packed = await get('game.js');
  expect(Number(packed.headers.get('content-length'))).toBeLessThan(code.length / 10);
  expect(await packed.text()).toBe(code);
  const plain = await get('game.js', { 'accept-encoding': 'identity' });
  expect([plain.headers.get('content-encoding'), await plain.text()]).toEqual([null, code]);
  const part = await get('game.js', { range: 'bytes=7-10' });
  expect([part.status, await part.text()]).toEqual([206, 'roll']);
  expect(await (await get('game.js', { range: 'bytes=10-7' })).text()).toBe(code);
});

it('lets browsers cache a file for good when they request its current version', async () => {
  const [names, words] = await Promise.all(
    ['allfiles', 'filetable1'].map(async (name) => (await get(`update/${name}.txt`)).text()),
  );
  expect(names).toBe('/game.js');
  const keeping = async (version: string) => (await get(`game.js?${version}`)).headers.get('cache-control');
  // The table's line reads "v version"; without its first two signs it is the bare version.
  expect([await keeping(words.slice(2)), await keeping('older')]).toEqual(['public, max-age=31536000, immutable', 'no-cache']);
});

it('sends the new content of a file that was edited after its compression', async () => {
  const path = join(folder, 'channel.js');
  writeFileSync(path, 'old');
  await compress(folder);
  writeFileSync(path, 'new');
  // A copy counts as outdated only if the original is strictly newer. Two quick writes could tie,
  // hence the extra second.
  utimesSync(path, Date.now() / 1000, Date.now() / 1000 + 1);
  expect(await (await get('channel.js')).text()).toBe('new');
});

it('sends a file again only when it has changed', async () => {
  writeFileSync(join(folder, 'news.txt'), 'old');
  const first = await get('news.txt');
  expect(await first.text()).toBe('old');
  const known = { 'if-none-match': first.headers.get('etag')! };
  expect((await get('news.txt', known)).status).toBe(304);
  // The length goes from 3 to 5, so the etag differs even if both writes share a millisecond.
  writeFileSync(join(folder, 'news.txt'), 'newer');
  expect(await (await get('news.txt', known)).text()).toBe('newer');
});

it('sends no more of a file than it has announced, though the file grows meanwhile', async () => {
  const path = join(folder, 'growing.txt');
  writeFileSync(path, '.'.repeat(2_000_000));
  // A raw socket shows surplus bytes, which fetch would not count as part of the body.
  const socket = connect(port, '127.0.0.1');
  socket.write('GET /growing.txt HTTP/1.1\r\nHost: test\r\nConnection: close\r\n\r\n');
  let heard = '';
  for await (const chunk of socket) {
    // The first chunk brings the announced length, so the file grows only after that is fixed.
    if (!heard) appendFileSync(path, 'more');
    heard += chunk;
  }
  expect(heard.slice(heard.indexOf('\r\n\r\n') + 4)).toHaveLength(2_000_000);
});

it('serves nothing outside its folder', async () => {
  // The slash is encoded because fetch would resolve a plain "../" before sending it.
  expect((await get('..%2Fsecret.txt')).status).toBe(404);
});
