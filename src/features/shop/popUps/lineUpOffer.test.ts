/*
 * Plays a whole path through a test client: the player enters a ranked battle, gives it up, gets
 * the line-up offer above the result and buys it. Battle resources are mocked, and time moves on
 * through the client's own steps.
 */
import { expect, test, vi } from 'vitest';
import type { Table } from '../../../../server/battle/table';
import { TestClient } from '../../../../test/node/client';
import { findAll, tap } from '../../../dev';
import { Factory, factories } from '../../../framework';
import { userInfo } from '../../../model';
import { FightResources } from '../../battle/fightResources';
import type { FormatGiftPanel } from './offerPanels';

test('a lost ranked battle brings the offer of a line-up above its result, and the offer can be bought', async () => {
  const client = new TestClient();
  vi.spyOn(FightResources.prototype, 'load').mockResolvedValue(true);
  const offer = factories.get('FormatGiftFactory');
  // The test client keeps offers away by replacing this method.
  offer.startFactory = Factory.prototype.startFactory;
  await client.enterHall();
  // Past the trial battles, which bring no offers.
  client.player.record.novicefightnum = 0;
  client.world.game.synchronise(client.player);
  await client.tap('pvpGrid');
  await client.tap('排位赛');
  await client.until('btnGiveUp', 60_000);
  // Giving up has to wait until the server's battle is really running, so time passes in steps of
  // 100 until then.
  while (!(client.world.battles.of(client.player.uid) as Table).battle.running) await client.pass(100);
  await client.tap('btnGiveUp');
  await client.tap('确定');
  await client.until('FormatGiftPanel');
  expect(client.sees('PVPFightResultPanel')).toBe(true);

  // Taken before the purchase, so that the gain in gold proves the goods arrived.
  const before = userInfo.gold;
  await client.pass(1000);
  tap((findAll('FormatGiftPanel')[0] as FormatGiftPanel).btnBuy);
  await client.pass(1000);
  // The offer closes itself once the recharge is reported.
  expect([offer.isStart, userInfo.gold > before]).toEqual([false, true]);
});
