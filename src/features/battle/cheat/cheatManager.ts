/*
 * Runs a strategy in a loop of single timers while a battle is on. `cheat` doubles as the switch:
 * `startCheat` sets it once a strategy fits the line-up, `loopCheat` plays a turn and arms the
 * next timer, and `stop` clears both.
 */
import { timers } from '../../../engine';
import { app } from '../../../framework';
import { runState } from '../../../model';
import { AppConfig } from '../../../tables';
import { fightData } from '../model/fightData';
import { CheatBase } from './cheatBase';
import { type Strategy, strategies } from './strategies';

let cheat: CheatBase | undefined;
let strategy: Strategy | undefined;

/** Plays the player's side automatically, for developers. Its button only shows if `AppConfig.openCheat` allows it. */
export const CheatManager = {
  /** Switches the automatic play on or off. */
  startCheat(): void {
    if (!runState.fight_state) return;
    if (cheat) {
      CheatManager.stop();
      return;
    }
    // Sorted by number because the keys of `strategies` are ascending ids joined by commas;
    // another order would find nothing.
    const ids = fightData.self.dices.map(({ id }) => id).sort((a, b) => a - b);
    console.info(ids.join());
    strategy = strategies[ids.join()];
    if (!strategy) return;
    cheat = new CheatBase();
    CheatManager.loopCheat();
  },

  loopCheat(): void {
    if (!runState.fight_state || !cheat) {
      CheatManager.stop();
      return;
    }
    // An open window skips the turn but not the timer, so play resumes after it closes.
    const isWindowOpen = [app.popUpManager, app.toppopUpManager].some((manager) => manager.getAllPanels().length);
    if (!isWindowOpen) strategy?.(cheat);
    const pause = AppConfig.cheatType() === 1 ? 200 : 500 + Math.floor(Math.random() * 500);
    timers.once(pause, CheatManager, CheatManager.loopCheat);
  },

  stop(): void {
    timers.clear(CheatManager);
    cheat = undefined;
  },
};
