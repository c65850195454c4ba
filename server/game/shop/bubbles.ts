// Bubbles over the shop's tab: they point at a timed offer until it ends or the player has followed one.
import type { BubbleType } from '../../../src/protocol';
import type { Commands, Context } from '../feature';
import type { Player } from '../player/player';

/** When each bubble ends, by its type. */
const endsOf = (player: Player) => player.part<{ ends: Partial<Record<BubbleType, number>> }>('bubbles', () => ({ ends: {} }));

/** The client has only what was pushed, so a log-in brings the bubbles again. */
export function pushBubbles({ player }: Pick<Context, 'player'>) {
  const bubblelist = Object.entries(endsOf(player).ends)
    .map(([type, end]) => ({ type: Number(type), cdtime: end - player.now() }))
    .filter(({ cdtime }) => cdtime > 0);
  if (bubblelist.length) player.push('BUBBLE_LIST', { bubblelist });
}

export function showBubble(player: Player, type: BubbleType, time: number) {
  endsOf(player).ends[type] = player.now() + time;
  pushBubbles({ player });
}

export const bubbleCommands: Commands = {
  BUBBLE_REMOVE({ player }) {
    endsOf(player).ends = {};
  },
};
