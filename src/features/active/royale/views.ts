/*
 * Draws the middle of the tournament screen, with a view class for each situation: before the
 * fight, still in, out, and between tournaments. The owner gets the class from viewOf, builds it
 * and fills it through setInfo. Between infos showTime moves the countdown, and setWatchInfo
 * brings battles to the view that lists them. The base class gives these two empty bodies, so the
 * owner can call them without knowing which view it holds.
 */
import { avatarIcon, ClockGrid, changeSecondToHourString, highlight, htmlTransform, ListBgGrid } from '../../../common';
import { button, type Label, label, list, markup, Node, picture, type Row, timers } from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';
import { Phase, type RoyaleInfo } from './info';
import { watchRow } from './watchElement';

type Watching = Message<'Watching'>;

const width = 720;
const centred = { align: 'center', valign: 'middle' } as const;
const green = ColorEnum.COLOR_GREEN_TEXT;
/**
 * Turns milliseconds into whole seconds, rounded down and never below zero: 61,999 counts as 61,
 * and -500 as 0.
 */
const clockOf = (time: number) => changeSecondToHourString(Math.max(0, Math.floor(time / 1000)));

/** What the middle of the screen shows in one phase of the tournament. Emits its wishes on itself. */
export abstract class RoyaleStateBase extends Node {
  constructor() {
    super(null, { width, height: 635 });
  }

  abstract setInfo(info: RoyaleInfo): void;
  showTime(_info: RoyaleInfo): void {}
  setWatchInfo(_battles: Watching[]): void {}
}

/** A name with its value. */
function infoRow(parent: Node, name: string, y: number): Label {
  const place = { slice: '20,20,20,20', height: 60 };
  const ground = picture(parent, { src: 'active/label_bg.png', x: 10, y, width: 700, ...place });
  label(ground, { look: 'value', text: t(name), width: 278, height: 60, ...centred, overflow: 'shrink' });
  picture(ground, { src: 'active/label_bg_right.png', right: 0, width: 422, ...place });
  // Only the label of the value is returned, as the name doesn't change after it is drawn.
  return label(ground, { look: 'value', x: 280, width: 418, height: 60, ...centred, overflow: 'shrink' });
}

const levelLine = (parent: Node) => label(parent, { look: 'amount', y: 590, width, height: 40, ...centred });

/**
 * A state without an entry falls back in showTime to the time until sign-up begins.
 */
const countdowns: Record<number, string> = { [Phase.signUp]: '距离报名结束时间', [Phase.closed]: '游戏开始倒计时' };

/** Before the fight. */
class RoyaleStateCommon extends RoyaleStateBase {
  private readonly people = infoRow(this, '参与人数：', 33);
  private readonly begin = infoRow(this, '战斗开始时间：', 102);
  private readonly clockGrid = new ClockGrid(this, { y: 255 });
  private readonly levelTxt = levelLine(this);

  setInfo(info: RoyaleInfo): void {
    const { state, issignup, signuplevel, nowpeople, totalpeople, showtime } = info;
    // The required level is shown as long as signing up is possible or still to come. It is blank
    // in the closed phase, and during sign-up for a player who has already signed up.
    const mayJoin = state !== Phase.closed && !(state === Phase.signUp && issignup === 1);
    this.levelTxt.text = mayJoin ? t('等级到达才可以参与', [signuplevel]) : '';
    this.people.text = `${nowpeople}/${totalpeople}`;
    this.begin.text = showtime;
    // Draws the clock at once; otherwise it would stay as it was until the next tick.
    this.showTime(info);
  }

  override showTime({ state, remainingtime }: RoyaleInfo): void {
    // viewOf gives the running phase to other views, so this matters only if the store has changed
    // and this view has not been replaced yet.
    if (state !== Phase.running)
      this.clockGrid.setInfo(highlight(countdowns[state] ?? '距离报名开始时间', clockOf(remainingtime)));
  }
}

class RoyaleRecordElement extends Node implements Row<string> {
  private readonly text = markup(this, { look: 'caption', width: 680, height: 30, ...centred });

  constructor(parent: Node) {
    super(parent, { width: 680, height: 30 });
  }

  show(line: string): void {
    this.text.text = htmlTransform(line);
  }
}

/** Who is left, and what has happened. */
class RoyaleLivePeopleView extends Node {
  private readonly liveTxt = markup(this, { look: 'value', width: 700, height: 50, ...centred });
  private readonly news = list<string>(this, {
    x: 10,
    y: 55,
    width: 680,
    height: 114,
    row: (parent) => new RoyaleRecordElement(parent),
  });

