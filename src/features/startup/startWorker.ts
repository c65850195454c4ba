import {
  AdvertisementManager,
  addMsg,
  askReconnect,
  closeRetryAlert,
  hostPage,
  MusicPlayer,
  reload,
  reloadIfOutdated,
  restart,
  ShieldUtils,
  SoundSwitch,
  StatisManager,
  SystemTime,
  showAlert,
  tl,
} from '../../common';
import { assets, clock, sound, timers } from '../../engine';
import { app, factories, GraphWorker, type ModuleName } from '../../framework';
import { sdk } from '../../framework/data';
import { FIGHT_TYPES, fsock, latest, onReply, repeatLostQueries, replyType, runState, send, sock, userInfo } from '../../model';
import { adultAge, askedAtStart, type CommandName, noBattle, type Reply } from '../../protocol';
import { AppConfig, DataBase, isInTutorial, t } from '../../tables';
import { AuthAlert } from './authAlert';
import { FontEnum } from './fonts';
import { interruptStart } from './interruptStart';
import { bannedWords } from './loadingWorker';
import { leaveTitle } from './titleScene';
import { CacheResManager } from './versions';

/** After the log-in each reply, whatever it says, leads to the next request; the last one says whether a battle still runs. */
const chain: CommandName[] = [...askedAtStart, 'RELINK_FIGHT_GAME'];

/** A client that has run this long restarts instead of reconnecting. */
const longestRun = 6 * 3_600_000;
const longestLogin = 12_000;
/** The time-out for a server or host that does not answer. */
const longestSilence = 15_000;
/** The `status` of the phone's "sound_switch". */
const NativeSound = { off: 0, on: 1 };
const musicRestartDelay = 1000;
/** The `entertype` of a visit that only wants the offline tile game. */
const tileGameOnly = 1;
/** The `type` of an anti-addiction notice that only informs; any other ends the game. */
const plainNotice = 1;
/** The body of a close that the socket itself reported, not a command that found it closed. */
const connectionEnded = 0;

interface NativeMessage {
  status: number;
  msg?: string;
  token?: string;
  channel?: string;
  entertype?: number;
}

const isMusicOn = () => !MusicPlayer.getSoundStatus(SoundSwitch.music);
const start = (name: ModuleName) => factories.get(name).startFactory();

export class StartGraphWorker extends GraphWorker {
  private entertype = 0;
  private isLoading = false;

  constructor() {
    super('StartGraphWorker', undefined);
    this.on('.lang.pack.over', () => this.startLoading());
    this.on('.loading.over', () => this.loadingComplete());
    this.on('.app.login.ok', () => this.apploginOk());
    this.on('.game.start', () => this.gameStart());
    this.on('.socket.connect', () => this.loginGame());
    this.on('.socket.close', (kind: number) => this.disconnected(kind));
    onReply(this, 'MESSAGE_PUSH', (reply) => reply.status && this.refused(reply.info));
    onReply(this, 'CHENG_MI_ALERT', ({ type, info }) => this.showAuthTip(type, info));
    this.on('.sdkwatchvideo', (message: NativeMessage) => this.onLookEndGetRew(message));
    this.on('.sdkminigamelogin', (message: NativeMessage) => this.miniGameLogin(message));
    this.on('.sdksound_switch', ({ status }: NativeMessage) => this.soundSwitch(status));
  }

  async startup(): Promise<void> {
    if (AppConfig.device.miniGame) {
      timers.once(longestSilence, this, this.timedOut);
      hostPage.login?.();
      return;
    }
    await CacheResManager.loadConfig();
    this.versionLoadOk();
  }

  private versionLoadOk(): void {
    start('SDKFactory');
  }

  private timedOut(): void {
    interruptStart(t('连接服务器失败，请稍后再试'));
  }

  private miniGameLogin({ status, token = '', channel = '', entertype = 0 }: NativeMessage): void {
    timers.clear(this, this.timedOut);
    if (status !== 0) {
      interruptStart(t('登录失败'));
      return;
    }
    // The host may have been slow, or have let the player try again.
    closeRetryAlert();
    Object.assign(AppConfig, { TOKEN: token, CHANNEL: channel });
    this.entertype = entertype;
    this.versionLoadOk();
  }

  private startLoading(): void {
    if (this.isLoading) return;
    this.isLoading = true;
    if (this.entertype === tileGameOnly) {
      leaveTitle();
      start('StarGameLoadingFactory');
    } else start('LoadingFactory');
  }

  private loadingComplete(): void {
    if (this.entertype === tileGameOnly) {
      start('StarGameFactory');
      return;
    }
    DataBase.parseXml((file) => assets.text(AppConfig.ROOT + file) ?? '');
    ShieldUtils.parseWords(assets.text(bannedWords()) ?? '');
    FontEnum.parseFont();
    start(AppConfig.TOKEN ? 'ServerFactory' : 'LoginFactory');
    tl.openTurn();
    StatisManager.reportEvent('Loading_completed');
  }

