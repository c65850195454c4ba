/*
 * Serves the crown pass to the client: its list of rewards, claims from both rows, levels bought
 * with diamonds, and the token that opens the second row. The pass is read through passOf, which
 * first raises the level as far as crowns and open levels allow, so even a plain request can
 * change it. Changes made here are followed by pushCrownState, which keeps the card of the fight
 * page up to date. Rewards are not stored but worked out from the level, so a change to rewardsOf
 * also changes what is still unclaimed.
 */
import { crownChest, diamondChest, goldenChest, ironChest, rareChoice, woodenChest } from '../../../content/tables/itemIds';
import { Currency, RewardState, RewardTrack } from '../../../src/protocol';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { grant, type Item, take } from '../player/items';
import { stateOf } from '../player/progress';
import { mailForgotten, type PassRewards, restOfPass } from '../rewards';
import { seasonEnd } from './calendar';
import { crownState, lastLevel, openLevels, passOf, pushCrownState, takeLastPass, vaultSize } from './crowns';

const { diamond } = Currency;
const skipPrice = 100;
const tokenPrice = 68;

const one = (id: number): Item => ({ id, num: 1 });

/** The two rewards of a level; every fifth one is greater, and every tenth the greatest. */
function rewardsOf(level: number): PassRewards {
  const coins = (num: number): Item => ({ id: Currency.gold, num });
  const diamonds = (num: number): Item => ({ id: diamond, num });
  if (level === 0) return [coins(100), diamonds(20)];
  if (level % 10 === 0) return [one(goldenChest), one(crownChest)];
  // The tens are handled above, so the first entry serves levels 5, 15, 25 and 35. Level 6 takes
  // the second: 220 gold free, 860 paid.
  const inTurn: PassRewards[] = [
    [one(ironChest), one(diamondChest)],
    [coins(100 + level * 20), coins(500 + level * 60)],
    [diamonds(5), diamonds(30)],
    [one(woodenChest), one(rareChoice)],
    [coins(120 + level * 20), one(ironChest)],
  ];
  return inTurn[level % inTurn.length];
}

/** Mails what was left in the last season's pass. */
export function mailLastPass(context: Context) {
  const last = takeLastPass(context.player);
  if (!last) return;
  // One more than the level, because level 0 has rewards too.
  const reached = Array.from({ length: last.level + 1 }, (_, level) => rewardsOf(level));
  mailForgotten(context, '皇家通行证', restOfPass(reached, { free: last.free, paid: last.token ? last.privilege : undefined }));
}

/**
 * Returns false, and changes nothing, for another amount or when this season's pass already has
 * its token. Otherwise the push reads the pass again, now without the limit of open levels, so
 * crowns that were held back become levels at once.
 */
export function deliverToken({ player }: Context, amount: number): boolean {
  const pass = passOf(player);
  if (amount !== tokenPrice || pass.token) return false;
  pass.token = true;
  pushCrownState(player);
  return true;
}

export const crownPassCommands: Commands = {
  CROWN_INFO({ player, realm }) {
    const now = realm.now();
    const pass = passOf(player);
    return {
      ...crownState(player),
      crownisvip: pass.token ? 1 : 0,
      crownmaininfo: Array.from({ length: lastLevel + 1 }, (_, level) => {
        const [crownrewardlist, crownviprewardlist] = rewardsOf(level);
        const crownrewardstatus = stateOf(pass.free, level, level <= pass.level);
        const crownviprewardstatus = stateOf(pass.privilege, level, pass.token && level <= pass.level);
        return { level, crownrewardlist, crownrewardstatus, crownviprewardlist, crownviprewardstatus };
      }),
      overtime: seasonEnd(now) - now,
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
  ARTICLE_LIST({ player, realm }, { id, type }) {
    const pass = passOf(player);
    const isPaid = type === RewardTrack.paid;
    const done = isPaid ? pass.privilege : pass.free;
    // The level must be reached and not yet claimed in the chosen row. The two rows keep separate
    // lists, so claiming one leaves the other open.
    if (id < 0 || id > pass.level || done.includes(id) || (isPaid && !pass.token)) refuse('奖励不可领取');
    done.push(id);
    const articlelist = grant(player, [rewardsOf(id)[isPaid ? 1 : 0]], realm.random);
    pushCrownState(player);
    return { articlelist };
  },
  CROWN_SKIP({ player, realm }) {
    const now = realm.now();
    const pass = passOf(player);
    if (pass.level >= lastLevel) refuse('已达到最高等级');
    // Without the token, diamonds lead no further than crowns do: on the third day, level 17.
    if (!pass.token && pass.level >= openLevels(now)) refuse('未到开放时间，请耐心等待！');
    take(player, diamond, skipPrice);
    // Crowns gathered so far are not spent. If this reaches the last level with the token, the
    // push below turns them into gold for the vault.
    pass.level++;
    pushCrownState(player);
  },
  CROWN_TOKEN_INFO({ player, realm }) {
    const now = realm.now();
    return {
      money: tokenPrice,
      showmoney: String(tokenPrice),
      times: seasonEnd(now) - now,
      crownvip: passOf(player).token ? 1 : 0,
      desc: '本赛季每一级多领一份奖励',
      articlelist: [5, 10, 2].map((level) => rewardsOf(level)[1]),
      banner: 'crown_token.png',
      desc1: '1',
    };
  },
};

export const crownPassDots: RedDots = {
  Crown_Tip: ({ player }) => crownState(player).crownstatus === RewardState.ready,
};
