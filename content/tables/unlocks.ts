import type { Text } from './text';

export interface Unlock {
  level: number;
  /** Without a name it is not announced. */
  name?: Text;
}

/** The level that unlocks each feature. The server enforces it for event modes and unions; a level-up names what it unlocks. */
export const unlocks = {
  coop: { level: 2, name: ['合作模式', 'Co-op'] },
  friends: { level: 2, name: ['好友', 'Friends'] },
  rankings: { level: 2, name: ['排行榜', 'Rankings'] },
  events: { level: 3, name: ['竞技战场', 'Arenas'] },
  solo: { level: 3, name: ['单人挑战', 'Solo Challenge'] },
  unions: { level: 4, name: ['公会', 'Unions'] },
  arena: { level: 4, name: ['随机战场', 'Random Arena'] },
  mirror: { level: 4, name: ['镜像战场', 'Mirror Match'] },
  circle: { level: 5, name: ['循环战场', 'Magic Circles'] },
  survival: { level: 5, name: ['血战到底', 'To the Bitter End'] },
  hallOfFame: { level: 5 },
  royale: { level: 6, name: ['吃鸡战场', 'Royale'] },
  worldBoss: { level: 6, name: ['世界BOSS', 'World Boss'] },
  fullFire: { level: 7, name: ['火力全开', 'Full Fire'] },
  ban: { level: 10 },
} satisfies Record<string, Unlock>;

/** The features that this level lists by number, but does not announce. */
export const silentUnlock = { level: 10, open: '12,14,20' };
