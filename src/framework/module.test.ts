/*
 * Checks how factories load, start, close and clear their modules, and how data workers reach the
 * open ones. Modules write short notes into a shared log, which the tests compare with the
 * expected order of events. The registry is global, so it is emptied before each test, and each
 * test registers the factories it needs. Loads go through the queue only where FacLoadingFactory
 * is registered; elsewhere a factory runs its own load or starts at once. Timeouts follow the
 * engine clock, while promise chains need a real pause to settle.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { takeErrors } from '../../test/node/errors';
import { type Asset, assets, clock } from '../engine';
import { Factory, factories, Module, type ModuleClass } from '.';
import { FacLoadingModule } from './loading';
import { DataWorker, GraphWorker } from './workers';

let log: string[];
const note = (text: string) => void log.push(text);
/**
 * A timer callback runs after the pending promise callbacks, so a chain of awaits that waits for
 * nothing else is finished when this resolves.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  log = [];
  factories.all.clear();
  factories.open.clear();
});

function add(name: string, source: ConstructorParameters<typeof Factory>[1]): Factory {
  const factory = new Factory(name, source);
  factories.add(factory);
  return factory;
}

/**
 * Instances share the one data worker but each has its own graph worker. The listener passes on
 * the factory's name, so a single dispatch shows which modules it reached and in what order.
 */
const hearing = (worker: DataWorker, hear: (name: string) => void): ModuleClass =>
  class extends Module {
    override readonly dataWorkers = [worker];
    override readonly graphWorkers = [new GraphWorker('ear', null)];
    constructor(factory: Factory) {
      super(factory);
      this.graphWorkers[0].on('.socket1', () => hear(factory.name));
    }
    override start() {
      note(`start ${this.factory.name}`);
    }
    override dispose() {
      note(`dispose ${this.factory.name}`);
    }
  };

/** A module whose code arrives when the test says so. */
function slow(name: string, module: ModuleClass) {
  // The promise executor runs at once, so this already holds the real resolver when the object
  // below is returned.
  let arrive = () => {};
  const code = new Promise<{ default: ModuleClass }>((resolve) => {
    arrive = () => resolve({ default: module });
  });
  return {
    factory: add(name, () => {
      note(`load ${name}`);
      return code;
    }),
    // Pauses after resolving, so that the load and the start that follow from it are in the log
    // when the caller goes on.
    arrive: async () => {
      arrive();
      await settled();
    },
  };
}

/**
 * Without arguments the note ends in a space, as in 'start Second ', and the expected logs include
 * it.
 */
class Plain extends Module {
  override start(...args: unknown[]) {
    note(`start ${this.factory.name} ${args.join()}`);
  }
  override startAgain(...args: unknown[]) {
    note(`again ${this.factory.name} ${args.join()}`);
  }
}

describe('data workers', () => {
  it('deliver to open modules in the order of their names, even if a handler throws', () => {
    const socket = new DataWorker('SocketDataWorker', '.socket');
    const module = hearing(socket, (name) => {
      note(name);
      if (name === 'SDKFactory') throw new Error('broken');
    });
    const names = ['letterFactory', 'StartFactory', 'HallFactory', 'SDKFactory'];
    for (const name of names) add(name, module).startFactory();
    log = [];
    socket.dispatchAction(`${socket.command}1`);
    // Capitals sort before small letters, and 'SDK' before 'Start' because 'D' has the lower
    // character code. This is neither the order of registration nor that of starting.
    expect(log).toEqual(['HallFactory', 'SDKFactory', 'StartFactory', 'letterFactory']);
    // Reopening registers this module after the others, yet it must still hear first. The closed
    // letterFactory must hear nothing.
    factories.find('HallFactory')?.disposeFactory();
    factories.find('HallFactory')?.startFactory();
    factories.find('letterFactory')?.disposeFactory();
    log = [];
    socket.dispatchAction(`${socket.command}1`);
    expect(log).toEqual(['HallFactory', 'SDKFactory', 'StartFactory']);
    // One error for each of the two dispatches; StartFactory, which comes after the throwing
    // handler, was reached both times.
    expect(takeErrors()).toEqual(Array(2).fill(expect.stringContaining('broken')));
  });
});

