import { factories, Module } from '../../../framework';
import { sock } from '../../../model';
import { letters } from './panels';
import { LetterGraphWorker } from './worker';

/** A letter to the player: first its envelope, then the page with its gifts. It may be one of the notices after the log-in. */
export default class LetterModule extends Module {
  override readonly dataWorkers = [sock];
  private readonly worker = new LetterGraphWorker();
  override readonly graphWorkers = [this.worker];

  /** `id` is the activity's. The module closes if there is no letter for it. */
  override start(id: number): void {
    const letter = letters[id as keyof typeof letters];
    if (letter) this.worker.startup(letter);
    else this.factory.disposeFactory();
  }

  override dispose(): void {
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }
}
