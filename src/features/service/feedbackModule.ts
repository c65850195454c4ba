/*
 * Lets the player write feedback and send it while messages remain for the day. The remaining
 * number comes from userInfo and is shown on opening and after an accepted message.
 */
import { addMsg, CloseType, onAccepted, PanelModule, paper, StageClosePanel, showAlert } from '../../common';
import { button, input, markup, picture } from '../../engine';
import { GraphWorker } from '../../framework';
import { send, userInfo } from '../../model';
import { ColorEnum, Locale, t } from '../../tables';

const longestFeedback = 500;

/** The feedback form. */
class SuggestPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 90, insetX: 30, insetY: 124 });
  private readonly sheet = picture(this.ground, {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    centerX: 0,
    y: 26,
    width: 600,
    height: 338,
  });
  readonly textArea = input(this.sheet, {
    x: 20,
    y: 18,
    width: 560,
    height: 280,
    size: 24,
    lines: 9,
    limit: longestFeedback,
    prompt: t('感谢您对游戏的支持～点击此处输入您的建议或意见哦～'),
  });
  private readonly lengthTxt = markup(this.sheet, { look: 'caption', y: 304, width: 582, align: 'right' });
  readonly btnConfirm = button(this.ground, { look: 'yellow', text: t('发送'), centerX: 0, y: 384 });
  private readonly timesTxt = markup(this.ground, { look: 'paper', size: 24, width: 626, y: 486, align: 'center' });

  constructor() {
    super({ height: 685, title: t('我的反馈'), closeType: CloseType.both });
    this.textArea.on('change', this.showLength, this);
  }

  /** `times` messages may still be sent today. */
  setInfo(times: number): void {
    const color = times ? ColorEnum.COLOR_GREEN_STROKE : ColorEnum.COLOR_RED_STROKE;
    this.timesTxt.text = Locale.getHtmlString('今日可反馈次数', [color, times]) ?? '';
    this.btnConfirm.grey = !times;
    this.textArea.touchable = times > 0;
    this.showLength();
  }

  private showLength(): void {
    // Spreading the string counts code points, so an emoji such as 🎲 counts as one character,
    // where length would give 2.
    this.lengthTxt.text = `${[...this.textArea.text].length}/${longestFeedback}`;
  }
}

class SuggestGraphWorker extends GraphWorker<SuggestPanel> {
  constructor(panel: SuggestPanel) {
    super('SuggestGraphWorker', panel);
    panel.btnConfirm.on('tap', () => {
      // The daily limit is tested before the text, so a player without messages left isn't asked
      // to write something first.
      const str = panel.textArea.text;
      if (!userInfo.feedbacktime) addMsg(t('已经反馈'));
      else if (!str) addMsg(t('你还没有输入反馈内容哦'));
      else send('SUGGEST_SEND', { str }, true);
    });
    // Reads the remaining number again from userInfo, which has to be up to date by the time this
    // handler runs. The written text stays in the field.
    onAccepted(this, 'SUGGEST_SEND', () => {
      panel.setInfo(userInfo.feedbacktime);
      showAlert(t('增加感谢您的反馈！如果有任何进展，我们将通过邮件告知您。'), { names: [t('我知道了')] });
    });
  }
}

export default class SuggestModule extends PanelModule {
  readonly panel = new SuggestPanel();
  override readonly graphWorkers = [new SuggestGraphWorker(this.panel)];
  protected override readonly releasesOnClose = true;

  override start(): void {
    super.start();
    this.panel.setInfo(userInfo.feedbacktime);
  }
}
