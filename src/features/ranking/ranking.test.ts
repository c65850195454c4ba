/*
 * Drives the rank panel through a test client: checks which command an opened or tapped tab sends,
 * then feeds in replies by hand and reads the texts on screen.
 */
import { expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll, tap, texts } from '../../dev';
import type { Picture } from '../../engine';
import { factories } from '../../framework';
import type { BattleRankPanel } from './rankPanel';

test('each ranking tab reloads when it is chosen, and a tapped avatar opens its player', async () => {
  const client = new TestClient();
  await client.enterHall();
  const showPlayer = vi.spyOn(factories.get('MemberInfoFactory'), 'startFactory').mockReturnValue();
  const open = (tab: number) => client.sentBy(() => client.open('BattleRankFactory', 'BattleRankPanel', tab));
  expect(await open(1)).toEqual(['TROPHY_RANK']);
  expect(await client.sentBy(() => client.tap('合作排行'))).toEqual(['COORDINATION_RANK']);
  tap((findAll('BattleRankPanel')[0] as BattleRankPanel).btnClose);
  await client.pass(500);
  expect(await open(2)).toEqual(['COORDINATION_RANK']);

  const [panel] = findAll('BattleRankPanel');
  // Id 7 can be opened, while id 0 fails the worker's uid > 0 check, so one pair covers both
  // outcomes.
  const rankinfo = [7, 0].map((serveruid) => ({ serveruid, playname: `P${serveruid}`, ranknum: 5 }));
  client.tell('COORDINATION_RANK', { coordinationrankinfo: [{ round: 12, ranking: 4, rankinfo }], ranking: 4, score: 12 });
  await client.pass(100);
  // The round appears twice: in the pair's row from round, and in the player's own line from
  // score, both 12.
  expect(texts(panel).filter((text) => text === '回合12')).toHaveLength(2);
  const faces = findAll('Picture', findAll('CoordinationElement')[0]).filter((one) =>
    (one as Picture).src.endsWith('tx_moren.png'),
  );
  for (const face of faces) tap(face);
  await client.until('未找到该用户信息！');
  expect(showPlayer.mock.calls).toEqual([[7]]);

  // Ranking 0 makes the worker pass no figures, so the score of 0 must not appear as a round.
  client.tell('COORDINATION_RANK', { ranking: 0, score: 0 });
  expect(texts(panel)).toContain('暂无记录');
  expect(texts(panel)).not.toContain('回合0');

  // A board that is no longer shown ignores a late reply.
  await client.tap('奖杯排行');
  client.tell('COORDINATION_RANK', { ranking: 4, score: 99 });
  tap('合作排行');
  expect(texts(panel)).not.toContain('回合99');
});
