/*
 * Shows won items as cards that pop up one after another. The constructor builds the frame and the
 * button; filling in the items also puts the panel on the top effect layer, so a panel without
 * items set is not yet on show.
 */
import { type Item, LotteryElement } from '../../../common';
import { button, ease, grid, label, Node, picture, scroll, tween } from '../../../engine';
import { app, factories } from '../../../framework';
import { AppConfig, t } from '../../../tables';

const card = { width: 161, height: 233 };
const columns = 3;

/** All that was won at once, over the whole stage. */
export class MidComboLotteryPanel extends Node {
  constructor(private readonly closed?: () => void) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, width: this.width, height: this.height });
    const title = picture(this, { src: 'shop/red_title.png', centerX: 0, top: 43 });
    label(title, { text: t('恭喜获得'), look: 'heading', size: 30, strokeWidth: 6, stroke: '#b7425d', centerX: 0, top: 14 });
    button(this, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 50, onTap: () => this.close() });
  }

  setInfo(items: Item[]): void {
    const area = scroll(this, { y: 200, width: this.width, height: this.height - 420 });
    const cards = grid(area.content, { y: 20, columns, spaceX: 50, spaceY: 30 });
    items.forEach((item, index) => {
      // The holder keeps the full card size in the grid while the card inside it grows from
      // nothing.
      const one = new LotteryElement(new Node(cards, card), card);
      one.setInfo(item);
      one.showProgress(false);
      one.origin.set(card.width / 2, card.height / 2);
      one.scale.set(0);
      // Starts are 50 ms apart: the eleventh card waits 500 ms and is full size at 760 ms.
      tween(one)
        .wait(index * 50)
        .to({ scale: 1 }, 260, ease.backOut);
    });
    cards.x = (this.width - cards.width) / 2;
    // Few cards sit a little above the middle; a grid taller than the area starts at 20 and
    // scrolls.
    cards.y = Math.max(20, (area.height - cards.height) / 2 - 60);
    app.topEffectLayer.add(this);
    factories.get('HallFactory').dispatchAction('.check.get.new.dice');
  }

  private close(): void {
    // The panel is gone before the callback runs, so the callback may open another.
    this.destroy();
    this.closed?.();
  }
}
