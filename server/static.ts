import { createReadStream } from 'node:fs';
import { readFile, realpath, stat } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { versionOf } from './versions';

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.atlas': 'application/json',
  '.xml': 'text/xml; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.fnt': 'text/plain; charset=utf-8',
  '.dic': 'text/plain; charset=utf-8',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.mp3': 'audio/mpeg',
  '.ogg': 'audio/ogg',
  '.wasm': 'application/wasm',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
};

interface Found {
  name: string;
  size: number;
  version: string;
}

/** Answers GET and HEAD with the first file of that name below one of the folders; false when there is none. */
export async function serveFile(folders: string[], request: IncomingMessage, response: ServerResponse): Promise<boolean> {
  if (request.method !== 'GET' && request.method !== 'HEAD') return false;
  const path = decodedPath(request.url ?? '/');
  if (path === undefined) return false;
  for (const folder of folders) {
    const file = await findFile(folder, path);
    if (!file) continue;
    const type = types[extname(file.name)] ?? 'application/octet-stream';
    const isText = /^text|json|svg/.test(type);
    const isPacked = isText && !request.headers.range && /\bgzip\b/.test(request.headers['accept-encoding'] ?? '');
    const tag = `"${file.version}${isPacked ? '-gzip' : ''}"`;
    const isNamedByContent = path.startsWith('/assets/') || request.url!.endsWith(`?${file.version}`);
    response.setHeader('Content-Type', type);
    if (isText) response.setHeader('Vary', 'Accept-Encoding');
    response.setHeader('ETag', tag);
    response.setHeader('Accept-Ranges', 'bytes');
    // What has no version in its address is asked for again, which costs one short reply.
    response.setHeader('Cache-Control', isNamedByContent ? 'public, max-age=31536000, immutable' : 'no-cache');
    if (request.headers['if-none-match'] === tag) response.writeHead(304).end();
    else if (isPacked) await sendPacked(file, response);
    else sendRange(file, request, response);
    return true;
  }
  return false;
}

const packedFiles = new Map<string, { version: string; bytes: Buffer }>();

/** Code and tables shrink to a quarter. Each version of a file is packed once. */
async function sendPacked({ name, version }: Found, response: ServerResponse): Promise<void> {
  let packed = packedFiles.get(name);
  if (packed?.version !== version) {
    packed = { version, bytes: await promisify(gzip)(await readFile(name), { level: 9 }) };
    packedFiles.set(name, packed);
  }
  response.writeHead(200, { 'Content-Encoding': 'gzip', 'Content-Length': packed.bytes.length }).end(packed.bytes);
}

function sendRange({ name, size }: Found, request: IncomingMessage, response: ServerResponse): void {
  const range = parseRange(request.headers.range, size);
  if (range === 'invalid') {
    response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
    return;
  }
  const { start, end } = range ?? { start: 0, end: size - 1 };
  response.setHeader('Content-Length', end - start + 1);
  if (range) response.setHeader('Content-Range', `bytes ${start}-${end}/${size}`);
  response.writeHead(range ? 206 : 200);
  if (request.method === 'HEAD' || size === 0) {
    response.end();
    return;
  }
  const stream = createReadStream(name, { start, end });
  stream.on('error', () => response.destroy());
  response.on('close', () => stream.destroy());
  stream.pipe(response);
}

function decodedPath(url: string) {
  try {
    const path = decodeURIComponent(url.split(/[?#]/, 1)[0]);
    return path.includes('\0') ? undefined : path;
  } catch {
    return undefined;
  }
}

async function findFile(folder: string, path: string): Promise<Found | undefined> {
  const name = resolve(folder, `.${path.endsWith('/') ? `${path}index.html` : path}`);
  if (!name.startsWith(resolve(folder) + sep)) return undefined;
  try {
    // A link that leads out of the folder is no file of ours.
    const [real, root] = await Promise.all([realpath(name), realpath(folder)]);
    const info = await stat(real);
    return real.startsWith(join(root, sep)) && info.isFile()
      ? { name: real, size: info.size, version: versionOf(info) }
      : undefined;
  } catch {
    return undefined;
  }
}

function parseRange(header: string | undefined, size: number): { start: number; end: number } | 'invalid' | undefined {
  const match = header && /^bytes=(\d*)-(\d*)$/.exec(header);
  if (!match || (!match[1] && !match[2])) return undefined;
  const start = match[1] ? Number(match[1]) : Math.max(0, size - Number(match[2]));
  const end = match[1] && match[2] ? Math.min(Number(match[2]), size - 1) : size - 1;
  return start > end || start >= size ? 'invalid' : { start, end };
}
