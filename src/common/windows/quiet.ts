import { when } from '../../engine';
import { app, factories } from '../../framework';
import { runState } from '../../model';
import { HallCollection } from '../hallTabs';

const isQuiet = () =>
  HallCollection.shownType === HallCollection.Function_Hall_Fight &&
  !runState.isFighting &&
  !factories.get('MatchFactory').isStart &&
  [app.popUpManager, app.toppopUpManager].every((manager) => !manager.getAllPanels().length);

/** A window that opens unasked waits until the player looks at the battle page and nothing else is open. */
export const whenQuiet = (owner: object, method: () => void): void => when(isQuiet, owner, method);
