/*
 * Checks that the client catches up with the server when an answer is lost with the connection.
 * Most tests perform one action inside client.loseAnswers and then compare the screen or the
 * client's model with what the server has done. One test logs in again while windows are open and
 * expects what was chosen in them to survive. The last one needs no window: it calls the server's
 * handlers directly, to make sure that commands marked as queries can be repeated without cost.
 */
import { expect, test, vi } from 'vitest';
import { collectionOf } from '../../server/game/dice/collection';
import { handlers } from '../../server/game/features';
import { sendMail } from '../../server/game/mail';
import { reachLevel } from '../../server/testing';
import { ShopEnum } from '../../src/common';
import { findAll, tap } from '../../src/dev';
import { type CheckBox, pointer, type Scroll } from '../../src/engine';
import { factories } from '../../src/framework';
import { diceList, sock } from '../../src/model';
import { type CommandName, commands } from '../../src/protocol';
import { DataBase } from '../../src/tables';
import { client, startInHall } from './hall';

startInHall();

test('dice from a chest whose answer was lost still appear in the collection', async () => {
  factories.get('HallFactory').dispatchAction('.go.to.shop', ShopEnum.ROYAL_CHEST);
  await client.pass(1500);
  tap(findAll('ChestBuyElement').at(-1));
  // This is the server's own list, not a copy, so its length after the purchase shows that the
  // chest was really opened although the answer was lost.
  const { dice } = collectionOf(client.player);
  const before = dice.length;
  await client.loseAnswers(() => client.tap('购买'));
  expect(dice.length).toBeGreaterThan(before);
  // Compares position by position, so the client must have the same dice, in the same numbers and
  // the same order.
  expect(diceList.diceList.map(({ diceid, hasnum }) => [diceid, hasnum])).toEqual(dice.map((die) => [die.diceid, die.hasnum]));
  expect(client.sees('确定')).toBe(false);
});

test('a free wish whose answer was lost is not offered again', async () => {
  // Fetched before the spy replaces it. Calling sock.update2 inside the replacement would call the
  // replacement again.
  const receive = sock.update2;
  vi.spyOn(sock, 'update2').mockImplementation((id, message) => {
    // Without this message the window has to learn in some other way that the free wish is used
    // up. Other messages pass through unchanged.
    if (id !== commands.ACTIVITY_MAIN.id) receive.call(sock, id, message);
  });
  await client.open('WishFactory', 'WishPanel');
  await client.loseAnswers(() => client.tap('免费许愿'));
  expect([client.sees('免费许愿'), client.sees('许愿1次')]).toEqual([false, true]);
});

test('a window whose answer was lost still opens after the reconnection', async () => {
  client.turnTo(2);
  await client.pass(1500);
  await client.loseAnswers(() => client.tap('礼包'));
  await client.until('GiftBagPanel');
  await client.closeWindows();
  // The mail is sent only now, so seeing it proves that the list was received after the line
  // broke.
  sendMail(client.player, client.servers.time, 'news', 'words');
  await client.loseAnswers(() => client.open('MailboxFactory', 'MailboxPanel'));
  expect(client.sees('news')).toBe(true);
});

test('a player card requested as the line broke shows that player, not the previous one', async () => {
  const { realm } = client.world.game;
  const [first, second] = realm.players().filter(({ uid }) => realm.isResident(uid));
  await client.open('MemberInfoFactory', 'MemberInfoPanel', first.uid);
  // The first card is closed but has been shown, so its data could still turn up in the second
  // one.
  factories.get('MemberInfoFactory').disposeFactory();
  await client.pass(500);
  await client.loseAnswers(() => client.start('MemberInfoFactory', second.uid));
  const names = [first, second].map(({ record }) => record.playername);
  expect(names.filter((name) => client.sees(name))).toEqual([second.record.playername]);
});

test('an answered riddle leads to the next one even if the reply was lost', async () => {
  await client.open('LanternFactory', 'LanternPanel');
  await client.tap('开始答题');
  await client.until('第1/10题');
  await client.loseAnswers(() => client.tap('5'));
  expect(client.sees('第2/10题')).toBe(true);
});

