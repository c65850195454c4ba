/*
 * Checks what battles leave behind: history, rankings, tries, crowns, bonuses and the choice of
 * the next rival. Most tests log in two players, feed made-up outcomes straight to the game
 * without playing a battle, and then read the player's record or a command's answer. The outcomes
 * add up within a test, so the order of the calls matters in those that compare streaks, totals or
 * history rows.
 */
import { expect, it, vi } from 'vitest';
import { unlocks } from '../../../content/tables/unlocks';
import { FightTypeEnum } from '../../../src/protocol';
import type { Combatant } from '../../battle/combatant';
import type { Outcome } from '../../battle/table';
import { logInAs, testWorld } from '../../testing';
import { day } from '../clock';
import { bonusCounts, bonusToday } from '../events/bonus';
import { crownsOf, gainTrophies } from '../player/progress';

/**
 * Logs in two players and takes a combatant of each. These are snapshots: a test that needs other
 * trophies or cards has to change the live record through `world.game.player`.
 */
async function pair() {
  const { world, clock } = testWorld();
  const [ann, ben] = [await logInAs(world, 'ann'), await logInAs(world, 'ben')];
  const [first, second] = [ann, ben].map(({ uid }) => world.game.combatant(uid, 0, 0) as Combatant);
  // Reports a battle from the side of `own`, by default a ranked win with three crowns outside a
  // room. Fields in `more` are spread last and replace the defaults.
  const finish = (own: Combatant, rival: Combatant | undefined, more: Partial<Outcome>) => {
    // Flattening drops the empty array that stands in for a missing rival, so a battle fought
    // alone has a single standing.
    const standings = [own, rival ?? []].flat().map((one) => ({ player: one, place: 1, score: 0 }));
    const usual = { fighttype: 0, won: true, crowns: 3, lives: 3, rounds: 1, summons: 0, bosses: 0, keys: 0, score: 0 };
    return world.game.finish(own.uid, { ...usual, standings, rival, ...more } as Outcome);
  };
  return { world, clock, ann, first, second, finish };
}

it('records the dice and cards of both players, and skips battles without an opponent', async () => {
  const { world, ann, first, second, finish } = await pair();
  const dice = [1020, 1021, 1022, 1023, 1024].map((id) => ({ id, level: 7, awaken: 0 }));
  world.game.player(second.uid)!.record.monthcard = 1;
  finish({ ...first, dice }, { ...second, dice }, { fighttype: FightTypeEnum.MIRROR_FIGHT });
  finish(first, undefined, { fighttype: FightTypeEnum.PERSON_FIGHT });
  ann.socket.send('FIGHT_RECORD');
  const ids = dice.map(({ id }) => id);
  // `toMatchObject` also compares the length of an array, so this single row proves that the
  // battle without a rival left none.
  expect(ann.socket.last('FIGHT_RECORD')?.fithginfo).toMatchObject([
    { dicelist1: ids, dicelist2: ids, monthcard1: 0, monthcard2: 1 },
  ]);
});

it('lists a pair only once in the co-op ranking', async () => {
  const { ann, first, second, finish } = await pair();
  finish(second, first, { fighttype: FightTypeEnum.PVE_FIGHT, rounds: 900 });
  finish(first, second, { fighttype: FightTypeEnum.PVE_FIGHT, rounds: 900 });
  ann.socket.send('COORDINATION_RANK');
  const { coordinationrankinfo, ranking } = ann.socket.last('COORDINATION_RANK')!;
  // Both sides report the same 900 rounds. Filtering by that number leaves out other rows that the
  // ranking may hold.
  expect([coordinationrankinfo.filter(({ round }) => round === 900).length, ranking]).toEqual([1, 1]);
});

it('unlocks every mode after sixty battles with three wins in five, but not after forty', async () => {
  const { world, first, second, finish } = await pair();
  const levels = Array.from({ length: 60 }, (_, battle) => {
    // Battles 0, 1 and 2 of each five are won and 3 and 4 lost, so the winning streak never passes
    // three.
    finish(first, second, { won: battle % 5 < 3 });
    return world.game.player(first.uid)!.record.level;
  });
  const last = Math.max(...Object.values(unlocks).map(({ level }) => level));
  expect(levels[59]).toBeGreaterThanOrEqual(last);
  expect(levels[39]).toBeLessThan(last);
});

it('takes a try for each co-op battle, unless the partner idled through it', async () => {
  const { world, first, second, finish } = await pair();
  const { record } = world.game.player(first.uid)!;
  const left = [false, true, false].map((spared) => {
    finish(first, second, { fighttype: FightTypeEnum.PVE_FIGHT, spared });
    return record.coordinationtime;
  });
  // The first battle brings the tries down to 4, the spared one leaves them there, and the third
  // takes one more.
  expect(left).toEqual([4, 4, 3]);
});

/** How good the next rival is after some battles, for somebody who has reached 600 trophies. */
async function rivals() {
  const { world, first, second, finish } = await pair();
  vi.spyOn(world.game.realm, 'random').mockReturnValue(0.5);
  return (results: boolean[], fighttype: number = FightTypeEnum.PVP_FIGHT, score = 600) => {
    for (const won of results) finish(first, second, { won });
    // Set again after the battles, which move the trophies themselves. With `random` fixed too,
    // the streak is all that can change the skill in ranked mode.
    Object.assign(world.game.player(first.uid)!.record, { score, maxscore: 600 });
    return world.game.opponent(first, fighttype, []).botSkill;
  };
}

