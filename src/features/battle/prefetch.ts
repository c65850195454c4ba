import { type Asset, assets } from '../../engine';
import { factories, type ModuleName } from '../../framework';
import { AppConfig } from '../../tables';
import { atlases, commonResources, effects, laterResources } from './fightResources';

const prepare = (...names: ModuleName[]) => Promise.all(names.map((name) => factories.get(name).prepare()));

const battlefield = (): Asset[] => [...atlases('fight', 'pvpresult'), ...commonResources()];

/** Fetches everything that a new player needs for the first lesson. */
export async function prefetchLesson(): Promise<void> {
  await prepare('MatchFactory', 'LoadingFightFactory', 'TutorFightNewFactory');
  await assets.prefetch(battlefield());
}

/** Fills the browser's cache for the first battle, in the order in which the player will need it. */
export async function prefetch(): Promise<void> {
  await prepare('MatchFactory', 'PVPFactory', 'LoadingFightFactory');
  await assets.prefetch([
    ...effects('search_pvp'),
    ...battlefield(),
    ...laterResources(),
    ...(AppConfig.device.miniGame ? [] : [{ url: AppConfig.getMusicName('pvpfight', true), kind: 'sound' as const }]),
  ]);
}
