// Taps everything that can be tapped, the least tapped things first, and reports what goes wrong on the way:
//   npm run roam -- --lang zh --taps 5000 --seed 3
// With names of modules it opens each of them in turn and makes its taps there:
//   npm run roam -- --taps 80 TaskFactory WishFactory
// With --delay every message and request takes this many milliseconds, or up to two and a half times as many, each way.

import { parseArgs } from 'node:util';
import { seeded } from '../server/random';
import { makeVeteran } from '../server/testing';
import { areaOf, flaws, texts } from '../src/dev';
import { type Node, type Point, pointer, stage } from '../src/engine';
import { app, factories } from '../src/framework';
import { runState } from '../src/model';
import { loadTables } from '../src/tables/loadTables';
import { TestClient, TestServers } from '../test/node/client';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    lang: { type: 'string', default: 'en' },
    taps: { type: 'string', default: '3000' },
    seed: { type: 'string', default: '1' },
    delay: { type: 'string', default: '0' },
  },
});
const random = seeded(Number(values.seed));
Math.random = random;

const steps: string[] = [];
const reported = new Set<string>();

function report(what: string): void {
  const kind = what.replace(/\d+/g, '0');
  if (!reported.has(kind)) console.log(`${what}\n    after ${steps.slice(-4).join(' → ')}`);
  reported.add(kind);
}
const reportFault = (error: unknown) => report(`FAULT ${(error as Error)?.stack?.split('\n').slice(0, 4).join('\n') ?? error}`);
Object.assign(console, { error: reportFault, warn: report, info: () => {} });
process.on('unhandledRejection', reportFault);
process.on('uncaughtException', reportFault);

function nameOf(node: Node): string {
  const classes: string[] = [];
  for (let at: Node | null = node; at && at !== stage; at = at.parent as Node | null)
    classes.unshift(at.name || at.constructor.name);
  const own = classes.filter((name) => !['Node', 'Picture', 'PopUpManager', 'Layout', 'Scroll'].includes(name));
  const { x, y } = areaOf(node);
  const words =
    texts(node)
      .find((text) => !/\d/.test(text))
      ?.slice(0, 24) ?? [x, y].map((at) => Math.round(at / 80));
  return `${own.slice(0, 1)}/${own.slice(-1)} "${words}"`;
}

/** Every node that a finger can reach, with a point where it can be touched. */
function reachable(): Map<Node, Point> {
  const found = new Map<Node, Point>();
  for (let y = 12; y < stage.height; y += 30)
    for (let x = 12; x < stage.width; x += 30) found.set(pointer.nodeAt(x, y), { x, y });
  return found;
}

const client = new TestClient(new TestServers({ random }));
loadTables(values.lang);
await Promise.all([...factories.all.values()].map((factory) => factory.prepare()));
await client.enterHall();
makeVeteran(client.world, client.player);
await client.give();

const delay = Number(values.delay);
if (delay) client.delay = () => delay * (1 + 1.5 * random());

const pass = (time: number) => client.pass(time).catch(reportFault);
const tapped = new Map<string, number>();
const opened = new Set<string>();

async function tapSomething(): Promise<void> {
  for (let time = 0; app.lockLayer.width && time < 30_000; time += 100) await pass(100);
  if (app.lockLayer.width) report('FAULT the input stays locked');
  const choices = [...reachable()].map(([node, place]) => ({ ...place, name: nameOf(node) }));
  const usage = choices.map(({ name }) => (tapped.get(name) ?? 0) + random());
  const { x, y, name } = choices[usage.indexOf(Math.min(...usage))];
  tapped.set(name, (tapped.get(name) ?? 0) + 1);
  steps.push(name);
  pointer.down(x, y);
  pointer.up(x, y);
  await pass(runState.fight_state ? 2000 : 500);
  for (const flaw of flaws()) report(flaw);
  for (const module of factories.open.keys()) opened.add(module);
}

const keptModules = [...factories.open.keys()];
for (const name of positionals.length > 0 ? positionals : ['HallFactory']) {
  const factory = factories.find(name);
  if (!factory) {
    console.log(`There is no module ${name}`);
    process.exit(2);
  }
  for (let count = 0; count < Number(values.taps); count++) {
    if (!factory.isStart && !runState.fight_state) {
      factories.disposeAllFactory(keptModules);
      for (const windows of [app.popUpManager, app.toppopUpManager]) windows.removeAll();
      steps.push(name);
      factory.startFactory();
      await pass(1000);
    }
    await tapSomething();
  }
}
console.log(`${tapped.size} things tapped in ${opened.size} modules`);
process.exit(0);
