/*
 * Serves two letters with a present each, using one set of handlers bound to the letter's
 * position. A letter has two separate marks per player, opened and present taken; the log-in
 * hand-over and the red dots go by the second alone.
 */
import { diamond, gold, ironChest } from '../../../content/tables/itemIds';
import { ActivityEnum, noLetter } from '../../../src/protocol';
import type { Commands, Context, RedDots } from '../feature';
import { claim } from '../rewards';

/** Letters to the players, each with a present in its envelope. */
const letters = [
  [
    { id: diamond, num: 50 },
    { id: gold, num: 500 },
  ],
  [{ id: ironChest, num: 1 }],
];

const postOf = ({ player }: Context) => player.part('letters', () => ({ open: [] as number[], done: [] as number[] }));

const info = (letter: number) => (context: Context) => {
  const { open, done } = postOf(context);
  return { open: open.includes(letter) ? 1 : 0, receive: done.includes(letter) ? 1 : 0, rewardlist: letters[letter] };
};

/**
 * There is no goal to reach, hence the fixed true; the done list is what tells a taken present
 * from a fresh one.
 */
const get = (letter: number) => (context: Context) => claim(context, postOf(context).done, letter, true, letters[letter]);

const open = (letter: number) => (context: Context) => {
  const post = postOf(context);
  // Opening again must not add the letter twice, as the list is stored with the player.
  if (!post.open.includes(letter)) post.open.push(letter);
  return {};
};

/**
 * Read here means that the present was taken; opening the letter is not enough.
 */
export const isFirstLetterRead = (context: Context) => postOf(context).done.includes(0);

/** The first letter is handed over after the log-in, until its present is taken. */
export function bringLetter(context: Context) {
  const { record } = context.player;
  // At level 1 the player gets noLetter, from level 2 the letter, and noLetter again once the
  // present is taken.
  record.theplayerlet = record.level < 2 || isFirstLetterRead(context) ? noLetter : ActivityEnum.Activity_NEW_LETTER;
}

export const letterCommands: Commands = {
  PLAYER_LETTER_INFO: info(0),
  PLAYER_LETTER_GET: get(0),
  OPEN_LETTER: open(0),
  THE_PLAYER_LETTER_INFO: info(1),
  THE_PLAYER_LETTER_GET: get(1),
  THE_OPEN_LETTER: open(1),
};

export const letterDots: RedDots = {
  NEW_LETTER_TIP: (context) => !isFirstLetterRead(context),
  LETTER_TIP: (context) => !postOf(context).done.includes(1),
};
