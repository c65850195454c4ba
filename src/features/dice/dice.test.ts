/*
 * The tests drive a simulated client against the game server and read results from both the nodes
 * on screen and the models, while a few call the calculating functions directly. One client and
 * one opened dice page serve the whole run, so cards, gold, levels and line-ups changed by one
 * test are still there in the next. Expectations are therefore mostly taken relative to a value
 * read just before the action. Between tests the windows are closed and the first tab is chosen
 * again, but the player's possessions are not reset.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import { crystal } from '../../../content/tables/itemIds';
import { collectionOf } from '../../../server/game/dice/collection';
import { TestClient } from '../../../test/node/client';
import { SoundSwitch } from '../../common';
import { findAll, tap, texts } from '../../dev';
import { type Node, type Point, sound } from '../../engine';
import { app } from '../../framework';
import { awakeMaterials, countHeld, DiceEntity, diceList, individuation, redDots, userInfo } from '../../model';
import { MoneyType, RED_DOTS } from '../../protocol';
import { AppConfig, DataBase } from '../../tables';
import type { HallTool } from '../hall/hallTool';
import { AttributeView, attributesOf, awakeningOf, growthOf } from './attributes';
import type { DicePanel } from './dicePanel';
import type { FightDiceTabContainer } from './lineup/fightDiceTab';
import { sorts } from './lineup/sorts';
import { upgradeSum } from './results/levelUpPanel';
import { AwakeningBoxData, AwakeningDiceVo } from './smelting/model';
import type { FaceElement } from './style/faceCells';

let client: TestClient;
const ember = 1001;
const bomb = 1301;
const [gold, diamonds] = [1000001, 1000002];

/**
 * What is given to a player is an article, so the die's id is first translated into the id of its
 * card.
 */
const cardsOf = (diceid: number, num: number) => ({ id: DataBase.getElementById('dice', diceid)!.articleid, num });
/**
 * Starts at the level the table gives a new die. The passed values are spread last, so a test can
 * override that level too.
 */
const dieOf = (diceid: number, values: Partial<DiceEntity> = {}) =>
  new DiceEntity({ diceid, level: DataBase.getElementById('dice', diceid)!.dicelevel, ...values });

/**
 * Looked up again on each call; the dice page has to be built before.
 */
const tab = () => findAll('FightDiceTabContainer')[0] as FightDiceTabContainer;
const lineUp = () => diceList.groupArr[0].diceidlist;

/**
 * Page 1 is the dice page, as the wait for `DicePanel` in the setup shows.
 */
const turnTo = (page: number) => tap((findAll('HallTool')[0] as HallTool).buttons[page]);

/** Opens the window of an owned die. */
async function open(diceid: number) {
  // Places without a die have no `vo`, hence the optional access. A die the player does not own is
  // not found, and the tap then has no target.
  tap(tab().myDiceList.find(({ vo }) => vo?.diceid === diceid)!);
  await client.pass(500);
}

beforeAll(async () => {
  client = new TestClient();
  // Evaluates the module of the die windows up front, so a later import of it finds it loaded.
  await import('./info');
  await client.enterHall();
  // The gold and the 30 cards let the upgrade test below climb more than one level at once.
  await client.give({ id: gold, num: 50_000 }, cardsOf(ember, 30), cardsOf(bomb, 3));
  // Removes the reveals of the new dice.
  app.topEffectLayer.clear();
  turnTo(1);
  await client.until('DicePanel');
  await client.pass(1000);
});

// Windows left open would block the next test: `openDiceInfo` does nothing while a die window is
// open. The two seconds let running effects end.
afterEach(async () => {
  app.toppopUpManager.removeAll();
  app.popUpManager.removeAll();
  app.topEffectLayer.clear();
  (findAll('DicePanel')[0] as DicePanel).tabNavigator.selectIndex = 0;
  await client.pass(2000);
});

