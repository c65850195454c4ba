/*
 * Plays the part of the player: the tests put controls on the shared stage, feed the pointer with
 * presses, swipes and wheel turns, and compare the events, sizes and offsets that result. Time
 * moves by explicit clock steps, which makes tweens, timers and rolling repeatable. The hooks take
 * over the clock before each test and clear the stage after it, so no test finds the nodes of
 * another.
 */
import { afterEach, beforeEach, describe, expect, it } from 'vitest';
import {
  box,
  button,
  clock,
  column,
  input,
  label,
  list,
  Node,
  pointer,
  row,
  scroll,
  stage,
  type Touch,
  tabs,
  timers,
  tween,
} from '../index';

beforeEach(() => clock.takeOver());
afterEach(() => stage.clear());

const tap = (x: number, y: number) => {
  pointer.down(x, y);
  pointer.up(x, y);
};
/** Moves a finger at a steady speed. */
const swipe = (from: [number, number], to: [number, number], time = 100) => {
  // From x = 100 to 400 in 100 ms this makes ten moves of 30, each 10 ms after the last. The clock
  // steps before each move, so that the moves lie apart in time and the swipe has a speed.
  const steps = 10;
  pointer.down(...from);
  for (let i = 1; i <= steps; i++) {
    clock.advance(time / steps);
    pointer.move(from[0] + ((to[0] - from[0]) * i) / steps, from[1] + ((to[1] - from[1]) * i) / steps);
  }
  pointer.up(...to);
};

it.each<[string, (parent: Node) => unknown]>([
  ['alone', (parent) => parent.removeChild(parent.children[0])],
  ['with all others', (parent) => parent.removeChildren()],
  ['to the bottom of a node off the stage', (parent) => box().add(parent.children[0], true)],
])('emits "leave" on the descendants of a node that is taken away %s', (_, takeAway) => {
  // The leaf sits two levels down, so the event has to reach beyond the node that is taken away.
  const parent = box(stage);
  const leaf = box(box(parent));
  let left = 0;
  leaf.on('leave', () => left++);
  takeAway(parent);
  expect([leaf.onStage, left]).toEqual([false, 1]);
});

it('takes neither a swipe nor a cancelled press for a tap', () => {
  const events: string[] = [];
  const pack = box(stage, { width: 600, height: 300 });
  pack.on('tap', () => events.push('tap'));
  pack.on('up', ({ cancelled }: Touch) => events.push(cancelled ? 'cancelled' : 'up'));
  swipe([100, 100], [140, 100]);
  swipe([100, 100], [400, 100]);
  pointer.down(100, 100);
  pointer.move(160, 100);
  pointer.up(100, 100);
  pointer.down(100, 100);
  pointer.cancel();
  pointer.up(100, 100);
  // The 40 wide swipe still gives 'up' and 'tap', the 300 wide one only 'up'. Moving 60 away and
  // back is no tap either, although the finger ends where it began. After the cancel, the last
  // `up` adds nothing.
  expect(events).toEqual(['up', 'tap', 'up', 'up', 'cancelled']);
});

it('endless tweens and timers pause while their node is off the stage', () => {
  const node = box(stage);
  let rounds = 0;
  tween(node)
    .to({ x: 10 }, 100)
    .call(() => rounds++)
    .repeat();
  timers.loop(100, node, () => rounds++);
  clock.advance(250);
  node.remove();
  clock.advance(1000);
  // In 250 ms the tween and the timer finish two rounds each, which makes 4; the 1000 ms off the
  // stage add none. Back on the stage, 120 ms bring one more round each, hence 6 below.
  expect([rounds, tween.targets()]).toEqual([4, []]);
  stage.add(node);
  clock.advance(120);
  expect(rounds).toBe(6);
});

