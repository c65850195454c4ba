import { advertisingBox, chestList, crownBoxList, crownState, diceChestOpen } from './chests';
import { comboSkills } from './comboSkills';
import { diceList } from './diceList';
import { awakeMaterials } from './materials';
import { redDots } from './redDots';
import { ClientObject, copyFields, keep } from './store';
import { userInfo } from './userInfo';

// Which reply changes what. Features add theirs with `keep` where their models live.

keep(userInfo, {
  USER_LOGIN: (account, reply) => copyFields(account, reply).init(),
  USER_INFO_SYN: (account, push) => account.update(push),
});

keep(new ClientObject(), {
  NEW_TIP: (_, { reds }) => {
    for (const { id, type } of reds) redDots.setTipStatus(id, type);
  },
});

keep(diceList, {
  DICE_LIST: (dice, reply) => dice.init(reply),
  DICE_LEVEL_UP: (dice, reply) => dice.gradeupDice(reply),
  DICE_GROUP_CHANGE: (dice, reply) => dice.updateGroup(reply),
  DICE_CHANGE: (dice, push) => dice.updateDice(push),
  DICE_GROUP_OPEN: (dice, reply) => dice.unlockGroup(reply),
  DICE_GROUP_ITEM_CHANGE: (dice, push) => dice.updateArticle(push),
  DICE_AWAKE: (dice, reply) => dice.awakeDice(reply),
});
keep(comboSkills, { COMBO_SKILL_INFO: (skills, reply) => skills.init(reply) });
keep(awakeMaterials, {
  DICE_AWAKE_METERIAL_LIST: (materials, reply) => materials.init(reply.awakenbaclist),
  DICE_AWAKE_METERIAL_UPDATE: (materials, push) => materials.update(push.awakenbaclist),
});

keep(chestList, { USER_CHEST_LIST: (chests, reply) => chests.init(reply) });
keep(diceChestOpen, { DICE_CHEST_OPEN_INFO: (chest, reply) => chest.setList(reply) });
keep(advertisingBox, { ADVERTISE_CHEST_LIST: (box, reply) => box.init(reply) });
keep(crownBoxList, { CROWN_INFO: 'whole' });
keep(crownState, { CROWN_STATE_INFO: 'whole' });
