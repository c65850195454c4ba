/*
 * Draws the two buttons that lead into battle. The base class lays down frame, scene and name; a
 * subclass's fields are created after that, so they lie above them, in the order of their
 * declaration. The page hands in fresh data through setActivity and setInfo, which change only
 * texts, pictures and visibility.
 */
import { currencyIcon, durationInWords } from '../../../common';
import { Button, box, type Label, label, markup, type Node, picture, row } from '../../../engine';
import type { ActivityPushList, UserInfo } from '../../../model';
import { ColorEnum, Locale, t } from '../../../tables';

const size = { width: 284, height: 142 };
/** The words stand beside the little scene. */
const words = { x: 134, width: 140, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
/**
 * A cover takes no taps, so that tapping a covered entry still reaches the button beneath, which
 * is how new tries are bought.
 */
const cover = { ...size, src: 'scene/coordination_mask.png', slice: '25,25,25,25', touchable: false } as const;

/** Whether the monthly card still spares the player an advert for co-op tries. */
export const hasFreeAdvert = ({ monthcard, monthcoordination }: UserInfo): boolean => monthcard === 1 && monthcoordination === 0;

/** A way into battle: a little scene that breaks the frame, and its name. */
class Entry extends Button {
  protected readonly art = picture(this, { y: -18 });
  protected readonly title: Label;

  /**
   * One name yields both pictures: fight_mode gives scene/fight_mode.png for the frame and
   * scene/fight_mode_art.png for the scene.
   */
  constructor(parent: Node, skin: string, look: 'yellow' | 'blue', title: string) {
    super(parent, { ...size, skin: `scene/${skin}.png` });
    this.art.src = `scene/${skin}_art.png`;
    this.title = label(this, { ...words, look, size: 44, strokeWidth: 5, text: title, y: 38, height: 56 });
  }
}

/** The ranked battle, with the event that its wins count for. */
export class RankedEntry extends Entry {
  /**
   * Holds everything about the event, so that one switch hides flag, prize and time together.
   */
  private readonly activeSp = box(this, { ...size, visible: false });
  private readonly flag = picture(this.activeSp, {
    src: 'scene/fight_pvp_bg.png',
    slice: '0,25,0,25',
    x: -10,
    y: -17,
    width: 122,
  });
  private readonly prize = picture(this.flag, { x: -8, y: -4, width: 42, height: 42, fit: 'inside' });
  private readonly counttxt = label(this.flag, { ...words, look: 'red-small', size: 21, x: 32, width: 82, height: 34 });
  private readonly timeover = markup(this.activeSp, {
    ...words,
    look: 'small',
    size: 19,
    x: 0,
    width: size.width,
    y: size.height - 3,
    height: 26,
  });

  constructor(parent: Node) {
    super(parent, 'fight_mode', 'yellow', t('对战入口'));
  }

  setActivity({ showActivity }: ActivityPushList): void {
    this.activeSp.visible = !!showActivity;
    // The old texts may stay as they are, since their box is now hidden.
    if (!showActivity) return;
    const { activity, num, time } = showActivity;
    this.prize.src = activity?.rewardVo.article?.iconUrl ?? '';
    // If the event's table entry is missing, the prize has no picture and the count reads, for
    // example, 3/0.
    this.counttxt.text = `${num}/${activity?.content ?? 0}`;
    const left = [ColorEnum.COLOR_RED_TEXT, durationInWords(Math.floor(time / 1000))];
    // Once the time has run out the line is emptied, while the flag stays for as long as the event
    // is reported.
    this.timeover.text = (time > 0 && Locale.getHtmlString('离活动结束:', left)) || '';
  }
}

/** The co-op battle, with the tries left; covered while it is locked or the tries are spent. */
export class CoopEntry extends Entry {
  private readonly timesTxt = label(this, { ...words, look: 'blue', size: 26, y: 84, height: 32 });
  /**
   * Declared before the lock's cover, so the lock lies on top when both are shown.
   */
  private readonly spent = picture(this, cover);
  private readonly price = row(this.spent, { space: 4, align: 'middle', centerX: -72, y: 46 });
  private readonly priceTxt: Label;
  private readonly locked = picture(this, cover);
  /**
   * The row sits in a banner inside the cover, so it appears and disappears with it.
   */
  private readonly notice = row(
    picture(this.locked, { src: 'scene/grade_loop_banner.png', width: size.width - 12, height: 40, centerX: 0, y: 2 }),
    { space: 4, align: 'middle', centerX: 0, centerY: 0 },
  );
  private readonly lockTxt: Label;

  constructor(parent: Node) {
    super(parent, 'cooperate_mode', 'blue', t('协同入口'));
    picture(this.notice, { src: 'library/lock.png', width: 30, height: 30, fit: 'inside' });
    this.lockTxt = label(this.notice, { look: 'amount', size: 21 });
    label(this.spent, { ...words, look: 'amount', text: t('重置挑战次数'), y: 42, height: 38 });
    picture(this.price, { src: currencyIcon('diamond'), width: 45, height: 45, fit: 'inside' });
    this.priceTxt = label(this.price, { look: 'blue' });
  }

  /**
   * The two covers are independent: a player at level 1 with no tries left, where level 2 is
   * needed, gets both.
   */
  setInfo({ level, coordinationlv, coordinationtime, coordinationtimemax, coordinationdiamond }: UserInfo): void {
    this.locked.visible = level < coordinationlv;
    this.spent.visible = coordinationtime <= 0;
    // The price takes the place of the name.
    this.title.visible = !this.spent.visible;
    // While locked, the name moves down by ten to make room for the banner, which reaches from 2
    // to 42.
    this.title.y = this.locked.visible ? 34 : 24;
    this.lockTxt.text = t('等级达到x级开启', [coordinationlv]);
    this.timesTxt.text = `${coordinationtime}/${coordinationtimemax}`;
    this.priceTxt.text = coordinationdiamond;
  }
}
