/*
 * Puts the codex page on the UI layer and asks for the codex. The page is created with the module,
 * shared with its graph worker, and destroyed when the module is disposed.
 */
import { app, Module } from '../../../framework';
import { send, sock } from '../../../model';
import { TreasureBookPanel } from './bookPanel';
import { TreasureBookGraphWorker } from './bookWorker';

export default class TreasureBookModule extends Module {
  private readonly page = new TreasureBookPanel();
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [new TreasureBookGraphWorker(this.page)];

  override start(): void {
    app.uiLayer.add(this.page);
    send('TREASUREBOOK_INFO');
  }

  override dispose(): void {
    this.page.destroy();
    this.factory.clearFactory();
  }
}
