import { Currency } from '../../../src/protocol';
import { branchOf, lastStepOf, TutorBranch } from '../../../src/tables';
import type { Commands } from '../feature';
import { winFirstChest } from './chests';
import { grant } from './items';
import type { Player } from './player';
import { keysForChest } from './prices';

const firstRewards = [
  { id: Currency.exp, num: 52 },
  { id: Currency.gold, num: 12 },
  { id: Currency.trophy, num: 31 },
];

/** The co-op lesson ends at the chest, so its battle brings the keys that are missing, however it went. */
export function lessonKeys({ record }: Player): number {
  const isLesson = record.noviceguidance
    .split(',')
    .some((step) => branchOf(Number(step)) === TutorBranch.coop && Number(step) !== lastStepOf(TutorBranch.coop));
  return isLesson ? Math.max(0, keysForChest - record.keynum) : 0;
}

export const guideCommands: Commands = {
  TUTOR_UPDATE({ player }, { str }) {
    if (/^(\d{1,6}(,\d{1,6}){0,30})?$/.test(str)) player.record.noviceguidance = str;
  },
  /** The first battle runs on the player's device; what it brings is given once. */
  TUTOR_REWARD_GET({ player, realm }) {
    const guide = player.part('guide', () => ({ rewarded: player.record.noviceguidance.startsWith('999') }));
    if (guide.rewarded) return;
    guide.rewarded = true;
    winFirstChest(player);
    grant(player, firstRewards, realm.random);
  },
};
