import type { Browser, CDPSession, Page } from 'playwright-core';
import { Bot } from '../../server/battle/bot';
import type { Table } from '../../server/battle/table';
import { startServer } from '../../server/host';
import { seeded } from '../../server/random';
import { veteran } from '../../server/testing';
import type { World } from '../../server/world';
import { type Game, openGame } from '../../test/browser/game';
import { megabytes, report } from './budget';

/** What `installProbes` adds to the page. */
interface Probes {
  /** Runs frames; from the first call on the page gets no others. Returns the highest number of draw calls in a frame. */
  runFrames(count: number, length: number): number;
  /** The loudest sample that has left the page. */
  peak: number;
}
declare const probes: Probes;

/** As text, since the compiler's helpers do not exist in the page. */
const installProbes = `(() => {
  // A console that somebody listens to keeps every message that the game logs.
  console.info = () => {};
  let calls = 0;
  for (const name of ['drawElements', 'drawArrays']) {
    const draw = WebGL2RenderingContext.prototype[name];
    WebGL2RenderingContext.prototype[name] = function (...args) { calls++; draw.apply(this, args); };
  }
  const nextFrame = requestAnimationFrame;
  let waiting = [];
  let time;
  const run = (now) => { for (const callback of waiting.splice(0)) callback(now); };
  window.requestAnimationFrame = (callback) => {
    if (waiting.push(callback) === 1 && time === undefined) nextFrame((now) => time === undefined && run(now));
  };
  window.probes = {
    peak: 0,
    runFrames(count, length) {
      time ??= performance.now();
      let most = 0;
      for (let frame = 0; frame < count; frame++) {
        calls = 0;
        run((time += length));
        most = Math.max(most, calls);
      }
      return most;
    },
  };
  const connect = AudioNode.prototype.connect;
  AudioNode.prototype.connect = function (to) {
    if (to instanceof AudioDestinationNode) {
      const meter = this.context.createScriptProcessor(16384);
      meter.onaudioprocess = ({ inputBuffer }) => {
        for (const channel of [0, 1])
          for (const sample of inputBuffer.getChannelData(channel)) probes.peak = Math.max(probes.peak, Math.abs(sample));
      };
      connect.call(this, meter);
      connect.call(meter, to);
    }
    return connect.call(this, to);
  };
})()`;

const stepTime = 100;
const framesPerStep = 6;
const shortBattle = 40_000;
/** Battles in which pools, caches and compiled code fill up. */
const warmUp = 2;
/** Megabytes by which the heap differs anyway, since every opponent brings other dice. */
const noise = 0.5;

/** Page and server in step, on a clock that runs as fast as the machine can. A bot plays the player's side. */
class Session {
  /** The highest number in a frame of each step. */
  drawCalls: number[] = [];
  /** Frames drawn per step: fewer than `framesPerStep` where only the outcome counts. */
  picturesPerStep = 1;
  private bot: Bot | undefined;

  constructor(
    private readonly game: Game,
    private readonly world: World,
    private readonly clock: { now: number },
    private readonly uid: number,
  ) {}

  async until(isDone: () => unknown): Promise<void> {
    const end = this.clock.now + 900_000;
    while (!(await isDone())) {
      if (this.clock.now > end) throw new Error(`Never came about: ${isDone}; ${await this.game.texts()}`);
      this.clock.now += stepTime;
      this.bot?.step();
      this.world.step();
      const frames = [this.picturesPerStep, stepTime / this.picturesPerStep] as const;
      this.drawCalls.push(await this.game.page.evaluate(([count, length]) => probes.runFrames(count, length), frames));
    }
  }

  pass(time: number): Promise<void> {
    const end = this.clock.now + time;
    return this.until(() => this.clock.now >= end);
  }

  async beginBattle(): Promise<Table> {
    const table = () => this.world.battles.of(this.uid) as Table | undefined;
    await this.until(() => table()?.battle.running || this.tap('btnMatch', 'OK', 'pvpGrid'));
    const { side, actor } = table()!.seats.find(({ bot }) => !bot)!;
    this.bot = new Bot(side, actor, 1);
    return table()!;
  }

