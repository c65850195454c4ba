import { addMsg, hostPage, reload } from '../../common';
import { type Asset, type Node, shape, timers } from '../../engine';
import { app, factories, GraphWorker, lockStage } from '../../framework';
import { fsock, onReply, replyType, send } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { AppConfig, ConstCollection, t } from '../../tables';
import { fightAlerts } from './fightAlerts';
import { FightResources, fieldResources, fightResources } from './fightResources';
import { fightData } from './model/fightData';
import { battleSeat } from './seat';
import { WaitOtherPanel } from './waitOtherPanel';

const lockKey = 'fightstart';
const longestEntry = 10_000;
const waitPanelDelay = 1000;
const waitSeconds = 20;
/** A kick that says nothing and leaves the battle open. */
const silentKick = 100;

/** How the battles of all modes end. */
export const battleResults = [
  'CROSS_PVP_RESULT',
  'CROSS_PVE_RESULT',
  'CROSS_PERSON_RESULT',
  'CROSS_MUTIPLY_RESULT',
  'CROSS_WORLD_BOSS_RESULT',
] as const satisfies readonly CommandName[];

const closeMatch = () => factories.dispatchAllFactory('.close.match.game');

/** The road into a battle and out of it: connection, entry, loading, waiting for the other player. */
export class PVPSocketGraphWorker extends GraphWorker<null> {
  /** The battle has begun, maybe without waiting for this client. */
  private enter = false;
  private over = false;
  private kick = false;
  private resources: FightResources | undefined;
  private blackbg: Node | undefined;

  constructor(id = 'PVPSocketGraphWorker', base = null) {
    super(id, base);
    this.on('.f.socket.connect', () => this.fightStart());
    this.on('.f.socket.close', () => this.dropped());
    onReply(this, 'CROSS_PVP_ENTER', (reply) => this.entered(reply));
    onReply(this, 'CROSS_PVP_LOADING', () => {
      this.enter = true;
      this.closeWait();
    });
    this.on(replyType('MESSAGE_PUSH', fsock), (push: Reply<'MESSAGE_PUSH'>) => this.kicked(push));
    this.on('.fight.load.ok', () => this.loadCompleteHandler());
    for (const command of battleResults) {
      onReply(this, command, () => {
        this.over = true;
        this.closeWait();
      });
    }
  }

  startup(): void {
    ConstCollection.fight_state = true;
    ConstCollection.fight_relink = false;
    lockStage(true, lockKey);
    this.awaitEntry();
    // Fetched while the server answers, so that nothing but the loading screen is ever seen.
    import('./loadingModule');
    if (fsock.isConnect()) this.fightStart();
    else fsock.connect(ConstCollection.fight_socket_url);
    if (AppConfig.device.miniGame) hostPage.kfHide?.();
  }

  fightStart(): void {
    send('CROSS_PVP_ENTER', {
      ...battleSeat(),
      wssid: ConstCollection.fight_wss_id,
      robot: ConstCollection.fight_is_robot,
      sendtype: ConstCollection.fight_relink ? 1 : 0,
    });
  }

  startLoad(): void {
    const { StageWidth: width, StageHeight: height } = app;
    this.blackbg = shape(app.uiLayer, { width, height, touchable: true, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#000000') });
    app.hideHall(true);
    this.resources = new FightResources(this.getLoadRes());
    factories.get('LoadingFightFactory').startFactory(this.resources);
    closeMatch();
  }

  /** The controller has heard of it before. */
  loadCompleteHandler(): void {
    closeMatch();
    if (fightData.offline || this.enter || this.over) {
      timers.once(100, this, this.relinkGame);
      return;
    }
    send('CROSS_PVP_LOADING');
    timers.once(waitPanelDelay, this, this.showWaitPanel);
  }

  showWaitPanel(): void {
    if (this.kick || waitPanels().length) return;
    const panel = new WaitOtherPanel();
    panel.openAlert();
    panel.startMatch(waitSeconds);
  }

  closeWait(): void {
    timers.clear(this, this.showWaitPanel);
    for (const panel of waitPanels()) panel.closePanel();
  }

  /** Goes on with a battle that runs already. */
  relinkGame(): void {
    if (!this.over) this.awaitEntry();
    this.dispatchAction('.continue.game');
  }

  /** Whatever stage the road was at, nothing of it is left. */
  close(): void {
    timers.clear(this);
    this.closeWait();
    lockStage(false, lockKey);
    this.blackbg?.destroy();
    app.hideHall(false);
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

  private entered({ status, info }: Reply<'CROSS_PVP_ENTER'>): void {
    if (status) {
      this.entryFailed(info);
      return;
    }
    this.entryOver();
    if (!this.resources) this.startLoad();
  }

  private awaitEntry(): void {
    timers.once(longestEntry, this, this.entryFailed, t('请求超时'));
  }

  private entryOver(): void {
    timers.clear(this, this.entryFailed);
    lockStage(false, lockKey);
  }

  /** Those who wait for the battle need not wait any longer. */
  protected entryFailed(info: string): void {
    if (info) addMsg(info);
    closeMatch();
    this.closeFight();
  }

  protected kicked({ status, info }: Reply<'MESSAGE_PUSH'>): void {
    this.entryOver();
    if (!status) return;
    this.kick = true;
    this.closeWait();
    closeMatch();
    if (status !== silentKick) fightAlerts.show(info, { names: [t('退出战斗')], confirm: () => this.closeFight() });
  }

  private dropped(): void {
    this.entryOver();
    if (!ConstCollection.fight_state) return;
    const { fight_relink, fight_socket_url } = ConstCollection;
    // A battle that this client left for its silence is entered again; otherwise the log-in leads back to it.
    const enterAgain = () => {
      this.awaitEntry();
      fsock.connect(fight_socket_url);
    };
    const confirm = fight_relink ? enterAgain : () => reload();
    fightAlerts.show(t('与服务器断开连接'), { names: [t('重新连接')], confirm });
  }
}

const waitPanels = () => app.toppopUpManager.getAllPanels().filter((panel) => panel instanceof WaitOtherPanel);
