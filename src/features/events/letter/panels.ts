/*
 * A table of two letters with their pictures and commands, and the two windows built from an
 * entry: the envelope and the page with the gifts. The windows send nothing themselves; the worker
 * attaches handlers to `sp` and the buttons and takes the commands from the same entry. That keeps
 * a letter's pictures and requests together.
 */
import { CloseType, entityOf, StageClosePanel, setComponentRed } from '../../../common';
import { Rewards } from '../../../common/eventWindow';
import { button, ease, picture, tween } from '../../../engine';
import { ActivityEnum, type Reply } from '../../../protocol';
import { AppConfig, t } from '../../../tables';

/** The letters by the ids of their activities. */
export const letters = {
  [ActivityEnum.Activity_NEW_LETTER]: {
    envelope: 'latter_bg.png',
    seal: 'letter/ox_head.png',
    sealY: 6,
    page: 'latter_content_bg.png',
    info: 'PLAYER_LETTER_INFO',
    open: 'OPEN_LETTER',
    get: 'PLAYER_LETTER_GET',
  },
  [ActivityEnum.Activity_LAST_LETTER]: {
    envelope: 'letter_bg.png',
    seal: 'letter/open_icon.png',
    sealY: 90,
    page: 'latter_content_bg1.png',
    info: 'THE_PLAYER_LETTER_INFO',
    open: 'THE_OPEN_LETTER',
    get: 'THE_PLAYER_LETTER_GET',
  },
} as const;
/**
 * `as const` keeps the command names as literals, so a `Letter` carries exact names and not just
 * strings.
 */
export type Letter = (typeof letters)[keyof typeof letters];

/** The envelope, with a seal that pulses. */
export class LetterPanel extends StageClosePanel {
  /**
   * Gives the worker the whole frame to listen on; the seal is not touchable, so it does not take
   * the tap.
   */
  readonly sp = this.frame;

  constructor({ envelope, seal: src, sealY }: Letter) {
    super({ picture: AppConfig.BG_URL + envelope, closeType: CloseType.shade });
    const seal = picture(this.body, { src, centerX: 0, centerY: sealY, touchable: false });
    // The origin depends on the picture's size, which may not be known yet. It is set at once for
    // a picture that is already loaded and again on 'ready'; without it the seal would pulse from
    // its corner.
    const center = () => seal.origin.set(seal.width / 2, seal.height / 2);
    seal.on('ready', center);
    center();
    // Half of each cycle is rest: 250 to grow and 250 to shrink, then 500 of waiting.
    tween(seal).to({ scale: 1.15 }, 250, ease.linear).to({ scale: 1 }, 250, ease.linear).wait(500).repeat();
  }
}

/** The letter's page, with its gifts. */
export class LetterContentPanel extends StageClosePanel {
  readonly btn = button(this.body, { look: 'blue', text: t('领取'), width: 240, centerX: 0, bottom: 60 });
  /** Would lead to the growth report; hidden, because neither letter offers it. */
  readonly growupBtn = button(this.body, {
    look: 'yellow',
    text: t('我的历程'),
    width: 170,
    right: 30,
    bottom: 60,
    visible: false,
  });

  constructor({ page }: Letter, { receive, rewardlist }: Reply<'PLAYER_LETTER_INFO'>) {
    super({ picture: AppConfig.BG_URL + page, closeType: CloseType.shade });
    // Any value but 0 blocks the button, so gifts that were already received can't be requested
    // again from here.
    this.btn.disabled = receive !== 0;
    new Rewards(this.body, { centerX: 0, bottom: 170, size: 100, space: 14 }).setItems(rewardlist.map(entityOf));
  }

  setTip(isLit: boolean): void {
    setComponentRed(this.btn, isLit);
  }
}
