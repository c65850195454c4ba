import { by, ClientObject, claimOrder, guarded, holding, keep, userInfo } from '../../../model';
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

export const unionStation = keep(new UnionStationInfo(), {
  UNION_INFO: guarded((station, { unioninfo, onlinemembernum }) => {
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

export const unionDetail = keep(new UnionDetailInfo(), {
  UNION_DETAILS: guarded((detail, { unioninfo, listplayer }) => {
    if (unioninfo) detail.union = unioninfo;
    detail.playerlist = [...listplayer];
    detail.sortPlayer();
  }),
});

/** The emblems, with what founding a union asks for or, for an officer, the union's settings. */
export class TotemsInfo extends holding('TotemsMain') {
  /** The player's league is too low to found a union. */
  isFlag(): boolean {
    return userInfo.rank < this.playerrank;
  }
}

export const totems = keep(new TotemsInfo(), { TOTEMS_INFO: 'whole' });

/** Applies a change of the player's union to every model that holds it. */
function changeUnion(change: Partial<UnionVo>): void {
  for (const union of [unionStation.union, unionDetail.union, totems.unioninfo])
    if (union && union.unionid === userInfo.unionid) Object.assign(union, change);
}

keep(new ClientObject(), {
  UNION_CHANGE_ANNOUNCE: guarded((_, { desc }) => changeUnion({ describe: desc })),
  UPDATE_UNION_APPLY: guarded((_, { iconid, joinstatus, needtrophy }) =>
    changeUnion({ joinstatus, needtrophy, ...(iconid ? { iconid } : {}) }),
  ),
  UNION_CHANGE_NAME: guarded((_, { unionname }) => {
    changeUnion({ name: unionname });
    totems.freeupdatename = 0;
  }),
  UPDATE_UNION_POSITION: guarded((_, { touid, position, wgserveruid, wgposition }) => {
    // A leader who hands the union over steps down.
    if (wgserveruid > 0) userInfo.unionposition = wgposition;
    for (const member of unionDetail.playerlist) {
      if (member.uid === touid) member.unionposition = position;
      else if (member.uid === wgserveruid) member.unionposition = wgposition;
    }
    unionDetail.sortPlayer();
  }),
  UNION_QUIT: guarded((_, { type, touid }) => {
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
export const unionApplies = keep(new (holding('ApplyJoinMain'))(), {
  APPLY_JOIN_INFO: 'whole',
  AGREE_JOIN: guarded(({ applyinfolist }, { touid }) => {
    const index = applyinfolist.findIndex(({ uid }) => uid === touid);
    if (touid > 0 && index >= 0) applyinfolist.splice(index, 1);
  }),
});

export const unionTasks = keep(new (holding('UnionTaskMain'))(), {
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
