/*
 * Shows the bond with a friend as a bar with one heart per level, and a bubble with the bonus of
 * the heart that was tapped. The friend's points set the length of the bar, while the friend's
 * level decides which hearts are lit and which bonus is named. A tapped heart emits its index and
 * place, and the alert fills the bubble and moves it there. A tap that reaches the stage hides the
 * bubble again.
 */
import { CloseType, paper, StageClosePanel } from '../../common';
import { box, label, markup, Node, picture, stage, type Touch } from '../../engine';
import type { FriendList, PlayerVo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';

const green = ColorEnum.COLOR_GREEN_TEXT;
/**
 * Name colours by bond level; a level not listed here falls back to the colour of level 1.
 */
const colors: Record<number, string> = {
  1: ColorEnum.COLOR_BLUE_TEXT,
  2: ColorEnum.COLOR_PURPLE_TEXT,
  3: ColorEnum.COLOR_YELLOW_TEXT,
};
/**
 * Distance between the centres of two hearts. The bar is this times the number of levels, so the
 * last heart sits on its end.
 */
const interval = 178;

/** How far the bar of a bond reaches: to the first heart at once, then from heart to heart. */
export function bondFill(value: number, levels: number[]): number {
  // Needs ascending levels. Index 0 is skipped, so even 0 points fill up to the first heart. With
  // levels 0, 100, 300, a value of 50 gives next 1 and (1 + 0.5) / 3 = 0.5; a value of 200 gives
  // next 2 and (2 + 0.5) / 3, about 0.83.
  const next = levels.findIndex((level, i) => i > 0 && value <= level);
  // Beyond the last level, or with a single level, the bar is full.
  if (next < 0) return 1;
  const from = next > 1 ? levels[next - 1] : 0;
  return (next + (value - from) / (levels[next] - from)) / levels.length;
}

/** A heart for every level, along a bar. Emits '.click' with the index and the place of a heart. */
class FettersProgressGrid extends Node {
  constructor(parent: Node, levels: number[], { friendliness, friendlv }: PlayerVo) {
    super(parent, { width: interval * levels.length, height: 24, centerX: -12, y: 166 });
    const { width, height } = this;
    const ground = { slice: '0,20,0,20', width, height };
    picture(this, { src: 'scene/prograss_normal.png', ...ground });
    const reached = Math.floor(width * bondFill(friendliness, levels));
    picture(this, { src: 'scene/prograss_normal$bar.png', ...ground, width: Math.max(reached, height) });
    levels.forEach((_, i) => {
      // Half the heart's width is taken off, so its centre lies at 178, 356 and so on, just where
      // bondFill places the matching level.
      const heart = picture(this, { src: 'friend/yoke_love_1.png', x: (i + 1) * interval - 27, y: -17, width: 54, height: 54 });
      // Level 2 lights the hearts with index 0 and 1; the others get a cover, drawn before the
      // number so that the number stays readable.
      const isReached = friendlv > i;
      if (!isReached) picture(heart, { src: 'friend/yoke_love_mb.png', width: 54, height: 54 });
      label(heart, { look: 'caption', text: i + 1, width: 54, height: 48, align: 'center', valign: 'middle' });
      heart.on('tap', (touch: Touch) => {
        // Without this the tap would go on to the stage, whose handler hides the bubble that the
        // next line brings up.
        touch.stop();
        this.emit('.click', i, heart.x + 27, heart.y);
      });
    });
  }
}

/** The bond with a friend: its level, and its bonus in co-op battles. */
export class FriendFettersAlert extends StageClosePanel {
  private readonly bubble: Node;
  private readonly bonusTxt;

  constructor(friends: FriendList, friend: PlayerVo) {
    super({ height: 460, closeType: CloseType.both, title: t('好友羁绊') });
    // Turns a level into the bonus text, with the value in green; a missing text becomes an empty
    // string.
    const bonus = (key: string, level: number) => Locale.getHtmlString(key, [green, friends.getFriendaddValue(level)]) ?? '';
    const { friendlv } = friend;
    const name = Locale.getString(`羁绊等级${friendlv}`) ?? '';
    paper(this, { y: 100, insetX: 30, insetY: 120 });
    label(this.body, { look: 'heading', text: name, color: colors[friendlv] ?? colors[1], centerX: 0, y: 124 });
    const ground = picture(this.body, { src: 'friend/yoke_d.png', centerX: 0, y: 180, width: 606, height: 240 });
    const text = { width: 570, height: 60, centerX: 0, y: 28, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    markup(ground, { look: 'value', size: 24, text: bonus('与好友合作额外奖励加成X', friendlv), ...text });
    const track = new FettersProgressGrid(ground, friends.friendlvs, friend);
    // Made after the track so that it lies above the hearts. Its pivot is on the lower edge, and
    // that point is set 4 pixels above the tapped heart.
    this.bubble = box(ground, { width: 196, height: 78, pivotX: 162, pivotY: 78, visible: false, touchable: false });
    picture(this.bubble, { src: 'friend/yoke_qp.png', width: 196, height: 78 });
    this.bonusTxt = markup(this.bubble, { look: 'small', x: 8, width: 180, height: 60, align: 'center', valign: 'middle' });
    this.bonusTxt.overflow = 'shrink';
    track.on('.click', (index: number, x: number, y: number) => {
      // Hearts count from 0, levels from 1.
      this.bonusTxt.text = bonus('额外奖励加成X', index + 1);
      this.bubble.set({ x: track.x + x, y: track.y + y - 4, visible: true });
    });
    stage.on('tap', this.hideBubble, this);
    // The stage outlives this alert, so the listener must go with it, named by the same function
    // and context as when it was added.
    this.onDestroy(() => stage.off('tap', this.hideBubble, this));
  }

  private hideBubble(): void {
    this.bubble.visible = false;
  }
}

/** The bond under its other title. No screen opens it. */
export class FriendIntimacyAlert extends FriendFettersAlert {
  constructor(friends: FriendList, friend: PlayerVo) {
    super(friends, friend);
    this.title = t('亲密度');
  }
}
