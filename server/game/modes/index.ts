/*
 * Joins the event modes into three lookup tables: rules by fight type, client commands by name,
 * and red dots by name. A mode takes part in battles through its entry in `eventModes`, while its
 * screens depend on the other two tables, so a new mode may need a line in each.
 */
import { FightTypeEnum } from '../../../src/protocol';
import { arena, arenaCommands } from './arena';
import { ban, banCommands } from './ban';
import { circle, circleCommands, circleDots } from './circle';
import { mirror, mirrorCommands } from './mirror';
import type { EventMode } from './mode';
import { openFire, openFireCommands, openFireDots } from './openFire';
import { royale, royaleCommands } from './royale';
import { solo, soloCommands } from './solo';
import { survival, survivalCommands } from './survival';
import { worldBoss, worldBossCommands, worldBossDots } from './worldBoss';

/** The event modes by their fight types. */
export const eventModes: Record<number, EventMode> = {
  [FightTypeEnum.MIRROR_FIGHT]: mirror,
  [FightTypeEnum.ARENA_FIGHT]: arena,
  [FightTypeEnum.ROYALE_FIGHT]: royale,
  [FightTypeEnum.CIRCLE_FIGHT]: circle,
  [FightTypeEnum.MULTIPLY_FIGHT]: survival,
  [FightTypeEnum.BAN_FIGHT]: ban,
  [FightTypeEnum.OPENFIRE_FIGHT]: openFire,
  [FightTypeEnum.PERSON_FIGHT]: solo,
  [FightTypeEnum.WORLDBOSS_FIGHT]: worldBoss,
};

/**
 * Command names must differ between modes, as a later spread replaces an earlier handler of the
 * same name.
 */
export const modeCommands = {
  ...arenaCommands,
  ...banCommands,
  ...circleCommands,
  ...mirrorCommands,
  ...openFireCommands,
  ...royaleCommands,
  ...soloCommands,
  ...survivalCommands,
  ...worldBossCommands,
};

export const modeDots = {
  ...circleDots,
  ...openFireDots,
  ...worldBossDots,
};
