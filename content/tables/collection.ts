/*
 * Collects what players gather and show: combo skills, recommended line-ups, battlefield looks,
 * emotes and phrases. A combo names its skill by `type` and scales that skill's value: combo 1002
 * takes 150 per cent of skill 1, so level 1 gives 30 per mille instead of 20. For skill 4 the
 * values are plain, so combo 4004 turns 10 into 20 attack. The showcase points to line-ups by id,
 * and its die is one of the five in that line-up. Ids repeat between tables, so one has meaning
 * only together with its table.
 */
import type { Text } from './text';

/** Combo skills: value in per mille (plain for the fourth) at levels 1 to 6. */
export const comboSkills: { type: number; name: Text; raises: Text; about: Text; plain?: true; values: number[] }[] = [
  {
    type: 1,
    name: ['狂龙之力', 'Dragon’s Breakfast'],
    raises: ['骰子基础攻击力', 'Base attack'],
    about: ['提升阵容骰子的基础攻击力。', 'Your dice had a proper breakfast and hit harder.'],
    values: [20, 30, 40, 60, 80, 100],
  },
  {
    type: 2,
    name: ['流星飞电', 'Greased Lightning'],
    raises: ['骰子基础攻速', 'Base speed'],
    about: ['提升阵容骰子的基础攻击速度。', 'Your dice shoot faster. Please mind the sparks.'],
    values: [50, 60, 70, 80, 90, 100],
  },
  {
    type: 3,
    name: ['火力全开', 'All Guns Blazing'],
    raises: ['骰子暴击率', 'Critical hits'],
    about: ['提升阵容骰子的暴击率。', 'More of your hits land where it hurts.'],
    values: [20, 30, 40, 50, 60, 70],
  },
  {
    type: 4,
    name: ['勇气祝福', 'Pep Talk'],
    raises: ['骰子攻击力', 'Attack'],
    about: ['直接增加阵容骰子的攻击力。', 'A few kind words, and every hit counts for more.'],
    plain: true,
    values: [2, 3, 4, 6, 8, 10],
  },
  {
    type: 5,
    name: ['幸运女神', 'Lady Luck'],
    raises: ['骰子技能触发概率', 'Chance of skills'],
    about: ['提升阵容骰子技能的触发概率。', 'She winks, and skills happen more often.'],
    values: [5, 10, 15, 20, 25, 30],
  },
];

/** Dice that activate a combo skill together: id, skill, dice, per cent of its value, priority for the banner, order, gold. */
export const combos = [
  [1001, 1, [1110, 1004], 100, 960, 1001, 500],
  [1002, 1, [1210, 1209], 150, 980, 1011, 500],
  [1003, 1, [1315, 1334], 200, 990, 1031, 1000],
  [1004, 1, [1213, 1333], 150, 981, 1021, 1000],
  [1006, 1, [1314, 1306, 1321], 200, 1010, 1051, 5000],
  [2001, 2, [1111, 1205], 100, 760, 2001, 500],
  [2002, 2, [1338, 1305, 1334, 1339, 1304], 200, 800, 2041, 5000],
  [2003, 2, [1302, 1308], 150, 790, 2031, 1000],
  [2006, 2, [1206, 1310], 200, 795, 2035, 1000],
  [2007, 2, [1010, 1012], 100, 750, 2000, 500],
  [3001, 3, [1208, 1012], 100, 580, 3001, 500],
  [3002, 3, [1214, 1316], 150, 600, 3021, 1000],
  [3003, 3, [1217, 1209], 150, 590, 3011, 500],
  [4001, 4, [1203, 1107], 100, 370, 4001, 500],
  [4004, 4, [1311, 1320], 200, 400, 4031, 2000],
  [4005, 4, [1315, 1333, 1309], 200, 410, 4041, 2000],
  [5001, 5, [1201, 1107], 100, 180, 5001, 500],
  [5002, 5, [1301, 1204], 150, 190, 5011, 1000],
  [5003, 5, [1325, 1304], 200, 200, 5021, 2000],
] as const;

