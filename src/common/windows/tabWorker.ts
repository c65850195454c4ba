import type { Node } from '../../engine';
import { GraphWorker, type Signal } from '../../framework';
import { onReconnection, onReply } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { type AcceptedOptions, onAccepted } from '../onAccepted';

/** The controller of one of several tabs. It deals with the server only while the player sees its tab. */
export abstract class TabGraphWorker<Tab extends Node = Node> extends GraphWorker<Tab> {
  protected isShown = false;

  /** For tabs on a page of the hall, `leaveAction` is the action sent when the player leaves that page. */
  constructor(name: string, tab: Tab, leaveAction?: Signal) {
    super(name, tab);
    tab.on('.select', () => {
      this.isShown = true;
      this.onSelect();
      this.ask();
    });
    tab.on('.unselect', this.leave, this);
    if (leaveAction) this.on(leaveAction, () => this.leave());
    onReconnection(this, () => this.isShown && this.ask());
  }

  /** Asks the server for what the tab shows: when the player selects it, and again after a lost connection. */
  protected abstract ask(): void;
  /** For what changes only when the player comes or goes, such as where the tab is scrolled to. */
  protected onSelect(): void {}
  protected onLeave(): void {}

  private leave(): void {
    if (!this.isShown) return;
    this.isShown = false;
    this.onLeave();
  }

  /** Like `onReply`, but replies that arrive while another tab is shown are skipped. */
  protected onReplyWhileShown<C extends CommandName>(command: C, handler: (reply: Reply<C>) => void): void {
    onReply(this, command, (reply) => this.isShown && handler(reply));
  }

  /** Like `onAccepted`, but replies that arrive while another tab is shown are skipped. */
  protected onAcceptedWhileShown<C extends CommandName>(
    command: C,
    handler: (reply: Reply<C>) => void,
    options?: AcceptedOptions,
  ): void {
    onAccepted(this, command, handler, { ...options, when: () => this.isShown });
  }
}
