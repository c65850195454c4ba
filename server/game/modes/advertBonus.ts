import { Currency, type Fields, FightTypeEnum, RoomType } from '../../../src/protocol';
import type { Earned } from '../../battle/modes';
import { day } from '../clock';
import type { Context } from '../feature';
import { grant, type Item } from '../player/items';
import type { Player } from '../player/player';
import { historyOf } from '../player/profile';
import { gainTrophies } from '../player/progress';

// After a ranked battle an advert doubles the gold of a win, or gives back the trophies of a loss.

const bonusesADay = 3;
/** The button shows for half a minute, and the advert takes its time. */
const offerTime = 5 * 60_000;

const offerOf = ({ player }: Context) => player.part('advertBonus', () => ({ items: [] as Item[], until: 0 }));
const takenToday = ({ player, realm }: Context) => player.periodic('advertBonuses', day, realm.now(), () => ({ count: 0 }));

/** Replaces the last battle's offer. Returns the fields that show it on the result screen. */
export function offerAdvertBonus(context: Context, items: Item[]): Earned {
  const { player, realm } = context;
  const isNewcomer = player.record.novicefightnum > 0;
  const isOffered = realm.settings.adverts && !isNewcomer && takenToday(context).count < bonusesADay;
  const award2 = isOffered ? items.filter(({ num }) => num > 0) : [];
  Object.assign(offerOf(context), { items: award2, until: realm.now() + offerTime });
  return award2.length > 0 ? { ad: 1, award2, url: realm.webAddress(player, 'bonus') } : {};
}

/** Takes the offer, which is possible only once. Returns whether there was one. */
export function takeAdvertBonus(context: Context): boolean {
  const { player, realm } = context;
  const offer = offerOf(context);
  const { items } = offer;
  if (items.length === 0 || realm.now() > offer.until) return false;
  offer.items = [];
  takenToday(context).count++;
  for (const item of items) {
    if (item.id === Currency.trophy) returnTrophies(player, item.num);
    else grant(player, [item], realm.random);
  }
  return true;
}

/** Gives back what the last ranked battle took, and shows it as no loss in the history. */
function returnTrophies(player: Player, num: number) {
  gainTrophies(player, num);
  const isRanked = ({ type, roomtype }: Fields<'FightInfo'>) => type === FightTypeEnum.PVP_FIGHT && roomtype === RoomType.matched;
  const battle = historyOf(player).records.find(isRanked);
  if (battle) battle.ranknum = 0;
}
