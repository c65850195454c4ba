/*
 * Carries out the requests of a seated player on that player's side of the battle. Handlers
 * receive the table and the seat; moves, power-ups and emotes go on to exported functions that
 * need only an Actor, so they work without a table or a socket. A successful move or power-up is
 * announced through the actor's tellAll, while a refusal is answered to the asking seat alone.
 */
import type { CommandName, Fields, Message, ReplyName } from '../../src/protocol';
import { MoveType } from '../../src/protocol';
import { oneLine, sendTranslated } from '../translation';
import { boards, monstersOf, userDice } from './messages';
import { type MoveRequest, moveDice, powerUp } from './moves';
import type { Side } from './side';
import type { Seat, Table } from './table';

/** A player who makes moves in a battle: a person at a socket, or a bot. */
export interface Actor {
  side: Side;
  /** Tells everybody who sees this player's board what the player did: `flag` is 0 for the player. */
  tellAll<C extends CommandName>(command: C, fields: (flag: 0 | 1) => Fields<ReplyName<C>>): void;
}

/**
 * An undefined reply means that the action was refused. Only a successful one stamps movedAt, from
 * which the side's idle check counts its minute, so refused requests do not make a player look
 * active.
 */
function noteMove(side: Side, reply: object | undefined): boolean {
  if (reply) side.movedAt = side.battle.now;
  return reply !== undefined;
}

export function move({ side, tellAll }: Actor, request: MoveRequest): boolean {
  const reply = moveDice(side, request);
  if (reply) tellAll('CROSS_PVP_SYN_DICE', (flag) => ({ ...reply, flag }));
  side.battle.flush();
  return noteMove(side, reply);
}

export function raisePower({ side, tellAll }: Actor, id: number): boolean {
  const reply = powerUp(side, id);
  if (reply) tellAll('CROSS_PVP_SYN_SCIENCE', (flag) => ({ ...reply, flag }));
  return noteMove(side, reply);
}

export function emote({ side }: Actor, id: number) {
  const { battle, player } = side;
  // The id must be among the player's own emotes or the phrases configured for this mode; any
  // other is dropped without an answer.
  if (!player.emotes.includes(id) && !battle.config.phrases(battle.mode.coop).includes(id)) return;
  if (side.rival) battle.tell(side.rival, 'CROSS_PVP_CHAT', { status: 0, id });
}

const answer = <C extends CommandName>(seat: Seat, command: C, fields: Fields<ReplyName<C>>) => {
  if (seat.peer) sendTranslated(seat.peer, command, fields);
};

function giveUp(table: Table, { side }: Seat) {
  // One of two partners may not end the battle for both.
  if (!table.ready || side.out || table.battle.mode.coop) return;
  // The side is marked as beaten before the mode judges the battle, and results go out only after
  // that.
  side.surrendered = true;
  side.life = 0;
  table.battle.mode.judge(table.battle);
  table.handOutResults();
}

/**
 * `never` lets each handler declare the message type of its own command. The caller must therefore
 * pair command and message correctly, as the compiler cannot check it.
 */
type Handlers = { [C in CommandName]?: (table: Table, seat: Seat, message: never) => void };

/** What a player's client may ask of the battle server. */
export const handlers: Handlers = {
  CROSS_PVP_LOADING: (table, seat) => {
    // Remembered even while the table is not ready; only the reply depends on that.
    seat.loaded = true;
    if (table.ready) table.tellReady(seat);
  },
  CROSS_PVP_START: (table, seat) => {
    if (!table.ready) return;
    seat.loaded = seat.started = true;
    answer(seat, 'CROSS_PVP_START', { status: 0 });
  },
  CROSS_PVP_SYN_DICE: (table, seat, request: Message<'Synfightdicesend'>) => {
    // Success needs no answer here, because move has already told it through tellAll. A table that
    // is not ready skips the move and is refused likewise.
    if (table.ready && move(seat.actor, request)) return;
    answer(seat, 'CROSS_PVP_SYN_DICE', { status: 1 });
    // The client's board allowed this move, so it differs from the server's.
    if (request.type !== MoveType.summon) answer(seat, 'CROSS_SYN_DICE', boards(seat.side));
  },
  CROSS_PVP_SYN_SCIENCE: (table, seat, request: Message<'Sytechnologysend'>) => {
    if (!table.ready || !raisePower(seat.actor, request.id)) answer(seat, 'CROSS_PVP_SYN_SCIENCE', { status: 1 });
  },
  CROSS_PVP_GIVE_UP: giveUp,
  CROSS_PVP_CHAT: (_, seat, request: Message<'CommonSend'>) => emote(seat.actor, request.id),
  CROSS_MUTIPLY_CHECK_PLAYER: (table, seat, request: Message<'CommonSend'>) => {
    const side = table.battle.sides.find(({ player }) => player.uid === request.lid);
    if (!side) return answer(seat, 'CROSS_MUTIPLY_CHECK_PLAYER', { status: 1, info: '玩家不存在' });
    const { player, life, kills } = side;
    answer(seat, 'CROSS_MUTIPLY_CHECK_PLAYER', {
      blood: life,
      killnum: kills,
      rank: player.rank,
      playername: player.name,
      avatar: player.avatar,
      dices: side.kinds.map(userDice),
      monsterlist: monstersOf(side),
    });
  },
  CROSS_REORT_PLAYER: (table, seat) => {
    const { side } = seat;
    // Decided before the flag is set, so that the first report succeeds and a second gets status
    // 1. Outside coop the flag stays false.
    const possible = table.battle.mode.coop && !side.reported;
    side.reported ||= possible;
    answer(seat, 'CROSS_REORT_PLAYER', possible ? { status: 0, info: 'success' } : { status: 1, info: '你已经举报过了' });
  },
  CROSS_PERSON_GIVE_UP: giveUp,
  CROSS_PVE_CHAT_SEND: (table, seat, { str }: Message<'CommonSend'>) => {
    // Cut to 100 UTF-16 units after oneLine; a text that ends up empty is refused.
    const content = oneLine(str).slice(0, 100);
    if (!table.battle.mode.coop || !content) return answer(seat, 'CROSS_PVE_CHAT_SEND', { status: 1, info: '发送失败' });
    answer(seat, 'CROSS_PVE_CHAT_SEND', { status: 0 });
    const line = { serveruid: seat.side.player.uid, content, time: table.battle.now };
    seat.actor.tellAll('CROSS_PVE_CHAT_PUSH', () => line);
  },
};
