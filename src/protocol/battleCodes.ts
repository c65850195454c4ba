// Battle constants that the client and the battle server share.

export const startingLives = 3;
export const mostPips = 7;
export const lineUpSize = 5;
export const boardColumns = 5;
export const boardCells = 15;

/** Whose side something is on, as the receiver of a message sees it: its `flag`. A partner counts as the opponent. */
export const Owner = { self: 0, oppo: 1 } as const;

/** The `targettype` of a dice row; with any other value the die aims at the first monster. */
export const Aim = { nobody: -1, random: 1, strongest: 2 } as const;

/** The `fighttype` of a shot or hit. */
export const ShotType = { plain: 0, skill: 1 } as const;

/** The `type` of a monster row. */
export const MonsterType = { plain: 1, tough: 2, boss: 3 } as const;

/** The `bosstype` of the bosses that the reel can stop at. */
export const reelBossType = 1;

/** Rows of the table of boss skills. */
export const BossSkillId = {
  summon: 1001,
  petrify: 1002,
  transform: 1003,
  meteor: 1004,
  purify: 1005,
  heal: 1006,
  downgrade: 1007,
  dash: 1008,
  fireRain: 1009,
  rebirth: 1010,
  summonBoss: 1011,
} as const;

/** The `type` of CROSS_SYN_BOSS. */
export const BossChange = { heal: 0, egg: 1, reborn: 2 } as const;

/** How an attack on the world boss ended: the boss got away, its double fell, or a player dealt the boss itself the last blow. */
export const WorldBossOutcome = { escaped: 0, defeated: 1, withdrawn: 2 } as const;

/** Rows of the buff table for things on a path that have their own rule or look. */
export const GroundBuffId = {
  cloud: 1008,
  thorns: 1011,
  mine: 1012,
  shield: 1014,
  bull: 1027,
  bomb: 2001,
  awakenedMine: 2002,
} as const;

/** What a buff on a monster, or one lying on the path, does. */
export enum BuffTypeEnum {
  POISON_BUFF = 1,
  ICE_BUFF = 2,
  LOCK_BUFF = 3,
  VIRUS_BUFF = 4,
  SP_BUFF = 5,
  RETURN_BUFF = 6,
  INFECT_BUFF = 7,
  CHAP_BUFF = 8,
  DEATH_BUFF = 9,
  RAGE_BUFF = 15,
  SPEED_UP_BUFF = 16,
  SPEED_DOWN_BUFF = 17,
  N_DEATH_BUFF = 19,
  EYE_BUFF = 20,
  MUSIC_BUFF = 21,
  BUBBLE_BUFF = 22,
  PUMPKIN_BUFF = 23,
  VOLCANO_BUFF = 24,
  FLAG_BUFF = 25,
  COW_BUFF = 26,
  BOMB_BUFF = 27,
  ICEBOUND_BUFF = 29,
  FLAG_CHAP_BUFF = 30,
  CAKE_BUFF = 31,
}

// Between two synchronisations the client moves monsters by the same rule as the server.
export const stoppingBuffs = [BuffTypeEnum.LOCK_BUFF, BuffTypeEnum.EYE_BUFF, BuffTypeEnum.RAGE_BUFF, BuffTypeEnum.ICEBOUND_BUFF];
export const slowingBuffs = [
  BuffTypeEnum.ICE_BUFF,
  BuffTypeEnum.SPEED_DOWN_BUFF,
  BuffTypeEnum.MUSIC_BUFF,
  BuffTypeEnum.CAKE_BUFF,
];
/** In per mille of a monster's speed. */
export const mostSlowing = 800;

/** How the client shows the SP that a die brings in: a number, a chest, or a number with sparks. */
export const SpLook = { number: 0, chest: 1, sparks: 2, awakenedChest: 3 } as const;

/** The `emtype` of a quick phrase. */
export const PhraseType = { duel: 1, coop: 2 } as const;

/** The outcome of the player's report that the partner is idle. */
export const ReportState = { none: 0, failed: 1, confirmed: 2 } as const;

/** The `state` of an Eat or Swallow die that has eaten. */
export const fedState = 1;

