/*
 * Runs the tutorial against test servers held in the same process: `load` opens a fresh copy of
 * the page, and its helpers tap, drag and let time pass. `follow` plays obediently and reports the
 * steps it saw, `fidget` adds random touches on a delayed line, and `backToHall` clears whatever
 * covers the hall afterwards. A test loads a game, brings it to some step, disturbs it, and then
 * checks the step, the targets or the progress string in the player's record. A reload passes the
 * earlier game back to `load`, so the servers and the player outlive the page.
 */
import { expect, test, vi } from 'vitest';
import type { Table } from '../../../server/battle/table';
import { seeded } from '../../../server/random';
import { logInAs as newPlayer } from '../../../server/testing';
import type { TestClient } from '../../../test/node/client';
import type { StageClosePanel } from '../../common';
import type { Point } from '../../engine';
import type { FightDiceTabContainer } from '../dice/lineup/fightDiceTab';
import type { PVPMatchAlert } from '../match/lineUpAlert';
import type { TutorFightGraphWorker } from './robot/fightWorker';
import type { TutorBase } from './tutorBase';

const longest = 120_000;
/**
 * Where a tap lands when the step has no targets, as in steps that a tap anywhere ends.
 */
const middle = { x: 360, y: 640 };

/** Opens the page with notices on: as a new player, or again as the one who had `before`. */
async function load(before?: { client: TestClient; AppConfig: { TOKEN: string } }) {
  // Progress and settings live in module-level objects such as `AppConfig` and `userInfo`. The
  // reset makes the dynamic imports below create new ones, as a page load would. Imported
  // statically, they would carry over from the previous load.
  vi.resetModules();
  const { TestClient, TestServers } = await import('../../../test/node/client');
  // Reusing the earlier servers keeps the player's record across the reload. New servers are made
  // only for a first load.
  const client = new TestClient(
    before?.client.servers ?? new TestServers({ guide: true, settings: { anniversary: true } }),
    true,
  );
  const [dev, { pointer, stage }, { app, factories }, model, { AppConfig, isInTutorial }] = await Promise.all([
    import('../../dev'),
    import('../../engine'),
    import('../../framework'),
    import('../../model'),
    import('../../tables'),
  ]);
  // The token has to be in place before `enterHall`, or the page would not come back as the
  // earlier player.
  if (before) AppConfig.TOKEN = before.AppConfig.TOKEN;
  await client.enterHall();

  /** Touches what the tutorial points at, or drags from one thing to the other. Where it only waits, a window may want a tap. */
  function obey(): void {
    const [step] = dev.findAll('TutorBase') as TutorBase[];
    // A step becomes touchable once a tap anywhere may end it, or once it is forced and has an
    // uncovered target. Until then there is nothing to obey.
    if (!step?.touchable) {
      if (client.sees('确定')) dev.tap('确定');
      return;
    }
    // Two targets give a drag from the first to the second, as for merging dice. With one target
    // `to` falls back to `from`, which makes a tap, and with none both are `middle`.
    const [from = middle, to = from] = step.targets.map(dev.middleOf);
    pointer.down(from.x, from.y);
    pointer.move(to.x, to.y);
    pointer.up(to.x, to.y);
  }

  /** Follows the tutorial to that step, or until it has nothing more to show. Returns the steps that were seen. */
  async function follow(last?: number): Promise<number[]> {
    const steps: number[] = [];
    // `time` grows by 300 a round, so the limit allows about 3,000 rounds. The loop stops before
    // it obeys step `last`, which is therefore still on screen and absent from the result.
    for (let time = 0; isInTutorial() && AppConfig.TUTOR_STEP !== last; time += 300) {
      if (time > 900_000) throw new Error(`The tutorial stays at step ${AppConfig.TUTOR_STEP}`);
      // Only a change of step is recorded, so a return to an earlier step shows up as a second
      // entry. A step that comes and goes between two rounds is missed.
      if (steps.at(-1) !== AppConfig.TUTOR_STEP) steps.push(AppConfig.TUTOR_STEP);
      obey();
      await client.pass(300);
    }
    return steps;
  }

  /** Plays on a slow line, and taps, slides and drags anywhere while the tutorial leads. */
  async function fidget(seed: number): Promise<void> {
    // Every choice below draws from this one generator, so adding or removing a call to `random`
    // changes all later choices of a seed.
    const random = seeded(seed);
    const wanted = ['btnClose', 'roleHead', 'HallBtnElement', 'btnBuy', 'DiceElement', 'Button'];
    const anywhere = (): Point => {
      // The index runs from 0 to 11 over six names, so half of the draws name no control. When
      // nothing is found, a random point of the stage is used.
      const found = dev.findAll(wanted[Math.floor(random() * 2 * wanted.length)] ?? '');
      if (found.length) return dev.middleOf(found[Math.floor(random() * found.length)]);
      return { x: random() * stage.width, y: random() * stage.height };
    };
    client.delay = () => 300 + 500 * random();
    // Here `time` counts rounds, not milliseconds.
    for (let time = 0; isInTutorial(); time++) {
      if (time > 2000) throw new Error(`The tutorial stays at step ${AppConfig.TUTOR_STEP}: ${dev.texts().join(' | ')}`);
      // About half of the rounds also do what the step asks, so the lesson can advance amid the
      // stray touches.
      if (random() < 0.5) obey();
      const [from, to] = [anywhere(), anywhere()];
      // Sometimes a second finger is used, which may stay down.
      const finger = random() < 0.2 ? 1 : 0;
      pointer.down(from.x, from.y, finger);
      await client.pass(random() * 200);
      const slid = { x: from.x + 55, y: from.y };
      // Two of the four outcomes stay in place as a tap, one slides 55 to the right, and one drags
      // to the second point.
      const end = [from, from, slid, to][Math.floor(random() * 4)];
      pointer.move(end.x, end.y, finger);
      if (!finger || random() < 0.5) pointer.up(from.x, from.y, finger);
      await client.pass(random() * 300);
    }
    client.delay = undefined;
  }

  /** Taps results, celebrations and notices away until the hall has been quiet for a while, and names them. */
  async function backToHall(): Promise<string[]> {
    const closed: string[] = [];
    // Six checks in a row, 500 apart, must find the hall uncovered. One window or notice in
    // between sets `quiet` back to 0.
    for (let quiet = 0, time = 0; quiet < 3000; time += 500) {
      if (time > 120_000) throw new Error(`The hall stays covered by: ${dev.texts().join(' | ')}`);
      // The upper manager comes last in the list, so its newest panel is taken before those of the
      // lower one.
      const window = [app.popUpManager, app.toppopUpManager].flatMap((one) => one.getAllPanels()).at(-1) as StageClosePanel;
      const hasNotice = client.sees('确定');
      // `btnBuy` belongs to the battle, which counts as covering the hall although nothing here
      // closes it.
      const isCovered = hasNotice || window || client.sees('btnBuy');
      if (hasNotice) dev.tap('确定');
      // A window that is still open at the next check is named again, which matters to a test that
      // counts names.
      if (window) closed.push(window.constructor.name);
      if (window?.btnClose?.visible) dev.tap(window.btnClose);
      else if (window) await client.drag({ x: 4, y: 4 }, { x: 4, y: 4 });
      quiet = isCovered ? 0 : quiet + 500;
      await client.pass(500);
    }
    return closed;
  }

  // Tests take the models from here, because these are the instances that this load of the page
  // uses.
  return { ...model, dev, client, factories, AppConfig, follow, fidget, backToHall };
}
type Game = Awaited<ReturnType<typeof load>>;

