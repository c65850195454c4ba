/*
 * Presents an offer with a poster, a moving shine and the time left, and reports a tap on the buy
 * button through the `confirm` callback. `startup` loads the poster before it opens the window,
 * and the owner then drives `countDown`. The window closes after a tap or when the time has run
 * out.
 */
import { CloseType, EffectDirectMove, richText, StageClosePanel, timeLeft } from '../../common';
import { assets, button, label, markup, Node, picture } from '../../engine';
import { AppConfig, t } from '../../tables';
import { showOffer, type Token, tokenOffer } from './offer';

/** The token's offer in a framed window. No screen opens it: the crown pass starts `BoxTokenModule`. */
export class BuyTokenPanel extends StageClosePanel {
  private readonly poster = picture(this.body, { centerX: 0, y: 99 });
  private readonly prize = picture(this.body, { src: 'library/league_buy_12000.png', centerX: 0, y: 500 });
  private readonly clipArea = new Node(this.prize, { x: 85, y: 10, width: 150, height: 150, touchable: false });
  private readonly shine = new EffectDirectMove(this.clipArea, 'scene/chest_light.png', 150);
  private readonly timeTxt = markup(this.body, { look: 'amount', y: 902, width: this.width, height: 32, align: 'center' });
  private readonly btn = button(this.body, { look: 'yellow', width: 240, centerX: 0, y: 936 });
  private readonly txt = label(this.body, { look: 'caption', centerX: 0, bottom: 20 });
  /**
   * Milliseconds left, taken from the token once and then lowered by `countDown` alone.
   */
  private times: number;
  private isSeasonOver = false;

  constructor(token: Token, confirm: (token: Token, isSeasonOver: boolean) => void) {
    super({ height: 1069, closeType: CloseType.button, title: t('黄金令牌') });
    this.times = token.times;
    this.clipArea.clip = true;
    this.txt.text = token.desc;
    showOffer(this.btn, tokenOffer(token));
    // The callback runs before the window closes, and is told whether the countdown had already
    // ended.
    this.btn.on('tap', () => {
      confirm(token, this.isSeasonOver);
      this.closePanel();
    });
    // Ends the shine together with the window it moves in.
    this.on('.remove', () => this.shine.stopEffect());
  }

  /** Opens the window as soon as its picture is there. */
  async startup(): Promise<void> {
    const poster = { url: `${AppConfig.BG_URL}crown_banner.png`, kind: 'picture' as const };
    await assets.load([poster]);
    // Registered after the load has finished, so each load that succeeded is matched by one
    // release.
    this.onDestroy(() => assets.release([poster]));
    this.poster.src = poster.url;
    this.openAlert();
    this.shine.playEffect();
  }

  /** To be called every second: the window has no timer of its own. */
  countDown(): void {
    // From 2500 the calls give 1500, 500 and -500, and the third one closes the window.
    this.times -= 1000;
    this.timeTxt.text = richText('离主题季结束还有x', timeLeft(this.times));
    if (this.times > 0) return;
    // Set before closing, so that a tap handled after this point passes true to `confirm`.
    this.isSeasonOver = true;
    this.closePanel();
  }
}
