import { assets } from '../../engine';
import { factories } from '../../framework';
import { AppConfig } from '../../tables';
import { atlases, commonResources, effects, pictures } from './fightResources';

/** Fills the browser's cache for the first battle, in the order in which the player will need it. */
export async function prefetch(): Promise<void> {
  await factories.get('PVPFactory').prepare();
  await assets.prefetch([
    ...effects('search_pvp'),
    ...pictures(AppConfig.BG_URL, 'fightloading1.jpg'),
    ...atlases('fight', 'pvpresult'),
    ...commonResources(),
    ...(AppConfig.device.miniGame ? [] : [{ url: AppConfig.getMusicName('pvpfight', true), kind: 'sound' as const }]),
  ]);
}
