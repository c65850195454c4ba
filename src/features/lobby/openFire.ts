/*
 * Runs a competition in which the player picks a line-up of dice, collects rewards for wins and,
 * after too many losses, pays to clear them. `fullFireInfo` is the state that panel and worker
 * share: the panel draws from it, and the worker checks it before it sends anything. Claims,
 * resets and a changed line-up make the worker ask for the info again, and its arrival redraws the
 * panel. The ranking and the line-ups of other players bypass that state and go straight from
 * their replies into their windows.
 */
import {
  ActiveComboSkillLabel,
  ActiveComboSkillPanel,
  Alert,
  addMsg,
  claimOrExplain,
  costButton,
  getHelpContent,
  type Leader,
  LeaderBoard,
  OneWindow,
  onAccepted,
  richText,
  showHelpAlert,
  showHtmlAlert,
  timeLeft,
} from '../../common';
import type { Step } from '../../common/eventWindow';
import { button, label, markup, Node, row, scroll } from '../../engine';
import {
  bindReplies,
  by,
  ComboSkillActiveList,
  type ComboSkillActiveVo,
  countPastZero,
  type DiceEntity,
  messageModel,
  send,
  type Timed,
} from '../../model';
import { FullFirePhase } from '../../protocol';
import { ColorEnum, DataBase, Locale, t } from '../../tables';
import { addClock, blockWidth, LadderSection } from './blocks';
import { ModeModule } from './modeModule';
import { ActiveType } from './modes';
import { FullDiceGroupPanel } from './rankings/lineUps';
import { FullAllRankPanel } from './rankings/modeRankings';
import { LineUpBox, Losses, lend, lossesToEnd, RunPanel } from './run';
import { RunGraphWorker } from './runWorker';

const { coming, running, payingOut } = FullFirePhase;

/**
 * By phase. `setTime` falls back to the entry for `coming` if `isopen` has none of its own.
 */
const timeTexts: Record<number, readonly [key: string, color: string]> = {
  [coming]: ['距离活动开启', ColorEnum.COLOR_RED_TEXT],
  [running]: ['距离竞赛结束', ColorEnum.COLOR_RED_TEXT],
  [payingOut]: ['距离领奖结束', ColorEnum.COLOR_RED_TEXT],
};

class ActiveFullfireVo extends messageModel('OpenFireMain') implements Timed {
  /**
   * `countdown` is the one field that runs with time here. The worker asks for fresh info once it
   * is 0 or less.
   */
  refreshTime(seconds: number): boolean {
    return countPastZero(this, ['countdown'], seconds);
  }

  /** The combos of the line-up, at the level that they have here. */
  get skillList(): ComboSkillActiveVo[] {
    const { combinationskillfight: skills } = this;
    // The list is built from the ids of all skills together, so the level of each combo has to be
    // found again by its type.
    return new ComboSkillActiveList(skills.flatMap((skill) => skill.combinationskillid)).skillList.map(
      ({ type, dicegroupList }) => {
        // The first skill of that type decides. Without one the level is 0, and the table is then
        // asked for level 0 too.
        const level = skills.find((skill) => skill.type === type)?.level ?? 0;
        return { type, level, dicegroupList, syncytiumskill: DataBase.getSyncytiumskill(type, level) };
      },
    );
  }

  get lineUp(): DiceEntity[] {
    return this.dicelist.map((die) => lend(die));
  }

  /**
   * A `Leader` has `place` and `value` where the reply has `ranking` and `soce`. The other fields
   * are passed on as they are.
   */
  get rows(): Leader[] {
    return this.openFireRankList.map((one) => ({ ...one, place: one.ranking, value: one.soce }));
  }
}
const fullFireInfo = bindReplies(new ActiveFullfireVo(), { ACTIVE_FULLFIRE_INFO: 'whole' });

/**
 * Keeps no copy of the info: `setInfo` redraws everything from `fullFireInfo`, `setTime` just the
 * title with the time. Taps on a leader or a combo leave as events, which the worker answers.
 */