  async leaveBattle({ battle }: Table): Promise<void> {
    for (const side of battle.sides) if (side.player.uid === this.uid) Object.assign(side, { surrendered: true, life: 0 });
    await this.until(async () => !(await this.game.isOpen('PVPFactory')) || this.tap('OK'));
    // What the battle used is freed a few seconds later.
    await this.pass(8000);
  }

  /** Taps the first of these buttons that is there. */
  private async tap(...buttons: string[]): Promise<void> {
    await this.game.page.evaluate((names) => {
      const first = names.find((name) => window.game.findAll(name).length);
      if (first) window.game.tap(first);
    }, buttons);
  }
}

async function taskTime(session: CDPSession): Promise<number> {
  const { metrics } = await session.send('Performance.getMetrics');
  return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000;
}

/** Megabytes of the game's own objects. Compiled code and the browser's records of its requests grow whatever the game does. */
async function heap(tools: CDPSession): Promise<number> {
  const chunks: string[] = [];
  const take = ({ chunk }: { chunk: string }) => chunks.push(chunk);
  tools.on('HeapProfiler.addHeapSnapshotChunk', take);
  await tools.send('HeapProfiler.takeHeapSnapshot');
  tools.off('HeapProfiler.addHeapSnapshotChunk', take);
  const { snapshot, nodes } = JSON.parse(chunks.join(''));
  const {
    node_fields: fields,
    node_types: [types],
  } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let bytes = 0;
  for (let at = 0; at < nodes.length; at += fields.length)
    if (!['code', 'native'].includes(types[nodes[at + type]])) bytes += nodes[at + size];
  return megabytes(bytes);
}

async function measureBattle(session: Session, tools: CDPSession, { page }: Game): Promise<void> {
  const table = await session.beginBattle();
  Object.assign(session, { drawCalls: [], picturesPerStep: framesPerStep });
  const before = await taskTime(tools);
  await session.until(() => table.over);
  const length = session.drawCalls.length * stepTime;
  const share = ((await taskTime(tools)) - before) / length;
  const cost = `${((share * stepTime) / framesPerStep).toFixed(2)} ms, ${(share * 100).toFixed(0)} %`;
  report(`A frame of a real battle of ${Math.round(length / 1000)} s`, cost, '15 %', share <= 0.15);
  const { drawCalls } = session;
  const calls = drawCalls.reduce((sum, count) => sum + count) / drawCalls.length;
  report('Its draw calls', `${calls.toFixed(1)} on average, at most ${Math.max(...drawCalls)}`, '12', calls <= 12);
  const peak = await page.evaluate(() => probes.peak);
  report('Its loudest sample', `${(20 * Math.log10(peak)).toFixed(1)} dB`, '0 dB', peak > 0 && peak <= 1);
  session.picturesPerStep = 1;
  await session.leaveBattle(table);
}

async function measureMemory(session: Session, tools: CDPSession): Promise<void> {
  const play = async (battles: number) => {
    for (let count = 0; count < battles; count++) {
      const table = await session.beginBattle();
      await session.pass(shortBattle);
      await session.leaveBattle(table);
    }
    return heap(tools);
  };
  const before = await play(warmUp);
  const growth = (await play(10)) - before;
  report('Memory after ten more battles', `${growth.toFixed(2)} MB more`, `none (± ${noise} MB)`, growth < noise);
}

/** A whole ranked battle of the real game, every hit shown and heard, and then short ones in a row. */
export async function realBattle(browser: Browser): Promise<void> {
  const clock = { now: Date.now() };
  const server = await startServer({ port: 0, now: () => clock.now, random: seeded(3) });
  const storage = await veteran(server.world, 'Bench');
  const prepare = (page: Page) => page.addInitScript(installProbes);
  // Hardly any pixels: the graphics chip is not what is measured.
  const game = await openGame(browser, server.address, { width: 90, height: 160, lang: 'en', pause: 0, storage, prepare });
  try {
    // A real touch, without which the browser stays silent.
    await game.tap('pvpGrid');
    const session = new Session(game, server.world, clock, await game.page.evaluate(() => window.game.AppConfig.SERVERUID));
    const tools = await game.page.context().newCDPSession(game.page);
    await tools.send('Performance.enable', { timeDomain: 'threadTicks' });
    await measureBattle(session, tools, game);
    await measureMemory(session, tools);
  } finally {
    await game.page.close();
    await server.close();
  }
}
