/*
 * Builds the window for one letter: its text on a paper ground and, if `ishas` is 1, a strip of
 * attachments with a claim button. What the buttons do is handed in by the opener; the window
 * passes its letter to that callback and then closes. The layout is settled in the constructor, so
 * a changed letter needs a new window.
 */
import { CloseType, type Item, PackageGrid, paper, StageClosePanel } from '../../common';
import { button, label, type Node, picture, row, scroll } from '../../engine';
import { MailState } from '../../protocol';
import { t } from '../../tables';
import type { Mail } from './mailboxPanel';

const cellWidth = 100;
const gap = 13;
const fittingGifts = 4;

/** An attachment. */
class GiftBoxElement extends PackageGrid {
  constructor(parent: Node, item: Item, isDone: boolean) {
    super(parent, { width: cellWidth, height: 97 });
    this.setInfo(item);
    this.showTip = true;
    if (isDone) {
      picture(this, { src: 'scene/icon_mask.png', width: cellWidth, height: 97, touchable: false });
      picture(this, { src: 'scene/icon_get.png', centerX: 0, centerY: 0, touchable: false });
    }
  }
}

/** A mail with its attachments. Both buttons close the window. */
export class MessageContent extends StageClosePanel {
  constructor(mail: Mail, remove: (mail: Mail) => void, claim: (mail: Mail) => void) {
    super({ height: mail.ishas === 1 ? 629 : 500, closeType: CloseType.both, title: mail.title });
    const hasGifts = mail.ishas === 1;
    const isDone = mail.isread === MailState.done;
    // Height less inset is the same in both layouts: 629 - 340 and 500 - 211 are both 289.
    const ground = paper(this, { y: 70, insetX: 60, insetY: hasGifts ? 340 : 211 });
    const text = scroll(ground, { x: 24, y: 20, width: this.width - 108, height: ground.height - 40 });
    label(text.content, {
      look: 'paper',
      size: 26,
      text: mail.content || t('暂无邮件内容'),
      width: text.width,
      wrap: true,
      leading: 8,
    });
    if (hasGifts) this.addGifts(mail.articlelist, isDone);
    const thenClose = (run: (mail: Mail) => void) => () => {
      run(mail);
      this.closePanel();
    };
    const place = { bottom: 36, width: 220 };
    button(this.body, { look: 'red', text: t('删除邮件'), centerX: hasGifts ? -130 : 0, ...place, onTap: thenClose(remove) });
    if (!hasGifts) return;
    button(this.body, { look: 'yellow', text: t('领取奖励'), centerX: 130, ...place, disabled: isDone, onTap: thenClose(claim) });
  }

  private addGifts(items: Item[], isDone: boolean): void {
    const step = cellWidth + gap;
    // Four gifts take 4 * 113 - 13 = 439, without a gap at the end. With five or more the strip is
    // 452 + 50 = 502 wide, so half of the fifth cell shows that there is more.
    const width = fittingGifts * step + (items.length > fittingGifts ? 50 : -gap);
    const strip = scroll(this.body, { y: 372, width, height: 110, centerX: 0, horizontal: true });
    const cells = row(strip.content, { space: gap, y: 6 });
    for (const item of items) new GiftBoxElement(cells, item, isDone);
    // Two gifts are 213 wide and start at (439 - 213) / 2 = 113. For an overfull strip the
    // difference is negative, and 0 keeps the first gift in view.
    cells.x = Math.max(0, (width - cells.width) / 2);
  }
}
