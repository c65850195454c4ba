/*
 * Shows the privilege gifts and the privilege cards as two sections of the shop, and provides a
 * separate cell for a paid gift. A section rebuilds its cells from the shop's data and raises an
 * event on a tap, with the gift or the number of the card; paying and claiming happen in the
 * handlers. The red dots are set again after each rebuild, because the cells are new. The cards
 * also read `userInfo`, which must therefore be up to date before they are drawn.
 */
import { setComponentRed } from '../../common';
import { button, grid, label, Node, picture } from '../../engine';
import { redDots, userInfo } from '../../model';
import { type Message, RewardState } from '../../protocol';
import { AppConfig, DataBase, type ShopVo, t } from '../../tables';
import { SaleState, type ShopInfo } from './model';
import { Notice, timeText } from './notice';
import { PackCard } from './packCard';
import { ShopGrid, type Target } from './shopGrid';
import { ShopEnum } from './shopTypes';

export type Gift = Message<'PrivilegeGift'>;

export class PrivilegeNewGiftShop extends ShopGrid {
  private readonly clock = new Notice(this.content);
  private readonly gifts = grid(this.content, { columns: 2, spaceX: 16, spaceY: 20 });

  constructor(target: Target) {
    super(ShopEnum.PRIVILEGE_GIFT_SHOP, target);
  }

  override setInfo({ privilegelist }: ShopInfo): void {
    this.gifts.clear();
    for (const gift of privilegelist) {
      const pack = DataBase.getElementById('shop', gift.id);
      if (!pack) continue;
      // Type 0 is the free gift and takes ground 0. A paid one goes by its table row: `gifttype` 2
      // gives `privilege_bg_2.png`.
      const ground = `shop/privilege_bg_${gift.type ? pack.gifttype : 0}.png`;
      const cell = new PackCard(this.gifts, pack, { ground, isFree: !gift.type, isSold: gift.status !== SaleState.onSale });
      // The whole gift goes along, since the buying handler also needs its `Privilegestatus`.
      cell.on('tap', () => this.raise(gift.type ? '.shop.buy.privilege.gift' : '.shop.get.privilege.freegift', gift));
    }
    this.showTip();
  }

  override showTime({ activitygifttime }: ShopInfo): void {
    // Touches only the clock, so the time can be renewed without rebuilding the cells.
    this.clock.text = timeText('刷新倒计时：', activitygifttime);
  }

  override showTip(): void {
    // The dot sits on the first cell, so the order of the list decides which gift is marked. With
    // an empty list there is no child and nothing happens.
    const first = this.gifts.children[0];
    if (first instanceof Node) setComponentRed(first, redDots.has('PRIVILEGE_TIP'));
  }
}

/** The older cell of a paid gift, which names the privilege that it needs. No section uses it at present. */
export class PrivilegeGiftGrid extends PackCard {
  constructor(parent: Node, target: Target, gift: Gift, pack: ShopVo, privilege: string) {
    super(parent, pack, { ground: `shop/privilege_bg_${pack.gifttype}.png`, isSold: gift.status !== SaleState.onSale });
    // Taken before the height grows: the strip begins 4 below the card, and 4 + 44 for the help
    // button make the 48 added next.
    const y = this.height + 4;
    this.height += 48;
    label(this, { look: 'amount', text: t('需要特权x', [privilege]), x: 8, y: y + 6, width: 250, overflow: 'shrink' });
    const onTap = () => target.emit('.shop.privilege.help', gift);
    button(this, { name: 'btnHelp', skin: 'library/btn_help.png', width: 44, height: 44, right: 8, y, onTap });
  }
}

/**
 * A state that is not listed gives undefined, and an owned card then has no button.
 */
const dailyStates: Record<number, string> = { [RewardState.ready]: '可领取', [RewardState.claimed]: '已领取' };

interface Card {
  picture: string;
  price: (shop: ShopInfo) => string;
  isOwned: (shop: ShopInfo) => boolean;
  /** Key of the text that an owner sees in place of the price, if any. */
  state: (shop: ShopInfo) => string | undefined;
  tip?: Parameters<typeof redDots.has>[0];
}