describe('button', () => {
  it('shrinks when pressed, springs back to its own scale and takes taps unless disabled', () => {
    let taps = 0;
    const one = button(stage, { look: 'yellow', text: 'Go', scale: 0.5, onTap: () => taps++ });
    expect([one.width, one.height, one.skin]).toEqual([197, 70, 'library/button_yellow.png']);
    pointer.down(50, 20);
    clock.advance(60);
    // The press takes 50 ms and multiplies the button's own scale: 0.5 * 0.94 = 0.47. As it
    // squeezes around the middle, `x` stays put.
    expect(one.scaleX).toBeCloseTo(0.47);
    expect(one.x).toBe(0);
    pointer.up(50, 20);
    clock.advance(1000);
    expect(one.scaleX).toBeCloseTo(0.5);
    one.grey = true;
    tap(50, 20);
    // The release above was the first tap and the tap on the grey button is the second; the
    // disabled one adds none.
    expect(taps).toBe(2);
    one.disabled = true;
    tap(50, 20);
    expect(taps).toBe(2);
  });

  it('turns to another colour and keeps its size', () => {
    const one = button(stage, { look: 'yellow-small', width: 140 });
    one.skin = 'library/button_green_small.png';
    // Only the skin was set: the look and the caption's stroke follow from it. The given width of
    // 140 outlives the change, while the height of 44 comes from the small standard size.
    expect([one.width, one.height, one.look, one.caption.stroke]).toEqual([140, 44, 'green-small', '#29837c']);
  });
});

describe('rows and columns', () => {
  it('adapt to the size and visibility of their children', () => {
    const outer = column(stage, { space: 10, align: 'center' });
    const inner = row(outer, { space: 5 });
    const [a, b] = [box(inner, { width: 20, height: 10 }), box(inner, { width: 30, height: 10 })];
    const below = box(outer, { width: 15, height: 8 });
    // Width 20 + 5 + 30 = 55 and height 10 + 10 + 8 = 28; the lower box is centred at (55 - 15) /
    // 2 = 20.
    expect([outer.width, outer.height, b.x, below.x, below.y]).toEqual([55, 28, 25, 20, 20]);
    a.visible = false;
    b.height = 40;
    // A hidden child gives up its gap as well as its width, so `b` moves to 0 and the row is 30
    // wide. The height becomes 40 + 10 + 8 = 58.
    expect([outer.width, outer.height, b.x, below.y]).toEqual([30, 58, 0, 50]);
  });
});

describe('tabs', () => {
  it('report a chosen tab once', () => {
    const heard: number[] = [];
    const bar = tabs(stage, { names: ['a', 'b', 'c'], space: 10 });
    bar.on('change', (index: number) => heard.push(index));
    tap(200, 20);
    // The tab is already chosen by now, so this tap must not be heard.
    tap(200, 20);
    expect(heard).toEqual([1]);
    expect(bar.buttons.map((tab) => tab.selected)).toEqual([false, true, false]);
  });
});

class NumberRow extends Node {
  readonly text = label(this, {});
  constructor(parent: Node) {
    super(parent, { width: 100, height: 50 });
  }
  show(item: number): void {
    this.text.text = item;
  }
}

/**
 * Rows kept for later use may remain as hidden children, so only visible ones count. The result is
 * in child order, which need not be the order on screen; hence the sorting in the tests.
 */
const texts = (node: Node): string[] =>
  node.children.flatMap((child) => (child instanceof NumberRow && child.visible ? [child.text.text] : []));