class ActiveFullfirePanel extends RunPanel {
  readonly btnHelp = this.addButton('library/btn_help.png', 'btnHelp');
  private readonly rewards = new LadderSection(this.main, {
    spacing: { side: 40, interval: 123, beyond: 20 },
    marker: 'always',
    reward: { hasDot: true },
    scrollAnchor: 40,
  });
  readonly ladder = this.rewards.ladder;
  private readonly lineUp = new LineUpBox(this.main, 256);
  private readonly combos = scroll(this.lineUp, { horizontal: true, x: 136, y: 194, width: 264, height: 48 });
  private readonly labels = row(this.combos.content, { space: 5 });
  /**
   * Lies over the same area as `combos`, so it may only be visible while that row is empty.
   */
  private readonly noCombo = label(this.lineUp, {
    look: 'caption',
    text: t('暂未激活组合技'),
    x: 138,
    y: 194,
    width: 260,
    height: 46,
    overflow: 'shrink',
    valign: 'middle',
  });
  private readonly critTxt = markup(this.lineUp, {
    look: 'amount',
    right: 22,
    y: 194,
    width: 250,
    overflow: 'shrink',
    height: 46,
    align: 'right',
    valign: 'middle',
  });
  private readonly foot = new Node(this.main, { width: blockWidth, height: 76, centerX: 0 });
  readonly btnLineUp = button(this.foot, { look: 'blue', text: t('组建阵容'), width: 224 });
  private readonly losses = new Losses(this.foot, { centerX: 0, y: 5 });
  readonly btnStart = button(this.foot, { look: 'yellow', text: t('开始竞赛'), width: 224, right: 0 });
  /**
   * Shares its place with `btnStart`; `setInfo` shows exactly one of the two.
   */
  readonly btnReset = costButton(this.foot, {
    look: 'green',
    text: t('重置败场'),
    currency: 'diamond',
    width: 224,
    right: 0,
    visible: false,
  });
  readonly board = new LeaderBoard(this.main, {
    title: t('荣耀榜'),
    width: blockWidth,
    badges: [],
    onView: (one) => this.emit('.activeFullfire.dicegroup.detail', one),
  });
  readonly btnRank = this.board.addTitleButton();

  constructor() {
    super(t('火力全开'), ActiveType.fullFire, { done: t('组建完毕'), hasTabs: true });
    addClock(this.rewards);
    label(this.lineUp, {
      look: 'amount',
      text: t('组合技：'),
      x: 24,
      y: 194,
      width: 108,
      height: 46,
      valign: 'middle',
      overflow: 'shrink',
    });
    this.stack([this.rewards, this.lineUp, this.foot, this.board]);
  }

  setInfo(): void {
    const { rewardInfoList, winnum, failcount, lineUp, buymoney, isopen, rows, strikecount, skillList } = fullFireInfo;
    // Keeps the order of `rewardInfoList`, because the worker uses the index of a tapped step to
    // look into that same list.
    const steps = rewardInfoList.map(({ round, articlelist }) => ({ needed: round, item: articlelist }));
    this.ladder.setInfo(steps, winnum, true);
    this.losses.setInfo(failcount);
    this.lineUp.setInfo(lineUp);
    this.btnReset.price = buymoney;
    // From `lossesToEnd` losses on, the run can only go on after a reset, which therefore replaces
    // the start.
    this.btnReset.visible = failcount >= lossesToEnd;
    this.btnStart.visible = !this.btnReset.visible;
    // While rewards are paid out all three are grey. `isPlayable` turns down a tap that still gets
    // through.
    for (const one of [this.btnLineUp, this.btnStart, this.btnReset]) one.grey = isopen === payingOut;
    this.board.setInfo(rows);
    this.critTxt.text = Locale.getHtmlString('color暴击伤害x', [ColorEnum.COLOR_RED_TEXT, strikecount]) ?? '';
    // The labels are made anew for each info. Without clearing, those of the previous one would
    // stay in the row.
    this.labels.clear();
    for (const skill of skillList) {
      const name = new ActiveComboSkillLabel(this.labels, skill);
      name.on('.combo.skill.show', () => this.emit('.combo.skill.show', skill));
    }
    this.noCombo.visible = !skillList.length;
    this.setTime();
  }

  /**
   * Runs with each new info and every second in between, so it touches nothing but the title.
   */
  setTime(): void {
    const [key, color] = timeTexts[fullFireInfo.isopen] ?? timeTexts[coming];
    this.rewards.title = richText(key, timeLeft(fullFireInfo.countdown), color);
  }
}

/**
 * Picking a line-up takes two round trips: the reply to `ACTIVE_FULLFIRE_DICELIST` opens the
 * picker, and the one to `ACTIVE_FULLFIRE_CHOICEDICE` closes it and asks for the info, which
 * brings the new line-up.
 */
class ActiveFullfireGraphWorker extends RunGraphWorker<ActiveFullfirePanel> {
  /** The name of the player whose line-ups were asked for last. */
  private viewed = '';
  private readonly lineUps = new OneWindow(() => new FullDiceGroupPanel());
  private readonly ranking = new OneWindow(() => new FullAllRankPanel((one) => this.showLineUps(one)));

