import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../../modules';
import { findAll, texts } from '../../dev';
import type { Picture } from '../../engine';
import { factories } from '../../framework';
import { sock, userInfo } from '../../model';
import { type CommandName, commands, decode, encodeReply, type Fields, frameId, type ReplyName } from '../../protocol';
import { loadTables } from '../../tables/node';
import type BattleRankModule from './module';

const asked: number[] = [];

beforeAll(() => {
  loadTables('zh', 'build/res');
  vi.spyOn(sock, 'send').mockImplementation((frame) => void asked.push(frameId(frame)));
  userInfo.serveruid = 7;
});
beforeEach(() => {
  asked.length = 0;
});

function tell<C extends CommandName>(command: C, fields: Fields<ReplyName<C>>) {
  const { id, message } = decode(encodeReply(command, fields));
  sock.update2(id, message!);
}

test('each tab asks anew whenever it is chosen, and a tapped face leads to its player', async () => {
  const factory = factories.get('BattleRankFactory');
  const open = vi.spyOn(factories.get('MemberInfoFactory'), 'startFactory').mockReturnValue();
  factory.startFactory(1);
  await vi.waitFor(() => expect(factory.isStart).toBe(true), 20_000);
  expect(asked).toEqual([commands.TROPHY_RANK.id]);

  const panel = findAll('BattleRankPanel')[0] as InstanceType<typeof BattleRankModule>['panel'];
  panel.norTab.selectIndex = 2;
  factory.disposeFactory();
  factory.startFactory(2);
  expect(asked.slice(1)).toEqual([commands.COORDINATION_RANK.id, commands.COORDINATION_RANK.id]);

  const rankinfo = [7, 8].map((serveruid) => ({ serveruid, playname: `P${serveruid}`, ranknum: 5 }));
  tell('COORDINATION_RANK', { coordinationrankinfo: [{ round: 12, ranking: 4, rankinfo }], ranking: 4, score: 12 });
  expect(texts(panel).filter((text) => text === '回合12')).toHaveLength(2);
  const faces = findAll('Picture', panel).filter((one) => (one as Picture).src.endsWith('tx_moren.png'));
  for (const face of faces.sort((a, b) => a.x - b.x)) face.emit('tap', undefined as never);
  expect(open.mock.calls).toEqual([[7], [8]]);

  tell('COORDINATION_RANK', { ranking: 0, score: 0 });
  expect(texts(panel)).toContain('暂无记录');
  expect(texts(panel)).not.toContain('回合0');
});
