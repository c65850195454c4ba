/*
 * Draws the main riddle window, with its ranking, the player's own score, the reward ladder and
 * the start button, and owns the quiz window that opens over it. `setInfo` fills everything from
 * one event reply and ends in `updateState`, which can also be called alone when only the clock
 * has moved. `startView` decides what the button and the status line say. Questions go through
 * `setAnswerInfo`, which opens the quiz window if needed and passes them on.
 */
import { avatarIcon, CloseType, changeSecondToHourString, changeTimeToDateFormat, medal, richText } from '../../../../common';
import { PicturePanel, RewardLadder } from '../../../../common/eventWindow';
import { button, label, list, markup, Node, picture, type Row } from '../../../../engine';
import { app } from '../../../../framework';
import { userInfo } from '../../../../model';
import { QuizState, RiddlePhase } from '../../../../protocol';
import { ColorEnum, Locale, t } from '../../../../tables';
import { LanternAnswerPanel } from './answers';
import { type LanternInfo, type Question, wholeSeconds } from './model';

type Ranked = LanternInfo['ranklist'][number];

class LanternRankElement extends Node implements Row<Ranked> {
  constructor(parent: Node) {
    super(parent, { width: 604, height: 84 });
  }

  /**
   * A row can be shown again with another entry, so the old content is cleared first; otherwise
   * the labels would pile up.
   */
  show({ ranking, photo, playname, score, time, serveruid }: Ranked): void {
    this.clear();
    // The player's own entry is found by `serveruid` and set in green.
    const color = serveruid === userInfo.serveruid ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    const line = { look: 'value', color, height: 76, valign: 'middle', overflow: 'shrink' } as const;
    // Ranks from 4 on share one background: rank 7 uses rank_row_4.png.
    picture(this, { src: `library/rank_row_${Math.min(ranking, 4)}.png`, slice: '20,20,20,20', width: 604, height: 84 });
    medal(this, ranking, { x: 10, y: 8, size: 62 });
    picture(this, { src: avatarIcon(photo), x: 96, y: 11, width: 56, height: 56, fit: 'grow' });
    label(this, { ...line, text: playname, x: 166, width: 210 });
    label(this, { ...line, text: t('x题', [score]), x: 380, width: 100, align: 'right' });
    label(this, { ...line, text: t('x秒', [wholeSeconds(time)]), x: 490, width: 90, align: 'right' });
  }
}

/** What the start button and the line above it say. */
function startView({ type, type2, cdtime }: LanternInfo): { text: string; status: string; isOpen?: boolean } {
  // The order of the tests matters. The phase of the event outranks the player's own progress, so
  // an event that is over says so even to someone who has finished the quiz. Only the last case
  // sets `isOpen`; the others leave it undefined.
  const left = changeSecondToHourString(wholeSeconds(cdtime));
  const clock = (state: string, color: string) => Locale.getHtmlString('答题状态', [t(state), color, left]) ?? '';
  if (type === RiddlePhase.ahead) return { text: '等待开启', status: clock('谜题准备中', ColorEnum.COLOR_GREEN_TEXT) };
  if (type === RiddlePhase.over) return { text: '已结束', status: t('今日已结束') };
  if (type2 === QuizState.done) return { text: '已作答', status: t('谜题活动即将结束') };
  return { text: '开始答题', status: clock('谜题解答中', ColorEnum.COLOR_RED_TEXT), isOpen: true };
}

export class LanternPanel extends PicturePanel {
  /**
   * Made once and used for all questions. It is a pop-up of its own and not a child of this panel,
   * so it has to be removed and destroyed explicitly.
   */
  readonly answers = new LanternAnswerPanel();
  private readonly dateTxt = label(this.body, { look: 'amount', width: 680, y: 226, align: 'center' });
  private readonly podium;
  private readonly emptyTxt = label(this.body, {
    look: 'heading',
    text: t('暂无记录'),
    width: 680,
    y: 410,
    align: 'center',
    visible: false,
  });
  private readonly correctTxt = label(this.body, { look: 'value', x: 50, y: 586 });
  private readonly timeTxt = label(this.body, { look: 'value', right: 50, y: 586, width: 280, align: 'right' });
  readonly ladder = new RewardLadder(this.body, {
    x: 60,
    y: 630,
    width: 560,
    spacing: { side: 60, interval: 110, beyond: 30 },
    reward: { shakes: true },
  });
  private readonly stateTxt = markup(this.body, { look: 'value', width: 680, y: 806, align: 'center' });
  readonly btn = button(this.body, { look: 'yellow', text: t('开始答题'), width: 280, centerX: 0, y: 860 });

  constructor() {
    super({
      background: 'lantern_bg.png',
      closeType: CloseType.both,
      help: { title: '元宵灯谜说明', rules: ['元宵灯谜说明内容'] },
    });
    const rule = { look: 'amount', x: 20, y: 258, width: 640, align: 'center', overflow: 'shrink' } as const;
    markup(this.body, { ...rule, text: richText('答题提示', '') });
    const row = (parent: Node) => new LanternRankElement(parent);
    this.podium = list<Ranked>(this.body, { x: 38, y: 302, width: 604, height: 270, space: 6, row });
    // Without this the quiz window would stay on screen after the main one has gone.
    this.on('.remove', () => app.popUpManager.removePopUp(this.answers, false));
    // Destruction waits for this panel's own end, since the quiz window is reused until then.
    this.onDestroy(() => this.answers.destroy());
  }

  setInfo(event: LanternInfo): void {
    const { starttime, endtime, ranklist, rewards, answernum, answertime } = event;
    const day = (time: number) => changeTimeToDateFormat(time, 'YYYY/MM/dd');
    this.dateTxt.text = t('活动时间x', [`${day(starttime)}-${day(endtime)}`]);
    this.podium.items = ranklist;
    this.emptyTxt.visible = !ranklist.length;
    // An `answertime` of 0 stands for no result yet, so both lines show a dash instead of a zero.
    this.correctTxt.text = answertime ? t('共答对X题', [answernum]) : t('共答对X', ['-']);
    this.timeTxt.text = answertime ? t('总用时X秒', [wholeSeconds(answertime)]) : t('总用时X', ['-']);
    // In this reply `articlelist` is a single item and not a list, and it carries the reward's
    // state. A missing item or state counts as 0.
    const steps = rewards.map(({ num, articlelist: item }) => ({ needed: num, item, state: item?.state ?? 0 }));
    this.ladder.setInfo(steps, answernum);
    this.updateState(event);
  }

  updateState(event: LanternInfo): void {
    // `isOpen` is missing from the closed cases, so the default of false makes the button grey for
    // them.
    const { text, status, isOpen = false } = startView(event);
    this.btn.text = t(text);
    this.btn.grey = !isOpen;
    this.stateTxt.text = status;
  }

  setAnswerInfo(question: Question): void {
    // Later questions arrive while the window is already up; they refill it without adding it a
    // second time.
    if (!this.answers.manager) app.popUpManager.addPopUp(this.answers);
    this.answers.setInfo(question);
  }
}