/** Opens the page for a player whose record has these values. */
async function loadAt(record: Partial<TestClient['player']['record']>, prepare?: (game: Game) => unknown) {
  // The first load only creates the player. The record is changed on the server, and the second
  // load then reads it as it would for a returning player.
  const first = await load();
  Object.assign(first.client.player.record, record);
  await prepare?.(first);
  return load(first);
}

test(
  'a newcomer plays the first lesson, four battles with lent dice levels, and the co-op lesson',
  async () => {
    const { client, dev, diceList, userInfo, follow, backToHall } = await load();
    const steps = await follow();
    // The numbers must rise, so the lesson did not fall back to an earlier step on the way.
    expect(steps).toEqual(steps.toSorted((a, b) => a - b));
    const own = diceList.getGroupById(diceList.fightid)!.diceidlist;
    expect(own).toContain(1012);
    expect(userInfo).toMatchObject({ score: 31, gold: 1052, nowexp: 52 });

    const lineUps: string[] = [];
    const windows: string[] = [];
    for (let battle = 0; battle < 5; battle++) {
      // The first lesson itself leads to the match window, so only later rounds open it from the
      // hall.
      if (battle > 0) await client.tap('pvpGrid');
      await client.until('btnMatch');
      const shown = (dev.findAll('PVPFunMatchAlert')[0] as PVPMatchAlert).lineUp!.diceGroup;
      await client.tap('btnMatch');
      await client.until('btnBuy', 30_000);
      // Looks at the battle on the server, to check that it is fought with the levels that the
      // window showed.
      const [me, bot] = (client.world.battles.of(userInfo.serveruid) as Table).battle.sides;
      expect(me.player.dice).toMatchObject(shown.map(({ diceid, level }) => ({ id: diceid, level })));
      lineUps.push(shown.map(({ diceid, level }) => `${diceid} level ${level}`).join());
      // Ends the battle at once by making the opponent lose on the server.
      Object.assign(bot, { surrendered: true, life: 0 });
      windows.push(...(await backToHall()));
    }
    expect(windows.filter((name) => name === 'AnniversaryPanel')).toHaveLength(1);
    // The trial battles lend higher levels of the dice from the lesson. After the fourth, the player fights with their own.
    expect(lineUps).toEqual([3, 3, 4, 4, 1].map((level) => own.map((id) => `${id} level ${level}`).join()));

    await client.tap('CoopEntry');
    await client.tap('btnMatch');
    expect(await follow()).toEqual([1000, 1001, 1002, 1003, 1004, 1005, 1006]);
    await client.until('LotteryPanel');
    // Each finished branch is stored by its last step: 999 for the first lesson, 1999 for co-op.
    expect(client.player.record.noviceguidance).toBe('999,1999');
  },
  longest,
);

