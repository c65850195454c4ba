import { FightTypeEnum, InvitationAnswer, InvitationPush } from '../../../src/protocol';
import type { Combatant } from '../../battle/combatant';
import { modeOf } from '../../battle/modes';
import { type Commands, type Realm, Refusal, refuse } from '../feature';
import { combatantOf, opponentOf, seatingOf } from '../modes/battles';
import type { Player } from '../player/player';
import { absenceOf, areFriends, socialOf } from './friends';
import { sharedDice } from './talk';

interface Invitation {
  id: number;
  from: Player;
  to: Player;
  fighttype: number;
  group: number;
}

/** Invitations to a battle that wait for an answer, by sender. A new one replaces the sender's last. */
const pending = new Map<Player, Invitation>();
let lastId = 0;
const answerTime = 60_000;
const busy = '对方正忙，请稍后再试';

/** Refuses if the two cannot fight now. The text is written for `player`. */
function checkReady(realm: Realm, player: Player, other: Player) {
  if (!areFriends(player, other)) refuse('对方不是你的好友');
  if (absenceOf(realm, other) !== undefined) refuse('对方不在线');
  if (realm.battles.of(other.uid)) refuse('对方正在战斗中');
  if (realm.battles.of(player.uid)) refuse('已经匹配上');
}

function fighter(realm: Realm, player: Player, fighttype: number, group: number) {
  const combatant = combatantOf({ player, realm }, fighttype, group);
  return typeof combatant === 'string' ? refuse(combatant) : combatant;
}

/** Makes a resident as strong as the opponents whom the player would be matched with, so that they grow together. */
function matchStrength(realm: Realm, friend: Combatant, player: Combatant, fighttype: number) {
  const { dice, criticalDamage, comboSkills, botSkill } = opponentOf(realm, player, fighttype);
  return { ...friend, dice, criticalDamage, comboSkills, botSkill };
}

function show({ id, from, to, fighttype, group }: Invitation) {
  const { uid, record } = from;
  const userdice = sharedDice(from, group);
  to.push('FRIEND_INVITE_PUSH', { id, uid, type: InvitationPush.invited, fighttype, playername: record.playername, userdice });
}

export function invite(realm: Realm, from: Player, to: Player, fighttype: number, group: number) {
  checkReady(realm, from, to);
  fighter(realm, from, fighttype, group);
  const crossed = pending.get(to);
  if (crossed?.to === from) {
    // Both have invited each other. Clients ignore a battle or an invitation that comes before the answer to their own request,
    // so it is sent afterwards.
    const isAgreed = crossed.fighttype === fighttype;
    realm.after(0, () => pending.get(to) === crossed && (isAgreed ? accept(realm, crossed, group) : show(crossed)));
    return isAgreed ? undefined : { status: 1, info: busy };
  }
  if (socialOf(to).noInvitations) refuse('对方拒绝对战邀请');
  // A client shows one invitation at a time.
  if (pending.has(to) || (invitationTo(to)?.from ?? from) !== from) refuse(busy);
  withdraw(from);
  const invitation = { id: ++lastId, from, to, fighttype, group };
  pending.set(from, invitation);
  show(invitation);
  realm.after(answerTime, () => {
    if (pending.get(from) === invitation) withdraw(from);
  });
  if (realm.isResident(to.uid)) realm.after(2500, () => pending.get(from) === invitation && accept(realm, invitation, 0));
}

export function withdraw(from: Player) {
  const invitation = pending.get(from);
  if (!invitation) return;
  pending.delete(from);
  const { id, to, fighttype } = invitation;
  to.push('FRIEND_INVITE_PUSH', { id, uid: from.uid, type: InvitationPush.withdrawn, fighttype });
}

export function decline({ from }: Invitation) {
  pending.delete(from);
  // Clients ignore a message without content.
  from.push('FRIEND_INVITE_REFUSE_PUSH', { type: 1 });
}

/** Declines the invitation to a player who can no longer answer it. */
export function declineFor(to: Player) {
  const invitation = invitationTo(to);
  if (invitation) decline(invitation);
}

function callToBattle(realm: Realm, player: Player, { id, fighttype }: { id: number; fighttype: number }) {
  const socketurl = realm.battleAddress(player);
  player.push('FRIEND_INVITE_FIGHT_START', { id, socketurl, topariserverid: 1, wssid: 1, type: fighttype });
}

/**
 * Tells a client that has reconnected how things stand. It may still show an invitation that is over, or one whose acceptance
 * was lost with the connection.
 */
export function resumeInvitation(realm: Realm, player: Player) {
  const battle = realm.battles.of(player.uid);
  const invitation = invitationTo(player);
  if (battle) callToBattle(realm, player, battle);
  else if (invitation) show(invitation);
  else player.push('FRIEND_INVITE_PUSH', { type: InvitationPush.withdrawn });
}

export function accept(realm: Realm, { from, to, fighttype, group }: Invitation, ownGroup: number) {
  checkReady(realm, to, from);
  const [host, guest] = [fighter(realm, from, fighttype, group), fighter(realm, to, fighttype, ownGroup)];
  pending.delete(from);
  const seating = seatingOf(realm, fighttype, [
    host,
    realm.isResident(to.uid) ? matchStrength(realm, guest, host, fighttype) : guest,
  ]);
  // A battle between friends counts as one from a room: it brings no trophies.
  const table = realm.battles.open(modeOf(fighttype)!, seating.players, realm.now(), { ...seating, room: 1 });
  for (const player of [from, to]) {
    // Nobody should join a room whose owner fights elsewhere.
    realm.rooms.close(player.uid);
    callToBattle(realm, player, table);
  }
}

export const invitationTo = (to: Player, id?: number) =>
  [...pending.values()].find((invitation) => invitation.to === to && (id === undefined || invitation.id === id));

export const invitationCommands: Commands = {
  FRIEND_INVITE_MATCH({ player, realm }, { type, lid1, groupid }) {
    const fighttype = type === FightTypeEnum.PVE_FIGHT ? type : FightTypeEnum.PVP_FIGHT;
    return invite(realm, player, realm.player(lid1) ?? refuse('玩家不存在'), fighttype, groupid);
  },
  FRIEND_INVITE_CANCEL({ player }) {
    withdraw(player);
  },
  FRIEND_INVITE_REPLY({ player, realm }, { type, lid2, groupid }) {
    const invitation = invitationTo(player, lid2) ?? refuse('邀请已失效');
    if (type === InvitationAnswer.refuse) return void decline(invitation);
    try {
      accept(realm, invitation, groupid);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      // The invitation cannot be accepted later either, so the friend should not wait.
      decline(invitation);
      return { status: 1, info: error.message };
    }
  },
};
