import { AppConfig } from '../tables';

/** What one feature hands over to another while the client runs. */
export const runState = {
  /** The match server's address, for searches and rooms. */
  match_http_server: '',

  /** The fight type that the player searches for, until the battle begins or the search is cancelled. */
  searched_type: undefined as number | undefined,

  // The battle that was found. The code that finds it fills these in, and the battle's module enters with them.
  fight_socket_url: '',
  fight_table_id: 0,
  fight_table_show_id: 0,
  fight_server_id: 0,
  fight_wss_id: 0,
  fight_is_robot: 0,

  /** The client has given up a silent connection, and enters the same battle again. */
  fight_relink: false,
  /** The player fights or watches a battle. For what belongs to the battlefield: its views, music and server. */
  fight_state: false,
  /** Dice are being banned before a battle. */
  ban_state: false,
  /** Either of the two. Whatever would interrupt the player or lead them elsewhere checks this first. */
  get isFighting(): boolean {
    return this.fight_state || this.ban_state;
  },
  /** Bullets in flight on the battlefield. */
  bulletNum: 0,
  /** The scripted battle of the tutorial runs, which has rules of its own. */
  new_Tutor_Fight: false,

  // A record of the player's moves, by which the server tells scripts from people: when the battle began (at its end, how long
  // it took), and how many dice were dragged, dropped on another one, and dropped on one of the wrong level.
  script_fight_times: -1,
  script_move_times: 0,
  script_fight_syn: -1,
  script_fight_miss: -1,

  /** The account is known. */
  initGame: false,
  /** When the hall started. A page that has run for long reloads instead of reconnecting. */
  login_time: Number.NaN,
  /** The result of a real-name check that ended before the log-in, kept until the hall passes it on. */
  auth_data: undefined as unknown,

  // The player wants no more questions before diamonds are spent: in draws, and in the treasure hunt.
  mid_skip_alert: false,
  HintSkip_SeekingTreasure: false,

  /** Red dots and markers stay quiet until the account is known and the first steps are over. */
  getTipOpen(): boolean {
    return this.initGame && !(AppConfig.TUTOR_STEP >= 0 && AppConfig.TUTOR_STEP <= 998);
  },
};
