import type { Text } from './text';

/** From which level on the player may use what. The server holds him to it, and reaching a level tells him its names. */
export const unlocks = {
  coop: { level: 2, name: ['协同作战', 'Team battles'] },
  friends: { level: 2, name: ['好友', 'Friends'] },
  rankings: { level: 2, name: ['排行榜', 'Rankings'] },
  events: { level: 3, name: ['活动', 'Events'] },
  solo: { level: 3, name: ['单人竞技', 'The solo challenge'] },
  unions: { level: 4, name: ['军团', 'Unions'] },
  arena: { level: 4, name: ['随机竞技场', 'The random arena'] },
  mirror: { level: 4, name: ['镜像对决', 'Mirror matches'] },
  circle: { level: 5, name: ['魔力圈圈', 'Magic circles'] },
  survival: { level: 5, name: ['血战到底', 'To the bitter end'] },
  hallOfFame: { level: 5, name: ['名人堂', 'The hall of fame'] },
  royale: { level: 6, name: ['吃鸡战场', 'The last-die-standing royale'] },
  worldBoss: { level: 6, name: ['世界首领', 'World bosses'] },
  fullFire: { level: 7, name: ['火力全开', 'Full fire'] },
  ban: { level: 10, name: ['禁选对决', 'Ban and pick'] },
} satisfies Record<string, { level: number; name: Text }>;
