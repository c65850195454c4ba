/*
 * Checks the stage layout, the input lock and the life of pop-up windows from opening to removal.
 * The tests drive the real manager with simulated touches and a clock they advance themselves, so
 * animations and tap blocks end at exact times. Manager and stage are shared, which is why windows
 * and locks are cleared before each test. Positions assume a stage of 720 by 1280.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { box, clock, pointer } from '../engine';
import { app, BasePanel, lockStage, type PopUpOptions, stageLayout } from '.';

const manager = app.popUpManager;
const frame = () => clock.advance(1000 / 60);

beforeEach(() => {
  clock.takeOver();
  clock.reset();
  manager.removeAll();
  // The key -1 stands for all holders, so no lock from an earlier test can swallow the taps of the
  // next.
  lockStage(false, -1);
});

/**
 * Skips the opening animation, so the window is at full size at once and neither the lock nor the
 * double tap cover gets in the way. It lies at x = (720 - 600) / 2 = 60 and y = (1280 - 400) / 2 =
 * 440.
 */
function panel(name: string, options: PopUpOptions = {}): BasePanel {
  const one = new BasePanel({ name, width: 600, height: 400 });
  manager.addPopUp(one, { playStart: false, ...options });
  return one;
}

/**
 * Lists windows in order of addition, which bringing one to the front does not change.
 */
const names = () => manager.getAllPanels().map(({ name }) => name);

describe('the stage', () => {
  // The expected height is 720 * height / width, as in 720 * 2436 / 1125 = 1559. In the rows that
  // do not fit, posMove is half of what exceeds 1280: (1559 - 1280) / 2 = 139.5.
  it.each([
    { screen: [1080, 1920], StageHeight: 1280, posMove: 0, isFit: true, fitdown: 0 },
    { screen: [1000, 1800], StageHeight: 1296, posMove: 0, isFit: true, fitdown: 0 },
    { screen: [1080, 2160], StageHeight: 1440, posMove: 80, isFit: false, fitdown: 50 },
    { screen: [1125, 2436], StageHeight: 1559, posMove: 139.5, isFit: false, fitdown: 50 },
  ])('fits $screen', ({ screen: [width, height], ...expected }) => {
    expect(stageLayout(height / width)).toMatchObject(expected);
  });

  it('stays locked until every lock has been released', () => {
    const taps: string[] = [];
    const below = box(app.uiLayer, { width: 720, height: 1280 });
    below.on('tap', () => taps.push('below'));
    // Returns the running total, so a blocked tap shows as an unchanged number.
    const tap = () => {
      pointer.down(300, 300);
      pointer.up(300, 300);
      return taps.length;
    };
    lockStage(true, 'panel');
    lockStage(true, 'lottery');
    lockStage(false, 'panel');
    // 'lottery' still holds the lock, so the cover keeps its full size and takes the touch.
    expect(tap()).toBe(0);
    lockStage(false, 'lottery');
    expect(tap()).toBe(1);
    lockStage(true, 'lottery');
    lockStage(false, -1);
    expect(tap()).toBe(2);
    below.destroy();
  });
});

describe('windows', () => {
  it('open on the 6th frame and close on the 11th, with the stage locked and the events in order', () => {
    const events: string[] = [];
    const one = new BasePanel({ width: 600, height: 400 });
    for (const type of ['.panel.add.to.stage', '.panel.open', '.remove', '.panel.close']) {
      one.on(type, () => events.push(`${type} ${clock.frames()}`));
    }
    one.clearDestroy = () => events.push('clearDestroy');
    manager.addPopUp(one, { closeHandler: () => events.push('handler'), destroy: true });
    for (let i = 0; i < 5; i++) frame();
    expect(app.lockLayer.width).toBe(720);
    frame();
    expect([one.x, one.y, one.scaleX, app.lockLayer.width]).toEqual([60, 440, 1, 0]);
    one.removeForParent();
    // The close animation is already running, so the second call does nothing and each event
    // appears once.
    one.removeForParent();
    for (let i = 0; i < 11; i++) frame();
    // Opening has 6 steps and closing 11, so the window goes on frame 6 + 11 = 17. Destruction
    // comes after '.panel.close', or its listeners would not be told.
    expect(events).toEqual([
      '.panel.add.to.stage 0',
      '.panel.open 6',
      '.remove 17',
      'handler',
      'clearDestroy',
      '.panel.close 17',
    ]);
    expect(one.destroyed).toBe(true);
  });

  it('reopen completely when they are shown again while closing', () => {
    const one = panel('one');
    manager.removePopUp(one);
    frame();
    frame();
    manager.addPopUp(one);
    // 12 frames outlast both the 6 of the opening and the 9 that the interrupted close had left,
    // so a close still running would show up as a missing window.
    for (let i = 0; i < 12; i++) frame();
    expect([names(), one.scaleX, one.x]).toEqual([['one'], 1, 60]);
  });

  it('ignore a quick second tap at the same place after opening, but no other tap', () => {
    const taps: string[] = [];
    const one = panel('one');
    const price = box(one, { width: 600, height: 400 });
    price.on('tap', () => taps.push('price'));
    const tap = (x: number) => {
      pointer.down(x, 640);
      pointer.up(x, 640);
      return taps.length;
    };
    expect(tap(300)).toBe(1);
    // Its opening puts a cover 80 wide around the last touch, from x = 260 to 340, for 250 ms.
    // Without a shade, taps elsewhere still reach the window below.
    manager.addPopUp(new BasePanel({ name: 'two', width: 10, height: 10 }), { modal: false });
    // 150 ms is past the 6 frames (100 ms) during which the stage is locked, but within the
    // cover's time; the next 150 ms go beyond it.
    clock.advance(150);
    expect([tap(300), tap(500)]).toEqual([1, 2]);
    clock.advance(150);
    expect(tap(300)).toBe(3);
  });

  it('wait in the queue until no other is left', () => {
    const first = panel('first');
    const second = panel('second');
    panel('queued', { queue: true });
    // 'first' becomes the top window, so the queue has to wait on.
    manager.removePopUp(second, false);
    expect(names()).toEqual(['first']);
    manager.removePopUp(first, false);
    expect(names()).toEqual(['queued']);
  });

  it('make the earliest one the top window when the top one closes, and can be removed by name', () => {
    const [a, , c] = [panel('a'), panel('b'), panel('c')];
    manager.removePopUp(c, false);
    expect(manager.getTopPanel()).toBe(a);
    panel('d');
    manager.removePanel('nobody');
    expect(names()).toEqual(['a', 'b', 'd']);
    manager.removePanel('a');
    expect(names()).toEqual(['b', 'd']);
  });

  it('can be dragged by the head, but not off the screen', () => {
    const one = panel('one');
    // The head has no size by default and could not be touched.
    one.head.resize(600, 50);
    pointer.down(360, 450);
    pointer.move(-300, 500);
    // The window was gripped at (300, 10), so the finger at (-300, 500) puts it at (-600, 490);
    // nothing limits it during the drag.
    expect([one.x, one.y]).toEqual([-600, 490]);
    pointer.up(-300, 500);
    // Letting go applies the limit: -0.8 * 600 = -480 leaves 120 of its width on screen.
    expect(one.x).toBe(-480);
  });
});
