/*
 * Draws the crown chest as closed, filling, ready or claimed. One call to setInfo derives the case
 * from the state and sets every part anew, so nothing is left over from the case before. The clock
 * has its own method, which lets the time be refreshed without touching the rest.
 */
import { changeSecondToHourString, EffectDirectMove, progressBar, setComponentRed } from '../../../common';
import { box, label, mask, Node, picture } from '../../../engine';
import type { CrownState } from '../../../model';
import { runState } from '../../../model';
import { RewardState } from '../../../protocol';
import { AppConfig, t } from '../../../tables';

const size = { width: 340, height: 110 };
const lightPause = 3000;

/** The crown chest: won crowns fill it. */
export class CrownGrid extends Node {
  private readonly bg = picture(this);
  private readonly progress = box(this, size);
  private readonly bar = progressBar(this.progress, { x: 101, y: 52, width: 222, height: 32 });
  readonly icon = picture(this.progress, { src: 'library/icon_crown.png', x: 8, y: -12, width: 92, height: 92, fit: 'grow' });
  private readonly levelPlate = picture(this.progress, {
    src: 'hall/itemnum_bg.png',
    slice: '0,20,0,20',
    x: 14,
    y: 68,
    width: 80,
    height: 26,
  });
  private readonly levelTxt = label(this.levelPlate, {
    look: 'small',
    size: 17,
    x: 5,
    width: 70,
    height: 26,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  /**
   * The light sweeps inside this box, which lies over the chest and therefore takes no taps.
   */
  private readonly clipArea = box(this, { ...size, touchable: false });
  private readonly light = new EffectDirectMove(this.clipArea, 'scene/chest_light.png', size.width, lightPause);
  private readonly clock = picture(this, {
    src: 'hall/itemnum_bg.png',
    slice: '0,20,0,20',
    width: 124,
    height: 32,
    right: 8,
    y: -14,
  });
  private readonly timeTxt = label(this.clock, { look: 'caption', width: 124, height: 32, align: 'center', valign: 'middle' });

  constructor(parent: Node) {
    super(parent, size);
    mask(this.clipArea, { rect: { x: 6, y: 6, width: size.width - 12, height: size.height - 18, radius: 14 } });
  }

  setInfo(state: CrownState): void {
    const { open, crownstatus, crownsum, needcrown, crownlevel, background } = state;
    // Here an open of 1 means that the chest is closed, and this outranks the crown status in the
    // choices below.
    const isClosed = open === 1;
    const isReady = !isClosed && crownstatus === RewardState.ready;
    const isDone = crownstatus === RewardState.claimed;
    // An empty background stays empty instead of becoming the bare folder address.
    const ground = background && AppConfig.BG_URL + background;
    this.bg.src = isClosed ? 'scene/crown_close_bg.png' : isReady ? 'scene/crown_get.png' : ground;
    this.progress.visible = !isClosed && !isReady;
    // A claimed chest shows a full bar whatever the sums say; otherwise 3 of 10 crowns give 0.3.
    this.bar.value = isDone ? 1 : crownsum / needcrown;
    this.bar.text = isDone ? t('已完成') : `${crownsum}/${needcrown}`;
    this.levelTxt.text = t('x级', [crownlevel]);
    this.clipArea.visible = isReady;
    // The same node is used for every state, so the effect has to be stopped when the chest is no
    // longer ready.
    if (isReady) this.light.playEffect();
    else this.light.stopEffect();
    setComponentRed(this, isReady && runState.getTipOpen());
    this.showTime(state);
  }

  /**
   * The remaining time is in milliseconds and is rounded down: 61500 shows as 61 seconds. At zero
   * or below the clock is hidden.
   */
  showTime({ crowncd }: CrownState): void {
    this.clock.visible = crowncd > 0;
    this.timeTxt.text = changeSecondToHourString(Math.floor(crowncd / 1000));
  }
}
