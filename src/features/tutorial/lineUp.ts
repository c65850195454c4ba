import { diceList } from '../../model';

const starterLineUp = '1011,1006,1001,1003,1010';

/** The first lessons are about these dice. */
export const hasStarterLineUp = (): boolean => diceList.getGroupById(diceList.fightid)?.diceidlist.join() === starterLineUp;
