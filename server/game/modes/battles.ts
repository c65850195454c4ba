import { Currency, FightTypeEnum, noBattle, RoomType, trialGroupId } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import { type Combatant, mentorLevel } from '../../battle/combatant';
import type { Earned } from '../../battle/modes';
import { rules } from '../../battle/rules';
import type { Outcome } from '../../battle/table';
import { day, isPast } from '../clock';
import { combosIn } from '../dice/codex';
import { collectionOf, criticalDamage, lineupOf, trialOf } from '../dice/collection';
import { styleOf } from '../dice/looks';
import { featured } from '../events';
import { bonusOf } from '../events/bonus';
import { noteCriticals } from '../events/criticals';
import { noteForLadders } from '../events/ladders';
import type { Commands, Context, Realm } from '../feature';
import { socialOf, strengthenBond } from '../friends/friends';
import { residentNear } from '../friends/residents';
import { winChest } from '../player/chests';
import { count } from '../player/counters';
import { lessonKeys } from '../player/guide';
import { grant, type Item, joined } from '../player/items';
import type { Player } from '../player/player';
import { historyOf, winRate } from '../player/profile';
import { bestOf, gainTrophies } from '../player/progress';
import { hasUnlocked, levelTooLow } from '../player/unlocks';
import { gainCrowns } from '../seasons/crowns';
import { noteForHonours } from '../seasons/honours';
import { cardTrophies } from '../shop/cards';
import { offerLineUp } from '../shop/pushedPacks';
import { eventModes } from '.';
import { offerAdvertBonus } from './advertBonus';
import { diceLike } from './leagueDice';
import type { ModeDie, Seating } from './mode';
import { suspendDeadlines } from './tournament';

const { PVP_FIGHT: ranked, PVE_FIGHT: coop } = FightTypeEnum;
const recordsKept = 30;
const partnerSkill = 0.9;
/** The highest skill of a rival. */
const highestSkill = 0.9;
const { gold, trophy: trophyItem, key: keyItem } = Currency;

/** The player with the line-up chosen for a battle or the dice that the mode gives out, or the reason why they may not fight. */
export function combatantOf(context: Context, fighttype: number, group: number): Combatant | string {
  const { player } = context;
  const { record } = player;
  if (fighttype === coop && record.coordinationtime <= 0) return '协同模式次数不足';
  const mode = eventModes[fighttype];
  if (mode && !hasUnlocked(player, mode.unlock)) return levelTooLow;
  const refusal = mode?.refusal?.(context);
  if (refusal) return refusal;
  const { chosen, groups, dice: owned } = collectionOf(player);
  if (groups[group]?.status === 1) chosen[fighttype] = group;
  const trial = fighttype === ranked && group === trialGroupId ? trialOf(player) : undefined;
  const dice = mode?.dice?.(context) ?? trial ?? lineupOf(player, chosen[fighttype] ?? 0);
  const pool = mode?.pool?.(context);
  const { skin, emotes } = styleOf(player);
  return {
    uid: player.uid,
    name: record.playername,
    level: record.level,
    rank: record.rank,
    avatar: record.photo,
    skin,
    emotes,
    dice: dice.map(combatantDie),
    pool: pool && owned.filter((die) => pool.includes(die.diceid)).map(combatantDie),
    criticalDamage: criticalDamage(player),
    comboSkills: combosIn(
      player,
      dice.map((die) => die.diceid),
      mode?.comboLevel,
    ),
    stake: mode?.stake?.(context),
    privilege: 0,
    friends: Object.keys(socialOf(player).friends).map(Number),
  };
}

const combatantDie = (die: ModeDie) => ({ id: die.diceid, level: die.level, awaken: die.awakennum });

/** The matched players, with what the mode changes about them. */
export function seatingOf(realm: Realm, fighttype: number, players: Seating['players']): Seating {
  if (fighttype !== FightTypeEnum.ROYALE_FIGHT) suspendDeadlines(realm, players);
  if (fighttype !== coop) return eventModes[fighttype]?.seat?.(realm, players) ?? { players };
  // Bots play badly against beginners, but a partner should play well.
  return { players: players.map((player) => (player.botSkill === undefined ? player : { ...player, botSkill: partnerSkill })) };
}

