/*
 * Starts the client's modules one after the other in a single session and checks that each ends
 * without leaving views, timers, tweens or a locked input behind. The lists at the top sort the
 * modules: whatever is in none of them counts as a window and is opened and closed, so a new
 * module is tested without being entered anywhere. leavesNothing compares the state before and
 * after each run, and backToHall clears up between tests, so that a failure does not spoil the
 * ones that follow. All tests share the client and the stranger from beforeAll.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import type { Combatant } from '../../server/battle/combatant';
import { modeOf } from '../../server/battle/modes';
import { logInAs, makeVeteran } from '../../server/testing';
import { CloseType, StageClosePanel } from '../../src/common';
import { tap } from '../../src/dev';
import { Node, timers, tween } from '../../src/engine';
import { PVPFightPanel } from '../../src/features/battle/view';
import { app, Factory, factories, GraphWorker, type ModuleName } from '../../src/framework';
import { runState, send } from '../../src/model';
import { create, FightTypeEnum } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { TestClient } from './client';

/** Modules that run from the start, or for a moment on the way to the hall. */
const onTheWay: ModuleName[] = [
  'StartFactory',
  'SDKFactory',
  'LoadingFactory',
  'FacLoadingFactory',
  'LoginFactory',
  'ServerFactory',
  'TutorFactory',
  'SceneFactory',
  'HallFactory',
  'AnnounceFactory',
];

/** Modules that are steps of something longer and cannot be started from the hall. The tests of their features cover them. */
const steps: ModuleName[] = [
  'PrivacyPolicyFactory',
  'StarGameLoadingFactory',
  'LoginNotifyFactory',
  'LoadingFightFactory',
  'WatchFightFactory',
  'WatchRoyaleFightFactory',
  'BanFightFactory',
  'TutorFightFactory',
  'TutorFightNewFactory',
];

/**
 * The keys are left out of the window tests, and the values choose the battle mode in the test at
 * the end.
 */
const battles: Partial<Record<ModuleName, number>> = {
  PVPFactory: FightTypeEnum.PVP_FIGHT,
  PVEFactory: FightTypeEnum.PVE_FIGHT,
  MirrorFightFactory: FightTypeEnum.MIRROR_FIGHT,
  ArenaFightFactory: FightTypeEnum.ARENA_FIGHT,
  RoyaleFightFactory: FightTypeEnum.ROYALE_FIGHT,
  CircleFightFactory: FightTypeEnum.CIRCLE_FIGHT,
  MutiplyFightFactory: FightTypeEnum.MULTIPLY_FIGHT,
  BanDiceFactory: FightTypeEnum.BAN_FIGHT,
  OpenfireFightFactory: FightTypeEnum.OPENFIRE_FIGHT,
  PersonFightFactory: FightTypeEnum.PERSON_FIGHT,
  WorldBossFightFactory: FightTypeEnum.WORLDBOSS_FIGHT,
};

let client: TestClient;
/**
 * Known only after beforeAll. For this reason the arguments below are functions, called when a
 * test runs; plain arrays would be built too early and contain undefined.
 */
let stranger: number;
/**
 * Serves as the owner of the listeners as well as the set they fill.
 */
const started = new Set<string>();
const firstDie = () => DataBase.getTableByName('dice')[0].id;

/** What a module is started with; the others need nothing. */
const startedWith: Partial<Record<ModuleName, () => unknown[]>> = {
  ActivityBannerFactory: () => [2],
  letterFactory: () => [41],
  CommentFactory: () => [firstDie()],
  TreasureDetailFactory: () => [firstDie(), true],
  MemberInfoFactory: () => [stranger],
  FriendInfoFactory: () => [create('UnionPlayerInfoMain')],
  FormatGiftFactory: () => [91],
  InviteFightFactory: () => [FightTypeEnum.PVP_FIGHT, stranger],
};

beforeAll(async () => {
  client = new TestClient(undefined, true);
  // Must be set up before the hall is entered, as the modules on the way start during that call
  // and would be missed later.
  for (const factory of factories.all.values()) factory.actions.on('fac_start', started, () => started.add(factory.name));
  await client.enterHall();
  makeVeteran(client.world, client.player);
  stranger = (await logInAs(client.world, 'stranger')).uid;
  await client.give();
  await client.until('UserLevelUpPanel');
  await client.pass(3000);
  // Several levels may be celebrated in a row, so it confirms until no such window is left.
  while (client.sees('UserLevelUpPanel')) await client.tap('确定');
  // The screens of the timed modes open inside their page.
  client.turnTo(4);
  await client.until('ActivePanel');
  await backToHall();
});

async function backToHall(): Promise<void> {
  // The modules passed here are spared, because the hall itself is one of them.
  factories.disposeAllFactory(onTheWay);
  for (const windows of [app.popUpManager, app.toppopUpManager]) windows.removeAll();
  await client.pass(500);
}
afterEach(backToHall);

/**
 * The node and its visible descendants. A hidden child is left out together with everything below
 * it, even if that is marked visible.
 */
const branch = (node: Node): Node[] => [
  node,
  ...node.children.flatMap((child) => (child instanceof Node && child.visible ? branch(child) : [])),
];

