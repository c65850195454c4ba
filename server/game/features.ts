import { accountCommands } from './account';
import { activityCommands } from './activities';
import { advertChestCommands } from './advertChest';
import { avatarCommands } from './avatars';
import { battleCommands } from './battles';
import { cardCommands } from './cards';
import { chestCommands } from './chests';
import { codexCommands } from './codex';
import { coopCommands } from './coop';
import { crownPassCommands } from './crownPass';
import { diceCommands } from './dice';
import { eventCommands } from './events';
import { exchangeCommands } from './exchange';
import type { Commands } from './feature';
import { freeChestCommands } from './freeChests';
import { friendCommands } from './friends';
import { guideCommands } from './guide';
import { hallOfFameCommands } from './hallOfFame';
import { honourCommands } from './honours';
import { invitationCommands } from './invitations';
import { invitingCommands } from './inviting';
import { leagueCommands } from './league';
import { lookCommands } from './looks';
import { mailCommands } from './mail';
import { modeCommands } from './modes';
import { profileCommands } from './profile';
import { rechargeCommands } from './recharge';
import { recruitingCommands } from './recruiting';
import { seasonCommands } from './season';
import { shopCommands } from './shop';
import { taskCommands } from './tasks';
import { unionCommands } from './union';
import { unionExchangeCommands } from './unionExchange';
import { unionHelpCommands } from './unionHelp';
import { unionTalkCommands } from './unionTalk';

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
