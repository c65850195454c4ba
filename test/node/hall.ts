import { afterEach, beforeAll, beforeEach, vi } from 'vitest';
import { handlers } from '../../server/game/features';
import { FestiveScreen, HallCollection } from '../../src/common';
import { areaOf, findAll, tap, texts } from '../../src/dev';
import { Button, type Node, pointer } from '../../src/engine';
import { app, factories } from '../../src/framework';
import { by, runState, userInfo } from '../../src/model';
import type { CommandName, Fields, ReplyName } from '../../src/protocol';
import { TestClient } from './client';

export let client: TestClient;

/** Every test of the file begins in the hall, with 5000 diamonds and nothing open. */
export function startInHall(): void {
  let lasting: string[];
  beforeAll(async () => {
    client = new TestClient();
    await client.enterHall();
    lasting = [...factories.open.keys()];
  });
  beforeEach(() => {
    runState.mid_skip_alert = runState.HintSkip_SeekingTreasure = false;
    client.player.record.diamond = userInfo.diamond = 5000;
    client.sent.length = 0;
  });
  afterEach(async () => {
    vi.restoreAllMocks();
    factories.disposeAllFactory(lasting as never);
    for (const windows of [app.toppopUpManager, app.popUpManager]) windows.removeAll();
    client.turnTo(HallCollection.Function_Hall_Fight);
    await client.pass(3000);
    app.topEffectLayer.clear();
  });
}

type Handlers = Record<CommandName, (...args: unknown[]) => object | undefined>;

const ownHandlers = { ...handlers } as Handlers;

/** Until the test ends, the server gives this answer to a command and does nothing else about it. */
export function answer<C extends CommandName>(command: C, fields: Fields<ReplyName<C>> = {} as never): void {
  vi.spyOn(handlers as Handlers, command as CommandName).mockReturnValue(fields);
}

/** Until the test ends, these fields replace those of the server's own answer. */
export function amend<C extends CommandName>(command: C, fields: Fields<ReplyName<C>>): void {
  const own = ownHandlers[command];
  vi.spyOn(handlers as Handlers, command as CommandName).mockImplementation((...args) => ({ ...own(...args), ...fields }));
}

/** Whether a text is seen, whatever the colours of its words. */
export const reads = (text: string, ...within: Node[]): boolean =>
  texts(...within).some((line) => line.replace(/<[^>]*>/g, '').includes(text));

export const buttonOf = (text: string) => findAll(text).find((node) => node instanceof Button);

/** Visible nodes with that text or name in the topmost window or screen, in reading order. */
export function inOrder(what: string): Node[] {
  const window = [app.popUpManager, app.toppopUpManager].flatMap((manager) => manager.getAllPanels()).at(-1);
  const found = findAll(what, app.topEffectLayer.children.findLast((node) => node instanceof FestiveScreen) ?? window);
  return found.sort(
    by(
      (node) => areaOf(node).y,
      (node) => areaOf(node).x,
    ),
  );
}

/** Taps one of several nodes with the same text or name, and returns the commands that follow. */
export function tapNth(what: string, index = 0, time = 400): Promise<CommandName[]> {
  const node = inOrder(what)[index];
  if (!node) throw new Error(`There is no "${what}" number ${index}`);
  return client.sentBy(() => tap(node), time);
}

/** Two taps on one place, whatever is there by the second. */
export async function tapTwice(what: Parameters<typeof tap>[0], pause: number, after = 1500): Promise<void> {
  tap(what);
  const { x, y } = pointer.lastPoint;
  await client.pass(pause);
  pointer.down(x, y);
  pointer.up(x, y);
  await client.pass(after);
}

export const tapShade = () => client.sentBy(() => client.drag({ x: 4, y: 4 }, { x: 4, y: 4 }));
