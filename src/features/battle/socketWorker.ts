import { addMsg, chestReveals, hostPage } from '../../common';
import { type Asset, clock, type Node, requestTimeout, shape, timers } from '../../engine';
import { app, factories, GraphWorker, lockStage } from '../../framework';
import { fsock, onReply, replyType, runState, send } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { AppConfig } from '../../tables';
import { awaitEntry, closeMatch, entryRequest, showDisconnected, showKick, stopAwaitingEntry } from './connection';
import { FightResources, fieldResources, fightResources, laterResources } from './fightResources';
import { fightData } from './model/fightData';
import { WaitOtherPanel } from './waitOtherPanel';

const lockKey = 'fightstart';
const waitPanelDelay = 1000;
const waitSeconds = 20;
/** By this long after the entry, the server has opened the battlefield, even if the opponent has not loaded it. */
const longestLoading = 27_000;

/** The result commands of all modes. */
export const resultCommands = [
  'CROSS_PVP_RESULT',
  'CROSS_PVE_RESULT',
  'CROSS_PERSON_RESULT',
  'CROSS_MUTIPLY_RESULT',
  'CROSS_WORLD_BOSS_RESULT',
] as const satisfies readonly CommandName[];

/** Enters a battle and leaves it: connection, entry, loading, waiting for the other player. */
export class PVPSocketGraphWorker extends GraphWorker<null> {
  /** Whether the battle has begun, maybe without waiting for this client. */
  private enter = false;
  private isOver = false;
  private enteredAt = 0;
  private isKicked = false;
  private resources: FightResources | undefined;
  private blackbg: Node | undefined;

  constructor(id = 'PVPSocketGraphWorker', base = null) {
    super(id, base);
    this.on('.f.socket.connect', () => {
      console.info('战斗socket连接成功');
      awaitEntry(this);
      this.fightStart();
    });
    this.on('.f.socket.close', () => this.dropped());
    onReply(this, 'CROSS_PVP_ENTER', (reply) => this.entered(reply));
    onReply(this, 'CROSS_PVP_LOADING', () => {
      this.enter = true;
      this.closeWait();
    });
    this.on(replyType('MESSAGE_PUSH', fsock), (push: Reply<'MESSAGE_PUSH'>) => this.kicked(push));
    this.on('.fight.load.ok', () => this.loadCompleteHandler());
    for (const command of resultCommands) {
      onReply(this, command, () => {
        this.isOver = true;
        this.closeWait();
        chestReveals.release(this);
      });
    }
  }

  startup(): void {
    runState.fight_state = true;
    runState.fight_relink = false;
    lockStage(true, lockKey);
    chestReveals.hold(this);
    awaitEntry(this);
    // Fetches the loading screen while the server answers.
    factories.get('LoadingFightFactory').prepare();
    if (fsock.isConnect()) this.fightStart();
    else fsock.connect(runState.fight_socket_url);
    if (AppConfig.device.miniGame) hostPage.kfHide?.();
  }

  fightStart(): void {
    send('CROSS_PVP_ENTER', entryRequest(runState.fight_relink));
  }

  /** What the player sees stays until the loading screen takes its place. */
  startLoad(): void {
    this.resources = new FightResources(this.getLoadRes(), laterResources());
    factories.get('LoadingFightFactory').startFactory(this.resources, () => this.leaveHall());
  }

  private leaveHall(): void {
    const { StageWidth: width, StageHeight: height } = app;
    this.blackbg = shape(app.uiLayer, { width, height, touchable: true, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#000000') });
    app.setHallHidden(true);
    closeMatch();
  }

  /** Runs after the battle controller has handled the same action. */
  loadCompleteHandler(): void {
    closeMatch();
    if (fightData.offline || this.enter || this.isOver) {
      timers.once(100, this, this.relinkGame);
      return;
    }
    timers.once(waitPanelDelay, this, this.showWaitPanel);
    awaitEntry(this, Math.max(requestTimeout, this.enteredAt + longestLoading - clock.now()));
    // Sent last: on a closed connection this reports the loss at once, which ends the waiting.
    send('CROSS_PVP_LOADING');
  }

  showWaitPanel(): void {
    if (this.isKicked || waitPanels().length) return;
    const panel = new WaitOtherPanel();
    panel.openAlert();
    panel.startMatch(waitSeconds);
  }

  closeWait(): void {
    timers.clear(this, this.showWaitPanel);
    stopAwaitingEntry(this);
    for (const panel of waitPanels()) panel.closePanel();
  }

  /** Continues a battle that is already running. */
  relinkGame(): void {
    if (!this.isOver) awaitEntry(this);
    this.dispatchAction('.continue.game');
  }

  /** Releases everything, at whatever stage the entry was. */
  close(): void {
    timers.clear(this);
    this.closeWait();
    lockStage(false, lockKey);
    this.blackbg?.destroy();
    app.setHallHidden(false);
    chestReveals.release(this);
    this.clearRes();
    fsock.close();
    factories.get('LoadingFightFactory').disposeFactory();
  }

  closeFight(): void {
    this.factory?.disposeFactory();
  }

  getLoadRes(): Asset[] {
    return [...this.getCommonRes(), ...fightResources(fightData)];
  }

  /** What the mode's battlefield itself shows. */
  getCommonRes(): Asset[] {
    return fieldResources(fightData);
  }

  clearRes(): void {
    this.resources?.release();
  }

  private entered({ status }: Reply<'CROSS_PVP_ENTER'>): void {
    if (status) {
      this.entryFailed();
      return;
    }
    this.entryOver();
    if (this.resources) return;
    this.enteredAt = clock.now();
    this.startLoad();
  }

  private entryOver(): void {
    stopAwaitingEntry(this);
    lockStage(false, lockKey);
  }

  /** Closes the battle, and the match windows that wait for it. */
  protected entryFailed(info = ''): void {
    if (info) addMsg(info);
    closeMatch();
    this.closeFight();
  }

  protected kicked(push: Reply<'MESSAGE_PUSH'>): void {
    this.entryOver();
    if (!push.status) return;
    this.isKicked = true;
    this.closeWait();
    showKick(push, () => this.closeFight());
  }

  private dropped(): void {
    console.info('战斗socket断开');
    this.entryOver();
    this.closeWait();
    if (!runState.fight_state) return;
    const enterAgain = () => {
      awaitEntry(this);
      fsock.reconnect();
    };
    // Without a reload, the client only returns to a battle that it left because the server was silent.
    showDisconnected(runState.fight_relink ? enterAgain : undefined);
  }
}

const waitPanels = () => app.toppopUpManager.getAllPanels().filter((panel) => panel instanceof WaitOtherPanel);
