/*
 * Stores how far a player has come in the tutorial and pays the rewards of the first battle a
 * single time.
 */
import { Currency } from '../../src/protocol';
import { winFirstChest } from './chests';
import type { Commands } from './feature';
import { grant } from './items';

const firstRewards = [
  { id: 1000004, num: 52 },
  { id: Currency.gold, num: 12 },
  { id: Currency.trophy, num: 31 },
];

export const guideCommands: Commands = {
  TUTOR_UPDATE({ player }, { str }) {
    // Accepts an empty text or up to 31 numbers of at most six digits, separated by commas;
    // anything else is ignored without an answer.
    if (/^(\d{1,6}(,\d{1,6}){0,30})?$/.test(str)) player.record.noviceguidance = str;
  },
  /** The first battle runs on the player's device; what it brings is given once. */
  TUTOR_REWARD_GET({ player, realm }) {
    // A player whose guidance already starts with 999 counts as rewarded from the outset.
    const guide = player.part('guide', () => ({ rewarded: player.record.noviceguidance.startsWith('999') }));
    if (guide.rewarded) return;
    guide.rewarded = true;
    winFirstChest(player);
    grant(player, firstRewards, realm.random);
  },
};
