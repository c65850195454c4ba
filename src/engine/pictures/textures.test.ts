/*
 * Tests loading from end to end: address lookup, shared atlases, batches, prefetching, and the
 * movies and skeletons that wait for their files. `files.read` is replaced by a lookup in an
 * in-memory disk that records each address, and time is moved by hand through `clock`. Most tests
 * therefore alternate between `clock.advance` for timed work and `settled` for pending promises.
 * State is shared between tests, so the hook before each one empties the stage and lets unused
 * sheets expire.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { assets } from '../assets';
import { files } from '../files';
import type { AtlasFile, SkeletonFile } from '../formats';
import { movie } from '../motion/movie';
import { skeleton } from '../motion/skeleton';
import { box } from '../node';
import { stage } from '../stage';
import { clock } from '../time';
import { textures } from './textures';

/** The start of a lossless picture of 300 × 150 pixels: enough to tell its size. */
const page = new Uint8Array(30);
page.set(new TextEncoder().encode('RIFF----WEBPVP8L'));
// A lossless WebP stores width - 1 and height - 1 in 14 bits each, right after its signature byte
// at offset 20.
new DataView(page.buffer).setUint32(21, 299 | (149 << 14), true);

/**
 * Sizes are in file pixels and are divided by the scale: the last two numbers of the first frame,
 * 90 and 30, show as 60 × 20.
 */
const atlas: AtlasFile = {
  pages: ['../../page.webp'],
  scale: 1.5,
  frames: { 'toys/a.png': [0, 0, 0, 60, 30, 15, 0, 90, 30], 'toys/b.png': [0, 60, 0, 60, 30, 0, 0, 60, 30] },
};
/**
 * The track in "jump" alternates times and offsets: y moves by -40 until 200 ms and is back at 0
 * at 400 ms.
 */
const figure: SkeletonFile = {
  page: 'figure.webp',
  scale: 1.5,
  frames: [[0, 0, 0, 30, 30, 0, 0, 30, 30]],
  clips: [
    { name: 'rest', duration: 1000, parts: [{ frame: 0, x: 5, y: 5 }] },
    {
      name: 'jump',
      duration: 400,
      parts: [
        { frame: 0, x: 0, y: 10, tracks: { y: [0, 0, 200, -40, 400, 0] } },
        { frame: 0, x: 1, y: 1 },
      ],
    },
  ],
};
const text = (content: unknown) => new TextEncoder().encode(JSON.stringify(content));
const disk: Record<string, Uint8Array> = {
  'art/pictures.json': text({
    scale: 1.5,
    atlases: { toys: ['toys/a.png', 'toys/b.png'] },
    packs: { en: ['res/atlas/toys.atlas', 'bg/title.webp'] },
  }),
  'art/res/atlas/toys.atlas': text(atlas),
  'art/page.webp': page,
  'art/bg/hills.webp': page,
  'art/dice/figure.sk': text(figure),
  'art/dice/figure.webp': page,
  'cn/lang.xml': new TextEncoder().encode('<texts/>'),
};

let asked: string[] = [];
/**
 * Kept so that the real function can be put back after the last test.
 */
