import { AppConfig } from '../tables';

/** What one feature hands over to another while the client runs. */
export const runState = {
  /** The address that matches and rooms are asked for at. */
  match_http_server: '',

  /** The kind of battle that the player searches, until it begins or he gives up. */
  searched_type: undefined as number | undefined,

  // The battle that was found: whoever finds one fills these in, and its module enters it with them.
  fight_socket_url: '',
  fight_table_id: 0,
  fight_table_show_id: 0,
  fight_server_id: 0,
  fight_wss_id: 0,
  fight_is_robot: 0,

  /** The client has given up a silent connection, and enters the same battle again. */
  fight_relink: false,
  /** A battle runs, the player's own or one that he watches. For what belongs to the battlefield: its views, music and server. */
  fight_state: false,
  /** Dice are banned before a battle. */
  ban_state: false,
  /** Either of the two. For whatever would interrupt the player or lead him elsewhere. */
  get isFighting(): boolean {
    return this.fight_state || this.ban_state;
  },
  /** Bullets in flight on the battlefield. */
  bulletNum: 0,
  /** The scripted battle of the tutorial runs, which has rules of its own. */
  new_Tutor_Fight: false,

  // By this record of the player's moves the server tells scripts from people: when the battle began (in the end, how long it
  // took), and how many dice were dragged, dropped on another one, and dropped in vain.
  script_fight_times: -1,
  script_move_times: 0,
  script_fight_syn: -1,
  script_fight_miss: -1,

  /** The account is known. */
  initGame: false,
  /** When the hall started: a page that has run for long reloads where it would reconnect. */
  login_time: Number.NaN,
  /** A real-name check that ended before the log-in waits here for the hall. */
  auth_data: undefined as unknown,

  // The player wants no more questions before diamonds are spent: in draws, and in the treasure hunt.
  mid_skip_alert: false,
  HintSkip_SeekingTreasure: false,

  /** Red dots and markers stay quiet until the account is known and the first steps are over. */
  getTipOpen(): boolean {
    return this.initGame && !(AppConfig.TUTOR_STEP >= 0 && AppConfig.TUTOR_STEP <= 998);
  },
};
