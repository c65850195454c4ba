/*
 * Tests the mailbox from the server's side to the screen: letters are sent through the server's
 * own `sendMail`, then opened, claimed and deleted by taps. All tests share one client and one
 * player, so letters left by a test are still there in the next, and the order of the tests
 * matters. Results are checked both on the screen and in the server's record or the messages sent.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { ironChest } from '../../../content/tables/itemIds';
import { sendMail } from '../../../server/game/mail';
import type { Player } from '../../../server/game/player/player';
import { TestClient } from '../../../test/node/client';
import { findAll, tap, texts } from '../../dev';
import { app, factories } from '../../framework';
import { userInfo } from '../../model';
import { DataBase } from '../../tables';

let client: TestClient;
let player: Player;

beforeAll(async () => {
  client = new TestClient();
  // The tutorial is kept from starting, so that it cannot get in the way of the taps.
  vi.spyOn(factories.get('TutorFactory'), 'startFactory').mockReturnValue();
  await Promise.all([import('../startup'), import('../hall/module'), import('../hall/pager/module')]);
  client.start('StartFactory');
  await client.until('HallTool');
  // The player can be looked up only after the start, because `userInfo` has to hold the id first.
  player = client.world.game.realm.player(userInfo.serveruid)!;
  await factories.get('MailboxFactory').prepare();
  client.start('MailboxFactory');
  await client.until('MailBoxElement');
});

const send = (title: string, items?: { id: number; num: number }[]) =>
  sendMail(player, client.servers.time, title, 'words', items);

/**
 * Reopens the mailbox, so that its list includes letters sent since it was last opened, and then
 * opens one by its title. Letters are told apart by title alone, so a test should not leave one
 * behind whose title is used again.
 */
async function open(title: string) {
  factories.get('MailboxFactory').disposeFactory();
  await client.pass(500);
  client.start('MailboxFactory');
  await client.tap(title);
  await client.until('MessageContent');
  await client.pass(400);
}

test('a mail can be deleted only after its gift has been claimed', async () => {
  send('gift', [{ id: 1000001, num: 50 }]);
  await open('gift');
  // The empty list shows that the client itself holds the deletion back; the server is not even
  // asked.
  expect(await client.sentBy(() => client.tap('删除邮件'))).toEqual([]);
  await open('gift');
  // Taken from the server's record just before the claim, so gold from earlier tests does not
  // matter.
  const before = player.record.gold;
  await client.tap('领取奖励');
  expect(player.record.gold).toBe(before + 50);
  await client.until('已领取');
  await open('gift');
  await client.tap('删除邮件');
  expect(client.sees('gift')).toBe(false);
});

test('a mail without a gift can be deleted at once', async () => {
  send('news');
  await open('news');
  expect(client.sees('领取奖励')).toBe(false);
  await client.tap('删除邮件');
  expect(client.sees('news')).toBe(false);
});

test('the items of a choice chest are sent in the order in which they were chosen', async () => {
  // Any choice chest from the table will do, which keeps the test independent of a certain id.
  const chest = DataBase.getTableByName('article').find((row) => row.isChoiceChest)!;
  send('choice', [
    { id: 1000001, num: 5 },
    { id: chest.id, num: 1 },
  ]);
  await open('choice');
  await client.tap('领取奖励');
  await client.until('ChoiceChestPanel');
  await client.pass(400);
  // The first tap must only open the choice; a claim with one chosen index must not have gone out
  // yet.
  expect(client.lastSent('EMAIL_AWARD')).not.toMatchObject({ intlist: [expect.anything()] });
  // Sorted by row and then by column, so that the position in `cells` is the index of the item in
  // the chest.
  const cells = findAll('ChoiceChestElement').sort((a, b) => a.toStage().y - b.toStage().y || a.toStage().x - b.toStage().x);
  const count = Number(chest.type) || 1;
  // Choosing backwards makes the order visible: a count of 3 gives 2, 1, 0, which a list sorted
  // before sending would not match.
  const chosen = [...Array(count).keys()].reverse();
  for (const index of chosen) tap(cells[index]);
  await client.tap('领取');
  expect(client.lastSent('EMAIL_AWARD')).toMatchObject({ intlist: chosen });
  expect(texts(findAll('MailBoxElement').find((row) => texts(row).includes('choice')))).toContain('已领取');
  await client.until('恭喜获得');
  await client.pass(3000);
  await client.tap('确定');
});

test('the chests of one letter are revealed as one, also to an impatient player on a slow line', async () => {
  send('chests', [{ id: ironChest, num: 3 }]);
  await open('chests');
  // The delay keeps the reply on its way while the player already taps again.
  client.delay = () => 500;
  await client.tap('领取奖励');
  const shade = { x: 4, y: 4 };
  // A drag that ends where it began acts as a tap on the corner of the screen.
  await client.drag(shade, shade);
  client.delay = undefined;
  await client.until('LotteryPanel');
  await client.tap('跳过');
  // Three chests were sent, but exactly one visible card may show gold, so their contents have
  // been added up.
  expect(findAll('LotteryElement').filter((card) => card.visible && texts(card)[0].startsWith('金币'))).toHaveLength(1);
  await client.tap('确定');
  await client.pass(1000);
  expect(client.sees('LotteryPanel')).toBe(false);
});

test('an open mailbox lists every letter that arrives', async () => {
  // `open` is not used here, because it would reload the list and hide a missing update. The loop
  // sends two letters to show that the list follows more than the first change.
  factories.get('MailboxFactory').disposeFactory();
  client.start('MailboxFactory');
  await client.until('MailBoxElement');
  for (const title of ['first', 'second']) {
    send(title);
    client.world.game.realm.tellChanges(player);
    await client.pass(1500);
    expect(client.sees(title)).toBe(true);
  }
});

test('deleting all mails keeps those with an unclaimed gift', async () => {
  send('parcel', [{ id: 1000001, num: 50 }]);
  send('news');
  await open('news');
  // The opened letter is closed first, so that the button of the mailbox behind it can be tapped.
  app.toppopUpManager.removeAll();
  await client.tap('一键删除');
  expect([client.sees('parcel'), client.sees('news')]).toEqual([true, false]);
});
