/*
 * Tests how pictures take their size, fit, slice and split their image. No file is loaded:
 * `textures.use` is replaced by a mock that stores the callback by name, and a test calls it when
 * the image should arrive.
 */
import '../headless';

import { type NineSliceSprite, Rectangle, Texture, TextureSource } from 'pixi.js';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { box, picture, textures } from '../index';
import { partOf } from './crop';

/**
 * A trimmed texture has a frame as large as its trim, while `orig` keeps the full size.
 */
const textureOf = (width: number, height: number, trim?: Rectangle) =>
  new Texture({
    source: new TextureSource({ width: 500, height: 500 }),
    frame: new Rectangle(10, 10, trim?.width ?? width, trim?.height ?? height),
    orig: new Rectangle(0, 0, width, height),
    trim,
  });

const arrivals = new Map<string, (texture: Texture) => void>();

beforeEach(() => {
  vi.spyOn(textures, 'use').mockImplementation((name, _user, ready) => void (ready && arrivals.set(name, ready)));
  vi.spyOn(textures, 'drop').mockImplementation(() => {});
});
afterEach(() => {
  vi.restoreAllMocks();
});

describe('picture', () => {
  it('takes the size of the loaded image, and ignores images that arrive for an older name', () => {
    const parent = box(null, { width: 100, height: 100 });
    const one = picture(parent, { src: 'old.png', right: 0 });
    one.src = 'new.png';
    arrivals.get('old.png')!(textureOf(10, 10));
    expect(one.ready).toBe(false);
    arrivals.get('new.png')!(textureOf(40, 20));
    // The parent is 100 wide and the image 40, so a right distance of 0 puts it at 60.
    expect([one.width, one.height, one.x]).toEqual([40, 20, 60]);
  });

  it.each([
    ['inside', 40, 20, [30, 40, 1]],
    ['inside', 200, 400, [25, 0, 0.25]],
    ['grow', 40, 20, [0, 25, 2.5]],
    ['none', 200, 400, [0, 0, 1]],
  ] as const)('with fit "%s" scales and places an image of %i x %i', (fit, width, height, place) => {
    const one = picture(null, { src: 'a.png', width: 100, height: 100, fit });
    arrivals.get('a.png')!(textureOf(width, height));
    const [{ x, y, scaleX }] = one.quads;
    // Fit "none" computes (100 - 200) * 0, which is -0, and `toEqual` tells that from 0.
    expect([x, y, scaleX].map(Math.abs)).toEqual(place);
  });

  it('keeps sliced borders in place when the atlas cut empty edges off', () => {
    const one = picture(null, { src: 'a.png', width: 200, height: 100, slice: '10,12,14,16' });
    arrivals.get('a.png')!(textureOf(60, 50, new Rectangle(2, 3, 54, 42)));
    const sprite = one.children[0] as NineSliceSprite;
    // The trim cuts 3 off the top, 4 off the right, 5 off the bottom and 2 off the left. The width
    // is 200 - 2 - 4 = 194, and the top border shrinks from 10 to 7.
    expect([sprite.x, sprite.y, sprite.width, sprite.height]).toEqual([2, 3, 194, 92]);
    expect([sprite.topHeight, sprite.rightWidth, sprite.bottomHeight, sprite.leftWidth]).toEqual([7, 8, 9, 14]);
  });

  it('cuts a sliced middle that has too little room, instead of squeezing it', () => {
    const one = picture(null, { src: 'a.png', width: 51, height: 32, slice: '0,20,0,20' });
    arrivals.get('a.png')!(textureOf(80, 32));
    const { leftWidth, rightWidth, width } = one.children[0] as NineSliceSprite;
    // The middle has 51 - 40 = 11 left of its natural 40, so each border takes 5.5 more.
    expect([leftWidth, rightWidth, width]).toEqual([25.5, 25.5, 51]);
  });

  it('shows one of several states', () => {
    const { frame, trim, orig } = partOf(textureOf(30, 60, new Rectangle(1, 5, 28, 50)), 1, 2);
    // The lower half starts at row 30, and 5 rows were trimmed above: 10 + 30 - 5 = 35. The kept
    // rows end at 55, which leaves 25.
    expect([frame.y, frame.height, trim.y, orig.height]).toEqual([35, 25, 0, 30]);
  });
});
