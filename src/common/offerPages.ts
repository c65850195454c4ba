/*
 * Turns the number of an offer into the module or the recharge that it opens. `CommodityEnum` can
 * also draw the number by weight, while `HotEnum` goes through `OFFER_MODULES` or calls
 * `RechargeManager` itself. Each numbers its kinds on its own, so their numbers must not be mixed.
 */
import { factories, type ModuleName } from '../framework';
import { RecommendedOffer } from '../protocol';
import { DataBase } from '../tables';
import { RechargeManager, RechargeType } from './platform/recharge';

type Opener = (name: ModuleName, ...args: unknown[]) => void;
const start: Opener = (name, ...args) => factories.get(name).startFactory(...args);

/** Offers of which one may open in a window of its own after the log-in. */
export const CommodityEnum = {
  LEAGUE_BUY: 0,
  MONTHLY_CARD: 1,
  COMMODITY_JUMP_0: 2,
  COMMODITY_JUMP_1: 3,
  panelRate: [1, 1, 2],

  /** Draws one of the kinds by weight. */
  getPanelRate(kinds: number[], random = Math.random): number {
    // For kinds [0, 2] the weights 1 and 2 add up to 3. A random value of 0.5 gives 1.5; kind 0
    // leaves 0.5, kind 2 leaves -1.5, so 2 is drawn.
    let rest = random() * kinds.reduce((sum, kind) => sum + this.panelRate[kind], 0);
    for (const kind of kinds) {
      rest -= this.panelRate[kind];
      if (rest < 0) return kind;
    }
    return kinds[0];
  },
  // The factory gets 0 or 1, as kind 3 becomes 3 - 2 = 1. Other kinds open nothing.
  createJumpPage(kind: number, open: Opener = start): void {
    if (kind === this.LEAGUE_BUY) open('LeagueBuyFactory');
    else if (kind === this.MONTHLY_CARD) open('MonthlyCardFactory');
    else if (kind === this.COMMODITY_JUMP_0 || kind === this.COMMODITY_JUMP_1)
      open('CommodityFactory', kind - this.COMMODITY_JUMP_0);
  },
};

const OFFER_MODULES: Record<number, ModuleName> = {
  [RecommendedOffer.monthCard]: 'MonthlyCardFactory',
  [RecommendedOffer.crownToken]: 'BoxTokenFactory',
  [RecommendedOffer.rankRewards]: 'RankLevelRewardFactory',
  [RecommendedOffer.season]: 'LeagueBuyFactory',
  [RecommendedOffer.bigMonthCard]: 'BigMonthlyCardFactory',
};

/** Where the recharge offers lead. */
export const HotEnum = {
  HOT_EVENTS: false,
  COMMODITY_JUMP_0: RecommendedOffer.diamonds,
  COMMODITY_JUMP_1: RecommendedOffer.pack,
  COMMODITY_JUMP_2: RecommendedOffer.monthCard,
  COMMODITY_JUMP_3: RecommendedOffer.crownToken,
  COMMODITY_JUMP_4: RecommendedOffer.rankRewards,
  COMMODITY_JUMP_5: RecommendedOffer.season,
  COMMODITY_JUMP_6: RecommendedOffer.bigMonthCard,

  // `amount` counts only for diamonds and `shopId` only for a pack; an id without a row in the
  // shop table starts nothing.
  createJumpPage(kind: number, shopId: number, amount = 0) {
    if (kind === this.COMMODITY_JUMP_0) RechargeManager.startRecharge(amount, RechargeType.diamonds);
    else if (kind === this.COMMODITY_JUMP_1) {
      const offer = DataBase.getElementById('shop', shopId);
      if (offer) RechargeManager.startRecharge(offer.num, RechargeType.pack, offer.id);
    } else if (OFFER_MODULES[kind]) start(OFFER_MODULES[kind]);
  },
  getUrl: (kind: number): string | undefined => (kind >= 0 && kind <= 6 ? `giftbag/hot_events_${kind}.png` : undefined),
};
