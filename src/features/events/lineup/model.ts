import { bindReplies, ClientObject, copyFields } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { DataBase } from '../../../tables';

/** Five dice that belong together, and the rewards for owning them. */
export class NoviceCombinationInfo extends ClientObject {
  dice: Message<'RecommendedDice'>[] = [];
  dicellist: Message<'ActivationDice'>[] = [];
  enttime = 0;
  private comboInfo: Message<'Syncylist'> | undefined;

  setInfo(reply: Reply<'NOVICE_COMBINATION_INFO'>): void {
    copyFields(this, reply, true);
    this.comboInfo = reply.syncy[0];
  }

  /** What the whole line-up activates: the group of dice and its skill. */
  get combo() {
    const group = DataBase.getElementById('syncytiumdice', this.comboInfo?.syncytiumid ?? 0);
    const skill = group && DataBase.getSyncytiumskill(group.type, this.comboInfo?.sycytiumlevel ?? 1);
    return group && skill ? { group, skill } : undefined;
  }
}

export const lineUpEvent = bindReplies(
  new NoviceCombinationInfo(),
  { NOVICE_COMBINATION_INFO: (event, reply) => event.setInfo(reply) },
  ['enttime'],
);
