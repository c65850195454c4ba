import { commands, decodeRequest, FightTypeEnum, type Message } from '../../src/protocol';
import type { Peer, Receiver } from '../connection';
import type { Records } from '../records';
import { sendTranslated } from '../translation';
import { BanTable } from './ban';
import type { ConfigTables } from './configTables';
import type { Mode } from './modes';
import { rules } from './rules';
import { Table, type TableOptions } from './table';

const ended = '战斗已结束';

type AnyTable = Table | BanTable;
type EnterRequest = Pick<Message<'CrossEnter'>, 'id' | 'roomid' | 'sendtype'>;

const isWatchable = (table: AnyTable | undefined): table is Table =>
  table instanceof Table && table.fighttype === FightTypeEnum.ROYALE_FIGHT && table.ready && !table.over;

/** All battles of this server. They step at different moments, so that the work spreads evenly over time. */
export class BattleServer {
  private readonly tables = new Map<number, { table: AnyTable; next: number; openedAt: number; entered: Set<number> }>();
  private lastId = 0;

  constructor(
    private readonly records: Records,
    private readonly configTables: ConfigTables,
    private readonly random: () => number,
    private readonly finish: TableOptions['finish'],
    private readonly isDressUpDay = () => false,
  ) {}

  open(mode: Mode, players: TableOptions['players'], now: number, more: Partial<TableOptions> = {}): AnyTable {
    const id = ++this.lastId;
    const { configTables: config, random } = this;
    const finish: TableOptions['finish'] = (uid, outcome) => {
      // A player who comes back for the result must not see one that could not be stored.
      this.records.onRollback(() => this.breakOff(id));
      // Of the results that a player has missed, only the latest is shown.
      for (const { table } of this.tables.values()) table.markResultSeen(uid);
      return this.finish(uid, outcome);
    };
    const options = { room: 0, ...more, id, mode, players, config, random, finish, now, isDressedUp: this.isDressUpDay() };
    const table = mode.fighttype === FightTypeEnum.BAN_FIGHT ? new BanTable(options) : new Table(options);
    this.tables.set(id, { table, next: now + this.random() * rules.step, openedAt: now, entered: new Set() });
    return table;
  }

  get count() {
    return this.tables.size;
  }

  /** The battles that may be watched: those of a royale, while they run. */
  watchable() {
    return [...this.tables.values()].flatMap(({ table }) =>
      isWatchable(table)
        ? { id: table.id, watchers: table.watchers, players: table.battle.sides.map(({ player }) => player) }
        : [],
    );
  }

  /** Ids of all players, bots included, who are still fighting in a battle of that type. */
  fighting(fighttype: number): number[] {
    return [...this.tables.values()].flatMap(({ table }) =>
      table instanceof Table && table.fighttype === fighttype && !table.over
        ? table.battle.sides.flatMap((side) => (side.out ? [] : side.player.uid))
        : [],
    );
  }

  /** The battle that a player is in. */
  of(uid: number): AnyTable | undefined {
    for (const { table } of this.tables.values()) if (!table.over && table.seated(uid)) return table;
    return undefined;
  }

  /** Where a log-in leads: into the player's running battle, or to the result of one that they missed. */
  tableToResume(uid: number): AnyTable | undefined {
    return this.of(uid) ?? [...this.tables.values()].map(({ table }) => table).findLast((table) => table.hasUnseenResult(uid));
  }

  /** Dissolves the table of a player who has not entered it while the others still wait. The battle counts for nobody. */
  callOff(uid: number, now: number, info: string) {
    const entry = this.tables.get(this.of(uid)?.id ?? 0);
    if (!entry || entry.entered.has(uid) || now - entry.openedAt >= rules.loading) return;
    this.tables.delete(entry.table.id);
    entry.table.dismiss(info);
  }

  connect(uid: number, peer: Peer): Receiver {
    let seat: Receiver | undefined;
    const ways: Record<number, (entry: EnterRequest) => Receiver | undefined> = {
      [commands.CROSS_PVP_ENTER.id]: (entry) => this.enter(uid, peer, entry),
      [commands.CROSS_WATCH_FIGHT_ENTER.id]: (entry) => this.watch(uid, peer, entry),
      [commands.CROSS_BAN_FIGHT_INFO.id]: (entry) => this.choose(uid, peer, entry),
    };
    return {
      receive: (frame) => {
        const { id, message } = decodeRequest(frame);
        if (!ways[id]) return seat?.receive(frame);
        if (!message) return;
        seat?.closed();
        seat = ways[id](message as Message<'CrossEnter'>);
      },
      closed: () => seat?.closed(),
    };
  }

  private comeTo(id: number, uid: number): AnyTable | undefined {
    const entry = this.tables.get(id);
    entry?.entered.add(uid);
    return entry?.table;
  }

  private enter(uid: number, peer: Peer, { id, sendtype }: EnterRequest) {
    const seat = this.comeTo(id, uid)?.enter(uid, peer, sendtype === 1);
    if (!seat) sendTranslated(peer, 'CROSS_PVP_ENTER', { status: 1, info: ended });
    return seat;
  }

  private watch(uid: number, peer: Peer, { roomid }: EnterRequest) {
    const table = this.tables.get(roomid)?.table;
    const refuse = (info: string) => void sendTranslated(peer, 'CROSS_WATCH_FIGHT_ENTER', { status: 1, info });
    if (!isWatchable(table) || table.seated(uid)) return refuse(ended);
    if (table.watchers >= rules.watchers) return refuse('观战人数已满');
    sendTranslated(peer, 'CROSS_WATCH_FIGHT_ENTER', { status: 0 });
    return table.watch(peer);
  }

  /** A client shows this reply whatever its status, so a player without a place here is sent away instead. */
  private choose(uid: number, peer: Peer, { id }: EnterRequest) {
    const table = this.comeTo(id, uid);
    const seat = table instanceof BanTable ? table.join(uid, peer) : undefined;
    if (!seat) sendTranslated(peer, 'MESSAGE_PUSH', { status: 1, info: ended });
    return seat;
  }

  private breakOff(id: number) {
    this.tables.get(id)?.table.dismiss('战斗异常结束');
    this.tables.delete(id);
  }

  step(now: number) {
    for (const [id, entry] of this.tables) {
      // After a pause of the whole machine the battle goes on from where it stood.
      if (now - entry.next > 5000) entry.next = now;
      for (; entry.next <= now; entry.next += rules.step) {
        try {
          this.records.transaction(() => entry.table.step());
        } catch (error) {
          console.error(`Battle ${id} broke off:`, error);
          this.breakOff(id);
          break;
        }
      }
      if (entry.table.expired) this.tables.delete(id);
    }
  }
}
