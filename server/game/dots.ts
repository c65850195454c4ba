import type { CommandName } from '../../src/protocol';
import { DataBase, RED_DOTS, type RedDot } from '../../src/tables';
import { collectionOf } from './dice/collection';
import { lineupPrice } from './dice/dice';
import { newLooks } from './dice/looks';
import { isRunning } from './events/schedule';
import { isUnseen, Special } from './events/specials';
import { type Context, Refusal } from './feature';
import { handlers } from './features';
import { holds, type Item } from './items';
import type { Player } from './player';
import { levelRewards, ready } from './progress';
import { stateOf as crownBox } from './seasons/crownPass';
import { cardsOf } from './shop/cards';
import { canExchange } from './shop/exchange';
import { newAvatars } from './social/avatars';
import { socialOf } from './social/friends';
import { Office, unionOf } from './union/book';
import { exchanges } from './union/swaps';

type Reply = Record<string, unknown>;

/** What a screen would show now; nothing while it is closed to the player. */
function look(context: Context, command: CommandName): Reply {
  const handler = handlers[command] as ((context: Context, request: object) => Reply | undefined) | undefined;
  try {
    return handler?.(context, {}) ?? {};
  } catch (error) {
    if (error instanceof Refusal) return {};
    throw error;
  }
}

/** Whether a reply lists anything that waits to be claimed. */
function waits(value: unknown): boolean {
  if (Array.isArray(value)) return value.some(waits);
  if (typeof value !== 'object' || value === null || Object.getPrototypeOf(value) !== Object.prototype) return false;
  const { state, status } = value as Reply;
  return state === ready || status === ready || Object.values(value).some(waits);
}

/** A dot for whatever a screen lists as ready; `field` names the list where others would mislead. */
const listed = (command: CommandName, field?: string) => (context: Context) => {
  const reply = look(context, command);
  return waits(field ? reply[field] : Object.values(reply));
};

/** Whether the first kind of draw costs nothing now. */
const isFirstFree = ({ luckyGuy }: Reply) => Number((luckyGuy as { consumption: string }[])[0].consumption) === 0;

const isUpgradable = ({ player }: Context) =>
  collectionOf(player).dice.some(({ diceid, level, hasnum, havenew }) => {
    const cost = DataBase.getDiceConsumeByLevelAndQuality(DataBase.getElementById('dice', diceid)!.quality, level);
    return (
      havenew === 1 || (cost && cost.consumedice > 0 && hasnum >= cost.consumedice && player.record.gold >= cost.consumegold)
    );
  });

