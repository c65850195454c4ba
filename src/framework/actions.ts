export interface Action<Body = unknown> {
  type: string;
  body: Body;
  /** On whose behalf it was sent: the module, or one of its graph workers. */
  target: object;
}

export type ActionHandler<Body = unknown> = (body: Body, action: Action<Body>) => void;

/** Runs a handler so that its fault stays its own: those after it still get their turn. */
export function isolated(run: () => void): void {
  try {
    run();
  } catch (error) {
    console.error(error);
  }
}

/** Whoever subscribed to a type of action, in the order of subscription. */
export class Dispatcher {
  private readonly subscriptions = new Map<string, { owner: object; handler: ActionHandler }[]>();

  /** The same owner and handler again replace the earlier subscription and come last. */
  on<Body>(type: string, owner: object, handler: ActionHandler<Body>): void {
    this.off(type, owner, handler);
    this.subscriptions.set(type, [...(this.subscriptions.get(type) ?? []), { owner, handler: handler as ActionHandler }]);
  }

  off<Body>(type: string, owner: object, handler: ActionHandler<Body>): void {
    const left = this.subscriptions.get(type)?.filter((one) => one.owner !== owner || one.handler !== handler);
    if (left?.length) this.subscriptions.set(type, left);
    else this.subscriptions.delete(type);
  }

  dispatch(action: Action): void {
    for (const one of this.subscriptions.get(action.type) ?? []) {
      if (this.subscriptions.get(action.type)?.includes(one)) isolated(() => one.handler.call(one.owner, action.body, action));
    }
  }
}
