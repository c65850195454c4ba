import { type Asset, assets, type Node, timers } from '../../engine';
import { app, factories, GraphWorker, type LockKey, lockStage } from '../../framework';
import { isAwaited, mustWaitFor, onNewDay, onReconnection, onReply, redDots, send } from '../../model';
import type { CommandName, RedDot, Reply, RequestFields } from '../../protocol';
import {
  type AcceptedOptions,
  afterClaim,
  chestReveals,
  getArticle,
  gotoFunction,
  gotoRecharge,
  type Item,
  OneWindow,
  onAccepted,
  onCountdown,
  type Refusal,
  type StageClosePanel,
  setComponentRed,
} from '..';

/** What a module lets its controller do with the window. */
export interface ActivityWindow {
  open: () => void;
  /** As if the player had closed it. */
  close: () => void;
  /** 'atTap': at once, and empty until the answer comes. 'withReply': with the first answer, or not at all. */
  opens: 'atTap' | 'withReply';
}

export interface ActivityWorkerOptions {
  /** What a refused answer to the info command does; 'drawn' unless stated. */
  refusal?: Refusal;
  /** The key that locks the stage while a draw is shown; 'lottery' unless stated. */
  lockKey?: LockKey;
}

export interface ClaimOptions<C extends CommandName> extends AcceptedOptions {
  /** Asks for what the claim has changed; the info command unless stated. */
  ask?: () => void;
  /** What was received is shown before the question is sent, instead of after. */
  showsFirst?: boolean;
  /** Shows what was received; `showReward` unless stated. */
  show?: (items: Item[], reply: Reply<C>) => void;
}

/** Controls the window of an activity: shows what the server says about it, and asks again whenever that may have changed. */
export class ActivityGraphWorker<
  Panel extends StageClosePanel = StageClosePanel,
  Info extends CommandName = CommandName,