/** Stages of the dice choice before a ban battle. In those below `lock`, the players take turns banning dice. */
export const BanStage = { first: 1, lock: 5, battle: 6 } as const;

/** The kind of a move, in requests and replies. */
export enum MoveType {
  summon,
  merge,
  swap,
  copy,
  eat,
  panda,
  swallow,
}

/** An additional effect of a merge. */
export enum SideEffect {
  kill = 1,
  bomb = 2,
  band = 3,
  sakura = 4,
  angel = 5,
  sacrifice = 6,
  summon = 7,
  awakenedCopy = 8,
  awakenedBomb = 100,
  wildDoor = 101,
  doubleCombo = 102,
  levelPower = 103,
  dragonCombo = 104,
}

/** The kinds of dice: the `type` of a dice row. */
export enum DiceCollection {
  Fire_Dice = 1,
  Elec_Dice = 2,
  Wind_Dice = 3,
  Poison_Dice = 4,
  Ice_Dice = 5,
  Iron_Dice = 6,
  Random_Dice = 7,
  Bet_Dice = 8,
  Lock_Dice = 9,
  Mine_Dice = 10,
  Light_Dice = 11,
  Trap_Dice = 12,
  Chap_Dice = 13,
  Crit_Dice = 14,
  Enemy_Dice = 15,
  Oblation_Dice = 16,
  Arrow_Dice = 17,
  Die_Dice = 18,
  Teleport_Dice = 19,
  Laser_Dice = 20,
  Adapt_Dice = 21,
  Infect_Dice = 22,
  LightRed_Dice = 23,
  Absorb_Dice = 24,
  Wildwind_Dice = 25,
  Change_Dice = 26,
  Gear_Dice = 27,
  Wave_Dice = 28,
  Nuclear_Dice = 29,
  Landmine_Dice = 30,
  Sand_Dice = 31,
  Joker_Dice = 32,
  Lightsaber_Dice = 33,
  Hell_Dice = 34,
  Shield_Dice = 35,
  Snowstore_Dice = 36,
  Grow_Dice = 37,
  Summon_Dice = 38,
  Sun_Dice = 39,
  Kill_Dice = 40,
  Element_Dice = 41,
  Gun_Dice = 42,
  Typhoon_Dice = 43,
  Nutrition_Dice = 44,
  Transfer_Dice = 45,
  Time_Dice = 46,
  Combination_Dice = 47,
  Moon_Dice = 48,
  Rage_Dice = 49,
  Magic_Dice = 50,
  Buff_Dice = 51,
  Mars_Dice = 52,
  Wild_Dice = 53,
  Mammon_Dice = 54,
  PoisonExplosion_Dice = 55,
  Oracle_Dice = 56,
  Seiya_Dice = 57,
  Pyroblast_Dice = 58,
  Pharaoh_Dice = 59,
  Thor_Dice = 60,
  Changeable_Dice = 61,
  Wolf_Dice = 62,
  Misty_Dice = 63,
  MagicCircle_Dice = 64,
  Satan_Dice = 65,
  Sakura_Dice = 66,
  Demolisher_Dice = 67,
  MagicEye_Dice = 68,
  Drum_Dice = 69,
  Moon_God_Dice = 70,
  Music_Dice = 71,
  Angel_Dice = 72,
  Water_Dice = 73,
  Crossbow_Dice = 74,
  Bubble_Dice = 75,
  Pumpkin_Dice = 76,
  Volcano_Dice = 77,
  Flag_Dice = 78,
  Berserker_Dice = 79,
  Eat_Dice = 80,
  Fairy_Dice = 81,
  Katana_Dice = 82,
  Burst_Dice = 83,
  Sacrifice_Dice = 84,
  Bull_Dice = 85,
  Firecracker_Dice = 86,
  Icelance_Dice = 87,
  Iceblast_Dice = 88,
  Meteor_Dice = 89,
  Flower_Dice = 90,
  Double_Spirit_Dice = 91,
  Panda_Dice = 92,
  Cake_Dice = 93,
  Nevermore_Dice = 94,
  Swallow_Dice = 95,
  Eye_Dice = 96,
  Cross_Buff_Dice = 97,
  Ice_Dragon_Dice = 98,
}
