/*
 * Tests the gazette and the two guides through their real factories, with send replaced by a spy
 * and the engine's clock driven by hand. Each test opens a page, taps it, and compares the
 * factory's state, the requests and the number of next-notice events. The spy and the listener are
 * shared, so their calls are cleared before each test.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../../../modules';
import { findAll, tap } from '../../../dev';
import { clock, pointer, type Scroll } from '../../../engine';
import { factories, type ModuleName } from '../../../framework';
import * as net from '../../../model/net';
import { DataBase } from '../../../tables';
import { loadTables } from '../../../tables/loadTables';
import type { ReportNewsPanel } from './reportPanel';

const send = vi.spyOn(net, 'send').mockReturnValue();
const nextNotice = vi.fn();

beforeAll(() => {
  clock.takeOver();
  loadTables('zh', 'build/res');
  factories.get('LoginNotifyFactory').actions.on('.next.step.event', {}, nextNotice);
});

beforeEach(() => {
  vi.clearAllMocks();
});

/**
 * The start is asynchronous, so this polls for up to 20 seconds, then moves the clock on by a
 * second to let timed work of the opening run.
 */
async function open(name: ModuleName): Promise<void> {
  factories.get(name).startFactory();
  await vi.waitFor(() => expect(factories.get(name).isStart).toBe(true), 20_000);
  clock.advance(1000);
}

test('the gazette joins its pages without gaps, and reports every opening', async () => {
  DataBase.parse(
    'dicetabloid',
    '<dicetabloids><dicetabloid id="7" name="" banner="b.png" icon="a.jpg,b.jpg,c.jpg" size="1000,1000,491"/></dicetabloids>',
  );
  await open('ReportNewsFactory');
  const [panel] = findAll('ReportNewsPanel') as ReportNewsPanel[];
  panel.resize(700, 1100);
  // Without their pictures they have no size.
  for (const button of [panel.btnBack, panel.btnConfirm]) button.resize(60, 60);
  for (let times = 1; times <= 2; times++) {
    tap('ReportBanner');
    const page = findAll('Scroll', panel)[0] as Scroll;
    expect([page.offset, page.content.height, page.content.children.map(({ y }) => y)]).toEqual([0, 2491, [0, 1000, 2000]]);
    // Scrolls away on purpose: the second round expects the page to open at offset 0 again.
    page.offset = 900;
    expect(send.mock.calls).toEqual(Array(times).fill(['REPORT_STATICS', { id: 7 }]));
    tap(panel.btnBack);
  }
  tap(panel.btnConfirm);
  clock.advance(1000);
  expect([factories.get('ReportNewsFactory').isStart, nextNotice.mock.calls.length]).toEqual([false, 1]);
});

test('a tap outside closes a guide, and the download guide then brings the next notice', async () => {
  // The download guide comes twice to show that it can be opened again after a close and brings
  // one notice each time.
  for (const [name, notices] of [
    ['WeChatFactory', 0],
    ['DownLoadFactory', 1],
    ['DownLoadFactory', 1],
  ] as const) {
    // beforeEach runs once for the whole test, so the count has to be reset here for each page.
    nextNotice.mockClear();
    await open(name);
    const [panel] = findAll(name === 'WeChatFactory' ? 'WeChatPanel' : 'DownLoadImgPanel');
    pointer.down(2, 2);
    pointer.up(2, 2);
    clock.advance(1000);
    expect([factories.get(name).isStart, panel.onStage, nextNotice.mock.calls.length]).toEqual([false, false, notices]);
  }
  // The desktop guide was opened first, so this also shows that the download guide sent nothing
  // after it.
  expect(send).toHaveBeenLastCalledWith('REMOVE_REPORT_TIP', { type: 1 });
});
