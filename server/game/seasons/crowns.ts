import { RewardState } from '../../../src/protocol';
import { day, timeInto, untilNext } from '../clock';
import { Feat, noteFeat } from '../player/feats';
import { capped } from '../player/limits';
import type { Player } from '../player/player';
import { crownsOf } from '../player/progress';
import { seasonTime } from './calendar';

/** The last level of the crown pass. */
export const lastLevel = 40;
export const vaultSize = 5000;
const goldPerCrown = 20;
/** Levels that are open on the first day. With one more each day, the top is open for the season's last five days. */
const openAtFirst = 15;

interface Pass {
  level: number;
  crowns: number;
  token: boolean;
  /** The levels whose rewards are claimed. */
  free: number[];
  privilege: number[];
  /** Gold that crowns beyond the last level have brought. */
  vault?: number;
}

const needed = (level: number) => 5 + Math.floor(level / 5) * 3;

/** The highest level that can be reached without the token. */
export const openLevels = (now: number) => Math.min(lastLevel, openAtFirst + Math.floor(timeInto(seasonTime, now) / day));

/** This season's pass, raised as far as its crowns and the open levels allow. Crowns beyond the last fill the token's vault. */
export function passOf(player: Player): Pass {
  const now = player.now();
  const create = (): Pass => ({ level: 0, crowns: 0, token: false, free: [], privilege: [] });
  const pass = player.periodic('crownPass', seasonTime, now, create);
  const limit = pass.token ? lastLevel : openLevels(now);
  while (pass.level < limit && pass.crowns >= needed(pass.level + 1)) {
    pass.crowns -= needed(pass.level + 1);
    pass.level++;
  }
  if (pass.level === lastLevel && pass.token && pass.crowns > 0) {
    const { vault = 0 } = pass;
    pass.vault = Math.min(vaultSize, vault + pass.crowns * goldPerCrown);
    pass.crowns = 0;
    player.record.gold = capped(player.record.gold + pass.vault - vault);
    noteFeat(player, Feat.vault, pass.vault);
  }
  return pass;
}

/** The pass of a season that is over. It is handed over once. */
export const takeLastPass = (player: Player) => player.takePast<Pass>('crownPass', seasonTime, player.now())?.data;

/** Crowns count for the ranking and for the pass. */
export function gainCrowns(player: Player, crowns: number) {
  const gathered = crownsOf(player);
  gathered.total = capped(gathered.total + crowns);
  const pass = passOf(player);
  pass.crowns = capped(pass.crowns + crowns);
  pushCrownState(player);
}

/** What the crown card of the fight page shows. */
export function crownState(player: Player) {
  const now = player.now();
  const { level, crowns, token, free, privilege } = passOf(player);
  const isHeldBack = !token && level < lastLevel && level >= openLevels(now);
  // Level 0 has rewards too.
  const hasRewards = free.length <= level || (token && privilege.length <= level);
  const needcrown = needed(Math.min(lastLevel, level + 1));
  return {
    crownlevel: level,
    crownsum: level === lastLevel ? needcrown : crowns,
    needcrown,
    crownstatus: hasRewards ? RewardState.ready : level === lastLevel ? RewardState.claimed : RewardState.waiting,
    crowncd: isHeldBack ? untilNext(day, now) : 0,
    open: 0,
    background: 'crown_box.png',
  };
}

export const pushCrownState = (player: Player) => player.push('CROWN_STATE_INFO', crownState(player));
