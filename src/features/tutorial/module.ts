import { Module } from '../../framework';
import { jsonp } from '../../framework/data';
import { sock } from '../../model';
import { TutorGraphWorker } from './tutorWorker';

/** The tutorial for new players. It starts with every session and keeps running. */
export default class TutorModule extends Module {
  private readonly guide = new TutorGraphWorker();
  override readonly dataWorkers = [sock, jsonp];
  override readonly graphWorkers = [this.guide];

  override start(): void {
    this.guide.startup();
  }

  override dispose(): void {
    this.guide.clearTutor();
  }
}