/**
 * The leagues are named once here and reach the line-ups through a position in `bands`, so
 * renaming one needs no change to any line-up.
 */
const silver: Text = ['白银段位', 'Silver league'];
const gold: Text = ['黄金段位', 'Gold league'];
const diamond: Text = ['钻石段位', 'Diamond league'];
/**
 * The text about the Hall of Kings skin mentions this league by name. It is typed there
 * separately, so a new name has to be entered in both places.
 */
const king: Text = ['王者段位', 'King league'];
/**
 * The order carries the meaning. A line-up counts from 1 and the array from 0, so band 3 is
 * `versus[2]`, the Diamond league. Putting a new league anywhere but at the end shifts the
 * existing line-ups into the wrong one. Line-ups for co-op and gift packs have no list here.
 */
export const bands = { versus: [silver, gold, diamond, king] };

/**
 * A recommended set of dice. `use` decides whether `band` is needed: the versus line-ups have one,
 * those for co-op and gift packs leave it out. The type does not enforce this, so take care when
 * adding one.
 */
export interface LineUp {
  /**
   * Has gaps, for instance no 11 and no 13, and is what the showcase refers to. Do not renumber,
   * and do not use it as an index: line-up 12 is the eleventh entry.
   */
  id: number;
  /** 0 versus, 1 for a gift pack, 2 co-op. */
  use: 0 | 1 | 2;
  /** Place of the league in `bands`, from 1. */
  band?: number;
  /**
   * A playful title in both languages. It is not a key; the showcase finds a line-up through its
   * id.
   */
  name: Text;
  /**
   * The tuple type makes the compiler reject four or six dice. It does not notice a die listed
   * twice or a number that belongs to no die, so check both by hand.
   */
  dice: readonly [number, number, number, number, number];
  /**
   * One line on how the set plays. It mentions dice by nickname, such as the cat or the drum, so
   * it should be read again whenever a die is swapped.
   */
  about: Text;
  /**
   * Typed in, not computed from the dice, so it does not follow when a die is replaced. The values
   * run from 512 to 611. In versus they climb with the league: 512 to 541 in band 1, 604 to 611 in
   * band 4.
   */
  win: number;
}

/**
 * Grouped by use: versus by rising league, then co-op, then the gift packs from 101 on. Line-ups 9
 * and 103 contain the same five dice in another order, so the dice cannot serve as a key. Some
 * sets include the dice of a combo: line-up 5 holds 1210 and 1209, which together activate combo
 * 1002. Nothing records that link, so swapping one of these two would silently lose the bonus.
 */
