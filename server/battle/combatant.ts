/** Who fights, as the game server introduces him to a battle. */
export interface Combatant {
  uid: number;
  name: string;
  level: number;
  rank: number;
  avatar: number;
  skin: number;
  emotes: number[];
  dice: { id: number; level: number; awaken: number }[];
  /** All dice that he may choose from, for battles that begin with a choice. */
  pool?: Combatant['dice'];
  /** Damage of a critical hit in per mille of a plain one. */
  criticalDamage: number;
  /** Only equal stakes meet: a cheap ticket could lose to a dear one on purpose. */
  stake?: number;
  comboSkills: { type: number; level: number; combinationskillid: number[] }[];
  privilege: number;
  friends?: number[];
}

/** So many leagues ahead of his partner, a player is a mentor; twice as many make a senior one. */
const mentorLead = 5;

/** 0 among equals, 1 where one of two partners is a mentor to the other, 2 where he is a senior one. */
export const mentorLevel = (rank: number, other: number) => Math.min(2, Math.floor(Math.abs(rank - other) / mentorLead));