const dots: { [D in RedDot]?: (context: Context) => boolean | undefined } = {
  Mail_Tip: (context) => (look(context, 'MAIL_HOME').maillist as { isread: number }[]).some(({ isread }) => isread === 0),
  Daily_Task_Tip(context) {
    const { tasklist, taskgiftstatus, taskboxid, integral, needintegral } = look(context, 'DAILY_LIST') as Record<string, never>;
    return waits(tasklist) || (taskgiftstatus as number[]).includes(ready) || (taskboxid > 0 && integral >= needintegral);
  },
  TAKE_WEEK_TIP: listed('WEEKEND_TASK_INFO'),
  NEW_REGRESS: listed('REGRESSION_INFO'),
  Achieve_Task_Tip: listed('ACHIEVE_LIST'),
  Honor_Tip: listed('HONOR_LIST'),
  Level_Award_Tip: ({ player }) => Object.values(levelRewards(player)).includes(ready),
  League_Tip: ({ player }) => [...player.record.rewards, ...player.record.rankvipreward].includes(ready),
  Crown_Tip: (context) => crownBox(context).crownstatus === ready,
  Dice_Tip: isUpgradable,
  DICE_GROUP_UNLOCK: ({ player }) =>
    collectionOf(player).groups.some(({ status }) => status === 0) && holds(player, lineupPrice.id) >= lineupPrice.num,
  PHOTO_TIP: ({ player }) => newAvatars(player).length > 0,
  Exchange_Mall_Tip: canExchange,
  NEW_SKIN_TIP: ({ player }) => newLooks(player).skins.length > 0,
  NEW_FACE_TIP: ({ player }) => newLooks(player).emotes.length > 0,
  COMBO_SKILL_TIP: listed('COMBO_SKILL_INFO', 'syncy'),
  Month_Card_Tip: ({ player, realm }) => cardsOf(player, realm.now()).month === ready,
  Big_Month_Card_Tip: ({ player, realm }) => cardsOf(player, realm.now()).big === ready,
  WEEK_TIP_ID: ({ player, realm }) => cardsOf(player, realm.now()).week === ready,
  Any_Amount_Tip: (context) => (look(context, 'FIRST_CHARGE_INFO').rewardstatus as number[]).includes(ready),
  GIFT_Bag_Tip: (context) => (look(context, 'RECHARGE_INFO').rewardstatus as number[]).includes(ready),
  Shop_Chest_Tip(context) {
    const { everydayshoplist, edshopbuystatus } = look(context, 'SHOP_INFO') as Record<string, number[]>;
    return everydayshoplist.some((id, i) => !edshopbuystatus[i] && DataBase.getElementById('everydayshop', id)?.price === 0);
  },
  CHEST_BOX_TIP: (context) => (look(context, 'SHOP_INFO').treasureshopkey as { num: number }[]).some(({ num }) => num > 0),
  PRIVILEGE_TIP: (context) =>
    (look(context, 'SHOP_INFO').privilegelist as { type: number; status: number }[]).some(({ type, status }) => !type && !status),
  Rechange_Red_Tip: (context) =>
    (['FIRST_CHARGE_INFO', 'RECHARGE_INFO'] as const).some((command) => {
      return (look(context, command).rewardstatus as number[]).includes(ready);
    }),
  Rank_Level_Reward_Tip(context) {
    const { type, ranklist } = look(context, 'USER_RANK_GROW_REWARD') as { type: number; ranklist: { type: number }[] };
    return type === 1 && ranklist.some((step) => step.type === ready);
  },
  Union_Task_Tip: ({ player, realm }) => !!unionOf(realm, player) && listed('UNION_TASK_INFO')({ player, realm }),
  Union_Help_Tip: ({ player, realm }) => !!unionOf(realm, player) && exchanges(player).isNew,
  Affairs_Tip({ player, realm }) {
    const union = unionOf(realm, player);
    return union && player.record.unionposition >= Office.deputy && union.applications.length > 0;
  },
  FRIENDS_TIP: ({ player }) => Object.values(socialOf(player).friends).some(({ unread }) => unread),
  FRIENDS_APPLY_TIP: ({ player }) => !socialOf(player).noApplications && socialOf(player).applications.length > 0,
  FRIENDS_LOVE_TIP: (context) =>
    (look(context, 'FRIEND_LIST').buddy as { getstate: number }[]).some(({ getstate }) => getstate === 1),
  INVITATION_TIP_ID: listed('INVITATION_FRIEND_INFO'),
  ADVERTISE_CHEST_TIP: (context) => {
    const { issuetask, endstatus } = look(context, 'ADVERTISE_CHEST_LIST');
    return waits(issuetask) || endstatus === ready;
  },

  Loop_Tip: listed('LOOP_INFO', 'rewardlist'),
  World_Boss_Personal_Red: listed('WORLD_BOSS_TASK_INFO'),
  World_Boss_All_Damage_Red: listed('WORLD_BOSS_INFO', 'bosscont'),
  World_Boss_Last_kill_Red(context) {
    const { serverid, state } = look(context, 'WORLD_BOSS_INFO').thef as { serverid: number; state: number };
    return serverid === context.player.uid && state === ready;
  },
  FULLFIRE_TIP_ID: listed('ACTIVE_FULLFIRE_INFO', 'rewardInfoList'),

  Sign_Tip: listed('SIGN_INFO'),
  NEW_SIGN_TIP: listed('SIGN_INFO'),
  LOGINGIFT_TIP_ID: listed('LOGINGIFT_INFO'),
  Lucky_Task_Tip: listed('LUCKY_TASK_INFO'),
  Victory_Red: listed('VICTORY_INFO', 'rewardinfo'),
  DUEL_TIP: listed('DUEL_INFO', 'rewardinfo'),
  Christmas_Red_Tip: listed('CARISTMAS_TASK_INFO'),
  Christmas_Boss_Tip(context) {
    const { rewardlist1, rewardlist2, personalkill } = look(context, 'CARISTMAS_BOSS_INFO');
    return waits([rewardlist1, (rewardlist2 as { num2: number }[]).filter(({ num2 }) => num2 <= Number(personalkill))]);
  },
  Christmas_Change_Tip: listed('CARISTMAS_RECHARGE_INFO'),
  Halloween_Days_Red: listed('HALLOWEEN_INFO', 'rewardlist'),
  Halloween_Cumulative_Red: listed('HALLOWEEN_INFO', 'rewardlist2'),
  WEEKEND_SIGN_Tip: listed('WEEKEND_SIGN_INFO'),
  ACTIVITY_GROW_Tip(context) {
    const { seven, active } = look(context, 'ACTIVITY_GROWUP') as {
      seven: { taks: { type: number }[]; freedreward: unknown }[];
      active: unknown;
    };
    return waits(active) || seven.some(({ taks, freedreward }) => waits(freedreward) || taks.some(({ type }) => type === ready));
  },
  ACTIVITY_RI_CHONG_TIP: listed('RI_CHONG_INFO'),
  ACTIVITY_LEI_CHONG_TIP: listed('LEI_CHONG_INFO'),
  ACTIVITY_RI_XIAO_TIP: listed('RI_XIAO_INFO'),
  ACTIVITY_LEI_XIAO_TIP: listed('LEI_XIAO_INFO'),
  Wish_Pool_Tip(context) {
    const { luckyvalue, maxluckyvalue } = look(context, 'WISH_POOL_INFO') as Record<string, number>;
    return luckyvalue >= maxluckyvalue;
  },
  Wish_Pool_Free_Tip: (context) => isFirstFree(look(context, 'WISH_POOL_INFO')),
  Aintsty_Red: (context) => isFirstFree(look(context, 'MID_TURN_INFO')),
  WISHING_TREE_TIP: (context) => look(context, 'WISHING_TREE_INFO').state === ready,
  NEW_YEAR_SIGN_TIP: listed('NEW_MID_SIGN_INFO'),
  JIGSAW_TIP: listed('JIG_SA_INFO', 'rewardlist'),
  LEGEND_TIP: (context) =>
    (look(context, 'LEGEND_DICE_INFO').chargemx as { rewardstatus: number }[]).some(({ rewardstatus }) => rewardstatus === ready),
  COLLECTWORD_TIP_ID(context) {
    const { box, word } = look(context, 'COLLECT_WORDS_INFO') as {
      box: { num: number; status: number; exchangeword: Item[] }[];
      word: Item[];
    };
    const held = (id: number) => word.find((one) => one.id === id)?.num ?? 0;
    return box.some(({ num, status, exchangeword }) => num && !status && exchangeword.every((one) => held(one.id) >= one.num));
  },
  LUCKGIFT_TIP_ID(context) {
    const { singnum, singtype, rewardtype } = look(context, 'LUCKSIGN_INFO') as Record<string, number>;
    return singtype === 1 || (singnum > 0 && rewardtype === ready);
  },
  LUCKSHOP_TIP_ID: listed('LUCKSIGN_INFO', 'luckshop'),
  LUCKY_DICE_TASK_TIP: (context) =>
    (look(context, 'LUCKY_DICE_TASK_INFO').tasklist as { state: number }[]).some(({ state }) => state === ready),
  NEW_LETTER_TIP: (context) => look(context, 'PLAYER_LETTER_INFO').receive === 0,
  LETTER_TIP: (context) => look(context, 'THE_PLAYER_LETTER_INFO').receive === 0,
  OUTING_TIP: listed('OUTING_SIGN_INFO'),
  STAYINGUP_TIP_ID: listed('STAYINGUP_INFO'),
  FORTUNECAT_TIP_ID: (context) => Number(look(context, 'FORTUNECAT_INFO').times) > 0,
  NEW_FORTUNECAT_TIP_ID: (context) => Number(look(context, 'NEW_FORTUNECAT_INFO').times) > 0,
  OPENCHEST_TIP_ID: listed('NEW_OPENCHEST_INFO'),
  CHEST_GIFT_TIP_ID: listed('CHEST_GIFT_INFO'),
  BLIND_BOX_TASK_TIP: listed('BLIND_BOX_TASK_INFO'),
  NOVICE_COM_TIP: listed('NOVICE_COMBINATION_INFO'),
  AWAKENING_TIP: listed('AWAKENING_INFO'),
  NEW_AWAKENING_TIP: listed('NEW_AWAKENING_INFO'),
  GUESSING_RIDDLE_ID: listed('LANTERNRIDDLE_INFO', 'rewards'),
  FESTIVAL_TIP: listed('KING_BOX_INFO'),
  CONTINUOUS_RECHARGE_FIREST_TIP_ID: listed('CONTINUOUS_RECHARGE_INFO', 'continone'),
  CONTINUOUS_RECHARGE_SECOND_TIP_ID: listed('CONTINUOUS_RECHARGE_INFO', 'contintwo'),
  NEW_CONTINUOUS_TIP: listed('NEW_CONTINUOUS_RECHARGE_INFO'),
  To_Pupsend_Props_Tip: (context) => look(context, 'GOOD_INFO').oldid === ready,
  DISCOUNT_GIFT_TIP_ID: (context) => look(context, 'LUCKY_DISCOUNT_INFO').isfree === 1,
  RECHARGE_COURTESY_TIP: (context) =>
    (look(context, 'LIFT_TIME_RECHARGE').chargemx as { rewardstatus: number }[]).some(
      ({ rewardstatus }) => rewardstatus === ready,
    ),
  ADMITTANCE_TIP_ID: listed('ADMITTANCE_INFO'),
  UNDERGROUND_TIP: (context) => look(context, 'UNDERGROUND_DRAW_INFO').freenum === 1,
  SEEK_TREASURE_TIP_ID(context) {
    const { ticket, explore } = look(context, 'SEEKING_TREASURES_INFO') as {
      ticket: { consumption: string }[];
      explore: { type: number }[];
    };
    return Number(ticket[0].consumption) === 0 || explore.some(({ type }) => type === ready);
  },
  TREASUR_REWARD_TIP_ID: listed('SEEKING_COUNTREWATDS_INFO'),
  YEALTURN_EXTRACT_TIP_ID: (context) => Number(look(context, 'YEAR_TURNT_INFO').ticket) > 0,
  YEALTURN_TASK_TIP_ID: listed('YEAR_TURNT_TASKLIST'),
  NOVICELOGIN_TIP_ID: listed('NOVICELOGIN_INFO'),
  NEW_NOVICEZS_TIP: isUnseen(Special.firstDiamonds),
  NEW_NOVICECA_TIP: isUnseen(Special.firstChests),
};

