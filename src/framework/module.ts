import { type Asset, assets, clock, requestTimeout, withTimeout } from '../engine';
import type { ActionType, BodyArgument } from './actionCollection';
import { Dispatcher, runIsolated } from './actions';
import { app } from './application';
import { hooks } from './hooks';
import type { DataWorker, GraphWorker } from './workers';

export type ModuleClass = { new (factory: Factory): Module; assets?(): Asset[] };
export type ModuleLoader = () => Promise<{ default: ModuleClass }>;

/**
 * The code of a feature, loaded with its atlas when the feature first starts. Its fields are its panels and workers; they
 * serve every later start until the factory is cleared. A static `assets()` names files to load besides the atlas.
 */
export abstract class Module {
  constructor(readonly factory: Factory) {}

  /** Registered for as long as the module runs. */
  readonly dataWorkers: readonly DataWorker[] = [];
  readonly graphWorkers: readonly GraphWorker[] = [];

  /** Override to open the panel and ask for data; the workers are registered by then. */
  start(..._args: unknown[]): void {}
  /** Called in place of `start` while the module is running. */
  startAgain(..._args: unknown[]): void {}
  /** Override to close the panel; the workers are removed right after. */
  dispose(): void {}
}

export interface FactoryOptions {
  /** File name of the module's atlas, if it has one. */
  atlas?: string;
  /** Loads without the busy spinner. */
  quiet?: boolean;
  /** Milliseconds after which the module starts even if pictures are still missing. */
  pictureTimeout?: number;
  /** Called with true when the module is asked to start, before it loads; with false when it closes or will not start. */
  onWanted?: (isWanted: boolean) => void;
}

/** A module's place in the registry: starts, stops and loads its code, and delivers its actions. Exists from the beginning. */
export class Factory {
  readonly actions = new Dispatcher();
  /** The registered name of the module to start again when this one is disposed. */
  backFactory = '';
  isStart = false;
  private module: Module | undefined;
  private moduleClass: ModuleClass | undefined;
  private loading = false;
  private loaded = false;
  private fetching: Promise<void> | undefined;
  /** Whether it was asked to start and has not been closed since. */
  isWanted = false;
  private args: unknown[] = [];
  private runningWorkers: { data: readonly DataWorker[]; graph: readonly GraphWorker[] } = { data: [], graph: [] };

  constructor(
    readonly name: string,
    private readonly source: ModuleClass | ModuleLoader = class extends Module {},
    private readonly options: FactoryOptions = {},
  ) {
    if (isModuleClass(source)) {
      this.moduleClass = source;
      this.loaded = !this.hasPictures;
    }
  }

  /** The graph worker of that name, while the module's code is there. */
  graphWorker<Worker extends GraphWorker>(name: string): Worker | undefined {
    return this.module?.graphWorkers.find((worker) => worker.name === name) as Worker | undefined;
  }

  startFactory(...args: unknown[]): void {
    this.args = args;
    this.isWanted = true;
    this.options.onWanted?.(true);
    if (this.loading) return;
    if (this.loaded) {
      this.start();
      return;
    }
    this.loading = true;
    const loader = factories.find('FacLoadingFactory');
    const load = () => this.load();
    const done = (): unknown => {
      // The spinner has timed out and the player can go on: the module starts once its code is there.
      if (this.fetching) return this.fetching.then(app.whenInHall(done));
      this.loading = false;
      this.loaded = !!this.moduleClass;
      if (!this.loaded) this.cancelStart();
      else if (this.isWanted) this.start();
    };
    if (loader && !this.options.quiet) loader.startFactory(load, done);
    else load().then(done);
  }

  /** Whether it can start without fetching anything. */
  get isReady(): boolean {
    return this.loaded;
  }

  /** Fetches all that the module needs ahead of time: its start is immediate then. */
  async prepare(): Promise<void> {
    if (this.loaded) return;
    await this.load();
    this.loaded = !!this.moduleClass;
  }

  /** A start during `prepare` shares its fetch: a second one would hold the pictures twice. */
  private async load(): Promise<void> {
    if (this.loaded) return;
    this.fetching ??= this.fetch();
    await this.fetching;
    this.fetching = undefined;
  }

