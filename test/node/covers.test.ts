/*
 * Lets windows become due just before or during a battle, and checks that they stay hidden until
 * it is over, while urgent ones show at once. Client and servers run in one process on simulated
 * time, so a test can push messages as the server and delay a module's code. One client serves all
 * tests, and what one test leaves, such as the veteran's record, carries over to the next.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import type { Table } from '../../server/battle/table';
import { makeVeteran } from '../../server/testing';
import { askReconnect } from '../../src/common';
import { findAll, tap } from '../../src/dev';
import { pointer } from '../../src/engine';
import { factories, type ModuleLoader, type ModuleName } from '../../src/framework';
import { userInfo } from '../../src/model';
import { RoyalePhase } from '../../src/protocol';
import { AppConfig } from '../../src/tables';
import { TestClient } from './client';
import { inOrder } from './hall';

// Windows that open by themselves, or late, must not cover a battle, but appear after it.

let client: TestClient;

beforeAll(() => {
  // With `true` only the offers are silenced. The notices must open by themselves here, as they
  // are what could cover a battle.
  client = new TestClient(undefined, true);
});

/** Keeps a module's code back until the returned function is called. */
function hold(name: ModuleName): () => void {
  const factory = factories.get(name) as unknown as { source: ModuleLoader };
  const { source } = factory;
  let release = () => {};
  const held = new Promise<void>((resolve) => {
    release = resolve;
  });
  // The real loader starts only after the release, and loads asked for later pass straight
  // through. A module that is already loaded can't be held back, so call this before its first
  // use.
  factory.source = () => held.then(source);
  return release;
}

/**
 * Keeps the order of the arguments, not that on the screen, so a result can be compared with the
 * same list.
 */
const seen = (...windows: string[]) => windows.filter(client.sees);

