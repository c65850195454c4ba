import { type DiceInfoOptions, InfoMode } from '../../../common';
import { app } from '../../../framework';
import type { DiceEntity } from '../../../model';
import { DataBase } from '../../../tables';
import { DiceAwakeInfoAlert, DiceInfoAlert, DiceWindow } from './windows';

/** The comment board is not offered at present. */
const offersComments = false;

/** Opens the window of a die, unless such a window is open already. */
export function openDiceInfo(die: DiceEntity, mode = InfoMode.owned, options: DiceInfoOptions = {}): void {
  if (!die.dice || app.toppopUpManager.getAllPanels().some((panel) => panel instanceof DiceWindow)) return;
  const Window = die.dice.whetherawaken === 1 ? DiceAwakeInfoAlert : DiceInfoAlert;
  const window = new Window(mode, options);
  window.setInfo(die, !!options.offersGuide && !!DataBase.getElementById('dicedetails', die.diceid), offersComments);
  window.openAlert();
  options.onOpened?.(window);
}
