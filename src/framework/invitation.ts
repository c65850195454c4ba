import { app } from './application';
import { factories } from './module';

const staying = [
  'StartFactory',
  'SDKFactory',
  'TutorFactory',
  'SceneFactory',
  'HallFactory',
  'LoginNotifyFactory',
  'AnnounceFactory',
  'InviteFightFactory',
  'FacLoadingFactory',
];

/** Clears the way for what the player has been called to, a friend's battle or a royale: only the hall and its services stay. */
export function inviteCloseFactories(): void {
  const match = factories.get('MatchFactory');
  if (match.isStart) match.dispatchAction('.close.match.game');
  factories.disposeAllFactory(staying);
  // The mode that lay over the list of modes has gone as well.
  factories.get('SceneFactory').dispatchAction('.back.to.active');
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
}
