import { battle } from './battle';
import { collection } from './collection';
import { common } from './common';
import { families } from './families';
import { hall } from './hall';
import { match } from './match';
import { modes } from './modes';
import { server } from './server';
import { startup } from './startup';
import type { Texts } from './texts';

/** Feature by feature. Every key stands once: what two features share is in "common.ts". */
export const sections: Texts[] = [common, startup, hall, match, battle, modes, collection, server, families];

export const texts: Texts = Object.assign({}, ...sections);