export const lineUps: LineUp[] = [
  {
    id: 1,
    use: 0,
    band: 1,
    name: ['新手全家桶', 'Starter Menu'],
    dice: [1001, 1002, 1003, 1005, 1012],
    win: 512,
    about: ['便宜好养，先减速再溅射。', 'Cheap and cheerful. Slow them down, then set them on fire.'],
  },
  {
    id: 2,
    use: 0,
    band: 1,
    name: ['铁桶阵', 'Bucket Brigade'],
    dice: [1006, 1011, 1009, 1005, 1102],
    win: 538,
    about: ['首领来了也不慌。', 'Bosses bounce off this one.'],
  },
  {
    id: 3,
    use: 0,
    band: 1,
    name: ['毒气实验', 'Chemistry Class'],
    dice: [1004, 1110, 1104, 1005, 1107],
    win: 529,
    about: ['先下毒再补刀，下课别忘了洗手。', 'Poison first, kick later. Wash your hands.'],
  },
  {
    id: 4,
    use: 0,
    band: 1,
    name: ['爆竹庆典', 'Noise Complaint'],
    dice: [1113, 1111, 1001, 1102, 1107],
    win: 541,
    about: ['谁家过年？天天过年。', 'Every hit is a party.'],
  },
  {
    id: 5,
    use: 0,
    band: 2,
    name: ['齿轮工厂', 'Clockwork Factory'],
    dice: [1210, 1204, 1209, 1102, 1309],
    win: 552,
    about: ['齿轮连成一片，换位帮忙排队。', 'Link the cogs, let the Switcheroo tidy up.'],
  },
  {
    id: 6,
    use: 0,
    band: 2,
    name: ['赤色风暴', 'Red Alert'],
    dice: [1206, 1310, 1204, 1105, 1005],
    win: 561,
    about: ['合成不断，闪电不停。', 'Merge often, storm always.'],
  },
  {
    id: 7,
    use: 0,
    band: 2,
    name: ['烟火大会', 'Summer Fireworks'],
    dice: [1214, 1316, 1204, 1220, 1109],
    win: 549,
    about: ['炎爆并排站，战鼓坐中间。', 'Pyroblasts side by side, the drum in the middle.'],
  },
  {
    id: 8,
    use: 0,
    band: 2,
    name: ['慢动作', 'Slow Motion'],
    dice: [1217, 1209, 1202, 1203, 1114],
    win: 535,
    about: ['怪物走到一半，激光已经热了。', 'By the time they arrive, the laser is warm.'],
  },
  {
    id: 9,
    use: 0,
    band: 3,
    name: ['连击工坊', 'Combo Kitchen'],
    dice: [1319, 1310, 1304, 1204, 1323],
    win: 587,
    about: ['连击合连击，招财负责买单。', 'Combos merge with combos, and the cat pays.'],
  },
  {
    id: 10,
    use: 0,
    band: 3,
    name: ['狼来了', 'Crying Wolf'],
    dice: [1327, 1304, 1316, 1320, 1309],
    win: 576,
    about: ['越多越凶，小丑来凑数。', 'The more the merrier. The Joker does the rest.'],
  },
  {
    id: 12,
    use: 0,
    band: 3,
    name: ['冰天雪地', 'Cold Snap'],
    dice: [1341, 1308, 1342, 1204, 1320],
    win: 571,
    about: ['先冻住，再开枪。', 'Freeze first, ask questions later.'],
  },
  {
    id: 14,
    use: 0,
    band: 3,
    name: ['日月同辉', 'Day and Night'],
    dice: [1311, 1320, 1304, 1316, 1323],
    win: 568,
    about: ['太阳负责打，月亮负责夸。', 'The Sun works, the Moon encourages.'],
  },
  {
    id: 15,
    use: 0,
    band: 4,
    name: ['黑洞自助餐', 'All You Can Eat'],
    dice: [1336, 1309, 1304, 1212, 1310],
    win: 604,
    about: ['养大，吃掉，重复。', 'Grow it, eat it, repeat.'],
  },
  {
    id: 20,
    use: 0,
    band: 4,
    name: ['雷神之怒', 'Thunder and Fluff'],
    dice: [1326, 1346, 1309, 1304, 1212],
    win: 611,
    about: ['熊猫负责爬，雷神负责响。', 'The Panda climbs, the Thunderer thunders.'],
  },
  {
    id: 21,
    use: 0,
    band: 4,
    name: ['古龙巢穴', 'Dragon Day-Care'],
    dice: [1324, 1323, 1310, 1204, 1304],
    win: 608,
    about: ['一直合成，直到对手开始出汗。', 'Keep merging until your opponent starts to sweat.'],
  },
  {
    id: 50,
    use: 2,
    name: ['双人火锅', 'Dinner for Two'],
    dice: [1001, 1005, 1102, 1107, 1002],
    win: 520,
    about: ['你煮我涮，热热闹闹。', 'You cook, your partner stirs.'],
  },
  {
    id: 54,
    use: 2,
    name: ['合作社', 'Mutual Aid'],
    dice: [1312, 1329, 1318, 1326, 1304],
    win: 590,
    about: ['刺客和樱花在这里只帮忙，不捣乱。', 'In co-op even the Assassin is helpful.'],
  },
  {
    id: 71,
    use: 2,
    name: ['堵车指挥', 'Traffic Control'],
    dice: [1307, 1303, 1332, 1315, 1320],
    win: 582,
    about: ['路口一堵，后面随便打。', 'Block the junction and take your time.'],
  },
  {
    id: 73,
    use: 2,
    name: ['拆弹专家', 'Bomb Disposal'],
    dice: [1302, 1301, 1308, 1204, 1310],
    win: 577,
    about: ['专门在路上埋东西。', 'They dispose of bombs by using them.'],
  },
  {
    id: 74,
    use: 2,
    name: ['首领杀手', 'Boss Fight Club'],
    dice: [1321, 1349, 1330, 1320, 1304],
    win: 594,
    about: ['第一条规则：先打首领。', 'The first rule: hit the boss.'],
  },
  {
    id: 75,
    use: 2,
    name: ['星空音乐会', 'Concert under the Stars'],
    dice: [1332, 1325, 1337, 1220, 1320],
    win: 573,
    about: ['有音乐，有流星，有票吗？', 'Music, shooting stars, and no tickets needed.'],
  },
  {
    id: 77,
    use: 2,
    name: ['无尽成长', 'Growing Together'],
    dice: [1319, 1328, 1344, 1316, 1320],
    win: 601,
    about: ['回合越多，你们越强。', 'The later it gets, the stronger you are.'],
  },
  {
    id: 101,
    use: 1,
    name: ['狼群阵容', 'Wolf Pack'],
    dice: [1327, 1335, 1220, 1304, 1316],
    win: 580,
    about: ['一拥而上，从不排队。', 'They do not queue.'],
  },
  {
    id: 102,
    use: 1,
    name: ['寒冰阵容', 'Winter Collection'],
    dice: [1341, 1308, 1005, 1204, 1320],
    win: 575,
    about: ['今年流行冷色调。', 'Cool colours are in this year.'],
  },
  {
    id: 103,
    use: 1,
    name: ['连击阵容', 'Combo Collection'],
    dice: [1319, 1310, 1204, 1304, 1323],
    win: 588,
    about: ['手速决定一切。', 'For quick fingers.'],
  },
];

