/*
 * Runs the ban and pick stages between the server and the panel. startup opens the connection, the
 * connect event asks for the state, and each state reply reaches showState, which redraws the
 * panel or hands over to the battle. Taps change toBan or picks locally; confirm asks the player
 * first and then sends the choice. A successful answer asks for the state again, so the panel
 * follows the server's view.
 */
import { Alert, addMsg, chestReveals, showAlert } from '../../../../common';
import { timers } from '../../../../engine';
import { app, factories, GraphWorker } from '../../../../framework';
import { fsock, onReply, replyType, runState, send, tickType } from '../../../../model';
import { BanStage, lineUpSize, type Reply } from '../../../../protocol';
import { DataBase, t } from '../../../../tables';
import { awaitEntry, closeMatch, entryRequest, showDisconnected, showKick } from '../../connection';
import { fightAlerts } from '../../fightAlerts';
import { type BanDiceVo, banDiceInfo as info } from './banDiceInfo';
import type { BanDicePanel } from './banDicePanel';

/** Bans and picks dice for the player. Choices are kept by kind, since each reply replaces the dice objects. */
export class BanDiceGraphWorker extends GraphWorker<BanDicePanel> {
  /** The kind about to be banned, or 0. */
  private toBan = 0;
  /** The line-up so far; 0 is an empty place. */
  private picks: number[] = [];
  /**
   * Set once the battle has been started. onRemove then leaves the connection open and does not
   * announce an end.
   */
  private isHandedOver = false;
  /** What the player was last asked, and in which stage. */
  private question: { stage: number; alert: Alert | undefined } | undefined;

  constructor(base: BanDicePanel) {
    super('BanDiceGraphWorker', base);
    this.on('.f.socket.connect', () => this.askState(false));
    this.on('.f.socket.close', () => this.lost());
    onReply(this, 'CROSS_BAN_FIGHT_INFO', () => this.showState());
    onReply(this, 'CROSS_BAN_DICE', (reply) => this.answered(reply));
    onReply(this, 'CROSS_BAN_SELECT_GROUP', (reply) => {
      // An accepted line-up no longer needs the local picks, as the panel shows the locked dice
      // from the next state.
      if (reply.status === 0) this.clearPicks();
      this.answered(reply);
    });
    this.on(replyType('MESSAGE_PUSH', fsock), (push: Reply<'MESSAGE_PUSH'>) => this.kicked(push));
    this.on(tickType('CROSS_BAN_FIGHT_INFO'), () => {
      // When the time of a stage has run out, the state is requested again instead of drawing the
      // countdown.
      if (info.state < BanStage.battle && info.remainingtime <= 0) this.askState(true);
      else this.base.setTime(info);
    });
    base.on('.click', this.choose, this);
    base.on('.remove', this.takeOut, this);
    base.btnConfirm.on('tap', this.confirm, this);
  }

  startup(): void {
    this.toBan = 0;
    this.isHandedOver = false;
    this.clearPicks();
    chestReveals.hold(this);
    awaitEntry(this);
    fsock.connect(runState.fight_socket_url);
    // The battle takes over as soon as the dice are chosen.
    factories.get('BanFightFactory').prepare();
  }

  override onRemove(): void {
    timers.clear(this);
    this.closeQuestion();
    if (!factories.get('BanFightFactory').isStart) app.setHallHidden(false);
    chestReveals.release(this);
    if (this.isHandedOver) return;
    fightAlerts.close();
    // Left open, the connection would be used for the next battle, whichever server that is on.
    fsock.close();
    // A battle announces its own end, but this one never starts.
    factories.dispatchAllFactory('.ban.fight.end');
  }

  /**
   * Zeros mark the empty places that change fills and confirmLineUp looks for.
   */
  private clearPicks(): void {
    this.picks = Array(lineUpSize).fill(0);
  }

  private askState(isAgain: boolean): void {
    awaitEntry(this);
    send('CROSS_BAN_FIGHT_INFO', entryRequest(isAgain));
  }

