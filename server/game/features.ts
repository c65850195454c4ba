import { accountCommands } from './account';
import { activityCommands } from './activities';
import { advertChestCommands } from './advertChest';
import { battleCommands } from './battles';
import { chestCommands } from './chests';
import { coopCommands } from './coop';
import { codexCommands } from './dice/codex';
import { diceCommands } from './dice/dice';
import { lookCommands } from './dice/looks';
import { eventCommands } from './events';
import type { Commands } from './feature';
import { guideCommands } from './guide';
import { modeCommands } from './modes';
import { profileCommands } from './profile';
import { crownPassCommands } from './seasons/crownPass';
import { hallOfFameCommands } from './seasons/hallOfFame';
import { honourCommands } from './seasons/honours';
import { leagueCommands } from './seasons/league';
import { seasonCommands } from './seasons/season';
import { cardCommands } from './shop/cards';
import { exchangeCommands } from './shop/exchange';
import { freeChestCommands } from './shop/freeChests';
import { rechargeCommands } from './shop/recharge';
import { recruitingCommands } from './shop/recruiting';
import { shopCommands } from './shop/shop';
import { avatarCommands } from './social/avatars';
import { friendCommands } from './social/friends';
import { invitationCommands } from './social/invitations';
import { invitingCommands } from './social/inviting';
import { mailCommands } from './social/mail';
import { taskCommands } from './tasks';
import { unionExchangeCommands } from './union/exchange';
import { unionHelpCommands } from './union/help';
import { unionTalkCommands } from './union/talk';
import { unionCommands } from './union/union';

/**
 * Every feature's commands. A command that is missing here is answered with an empty success, so that no screen of the
 * client waits for ever.
 */
export const handlers: Commands = {
  ...accountCommands,
  ...activityCommands,
  ...avatarCommands,
  ...battleCommands,
  ...cardCommands,
  ...chestCommands,
  ...codexCommands,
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
  ...unionTalkCommands,
  ...unionHelpCommands,
  ...eventCommands,
  ...unionExchangeCommands,
  ...seasonCommands,
  ...rechargeCommands,
  ...recruitingCommands,
  ...lookCommands,
  ...invitingCommands,
  ...hallOfFameCommands,
  ...honourCommands,
  ...exchangeCommands,
  ...advertChestCommands,
};
