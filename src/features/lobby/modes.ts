import type { ModuleName } from '../../framework';
import { FIGHT_TYPES } from '../../model';
import type { CommandName, Message } from '../../protocol';
import { FightTypeEnum } from '../../protocol';

/** The numbers by which cards, rules and the overview know the timed modes. */
export enum ActiveType {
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

type Field = keyof Message<'Activitymain'>;

export interface ActiveMode {
  module: ModuleName;
  fighttype: number;
  /** The command that asks for the mode's info. */
  info: CommandName;
  /** The fields of the overview that tell from which level on, whether and for how long the mode is open. */
  level: Field;
  open: Field;
  time?: Field;
}

/** By `ActiveType`. */
export const activeModes: Record<number, ActiveMode> = {
  [ActiveType.arena]: {
    module: 'ArenaFactory',
    fighttype: FightTypeEnum.ARENA_FIGHT,
    info: 'ACTIVE_ARENA',
    level: 'randomlevel',
    open: 'randomopen',
    time: 'randomremainingtime',
  },
  [ActiveType.mirror]: {
    module: 'MirrorFactory',
    fighttype: FightTypeEnum.MIRROR_FIGHT,
    info: 'ACTIVE_MIRROR',
    level: 'imagelevel',
    open: 'imageopen',
    time: 'imageremainingtime',
  },
  [ActiveType.single]: {
    module: 'SingleFactory',
    fighttype: FightTypeEnum.PERSON_FIGHT,
    info: 'ACTIVE_PERSON_INFO',
    level: 'persionlevel',
    open: 'persionopen',
  },
  [ActiveType.royale]: {
    module: 'RoyaleFactory',
    fighttype: FightTypeEnum.ROYALE_FIGHT,
    info: 'ROYALE_INFO',
    level: 'eatchickenlevel',
    open: 'newfightopen',
    time: 'newfighttime',
  },
  [ActiveType.loop]: {
    module: 'LoopFactory',
    fighttype: FightTypeEnum.CIRCLE_FIGHT,
    info: 'LOOP_INFO',
    level: 'looplocklevel',
    open: 'loopopen',
    time: 'loopremainingtime',
  },
  [ActiveType.bloody]: {
    module: 'BloodyFactory',
    fighttype: FightTypeEnum.MULTIPLY_FIGHT,
    info: 'BLOODY_INFO',
    level: 'bloodylevel',
    open: 'bloodyopen',
    time: 'bloodyremainingtime',
  },
  [ActiveType.worldBoss]: {
    module: 'WorldBossFactory',
    fighttype: FightTypeEnum.WORLDBOSS_FIGHT,
    info: 'WORLD_BOSS_INFO',
    level: 'worldlevel',
    open: 'worldopen',
    time: 'worldremainingtime',
  },
  [ActiveType.ban]: {
    module: 'BanFactory',
    fighttype: FightTypeEnum.BAN_FIGHT,
    info: 'ACTIVITY_BANFIGHT_INFO',
    level: 'banlevel',
    open: 'banopen',
    time: 'bantime',
  },
  [ActiveType.fullFire]: {
    module: 'ActiveFullfireFactory',
    fighttype: FightTypeEnum.OPENFIRE_FIGHT,
    info: 'ACTIVE_FULLFIRE_INFO',
    level: 'fulllevel',
    open: 'fullopen',
    time: 'fulltime',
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

export const endActionOf = (type: ActiveType) => FIGHT_TYPES[activeModes[type].fighttype].endAction;
