// Writes every sound of content/sound as MP3 and OGG. What has not changed since the last build is kept.
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createMp3Encoder, createOggEncoder } from 'wasm-media-encoders';
import { effects } from '../../content/sound/effects';
import { tracks } from '../../content/sound/music';
import { RATE } from '../../content/sound/voices';
import { renderEffect, renderTrack } from './mix';

const root = join(import.meta.dirname, '../..');
const folder = join(root, 'build/res/art/sound');
const cacheFile = join(root, 'build/cache/sound.json');

/**
 * The text of these files goes into each hash, so an edit to one of them renders all sounds again.
 * The recipes are hashed one by one, so changing a single effect renders only that effect.
 */
const sources = ['tools/sound/build.ts', 'tools/sound/mix.ts', 'content/sound/score.ts', 'content/sound/voices.ts'];
const tools = sources.map((path) => readFileSync(join(root, path), 'utf8'));
const hash = (recipe: unknown) =>
  createHash('sha1')
    .update(JSON.stringify([recipe, tools]))
    .digest('hex');

type Encoder = Awaited<ReturnType<typeof createMp3Encoder>> | Awaited<ReturnType<typeof createOggEncoder>>;
function encode(encoder: Encoder, samples: Float32Array[]): Buffer {
  // The encoder hands out a view on its own memory, which the next call overwrites.
  const chunks: Uint8Array[] = [];
  // Feeds one second at a time. `subarray` stops at the end of the samples, so the last piece may
  // be shorter.
  for (let start = 0; start < samples[0].length; start += RATE)
    chunks.push(encoder.encode(samples.map((channel) => channel.subarray(start, start + RATE))).slice());
  // The encoder still holds back its last frames; without this the end of the sound would be
  // missing.
  chunks.push(encoder.finalize().slice());
  return Buffer.concat(chunks);
}

const mp3 = await createMp3Encoder();
const ogg = await createOggEncoder();
function write(name: string, samples: Float32Array[]) {
  const channels = samples.length as 1 | 2;
  // Configuring also resets the encoder after `finalize`, so one encoder per format serves all
  // sounds.
  mp3.configure({ sampleRate: RATE, channels, bitrate: channels === 2 ? 96 : 64 });
  writeFileSync(join(folder, `${name}.mp3`), encode(mp3, samples));
  ogg.configure({ sampleRate: RATE, channels, vbrQuality: 1 });
  writeFileSync(join(folder, `${name}.ogg`), encode(ogg, samples));
}

mkdirSync(folder, { recursive: true });
mkdirSync(join(cacheFile, '..'), { recursive: true });
const known: Record<string, string> = existsSync(cacheFile) ? JSON.parse(readFileSync(cacheFile, 'utf8')) : {};
/**
 * Collects the hash of each current recipe, kept or rendered. It later decides which files may
 * stay and becomes the next cache. Effects and tracks share these names, so a name may stand in
 * only one of them.
 */
const built: Record<string, string> = {};
let written = 0;

function build<Recipe>(recipes: Record<string, Recipe>, render: (recipe: Recipe) => Float32Array[]) {
  for (const [name, recipe] of Object.entries(recipes)) {
    built[name] = hash(recipe);
    // The files are checked as well as the hash, so deleting one of the pair by hand brings both
    // back.
    const isUpToDate = known[name] === built[name] && ['mp3', 'ogg'].every((type) => existsSync(join(folder, `${name}.${type}`)));
    if (isUpToDate) continue;
    write(name, render(recipe));
    written++;
  }
}
build(effects, renderEffect);
/** The game loops from inside the file, which therefore goes on for a quarter of a second into the next round. */
const withOverlap = (round: Float32Array) => new Float32Array(round.length + RATE / 4).map((_, i) => round[i % round.length]);
build(tracks, (track) => renderTrack(track).map(withOverlap));

// Must run after both `build` calls: until then `built` lacks the tracks, and their files would be
// removed.
for (const file of readdirSync(folder)) if (!(file.replace(/\.\w+$/, '') in built)) rmSync(join(folder, file));
// Written last, so a render that throws leaves the old hashes in place and the changed sounds are
// tried again next time.
writeFileSync(cacheFile, JSON.stringify(built));
console.log(`sound: ${Object.keys(built).length} sounds, ${written} written`);