> extends GraphWorker<Panel> {
  /** While the module runs. */
  protected window: ActivityWindow | undefined;
  private isOpen = false;
  private pictures: Asset[] = [];
  private readonly sideWindows: { shown?: StageClosePanel }[] = [];
  private readonly drawCommands: CommandName[] = [];

  /** `command` asks for all that the window shows. */
  constructor(
    name: string,
    panel: Panel,
    protected readonly command: Info,
    private readonly options: ActivityWorkerOptions = {},
  ) {
    super(name, panel);
    onReconnection(this, () => this.isOpen && this.catchUp());
    if (command !== 'ACTIVITY_MAIN') onNewDay(this, () => this.isOpen && this.catchUp());
  }

  /** Called by the module at every start. */
  begin(window: ActivityWindow, ..._args: unknown[]): void {
    this.window = window;
    this.isOpen = false;
    if (window.opens === 'atTap') this.openOnce();
    this.ask();
  }

  /** Shows the spinner only while there is no window yet. */
  ask(): void {
    send(this.command, undefined, !this.isOpen);
  }

  /** Updates an open window that may have missed something; only once if a new connection brings the list of activities too. */
  protected catchUp(): void {
    if (!isAwaited(this.command)) this.ask();
  }

  override onRemove(): void {
    this.window = undefined;
    this.endShow();
    assets.release(this.pictures.splice(0));
    for (const { shown } of this.sideWindows) if (shown) app.popUpManager.removePopUp(shown, false);
  }

  /** Keeps taps away while a draw is shown. */
  protected lock(isLocked: boolean): void {
    lockStage(isLocked, this.options.lockKey ?? 'lottery');
  }

  /**
   * Asks for a draw, unless another one is still to be answered. A chest that it wins may be pushed before the answer, and waits
   * for `endShow`.
   */
  protected sendDraw<C extends CommandName>(command: C, fields?: RequestFields<C>): void {
    if (this.drawCommands.some(isAwaited)) return;
    timers.clear(this, this.revealChests);
    // After an advert the window may be closed already, and nothing would release the chests.
    if (this.window) chestReveals.hold(this);
    send(command, fields, true);
  }

  /** Handles the answers to `sendDraw`. `show` must lead to `endShow`, which a refusal calls by itself. */
  protected onDraw<C extends CommandName>(command: C, show: (reply: Reply<C>) => void, options: AcceptedOptions = {}): void {
    const onRefused = () => {
      this.endShow();
      options.onRefused?.();
    };
    onAccepted(this, command, show, { ...options, onRefused });
    this.drawCommands.push(command);
  }

  /** What must be answered before the next draw: until then, that may cost more than the window says. */
  protected get neededForDraw(): CommandName[] {
    return [this.command, ...this.drawCommands];
  }

  /** Whether a tap on a draw comes too early. */
  protected mustWait(): boolean {
    return mustWaitFor(this.neededForDraw);
  }

  /** The player has seen what was drawn: taps count again at once, and won chests are revealed after `pause` milliseconds. */
  protected endShow(pause = 0): void {
    this.lock(false);
    if (pause) timers.once(pause, this, this.revealChests);
    else this.revealChests();
  }

  private revealChests(): void {
    timers.clear(this, this.revealChests);
    chestReveals.release(this);
  }

  protected readonly goShop = (): void => {
    gotoRecharge();
    this.factory?.disposeFactory();
  };

  /** A window that is made when it is wanted, and closes with the activity. */
  protected sideWindow<Side extends StageClosePanel>(make: () => Side): OneWindow<Side> {
    const window = new OneWindow(make, app.popUpManager);
    this.sideWindows.push(window);
    return window;
  }

  /** Keeps red dots on buttons up to date. The returned function updates them at once. */
  protected trackRedDots(...dots: (readonly [Node, RedDot])[]): () => void {
    const show = () => {
      for (const [node, dot] of dots) setComponentRed(node, redDots.has(dot), 0.9);
    };
    onReply(this, 'NEW_TIP', show);
    return show;
  }

  /** The answers to the info command. */
  protected onInfo(show: (reply: Reply<Info>) => void): void {
    const handler = (reply: Reply<Info>) => {
      show(reply);
      this.openOnce();
    };
    const { refusal = 'drawn' } = this.options;
    onAccepted(this, this.command, handler, { refusal, onRefused: () => this.onInfoRefused() });
  }

  /** A window that was to open with this answer stays closed. */
  protected onInfoRefused(): void {
    if (!this.isOpen) this.window?.close();
  }

  /** Replies that hand out rewards. */
  protected onClaim<C extends CommandName>(commands: C | readonly C[], options: ClaimOptions<C> = {}): void {
    const { ask = () => this.ask(), show = (items) => this.showReward(items), showsFirst } = options;
    const handler = afterClaim<Reply<C>>(ask, show, showsFirst);
    for (const command of typeof commands === 'string' ? [commands] : commands)
      onAccepted(this, command, handler, { onRefused: ask, ...options });
  }

  protected showReward(items: Item[]): void {
    getArticle(items);
  }

  /** Calls `update` once a second while the activity's model counts down, and asks again when the time is over. */
  protected onCountdown(isOver: () => boolean, update: () => void): void {
    onCountdown(this, this.command, isOver, update);
  }

  /** Asks again when a purchase with real money arrives. Until the answer, the spinner keeps taps from the old price. */
  protected askAfterPurchase(): void {
    onReply(this, 'RECHARGE_PUSH', () => send(this.command, undefined, true));
  }

  /** Leads to where a task is done. */
  protected goTo(code: number, value: number): void {
    if (gotoFunction(code, value)) this.base.closePanel();
  }

  protected openWindow(): void {
    this.window?.open();
  }

  /** For `openWindow`, where the answer names pictures: they load behind the spinner, and are held until the module closes. */
  protected openAfterLoading(urls: string[]): void {
    const pictures = urls.map((url) => ({ url, kind: 'picture' as const }));
    const open = () => {
      if (!this.factory?.isStart) return assets.release(pictures);
      this.pictures.push(...pictures);
      this.window?.open();
    };
    factories.get('FacLoadingFactory').startFactory(() => assets.load(pictures), open);
  }

  private openOnce(): void {
    if (this.isOpen) return;
    this.isOpen = true;
    this.openWindow();
  }
}
