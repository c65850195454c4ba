import { decodeRequest, encodeReply, type Message } from '../../src/protocol';
import type { Peer, Receiver } from '../connection';
import type { Mode } from './modes';
import { rules } from './rules';
import { Table, type TableOptions } from './table';
import type { BattleTables } from './tables';

const enterCommand = 2001;

/** All battles of this server. Each steps on its own beat, so that their work spreads evenly over time. */
export class BattleServer {
  private readonly tables = new Map<number, { table: Table; next: number }>();
  private lastId = 0;

  constructor(
    private readonly battleTables: BattleTables,
    private readonly random: () => number,
    private readonly finish: TableOptions['finish'],
  ) {}

  open(mode: Mode, players: TableOptions['players'], now: number, room = 0): Table {
    const id = ++this.lastId;
    const table = new Table({ id, room, mode, players, tables: this.battleTables, random: this.random, finish: this.finish });
    this.tables.set(id, { table, next: now + this.random() * rules.step });
    return table;
  }

  get count() {
    return this.tables.size;
  }

  /** The battle that a player is in. */
  of(uid: number): Table | undefined {
    for (const { table } of this.tables.values()) if (!table.over && table.seated(uid)) return table;
    return undefined;
  }

  connect(uid: number, peer: Peer): Receiver {
    let seat: Receiver | undefined;
    return {
      receive: (frame) => {
        const { id, message } = decodeRequest(frame);
        if (id !== enterCommand) return seat?.receive(frame);
        if (!message) return;
        const enter = message as Message<'CrossEnter'>;
        const table = this.tables.get(enter.id)?.table;
        seat = table?.enter(uid, peer, enter.sendtype === 1);
        if (!seat) peer.send(encodeReply('CROSS_PVP_ENTER', { status: 1, info: '战斗已结束' }));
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
