import { AppConfig } from './appConfig';

export type Point = readonly [x: number, y: number];
export type Path = readonly Point[];

const OPPONENT_PATH: Path = [
  [660, 23],
  [660, 423],
  [60, 423],
  [60, 23],
];

/** A path that climbs on the left, crosses and comes down on the right. */
const arch = (bottom: number, top: number): Path => [
  [60, bottom],
  [60, top],
  [660, top],
  [660, bottom],
];

/** Constants that many features share, and the few process-wide values by which one feature hands over to another. */
export const ConstCollection = {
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
  login_time: Number.NaN,

  selfpvpLinePos: arch(1065, 665),
  oppopvpLinePos: OPPONENT_PATH,
  selfpveLinePos: [
    [60, 1054],
    [60, 544],
    [670, 544],
  ] as Path,
  oppopveLinePos: [
    [60, 34],
    [60, 544],
    [670, 544],
  ] as Path,
  selfpersonLinePos: arch(802, 402),
  oppopersonLinePos: OPPONENT_PATH,
  selfcircleLinePos: [...arch(1018, 628), [60, 1018]] as Path,
  oppocircleLinePos: [
    [660, 108],
    [660, 498],
    [60, 498],
    [60, 108],
    [660, 108],
  ] as Path,
  selfmultiplyLinePos: arch(927, 527),
  oppomultiplyLinePos: OPPONENT_PATH,

  /** Where the two paths of a co-operative battle join. */
  coop_intersection: 510,
  bullet_fly_time: 250,
  bulletNum: 0,
  Scene_W: 8,
  Scene_H: 10,

  active_boss: false,
  new_Tutor_Fight: false,
  initGame: false,
  auth_data: undefined as unknown,
  mid_skip_alert: false,
  HintSkip_SeekingTreasure: false,
  lock_new_dice: false,
  lock_mid_back: false,

  script_fight_times: -1,
  script_move_times: 0,
  script_fight_syn: -1,
  script_fight_miss: -1,

  /** Red dots and markers stay quiet until the account is known and the first steps are over. */
  getTipOpen(): boolean {
    return this.initGame && !(AppConfig.TUTOR_STEP >= 0 && AppConfig.TUTOR_STEP <= 998);
  },

  getLine(type: number, side: number): Path {
    if (type === 0) return side === 0 ? this.selfpvpLinePos : this.oppopvpLinePos;
    return side === 0 ? this.selfpveLinePos : this.oppopveLinePos;
  },
};
