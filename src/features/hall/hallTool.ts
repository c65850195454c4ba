/*
 * Builds the tab bar and keeps its look in step with the chosen page. A tap on a button only emits
 * '.scene.function.select' with the button's index; the bar itself changes when selectIndex is
 * called, which resizes each button and then moves the highlight. The battle button also runs an
 * idle timer, restarted by taps and by selection, that ends in a pointing hint.
 */
import { HallCollection, MusicPlayer, TutorEffect } from '../../common';
import { box, ease, label, movie, Node, picture, row, stage, timers, tween } from '../../engine';
import { app } from '../../framework';
import { userInfo } from '../../model';
import { AppConfig, isInTutorial } from '../../tables';

const selectedWidth = 170;
const gap = 3;
/** How far the chosen button rises above the bar. */
const rise = 10;
const iconTop = 14;
const slideTime = 200;
/**
 * Milliseconds without a tap before the hint appears.
 */
const pointerDelay = 10_000;
/** The last league in which idle players are pointed back to the battles. */
const lastGuidedRank = 5;

/** The button of a page. */
export class HallBtnElement extends Node {
  private readonly line = picture(this, { src: 'hall/icon_line.jpg', height: AppConfig.BH, touchable: false });
  private readonly iconSp = box(this, { width: 95, height: 83, y: iconTop });
  private readonly icon = picture(this.iconSp, { width: 95, height: 83 });
  /**
   * Anchored at its middle, so x is half the 95 pixels of the icon box.
   */
  private readonly iconAni = movie(this.iconSp, {
    interval: 125,
    anchorX: 0.5,
    anchorY: 0.5,
    x: 47.5,
    y: 24,
    playing: false,
    visible: false,
  });
  private readonly words = picture(this, { centerX: 0, y: 73, visible: false });
  private readonly numbg = picture(this, { src: 'hall/numtips.png', y: 4, visible: false });
  private readonly numTxt = label(this.numbg, {
    look: 'caption',
    size: 21,
    width: 36,
    height: 34,
    align: 'center',
    valign: 'middle',
  });
  /** Reaches no higher than the space that pages leave above the bar. */
  private readonly bubble = picture(this, { name: 'shopBubble', x: 2, y: -14, visible: false });
  private readonly tip = picture(this, { src: 'hall/newtips.png', y: 6, visible: false });
  private pointAni: TutorEffect | undefined;
  /**
   * Kept because taps on the stage restart the idle timer without telling which page is chosen.
   */
  private isSelected = false;

  constructor(
    readonly type: number,
    readonly index: number,
  ) {
    super(null, { height: AppConfig.BH, touchable: true });
    this.icon.src = `hall/tool_icon_${type}.png`;
    this.words.src = `hall/tool_word_${type}.png`;
    this.iconAni.atlas = `${AppConfig.RES_URL}effect/hallBtn_${type}.atlas`;
    this.on('tap', () => {
      MusicPlayer.playSound('btnclick');
      this.emit('.scene.function.select', index);
    });
    // Listens on the stage rather than on the button, so a tap elsewhere counts as activity too.
    // Only the battle button subscribes.
    if (type === HallCollection.Function_Hall_Fight) stage.on('tap', this.guideLater, this);
  }

  set selectIndex(position: number) {
    const isSelected = position === this.index;
    // The unselected buttons share what the chosen one leaves, less a gap each. On a stage 720
    // wide with six pages that is (720 - 170) / 5 - 3 = 107, and 170 + 5 * (107 + 3) fills the 720
    // again.
    const narrow = (app.StageWidth - selectedWidth) / (HallCollection.Main_Fun_Arr.length - 1) - gap;
    this.width = isSelected ? selectedWidth : narrow;
    this.words.visible = this.iconAni.visible = isSelected;
    this.icon.visible = !isSelected;
    if (isSelected) this.iconAni.play();
    else this.iconAni.stop();
    this.line.x = this.width;
    // These positions depend on the width set above: at 170 the icon box starts at 37.5.
    this.iconSp.x = (this.width - 95) / 2;
    this.numbg.x = this.tip.x = this.width - 38;
    this.isSelected = isSelected;
    this.guideLater();
  }