  constructor(panel: ActiveFullfirePanel) {
    super('ActiveFullfireGraphWorker', panel, ActiveType.fullFire, 'ACTIVE_FULLFIRE_CHOICEDICE');
    this.onClaim('ACTIVE_FULLFIRE_REWARDS');
    this.askAfter('ACTIVE_FULLFIRE_RESET');
    onAccepted(this, 'ACTIVE_FULLFIRE_DICELIST', ({ dicelist }) => {
      panel.isPicking = true;
      // Offers the player's dice in the order of their `diceid`, together with the line-up in use
      // now.
      panel.picker.offer(dicelist.map((die) => lend(die)).sort(by(({ diceid }) => diceid)), fullFireInfo.dicelist);
    });
    onAccepted(this, 'ACTIVE_FULLFIRE_CHOICEDICE', () => {
      panel.isPicking = false;
      this.ask();
    });
    // If the window is no longer shown when the reply comes, the reply is dropped.
    onAccepted(this, 'ACTIVE_FULLFIRE_RANK', (reply) => this.ranking.shown?.showRanking(reply));
    onAccepted(this, 'ACTIVE_FULLFIRE_DICEGROUP', (reply) => this.lineUps.shown?.setInfo(reply, this.viewed));
    this.onCountdown(
      () => fullFireInfo.countdown <= 0,
      () => panel.setTime(),
    );
    panel.btnHelp.on('tap', () => showHelpAlert(getHelpContent(t('火力全开说明内容')), t('火力全开说明')));
    panel.btnLineUp.on('tap', () => this.isPlayable() && send('ACTIVE_FULLFIRE_DICELIST'));
    panel.btnStart.on('tap', () => this.start());
    panel.btnReset.on('tap', () => this.isPlayable() && this.resetLosses());
    panel.btnRank.on('tap', () => {
      // Opened before the command is sent, so that the reply finds a window to fill.
      this.ranking.open();
      send('ACTIVE_FULLFIRE_RANK');
    });
    panel.on('.activeFullfire.dicegroup.detail', this.showLineUps, this);
    // The id of a reward is the number of wins that it needs, minus one.
    panel.ladder.on('.select', (index: number, { item }: Step) =>
      claimOrExplain(item?.state, item, () =>
        send('ACTIVE_FULLFIRE_REWARDS', { id: fullFireInfo.rewardInfoList[index].round - 1 }),
      ),
    );
    panel.on('.combo.skill.show', (skill: ComboSkillActiveVo) => {
      new ActiveComboSkillPanel().setCommonInfo([skill], fullFireInfo.lineUp).openAlert();
    });
  }

  protected override showInfo(): void {
    this.base.setInfo();
  }

  /**
   * Tells the player the reason as well, so callers simply stop on false. A phase that is none of
   * the three gives false without a message.
   */
  private isPlayable(): boolean {
    if (fullFireInfo.isopen === payingOut) addMsg(t('竞赛已结束'));
    else if (fullFireInfo.isopen === coming) addMsg(t('活动未开启'));
    return fullFireInfo.isopen === running;
  }

  private start(): void {
    if (!this.isPlayable()) return;
    // A match needs at least one die in the line-up.
    if (fullFireInfo.dicelist.length) this.match();
    else addMsg(t('请先选择阵容'));
  }

  /**
   * Nothing is sent before the player confirms, and the question is not asked if the diamonds fall
   * short. After the reply the info is fetched again, and its `failcount` decides whether the
   * start button returns.
   */
  private resetLosses(): void {
    const price = fullFireInfo.buymoney;
    if (!this.hasDiamonds(price)) return;
    const text = richText('花费X钻石，重置败场吗', price, ColorEnum.COLOR_GREEN_STROKE);
    const confirm = () => send('ACTIVE_FULLFIRE_RESET');
    showHtmlAlert(text, { flag: Alert.CONFIRM_CANCEL, center: true, single: false, confirm });
  }

  /**
   * Serves both the leader board and the ranking window. The name is kept in `viewed` because the
   * window needs it next to the reply; a missing `serveruid` is sent as 0.
   */
  private showLineUps({ playername, serveruid = 0 }: Pick<Leader, 'playername' | 'serveruid'>): void {
    this.viewed = playername;
    this.lineUps.open();
    send('ACTIVE_FULLFIRE_DICEGROUP', { lid: serveruid });
  }
}

/**
 * The panel has to exist first, since the worker attaches its listeners to it while it is
 * constructed.
 */
export default class ActiveFullfireModule extends ModeModule {
  override readonly graphWorkers = [new ActiveFullfireGraphWorker(new ActiveFullfirePanel())] as const;
}