  /** Fetches code and atlas side by side, then what the code asks for. A picture that fails to arrive stops nothing. */
  private async fetch(): Promise<void> {
    const { atlas, pictureTimeout } = this.options;
    const startedAt = clock.now();
    const pictures: Promise<boolean>[] = [];
    if (atlas) pictures.push(assets.load([{ url: `${hooks.atlasRoot()}${atlas}.atlas`, kind: 'atlas' }]));
    try {
      this.moduleClass ??= (await (this.source as ModuleLoader)()).default;
      const more = this.moduleClass.assets?.() ?? [];
      if (more.length) pictures.push(assets.load(more));
    } catch (error) {
      console.error(error);
      hooks.loadingFailed();
    }
    // The time counts from the beginning, as for the busy spinner, which has to stay until the module starts.
    await withTimeout(pictureTimeout ?? requestTimeout - (clock.now() - startedAt), Promise.all(pictures));
  }

  private start(): void {
    if (hooks.isLogging()) console.info(`打开工厂:${this.name}`);
    if (this.isStart) {
      runIsolated(() => this.module?.startAgain(...this.args));
      return;
    }
    runIsolated(() => {
      this.module ??= new this.moduleClass!(this);
    });
    const { module } = this;
    if (!module) return;
    this.isStart = true;
    this.runningWorkers = { data: module.dataWorkers, graph: module.graphWorkers };
    for (const worker of this.runningWorkers.data) {
      worker.initialize(this);
      worker.onRegister();
    }
    for (const worker of this.runningWorkers.graph) runIsolated(() => worker.register(this));
    runIsolated(() => module.start(...this.args));
    if (!this.isStart) return;
    factories.open.set(this.name, this);
    this.dispatchAction('fac_start');
  }

  /** A module that is still loading finishes its load but does not start. */
  cancelStart(): void {
    this.isWanted = false;
    this.options.onWanted?.(false);
  }

  disposeFactory(): void {
    this.cancelStart();
    if (this.isStart) {
      this.isStart = false;
      factories.open.delete(this.name);
      runIsolated(() => this.module?.dispose());
      for (const worker of this.runningWorkers.graph) runIsolated(() => worker.remove());
      for (const worker of this.runningWorkers.data) {
        worker.onRemove();
        worker.unInitialize(this);
      }
    }
    const back = factories.find(this.backFactory);
    this.backFactory = '';
    if (back?.isStart) back.disposeFactory();
    back?.startFactory();
  }

  /** Forgets panels and workers, and the pictures too unless they are to stay. */
  clearFactory(keepPictures = false): void {
    this.module = undefined;
    if (keepPictures || !this.loaded) return;
    const { atlas } = this.options;
    assets.release([
      ...(atlas ? [{ url: `${hooks.atlasRoot()}${atlas}.atlas`, kind: 'atlas' as const }] : []),
      ...(this.moduleClass?.assets?.() ?? []),
    ]);
    this.loaded = !!this.moduleClass && !this.hasPictures;
  }

  private get hasPictures(): boolean {
    return !!this.options.atlas || !!this.moduleClass?.assets;
  }

  dispatchAction<Type extends ActionType>(type: Type, ...[body]: BodyArgument<Type>): void {
    this.actions.dispatch({ type, body, target: this });
  }
}

const isModuleClass = (source: ModuleClass | ModuleLoader): source is ModuleClass => source.prototype instanceof Module;

/** The names of all modules. */
// biome-ignore lint/suspicious/noEmptyInterface: `src/modules.ts` adds the names
export interface ModuleNames {}
export type ModuleName = keyof ModuleNames;

const neverClosed = ['StartFactory', 'SDKFactory'];

/** Every module by its registered name, in the order of the list. */
export const factories = {
  all: new Map<string, Factory>(),
  open: new Map<string, Factory>(),

  add(factory: Factory): void {
    factories.all.set(factory.name, factory);
  },

  find(name: string): Factory | undefined {
    return factories.all.get(name);
  },

  get(name: ModuleName): Factory {
    return factories.all.get(name)!;
  },

  dispatchAllFactory<Type extends ActionType>(type: Type, ...body: BodyArgument<Type>): void {
    for (const factory of factories.all.values()) factory.dispatchAction(type, ...body);
  },

  disposeAllFactory(except: readonly string[] = []): void {
    for (const factory of factories.all.values()) {
      if (except.includes(factory.name) || neverClosed.includes(factory.name)) continue;
      if (factory.isStart) factory.disposeFactory();
      else factory.cancelStart();
    }
  },
};

/** Sends actions to one module, which is looked up at each call. */
export const dispatchTo =
  (name: ModuleName): Factory['dispatchAction'] =>
  (type, ...body) =>
    factories.get(name).dispatchAction(type, ...body);
