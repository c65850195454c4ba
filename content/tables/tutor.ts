/*
 * Scripts the guided lessons for new players as one list of steps, each saying what to show or
 * point at and which event ends it. There are three lessons: the first battle with chest and
 * line-up (0 to 59), co-op (1000 to 1007) and upgrades (2000 to 2005). Small helpers fill in the
 * usual fields for speech, a press, a wait or a lesson's end, and an individual step overrides
 * what differs. Each lesson closes with an `end` step, which is also where its last steps resume.
 */
import type { Text } from './text';

/**
 * Two plain strings that together name a screen. The compiler does not check them, so a misspelt
 * one goes unnoticed here.
 */
type Place = readonly [factory: string, worker: string];

const fight: Place = ['SceneFactory', 'FightGraphWorker'];
const dicePage: Place = ['SceneFactory', 'DiceGraphWorker'];
/**
 * Shares its factory with `dicePage` but has another worker. Step 49 waits on `dicePage` for the
 * scene to arrive, and the presses that follow address this one.
 */
const collection: Place = ['SceneFactory', 'FightDiceGraphWorker'];
const firstBattle: Place = ['TutorFightNewFactory', 'TutorFightNewGraphWorker'];
const hall: Place = ['HallFactory', 'HallGraphWorker'];
const tabs: Place = ['HallFactory', 'HallToolGraphWorker'];
const coop: Place = ['PVEFactory', 'PVEFightGraphWorker'];

/**
 * Only the id is required, and what the other fields mean depends on `eventType` and `type`.
 * Change those together with `until` and `element`.
 */
export interface Step {
  id: number;
  place?: Place;
  says?: Text;
  /** Pointer: 1 as drawn, 3 upside down. */
  direct?: number;
  /**
   * How `element` is found: 1 a member of the panel, 3 an item of a box, 5 on the newest screen, 6 in the newest reveal, 7 in the
   * top window.
   */
  type?: number;
  /**
   * With type 3 it is the box, a colon and the item, as in `treasureList:0`. The `merge` steps use
   * a similar form for dice, but set no `type`.
   */
  element?: string;
  /** The step lasts `until` (1) that event of its element, (2) that action or (3) the reply to that command. */
  eventType?: number;
  /**
   * Its form follows `eventType`: `click` for 1, a dotted name such as `.tutor.next` for 2, a
   * command number written as text for 3. Overriding only one of the two leaves a step waiting for
   * the wrong kind of event.
   */
  until?: string;
  /** Where the lesson resumes if the player left during this step. */
  back?: number;
  /**
   * Names extra behaviour for the step. There is room for one name only, so when objects are
   * spread together the last one wins.
   */
  special?: string;
  /** How far above the screen's lower edge the speech box stands, where its usual place would hide its subject. */
  posit?: number;
  /**
   * Filled in only by `end`. Its values 999, 1999 and 2999 are not ids of steps in this list.
   */
  next?: number;
}

/**
 * `rest` is spread last, so it can replace any default. No `place` is set, so a speech that needs
 * one must bring it, as `enter` does.
 */
const says = (id: number, cn: string, en: string, rest: Partial<Step> = {}): Step => ({
  id,
  says: [cn, en],
  element: 'stage',
  eventType: 1,
  until: 'click',
  ...rest,
});
/**
 * Defaults to a member of the panel that is clicked. For an item of a box the caller overrides
 * `type`, and often `direct`. Step 1006 keeps the element but waits for the reply to 1018 instead
 * of the click.
 */
const press = (id: number, place: Place, element: string, rest: Partial<Step> = {}): Step => ({
  id,
  place,
  direct: 1,
  type: 1,
  element,
  eventType: 1,
  until: 'click',
  ...rest,
});
const wait = (id: number, place: Place, rest: Partial<Step> = {}): Step => ({
  id,
  place,
  direct: 1,
  eventType: 2,
  until: '.tutor.next',
  ...rest,
});
/**
 * The number of calls has to match the speech: step 8 asks for three more dice, and steps 9 to 11
 * are the three presses.
 */
const summon = (id: number, rest: Partial<Step> = {}) => press(id, firstBattle, 'btnBuy', rest);
/**
 * The number after the colon is the pips of the two dice: two merges at 1 give a pair with 2, and
 * the merge at 2 gives the three pips that step 23 speaks of. It takes no `rest`, so callers add
 * `back` by spreading the result.
 */
const merge = (id: number, dice: string) => wait(id, firstBattle, { element: dice, special: 'SynDiceTutor' });
/**
 * Leaving during the first battle starts the lesson over at 0.
 */