test('attributes grow with the level, and gains are shown only where they are possible', () => {
  const row = DataBase.getElementById('dice', bomb)!;
  const attack = (die: DiceEntity, view?: AttributeView) => attributesOf(die, view)[1];
  // Two levels above the start, so the expected attack is the base plus two steps. The science
  // level of 3 does not enter this value; it shows only as a gain in the other views.
  const grown = dieOf(bomb, { level: row.dicelevel + 2, scienceLv: 3 });
  expect(attack(dieOf(bomb))).toMatchObject({ value: `${row.attack}`, gain: undefined });
  expect(attack(grown).value).toBe(`${row.attack + 2 * row.upgradeattack}`);
  expect(attack(dieOf(bomb, { hasnum: 99 })).gain).toBe(`+${row.upgradeattack}`);
  // Level 15 is the highest, so even 99 cards promise no gain.
  expect(attack(dieOf(bomb, { hasnum: 99, level: 15 })).gain).toBeUndefined();
  expect(attack(grown, AttributeView.powerUp).gain).toBe(`+${row.attackup}`);
  // Science level 1 counts as no bonus, so level 3 gives 3 - 1 = 2 steps of `attackup`.
  expect(attack(grown, AttributeView.battle).gain).toBe(`+${2 * row.attackup}`);
  expect(growthOf(dieOf(bomb), 3)[0].gain).toBe(`+${3 * row.upgradeattack}`);
});

test('an awakening shows its own figures, and what the next one adds', () => {
  const die = dieOf(bomb, { awakennum: 1 });
  const { awakeConsume: from, nextAwakeConsume: to } = die;
  expect([from!.level, to!.level]).toEqual([1, 2]);
  const [attack, , chance] = awakeningOf(die, from!, to);
  expect(attack.value).toBe(`${from!.attack / 10}%(${die.awakeAttack})`);
  expect(attack.gain).toBe(`+${(to!.attack - from!.attack) / 10}%`);
  expect(chance.value).toBe(`${from!.probability / 10}%`);
  // Inherits the other figures from the real row and overrides two. Attack is in tenths of a
  // percent, so 25 less reads -2.5%. Speed is an interval in thousandths of a second, so 100 less
  // is an improvement and reads +0.1s.
  const fallen = Object.assign(Object.create(from!), { attack: from!.attack - 25, speed: from!.speed - 100 });
  expect(awakeningOf(die, from!, fallen).slice(0, 2)).toMatchObject([{ gain: '-2.5%' }, { gain: '+0.1s' }]);
  // Comparing a row with itself yields no gains, which the awakening page uses to switch them off.
  expect(awakeningOf(die, from!, from).every(({ gain }) => !gain)).toBe(true);
  // The fourth argument selects the co-op figures, kept in the fields that end in 1.
  expect(awakeningOf(die, from!, from, true)[0].value).toBe(`${from!.attack1 / 10}%(${die.awakeAttack1})`);
});

test('cards and critical damage of several upgrades are added up, as far as the highest level', () => {
  const rows = DataBase.getTableByName('diceconsume').filter(({ quality }) => quality === 4);
  const sum = (levels: number[]) =>
    rows.filter(({ level }) => levels.includes(level)).reduce((cards, { consumedice }) => cards + consumedice, 0);
  // A row holds the cost of leaving its level, so going from 7 to 9 takes the rows 7 and 8 but not
  // 9.
  expect(upgradeSum(4, 7, 9).cards).toBe(sum([7, 8]));
  // A target beyond the highest level is cut to 15, so both calls add up the row of level 14
  // alone.
  expect(upgradeSum(4, 14, 20)).toEqual(upgradeSum(4, 14, 15));
  expect(upgradeSum(4, 9, 9)).toEqual({ cards: 0, critical: 0 });
});

test('the collection sorts by quality, by level and by what can be upgraded', () => {
  // The level 9 die leads the first order and ends the other two; ember, given 50 cards, leads
  // only the third.
  const dice = [dieOf(1002, { level: 9 }), dieOf(bomb), dieOf(ember, { hasnum: 50 }), dieOf(1302)];
  // Sorts a copy, because `sort` works in place and the next order must start from the same
  // sequence.
  const sorted = (order: number) => [...dice].sort(sorts[order].order).map(({ diceid }) => diceid);
  expect(sorted(0)).toEqual([1002, bomb, 1302, ember]);
  expect(sorted(1)).toEqual([bomb, 1302, ember, 1002]);
  expect(sorted(2)).toEqual([ember, bomb, 1302, 1002]);
});

test('opening a new die removes its mark, which is reported once', async () => {
  await client.give(cardsOf(1302, 1));
  expect(await client.sentBy(() => open(1302))).toEqual(['DICE_NEW_CHANGE']);
  // Without closing the first window the second opening would be refused, and the empty list of
  // messages would prove nothing.
  app.toppopUpManager.removeAll();
  expect(await client.sentBy(() => open(1302))).toEqual([]);
});

