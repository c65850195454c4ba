/*
 * Runs the announce module on a clock that the tests move by hand. Notices and broadcasts are fed
 * in as server messages, and watch reads from the screen which lines appear and in what order.
 */
import { beforeEach, expect, test } from 'vitest';
import { texts } from '../../dev';
import { clock } from '../../engine';
import { Factory } from '../../framework';
import { runState, sock } from '../../model';
import AnnounceModule from './module';

const hour = 3_600_000;
/**
 * By default a notice is already due, scrolls once and may not repeat for an hour, longer than the
 * tests watch.
 */
const notice = (nid: number, more: object = {}) => ({
  nid,
  content: `notice ${nid}`,
  starttime: clock.date() - hour,
  endtime: clock.date() + hour,
  cdtime: hour,
  times: 1,
  channel: 'all',
  ...more,
});

let factory: Factory | undefined;
const notices = (...noticeinfo: object[]) => sock.update2(1041, { noticeinfo });
const broadcast = (content: string) => sock.update2(1042, { content });

/** The lines that scroll by during the given seconds. */
function watch(seconds: number): string[] {
  // Looks four times a second at the first text on the stage and notes changes only. The blank
  // between two lines is noted too, so a repeat after a pause counts again; blanks are dropped at
  // the end.
  const seen: string[] = [];
  for (let i = 0; i < seconds * 4; i++) {
    const [line = ''] = texts();
    if (line !== seen.at(-1)) seen.push(line);
    clock.advance(250);
  }
  return seen.filter(Boolean);
}

beforeEach(() => {
  clock.takeOver();
  factory?.disposeFactory();
  factory = new Factory('AnnounceFactory', AnnounceModule);
  // Empties the remembered list, which startup would otherwise take over from the previous test.
  notices();
  runState.fight_state = false;
  factory.startFactory();
});

test('waiting notices scroll by before waiting broadcasts, each once', () => {
  broadcast('first');
  broadcast('second');
  notices(notice(1), notice(2), notice(3, { channel: 'elsewhere' }), notice(4, { endtime: clock.date() - 1 }));
  // The first broadcast is already scrolling when the notices arrive, and is not interrupted.
  expect(watch(60)).toEqual(['first', 'notice 1', 'notice 2', 'second']);
});

test('a notice waits for its start time, and for its interval before it repeats', () => {
  notices(notice(5, { starttime: clock.date() + 20_000, cdtime: 30_000 }));
  expect(watch(20)).toEqual([]);
  // Due after 20 seconds, the notice is tried one second later, so it starts at 21.
  expect(watch(10)).toEqual(['notice 5']);
  // Receiving the same list again does not shorten the wait.
  notices(notice(5, { cdtime: 30_000 }));
  expect(watch(20)).toEqual([]);
  expect(watch(30)).toEqual(['notice 5']);
});

test('a broadcast queued before a battle does not appear in it, and a withdrawn notice stops', () => {
  notices(notice(6));
  broadcast('late');
  runState.fight_state = true;
  expect(watch(30)).toEqual(['notice 6']);
  runState.fight_state = false;
  notices(notice(7));
  // Two seconds are too short for the line to pass, so the empty list below withdraws it in
  // mid-scroll.
  expect(watch(2)).toEqual(['notice 7']);
  notices();
  expect(watch(20)).toEqual([]);
});

test('a notice that is edited while it scrolls goes on with its new text only', () => {
  notices(notice(8, { cdtime: 0 }));
  watch(1);
  notices(notice(8, { cdtime: 0, content: 'edited' }));
  // Without an interval the edited text follows itself so closely that watch notes it once.
  expect(watch(60)).toEqual(['notice 8', 'edited']);
});

test('a broadcast that arrives in a battle is not kept for later', () => {
  notices(notice(9));
  runState.fight_state = true;
  broadcast('in battle');
  runState.fight_state = false;
  expect(watch(30)).toEqual(['notice 9']);
});