/** The events that do not always run, by their dots: what cannot be opened calls for nobody. */
const passing: { [D in RedDot]?: number } = {
  WEEKEND_SIGN_Tip: 17,
  ACTIVITY_GROW_Tip: 18,
  LETTER_TIP: 42,
  NEW_FORTUNECAT_TIP_ID: 50,
  NEW_NOVICEZS_TIP: Special.firstDiamonds,
  NEW_NOVICECA_TIP: Special.firstChests,
  NEW_CONTINUOUS_TIP: 54,
  OPENCHEST_TIP_ID: 55,
  LEGEND_TIP: 57,
  NOVICE_COM_TIP: 59,
  NEW_AWAKENING_TIP: 63,
  NOVICELOGIN_TIP_ID: 67,
};

const pause = 1000;

/** Keeps the red dots of those at play up to date: soon after something happened, and only what has changed. */
export class Dots {
  private readonly waiting = new Map<Player, number>();
  private readonly lit = new WeakMap<Player, Set<number>>();

  /** Something may have changed for that player. */
  touch(player: Player, now: number) {
    if (player.online && !this.waiting.has(player)) this.waiting.set(player, now + pause);
  }

  /** What his client shows is not known, as after a log-in: he hears of every dot, at once. */
  renew(player: Player, now: number) {
    this.lit.delete(player);
    this.waiting.set(player, now);
  }

  /** Those whose turn it is. */
  due(now: number): Player[] {
    const players = [...this.waiting].flatMap(([player, at]) => (at <= now ? [player] : []));
    for (const player of players) this.waiting.delete(player);
    return players.filter(({ online }) => online);
  }

  tell(context: Context) {
    const before = this.lit.get(context.player);
    const states = Object.entries(dots).map(([name, isOn]) => {
      const event = passing[name as RedDot];
      return { id: RED_DOTS[name as RedDot], isLit: (!event || isRunning(context, event)) && isOn(context) };
    });
    const lit = new Set<number>(states.filter(({ isLit }) => isLit).map(({ id }) => id));
    this.lit.set(context.player, lit);
    const changed = [...new Set(states.map(({ id }) => id))].filter((id) => before?.has(id) !== lit.has(id));
    if (changed.length > 0) context.player.push('NEW_TIP', { reds: changed.map((id) => ({ id, type: lit.has(id) ? 1 : 0 })) });
  }
}
