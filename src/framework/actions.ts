import type { ActionBody, ActionType } from './actionCollection';

export interface Action {
  type: ActionType;
  body: unknown;
  /** The factory or graph worker that dispatched it. */
  target: object;
}

export type ActionHandler<Type extends ActionType> = (body: ActionBody<Type>, action: Action) => void;
/** A handler stored with those of other action types, whose bodies differ. */
export type StoredHandler = (body: never, action: Action) => void;

/** Logs what a handler throws, so that the handlers after it still run. */
export function runIsolated(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error(error);
  }
}

/** The subscribers to each type of action, in the order of subscription. */
export class Dispatcher {
  private readonly subscriptions = new Map<ActionType, { owner: object; handler: StoredHandler }[]>();

  /** Subscribing the same owner and handler again replaces the earlier subscription and moves it to the end. */
  on<Type extends ActionType>(type: Type, owner: object, handler: ActionHandler<Type>): void {
    this.off(type, owner, handler);
    this.subscriptions.set(type, [...(this.subscriptions.get(type) ?? []), { owner, handler }]);
  }

  off(type: ActionType, owner: object, handler: StoredHandler): void {
    const left = this.subscriptions.get(type)?.filter((one) => one.owner !== owner || one.handler !== handler);
    if (left?.length) this.subscriptions.set(type, left);
    else this.subscriptions.delete(type);
  }

  dispatch(action: Action): void {
    for (const one of this.subscriptions.get(action.type) ?? []) {
      if (this.subscriptions.get(action.type)?.includes(one))
        runIsolated(() => one.handler.call(one.owner, action.body as never, action));
    }
  }
}
