// Numbers that mean the same to the client, the servers and the tables.

/** How far the player has come with something that can be claimed. */
export const RewardState = { waiting: 0, ready: 1, claimed: 2 } as const;

/** Of dice and items. */
export const Quality = { normal: 1, rare: 2, epic: 3, legendary: 4 } as const;

/** Ids of the items that are counted on the account instead of lying in the bag. */
export const Currency = {
  gold: 1000001,
  diamond: 1000002,
  crown: 1000003,
  exp: 1000004,
  trophy: 1000005,
  key: 1000006,
} as const;

export const FightTypeEnum = {
  PVP_FIGHT: 0,
  PVE_FIGHT: 1,
  MIRROR_FIGHT: 2,
  ARENA_FIGHT: 3,
  ROYALE_FIGHT: 4,
  CIRCLE_FIGHT: 5,
  MULTIPLY_FIGHT: 6,
  BAN_FIGHT: 7,
  FUN_FIGHT: 8,
  OPENFIRE_FIGHT: 9,
  PERSON_FIGHT: 100,
  WORLDBOSS_FIGHT: 102,
} as const;

/** The "state" that a request to the match server carries, and that of its reply. */
export const MatchRequest = { search: 0, cancel: 1 } as const;
export const MatchState = { waiting: 0, found: 1 } as const;

/** The "roomtype" of a request to the match server: to open or join a room, or to ask about a code. */
export const RoomRequest = { enter: 1, check: 2 } as const;

/** Stands for the line-up that a newcomer is lent for his first ranked battles. */
export const trialGroupId = 1000;
