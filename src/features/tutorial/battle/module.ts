import { ConstCollection } from '../../../tables';
import { battleModule } from '../../battle/battleModule';
import { TutorFightNewGraphWorker } from './fightGraphWorker';
import { TutorFightNewPanel } from './fightPanel';
import { TutorSocketNewGraphWorker } from './socketGraphWorker';

const Battle = battleModule({
  fight: () => new TutorFightNewGraphWorker('TutorFightNewGraphWorker', new TutorFightNewPanel()),
  socket: () => new TutorSocketNewGraphWorker('TutorSocketNewGraphWorker'),
  end: '.pvp.fight.end',
});

/** The first battle, which needs no server. */
export default class TutorFightNewModule extends Battle {
  override start(): void {
    ConstCollection.new_Tutor_Fight = true;
    super.start();
  }

  override dispose(): void {
    ConstCollection.new_Tutor_Fight = false;
    super.dispose();
  }
}