test(
  'a player who reloads the page with the first chest open still puts its die into the line-up',
  async () => {
    let game = await load();
    // All three steps lead back to 48, because `startup` resumes at the `backid` of the stored
    // step, not at the step itself.
    for (const step of [46, 50, 53]) {
      await game.follow(step);
      game = await load(game);
      expect(game.AppConfig.TUTOR_STEP).toBe(48);
    }
    await game.follow(54);
    await game.client.pass(500);
    const [pointer] = game.dev.findAll('TutorEffect');
    await game.client.pass(500);
    expect(pointer.destroyed, 'the pointer follows the slot as it wobbles').toBe(false);
    await game.follow();
    expect(game.diceList.getGroupById(0)?.diceidlist).toContain(1012);
  },
  longest,
);

test('a player who returns during a lesson repeats its current part, or skips the rest near its end', async () => {
  const { client, factories, AppConfig, userInfo, diceList, redDots } = await load();
  // Restarts only the tutorial, within the same page. `startup` reads `tutorDic`, so `init` has to
  // run between setting the string and starting the factory. The step is set to -1 first, so that
  // a value left by the previous case cannot pass for a result.
  const comeBack = (noviceguidance: string) => {
    factories.get('TutorFactory').disposeFactory();
    AppConfig.TUTOR_STEP = -1;
    userInfo.noviceguidance = noviceguidance;
    userInfo.init();
    factories.get('TutorFactory').startFactory();
    return [AppConfig.TUTOR_STEP, userInfo.noviceguidance];
  };
  // Each entry maps the stored progress to the step on screen and the progress afterwards.
  // Resuming alone writes nothing: 5 leads to step 0 and stays '5'. From 55 the lesson moves on to
  // its end, which stores '999' and leaves no step.
  const cases = {
    5: [0, '5'],
    40: [38, '40'],
    55: [-1, '999'],
    '999,1003': [-1, '999,1999'],
    '999,1999,2999': [-1, '999,1999,2999'],
  };
  for (const [stored, expected] of Object.entries(cases)) expect(comeBack(stored)).toEqual(expected);
  // Red dots wait for the end of the first lesson.
  await client.pass(500);
  expect(redDots.has('Mail_Tip')).toBe(true);
  // A player who has put other dice into the line-up already knows the game.
  diceList.getGroupById(diceList.fightid)!.diceidlist.reverse();
  // The same '5' gave step 0 above. Steps below 26 depend on the starter line-up, so now the whole
  // branch is marked as done.
  expect(comeBack('5')).toEqual([-1, '999']);
});

