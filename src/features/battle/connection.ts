import { askReconnect, type StageClosePanel } from '../../common';
import { clock, requestTimeout, timers } from '../../engine';
import { factories } from '../../framework';
import { fsock, runState } from '../../model';
import type { Reply } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { fightAlerts } from './fightAlerts';

/** A longer gap between two frames means that the page was asleep, not that the server was silent. */
const longestFrameGap = 500;
/** The `status` of a kick that shows no notice and leaves the battle open. */
const silentKick = 100;

/** Measures the silence of the battle server. */
export class BattleConnection {
  private messageTime = 0;
  private frameTime = 0;

  /** A message has come; the next one may take `grace` milliseconds longer. */
  heard(grace = 0): void {
    this.messageTime = Math.max(this.messageTime, clock.now()) + grace;
  }

  /** Milliseconds since the last message, or since the page woke up. Has to be called every frame. */
  silence(): number {
    const now = clock.now();
    if (now - this.frameTime > longestFrameGap) this.heard();
    this.frameTime = now;
    return now - this.messageTime;
  }

  /** Gives the socket up, so that the battle is entered again on a new one. */
  drop(): void {
    runState.fight_relink = true;
    fsock.close();
  }
}

/** The fields that name the table and the player in every entry request. */
export const battleSeat = () => ({
  id: runState.fight_table_id,
  roomid: runState.fight_table_show_id,
  serveruid: AppConfig.SERVERUID,
  sid: AppConfig.SERVERID,
  topairserverid: runState.fight_server_id,
});

export const entryRequest = (isAgain: boolean) => ({
  ...battleSeat(),
  wssid: runState.fight_wss_id,
  robot: runState.fight_is_robot,
  sendtype: isAgain ? 1 : 0,
});

/** Closes the connection if the battle server does not answer in time. The player can then reconnect, as the battle goes on. */
export const awaitEntry = (worker: object, timeout = requestTimeout): void => timers.once(timeout, worker, giveUpEntry);
export const stopAwaitingEntry = (worker: object): void => timers.clear(worker, giveUpEntry);
const giveUpEntry = () => fsock.close();

/** Closes the search and room windows. */
export const closeMatch = (): void => factories.dispatchAllFactory('.close.match.game');

/** The notice that the server has kicked the player. */
let kickNotice: StageClosePanel | undefined;

export function showKick({ status, info }: Reply<'MESSAGE_PUSH'>, leave: () => void): void {
  closeMatch();
  if (status !== silentKick) kickNotice = fightAlerts.show(info, { names: [t('退出战斗')], confirm: leave });
}

/** Asks to reconnect, unless the player was kicked. By default the client reloads, and its log-in leads back into the battle. */
export function showDisconnected(reconnect?: () => void): void {
  if (!kickNotice?.onStage) askReconnect({ retry: reconnect, isOfBattle: true });
}