  constructor(parent: Node) {
    super(parent, { x: 10, y: 17, width: 700, height: 174 });
    picture(this, { under: true, src: 'active/title_bg.png', slice: '54,20,20,20', width: 700, height: 174 });
  }

  setInfo({ recordlist, nowpeople, totalpeople }: RoyaleInfo): void {
    this.liveTxt.text = Locale.getHtmlString('存活人数X', [green, nowpeople, totalpeople]) ?? '';
    this.news.items = recordlist;
    // Has to follow the new items, because `end` depends on them. It brings the last records into
    // view.
    this.news.offset = this.news.end;
  }
}

/** For those who are still in: how strong they are by now, and how long they may wait. */
class RoyaleStateMatch extends RoyaleStateBase {
  private readonly livePeopleView = new RoyaleLivePeopleView(this);
  private readonly ground = picture(this, {
    src: 'active/label_bg.png',
    slice: '20,20,20,20',
    x: 10,
    y: 214,
    width: 700,
    height: 64,
  });
  private readonly winNumTxt = markup(this.ground, { look: 'value', x: 30, width: 250, height: 64, valign: 'middle' });
  private readonly critTxt = markup(this.ground, {
    look: 'value',
    x: 270,
    width: 410,
    height: 64,
    align: 'right',
    valign: 'middle',
  });
  private readonly clockGrid = new ClockGrid(this, { y: 325 });

  constructor() {
    super();
    label(this, { look: 'amount', color: ColorEnum.COLOR_RED_TEXT, text: t('匹配计时结束'), y: 404, width, align: 'center' });
  }

  setInfo(info: RoyaleInfo): void {
    const { winnum, dicecriticalstrike, adddicecriticalstrike } = info;
    // Both values arrive in tenths of what is shown: 1250 appears as 125.
    const crit = [dicecriticalstrike / 10, green, adddicecriticalstrike / 10];
    this.livePeopleView.setInfo(info);
    this.winNumTxt.text = Locale.getHtmlString('当前胜场x', [green, winnum]) ?? '';
    this.critTxt.text = Locale.getHtmlString('当前暴击伤害x', crit) ?? '';
    this.showTime(info);
  }

  override showTime({ cdtime }: RoyaleInfo): void {
    // At 0 the clock still shows zero; a negative value leaves it as it was.
    if (cdtime >= 0) this.clockGrid.setInfo(clockOf(cdtime));
  }
}

const betweenLooks = 10_000;

/** For those who are out: the last battles. */
class RoyaleStateFightSituation extends RoyaleStateBase {
  private readonly livePeopleView = new RoyaleLivePeopleView(this);
  private readonly endTxt = label(this, {
    look: 'amount',
    color: ColorEnum.COLOR_RED_TEXT,
    y: 206,
    width,
    height: 60,
    ...centred,
  });
  private readonly listbg = picture(this, {
    src: 'active/title_bg.png',
    slice: '54,20,20,20',
    x: 10,
    y: 282,
    width: 700,
    height: 340,
  });
  /**
   * The stripes take the same place as the list below, and 276 is three rows of 92, so each stripe
   * lies behind a row.
   */
  private readonly stripes = new ListBgGrid(this.listbg, {
    src: 'active/redblue_big.png',
    slice: '3,3,3,3',
    x: 4,
    y: 54,
    width: 692,
    height: 276,
    rowHeight: 92,
  });
  private readonly battles = list<Watching>(this.listbg, {
    x: 4,
    y: 54,
    width: 692,
    height: 276,
    row: watchRow(692, (battle) => this.emit('.royale.watch.cell.click', battle)),
  });
  /**
   * Lies over the room of the list, so it must be blank whenever there are battles; setWatchInfo
   * sees to that.
   */
  private readonly watchHintHtml = markup(this.listbg, {
    look: 'amount',
    x: 30,
    y: 130,
    width: 640,
    height: 100,
    wrap: true,
    ...centred,
  });
  private readonly watchImg = button(this.listbg, {
    skin: 'active/watch_pic.png',
    width: 64,
    height: 64,
    right: 6,
    y: -10,
    visible: false,
  });

  constructor() {
    super();
    this.endTxt.restyle({ wrap: true, overflow: 'shrink' });
    label(this.listbg, { look: 'value', text: t('决赛圈战况'), width: 700, height: 52, ...centred });
    this.stripes.visible = false;
    this.watchImg.on('tap', () => this.emit('.royale.watch.click'));
    // Asks for battles on entering and then every ten seconds. The event is only a wish: the
    // worker drops it while the player searches or fights, or when `watchingstate` is not 1.
    this.on('enter', this.look, this);
    timers.loop(betweenLooks, this, this.look);
  }