  private apploginOk(): void {
    if (!AppConfig.APP_SHEN_HE) timers.once(longestLogin, this, this.loginTimeout);
  }

  private loginTimeout(): void {
    sdk.send('sdkShowCusService');
  }

  private gameStart(): void {
    this.addEvents();
    timers.once(longestSilence, this, this.timedOut);
    sock.connect(AppConfig.SERVERADDRESS);
  }

  /** The log-in reply stays subscribed after the chain, since every reconnection brings one. */
  private addEvents(): void {
    onReply(this, 'USER_LOGIN', (reply) => this.loggedIn(reply));
    chain.forEach((command, i) => {
      const next = chain[i + 1];
      this.on(replyType(command), (reply: { status: number; info: string }) => {
        if (next) send(next);
        else if (reply.status === 0) this.enterGame();
        else this.refused(reply.info || t('登录失败'));
      });
    });
  }

  private removeEvents(): void {
    for (const command of chain) this.off(replyType(command));
  }

  private loginGame(): void {
    const { device, isApp, TOKEN, USERNAME, CHANNEL, IP, Auth_type, LANG_PACK_TYPE } = AppConfig;
    const elsewhere = device.miniGame || isApp ? 'other' : 'pc';
    send('USER_LOGIN', {
      token: TOKEN,
      username: USERNAME,
      channel: CHANNEL,
      froms: device.android ? 'android' : device.ios ? 'ios' : elsewhere,
      isapp: 0,
      ip: IP,
      reconnect: sock.reconnecting ? 1 : 0,
      type: Auth_type,
      language: LANG_PACK_TYPE,
    });
  }

  private loggedIn({ status, info }: Reply<'USER_LOGIN'>): void {
    if (status !== 0) {
      this.refused(info);
      return;
    }
    if (!sock.reconnecting) {
      if (userInfo.newRole) StatisManager.reportMilestone('createRole');
      send(chain[0]);
    } else {
      closeRetryAlert();
      reloadIfOutdated();
      // Runs after open windows have asked for new data themselves, so that nothing is asked twice.
      timers.atFrameEnd(this, repeatLostQueries);
    }
    SystemTime.startHeart();
  }

  private enterGame(): void {
    timers.clear(this);
    factories.disposeAllFactory();
    leaveTitle();
    closeRetryAlert();
    for (const name of ['SceneFactory', 'HallFactory', 'TutorFactory'] as const) start(name);
    this.removeEvents();
    const { id, socketurl, type } = latest('RELINK_FIGHT_GAME')!;
    if (id === noBattle) return;
    Object.assign(runState, { fight_table_id: id, fight_socket_url: socketurl });
    factories.find(FIGHT_TYPES[type]?.module)?.startFactory();
  }

  /** The server does not let the player in, or sends them away, and says why. */
  private refused(info: string): void {
    timers.clear(this);
    fsock.close();
    interruptStart(info);
    // A search would go on and begin a battle behind the alert.
    factories.dispatchAllFactory('.close.match.game');
  }

  private disconnected(kind: number): void {
    timers.clear(this);
    if (fsock.isConnect()) fsock.close();
    askReconnect({ retry: () => this.reconnectGame(kind) });
  }

  private reconnectGame(kind: number): void {
    const inPlace = !isInTutorial() && !runState.isFighting && kind === connectionEnded;
    if (inPlace && clock.now() - runState.login_time < longestRun) sock.reconnect();
    else restart(() => this.disconnected(kind));
  }

  /** Shows the server's anti-addiction notice to minors and unverified players. */
  private showAuthTip(type: number, info: string): void {
    if (isInTutorial()) factories.get('TutorFactory').dispatchAction('.tutor.clear');
    if (factories.get('AuthenticationFactory').isStart || AppConfig.Auth_state >= adultAge) return;
    if (type === plainNotice) showAlert(info, { isUrgent: true });
    else if (!app.toppopUpManager.getAllPanels().some((panel) => panel instanceof AuthAlert)) {
      new AuthAlert(info, () => this.quitgame()).openAlert();
    }
  }

  private quitgame(): void {
    if (AppConfig.isApp) reload(true);
    else hostPage.logOut?.(AppConfig.CHANNEL);
  }

  private onLookEndGetRew({ status, msg }: NativeMessage): void {
    if (status !== 0 && msg) addMsg(msg);
    AdvertisementManager.callback(status);
  }

  /** The phone mutes and unmutes the music. A player who has switched it off hears none either way. */
  private soundSwitch(status: number): void {
    sound.musicMuted = status === NativeSound.off || !isMusicOn();
    timers.clear(this, this.openSound);
    if (status === NativeSound.on) timers.once(musicRestartDelay, this, this.openSound);
  }

  private openSound(): void {
    if (AppConfig.SERVERUID && isMusicOn()) MusicPlayer.setSoundStatusByServer(SoundSwitch.music, 0);
  }
}
