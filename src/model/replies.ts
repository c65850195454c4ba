/*
 * Connects the commands of the protocol to the models that hold their data. Importing this module
 * is enough, since the bindings are made as it loads and nothing is exported. The socket's `store`
 * in net.ts hands each decoded message to `receive`, and controllers listening through `onReply`
 * then find the models changed. A handler gets its model first and the message second.
 */
import { activityList, activityPushes, midScoreInfo } from './activities';
import { advertisingBox, chestList, crownBoxList, crownState, diceChestOpen } from './chests';
import { recommendList, treasureBook } from './codex';
import { comboSkills } from './comboSkills';
import { comments } from './comments';
import { diceList } from './diceList';
import { friendList } from './friends';
import { honorList, individuation, photoList } from './individuality';
import { awakeMaterials } from './materials';
import { rankLevelRewards } from './rankings';
import { redDots } from './redDots';
import { bindReplies, ClientObject, copyFields, ifAccepted } from './store';
import { blackList, friendApplies, friendRecommends } from './strangers';
import { userInfo } from './userInfo';

// Which reply updates which model. Features call `bindReplies` beside their own models.

bindReplies(userInfo, {
  USER_LOGIN: ifAccepted((account, reply) => copyFields(account, reply).init()),
  USER_INFO_SYN: (account, push) => account.update(push),
});

// `redDots` is a plain object and no `ClientObject`, so an empty one stands in as the model, and
// the handler ignores it.
bindReplies(new ClientObject(), {
  // A push changes just the dots it names; the others keep their state. The entry's `type` is the
  // state, so 1 lights the dot and other values put it out.
  NEW_TIP: (_, { reds }) => {
    for (const { id, type } of reds) redDots.setTipStatus(id, type);
  },
});

bindReplies(diceList, {
  DICE_LIST: (dice, reply) => dice.init(reply),
  DICE_LEVEL_UP: ifAccepted((dice, reply) => dice.gradeupDice(reply)),
  DICE_GROUP_CHANGE: (dice, reply) => dice.updateGroup(reply),
  DICE_CHANGE: (dice, push) => dice.updateDice(push),
  DICE_GROUP_OPEN: ifAccepted((dice, reply) => dice.unlockGroup(reply)),
  DICE_GROUP_ITEM_CHANGE: (dice, push) => dice.updateArticle(push),
  DICE_AWAKE: ifAccepted((dice, reply) => dice.awakeDice(reply)),
});
bindReplies(comboSkills, { COMBO_SKILL_INFO: (skills, reply) => skills.init(reply) });
// Both messages carry their entries in `awakenbaclist`, so the model gets the bare list.
bindReplies(awakeMaterials, {
  DICE_AWAKE_METERIAL_LIST: (materials, reply) => materials.init(reply.awakenbaclist),
  DICE_AWAKE_METERIAL_UPDATE: (materials, push) => materials.update(push.awakenbaclist),
});

bindReplies(chestList, { USER_CHEST_LIST: (chests, reply) => chests.init(reply) });
bindReplies(diceChestOpen, { DICE_CHEST_OPEN_INFO: (chest, reply) => chest.setList(reply) });
bindReplies(advertisingBox, { ADVERTISE_CHEST_LIST: (box, reply) => box.init(reply) });
// Needs no handler: the fields of the message, such as `unlocklevel`, go straight into the model.
// The last argument names the fields that count down, whose ticks arrive under
// `tickType('CROWN_INFO')`.
bindReplies(crownBoxList, { CROWN_INFO: 'whole' }, ['crowncd', 'overtime']);
bindReplies(crownState, { CROWN_STATE_INFO: 'whole' }, ['crowncd']);

bindReplies(activityList, { ACTIVITY_MAIN: (activities, reply) => activities.setInfo(reply) });
bindReplies(activityPushes, { ACTIVITY_PUSH: (activities, push) => activities.setInfo(push) });
bindReplies(midScoreInfo, { ACTIVITY_SHOP_INFO: (shop, reply) => shop.setInfo(reply) });
bindReplies(rankLevelRewards, { USER_RANK_GROW_REWARD: (rewards, reply) => rewards.init(reply) });

bindReplies(friendList, {
  FRIEND_LIST: (friends, reply) => friends.addList(reply),
  FRIEND_CHAT_LIST: ifAccepted((friends, reply) => friends.setChat(reply)),
  FRIEND_CHAT_PUSH: (friends, push) => friends.pushChat(push),
  FRIEND_BLACK_INVITATION: ifAccepted((friends) => {
    // The new state is not read from the reply, so the client flips its own: 1 becomes 0, and
    // other values become 1. A refused request must not get here, or the client would show the
    // opposite of what the server holds.
    friends.fightstate = friends.fightstate === 1 ? 0 : 1;
  }),
});
bindReplies(
  friendRecommends,
  {
    FRIEND_RECOMMEND_LIST: (players, reply) => players.setInfo(reply),
    FRIEND_SEARCH_LIST: ifAccepted((players, reply) => players.setSearch(reply)),
    FRIEND_APPLY: ifAccepted((players, reply) => players.apply(reply)),
  },
  ['cdtime'],
);
bindReplies(friendApplies, {
  FRIEND_APPLY_LIST: (players, reply) => players.setInfo(reply),
  FRIEND_APPLY_SHIELD: ifAccepted((players) => {
    // Flipped on the client as well, so it relies on `FRIEND_APPLY_LIST` having set the right
    // state before.
    players.shieldingstate = players.shieldingstate === 1 ? 0 : 1;
  }),
});
bindReplies(blackList, { FRIEND_BLACK_LIST: (players, reply) => players.setInfo(reply) });

bindReplies(photoList, { PHOTO_INFO: (photos, reply) => photos.setInfo(reply) });
bindReplies(individuation, { USER_INDIVIDUATION: (owned, reply) => owned.setData(reply) });
bindReplies(honorList, { HONOR_LIST: (honors, reply) => honors.setInfo(reply) });
// An accepted like may come without `praiseinfo`; the line-ups then stay as they are.
bindReplies(recommendList, {
  LIKE_RECOMMEND_INFO: (lineUps, reply) => lineUps.setInfo(reply),
  LIKE_RECOMMEND: ifAccepted((lineUps, { praiseinfo }) => praiseinfo && lineUps.setLike(praiseinfo)),
});
bindReplies(treasureBook, { TREASUREBOOK_INFO: (codex, reply) => codex.setInfo(reply) });
bindReplies(comments, { COMMENT_MAIN_INFO: (list, reply) => list.setInfo(reply) });
