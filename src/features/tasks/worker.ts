import { afterClaim, getArticle, gotoFunction, type Item, TabGraphWorker } from '../../common';
import type { Node } from '../../engine';
import { GraphWorker } from '../../framework';
import { onNewDay, onReply, redDots, send } from '../../model';
import { type CommandName, Currency, type Reply, RewardState } from '../../protocol';
import { DataBase } from '../../tables';
import type { TaskPanel } from './panel';

/** The action that tells the tabs that the window closes. */
const closeAction = '.tasks.close';

export class TaskGraphWorker extends GraphWorker<TaskPanel> {
  constructor(panel: TaskPanel) {
    super('TaskGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTips());
  }

  startup(index: number): void {
    this.base.norTab.open(index);
    this.showTips();
  }

  override onRemove(): void {
    this.dispatchAction(closeAction);
  }

  private showTips(): void {
    this.base.setTip([redDots.has('Daily_Task_Tip'), redDots.has('TAKE_WEEK_TIP'), redDots.has('Achieve_Task_Tip')]);
  }
}

type Claim = 'DAILY_GET' | 'DALIY_BOX' | 'ACHIEVE_GET' | 'WEEKEND_TASK_GET' | 'WEEKEND_TASK_PRO_GET';
export const evenIfRefused = { refusal: 'drawn' } as const;

/** Only gold and diamonds are shown, and not even these where a chest's reveal shows them. */
export function flyCurrencies(items: Item[], { oldid }: Reply<Claim>): void {
  if (DataBase.getElementById('article', oldid)?.isdicechest) return;
  getArticle(items.filter(({ id }) => id === Currency.gold || id === Currency.diamond));
}

/** The controller of one tab: asks for its list when the tab is chosen, and after every claim. */
export abstract class TasksGraphWorker<Tab extends Node> extends TabGraphWorker<Tab> {
  constructor(
    name: string,
    tab: Tab,
    private readonly command: CommandName,
  ) {
    super(name, tab, closeAction);
    onNewDay(this, () => this.isShown && this.ask());
  }

  protected override ask(): void {
    send(this.command);
  }

  protected onClaim(commands: Claim[], show?: (items: Item[], reply: Reply<Claim>) => void, { showsFirst = false } = {}): void {
    const done = afterClaim(() => this.ask(), show, showsFirst);
    for (const command of commands) this.onAcceptedWhileShown(command, done, { onRefused: () => this.ask() });
  }

  /** The button of a task leads to where it is done, or claims it. */
  protected press({ status, gotos, shop }: { status: number; gotos: number; shop: number }, claim: () => void): void {
    if (status === RewardState.ready) claim();
    else if (status === RewardState.waiting && gotoFunction(gotos, shop)) this.factory?.disposeFactory();
  }
}
