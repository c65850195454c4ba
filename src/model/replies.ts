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
import { ClientObject, copyFields, guarded, keep } from './store';
import { blackList, friendApplies, friendRecommends } from './strangers';
import { userInfo } from './userInfo';

// Which reply updates which model. Features call `keep` beside their own models.

keep(userInfo, {
  USER_LOGIN: guarded((account, reply) => copyFields(account, reply).init()),
  USER_INFO_SYN: (account, push) => account.update(push),
});

keep(new ClientObject(), {
  NEW_TIP: (_, { reds }) => {
    for (const { id, type } of reds) redDots.setTipStatus(id, type);
  },
});

keep(diceList, {
  DICE_LIST: (dice, reply) => dice.init(reply),
  DICE_LEVEL_UP: guarded((dice, reply) => dice.gradeupDice(reply)),
  DICE_GROUP_CHANGE: (dice, reply) => dice.updateGroup(reply),
  DICE_CHANGE: (dice, push) => dice.updateDice(push),
  DICE_GROUP_OPEN: guarded((dice, reply) => dice.unlockGroup(reply)),
  DICE_GROUP_ITEM_CHANGE: (dice, push) => dice.updateArticle(push),
  DICE_AWAKE: guarded((dice, reply) => dice.awakeDice(reply)),
});
keep(comboSkills, { COMBO_SKILL_INFO: (skills, reply) => skills.init(reply) });
keep(awakeMaterials, {
  DICE_AWAKE_METERIAL_LIST: (materials, reply) => materials.init(reply.awakenbaclist),
  DICE_AWAKE_METERIAL_UPDATE: (materials, push) => materials.update(push.awakenbaclist),
});

keep(chestList, { USER_CHEST_LIST: (chests, reply) => chests.init(reply) });
keep(diceChestOpen, { DICE_CHEST_OPEN_INFO: (chest, reply) => chest.setList(reply) });
keep(advertisingBox, { ADVERTISE_CHEST_LIST: (box, reply) => box.init(reply) });
keep(crownBoxList, { CROWN_INFO: 'whole' }, ['crowncd', 'overtime']);
keep(crownState, { CROWN_STATE_INFO: 'whole' }, ['crowncd']);

keep(activityList, { ACTIVITY_MAIN: (activities, reply) => activities.setInfo(reply) });
keep(activityPushes, { ACTIVITY_PUSH: (activities, push) => activities.setInfo(push) });
keep(midScoreInfo, { ACTIVITY_SHOP_INFO: (shop, reply) => shop.setInfo(reply) });
keep(rankLevelRewards, { USER_RANK_GROW_REWARD: (rewards, reply) => rewards.init(reply) });

keep(friendList, {
  FRIEND_LIST: (friends, reply) => friends.addList(reply),
  FRIEND_CHAT_LIST: guarded((friends, reply) => friends.setChat(reply)),
  FRIEND_CHAT_PUSH: (friends, push) => friends.pushChat(push),
  FRIEND_BLACK_INVITATION: guarded((friends) => {
    friends.fightstate = friends.fightstate === 1 ? 0 : 1;
  }),
});
keep(
  friendRecommends,
  {
    FRIEND_RECOMMEND_LIST: (players, reply) => players.setInfo(reply),
    FRIEND_SEARCH_LIST: guarded((players, reply) => players.setSearch(reply)),
    FRIEND_APPLY: guarded((players, reply) => players.apply(reply)),
  },
  ['cdtime'],
);
keep(friendApplies, {
  FRIEND_APPLY_LIST: (players, reply) => players.setInfo(reply),
  FRIEND_APPLY_SHIELD: guarded((players) => {
    players.shieldingstate = players.shieldingstate === 1 ? 0 : 1;
  }),
});
keep(blackList, { FRIEND_BLACK_LIST: (players, reply) => players.setInfo(reply) });

keep(photoList, { PHOTO_INFO: (photos, reply) => photos.setInfo(reply) });
keep(individuation, { USER_INDIVIDUATION: (owned, reply) => owned.setData(reply) });
keep(honorList, { HONOR_LIST: (honors, reply) => honors.setInfo(reply) });
keep(recommendList, {
  LIKE_RECOMMEND_INFO: (lineUps, reply) => lineUps.setInfo(reply),
  LIKE_RECOMMEND: guarded((lineUps, { praiseinfo }) => praiseinfo && lineUps.setLike(praiseinfo)),
});
keep(treasureBook, { TREASUREBOOK_INFO: (codex, reply) => codex.setInfo(reply) });
keep(comments, { COMMENT_MAIN_INFO: (list, reply) => list.setInfo(reply) });
