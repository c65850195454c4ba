// Packs that are offered because of something the player has done. Each offer runs for its row's `time` and sells once.
import { BubbleType, type Fields, Quality } from '../../../src/protocol';
import { DataBase, type ShopVo } from '../../../src/tables';
import { day } from '../clock';
import type { Player } from '../player/player';
import { showBubble } from './bubbles';
import { section, shopRows } from './sections';

const levelsForPack = 10;
/** The qualities whose new dice bring a boost pack, in the order of these packs. */
const boosted: number[] = [Quality.rare, Quality.epic, Quality.legendary];

/** When each offer ends, by its row. */
const endsOf = (player: Player) => player.part<Record<number, number>>('timedOffers', () => ({}));
const timeLeft = (player: Player, id: number) => (endsOf(player)[id] ?? 0) - player.now();

export const packOf = ({ id, giftList }: ShopVo, time: number): Fields<'LimitGift'> => ({
  id,
  time,
  articlelist: giftList.map(({ id, num }) => ({ id, num })),
});

/** Returns the new offer; one that still runs is neither lengthened nor announced again. */
function startOffer(player: Player, row: ShopVo | undefined, bubble: BubbleType) {
  if (!row || timeLeft(player, row.id) > 0) return undefined;
  endsOf(player)[row.id] = player.now() + row.time;
  showBubble(player, bubble, row.time);
  return packOf(row, row.time);
}

/** The offers of a section that run now. */
export const timedPacks = (player: Player, type: number) =>
  shopRows(type).flatMap((row) => (timeLeft(player, row.id) > 0 ? packOf(row, timeLeft(player, row.id)) : []));

/** Ends an offer with its purchase; false when it does not run. */
export function takeTimedPack(player: Player, id: number): boolean {
  if (timeLeft(player, id) <= 0) return false;
  delete endsOf(player)[id];
  return true;
}

/** One growth pack for every ten levels. */
export function offerGrowthPack(player: Player) {
  const index = player.record.level / levelsForPack - 1;
  const upgradepack = startOffer(
    player,
    shopRows(section.growth)[index],
    index ? BubbleType.growthPack : BubbleType.firstGrowthPack,
  );
  if (upgradepack) player.push('SHOP_PUSH_UPGRADEPACK', { upgradepack });
}

/** A new die brings a boost pack into the shop; only that of a legend is worth a pop-up. */
export function offerBoost(player: Player, diceid: number) {
  const quality = DataBase.getElementById('dice', diceid)?.quality ?? Quality.normal;
  const bubble = quality === Quality.legendary ? BubbleType.legendBoost : BubbleType.boost;
  const dicepack = startOffer(player, shopRows(section.boosts)[boosted.indexOf(quality)], bubble);
  if (dicepack && quality === Quality.legendary) player.push('SHOP_PUSH_DICE_PACK', { dicepack });
}

/** At most once a day, the pack of the recommended line-up that is nearest to these dice. Returns its row, or 0. */
export function offerLineUp(player: Player, diceids: number[]): number {
  const today = player.periodic('lineUpOffer', day, player.now(), () => ({ isMade: false }));
  if (today.isMade) return 0;
  const shared = ({ format }: ShopVo) => format?.diceids.filter((id) => diceids.includes(id)).length ?? 0;
  const pack = startOffer(player, shopRows(section.lineUps).sort((a, b) => shared(b) - shared(a))[0], BubbleType.lineUpPack);
  today.isMade = !!pack;
  return pack?.id ?? 0;
}
