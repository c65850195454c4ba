/** The new text of a record; none when the record is removed. */
export interface Change {
  owner: string;
  name: string;
  text: string | undefined;
}

/** Keeps texts by their owner and name. */
export interface Store {
  read(owner: string, name: string): string | undefined;
  /** The names of an owner's records, oldest first. */
  names(owner: string): string[];
  /** Keeps all of the changes before it returns, or throws and keeps none. */
  write(changes: readonly Change[]): void;
}

export function memoryStore(): Store {
  const owners = new Map<string, Map<string, string>>();
  return {
    read: (owner, name) => owners.get(owner)?.get(name),
    names: (owner) => [...(owners.get(owner)?.keys() ?? [])],
    write(changes) {
      for (const { owner, name, text } of changes) {
        const texts = owners.get(owner) ?? new Map<string, string>();
        owners.set(owner, texts);
        if (text === undefined) texts.delete(name);
        else texts.set(name, text);
      }
    },
  };
}
