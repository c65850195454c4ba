/*
 * Plays through the two sign-in calendars with one client, then checks the hint that the hall's
 * button gives for the log-in gifts. The clock is first set to a known weekday, and moves on two
 * days once the hall stands, so that there are missed days to make up. The calendar tests need
 * that client and clock; the last one works on data it builds itself.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TestClient } from '../../../test/node/client';
import { findAll } from '../../dev';
import { Button } from '../../engine';
import { factories, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import { create } from '../../protocol';
import { AppConfig } from '../../tables';
import { moreLogin } from './loginGifts';
import type { CalendarPanel } from './panel';

let client: TestClient;
/**
 * Counts buttons alone, since a plain label may carry the same text.
 */
const buttons = (text: string) => findAll(text).filter((node) => node instanceof Button).length;
const nextNotice = vi.fn();
const day = 86_400_000;

beforeAll(async () => {
  client = new TestClient();
  // Rounds down to a whole number of seven-day spans since the epoch and adds half a day, which
  // gives noon UTC on a Thursday. Day 20,003, for example, becomes 2857 * 7 = 19,999, plus a half.
  client.servers.time = Math.floor(client.servers.time / (7 * day)) * 7 * day + day / 2;
  const modules: ModuleName[] = ['SceneFactory', 'HallFactory', 'SignFactoty', 'OutingFactory', 'NoviceLoginFactory'];
  await Promise.all([import('../startup'), ...modules.map((name) => factories.get(name).prepare())]);
  client.start('StartFactory');
  await client.until('HallTool');
  // The third day of the calendars: two were missed.
  client.servers.time += 2 * day;
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, nextNotice);
});

beforeEach(() => {
  // No advert slot is open unless a test opens them, so the first test is offered the make-up for
  // diamonds.
  AppConfig.advertiseState = [];
  nextNotice.mockClear();
});

test('a day is claimed once, a missed one is made up for diamonds, and closing goes on to the next notice', async () => {
  client.start('SignFactoty');
  await client.tap('领取');
  // Ids count from 0, so the third day is 2.
  expect(client.lastSent('SIGN_REWARD')).toMatchObject({ id: 2, type: 0 });
  expect(buttons('已领取')).toBe(1);
  // Some days bring a chest, whose content shows itself first.
  if (client.sees('LotteryPanel')) await client.tap('确定');

  const { diamond } = userInfo;
  await client.tap('补签');
  await client.until('RepairSignAlert');
  await client.pass(300);
  findAll('NCostButton')[0].emit('tap', {} as never);
  await client.pass(500);
  expect(client.lastSent('SIGN_REWARD')).toMatchObject({ type: 2 });
  // One day claimed and one made up give two buttons with '已领取'.
  expect([buttons('已领取'), userInfo.diamond < diamond]).toEqual([2, true]);

  (findAll('CalendarPanel')[0] as CalendarPanel).closePanel();
  await client.pass(500);
  expect([factories.get('SignFactoty').isStart, nextNotice.mock.calls.length]).toEqual([false, 1]);
});

test('an advert doubles the day or makes one up where its slot is open', async () => {
  AppConfig.advertiseState = Array(20).fill(1);
  client.start('OutingFactory');
  await client.until('CalendarPanel');
  await client.pass(300);
  // The event is emitted by hand in place of a press on a day; its last argument, 0, is the id
  // expected in the message.
  (findAll('CalendarPanel')[0] as CalendarPanel).emit('.sign.grown', { makeUp: 'advert', item: {} }, 0);
  await client.pass(300);
  expect(client.lastSent('OUTING_SIGN_GET')).toMatchObject({ id: 0, type: 3 });
  factories.get('OutingFactory').disposeFactory();
  await client.pass(300);
  // Disposing of the module from outside does not call the next notice.
  expect(nextNotice).not.toHaveBeenCalled();
});

test('the button of the hall tells what comes next', () => {
  const gifts = (day: number, claimed: number[]) => {
    const rewardlist = Array.from({ length: 14 }, (_, index) => ({ id: index + 1, state: claimed.includes(index + 1) ? 2 : 0 }));
    moreLogin.setInfo(create('LoginGiftMain', { rewardlist, day }));
    return [moreLogin.getshowHintPicIndex(), moreLogin.nextGift()?.hint];
  };
  expect(gifts(1, [])).toEqual([2, '次日领取']);
  // On day 3, with day 2 claimed, the next gift is that of day 7, so the hint says 7 - 3 = 4 days.
  expect(gifts(3, [1, 2])).toEqual([7, '4天后领取']);
  expect(gifts(14, [2, 7, 11, 14])).toEqual([14, '已领取']);
  expect(moreLogin.canShowMenu()).toBe(true);
});
