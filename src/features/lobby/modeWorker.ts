import {
  type AcceptedOptions,
  afterClaim,
  claimOrExplain,
  currencyEnough,
  gotoRecharge,
  type Item,
  MusicPlayer,
  onAccepted,
  onCountdown,
} from '../../common';
import { dispatchTo, factories, GraphWorker } from '../../framework';
import { onReply, send, sock } from '../../model';
import type { CommandName } from '../../protocol';
import type { ModePanel } from './modePanel';
import { type ActiveType, activeModes, endActionOf } from './modes';

const tellScene = dispatchTo('SceneFactory');

type ClaimCommand =
  | 'ACTIVE_ARENA_REWARD_GET'
  | 'ACTIVE_FULLFIRE_REWARDS'
  | 'ACTIVE_PERSON_GET'
  | 'BLOODY_REWARD'
  | 'LOOP_REWARD'
  | 'LOOP_VIP_REWARD'
  | 'WORLD_BOSS_REWARD_GET';

/** The controller of a mode: enters its battles, and brings its screen up to date after them. */
export abstract class ModeGraphWorker<Panel extends ModePanel = ModePanel> extends GraphWorker<Panel> {
  private isReconnecting = false;
  private isFirst = true;
  private readonly mode;

  /** With `anyLogInCounts` a refused log-in also ends the wait after a battle. */
  constructor(name: string, panel: Panel, type: ActiveType, { anyLogInCounts = false } = {}) {
    super(name, panel);
    this.mode = activeModes[type];
    onAccepted(this, this.mode.info, () => {
      this.showInfo(this.isFirst);
      this.isFirst = false;
    });
    this.on(endActionOf(type), () => this.fightEnd());
    onReply(this, 'USER_LOGIN', ({ status }) => {
      if (status !== 0 && !(this.isReconnecting && anyLogInCounts)) return;
      if (this.isReconnecting) this.reconnectOk();
      else this.ask();
      this.isReconnecting = false;
    });
    panel.btnBack.on('tap', () => this.leave());
  }

  /** The mode's info has arrived, perhaps for the first time in this visit. */
  protected abstract showInfo(isFirst: boolean): void;

  startup(): void {
    this.ask();
  }

  protected ask(): void {
    send(this.mode.info);
  }

  protected match(): void {
    factories.get('MatchFactory').startFactory(this.mode.fighttype);
  }

  /** What the back button does. */
  protected leave(): void {
    this.close();
  }

  protected close(): void {
    this.factory?.disposeFactory();
    tellScene('.back.to.active');
  }

  /** Commands that hand out items: the mode's info is asked for again, and the items are shown. */
  protected onClaim(...commands: ClaimCommand[]): void {
    const done = afterClaim(() => this.ask());
    for (const command of commands) onAccepted(this, command, done);
  }

  /** Asks for the mode's info after a purchase or an advert. Until it arrives, the old price cannot be tapped. */
  protected askAfter(command: CommandName, options?: AcceptedOptions): void {
    onAccepted(this, command, () => send(this.mode.info, undefined, true), options);
  }

  /** Draws the mode's times every second, and asks for its info once `isOver` says that one has run out. */
  protected onCountdown(isOver: () => boolean, draw: () => void): void {
    onCountdown(this, this.mode.info, isOver, draw);
  }

  /** Whether the player can pay. If not, the shop is offered, and going there closes the mode. */
  protected hasDiamonds(price: number): boolean {
    return currencyEnough('diamond', price, () => {
      gotoRecharge();
      this.close();
    });
  }

  /** A tap on one of the mode's rewards. */
  protected pickReward(command: ClaimCommand, id: number, item: Item | undefined): void {
    MusicPlayer.playSound('click');
    claimOrExplain(item?.state, item, () => send(command, { id }));
  }

  /** Reconnects, since the log-in brings everything that the battle has changed. */
  protected fightEnd(): void {
    sock.reconnect();
    this.isReconnecting = true;
  }

  /** The log-in after a battle has been answered. */
  protected reconnectOk(): void {
    this.ask();
  }
}