  /** When all dice are chosen, starts the battle before closing this module, so that the battle takes over the connection. */
  private showState(): void {
    timers.clear(this);
    // A question asked at state 1 closes when state 2 arrives, while a refresh of state 1 leaves
    // it open.
    if (this.question?.stage !== info.state) this.closeQuestion();
    if (info.state >= BanStage.battle) {
      // Has to be set before the module is disposed, because onRemove reads it to decide whether
      // to close the connection.
      this.isHandedOver = true;
      factories.get('BanFightFactory').startFactory();
      this.factory?.disposeFactory();
      return;
    }
    // The panel joins the stage with the first reply that still belongs to banning or picking.
    if (!this.base.parent) {
      app.uiLayer.add(this.base);
      app.setHallHidden(true);
      closeMatch();
    }
    this.base.setInfo(info);
    // A choice that was not confirmed lapses with the turn. The marks are set after setInfo, which
    // has just built new cells without them.
    if (!info.isOwnTurn) this.toBan = 0;
    if (info.isBanning) this.base.selectDice(this.toBan);
    else if (info.isPicking) this.base.selectFightDice(this.picks);
  }

  private choose(die: BanDiceVo): void {
    if (die.isban) return;
    if (info.isOwnTurn) {
      this.toBan = die.diceid;
      this.base.selectDice(this.toBan);
    } else if (info.isPicking) {
      if (this.picks.includes(die.diceid)) this.change(die.diceid, 0);
      else this.change(0, die.diceid);
    }
  }

  private takeOut(die: BanDiceVo | undefined): void {
    if (die && info.isPicking) this.change(die.diceid, 0);
  }

  /**
   * Replaces the first place holding `from`. With picks 7, 0, 9, 0, 0, taking out 9 gives 7, 0, 0,
   * 0, 0, and adding 4 then gives 7, 4, 0, 0, 0. When the line-up is full no 0 is found, so a
   * further die changes nothing.
   */
  private change(from: number, to: number): void {
    const place = this.picks.indexOf(from);
    if (place >= 0) this.picks[place] = to;
    this.base.selectFightDice(this.picks);
  }

  private confirm(): void {
    if (info.isOwnTurn) this.confirmBan();
    else if (info.isPicking) this.confirmLineUp();
  }

  private confirmBan(): void {
    const id = this.toBan;
    if (!id) {
      addMsg(t('请选择禁用的骰子'));
      return;
    }
    this.ask(t('你是否要禁用该骰子', [DataBase.getElementById('dice', id)?.name ?? '']), () => {
      // The turn may have passed or the choice changed while the question was open, so both are
      // compared again before sending.
      if (info.isOwnTurn && this.toBan === id) send('CROSS_BAN_DICE', { id });
    });
  }

  private confirmLineUp(): void {
    if (this.picks.includes(0)) addMsg(t('请选择5个上阵的骰子'));
    else
      this.ask(t('锁定后将不可更改当前的5个骰子，是否确定？'), () => {
        if (info.isPicking) send('CROSS_BAN_SELECT_GROUP', { diceidlist: this.picks });
      });
  }

  private ask(question: string, confirm: () => void): void {
    this.question = { stage: info.state, alert: showAlert(question, { flag: Alert.CONFIRM_CANCEL, confirm }) };
  }

  private closeQuestion(): void {
    this.question?.alert?.closePanel();
    this.question = undefined;
  }

  /**
   * Handles the answer to a ban or a line-up: status 0 fetches the new state, any other status
   * shows the server's text.
   */
  private answered({ status, info: text }: { status: number; info: string }): void {
    if (status === 0) this.askState(true);
    else addMsg(text);
  }

  private lost(): void {
    timers.clear(this);
    showDisconnected();
  }

  private kicked(push: Reply<'MESSAGE_PUSH'>): void {
    // A push with status 0 is ignored; others stop the timers and show the kick, whose callback
    // closes the module.
    if (!push.status) return;
    timers.clear(this);
    showKick(push, () => this.factory?.disposeFactory());
  }
}
