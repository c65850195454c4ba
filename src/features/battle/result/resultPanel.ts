/*
 * Builds the screen that ends a battle. The constructor lays out banners, totals and buttons;
 * setInfo fills them from the server's reply, lets showOutcome add the rewards, and only then puts
 * the panel on the UI layer. After some ranked battles an advert is offered for a limited time:
 * the tap is emitted to the owner, who calls getWatchReward once the reward is granted. Confirming
 * runs the callback and destroys the panel.
 */
import { entityOf, type Item, MusicPlayer, PackageGrid } from '../../../common';
import { type Button, button, clock, column, type Label, label, Node, picture, row, shape, timers } from '../../../engine';
import { app } from '../../../framework';
import { AdvertisementCollection } from '../../../model';
import { FightTypeEnum, Owner, type Reply, RoomType, startingLives } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import type { PVPFightData } from '../model/fightData';
import { type CombatStaticsVo, CombatStatisticsPanel } from './combatStatistics';
import { ResultLabel, ResultVictory } from './resultLabel';

/**
 * In milliseconds, like the clock it is added to.
 */
const offerTime = 30_000;
const cellSize = 88;
const rewardsWidth = 680;

/** A reward; a chest that found no room says so in place of its count. */
export class ResultReward extends PackageGrid {
  private readonly mask88 = picture(this, {
    src: 'scene/icon_mask.png',
    slice: '13,13,13,13',
    width: cellSize,
    height: cellSize,
  });

  constructor(parent: Node | null, item: Item) {
    super(parent, { width: cellSize, height: cellSize });
    // Only a dice chest with a count of zero or none is covered; other items without a count look
    // as usual.
    this.mask88.visible = !!entityOf(item).article?.isdicechest && !item.num;
    // Settled before setInfo draws the item, so that no count shows under the notice.
    this.showNum = !this.mask88.visible;
    const text = { text: t('宝箱位已满'), look: 'danger', size: 18, wrap: true, align: 'center', valign: 'middle' } as const;
    label(this.mask88, { ...text, width: cellSize, height: cellSize });
    this.setInfo(item);
  }
}

function rewardRow(parent: Node, items: readonly Item[]): void {
  const box = row(parent, { space: 9 });
  for (const item of items) new ResultReward(box, item);
}

/**
 * Returns the group so that the caller can hide it, as the advert's rewards are until they are
 * granted. Without a colour the title keeps that of its look.
 */
function rewardGroup(parent: Node, items: readonly Item[], title: string, color?: string): Node {
  const group = column(parent, { space: 8, align: 'center' });
  label(group, { look: 'amount', text: title, color });
  rewardRow(group, items);
  return group;
}

/** Shows the winner and the rewards over the battlefield until the player leaves. Emits '.add.friend' and '.watch.advert'. */
export class PVPFightResultPanel extends Node {
  /** The column between the banners and the buttons: a new node is placed below those already there. */
  protected readonly outcome: Node;
  protected readonly oppoLabel: ResultLabel;
  protected readonly oppoResult: ResultVictory;
  protected readonly selfLabel: ResultLabel;
  protected readonly selfResult: ResultVictory;
  protected readonly btnConfirm: Button;
  protected readonly btnStatis: Button;
  private btnAd: Button | undefined;
  private adCountTxt: Label | undefined;
  private adBox: Node | undefined;
  private offerEnd = 0;
  private vo: Reply<'CROSS_PVP_RESULT'> | undefined;

