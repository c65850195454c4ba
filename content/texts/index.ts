import { battle } from './battle';
import { collection } from './collection';
import { common } from './common';
import { families } from './families';
import { hall } from './hall';
import { match } from './match';
import { modes } from './modes';
import { startup } from './startup';
import type { Texts } from './texts';

/** All interface texts, feature by feature. Every key stands once: what two features share is in "common.ts". */
export const texts: Texts = { ...common, ...startup, ...hall, ...match, ...battle, ...modes, ...collection, ...families };
