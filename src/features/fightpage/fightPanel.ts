/*
 * Lays out the battle page: the castle with its trophy bar, the crown and co-op chest cards, two
 * battle entries and a row of four chests. Field initialisers build the node tree from top to
 * bottom, so a field may use just those above it, and the constructor then sets the positions that
 * depend on the screen. Afterwards the page is fed through setters, each taking a piece of the
 * model. The rewards must arrive through rewardRows before setInfo, because the trophy bar is
 * worked out from both and stays as it is while the list is empty.
 */
import { BaseScenePanel, changeSecondToDateString, counters, currencyIcon, progressBar, setComponentRed } from '../../common';
import { box, label, markup, type Node, picture, row, skeleton } from '../../engine';
import type { ActivityPushList, ChestList, UserInfo } from '../../model';
import { AdvertisementCollection, AppConfig, ColorEnum, Locale, type TrophyVo, t } from '../../tables';
import { CooperationChest } from './coopChest';
import { CrownGrid } from './crownGrid';
import { LeagueRewardNew } from './leagueReward';
import { HallMenuPanel } from './sideButtons';
import { TimeTreasureElement } from './timeTreasureElement';

/** Leagues that share a castle. */
const ranksPerCastle = 5;
const entrySize = { width: 284, height: 142 };
/**
 * The state in UserInfo.rewards of a reward already collected. The state of the reward with id n
 * stands at index n - 1.
 */
const Claimed = 2;

