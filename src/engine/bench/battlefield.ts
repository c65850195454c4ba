import { Container, Matrix, Sprite, type Texture, WebGLRenderer } from 'pixi.js';
import { assets, box, clock, type Node, type Picture, picture, type Skeleton, skeleton, stage } from '..';
import { serveSheets } from './sheets';

const frameTime = 1000 / 60;
const together = 10;

interface Walker {
  /** One for our scene, one for each sprite of the bare one. */
  place(x: number, y: number, angle: number): void;
}

const along = (index: number, frame: number) => {
  const way = (index * 37 + frame * 2) % 1400;
  return { x: 20 + (way % 700), y: 100 + Math.floor(way / 700) * 500 + (index % 20) * 10, angle: way % 360 };
};

function collect(from: Container, found: Sprite[] = []): Sprite[] {
  for (const child of from.children) {
    if (child instanceof Sprite && child.visible) found.push(child);
    else collect(child, found);
  }
  return found;
}

/** 30 dice with 7 pips each, 80 monsters with two pictures each, 90 bullets. */
function buildField() {
  const field = box(stage, { width: 720, height: 1280 });
  const pips: Skeleton[] = [];
  for (let i = 0; i < 30; i++) {
    const cell = box(field, { x: 60 + (i % 5) * 120, y: 300 + Math.floor(i / 5) * 100, width: 76, height: 80 });
    skeleton(cell, { file: 'dice/die.sk', clip: 'face', x: 38, y: 40 });
    for (let pip = 0; pip < 7; pip++) {
      pips.push(skeleton(cell, { file: 'dice/die.sk', clip: 'pip', x: 10 + pip * 9, y: 40, scale: 0.2 }));
    }
  }
  const monsters = Array.from({ length: 80 }, (_, i) => {
    const monster = box(field);
    picture(monster, { src: `things/${i % 8}.png`, pivotX: 32, pivotY: 32 });
    picture(monster, { src: `things/${8 + (i % 4)}.png`, width: 20, height: 20 });
    return monster;
  });
  const bullets = Array.from({ length: 90 }, (_, i) =>
    picture(field, { src: `things/${12 + (i % 4)}.png`, width: 24, height: 24, pivotX: 12, pivotY: 12 }),
  );
  return { field, pips, monsters, bullets };
}

type Field = ReturnType<typeof buildField>;

/** Every pip fires twice a second. */
const fires = (pip: number, frame: number) => (pip + frame) % 30 === 0;

function moveField({ pips, monsters, bullets }: Field, frame: number): void {
  for (const [i, pip] of pips.entries()) if (fires(i, frame)) pip.play('fire', false);
  const walk = (node: Node, i: number) => {
    const { x, y, angle } = along(i, frame);
    node.x = x;
    node.y = y;
    if (i >= monsters.length) node.angle = angle;
  };
  monsters.forEach(walk);
  bullets.forEach((bullet, i) => void walk(bullet, i + monsters.length));
  clock.advance(frameTime);
}

/** The same sprites in one container, moved by the shortest code there is. */
function buildBare({ field, pips, monsters, bullets }: Field) {
  const root = new Container();
  const copies = new Map<Sprite, Sprite>();
  const inverse = field.worldTransform.clone().invert();
  for (const sprite of collect(field)) {
    const copy = new Sprite({ texture: sprite.texture as Texture, anchor: sprite.anchor });
    copy.setFromMatrix(new Matrix().copyFrom(sprite.worldTransform).prepend(inverse));
    copies.set(sprite, root.addChild(copy));
  }
  const copiesIn = (node: Container) => collect(node).map((sprite) => copies.get(sprite)!);
  const walkers: Walker[] = [...monsters, ...bullets].map((node, i) => {
    const sprites = copiesIn(node);
    return {
      place(x, y, angle) {
        for (const sprite of sprites) {
          sprite.x = x;
          sprite.y = y;
          if (i >= monsters.length) sprite.angle = angle;
        }
      },
    };
  });
  const lamps = pips.map((pip) => copiesIn(pip)[0]);
  return { root, walkers, lamps, sprites: copies.size };
}

function moveBare({ walkers, lamps }: ReturnType<typeof buildBare>, frame: number): void {
  walkers.forEach((walker, i) => {
    const { x, y, angle } = along(i, frame);
    walker.place(x, y, angle);
  });
  // A shot lasts 18 of 30 frames.
  lamps.forEach((lamp, i) => {
    const since = (i + frame) % 30;
    if (since <= 18) lamp.scale.set(0.2 * (1 + 0.6 * Math.sin((Math.PI * since) / 18)));
  });
}

const median = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 1];

async function prepare() {
  await serveSheets();
  clock.take();
  await assets.load([
    { url: 'res/atlas/things.atlas', kind: 'atlas' },
    { url: 'dice/die.sk', kind: 'skeleton' },
  ]);
  const renderer = new WebGLRenderer();
  await renderer.init({ skipExtensionImports: true, width: 360, height: 640 });
  const ours = new Container();
  ours.addChild(stage);
  stage.scale.set(0.5);
  const field = buildField();
  renderer.render(ours);
  const bare = buildBare(field);
  bare.root.scale.set(0.5);
  return { renderer, ours, field, bare };
}
const ready = prepare();

/** Milliseconds a frame of both scenes, drawn in turn so that a busy machine slows both. */
export async function compare(rounds: number) {
  const { renderer, ours, field, bare } = await ready;
  const times = { ours: [] as number[], bare: [] as number[] };
  let frame = 0;
  // The browser's clock is coarse: several frames are timed together.
  const measure = (list: number[], draw: () => void) => {
    const start = performance.now();
    for (let i = 0; i < together; i++, frame++) draw();
    list.push((performance.now() - start) / together);
  };
  for (let round = 0; round < rounds; round++) {
    measure(times.ours, () => {
      moveField(field, frame);
      renderer.render(ours);
    });
    frame -= together;
    measure(times.bare, () => {
      moveBare(bare, frame);
      renderer.render(bare.root);
    });
    // Lets the browser draw, so that no queue of commands builds up.
    await new Promise(requestAnimationFrame);
  }
  const half = rounds >> 1;
  return { ours: median(times.ours.slice(half)), bare: median(times.bare.slice(half)), sprites: bare.sprites };
}

/** Plays so many minutes with things coming and going. */
export async function play(minutes: number): Promise<void> {
  const { renderer, ours, field } = await ready;
  for (let frame = 0; frame < minutes * 3600; frame++) {
    moveField(field, frame);
    if (frame % 20 === 0) {
      const at = (frame / 20) % field.bullets.length;
      (field.bullets[at] as Picture).destroy();
      field.bullets[at] = picture(field.field, {
        src: `things/${frame % 16}.png`,
        width: 24,
        height: 24,
        pivotX: 12,
        pivotY: 12,
      });
    }
    if (frame % 60 === 0) {
      renderer.render(ours);
      await new Promise(requestAnimationFrame);
    }
  }
}

Object.assign(window, { compare, play });
