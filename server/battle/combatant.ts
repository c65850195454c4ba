/** A player or bot as the game server describes them to a battle. */
export interface Combatant {
  uid: number;
  name: string;
  level: number;
  rank: number;
  avatar: number;
  skin: number;
  emotes: number[];
  dice: { id: number; level: number; awaken: number }[];
  /** All dice that the player may choose from, for battles that begin with a choice. */
  pool?: Combatant['dice'];
  /** Damage of a critical hit in per mille of a plain one. */
  criticalDamage: number;
  /** Price of the player's ticket. Only equal ones meet: a cheap ticket could lose to an expensive one on purpose. */
  stake?: number;
  comboSkills: { type: number; level: number; combinationskillid: number[] }[];
  privilege: number;
  friends?: number[];
}

/** A player whose `rank` is this much higher than their partner's is a mentor; twice as much makes a senior mentor. */
const mentorLead = 5;

/** 1 if one of two partners is a mentor to the other, 2 for a senior mentor, 0 for neither. */
export const mentorLevel = (rank: number, other: number) => Math.min(2, Math.floor(Math.abs(rank - other) / mentorLead));
