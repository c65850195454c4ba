/*
 * Tests the record button and the offer to share against a stubbed host page that notes its calls
 * in an array. The module is started once for the whole file, so the frame and its state carry
 * over between tests. The host's answers are played in through the global sdkCallback.
 */
import { beforeEach, expect, test } from 'vitest';
import { hostPage } from '../../../common';
import { findAll, tap } from '../../../dev';
import { clock, pointer } from '../../../engine';
import { app, Factory } from '../../../framework';
import { loadTables } from '../../../tables/loadTables';
import RecordModule from './module';
import type { RecordFrame } from './recordFrame';

const calls: string[] = [];
/**
 * A reply of type 'recordstart' reaches the worker as '.sdkrecordstart'.
 */
const say = (reply: object) => (globalThis as unknown as { sdkCallback(reply: object): void }).sdkCallback(reply);
const recording = new Factory('RecordFactory', RecordModule);

clock.takeOver();
loadTables('zh', 'build/res');
Object.assign(hostPage, {
  recordStart: () => calls.push('start'),
  recordStop: () => calls.push('stop'),
  shareRecord: (path: string) => calls.push(path),
});
recording.startFactory();
const [frame] = findAll('RecordFrame') as RecordFrame[];
const button = frame.btnRecord;
// The frame subtracts the button's size to keep it on the screen, so the test gives it a known
// one.
button.resize(64, 64);

beforeEach(() => {
  // Emptied in place, because the stubs push to this same array.
  calls.length = 0;
  app.recordpopUpManager.removeAll();
});

test('a tap starts or stops the recording, and a held button can be dragged within the screen', () => {
  const press = (ms: number, x: number, y: number) => {
    pointer.down(button.x + 10, button.y + 10);
    clock.advance(ms);
    pointer.move(x, y);
    pointer.up(x, y);
  };
  const { x } = button;
  // 50 ms is shorter than the hold time of 100, so this is a tap: the button stays put, and its
  // state waits for the host's answer.
  press(50, x + 12, button.y + 12);
  expect([calls, frame.recordState, button.x]).toEqual([['start'], 'idle', x]);
  // The finger grips the button 10 in from its corner, so a release at 300, 400 leaves it at 290,
  // 390. The drag does not count as a tap.
  press(150, 300, 400);
  expect([calls, button.x, button.y]).toEqual([['start'], 290, 390]);
  // The release lies beyond the right edge, and the button is brought back to it.
  press(150, app.StageWidth + 50, 400);
  expect(button.x).toBe(app.StageWidth - button.width);

  say({ type: 'recordstart', status: 0 });
  tap(button);
  expect([calls, frame.recordState]).toEqual([['start', 'stop'], 'recording']);
});

test('a saved video is offered for sharing, once, above everything else', () => {
  const offers = () => app.recordpopUpManager.getAllPanels().length;
  // The second answer finds an alert already open and adds none.
  for (const path of ['a.mp4', 'b.mp4']) say({ type: 'recordstop', status: 0, msg: 'saved', path });
  clock.advance(500);
  expect([frame.recordState, offers()]).toEqual(['idle', 1]);
  tap('取消');
  clock.advance(500);
  expect([calls, offers()]).toEqual([[], 0]);

  say({ type: 'recordstop', status: 0, msg: 'saved', path: 'c.mp4' });
  clock.advance(500);
  tap('分享');
  clock.advance(500);
  expect(calls).toEqual(['c.mp4']);
  // A failed recording still shows its message, but without the button to share.
  say({ type: 'recordstop', status: 1, msg: 'no room' });
  clock.advance(500);
  expect([findAll('no room').length, findAll('分享').length]).toEqual([1, 0]);
});
