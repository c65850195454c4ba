/*
 * Runs the invitation programme: a newcomer enters a friend's code for a welcome gift, the friend
 * collects rewards for the number of players invited, and there is a small gift for each day. The
 * link is stored on both sides, as inviter on the newcomer and as an entry in the friend's invited
 * list. The info command only reads this state, the reward commands change it, and the red dot is
 * worked out from the info answer.
 */
import { goldenChest, kingsChest } from '../../../content/tables/itemIds';
import { Currency, InviteCodeState } from '../../../src/protocol';
import { day } from '../clock';
import { anyReady, type Commands, type Context, type RedDots, refuse } from '../feature';
import { grant } from '../player/items';
import type { Player } from '../player/player';
import { stateOf } from '../player/progress';
import { claim } from '../rewards';
import { areFriends, socialOf } from './friends';

const dailyGift = { id: Currency.gold, num: 100 };
const welcomeGift = [
  { id: Currency.gold, num: 1000 },
  { id: Currency.diamond, num: 50 },
];
const tasks = [
  { id: 1, describe: '邀请1位朋友', num: 1, reward: [{ id: Currency.diamond, num: 50 }] },
  { id: 2, describe: '邀请3位朋友', num: 3, reward: [{ id: goldenChest, num: 1 }] },
  { id: 3, describe: '邀请5位朋友', num: 5, reward: [{ id: kingsChest, num: 1 }] },
];
/** The last level at which a player can enter the code of a friend who invited them. */
const newcomerLevel = 10;

/**
 * An inviter of 0 means that no code has been entered yet; done holds the ids of the tasks already
 * paid.
 */
const referralsOf = (player: Player) =>
  player.part('inviting', () => ({ inviter: 0, invited: [] as number[], done: [] as number[] }));
/**
 * This done list is separate from the one for tasks and belongs to the current day. The daily gift
 * uses the id 0 in it, both when its state is shown and when it is claimed.
 */
const gifts = ({ player, realm }: Context) => player.periodic('invitingGift', day, realm.now(), () => ({ done: [] as number[] }));

/** The code is the player's number in letters and digits, easy to read out. */
const codeOf = ({ uid }: Player) => uid.toString(36).toUpperCase();

export const referralCommands = {
  // Progress is capped at the goal: with 4 players invited, task 2 shows 3 of 3 and task 3 shows 4
  // of 5. The binding state must follow the same rules as INVITATION_BIND_GET_REWARDS, or the
  // screen would offer what the command refuses.
  INVITATION_FRIEND_INFO(context) {
    const { player, realm } = context;
    const { inviter, invited, done } = referralsOf(player);
    return {
      num: codeOf(player),
      rewards: { ...dailyGift, state: stateOf(gifts(context).done, 0, true) },
      bindingstate: inviter
        ? InviteCodeState.bound
        : player.record.level > newcomerLevel
          ? InviteCodeState.expired
          : InviteCodeState.open,
      articlelist: welcomeGift,
      tasklist: tasks.map((task) => ({
        ...task,
        hasnum: Math.min(task.num, invited.length),
        status: stateOf(done, task.id, invited.length >= task.num),
      })),
      invitationlist: invited.flatMap((uid) => {
        // An invited player who can no longer be found is left out of the list but still counts
        // towards the tasks.
        const other = realm.player(uid);
        if (!other) return [];
        const { playername, photo, rank, score, level } = other.record;
        return [
          {
            serveruid: uid,
            fuid: uid,
            avatar: photo,
            rank,
            trophy: score,
            playername,
            level,
            sid: 1,
            isfriend: areFriends(player, other) ? 1 : 0,
            isapply: socialOf(other).applications.includes(player.uid) ? 1 : 0,
          },
        ];
      }),
    };
  },
  INVITATION_INVITE_GET_REWARDS(context, { id }) {
    const { invited, done } = referralsOf(context.player);
    const task = tasks.find((one) => one.id === id);
    // An id outside the table leaves both the condition and the reward undefined, so nothing
    // counts as reached.
    return claim(context, done, id, task && invited.length >= task.num, task?.reward);
  },
  INVITATION_BIND_GET_REWARDS({ player, realm }, { str }) {
    const code = str.trim();
    // This reverses codeOf in either letter case: 1A is 1 * 36 + 10, player 46. Nine digits in
    // base 36 stay well below the largest exact integer, so no code is rounded to another player's
    // number.
    const inviter = /^[0-9a-z]{1,9}$/i.test(code) ? realm.player(Number.parseInt(code, 36)) : undefined;
    // Refused are unknown codes, the player's own, those of residents, and that of somebody whom
    // this player invited, so two players cannot invite each other.
    if (!inviter || inviter === player || realm.isResident(inviter.uid) || referralsOf(inviter).inviter === player.uid) {
      refuse('邀请码不存在');
    }
    // Level 10 may still enter a code, level 11 may not. Both checks come before the first change,
    // so a refusal leaves the two players as they were.
    if (referralsOf(player).inviter || player.record.level > newcomerLevel) refuse('奖励不可领取');
    referralsOf(player).inviter = inviter.uid;
    referralsOf(inviter).invited.push(player.uid);
    realm.tellChanges(inviter);
    return { articlelist: grant(player, welcomeGift, realm.random) };
  },
  INVITATION_DAY_GET_REWARDS: (context) => claim(context, gifts(context).done, 0, true, [dailyGift]),
} satisfies Commands;

export const referralDots: RedDots = {
  INVITATION_TIP_ID(context) {
    // Building the dot from the same answer as the screen keeps the two from disagreeing.
    const { rewards, tasklist } = referralCommands.INVITATION_FRIEND_INFO(context);
    return anyReady([rewards], tasklist);
  },
};
