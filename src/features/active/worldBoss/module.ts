import {
  AdvertisementManager,
  Alert,
  currencyEnough,
  getArticle,
  MusicPlayer,
  OneWindow,
  type Ranked,
  RankingPanel,
  rankRows,
  showAlert,
  showArticleTip,
} from '../../../common';
import { app, factories } from '../../../framework';
import { onReply, onTick, redDots, refresh, send, userInfo } from '../../../model';
import { AdvertisementCollection, t } from '../../../tables';
import { ModeGraphWorker, ModeModule } from '../frame';
import { ActiveType } from '../modes';
import { byDamage, damageDone, worldBossInfo as info } from './info';
import { present, WorldBossPanel } from './panel';

const [forAdvert, forDiamonds] = [0, 1];

class WorldBossGraphWorker extends ModeGraphWorker<WorldBossPanel> {
  private readonly ranking = new OneWindow(
    () => new RankingPanel<Ranked>({ emptyText: t('暂无排行'), row: rankRows({ badges: ['level', 'league'] }) }),
    app.popUpManager,
  );

  constructor(panel: WorldBossPanel) {
    super('WorldBossGraphWorker', panel, ActiveType.worldBoss);
    this.hearChanges('WORLD_BOSS_REWARD_GET', 'WORLD_BOSS_RESET_TIME');
    this.hear('WORLD_BOSS_LAST_BLOW', ({ reward }) => {
      this.ask();
      getArticle(reward);
    });
    onReply(this, 'WORLD_BOSS_RANKING_INFO', ({ status, ranlist, ranking, damage }) => {
      if (!status) this.ranking.open().setInfo(ranlist.map(byDamage), { place: ranking, detail: damageDone(damage) });
    });
    onReply(this, 'NEW_TIP', () => this.showTip());
    onTick(this, 'WORLD_BOSS_INFO', () => {
      const { resetstate, cdtime, boostypecdtime } = info;
      if ((resetstate === 1 && cdtime <= 0) || boostypecdtime <= 0) refresh('WORLD_BOSS_INFO');
      panel.setTime(info);
    });
    const { start, center } = panel;
    start.btnStart.on('tap', () => this.match());
    start.btnBuy.on('tap', () => this.skipWaiting());
    const watched = () => this.canWatch && send('WORLD_BOSS_RESET_TIME', { type: forAdvert });
    start.btnAdvert.on('tap', () => AdvertisementManager.confirmAd(AdvertisementCollection.WORLD_BOSS_COUNT_ADD, watched));
    panel.btnRank.on('tap', () => send('WORLD_BOSS_RANKING_INFO'));
    panel.btnReward.on('tap', () => factories.get('WorldBossRewardFactory').startFactory());
    center.on('.select', (index: number) => this.claim('WORLD_BOSS_REWARD_GET', index));
    center.chest.on('tap', () => this.openChest());
  }

  protected override showInfo(): void {
    this.base.setInfo(info);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('World_Boss_Personal_Red'));
  }

  private get canWatch(): boolean {
    return info.resetstate === 1 && info.type === present && info.advertisementstate === 1;
  }

  private skipWaiting(): void {
    const { reset } = info;
    const confirm = () => currencyEnough('diamond', reset) && send('WORLD_BOSS_RESET_TIME', { type: forDiamonds });
    showAlert(t('花费钻石购买世界boss次数', [reset]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  /** Belongs to whoever struck the last blow. */
  private openChest(): void {
    const { serverid = 0, state = 0, oldid = 0 } = info.thef ?? {};
    MusicPlayer.playSound('click');
    if (serverid === userInfo.serveruid && state === 1) send('WORLD_BOSS_LAST_BLOW');
    else showArticleTip(oldid);
  }
}

export default class WorldBossModule extends ModeModule {
  override readonly graphWorkers = [new WorldBossGraphWorker(new WorldBossPanel())] as const;
}