describe('starting', () => {
  it('loads one module after the other, starts each when it has arrived, with the newest arguments', async () => {
    add('FacLoadingFactory', FacLoadingModule);
    const first = slow('First', Plain);
    const second = slow('Second', Plain);
    first.factory.startFactory(1);
    second.factory.startFactory();
    // The factory is already loading, so this only replaces the stored arguments: the module
    // starts with 2, and no second load is queued.
    first.factory.startFactory(2);
    await first.arrive();
    expect(log).toEqual(['load First', 'start First 2', 'load Second']);
    // The loading module stays open because the second load is still running in its queue.
    expect(factories.find('FacLoadingFactory')?.isStart).toBe(true);
    await second.arrive();
    expect(factories.find('FacLoadingFactory')?.isStart).toBe(false);
    first.factory.startFactory(3);
    expect(log.slice(3)).toEqual(['start Second ', 'again First 3']);
  });

  it('goes on to the next module when one stalls, and starts that one when its code arrives', async () => {
    add('FacLoadingFactory', FacLoadingModule);
    const first = slow('First', Plain);
    const second = slow('Second', Plain);
    first.factory.startFactory();
    second.factory.startFactory();
    // This code is ready early, but its loader is not called while the first module heads the
    // queue. 'load Second' appears only once the clock has passed the timeout.
    await second.arrive();
    clock.advance(10_000);
    await settled();
    expect(log).toEqual(['load First', 'load Second', 'start Second ']);
    expect(factories.find('FacLoadingFactory')?.isStart).toBe(false);
    // The queue stopped waiting, but the fetch went on. Its `done` has chained itself to that
    // fetch and starts the module now.
    await first.arrive();
    expect(log.slice(3)).toEqual(['start First ']);
  });

  it('keeps the busy spinner until a module whose pictures stall starts without them', async () => {
    add('FacLoadingFactory', FacLoadingModule);
    const load = vi.spyOn(assets, 'load').mockReturnValue(new Promise(() => {}));
    class Pictured extends Plain {
      static assets = (): Asset[] => [{ url: 'bg/sky.jpg', kind: 'picture' }];
    }
    const { factory, arrive } = slow('First', Pictured);
    const pass = async (time: number) => {
      clock.advance(time);
      await settled();
      return [factories.find('FacLoadingFactory')?.isStart, factory.isStart];
    };
    factory.startFactory();
    await pass(4000);
    await arrive();
    // The pictures get only what the code has left of the time: 4000 + 5900 = 9900 ms is just
    // before the deadline, and 200 ms more passes it. If their time began when the code arrived,
    // the module would still be waiting at 10100 ms.
    expect([await pass(5900), await pass(200)]).toEqual([
      [true, false],
      [false, true],
    ]);
    load.mockRestore();
  });

  it('finishes a load but does not start when everything was closed meanwhile', async () => {
    const { factory, arrive } = slow('First', Plain);
    factory.startFactory();
    // The module is not running yet, so this only withdraws the wish to start; the fetch continues
    // and its result is kept.
    factories.disposeAllFactory();
    await arrive();
    expect(factory.isStart).toBe(false);
    factory.startFactory();
    // A single 'load First' shows that the second start used the code already fetched.
    expect(log).toEqual(['load First', 'start First ']);
  });

  it('tries again after code that failed to arrive', async () => {
    let fails = true;
    // An async arrow function has no prototype, which is how the factory tells a loader from a
    // module class.
    const factory = add('First', async () => {
      if (fails) throw new Error('offline');
      return { default: Plain };
    });
    factory.startFactory();
    await settled();
    expect(factory.isStart).toBe(false);
    expect(takeErrors()).toEqual([expect.stringContaining('offline')]);
    fails = false;
    // The failure left the factory neither loading nor loaded, so this start calls the loader
    // again.
    factory.startFactory();
    await settled();
    expect(factory.isStart).toBe(true);
  });
});

describe('closing', () => {
  it('releases every asset that was loaded for the module', async () => {
    const [load, release] = (['load', 'release'] as const).map((name) => vi.spyOn(assets, name));
    class Pictured extends Module {
      static assets = (): Asset[] => [
        { url: 'bg/sky.jpg', kind: 'picture' },
        { url: 'dice/fire.sk', kind: 'skeleton' },
      ];
    }
    const factory = add('First', async () => ({ default: Pictured }));
    factory.startFactory();
    // Clearing releases nothing before the load has completed, so the test has to wait here.
    await settled();
    factory.disposeFactory();
    factory.clearFactory();
    // Without an atlas there is one load call with the whole list. `assets()` builds a new array
    // each time, so the lists are equal but not identical.
    expect(release.mock.lastCall).toEqual([load.mock.lastCall![0]]);
  });

  it('opens the module to go back to, but only once', () => {
    const hall = add('HallFactory', Plain);
    const mail = add('MailboxFactory', Plain);
    mail.startFactory();
    mail.backFactory = 'HallFactory';
    mail.disposeFactory();
    expect(hall.isStart).toBe(true);
    // Hall has to be closed again, or the last check could not tell whether the second closing of
    // the mailbox reopened it.
    hall.disposeFactory();
    mail.startFactory();
    mail.disposeFactory();
    expect(hall.isStart).toBe(false);
  });

  it('everything spares the start module, the native bridge and the named modules', () => {
    const names = ['StartFactory', 'SDKFactory', 'HallFactory', 'TaskFactory'];
    for (const name of names) add(name, Plain).startFactory();
    factories.disposeAllFactory(['HallFactory']);
    expect([...factories.open.keys()]).toEqual(['StartFactory', 'SDKFactory', 'HallFactory']);
  });

  it('keeps panels and workers for the next start, until the module is cleared', () => {
    const made = vi.fn();
    const factory = add(
      'Shop',
      class extends Module {
        constructor(owner: Factory) {
          super(owner);
          made();
        }
      },
    );
    // Returns the total number of constructions so far, so an unchanged number means that the
    // module was reused.
    const restart = () => {
      factory.startFactory();
      factory.disposeFactory();
      return made.mock.calls.length;
    };
    expect([restart(), restart()]).toEqual([1, 1]);
    // Drops the module instance but leaves the factory loaded, so the next start constructs a new
    // one at once.
    factory.clearFactory(true);
    expect(restart()).toBe(2);
  });
});
