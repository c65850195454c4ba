/*
 * Lists what a ring battle loads: two pictures under the background address, and the atlases of
 * the field and the result.
 */
import type { Asset } from '../../../../engine';
import { AppConfig } from '../../../../tables';
import { atlases, pictures } from '../../fightResources';
import { PVPSocketGraphWorker } from '../../socketWorker';

export class CircleSocketGraphWorker extends PVPSocketGraphWorker {
  override getCommonRes(): Asset[] {
    return [...pictures(AppConfig.BG_URL, 'circle_fight_bg.jpg', 'red_light.png'), ...atlases('fight', 'pvpresult')];
  }
}
