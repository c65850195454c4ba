import { day, periodOf, periodStart, week } from '../../server/game/clock';
import { count, type Deed } from '../../server/game/player/counters';
import { chestReveals } from '../../src/common';
import { findAll, tap } from '../../src/dev';
import { Button, type Node, pointer } from '../../src/engine';
import { app, factories, type ModuleName } from '../../src/framework';
import { TestClient } from './client';

/** Longer than the server takes to work out and push red dots. */
const dotDelay = 1200;

/** A player in the hall whom all tests of events share: each test begins with `nextWeek`. */
export class EventClient extends TestClient {
  private readonly opened = new Set<ModuleName>();

  override async enterHall(): Promise<void> {
    await super.enterHall();
    // Keeps the reveals of chests from covering what is tested.
    chestReveals.hold(this);
  }

  /** Noon of the first day of the next week, on which the player is a newcomer who has done nothing. */
  async nextWeek(): Promise<void> {
    await this.closeAll();
    this.servers.time = periodStart(week, periodOf(week, this.servers.time) + 1) + day / 2;
    this.player.part('since', () => ({ at: 0 })).at = this.servers.time;
    const deeds = this.player.part<Partial<Record<Deed, number>>>('deeds', () => ({}));
    for (const deed of Object.keys(deeds) as Deed[]) deeds[deed] = 0;
    await this.settle();
    await this.closeAll();
    this.sent.length = 0;
  }

  async nextDay(): Promise<void> {
    this.servers.time += day;
    await this.settle();
    // On some days a season begins, and its poster would cover the window under test.
    app.toppopUpManager.removeAll();
  }

  async does(deed: Deed, times: number): Promise<void> {
    count(this.player, this.servers.time, deed, times);
    await this.settle();
  }

  /** Lets the client hear of what was changed on the server. */
  async settle(): Promise<void> {
    this.world.game.realm.tellChanges(this.player);
    this.world.game.synchronise(this.player);
    await this.pass(dotDelay);
  }

  /** Closes all windows, and then opens this module. */
  async show(module: ModuleName, ...args: unknown[]): Promise<void> {
    await this.closeAll();
    await factories.get(module).prepare();
    this.opened.add(module);
    this.start(module, ...args);
    await this.pass(600);
  }

  async press(what: Node | undefined): Promise<void> {
    if (!what) throw new Error('There is nothing to press');
    tap(what);
    await this.pass(200);
  }

  async tapShade(): Promise<void> {
    pointer.down(3, 3);
    pointer.up(3, 3);
    await this.pass(400);
  }

  /** The buttons with this text, from the first to the last. */
  buttons = (text: string): Button[] =>
    findAll(text)
      .filter((node) => node instanceof Button)
      .reverse();

  private async closeAll(): Promise<void> {
    for (const module of this.opened) factories.get(module).disposeFactory();
    this.opened.clear();
    for (const windows of [app.toppopUpManager, app.popUpManager]) windows.removeAll();
    await this.pass(200);
  }
}

export const hasDot = (node: Node): boolean => findAll('redImage', node).length > 0;
