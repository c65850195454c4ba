interface Reusable {
  destroyed?: boolean;
  destroy?(): void;
}

const idle = new Map<string, Set<Reusable>>();

/** Keeps objects for reuse, by key. */
export const pool = {
  take<T extends object>(key: string, make: () => T): T {
    const things = idle.get(key);
    for (const thing of things ?? []) {
      things!.delete(thing);
      if (!thing.destroyed) return thing as T;
    }
    return make();
  },

  /** Giving a thing back twice does no harm. */
  give(key: string, thing: object): void {
    const things = idle.get(key);
    if (things) things.add(thing);
    else idle.set(key, new Set([thing]));
  },

  /** Destroys the idle objects of a key, or all of them. */
  clear(key?: string): void {
    for (const name of key === undefined ? [...idle.keys()] : [key]) {
      const things = idle.get(name);
      idle.delete(name);
      for (const thing of things ?? []) if (!thing.destroyed) thing.destroy?.();
    }
  },
};