test('a die is upgraded as far as cards and gold allow, and the result stays until it is confirmed', async () => {
  await open(ember);
  // Read before the tap, since the upgrade changes the level, cards and gold from which these
  // figures follow.
  const { count, gold: price } = diceList.getDiceById(ember)!.upgrades;
  expect(count).toBeGreaterThan(1);
  const before = { gold: userInfo.gold, level: diceList.getDiceById(ember)!.level };
  await client.tap(`升${count}级`);
  await client.until('DiceLevelUpPanel');
  expect(diceList.getDiceById(ember)!.level).toBe(before.level + count);
  expect(userInfo.gold).toBe(before.gold - price);
  // The button is looked for by its text inside the result panel, and appears only once the
  // animation has run.
  const isShown = () => texts('DiceLevelUpPanel').includes('确定');
  expect(isShown()).toBe(false);
  await client.pass(5000);
  expect(isShown()).toBe(true);
  tap(findAll('确定', findAll('DiceLevelUpPanel')[0])[0]);
  await client.pass(300);
  expect(client.sees('DiceLevelUpPanel')).toBe(false);
});

test('a die of the required level can be awakened with souls', async () => {
  const [first] = diceList.getDiceById(bomb)!.dice!.awakenArr;
  const [souls] = first.consumeArr;
  // Sets the level directly in the server's collection, exactly at the lowest level that the first
  // awakening accepts.
  collectionOf(client.player).dice.find(({ diceid }) => diceid === bomb)!.level = first.dicelevel;
  // One more of each material than needed, so a remainder of 1 proves that exactly the required
  // number was taken.
  await client.give(cardsOf(bomb, 1), ...first.consumeArr.map(({ id, num }) => ({ id, num: num + 1 })));
  await open(bomb);
  await client.tap('觉醒');
  // The same word is on several buttons. This search is limited to the awakening page, whose
  // button opens the panel of costs; the tap after it confirms there.
  tap(findAll('觉醒', findAll('DiceAwakeContainer')[0])[0]);
  await client.tap('觉醒');
  await client.until('DiceAwakeAniPanel');
  expect([diceList.getDiceById(bomb)!.awakennum, countHeld(souls.id)]).toEqual([1, 1]);
  await client.tap('确定');
  expect(client.sees('DiceAwakeAniPanel')).toBe(false);
});

test('the dice collection builds only what is near the screen, and the rest when scrolling', async () => {
  const { panel } = tab();
  // The last unowned die of quality 1 serves as a mark for something far below the visible part.
  const last = diceList.diceunActive.findLast(({ dice }) => dice?.quality === 1)!.dice!.name;
  expect([client.count('UnActiveDice') < 16, client.sees(last)]).toEqual([true, false]);
  panel.offset = panel.end;
  await client.pass(150);
  // At the end of the list the mark is built, and the elements that scrolled out at the top are
  // gone.
  expect([client.sees(last), client.count('DiceElement')]).toEqual([true, 0]);
  // Scrolls back, because `open` taps elements in the upper part of the list.
  panel.offset = 0;
  await client.pass(50);
});

test('a die enters the line-up by tap or drag, and swaps places if it is already in it', async () => {
  const { slots } = tab().formation;
  // A copy, so that the later changes of the line-up cannot alter the expectation.
  const before = [...lineUp()];
  const choose = async (diceid: number) => {
    await open(diceid);
    await client.tap('btnUse');
    await client.pass(500);
  };
  await choose(bomb);
  tap(slots[1]);
  await client.pass(300);
  expect(lineUp()).toEqual(before.with(1, bomb));

  await choose(bomb);
  const carry = (to: Node | Point) => client.drag(tab().changeIcon, to);
  // Dropped away from the slots, the die sends nothing and stays chosen, so the drag can be
  // repeated.
  expect(await client.sentBy(() => carry({ x: 360, y: 1100 }))).toEqual([]);
  expect(tab().changeDice?.diceid).toBe(bomb);
  await carry(slots[3]);
  // The die leaves slot 1 for slot 3, and the one it meets goes back to slot 1: a, bomb, c, d
  // becomes a, d, c, bomb.
  expect(lineUp()).toEqual(before.with(1, before[3]).with(3, bomb));
  expect(tab().changeDice).toBeUndefined();
});