/**
 * Compares the object and not just the name: after a restart a module may have a new worker of the
 * same name, and the old one then counts as a stray.
 */
const isRunning = (worker: GraphWorker) =>
  [...factories.open.values()].some((module) => module.graphWorker(worker.name) === worker);

/** Nodes that have timers or tweens although they are off the stage, and controllers whose module has ended. */
const strays = () =>
  [...timers.owners(), ...tween.targets()].filter((owner) =>
    owner instanceof Node ? !owner.onStage : owner instanceof GraphWorker && !isRunning(owner),
  ) as object[];

const viewsAndStrays = () => [...app.container.children.flatMap((layer) => layer.children), ...strays()];

/** Plays something, and sees that the hall is as it was afterwards. */
async function leavesNothing(play: () => Promise<void>): Promise<void> {
  // What was there before is not held against the module. The comparison is by identity, so a view
  // that was replaced by an equal one is reported.
  const before = viewsAndStrays();
  await play();
  // Time for closing animations and delayed calls to finish, which would otherwise look like
  // leftovers.
  await client.pass(3000);
  const left = viewsAndStrays().filter((one) => !before.includes(one));
  // Comparing class names instead of a count makes the failure say what was left.
  expect(left.map((one) => one.constructor.name)).toEqual([]);
  expect(app.lockLayer.width, 'the input is locked').toBe(0);
}

/** Closes a window by its own button or shade, which must end its module. Screens without these are closed from outside. */
async function close(factory: Factory): Promise<void> {
  // Windows of the upper manager come first, as they have to be closed before those beneath.
  // Without any window this is undefined, and the module is ended directly.
  const window = [app.toppopUpManager, app.popUpManager].flatMap((manager) => manager.getAllPanels()).at(0);
  if (!(window instanceof StageClosePanel) || window.closeType === CloseType.none) return factory.disposeFactory();
  if (window.btnClose.visible) tap(window.btnClose);
  else await client.drag({ x: 4, y: 4 }, { x: 4, y: 4 });
  await client.pass(1000);
  expect(factory.isStart, 'the module goes on').toBe(false);
}

const windows = [...factories.all.keys()].filter(
  (name) => ![...onTheWay, ...steps].includes(name as ModuleName) && !(name in battles),
);

// Guards the list itself: a module entered there that never starts would be left out of the window
// tests without anyone noticing.
test('the way into the hall starts its modules', () => {
  expect(onTheWay.filter((name) => !started.has(name))).toEqual([]);
});

test.each(windows as ModuleName[])('%s opens, closes and leaves nothing behind', (name) =>
  leavesNothing(async () => {
    const before = new Set(branch(app.container));
    const factory = factories.get(name);
    // The test client keeps offers away by overriding this method.
    Factory.prototype.startFactory.apply(factory, startedWith[name]?.() ?? []);
    await client.pass(1500);
    expect(factory.isStart).toBe(true);
    // A module that has started but shows nothing would pass the check above, so more than one new
    // visible node is required.
    expect(branch(app.container).filter((node) => !before.has(node)).length).toBeGreaterThan(1);
    expect(app.lockLayer.width, 'the input is locked').toBe(0);
    await close(factory);
  }),
);

test.each(Object.entries(battles) as [ModuleName, number][])(
  '%s begins its battle and leaves nothing behind',
  (name, fighttype) =>
    leavesNothing(async () => {
      const { game, battles: tables } = client.world;
      const pool = DataBase.getTableByName('dice')
        .slice(0, 10)
        .map(({ id }) => ({ id, level: 9, awaken: 0 }));
      // The combatant is always drawn up as for a PVP fight and then gets the fixed dice, so that
      // every mode can start whatever the player has chosen for it.
      const combatant = { ...(game.combatant(client.player.uid, FightTypeEnum.PVP_FIGHT, 0) as Combatant), pool };
      const mode = modeOf(fighttype)!;
      // The player takes one seat and bots take the others: a mode with two seats gets one bot.
      const bots = Array.from({ length: mode.seats - 1 }, () => ({ ...game.opponent(combatant), pool }));
      const { id } = tables.open(mode, [combatant, ...bots], client.servers.time);
      // Has to happen before the module starts, which finds its table and its connection here
      // instead of in an answer from the server.
      Object.assign(runState, { fight_socket_url: `/battle/${game.ticket(combatant.uid)}`, fight_table_id: id });
      client.start(name);
      // Looks every 500 of game time whether the battle is on screen and gives up at 200 seconds,
      // so a module that hangs fails instead of looping forever.
      for (let time = 0; !app.uiLayer.children.some((view) => view instanceof PVPFightPanel); time += 500) {
        expect(time).toBeLessThan(200_000);
        await client.pass(500);
      }
      await client.pass(6000);
      send('CROSS_PVP_GIVE_UP');
      await client.pass(3000);
      // Ends what the battle has opened before leavesNothing compares, as there is no window to
      // close here.
      factories.disposeAllFactory(onTheWay);
      await client.pass(2000);
      // The veteran's trophies are celebrated after the first ranked battle.
      if (client.sees('UserRankUpPanel')) await client.tap('确定');
    }),
);