/**
 * Stops just before the upgrade is bought, so that each test can choose how the answer arrives.
 */
async function startUpgrade() {
  const game = await loadAt({ noviceguidance: '999' }, (first) => first.client.give({ id: 1000101, num: 10 }));
  const { client, dev, backToHall } = game;
  await backToHall();
  dev.tap(dev.findAll('HallBtnElement').at(-2)!);
  await client.pass(1000);
  const [tab] = dev.findAll('FightDiceTabContainer') as FightDiceTabContainer[];
  dev.tap(tab.myDiceList.find(({ vo }) => vo?.diceid === 1001)!.icon);
  await client.until('升级');
  await client.pass(300);
  return { ...game, tab };
}

test('the first upgrade starts the lesson on critical hits, even if a broadcast interrupts it', async () => {
  const { client, dev, follow } = await startUpgrade();
  await client.tap('升级');
  await client.until('TutorBase');
  expect(await follow(2002)).toEqual([2000, 2001]);
  client.servers.world.game.realm.announce('a lucky draw');
  await client.until('AnnounceFrame');
  await client.pass(100);
  // The broadcast must not displace the target, or the step would have nothing to show.
  expect((dev.findAll('TutorBase') as TutorBase[])[0].targets).toHaveLength(1);
  expect(await follow()).toEqual([2002, 2003, 2004]);
});

test.each([1, 2, 3, 4])(
  'impatient taps on a slow line do not block the tutorial (%i)',
  async (seed) => {
    const { client, fidget, backToHall } = await load();
    await fidget(seed);
    await backToHall();
    expect(client.player.record.noviceguidance).toBe('999');
  },
  longest,
);

test('more taps on the last step’s button do not dismiss the next explanation', async () => {
  const { client, dev, follow, AppConfig } = await load();
  await follow(4);
  let shown = 0;
  // Taps every 100 while step 5 is up. A speech hears taps only after `shortestLook`, so the step
  // has to survive at least 500 of them.
  while (AppConfig.TUTOR_STEP < 6) {
    if (AppConfig.TUTOR_STEP === 5) shown += 100;
    dev.tap('btnBuy');
    await client.pass(100);
  }
  expect(shown).toBeGreaterThanOrEqual(500);
});

test('a refused chest does not hold the newcomer up', async () => {
  const { client, follow, fidget } = await load();
  // Imported after `load`, whose reset would otherwise leave the spy on a different copy of the
  // handlers than the one the servers use.
  const { handlers } = await import('../../../server/game/features');
  const refuse = vi.spyOn(handlers, 'USER_CHEST_OPEN').mockReturnValue({ status: 1, info: 'no' });
  await follow(44);
  await fidget(1);
  expect(refuse).toHaveBeenCalled();
  // Leaves time for the last progress message to reach the server, whose record is checked next.
  await client.pass(3000);
  expect(client.player.record.noviceguidance).toBe('999');
});