  refreshTip(): void {
    this.tip.visible = HallCollection.getTipByType(this.type);
  }

  /**
   * The new-mark takes precedence over the count. Its state is read at this moment only, so
   * refreshTip has to run before the count is set.
   */
  set num(count: number) {
    this.numbg.visible = count > 0 && !this.tip.visible;
    this.numTxt.text = count;
  }

  /**
   * Zero hides the bubble and leaves its last picture in place; a positive kind selects the
   * picture.
   */
  set bubbleType(type: number) {
    this.bubble.visible = type > 0;
    if (type > 0) this.bubble.src = `hall/bubble_tip_${type}.png`;
  }

  checkOpen(): void {
    this.icon.grey = !HallCollection.isOpen(this.type);
  }

  /** Points at the button of the battle page when the player has been idle on another page for a while. */
  private guideLater(): void {
    if (this.type !== HallCollection.Function_Hall_Fight) return;
    // Clearing first keeps at most one timer pending, so each call starts the full wait again and
    // takes down a hint already on show.
    timers.clear(this, this.guide);
    if (this.pointAni) this.pointAni.show = false;
    if (!isInTutorial() && userInfo.rank <= lastGuidedRank && !this.isSelected) timers.once(pointerDelay, this, this.guide);
  }

  private guide(): void {
    // Created on first need and reused. The position is set each time, since the button's width
    // changes with the selection.
    this.pointAni ??= new TutorEffect(this, 1);
    this.pointAni.position.set(this.width / 2, this.height / 2);
    this.pointAni.show = true;
  }
}

/** The buttons of the hall's pages, along the lower edge. */
export class HallTool extends Node {
  /** Its soft edges lie outside the screen. */
  readonly bg = picture(this, {
    src: 'hall/halltoolbg.jpg',
    slice: '10,10,10,10',
    x: -4,
    width: app.StageWidth + 8,
    height: AppConfig.BH + 4,
    touchable: false,
  });
  readonly selectBg = picture(this, {
    src: 'hall/halltoolselectbg.jpg',
    slice: '30,27,30,27',
    width: selectedWidth,
    height: AppConfig.BH + rise,
    y: -rise,
    touchable: false,
  });
  readonly hbox = row(this, { space: gap });
  /**
   * Needs hbox, so it must stay below that field. A button's index is its place in Main_Fun_Arr,
   * the same number that selectIndex expects.
   */
  readonly buttons = HallCollection.Main_Fun_Arr.map((type, index) => this.hbox.add(new HallBtnElement(type, index)));

  constructor() {
    super(null, { width: app.StageWidth, height: AppConfig.BH, touchable: true });
  }

  /**
   * The position must be an index of an existing button, as its x is read without a check. Pass
   * false for slide to place the highlight at once.
   */
  selectIndex(position: number, slide = true): void {
    for (const button of this.buttons) button.selectIndex = position;
    // Read after the loop, because the new widths shift the buttons: with 107 wide neighbours, the
    // third one starts at 2 * (107 + 3) = 220.
    const { x } = this.buttons[position];
    // A slide still running would go on moving the highlight towards the old button.
    tween.cancel(this.selectBg);
    if (slide) tween(this.selectBg).to({ x }, slideTime, ease.quadOut);
    else this.selectBg.x = x;
  }

  checkOpen(): void {
    for (const button of this.buttons) button.checkOpen();
  }

  refreshTip(): void {
    for (const button of this.buttons) button.refreshTip();
  }

  /**
   * Does nothing if Main_Fun_Arr holds no dice page; setBubble treats the shop the same way.
   */
  setDiceUpNum(count: number): void {
    const dice = this.buttonOf(HallCollection.Function_Hall_Dice);
    if (dice) dice.num = count;
  }

  setBubble(kind = 0): void {
    const shop = this.buttonOf(HallCollection.Function_Hall_Shop);
    if (shop) shop.bubbleType = kind;
  }

  private buttonOf = (type: number) => this.buttons.find((button) => button.type === type);
}