  private look(): void {
    this.emit('.royale.open.state.situation');
  }

  setInfo(info: RoyaleInfo): void {
    const { issignup, watchingstate, watchingnum } = info;
    this.livePeopleView.setInfo(info);
    this.endTxt.text = t(issignup === 1 ? '很遗憾你已经被淘汰，奖励将发放' : '战况未报名');
    this.watchImg.visible = watchingstate === 1;
    // With watching open, the list keeps its battles until setWatchInfo brings new ones. Going on
    // would empty it at every refresh of the info.
    if (watchingstate === 1) return;
    // The order matters: an empty list makes setWatchInfo write that there are no records, and the
    // hint on the next line replaces that text.
    this.setWatchInfo([]);
    this.watchHintHtml.text = Locale.getHtmlString('可观战提示', [green, watchingnum]) ?? '';
  }

  override setWatchInfo(battles: Watching[]): void {
    this.battles.items = battles;
    this.stripes.visible = battles.length > 0;
    this.watchHintHtml.text = battles.length ? '' : t('暂无记录');
  }
}

/** Between tournaments: the last champion, and how the player did. */
class RoyaleStateResult extends RoyaleStateBase {
  private readonly next = infoRow(this, '下次报名开始：', 20);
  private readonly champion = picture(this, { src: 'active/guanjun_bg.png', centerX: 0, y: 88 });
  private readonly roleIcon = picture(this.champion, { x: 70, y: 134, width: 130, height: 130, fit: 'grow' });
  /**
   * Three boxes with their tops at 128, 178 and 228. setInfo fills them by index with the
   * champion's name, wins and survival time, so a fourth text there would need a fourth box here.
   */
  private readonly lines = [0, 1, 2].map((i) => {
    const place = { x: 240, y: 128 + i * 50, width: 330, height: 42 };
    const ground = picture(this.champion, { src: 'active/zkuang_bg.png', slice: '10,15,10,15', ...place });
    return label(ground, { look: 'amount', width: 330, height: 40, ...centred, overflow: 'shrink' });
  });
  private readonly score = picture(this, { src: 'active/score_bg.png', centerX: 0, y: 430 });
  private readonly placeTxt = label(this.score, { look: 'emphasis', size: 27, x: 206, width: 220, height: 54, ...centred });
  private readonly firestImg = picture(this.score, { src: 'active/firest_pic.png', x: 284, y: -8, visible: false });
  private readonly levelTxt = levelLine(this);

  constructor() {
    super();
    const title = { look: 'value', text: t('本届吃鸡冠军'), x: 150, y: 54, width: 340, height: 50, ...centred } as const;
    label(this.champion, { ...title, overflow: 'shrink' });
    label(this.score, { look: 'amount', text: t('本届成绩'), x: 8, width: 186, height: 54, ...centred, overflow: 'shrink' });
  }

  setInfo(info: RoyaleInfo): void {
    const { lastwinplayername, championwins, championtime, championphoto, lastranking, signuplevel, showtime } = info;
    // Rounded up, unlike the countdowns: 60,001 milliseconds count as 61 seconds.
    const survived = changeSecondToHourString(Math.ceil(championtime / 1000));
    [lastwinplayername, t('吃鸡胜场x', [championwins]), t('存活时长X', [survived])].forEach((text, i) => {
      this.lines[i].text = text;
    });
    this.roleIcon.src = avatarIcon(championphoto);
    this.next.text = showtime;
    this.levelTxt.text = t('等级到达才可以参与', [signuplevel]);
    this.firestImg.visible = lastranking === 1;
    // First place has the picture set above and no text. A ranking of 2 or more is written as a
    // place, and 0 or less as not signed up.
    this.placeTxt.text = lastranking === 1 ? '' : lastranking > 1 ? t('第x名', [lastranking]) : t('未报名');
  }
}

type View = new () => RoyaleStateBase;

/** What suits the state of the tournament and the player's part in it. */
export function viewOf(info: RoyaleInfo): View {
  // A winner still counts as in and keeps the match view while the tournament runs. A player who
  // never signed up gets the same view as one who is out.
  if (info.state === Phase.running) return info.isIn ? RoyaleStateMatch : RoyaleStateFightSituation;
  const isAnnounced = info.state === Phase.signUp || info.state === Phase.closed;
  // Outside sign-up and the closed phase the result is shown, but only if there is a champion to
  // name; otherwise the common view counts down to the next sign-up.
  return !isAnnounced && info.hasChampion ? RoyaleStateResult : RoyaleStateCommon;
}
