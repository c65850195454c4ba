import { whenQuiet } from '../../common';
import { factories, GraphWorker, type ModuleName } from '../../framework';
import { userInfo } from '../../model';
import { AnniversaryPanel, notices } from './notices';

export class LoginNotifyGraphWorker extends GraphWorker {
  private currentIndex = 0;
  /** Kept here, because every reconnection resets the account's `activitytip`. */
  private hasShownAnniversary = false;
  /** A notice that the chain opened has not closed yet. These windows also report their closing when the player opened them. */
  private isShowing = false;

  constructor() {
    super('LoginNotifyGraphWorker', undefined);
    this.on('.next.step.event', () => this.closed());
  }

  private closed(): void {
    if (this.isShowing) {
      this.isShowing = false;
      this.currentIndex++;
      this.showPanel();
    } else if (this.currentIndex === notices.length) this.announceEnd();
  }

  showPanel(): void {
    whenQuiet(this, this.showNext);
  }

  private showNext(): void {
    if (userInfo.activitytip === 0 && !this.hasShownAnniversary) {
      this.hasShownAnniversary = true;
      new AnniversaryPanel(() => this.showPanel()).openAlert();
      return;
    }
    while (notices[this.currentIndex]?.isDue() === false) this.currentIndex++;
    notices[this.currentIndex]?.show(
      (name, ...args) => this.open(name, args),
      () => this.shown(),
    );
    this.announceEnd();
  }

  private open(name: ModuleName, args: unknown[]): void {
    const module = factories.get(name);
    const start = () => {
      this.shown();
      module.startFactory(...args);
    };
    if (module.isReady) start();
    // The player may have opened something else while the module was fetched.
    else module.prepare().then(() => whenQuiet(module, start));
  }

  private shown(): void {
    this.isShowing = true;
  }

  private announceEnd(): void {
    factories.get('SceneFactory').dispatchAction('.login.notify.end');
  }
}
