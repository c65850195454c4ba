/*
 * Builds the two ways into battle from one base: a framed button with art that rises above its top
 * edge, a title and a note line. The base lays these out first, and the subclasses then add boxes
 * of the same size over them, which are shown or hidden to change state. Fresh data comes in
 * through setActivity and setInfo, which redraw from their argument alone and can be called again
 * with each new push.
 */
import { changeSecondToDateString, currencyIcon } from '../../common';
import { Button, box, type Label, label, markup, type Node, picture, row } from '../../engine';
import type { ActivityPushList, UserInfo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';

const size = { width: 284, height: 142 };
/** The words stand beside the little scene. */
const words = { x: 134, width: 140, align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** A way into battle: a little scene that breaks the frame, its name and a line below. */
class Entry extends Button {
  protected readonly art = picture(this, { y: -18 });
  /**
   * Title and note share this box so that a subclass can hide both at once while frame and art
   * stay.
   */
  protected readonly open = box(this, size);
  protected readonly note: Label;

  constructor(parent: Node, skin: string, look: 'yellow' | 'blue', title: string) {
    super(parent, { ...size, skin: `scene/${skin}.png` });
    this.art.src = `scene/${skin}_art.png`;
    label(this.open, { ...words, look, size: 44, strokeWidth: 5, text: title, y: 24, height: 56 });
    this.note = label(this.open, { ...words, look, size: 24, y: 76, height: 30 });
  }
}

/** The ranked battle, with the event that its wins count for. */
export class RankedEntry extends Entry {
  private readonly activeSp = box(this, { ...size, visible: false });
  private readonly flag = picture(this.activeSp, {
    src: 'scene/fight_pvp_bg.png',
    slice: '0,25,0,25',
    x: 156,
    y: -12,
    width: 122,
  });
  private readonly prize = picture(this.flag, { x: -8, y: -4, width: 42, height: 42, fit: 'inside' });
  private readonly counttxt = label(this.flag, { ...words, look: 'red-small', size: 21, x: 32, width: 82, height: 34 });
  private readonly timeover = markup(this.activeSp, { ...words, look: 'small', size: 17, y: 106, height: 24 });

  constructor(parent: Node) {
    super(parent, 'fight_mode', 'yellow', t('对战入口'));
    this.note.text = '1 vs 1';
  }

  setActivity({ showActivity }: ActivityPushList): void {
    // Without an event the box is hidden and the method returns, so the old icon and count stay in
    // place unseen until the next event overwrites them.
    this.activeSp.visible = !!showActivity;
    if (!showActivity) return;
    const { activity, num, time } = showActivity;
    this.prize.src = activity?.rewardVo.article?.iconUrl ?? '';
    this.counttxt.text = `${num}/${activity?.content ?? 0}`;
    // The time comes in milliseconds and is cut to whole seconds: 90500 gives 90.
    const left = [ColorEnum.COLOR_RED_TEXT, changeSecondToDateString(Math.floor(time / 1000))];
    // A time of zero or less, or a missing text, ends up as an empty string, which clears the
    // line.
    this.timeover.text = (time > 0 && Locale.getHtmlString('离活动结束:', left)) || '';
  }
}

/** The battle together: locked, with the tries that are left, or with the price of new ones. */
export class CoopEntry extends Entry {
  private readonly locked = box(this, size);
  private readonly lockTxt = label(this.locked, { ...words, look: 'amount', wrap: true, leading: -4, y: 64, height: 58 });
  private readonly spent = box(this, size);
  private readonly price = row(this.spent, { space: 4, align: 'middle', centerX: 62, y: 66 });
  /**
   * Assigned in the constructor because the diamond has to enter the row before the number.
   */
  private readonly priceTxt: Label;

  constructor(parent: Node) {
    super(parent, 'cooperate_mode', 'blue', t('协同入口'));
    picture(this.locked, { src: 'library/lock.png', x: 182, y: 20 });
    label(this.spent, { ...words, look: 'blue-small', text: t('重置挑战次数'), y: 30, height: 34 });
    picture(this.price, { src: currencyIcon('diamond'), width: 42, height: 42, fit: 'inside' });
    this.priceTxt = label(this.price, { look: 'blue' });
  }

  /**
   * Exactly one of the three boxes is visible afterwards. With coordinationlv 5, level 4 shows the
   * lock whatever tries are left; level 5 with 2 tries shows title and note; level 5 with 0 tries
   * shows the price.
   */
  setInfo({ level, coordinationlv, coordinationtime, coordinationtimemax, coordinationdiamond }: UserInfo): void {
    const isLocked = level < coordinationlv;
    this.grey = this.locked.visible = isLocked;
    this.open.visible = !isLocked && coordinationtime > 0;
    this.spent.visible = !isLocked && coordinationtime <= 0;
    this.lockTxt.text = t('等级达到x级开启', [coordinationlv]);
    this.note.text = `${coordinationtime}/${coordinationtimemax}`;
    this.priceTxt.text = coordinationdiamond;
  }
}
