import type { Realm } from '../feature';

/** The champions of one week, royale or world boss, and how often they were admired for it. */
export interface Edition {
  num: number;
  uids: number[];
  score: number;
  worship: number;
}

const editionsKept = 20;

/** Adds the newest edition. Old ones are forgotten unless a person, not a resident, has won them. */
export function addEdition(realm: Realm, editions: Edition[], uids: number[], score: number): void {
  editions.unshift({ num: (editions[0]?.num ?? 0) + 1, uids, score, worship: 0 });
  const titles = editions.splice(editionsKept).filter((old) => old.uids.some((uid) => !realm.isResident(uid)));
  editions.push(...titles);
}
