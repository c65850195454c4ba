/*
 * Raises and awakens dice, and lets the player fill, name and unlock line-ups. The commands change
 * the objects from `collectionOf` in place, so what they check has to be checked before the first
 * change. `dieOf` and `groupOf` do this for ownership and unlocking. The red dots repeat the
 * conditions of raising and unlocking without changing anything, and have to follow when those
 * change.
 */
import { Currency, type Fields, FightTypeEnum, lineUpSize } from '../../../src/protocol';
import { playerText } from '../../translation';
import { type Commands, type RedDots, refuse } from '../feature';
import { count } from '../player/counters';
import { amountOf, materialsOf, pay, take } from '../player/items';
import type { Player } from '../player/player';
import {
  collectionOf,
  combosOf,
  criticalDamage,
  type Group,
  nextAwakening,
  nextLevel,
  type OwnedDie,
  trialLineups,
} from './collection';

/** What another line-up costs. */
const lineupPrice = { id: Currency.diamond, num: 300 };

/**
 * `refuse` does not return, so callers get a die that is in the collection and can change it
 * directly.
 */
const dieOf = (player: Player, id: number) =>
  collectionOf(player).dice.find((die) => die.diceid === id) ?? refuse('尚未拥有该骰子');

/**
 * An id outside the list is refused like a locked line-up. `lineupOf` falls back to the first one
 * instead, which would be wrong here, as the change would hit another line-up.
 */
const groupOf = (player: Player, id: number) => {
  const group = collectionOf(player).groups[id];
  return group?.status === 1 ? group : refuse('阵容尚未解锁');
};

/**
 * The critical damage goes along because it depends on the levels of all dice in the collection.
 */
const changed = (player: Player, die: OwnedDie) => ({
  diceinfo: { ...die, isnew: 0 },
  dicecriticalstrike: criticalDamage(player),
});

/**
 * Raises a die by one level, or with `toMax` as far as cards and gold reach. Only a failure at the
 * first step is refused; later ones just end the loop. With 10 cards, 250 gold and steps of 2
 * cards and 100 gold, it rises two levels and leaves 6 cards and 50 gold.
 */
function upgrade(player: Player, die: OwnedDie, toMax: boolean) {
  let steps = 0;
  for (; steps === 0 || toMax; steps++) {
    const cost = nextLevel(die);
    const missing = !cost ? '已达到最高等级' : die.hasnum < cost.consumedice ? '骰子碎片不足' : '';
    // At the top level `missing` is set, so `cost` is not touched there; past this check it is
    // certain to exist.
    if (missing || player.record.gold < cost!.consumegold) {
      if (steps === 0) refuse(missing || '金币不足');
      break;
    }
    player.record.gold -= cost!.consumegold;
    die.hasnum -= cost!.consumedice;
    die.level++;
  }
}

const lineup = (group: Group, id: number): Fields<'Lineup'> => ({
  ...group,
  id,
  combinationskillids: combosOf(group.diceidlist),
});

export const diceCommands: Commands = {
  DICE_LIST({ player }) {
    const { dice, groups, chosen } = collectionOf(player);
    return {
      dicelist: dice.map((die) => ({ ...die, isnew: 0 })),
      groupdice: groups.map(lineup),
      novicegrouplist: trialLineups.map((group) => ({ ...group, combinationskillids: combosOf(group.diceidlist) })),
      fightid: chosen[FightTypeEnum.PVP_FIGHT] ?? 0,
      coordinationid: chosen[FightTypeEnum.PVE_FIGHT] ?? 0,
      personalid: chosen[FightTypeEnum.PERSON_FIGHT] ?? 0,
      loopsectionid: chosen[FightTypeEnum.CIRCLE_FIGHT] ?? 0,
      bloodyid: chosen[FightTypeEnum.MULTIPLY_FIGHT] ?? 0,
      wordbossid: chosen[FightTypeEnum.WORLDBOSS_FIGHT] ?? 0,
      criticalstrike: criticalDamage(player),
      unlockarticle: { id: lineupPrice.id, num: amountOf(player, lineupPrice.id), state: 0 },
      neednum: lineupPrice.num,
    };
  },
  DICE_LEVEL_UP({ player, realm }, { id, type }) {
    const die = dieOf(player, id);
    const lastlevel = die.level;
    upgrade(player, die, type === 1);
    // Counts the levels gained, not the command.
    count(player, realm.now(), 'upgrades', die.level - lastlevel);
    return { ...changed(player, die), lastlevel };
  },
  DICE_AWAKE({ player, realm }, { id }) {
    const die = dieOf(player, id);
    // `awakenArr` is indexed by the awakenings so far, so entry 0 describes the first one.
    const next = nextAwakening(die) ?? refuse('已达到最高觉醒等级');
    if (die.level < next.dicelevel) refuse('骰子等级不足');
    pay(player, next.consumeArr);
    die.awakennum++;
    count(player, realm.now(), 'awakenings');
    return changed(player, die);
  },
  DICE_AWAKE_METERIAL_LIST: ({ player }) => ({ awakenbaclist: materialsOf(player) }),
  DICE_GROUP_CHANGE({ player }, { lineup, diceidlist }) {
    const group = groupOf(player, lineup);
    // A die named twice makes the set smaller than the list, so it is refused even when the length
    // is right.
    if (diceidlist.length !== lineUpSize || new Set(diceidlist).size !== lineUpSize) refuse('阵容需要五颗不同的骰子');
    // Called only for its refusal: all dice are checked before the line-up is replaced.
    for (const id of diceidlist) dieOf(player, id);
    group.diceidlist = [...diceidlist];
    return { diceidlist, lineup, combinationskillid: combosOf(diceidlist) };
  },
  DICE_GROUP_NAME_CHANGE({ player }, { lineup, name }) {
    // Characters from code 127 on count double, as they are about twice as wide: eight Latin
    // letters fit, or four Chinese characters.
    const width = [...name].reduce((sum, letter) => sum + (letter.charCodeAt(0) < 127 ? 1 : 2), 0);
    if (width === 0 || width > 8) refuse('名称长度不符');
    const group = groupOf(player, lineup);
    // The text may be empty after `playerText` even if the name was not, so it is checked once
    // more.
    group.groupname = playerText(name) || refuse('名称长度不符');
    return { name: group.groupname, lineup };
  },
  DICE_GROUP_OPEN({ player }) {
    const { groups } = collectionOf(player);
    // Line-ups open in their order; the player cannot pick one.
    const id = groups.findIndex((group) => group.status === 0);
    if (id < 0) refuse('所有阵容均已解锁');
    take(player, lineupPrice.id, lineupPrice.num);
    groups[id].status = 1;
    player.push('DICE_GROUP_ITEM_CHANGE', { num: amountOf(player, lineupPrice.id) });
    return { diceidlist: groups[id].diceidlist, lineup: id, combinationskillid: combosOf(groups[id].diceidlist) };
  },
  DICE_NEW_CHANGE({ player }, { id }) {
    dieOf(player, id).havenew = 0;
  },
};

export const diceDots: RedDots = {
  Dice_Tip({ player }) {
    const { gold } = player.record;
    // A die not looked at yet lights the dot as well, until `DICE_NEW_CHANGE` clears its mark.
    return collectionOf(player).dice.some((die) => {
      const cost = nextLevel(die);
      return die.havenew === 1 || (cost && die.hasnum >= cost.consumedice && gold >= cost.consumegold);
    });
  },
  DICE_GROUP_UNLOCK: ({ player }) =>
    collectionOf(player).groups.some(({ status }) => status === 0) && amountOf(player, lineupPrice.id) >= lineupPrice.num,
};
