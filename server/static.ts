import { createHash } from 'node:crypto';
import { existsSync, readdirSync, statSync } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { join, sep } from 'node:path';
import { pipeline, type Readable, Transform } from 'node:stream';
import { gzipSync } from 'node:zlib';
import sirv from 'sirv';

type Serve = (request: IncomingMessage, response: ServerResponse, next: () => void) => void;

/** A word that changes with the file. */
const versionOf = ({ size, mtimeMs }: { size: number; mtimeMs: number }) =>
  `${size.toString(36)}-${Math.floor(mtimeMs).toString(36)}`;

/** The version of every resource by its path, as they are now. Compressed copies go by the name of their original. */
export function versionsIn(folder: string): Map<string, string> {
  const paths = readdirSync(folder, { recursive: true, encoding: 'utf8' }).filter((path) => !/\.(br|gz)$/.test(path));
  return new Map(
    paths.sort().flatMap((path) => {
      const info = statSync(join(folder, path));
      return info.isFile() ? [[`/${path.replaceAll(sep, '/')}`, versionOf(info)]] : [];
    }),
  );
}

/**
 * Serves two tables with the versions of all resources, so that browsers can keep these for good. For each file, one table
 * has a line "/path", and the other a line "v version".
 */
export function serveVersions(versions: Map<string, string>): Serve {
  const table = (lines: string[]) => {
    const plain = Buffer.from(lines.join('\n'));
    return { plain, packed: gzipSync(plain), tag: `W/"${createHash('sha1').update(plain).digest('base64url')}"` };
  };
  const tables = new Map([
    ['/update/allfiles.txt', table([...versions.keys()])],
    ['/update/filetable1.txt', table([...versions.values()].map((version) => `v ${version}`))],
  ]);
  return (request, response, next) => {
    const found = tables.get(request.url!.split('?', 1)[0]);
    if (!found) return next();
    const headers = {
      'Content-Type': 'text/plain; charset=utf-8',
      'Cache-Control': 'no-cache',
      Vary: 'Accept-Encoding',
      ETag: found.tag,
    };
    if (request.headers['if-none-match'] === found.tag) response.writeHead(304, headers).end();
    else if (!request.headers['accept-encoding']?.includes('gzip')) response.writeHead(200, headers).end(found.plain);
    else response.writeHead(200, { ...headers, 'Content-Encoding': 'gzip' }).end(found.packed);
  };
}

/** Cuts off what a build adds to a file while it is being sent: the browser would take it for the start of the next reply. */
function atMost(length: number): Transform {
  let left = length;
  return new Transform({
    transform(chunk: Buffer, _encoding, done) {
      const part = chunk.subarray(0, left);
      left -= part.length;
      done(null, part);
    },
  });
}

/** Whether the file has been edited since its compressed copies were made. */
function isEdited(path: string): boolean {
  const [original, copy] = [path, `${path}.gz`].map((one) => existsSync(one) && statSync(one, { throwIfNoEntry: false }));
  return !!original && !!copy && original.mtimeMs > copy.mtimeMs;
}

/** Serves the files below a folder, or the compressed copies that the build has put beside them. */
export function serveFiles(folder: string, versions?: Map<string, string>): Serve {
  const serve = sirv(folder, {
    // Looks at the disk for each request, since a build may replace files under a running server.
    dev: true,
    etag: true,
    brotli: true,
    gzip: true,
    extensions: ['html'],
    setHeaders(response, path) {
      const isNamedByContent = path.startsWith('/assets/') || response.req.url!.endsWith(`?${versions?.get(path)}`);
      // What has no version in its address is asked for again, which costs one short reply.
      if (isNamedByContent) response.setHeader('Cache-Control', 'public, max-age=31536000, immutable');
      if (/\.(atlas|sk|dic)$/.test(path)) response.setHeader('Content-Type', 'application/octet-stream');
      // sirv only pipes: a download that is broken off would leave its file open, and a failed read end the process.
      response.once('pipe', (file: Readable) => {
        file.unpipe(response);
        pipeline(file, atMost(Number(response.getHeader('Content-Length'))), response, () => {});
      });
    },
  });
  return (request, response, next) => {
    if (request.method !== 'GET' && request.method !== 'HEAD') return next();
    // sirv throws on a range that ends before it begins, and misreads one without a beginning. The whole file answers both.
    const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(request.headers.range ?? '') ?? [];
    if (!from || (to && Number(to) < Number(from))) delete request.headers.range;
    else delete request.headers['accept-encoding'];
    const [path] = request.url!.split('?', 1);
    if (isEdited(join(folder, path.endsWith('/') ? `${path}index.html` : path))) delete request.headers['accept-encoding'];
    serve(request, response, next);
  };
}
