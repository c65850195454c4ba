import type { ActionType, BodyArgument } from './actionCollection';
import type { ActionHandler, StoredHandler } from './actions';
import type { Factory } from './module';

const byName = (a: { name: string }, b: { name: string }) => (a.name < b.name ? -1 : 1);

/** A source of data that many modules share: a socket, the timed queue, the native bridge. */
export class DataWorker<Prefix extends string = string> {
  /** The modules served, sorted by name (in code units); actions reach them in this order. */
  private modules: readonly Factory[] = [];

  /** `command` begins the type of every action sent, for instance ".socket". */
  constructor(
    readonly name: string,
    readonly command: Prefix,
  ) {}

  initialize(factory: Factory): void {
    if (!this.modules.some(({ name }) => name === factory.name)) this.modules = [...this.modules, factory].sort(byName);
  }

  unInitialize(factory: Factory): void {
    this.modules = this.modules.filter(({ name }) => name !== factory.name);
  }

  /** Called when a module starts and when it stops using the worker. */
  onRegister(): void {}
  onRemove(): void {}

  dispatchAction<Type extends ActionType>(type: Type, ...body: BodyArgument<Type>): void {
    for (const module of this.modules) module.dispatchAction(type, ...body);
  }
}

/** A controller: handles actions, updates its panel, sends commands. It is kept from one start of its module to the next. */
export class GraphWorker<Base = unknown> {
  protected factory: Factory | undefined;
  private readonly handlers = new Map<ActionType, StoredHandler>();

  constructor(
    readonly name: string,
    readonly base: Base,
  ) {}

  /** Subscribes to a type of action; one handler a type. False when there is one already. */
  on<Type extends ActionType>(type: Type, handler: ActionHandler<Type>): boolean {
    if (this.handlers.has(type)) {
      console.error(`${this.name} handles ${type} already`);
      return false;
    }
    this.handlers.set(type, handler);
    this.factory?.actions.on(type, this, handler);
    return true;
  }

  off(type: ActionType): boolean {
    const handler = this.handlers.get(type);
    if (!handler) return false;
    this.handlers.delete(type);
    this.factory?.actions.off(type, this, handler);
    return true;
  }

  /** Tells the graph workers of the same module. */
  dispatchAction<Type extends ActionType>(type: Type, ...[body]: BodyArgument<Type>): void {
    this.factory?.actions.dispatch({ type, body, target: this });
  }

  /** Called when the module starts and when it closes. */
  onRegister(): void {}
  onRemove(): void {}

  /** Called by the module. */
  register(factory: Factory): void {
    this.factory = factory;
    this.onRegister();
    for (const [type, handler] of [...this.handlers].sort(([a], [b]) => (a < b ? -1 : 1)))
      factory.actions.on(type, this, handler as ActionHandler<ActionType>);
  }

  remove(): void {
    this.onRemove();
    for (const [type, handler] of this.handlers) this.factory?.actions.off(type, this, handler);
  }
}