const { read } = files;
/**
 * A real timer fires only after the promise callbacks already queued, so chains of mocked reads
 * can finish before the test goes on.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeAll(async () => {
  files.read = async (address) => {
    asked.push(address);
    if (!disk[address]) throw new Error(`${address} is not there`);
    return disk[address];
  };
  // Comes after the replacement above, so that the index is read from `disk`.
  await files.loadIndex();
});
afterAll(() => {
  files.read = read;
});
beforeEach(async () => {
  // Frees the sheets of the test before.
  stage.clear();
  clock.advance(60_000);
  await settled();
  clock.reset();
  clock.takeOver();
  // Emptied last, so that reads from the cleanup are not counted in the next test.
  asked = [];
});

it('finds files in the pack that has them, else among the shared ones', () => {
  // The index lists the title picture and the toys atlas for "en" only, so the same title asked
  // for in "cn" falls back to "art". Pictures change their ending to webp, while sounds, a name
  // without a folder and a full web address keep theirs.
  const cases = {
    'cn/bg/title.jpg': 'art/bg/title.webp',
    'en/bg/title.jpg': 'en/bg/title.webp',
    'icon/12.png': 'art/icon/12.webp',
    'en/res/atlas/toys.atlas': 'en/res/atlas/toys.atlas',
    'cn/bg/advert_1301.png': 'art/bg/free_1301.webp',
    'cn/sound/bg.mp3': 'art/sound/bg.mp3',
    'cn/lang.xml': 'cn/lang.xml',
    'langpack.xml': 'langpack.xml',
    'https://faces.example/7.png': 'https://faces.example/7.png',
  };
  for (const [url, address] of Object.entries(cases)) expect(files.address(url)).toBe(address);
});

it('loads an atlas once for all its pictures and frees it after the last user', async () => {
  // A user is just an object that is told apart by identity.
  const [one, two] = [{}, {}];
  const sizes: number[] = [];
  textures.use('toys/a.png', one, ({ width, height }) => sizes.push(width, height));
  textures.use('toys/b.png', two, () => sizes.push(0));
  textures.use('bg/hills.jpg', one, ({ width, height }) => sizes.push(width, height));
  // Dropped before the atlas arrives, so its callback must not run: a 0 in `sizes` would show that
  // it did.
  textures.drop('toys/b.png', two);
  await settled();
  expect(asked.sort()).toEqual(['art/bg/hills.webp', 'art/page.webp', 'art/res/atlas/toys.atlas']);
  // `sort` without a comparer orders numbers as text, hence 100 before 20.
  expect(sizes.sort()).toEqual([100, 20, 200, 60]);

  const shown = textures.get('toys/a.png')!;
  // The second user joins before the first leaves, so the sheet never runs out of users and
  // survives the minute.
  textures.use('toys/a.png', two);
  textures.drop('toys/a.png', one);
  clock.advance(60_000);
  await settled();
  expect([shown.destroyed, shown.source.destroyed]).toEqual([false, false]);
  textures.drop('toys/a.png', two);
  textures.drop('bg/hills.jpg', one);
  // Unused sheets are freed after a delay, not by the drop itself.
  clock.advance(60_000);
  await settled();
  expect([shown.destroyed, shown.source.destroyed, textures.get('toys/a.png')]).toEqual([true, true, undefined]);
});

it('closes a decoded bitmap when its picture is freed', async () => {
  const close = vi.fn();
  vi.stubGlobal('createImageBitmap', async () => ({ width: 300, height: 150, close }));
  textures.use('bg/hills.jpg', page);
  await settled();
  vi.unstubAllGlobals();
  // The bitmap is 300 wide and the scale 1.5, which gives 200.
  expect(textures.get('bg/hills.jpg')?.width).toBe(200);
  textures.drop('bg/hills.jpg', page);
  expect(close).not.toHaveBeenCalled();
  clock.advance(60_000);
  await settled();
  expect(close).toHaveBeenCalledOnce();
});

it('always reports the end of a batch, and whether all arrived', async () => {
  const good = [
    { url: 'cn/res/atlas/toys.atlas', kind: 'atlas' },
    { url: 'cn/lang.xml', kind: 'xml' },
    { url: 'cn/sound/bg.mp3', kind: 'sound' },
  ] as const;
  const parts: number[] = [];
  expect(await assets.load([...good], (part) => parts.push(part))).toBe(true);
  // Progress is reported once for each of the three files, as the share that is done.
  expect(parts).toEqual([1 / 3, 2 / 3, 1]);
  expect(assets.text('cn/lang.xml')).toBe('<texts/>');
  expect(textures.get('toys/b.png')?.width).toBe(40);
  // One missing picture makes the whole result false, but the promise still resolves.
  expect(await assets.load([...good, { url: 'cn/bg/none.jpg', kind: 'picture' }])).toBe(false);
  expect(await assets.load([])).toBe(true);
  // Each load holds its files once.
  assets.release([...good, ...good]);
});

it('gives a movie its size once its atlas has loaded, plays it by the clock and ends it once', async () => {
  const parent = box(stage);
  const film = movie(parent, { atlas: 'cn/res/atlas/toys.atlas', interval: 100, loop: false, hideAtRest: true, anchorX: 0.5 });
  let ends = 0;
  film.on('end', () => ends++);
  await settled();
  // The size comes from the first frame, 60 × 20, and an anchor of 0.5 puts the pivot at 30.
  expect([film.width, film.height, film.pivotX]).toEqual([60, 20, 30]);
  // Two frames of 100 ms end at 200, so 199 is the last moment before the end.
  clock.advance(199);
  expect(ends).toBe(0);
  clock.advance(1000);
  expect([ends, film.frame]).toEqual([1, 1]);
  film.play();
  clock.advance(1000);
  parent.destroy();
  expect(ends).toBe(1);
});

it('plays a clip chosen before its skeleton was loaded, and ends it at once if the file is missing', async () => {
  // The clip is named before the file is there, so the choice has to be remembered until the clips
  // are known.
  const one = skeleton(stage, { file: 'dice/figure.sk', clip: 'jump', loop: false });
  const lost = skeleton(stage, { file: 'dice/none.sk', clip: 0, loop: false });
  const ended: string[] = [];
  one.on('end', () => ended.push('one'));
  lost.on('end', () => ended.push('lost'));
  await settled();
  // No clock time has passed yet: the missing file alone ends the second one.
  expect(ended).toEqual(['lost']);
  // There are two clips, so 2 is one past the last index.
  expect([one.has('jump'), one.has(2)]).toEqual([true, false]);
  clock.advance(100);
  // At 100 ms the track is halfway to -40, so the first part lies at 10 - 20 = -10. The second has
  // no track and stays put.
  expect(one.quads.map(({ x, y }) => [x, Math.round(y)])).toEqual([
    [0, -10],
    [1, 1],
  ]);
  clock.advance(300);
  expect([ended, one.quads[0].y]).toEqual([['lost', 'one'], 10]);
  one.frame = 12;
  // Frame 12 falls on 200 ms, where the track is at its lowest: 10 - 40 = -30.
  expect([one.frame, one.quads[0].y]).toEqual([12, -30]);
  one.play('rest');
  // "rest" has a single part, so the second quad of "jump" must be gone.
  expect(one.quads.map(({ x }) => x)).toEqual([5]);
  one.destroy();
  lost.destroy();
});

it('ends a single play when its file hangs, and does not start it when the file arrives late', async () => {
  let arrive = () => {};
  const coming = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  // Holds the function that reads from `disk`. Calling `files.read` inside the mock would call the
  // mock again.
  const { read } = files;
  const hanging = vi.spyOn(files, 'read').mockImplementation((address) => coming.then(() => read(address)));
  const ended: string[] = [];
  const late = {
    movie: movie(stage, { atlas: 'cn/res/atlas/toys.atlas', interval: 100, loop: false }),
    skeleton: skeleton(stage, { file: 'dice/figure.sk', clip: 'jump', loop: false }),
  };
  for (const [name, motion] of Object.entries(late)) motion.on('end', () => ended.push(name));
  // The files have not arrived, so these six seconds can only end the plays by running out of
  // patience.
  clock.advance(6000);
  await settled();
  expect(ended).toEqual(['movie', 'skeleton']);
  arrive();
  await settled();
  clock.advance(6000);
  // The skeleton is ready now, yet six more seconds bring no further end, so the late file did not
  // start the play again.
  expect([late.skeleton.ready, ended.length]).toEqual([true, 2]);
  for (const motion of Object.values(late)) motion.destroy();
  hanging.mockRestore();
});

it('goes on prefetching past hanging requests, but never occupies more than three connections', async () => {
  // This promise never settles, so each request keeps its connection for good.
  const hanging = vi.spyOn(files, 'read').mockReturnValue(new Promise(() => {}));
  assets.prefetch(Array.from({ length: 9 }, (_, index) => ({ url: `bg/${index}.jpg`, kind: 'picture' })));
  // Goes in steps of one second, so that promise callbacks can run between the timers and start
  // further requests if they are going to.
  for (let seconds = 0; seconds < 60; seconds++) {
    clock.advance(1000);
    await settled();
  }
  expect(hanging).toHaveBeenCalledTimes(3);
  hanging.mockRestore();
});

it('loads a picture again that failed to load, and then delivers it to its earlier user too', async () => {
  const widths: number[] = [];
  const show = () => {
    // Each call passes a new object, so the first user is still waiting when the second one asks.
    textures.use('bg/late.jpg', {}, ({ width }) => widths.push(width));
    return settled();
  };
  await show();
  disk['art/bg/late.webp'] = page;
  await show();
  // The first attempt delivered nothing. Both widths come from the second load, one for each user.
  expect(widths).toEqual([200, 200]);
});
