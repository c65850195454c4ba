/*
 * Builds the first battle from its own panel and two workers, and keeps a flag in `runState`
 * raised for as long as the module runs.
 */
import { runState } from '../../../model';
import { battleModule } from '../../battle/battleModule';
import { TutorFightNewPanel } from './fightPanel';
import { TutorFightNewGraphWorker } from './fightWorker';
import { TutorSocketNewGraphWorker } from './socketWorker';

const Battle = battleModule({
  fight: () => new TutorFightNewGraphWorker('TutorFightNewGraphWorker', new TutorFightNewPanel()),
  socket: () => new TutorSocketNewGraphWorker('TutorSocketNewGraphWorker'),
  end: '.pvp.fight.end',
});

/** The first battle, which needs no server. */
export default class TutorFightNewModule extends Battle {
  override start(): void {
    // Set before the base class starts, so that code run by that start already sees it.
    runState.new_Tutor_Fight = true;
    super.start();
  }

  override dispose(): void {
    runState.new_Tutor_Fight = false;
    super.dispose();
  }
}
