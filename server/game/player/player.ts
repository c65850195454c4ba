import type { CommandName, Fields, Message, ReplyName } from '../../../src/protocol';
import type { Account } from '../../accounts';
import type { RecordGroup, Records } from '../../records';
import { periodOf } from '../clock';

/** Fields of the account record that change during play. Clients are sent only those that did. */
export type AccountRecord = Pick<
  Message<'LoginMain'>,
  | 'playername'
  | 'level'
  | 'nowexp'
  | 'nextexp'
  | 'score'
  | 'maxscore'
  | 'rank'
  | 'maxrank'
  | 'gold'
  | 'diamond'
  | 'keynum'
  | 'coordinationtime'
  | 'lookadvmax'
  | 'monthcoordination'
  | 'sound'
  | 'noviceguidance'
  | 'novicefightnum'
  | 'rewards'
  | 'rankvipreward'
  | 'rankvip'
  | 'photo'
  | 'isupdatename'
  | 'phonenum'
  | 'feedbacktime'
  | 'monthcard'
  | 'monthcardbig'
  | 'weeklycard'
  | 'ischarge'
  | 'showrecharge'
  | 'issignin'
  | 'theplayerlet'
  | 'segressionSign'
  | 'posterstatus'
  | 'upactivityshopid'
  | 'unionid'
  | 'unionposition'
  | 'privilegenum'
  | 'loopsectionvip'
  | 'bubbles'
>;

export type Push = <C extends CommandName>(command: C, fields: Fields<ReplyName<C>>) => void;

/** Lists travel as text, one of them under another name. */
const textLists: Record<string, string> = { rewards: 'rankreward', rankvipreward: 'rankvipreward' };
const longFields = ['unionid'];

export class Player {
  /** Sends a message to the player's client; does nothing while the player is offline. */
  push: Push = () => {};
  online = false;
  private told: Record<string, unknown> = {};
  private readonly parts: RecordGroup;

  constructor(
    readonly account: Account,
    private readonly records: Records,
    /** The server's clock, for effects of items and levels, whose code has no `Context`. */
    readonly now: () => number,
  ) {
    this.parts = records.of(account.uid);
  }

  /** An account becomes a player with its first log-in to the game. */
  get exists() {
    return this.parts.has('record');
  }

  get record() {
    return this.parts.find('record') as AccountRecord;
  }

  get uid() {
    return this.account.uid;
  }

  /** What a feature keeps of this player; plain data that is changed in place. */
  part<T extends object>(name: string, create: () => T): T {
    return this.parts.get(name, create);
  }

  /** The same for what starts over every day, or after any other period. */
  periodic<T extends object>(name: string, period: number, now: number, create: () => T): T {
    return this.numbered(name, periodOf(period, now), create);
  }

  /** The same for what starts over whenever `number` changes. */
  numbered<T extends object>(name: string, number: number, create: () => T): T {
    const kept = this.part<{ number: number; data?: T }>(name, () => ({ number: -1 }));
    if (kept.number !== number || !kept.data) Object.assign(kept, { number, data: create() });
    return kept.data!;
  }

  /** Hands over, once, what `periodic` kept of an earlier period. It is lost when `periodic` is first asked for the present one. */
  takePast<T extends object>(name: string, period: number, now: number): { number: number; data: T } | undefined {
    const kept = this.part<{ number: number; data?: T }>(name, () => ({ number: -1 }));
    const { number, data } = kept;
    if (!data || number >= periodOf(period, now)) return undefined;
    delete kept.data;
    return { number, data };
  }

  /** From here on only changes of the account record are sent. */
  remember() {
    const { told } = this;
    this.records.onRollback(() => {
      this.told = told;
    });
    this.told = structuredClone(this.record) as Record<string, unknown>;
  }

  synchronise() {
    const ints: { key: string; value: number }[] = [];
    const longs: { key: string; value: number }[] = [];
    const texts: { key: string; value: string }[] = [];
    for (const [key, value] of Object.entries(this.record)) {
      if (String(value) === String(this.told[key])) continue;
      if (Array.isArray(value)) texts.push({ key: textLists[key], value: value.join(',') });
      else if (typeof value === 'string') texts.push({ key, value });
      else (longFields.includes(key) ? longs : ints).push({ key, value: value as number });
    }
    if (ints.length + longs.length + texts.length === 0) return false;
    this.remember();
    this.push('USER_INFO_SYN', { intlist: ints, longlist: longs, stringlist: texts });
    return true;
  }
}
