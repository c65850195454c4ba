/*
 * Draws the middle of the royale page, with one view class for each situation of the player.
 * viewOf chooses the class from the info, setInfo then fills the view, and showTime rewrites just
 * the clock between two infos. Views that have no clock or no watch list inherit empty methods, so
 * a caller can treat them all alike. No view sends a request: the situation view emits events on
 * itself, and the graph worker turns those into messages.
 */
import { avatarIcon, changeSecondToHourString, htmlTransform, richText } from '../../../common';
import { button, type Label, label, list, markup, Node, picture, type Row, timers } from '../../../engine';
import { type Message, RoyalePhase } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { addClock, centred, Section, Strip, blockWidth as width } from '../blocks';
import type { RoyaleInfo } from './info';
import { WatchList } from './watchList';

type Watching = Message<'Watching'>;

const green = ColorEnum.COLOR_GREEN_TEXT;
/**
 * Takes milliseconds and drops the started second: 59,999 counts as 59 seconds, and a negative
 * time is held at 0.
 */
const clockOf = (time: number) => changeSecondToHourString(Math.max(0, Math.floor(time / 1000)));

/** What the middle of the screen shows in one phase of the royale. It emits its events on itself. */
export abstract class RoyaleStateBase extends Node {
  /**
   * The node is made without a parent, so whoever creates the view has to add it to the page.
   */
  constructor(height: number) {
    super(null, { width, height, centerX: 0 });
  }

  abstract setInfo(info: RoyaleInfo): void;
  showTime(_info: RoyaleInfo): void {}
  setWatchInfo(_battles: Watching[]): void {}
}

/** A name with its value. */
function infoRow(parent: Node, name: string, y: number): Label {
  const ground = picture(parent, {
    src: 'active/label_bg_right.png',
    slice: '20,20,20,20',
    x: 20,
    y,
    width: width - 40,
    height: 58,
  });
  label(ground, { look: 'value', text: t(name), x: 24, width: 300, height: 56, valign: 'middle', overflow: 'shrink' });
  // Only the value label is returned, because the name keeps the text it was built with.
  return label(ground, { look: 'emphasis', size: 27, right: 24, width: 280, height: 56, align: 'right', valign: 'middle' });
}

const hintLine = (parent: Node, y: number, color: string = ColorEnum.COLOR_WHITE) =>
  label(parent, { look: 'amount', color, x: 20, y, width: width - 40, height: 44, ...centred, overflow: 'shrink' });

/**
 * Phases that are missing here fall back in showTime to the caption for the start of the sign-up.
 */
const countdowns: Record<number, string> = { [RoyalePhase.signUp]: '距离报名结束时间', [RoyalePhase.closed]: '游戏开始倒计时' };

/** The view before the royale starts. */
class RoyaleStateCommon extends RoyaleStateBase {
  /**
   * Field initialisers run after super(262), so the height is already known here. The rows below
   * use the board as their parent and have to stay after it.
   */
  private readonly board = new Section(this, { height: this.height });
  private readonly peopleTxt = infoRow(this.board, '参与人数：', 68);
  private readonly beginTxt = infoRow(this.board, '战斗开始时间：', 134);
  private readonly levelTxt = hintLine(this.board, 200);

  constructor() {
    super(262);
    addClock(this.board);
  }

  setInfo(info: RoyaleInfo): void {
    const { state, issignup, signuplevel, nowpeople, totalpeople, showtime } = info;
    // The level hint is shown only to someone who could still join. During sign-up it appears with
    // issignup 0 and disappears with 1; in the closed phase it is empty for everybody.
    const mayJoin = state !== RoyalePhase.closed && !(state === RoyalePhase.signUp && issignup === 1);
    this.levelTxt.text = mayJoin ? t('等级到达才可以参与', [signuplevel]) : '';
    this.peopleTxt.text = `${nowpeople}/${totalpeople}`;
    this.beginTxt.text = showtime;
    this.showTime(info);
  }

  override showTime({ state, remainingtime }: RoyaleInfo): void {
    // Once the royale runs, the title keeps its last text until another view takes over.
    if (state !== RoyalePhase.running)
      this.board.title = richText(countdowns[state] ?? '距离报名开始时间', clockOf(remainingtime));
  }
}

const newsHeight = 32;

class RoyaleRecordElement extends Node implements Row<string> {
  private readonly text = markup(this, { look: 'amount', width: this.width, height: newsHeight, ...centred });

  constructor(parent: Node) {
    super(parent, { width: width - 40, height: newsHeight });
  }

  /**
   * Lines come with markup of their own, which is converted before it is shown.
   */
  show(line: string): void {
    this.text.text = htmlTransform(line);
  }
}

