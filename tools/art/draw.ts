// Hands drawing jobs to processes and remembers their results, so that only what changed is drawn again.
import { fork } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import type { Job, Result } from './render';

const cacheFile = 'build/cache/art.json';
const worker = fileURLToPath(new URL('./render.ts', import.meta.url));
/**
 * The worker's source goes into every hash, so a change to it makes all cached results out of
 * date.
 */
const version = readFileSync(worker, 'utf8');

type CachedResult = Result & { hash: string };
const readCache = (): Record<string, CachedResult> => (existsSync(cacheFile) ? JSON.parse(readFileSync(cacheFile, 'utf8')) : {});

/** Results by target. A job that the rasteriser cannot draw is named in the error. */
export async function draw(jobs: Job[], fontFiles: string[]): Promise<{ results: Map<string, Result>; drawn: number }> {
  const known = readCache();
  const newResults: Record<string, CachedResult> = {};
  const hashes = new Map(
    jobs.map((job) => [job.target, createHash('sha1').update(version).update(JSON.stringify(job)).digest('hex')]),
  );
  // An equal hash is not enough: if one of its pages has been deleted, the job is drawn again.
  const isUpToDate = ({ target }: Job) =>
    known[target]?.hash === hashes.get(target) && known[target].pages.every((page) => existsSync(page));
  const size = ({ drawings }: Job) => drawings.reduce((sum, markup) => sum + markup.length, 0);
  // The length of the markup serves as an estimate of the work. The largest jobs go first, so that
  // no long one starts when the other processes are already done.
  const waiting = jobs.filter((job) => !isUpToDate(job)).sort((a, b) => size(b) - size(a));
  const drawn = waiting.length;
  const totalSize = waiting.reduce((sum, job) => sum + size(job), 0);
  let done = 0;

  // Each process takes its next job from the shared list when it has finished one. `shift` runs
  // without interruption between two awaits, so no job is handed out twice.
  const work = async () => {
    if (!waiting.length) return;
    const child = fork(worker);
    for (let job = waiting.shift(); job; job = waiting.shift()) {
      const { target } = job;
      const result = await new Promise<Result>((resolve, reject) => {
        child.once('message', (message) => resolve(message as Result));
        // A process that ends before it answers would otherwise leave this promise waiting for
        // good.
        child.once('exit', () => reject(new Error(`Drawing ${target} failed; is a filter or clip wholly outside its picture?`)));
        child.send({ job, fontFiles });
      });
      // Removes the `exit` listener of the finished job, which would otherwise pile up with each
      // further one.
      child.removeAllListeners();
      newResults[target] = { ...result, hash: hashes.get(target)! };
      done += size(job);
      // Reports the progress to the process that started this build, if it listens.
      process.send?.(done / totalSize);
    }
    // An idle child with an open channel would keep the build from ending.
    child.kill();
  };
  try {
    // No more processes than jobs are started, and none when everything is up to date.
    await Promise.all(Array.from({ length: Math.min(availableParallelism(), drawn) }, work));
  } finally {
    mkdirSync('build/cache', { recursive: true });
    // Also runs after a failure, so finished jobs need not be drawn again. Entries outside this
    // run are kept, and new results replace old ones.
    writeFileSync(cacheFile, JSON.stringify({ ...readCache(), ...newResults }));
  }
  // Jobs that were skipped get their result from the cache.
  return { results: new Map(jobs.map(({ target }) => [target, newResults[target] ?? known[target]])), drawn };
}
