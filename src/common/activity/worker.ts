import type { Node } from '../../engine';
import { app, GraphWorker, lockStage } from '../../framework';
import { onReply, onTick, redDots, refresh, send } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import type { RedDot } from '../../tables';
import {
  getArticle,
  gotoFunction,
  gotoRecharge,
  hear,
  type Item,
  type StageClosePanel,
  setComponentRed,
  showArticleTip,
} from '..';

/** The names that replies have for what they hand out. */
const rewardFields = ['articlelist', 'rewardlist', 'rewardinfo', 'rewards', 'reward'] as const;

export const itemsOf = (reply: object): Item[] => {
  const given = reply as Partial<Record<(typeof rewardFields)[number], Item[]>>;
  return rewardFields.map((name) => given[name]).find((items) => items?.length) ?? [];
};

/** What a module lets its controller do with the window. */
export interface ActivityWindow {
  open: () => void;
  /** As if the player had closed it. */
  close: () => void;
  /** The window opens with the first answer, or not at all. */
  waits: boolean;
}

interface Beside<Panel> {
  /** Shows it, unless it is shown already. */
  open: () => Panel;
  shown?: Panel;
}

/** Leads the window of an activity: shows what the server says of it, and asks anew whenever that may have changed. */
export class ActivityGraphWorker<
  Panel extends StageClosePanel = StageClosePanel,
  Info extends CommandName = CommandName,
> extends GraphWorker<Panel> {
  protected window: ActivityWindow | undefined;
  private isOpen = false;
  private readonly side = new Set<StageClosePanel>();

  /** `command` asks for all that the window shows. */
  constructor(
    name: string,
    panel: Panel,
    protected readonly command: Info,
  ) {
    super(name, panel);
  }

  /** Called by the module at every start. */
  begin(window: ActivityWindow, ..._args: unknown[]): void {
    this.window = window;
    this.isOpen = false;
    if (!window.waits) this.show();
    this.ask();
  }

  /** The player is shown that an answer is awaited only while there is no window yet. */
  ask(): void {
    send(this.command, undefined, !this.isOpen);
  }

  override onRemove(): void {
    this.lock(false);
    for (const panel of [...this.side]) app.popUpManager.removePopUp(panel, false);
  }

  /** Keeps taps away while something turns. */
  protected lock(isLocked: boolean): void {
    lockStage(isLocked, 'lottery');
  }

  protected readonly goShop = (): void => {
    gotoRecharge();
    this.factory?.disposeFactory();
  };

  /** A window that is made when it is wanted, and closes with the activity. */
  protected beside<Panel extends StageClosePanel>(make: () => Panel): Beside<Panel> {
    const window: Beside<Panel> = {
      open: () => {
        if (window.shown) return window.shown;
        const panel = make();
        window.shown = panel;
        this.side.add(panel);
        panel.once('.remove', () => {
          this.side.delete(panel);
          window.shown = undefined;
        });
        app.popUpManager.addPopUp(panel, { destroy: true });
        return panel;
      },
    };
    return window;
  }

  /** Keeps red dots on buttons up to date; what it returns shows them at once. */
  protected dots(...dots: (readonly [Node, RedDot])[]): () => void {
    const show = () => {
      for (const [node, dot] of dots) setComponentRed(node, redDots.has(dot), 0.9);
    };
    onReply(this, 'NEW_TIP', show);
    return show;
  }

  protected shows(draw: (reply: Reply<Info>) => void): void {
    const done = (reply: Reply<Info>) => {
      draw(reply);
      this.show();
    };
    hear(this, this.command, done, () => this.isOpen || this.window?.close());
  }

  /** Replies that hand out rewards. */
  protected claims(...commands: CommandName[]): void {
    for (const command of commands) {
      hear(this, command, (reply) => {
        this.ask();
        this.reward(itemsOf(reply));
      });
    }
  }

  protected reward(items: Item[]): void {
    getArticle(items);
  }

  /** A tap on a step of a ladder claims it when it is ready, and else explains its reward. */
  protected climb(state: number | undefined, item: Item | undefined, claim: () => void): void {
    if (state === RewardState.ready) claim();
    else if (item) showArticleTip(item);
  }

  /** Once a second while the activity's model counts down. */
  protected counts(isOver: () => boolean, draw: () => void): void {
    onTick(this, this.command, () => (isOver() ? refresh(this.command) : draw()));
  }

  /** What is paid for with real money arrives some time later. */
  protected sells(): void {
    onReply(this, 'RECHARGE_PUSH', () => this.ask());
  }

  /** Leads to where a task is done. */
  protected goTo(code: number, value: number): void {
    if (gotoFunction(code, value)) this.base.closePanel();
  }

  private show(): void {
    if (this.isOpen) return;
    this.isOpen = true;
    this.window?.open();
  }
}