test('a paid ticket lets the player in even if the reply was lost', async () => {
  reachLevel(client.player, 10);
  await client.give();
  await client.closeWindows();
  client.turnTo(4);
  await client.pass(1500);
  // Scrolls by as much as the entry lies below 400: one at 1100 is moved by 700.
  pointer.wheel(360, 640, findAll('active_1')[0].toStage().y - 400);
  await client.tap('active_1');
  await client.loseAnswers(() => client.tap('购买门票'));
  // The same entry that offered the ticket must now lead inside. The count below makes sure that
  // the ticket was not paid for twice.
  await client.tap('active_1');
  await client.until('ArenaPanel');
  expect(client.timesSent('ACTIVE_ARENA_BUY')).toBe(1);
});

test('the log-in after a battle keeps everything that was chosen, ticked or scrolled', async () => {
  const logInAnew = async () => {
    sock.reconnect();
    await client.pass(1000);
  };
  const { articleid, name } = DataBase.getElementById('dice', 1301)!;
  await client.give({ id: articleid, num: 6 });
  await client.open('SmeltingFactory', 'SmeltingElement');
  // The die is looked up again for each tap, as the panel may have rebuilt its list after the
  // first.
  for (let copy = 0; copy < 2; copy++) tap(findAll(name, findAll('SmeltingPanel')[0])[0]);
  await logInAnew();
  expect(client.sees('2/5')).toBe(true);
  // The choice belongs to the open window: it outlasts a log-in, but a window opened anew starts
  // from 0. This also shows that the 2 above did not come from something stored.
  factories.get('SmeltingFactory').disposeFactory();
  await client.open('SmeltingFactory', 'SmeltingElement');
  expect(client.sees('0/5')).toBe(true);
  await client.closeWindows();

  for (const [module, panel, choose] of [
    ['LuckyCardFactory', 'LuckyRemakePanel', 'LUCKY_BOX_CHOICE'],
    ['UndergroundFactory', 'UndergroundPanel', 'UNDERGROUND_SELECT_DICE'],
  ] as const) {
    await client.open(module, panel);
    tap(findAll('choice')[0]);
    await logInAnew();
    // The choice is not read from the screen. That the confirmation sends the command is the proof
    // that something was still chosen.
    expect(await client.sentBy(() => client.tap('确定'))).toContain(choose);
    factories.get(module).disposeFactory();
  }

  await client.open('ActivityBannerFactory', 'ActivityBannerPanel', 2);
  await client.tap('本次活动不再提示');
  await logInAnew();
  expect((findAll('CheckBox')[0] as CheckBox).checked).toBe(true);
  await client.closeWindows();

  await client.open('UserFactory', 'LevelRewardGrid', 1);
  const ladder = findAll('Scroll', findAll('LevelRewardGrid')[0])[0] as Scroll;
  ladder.offset = 1500;
  await logInAnew();
  expect(ladder.offset).toBe(1500);
});

test('requests that are repeated after a reconnection cost nothing', () => {
  const context = { player: client.player, realm: client.world.game.realm };
  const money = () => [client.player.record.gold, client.player.record.diamond];
  const before = money();
  // Gives 1 for whatever field is read, so one object serves as the message for every command,
  // whichever fields its handler expects.
  const one = new Proxy({}, { get: () => 1 });
  // Only commands marked as queries are tried. One without a handler is passed over by the
  // optional call.
  for (const [name, { query }] of Object.entries(commands) as [CommandName, { query?: true }][]) {
    if (!query) continue;
    try {
      (handlers[name] as ((...args: unknown[]) => unknown) | undefined)?.(context, one);
    } catch {
      // A refusal costs nothing either.
    }
    // Checked after each command against the same first amounts, with the name as the message, so
    // a failure points to the command that took or gave money.
    expect(money(), name).toEqual(before);
  }
});
