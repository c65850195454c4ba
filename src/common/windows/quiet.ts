import { timers } from '../../engine';
import { app, factories, type ModuleName } from '../../framework';
import { HallCollection } from '../hallTabs';

const battles: ModuleName[] = [
  'PVPFactory',
  'PVEFactory',
  'MirrorFightFactory',
  'ArenaFightFactory',
  'PersonFightFactory',
  'RoyaleFightFactory',
  'CircleFightFactory',
  'MutiplyFightFactory',
  'WorldBossFightFactory',
  'OpenfireFightFactory',
  'BanDiceFactory',
  'BanFightFactory',
  'TutorFightFactory',
  'TutorFightNewFactory',
  'WatchFightFactory',
  'WatchRoyaleFightFactory',
];

export const isFighting = (): boolean => battles.some((name) => factories.get(name).isStart);

const isQuiet = () =>
  HallCollection.shown === HallCollection.Function_Hall_Fight &&
  !isFighting() &&
  !factories.get('MatchFactory').isStart &&
  [app.popUpManager, app.toppopUpManager].every((manager) => !manager.getAllPanels().length);

/** A window that opens unasked waits until the player looks at the battle page and nothing else is open. */
export function whenQuiet(owner: object, method: () => void): void {
  if (isQuiet()) method.call(owner);
  else timers.once(500, owner, whenQuiet, owner, method);
}
