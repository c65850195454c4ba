/*
 * Ties the comment window to its module: closing the window disposes the factory, and disposing
 * the module removes the window. The panel goes up before the worker requests the comments, so it
 * can be seen while they load.
 */
import { app, Module } from '../../../framework';
import { sock } from '../../../model';
import { CommentGraphWorker } from './commentWorker';
import { CommentPanel } from './panels';

/** Players' comments on a die. Each opening creates a new window. */
export default class CommentModule extends Module {
  private readonly panel = new CommentPanel();
  private readonly worker = new CommentGraphWorker(this.panel);
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker];

  override start(dieId = 0): void {
    this.panel.on('.remove', () => this.factory.disposeFactory());
    app.toppopUpManager.addPopUp(this.panel, { destroy: true });
    this.worker.startup(dieId);
  }

  override dispose(): void {
    this.panel.removeForParent();
    this.factory.clearFactory();
  }
}
