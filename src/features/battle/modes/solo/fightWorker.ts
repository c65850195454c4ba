/*
 * Runs a solo battle by the rules for rounds and ends it when CROSS_PERSON_RESULT arrives, also
 * after giving up, which by itself just sends a request. The result panel passes the player's
 * choice to endGame, which directs the hall before it leaves the battle.
 */
import { HallCollection, ShopEnum } from '../../../../common';
import { factories } from '../../../../framework';
import { latest, send, userInfo } from '../../../../model';
import { RoundGraphWorker } from '../roundWorker';
import type { PersonFightPanel } from './fightPanel';
import { Exit, PersonFightResultPanel } from './resultPanel';

export class PersonFightGraphWorker extends RoundGraphWorker<PersonFightPanel> {
  protected override readonly comboY = 500;
  protected override readonly giveupQuestion = '是否放弃继续挑战？';

  constructor(id: string, base: PersonFightPanel) {
    super(id, base);
    this.onCommand('CROSS_PERSON_RESULT', () => this.showResult());
  }

  /** The server ends the run. */
  override confirmGiveup(): void {
    send('CROSS_PERSON_GIVE_UP');
  }

  override showResultPanel(): void {
    const result = latest('CROSS_PERSON_RESULT');
    if (result) this.result.open(new PersonFightResultPanel((exit) => this.endGame(exit))).setInfo(result, userInfo);
  }

  /** Leaves the battle, and opens the page that the player has chosen to get stronger. */
  endGame(exit: Exit): void {
    const hall = factories.get('HallFactory');
    // The shop opens at the royal chest. The other three tips share the dice page, and Exit.out
    // opens no page.
    if (exit === Exit.shop) hall.dispatchAction('.go.to.shop', ShopEnum.ROYAL_CHEST);
    else if (exit !== Exit.out) hall.dispatchAction('.scene.function.select', [HallCollection.Function_Hall_Dice, true]);
    this.leave();
  }
}
