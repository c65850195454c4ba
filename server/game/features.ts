import { codexCommands, codexDots } from './dice/codex';
import { commentCommands } from './dice/comments';
import { diceCommands, diceDots } from './dice/dice';
import { lookCommands, lookDots } from './dice/looks';
import { eventCommands, eventDots } from './events';
import { activityCommands, activityDots } from './events/activities';
import { advertChestCommands, advertChestDots } from './events/advertChest';
import type { Commands, RedDots } from './feature';
import { invitationCommands } from './friends/battleInvitations';
import { friendCommands, friendDots } from './friends/friends';
import { playerCardCommands } from './friends/playerCard';
import { referralCommands, referralDots } from './friends/referrals';
import { mailCommands, mailDots } from './mail';
import { modeCommands, modeDots } from './modes';
import { battleCommands } from './modes/battles';
import { coopCommands } from './modes/coop';
import { accountCommands, accountDots } from './player/account';
import { avatarCommands, avatarDots } from './player/avatars';
import { chestCommands } from './player/chests';
import { guideCommands } from './player/guide';
import { profileCommands } from './player/profile';
import { verificationCommands } from './player/verification';
import { crownPassCommands, crownPassDots } from './seasons/crownPass';
import { hallOfFameCommands, hallOfFameDots } from './seasons/hallOfFame';
import { honourCommands, honourDots } from './seasons/honours';
import { leagueCommands, leagueDots } from './seasons/league';
import { seasonCommands, seasonDots } from './seasons/season';
import { bubbleCommands } from './shop/bubbles';
import { cardCommands, cardDots } from './shop/cards';
import { exchangeCommands } from './shop/exchange';
import { freeChestCommands } from './shop/freeChests';
import { rechargeCommands, rechargeDots } from './shop/recharge';
import { recruitingCommands } from './shop/recruiting';
import { shopCommands, shopDots } from './shop/shop';
import { taskCommands, taskDots } from './tasks';
import { unionHelpCommands } from './union/help';
import { unionExchangeCommands, unionExchangeDots } from './union/swapOffers';
import { unionTalkCommands } from './union/talk';
import { unionTaskCommands, unionTaskDots } from './union/tasks';
import { unionCommands, unionDots } from './union/union';

/**
 * Every feature's commands. A command that is missing here is answered with an empty success, so that no screen of the
 * client waits for ever.
 */
export const handlers: Commands = {
  ...accountCommands,
  ...verificationCommands,
  ...activityCommands,
  ...avatarCommands,
  ...battleCommands,
  ...bubbleCommands,
  ...cardCommands,
  ...chestCommands,
  ...codexCommands,
  ...commentCommands,
  ...coopCommands,
  ...crownPassCommands,
  ...diceCommands,
  ...freeChestCommands,
  ...friendCommands,
  ...guideCommands,
  ...invitationCommands,
  ...leagueCommands,
  ...mailCommands,
  ...modeCommands,
  ...profileCommands,
  ...shopCommands,
  ...taskCommands,
  ...unionCommands,
  ...unionTaskCommands,
  ...playerCardCommands,
  ...unionTalkCommands,
  ...unionHelpCommands,
  ...eventCommands,
  ...unionExchangeCommands,
  ...seasonCommands,
  ...rechargeCommands,
  ...recruitingCommands,
  ...lookCommands,
  ...referralCommands,
  ...hallOfFameCommands,
  ...honourCommands,
  ...exchangeCommands,
  ...advertChestCommands,
};

/** Every feature's red dots. */
export const redDots: RedDots = {
  ...accountDots,
  ...activityDots,
  ...advertChestDots,
  ...avatarDots,
  ...cardDots,
  ...codexDots,
  ...crownPassDots,
  ...diceDots,
  ...eventDots,
  ...friendDots,
  ...hallOfFameDots,
  ...honourDots,
  ...referralDots,
  ...leagueDots,
  ...lookDots,
  ...mailDots,
  ...modeDots,
  ...rechargeDots,
  ...seasonDots,
  ...shopDots,
  ...taskDots,
  ...unionDots,
  ...unionTaskDots,
  ...unionExchangeDots,
};
