import { decodeRequest, type Message } from '../../src/protocol';
import type { Peer, Receiver } from '../connection';
import { say } from '../speech';
import { BanTable } from './ban';
import type { Mode } from './modes';
import { rules } from './rules';
import { Table, type TableOptions } from './table';
import type { BattleTables } from './tables';

/** Commands that open a connection's way to a table: into the battle, onto the stands, into the choice of dice. */
const [enter, watch, choose] = [2001, 2030, 2100];
const banFight = 7;

type Place = Table | BanTable;

/** All battles of this server. Each steps on its own beat, so that their work spreads evenly over time. */
export class BattleServer {
  private readonly tables = new Map<number, { table: Place; next: number }>();
  private lastId = 0;

  constructor(
    private readonly battleTables: BattleTables,
    private readonly random: () => number,
    private readonly finish: TableOptions['finish'],
    private readonly isDressUpDay = () => false,
  ) {}

  open(mode: Mode, players: TableOptions['players'], now: number, more: Partial<TableOptions> = {}): Place {
    const id = ++this.lastId;
    const { battleTables: tables, random, finish } = this;
    const options = { room: 0, ...more, id, mode, players, tables, random, finish, isDressedUp: this.isDressUpDay() };
    const table = mode.fighttype === banFight ? new BanTable(options) : new Table(options);
    this.tables.set(id, { table, next: now + this.random() * rules.step });
    return table;
  }

  get count() {
    return this.tables.size;
  }

  /** Battles of a fight type that somebody may watch. */
  running(fighttype: number) {
    return [...this.tables.values()].flatMap(({ table }) => {
      if (!(table instanceof Table) || table.over || !table.ready || table.fighttype !== fighttype) return [];
      const watchers = table.seats.reduce((sum, seat) => sum + seat.watchers.size, 0);
      return [{ id: table.id, watchers, players: table.battle.sides.map(({ player }) => player) }];
    });
  }

  /** The battle that a player is in. */
  of(uid: number): Place | undefined {
    for (const { table } of this.tables.values()) if (!table.over && table.seated(uid)) return table;
    return undefined;
  }

  connect(uid: number, peer: Peer): Receiver {
    let seat: Receiver | undefined;
    let place: Place | undefined;
    const sit = (id: number, message: Pick<Message<'CrossEnter'>, 'id' | 'roomid' | 'sendtype'>) => {
      const table = this.tables.get(id === watch ? message.roomid : message.id)?.table;
      if (table !== place) seat?.closed();
      place = table;
      if (id === choose) return table instanceof BanTable ? table.join(uid, peer) : undefined;
      return id === watch ? table?.watch(peer) : table?.enter(uid, peer, message.sendtype === 1);
    };
    return {
      receive: (frame) => {
        const { id, message } = decodeRequest(frame);
        if (id !== enter && id !== watch && id !== choose) return seat?.receive(frame);
        if (!message) return;
        seat = sit(id, message as Message<'CrossEnter'>);
        const answer = seat ? { status: 0 } : { status: 1, info: '战斗已结束' };
        if (id === watch) say(peer, 'CROSS_WATCH_FIGHT_ENTER', answer);
        else if (id === enter && !seat) say(peer, 'CROSS_PVP_ENTER', answer);
      },
      closed: () => seat?.closed(),
    };
  }

  step(now: number) {
    for (const [id, entry] of this.tables) {
      // After a pause of the whole machine the battle goes on from where it stood.
      if (now - entry.next > 5000) entry.next = now;
      for (; entry.next <= now; entry.next += rules.step) {
        try {
          entry.table.step();
        } catch (error) {
          console.error(`Battle ${id} broke off:`, error);
          this.tables.delete(id);
          entry.table.dismiss('战斗异常结束');
          break;
        }
      }
      if (entry.table.abandoned) this.tables.delete(id);
    }
  }
}
