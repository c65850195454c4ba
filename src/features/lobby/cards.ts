/*
 * Draws the cards that stand for the game modes, reading the shared activity info anew at each
 * call. The factory function at the end picks a subclass for modes with more to show and the plain
 * card for the others. A card's setInfo repaints it and ends in showTime, which can also run alone
 * to move the countdown on. Subclasses call the inherited setInfo first, because they build on the
 * lock and grey state it sets. A card is created without a parent and uses the page it is given
 * only to emit taps.
 */
import { durationInWords, richText, setComponentRed } from '../../common';
import { button, type Label, label, markup, Node, Picture, picture, type Touch } from '../../engine';
import { BossPhase, MirrorTicket, ModeState, RoyalePhase } from '../../protocol';
import { AppConfig, ColorEnum, DataBase, t } from '../../tables';
import { activityInfo as info } from './activityInfo';
import { ActiveType } from './modes';

const green = ColorEnum.COLOR_GREEN_TEXT;
const red = ColorEnum.COLOR_RED_TEXT;
/** The colour of a countdown on a grey card. */
const closedColor = '#dfdfdf';
const stripText = { look: 'amount', height: 42, valign: 'middle', overflow: 'shrink' } as const;

/**
 * Walks the whole subtree but marks only pictures, so texts keep their colours. Passing false
 * clears the mark everywhere, including marks set elsewhere.
 */
function setGrey(node: Node, isGrey: boolean): void {
  if (node instanceof Picture) node.grey = isGrey;
  for (const child of node.children) if (child instanceof Node) setGrey(child, isGrey);
}

/** The card of a mode: its poster, whether it is open to the player, and for how long. Emits its taps on the page. */
export class ActiveGrid extends Node {
  protected readonly bg: Picture;
  private readonly shade: Picture;
  private readonly countTxt = markup(this, { look: 'amount', x: 24, y: 195, width: 320, height: 42, valign: 'middle' });
  private readonly lockStrip = this.addStrip('red_buttom');
  private readonly lockTxt = label(this.lockStrip, { ...stripText, x: 56, width: 234 });

  constructor(
    page: Node,
    readonly type: ActiveType,
  ) {
    super(null, { width: 658, height: 246, name: `active_${type}` });
    // The text and the lock strip already exist, as field initialisers run right after super; the
    // poster therefore has to go under them.
    this.bg = picture(this, { under: true, src: `${AppConfig.ACTIVE_BANNER_URL}active_${type}.png`, width: 658, height: 246 });
    const place = { src: 'active/active_mask.png', slice: '28,28,28,28', width: 658, height: 200, bottom: 0, touchable: false };
    this.shade = picture(null, place);
    // Index 1 puts the shade directly over the poster and below texts and strips, which stay
    // bright.
    this.addChildAt(this.shade, 1);
    picture(this.lockStrip, { src: 'library/lock.png', x: 14, y: 3, width: 36, height: 36, fit: 'inside' });
    const help = (touch: Touch) => {
      // The card listens for taps itself; without the stop, a tap on the help button would open
      // the mode as well.
      touch.stop();
      page.emit('.show.active.help', type);
    };
    button(this, { skin: 'library/btn_help.png', right: 14, y: 58, scale: 0.8, onTap: help });
    this.on('tap', () => page.emit('.click', type));
  }

  /** A strip at the lower right, for the lock, a ticket or a run's record. */
  protected addStrip(color: string): Picture {
    // The strips share one place, so a subclass may show its own only while the mode is unlocked,
    // when the lock strip is hidden.
    const place = { x: 344, y: 195, width: 300, height: 42, visible: false };
    return picture(this, { src: `active/${color}.png`, slice: '14,14,14,14', ...place });
  }

  protected get isPlayable(): boolean {
    return info.getUnlock(this.type) && info.getOpen(this.type) === ModeState.open;
  }

  setInfo(): void {
    // Here every state but coming counts as open, while showTime and isPlayable ask for exactly
    // the open state.
    const isOpen = info.getOpen(this.type) !== ModeState.coming;
    const isLocked = !info.getUnlock(this.type);
    this.lockStrip.visible = isLocked;
    this.lockTxt.text = t('等级达到x级开启', [info.getUnlockLv(this.type)]);
    setGrey(this, !isOpen);
    // Must follow setGrey, which also resets the poster. For a locked mode that is open, setGrey
    // clears all pictures and this line greys the poster alone, with the shade on top.
    this.bg.grey = isLocked || !isOpen;
    this.shade.visible = isLocked && isOpen;
    this.showTime();
  }

  showTime(): void {
    const isOpen = info.getOpen(this.type) === ModeState.open;
    this.showCountdown(isOpen ? '距离活动结束' : '距离活动开启', isOpen ? red : green);
  }

  protected showCountdown(key: string, color: string): void {
    const isComing = info.getOpen(this.type) === ModeState.coming;
    // An empty key clears the text. A coming mode gets the grey card's colour, whatever colour was
    // asked for.
    this.countTxt.text = key && richText(key, durationInWords(info.getTime(this.type)), isComing ? closedColor : color);
  }

  showTip(isRed: boolean): void {
    setComponentRed(this, isRed, 1, { x: 14, y: 58 });
  }
}

/** Shows the price of a run or, once it is paid, how the run goes. */
class ArenaGrid extends ActiveGrid {
  private readonly record = this.addStrip('blue_bottom');
  /**
   * The fee and the wins overlap at x 20 and 24, which works because setInfo shows either the fee
   * or the record of the run.
   */
  private readonly lines = [t('入场费'), '', ''].map((text, i) =>
    label(this.record, { ...stripText, text, x: [20, 24, 160][i], width: 130 }),
  );
  private readonly diamond = picture(this.record, { src: 'library/icon_diamond.png', x: 146, y: 2, width: 38, height: 38 });
  private readonly price = label(this.record, { ...stripText, x: 192, width: 100 });

