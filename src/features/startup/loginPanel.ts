/*
 * Lays out the log-in form inside a node that covers the whole stage. The worker listens to the
 * buttons and the password field, and reads the texts typed here.
 */
import { button, input, label, Node, picture } from '../../engine';
import { app } from '../../framework';
import { ColorEnum, t } from '../../tables';

/** Account and password; hidden while a visitor gets in without either. */
export class LoginPanel extends Node {
  /**
   * A node of its own, so that the worker can hide the whole form while the panel around it stays.
   */
  readonly form = new Node(this, { centerX: 0, y: app.posMove, width: 720, height: 1280 });
  readonly frame = picture(this.form, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    x: 32,
    y: 270,
    width: 656,
    height: 400,
  });
  readonly sheet = picture(this.form, {
    src: 'library/centerbg.png',
    slice: '40,40,40,40',
    x: 52,
    y: 300,
    width: 616,
    height: 210,
  });
  /**
   * `field` adds to `form`, so `form` must be initialized first. Rows are 60 high: this one ends
   * at 395, and the next begins at 420.
   */
  readonly account = this.field(335, t('账号'), t('请输入账号'));
  readonly password = this.field(420, t('密码'), t('请输入密码'), true);
  readonly btnLogin = button(this.form, { look: 'yellow', text: t('登录'), x: 380, y: 565, width: 240 });
  readonly btnVisit = button(this.form, { look: 'blue', text: t('游客登录'), x: 100, y: 565, width: 240 });

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
  }

  /**
   * The input is inset by 16 on both sides of its background: 200 + 16 = 216, and 440 - 32 = 408.
   */
  private field(y: number, name: string, prompt: string, password = false) {
    label(this.form, {
      text: name,
      look: 'paper',
      size: 25,
      x: 80,
      y,
      height: 60,
      width: 110,
      valign: 'middle',
      overflow: 'shrink',
    });
    picture(this.form, { src: 'library/input_bg.png', slice: '20,20,20,20', x: 200, y, width: 440, height: 60 });
    return input(this.form, {
      x: 216,
      y,
      width: 408,
      height: 60,
      size: 25,
      color: ColorEnum.COLOR_WORD_TEXT,
      limit: 32,
      prompt,
      password,
    });
  }
}
