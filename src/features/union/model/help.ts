import { bindReplies, ClientObject, copyFields, DiceEntity, diceList, ifAccepted, type Timed, userInfo } from '../../../model';
import type { Message, Reply } from '../../../protocol';

export type ExchangeCoin = Message<'Exchangedicemaininfo'>;

const dieOf = (diceid: number) => new DiceEntity({ diceid });

/** A member asks for copies of a die, or offers to swap some. */
export class UnionHelpVo {
  id = 0;
  uid = 0;
  playername = '';
  diceid = 0;
  num = 0;
  maxnum = 0;
  type = 0;
  endtime = 0;
  remainingnum = 0;
  diceget: Message<'Exchangedice'> | undefined = undefined;
  dicesend: Message<'Exchangedice'>[] = [];

  get isself(): boolean {
    return this.uid === userInfo.serveruid;
  }
  get isfull(): boolean {
    return this.num >= this.maxnum;
  }
  get diceEntity() {
    return diceList.getDiceAlways(this.diceid);
  }
  /** Copies that the player holds. */
  get diceNum(): number {
    return this.diceEntity?.hasnum ?? 0;
  }

  /** How many copies change hands each way in a swap. */
  get changenum(): number {
    return this.diceget?.num ?? 0;
  }
  /** The die that the offering player wants, and that the answering player gives. */
  get senddice(): DiceEntity {
    return dieOf(this.diceget?.diceid ?? 0);
  }
  /** The dice offered, of which the answering player takes one. */
  get getdice(): DiceEntity[] {
    return this.dicesend.map(({ diceid }) => dieOf(diceid));
  }
}

const helpOf = (entry: Message<'Exchangeinfo'>) => copyFields(new UnionHelpVo(), entry);

/** What the members of the union ask each other for. */
export class UnionHelpList extends ClientObject implements Timed {
  list: UnionHelpVo[] = [];
  /** The server's clock. */
  nowtime = 0;
  /** Milliseconds until the player may ask for dice again. */
  remainingtime = 0;
  /** Times that the player may still give today. */
  remainingtotalnum = 0;
  /** Diamonds for asking again at once. */
  articlenum = 0;
  /** The terms of a swap and the player's coins for it, by quality. */
  maininfo: ExchangeCoin[] = [];

  setInfo(reply: Reply<'UNION_HELP_LIST'>): void {
    const { nowtime, remainingtime, remainingtotalnum, articlenum, maininfo } = reply;
    Object.assign(this, { nowtime, remainingtime, remainingtotalnum, articlenum, maininfo });
    this.list = reply.exchangeinfo.map(helpOf);
  }

  add(entry: Message<'Exchangeinfo'> | undefined): void {
    if (entry) this.list.push(helpOf(entry));
  }

  deleteHelp(id: number): void {
    const index = this.list.findIndex((entry) => entry.id === id);
    if (index >= 0) this.list.splice(index, 1);
  }

  coinOf(quality = 0): ExchangeCoin | undefined {
    return this.maininfo[quality - 1];
  }

  /** Whether an entry of the list has expired. */
  checkTime(): boolean {
    return this.list.some(({ endtime }) => endtime <= this.nowtime);
  }

  refreshTime(seconds: number): boolean {
    if (this.remainingtime > 0) this.remainingtime -= seconds * 1000;
    this.nowtime += seconds * 1000;
    return true;
  }
}

export const unionHelps = bindReplies(new UnionHelpList(), {
  UNION_HELP_LIST: (helps, reply) => helps.setInfo(reply),
  UNION_HELP_DELETE: (helps, { id }) => helps.deleteHelp(id),
  UNION_HELP_REQUEST: ifAccepted((helps, { exinfo, cdtime }) => {
    if (!exinfo) return;
    helps.add(exinfo);
    helps.remainingtime = cdtime;
  }),
  UNION_HELP_RESET: ifAccepted((helps, { lid }) => {
    helps.remainingtime = 0;
    helps.deleteHelp(lid);
  }),
  UNION_CHANGE_INFO: ifAccepted((helps, { maininfo }) => {
    helps.maininfo = maininfo;
  }),
  UNION_CHANGE_SEND: ifAccepted((helps, { exinfo }) => helps.add(exinfo)),
  UNION_CHANGE_DICE: ifAccepted((helps, { lid }) => helps.deleteHelp(lid)),
  UNION_CHANGE_CANCEL: ifAccepted((helps, { lid }) => helps.deleteHelp(lid)),
});
