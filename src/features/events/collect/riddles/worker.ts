/*
 * Steers the riddle event from the start button to the end of the quiz. Starting, going on to the
 * next question and running out of time all request 'RIDDLEANSWER_INFO', and `showAnswerInfo`
 * decides from the reply whether to show a question or finish. Answers get a reply of their own,
 * which only marks the rows. The stored `lantern` and `riddle` data are shared with the panels,
 * and `finish` closes the quiz and asks for the event again.
 */
import { addMsg, claimOrExplain, onAccepted, type StageClosePanel } from '../../../../common';
import { ActivityGraphWorker } from '../../../../common/eventWindow';
import { onTick, refresh, send } from '../../../../model';
import { QuestionState, QuizRequest, QuizState, RiddlePhase } from '../../../../protocol';
import { t } from '../../../../tables';
import { askToStop, tellAllDone, tellTimeIsUp } from './answers';
import { lantern, type Question, riddle } from './model';
import type { LanternPanel } from './panel';

export class LanternGraphWorker extends ActivityGraphWorker<LanternPanel, 'LANTERNRIDDLE_INFO'> {
  /**
   * The open question whether to stop, kept so that it can be closed when time runs out.
   */
  private confirmation: StageClosePanel | undefined;

  constructor(panel: LanternPanel) {
    super('LanternGraphWorker', panel, 'LANTERNRIDDLE_INFO');
    const { answers } = panel;
    this.onInfo((event) => {
      if (lantern.event) panel.setInfo(lantern.event);
      // A quiz under way goes on as soon as the player is back.
      if (event.type2 === QuizState.running) send('RIDDLEANSWER_INFO');
    });
    this.onCountdown(
      () => lantern.event!.cdtime <= 0,
      () => panel.updateState(lantern.event!),
    );
    this.onClaim('RIDDLEANSWER_GET_REWARDS', { showsFirst: true });
    onAccepted(this, 'RIDDLEANSWER_INFO', (question) => this.showAnswerInfo(question));
    onAccepted(this, 'RIDDLEANSWER_ANSWER', ({ choiceinedx: choice, resultinedx: result }) => {
      const question = riddle.question!;
      // The count must go up before the panel is redrawn, because `setAnswerInfo` prints it from
      // this same question object.
      if (choice === result) question.answernum++;
      answers.setAnswerInfo(question, { choice, result });
    });
    onTick(this, 'RIDDLEANSWER_INFO', () => {
      const question = riddle.question!;
      // Ticks are of no use while the quiz window is closed.
      if (!answers.manager) return;
      // The end of the time is not declared here. The question is requested again, and the state
      // in the reply decides.
      if (question.cdtime <= 0) refresh('RIDDLEANSWER_INFO');
      else answers.updateCDTime(question);
    });
    panel.btn.on('tap', () => this.onLanternHandler());
    panel.ladder.on('.select', (id: number) => {
      const item = lantern.event?.rewards[id]?.articlelist;
      claimOrExplain(item?.state, item, () => send('RIDDLEANSWER_GET_REWARDS', { id }));
    });
    answers.on('.click', (type: number) => {
      // Once a verdict is in, further taps on the rows send nothing.
      if (!answers.isAnswered) send('RIDDLEANSWER_ANSWER', { id: riddle.question!.num, type });
    });
    answers.btnNext.on('tap', () => {
      if (answers.isAnswered) send('RIDDLEANSWER_INFO');
      else addMsg(t('请先作答该题'));
    });
    answers.btnEnd.on('tap', () => {
      this.confirmation = askToStop(riddle.question!, () => {
        send('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.end });
        this.finish();
      });
      // Clears the reference however the box was closed, so `showAnswerInfo` does not take a
      // closed box for an open one.
      this.confirmation?.on('.remove', () => {
        this.confirmation = undefined;
      });
    });
  }

  private onLanternHandler(): void {
    const { event } = lantern;
    if (!event || event.type === RiddlePhase.over) return;
    if (event.type === RiddlePhase.ahead) addMsg(t('等待开启'));
    else if (event.type2 === QuizState.done) addMsg(t('已作答'));
    else {
      // The quiz must be begun before its first question is requested. A quiz already running
      // skips this and just fetches the question.
      if (event.type2 === QuizState.ahead) send('RIDDLEANSWER_RIDDLE_STATUS', { type: QuizRequest.begin });
      send('RIDDLEANSWER_INFO');
    }
  }

  private showAnswerInfo(question: Question): void {
    if (question.type2 === QuestionState.complete) tellAllDone(question);
    else if (question.type2 === QuestionState.late) {
      // Has to be read before the box is closed, since its '.remove' handler empties the field.
      const isConfirming = !!this.confirmation;
      this.confirmation?.closePanel();
      tellTimeIsUp(question, !isConfirming);
    } else {
      this.base.setAnswerInfo(question);
      // An open question leaves here; the two final states go on to `finish`.
      return;
    }
    this.finish();
  }

  private finish(): void {
    this.ask();
    this.base.answers.closePanel();
  }
}