/** Who is left, and what has happened. */
class RoyaleLivePeopleView extends Section {
  private readonly news;

  constructor(parent: Node, lines: number) {
    super(parent, { height: 82 + lines * newsHeight });
    const place = { x: 20, y: 62, width: width - 40, height: lines * newsHeight };
    this.news = list<string>(this, { ...place, row: (inside) => new RoyaleRecordElement(inside) });
  }

  setInfo({ recordlist, nowpeople, totalpeople }: RoyaleInfo): void {
    this.title = Locale.getHtmlString('存活人数X', [green, nowpeople, totalpeople]) ?? '';
    this.news.items = recordlist;
    // The end depends on the lines just set, so this has to come second; it keeps the last entry
    // in sight.
    this.news.offset = this.news.end;
  }
}

/** The view of a survivor: wins, critical damage and the time left to find a match. */
class RoyaleStateMatch extends RoyaleStateBase {
  private readonly livePeopleView = new RoyaleLivePeopleView(this, 6);
  private readonly strength = new Strip(this, { y: 290 });
  /**
   * Initialisers run from top to bottom, so these shared options have to stand before the two
   * texts that spread them.
   */
  private readonly line = { look: 'value', height: 64, valign: 'middle', overflow: 'shrink' } as const;
  private readonly winNumTxt = markup(this.strength, { ...this.line, x: 26, width: 220 });
  private readonly critTxt = markup(this.strength, { ...this.line, right: 26, width: 400, align: 'right' });
  private readonly clock = new Section(this, { y: 374, height: 126 });

  constructor() {
    super(500);
    addClock(this.clock);
    hintLine(this.clock, 62, ColorEnum.COLOR_RED_TEXT).text = t('匹配计时结束');
  }

  setInfo(info: RoyaleInfo): void {
    const { winnum, dicecriticalstrike, adddicecriticalstrike } = info;
    // Both values arrive in tenths: 1255 is shown as 125.5. The colour between them belongs to the
    // added part, which follows it in the template's arguments.
    const crit = [dicecriticalstrike / 10, green, adddicecriticalstrike / 10];
    this.livePeopleView.setInfo(info);
    this.winNumTxt.text = Locale.getHtmlString('当前胜场x', [green, winnum]) ?? '';
    this.critTxt.text = Locale.getHtmlString('当前暴击伤害x', crit) ?? '';
    this.showTime(info);
  }

  override showTime({ cdtime }: RoyaleInfo): void {
    // Zero is still drawn, but a negative time leaves the last clock standing.
    if (cdtime >= 0) this.clock.title = clockOf(cdtime);
  }
}

const situationInterval = 10_000;

/** The view of those who are out or did not sign up: the last battles, to be watched. */
export class RoyaleStateFightSituation extends RoyaleStateBase {
  /** If false, the view only says that watching battles is coming soon. */
  static OpenWatch = true;

  private readonly livePeopleView = new RoyaleLivePeopleView(this, 3);
  private readonly endTxt = hintLine(new Strip(this, { y: 188, height: 60 }), 6, ColorEnum.COLOR_RED_TEXT);
  private readonly listbg = new Section(this, { title: t('决赛圈战况'), y: 258, height: 372 });
  private readonly battles = new WatchList(this.listbg, {
    x: 16,
    y: 70,
    width: width - 32,
    height: 276,
    watch: (battle) => this.emit('.royale.watch.cell.click', battle),
  });
  private readonly watchHintHtml = markup(this.listbg, {
    look: 'amount',
    x: 30,
    y: 150,
    width: 620,
    height: 100,
    wrap: true,
    ...centred,
  });
  /**
   * Starts hidden, because an empty list is only known once a reply has arrived.
   */
  private readonly norecord = label(this.listbg, { look: 'value', text: t('暂无记录'), centerX: 0, centerY: 20, visible: false });
  private readonly watchImg = button(this.listbg, {
    skin: 'active/watch_pic.png',
    width: 58,
    height: 58,
    right: 10,
    y: -8,
    visible: false,
  });

  constructor() {
    super(630);
    // Returning here leaves out the tap handler, the question on entering and the loop, so a
    // closed watch feature emits no events from this view.
    if (!RoyaleStateFightSituation.OpenWatch) {
      label(this.listbg, { look: 'value', text: t('观战功能敬请期待'), centerX: 0, centerY: 20 });
      return;
    }
    this.watchImg.on('tap', () => this.emit('.royale.watch.click'));
    // Asks as soon as the view enters, since the loop below fires for the first time only after
    // ten seconds.
    this.on('enter', this.askSituation, this);
    timers.loop(situationInterval, this, this.askSituation);
  }

  private askSituation(): void {
    this.emit('.royale.open.state.situation');
  }

