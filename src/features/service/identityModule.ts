/*
 * Asks the player for a name and an identity number, has them verified by the account service over
 * JSONP, and then fetches the reward for it. The module's start hands a mode to the worker, which
 * prepares the panel at once and fills it again when the reward list arrives. A successful
 * verification stores the returned age, asks for the rewards with it and announces the success to
 * the scene. The accepted reward reply plays the currency effects and closes the form.
 */
import {
  accountService,
  addMsg,
  CloseType,
  hostPage,
  onAccepted,
  PanelModule,
  paper,
  quitGame,
  StageClosePanel,
  showCurrencyEffect,
  textField,
} from '../../common';
import { button, clock, label, Node, picture, row } from '../../engine';
import { app, factories, GraphWorker } from '../../framework';
import { jsonp, withQuery } from '../../framework/data';
import { send, sock } from '../../model';
import type { Message } from '../../protocol';
import { AppConfig, DataBase, t } from '../../tables';

/** The player may put the form off, or has to fill it in to play. */
enum Mode {
  optional,
  required,
}

class AuthRewardElement extends Node {
  constructor(parent: Node, { id, num }: Message<'ArticleInfo'>) {
    super(parent, { width: 100, height: 110 });
    picture(this, { src: DataBase.getElementById('article', id)?.iconUrl, x: 10, width: 80, height: 80, fit: 'inside' });
    label(this, { look: 'amount', size: 27, text: `x${num}`, y: 78, width: 100, align: 'center', overflow: 'shrink' });
  }
}

/** The form for the player's legal name and identity number. */
class AuthenticationPanel extends StageClosePanel {
  /**
   * Field initialisers run from top to bottom, and field() reads this.ground, so the ground has to
   * stay above the inputs and buttons.
   */
  private readonly ground = paper(this, { y: 90, insetX: 30, insetY: 130 });
  readonly nameTxt = this.field(186, t('请输入真实姓名'));
  /**
   * The last character of such a number can be an X, so digits alone would not do.
   */
  readonly codeTxt = this.field(266, t('请输入身份证号'), { limit: 18, allow: /[0-9Xx]/ });
  readonly rewardBox = row(this.ground, { space: 30, centerX: 0, y: 388 });
  readonly btnConfirm = button(this.ground, { look: 'yellow', text: t('提交认证'), centerX: 130, bottom: 24 });
  readonly btnCancel = button(this.ground, { look: 'blue', centerX: -130, bottom: 24 });

  constructor() {
    super({ height: 740, title: t('实名认证'), closeType: CloseType.none });
    const line = { look: 'paper', x: 24, width: 578 } as const;
    const reason = '按文化部《网络游戏管理暂行办法》要求，同时保证你的合法权益，网络游戏用户需要提供实名信息，信息将会保密。';
    label(this.ground, { ...line, text: t(reason), y: 30, wrap: true, leading: 10 });
    label(this.ground, { ...line, text: t('认证成功将获得以下奖励：'), y: 346 });
  }

  private field(y: number, prompt: string, options: { limit?: number; allow?: RegExp } = {}) {
    return textField(this.ground, { x: 18, y, width: 590, height: 58 }, { ground: 'dark', size: 26, prompt, ...options });
  }

  /**
   * Runs twice in an opening: first with an empty list, so that the cancel button has its text
   * before the reply, then with the rewards. Clearing the row keeps a repeated call from showing
   * them twice.
   */
  setInfo(rewards: Message<'ArticleInfo'>[], mode: Mode): void {
    this.btnCancel.text = t(mode === Mode.optional ? '稍后再说' : '退出游戏');
    this.rewardBox.clear();
    for (const reward of rewards) new AuthRewardElement(this.rewardBox, reward);
  }
}

class AuthenticationGraphWorker extends GraphWorker<AuthenticationPanel> {
  private mode = Mode.optional;

  constructor(panel: AuthenticationPanel) {
    super('AuthenticationGraphWorker', panel);
    panel.btnConfirm.on('tap', this.submit, this);
    panel.btnCancel.on('tap', this.leave, this);
    onAccepted(this, 'AUTH_REWARDS_INFO', ({ articlelist }) => panel.setInfo(articlelist, this.mode));
    // The event name is '.jsonp' followed by the tag that submit gives to the request. A status
    // other than 0 is a failure: its message is shown and the form stays open for another try.
    this.on('.jsonpgetVerifyCode', ({ status, age, msg }: { status: number; age?: number; msg?: string }) => {
      if (status) {
        addMsg(msg ?? '');
        return;
      }
      // The age is also the id of the reward request, so an age of 20 sends id 20.
      AppConfig.Auth_state = Number(age);
      send('AUTH_REWARDS_GET', { id: AppConfig.Auth_state });
      factories.get('SceneFactory').dispatchAction('.auth.verify.success');
    });
    onAccepted(this, 'AUTH_REWARDS_GET', ({ articlelist }) => {
      const middle = { x: app.StageWidth / 2, y: app.StageHeight / 2 };
      // An article may set off both effects or neither; an id without a table row is passed over.
      for (const { id } of articlelist) {
        const article = DataBase.getElementById('article', id);
        if (article?.isgold) showCurrencyEffect(middle, 'gold');
        if (article?.isdiamond) showCurrencyEffect(middle, 'diamond');
      }
      this.factory?.disposeFactory();
    });
  }

  /**
   * The mode is stored before the request goes out, because the handler of the reply reads it.
   */
  startup(mode: Mode): void {
    this.mode = mode;
    this.base.setInfo([], mode);
    send('AUTH_REWARDS_INFO');
  }

  private submit(): void {
    const { nameTxt, codeTxt } = this.base;
    // Finds the first empty input, name before number, and uses that input's own prompt as the
    // message.
    const empty = [nameTxt, codeTxt].find(({ text }) => !text);
    if (empty) {
      addMsg(empty.prompt);
      return;
    }
    const query = {
      callback: 'callbackJsonp',
      username: AppConfig.USERNAME,
      name: nameTxt.text,
      idcard: codeTxt.text,
      channel: AppConfig.CHANNEL,
      _: clock.date(),
    };
    jsonp.send('getVerifyCode', withQuery(accountService('Api/smrz'), query));
  }

  /**
   * An optional form just closes. A required one does not let the player past: the app quits, and
   * elsewhere the host page's logOut is called if it has one.
   */
  private leave(): void {
    if (this.mode === Mode.optional) this.factory?.disposeFactory();
    else if (AppConfig.isApp) quitGame();
    else hostPage.logOut?.(AppConfig.CHANNEL);
  }
}

export default class AuthenticationModule extends PanelModule {
  readonly panel = new AuthenticationPanel();
  /**
   * The worker needs the panel and the list below needs the worker, so these fields depend on
   * their order.
   */
  private readonly worker = new AuthenticationGraphWorker(this.panel);
  override readonly dataWorkers = [sock, jsonp];
  override readonly graphWorkers = [this.worker];

  override start(mode = Mode.optional): void {
    super.start();
    this.worker.startup(mode);
  }
}
