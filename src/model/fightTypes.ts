import type { FightEndAction, ModuleName, RequestTags } from '../framework';

export interface FightType {
  /** Registered name of the module that runs the battle. */
  module: ModuleName;
  /** Request tags of the match server; casual battles search under those of the ranked ones. */
  match: keyof RequestTags;
  cancel: keyof RequestTags;
  endAction: FightEndAction;
}

const fight = (
  module: ModuleName,
  match: keyof RequestTags,
  cancel: keyof RequestTags,
  endAction: FightEndAction,
): FightType => ({ module, match, cancel, endAction });

export const FIGHT_TYPES: Record<number, FightType> = {
  0: fight('PVPFactory', 'matchPVPGame', 'cancelPVPGame', '.pvp.fight.end'),
  1: fight('PVEFactory', 'matchPVEGame', 'cancelPVEGame', '.pve.fight.end'),
  2: fight('MirrorFightFactory', 'matchMirrorGame', 'cancelMirroeGame', '.mirror.fight.end'),
  3: fight('ArenaFightFactory', 'matchArenaGame', 'cancelArenaGame', '.arena.fight.end'),
  4: fight('RoyaleFightFactory', 'matchRoyaleGame', 'cancelRoyaleGame', '.royale.fight.end'),
  5: fight('CircleFightFactory', 'matchCircleGame', 'cancelCircleGame', '.circle.fight.end'),
  6: fight('MutiplyFightFactory', 'matchMutiplyGame', 'cancelMutiplyGame', '.mutiply.fight.end'),
  7: fight('BanDiceFactory', 'matchBanGame', 'cancelBanGame', '.ban.fight.end'),
  8: fight('PVPFactory', 'matchPVPGame', 'cancelPVPGame', '.pvp.fight.end'),
  9: fight('OpenfireFightFactory', 'matchOpenfireGame', 'cancelOpenfireGame', '.openfire.fight.end'),
  100: fight('PersonFightFactory', 'matchPersonGame', 'cancelPersonGame', '.person.fight.end'),
  102: fight('WorldBossFightFactory', 'matchWorldbossGame', 'cancelWorldbossGame', '.worldboss.fight.end'),
};

/** Tags of the HTTP and JSONP requests; replies come back as the worker's prefix followed by the tag. */
export const WebRequestCollection = {
  SERVER_LIST: 'serverlist',
  LOCAL_WEB_LOGIN: 'localweblogin',
  RECHARGE: 'recharge',
  GET_VERIFY_CODE: 'getVerifyCode',
  SEND_VERIFY_CODE: 'sendVerifyCode',
  UPLOADIMAGE: 'UploadImage',
  MATCH_PVP_GAME: 'matchPVPGame',
  MATCH_PVE_GAME: 'matchPVEGame',
  MATCH_MIRROR_GAME: 'matchMirrorGame',
  MATCH_ARENA_GAME: 'matchArenaGame',
  MATCH_PERSON_GAME: 'matchPersonGame',
  MATCH_ROYALE_GAME: 'matchRoyaleGame',
  MATCH_CIRCLE_GAME: 'matchCircleGame',
  MATCH_MULTIPLY_GAME: 'matchMutiplyGame',
  MATCH_WORLDBOSS_GAME: 'matchWorldbossGame',
  MATCH_BAN_GAME: 'matchBanGame',
  MATCH_OPENFIRE_GAME: 'matchOpenfireGame',
  CANCEL_PVP_GAME: 'cancelPVPGame',
  CANCEL_PVE_GAME: 'cancelPVEGame',
  CANCEL_MIRROR_GAME: 'cancelMirroeGame',
  CANCEL_ARENA_GAME: 'cancelArenaGame',
  CANCEL_PERSON_GAME: 'cancelPersonGame',
  CANCEL_ROYALE_GAME: 'cancelRoyaleGame',
  CANCEL_CIRCLE_GAME: 'cancelCircleGame',
  CANCEL_MULTIPLY_GAME: 'cancelMutiplyGame',
  CANCEL_WORLDBOSS_GAME: 'cancelWorldbossGame',
  CANCEL_BAN_GAME: 'cancelBanGame',
  CANCEL_OPENFIRE_GAME: 'cancelOpenfireGame',
  WAIT_ROOM_MATCH: 'waitRoomMatch',
  CANCEL_ROOM_MATCH: 'cancelRoomMatch',
  CHECK_ROOM_GAME: 'checkRoomGame',
  JOIN_ROOM_GAME: 'joinRoomGame',
  SDK_LOGIN_GAME: '.sdk.login.game',
  STATIC_REPORT: '.static.report',
  FIGHT_RESULT_WATCH_AD: '.fight.result.watch.ad',
  GET_CODE: 'getcode',
  BIND: 'bind',
} as const;

declare module '../framework/actionCollection' {
  interface RequestTags extends Record<(typeof WebRequestCollection)[keyof typeof WebRequestCollection], true> {}
}
