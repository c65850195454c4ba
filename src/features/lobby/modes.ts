/*
 * Ties the number of each timed mode to what the lobby needs for it: the module, the kind of
 * battle, the command that fetches its info and the names of its fields in the overview.
 * `ModeGraphWorker` looks up its entry once, when it is constructed, and takes the info command
 * and the fight type from there. The action that ends a battle is not stored here but found
 * through the fight type, so matching and ending rest on the same value.
 */
import type { ModuleName } from '../../framework';
import { FIGHT_TYPES } from '../../model';
import type { CommandName, Message } from '../../protocol';
import { FightTypeEnum } from '../../protocol';

/** The numbers by which cards, rules and the overview know the timed modes. */
export enum ActiveType {
  /**
   * The members after this one count up from 1, so mirror is 2 and fullFire is 9. Inserting or
   * moving a member shifts the numbers of those after it.
   */
  arena = 1,
  mirror,
  single,
  royale,
  loop,
  bloody,
  worldBoss,
  ban,
  fullFire,
}

/**
 * Restricts the table to fields that the overview message has, so that a misspelt name fails to
 * compile.
 */
type Field = keyof Message<'Activitymain'>;

export interface ActiveMode {
  module: ModuleName;
  /**
   * Starts a match, and is also the key into `FIGHT_TYPES`.
   */
  fighttype: number;
  /** The command that asks for the mode's info. */
  info: CommandName;
  /** The fields of the overview that tell from which level on, whether and for how long the mode is open. */
  levelField: Field;
  openField: Field;
  /**
   * Missing for `single`, so code that reads it must cope with a mode without a time.
   */
  timeField?: Field;
}

/** By `ActiveType`. */
export const activeModes: Record<number, ActiveMode> = {
  [ActiveType.arena]: {
    module: 'ArenaFactory',
    fighttype: FightTypeEnum.ARENA_FIGHT,
    info: 'ACTIVE_ARENA',
    levelField: 'randomlevel',
    openField: 'randomopen',
    timeField: 'randomremainingtime',
  },
  [ActiveType.mirror]: {
    module: 'MirrorFactory',
    fighttype: FightTypeEnum.MIRROR_FIGHT,
    info: 'ACTIVE_MIRROR',
    levelField: 'imagelevel',
    openField: 'imageopen',
    timeField: 'imageremainingtime',
  },
  [ActiveType.single]: {
    module: 'SingleFactory',
    fighttype: FightTypeEnum.PERSON_FIGHT,
    info: 'ACTIVE_PERSON_INFO',
    levelField: 'persionlevel',
    openField: 'persionopen',
  },
  [ActiveType.royale]: {
    module: 'RoyaleFactory',
    fighttype: FightTypeEnum.ROYALE_FIGHT,
    info: 'ROYALE_INFO',
    levelField: 'eatchickenlevel',
    openField: 'newfightopen',
    timeField: 'newfighttime',
  },
  [ActiveType.loop]: {
    module: 'LoopFactory',
    fighttype: FightTypeEnum.CIRCLE_FIGHT,
    info: 'LOOP_INFO',
    levelField: 'looplocklevel',
    openField: 'loopopen',
    timeField: 'loopremainingtime',
  },
  [ActiveType.bloody]: {
    module: 'BloodyFactory',
    fighttype: FightTypeEnum.MULTIPLY_FIGHT,
    info: 'BLOODY_INFO',
    levelField: 'bloodylevel',
    openField: 'bloodyopen',
    timeField: 'bloodyremainingtime',
  },
  [ActiveType.worldBoss]: {
    module: 'WorldBossFactory',
    fighttype: FightTypeEnum.WORLDBOSS_FIGHT,
    info: 'WORLD_BOSS_INFO',
    levelField: 'worldlevel',
    openField: 'worldopen',
    timeField: 'worldremainingtime',
  },
  [ActiveType.ban]: {
    module: 'BanFactory',
    fighttype: FightTypeEnum.BAN_FIGHT,
    info: 'ACTIVITY_BANFIGHT_INFO',
    levelField: 'banlevel',
    openField: 'banopen',
    timeField: 'bantime',
  },
  [ActiveType.fullFire]: {
    module: 'ActiveFullfireFactory',
    fighttype: FightTypeEnum.OPENFIRE_FIGHT,
    info: 'ACTIVE_FULLFIRE_INFO',
    levelField: 'fulllevel',
    openField: 'fullopen',
    timeField: 'fulltime',
  },
};

/** The order of the cards. */
export const activeOrder: ActiveType[] = [
  ActiveType.loop,
  ActiveType.bloody,
  ActiveType.ban,
  ActiveType.mirror,
  ActiveType.arena,
  ActiveType.royale,
  ActiveType.worldBoss,
  ActiveType.single,
  ActiveType.fullFire,
];

/**
 * Two lookups in a row: for arena, 1 leads to `ARENA_FIGHT`, and that to its `endAction`. A mode
 * needs an entry in both tables, since neither lookup has a fallback.
 */
export const endActionOf = (type: ActiveType) => FIGHT_TYPES[activeModes[type].fighttype].endAction;