/** In the order of their numbers, which begin at 1. */
const cards: Card[] = [
  {
    picture: 'privilege_card_05.png',
    price: ({ showcardweed }) => showcardweed,
    // Ownership comes from the account, the claim state from the shop's data.
    isOwned: () => userInfo.weeklycard === 1,
    state: ({ weekcardreward }) => dailyStates[weekcardreward],
    tip: 'WEEK_TIP_ID',
  },
  {
    picture: 'privilege_card_01.png',
    price: ({ showcardmoney }) => showcardmoney,
    isOwned: () => userInfo.monthcard === 1,
    state: ({ monthcard }) => dailyStates[monthcard],
    tip: 'Month_Card_Tip',
  },
  {
    picture: 'privilege_card_04.png',
    price: () => userInfo.showmonthcardbigmoney,
    isOwned: () => userInfo.monthcardbig === 1,
    state: ({ monthcardbigreward }) => dailyStates[monthcardbigreward],
    tip: 'Big_Month_Card_Tip',
  },
  {
    picture: 'privilege_card_03.png',
    price: ({ showrankfund }) => showrankfund,
    isOwned: ({ rankfundstate }) => rankfundstate === 1,
    // Whatever is not ready reads as bought, so an owned fund keeps its button in each state.
    state: ({ rankfundreward }) => (rankfundreward === RewardState.ready ? '可领取' : '已购买'),
    tip: 'Rank_Level_Reward_Tip',
  },
  {
    picture: 'privilege_card_02.png',
    price: () => userInfo.showrankvipmoney,
    isOwned: () => userInfo.rankvip === 1,
    state: () => '已购买',
  },
];

/** What the button of a card says; an owned card with nothing to tell has no button. */
function buttonOf(card: Card, shop: ShopInfo) {
  // Ownership is tested first, so the claim state of a card that isn't owned has no effect.
  if (!card.isOwned(shop)) return { look: 'yellow', text: t('xRMB', [card.price(shop)]) } as const;
  const state = card.state(shop);
  // The look follows from the text key: ready gives a green button, claimed or bought a blue one.
  // An undefined state is passed on, and the caller leaves the button out.
  return state && ({ look: state === dailyStates[RewardState.ready] ? 'green' : 'blue', text: t(state) } as const);
}

const cardSize = { width: 316, height: 400 };

/** The privilege cards, each with its price or its claim state. */
export class MonthlyCardShop extends ShopGrid {
  private readonly cards = grid(this.content, { columns: 2, spaceX: 16, spaceY: 20 });
  /**
   * Hidden cards leave no cell, so positions in the grid don't match `cards`; each cell is
   * therefore kept with its card.
   */
  private shown: { cell: Node; card: Card }[] = [];

  constructor(target: Target) {
    super(ShopEnum.MONTH_CARD, target);
  }

  override setInfo(shop: ShopInfo): void {
    // Ownership is part of the account, so a change there needs the same full redraw as new shop
    // data.
    this.setAccount(shop);
  }

  override setAccount(shop: ShopInfo): void {
    this.cards.clear();
    this.shown = cards.flatMap((card, i) => {
      // `privilegestate` is matched by position. An entry other than 1, or a missing one, hides
      // the card.
      if (shop.privilegestate[i] !== 1) return [];
      const cell = picture(this.cards, { src: AppConfig.BG_URL + card.picture, ...cardSize });
      const options = buttonOf(card, shop);
      if (options) button(cell, { ...options, width: 220, height: 62, centerX: 0, bottom: 22 });
      // `i` counts hidden cards too: with the first one hidden, the second still raises 2. The
      // handler picks the module by this number, so the order of `cards` must match `cardModules`.
      cell.on('tap', () => this.raise('card.type.shop', i + 1));
      return [{ cell, card }];
    });
    this.showTip();
  }

  override showTip(): void {
    // A card without a `tip` gets false, so its dot stays off.
    for (const { cell, card } of this.shown) setComponentRed(cell, !!card.tip && redDots.has(card.tip));
  }
}
