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
  2: mirror,
  3: arena,
  4: royale,
  5: circle,
  6: survival,
  7: ban,
  9: openFire,
  100: solo,
  102: worldBoss,
};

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
