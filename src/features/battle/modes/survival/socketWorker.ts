/*
 * Lists what a survival battle loads: its fixed background, two atlases and the effect that a
 * player card plays for a new wave.
 */
import type { Asset } from '../../../../engine';
import { AppConfig } from '../../../../tables';
import { atlases, effects, pictures } from '../../fightResources';
import { PVPSocketGraphWorker } from '../../socketWorker';

export class MultiplySocketGraphWorker extends PVPSocketGraphWorker {
  override getCommonRes(): Asset[] {
    return [...pictures(AppConfig.BG_URL, 'mutiply_fight_bg.jpg'), ...atlases('fight', 'personresult'), ...effects('round_add')];
  }
}
