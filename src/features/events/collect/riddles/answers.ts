/*
 * Holds the quiz window and the message boxes that end a quiz. The panel keeps one verdict:
 * `setInfo` resets it for a new question, and `setAnswerInfo` replaces it once the answer is known
 * and rebuilds the answer rows with their marks. A tap on a row only emits its index; judging it
 * is left to the server's reply, which comes back through `setAnswerInfo`. The functions at the
 * end build translated HTML texts from the same question data.
 */
import {
  Alert,
  type AlertOptions,
  CloseType,
  changeSecondToMinuteString,
  MusicPlayer,
  richText,
  StageClosePanel,
  showHtmlAlert,
} from '../../../../common';
import { showConfetti } from '../../../../common/eventWindow';
import { button, column, label, markup, Node, picture, scroll } from '../../../../engine';
import { AppConfig, t } from '../../../../tables';
import { type Question, wholeSeconds } from './model';

/** Indexes of the player's answer and of the right one; below 0 while the question is open. */
interface Verdict {
  choice: number;
  result: number;
}
/**
 * No row has index -1, so with this verdict none is marked.
 */
const unanswered: Verdict = { choice: -1, result: -1 };

/** Once the player has answered, the right answer is marked, and so is a wrong choice. */
class LanternAnswerElement extends Node {
  constructor(parent: Node, text: string, index: number, { choice, result }: Verdict) {
    super(parent, { width: 560, height: 92, touchable: true });
    // The right answer is tested first, so a correct choice is marked right and not wrong. With
    // choice 2 and result 0, row 0 is right, row 2 is wrong and the others stay plain.
    const mark = index === result ? 'right' : index === choice ? 'wrong' : '';
    // An empty mark gives quest_bg.png, while 'right' gives quest_right_bg.png.
    picture(this, { src: `lantern/quest_${mark && `${mark}_`}bg.png` });
    const place = { x: 84, width: 392, height: 84, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(this, { ...place, look: 'heading', text });
    if (mark) picture(this, { src: `lantern/${mark}_img.png`, right: 18, y: 11 });
  }
}

/** Asks one question after the other. Emits '.click' with the index of an answer. */
export class LanternAnswerPanel extends StageClosePanel {
  private verdict = unanswered;
  private readonly clockTxt = markup(this.body, { look: 'value', x: 50, y: 240 });
  private readonly correctTxt = markup(this.body, { look: 'value', right: 50, y: 240, width: 280, align: 'right' });
  private readonly numberTxt = label(this.body, { look: 'emphasis', width: 680, y: 282, align: 'center' });
  /**
   * Assigned in the constructor because its parent, the paper slip, is created there.
   */
  private readonly questionTxt;
  private readonly answers = column(scroll(this.body, { x: 60, y: 540, width: 560, height: 320 }).content, { space: 12 });
  readonly btnEnd = button(this.body, { look: 'red', text: t('结束答题'), x: 70, bottom: 40, width: 240 });
  readonly btnNext = button(this.body, { look: 'blue', text: t('下一题'), right: 70, bottom: 40, width: 240 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}lanternanswer_bg.png` });
    const middle = { align: 'center', valign: 'middle', wrap: true, overflow: 'shrink' } as const;
    const slip = picture(this.body, { src: 'lantern/question.png', x: 40, y: 318 });
    this.questionTxt = label(slip, { ...middle, look: 'paperTitle', size: 31, x: 24, width: 552, height: 164 });
    label(this.body, { look: 'caption', text: t('选出正确答案'), width: 680, y: 502, align: 'center' });
  }

  /**
   * Turns true only when a verdict is set, not at the tap itself.
   */
  get isAnswered(): boolean {
    return this.verdict.choice >= 0;
  }

  setInfo(question: Question): void {
    this.questionTxt.text = question.title;
    this.numberTxt.text = t('第X题', [question.num, question.allnum]);
    this.updateCDTime(question);
    this.setAnswerInfo(question, unanswered);
  }

  /**
   * The rows are made anew because their marks are fixed at construction. The new rows still emit
   * '.click' after the verdict, so the listener has to check `isAnswered`.
   */
  setAnswerInfo({ answerlist, answernum }: Question, verdict: Verdict): void {
    this.verdict = verdict;
    this.correctTxt.text = richText('已答对题数', answernum);
    this.answers.clear();
    answerlist.forEach((text, index) => {
      const answer = new LanternAnswerElement(this.answers, text, index, verdict);
      answer.on('tap', () => this.emit('.click', index));
      // Going past this line only for the chosen row keeps the confetti or the sound to one per
      // verdict. While the choice is -1 nothing passes.
      if (index !== verdict.choice) return;
      if (index === verdict.result) showConfetti(answer);
      else MusicPlayer.playSound('buy_fail');
    });
  }

  updateCDTime({ cdtime }: Question): void {
    this.clockTxt.text = richText('总计时', changeSecondToMinuteString(wholeSeconds(cdtime)));
  }
}

/**
 * The head is a text key and is translated here, whereas the lines must arrive translated. They
 * are joined as HTML, so markup in them takes effect.
 */
const message = (head: string, ...lines: string[]) => `<font size='28'>${t(head)}</font><br/><br/>${lines.join('<br/>')}`;
const score = ({ answernum, answertime }: Question) =>
  `${t('共答对X题', [answernum])}${'\u00a0'.repeat(8)}${t('总用时X秒', [wholeSeconds(answertime)])}`;
const style: AlertOptions = { closeType: CloseType.button, center: true };

/**
 * The question on screen is not counted as remaining: at number 3 of 10 the text says 7. `cancel`
 * is handed to the alert as its callback.
 */
export const askToStop = (question: Question, cancel: () => void): Alert | undefined => {
  const { answernum, allnum, num } = question;
  const text = message('结束答题1', t('当前已答对X', [answernum]), t('剩余题目X', [allnum - num]));
  return showHtmlAlert(text, {
    ...style,
    single: false,
    flag: Alert.CONFIRM_FORBID,
    names: [t('点错了'), t('退出')],
    cancel,
  });
};

export const tellAllDone = (question: Question): void =>
  void showHtmlAlert(message('恭喜答完所有题目', score(question)), { ...style, single: false });

export const tellTimeIsUp = (question: Question, single: boolean): void =>
  void showHtmlAlert(message('作答时间已到', score(question)), {
    ...style,
    single,
    flag: Alert.SINGLE_FORBID,
    names: [t('结束答题')],
    title: t('时间到'),
  });
