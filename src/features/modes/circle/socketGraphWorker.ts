/*
 * Replaces the inherited list of common assets with the circle battle's own two pictures and two
 * atlases, without calling super.
 */
import type { Asset } from '../../../engine';
import { AppConfig } from '../../../tables';
import { atlases, pictures } from '../../battle/fightResources';
import { PVPSocketGraphWorker } from '../../battle/socketGraphWorker';

export class CircleSocketGraphWorker extends PVPSocketGraphWorker {
  override getCommonRes(): Asset[] {
    return [...pictures(AppConfig.BG_URL, 'circle_fight_bg.jpg', 'red_light.png'), ...atlases('fight', 'pvpresult')];
  }
}
