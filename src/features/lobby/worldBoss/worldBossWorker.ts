/*
 * Connects the world boss panel with the server. The shared `info` holds the latest state;
 * `showInfo` draws it whole, and the countdown refreshes just the clocks. Taps become messages, or
 * first pass through an advert, a confirmation or a check of the chest's state.
 */
import {
  AdvertisementManager,
  Alert,
  currencyEnough,
  getArticle,
  type Item,
  MusicPlayer,
  onAccepted,
  showAlert,
  showArticleTip,
} from '../../../common';
import { factories } from '../../../framework';
import { AdvertisementCollection, onReply, redDots, send, userInfo } from '../../../model';
import { BossWaitPayment, RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { ActiveType } from '../modes';
import { ModeGraphWorker } from '../modeWorker';
import { worldBossInfo as info } from './info';
import type { WorldBossPanel } from './panel';

export class WorldBossGraphWorker extends ModeGraphWorker<WorldBossPanel> {
  constructor(panel: WorldBossPanel) {
    super('WorldBossGraphWorker', panel, ActiveType.worldBoss);
    this.onClaim('WORLD_BOSS_REWARD_GET');
    // Diamonds and adverts both end the wait with this message, differing only in `type`, so one
    // registration covers both.
    this.askAfter('WORLD_BOSS_RESET_TIME');
    onAccepted(this, 'WORLD_BOSS_LAST_BLOW', ({ reward }) => {
      this.ask();
      getArticle(reward);
    });
    onReply(this, 'NEW_TIP', () => this.showTip());
    // `cdtime` counts only while the player is waiting; without that test a value left at 0 would
    // keep the condition fulfilled.
    this.onCountdown(
      () => (info.isWaiting && info.cdtime <= 0) || info.boostypecdtime <= 0,
      () => panel.setTime(info),
    );
    const { startBox, center } = panel;
    startBox.btnStart.on('tap', () => this.match());
    startBox.btnBuy.on('tap', () => this.skipWaiting());
    // `canWatch` is tested when the callback runs, not at the tap, so nothing is sent if the wait
    // has ended in the meantime.
    const watched = () => info.canWatch && send('WORLD_BOSS_RESET_TIME', { type: BossWaitPayment.advert });
    startBox.btnAdvert.on('tap', () => AdvertisementManager.confirmAd(AdvertisementCollection.WORLD_BOSS_COUNT_ADD, watched));
    panel.btnRank.on('tap', () => send('WORLD_BOSS_RANKING_INFO'));
    panel.btnReward.on('tap', () => factories.get('WorldBossRewardFactory').startFactory());
    center.on('.select', (index: number, item: Item) => this.pickReward('WORLD_BOSS_REWARD_GET', index, item));
    center.chest.on('tap', () => this.openChest());
  }

  protected override showInfo(): void {
    this.base.setInfo(info);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('World_Boss_Personal_Red'));
  }

  private skipWaiting(): void {
    // The price is taken once, so the amount shown in the question is also the one checked, even
    // if a reply changes `info` meanwhile. The balance is checked on confirmation, not when the
    // question opens.
    const { reset } = info;
    const confirm = () => currencyEnough('diamond', reset) && send('WORLD_BOSS_RESET_TIME', { type: BossWaitPayment.diamonds });
    showAlert(t('花费钻石购买世界boss次数', [reset]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  /** The chest belongs to the player who struck the last blow. */
  private openChest(): void {
    const { serverid = 0, state = 0, oldid = 0 } = info.thef ?? {};
    MusicPlayer.playSound('click');
    // Other players, and the owner while the chest is not ready, see what the chest holds instead
    // of claiming it.
    if (serverid === userInfo.serveruid && state === RewardState.ready) send('WORLD_BOSS_LAST_BLOW');
    else showArticleTip(oldid);
  }
}
