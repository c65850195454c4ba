// Parts for the window of the recharge gifts that no screen uses at present.
import { entityOf, type Item, setComponentRed } from '../../../common';
import { claimButton, showButton } from '../../../common/eventWindow';
import { Button, button, Node, picture, row } from '../../../engine';
import { RewardState } from '../../../protocol';
import { tile } from '../packBanner';

const width = 150;

/** A reward with its claim button, covered once it is claimed. Emits '.click' with the item. */
export class FirstChargeElement extends Node {
  private readonly reward = new Node(this);
  private readonly maskbg = picture(this, {
    src: 'scene/icon_mask.png',
    slice: '20,20,20,20',
    width,
    height: 138,
    visible: false,
  });
  private readonly btn = button(this, { look: 'green-small', width, height: 50, bottom: 0, visible: false });
  private item: Item | undefined;

  constructor(parent: Node) {
    super(parent, { width, height: 196 });
    picture(this.maskbg, { src: 'scene/icon_get.png', centerX: 0, centerY: 0 });
    this.btn.on('tap', () => this.emit('.click', this.item));
  }

  setInfo(item: Item): void {
    const { state = RewardState.waiting } = item;
    this.item = item;
    this.reward.clear();
    tile(this.reward, entityOf(item), width);
    this.maskbg.visible = state === RewardState.claimed;
    showButton(this.btn, claimButton(state, null));
  }
}

export class GiftTabButton extends Button {
  constructor(parent: Node, text: string) {
    super(parent, { look: 'blue', width: 186, height: 76, text });
  }

  setTip(isRed: boolean): void {
    setComponentRed(this, isRed);
  }
}

/** A bar of tabs, each with a red dot of its own. Emits '.select' with the index of a tapped tab. */
export class GiftTab extends Node {
  readonly buttons: GiftTabButton[];

  constructor(parent: Node, labels: string[]) {
    super(parent);
    const bar = row(this, { space: 40 });
    this.buttons = labels.map((text, index) => {
      const tab = new GiftTabButton(bar, text);
      tab.on('tap', () => {
        this.select(index);
        this.emit('.select', index);
      });
      return tab;
    });
    this.resize(bar.width, bar.height);
    this.select(0);
  }

  select(index: number): void {
    for (const [i, tab] of this.buttons.entries()) tab.look = i === index ? 'yellow' : 'blue';
  }
}
