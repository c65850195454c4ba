import type { Text } from './text';

/** Four tiers of five grades; a rank ends where the next begins. */
export const tiers: Text[] = [
  ['不屈白银', 'Stubborn Silver'],
  ['荣耀黄金', 'Glorious Gold'],
  ['璀璨钻石', 'Dazzling Diamond'],
  ['至尊王者', 'Supreme King'],
];

export const rankStarts = [
  0, 300, 600, 900, 1200, 1500, 1800, 2100, 2400, 2700, 3500, 4000, 4500, 5000, 5500, 6000, 6500, 7000, 7500, 8000,
];

/** Trophies of the steps between the ranks. */
export const roadSteps = [
  30, 80, 150, 220, 400, 500, 700, 800, 1000, 1100, 1300, 1400, 1600, 1700, 1900, 2000, 2200, 2300, 2550, 2850, 3000, 3150, 3300,
  3750, 4250, 4750, 5250, 5750, 6250, 6750, 7250, 7750,
];
/** The first step that is reset at the end of a season. */
export const resetFrom = 3750;

/** Badges of honour: the goal and its count. The order of display is the order here. */
export const honors: { id: number; num: number; big?: true; name: Text }[] = [
  { id: 1, num: 1, big: true, name: ['吃鸡战场获得冠军', 'Win a royale'] },
  { id: 4, num: 100, big: true, name: ['协同通过100层', 'Clear 100 rounds in co-op'] },
  { id: 6, num: 1000, big: true, name: ['暴击伤害达到1000%', 'Reach 1000% critical damage'] },
  { id: 8, num: 5000, big: true, name: ['黄金令牌金库达到5000', 'Save 5000 in the vault of the Glory Pass'] },
  { id: 11, num: 100, big: true, name: ['血战到底胜利100场', 'Win To the Bitter End 100 times'] },
  { id: 2, num: 12, name: ['随机竞技场12胜', 'Win 12 times in the Random Arena'] },
  { id: 3, num: 3500, name: ['奖杯数达到3500', 'Reach 3500 trophies'] },
  { id: 5, num: 50, name: ['拥有50个骰子', 'Own 50 different dice'] },
  { id: 7, num: 200, name: ['观看200次视频广告', 'Watch 200 adverts. Thank you for your service'] },
  { id: 9, num: 100, name: ['开启100个对战宝箱', 'Open 100 chests from battles'] },
  { id: 10, num: 100, name: ['魔力圈圈胜利100场', 'Win 100 Magic Circles battles'] },
  { id: 12, num: 40000, name: ['单人竞技达到40000分', 'Score 40000 in all in the Solo Challenge'] },
  { id: 13, num: 1, big: true, name: ['世界BOSS伤害排行第一', 'Top the damage list against a world boss'] },
  { id: 14, num: 1, big: true, name: ['世界BOSS完成最后一击', 'Land the last hit on a world boss'] },
  { id: 15, num: 20, big: true, name: ['段位达到王者Ⅴ', 'Reach Supreme King V'] },
];
