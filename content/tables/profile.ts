/*
 * Holds the tables a player's profile draws on, avatars and totems, plus the reward road of the
 * union tasks. They are plain data with no code run on them here. An avatar or totem is known by
 * its id, shows a pair of Chinese and English names, and may carry a condition such as a rank or a
 * level. The road is a separate list in rising order of points, whose middle column mixes
 * currencies with item ids.
 */
import { Currency } from '../../src/protocol/codes';
import {
  diamondChest,
  epicChoice,
  goldenChest,
  ironChest,
  kingsChest,
  legendaryChoice,
  normalChoice,
  rareChoice,
  woodenChest,
} from './itemIds';
import type { Text } from './text';

/**
 * `rank` counts grades from 1 across the tiers, five to a tier, so 1, 6, 11 and 16 are the lowest
 * grades of silver, gold, diamond and king. `label` and `about` are display text only: the
 * achievement, monthly card and season avatars have no field that a program could test.
 */
export const avatars: { id: number; name: Text; icon: string; rank?: number; label?: Text; about?: Text }[] = [
  { id: 1001, name: ['小骰子', 'Little Die'], icon: 'tx_moren' },
  { id: 1002, name: ['微笑云朵', 'Smiling Cloud'], icon: 'tx_yunduo' },
  { id: 1003, name: ['小团子', 'Grumblet'], icon: 'tx_tuanzi' },
  {
    id: 1004,
    name: ['招财猫', 'Fortune Cat'],
    icon: 'tx_zhaocai',
    label: ['成就专属', 'Achievement'],
    about: ['完成任意一项成就任务获得', 'Claim any achievement of your tasks'],
  },
  { id: 1005, name: ['白银骑士', 'Silver Knight'], icon: 'tx_baiyin', rank: 1 },
  {
    id: 1006,
    name: ['黄金骑士', 'Golden Knight'],
    icon: 'tx_huangjin',
    rank: 6,
    label: ['段位专属', 'League'],
    about: ['达到荣耀黄金段位获得', 'Reach Glorious Gold'],
  },
  {
    id: 1007,
    name: ['钻石女爵', 'Diamond Duchess'],
    icon: 'tx_zuanshi',
    rank: 11,
    label: ['段位专属', 'League'],
    about: ['达到璀璨钻石段位获得', 'Reach Dazzling Diamond'],
  },
  {
    id: 1008,
    name: ['至尊国王', 'Supreme King'],
    icon: 'tx_wangzhe',
    rank: 16,
    label: ['段位专属', 'League'],
    about: ['达到至尊王者段位获得', 'Reach Supreme King'],
  },
  {
    id: 1009,
    name: ['雷神', 'Thunderer'],
    icon: 'tx_leishen',
    label: ['月卡专属', 'Monthly card'],
    about: ['激活月卡获得', 'Comes with the monthly card'],
  },
  {
    id: 1010,
    name: ['熊猫', 'Panda'],
    icon: 'tx_xiongmao',
    label: ['赛季专属', 'Season'],
    about: ['激活赛季特权获得', 'Comes with the season privilege'],
  },
];

/**
 * Ids start at 1001 as the avatars' do, so an id means nothing without knowing which table it
 * belongs to. An entry without `level` states no level condition.
 */
export const totems: { id: number; name: Text; icon: string; level?: number }[] = [
  { id: 1001, name: ['双剑', 'Crossed Swords'], icon: 'tt_jian' },
  { id: 1002, name: ['圆盾', 'Round Shield'], icon: 'tt_dun' },
  { id: 1003, name: ['六点', 'Lucky Six'], icon: 'tt_liu' },
  { id: 1004, name: ['城堡', 'Castle'], icon: 'tt_chengbao' },
  { id: 1005, name: ['巨龙', 'Dragon'], icon: 'tt_long', level: 3 },
  { id: 1006, name: ['皇冠', 'Crown'], icon: 'tt_huangguan', level: 5 },
];

/** The reward road of the union tasks: points, item, count. */
export const unionRoad = [
  [10, Currency.gold, 200],
  [30, Currency.diamond, 10],
  [60, Currency.gold, 400],
  [100, woodenChest, 1],
  [200, Currency.diamond, 20],
  [400, normalChoice, 1],
  [700, Currency.gold, 600],
  [1100, normalChoice, 1],
  [1600, ironChest, 1],
  [2200, rareChoice, 1],
  [2900, Currency.diamond, 50],
  [3700, rareChoice, 1],
  [4600, goldenChest, 1],
  [5600, epicChoice, 1],
  [6700, Currency.gold, 2000],
  [7900, legendaryChoice, 1],
  [9200, kingsChest, 1],
  [10600, epicChoice, 1],
  [12100, Currency.diamond, 100],
  [13700, legendaryChoice, 1],
  [15400, Currency.gold, 5000],
  [17200, diamondChest, 1],
] as const;