/** A resident from the player's league, who in ranked battles plays worse against a player who keeps losing. */
export function opponentOf(
  realm: Realm,
  model: Combatant,
  fighttype: number,
  seated: readonly number[] = [],
): Combatant & { botSkill: number } {
  const { random } = realm;
  const player = realm.player(model.uid);
  const trophies = player?.record.score ?? 0;
  const chosen = player && eventModes[fighttype]?.resident?.({ player, realm });
  // Leaves out the rivals of the last two battles: they would be back at once, and with other dice.
  const lastMet = (player ? historyOf(player).records : []).slice(0, 2).map(({ playerserveruid2 }) => playerserveruid2 ?? 0);
  const resident = chosen ?? residentNear(realm, trophies, [...seated, ...lastMet]);
  // Losing ranked battles on purpose must not make the prizes of other modes easier to win.
  const isRanked = fighttype === ranked;
  const reached = isRanked ? trophies : (player?.record.maxscore ?? 0);
  const average = 0.1 + 0.59 * Math.min(1, reached / 1000);
  // The skill is random around an average that rises with the league. If the last result chose it, it would decide the next.
  const skill = highestSkill * random() ** (highestSkill / average - 1);
  const defeats = player && isRanked ? -historyOf(player).streak : 0;
  const kindness = 0.05 * Math.max(0, defeats - 1);
  return {
    ...model,
    uid: resident.uid,
    name: resident.record.playername,
    level: resident.record.level,
    avatar: resident.record.photo,
    ...styleOf(resident),
    dice: diceLike(realm, model, model.dice, fighttype === coop),
    comboSkills: [],
    botSkill: Math.max(0, skill - kindness),
  };
}

/** A number out of a range such as "28,34". */
const between = (range = '', random: () => number) => {
  const [low, high = low] = range.split(',').map(Number);
  return Math.round(low + random() * (high - low)) || 0;
};

/** Trophies, experience and gold of a ranked battle, and more for a winning streak. */
function earnRanked(player: Player, { won }: Outcome, realm: Realm): Earned {
  const { random } = realm;
  const { record } = player;
  const history = historyOf(player);
  const rank = DataBase.getElementById('rank', record.rank);
  const trophies = won
    ? between(rank?.gettrophy, random) + cardTrophies(player, realm.now())
    : -Math.min(record.score, between(rank?.reducetrophy, random));
  history.battles++;
  history.streak = won ? Math.max(0, history.streak) + 1 : Math.min(0, history.streak) - 1;
  if (won && history.streak % 5 === 0) realm.announce(`#green${record.playername}#end势不可挡，连胜还在继续！`);
  if (won) history.wins++;
  history.longest = Math.max(history.longest, history.streak);
  if (record.novicefightnum > 0) record.novicefightnum = (record.novicefightnum + 1) % 5;

  const rewards = won ? (rank?.rewardList ?? []).map(({ id, num }) => ({ id, num })) : [];
  const award1 = won && history.streak >= 3 ? [{ id: gold, num: Math.min(10, history.streak) * 10 }] : [];
  gainTrophies(player, trophies);
  grant(player, [...rewards, ...award1], random);
  const chest = won ? [winChest(player, random)] : [];
  return {
    award: [...(trophies === 0 ? [] : [{ id: trophyItem, num: trophies }]), ...rewards, ...chest],
    award1,
    ...offerAdvertBonus({ player, realm }, won ? rewards.filter(({ id }) => id === gold) : [{ id: trophyItem, num: -trophies }]),
    winnum: Math.max(0, history.streak),
    rank: record.rank,
    level: record.level,
  };
}

/** Extra keys for a mentor, in percent, by mentor level. */
const mentorBonus = [0, 20, 40];

/** Keys for every round that the pair held out; more for a mentor, and for friends. */
function earnCoop(player: Player, { began, keys, rounds, rival, idle, spared }: Outcome, { now, random }: Realm): Earned {
  if (!spared && !isPast(day, began, now())) player.record.coordinationtime--;
  const give = (num: number) => grant(player, [{ id: keyItem, num }], random);
  if (idle) return { award: give(lessonKeys(player)) };
  const best = bestOf(player);
  if (rounds > best.coop) Object.assign(best, { coop: rounds, partner: rival?.uid ?? 0 });
  const { rank } = player.record;
  const teaching = rival && rank > rival.rank ? mentorBonus[mentorLevel(rank, rival.rank)] : 0;
  const bond = strengthenBond(player, rival?.uid ?? 0, keys);
  return {
    award: give(Math.max(keys, lessonKeys(player))),
    award1: give(Math.ceil((keys * teaching) / 100)),
    award3: give(bond?.more ?? 0),
    friendnum: bond?.friendnum,
  };
}

