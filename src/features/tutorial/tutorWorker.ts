import { hostPage, StatisManager } from '../../common';
import { app, factories, GraphWorker } from '../../framework';
import { send, userInfo } from '../../model';
import { AppConfig, branchOf, DataBase, firstStepOf, lastStepOf, NO_TUTOR_STEP, TutorBranch } from '../../tables';
import { hasStarterLineUp } from './lineUp';
import { TutorBase } from './tutorBase';

/** Steps before this one need the line-up that the first battle is played with. */
const lineUpStepsEnd = 26;

const rowOf = (id: number) => DataBase.getElementById('tutor', id);

/** Decides which step of the tutorial is on screen, and lets the server know how far the player has come. */
export class TutorGraphWorker extends GraphWorker {
  constructor() {
    super('TutorGraphWorker', undefined);
    this.on('.tutor.next', (id) => id !== undefined && this.nextTutor(id));
    this.on('.tutor.start', (id: number) => this.startTutor(id));
    this.on('.tutor.fun.start', (branch: number) => this.startNewTutor(branch));
    this.on('.tutor.clear', () => this.clearTutor());
    this.on('.socket.close', () => this.clearTutor());
  }

  /** Goes on where the player stopped last time, in the first branch that is not finished. */
  startup(): void {
    for (const id of userInfo.tutorDic.values()) {
      const step = rowOf(rowOf(id)?.backid ?? -1);
      if (!step) continue;
      if (step.id >= lineUpStepsEnd || this.checkTutor()) this.startTutor(step.id);
      return;
    }
  }

  /** A player who has already changed the line-up needs no first lesson. */
  private checkTutor(): boolean {
    const isNew = hasStarterLineUp();
    if (isNew) StatisManager.reportMilestone('guideStart');
    else this.nextTutor(lastStepOf(TutorBranch.firstPlay));
    return isNew;
  }

  private nextTutor(id: number): void {
    userInfo.updateTutor(id);
    send('TUTOR_UPDATE', { str: userInfo.noviceguidance });
    this.startTutor(id);
  }

  /** A branch is shown once. */
  private startNewTutor(branch: number): void {
    if (!userInfo.tutorDic.has(branch)) this.nextTutor(firstStepOf(branch));
  }

  private startTutor(id: number): void {
    this.clearTutor();
    const step = rowOf(id);
    AppConfig.TUTOR_STEP = step ? id : NO_TUTOR_STEP;
    if (step) app.tutorLayer.add(new TutorBase(step)).setInfo();
    else this.tutorEnd(branchOf(id));
  }

  private tutorEnd(branch: number): void {
    if (branch !== TutorBranch.firstPlay) return;
    factories.dispatchAllFactory('.tutor.new.end');
    StatisManager.reportMilestone('guideEnd');
    if (AppConfig.device.miniGame) hostPage.createButton?.();
    send('NEW_TIP');
  }

  /** The step stays the current one; only its view is gone. */
  clearTutor(): void {
    app.tutorLayer.clear();
  }
}
