import { EffectDirectMove, type Item, PackageGrid, paper, richText, StageClosePanel, timeLeft } from '../../../common';
import { button, markup, Node, picture, row } from '../../../engine';
import { AdvertisementCollection } from '../../../model';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { Notice } from '../notice';

export interface CardState {
  isOwned: boolean;
  /** Today's reward. */
  isClaimed: boolean;
  /** Can be bought again while it still runs. */
  canRenew: boolean;
  /** Milliseconds left; nothing for a card that does not run. */
  time: number | undefined;
  /** The price: as the order needs it, and as it is written. */
  amount: number;
  price: string;
  trophies?: [gained: number, most: number];
}

/** What a card brings, with one button that buys it, claims today's reward or renews it. */
export class CardPanel extends StageClosePanel {
  readonly btn = button(this.body, { look: 'yellow', width: 260, centerX: 0, bottom: 96, visible: false });
  private readonly timeTxt = new Notice(this.body).set({ centerX: 0, bottom: 50 });

  constructor(
    background: string,
    gemsPicture: string,
    private readonly claimText: string,
  ) {
    super({ picture: background });
    const gems = picture(this.body, { src: gemsPicture, width: 150, height: 150, centerX: 0, y: 22 });
    // The shine is clipped to the middle of the heap, which all three pictures fill.
    const clipArea = new Node(gems, { x: 42, y: 52, width: 66, height: 50 });
    clipArea.clip = true;
    new EffectDirectMove(clipArea, 'shop/monthcard_effect.png', 150).playEffect();
  }

  setInfo(card: CardState): void {
    const { isOwned, isClaimed, canRenew, price, amount } = card;
    const { btn } = this;
    // If the only reply so far is a refusal, there is no price.
    btn.visible = isOwned || amount > 0;
    btn.disabled = isOwned && isClaimed && !canRenew;
    btn.look = isOwned && !isClaimed ? 'green' : 'yellow';
    if (!isOwned) btn.text = t('符号价格', [price]);
    else if (!isClaimed) btn.text = this.claimText;
    else btn.text = canRenew ? t('符号价格x', [price]) : t('已领取');
    this.setTime(card);
  }

  setTime({ time }: CardState): void {
    this.timeTxt.text = time === undefined ? '' : richText('特权剩余时间', timeLeft(time));
  }
}

export class WeekCardPanel extends CardPanel {
  static background = () => `${AppConfig.BG_URL}week_card_bg.png`;

  constructor() {
    super(WeekCardPanel.background(), 'shop/week_diamond.png', t('可领取'));
  }
}

/** The benefits on a month card's picture depend on the host, and on whether there are adverts for the card to replace. */
function backgroundOf(forHost: string, hasAdverts: boolean, withAdverts: string, without: string): string {
  return AppConfig.BG_URL + (AppConfig.device.miniGameHost === 'tt' ? forHost : hasAdverts ? withAdverts : without);
}

export class MonthlyCardPanel extends CardPanel {
  static background = () =>
    backgroundOf('tt_monthly_card_bg.png', AdvertisementCollection.openAd(), 'monthly_card_bg.png', 'monthly_card_bg_1.png');

  constructor() {
    super(MonthlyCardPanel.background(), 'shop/monthly_dimand.png', t('领取'));
  }
}

export class BigMonthlyCardPanel extends CardPanel {
  static background() {
    const hasAdverts = AdvertisementCollection.getAdOpen(AdvertisementCollection.HIGH_MALL_SHOP_ADD);
    return backgroundOf('tt_big_monthly_card_02.png', hasAdverts, 'big_monthly_card_02.png', 'big_monthly_card_01.png');
  }

  private readonly trophyTxt = markup(this.body, { look: 'small', color: ColorEnum.COLOR_YELLOW_TEXT, x: 140, y: 436 });

  constructor() {
    super(BigMonthlyCardPanel.background(), 'shop/big_monthly_dimand.png', t('可领取'));
  }

  override setInfo(card: CardState): void {
    super.setInfo(card);
    const { isOwned, trophies = [] } = card;
    this.trophyTxt.text = isOwned ? richText('(已获得奖杯x)', trophies) : '';
  }
}

/** What the big month card paid today; a tap on an item explains it. */
export class BigMonthlyCardRewardItem extends StageClosePanel {
  constructor(items: Item[]) {
    super({ height: 440, title: t('恭喜获得') });
    paper(this, { y: 90, insetX: 30, insetY: 240 });
    const cells = row(this.body, { centerX: 0, y: 130, space: 30 });
    for (const item of items) {
      const cell = new PackageGrid(cells, { width: 120, height: 120 });
      cell.setInfo(item);
      cell.showTip = true;
    }
    cells.set({ scale: Math.min(1, (this.width - 80) / cells.width) });
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 42, onTap: () => this.closePanel() });
  }
}
