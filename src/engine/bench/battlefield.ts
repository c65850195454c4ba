import { Container, Matrix, Sprite } from 'pixi.js';
import { assets, box, clock, digits, type Node, type Picture, picture, type Skeleton, skeleton, stage, startDrawing } from '..';
import { QuadNode } from '../pictures/quads';
import { serveSheets } from './sheets';

const frameTime = 1000 / 60;
const together = 20;

const along = (index: number, frame: number) => {
  const way = (index * 37 + frame * 2) % 1400;
  return { x: 20 + (way % 700), y: 100 + Math.floor(way / 700) * 500 + (index % 20) * 10, angle: way % 360 };
};

/** A plain sprite for every picture in a subtree, at the same place. */
function twins(node: Container, within = Matrix.IDENTITY): Sprite[] {
  const own = (node instanceof QuadNode ? node.quads : []).map((quad) => {
    const { texture, bounds, transform } = quad;
    const anchor = { x: -bounds.minX / texture.width, y: -bounds.minY / texture.height };
    const twin = new Sprite({ texture, anchor });
    quad.place(within);
    twin.setFromMatrix(transform);
    return twin;
  });
  return [...own, ...node.children.flatMap((child) => twins(child, within.clone().append(child.localTransform)))];
}

/** 30 dice with 7 pips each, 80 monsters with two pictures each, 90 bullets, 40 numbers. */
function buildField() {
  const field = box(stage, { width: 720, height: 1280 });
  const pips: Skeleton[] = [];
  const dice = Array.from({ length: 30 }, (_, i) => {
    const cell = box(field, { x: 60 + (i % 5) * 120, y: 300 + Math.floor(i / 5) * 100, width: 76, height: 80 });
    skeleton(cell, { file: 'dice/die.sk', clip: 'face', x: 38, y: 40 });
    for (let pip = 0; pip < 7; pip++) {
      pips.push(skeleton(cell, { file: 'dice/die.sk', clip: 'pip', x: 10 + pip * 9, y: 40, scale: 0.2 }));
    }
    return cell;
  });
  const monsters = Array.from({ length: 80 }, (_, i) => {
    const monster = box(field);
    picture(monster, { src: `things/${i % 8}.png`, pivotX: 32, pivotY: 32 });
    picture(monster, { src: `things/${8 + (i % 4)}.png`, width: 20, height: 20 });
    return monster;
  });
  const bullets = Array.from({ length: 90 }, (_, i) =>
    picture(field, { src: `things/${12 + (i % 4)}.png`, width: 24, height: 24, pivotX: 12, pivotY: 12 }),
  );
  const numbers = Array.from({ length: 40 }, () => digits(field, { look: 'amount', text: '0123456789' }));
  return { field, dice, pips, monsters, bullets, numbers };
}

type Field = ReturnType<typeof buildField>;

/** What a number shows; it changes six times a second. */
const amount = (index: number, frame: number) => 1000 + ((index * 977 + Math.floor((frame + index) / 10) * 37) % 9000);

/** Every pip fires twice a second. */
const fires = (pip: number, frame: number) => (pip + frame) % 30 === 0;

function moveField({ pips, monsters, bullets, numbers }: Field, frame: number): void {
  for (const [i, pip] of pips.entries()) if (fires(i, frame)) pip.play('fire', false);
  const walk = (node: Node, i: number) => {
    const { x, y, angle } = along(i, frame);
    node.x = x;
    node.y = y;
    if (i >= monsters.length) node.angle = angle;
  };
  monsters.forEach(walk);
  bullets.forEach((bullet, i) => void walk(bullet, i + monsters.length));
  for (const [i, number] of numbers.entries()) {
    number.text = amount(i, frame);
    number.y = frame % 600;
  }
  clock.advance(frameTime);
}

