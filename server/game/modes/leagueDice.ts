import { lineUpSize } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Combatant } from '../../battle/combatant';
import type { Realm } from '../feature';
import { lendableKinds } from './dealing';
import { topLevel } from './mode';

/** The trophies from which on rivals have the best dice. */
const summit = 8000;
/** The trophies from which on people own dice of each quality, the common ones first. */
const firstOwned = [0, 0, 300, 900];
/** The trophies from which on some rivals have awakened dice. */
const awakenFrom = 4000;
/** How far the dice of a rival may be below and above the player's own, on average. A partner's are as good, or better. */
const [below, above] = [3, 4];

const clamp = (value: number, least: number, most: number) => Math.min(most, Math.max(least, value));

/**
 * Dice for a rival or partner: as many as the player's own, and typical of the player's league. The player's own only limit
 * the difference: if they decided more, better dice would be no advantage.
 */
export function diceLike(realm: Realm, { uid }: Combatant, own: Combatant['dice'], isPartner = false): Combatant['dice'] {
  const { random } = realm;
  const trophies = realm.player(uid)?.record.score ?? 0;
  const progress = Math.min(1, trophies / summit) ** 0.6;
  const mean = own.reduce((sum, { level }) => sum + level, 0) / own.length;
  const usual = 1.5 + (topLevel - 1.5) * progress;
  const level = Math.min(topLevel, Math.round(clamp(usual, isPartner ? mean : mean - below, mean + above)));
  const awakened = Math.floor(Math.max(0, trophies - awakenFrom) / 1000);
  // Of every five dice at most one does not shoot.
  const helper = random() < 0.6 ? Math.floor(random() * lineUpSize) : -1;
  const free = lendableKinds();
  return own.map(({ id, awaken }, place) => {
    let quality = isPartner ? DataBase.getElementById('dice', id)!.quality : 1;
    while (trophies >= firstOwned[quality] && random() < progress) quality++;
    const fitting = free.filter((row) => (row.attack > 0 && row.attacktype === 1) !== (place % lineUpSize === helper));
    const nearest = Math.min(...fitting.map((row) => Math.abs(row.quality - quality)));
    const kinds = fitting.filter((row) => Math.abs(row.quality - quality) === nearest);
    const kind = kinds[Math.floor(random() * kinds.length)];
    free.splice(free.indexOf(kind), 1);
    return { id: kind.id, level: Math.max(kind.dicelevel, level), awaken: Math.min(kind.awakenArr.length, awakened, awaken) };
  });
}
