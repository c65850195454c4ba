/*
 * Turns skill names into handlers that change a board after a merge, a meal or a kill. A `merged`
 * handler gets the shared merge record, changes dice, points or monsters, and where there is
 * something to show writes it into `reply`. Skills that strike the other board find their die
 * through `victim`, and those that give a pip go through `strengthen`. Counts are kept on the kind
 * and not on the die, so dice that share a kind object share its count; the `aura` handlers turn
 * it into a bonus once `boardChanged` has them run again.
 */
import { fedState, mostPips, SideEffect, SpLook } from '../../../src/protocol';
import { drawIndex } from '../../random';
import type { Die } from '../die';
import { muzzlesOf, userDice } from '../messages';
import type { Merge } from '../moves';
import type { Side } from '../side';
import { type Skill, timesOf } from './skill';

// What dice do when they merge, eat another die or defeat a monster. A merge can show one side effect, `totype1` of its reply.

/** Chances of 1 pip, 2 pips and so on for the extra die that a merge brings, by the pips of the dice that merged. */
const summonLevels: Record<number, readonly number[]> = {
  1: [1],
  2: [1],
  3: [0.6, 0.4],
  4: [0.5, 0.4, 0.1],
  5: [0.3, 0.3, 0.3, 0.1],
  6: [0, 0.4, 0.3, 0.2, 0.1],
};

/**
 * The drawn index is one less than the pips. For merged dice of 3 pips, index 0 gives 1 pip and
 * index 1 gives 2. A pip count without a row falls back to `[1]`, so it brings 1 pip.
 */
const summonLevel = (side: Side, merged: number) => 1 + drawIndex(summonLevels[merged] ?? [1], side.battle.random());

/** The die of the other board that a merge strikes: the one on cell `drawn` if it is still there, or else a random one. */
function victim({ side }: Merge, drawn = -1) {
  const rival = side.rival;
  // Without a rival or with an empty board the result is undefined, and each caller decides what
  // its reply shows then.
  const cells = rival?.takenCells ?? [];
  if (!rival || cells.length === 0) return undefined;
  // The default of -1 matches no cell and so leads to the random pick. The check also covers a
  // chosen cell that has been emptied in the meantime.
  const cell = cells.includes(drawn) ? drawn : side.battle.pick(cells);
  return { rival, cell, die: rival.cells[cell]! };
}

const gatecrasher = 10033;

/** Gives a pip to one die of the side that merged. */
function strengthen(merge: Merge, choose: (cells: number[]) => number) {
  const { side, cell, reply } = merge;
  // Leaves out the die that the merge made and dice already at the limit, so the increment below
  // cannot pass `mostPips`. If nothing is left, the reply gets no side effect from here.
  const cells = side.takenCells.filter((other) => other !== cell && side.cells[other]!.level < mostPips);
  if (cells.length === 0) return;
  const to1 = choose(cells);
  side.cells[to1]!.level++;
  side.arm(side.cells[to1]!);
  Object.assign(reply, { totype1: SideEffect.sacrifice, to1 });
}

const byCount = (_side: Side, die: Die) => {
  // Sets the bonus instead of adding to it, so running the aura again does not pile it up: a count
  // of 7 with `num1` 20 gives 140 each time.
  die.extra = die.kind.count * die.num1;
};

/** Counts merges of two dice of the kind. With an awakened one some count double, which the client shows as effect `twice`. */
export const counting = (twice: number): Skill => ({
  merged({ side, dice, reply }, { kind }) {
    // Kinds are compared as objects. A mixed pair adds nothing to the count and leaves the reply
    // as it was.
    if (dice[0].kind !== dice[1].kind) return;
    // The random number is drawn only if one of the two dice is awakened; then one merge in four
    // counts double on average.
    const isTwice = dice.some((die) => die.awakening) && side.battle.random() < 0.25;
    kind.count += isTwice ? 2 : 1;
    Object.assign(reply, { userDice: userDice(kind), totype1: isTwice ? twice : 0 });
  },
  aura: byCount,
});

