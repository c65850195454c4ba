/*
 * Lays out the hall's battle page and spreads the player's data over its parts. The fields build
 * the nodes, the constructor then places them for the height of the screen, and the setters refill
 * the same nodes whenever data arrives. Taps on chests are passed on as an event instead of being
 * handled here. Per-second updates go through showChestTime, which leaves everything but the
 * clocks alone.
 */
import { BaseScenePanel, currencyCounters, progressBar, setComponentRed } from '../../../common';
import { box, button, picture, row, skeleton } from '../../../engine';
import type { ChestList, UserInfo } from '../../../model';
import { AdvertisementCollection } from '../../../model';
import { RewardState } from '../../../protocol';
import { AppConfig, DataBase } from '../../../tables';
import { CooperationChest } from './coopChest';
import { CrownGrid } from './crownGrid';
import { CoopEntry, hasFreeAdvert, RankedEntry } from './entries';
import { LeagueRewardNew } from './leagueReward';
import { HallMenuPanel } from './sideButtons';
import { TimeTreasureElement } from './timeTreasureElement';

/** Leagues that share a castle. */
const ranksPerCastle = 5;

/** The page from which battles start, with the chests and rewards that they bring. */
export class FightPanel extends BaseScenePanel {
  readonly leagueBg = box(this.container, { x: 66, width: 587, height: 409, touchable: true });
  private readonly leagueBuild = skeleton(this.leagueBg, { x: 294, y: 262, file: `${AppConfig.DICE_URL}jianzhu.sk` });
  private readonly plate = picture(this.leagueBg, {
    src: 'scene/league_bg.png',
    slice: '20,20,20,20',
    x: 91,
    y: 345,
    width: 406,
    height: 64,
  });
  readonly leaguepro = progressBar(this.plate, { x: 38, y: 16, width: 330, height: 32 });
  readonly cup = picture(this.plate, { src: 'library/icon_cup.png', x: 11, y: 3, width: 56, height: 56, fit: 'grow' });
  private readonly rankIcon = picture(this.plate, { x: 55, y: -68, width: 88, height: 88, fit: 'grow' });
  readonly rewardIcon = new LeagueRewardNew(this.leagueBg, 414, 290, 60);

  readonly hallM = new HallMenuPanel(this.container);

  readonly crownBg = new CrownGrid(this.container);
  readonly coopChestBg = picture(this.container, { src: 'scene/coop_chest_bg.png', touchable: true });
  readonly coopProgress = progressBar(this.coopChestBg, { x: 101, y: 52, width: 222, height: 32 });
  readonly coopChest = new CooperationChest(this.coopChestBg, 2, -14);
  readonly key = picture(this.coopChestBg, { src: 'library/icon_key.png', x: 90, y: 46, width: 44, height: 44, fit: 'grow' });

  readonly pvpGrid = new RankedEntry(this.container);
  readonly pveGrid = new CoopEntry(this.container);
  readonly btnAd = button(this.container, { name: 'btnAd', skin: 'scene/cooperate_video.png', x: 524, visible: false });

  readonly treasureList = row(this.container, { space: 23, centerX: 0, y: this.changeScenePos(954) });
  /**
   * Each slot gets a function and not a point, because the battle button is placed only later, in
   * the constructor.
   */
  private readonly slots = Array.from(
    { length: 4 },
    () => new TimeTreasureElement(this.treasureList, () => this.pvpGrid.toStage(this.pvpGrid.width / 2, this.pvpGrid.height / 2)),
  );

  /**
   * The table is copied before sorting, since sorting in place would reorder it for its other
   * users. The rising order lets setLeague find the cheapest open reward first.
   */
  private readonly rewardList = [...DataBase.getTableByName('trophy')].sort((a, b) => a.consume - b.consume);

  constructor(type: number) {
    super(type);
    const cardsTop = this.changeScenePos(144);
    this.crownBg.set({ x: 16, y: cardsTop });
    this.coopChestBg.set({ x: 364, y: cardsTop });
    const entriesTop = this.changeScenePos(788);
    this.pvpGrid.set({ x: 54, y: entriesTop, name: 'pvpGrid' });
    this.pveGrid.set({ x: 382, y: entriesTop });
    this.btnAd.y = entriesTop - 28;
    // On tall screens the castle grows a little, and keeps as much room above as below.
    const room = entriesTop - cardsTop - 644;
    // The 644 is the designed distance, 788 - 144, so room is what the screen adds to it. A room
    // of 90 gives a scale of 1.06; from 150 on it stays at 1.1.
    this.leagueBuild.scale.set(1 + Math.min(room / 1500, 0.1));
    // With no extra room the castle's box, 409 high, ends 21 above the battle buttons; about a
    // third of any extra room goes below it.
    this.leagueBg.y = entriesTop - 430 - room * 0.35;
    this.hallM.y = cardsTop + 122 + room * 0.1;
    // Enters this page's icons in the shared table of counters, replacing the ones that an earlier
    // page put under the same names.
    Object.assign(currencyCounters, { key: this.key, cup: this.cup, crown: this.crownBg.icon });
    for (const slot of this.slots) slot.on('.select', (chest) => this.emit('.select.user.chest', chest));
  }

  setInfo(info: UserInfo): void {
    const { rank, rankVo, coordinationtime, keynum, keyneednum } = info;
    // Ranks 1 to 5 play animation 0, and rank 6 the next: (6 - 1) / 5 = 1.
    this.leagueBuild.play(Math.floor((rank - 1) / ranksPerCastle));
    this.rankIcon.src = rankVo?.iconUrl ?? '';
    this.pveGrid.setInfo(info);
    const hasAdvert = AdvertisementCollection.getAdOpen(AdvertisementCollection.COOPERATION_TIMES_ADD);
    // The advert is offered only when the tries are used up, an advert is available and the
    // player's limit is above zero.
    this.btnAd.visible = coordinationtime <= 0 && hasAdvert && info.lookadvmax > 0;
    this.btnAd.skin = hasFreeAdvert(info) ? 'scene/cooperate_video_free.png' : 'scene/cooperate_video.png';
    this.coopProgress.value = keynum / keyneednum;
    this.coopProgress.text = `${keynum}/${keyneednum}`;
    // This runs at every update; play ignores calls while the chest is moving, so the animation
    // does not start over.
    if (keynum >= keyneednum) this.coopChest.play();
    else this.coopChest.stop();
    this.setLeague(info);
  }

  /** Shows the progress towards the next reward, which is the first that is not claimed. */
  private setLeague({ rewards, score }: UserInfo): void {
    // Rewards are stored by id less one, so id 3 is at index 2. When all are claimed the last one
    // stays on show.
    const next = this.rewardList.find(({ id }) => rewards[id - 1] !== RewardState.claimed) ?? this.rewardList.at(-1);
    // Reached only with an empty table, and then the display is left as it is.
    if (!next) return;
    this.rewardIcon.setReward(next, rewards[next.id - 1]);
    // A score of 120 towards 200 gives 0.6. The value can pass 1 while a reward that has been
    // reached is still unclaimed.
    this.leaguepro.value = score / next.consume;
    this.leaguepro.text = `${score}/${next.consume}`;
  }

  set leagueTip(isShown: boolean) {
    setComponentRed(this.rewardIcon, isShown, 0.7);
  }

  setChest(chests: ChestList): void {
    this.slots.forEach((slot, i) => {
      // Every slot is set each time: with fewer than four chests the rest receive undefined, and
      // chests beyond the fourth are not shown.
      slot.setInfo(chests.list[i], chests);
    });
  }

  showChestTime(): void {
    for (const slot of this.slots) slot.refreshTime();
  }
}
