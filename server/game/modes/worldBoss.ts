/*
 * Runs a daily fight of the whole realm against one shared boss. The damage is kept as scores in a
 * contest that lasts a day, and `bossOf` derives the boss's state from their total and the stored
 * history. `seat` gives a battle the health that is left, and `finish` adds its damage and records
 * the last blow. When a day is over, the contest's `ended` settles prizes and fits the next boss
 * to the turnout. Reading the contest can set that off, so it has to be read before the history.
 */
import { diamond, diamondChest, gold, goldenChest, ironChest, kingsChest } from '../../../content/tables/itemIds';
import {
  BossPhase,
  BossSkillId,
  BossWaitPayment,
  MonsterType,
  RewardState,
  reelBossType,
  WorldBossOutcome,
} from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { day, isPast, periodOf, untilNext } from '../clock';
import { anyReady, type Commands, type Context, checkAdverts, type Realm, type RedDots, refuse } from '../feature';
import { sendMail } from '../mail';
import { Feat, noteFeat } from '../player/feats';
import { grant, take } from '../player/items';
import { stateOf } from '../player/progress';
import { claim, claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { addEdition, type Edition } from '../seasons/champions';
import { shownCards } from '../shop/cards';
import { addScore, boardOf, mailPrizes, newContest, type Prize, prizeTable, scoreOf, totalOf } from './contest';
import type { EventMode } from './mode';

const beaten = '首领已经被击败了';
/**
 * Ten minutes, counted from the end of a battle, not from its beginning.
 */
const wait = 600_000;
const nextTryPrice = 20;
/** A boss killed this soon after a person's first attack comes back stronger; one who lasts beyond `slowKill`, weaker. */
const quickKill = 30 * 60_000;
const slowKill = 50 * 60_000;

/**
 * Outlives the single boss: `ended` changes it in place, and health is computed from it anew each
 * time, so it must not change while a boss is being fought.
 */
interface History {
  level: number;
  champions: Edition[];
  /** For how many people the boss has health. Earlier versions did not keep it. */
  people?: number;
}

/** The residents alone do 170,000 damage a day. */
const healthAt = ({ level, people = 1 }: History) => 120_000 + level * 50_000 + 1000 * Math.round(80 * people);

/** Rewards for the damage of all players together; everybody who has struck the boss can claim them. */
const stagesOf = (health: number, level: number): Ladder => [
  [health / 5, gold, 500],
  [(health * 2) / 5, ironChest, 1],
  [(health * 3) / 5, diamond, 20],
  // From a boss that has come back stronger, a legendary die is likelier.
  [(health * 4) / 5, level > 1 ? diamondChest : goldenChest, 1],
  [health, diamond, 60],
];

const prizes: Prize[] = [
  { to: 1, items: [{ id: diamond, num: 120 }] },
  { to: 3, items: [{ id: diamond, num: 80 }] },
  { to: 10, items: [{ id: diamond, num: 40 }] },
  { to: 100, items: [{ id: gold, num: 500 }] },
];

const finalBlow = { id: kingsChest, num: 1 };

/**
 * One record for the realm, overwritten by the next kill. The day of -1 matches no real day, so
 * before the first kill nobody is shown as the slayer.
 */
const blowOf = (realm: Realm) => realm.shared('finalBlow', () => ({ day: -1, uid: 0, claimed: false }));

/** Mails the reward for the last blow if the player has not claimed it before the next boss came. */
function mailFinalBlow(realm: Realm) {
  const blow = blowOf(realm);
  const slayer = blow.claimed ? undefined : realm.player(blow.uid);
  if (!slayer) return;
  // Marked before the mail goes out, so that neither a later settlement nor the claim command can
  // give the same reward again.
  blow.claimed = true;
  sendMail(slayer, realm.now(), '最后一击奖励', '你给了首领最后一击，奖励却忘了领。给你送来了！', [finalBlow]);
  realm.tellChanges(slayer);
}

const historyOf = (realm: Realm) => realm.shared<History>('worldBosses', () => ({ level: 1, champions: [] }));

interface Assault {
  /** When people first struck today's boss, and when it fell. */
  began: number;
  ended: number;
  /** How many people came after that. */
  late?: number;
}

const assaultOf = (realm: Realm) => realm.shared<Assault>('worldBossAssault', () => ({ began: 0, ended: 0 }));

/**
 * A fall after 20 minutes gives 1, after 40 minutes 0, after 55 minutes -1. An `ended` of 0 also
 * gives -1. Exactly 30 minutes still counts as quick, and exactly 50 does not yet count as slow.
 */
function levelChange({ began, ended }: Assault): number {
  if (!ended || ended - began > slowKill) return -1;
  return ended - began <= quickKill ? 1 : 0;
}

const contest = newContest({
  name: 'worldBoss',
  period: day,
  // A resident with 400 trophies scores 4000 + 20 * 260 = 9200.
  residentScore: (trophies) => 4000 + Math.sqrt(trophies) * 260,
  /** There are prizes only if the boss was defeated. */
  ended(realm, standings) {
    const history = historyOf(realm);
    const assault = assaultOf(realm);
    const damage = standings.reduce((sum, { score }) => sum + score, 0);
    // Has to be computed before `people` and `level` change below, or the old damage would be
    // measured against the next boss's health.
    const health = healthAt(history);
    const hasFallen = damage >= health;
    if (hasFallen) mailPrizes(realm, '世界BOSS', prizes, standings);
    mailFinalBlow(realm);
    // The next boss should live until all have come, but on most days it should fall: only then are there prizes.
    const { length: strikers } = standings.filter(({ uid }) => !realm.isResident(uid));
    // With 20 strikers and 5 latecomers a fallen boss gives 1.25, so 4 people become 5 and health
    // grows by 80,000. A boss of 250,000 health that took 200,000 gives 0.8 * 0.8 = 0.64. The
    // divisor is at least 1, in case only residents have scores.
    const change = hasFallen ? 1 + (assault.late ?? 0) / Math.max(1, strikers) : (0.8 * damage) / health;
    history.people = Math.max(1, (history.people ?? 1) * change);
    history.level = Math.max(1, history.level + levelChange(assault));
    // Cleared only after `levelChange` and `late` have been used. A `began` of 0 lets the next
    // boss's first battle set it again.
    Object.assign(assault, { began: 0, ended: 0, late: 0 });
    const [best] = standings;
    if (best) addEdition(realm, history.champions, [best.uid], best.score);
  },
});

/** Who did the most damage to each boss that has gone. */
export function bossChampions(realm: Realm): Edition[] {
  // Reading the contest ends yesterday's, if that has not happened yet.
  totalOf(realm, contest);
  return historyOf(realm).champions;
}

const goals = [
  { id: 1, describe: '挑战首领1次', num: 1, of: 'tries', reward: { id: gold, num: 300 } },
  { id: 2, describe: '挑战首领3次', num: 3, of: 'tries', reward: { id: ironChest, num: 1 } },
  { id: 3, describe: '对首领造成10000点伤害', num: 10_000, of: 'damage', reward: { id: diamond, num: 15 } },
  { id: 4, describe: '对首领造成50000点伤害', num: 50_000, of: 'damage', reward: { id: diamond, num: 40 } },
] as const;

const healing: number[] = [BossSkillId.heal, BossSkillId.fireRain, BossSkillId.rebirth];

/** All bosses that do not heal: the damage that players have done together must last. */
const bosses = () =>
  DataBase.getTableByName('monster').filter(
    ({ type, bosstype, skillList }) =>
      type === MonsterType.boss && bosstype === reelBossType && !skillList.some(({ id }) => healing.includes(id)),
  );

/** The boss of the day. Who struck the last blow is kept until the next boss comes. */
function bossOf(realm: Realm) {
  const number = periodOf(day, realm.now());
  // Comes before `historyOf` is used: this read may settle yesterday's contest, which changes the
  // level and people that today's health depends on.
  const damage = totalOf(realm, contest);
  const blow = blowOf(realm);
  const history = historyOf(realm);
  const { level } = history;
  const health = healthAt(history);
  // The day number goes round the list: with three bosses, day 7 brings the one at index 1.
  const row = bosses()[number % bosses().length];
  const isDead = damage >= health;
  // Damage beyond the health is cut off for display and rewards, while `isDead` has been judged by
  // the full total.
  return { row, level, health, stages: stagesOf(health, level), damage: Math.min(health, damage), isDead, number, blow };
}

interface Today {
  tries: number;
  readyAt: number;
  adverts: number;
  stages: number[];
  goals: number[];
  /** Whether the boss had fallen before the player came. */
  isLate?: boolean;
}

/**
 * Starts afresh each day, which also clears the claimed stages and goals, the wait and the adverts
 * used.
 */
const todayOf = ({ player, realm }: Context) =>
  player.periodic('worldBoss', day, realm.now(), (): Today => ({ tries: 0, readyAt: 0, adverts: 2, stages: [], goals: [] }));

export const worldBoss: EventMode = {
  unlock: 'worldBoss',
  refusal(context) {
    if (bossOf(context.realm).isDead) return beaten;
    return todayOf(context).readyAt > context.realm.now() ? '冷却中' : undefined;
  },
  seat: (realm, players) => ({
    players,
    prepare(battle) {
      // Read when the battle is prepared: with 250,000 health and 90,000 damage done, the battle
      // gets 160,000. Battles fought at the same time do not see each other's damage.
      const { row, health, damage } = bossOf(realm);
      Object.assign(battle, { boss: row.id, bossHealth: health - damage });
    },
  }),
  finish(context, { began, score }) {
    const { player, realm } = context;
    // The boss of this battle left at midnight, and the present one is another.
    if (isPast(day, began, realm.now())) return {};
    const today = todayOf(context);
    today.tries++;
    today.readyAt = realm.now() + wait;
    // Read before the score is added, so that only the battle that crosses the line counts as the
    // kill: with 250,000 health, 240,000 plus 15,000 does, and a battle that ends later finds the
    // boss dead already.
    const wasDead = bossOf(realm).isDead;
    addScore(realm, contest, player, score);
    const { isDead, blow, number } = bossOf(realm);
    const assault = assaultOf(realm);
    // Set by the first battle to finish, and kept by all later ones.
    assault.began ||= realm.now();
    if (!isDead) return {};
    if (!wasDead) {
      assault.ended = realm.now();
      Object.assign(blow, { day: number, uid: player.uid, claimed: false });
      noteFeat(player, Feat.lastBlow);
    }
    // Others may have been fighting the boss at the same time.
    return { state: WorldBossOutcome.withdrawn, playername: realm.player(blow.uid)?.record.playername };
  },
};

export const worldBossOverview = (realm: Realm) => {
  const { row, isDead } = bossOf(realm);
  return {
    worldbossid: row.id,
    worldopenstate: isDead ? BossPhase.killed : BossPhase.present,
    worldremainingtime: untilNext(day, realm.now()),
  };
};

/**
 * `satisfies` checks the commands but keeps their exact types, so the red dots below can call one
 * directly and read its `rewards`.
 */
export const worldBossCommands = {
  WORLD_BOSS_INFO(context) {
    const { player, realm } = context;
    const now = realm.now();
    const today = todayOf(context);
    const { row, level, stages, damage, isDead, blow, number } = bossOf(realm);
    const { rows, score } = boardOf(realm, contest, player, 10);
    // The record survives into the next day, so without the day check yesterday's slayer would be
    // shown for today's boss.
    const slayer = blow.day === number ? realm.player(blow.uid) : undefined;
    const left = Math.max(0, today.readyAt - now);
    // Somebody without damage who looks at a dead boss came too late. The flag counts each player
    // once a day, however often the page is opened, and `ended` turns the count into more health.
    if (isDead && score === 0 && !today.isLate) {
      today.isLate = true;
      const assault = assaultOf(realm);
      assault.late = (assault.late ?? 0) + 1;
    }
    return {
      bosscont: {
        id: row.id,
        level,
        damage,
        bossreward: rungs(stages, score > 0 ? damage : 0, today.stages).map(({ at, articlelist }) => ({
          num2: at,
          articlelist: [articlelist],
          status: articlelist.state,
        })),
      },
      ranklist: rows.map((one) => ({ ...one, ...shownCards(one.player), ranking: one.place, damage: one.score })),
      thef: {
        serverid: slayer?.uid ?? 0,
        playername: slayer?.record.playername ?? '',
        oldid: finalBlow.id,
        state: slayer ? (blow.claimed ? RewardState.claimed : RewardState.ready) : RewardState.waiting,
      },
      type: isDead ? BossPhase.killed : BossPhase.present,
      boostypecdtime: untilNext(day, now),
      cdtime: left,
      reset: nextTryPrice,
      resetstate: left > 0 ? 1 : 0,
      bestdamage: score,
      advertisementstate: today.adverts > 0 ? 1 : 0,
    };
  },
  WORLD_BOSS_RANKING_INFO({ player, realm }) {
    const { rows, score, ranking } = boardOf(realm, contest, player);
    return { ranlist: rows.map((one) => ({ ...one, ranking: one.place, damage: one.score })), damage: score, ranking };
  },
  WORLD_BOSS_TASK_INFO(context) {
    const done = todayOf(context).goals;
    return {
      rewards: goals.map((goal) => {
        const num = Math.min(goal.num, reachedBy(context, goal));
        return {
          id: goal.id,
          status: stateOf(done, goal.id, num >= goal.num),
          hasnum: goal.num,
          num,
          reward: [goal.reward],
          describe: goal.describe,
        };
      }),
    };
  },
  WORLD_BOSS_TASK_GET(context, { id }) {
    const goal = goals.find((one) => one.id === id) ?? refuse('任务不存在');
    return claim(context, todayOf(context).goals, id, reachedBy(context, goal) >= goal.num, [goal.reward]);
  },
  WORLD_BOSS_REWARD_GET(context, { id }) {
    const { realm, player } = context;
    const { stages, damage } = bossOf(realm);
    // Without damage of their own a player has reached nothing, whatever the others have done.
    const reached = scoreOf(realm, contest, player) > 0 ? damage : 0;
    return claimRung(context, stages, reached, todayOf(context).stages, id);
  },
  WORLD_BOSS_LAST_BLOW({ player, realm }) {
    const { blow, number } = bossOf(realm);
    if (blow.day !== number || blow.uid !== player.uid || blow.claimed) refuse('奖励不可领取');
    // Also keeps `mailFinalBlow` from sending the reward a second time.
    blow.claimed = true;
    return { reward: grant(player, [finalBlow], realm.random) };
  },
  WORLD_BOSS_RESET_TIME(context, { type }) {
    if (bossOf(context.realm).isDead) refuse(beaten);
    const today = todayOf(context);
    if (today.readyAt <= context.realm.now()) refuse('你还有挑战次数');
    if (type === BossWaitPayment.diamonds) take(context.player, diamond, nextTryPrice);
    else {
      // Every payment type other than diamonds is treated as an advert, of which a day allows two.
      checkAdverts(context);
      if (today.adverts === 0) refuse('今日次数已用完');
      today.adverts--;
    }
    // Cleared only after the payment, so a refusal above leaves the wait as it was.
    today.readyAt = 0;
    return {};
  },
  WORLD_BOSS_RANK_REWARD_INFO: () => ({ rewardlist: prizeTable(prizes) }),
} satisfies Commands;

const reachedBy = (context: Context, { of }: (typeof goals)[number]) =>
  of === 'tries' ? todayOf(context).tries : scoreOf(context.realm, contest, context.player);

export const worldBossDots: RedDots = {
  World_Boss_Personal_Red: (context) => anyReady(worldBossCommands.WORLD_BOSS_TASK_INFO(context).rewards),
  World_Boss_All_Damage_Red(context) {
    // Uses the same condition as the claim, so the dot does not promise a reward that would be
    // refused.
    if (scoreOf(context.realm, contest, context.player) === 0) return false;
    const { stages, damage } = bossOf(context.realm);
    return hasReadyRung(stages, damage, todayOf(context).stages);
  },
  World_Boss_Last_kill_Red({ player, realm }) {
    const blow = blowOf(realm);
    return blow.uid === player.uid && blow.day === periodOf(day, realm.now()) && !blow.claimed;
  },
};
