/*
 * Gathers what a solo battle loads, which is the background of the player's skin and two atlases,
 * and shows no waiting panel.
 */
import type { Asset } from '../../../../engine';
import { atlases, pictures } from '../../fightResources';
import { fightData } from '../../model/fightData';
import { PVPSocketGraphWorker } from '../../socketWorker';

/** Enters a battle without another player to wait for. */
export class PersonSocketGraphWorker extends PVPSocketGraphWorker {
  /**
   * Typed as string, because the literal type would reject the other atlas a subclass puts here.
   */
  protected readonly resultAtlas: string = 'personresult';

  override getCommonRes(): Asset[] {
    return [...pictures('', fightData.self.skin?.personbg ?? ''), ...atlases('fight', this.resultAtlas)];
  }

  override showWaitPanel(): void {}
}
