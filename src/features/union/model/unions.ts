import { bindReplies, by, ClientObject, claimOrder, ifAccepted, messageModel, userInfo } from '../../../model';
import { type Message, Office, UnionExit } from '../../../protocol';
import { DataBase } from '../../../tables';

export type UnionVo = Message<'UnionInfo'>;
export type UnionPlayerVo = Message<'UnionPlayerInfo'>;
export type ApplyVo = Message<'ApplyInfo'>;
export type TotemsVo = Message<'TotemsInfo'>;
export type UnionTaskVo = Message<'UnionTaskInfo'>;

/** Deputies and the leader run the union. */
export const isOfficer = (): boolean => userInfo.unionposition >= Office.deputy;

export const emblemIcon = (iconid: number): string => DataBase.getElementById('legionphoto', iconid)?.iconUrl ?? '';

/** What a union is to the player. */
export enum UnionState {
  /** The player is in none at all. */
  open,
  own,
  other,
}

export function unionStateOf({ unionid }: UnionVo): UnionState {
  if (userInfo.unionid <= 0) return UnionState.open;
  return userInfo.unionid === unionid ? UnionState.own : UnionState.other;
}

/** The player's own union. */
class UnionStationInfo extends ClientObject {
  union: UnionVo | undefined;
  onlinemembernum = 0;
}

export const unionStation = bindReplies(new UnionStationInfo(), {
  UNION_INFO: ifAccepted((station, { unioninfo, onlinemembernum }) => {
    if (unioninfo) Object.assign(station, { union: unioninfo, onlinemembernum });
  }),
});

/** The union last looked at, with its members. */
export class UnionDetailInfo extends ClientObject {
  union: UnionVo | undefined;
  playerlist: UnionPlayerVo[] = [];

  /** Online members first, then by office and contribution. */
  sortPlayer(): void {
    this.playerlist.sort(
      by(
        ({ state }) => state,
        ({ unionposition }) => -unionposition,
        ({ donation }) => -donation,
        ({ uid }) => uid,
      ),
    );
  }
}

export const unionDetail = bindReplies(new UnionDetailInfo(), {
  UNION_DETAILS: ifAccepted((detail, { unioninfo, listplayer }) => {
    if (unioninfo) detail.union = unioninfo;
    detail.playerlist = [...listplayer];
    detail.sortPlayer();
  }),
});

/** The emblems, with what founding a union asks for or, for an officer, the union's settings. */
export class TotemsInfo extends messageModel('TotemsMain') {
  /** Whether the player's league is too low to found a union. */
  isFlag(): boolean {
    return userInfo.rank < this.playerrank;
  }
}

export const totems = bindReplies(new TotemsInfo(), { TOTEMS_INFO: 'whole' });

/** Applies a change of the player's union to every model that holds it. */
function changeUnion(change: Partial<UnionVo>): void {
  for (const union of [unionStation.union, unionDetail.union, totems.unioninfo])
    if (union && union.unionid === userInfo.unionid) Object.assign(union, change);
}

bindReplies(new ClientObject(), {
  UNION_CHANGE_ANNOUNCE: ifAccepted((_, { desc }) => changeUnion({ describe: desc })),
  UPDATE_UNION_APPLY: ifAccepted((_, { iconid, joinstatus, needtrophy }) =>
    changeUnion({ joinstatus, needtrophy, ...(iconid ? { iconid } : {}) }),
  ),
  UNION_CHANGE_NAME: ifAccepted((_, { unionname }) => {
    changeUnion({ name: unionname });
    totems.freeupdatename = 0;
  }),
  UPDATE_UNION_POSITION: ifAccepted((_, { touid, position, wgserveruid, wgposition }) => {
    // A leader who hands the union over steps down.
    if (wgserveruid > 0) userInfo.unionposition = wgposition;
    for (const member of unionDetail.playerlist) {
      if (member.uid === touid) member.unionposition = position;
      else if (member.uid === wgserveruid) member.unionposition = wgposition;
    }
    unionDetail.sortPlayer();
  }),
  UNION_QUIT: ifAccepted((_, { type, touid }) => {
    const { union, playerlist } = unionDetail;
    const index = playerlist.findIndex(({ uid }) => uid === touid);
    if (type !== UnionExit.expelled || index < 0) return;
    const [{ trophy }] = playerlist.splice(index, 1);
    if (!union) return;
    union.membernum--;
    union.trophy -= trophy;
  }),
});

/** Players who want to join. */
export const unionApplies = bindReplies(new (messageModel('ApplyJoinMain'))(), {
  APPLY_JOIN_INFO: 'whole',
  AGREE_JOIN: ifAccepted(({ applyinfolist }, { touid }) => {
    const index = applyinfolist.findIndex(({ uid }) => uid === touid);
    if (touid > 0 && index >= 0) applyinfolist.splice(index, 1);
  }),
});

export const unionTasks = bindReplies(new (messageModel('UnionTaskMain'))(), {
  UNION_TASK_INFO(tasks, { tasklist, activerewardlist, active }) {
    const sorted = [...tasklist].sort(
      by(
        ({ status }) => claimOrder(status),
        ({ id }) => id,
      ),
    );
    Object.assign(tasks, { tasklist: sorted, activerewardlist, active });
  },
});
