import { HallCollection } from '../../common';
import { timers } from '../../engine';
import { app, factories } from '../../framework';
import { isFighting } from './fightEnds';

const isQuiet = () =>
  HallCollection.shown === HallCollection.Function_Hall_Fight &&
  !isFighting() &&
  !factories.get('MatchFactory').isStart &&
  [app.popUpManager, app.toppopUpManager].every((manager) => !manager.getAllPanels().length);

/** What comes up by itself waits until the player looks at the battle page and nothing else is open. */
export function whenQuiet(owner: object, method: () => void): void {
  if (isQuiet()) method.call(owner);
  else timers.once(500, owner, whenQuiet, owner, method);
}
