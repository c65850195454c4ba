import { AdvertisementManager } from '../../../common';
import type { Node } from '../../../engine';
import { http } from '../../../framework/data';
import { AdvertisementCollection, latest, send } from '../../../model';
import { AppConfig } from '../../../tables';
import { fightData } from '../model/fightData';
import { PVPFightResultPanel } from './resultPanel';

function watchVideo(): void {
  const { url = '' } = latest('CROSS_PVP_RESULT') ?? {};
  AdvertisementManager.confirmAd(AdvertisementCollection.FIGHT_RESULT_REWARD, () =>
    http.send('.fight.result.watch.ad', url, {
      query: { serveruid: AppConfig.SERVERUID },
      loading: false,
      noRetry: true,
    }),
  );
}

/** Keeps a battle's result panel until the battle closes, and handles its buttons for adverts and new friends. */
export class ResultScreen {
  private panel: Node | undefined;

  open<Panel extends Node>(panel: Panel): Panel {
    this.panel = panel;
    panel.on('.add.friend', () => send('FRIEND_APPLY', { longlist: [fightData.oppo.serveruid] }));
    panel.on('.watch.advert', watchVideo);
    return panel;
  }

  /** The advert was watched to its end. */
  showAdReward(): void {
    if (this.panel instanceof PVPFightResultPanel) this.panel.getWatchReward();
  }

  close(): void {
    this.panel?.destroy();
  }
}
