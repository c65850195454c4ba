import { clock } from '../../engine';
import { runState, send } from '../../model';
import { FightTypeEnum } from '../../protocol';
import { fightData } from './model/fightData';

/** The fight types whose battles end with a record. */
const recorded: number[] = [FightTypeEnum.PVP_FIGHT, FightTypeEnum.PVE_FIGHT];

/** From here on the player's moves are counted. */
export function startRecord(): void {
  Object.assign(runState, {
    script_fight_times: clock.now(),
    script_move_times: 0,
    script_fight_syn: 0,
    script_fight_miss: 0,
  });
}

/** Tells the game server how the battle was played, so that it can tell scripts from people. */
export function sendRecord(): void {
  if (!recorded.includes(fightData.fighttype)) return;
  const { script_fight_times, script_move_times, script_fight_miss, script_fight_syn } = runState;
  runState.script_fight_times = Math.round(clock.now() - script_fight_times);
  send('SCRIPT_CHECK', {
    fighttime: runState.script_fight_times,
    type: fightData.fighttype,
    // Sorted as text: 10 comes before 2.
    dicelist: fightData.self.dices.map(({ id }) => id).sort(),
    duid: fightData.oppo.serveruid,
    num: script_move_times,
    num2: script_fight_miss,
    num3: script_fight_syn,
  });
}
