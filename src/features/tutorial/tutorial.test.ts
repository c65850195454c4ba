import { beforeAll, expect, test, vi } from 'vitest';
import { TestClient, TestServers } from '../../../test/node/client';
import { areaOf, findAll, tap, texts } from '../../dev';
import { pointer } from '../../engine';
import { factories } from '../../framework';
import { diceList, userInfo } from '../../model';
import { AppConfig } from '../../tables';
import { fightData } from '../battle/model/fightData';
import type { TutorBase } from './tutorBase';

let client: TestClient;

beforeAll(async () => {
  vi.spyOn(console, 'info').mockReturnValue();
  client = new TestClient(new TestServers({ guide: true }));
  const modules = [
    'SceneFactory',
    'HallFactory',
    'TutorFactory',
    'MatchFactory',
    'TutorFightNewFactory',
    'LoadingFightFactory',
  ] as const;
  await Promise.all([
    import('../startup'),
    import('../dice/page'),
    import('../dice/info'),
    ...modules.map((name) => factories.get(name).prepare()),
  ]);
  client.start('StartFactory');
  await client.until('HallTool');
});

const guide = () => findAll('TutorBase')[0] as TutorBase | undefined;

/** Does what the guide asks for, as a player who sees nothing else. */
function obey(): void {
  const step = guide();
  if (AppConfig.TUTOR_STEP === 47) tap('确定');
  if (!step || step.touchable === false) return;
  const places = step.targets.map(areaOf).map(({ x, y, width, height }) => ({ x: x + width / 2, y: y + height / 2 }));
  const from = places[0] ?? { x: 360, y: 640 };
  const to = places[1] ?? from;
  pointer.down(from.x, from.y);
  pointer.move(to.x, to.y);
  pointer.up(to.x, to.y);
}

test('a new player is led through the first battle, the first chest and the first change of the line-up', async () => {
  const start = Date.now();
  let last = -2;
  let time = 0;
  for (; AppConfig.TUTOR_STEP !== -1 && time < 400_000; time += 100) {
    await client.pass(100);
    const step = AppConfig.TUTOR_STEP;
    if (step !== last) {
      process.stderr.write(
        `${(time / 1000).toFixed(1)} step ${step} sp ${fightData.self.sp} life ${fightData.self.life}/${fightData.oppo.life} monsters ${fightData.self.monsters.map(({ blood, distance }) => `${Math.round(blood)}@${Math.round(distance)}`)}\n`,
      );
      last = step;
    }
    if (time % 500 === 0) obey();
  }
  process.stderr.write(`${time} ${Date.now() - start}ms ${userInfo.noviceguidance} ${texts().slice(0, 60).join('|')}\n`);
  expect(AppConfig.TUTOR_STEP).toBe(-1);
  expect(diceList.getGroupById(diceList.fightid)?.diceidlist).toContain(1012);
}, 120_000);
