/*
 * Runs the stages before a ban battle and then hands everything over to an ordinary table.
 * Commands from the players and the passing of time both lead to the same ban and lock methods, so
 * a choice made by the server obeys the same rules as one made by a player. Each accepted ban, and
 * the second locked line-up, moves the state on by one and restarts the clock. Once the battle
 * table exists, stepping, entering and questions about results are passed on to it. The code
 * relies on there being two players.
 */
import { BanStage, commands, decodeRequest, encodeReply, type Fields, lineUpSize, type Message } from '../../src/protocol';
import type { Peer, Receiver } from '../connection';
import { sendTranslated } from '../translation';
import type { Combatant } from './combatant';
import { rules } from './rules';
import { Table, type TableOptions } from './table';

type PoolDie = Combatant['dice'][number];

/**
 * An empty chosen list means that the player has not locked a line-up yet. The peer is missing
 * until the player joins, and again after that connection closes.
 */
interface Player {
  combatant: Combatant & { botSkill?: number };
  pool: PoolDie[];
  banned: number[];
  chosen: PoolDie[];
  peer?: Peer;
}

/** Time for each ban. There is twice as much for the choice of a line-up. */
const stageTime = 20_000;
/** A bot takes a moment to think. */
const thinkingTime = 3000;

/**
 * The table of a ban battle: first both players forbid two kinds each, in turns, and pick five of what is left to them.
 * Then it is a table like any other.
 */
export class BanTable {
  readonly id: number;
  readonly room: number;
  private readonly players: Player[];
  private state: number = BanStage.first;
  private left = stageTime;
  /**
   * Battle time, advanced in step together with the time left, so that the later table continues
   * from the right moment instead of from the opening.
   */
  private now: number;
  /** The battle, once both have their dice. */
  table?: Table;

  constructor(private readonly options: TableOptions) {
    this.id = options.id;
    this.room = options.room;
    this.now = options.now;
    this.players = options.players.map((combatant) => {
      // A combatant without a pool of its own chooses from the dice of its line-up.
      return { combatant, pool: combatant.pool ?? combatant.dice, banned: [], chosen: [] };
    });
  }

  get hasBot() {
    return this.players.some(({ combatant }) => combatant.botSkill !== undefined);
  }

  /**
   * False during the bans, since there is no battle yet that could be over.
   */
  get over() {
    return this.table?.over ?? false;
  }

  get expired() {
    return this.table?.expired ?? false;
  }

  get fighttype() {
    return this.options.mode.fighttype;
  }

  seated(uid: number) {
    return this.table ? this.table.seated(uid) : this.players.some(({ combatant }) => combatant.uid === uid);
  }

  hasUnseenResult(uid: number) {
    return this.table?.hasUnseenResult(uid) ?? false;
  }

  markResultSeen(uid: number) {
    this.table?.markResultSeen(uid);
  }

  step() {
    if (this.table) return this.table.step();
    this.left -= rules.step;
    this.now += rules.step;
    const bot = this.players.find(({ combatant }) => combatant.botSkill !== undefined);
    // In the ban stages the bot must be on turn. In the lock stage both players choose at once, so
    // it acts as long as it has no line-up.
    const isBotsTurn = bot && (this.turn === bot || (this.state === BanStage.lock && bot.chosen.length === 0));
    // With 20,000 for a ban, the bot acts once less than 17,000 is left.
    const botActs = isBotsTurn && this.left < this.timeForStage - thinkingTime;
    if (this.left > 0 && !botActs) return;
    // For a player whose time runs out, the server chooses.
    const late = this.turn ? [this.turn] : this.players;
    // In the lock stage this may include a player who has chosen already; choose() then does
    // nothing for them.
    for (const player of botActs ? [bot] : late) this.choose(player);
  }

  enter(uid: number, peer: Peer, again: boolean): Receiver | undefined {
    return this.table?.enter(uid, peer, again);
  }

  /** Connects a player to the choice of dice. */
  join(uid: number, peer: Peer): Receiver | undefined {
    const player = this.players.find(({ combatant }) => combatant.uid === uid);
    if (!player) return undefined;
    player.peer = peer;
    this.tell(player);
    return {
      receive: (frame) => this.receive(player, frame),
      closed: () => {
        // After a reconnect the old connection may close late. Clearing the peer without this
        // check would cut off the new one.
        if (player.peer === peer) player.peer = undefined;
      },
    };
  }

  dismiss(info: string) {
    if (this.table) return this.table.dismiss(info);
    for (const { peer } of this.players) if (peer) sendTranslated(peer, 'MESSAGE_PUSH', { status: 1, info });
  }

  private get timeForStage() {
    return stageTime * (this.state === BanStage.lock ? 2 : 1);
  }

  private get turn() {
    // States before the lock stage alternate between the seats: state 1 gives (1 + 1) % 2 = 0, the
    // first player, and state 2 gives the second.
    return this.state < BanStage.lock ? this.players[(this.state + 1) % 2] : undefined;
  }

