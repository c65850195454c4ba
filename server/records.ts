import type { Change, Store } from './store';

/** Owners of records besides the players, whose ids are their owner names. */
export const RecordOwner = { accounts: 'accounts', shared: 'shared' } as const;

interface Entry {
  readonly owner: string;
  readonly name: string;
  /** The live record; none while it does not exist. */
  value: object | undefined;
  /** What the store holds of it. */
  text: string | undefined;
}

interface Transaction {
  /** The records that may have changed, each with what puts it back as it was found. */
  tracked: Map<Entry, () => void>;
  effects: (() => void)[];
  rollbacks: (() => void)[];
}

/**
 * Records are plain objects that features change in place. A transaction notes each record when it is first reached; at
 * its end those that differ from the store are written together, or all are put back as they were.
 */
export class Records {
  /** Called with the owner of each record that a transaction has changed. */
  onChange?: (owner: string) => void;
  private readonly groups = new Map<string, RecordGroup>();
  private current: Transaction | undefined;
  /** Records reached outside any transaction, as in tests: the next transaction writes them. */
  private readonly stray = new Set<Entry>();
  private isPeeking = false;

  constructor(readonly store: Store) {}

  of<T extends object = object>(owner: string | number): RecordGroup<T> {
    const key = String(owner);
    if (!this.groups.has(key)) this.groups.set(key, new RecordGroup(this, key));
    return this.groups.get(key) as RecordGroup<T>;
  }

  /** Stores all that `act` changes before anything is sent, or nothing if it throws. An inner transaction joins the outer one. */
  transaction<T>(act: () => T): T {
    if (this.current) return act();
    const transaction: Transaction = { tracked: new Map(), effects: [], rollbacks: [] };
    this.current = transaction;
    let result: T;
    let changes: Change[];
    try {
      result = act();
      changes = this.commit(new Set([...transaction.tracked.keys(), ...this.stray]));
    } catch (error) {
      this.current = undefined;
      for (const undo of [...transaction.tracked.values(), ...transaction.rollbacks.reverse()]) undo();
      throw error;
    }
    this.current = undefined;
    for (const { owner } of changes) this.onChange?.(owner);
    for (const effect of transaction.effects) effect();
    return result;
  }

  /** Holds back what cannot be undone, such as a message, until the open transaction has been committed. */
  afterCommit(effect: () => void) {
    if (this.current) this.current.effects.push(effect);
    else effect();
  }

  /** Registers the rollback of state that lives outside the records. */
  onRollback(undo: () => void) {
    this.current?.rollbacks.push(undo);
  }

  /** For a function that runs in a later transaction and may still hold records that this one has reached. */
  carryOver(act: () => void): () => void {
    const held = [...(this.current?.tracked.keys() ?? this.stray)];
    return () => {
      for (const entry of held) this.track(entry);
      act();
    };
  }

  /** Reads without the cost of noting what is read, for a look at thousands of records. `look` must change nothing. */
  peek<T>(look: () => T): T {
    const before = this.isPeeking;
    this.isPeeking = true;
    try {
      return look();
    } finally {
      this.isPeeking = before;
    }
  }

  /** Notes a record for the open transaction. Returns whether it may be changed. */
  track(entry: Entry): boolean {
    if (this.isPeeking) return false;
    if (!this.current) this.stray.add(entry);
    else if (!this.current.tracked.has(entry)) this.current.tracked.set(entry, restorerOf(entry));
    return true;
  }

  private commit(entries: Set<Entry>): Change[] {
    const changes: (Change & { entry: Entry })[] = [];
    for (const entry of entries) {
      const text = entry.value && JSON.stringify(entry.value);
      if (text !== entry.text) changes.push({ owner: entry.owner, name: entry.name, text, entry });
    }
    if (changes.length > 0) this.store.write(changes);
    for (const { entry, text } of changes) entry.text = text;
    this.stray.clear();
    return changes;
  }
}

/** The records of one owner, by name. Each is read from the store when it is first asked for. */
export class RecordGroup<T extends object = object> {
  private readonly entries = new Map<string, Entry>();
  private isListed = false;

  constructor(
    private readonly records: Records,
    private readonly owner: string,
  ) {}

  has(name: string | number): boolean {
    return this.entry(name)?.value !== undefined;
  }

  find(name: string | number): T | undefined {
    const entry = this.entry(name);
    if (entry) this.records.track(entry);
    return entry?.value as T | undefined;
  }

  /** The record of that name, which is made if there is none. */
  get<Kind extends T>(name: string | number, create: () => Kind): Kind {
    const entry = this.entry(name) ?? this.add(String(name), undefined);
    if (!this.records.track(entry)) return (entry.value as Kind) ?? create();
    entry.value ??= create();
    return entry.value as Kind;
  }

  remove(name: string | number) {
    const entry = this.entry(name);
    if (entry && this.records.track(entry)) entry.value = undefined;
  }

  /** To be read only: `find` gives a record that may be changed. */
  all(): Readonly<T>[] {
    if (!this.isListed) for (const name of this.records.store.names(this.owner)) this.entry(name);
    this.isListed = true;
    return [...this.entries.values()].flatMap(({ value }) => (value ? [value as T] : []));
  }

  /** Names that do not exist are not remembered: a client can make up any number of them. */
  private entry(name: string | number): Entry | undefined {
    const key = String(name);
    const known = this.entries.get(key);
    if (known || this.isListed) return known;
    const text = this.records.store.read(this.owner, key);
    return text === undefined ? undefined : this.add(key, text);
  }

  private add(name: string, text: string | undefined): Entry {
    const entry = { owner: this.owner, name, text, value: text && JSON.parse(text) };
    this.entries.set(name, entry);
    return entry;
  }
}

type Copies = [original: object, copy: object][];

/** A flat copy of every object and list within a value. */
function copiesOf(original: unknown, copies: Copies = []): Copies {
  if (typeof original !== 'object' || original === null) return copies;
  const copy = Array.isArray(original) ? original.slice() : { ...original };
  copies.push([original, copy]);
  for (const inner of Array.isArray(copy) ? copy : Object.values(copy)) if (typeof inner === 'object') copiesOf(inner, copies);
  return copies;
}

/** Puts the same objects back, not copies of them: a timer may hold one and look for it in its list. */
function restorerOf(entry: Entry): () => void {
  const { value } = entry;
  const copies = copiesOf(value);
  return () => {
    entry.value = value;
    for (const [original, copy] of copies) {
      // Lists that came from the tables may be frozen, and then cannot have changed.
      if (Object.isFrozen(original)) continue;
      if (Array.isArray(original)) original.length = 0;
      else for (const key of Object.keys(original)) if (!Object.hasOwn(copy, key)) Reflect.deleteProperty(original, key);
      Object.assign(original, copy);
    }
  };
}