/** From here the player goes into battle; around it lies what battles bring. */
export class FightPanel extends BaseScenePanel {
  readonly leagueBg = box(this.container, { x: 73, width: 587, height: 409, touchable: true });
  private readonly leagueBuild = skeleton(this.leagueBg, { x: 294, y: 262, file: `${AppConfig.DICE_URL}jianzhu.sk` });
  private readonly plate = picture(this.leagueBg, {
    src: 'scene/league_bg.png',
    slice: '20,20,20,20',
    x: 97,
    y: 325,
    width: 406,
    height: 84,
  });
  readonly leaguepro = progressBar(this.plate, { x: 38, y: 38, width: 330, height: 32 });
  readonly cup = picture(this.plate, { src: 'library/icon_cup.png', x: 11, y: 25, width: 56, height: 56, fit: 'grow' });
  private readonly rankIcon = picture(this.plate, { x: 55, y: -53, width: 88, height: 88, fit: 'grow' });
  private readonly rankName = label(this.plate, {
    look: 'amount',
    x: 135,
    y: 5,
    width: 180,
    height: 30,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  readonly rewardIcon = new LeagueRewardNew(this.leagueBg, 418, 290, 60);

  readonly hallM = new HallMenuPanel(this.container, { y: this.changeScenePos(278) });

  readonly crownBg = new CrownGrid(this.container);
  readonly coopChestBg = picture(this.container, { src: 'scene/coop_chest_bg.png', touchable: true });
  readonly coopProgress = progressBar(this.coopChestBg, { x: 101, y: 52, width: 222, height: 32 });
  readonly coopChest = new CooperationChest(this.coopChestBg, 2, -14);
  readonly key = picture(this.coopChestBg, { src: 'library/icon_key.png', x: 90, y: 46, width: 44, height: 44, fit: 'grow' });

  readonly pvpGrid = picture(this.container, {
    ...entrySize,
    src: 'scene/fight_mode.png',
    x: 54,
    touchable: true,
    name: 'pvpGrid',
  });
  /**
   * Not touchable, so that a tap on the event's badge still counts as a tap on pvpGrid below it.
   */
  private readonly activeSp = box(this.pvpGrid, { ...entrySize, touchable: false, visible: false });
  private readonly crownbg = picture(this.activeSp, {
    src: 'scene/fight_pvp_bg.png',
    slice: '0,25,0,25',
    width: 166,
    x: -10,
    y: -17,
  });
  private readonly activeIcon = picture(this.crownbg, { x: 5, width: 39, height: 39, fit: 'inside' });
  private readonly counttxt = label(this.crownbg, { look: 'amount', size: 23, stroke: '#935f05', x: 49, y: 6 });
  private readonly timeover = markup(this.activeSp, { look: 'small', size: 17, y: 140, width: entrySize.width, align: 'center' });

  readonly pveGrid = picture(this.container, { ...entrySize, src: 'scene/cooperate_mode.png', x: 382, touchable: true });
  private readonly coopTimes = label(this.pveGrid, {
    look: 'value',
    size: 26,
    stroke: '#1778af',
    x: 130,
    y: 68,
    width: 150,
    align: 'center',
  });
  /**
   * addMask hangs the mask on pveGrid, so both masks must be declared after that field. This one,
   * for spent tries, is made before pvemask and so lies beneath the level lock when both are
   * visible.
   */
  private readonly maskbg = this.addMask();
  private readonly numtxt = label(this.maskbg, { look: 'value', x: 84, y: 56 });
  private readonly pvemask = this.addMask();
  private readonly lockLine = row(this.pvemask, { space: 6, align: 'middle', centerX: 0, centerY: -8 });
  /**
   * Created in the constructor, after the lock picture, so that the text follows the lock in the
   * row.
   */
  private readonly pvetxt: Node & { text: string };
  readonly btnAd = picture(this.container, { src: 'scene/cooperate_video.png', x: 528, touchable: true, visible: false });

  readonly treasureList = row(this.container, { space: 23, centerX: 0, y: this.changeScenePos(950) });
  /**
   * Each slot gets a function for the middle of the ranked entry instead of a fixed point, because
   * pvpGrid receives its y later, in the constructor.
   */
  private readonly slots = Array.from(
    { length: 4 },
    () => new TimeTreasureElement(this.treasureList, () => this.pvpGrid.toStage(entrySize.width / 2, entrySize.height / 2)),
  );

  private rewardList: TrophyVo[] = [];
  private max_cup = 0;

  constructor(type: number) {
    super(type);
    const cards = this.changeScenePos(144);
    this.crownBg.set({ x: 16, y: cards });
    this.coopChestBg.set({ x: 364, y: cards });
    // Both entries, the advert button and the castle hang on this value. If changeScenePos
    // returned its arguments unchanged, the castle would land at (362 + 788 - 426) / 2 = 362, its
    // plain position; any extra room between the two is split in half.
    const entries = this.changeScenePos(788);
    // Tall screens leave room around the castle: as much above as below.
    this.leagueBg.y = (this.changeScenePos(362) + entries - 426) / 2;
    this.pvpGrid.y = this.pveGrid.y = entries;
    this.btnAd.y = entries - 48;
    // The lock row already exists as a field, so the banner has to be put under it or it would
    // cover lock and text.
    picture(this.pvemask, { under: true, src: 'scene/grade_loop_banner.png', scale: 0.7, centerX: 0, centerY: 0 });
    picture(this.lockLine, { src: 'library/lock.png', width: 36, height: 36, fit: 'inside' });
    this.pvetxt = label(this.lockLine, { look: 'amount' });
    label(this.maskbg, { look: 'value', size: 23, text: t('重置挑战次数'), x: 20, y: 20, width: 244, align: 'center' });
    picture(this.maskbg, { src: currencyIcon('diamond'), x: 34, y: 50, width: 45, height: 45, fit: 'grow' });
    // counters is shared with other modules: these three keys now point to this panel's nodes,
    // replacing what stood there, while other keys are kept.
    Object.assign(counters, { key: this.key, cup: this.cup, crown: this.crownBg.icon });
    for (const slot of this.slots) slot.on('.select', (chest) => this.emit('.select.user.chest', chest));
  }

  private addMask(): Node {
    // Eight pixels lower than the entry, so 134. It takes no touches, which leaves a locked or
    // spent entry able to receive taps itself.
    const size = { width: entrySize.width, height: entrySize.height - 8 };
    return picture(this.pveGrid, { ...size, src: 'scene/coordination_mask.png', slice: '25,25,25,25', touchable: false });
  }

  /**
   * Redraws all that depends on the player. The level lock and the mask for spent tries are judged
   * separately, so both can be on at once.
   */
  setInfo(info: UserInfo): void {
    const { rank, rankVo, level, coordinationlv, coordinationtime, coordinationtimemax, keynum, keyneednum } = info;
    // Ranks start at 1 and animations at 0: ranks 1 to 5 play animation 0, rank 6 plays 1.
    this.leagueBuild.play(Math.floor((rank - 1) / ranksPerCastle));
    this.rankIcon.src = rankVo?.iconUrl ?? '';
    this.rankName.text = rankVo?.name ?? '';
    this.pvemask.visible = level < coordinationlv;
    this.pvetxt.text = t('等级达到x级开启', [coordinationlv]);
    this.coopTimes.text = `${coordinationtime}/${coordinationtimemax}`;
    const isSpent = coordinationtime <= 0;
    this.maskbg.visible = isSpent;
    this.numtxt.text = info.coordinationdiamond;
    const hasAdvert = AdvertisementCollection.getAdOpen(AdvertisementCollection.COOPERATION_TIMES_ADD);
    // Needs all three: no tries left, the advertisement open, and lookadvmax above zero.
    this.btnAd.visible = isSpent && hasAdvert && info.lookadvmax > 0;
    // With the month card and monthcoordination still at 0 the button wears its free picture; this
    // changes the look alone, not whether it is shown.
    const isFree = info.monthcard === 1 && info.monthcoordination === 0;
    this.btnAd.src = isFree ? 'scene/cooperate_video_free.png' : 'scene/cooperate_video.png';
    this.coopProgress.value = keynum / keyneednum;
    this.coopProgress.text = `${keynum}/${keyneednum}`;
    // The chest moves while there are enough keys, and stops again once a later update brings
    // fewer.
    if (keynum >= keyneednum) this.coopChest.play();
    else this.coopChest.stop();
    this.setLeague(info);
  }

  /** The way to the next reward: the first that is not claimed. */
  private setLeague({ rewards, score }: UserInfo): void {
    // The search follows the list's order, so the rows must be sorted by trophies. With states 2,
    // 2, 1 for ids 1 to 3 it picks id 3; a missing state also counts as unclaimed. Once all are
    // claimed the last reward stays on show.
    const next = this.rewardList.find(({ id }) => rewards[id - 1] !== Claimed) ?? this.rewardList.at(-1);
    if (!next) return;
    this.max_cup = next.consume;
    this.rewardIcon.setReward(next, rewards[next.id - 1]);
    this.leaguepro.value = score / this.max_cup;
    this.leaguepro.text = `${score}/${this.max_cup}`;
  }

  /** All rewards by the trophies they need. */
  set rewardRows(rows: TrophyVo[]) {
    // Stores the rows without redrawing; the next setInfo makes use of them.
    this.rewardList = rows;
  }

  set leagueTip(isShown: boolean) {
    setComponentRed(this.rewardIcon, isShown, 0.7);
  }

  /**
   * Shows icon and count but not the remaining time, which setTime writes, so the countdown can be
   * renewed without touching the rest.
   */
  setActivity({ showActivity }: ActivityPushList): void {
    this.activeSp.visible = !!showActivity;
    if (!showActivity) return;
    const { activity, num } = showActivity;
    this.activeIcon.src = activity?.rewardVo.article?.iconUrl ?? '';
    this.counttxt.text = `${num}/${activity?.content ?? 0}`;
  }

  setTime({ showActivity }: ActivityPushList): void {
    // Rounded down before the test below: 1500 ms gives 1 second, while 999 ms gives 0 and an
    // empty line, as does a missing activity.
    const time = Math.floor((showActivity?.time ?? 0) / 1000);
    const left = [ColorEnum.COLOR_RED_TEXT, changeSecondToDateString(time)];
    this.timeover.text = (time > 0 && Locale.getHtmlString('离活动结束:', left)) || '';
  }

  setChest(chests: ChestList): void {
    // Goes by the slots, not the list, so all four are updated; a slot beyond the end of the list
    // is handed undefined.
    this.slots.forEach((slot, i) => {
      slot.setInfo(chests.list[i], chests);
    });
  }

  showChestTime(): void {
    for (const slot of this.slots) slot.refreshTime();
  }
}
