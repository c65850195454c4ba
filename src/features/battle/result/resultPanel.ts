import { AdvertisementManager, entityOf, type Item, MusicPlayer, PackageGrid } from '../../../common';
import { type Button, button, column, type Label, label, Node, picture, row, shape, timers } from '../../../engine';
import { app } from '../../../framework';
import { http } from '../../../framework/data';
import { send } from '../../../model';
import type { Reply } from '../../../protocol';
import { FightTypeEnum, startingLives } from '../../../protocol';
import { AdvertisementCollection, AppConfig, t, WebRequestCollection } from '../../../tables';
import type { PVPFightData } from '../model/fightData';
import { type CombatStaticsVo, CombatStatisticsPanel } from './combatStatistics';
import { ResultLabel, ResultVictory } from './resultLabel';

const offerSeconds = 30;
const cellSize = 88;
const rewardsY = 835;

/** A reward; a chest that found no room says so. */
export class ResultReward extends PackageGrid {
  private readonly mask88 = picture(this, {
    src: 'scene/icon_mask.png',
    slice: '13,13,13,13',
    width: cellSize,
    height: cellSize,
  });

  constructor(parent: Node | null, item: Item) {
    super(parent, { width: cellSize, height: cellSize });
    this.mask88.visible = !!entityOf(item).article?.isdicechest && !item.num;
    const text = { text: t('宝箱位已满'), look: 'danger', size: 18, wrap: true, align: 'center', valign: 'middle' } as const;
    label(this.mask88, { ...text, width: cellSize, height: cellSize });
    this.setInfo(item);
  }
}

/** Shows who won, and what it brought. It lies over the battlefield until the player leaves. */
export class PVPFightResultPanel extends Node {
  protected readonly content: Node;
  protected readonly oppoLabel: ResultLabel;
  protected readonly oppoResult: ResultVictory;
  protected readonly selfLabel: ResultLabel;
  protected readonly selfResult: ResultVictory;
  protected readonly btnConfirm: Button;
  protected readonly btnStatis: Button;
  private btnAd: Button | undefined;
  private adCountTxt: Label | undefined;
  private adBox: Node | undefined;
  private count = offerSeconds;
  private vo: Reply<'CROSS_PVP_RESULT'> | undefined;
  private result: PVPFightData | undefined;

  constructor(private readonly callback?: () => void) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    const { width, height } = this;
    shape(this, { width, height, alpha: 0.88, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#11143a') });
    // Places of the design; on tall screens they stand in the middle.
    this.content = new Node(this, { width, height: app.FormatHeight, y: app.posMove });
    this.oppoLabel = new ResultLabel(this.content, 1);
    this.oppoResult = new ResultVictory(this.content, 1);
    this.selfLabel = new ResultLabel(this.content, 0);
    this.selfResult = new ResultVictory(this.content, 0);
    this.oppoLabel.y = 262;
    this.oppoResult.y = 334;
    this.selfLabel.y = 640;
    this.selfResult.y = 712;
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
    this.oppoLabel.icon.on('tap', this.onSendHandler, this);
  }

  onSendHandler(): void {
    if (this.result) send('FRIEND_APPLY', { longlist: [this.result.oppo.serveruid] });
  }

  setInfo(vo: Reply<'CROSS_PVP_RESULT'>, result: PVPFightData): void {
    this.vo = vo;
    this.result = result;
    const hasWon = vo.life > 0;
    this.selfLabel.setInfo(startingLives - vo.tolife, vo.playername, vo.rank);
    this.oppoLabel.setInfo(startingLives - vo.life, vo.toplayername, vo.torank, result);
    if (vo.roomtype === 1 && vo.fighttype !== FightTypeEnum.PVE_FIGHT) {
      this.selfLabel.setRoom();
      this.oppoLabel.setRoom();
    }
    const isRanked = vo.fighttype === FightTypeEnum.PVP_FIGHT;
    this.selfResult.visible = this.oppoResult.visible = isRanked;
    this.selfResult.setInfo(vo.allnum, vo.probability, vo.allwinnum);
    this.oppoResult.setInfo(vo.toallnum, vo.toprobability, vo.toallwinnum);
    if (hasWon) this.showRewards(vo);
    else this.rewardRow(vo.award.slice(0, 1)).centerX = 0;
    MusicPlayer.playSound(hasWon ? 'fight_win' : 'fight_lose');
    if (vo.ad === 1 && isRanked && AdvertisementCollection.getAdOpen(AdvertisementCollection.FIGHT_RESULT_REWARD))
      this.offerAdvert(vo);
    app.uiLayer.add(this);
  }

  watchVideo(): void {
    AdvertisementManager.confirmAd(AdvertisementCollection.FIGHT_RESULT_REWARD, () => this.watchback());
  }

  watchback(): void {
    const query = { serveruid: AppConfig.SERVERUID };
    http.send(WebRequestCollection.FIGHT_RESULT_WATCH_AD, this.vo!.url, { query, loading: false, once: true });
  }

  /** The server has granted what the advert promised. */
  getWatchReward(): void {
    timers.clear(this, this.startCount);
    if (this.btnAd) this.btnAd.visible = false;
    if (this.adBox) this.adBox.visible = true;
  }

  showStatis(): void {
    const { vo } = this;
    if (!vo) return;
    const { playername, avatar, rank, fightblood, life } = vo;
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
    this.callback?.();
    MusicPlayer.playSound('btnclick');
    this.destroy();
  }

  /** The usual rewards, and beside them those of a winning streak. */
  private showRewards({ award, award1, winnum }: Reply<'CROSS_PVP_RESULT'>): void {
    const groups = row(this.content, { y: rewardsY - 35, centerX: 0, space: 70 });
    this.rewardGroup(groups, award, t('奖励'));
    this.rewardGroup(groups, award1, t('连胜额外奖励', [winnum]), '#ffadad');
  }

  private rewardGroup(parent: Node, items: readonly Item[], title: string, color?: string): void {
    if (!items.length) return;
    const group = column(parent, { space: 8, align: 'center' });
    label(group, { look: 'amount', text: title, color });
    this.rewardRow(items, group);
  }

  private rewardRow(items: readonly Item[], parent = this.content): Node {
    const box = row(parent, { y: rewardsY, space: 9 });
    for (const item of items) new ResultReward(box, item);
    return box;
  }

  private offerAdvert({ life, award2 }: Reply<'CROSS_PVP_RESULT'>): void {
    const hasWon = life > 0;
    this.adBox = new Node(this.content, { width: this.width, visible: false });
    const text = t(hasWon ? '广告额外奖励' : '广告免扣奖杯');
    label(this.adBox, { look: 'emphasis', text, y: 945, width: this.width, align: 'center' });
    this.rewardRow(award2, this.adBox).set({ y: 978, centerX: 0 });
    const skin = `pvpresult/btn_ad_${hasWon ? 'win' : 'lose'}.png`;
    this.btnAd = button(this, { skin, states: 1, centerX: -150, bottom: 150, onTap: () => this.watchVideo() });
    this.adCountTxt = label(this.btnAd, { size: 27, color: '#ffadad', bold: true, strokeWidth: 3, x: 145, height: 70 });
    this.adCountTxt.valign = 'middle';
    this.startCount();
  }

  private startCount(): void {
    if (this.count <= 0) this.btnAd!.visible = false;
    else {
      this.adCountTxt!.text = `${this.count--}s`;
      timers.once(1000, this, this.startCount);
    }
  }
}