test('a locked line-up opens only after it is bought with enough diamonds', async () => {
  const { tab: tabs } = tab().formation;
  // Tapping the locked number must leave the first line-up selected and offer the purchase
  // instead.
  const buy = async () => {
    await client.tap('3');
    expect(tabs.selectIndex).toBe(0);
    return client.sentBy(() => client.tap('开启'));
  };
  client.player.record.diamond = 0;
  await client.give();
  // With no diamonds the request is stopped on the client, before any message is sent.
  expect(await buy()).toEqual([]);
  await client.tap('取消');
  await client.pass(500);
  await client.give({ id: diamonds, num: 1000 });
  expect(await buy()).toEqual(['DICE_GROUP_OPEN']);
  await client.pass(500);
  // Group ids count from 0, so the line-up labelled 3 has id 2.
  expect(diceList.getGroupById(2)?.status).toBe(1);
  await client.tap('3');
  expect(tabs.selectIndex).toBe(2);
  // Other places show a "1" too.
  tap(findAll('1', tabs)[0]);
  await client.pass(300);
});

test('emotes in use swap places, and on a slow line a quick second change does not undo the first', async () => {
  const page = findAll('DicePanel')[0] as DicePanel;
  await client.tap('个性设置');
  await client.tap('表情');
  const before = individuation.useFace.map((face) => face!.id);
  // Cells are found by the emote ids from before the first swap, as the elements may be rebuilt in
  // between.
  const swap = async (from: number, to: number) => {
    const cells = (name: string) => findAll(name) as FaceElement[];
    tap(cells('FaceElement').find(({ vo }) => vo!.id === before[from])!);
    await client.pass(100);
    for (const use of findAll('使用')) tap(use);
    await client.pass(100);
    tap(cells('UseFaceShowElement').find(({ vo }) => vo!.id === before[to])!);
    await client.pass(100);
  };
  // Answers now take 300 ms, longer than the pauses within `swap`, so the next change begins while
  // one is still pending.
  client.delay = () => 300;
  await swap(0, 2);
  // Before the answer, and between the answer and the new list.
  await swap(1, 3);
  await client.pass(300);
  await swap(1, 3);
  await client.pass(1500);
  client.delay = undefined;
  // Only the exchange of places 0 and 2 is expected: a, b, c, d becomes c, b, a, d.
  const swapped = before.with(0, before[2]).with(2, before[0]);
  expect(individuation.useFace.map((face) => face!.id)).toEqual(swapped);
  expect(page.individuation.changeFace).toBeUndefined();
});

test('neither the exchange mall nor the bag of materials is offered, whatever the player holds', async () => {
  await client.give({ id: 1000015, num: 500 });
  await client.pass(1500);
  expect(redDots.has('Exchange_Mall_Tip')).toBe(false);
  // Even with the red dot set by the server both buttons stay hidden. The message with type 0 at
  // the end takes the dot back.
  client.tell('NEW_TIP', { reds: [{ id: RED_DOTS.Exchange_Mall_Tip, type: 1 }] });
  expect([tab().btnExchange.visible, tab().formation.btnBag.visible]).toEqual([false, false]);
  client.tell('NEW_TIP', { reds: [{ id: RED_DOTS.Exchange_Mall_Tip, type: 0 }] });
});

test('the hidden bag lists the awakening materials, and leads to the smelting offer', async () => {
  const { btnBag } = tab().formation;
  await client.give({ id: crystal, num: 2 });
  client.tell('SHOP_INFO', { awakentype: 1 });
  // The button is shown just long enough to be tapped, then hidden again as the page keeps it.
  btnBag.visible = true;
  tap(btnBag);
  btnBag.visible = false;
  await client.until('觉醒水晶');
  expect(client.count('DiceAwakeMaterialGrid')).toBe(awakeMaterials.list.length);
  await client.tap('去熔炼');
  await client.until('AwakeShop');
  // The smelting offer is on another page, so the tests that follow need this way back.
  turnTo(1);
});

