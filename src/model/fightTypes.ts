import type { FightEndAction, ModuleName, RequestTags } from '../framework';

export interface FightType {
  /** Registered name of the module that runs the battle. */
  module: ModuleName;
  /** Request tags of the match server; casual battles use those of the ranked ones. */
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

type Mode = 'PVP' | 'PVE' | 'Arena' | 'Person' | 'Royale' | 'Circle' | 'Mutiply' | 'Worldboss' | 'Ban' | 'Openfire';

/** Tags of the HTTP and JSONP requests. A reply is announced by an action whose type is the worker's prefix and this tag. */
type WebRequest =
  | 'serverlist'
  | 'localweblogin'
  | '.sdk.login.game'
  | 'getVerifyCode'
  | 'sendVerifyCode'
  | 'getcode'
  | 'bind'
  | 'recharge'
  | '.static.report'
  | `${'match' | 'cancel'}${Mode}Game`
  | 'matchMirrorGame'
  | 'cancelMirroeGame'
  | 'waitRoomMatch'
  | 'cancelRoomMatch'
  | 'checkRoomGame'
  | 'joinRoomGame'
  | '.fight.result.watch.ad';

declare module '../framework/actionCollection' {
  interface RequestTags extends Record<WebRequest, true> {}
}