/** Featured on the loading screen of battles: the die, its line-up, tips. */
export const showcase: { dice: number; lineUp: number; tips: Text }[] = [
  {
    dice: 1326,
    lineUp: 20,
    tips: ['雷电一次击中五只怪物#排队越整齐，效果越好', 'Lightning strikes five at a time#Tidy queues make it happy'],
  },
  {
    dice: 1324,
    lineUp: 21,
    tips: ['两颗炎龙合成，全体更强#别心疼，合就对了', 'Merge two and all dragons grow#Do not hesitate, merge'],
  },
  {
    dice: 1336,
    lineUp: 15,
    tips: ['能吃掉比自己大的骰子#饭后请等它消化', 'Eats dice bigger than itself#Let it digest between meals'],
  },
  { dice: 1319, lineUp: 9, tips: ['连击没有上限#配合支援效果更佳', 'Combos have no limit#Reinforcements help a lot'] },
  { dice: 1327, lineUp: 10, tips: ['狼越多越凶#用小丑复制同伴', 'More wolves, braver wolves#Copy them with the Joker'] },
  {
    dice: 1311,
    lineUp: 14,
    tips: ['正午最狠，傍晚最快#月亮要挨着它坐', 'Fierce at noon, quick at dusk#Seat the Moon beside it'],
  },
  {
    dice: 1341,
    lineUp: 12,
    tips: ['怪物跑不动时，打得更疼#先减速，再开枪', 'Loves monsters that cannot run#Slow first, shoot second'],
  },
  {
    dice: 1210,
    lineUp: 5,
    tips: ['齿轮相连威力更大#用换位把它们凑到一起', 'Linked cogs hit harder#Bring them together with a Switcheroo'],
  },
];