  /**
   * The panel starts without a parent: setInfo shows it once it is filled.
   */
  constructor(private readonly callback?: () => void) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    const { width, height } = this;
    shape(this, { width, height, alpha: 0.88, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#11143a') });
    // Laid out at the design's height, and centred on taller screens.
    const content = new Node(this, { width, height: app.FormatHeight, y: app.posMove });
    this.oppoLabel = new ResultLabel(content, Owner.oppo);
    this.oppoResult = new ResultVictory(content, Owner.oppo);
    this.selfLabel = new ResultLabel(content, Owner.self);
    this.selfResult = new ResultVictory(content, Owner.self);
    this.oppoLabel.y = 262;
    this.oppoResult.y = 334;
    this.selfLabel.y = 640;
    this.selfResult.y = 712;
    this.outcome = column(content, { centerX: 0, space: 14, align: 'center' });
    // The buttons belong to the panel and not to the content, so their distance is measured from
    // the bottom of the real screen, however tall it is.
    this.btnConfirm = button(this, {
      look: 'blue',
      text: t('确定'),
      width: 260,
      centerX: -150,
      bottom: 70,
      onTap: () => this.confirm(),
    });
    this.btnStatis = button(this, {
      look: 'yellow',
      text: t('战斗统计'),
      width: 260,
      centerX: 150,
      bottom: 70,
      onTap: () => this.showStatis(),
    });
    this.oppoLabel.icon.on('tap', () => this.emit('.add.friend'));
  }

  /**
   * Meant for one call per panel, because showOutcome adds nodes to the column without removing
   * earlier ones.
   */
  setInfo(vo: Reply<'CROSS_PVP_RESULT'>, result: PVPFightData): void {
    this.vo = vo;
    // Crowns count the lives the other side lost, so each banner uses the opposite side's number:
    // tolife here, life for the opponent.
    this.selfLabel.setInfo(startingLives - vo.tolife, vo.playername, vo.rank);
    this.oppoLabel.setInfo(startingLives - vo.life, vo.toplayername, vo.torank, result);
    if (vo.roomtype === RoomType.friends && vo.fighttype !== FightTypeEnum.PVE_FIGHT) {
      this.selfLabel.setRoom();
      this.oppoLabel.setRoom();
    }
    const isRanked = vo.fighttype === FightTypeEnum.PVP_FIGHT;
    this.selfResult.visible = this.oppoResult.visible = isRanked;
    // Filled in even when hidden; only the visibility depends on the type of fight.
    this.selfResult.setInfo(vo.allnum, vo.probability, vo.allwinnum);
    this.oppoResult.setInfo(vo.toallnum, vo.toprobability, vo.toallwinnum);
    // The totals end at 712 + 70 = 782, so the column begins at 796. Without them it moves up to
    // 724, just under the player's ribbon, which ends at 706.
    this.outcome.y = isRanked ? 796 : 724;
    this.showOutcome(vo);
    app.uiLayer.add(this);
  }

  /** What the battle has brought the player. */
  protected showOutcome(vo: Reply<'CROSS_PVP_RESULT'>): void {
    const hasWon = vo.life > 0;
    // A defeat shows the first award at most, without a title, and leaves out the streak's
    // rewards.
    if (hasWon) this.showRewards(vo);
    else if (vo.award.length) rewardRow(this.outcome, vo.award.slice(0, 1));
    MusicPlayer.playSound(hasWon ? 'fight_win' : 'fight_lose');
    // The reply, the type of fight and the advert's own switch must all agree before the offer is
    // made.
    const isOffered = vo.ad === 1 && vo.fighttype === FightTypeEnum.PVP_FIGHT;
    if (isOffered && AdvertisementCollection.getAdOpen(AdvertisementCollection.FIGHT_RESULT_REWARD)) this.offerAdvert(vo);
  }

  /** The server has granted what the advert promised. */
  getWatchReward(): void {
    // The countdown has to stop here, or it would go on ticking for a button that is gone. The
    // checks below cover a panel on which no advert was offered.
    timers.clear(this, this.startCount);
    if (this.btnAd) this.btnAd.visible = false;
    if (this.adBox) this.adBox.visible = true;
  }

  showStatis(): void {
    const { vo } = this;
    if (!vo) return;
    const { playername, avatar, rank, fightblood, life } = vo;
    // Life is left out because the statistics panel works out both marks from the player's own.
    const opponent: CombatStaticsVo = {
      playername: vo.toplayername,
      avatar: vo.toavatar,
      rank: vo.torank,
      fightblood: vo.tofightblood,
    };
    const panel = new CombatStatisticsPanel();
    panel.openAlert();
    panel.setInfo({ playername, avatar, rank, fightblood, life }, opponent);
  }

  private confirm(): void {
    // The callback runs while the panel still exists.
    this.callback?.();
    MusicPlayer.playSound('btnclick');
    this.destroy();
  }

  /** The usual rewards, and beside them those of a winning streak. */
  private showRewards({ award, award1, winnum }: Reply<'CROSS_PVP_RESULT'>): void {
    // Leaves before the fixed space is made, so an empty reward does not push down what follows in
    // the column.
    if (!award.length && !award1.length) return;
    // A node of fixed size holds the row, so the column's layout does not change when the row is
    // scaled.
    const room = new Node(this.outcome, { width: rewardsWidth, height: 124 });
    const groups = row(room, { space: 36 });
    if (award.length) rewardGroup(groups, award, t('奖励'));
    if (award1.length) rewardGroup(groups, award1, t('连胜额外奖励', [winnum]), ColorEnum.COLOR_RED_TEXT);
    // The width is known only after both groups are in. A row of 800 shrinks to 0.85 and starts at
    // 0; a row of 500 keeps its size and starts at (680 - 500) / 2 = 90.
    const scale = Math.min(1, rewardsWidth / groups.width);
    groups.set({ scale, x: (rewardsWidth - groups.width * scale) / 2 });
  }

  protected offerAdvert({ life, award2 }: Reply<'CROSS_PVP_RESULT'>): void {
    const hasWon = life > 0;
    // The promised items are laid out now but stay hidden until getWatchReward shows them.
    this.adBox = rewardGroup(this.outcome, award2, t(hasWon ? '广告额外奖励' : '广告免扣奖杯'), ColorEnum.COLOR_YELLOW_TEXT);
    this.adBox.visible = false;
    const skin = `pvpresult/btn_ad_${hasWon ? 'win' : 'lose'}.png`;
    this.btnAd = button(this, { skin, states: 1, centerX: -150, bottom: 150, onTap: () => this.emit('.watch.advert') });
    this.adCountTxt = label(this.btnAd, {
      size: 27,
      color: ColorEnum.COLOR_RED_TEXT,
      bold: true,
      strokeWidth: 3,
      x: 145,
      height: 70,
    });
    this.adCountTxt.valign = 'middle';
    // A fixed end time, rather than a counter of ticks, keeps late timers from stretching the
    // offer.
    this.offerEnd = clock.now() + offerTime;
    this.startCount();
  }

  /**
   * Runs only after offerAdvert has made the button and its label, which the non-null assertions
   * rely on. Each run books the next one a second later, so the chain ends by itself at zero.
   */
  private startCount(): void {
    // Rounded to the nearest second: the offer opens at 30s, and with less than half a second left
    // it counts as over.
    const seconds = Math.round((this.offerEnd - clock.now()) / 1000);
    if (seconds <= 0) this.btnAd!.visible = false;
    else {
      this.adCountTxt!.text = `${seconds}s`;
      timers.once(1000, this, this.startCount);
    }
  }
}
