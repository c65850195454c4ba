import { AdvertisementManager, accountService, addMsg, hostPage, reload, StatisManager, showAlert } from '../../common';
import { assets, files, shape, stage, timers } from '../../engine';
import { app, factories, GraphWorker, lockStage, type NativeMessageType } from '../../framework';
import { jsonp, platform, sdk, withQuery } from '../../framework/data';
import { runState, send, sock } from '../../model';
import { AppConfig, DataBase, Locale, t } from '../../tables';
import { interruptStart } from './interruptStart';

interface NativeReply {
  type: string;
  status: number;
  code?: number;
  language?: number | string;
  xieyiValue?: number | string;
  age?: number;
  yyyymmdd?: string;
}

/** Codes of the phone's replies to an advert and to a log-out. */
const advertWatched = 9;
const consentWithdrawn = 1;
const consentWait = 10_000;
/** The edition that asks for the player's consent. */
const consentEdition = 4;

/** Loads a file that the start cannot do without; when it is missing, the player is offered a restart. */
async function read(url: string): Promise<string | undefined> {
  await assets.load([{ url, kind: 'xml' }]);
  const text = assets.text(url);
  if (!text) interruptStart(t('资源加载失败，请检查网络后重试'));
  return text;
}

export class SDKGraphWorker extends GraphWorker {
  /** Resolves once the texts of the chosen pack are read, or to false if they did not arrive. Unset until the packs are known. */
  private textsLoaded: Promise<boolean> | undefined;
  /** Files of the pack are being loaded: what the phone says of the language from now on is dropped. */
  private isLanguageFinal = false;
  private hasUserLang = false;
  private isAsking = false;

  constructor() {
    super('SDKGraphWorker', undefined);
    const onNativeReply = (name: NativeMessageType, handler: (reply: NativeReply) => void) =>
      this.on(`.sdk${name}`, (reply: NativeReply) => reply.status === 0 && handler(reply));
    onNativeReply('sdkShowRewardBack', ({ code }) => code === advertWatched && this.onLookEndGetRew());
    onNativeReply('sdkLoginOutBack', ({ code }) => this.sdklogout(code));
    this.on('.sdksdkGetGameLangBack', ({ language }: NativeReply) => this.getUserLang(Number(language)));
    this.on('.sdksdkGetSysLangBack', ({ language }: NativeReply) => this.getSysLang(`${language ?? ''}`));
    this.on('.sdksdkSetGameLangBack', () => this.changeLangOk());
    onNativeReply('sdkBindBack', () => this.bindAccount());
    this.on('.sdksdkGetXieyiStateBack', (reply: NativeReply) => this.showPrivacyPolicy(reply));
    onNativeReply('sdkVerificationBack', (reply) => this.authSuccess(reply));
    this.on('.share.game', () => this.startShare());
  }

  async startup(): Promise<void> {
    platform.bridge()?.onBackKey?.(() => sdk.send('sdkCloseFullWeb'));
    const early = sdk.latest<NativeReply>('sdkGetGameLangBack');
    if (early) this.getUserLang(Number(early.language));
    const packs = await read(`${AppConfig.BASE_ROOT}langpack.xml`);
    if (!packs) return;
    DataBase.parseLangPack(packs);
    this.textsLoaded = this.choosePack();
    if (await this.textsLoaded) this.langpackOver();
  }

  private async choosePack(): Promise<boolean> {
    AppConfig.getLangPack();
    const { ROOT } = AppConfig;
    files.root = AppConfig.ADDRESS;
    files.pack = AppConfig.LANG_PACK;
    const texts = await read(`${ROOT}lang.xml`);
    // The phone may have named another language meanwhile.
    if (texts && ROOT === AppConfig.ROOT) Locale.parseXML(texts);
    return !!texts;
  }

  /** Ends the choice of the language, and goes on as soon as its texts are there. */
  private async finishChoice(next: () => void): Promise<void> {
    this.isLanguageFinal = true;
    if (await this.textsLoaded) next();
  }

