/*
 * Shows recommended purchases as a two-column grid of cards in a panel that grows with its
 * content. The first offers come from whoever opens the window; after that, a push makes the
 * worker request the recharge info, and the reply replaces the whole list. Picking a card hands
 * its type and numbers to HotEnum, which decides where to go.
 */
import { HotEnum, PanelModule, StageClosePanel } from '../../../common';
import { button, label, list, Node, picture, type Row } from '../../../engine';
import { app, GraphWorker } from '../../../framework';
import { onReply, send } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, DataBase, t } from '../../../tables';

type Offer = Message<'Recommendedprops'>;

const size = { width: 250, height: 300 };
const [space, spaceX] = [24, 56];
const columns = 2;
const top = 272;
const tallestList = 780;
const line = { x: 14, width: size.width - 28, height: 40, align: 'center', valign: 'middle', overflow: 'shrink' } as const;

class HotEventsElement extends Node implements Row<Offer> {
  private readonly bg = picture(this, size);
  private readonly titleTxt = label(this, { ...line, look: 'heading', y: 18 });
  private readonly countTxt = label(this, { ...line, look: 'emphasis', size: 26, y: 182 });
  private readonly price = button(this, { look: 'blue-small', centerX: 0, bottom: 22, width: 170, height: 54 });
  private readonly double = picture(this, { src: 'giftbag/double_icon.png', right: 12, y: 64 });

  constructor(parent: Node) {
    super(parent, size);
    // The button just displays the price; taps are left to the card, which is picked as a whole.
    this.price.touchable = false;
  }

  show({ type, num, num2, isdouble }: Offer): void {
    const isTopUp = type === HotEnum.COMMODITY_JUMP_0;
    this.bg.src = HotEnum.getUrl(type) ?? '';
    this.double.visible = isdouble === 1;
    // Other types get empty texts rather than none at all, so nothing remains from an offer shown
    // earlier in the same card.
    this.titleTxt.text = isTopUp ? t('x元钻石', [num]) : '';
    this.countTxt.text = isTopUp ? `${num2}+${num2}` : '';
    // For this type num2 is a shop id, and the price comes from that entry, or from num if there
    // is none.
    const shown = type === HotEnum.COMMODITY_JUMP_1 ? DataBase.getElementById('shop', num2)?.displaynum : num;
    this.price.text = t('xRMB', [shown ?? num]);
  }
}

class HotEventsPanel extends StageClosePanel {
  readonly offers = list<Offer>(this.body, {
    centerX: 0,
    y: top,
    width: columns * size.width + spaceX,
    columns,
    space,
    spaceX,
    row: (parent) => new HotEventsElement(parent),
  });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}hot_events_bg.png` });
    this.frame.slice = '270,40,40,40';
  }

  setInfo(offers: Offer[]): void {
    this.offers.items = offers;
    // Must follow the assignment of the items, whose extent it reads. Content 624 high gives a
    // panel of 272 + 624 + 30 = 926; beyond 780 the list stops growing.
    this.offers.height = Math.min(this.offers.extent, tallestList);
    this.height = top + this.offers.height + 30;
    // The new height shifts the middle, but centerPanel takes no panel, so it is called just when
    // this one is on top.
    if (app.popUpManager.getTopPanel() === this) app.popUpManager.centerPanel();
  }
}

class HotEventsGraphWorker extends GraphWorker<HotEventsPanel> {
  constructor(panel: HotEventsPanel) {
    super('HotEventsGraphWorker', panel);
    onReply(this, 'RECHARGE_PUSH', () => send('RECHARGE_INFO'));
    onReply(this, 'RECHARGE_INFO', ({ propslist }) => panel.setInfo(propslist));
    panel.offers.on('pick', ({ type, num2, rmb }: Offer) => HotEnum.createJumpPage(type, num2, rmb));
  }
}

/** Recommended purchases. The opener passes the offers, so nothing is requested at the start. */
export default class HotEventsModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}hot_events_bg.png`, kind: 'picture' as const }];
  readonly panel = new HotEventsPanel();
  override readonly graphWorkers = [new HotEventsGraphWorker(this.panel)];

  override start(offers: Offer[] = []): void {
    // Filled first, so the panel has its content and height before it starts.
    this.panel.setInfo(offers);
    super.start();
  }
}