describe('list', () => {
  const numbers = (count: number) => Array.from({ length: count }, (_, i) => i);

  it('makes rows for what is in sight only and uses them again', () => {
    let made = 0;
    const one = list(stage, {
      width: 100,
      height: 120,
      items: numbers(1000),
      row: (parent) => {
        made++;
        return new NumberRow(parent);
      },
    });
    // Rows are 50 high, so a height of 120 shows two whole rows and part of a third.
    expect(texts(one.content)).toEqual(['0', '1', '2']);
    one.scrollTo(500);
    expect(texts(one.content).sort()).toEqual(['500', '501', '502']);
    expect(made).toBeLessThanOrEqual(4);
    one.items = numbers(2);
    // Two items take 100 of the 120, so nothing is left to scroll and the offset returns to 0.
    expect([texts(one.content).sort(), one.offset]).toEqual([['0', '1'], 0]);
  });

  it('rolls on after a swipe, and the tap that stops it picks nothing', () => {
    const picked: number[] = [];
    const one = list(stage, { width: 100, height: 120, items: numbers(1000), row: (parent) => new NumberRow(parent) });
    one.on('pick', (item: number) => picked.push(item));
    tap(50, 60);
    swipe([50, 110], [50, 10]);
    const atRelease = one.offset;
    clock.advance(100);
    expect(one.offset).toBeGreaterThan(atRelease + 50);
    tap(50, 60);
    const stopped = one.offset;
    clock.advance(500);
    expect(one.offset).toBe(stopped);
    // The first tap at y = 60 hit row 1, which spans 50 to 100. The second tap only stopped the
    // rolling.
    expect(picked).toEqual([1]);
  });
});

describe('scroll', () => {
  it('follows the mouse wheel, even over a horizontal panel inside it, but not through a cover', () => {
    const one = scroll(stage, { width: 100, height: 100 });
    scroll(one.content, { width: 100, height: 300, horizontal: true });
    const offsets = [120, 120, -500].map((distance) => {
      pointer.wheel(50, 50, distance);
      return one.offset;
    });
    // Content of 300 in a window of 100 can scroll by 200 at most: the second turn stops at 200
    // instead of 240, and the third at 0.
    expect(offsets).toEqual([120, 200, 0]);
    box(stage, { width: 100, height: 100, touchable: true });
    pointer.wheel(50, 50, 120);
    expect(one.offset).toBe(0);
  });

  it('springs back from its ends', () => {
    const one = scroll(stage, { width: 100, height: 100 });
    box(one.content, { width: 100, height: 300 });
    swipe([50, 10], [50, 90]);
    expect(one.offset).toBeLessThan(0);
    clock.advance(2000);
    expect(one.offset).toBe(0);
  });

  it('moves back when its content shrinks, but not when the content is only refilled', () => {
    const one = scroll(stage, { width: 100, height: 100 });
    const talk = column(one.content);
    const fill = (height: number) => {
      // The column is empty for a moment here. The clock does not advance until it is refilled,
      // and the offset must survive that.
      talk.clear();
      box(talk, { width: 100, height });
      clock.advance(100);
      return one.offset;
    };
    fill(500);
    one.offset = 350;
    // The greatest offsets are 400, 200 and 0, so 350 is first kept and then cut back twice.
    expect([fill(500), fill(300), fill(50)]).toEqual([350, 200, 0]);
  });

  it('leaves sideways drags to a panel inside it', () => {
    const outer = scroll(stage, { width: 100, height: 100 });
    box(outer.content, { y: 100, width: 100, height: 300 });
    const inner = scroll(outer.content, { width: 100, height: 100, horizontal: true });
    box(inner.content, { width: 300, height: 100 });
    swipe([90, 50], [30, 45]);
    expect([inner.offset > 0, outer.offset]).toEqual([true, 0]);
    // Lets the inner panel come to rest, so that a later change of its offset could only come from
    // the second swipe.
    clock.advance(3000);
    const before = inner.offset;
    swipe([50, 90], [55, 30]);
    expect([inner.offset, outer.offset > 0]).toEqual([before, true]);
  });
});

describe('input', () => {
  it('takes only what is allowed, up to its limit', () => {
    const heard: string[] = [];
    const one = input(stage, { width: 100, height: 30, limit: 4, allow: /\d/g });
    one.on('change', (text: string) => heard.push(text));
    for (const typed of ['1', '1a', '12345']) one.type(typed);
    // `type` replaces the whole text. '1a' is filtered to '1', which changes nothing and emits
    // nothing; '12345' is cut to four characters.
    expect(heard).toEqual(['1', '1234']);
  });
});
