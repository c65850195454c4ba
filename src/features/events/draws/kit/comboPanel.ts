/*
 * Shows won prizes on a festive screen in front of rotating rays. A caller constructs the panel
 * with a close callback and then hands the prizes to `setInfo`, which deals the cards and itself
 * adds the screen to `app.topEffectLayer`. The confirm button ends it: the screen is destroyed,
 * `app.topsideLayer` is hidden and the callback runs.
 */
import {
  checkNewDice,
  chestItemOf,
  EffectRotate,
  FestiveScreen,
  type Item,
  LotteryElement,
  MusicPlayer,
  qualityOf,
} from '../../../../common';
import { showConfetti } from '../../../../common/eventWindow';
import { button, ease, grid, Node, scroll, tween } from '../../../../engine';
import { app } from '../../../../framework';
import { Quality } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';

const dealInterval = 110;
const glowSize = 900;
const size = { width: 196, height: 216 };
/** The scale of a single prize, which has the stage to itself. */
const zoom = 1.6;

/** The screen of a draw, with slow rays in its middle. */
export class DrawScreen extends FestiveScreen {
  constructor() {
    super();
    const glow = new EffectRotate(this.content, `${AppConfig.BG_URL}reveal_light.png`);
    glow.set({ width: glowSize, height: glowSize, x: (this.width - glowSize) / 2, y: (this.content.height - glowSize) / 2 });
    glow.origin.set(glowSize / 2, glowSize / 2);
    glow.playEffect(14_000);
  }
}

/** All that was won at once: the cards are dealt one by one, and precious ones are cheered. */
export class MidComboLotteryPanel extends DrawScreen {
  constructor(
    private readonly onClose: () => void,
    { title = '恭喜获得', confirm = '确定' } = {},
  ) {
    super();
    this.addTitle(t(title));
    button(this.content, { look: 'yellow', text: t(confirm), centerX: 0, bottom: 50, onTap: () => this.close() });
  }

  setInfo(items: Item[]): void {
    const isSingle = items.length === 1;
    const area = scroll(this.content, { y: 160, width: this.width, height: 970 });
    const cards = grid(area.content, { columns: 3, spaceX: 24, spaceY: 20 });
    items.forEach((item, index) => {
      const card = new LotteryElement(new Node(cards, size), size);
      card.setInfo(item);
      card.showProgress(false);
      card.origin.set(size.width / 2, size.height / 2);
      card.scale.set(0);
      const isCheered = isSingle || qualityOf(chestItemOf(item)) >= Quality.epic;
      // Card 3 waits 330 ms and then grows for 300, so neighbouring cards overlap while growing.
      // The sound or confetti comes as the growth starts.
      tween(card)
        .wait(index * dealInterval)
        .call(() => (isCheered ? showConfetti(card) : MusicPlayer.playSound('tile_pop_2')))
        .to({ scale: isSingle ? zoom : 1 }, 300, ease.backOut);
    });
    // Placed after the loop because it reads the size of the filled grid. A grid 1200 high would
    // get y = -115, which 24 replaces so that the first row stays within the scroll area.
    cards.set({ x: (this.width - cards.width) / 2, y: Math.max(24, (area.height - cards.height) / 2) });
    app.topEffectLayer.add(this);
    app.topsideLayer.visible = true;
    checkNewDice();
  }

  private close(): void {
    this.destroy();
    app.topsideLayer.visible = false;
    // Runs last, so that a callback which opens another such panel does not have its
    // `topsideLayer` hidden again.
    this.onClose();
  }
}
