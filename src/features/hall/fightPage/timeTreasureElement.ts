/*
 * Draws one chest slot in its states: empty, locked, queued, unlocking or ready. The owner passes
 * a chest and the whole list to setInfo, which chooses between drawing at once and letting a new
 * chest fly in first. Between such calls refreshTime changes only the countdown. The stored chest
 * links these paths, and it is also what a tap emits.
 */
import { changeSecondToHourString, durationInWords } from '../../../common';
import { ease, label, Node, type Point, picture, tween } from '../../../engine';
import type { ChestInfo, ChestList } from '../../../model';
import { AdvertisementCollection } from '../../../model';
import { ChestState } from '../../../protocol';
import { ColorEnum, isInTutorial, t } from '../../../tables';

const size = { width: 146, height: 188 };
const middle = { width: size.width, align: 'center', valign: 'middle' } as const;
/** Where the chest stands, by the middle of its foot. */
const place = { x: 73, y: 136 };
/**
 * Length of the flight alone; the squash and stretch after landing add 170 each, so the state
 * appears after 300 + 170 + 170 = 640.
 */
const flightTime = 300;

/** A place for a chest won in battle. A tap emits '.select' with the chest. */
export class TimeTreasureElement extends Node {
  private readonly emptyBg = picture(this, { ...size, src: 'scene/chest_bg_0.png', slice: '15,15,15,15' });
  private readonly itemBg = picture(this, { ...size, slice: '15,15,15,15' });
  private readonly bottomBg = picture(this.itemBg, {
    src: 'scene/bg_white.png',
    slice: '0,15,0,15',
    width: size.width,
    bottom: 8,
  });
  private readonly timeTxt = label(this.itemBg, { ...middle, look: 'caption', y: 142, height: 34, overflow: 'shrink' });
  private readonly chest = picture(this, { ...place, width: 120, height: 120, pivotX: 60, pivotY: 120, fit: 'inside' });
  private readonly titleImg = picture(this, { centerX: 0, y: -4 });
  /**
   * Undefined for an empty slot, which therefore emits '.select' without a chest.
   */
  private vo: ChestInfo | undefined;
  /** Whether the slot was last shown empty. Only then does a new chest fly in. */
  private wasEmpty = false;

  constructor(
    parent: Node,
    /** The point of the stage from which new chests fly in. */
    private readonly source: () => Point,
  ) {
    super(parent, { ...size, touchable: true });
    picture(this.emptyBg, { src: 'scene/chest_none.png', centerX: 0, y: 34 });
    label(this.emptyBg, { ...middle, look: 'hint', size: 21, color: '#b9c8f4', text: t('宝箱位'), y: 126, height: 40 });
    this.on('tap', () => this.emit('.select', this.vo));
  }

  setInfo(vo: ChestInfo | undefined, list: ChestList): void {
    const chest = vo?.treasure ? vo : undefined;
    // Must be worked out before wasEmpty is overwritten below. A chest in the very first call does
    // not fly, since wasEmpty starts as false; after a call with an empty slot the next chest
    // does.
    const arrives = !!chest && this.wasEmpty && !isInTutorial();
    this.vo = chest;
    this.wasEmpty = !chest;
    this.emptyBg.visible = !chest;
    this.itemBg.visible = !!chest;
    this.chest.src = chest?.article?.iconUrl ?? '';
    if (arrives) this.flyIn(() => this.showState(list));
    else this.showState(list);
  }

  /**
   * Changes nothing unless the chest is unlocking, so the texts for ready, queued and locked
   * chests stay as showState set them.
   */
  refreshTime(): void {
    if (this.vo?.state === ChestState.unlocking) this.timeTxt.text = changeSecondToHourString(this.vo.time);
  }

  /**
   * Reads the stored chest when it runs, not when the flight began, so a slot emptied during the
   * flight ends up without texts.
   */
  private showState({ isopen, isqueue }: ChestList): void {
    const { vo, itemBg, titleImg, timeTxt } = this;
    titleImg.src = '';
    this.bottomBg.visible = timeTxt.visible = !!vo;
    if (!vo) return;
    timeTxt.color = vo.state === ChestState.ready ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
    if (vo.state === ChestState.locked) {
      itemBg.src = 'scene/chest_bg_1.png';
      // When a chest is already opening and the queue is free, the slot offers queueing; otherwise
      // it shows the unlock picture.
      titleImg.src = isopen && !isqueue ? 'scene/chest_queue.png' : 'scene/chest_unlock.png';
      timeTxt.text = durationInWords(vo.time);
    } else if (vo.state === ChestState.ready) {
      itemBg.src = 'scene/chest_bg_3.png';
      timeTxt.text = t('可领取');
    } else {
      itemBg.src = 'scene/chest_bg_2.png';
      timeTxt.text = t('排队中');
      // The queue text is written first and replaced by the countdown only if the chest is
      // unlocking, which splits the two remaining states.
      this.refreshTime();
      const canHurry = vo.advertising === 0 && AdvertisementCollection.getAdOpen(AdvertisementCollection.CHEST_COUNT);
      // The advert picture needs all three: an unlocking chest, advertising at 0 and the advert
      // position open.
      if (vo.state === ChestState.unlocking && canHurry) titleImg.src = 'scene/chest_ad.png';
    }
  }

  private flyIn(done: () => void): void {
    const { chest, itemBg, bottomBg, timeTxt, titleImg } = this;
    const { x, y } = this.source();
    // The slot keeps the empty background with texts and title hidden until the landing, when the
    // callback draws the real state.
    itemBg.src = 'scene/chest_bg_0.png';
    bottomBg.visible = timeTxt.visible = false;
    titleImg.src = '';
    // A flight still running on this picture would otherwise compete with the new one for position
    // and scale.
    tween.cancel(chest);
    // The start point is given in stage coordinates and must be converted to the slot's own before
    // the chest is placed.
    chest.set({ ...this.fromStage(x, y), scale: 0.3 });
    tween(chest)
      .to({ ...place, scale: 1 }, flightTime)
      .to({ scaleY: 0.7 }, 170, ease.quadOut)
      .to({ scaleY: 1 }, 170, ease.quadIn)
      .call(done);
  }
}