const aboveOwnBoard = { back: 0, posit: 790 };
const aboveChests = { back: 38, posit: 530 };
/**
 * Carries the place along because `says` sets none. Steps built by `wait` or `summon` already have
 * it and add only the `special`.
 */
const enter = { place: firstBattle, special: 'EnterTutorStep' };
const end = (id: number, next: number): Step => ({ id, eventType: 1, until: 'click', special: 'BranchEndTutor', next });

/**
 * Look steps up by id: position and id agree up to 59, but step 1000 stands at index 60. `back`
 * may point backwards or forwards: leaving at 52 returns to 48, while leaving at 46 skips ahead to
 * it. Steps that serve as such a target (0, 38, 48, 59, 1007, 2005) have no `back` of their own.
 * When renumbering, change every `back` that refers to the moved step.
 */
export const tutor: Step[] = [
  says(
    0,
    '欢迎来到云上的骰子王国！我是管家小点。怪物马上就到，茶还没泡好。',
    'Welcome to the kingdom in the clouds! I am Pip, the butler. Monsters are coming and the tea is not ready.',
  ),
  press(1, fight, 'pvpGrid', { back: 0 }),
  wait(2, firstBattle, { back: 0 }),
  says(
    3,
    '这是你的棋盘。空荡荡的，先召唤一颗骰子吧！',
    'This is your board. A bit empty, isn’t it? Summon a die!',
    aboveOwnBoard,
  ),
  summon(4, { back: 0 }),
  says(5, '好样的！骰子会自己开火。看，来客人了。', 'Splendid! Dice shoot by themselves. Oh look, a visitor.', {
    ...aboveOwnBoard,
    ...enter,
  }),
  wait(6, firstBattle, { back: 0 }),
  says(7, '打倒怪物就能得到能量。', 'Every monster you defeat leaves you some SP.', aboveOwnBoard),
  says(8, '能量就是用来花的。再召唤三颗！', 'And SP is there to be spent. Summon three more!', aboveOwnBoard),
  summon(9, { back: 0 }),
  summon(10, { back: 0 }),
  summon(11, { back: 0, special: 'EnterTutorStep' }),
  wait(12, firstBattle, { back: 0 }),
  says(13, '能量又满了！把棋盘再摆热闹一点。', 'Plenty of SP again. Let’s make the board a little livelier.', aboveOwnBoard),
  summon(14, { back: 0 }),
  summon(15, { back: 0 }),
  summon(16, { back: 0 }),
  summon(17, { back: 0, special: 'EnterTutorStep' }),
  wait(18, firstBattle, { back: 0 }),
  says(
    19,
    '种类和点数都相同的两颗骰子，会合成一颗随机骰子，点数加一。拖过去试试！',
    'Two matching dice with the same pips merge into one random die with one more pip. Drag one onto the other!',
    aboveOwnBoard,
  ),
  { ...merge(20, '1001:1'), back: 0 },
  { ...merge(21, '1006:1'), back: 0 },
  { ...merge(22, '1011:2'), back: 0 },
  says(23, '三个点，三个炮口！下一波可不好惹。', 'Three pips, three barrels! You will need them now.', {
    ...aboveOwnBoard,
    ...enter,
  }),
  wait(24, firstBattle, { back: 0 }),
  says(25, '小心！每漏掉一只怪物，就少一条命。', 'Careful! Every monster that gets through costs a life.', aboveOwnBoard),
  says(26, '三条命用完就输了。别慌，还有办法。', 'Lose three and the battle is over. But we have a trick left.', aboveOwnBoard),
  says(
    27,
    '点下面的骰子图标，强化场上所有同种骰子。',
    'Tap a die in the bottom row to power up every die of that type.',
    aboveOwnBoard,
  ),
  { ...press(28, firstBattle, 'selfScienceBox:0', { back: 0 }), direct: 3, type: 3 },
  { ...press(29, firstBattle, 'selfScienceBox:0', { back: 0 }), direct: 3, type: 3 },
  says(30, '场上的这种骰子都变强了。继续！', 'All dice of that type hit harder now. Carry on!', { ...aboveOwnBoard, ...enter }),
  wait(31, firstBattle, { back: 0, special: 'EnterTutorStep' }),
  wait(32, firstBattle, { back: 0 }),
  wait(33, firstBattle, { back: 0 }),
  says(
    34,
    '看见了吗？你打倒的怪物会跑去对手那边。真有礼貌。',
    'Did you see? Monsters you defeat call on your opponent next. So polite.',
    { back: 0 },
  ),
  says(35, '现在归你指挥了。召唤、合成、强化，赢下来！', 'It’s all yours now. Summon, merge, power up, and win!', {
    ...aboveOwnBoard,
    ...enter,
  }),
  wait(36, firstBattle, { back: 0 }),
  { ...press(37, hall, 'btnConfirm', { back: 38 }), type: 5, eventType: 2, until: '.pvp.fight.end' },
  { id: 38, place: fight, direct: 1, eventType: 3, until: '1058' },
  says(39, '胜利者有宝箱。开箱之前，先解锁。', 'Winners get chests. Chests have locks. Let’s see to that.', {
    ...aboveChests,
    special: 'CheckTreasureTutor',
  }),
  { ...press(40, fight, 'treasureList:0', { back: 38 }), direct: 3, type: 3 },
  { ...press(41, fight, 'btnConfirm', { back: 38 }), type: 7, eventType: 3, until: '1058' },
  { id: 42, place: fight, direct: 1, eventType: 3, until: '1058', back: 38, special: 'WaitTreasureOpen' },
  says(43, '咔哒。最好听的声音。打开看看！', 'Click. My favourite sound. Open it!', aboveChests),
  { ...press(44, fight, 'treasureList:0', { back: 38 }), direct: 3, type: 3, eventType: 3, until: '1060' },
  wait(45, fight, { type: 1, element: '0', back: 48, special: 'WaitRevealTutor' }),
  says(
    46,
    '“泡泡”是你的新骰子！放在箱子里太可惜了，让它上场吧。',
    'Bubbles is new to you! Far too good to sit in a drawer. Let’s put it in your line-up.',
    { back: 48 },
  ),
  wait(47, hall, { back: 48 }),
  { ...press(48, tabs, 'hbox:1'), direct: 3, type: 3 },
  { id: 49, place: dicePage, eventType: 2, until: '.scene.move.over', back: 48 },
  { ...press(50, collection, 'mydiceBox:3', { back: 48, special: 'FindDiceTutor' }), type: 3 },
  says(51, '这里能看到它的本事，也能升级。', 'This is where you see what it can do, and where you upgrade it.', { back: 48 }),
  says(52, '按“使用”，再选一颗换下来。', 'Press “Use”, then pick the one to send on holiday.', { back: 48 }),
  { ...press(53, collection, 'btnUse', { back: 48 }), type: 7 },
  { ...press(54, collection, 'hbox:2', { back: 48 }), type: 3, eventType: 3, until: '5004' },
  says(55, '漂亮的阵容！去见见真正的对手吧。', 'What a line-up. Time to meet a real opponent.', { back: 59 }),
  { ...press(56, tabs, 'hbox:2', { back: 59 }), direct: 3, type: 3 },
  { id: 57, place: fight, eventType: 2, until: '.scene.move.over', back: 59 },
  press(58, fight, 'pvpGrid', { back: 59 }),
  end(59, 999),
  wait(1000, coop, { back: 1007 }),
  says(1001, '这次你有伙伴！两条路通向同一个终点。', 'This time you have a partner. Two paths, one gate.', {
    place: coop,
    back: 1007,
    special: 'PveStartTutor',
  }),
  { id: 1002, place: coop, eventType: 2, until: '.tutor.next', back: 1007 },
  says(1003, '漏掉的怪物算两个人的，功劳也是。', 'Monsters that get through count for you both. So does the glory.', {
    back: 1007,
  }),
  { id: 1004, place: hall, eventType: 2, until: '.pve.fight.end', back: 1007 },
  says(1005, '钥匙到手！攒够了就能开合作宝箱。', 'Keys! Collect enough of them and the co-op chest opens.', { back: 1007 }),
  press(1006, fight, 'coopChestBg', { back: 1007, eventType: 3, until: '1018' }),
  end(1007, 1999),
  says(2000, '升级不只让这颗骰子变强……', 'An upgrade does more than help that one die…', { back: 2005 }),
  { id: 2001, place: collection, element: 'stage', eventType: 1, until: 'click', back: 2005, special: 'CritShowAniTutor' },
  { ...press(2002, collection, 'btnConfirm', { back: 2005 }), type: 6, eventType: 2, until: '.tutor.next' },
  press(2003, collection, 'btnCrit', { back: 2005 }),
  says(
    2004,
    '……还会提高所有骰子的暴击伤害。所以，都升升吧！',
    '…it sharpens the critical hits of them all. So spread the love!',
    { back: 2005 },
  ),
  end(2005, 2999),
];