test('another die that is tapped before the upgrade is answered does not hide the lesson', async () => {
  const { client, dev, tab, fidget } = await startUpgrade();
  // The answer takes 800 while the loop taps another die every 100, so several taps come before
  // it.
  client.delay = () => 800;
  dev.tap('升级');
  for (let time = 0; time < 3000; time += 100) {
    dev.tap(tab.myDiceList[1].icon);
    await client.pass(100);
  }
  await client.until('TutorBase');
  await fidget(1);
  await client.pass(3000);
  expect(client.player.record.noviceguidance).toBe('999,2999');
});

test('the search for the co-op lesson cannot be cancelled, and a refusal ends the lesson', async () => {
  const { client, AppConfig, backToHall } = await loadAt({ noviceguidance: '999', level: 2 });
  const { platform } = await import('../../framework/data');
  await backToHall();
  // Answers every request with state 0, which keeps the search going. It is replaced only once the
  // hall is open.
  platform.fetch = async () => new Response('{"status":0,"data":{"state":0}}');
  await client.tap('CoopEntry');
  await client.tap('btnMatch');
  await client.pass(4000);
  await client.tap('btnCancel');
  expect([client.sees('SearchPanel'), AppConfig.TUTOR_STEP]).toEqual([true, 1000]);

  // The next request is refused, which has to close the search and end the lesson as well.
  platform.fetch = async () => new Response('{"status":1,"info":"no"}');
  await client.pass(1500);
  expect([client.sees('SearchPanel'), AppConfig.TUTOR_STEP]).toEqual([false, -1]);
  expect(client.player.record.noviceguidance).toBe('999,1999');
});

test('in the tutorial battle the first four dice have fixed kinds and cells', async () => {
  const { client, dev, factories, AppConfig, backToHall } = await loadAt({ noviceguidance: '999' });
  const { enterBattle } = await import('../match/enterBattle');
  const { fightData } = await import('../battle/model/fightData');
  await backToHall();
  const { uid, match } = await newPlayer(client.world, 'robot');
  const { data } = await match('type=0&state=0&groupid=0&robot=1');
  // The battle was arranged for a second player, so the page has to enter it under that player's
  // id.
  AppConfig.SERVERUID = uid;
  // The stored '999' leaves no step active, so one is set by hand before the battle starts.
  AppConfig.TUTOR_STEP = 60;
  enterBattle(0, data);
  const robot = factories.get('TutorFightFactory');
  // The tutorial holds the battle up twice.
  const held = vi.fn();
  robot.actions.on('.tutor.next', {}, held);
  while (!held.mock.calls.length) await client.pass(100);
  // Stands in for the tutorial steps that call `addBoss` and later `endBossAni` to let the held
  // battle go on.
  robot.graphWorker<TutorFightGraphWorker>('TutorFightGraphWorker')!.addBoss();
  while (held.mock.calls.length < 2) await client.pass(100);
  AppConfig.TUTOR_STEP = -1;
  robot.graphWorker<TutorFightGraphWorker>('TutorFightGraphWorker')!.endBossAni();
  await client.pass(500);

  for (let summon = 0; summon < 4; summon++) {
    dev.tap('btnBuy');
    await client.pass(200);
  }
  const { dices, diceTower } = fightData.self;
  // Pairs each occupied cell with the position of its die in `dices`, and drops empty cells. [6,
  // 0] means that cell 6 holds the first die of the line-up.
  const board = diceTower.flatMap(({ id, diceid }) => (diceid ? [[id, dices.findIndex((die) => die.id === diceid)]] : []));
  expect(board).toEqual([
    [0, 3],
    [6, 0],
    [8, 0],
    [12, 4],
  ]);
  robot.disposeFactory();
  await client.pass(1000);
});
