import { AppConfig } from '../tables';

/** What one feature hands over to another while the client runs. */
export const runState = {
  match_http_server: '',
  fight_socket_url: '',
  fight_table_id: 0,
  fight_table_show_id: 0,
  fight_server_id: 0,
  fight_wss_id: 0,
  fight_is_robot: 0,
  fight_relink: false,
  fight_state: false,
  ban_state: false,
  /** Also while dice are banned before a battle, and while somebody else's is watched. */
  get isFighting(): boolean {
    return this.fight_state || this.ban_state;
  },
  login_time: Number.NaN,
  /** Bullets in flight on the battlefield. */
  bulletNum: 0,

  new_Tutor_Fight: false,
  initGame: false,
  auth_data: undefined as unknown,
  mid_skip_alert: false,
  HintSkip_SeekingTreasure: false,

  script_fight_times: -1,
  script_move_times: 0,
  script_fight_syn: -1,
  script_fight_miss: -1,

  /** Red dots and markers stay quiet until the account is known and the first steps are over. */
  getTipOpen(): boolean {
    return this.initGame && !(AppConfig.TUTOR_STEP >= 0 && AppConfig.TUTOR_STEP <= 998);
  },
};
