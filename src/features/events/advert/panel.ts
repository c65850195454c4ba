/*
 * Draws the advert chest window and the alert with the items won in a turn. The worker passes in
 * the chest's state: `setInfo` fills the prizes, the ladder and the daily bar, while `showCount`
 * touches only what changes with time, so a countdown can repeat it without rebuilding the
 * roulette. `turnTo` plays a turn and ends with '.complete', on which the worker waits before it
 * shows the winnings.
 */
import {
  CloseType,
  ConfirmItemsPanel,
  changeSecondToMinuteString,
  checkNewDice,
  GiftElement,
  type Item,
  progressBar,
  richText,
  StageClosePanel,
  secondsLeft,
  timeLeft,
} from '../../../common';
import { RewardLadder, StepReward } from '../../../common/eventWindow';
import { button, label, markup, type Node, picture } from '../../../engine';
import type { AdvertisingBoxVo } from '../../../model';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { Roulette } from './roulette';

const width = 680;
/**
 * `as const` keeps 'center' a literal type when this is spread into the options below.
 */
const line = { width, align: 'center', centerX: 0 } as const;
const card = { slice: '24,24,24,24', x: 24, width: 632 };

/** Prizes for watching adverts. Emits '.complete' when a turn has shown its prize. */
export class AdvertiseChestPanel extends StageClosePanel {
  private readonly newTime = markup(this.body, { ...line, look: 'caption', y: 240, height: 26 });
  private readonly newPlayer = picture(this.body, { src: 'advertisechest/newplayer.png', right: 30, y: 234 });
  readonly ladder = new RewardLadder(this.body, { x: 40, y: 270, width: 600, marker: 'always' });
  /** The prize whose odds are raised. */
  readonly roleImg = picture(this.body, { centerX: 0, y: 436, width: 480, height: 140, fit: 'inside', touchable: true });
  readonly btnWatch = button(this.body, { skin: 'advertisechest/btn_watch.png', centerX: 0, y: 586 });
  private readonly critTip = picture(this.body, { src: 'advertisechest/crit_tip_img.png', x: 60, y: 598 });
  private readonly pauseTxt = label(this.body, { ...line, look: 'emphasis', y: 650 });
  private readonly countTxt = markup(this.body, { ...line, look: 'amount', y: 682, height: 30 });
  private readonly ground = picture(this.body, { ...card, src: 'library/task_grand.png', y: 724, height: 150 });
  private readonly roulette = new Roulette(this.ground, { x: 23, y: 12 });
  /**
   * Lies over the place of `countTxt` and starts hidden; `turnTo` shows one or the other, not
   * both.
   */
  private readonly critBanner = picture(this.body, { src: 'advertisechest/crit_bg.png', centerX: 0, y: 678, visible: false });
  private readonly today = picture(this.body, { ...card, src: 'library/task_open.png', y: 882, height: 126 });
  private readonly bar = progressBar(this.today, { x: 24, y: 62, width: 470, height: 30 });
  readonly reward = new StepReward(this.today, { right: 22, y: 14, size: 92 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}advertisebg.png`, closeType: CloseType.shade });
    this.btnHelp.set({ x: width - 84, y: 446 });
    label(this.today, { look: 'amount', text: t('今日进度奖：'), x: 28, y: 24 });
    label(this.critBanner, { look: 'value', text: t('暴击X2'), width: 260, height: 50, align: 'center', valign: 'middle' });
  }

  /** `framedIndex`: the prize in the frame. */
  setInfo(chest: AdvertisingBoxVo, framedIndex: number): void {
    const { cannum, nummax, num, icon, article, basecolor, endarticle, endstatus, issuetask, hasnum, newstatus } = chest;
    this.countTxt.text = richText('今天可观看次数x', [cannum, nummax]);
    // A maximum of 0 would make this NaN, so the bar is left empty; 3 of 10 gives 0.3.
    this.bar.value = nummax ? num / nummax : 0;
    this.bar.text = `${num}/${nummax}`;
    // Without an icon the source stays empty instead of becoming the bare folder address.
    this.roleImg.src = icon && AppConfig.BG_URL + icon;
    this.reward.setInfo({ item: endarticle[0], state: endstatus });
    // The roulette ignores this while it turns, so a reply that arrives during a turn can't
    // replace the moving cells.
    this.roulette.setInfo(article, basecolor, framedIndex);
    // The order must stay that of `issuetask`, because the ladder's '.select' gives back a
    // position in it. Only the first reward of a step is shown.
    const steps = issuetask.map((step) => ({ needed: step.num, item: step.rewards[0], state: step.status }));
    this.ladder.setInfo(steps, hasnum);
    this.newPlayer.visible = newstatus === 0;
  }

  showCount({ cannum, cdstatus, cdtime, crit, issueendtime }: AdvertisingBoxVo): void {
    this.btnWatch.disabled = cannum <= 0 || cdstatus === 1;
    // The text goes blank when the time reaches 0, but the button stays disabled as long as
    // `cdstatus` is 1, which lasts until fresh info comes.
    this.pauseTxt.text = cdstatus === 1 && cdtime > 0 ? changeSecondToMinuteString(secondsLeft(cdtime)) : '';
    // The hint shows only when a turn could be taken right now: views left, a critical turn due
    // and no cooldown.
    this.critTip.visible = cannum > 0 && crit === 1 && cdstatus === 0;
    this.newTime.visible = issueendtime > 0;
    this.newTime.text = richText('距离新手赠礼结束x', timeLeft(issueendtime), ColorEnum.COLOR_RED_TEXT);
  }

  /**
   * The first callback runs when the strip stops and swaps the counter for the banner if `crit` is
   * 1. The second runs after a short pause, restores the counter and only then emits, so listeners
   * find the panel back in its normal state.
   */
  turnTo(index: number, crit: number): void {
    this.roulette.turnTo(
      index,
      () => {
        this.critBanner.visible = crit === 1;
        this.countTxt.visible = crit !== 1;
      },
      () => {
        this.critBanner.visible = false;
        this.countTxt.visible = true;
        this.emit('.complete');
      },
    );
  }
}

/** The items that a turn has won. After a critical turn the second item is the extra share. */
export class AdvertiseRewardPanel extends ConfirmItemsPanel {
  constructor(items: Item[], crit: number) {
    const content = {
      title: t('恭喜获得'),
      items,
      cell: (parent: Node, item: Item) => {
        const cell = new GiftElement(parent);
        cell.setInfo(item);
        // Compares the objects, not their ids: both shares may be the same article, and only the
        // second is to be marked. With a single item, `items[1]` is undefined and no cell matches.
        if (crit === 1 && item === items[1]) picture(cell, { src: 'advertisechest/crit_extra.png', centerX: 0, top: -14 });
      },
    };
    super(content, checkNewDice);
  }
}
