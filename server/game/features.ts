import { accountCommands } from './account';
import { battleCommands } from './battles';
import { chestCommands } from './chests';
import { diceCommands } from './dice';
import type { Commands } from './feature';
import { leagueCommands } from './league';
import { profileCommands } from './profile';

/**
 * Every feature's commands. A command that is missing here is answered with an empty success, so that no screen of the
 * client waits for ever.
 */
export const handlers: Commands = {
  ...accountCommands,
  ...battleCommands,
  ...chestCommands,
  ...diceCommands,
  ...leagueCommands,
  ...profileCommands,
};
