import type { Node } from '../engine';

/** The tags of HTTP and JSONP requests. */
// biome-ignore lint/suspicious/noEmptyInterface: `src/model/fightTypes.ts` adds the tags
export interface RequestTags {}
/** A number after the tag tells apart the runs of a repeated search. */
export type RequestTag = `${keyof RequestTags}${number | ''}`;

/** The `type` of every message from the phone's own code or from a mini-game host. */
export type NativeMessageType =
  | 'sdkInitBack'
  | 'sdkLoginBack'
  | 'sdkLoginOutBack'
  | 'sdkBindBack'
  | 'sdkVerificationBack'
  | 'sdkShowRewardBack'
  | 'sdkShareBack'
  | 'sdkGetGameLangBack'
  | 'sdkSetGameLangBack'
  | 'sdkGetSysLangBack'
  | 'sdkGetXieyiStateBack'
  | 'minigamelogin'
  | 'watchvideo'
  | 'sound_switch'
  | 'recordstart'
  | 'recordstop'
  | 'survey'
  | 'survey_property';

export type SocketPrefix = '.socket' | '.f.socket';

/** Sent to the hall when a battle of that mode has been left. */
export type FightEndAction =
  `.${'pvp' | 'pve' | 'mirror' | 'arena' | 'person' | 'royale' | 'circle' | 'mutiply' | 'worldboss' | 'ban' | 'openfire' | 'watch'}.fight.end`;

/** A body that comes from outside the client: its handler declares what it expects. */
// biome-ignore lint/suspicious/noExplicitAny: `unknown` would make every handler cast
type External = any;

/** What the data workers announce: their prefix, then a command's id, a request's tag or a native message's type. */
export type DataAction =
  `${SocketPrefix | '.queue'}${number}` | `.${'http' | 'jsonp' | 'miss'}${RequestTag}` | `.sdk${NativeMessageType}`;

/**
 * Every action that modules and controllers send each other, with its body; `undefined` where it has none. A feature whose
 * action carries one of its own types adds that action beside its handler. Events of panels are not actions.
 */
export interface ActionCollection extends Record<FightEndAction, undefined> {
  fac_start: undefined;
  '.socket.connect': undefined;
  '.f.socket.connect': undefined;
  /** 1 when a command was sent without a connection, 0 when the connection ended. */
  '.socket.close': number;
  '.f.socket.close': number;

  '.lang.pack.over': undefined;
  '.loading.over': undefined;
  '.app.login.ok': undefined;
  '.game.start': undefined;
  '.share.game': undefined;
  '.auth.verify.success': undefined;
  /** A window that the log-in notices may have opened was closed. */
  '.next.step.event': undefined;
  '.login.notify.end': undefined;

  /** Sent to the tutorial: the step to go on with. Within another module, without a body: what a step waits for has happened. */
  '.tutor.next': number | undefined;
  '.tutor.start': number;
  /** The branch to begin. */
  '.tutor.fun.start': number;
  '.tutor.clear': undefined;
  '.tutor.new.end': undefined;

  '.hall.start': undefined;
  '.scene.start': undefined;
  '.scene.function.select': [page: number, slide?: boolean];
  /** The position of the page in the hall's row. */
  '.scene.function.scroll.select': number;
  '.scene.move.over': undefined;
  /** The direction of a swipe. */
  '.hand.move.scene': number;
  /** True while something on the page takes horizontal drags for itself. */
  '.stop.move.scene': boolean;
  '.hide.hall.title': boolean;
  '.show.menu': undefined;
  /** The section of the shop. */
  '.go.to.shop': number;
  /** The tab of the union page. */
  '.go.to.union': number;
  '.unselect.shop': undefined;
  '.unselect.dice': undefined;
  '.unselect.union': undefined;
  '.unselect.friend': undefined;
  '.unselect.active': undefined;
  '.back.to.active': undefined;
  '.active.add.panel': { type: number; target: Node };
  '.active.remove.panel': { target: Node };
  '.tasks.close': undefined;
  '.check.get.new.dice': undefined;
  '.hall.activity.change': undefined;
  '.novice.login.change': undefined;
  /** The activity that opened or closed. */
  '.hiddenActivity.open.change': number;
  'return.Scene': undefined;

  '.create.room': [fighttype: number, groupid: number, roomid?: number];
  '.close.match.game': undefined;
  '.continue.game': undefined;
  '.fight.load.ok': undefined;
  '.fight.result': undefined;
  '.start.royale.match': undefined;
  '.cancel.royale.match': undefined;
  '.royale.game.start': undefined;
  '.royale.game.end': undefined;

  /** The union's id. */
  '.union.show.detail': number;
  '.union.show.affairs': undefined;
  '.union.show.rank': undefined;
  '.union.chat.create.room': [fighttype: number, roomid: number];
  /** The room's code. */
  '.union.chat.cancel.room': number;
  '.show.friend.chat.panel': undefined;
  '.close.friend.chat.panel': undefined;
}

export type ActionType = keyof ActionCollection | DataAction;
export type ActionBody<Type extends ActionType> = Type extends keyof ActionCollection ? ActionCollection[Type] : External;

/** The actions that may be sent without a body. */
export type Signal = {
  [Type in keyof ActionCollection]: undefined extends ActionCollection[Type] ? Type : never;
}[keyof ActionCollection];

/** The body as an argument: it may be left out only where the action needs none. */
export type BodyArgument<Type extends ActionType> =
  undefined extends ActionBody<Type> ? [body?: ActionBody<Type>] : [body: ActionBody<Type>];
