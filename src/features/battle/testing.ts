/*
 * Runs a battle of the client against the server's test world in one process. `battleground`
 * replaces the socket and the asset loader with doubles, fills the global settings and factories,
 * and returns the handles with which a test drives the battle. Simulated time moves while `pass`
 * runs, and loading stays open until `finishLoad`. `FieldDouble` takes the place of the
 * battlefield and records the names of the calls it gets. Settings, factories and clock are
 * global, so each call of `battleground` takes them over from the one before.
 */
import { vi } from 'vitest';
import { player, testWorld } from '../../../server/testing';
import { assets, clock, Node } from '../../engine';
import { app, Factory, factories } from '../../framework';
import { platform } from '../../framework/data';
import { AppConfig, ConstCollection } from '../../tables';
import LoadingFightModule from './loadingModule';
import type { PVPFightData } from './model/fightData';
import { MonsterPath } from './model/path';
import type { CellView, FightPanel } from './seam';

/**
 * Cells stand in rows of five, and side 0 lies 300 lower than side 1. Cell 7 is at x 84 * 2 = 168,
 * and at y 87 + 300 = 387 for side 0 or 87 for side 1.
 */
class CellDouble extends Node {
  vo = undefined;
  readonly dice = new Node(this, { width: 76, height: 76 });
  readonly refreshGrid = vi.fn();
  readonly removeDice = vi.fn();

  constructor(
    parent: Node,
    readonly type: 0 | 1,
    readonly gridID: number,
  ) {
    super(parent, { x: 84 * (gridID % 5), y: 87 * Math.floor(gridID / 5) + 300 * (1 - type), width: 76, height: 76 });
  }
}

/** A battlefield that notes what it is told. What it has to play is over at once. */
export class FieldDouble extends Node {
  /**
   * The newest field, for tests that don't construct it themselves.
   */
  static last: FieldDouble;
  readonly told: string[] = [];
  readonly self = this.side(0);
  readonly oppo = this.side(1);
  readonly btnBuy = new Node(this, { x: 500, y: 1000, width: 50, height: 50 });
  readonly btnGiveUp = new Node(this, { x: 600, y: 1000, width: 50, height: 50 });

  constructor() {
    super(null, { width: 720, height: 1280 });
    FieldDouble.last = this;
  }

  /**
   * Cells refer to the fight's own dice objects, not to copies, so later changes to those objects
   * show here. This call isn't recorded in `told`.
   */
  setTower(fight: PVPFightData): void {
    for (const { towers } of [this.self, this.oppo])
      for (const cell of towers) Object.assign(cell, { vo: fight.sides[cell.type].diceTower[cell.gridID] });
  }

  private side(type: 0 | 1) {
    const towers = Array.from({ length: 15 }, (_, i) => new CellDouble(this, type, i)) as unknown as CellView[];
    return { towers, path: new MonsterPath(ConstCollection.selfpvpLinePos) };
  }
}

/**
 * `satisfies` makes the type check fail when a name here is no longer part of `FightPanel`.
 */
const noted = [
  ...(['init', 'createChat', 'setBaseInfo', 'setInfo', 'setTowerState', 'setMonster', 'setGroundBuff', 'setHp'] as const),
  ...(['showCount', 'changeDice', 'synAllDice', 'diceLvlup', 'update', 'stopUpdate', 'endGame', 'addDiceBullet'] as const),
  ...(['createBoss', 'startMove', 'stopMove', 'addTowerSp', 'addDiceSkill', 'addWild', 'showWild', 'hideChat'] as const),
  ...(['playComboSkills', 'selectBoss', 'playBossOut', 'getMonster'] as const),
] satisfies (keyof FightPanel)[];

for (const name of noted) {
  Object.assign(FieldDouble.prototype, {
    [name](this: FieldDouble, ...values: unknown[]) {
      this.told.push(name);
      const done = values.at(-1);
      // A function as last argument is taken for the completion callback and runs before the call
      // returns. The recorded methods return nothing, so `getMonster` never finds a monster.
      if (typeof done === 'function') done();
    },
  });
}

/** The battle's modules against the real servers, all in one process and on one clock. */
export async function battleground() {
  clock.take(0);
  clock.reset();
  const { world, pass: passWorld } = testWorld();
  const { uid, match } = await player(world, 'ann');
  const { data: found } = await match('type=0&state=0&groupid=0&robot=1');

  const connections: { drop(): void; silent: boolean }[] = [];
  platform.openSocket = (url) => {
    const socket = { readyState: 0, close: () => {} } as unknown as { -readonly [Key in keyof WebSocket]: WebSocket[Key] };
    const connection = { silent: false, drop: () => {} };
    connections.push(connection);
    // Opens in a later turn, so the caller can attach its handlers to the returned socket first.
    setTimeout(() => {
      const receiver = world.connect(url, {
        host: 'test',
        // `silent` is read on delivery, so frames already on their way are lost too once it is
        // set. `slice` gives the frame a buffer of its own, without other bytes of a larger one.
        send: (frame) =>
          setTimeout(() => connection.silent || socket.onmessage?.({ data: frame.slice().buffer } as MessageEvent)),
        // Looks `drop` up when called, because the real one is assigned after `connect` has
        // returned.
        close: () => connection.drop(),
      });
      // Ends the connection for both sides, whereas `socket.close` tells just the server and
      // doesn't run `onclose`.
      connection.drop = () => {
        receiver.closed();
        socket.onclose?.({} as CloseEvent);
      };
      socket.send = (frame) => receiver.receive(frame as Uint8Array);
      socket.close = () => receiver.closed();
      socket.readyState = 1;
      socket.onopen?.({} as Event);
    });
    return socket as WebSocket;
  };

  let loaded = () => {};
  // `loaded` holds the resolver of the latest load; a second load started before `finishLoad`
  // would leave the first one pending.
  vi.spyOn(assets, 'load').mockImplementation(() => new Promise((resolve) => (loaded = () => resolve(true))));
  vi.spyOn(assets, 'release').mockImplementation(() => {});

  AppConfig.SERVERUID = uid;
  Object.assign(ConstCollection, { fight_socket_url: found.socketurl, fight_table_id: found.id });
  factories.all.clear();
  factories.open.clear();
  const { default: PVPModule } = await import('./module');
  const battle = new Factory('PVPFactory', PVPModule);
  for (const factory of [battle, new Factory('LoadingFightFactory', LoadingFightModule)]) factories.add(factory);

  /** Messages cross between the steps of both sides. */
  const pass = async (time: number) => {
    // Time goes in whole steps of 50, so `pass(120)` advances both clocks by 150.
    for (let left = time; left > 0; left -= 50) {
      // Gives waiting socket timers their turn before time moves on.
      await new Promise((resolve) => setTimeout(resolve));
      passWorld(50);
      clock.advance(50);
    }
  };
  return { battle, pass, connections, world, finishLoad: () => loaded(), windows: () => app.toppopUpManager.getAllPanels() };
}
