import { Currency, RewardState } from '../../../src/protocol';
import { day, timeInto, untilNext } from '../clock';
import { diamondChest, goldenChest, ironChest } from '../events/event';
import { Feat, noteFeat } from '../feats';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { grant, type Item, take } from '../items';
import { capped } from '../limits';
import type { Player } from '../player';
import { claimed, ready } from '../progress';

const { diamond } = Currency;
const top = 40;
const season = 30 * day;
const skipPrice = 100;
const tokenPrice = 68;

const needed = (level: number) => 5 + Math.floor(level / 5) * 3;

const one = (id: number): Item => ({ id, num: 1 });
const [woodenChest, crownChest, rareChoice] = [1002101, 1002109, 1006002];

/** The two rewards of a level; every fifth one is greater, and every tenth the greatest. */
function rewardsOf(level: number): [free: Item, token: Item] {
  const coins = (num: number): Item => ({ id: Currency.gold, num });
  const diamonds = (num: number): Item => ({ id: diamond, num });
  if (level === 0) return [coins(100), diamonds(20)];
  if (level % 10 === 0) return [one(goldenChest), one(crownChest)];
  const inTurn: [Item, Item][] = [
    [one(ironChest), one(diamondChest)],
    [coins(100 + level * 20), coins(500 + level * 60)],
    [diamonds(5), diamonds(30)],
    [one(woodenChest), one(rareChoice)],
    [coins(120 + level * 20), one(ironChest)],
  ];
  return inTurn[level % inTurn.length];
}

interface Pass {
  level: number;
  crowns: number;
  token: boolean;
  free: number[];
  privilege: number[];
  /** Gold that crowns beyond the last level have brought. */
  vault?: number;
}
const vaultSize = 5000;
const goldPerCrown = 20;

/** Levels open day by day; the token opens them all at once. */
const openLevels = (now: number) => 10 + Math.floor(timeInto(season, now) / day);

function passOf(player: Player, now: number): Pass {
  const pass = player.periodic<Pass>('crownPass', season, now, () => ({
    level: 0,
    crowns: 0,
    token: false,
    free: [],
    privilege: [],
  }));
  const limit = pass.token ? top : openLevels(now);
  while (pass.level < limit && pass.crowns >= needed(pass.level + 1)) {
    pass.crowns -= needed(pass.level + 1);
    pass.level++;
  }
  return pass;
}

export function gainCrowns(context: Context, crowns: number) {
  const { player, realm } = context;
  const pass = passOf(player, realm.now());
  if (pass.level < top) pass.crowns += crowns;
  else if (pass.token) {
    const { vault = 0 } = pass;
    pass.vault = Math.min(vaultSize, vault + crowns * goldPerCrown);
    player.record.gold = capped(player.record.gold + pass.vault - vault);
    noteFeat(player, Feat.vault, pass.vault);
  }
  player.push('CROWN_STATE_INFO', stateOf(context));
}

/** The crown box of the fight page. */
export function stateOf({ player, realm }: Context) {
  const now = realm.now();
  const pass = passOf(player, now);
  const isHeldBack = !pass.token && pass.level < top && pass.level >= openLevels(now);
  const waits = Array.from({ length: pass.level }, (_, index) => index + 1).some(
    (level) => !pass.free.includes(level) || (pass.token && !pass.privilege.includes(level)),
  );
  const crownstatus = waits ? 1 : pass.level === top ? 2 : 0;
  const needcrown = needed(Math.min(top, pass.level + 1));
  return {
    crownlevel: pass.level,
    crownsum: pass.crowns,
    needcrown,
    crownstatus,
    crowncd: isHeldBack ? untilNext(day, now) : 0,
    open: 0,
    background: 'crown_box.png',
  };
}

export function deliverToken({ player, realm }: Context, amount: number): boolean {
  const pass = passOf(player, realm.now());
  if (amount !== tokenPrice || pass.token) return false;
  pass.token = true;
  player.push('CROWN_STATE_INFO', stateOf({ player, realm }));
  return true;
}

export const crownPassCommands: Commands = {
  CROWN_INFO(context) {
    const now = context.realm.now();
    const pass = passOf(context.player, now);
    const state = (level: number, done: number[], open: boolean) =>
      done.includes(level) ? claimed : open && level <= pass.level ? ready : 0;
    return {
      ...stateOf(context),
      crownisvip: pass.token ? 1 : 0,
      crownmaininfo: Array.from({ length: top + 1 }, (_, level) => {
        const [crownrewardlist, crownviprewardlist] = rewardsOf(level);
        const crownrewardstatus = state(level, pass.free, true);
        const crownviprewardstatus = state(level, pass.privilege, pass.token);
        return { level, crownrewardlist, crownrewardstatus, crownviprewardlist, crownviprewardstatus };
      }),
      overtime: untilNext(season, now),
      needdiamond: skipPrice,
      prizelist: [10, 20, 30, 40],
      unlocklevel: openLevels(now),
      crowngoldmax: pass.vault ?? 0,
      crownvaultstatus: pass.vault === vaultSize ? 1 : 0,
      skiplevel: 0,
      money: tokenPrice,
      showmoney: String(tokenPrice),
      banner: 'crown_title.png',
    };
  },
  ARTICLE_LIST(context, { id, type }) {
    const pass = passOf(context.player, context.realm.now());
    const done = type === 2 ? pass.privilege : pass.free;
    if (id < 0 || id > pass.level || done.includes(id) || (type === 2 && !pass.token)) refuse('奖励不可领取');
    done.push(id);
    const articlelist = grant(context.player, [rewardsOf(id)[type === 2 ? 1 : 0]], context.realm.random);
    context.player.push('CROWN_STATE_INFO', stateOf(context));
    return { articlelist };
  },
  CROWN_SKIP(context) {
    const now = context.realm.now();
    const pass = passOf(context.player, now);
    if (pass.level >= top) refuse('已达到最高等级');
    if (!pass.token && pass.level >= openLevels(now)) refuse('未到开放时间，请耐心等待！');
    take(context.player, diamond, skipPrice);
    pass.level++;
    context.player.push('CROWN_STATE_INFO', stateOf(context));
  },
  CROWN_TOKEN_INFO({ player, realm }) {
    const now = realm.now();
    return {
      money: tokenPrice,
      showmoney: String(tokenPrice),
      times: untilNext(season, now),
      crownvip: passOf(player, now).token ? 1 : 0,
      desc: '解锁通行证全部尊享奖励',
      articlelist: [5, 10, 2].map((level) => rewardsOf(level)[1]),
      banner: 'crown_token.png',
      desc1: '1',
    };
  },
};

export const crownPassDots: RedDots = {
  Crown_Tip: (context) => stateOf(context).crownstatus === RewardState.ready,
};