function earn(player: Player, outcome: Outcome, realm: Realm): Earned {
  if (outcome.fighttype === ranked) return earnRanked(player, outcome, realm);
  if (outcome.fighttype === coop) return earnCoop(player, outcome, realm);
  return eventModes[outcome.fighttype]?.finish({ player, realm }, outcome) ?? {};
}

/** Gives what a battle earned and writes it down. Returns what the result screen adds to the plain result. */
export function finishBattle(player: Player, outcome: Outcome, realm: Realm): Earned {
  const before = player.record.score;
  const now = realm.now();
  // For a player who was found idle nothing is counted: the battle only costs a try.
  if (outcome.idle) return earn(player, outcome, realm);
  count(player, now, outcome.fighttype === coop ? 'coops' : 'battles');
  count(player, now, 'summons', outcome.summons);
  count(player, now, 'bosses', outcome.bosses);
  if (outcome.won && outcome.fighttype !== coop) count(player, now, 'wins');
  if (outcome.crowns > 0 && !outcome.room && outcome.fighttype !== coop) gainCrowns(player, outcome.crowns);
  const earned = outcome.room && outcome.fighttype !== coop ? {} : earn(player, outcome, realm);
  for (const hook of [noteForLadders, noteCriticals, noteForHonours]) hook({ player, realm }, outcome);
  const bonus = bonusOf({ player, realm }, outcome);
  if (bonus.length > 0) {
    earned.award = joined([...((earned.award ?? []) as Item[]), ...bonus]);
    player.push('ACTIVITY_PUSH', featured({ player, realm }));
  }
  if (outcome.fighttype === ranked) Object.assign(earned, totalsOf(player, outcome, realm));
  if (outcome.fighttype === ranked && !outcome.room && !outcome.won && !trialOf(player)) {
    earned.recommendlibaoid = offerLineUp(player, outcome.rival?.dice.map(({ id }) => id) ?? []);
  }
  keepRecord(player, outcome, player.record.score - before, realm);
  return earned;
}

/** How both have done in ranked battles, this one included. */
function totalsOf(player: Player, { rival, isRivalUncounted, room, crowns }: Outcome, realm: Realm): Earned {
  const history = historyOf(player);
  const own = { allnum: history.battles, allwinnum: history.wins, probability: winRate(history) };
  const other = rival && realm.player(rival.uid);
  if (!other) return own;
  const theirs = { ...historyOf(other) };
  if (isRivalUncounted && !room) {
    theirs.battles++;
    if (crowns < rules.lives) theirs.wins++;
  }
  return { ...own, toallnum: theirs.battles, toallwinnum: theirs.wins, toprobability: winRate(theirs) };
}

/** The history has rows for two players, so it leaves out battles that were fought alone or in a crowd. */
function keepRecord(player: Player, outcome: Outcome, ranknum: number, realm: Realm) {
  const { fighttype, won, crowns, rounds, room, rival, lives, standings } = outcome;
  if (!rival) return;
  const { records } = historyOf(player);
  const dice = standings.find((one) => one.player.uid === player.uid)?.player.dice ?? [];
  const other = realm.player(rival.uid)?.record;
  records.unshift({
    playerserveruid1: player.uid,
    playerserveruid2: rival.uid,
    name1: player.record.playername,
    name2: rival.name,
    rank1: player.record.rank,
    rank2: rival.rank,
    hasrank1: player.record.score,
    hasrank2: other?.score ?? 0,
    monthcard1: player.record.monthcard,
    monthcard2: other?.monthcard ?? 0,
    monthcardbig1: player.record.monthcardbig,
    monthcardbig2: other?.monthcardbig ?? 0,
    dicelist1: dice.map((die) => die.id),
    dicelist2: rival.dice.map((die) => die.id),
    diceawaken1: dice.map((die) => die.awaken),
    diceawaken2: rival.dice.map((die) => die.awaken),
    type: fighttype,
    fightwin: won ? 1 : 0,
    crownnum1: crowns,
    crownnum2: rules.lives - lives,
    ranknum,
    round: rounds,
    roomtype: room ? RoomType.friends : RoomType.matched,
  });
  records.length = Math.min(records.length, recordsKept);
}

export const battleCommands: Commands = {
  RELINK_FIGHT_GAME({ player, realm }) {
    const table = realm.battles.tableToResume(player.uid);
    if (!table) return { id: noBattle, socketurl: '', type: 0 };
    return { id: table.id, socketurl: realm.battleAddress(player), type: table.fighttype };
  },
};
