/*
 * Builds the two dialogs about the terms. The first only lays out its texts and shows its buttons
 * and links as fields, for a worker to listen to. The second, which follows a refusal, handles its
 * own buttons and takes callbacks for both answers.
 */
import { DocumentPanel, ofOperator, quitGame } from '../../common';
import { box, label, markup, type Node, picture, row } from '../../engine';
import { t } from '../../tables';

const linkColor = '#dd6f0d';
const paragraphStyle = { x: 15, width: 606, look: 'paper', wrap: true, leading: 5 } as const;
const points = [
  '1.为向您提供游戏相关基本功能，我们会收集、使用必要的信息;',
  '2.基于您的明示授权下，我们有可能会获取您的存储权限(以记录游戏内的操作日志)、设备号信息(以保障您的账号安全)等信息，您有权拒绝或取消授权;',
  '3.我们会采取业界先进的安全措施保护您的信息安全。',
];

/** What the player has to accept before anything is loaded. */
export class PrivacyPolicyPanel extends DocumentPanel {
  readonly introduction = markup(this.sheet, { ...paragraphStyle, text: t('隐私协议引言'), y: 15 });
  readonly documents = row(this.sheet, { x: 15, y: 176, space: 8 });
  readonly txtPolicy: Node;
  readonly txtPrivacy: Node;
  readonly btnRefuse = this.addButton(t('拒绝'), 'blue', -160);
  readonly btnAgree = this.addButton(t('同意'), 'yellow', 160);

  constructor() {
    super(ofOperator('协议和隐私政策'));
    // The row places its children as they are added, so the order of these calls is the order of
    // the words in the sentence.
    const say = (text: string) => label(this.documents, { text: t(text), look: 'paper' });
    say('点击查看');
    this.txtPolicy = this.link(ofOperator('用户协议'));
    say('和');
    this.txtPrivacy = this.link(t('隐私政策'));
    say('句号');
    // Needs all the words in place, as it measures the whole line. A line wider than 606 shrinks
    // to fit, 808 giving a scale of 0.75; a shorter one keeps its size.
    this.documents.scale.set(Math.min(1, paragraphStyle.width / this.documents.width));
    let y = 220;
    // Paragraphs are stacked by their measured height with a gap of 8: one that is 50 high at 220
    // puts the next at 278, so longer translations push the rest down.
    for (const text of ['特向您说明如下:', ...points])
      y += markup(this.sheet, { ...paragraphStyle, text: t(text), y }).textHeight + 8;
    const device = picture(this.sheet, {
      src: 'protocol/phonebg.png',
      slice: '20,20,20,20',
      centerX: 0,
      y: 468,
      width: 420,
      height: 95,
    });
    picture(device, { src: 'protocol/phone.png', x: 16, centerY: 0 });
    label(device, { text: t('设备信息'), look: 'paper', x: 100, y: 16 });
    label(device, {
      text: t('存储和读取手机设备IMEI状态信息权限'),
      look: 'paperSmall',
      x: 100,
      y: 52,
      width: 310,
      height: 26,
      overflow: 'shrink',
    });
  }

  private link(text: string): Node {
    // The box is returned and not the label, so listeners must be put on the box; it reaches 25
    // beyond the text above and below.
    const name = label(this.documents, { text, look: 'paper', color: linkColor, bold: true });
    // Fingers are wider than a line of text.
    return box(name, { y: -25, width: name.width, height: name.height + 50 });
  }
}

/** Confirms a refusal of the terms: the player goes back to them, or quits. */
export class PrivacyPolicyClosePanel extends DocumentPanel {
  readonly btnBack = this.addButton(t('返回'), 'yellow', 160);
  readonly btnQuit = this.addButton(t('退出游戏'), 'blue', -160);

  /**
   * The names are seen from the refusal: confirm runs when the player quits, cancel when the
   * player goes back.
   */
  constructor({ confirm, cancel }: { confirm?: () => void; cancel?: () => void } = {}) {
    super(t('提示'), { height: 400 });
    const { width, height } = this.sheet;
    const middle = { width: width - 30, height, align: 'center', valign: 'middle' } as const;
    label(this.sheet, { ...paragraphStyle, ...middle, text: t('如您拒绝，将无法进入游戏。'), look: 'paperTitle' });
    this.btnBack.on('tap', () => {
      cancel?.();
      this.closePanel();
    });
    this.btnQuit.on('tap', () => {
      // Runs before quitGame, which may leave no chance for anything after it.
      confirm?.();
      quitGame();
    });
  }
}
