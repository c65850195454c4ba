/*
 * Sells torch packs in a window and keeps their remaining counts current. Starting the module asks
 * for the packs, and each accepted answer rebuilds all cards from scratch. A tap on a card travels
 * as `.select` to the graph worker, which starts the payment; the recharge push asks for the packs
 * again. The panel keeps no counts of its own, so it shows what the latest answer said.
 */
import { CloseType, onAccepted, PanelModule, paper, RechargeManager, RechargeType, StageClosePanel } from '../../../common';
import { box, grid, markup } from '../../../engine';
import { GraphWorker } from '../../../framework';
import { onReconnection, onReply, send } from '../../../model';
import type { Message } from '../../../protocol';
import { DataBase, Locale, t } from '../../../tables';
import { PackCard } from '../packCard';

/**
 * Two rows of two fill the panel: 88 + 2 × 326 + 16 = 756 of its 812 in height. Further packs are
 * cut off.
 */
const places = 4;
const [availableColor, soldOutColor] = ['#1a7c58', '#c64154'];

/** Torches for the treasure hunt, in packs that can be bought a limited number of times. */
class TreasuresShopPanel extends StageClosePanel {
  private readonly packs;

  constructor() {
    super({ height: 812, width: 676, title: t('火炬商店'), closeType: CloseType.both });
    paper(this, { y: 66, insetX: 22, insetY: 94 });
    this.packs = grid(this.body, { columns: 2, spaceX: 6, spaceY: 16, centerX: 0, y: 88 });
  }

  setInfo(packs: Message<'TreasureShop'>[]): void {
    this.packs.clear();
    packs.slice(0, places).forEach((pack, i) => {
      const row = DataBase.getElementById('shop', pack.shopid);
      // A pack missing from the table gets no card, but its index stays used: if the second is
      // unknown, the third still takes ground 2.
      if (!row) return;
      const place = box(this.packs, { width: 316, height: 326 });
      const card = new PackCard(place, row, { ground: `shop/privilege_bg_${i}.png`, isSold: pack.num === 0 });
      card.on('tap', () => this.emit('.select', row.id));
      const text = Locale.getHtmlString('剩余购买次数', [pack.num > 0 ? availableColor : soldOutColor, pack.num]);
      markup(place, { look: 'paper', text, y: 296, width: 316, align: 'center' });
    });
  }
}

class TreasuresShopGraphWorker extends GraphWorker<TreasuresShopPanel> {
  constructor(panel: TreasuresShopPanel) {
    super('TreasuresShopGraphWorker', panel);
    panel.on('.select', (id: number) => {
      const row = DataBase.getElementById('shop', id);
      if (row) RechargeManager.startRecharge(row.num, RechargeType.pack, id);
    });
    onAccepted(this, 'SEEKING_TREASURES_SHOP', ({ shp }) => panel.setInfo(shp));
    // Counts may have changed while the connection was down.
    onReconnection(this, () => send('SEEKING_TREASURES_SHOP'));
    onReply(this, 'RECHARGE_PUSH', () => send('SEEKING_TREASURES_SHOP', undefined, true));
  }
}

export class TreasuresShopModule extends PanelModule {
  readonly panel = new TreasuresShopPanel();
  override readonly graphWorkers = [new TreasuresShopGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('SEEKING_TREASURES_SHOP');
  }
}
