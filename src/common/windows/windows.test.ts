/*
 * Runs windows, alerts, rewards, tabs, carousels, the busy spinner and window modules end to end:
 * simulated presses go in through `pointer`, simulated time passes through `clock`, and the
 * assertions read nodes, events and callbacks. The tables hold just the few rows that the tests
 * need. The tests share the app's layers and managers, so these are emptied before each test. What
 * is kept in module variables, such as the opened spinner and the windows kept by `PanelModule`,
 * carries over from one test to the next.
 */
import { beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { eventually } from '../../../test/node/eventually';
import { box, clock, type Node, pointer } from '../../engine';
import { app, Factory, factories } from '../../framework';
import { FacLoadingModule } from '../../framework/loading';
import { diceList } from '../../model';
import { DataBase } from '../../tables';
import {
  Alert,
  ChoiceChestPanel,
  CloseType,
  currencyCounters,
  LimitLotteryPanel,
  NorTabNavigator,
  PanelModule,
  RotationStack,
  StageClosePanel,
} from '..';
import { LotteryElement } from '../items/lotteryElement';
import { getArticle, showAlert, showCurrencyEffect, showDiceChest, showHtmlAlert } from './popUps';
import { tl } from './turnLoad';

const gold = 1000001;
/**
 * An article whose `secondid` leads to dice 50, which has quality 4. The reward test puts it
 * second to see it held on screen.
 */
const legend = 5;

beforeAll(() => {
  const articles = [
    `<article id="${gold}" obtain="1"/>`,
    '<article id="2"/>',
    `<article id="${legend}" articleType="2" subType="1" secondid="50"/>`,
    '<article id="60" articleType="36" subType="1" type="2" ids="2:1,2:2,2:3,2:4,2:5"/>',
    '<article id="70" articleType="5" subType="1" secondid="1"/>',
  ];
  DataBase.parse('article', `<as>${articles.join('')}</as>`);
  DataBase.parse('dice', '<ds><dice id="50" quality="4"/></ds>');
  // Left without rows on purpose: article 70 exists, but no chest can be found for it.
  DataBase.parse('treasure', '<ts/>');
  diceList.init({ dicelist: [], groupdice: [], novicegrouplist: [] } as never);
  for (const name of ['HallFactory', 'SceneFactory']) factories.add(new Factory(name));
  factories.add(new Factory('FacLoadingFactory', FacLoadingModule));
});

// The clock is taken over first, so that whatever the removals set going runs in simulated time.
// `settle` then lets it finish before the test begins.
beforeEach(() => {
  clock.takeOver();
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
  app.topEffectLayer.clear();
  settle();
  clock.reset();
});

/**
 * The tests take 400 ms as enough for a window to finish opening or closing.
 */
const settle = () => clock.advance(400);
/**
 * Without `to` the finger ends where it began, which makes a tap; the move is still sent, with no
 * distance.
 */
const press = (from: [number, number], to = from) => {
  pointer.down(...from);
  pointer.move(...to);
  pointer.up(...to);
};
/**
 * Presses the stage at the node's middle instead of emitting an event on the node, so the input
 * takes the same way as a finger's.
 */
const tap = (node: Node) => {
  const { x, y } = node.toStage(node.width / 2, node.height / 2);
  press([x, y]);
};

/**
 * Searches depth first and goes on below a match, so nested matches are found too. `within` itself
 * is not tested.
 */
function find<T extends Node>(kind: abstract new (...args: never[]) => T, within: Node): T[] {
  return within.children.flatMap((child) => [...(child instanceof kind ? [child] : []), ...find(kind, child as Node)]);
}

describe('a window', () => {
  const shade: [number, number] = [360, 60];
  const inside: [number, number] = [360, 640];
  // `closes` must name exactly the ways that work, in the order of `closing`. `cleared` adds up
  // the '.clear' events of all five attempts. A window can close without that event: `anywhere`
  // closes in two ways with a count of 0.
  it.each([
    { type: CloseType.shade, closes: ['shade'], cleared: 1 },
    { type: CloseType.anywhere, closes: ['shade', 'inside'], cleared: 0 },
    { type: CloseType.button, closes: ['button'], cleared: 0 },
    { type: CloseType.both, closes: ['shade', 'button'], cleared: 2 },
    { type: CloseType.none, closes: [], cleared: 0 },
  ])('of close type $type closes by $closes', ({ type, closes, cleared }) => {
    let clears = 0;
    // The two drags appear in no `closes` list: a press that begins on one side of the window's
    // edge and ends on the other must close nothing.
    const closing: Record<string, (panel: StageClosePanel) => void> = {
      shade: () => press(shade),
      inside: () => press(inside),
      'drag out': () => press(inside, shade),
      'drag in': () => press(shade, inside),
      // A hidden button is not tapped, because the press could land on the window instead and
      // close one of type `anywhere`.
      button: ({ btnClose }) => btnClose.visible && tap(btnClose),
    };
    const closed = Object.entries(closing).filter(([, act]) => {
      const panel = new StageClosePanel({ height: 400, closeType: type });
      // No pictures are loaded here to give it a size.
      panel.btnClose.resize(60, 60);
      panel.on('.clear', () => clears++);
      panel.openAlert();
      settle();
      act(panel);
      settle();
      // Read before the clean-up, which also takes away a window that stayed open.
      const gone = panel.destroyed;
      app.toppopUpManager.removeAll();
      return gone;
    });
    expect(closed.map(([way]) => way)).toEqual(closes);
    expect(clears).toBe(cleared);
  });
});

describe('alerts', () => {
  it('run one callback however often they are tapped, and refuse another one meanwhile', () => {
    // The callback itself tries to open an alert: the tapped one must still count as open while
    // its callback runs.
    const confirm = vi.fn(() => expect(showAlert('again')).toBeUndefined());
    const cancel = vi.fn();
    const alert = showAlert('text', { flag: Alert.CANCEL_CONFIRM, names: ['ok', 'buy'], confirm, cancel })!;
    expect([alert.buttons.cancel?.text, alert.buttons.confirm?.text]).toEqual(['ok', 'buy']);
    // The first name goes to the cancel button, although that button stands to the right of the
    // other.
    expect(alert.buttons.cancel!.x).toBeGreaterThan(alert.buttons.confirm!.x);
    settle();
    // No time passes between the three taps, so the last two reach an alert that is already
    // closing.
    tap(alert.buttons.confirm!);
    tap(alert.buttons.confirm!);
    tap(alert.buttons.cancel!);
    expect(showAlert('while closing')).toBeUndefined();
    settle();
    expect([confirm.mock.calls.length, cancel.mock.calls.length, alert.destroyed]).toEqual([1, 0, true]);
  });

  it('are blocked only by an open alert of the same or a derived kind', () => {
    // `options.single` is undefined here, so the default of `open` applies and the check is on.
    // The HTML alert opens all the same, because a plain `Alert` is no instance of `HtmlAlert`.
    showAlert('plain');
    expect(showHtmlAlert('rich')).toBeDefined();
    expect(showHtmlAlert('rich')).toBeUndefined();
    expect(showAlert('important', { single: false })).toBeDefined();
  });

  it('grow with their text', () => {
    const heights = ['one', 'one\ntwo'].map((text) => {
      const alert = new Alert(text);
      return [alert.height - alert.message.textHeight, alert.message.align];
    });
    // The room around the text stays 400 for one line and for two, so the whole growth comes from
    // the text. A second line also changes the alignment from centred to left.
    expect(heights).toEqual([
      [400, 'center'],
      [400, 'left'],
    ]);
  });
});

describe('rewards', () => {
  const cards = () => find(LotteryElement, app.topEffectLayer);

  it('appear one by one, by a tap or after a while, and end up in rows of three', async () => {
    const panel = new LimitLotteryPanel();
    panel.setData([2, legend, 2, 2, 2, 2, 2].map((id) => ({ id, num: 1 })));
    await eventually(() => expect(cards()).toHaveLength(1));
    const [card] = cards();
    // The card on show is reused for the following rewards, so calls of `setInfo` count how many
    // have followed the first.
    const shown = vi.spyOn(card, 'setInfo');
    press([360, 1000]);
    clock.advance(210);
    press([360, 1000]);
    // Two presses within 210 ms bring up just one more reward, the legend. It then stays beyond
    // 1810 ms after the first press and gives way by 2010 ms.
    expect(shown).toHaveBeenCalledTimes(1);
    clock.advance(1600);
    expect(shown).toHaveBeenCalledTimes(1);
    clock.advance(200);
    expect(shown).toHaveBeenCalledTimes(2);
    clock.advance(12_000);
    // The card that presented the rewards is left out; the other seven form the final rows of 3, 3
    // and 1.
    const final = cards().filter((one) => one !== card);
    expect(new Set(final.map(({ x }) => Math.round(x))).size).toBe(3);
    expect(
      [...new Set(final.map(({ y }) => Math.round(y)))].map((y) => final.filter((one) => Math.round(one.y) === y).length),
    ).toEqual([3, 3, 1]);
  });

  it('fly to their counter in three waves, then call back and leave the start point unchanged', () => {
    const done = vi.fn();
    const start = { x: 100, y: 900 };
    showCurrencyEffect(start, 'gold', { done });
    const flying = () => (app.topEffectLayer.children[0] as Node).children.length;
    clock.advance(250);
    // With the default `count` of 5, three waves make 15 pictures, all under way after 250 ms.
    expect(flying()).toBe(15);
    clock.advance(1500);
    expect(done).not.toHaveBeenCalled();
    clock.advance(100);
    expect([done.mock.calls.length, app.topEffectLayer.children.length, start]).toEqual([1, 0, { x: 100, y: 900 }]);
  });

  it('start the check for new dice once, but only if there are any rewards', () => {
    const check = vi.fn();
    // The second `check` is only the listener's context. An empty list returns before the check,
    // and two gold items must still lead to a single one.
    factories.find('HallFactory')!.actions.on('.check.get.new.dice', check, check);
    getArticle([]);
    getArticle([
      { id: gold, num: 5 },
      { id: gold, num: 6 },
    ]);
    expect(check).toHaveBeenCalledTimes(1);
  });

  it('open no window for a chest without a row in the tables', () => {
    showDiceChest(70);
    showDiceChest(12345);
    expect(app.toppopUpManager.getAllPanels()).toEqual([]);
  });

  it('of a choice chest are claimed in the chosen order, and never more than allowed', () => {
    const claim = vi.fn();
    const panel = new ChoiceChestPanel({ id: 60 }, claim);
    panel.openAlert();
    settle();
    // Places 3 and 1 fill the two choices, so 4 is refused. The second tap on 3 frees a choice,
    // which 0 takes. What remains is 1, then 0, and the claim keeps that order.
    for (const place of [3, 1, 4, 3, 0]) tap(panel.cells[place]);
    expect(panel.cells.map(({ select }) => select)).toEqual([true, true, false, false, false]);
    tap((panel as unknown as { btnConfirm: Node }).btnConfirm);
    expect(claim).toHaveBeenCalledWith([1, 0]);
  });
});

describe('tabs', () => {
  it('keep the selected page when tabs are added or removed, and ignore disabled tabs', () => {
    const tabs = new NorTabNavigator(app.uiLayer, { width: 600 });
    const pages = ['a', 'b', 'c'].map((label) => {
      const page = box(null, { name: label });
      tabs.addTab(label, page);
      return page;
    });
    // Joins the names of all attached pages, so a single name also proves that the other pages are
    // detached.
    const shown = () => tabs.container.children.map((page) => (page as Node).name).join();
    expect(shown()).toBe('a');
    tabs.selectLabel('b');
    tabs.addTabAt(0, 'first', box(null, { name: 'first' }));
    // The new tab in front moves 'b' from index 1 to 2, and 'c' to 3.
    expect([shown(), tabs.selectIndex]).toEqual(['b', 2]);
    const refused = vi.fn();
    tabs.on('.cancel', refused);
    tabs.disableTab(3);
    tap(tabs.getBtn(3)!);
    expect([shown(), tabs.selectIndex, refused.mock.calls]).toEqual(['b', 2, [[3, 'c']]]);
    tabs.removeTab('b');
    expect([shown(), pages[1].parent]).toEqual(['first', null]);
    tabs.destroy();
  });
});

describe('a carousel', () => {
  it('slides to the next view every 5 s, and a swipe past the first view shows the last', () => {
    const carousel = new RotationStack(app.uiLayer, { width: 400, height: 200, autoMove: true });
    carousel.addContainers([0, 1, 2].map(() => box(null, { width: 400, height: 200 })));
    const arrived = vi.fn();
    carousel.on('.complete', () => arrived(clock.now()));
    // The slide begins at 5000 ms and takes about 400: at 5390 the index has already changed, but
    // '.complete' comes only by 5410.
    clock.advance(5390);
    expect([carousel.index, arrived.mock.calls.length]).toEqual([1, 0]);
    clock.advance(20);
    expect(arrived).toHaveBeenCalledTimes(1);
    // 30 pixels are too few to turn the view; the 120 pixels below are enough. Swiping right goes
    // back from 1 to 0, then round to 2.
    press([200, 100], [230, 100]);
    clock.advance(420);
    expect(carousel.index).toBe(1);
    for (const index of [0, 2]) {
      press([100, 100], [220, 100]);
      clock.advance(420);
      expect(carousel.index).toBe(index);
    }
    carousel.destroy();
  });

  it('is not delayed by a tap, and finishes a slide that is stopped', () => {
    const carousel = new RotationStack(app.uiLayer, { width: 400, height: 200, autoMove: true });
    const views = [0, 1].map(() => box(null, { width: 400, height: 200 }));
    carousel.addContainers(views);
    clock.advance(4000);
    press([200, 100], [200, 100]);
    // At 5200 ms the slide is under way. Had the tap restarted the 5 s, it would not begin before
    // 9000.
    clock.advance(1200);
    const maySwipe = vi.fn();
    carousel.on('.stop.move.scene', maySwipe);
    carousel.stopMove();
    expect([views.map(({ onStage }) => onStage), views[1].toStage().x, maySwipe.mock.calls]).toEqual([
      [false, true],
      0,
      [[false]],
    ]);
    carousel.destroy();
  });
});

describe('a counter', () => {
  it('returns to its normal size after rewards have flown to it twice in quick succession', () => {
    const counter = box(app.uiLayer, { width: 50, height: 50 });
    currencyCounters.gold = counter;
    // The second flight starts 100 ms after the first, while that is still going on; the 3000 ms
    // let both end. A size measured during the first effect must not become the normal one.
    for (const pause of [100, 3000]) {
      showCurrencyEffect({ x: 0, y: 0 });
      clock.advance(pause);
    }
    expect(counter.scaleX).toBe(1);
    counter.destroy();
  });
});

describe('the busy spinner', () => {
  it('unlocks the screen when an answer never comes, with a timeout for each request', () => {
    // Works only while nobody has called `openTurn` on the shared `tl`, which has no way back. The
    // call must leave no lock and no wait behind.
    tl.startLoad('before it is open', 1);
    expect(app.lockLayer.width).toBe(0);
    tl.openTurn();
    tl.startLoad('a', 10);
    clock.advance(5000);
    tl.startLoad('b', 10);
    // Ending 'b' must neither hide the spinner nor touch the timer of 'a', which runs out at 10 s.
    // A timer restarted by 'b' would last until 15 s.
    tl.stopLoad('b');
    expect([!!app.topEffectLayer.findChild('TurnLoad'), app.lockLayer.width]).toEqual([true, 720]);
    clock.advance(5000);
    expect([!!app.topEffectLayer.findChild('TurnLoad'), app.lockLayer.width]).toEqual([false, 0]);
  });
});

describe('a module with a window', () => {
  it('ends when its window is closed, and starts again with the same or a new window', () => {
    // Starts and closes the module twice, and returns whether both runs had the same window and
    // whether the first one was destroyed.
    const run = (releasesOnClose: boolean, close = (panel: StageClosePanel) => panel.closePanel()) => {
      const panels: StageClosePanel[] = [];
      class Mail extends PanelModule {
        protected override readonly releasesOnClose = releasesOnClose;
        readonly panel = new StageClosePanel({ height: 400, closeType: CloseType.button });
        override start() {
          super.start();
          panels.push(this.panel);
        }
      }
      const factory = new Factory('Mail', Mail);
      for (let i = 0; i < 2; i++) {
        factory.startFactory();
        settle();
        // Only the window is closed; its events must make the module dispose its factory.
        close(panels[i]);
        settle();
        expect(factory.isStart).toBe(false);
      }
      return [panels[0] === panels[1], panels[0].destroyed];
    };
    expect(run(false)).toEqual([true, false]);
    expect(run(true)).toEqual([false, true]);
    // As when a friend's invitation clears the screen.
    expect(run(true, () => app.popUpManager.removeAll())).toEqual([false, true]);
  });

  it('keeps the eight windows closed last, and never destroys a visible one', () => {
    const panels: StageClosePanel[] = [];
    class Mail extends PanelModule {
      readonly panel = new StageClosePanel({ height: 400, closeType: CloseType.button });
      /**
       * Records each window as it is created, so the length of `panels` shows whether a start made
       * a new one. The field is set once `super` has returned.
       */
      constructor(factory: Factory) {
        super(factory);
        panels.push(this.panel);
      }
    }
    const gone = () => panels.flatMap(({ destroyed }, index) => (destroyed ? [index] : []));
    const modules = Array.from({ length: 11 }, (_, index) => new Factory(`${index}`, Mail));
    for (const module of modules) module.startFactory();
    settle();
    // The ninth and tenth to close push out windows 0 and 1. They are still on stage, so they are
    // destroyed only after their closing animation, and `gone` is empty at first. The window kept
    // from the previous test was pushed out before them, by the eighth.
    for (const module of modules.slice(0, 10)) module.disposeFactory();
    expect(gone()).toEqual([]);
    // The first gets a new window while its old one still closes; the third still has its own.
    modules[0].startFactory();
    modules[2].startFactory();
    settle();
    expect([gone(), panels.length]).toEqual([[0, 1], 12]);
    // This makes nine kept windows again, and the oldest is now the third module's. It is open, so
    // it merely leaves the list and is not destroyed.
    modules[10].disposeFactory();
    settle();
    expect(gone()).toEqual([0, 1]);
    expect(app.popUpManager.getAllPanels()).toEqual([panels[11], panels[2]]);
  });
});
