import { setComponentRed } from '../../common';
import { button, grid, Node, picture } from '../../engine';
import { redDots, userInfo } from '../../model';
import type { Message } from '../../protocol';
import { AppConfig, DataBase, t } from '../../tables';
import type { ShopInfo } from './model';
import { PackCard } from './packCard';
import { Notice, ShopGrid, type Target, timeText } from './shopGrid';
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
      const ground = `shop/privilege_bg_${gift.type ? pack.gifttype : 0}.png`;
      const cell = new PackCard(this.gifts, pack, { ground, isFree: !gift.type, isSold: gift.status !== 0 });
      cell.on('tap', () => this.raise(gift.type ? '.shop.buy.privilege.gift' : '.shop.get.privilege.freegift', gift));
    }
    this.showTip();
  }

  override showTime({ activitygifttime }: ShopInfo): void {
    this.clock.text = timeText('刷新倒计时：', activitygifttime);
  }

  override showTip(): void {
    const first = this.gifts.children[0];
    if (first instanceof Node) setComponentRed(first, redDots.has('PRIVILEGE_TIP'));
  }
}

const claimable = 1;
const claimed = 2;

interface Card {
  picture: string;
  price: (shop: ShopInfo) => string;
  isOwned: (shop: ShopInfo) => boolean;
  /** Today's reward. */
  reward: (shop: ShopInfo) => number;
  tip?: Parameters<typeof redDots.has>[0];
}

/** In the order of their numbers, which begin at 1. */
const cards: Card[] = [
  {
    picture: 'privilege_card_05.png',
    price: ({ showcardweed }) => showcardweed,
    isOwned: () => userInfo.weeklycard === 1,
    reward: ({ weekcardreward }) => weekcardreward,
    tip: 'WEEK_TIP_ID',
  },
  {
    picture: 'privilege_card_01.png',
    price: ({ showcardmoney }) => showcardmoney,
    isOwned: () => userInfo.monthcard === 1,
    reward: ({ monthcard }) => monthcard,
    tip: 'Month_Card_Tip',
  },
  {
    picture: 'privilege_card_04.png',
    price: () => userInfo.showmonthcardbigmoney,
    isOwned: () => userInfo.monthcardbig === 1,
    reward: ({ monthcardbigreward }) => monthcardbigreward,
    tip: 'Big_Month_Card_Tip',
  },
  {
    picture: 'privilege_card_03.png',
    price: ({ showrankfund }) => showrankfund,
    isOwned: ({ rankfundstate }) => rankfundstate === 1,
    reward: ({ rankfundreward }) => rankfundreward,
    tip: 'Rank_Level_Reward_Tip',
  },
  {
    picture: 'privilege_card_02.png',
    price: () => userInfo.showrankvipmoney,
    isOwned: () => userInfo.rankvip === 1,
    reward: () => 0,
  },
];

const cardSize = { width: 316, height: 400 };

/** What a player can be for a while, with the price or what waits to be claimed. */
export class MonthlyCardShop extends ShopGrid {
  private readonly cards = grid(this.content, { columns: 2, spaceX: 16, spaceY: 20 });
  private shown: { cell: Node; card: Card }[] = [];

  constructor(target: Target) {
    super(ShopEnum.MONTH_CARD, target);
  }

  override setInfo(shop: ShopInfo): void {
    this.cards.clear();
    this.shown = cards.flatMap((card, i) => {
      if (shop.privilegestate[i] !== 1) return [];
      const cell = picture(this.cards, { src: AppConfig.BG_URL + card.picture, ...cardSize });
      const isOwned = card.isOwned(shop);
      const reward = card.reward(shop);
      const state = reward === claimable ? '可领取' : reward === claimed ? '已领取' : '已购买';
      const text = isOwned ? t(state) : t('xRMB', [card.price(shop)]);
      const look = !isOwned ? 'yellow' : reward === claimable ? 'green' : 'blue';
      button(cell, { look, text, width: 220, height: 62, centerX: 0, bottom: 22 });
      cell.on('tap', () => this.raise('card.type.shop', i + 1));
      return [{ cell, card }];
    });
    this.showTip();
  }

  override showTip(): void {
    for (const { cell, card } of this.shown) setComponentRed(cell, !!card.tip && redDots.has(card.tip));
  }
}