export const merges = {
  combo: counting(SideEffect.doubleCombo),
  souls: {
    killed(side, die, _monster, own) {
      // Stops at 60 kills, so the bonus from `byCount` ends at 60 times `num1`. Past that, no
      // message goes out either.
      if (!own || die.kind.count >= 60) return;
      // The count must rise before the message and the board change, as both are to work with the
      // new value.
      die.kind.count++;
      side.battle.tellSides(side, 'CROSS_SYN_SCIENCE_STATE', { userDice: userDice(die.kind) });
      side.battle.boardChanged();
    },
    aura: byCount,
  },
  spMerge: {
    merged: ({ side, result }, die) => side.earn(result, die.num1 * die.level * timesOf(side, die), SpLook.sparks),
  },
  fortune: {
    merged: ({ side, result }, die) =>
      side.earn(result, die.num2 * die.level, die.awakening ? SpLook.awakenedChest : SpLook.chest),
    killed: (side, die) => {
      // Pays for kills by other dice too, but only through the first die of the kind in cell
      // order. Three such dice therefore bring `num1` once per monster, not three times.
      if (side.cells.find((other) => other?.kind === die.kind) === die) side.gainSp(die.num1);
    },
  },
  reinforce: {
    merged(merge, die) {
      const { side, request, reply, dice } = merge;
      const bring = (chosen: number, kindId: number, wanted: number) => {
        const empty = side.emptyCells;
        if (empty.length === 0) return undefined;
        const cell = empty.includes(chosen) ? chosen : side.battle.pick(empty);
        // The wish counts only if its pips have a chance above zero. After a merge of 3-pip dice,
        // 1 or 2 are accepted, while 3 or 0 read undefined and lead to a random draw. After 6-pip
        // dice, 1 is refused because its chance is 0.
        const allowed = (summonLevels[dice[0].level] ?? [1])[wanted - 1] > 0;
        const extra = side.create(
          side.kind(kindId) ?? side.battle.pick(side.kinds),
          allowed ? wanted : summonLevel(side, dice[0].level),
        );
        // Filling the cell at once keeps a second extra die from being put on the same one.
        side.put(cell, extra);
        return { cell, extra };
      };
      const first = bring(request.to1, request.diceid1, request.level);
      if (!first) return;
      const { cell, extra } = first;
      Object.assign(reply, {
        totype1: SideEffect.summon,
        to1: cell,
        diceid1: extra.kind.id,
        level1: extra.level,
        awakennum1: extra.awakening,
      });
      // No cell is -1 and 0 pips are never allowed, so the second die gets a random place and
      // random pips. On a full board it is left out and the reply tells of the first die alone.
      const second = die.awakening ? bring(-1, 0, 0) : undefined;
      if (!second) return;
      const { kind, level, awakening } = second.extra;
      Object.assign(reply, { to2: second.cell, diceid2: kind.id, level2: level, awakennum2: awakening });
    },
  },
  gift: { merged: (merge) => strengthen(merge, (cells) => merge.side.battle.pick(cells)) },
  sacrifice: {
    merged(merge, die) {
      const { side, result } = merge;
      side.earn(result, die.num1 * die.level, SpLook.sparks);
      // Finds the die with the fewest pips; on a tie the earlier one in the list stays. `reduce`
      // has no start value and would throw on an empty list, which `strengthen` has ruled out
      // before calling this.
      strengthen(merge, (cells) =>
        cells.reduce((weakest, cell) => (side.cells[cell]!.level < side.cells[weakest]!.level ? cell : weakest)),
      );
    },
  },
  assassinate: {
    merged(merge) {
      // Only for this skill does the player's client choose the victim. For others it sends none, which reads as cell 0.
      const struck = victim(merge, merge.request.to1);
      // Set before the early return, so the effect is shown even when there is no die to strike.
      merge.reply.totype1 = SideEffect.kill;
      if (!struck) return;
      const { rival, cell, die } = struck;
      // A partner's die gains a pip, an opponent's loses one. An opponent's die with 1 pip drops
      // to 0 and is taken off the board below.
      die.level = Math.min(mostPips, die.level + (merge.side.battle.mode.coop ? 1 : -1));
      rival.free(die);
      if (die.level > 0) rival.arm(die);
      else rival.remove(cell);
      Object.assign(merge.reply, { to1: cell, tofightmuzzle: muzzlesOf(rival, [cell]) });
    },
  },
  blossom: {
    merged(merge) {
      const struck = victim(merge);
      merge.reply.totype1 = SideEffect.sakura;
      if (!struck) return;
      const { rival, cell, die } = struck;
      if (merge.side.battle.mode.coop) {
        die.level = Math.min(mostPips, die.level + 1);
        rival.arm(die);
      } else {
        die.marks.tagdice = 1;
      }
      Object.assign(merge.reply, { to1: cell, tofightmuzzle: muzzlesOf(rival, [cell]) });
    },
  },
  bless: {
    merged(merge, die) {
      const struck = victim(merge);
      merge.reply.totype1 = SideEffect.angel;
      if (!struck) return;
      struck.die.marks.tagfight = 1;
      // Replaces an earlier spell, so a second blessing starts the time anew and does not add up.
      // The sign makes it help a partner and hinder an opponent.
      struck.die.spell = {
        strength: merge.side.battle.mode.coop ? die.num1 : -die.num1,
        until: merge.side.battle.now + die.num2,
      };
      merge.side.battle.boardChanged();
      merge.reply.to1 = struck.cell;
    },
  },
  bind: {
    merged(merge, die) {
      // In co-op nobody is bound, yet the reply still carries the effect, without `lockid`.
      const struck = merge.side.battle.mode.coop ? undefined : victim(merge);
      merge.reply.totype1 = SideEffect.band;
      if (!struck) return;
      struck.die.boundUntil = merge.side.battle.now + die.num1;
      merge.reply.lockid = [struck.cell];
    },
  },
  nuke: {
    merged({ side, reply }, die) {
      const [front] = side.targets;
      Object.assign(reply, {
        totype1: die.awakening ? SideEffect.awakenedBomb : SideEffect.bomb,
        distance: front?.distance ?? side.battle.mode.pathLength / 2,
      });
      if (!front) return;
      // Counts distance both ways from the front monster: with it at 400, living monsters from 250
      // to 550 are hit. An awakened die reaches every living monster of the side.
      const hit = side.monsters.filter(
        ({ blood, distance }) => blood > 0 && (die.awakening || Math.abs(distance - front.distance) <= 150),
      );
      side.hurtOnPath(undefined, hit, die.num1 * die.level * timesOf(side, die), die);
    },
  },
  rift: {
    merged({ side, reply, result, cell }, die) {
      const { rival, battle } = side;
      battle.tellSides(side, 'CROSS_PVP_DICE_SKILL', { diceid: die.kind.id, id: cell });
      if (battle.mode.coop) return side.earn(result, die.num1 * 20, SpLook.sparks);
      if (!rival) return;
      // With `num1` 3, the three monsters get 0, 50 and 100 as their last argument, which sets
      // them apart.
      for (let index = 0; index < die.num1; index++)
        battle.mode.spawn(rival, battle.config.monster(gatecrasher), 50 * index).addsp = 0;
      if (!die.awakening) return;
      rival.doorUntil = battle.now + die.num2;
      Object.assign(reply, { totype1: SideEffect.wildDoor, distance: 0 });
    },
  },
  devour: {
    ate(side, die, food) {
      die.kind.count++;
      // Keeps the higher pips of the two: 2 pips that ate 5 become 5, while 5 that ate 2 stay 5.
      die.level = Math.max(die.level, food.level);
      side.battle.boardChanged();
    },
    tick: (side, die) => digest(side, die, die.num2),
    aura: byCount,
  },
  swallow: {
    ate: (_side, die) => {
      die.level = Math.min(mostPips, die.level + 1);
    },
    tick: (side, die) => digest(side, die, die.num1),
  },
  climb: {
    ate: (_side, die) => {
      die.level = Math.min(mostPips, die.level + 2);
    },
  },
} satisfies Record<string, Skill>;

/** After a while a die that has eaten is hungry again. */
function digest(side: Side, die: Die, time: number) {
  // The time runs from `born`: with 2000 there and a `time` of 5000, the die stays fed until 7000.
  // Clearing the state makes later ticks return here, so the change is queued once.
  if (die.state !== fedState || side.battle.now < die.born + time) return;
  die.state = 0;
  side.queueChange(side.cellOf(die), { type: 1 });
}
