import type { Fields } from '../../../src/protocol';
import { playerText } from '../../translation';
import { collectionOf, lineupOf } from '../dice/collection';
import { type Realm, refuse } from '../feature';
import { ownedOf } from '../player/items';
import type { Player } from '../player/player';

// What a player can say in a chat, to a friend or to their union.

const longestText = 60;

export interface Saying {
  content: string;
  img: number;
  userdice: Fields<'Userdicechat'>[];
}

const saying = (content: string): Saying => ({ content, img: 0, userdice: [] });

export const words = (text: string) =>
  saying(playerText([...text.trim()].slice(0, longestText).join('')) || refuse('请输入内容'));

export function emote(player: Player, img: number): Saying {
  if (!ownedOf(player, 'emotes').includes(img)) refuse('尚未拥有该表情');
  return { content: '', img, userdice: [] };
}

export const sharedDice = (player: Player, group: number): Fields<'Userdicechat'>[] =>
  lineupOf(player, group).map(({ diceid, level, awakennum }) => ({ diceid, level, awaken: awakennum }));

export function sharedLineup(player: Player, img: number): Saying {
  const group = collectionOf(player).groups[img];
  if (group?.status !== 1) refuse('阵容尚未解锁');
  // The card in the chat adds the word for "line-up", so it is taken off the default names, which begin with it.
  return { content: group.groupname.replace(/^阵容(\d+)$/, '$1号'), img, userdice: sharedDice(player, img) };
}

const answers = ['来一局？', '今天手气不错！', '你的阵容真好看。', '等我合完这颗就来。', '哈哈！'];

/** Residents answer whatever is said to them, after a moment. */
export function answerLater(realm: Realm, answer: (saying: Saying) => void) {
  const chosen = saying(answers[Math.floor(realm.random() * answers.length)]);
  realm.after(3000, () => answer(chosen));
}