  private get forbidden() {
    return this.players.flatMap(({ banned }) => banned);
  }

  private receive(player: Player, frame: Uint8Array) {
    const { id, message } = decodeRequest(frame);
    if (!message) return;
    if (id === commands.CROSS_BAN_DICE.id) {
      const refused = this.ban(player, (message as Message<'CommonSend'>).id);
      this.answer(player, 'CROSS_BAN_DICE', refused);
    } else if (id === commands.CROSS_BAN_SELECT_GROUP.id) {
      const refused = this.lock(player, (message as Message<'ReplacesSend'>).diceidlist);
      this.answer(player, 'CROSS_BAN_SELECT_GROUP', refused);
    }
  }

  private answer({ peer }: Player, command: 'CROSS_BAN_DICE' | 'CROSS_BAN_SELECT_GROUP', refused: string) {
    if (peer) sendTranslated(peer, command, refused ? { status: 1, info: refused } : { status: 0 });
  }

  private ban(player: Player, id: number) {
    if (this.turn !== player) return '还没有轮到你';
    // A player may ban a kind from either pool, their own included, but not one that is already
    // banned.
    if (this.forbidden.includes(id) || !this.players.some(({ pool }) => pool.some((die) => die.id === id)))
      return '不能禁用该骰子';
    player.banned.push(id);
    this.advance();
    return '';
  }

  private lock(player: Player, ids: number[]) {
    // Kinds that are not in the pool drop out here, so the list comes out too short and the length
    // check below refuses it.
    const dice = ids.flatMap((id) => player.pool.find((die) => die.id === id) ?? []);
    if (this.state !== BanStage.lock || player.chosen.length > 0) return '现在不能锁定骰子';
    // The set catches duplicates: ids 1, 1, 2, 3, 4 find five dice but make only four different
    // kinds.
    if (dice.length !== lineUpSize || new Set(ids).size !== lineUpSize || ids.some((id) => this.forbidden.includes(id)))
      return '请选择5个上阵的骰子';
    player.chosen = dice;
    // The last lock starts the battle, and advance() informs both players itself. After the first
    // lock they have to be told here.
    if (this.players.every(({ chosen }) => chosen.length > 0)) this.advance();
    else this.tellAll();
    return '';
  }

  private choose(player: Player) {
    const { random } = this.options;
    const open = (dice: PoolDie[]) => dice.map(({ id }) => id).filter((id) => !this.forbidden.includes(id));
    if (this.turn === player) {
      // A ban made by the server hits a kind from the opponent's pool, never one that only the
      // late player has.
      const others = open(this.players.find((other) => other !== player)!.pool);
      this.ban(player, others[Math.floor(random() * others.length)]);
    } else if (this.state === BanStage.lock && player.chosen.length === 0) {
      const ids = open(player.pool).sort(() => random() - 0.5);
      this.lock(player, ids.slice(0, lineUpSize));
    }
  }

  private advance() {
    this.state++;
    // Must follow the change of state, because the time depends on the stage just entered.
    this.left = this.timeForStage;
    if (this.state === BanStage.battle) {
      const players = this.players.map(({ combatant, chosen }) => {
        const diceids = chosen.map(({ id }) => id);
        // Skills are worked out from the five chosen dice and replace those the combatant came
        // with.
        return { ...combatant, dice: chosen, comboSkills: this.options.combosOf?.(combatant, diceids) ?? [] };
      });
      this.table = new Table({ ...this.options, players, now: this.now });
    }
    // Comes after the table is made, so a client that enters as soon as it hears of the battle
    // stage finds one.
    this.tellAll();
  }

  private tellAll() {
    for (const player of this.players) this.tell(player);
  }

  private tell(player: Player) {
    const other = this.players.find((one) => one !== player)!;
    const userDice = (dice: PoolDie[]): Fields<'UserDice'>[] =>
      dice.map(({ id, level, awaken }) => ({ id, level, awakennum: awaken }));
    // Seen from the receiver: the plain fields are their own, those with "to" the opponent's. The
    // opponent's locked dice are not sent, only the fact that they are locked.
    player.peer?.send(
      encodeReply('CROSS_BAN_FIGHT_INFO', {
        state: this.state,
        remainingtime: Math.max(0, this.left),
        firstcheck: player === this.players[0] ? 1 : 0,
        alldices: [...new Set(this.players.flatMap(({ pool }) => pool.map(({ id }) => id)))],
        dices: this.state === BanStage.lock ? userDice(player.pool) : [],
        deldices: player.banned,
        todeldices: other.banned,
        rank: player.combatant.rank,
        playername: player.combatant.name,
        avatar: player.combatant.avatar,
        torank: other.combatant.rank,
        toplayername: other.combatant.name,
        toavatar: other.combatant.avatar,
        ischeckdice: player.chosen.length > 0 ? 1 : 0,
        toischeckdice: other.chosen.length > 0 ? 1 : 0,
        checkdices: userDice(player.chosen),
      }),
    );
  }
}
