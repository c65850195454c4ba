import { checkNewDice, type Item, onAccepted, type StageClosePanel, showGiftReward } from '../../../../common';
import { ActivityGraphWorker } from '../../../../common/eventWindow';
import type { Node } from '../../../../engine';
import { isBareRefusal } from '../../../../model';
import type { CommandName, Reply } from '../../../../protocol';
import { type Price, payDiamonds, ticketsFor } from './pay';
import type { DrawRankingPanel } from './ranking';

/** The prices in the info of a draw for tickets. */
interface TicketInfo {
  luckyGuy: Price[];
  ticketarticle?: Item;
  /** Diamonds for each missing ticket. */
  ticketprice: number;
}

type RankingCommand = 'LUCKY_BUY_RANKING_INFO' | 'BLIND_BOX_RANK_INFO' | 'WISH_POOL_RANKING_INFO';

/** The controller of a draw. */
export class DrawGraphWorker<
  Panel extends StageClosePanel = StageClosePanel,
  Info extends CommandName = CommandName,
> extends ActivityGraphWorker<Panel, Info> {
  /** The reply that the window shows. */
  protected info: Reply<Info> | undefined;
  private readonly stateCommands: CommandName[] = [];

  /** A refusal without any data would put prices of 0 on the buttons, so it is not drawn. */
  protected override onInfo(show: (reply: Reply<Info>) => void): void {
    super.onInfo((reply) => {
      if (isBareRefusal(reply)) return;
      this.info = reply;
      show(reply);
    });
  }

  /** Like `onInfo`, for further replies that bring a state. */
  protected onState<C extends CommandName>(command: C, show: (reply: Reply<C>) => void): void {
    onAccepted(this, command, (reply) => isBareRefusal(reply) || show(reply), { refusal: 'drawn' });
    this.stateCommands.push(command);
  }

  protected override get neededForDraw(): CommandName[] {
    return [...super.neededForDraw, ...this.stateCommands];
  }

  /** Keeps taps away until the light has stopped on the drawn cell. */
  protected spin(ring: Node & { startTurn(index: number): void }, index: number, done: () => void): void {
    this.lock(true);
    ring.once('.complete', () => {
      this.lock(false);
      done();
      checkNewDice();
    });
    ring.startTurn(index);
  }

  /** Ends a show with the window that lists what was won. */
  protected showPrize(items: Item[]): void {
    const window = showGiftReward(items);
    if (window) window.once('.remove', () => this.endShow());
    else this.endShow();
  }

  /** Draws for tickets; missing ones are paid for in diamonds. `question` is the key of the text that asks for the diamonds. */
  protected payTickets(info: TicketInfo | undefined, kind: number, question: string, draw: () => void): void {
    const price = info?.luckyGuy[kind];
    if (!price || this.mustWait()) return;
    const missing = Math.max(0, ticketsFor(price) - (info.ticketarticle?.num ?? 0));
    payDiamonds(question, missing * info.ticketprice, this.goShop, draw);
  }

  /** Opens the ranking when its reply arrives. */
  protected onRanking(command: RankingCommand, make: () => DrawRankingPanel): void {
    const window = this.sideWindow(make);
    onAccepted(this, command, (reply) => window.open().showRanking(reply), { refusal: 'ignored' });
  }
}