  setInfo(info: RoyaleInfo): void {
    const { issignup, watchingstate, watchingnum } = info;
    this.livePeopleView.setInfo(info);
    this.endTxt.text = t(issignup === 1 ? '很遗憾你已经被淘汰，奖励将发放' : '战况未报名');
    if (!RoyaleStateFightSituation.OpenWatch) return;
    this.watchImg.visible = watchingstate === 1;
    // The button and the hint exclude each other: either watching is open or the hint tells what
    // it still waits for.
    this.watchHintHtml.visible = !this.watchImg.visible;
    this.watchHintHtml.text = richText('可观战提示', watchingnum);
    // The list is only hidden here, never shown: that is left to setWatchInfo, which runs when
    // there are battles to put into it.
    if (this.watchHintHtml.visible) this.battles.visible = this.norecord.visible = false;
  }

  override setWatchInfo(battles: Watching[]): void {
    if (!RoyaleStateFightSituation.OpenWatch) return;
    this.battles.setInfo(battles);
    this.battles.visible = true;
    // The note about missing records sits in the same area as the hint, so it stays hidden while
    // the hint is visible, even if the list is empty.
    this.norecord.visible = !battles.length && !this.watchHintHtml.visible;
  }
}

/** Between royales: the last champion, and how the player did. */
class RoyaleStateResult extends RoyaleStateBase {
  private readonly nextTxt = infoRow(new Strip(this, { height: 80 }), '下次报名开始：', 9);
  private readonly champion = picture(this, { src: 'active/guanjun_bg.png', centerX: 0, y: 80 });
  private readonly roleIcon = picture(this.champion, { x: 84, y: 134, width: 140, height: 140, fit: 'grow' });
  /**
   * Three plates 49 apart, at 134, 183 and 232. The first holds the champion's name and so gets
   * the stronger look; setInfo fills them in this order.
   */
  private readonly lines = [0, 1, 2].map((i) => {
    const place = { x: 260, y: 134 + i * 49, width: 340, height: 42 };
    const ground = picture(this.champion, { src: 'active/zkuang_bg.png', slice: '10,15,10,15', ...place });
    return label(ground, { look: i ? 'amount' : 'emphasis', width: 340, height: 40, ...centred, overflow: 'shrink' });
  });
  private readonly board = new Strip(this, { y: 404, height: 130 });
  private readonly placeTxt = infoRow(this.board, '本届成绩', 14);
  private readonly firestImg = picture(this.board, { src: 'active/firest_pic.png', right: 44, y: 6, visible: false });
  private readonly levelTxt = hintLine(this.board, 74);

  constructor() {
    super(534);
    const title = {
      look: 'value',
      size: 31,
      text: t('本届吃鸡冠军'),
      x: 170,
      y: 58,
      width: 340,
      height: 50,
      ...centred,
    } as const;
    label(this.champion, { ...title, overflow: 'shrink' });
  }

  setInfo(info: RoyaleInfo): void {
    const { lastwinplayername, championwins, championtime, championphoto, lastranking, signuplevel, showtime } = info;
    // Rounds up, unlike clockOf: a champion who lasted 61,200 milliseconds is shown with 62
    // seconds.
    const survived = changeSecondToHourString(Math.ceil(championtime / 1000));
    [lastwinplayername, t('吃鸡胜场x', [championwins]), t('存活时长X', [survived])].forEach((text, i) => {
      this.lines[i].text = text;
    });
    this.roleIcon.src = avatarIcon(championphoto);
    this.nextTxt.text = showtime;
    this.levelTxt.text = t('等级到达才可以参与', [signuplevel]);
    this.firestImg.visible = lastranking === 1;
    // First place has the picture instead of a text, so the label is emptied. A ranking of 5 gives
    // the fifth place, and 0 or less reads as not signed up.
    this.placeTxt.text = lastranking === 1 ? '' : lastranking > 1 ? t('第x名', [lastranking]) : t('未报名');
  }
}

/**
 * The class rather than an instance, so that choosing a view does not build one.
 */
type View = new () => RoyaleStateBase;

/** The view for the state of the royale and the player's part in it. */
export function viewOf(info: RoyaleInfo): View {
  // A running royale comes before everything else: survivors get the match view, and both the
  // knocked out and those who never signed up get the battles to watch.
  if (info.state === RoyalePhase.running) return info.isSurvivor ? RoyaleStateMatch : RoyaleStateFightSituation;
  // An announced royale hides the last champion. With a champion known, the sign-up and closed
  // phases still give the common view, and only the remaining phases show the result; without a
  // champion those fall back to the common view too.
  const isAnnounced = info.state === RoyalePhase.signUp || info.state === RoyalePhase.closed;
  return !isAnnounced && info.hasChampion ? RoyaleStateResult : RoyaleStateCommon;
}
