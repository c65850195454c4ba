/*
 * Lists offers as picture rows and takes the player to the one picked. Each RECHARGE_INFO reply
 * hands its `propslist` to the panel, which fits its height to the number of rows. A row only
 * shows its offer; the worker makes the jump when the list emits 'pick'.
 */
import { HotEnum, StageClosePanel } from '../../common';
import { ActivityGraphWorker, activityModule } from '../../common/activity';
import { button, label, list, Node, picture, type Row } from '../../engine';
import type { Message } from '../../protocol';
import { AppConfig, DataBase, t } from '../../tables';

type Offer = Message<'Recommendedprops'>;

const size = { width: 600, height: 150 };
const space = 14;

class HotEventsElement extends Node implements Row<Offer> {
  private readonly bg = picture(this, size);
  private readonly price = button(this, { look: 'blue-small', right: 14, bottom: 14, width: 104, height: 42 });
  private readonly count = label(this, { look: 'emphasis', x: 246, bottom: 24, width: 220, align: 'center' });
  private readonly double = label(this, { look: 'heading', text: '×2', right: 24, y: 10, width: 80, align: 'right' });

  constructor(parent: Node) {
    super(parent, size);
    this.price.touchable = false;
  }

  show({ type, num, num2, isdouble }: Offer): void {
    this.bg.src = HotEnum.getUrl(type) ?? '';
    this.double.visible = isdouble === 1;
    // This type shows its amount twice: a `num2` of 60 reads 60+60.
    this.count.text = type === HotEnum.COMMODITY_JUMP_0 ? `${num2}+${num2}` : '';
    // For this type `num2` is the id of a shop entry, whose `displaynum` is the price shown; where
    // the entry or that field is missing, `num` is used.
    const shown = type === HotEnum.COMMODITY_JUMP_1 ? DataBase.getElementById('shop', num2)?.displaynum : num;
    this.price.text = t('xRMB', [shown ?? num]);
  }
}

class HotEventsPanel extends StageClosePanel {
  readonly offers = list<Offer>(this.body, {
    x: 40,
    y: 272,
    width: size.width,
    height: 780,
    space,
    row: (parent) => new HotEventsElement(parent),
  });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}hot_events_bg.png` });
    this.frame.slice = '270,40,40,40';
  }

  setInfo(offers: Offer[]): void {
    this.offers.items = offers;
    // Each row takes 150 + 14 = 164: three give 492, while five would need 820 and stop at 780.
    // The panel's height builds on this, so it comes after: 272 + 492 + 24 = 788.
    this.offers.height = Math.min(offers.length * (size.height + space), 780);
    this.height = this.offers.y + this.offers.height + 24;
  }
}

class HotEventsGraphWorker extends ActivityGraphWorker<HotEventsPanel, 'RECHARGE_INFO'> {
  constructor(panel: HotEventsPanel) {
    super('HotEventsGraphWorker', panel, 'RECHARGE_INFO');
    this.onInfo(({ propslist }) => panel.setInfo(propslist));
    this.askAfterPurchase();
    panel.offers.on('pick', ({ type, num2, rmb }: Offer) => HotEnum.createJumpPage(type, num2, rmb));
  }
}

/** What sells best, with the way to each. */
export default activityModule({
  pictures: ['hot_events_bg.png'],
  panel: () => new HotEventsPanel(),
  worker: (panel) => new HotEventsGraphWorker(panel),
  opens: 'withReply',
});
