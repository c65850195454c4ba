/*
 * Ties a phone number to the account in two HTTP steps: the player asks for a code, then sends the
 * number and the code together. The start requests BIN_DING_INFO, whose reply fills in the rewards
 * and the text of the binding button. Each HTTP answer returns to the worker as an event named
 * after its request tag. A granted code starts the panel's countdown, and a successful binding
 * marks the user and closes the window.
 */
import { accountService, addMsg, PackageGrid, PanelModule, StageClosePanel, showAlert } from '../../common';
import { button, clock, input, type Node, picture, row, timers } from '../../engine';
import { GraphWorker, type RequestTag } from '../../framework';
import { http } from '../../framework/data';
import { onReply, send, sock, userInfo } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';

/** Seconds until another code may be asked for. */
const resendDelay = 60;

/** A reward of the binding; its count is a bare number, also for dice. */
class BinDingElement extends PackageGrid {
  constructor(parent: Node, reward: Message<'ArticleInfo'>) {
    super(parent, { width: 124, height: 132 });
    this.setInfo(reward);
    this.setBg('banding/reward_bg.png');
    this.numTxt.text = reward.num;
    this.showTip = true;
  }
}

/** Ties a phone number to the account. */
class BinDingPanel extends StageClosePanel {
  private readonly rewards = row(this.body, { space: 30, centerX: 0, y: 310 });
  readonly inputTxt = this.field(490, 533, t('请输入手机号'), 11);
  readonly inputTxt1 = this.field(578, 345, t('请输入验证码'), 8);
  readonly getbtn = button(this.body, { look: 'green', text: t('获取验证码'), x: 430, y: 578, width: 164, height: 66 });
  readonly bdbtn = button(this.body, { look: 'yellow', centerX: 0, bottom: 75 });
  private seconds = 0;

  constructor() {
    super({ picture: `${AppConfig.BG_URL}banding_bg.png` });
  }

  private field(y: number, width: number, prompt: string, limit: number) {
    const frame = picture(this.body, { src: 'banding/input_bg.png', slice: '20,20,20,20', x: 61, y, width, height: 66 });
    // The input sits inside its frame with 18 free on either side, so a frame of 533 holds an
    // input of 497.
    return input(frame, { x: 18, width: width - 36, height: 60, look: 'paper', size: 26, prompt, limit });
  }

  setInfo({ articlelist, oldid }: Reply<'BIN_DING_INFO'>): void {
    this.bdbtn.text = t(oldid > 0 ? '已绑定' : '立即绑定');
    // A later reply replaces the rewards instead of adding to them.
    this.rewards.clear();
    for (const reward of articlelist) new BinDingElement(this.rewards, reward);
  }

  /** Counts down until another code may be asked for. */
  play(): void {
    // A countdown under way goes on; a second answer does not set it back to the full delay.
    if (this.getbtn.disabled) return;
    this.seconds = resendDelay;
    this.getbtn.disabled = true;
    timers.loop(1000, this, this.tick);
    // Shows 59s at once instead of waiting for the timer. The 60th tick shows 0s, and the 61st, a
    // minute after the first, brings the seconds to -1 and stops the countdown.
    this.tick();
  }

  /**
   * Serves both the end of the countdown and the removal of the worker, so it has to work when no
   * countdown is running.
   */
  stop(): void {
    timers.clear(this, this.tick);
    this.getbtn.disabled = false;
    this.getbtn.text = t('获取验证码');
  }

  private tick(): void {
    this.seconds--;
    if (this.seconds < 0) this.stop();
    else this.getbtn.text = `${this.seconds}s`;
  }
}

interface WebReply {
  status: number;
  msg?: string;
  /** A host that cannot send text messages tells the code here. */
  notice?: string;
}

class BinDingGraphWorker extends GraphWorker<BinDingPanel> {
  constructor(panel: BinDingPanel) {
    super('BinDingGraphWorker', panel);
    const { inputTxt, inputTxt1 } = panel;
    panel.getbtn.on('tap', () => this.ask('getcode', 'Api/sendsms', { mobile: inputTxt }));
    panel.bdbtn.on('tap', () => this.ask('bind', 'Api/checkcode', { mobile: inputTxt, code: inputTxt1 }));
    onReply(this, 'BIN_DING_INFO', (reply) => panel.setInfo(reply));
    // Status 0 means success and starts the countdown, after showing the notice if there is one. A
    // failure leaves the button enabled, so the player can ask again at once.
    this.on('.httpgetcode', ({ status, msg, notice }: WebReply) => {
      const text = status ? msg : notice;
      if (text) addMsg(text);
      if (!status) panel.play();
    });
    this.on('.httpbind', ({ status, msg }: WebReply) => {
      addMsg(status ? (msg ?? '') : t('手机号绑定成功，奖励通过邮件发放！'));
      if (status) return;
      // The binding is marked locally, without asking the server for the user's data again.
      userInfo.phonenum = 1;
      this.factory?.disposeFactory();
    });
  }

  override onRemove(): void {
    // The window may close during a countdown, and the timer would otherwise go on ticking.
    this.base.stop();
  }

  /** Sends what the player typed, if nothing is missing. */
  private ask(name: RequestTag, path: string, fields: Partial<Record<'mobile' | 'code', BinDingPanel['inputTxt']>>): void {
    // Object.values keeps the order in which the callers list the inputs, so a missing number is
    // reported before a missing code.
    const empty = Object.values(fields).find(({ text }) => !text);
    if (empty) {
      showAlert(empty.prompt);
      return;
    }
    const { mobile, code } = fields;
    // Both callers pass mobile, which the assertion below relies on. Only the binding passes code;
    // spreading undefined adds no field to the query.
    const query = {
      channel: AppConfig.CHANNEL,
      userid: userInfo.username,
      mobile: mobile!.text,
      serverid: userInfo.serverid,
      ...(code && { code: code.text }),
      _: clock.date(),
    };
    // A repeated request could send another text message, so it goes out with noRetry.
    http.send(name, accountService(path), { query, noRetry: true });
  }
}

export default class BinDingModule extends PanelModule {
  static assets = () => [{ url: `${AppConfig.BG_URL}banding_bg.png`, kind: 'picture' as const }];
  readonly panel = new BinDingPanel();
  override readonly dataWorkers = [sock, http];
  override readonly graphWorkers = [new BinDingGraphWorker(this.panel)];

  override start(): void {
    super.start();
    send('BIN_DING_INFO');
  }
}