/** The same sprites, put together and moved as plain PixiJS code would do it. */
function buildBare({ dice, pips, monsters, bullets, numbers }: Field) {
  const root = new Container();
  const group = (sprites: Sprite[]) => root.addChild(new Container({ children: sprites }));
  const only = (node: Container) => twins(node)[0];
  const lamps: Sprite[] = [];
  dice.forEach((die, i) => {
    const cell = group(twins(die.children[0]));
    cell.position.copyFrom(die.position);
    for (const pip of pips.slice(i * 7, i * 7 + 7)) {
      const lamp = cell.addChild(only(pip));
      lamp.position.copyFrom(pip.position);
      lamps.push(lamp);
    }
  });
  const walkers = monsters.map((monster) => group(twins(monster)));
  const shots = bullets.map((bullet) => root.addChild(only(bullet)));
  const signs = numbers[0].quads.map(({ texture }) => texture);
  const amounts = numbers.map((number) => group(twins(number).slice(0, 4)));
  const sprites = root.children.reduce((sum, { children }) => sum + (children.length || 1), 0);
  return { root, walkers, shots, lamps, amounts, signs, sprites };
}

function moveBare({ walkers, shots, lamps, amounts, signs }: ReturnType<typeof buildBare>, frame: number): void {
  walkers.forEach((walker, i) => {
    const { x, y } = along(i, frame);
    walker.x = x;
    walker.y = y;
  });
  shots.forEach((shot, i) => {
    const { x, y, angle } = along(i + walkers.length, frame);
    shot.x = x;
    shot.y = y;
    shot.angle = angle;
  });
  // A shot lasts 18 of 30 frames.
  lamps.forEach((lamp, i) => {
    const since = (i + frame) % 30;
    if (since <= 18) lamp.scale.set(0.2 * (1 + 0.6 * Math.sin((Math.PI * since) / 18)));
  });
  amounts.forEach((shown, i) => {
    shown.y = frame % 600;
    if ((frame + i) % 10) return;
    const text = String(amount(i, frame));
    for (const [at, sprite] of shown.children.entries()) (sprite as Sprite).texture = signs[Number(text[at])];
  });
}

/** What a frame takes when nothing else disturbs the machine. */
const undisturbed = (values: number[]) => [...values].sort((a, b) => a - b)[values.length >> 3];

async function prepare() {
  await serveSheets();
  clock.takeOver();
  await assets.load([
    { url: 'res/atlas/things.atlas', kind: 'atlas' },
    { url: 'dice/die.sk', kind: 'skeleton' },
  ]);
  // Hardly any pixels: the graphics chip is not what is measured.
  const host = document.createElement('div');
  host.style.cssText = 'position:relative;width:18px;height:32px';
  document.body.append(host);
  const { renderer } = await startDrawing(host);
  const ours = stage.parent!;
  const field = buildField();
  // Numbers are drawn once their font has loaded.
  while (!field.numbers[0].quads.length) await new Promise(requestAnimationFrame);
  renderer.render(ours);
  const bare = buildBare(field);
  bare.root.scale.copyFrom(stage.scale);
  return { renderer, ours, field, bare };
}
const ready = prepare();

/** Milliseconds a frame of both scenes, drawn in turn so that a busy machine slows both. */
export async function compare(rounds: number) {
  const { renderer, ours, field, bare } = await ready;
  const scenes = [
    { times: [] as number[], move: (frame: number) => moveField(field, frame), root: ours },
    { times: [] as number[], move: (frame: number) => moveBare(bare, frame), root: bare.root },
  ];
  for (let round = 0; round < rounds; round++) {
    // The first scene after the pause is slower, so the order alternates.
    for (const { times, move, root } of round % 2 ? scenes : [...scenes].reverse()) {
      const start = performance.now();
      // The browser's clock is coarse: several frames are timed together.
      for (let i = 0; i < together; i++) {
        move(round * together + i);
        renderer.render(root);
      }
      times.push((performance.now() - start) / together);
    }
    // Lets the browser draw, so that no queue of commands builds up.
    await new Promise(requestAnimationFrame);
  }
  const [oursTime, bareTime] = scenes.map(({ times }) => undisturbed(times.slice(rounds >> 1)));
  return { ours: oursTime, bare: bareTime, sprites: bare.sprites };
}

/** Plays this many minutes of the field, replacing bullets all the time. */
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