test('a line-up can be renamed, but not shared without a union', async () => {
  tap(tab().formation.nameBg);
  await client.until('ChangeGroupNameAlert');
  // Writes into the text field directly instead of simulating the keyboard.
  (findAll('ChangeGroupNameAlert')[0] as unknown as { field: { text: string } }).field.text = '火队';
  await client.tap('确定');
  await client.pass(500);
  expect([client.lastSent('DICE_GROUP_NAME_CHANGE'), tab().formation.nameTxt.text]).toMatchObject([{ lineup: 0 }, '火队']);
  // Sharing without a union is refused on the client: nothing is sent and a notice appears.
  expect(await client.sentBy(() => tap(tab().formation.btnShare))).toEqual([]);
  expect(client.sees('你未加入公会，无法将阵容分享至公会')).toBe(true);
});

test('a battlefield on sale can be bought and used, and a complete combo group pays a reward', async () => {
  const onSale = DataBase.getElementById('skin', 5)!;
  // Changes the shared table row itself, so the battlefield stays on sale for the rest of the run.
  // The player then gets exactly its price.
  Object.assign(onSale, { channel: 0, type: MoneyType.diamond, num: 300 });
  await client.give({ id: diamonds, num: 300 }, cardsOf(1012, 1));
  app.topEffectLayer.clear();
  await client.tap('个性设置');
  // Counts from the end of the found elements, so place 1 is the last but one.
  const choose = (place: number) => tap(findAll('SkinElement').reverse()[place]);
  choose(1);
  await client.tap('购买');
  await client.tap('确定');
  choose(1);
  await client.tap('使用');
  expect([individuation.useSkin, client.sees('使用中')]).toEqual([onSale.id, true]);

  await client.tap('组合技');
  const before = userInfo.gold;
  const [reward] = findAll('PackageGrid').reverse();
  // Claiming the reward is followed by a request for the fresh state of the combos.
  expect(await client.sentBy(() => tap(reward))).toEqual(['COMBO_SKILL_GET_REWARD', 'COMBO_SKILL_INFO']);
  expect(userInfo.gold).toBe(before + 500);
});

test('gained gold updates the title bar with one sound, or with none if effects are off', async () => {
  const sounds = vi.spyOn(sound, 'play');
  await client.give({ id: gold, num: 123 });
  await client.pass(2000);
  // A set bit switches its kind of sound off, so of the two gains only the first is heard.
  userInfo.sound = 1 << SoundSwitch.effects;
  await client.give({ id: gold, num: 123 });
  userInfo.sound = 0;
  expect(client.sees(userInfo.gold.toLocaleString('en'))).toBe(true);
  expect(sounds.mock.calls.filter(([name]) => name === AppConfig.getMusicName('gold'))).toHaveLength(1);
});

test('up to five kinds of dice can be smelted, each only with its spare copies', () => {
  const legends = DataBase.getTableByName('dice').filter(({ quality }) => quality === 4);
  // Six kinds with two copies each: one kind more than the box accepts.
  const dice = legends.slice(0, 6).map(({ id }) => new AwakeningDiceVo(dieOf(id, { hasnum: 2 })));
  const box = Object.assign(new AwakeningBoxData(), { currenum: 3, maxnum: 5, articleArr: dice });
  // Nothing can be taken out of a kind that has not been put in.
  expect([box.isEmpty, box.crystals, box.change(dice[0], -1)]).toEqual([true, 0, false]);
  expect(dice.map((die) => box.change(die, 1))).toEqual([true, true, true, true, true, false]);
  expect([box.change(dice[0], 1), box.change(dice[0], 1)]).toEqual([true, false]);
  // The 3 already counted plus 6 copies, two of the first kind and one of four others, make 9.
  expect([box.isEmpty, box.total, box.crystals]).toEqual([false, 9, 1]);
  // Removing the last copy of a kind frees its place for the sixth.
  expect([box.change(dice[1], -1), box.change(dice[5], 1)]).toEqual([true, true]);
  expect(box.getAwakeningDices().map(({ num }) => num)).toEqual([2, 1, 1, 1, 1]);
});

test('leaving the dice page cancels a started change, and returning shows the line-ups', async () => {
  const page = findAll('DicePanel')[0] as DicePanel;
  tap(tab().formation.slots[0]);
  await client.tap('使用');
  expect(tab().changeDice).toBeDefined();
  await client.tap('组合技');
  // Leaves from another tab with a change started, so returning has to restore both the tab and
  // the state.
  turnTo(2);
  await client.pass(800);
  turnTo(1);
  await client.pass(800);
  expect([page.tabNavigator.selectIndex, tab().changeDice, tab().panel.visible]).toEqual([0, undefined, true]);
});
