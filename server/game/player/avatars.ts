import { DataBase } from '../../../src/tables';
import { type Commands, type RedDots, refuse } from '../feature';
import { achievementClaims } from '../tasks';
import { addLook, ownedOf, unseenOf } from './items';
import type { Player } from './player';

const [forAll, forLeague] = [0, 2];

/** The avatars that are not earned with a league, by id. */
const earned: Record<number, ((player: Player) => boolean) | undefined> = {
  1004: (player) => achievementClaims(player).done.length > 0,
  1009: ({ record }) => record.monthcard === 1,
  1010: ({ record }) => record.rankvip === 1,
};

/** Hands out the avatars that are due, which the player keeps. Returns those that the player has not looked at yet. */
function newAvatars(player: Player): number[] {
  const owned = ownedOf(player, 'photos');
  for (const { id, channel, num } of DataBase.getTableByName('photo')) {
    if (owned.includes(id)) continue;
    // Avatars that everybody begins with are not marked as new.
    if (channel === forAll || (channel === forLeague && num === 1)) owned.push(id);
    else if (channel === forLeague ? player.record.rank >= num : earned[id]?.(player)) addLook(player, 'photos', id);
  }
  return unseenOf(player).photos;
}

export const avatarCommands: Commands = {
  PHOTO_INFO({ player }) {
    const unseen = newAvatars(player).splice(0);
    return {
      photolist: DataBase.getTableByName('photo').map(({ id }) => ({
        id,
        ishas: ownedOf(player, 'photos').includes(id) ? 1 : 0,
        isuse: player.record.photo === id ? 1 : 0,
        isred: unseen.includes(id) ? 1 : 0,
      })),
    };
  },
  USE_PHOTO({ player }, { id }) {
    newAvatars(player);
    if (!ownedOf(player, 'photos').includes(id)) refuse('尚未拥有该头像');
    player.record.photo = id;
    return { id };
  },
};

export const avatarDots: RedDots = {
  PHOTO_TIP: ({ player }) => newAvatars(player).length > 0,
};
