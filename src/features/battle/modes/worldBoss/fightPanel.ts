import { PersonFightPanel } from '../solo/fightPanel';

/** An attempt cannot be broken off. */
export class WorldBossFightPanel extends PersonFightPanel {
  protected override readonly canGiveUp = false;
  protected override readonly showsRivalSkills = true;
}