  /** Asks the phone for the player's consent if it is needed. */
  private langpackOver(): void {
    const { isApp, LANG_GAME_TYPE, APP_SHEN_HE, IOS_SHEN_HE } = AppConfig;
    if (isApp && LANG_GAME_TYPE === consentEdition && !APP_SHEN_HE && IOS_SHEN_HE !== 1) this.askConsent();
    else this.finishChoice(() => this.enterGame());
  }

  private askConsent(): void {
    this.isAsking = true;
    timers.once(consentWait, this, this.noConsent);
    sdk.send('sdkGetXieyiState');
  }

  private noConsent(): void {
    interruptStart(t('服务器繁忙，请稍后再试'), { retry: () => this.askConsent() });
  }

  /** Only the first answer to the consent question counts. */
  private showPrivacyPolicy({ status, xieyiValue }: NativeReply): void {
    if (!this.isAsking) return;
    this.isAsking = false;
    timers.clear(this, this.noConsent);
    if (status !== 0) this.noConsent();
    else this.finishChoice(() => factories.get('PrivacyPolicyFactory').startFactory(Number(xieyiValue) !== 1));
  }

  private enterGame(): void {
    factories.get('StartFactory').dispatchAction('.lang.pack.over');
  }

  private getUserLang(language: number): void {
    if (this.isLanguageFinal) return;
    if (!language) {
      sdk.send('sdkGetSysLang');
      return;
    }
    this.hasUserLang = true;
    AppConfig.LANG_PACK_TYPE = language;
    this.textsLoaded &&= this.choosePack();
  }

  /** The phone's own language counts for a player who has chosen none. */
  private getSysLang(language: string): void {
    if (this.isLanguageFinal || this.hasUserLang) return;
    AppConfig.device = { ...AppConfig.device, language };
    AppConfig.LANG_PACK_TYPE = 0;
    this.textsLoaded &&= this.choosePack();
  }

  private changeLangOk(): void {
    showAlert(t('语言切换成功，请重新登录'), { single: false, confirm: () => reload() });
  }

  private bindAccount(): void {
    send('BIND_AOUNT_REWARD');
    addMsg(t('帐号绑定成功'));
    AppConfig.isBind = true;
    const settings = factories.get('InstallFactory');
    settings.disposeFactory();
    settings.clearFactory();
  }

  private onLookEndGetRew(): void {
    AdvertisementManager.callback(0);
    StatisManager.sendStatis('Api/finishedVideo');
  }

  private sdklogout(code = 0): void {
    if (code === consentWithdrawn) sdk.send('sdkSetXieyiState', '0');
    shape(stage, { touchable: true, draw: (pen) => pen.rect(0, -200, app.StageWidth, app.StageHeight + 400, '#000000') });
    lockStage(true, 'refresh');
    timers.once(400, this, this.startRefresh);
  }

  private startRefresh(): void {
    location.reload();
  }

  /** A result that comes before the log-in waits for the hall, which hands it in again. */
  private authSuccess(reply: NativeReply): void {
    const { age = 0, yyyymmdd = '' } = reply;
    const { USERNAME, CHANNEL } = AppConfig;
    AppConfig.Auth_state = age;
    if (!sock.isConnect() || !USERNAME) {
      runState.auth_data = reply;
      return;
    }
    runState.auth_data = undefined;
    send('AUTH_REWARDS_GET', { id: age });
    const query = { callback: 'callbackJsonp', username: USERNAME, channel: CHANNEL, birthday: yyyymmdd, age };
    jsonp.send('sendVerifyCode', withQuery(accountService('Apitwo/authenticationName'), query));
    factories.get('SceneFactory').dispatchAction('.auth.verify.success');
  }

  private startShare(): void {
    const url = hostPage.shareDic?.[AppConfig.CHANNEL];
    if (!url) {
      console.info('未配置分享链接');
      return;
    }
    sdk.send('share', JSON.stringify({ shareTo: 'WX', type: 'link', url, title: '' }));
    StatisManager.sendStatis('Api/uploadShare');
  }
}
