/*
 * Merges the interface texts of the separate features into a single lookup table, and also exports
 * the unmerged list.
 */
import { battle } from './battle';
import { collect } from './collect';
import { collection } from './collection';
import { common } from './common';
import { draws } from './draws';
import { events } from './events';
import { families } from './families';
import { friends } from './friends';
import { hall } from './hall';
import { match } from './match';
import { modes } from './modes';
import { rewards } from './rewards';
import { server } from './server';
import { shop } from './shop';
import { startup } from './startup';
import type { Texts } from './texts';
import { union } from './union';

/** Feature by feature. Every key occurs only once; texts that several features share are in `common.ts`. */
export const sections: Texts[] = [
  common,
  startup,
  hall,
  match,
  battle,
  modes,
  collection,
  shop,
  friends,
  union,
  events,
  draws,
  collect,
  rewards,
  server,
  families,
];

/**
 * Copies into a new object, so the sections stay unchanged. If a key did occur twice, the later
 * section would win without an error, as Object.assign overwrites.
 */
export const texts: Texts = Object.assign({}, ...sections);