/** The looks of the battlefield. The wardrobe sells none of them; `about` tells how to get one. */
export const skins: { id: number; name: Text; isDefault?: true; about: Text }[] = [
  {
    id: 2,
    isDefault: true,
    name: ['云上草原', 'Cloud Meadow'],
    about: ['默认战场，空气很好。', 'Where it all begins. Fresh air included.'],
  },
  {
    id: 5,
    name: ['糖果小镇', 'Candy Town'],
    about: ['高级商城限时出售。请勿舔墙。', 'Now and then in the premium mall. Do not lick the walls.'],
  },
  {
    id: 6,
    name: ['月光海湾', 'Moonlit Bay'],
    about: ['高级商城限时出售，海浪声免费。', 'Now and then in the premium mall. The waves are free.'],
  },
  {
    id: 8,
    name: ['火山温泉', 'Volcano Spa'],
    about: ['高级商城限时出售，水温略高。', 'Now and then in the premium mall. Mind the water.'],
  },
  { id: 11, name: ['冬日市集', 'Winter Market'], about: ['随赛季特权赠送。', 'Comes with the season privilege.'] },
  { id: 12, name: ['王者殿堂', 'Hall of Kings'], about: ['达到至尊王者段位获得。', 'Reach the King league to move in.'] },
];

/**
 * The ids stay below those of the phrases, so the two lists never share a number. `monthly` is
 * true or absent, so test it for truth and do not compare it with false. The crowned one is the
 * single emote that has it.
 */
export const emotes: { id: number; icon: string; name: Text; monthly?: true }[] = [
  { id: 1001, icon: 'bq_daxiao', name: ['大笑', 'Laughing out loud'] },
  { id: 1002, icon: 'bq_daku', name: ['大哭', 'Floods of tears'] },
  { id: 1003, icon: 'bq_shengqi', name: ['生气', 'Steaming'] },
  { id: 1004, icon: 'bq_dianzan', name: ['点赞', 'Thumbs up'] },
  { id: 1005, icon: 'bq_fadai', name: ['发呆', 'Thinking, or not'] },
  { id: 1021, icon: 'bq_jinguan', name: ['得意', 'Crowned and smug'], monthly: true },
];

/**
 * The ids form two runs, from 2001 with general remarks and from 3001 with calls to a partner,
 * such as asking for SP. "Add me after?" occurs in both runs with the same words, so tell phrases
 * apart by id and never by text. A new phrase should join the run it fits, because the entries
 * have no other field that separates the two.
 */
export const phrases: { id: number; text: Text }[] = [
  { id: 2001, text: ['职业选手', 'What a pro!'] },
  { id: 2002, text: ['非常棒', 'Brilliant!'] },
  { id: 2003, text: ['非酋就是我', 'Just my luck'] },
  { id: 2004, text: ['不讲武德', 'Not fair!'] },
  { id: 2005, text: ['我太难了', 'So hard…'] },
  { id: 2006, text: ['请多指教', 'Good luck!'] },
  { id: 2007, text: ['膜拜大佬', 'I bow to you'] },
  { id: 2008, text: ['打完加好友', 'Add me after?'] },
  { id: 3001, text: ['快合成！', 'Merge, quick!'] },
  { id: 3002, text: ['快减速！', 'Slow them!'] },
  { id: 3003, text: ['提升SP科技', 'Power up SP'] },
  { id: 3004, text: ['快铺场！', 'Fill the board!'] },
  { id: 3005, text: ['先储备SP', 'Save your SP'] },
  { id: 3006, text: ['快给我SP', 'I need SP!'] },
  { id: 3007, text: ['合作愉快', 'Nice teamwork'] },
  { id: 3008, text: ['打完加好友', 'Add me after?'] },
];