it('finds weaker opponents after several defeats, but no stronger ones after wins', async () => {
  const skillAfter = await rivals();
  const usual = skillAfter([]);
  // The streak carries over between calls. After three wins, one defeat makes it -1, and
  // `opponentOf` allows nothing for a first defeat.
  expect([skillAfter([true, true, true]), skillAfter([false])]).toEqual([usual, usual]);
  // Two more defeats make the streak -3, which takes 0.05 * 2 = 0.1 off a skill of about 0.46.
  expect(skillAfter([false, false])).toBeLessThan(usual);
});

it('finds no weaker opponents in other modes after lost ranked battles', async () => {
  const skillAfter = await rivals();
  const usual = skillAfter([], FightTypeEnum.ARENA_FIGHT);
  // The score of 0 stands for trophies lost in the five defeats. Other modes go by the highest
  // score, still 600, and ignore the streak.
  expect(skillAfter([false, false, false, false, false], FightTypeEnum.ARENA_FIGHT, 0)).toBe(usual);
});

it('pairs people for ranked battles only if their ranks are close', async () => {
  const { world } = testWorld();
  const search = async (name: string, trophies: number) => {
    const { uid, match } = await logInAs(world, name);
    gainTrophies(world.game.player(uid)!, trophies);
    return (await match('type=0&state=0&groupid=0')).data.state;
  };
  // The searches run one after another. The first two find nobody and wait; the third, at 400, is
  // close enough to the one at 0.
  expect([await search('ann', 3000), await search('ben', 0), await search('cem', 400)]).toEqual([0, 0, 1]);
});

it('adds the crowns of every matched duel to the pass, but none from a room or from co-op', async () => {
  const { world, first, second, finish } = await pair();
  const { total } = crownsOf(world.game.player(first.uid)!);
  const gained = [{ fighttype: 0 }, { fighttype: 2 }, { fighttype: 3 }, { fighttype: 1 }, { room: true }].map((more) => {
    finish(first, second, more);
    return crownsOf(world.game.player(first.uid)!).total - total;
  });
  // The totals are cumulative: three matched duels bring 3 crowns each, then co-op and the room
  // add nothing.
  expect(gained).toEqual([3, 6, 9, 9, 9]);
});

it('shows no loss in the history once an advert has brought the trophies back', async () => {
  const { world, ann, first, second, finish } = await pair();
  // Newcomers get no advert offer, so `novicefightnum` has to be 0. The score must be above 0 for
  // the defeat to cost anything.
  Object.assign(world.game.player(first.uid)!.record, { score: 600, novicefightnum: 0 });
  finish(first, second, { won: false });
  // The room battle earns nothing and so does not replace the offer of the first defeat. It does
  // add a newer history row, which the advert has to pass over.
  finish(first, second, { won: false, room: true });
  const changes = () => {
    ann.socket.send('FIGHT_RECORD');
    return ann.socket.last('FIGHT_RECORD')!.fithginfo.map(({ ranknum }) => ranknum);
  };
  // The newest row comes first, so the matched defeat is at index 1.
  expect(changes()[1]).toBeLessThan(0);
  expect(world.game.rewardAdvert(first.uid)).toBe(true);
  expect([world.game.player(first.uid)!.record.score, changes()]).toEqual([600, [0, 0]]);
});

it('does not bring back either of the last two opponents', async () => {
  const { world, first, finish } = await pair();
  const met: number[] = [];
  for (let battle = 0; battle < 30; battle++) {
    const rival = world.game.opponent(first);
    expect(met.slice(-2)).not.toContain(rival.uid);
    met.push(rival.uid);
    // Needed for the next round, as `opponentOf` reads the last two rivals from the history that
    // this writes.
    finish(first, rival, { won: battle % 2 === 0 });
  }
});

it('adds no second item to the award of a defeat or a co-op battle, whose results show only one', async () => {
  const { world, clock, first, second, finish } = await pair();
  for (let days = 0; days < 5; days++) {
    // A defeat at 0 trophies would take none and list no trophy item, so the score is restored
    // each day.
    world.game.player(first.uid)!.record.score = 600;
    for (const battle of [{ won: false }, { fighttype: FightTypeEnum.PVE_FIGHT, keys: 9 }])
      expect(finish(first, second, battle).award).toHaveLength(1);
    // Another day can bring another bonus, and none of them may add an item.
    clock.now += day;
  }
});

/** The bonus with that id runs today. */
async function bonusDay(id: number) {
  const { world, clock, first, second, finish } = await pair();
  const context = { player: world.game.player(first.uid)!, realm: world.game.realm };
  // Moves the clock on day by day. The id must belong to a bonus that comes up on some day, or the
  // loop does not end.
  while (bonusToday(context) !== id) clock.now += day;
  return {
    finish: (more: Partial<Outcome>) => finish(first, second, more),
    reached: () => bonusCounts(context)[id] ?? 0,
    context,
  };
}

it('counts only bonus chests that found a free slot', async () => {
  const { finish, reached, context } = await bonusDay(6);
  vi.spyOn(context.realm, 'random').mockReturnValue(0);
  for (let battle = 0; battle < 6; battle++) finish({});
  // Six battles are won, but the count stops at 2 because later chests found no slot.
  expect(reached()).toBe(2);
});

it('brings bonus keys in co-op battles with friends too', async () => {
  const { finish, reached } = await bonusDay(4);
  // `finishBattle` withholds earnings from room battles except in co-op, and works out the bonus
  // in either case.
  finish({ fighttype: FightTypeEnum.PVE_FIGHT, room: true });
  expect(reached()).toBe(10);
});