  override setInfo(): void {
    super.setInfo();
    // Type 0 means that no run is paid, and missing info falls back to it. With type 1, three wins
    // and one loss, the price gives way to the two counts.
    const { type = 0, ticket = 0, winnum = 0, failnum = 0 } = info.randomArena ?? {};
    const [fee, won, lost] = this.lines;
    const isRunning = type !== 0;
    this.record.visible = this.isPlayable;
    fee.visible = this.diamond.visible = this.price.visible = !isRunning;
    won.visible = lost.visible = isRunning;
    this.price.text = `x${ticket}`;
    won.text = t('胜利X', [winnum]);
    won.color = green;
    lost.text = t('失败X', [failnum]);
    lost.color = red;
  }
}

class MirrorGrid extends ActiveGrid {
  private readonly ticket = this.addStrip('green_bottom');

  constructor(...args: ConstructorParameters<typeof ActiveGrid>) {
    super(...args);
    label(this.ticket, { ...stripText, text: t('你已购买x门票'), width: 300, align: 'center' });
  }

  override setInfo(): void {
    super.setInfo();
    // Asks only for the unlock, not for an open mode, so a bought ticket also shows outside the
    // opening time.
    this.ticket.visible = info.getUnlock(this.type) && info.imageticket !== MirrorTicket.none;
  }
}

/** For modes with phases of their own: what the countdown runs to in each phase. */
type Phases = Record<number, readonly [key: string, color: string]>;

const royalePhases: Phases = {
  [RoyalePhase.signUp]: ['距离报名结束时间', red],
  [RoyalePhase.closed]: ['游戏开始倒计时', red],
  [RoyalePhase.running]: ['游戏进行中', green],
};

class RoyaleGrid extends ActiveGrid {
  override showTime(): void {
    // A phase missing from the table counts down to the sign-up.
    this.showCountdown(...(royalePhases[info.newfightstate] ?? ['距离报名开始时间', green]));
  }
}

/**
 * The empty key of the killed phase leaves the card without a countdown; the text from bossStates
 * still tells what happened.
 */
const bossPhases: Phases = {
  [BossPhase.coming]: ['距离boss来袭时间', green],
  [BossPhase.present]: ['距离boss撤离时间', green],
  [BossPhase.killed]: ['', green],
  [BossPhase.retreated]: ['距离活动结束', red],
  [BossPhase.killedEarlier]: ['距离活动结束', red],
};
const bossStates: Phases = {
  [BossPhase.coming]: ['即将抵达', '#e4344f'],
  [BossPhase.present]: ['正在入侵', '#e4344f'],
  [BossPhase.killed]: ['已经被击败', '#21935a'],
  [BossPhase.retreated]: ['已经撤退', ColorEnum.COLOR_WORD_TEXT],
  [BossPhase.killedEarlier]: ['已经被击败', '#21935a'],
};

class WorldBossGrid extends ActiveGrid {
  /**
   * A child of the poster, so the shade covers the boss too.
   */
  private readonly bossIcon = picture(this.bg, { x: 40, y: -4, width: 256, height: 256, fit: 'grow', touchable: false });
  private readonly box = picture(this, {
    src: 'active/boss_grid.png',
    slice: '20,20,20,20',
    x: 352,
    y: 112,
    width: 248,
    height: 76,
  });
  private readonly nameTxt = this.addLine(8, 'paperTitle', 26);
  private readonly stateTxt = this.addLine(40, 'paper', 22);

  /**
   * Runs from field initialisers and needs the box, so the box must stay declared above the two
   * lines.
   */
  private addLine(y: number, look: 'paper' | 'paperTitle', size: number): Label {
    return label(this.box, { look, size, x: 10, y, width: 228, height: 30, align: 'center', overflow: 'shrink' });
  }

  override setInfo(): void {
    super.setInfo();
    const boss = DataBase.getElementById('monster', info.worldbossid);
    this.bossIcon.src = boss?.iconUrl ?? '';
    // The inherited setInfo greys the poster on its own after the walk over all pictures, so the
    // icon has to copy that mark or it would stay coloured on a locked card.
    this.bossIcon.grey = this.bg.grey;
    this.box.visible = !!boss && this.isPlayable;
    this.nameTxt.text = `BOSS ${boss?.name ?? ''}`;
    const [text, color] = bossStates[info.worldopenstate] ?? ['', green];
    this.stateTxt.text = text && t(text);
    this.stateTxt.color = color;
  }

  override showTime(): void {
    // While the mode is still coming, the boss phase is ignored.
    if (info.getOpen(this.type) === ModeState.coming) this.showCountdown('距离活动开启', green);
    else this.showCountdown(...(bossPhases[info.worldopenstate] ?? ['', green]));
  }
}

class SingleGrid extends ActiveGrid {
  /**
   * This card shows no countdown; the call at the end of setInfo leaves the text empty.
   */
  override showTime(): void {}
}

const cards: Partial<Record<ActiveType, typeof ActiveGrid>> = {
  [ActiveType.arena]: ArenaGrid,
  [ActiveType.mirror]: MirrorGrid,
  [ActiveType.single]: SingleGrid,
  [ActiveType.royale]: RoyaleGrid,
  [ActiveType.worldBoss]: WorldBossGrid,
};

export const createActiveGrid = (page: Node, type: ActiveType): ActiveGrid => new (cards[type] ?? ActiveGrid)(page, type);
