import { app } from '../../../framework';
import { isInTutorial } from '../../../tables';
import { PVPFightGraphWorker } from '../../battle/fightWorker';
import { fightData } from '../../battle/model/fightData';
import type { FightDiceVo } from '../../battle/model/fightDice';
import { cansyn } from '../../battle/model/rules';
import { DrawReason } from '../../battle/requests';
import type { CellView } from '../../battle/viewInterfaces';
import type { TutorFightPanel } from './fightPanel';

/** Kinds that the board should have enough of: the pips wanted, and the place in the line-up that they come from. */
const wanted = [
  { diceid: 1011, pips: 4, place: 1 },
  { diceid: 1006, pips: 3, place: 3 },
];

const pick = (places: readonly number[]) => places[Math.floor(Math.random() * places.length)];

/** A real battle whose first dice are chosen for the player. The tutorial may hold it up before the boss and before the start. */
export class TutorFightGraphWorker extends PVPFightGraphWorker<TutorFightPanel> {
  /** Cell and place in the line-up of the first summons. */
  private readonly buyOrder = [
    [6, 0],
    [12, 4],
    [8, 0],
    [0, 3],
  ];
  /** The place in the line-up of the die that the first merge makes. */
  private readonly synOrder = [1];

  tutorNext(): void {
    this.dispatchAction('.tutor.next');
  }

  override addComboSkillAni(): void {
    if (isInTutorial()) this.tutorNext();
    else this.addBoss();
  }

  override endBossAni(): void {
    if (isInTutorial() && !fightData.self.diceTower.some(({ diceid }) => diceid)) {
      this.tutorNext();
      return;
    }
    super.endBossAni();
    this.base.openLead();
  }

  override closeDiceInfo(): void {
    this.tutorNext();
  }

  override movePackGrid(grid: CellView): void {
    const from = this.selectGrid?.vo;
    const isFirst = this.synOrder.length > 0;
    const merges = !!from && !!grid.vo && cansyn(from, grid.vo) > 0;
    if (!merges) return;
    super.movePackGrid(grid);
    if (isFirst) this.tutorNext();
  }

  override getEmptyGrid(draw: DrawReason): FightDiceVo | undefined {
    const [next] = this.buyOrder;
    return draw === DrawReason.summon && next ? fightData.self.diceTower[next[0]] : super.getEmptyGrid(draw);
  }

  override getRandomDice(draw: DrawReason, diceid = -1, level = 1): number {
    const scripted =
      draw === DrawReason.summon ? this.buyOrder.shift()?.[1] : draw === DrawReason.merge ? this.synOrder.shift() : undefined;
    if (scripted !== undefined) return scripted;
    const missing = wanted.filter((kind) => {
      // The die that is merged away leaves the board.
      const freed = kind.diceid === diceid ? level : 0;
      return kind.pips + freed > this.getDiceGroup(kind.diceid);
    });
    return missing.length ? pick(missing.map(({ place }) => place)) : super.getRandomDice(draw, diceid, level);
  }

  /** All pips of a kind on the player's board. */
  private getDiceGroup(diceid: number): number {
    return fightData.self.diceTower.reduce((sum, cell) => sum + (cell.diceid === diceid ? cell.level : 0), 0);
  }

  override giveup(): void {}

  override showResult(): void {
    // Closes the battle's windows before `showResult` may open the notice that the opponent has given up.
    app.toppopUpManager.removeAll();
    super.showResult();
    this.dispatchAction('.fight.result');
  }
}