// One evening of one player: each test begins where the one before has ended.
describe('a battle is not covered by', { shuffle: false }, () => {
  test('the calendar, a new level or a window whose code arrived late', async () => {
    // The three modules must be held before the client starts, since `LoginNotifyFactory` could
    // otherwise load on entering the hall.
    const [notices, match, tasks] = (['LoginNotifyFactory', 'MatchFactory', 'TaskFactory'] as const).map(hold);
    client.start('StartFactory');
    await client.until('HallTool');
    userInfo.issignin = 1;
    await client.tap('任务');
    await client.pass(10_000);
    await client.tap('pvpGrid');
    notices();
    await client.until('CalendarPanel');
    match();
    await client.tap('btnMatch');
    client.tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 3 }] });
    await client.until('UserLevelUpPanel');
    await client.give({ id: 1002102, num: 1 });
    await client.until('跳过');
    await client.until('PVPFightPanel');
    // The task window was asked for in the hall, but its code arrives only now, in the middle of
    // the battle.
    tasks();
    await client.pass(1000);
    const late = ['CalendarPanel', 'UserLevelUpPanel', '跳过', 'TaskPanel'];
    expect(seen(...late)).toEqual([]);
    await client.leaveBattle();
    // Nothing was dropped: all four windows wait in the hall once the battle has been left.
    expect(seen(...late)).toEqual(late);
    await client.tap('确定');
    await client.closeWindows();
  });

  test('a promotion that appears as the next battle starts', async () => {
    makeVeteran(client.world, client.player);
    await client.give();
    await client.pass(1000);
    await client.closeWindows();
    await client.tap('pvpGrid');
    await client.tap('btnMatch');
    await client.until('PVPFightPanel');
    await client.pass(7000);
    // Ends the battle on the server without the give-up button. The seven seconds before it are
    // the same wait that `leaveBattle` needs while a battle opens.
    (client.world.battles.of(client.player.uid) as Table).battle.sides[1].life = 0;
    // `tap` waits for its target, so the last step also proves that the promotion did appear after
    // the match button was tapped.
    for (const step of ['确定', 'pvpGrid', 'btnMatch', 'UserRankUpPanel']) await client.tap(step);
    await client.until('PVPFightPanel');
    expect(client.sees('UserRankUpPanel')).toBe(false);
    client.tell('USER_INFO_SYN', { intlist: [{ key: 'level', value: 21 }] });
    await client.leaveBattle();
    const news = ['UserRankUpPanel', 'UserLevelUpPanel'];
    expect(seen(...news)).toEqual(news);
    await client.tap('确定');
    // Confirming closes one window and leaves the other, so the two pieces of news are dismissed
    // one by one.
    expect(seen(...news)).toEqual(['UserLevelUpPanel']);
  });

  test('a chest that is delivered during the battle', async () => {
    await client.closeWindows();
    await client.tap('pvpGrid');
    await client.tap('btnMatch');
    await client.until('PVPFightPanel');
    await client.pass(7000);
    await client.give({ id: 1002102, num: 1 });
    await client.pass(1000);
    // Unlike in the first test, the chest arrives when the battle is already open, so its reveal
    // must not show at all until the player leaves.
    expect(client.sees('跳过')).toBe(false);
    await client.tap('btnGiveUp');
    await client.tap('确定');
    for (const step of ['跳过', '确定', '确定']) await client.tap(step);
    expect(client.sees('PVPFightPanel')).toBe(false);
  });

  test('the royale’s calls and the season’s poster, also while dice are banned', async () => {
    await client.closeWindows();
    client.turnTo(4);
    await client.until('ActivePanel');
    await client.pass(1000);
    // Scrolls by the distance that brings the entry to height 400: from 1000 it takes 600. Without
    // this the entry might lie outside the visible part of the list.
    pointer.wheel(360, 640, findAll('active_8')[0].toStage().y - 400);
    await client.tap('active_8');
    await client.tap('报名');
    // Picks the cells 15 to 29 in reading order, passing over the first 15. The cells are looked
    // up again for each tap, so this relies on their number and order staying the same.
    for (let die = 0; die < 15; die++) tap(inOrder('DieCell')[15 + die]);
    await client.tap('确定报名');
    await client.until('SearchPanel');
    client.tell('ROYALE_BATTLE_STATE', { state: RoyalePhase.signUp });
    await client.until('SkipHintAlert');
    await client.until('BanDicePanel');
    client.tell('ROYALE_BATTLE_STATE', { state: RoyalePhase.running });
    client.tell('ROYALE_PUSH_FIGHT_TIME', { time: 180_000 });
    client.tell('SEASON_RANK_POSTER_PUSH', { type: 0, index: 3 });
    await client.pass(1000);
    const calls = ['SkipHintAlert', 'Alert', 'RoyaleCountAlert', 'SeasonImgHintPanel'];
    expect(seen(...calls)).toEqual([]);
    // The default limit of 20,000 milliseconds is too short for this wait. The time is simulated,
    // so the test doesn't really last that long.
    await client.until('BanFightPanel', 200_000);
    expect(seen(...calls)).toEqual([]);
    await client.leaveBattle();
    // Only two of the four come back after the battle. `Alert` and `RoyaleCountAlert` are gone by
    // then, not merely postponed.
    expect(seen(...calls)).toEqual(['SkipHintAlert', 'SeasonImgHintPanel']);
  });

  test('anything except urgent windows', async () => {
    await client.closeWindows();
    client.turnTo(2);
    await client.tap('pvpGrid');
    await client.tap('btnMatch');
    AppConfig.Auth_state = 0;
    client.tell('CHENG_MI_ALERT', { type: 2, info: '22:00' });
    // Both windows are requested after the match button but before the battle panel is there, and
    // must still be visible on top of it.
    askReconnect();
    await client.until('PVPFightPanel');
    expect(seen('AuthAlert', '重新连接')).toEqual(['AuthAlert', '重新连接']);
  });
});
