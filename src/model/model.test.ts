/*
 * Checks the models from the wire inwards: replies are encoded, decoded and handed to the socket,
 * and the tests then read the shared model instances. Before each test the clock and the tutorial
 * step are reset, small tables are parsed from XML, and a login and a dice list arrive, after the
 * tables so that their ids find rows. The instances live on between tests, so whatever this setup
 * does not overwrite carries over, and a test should send the state it relies on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { clock } from '../engine';
import { hooks } from '../framework';
import { queue } from '../framework/data';
import { type CommandName, commands, decode, encodeReply, type Fields, type ReplyName } from '../protocol';
import { AppConfig, DataBase } from '../tables';
import {
  awakeMaterials,
  bindReplies,
  ClientObject,
  chestList,
  comboSkills,
  crownBoxList,
  diceChestOpen,
  diceList,
  ifAccepted,
  latest,
  midScoreInfo,
  redDots,
  replyType,
  sock,
  userInfo,
} from '.';
import { runState } from './runState';

/** Delivers a reply as the server would, through the wire format and the reply table. */
function arrive<C extends CommandName>(command: C, fields?: Fields<ReplyName<C>>) {
  // The id read back from the encoded bytes picks the handler, so a reply missing from the
  // protocol tables fails here too.
  const { id, message } = decode(encodeReply(command, fields));
  sock.update2(id, message!);
}

/**
 * Builds the XML of one table: `rows('tutor', 'id="12"')` gives a `tutors` element holding one
 * `tutor` element.
 */
const rows = (name: string, ...lines: string[]) => `<${name}s>${lines.map((line) => `<${name} ${line}/>`).join('')}</${name}s>`;

beforeEach(() => {
  clock.takeOver(0);
  clock.reset();
  // Some tests below set a tutorial step, which would make later ones ignore red dots.
  AppConfig.TUTOR_STEP = -1;
  // `secondid` 3 ties this article to die 3, which the chest reply in a later test depends on.
  DataBase.parse('article', rows('article', 'id="500" secondid="3" articleType="2" subType="1"'));
  DataBase.parse(
    'diceawaken',
    rows(
      'diceawaken',
      'id="1" level="1" dicelevel="2" consume="1000001:100,1000040:3" attack="150"',
      'id="2" level="2" dicelevel="5" consume="1000001:100"',
    ),
  );
  // Die 4 has `show` 1, so it counts neither as missing nor towards the total. Die 1 alone has
  // awakenings.
  DataBase.parse(
    'dice',
    rows(
      'dice',
      'id="1" quality="1" dicelevel="1" attack="303" upgradeattack="10" num1="50" upgradeeffect1="5" uptype1="1" whetherawaken="1" awaken="1,2"',
      'id="2" quality="1" dicelevel="1"',
      'id="3" quality="2" dicelevel="4"',
      'id="4" quality="2" dicelevel="4" show="1"',
    ),
  );
  // Level n costs n times 100 gold and two copies, except level 5, the last, which takes no
  // copies.
  DataBase.parse(
    'diceconsume',
    rows(
      'diceconsume',
      ...[1, 2, 3, 4, 5].map(
        (level) => `id="${level}" quality="1" level="${level}" consumedice="${level < 5 ? 2 : 0}" consumegold="${level * 100}"`,
      ),
    ),
  );
  // Combo 99, named by the line-up below, has no row on purpose.
  DataBase.parse(
    'syncytiumdice',
    rows('syncytiumdice', 'id="10" type="2" dicegroup="1,2"', 'id="11" type="1"', 'id="12" type="2"'),
  );
  arrive('USER_LOGIN', { level: 3, gold: 250, rank: 2, noviceguidance: '999,2003' });
  // Six copies of die 1 cover three upgrades at two copies each. Die 2 already stands at the last
  // level.
  arrive('DICE_LIST', {
    dicelist: [
      { diceid: 1, level: 1, hasnum: 6 },
      { diceid: 2, level: 5 },
    ],
    groupdice: [{ id: 0, diceidlist: [1, 2], groupname: 'A', status: 1, combinationskillids: [10, 11, 99, 12] }],
    unlockarticle: { id: 1000050, num: 2 },
    neednum: 5,
  });
});

afterEach(() => vi.restoreAllMocks());

test('a die offers the upgrades that both copies and gold allow', () => {
  const die = diceList.getDiceById(1)!;
  // The player has copies for three levels (100 + 200 + 300 gold), but gold for one, and then for two.
  expect([die.uplevel, die.upgold]).toEqual([1, 100]);
  arrive('USER_INFO_SYN', { intlist: [{ key: 'gold', value: 300 }] });
  // 300 gold pays for exactly two levels, 100 + 200, so the limit itself counts as enough.
  expect([die.uplevel, die.upgold]).toEqual([2, 300]);
  expect(diceList.getDiceById(2)).toMatchObject({ isMax: true, uplevel: 0, upgold: 0 });
});

test('a die shows its stats for its level, and the values of its first awakening in advance', () => {
  const die = diceList.getDiceById(1)!;
  die.level = 4;
  // Three levels above the first give 303 + 3 × 10 = 333 attack and 50 − 3 × 5 = 35 for `num1`.
  // The awakening's 150 per mille makes 382.95, expected as 382.
  expect([die.attack, die.num1, die.awakeAttack]).toEqual([333, 35, 382]);
  // Level 4 passes the required level 2, but the three pieces of material 1000040 have not arrived
  // yet.
  expect([die.awakeLevel, die.awakeLevelenough, die.canAwake]).toEqual([2, true, false]);
  // A total of 0 adds nothing, so this leaves the material list empty whatever was in it before.
  arrive('DICE_AWAKE_METERIAL_LIST', { awakenbaclist: [{ id: 1000041, num: 0 }] });
  arrive('DICE_AWAKE_METERIAL_UPDATE', {
    awakenbaclist: [
      { id: 1000040, num: 3 },
      { id: 7, num: 1 },
    ],
  });
  expect(awakeMaterials.list.map(({ id }) => id)).toEqual([7, 1000040]);
  expect(die.canAwake).toBe(true);
  // The one is the awakening: the next upgrade from level 4 costs 400 gold and the player has 250.
  expect(diceList.getDiceLevelup()).toBe(1);
  // Both awakenings are now done. Die 2, which has none, must not count as fully awakened.
  die.awakennum = 2;
  expect(die).toMatchObject({ awakeLevel: 0, canAwake: false, isMaxAwake: true });
  expect(diceList.getDiceById(2)).toMatchObject({ awakeConsume: undefined, isMaxAwake: false });
});

test('partial replies change the dice in place, failed ones only status and info', () => {
  const die = diceList.getDiceById(1)!;
  // A non-zero status is a refusal, so the level and critical damage sent along with it must not
  // reach the model.
  arrive('DICE_LEVEL_UP', { status: 4, info: 'no', diceinfo: { diceid: 1, level: 9 }, dicecriticalstrike: 7 });
  expect(diceList).toMatchObject({ status: 4, info: 'no', criticalstrike: 0 });
  expect(die.level).toBe(1);
  arrive('DICE_LEVEL_UP', { diceinfo: { diceid: 1, level: 2 }, dicecriticalstrike: 7 });
  // `hasnum` is 0 because the upgrade clears it before copying a reply that leaves it out;
  // `upgradeDic` holds a clone taken earlier.
  expect(die).toMatchObject({ level: 2, hasnum: 0, active: true });
  expect(diceList.upgradeDic.get(1)).toMatchObject({ level: 1, hasnum: 6 });

  expect(diceList.diceunActive.map(({ diceid }) => diceid)).toEqual([3]);
  expect(diceList.totalNum).toBe(3);
  // Die 3 is not owned yet, so the change adds it and the placeholders are worked out again.
  arrive('DICE_CHANGE', { diceinfo: [{ diceid: 3, level: 4 }] });
  expect(diceList.diceunActive).toEqual([]);
  arrive('DICE_CHEST_OPEN_INFO', { articlelist: [{ id: 500, num: 1 }] });
  // `toBe` compares identity: the article must lead to the collection's own die, not to a copy.
  expect(diceChestOpen.articleList[0].dice).toBe(diceList.getDiceById(3));
});

test('line-ups hold the owned dice and group their combos by skill', () => {
  const [group] = diceList.groupArr;
  expect(group.diceGroup).toEqual([diceList.getDiceById(1), diceList.getDiceById(2)]);
  // Combos 10 and 12 share type 2 and form one entry, 11 forms the other, and 99 is dropped.
  expect(group.comboskillList.skillList.map(({ type, dicegroupList }) => [type, dicegroupList.length])).toEqual([
    [2, 2],
    [1, 1],
  ]);
  arrive('DICE_GROUP_CHANGE', { lineup: 5, diceidlist: [2] });
  // In a reply status 1 means refused, whereas in a group it means unlocked. The refused reply
  // therefore leaves the group at 0.
  arrive('DICE_GROUP_OPEN', { status: 1, lineup: 5 });
  expect(diceList.getGroupById(5)).toMatchObject({ status: 0, diceidlist: [2] });
  arrive('DICE_GROUP_OPEN', { lineup: 5, diceidlist: [2] });
  expect(diceList.getGroupById(5)?.status).toBe(1);
  arrive('DICE_GROUP_ITEM_CHANGE', { num: 5 });
  expect(diceList.openarticle).toMatchObject({ id: 1000050, num: 5, enough: true });
  arrive('COMBO_SKILL_INFO', { skills: [{ type: 2, level: 3 }], syncy: [{ id: 10, status: 1 }] });
  // `group` was fetched before this reply, so the new level must show in line-ups that already
  // exist.
  expect(group.comboskillList.skillList[0].level).toBe(3);
  expect(comboSkills.stateDic.get(10)).toBe(1);
});

test('the goods for points are listed by their order', () => {
  arrive('ACTIVITY_SHOP_INFO', { integral: 40, shoplist: [3, 1, 2].map((order) => ({ id: order * 10, order })) });
  expect([midScoreInfo.integral, midScoreInfo.shoplist.map(({ id }) => id)]).toEqual([40, [10, 20, 30]]);
});

test('pushed account fields keep their last change, and can overwrite only data of the same type', () => {
  const play = vi.spyOn(hooks, 'playSound');
  // Kept to prove that the pushed `update` key cannot replace the method of that name.
  const update = userInfo.update;
  arrive('USER_INFO_SYN', {
    intlist: [
      { key: 'gold', value: 300 },
      { key: 'gold', value: 300 },
      { key: 'level', value: 4 },
      { key: 'update', value: 1 },
      { key: 'lockranklv', value: 9 },
      { key: 'playername', value: 1 },
    ],
    longlist: [{ key: 'unionid', value: 2 ** 40 }],
    stringlist: [
      { key: 'rankreward', value: '1,2,0' },
      { key: 'httpurl', value: 'http://match' },
      { key: '__proto__', value: 'x' },
    ],
  });
  // The second push of 300 gold changes nothing: it plays no second sound, and the last change of
  // gold becomes 0.
  expect(play).toHaveBeenCalledTimes(1);
  expect([...userInfo.upDic]).toEqual([
    ['gold', 0],
    ['level', 1],
  ]);
  expect(userInfo).toMatchObject({
    gold: 300,
    unionid: 2 ** 40,
    unionchange: 1,
    lockranklv: 2,
    rewards: [1, 2, 0],
    playername: '',
  });
  expect(userInfo.update).toBe(update);
  expect(runState.match_http_server).toBe('http://match');
});

// Columns: stored progress, player level, progress kept, tutorial step, `newRole`. The same
// progress starts the tutorial at level 1 and ends it with 999 at level 2.
test.each([
  ['1005,2003', 1, '1005,2003,0', 0, true],
  ['1005,2003', 2, '1005,2003,999', -1, false],
  ['12', 1, '12', 12, false],
])('tutorial progress "%s" at level %i leads to the right step', (noviceguidance, level, kept, step, newRole) => {
  DataBase.parse('tutor', rows('tutor', 'id="12"'));
  arrive('USER_LOGIN', { noviceguidance, level });
  expect([userInfo.noviceguidance, AppConfig.TUTOR_STEP, userInfo.newRole]).toEqual([kept, step, newRole]);
});

test('red dots follow the last push, but not during the tutorial', () => {
  arrive('NEW_TIP', {
    reds: [
      { id: 1, type: 1 },
      { id: 16, type: 1 },
      { id: 31, type: 1 },
    ],
  });
  expect([redDots.has('Mail_Tip'), redDots.has('Advertisement_Tip'), redDots.has(5, 31)]).toEqual([true, false, true]);
  AppConfig.TUTOR_STEP = 5;
  // This push would clear the dot, but step 5 makes the model ignore it, so the dot stays lit.
  arrive('NEW_TIP', { reds: [{ id: 1, type: 0 }] });
  expect(redDots.has('Mail_Tip')).toBe(true);
});

test('each model has one countdown, in seconds for chests and in milliseconds elsewhere', () => {
  const id = commands.USER_CHEST_LIST.id;
  arrive('USER_CHEST_LIST', { articlelist: [{ articleid: 1, state: 2, time: 9 }] });
  // A chest in state 2 does not count down, so nothing is queued even though its time is 9.
  expect(queue.checkElement(id)).toBe(false);
  const slots = {
    articlelist: [
      { articleid: 1, state: 1, time: 2 },
      { articleid: 1, state: 3, time: 9 },
    ],
  };
  arrive('USER_CHEST_LIST', slots);
  // Sent twice to show that a repeated list does not start a second countdown, which would run the
  // time down too fast.
  arrive('USER_CHEST_LIST', slots);
  arrive('CROWN_INFO', { overtime: 1500 });
  clock.advance(2000);
  expect(chestList.list.map(({ time }) => time)).toEqual([0, 9]);
  // 1500 − 2000 = −500: this countdown is in milliseconds and may pass zero.
  expect(crownBoxList.overtime).toBe(-500);
  clock.advance(1000);
  expect(queue.checkElement(id)).toBe(false);
});

test('a chest slot is empty as soon as the server leaves out what was in it', () => {
  arrive('USER_CHEST_LIST', { articlelist: [{ id: 1, articleid: 500, state: 2, time: 9, advertising: 1 }] });
  arrive('USER_CHEST_LIST', { articlelist: [{ id: 1 }] });
  // The second reply names the slot alone; its other fields must fall to 0 instead of keeping
  // their old values.
  expect(chestList.list).toMatchObject([{ id: 1, articleid: 0, state: 0, time: 0, advertising: 0 }]);
});

test('a reply without a model is kept, and a later model starts from it with the time that has passed', () => {
  arrive('LEVEL_INFO', { status: 0 });
  arrive('LOOP_INFO', { loopremainingtime: 9000 } as never);
  expect(latest('LOOP_INFO')?.$typeName).toBe('test.LoopsecctionMain');
  clock.advance(3000);
  class Late extends ClientObject {
    left = 0;
    refreshTime(seconds: number) {
      this.left -= seconds;
      return false;
    }
  }
  const late = bindReplies(new Late(), { LOOP_INFO: (model) => Object.assign(model, { left: 9 }) });
  // Binding runs the handler on the stored reply, which sets 9, and then passes the 3 elapsed
  // seconds to `refreshTime`: 9 − 3 = 6.
  expect(late.left).toBe(6);
});

test('a refusal keeps the last accepted reply, and its data reaches only handlers without `ifAccepted`', () => {
  const model = bindReplies(Object.assign(new ClientObject(), { cdtime: 0 }), {
    BLOODY_INFO: 'whole',
    ACTIVE_PERSON_INFO: ifAccepted((own, { cdtime }) => Object.assign(own, { cdtime })),
  });
  arrive('BLOODY_INFO', { cdtime: 5 });
  arrive('BLOODY_INFO', { status: 1, info: 'no' });
  arrive('ACTIVE_PERSON_INFO', { status: 2, cdtime: 6 });
  // Status comes from the last refusal, but the bare one did not reset `cdtime` to 0 and
  // `ifAccepted` held back the 6.
  expect([model.status, model.cdtime, latest('BLOODY_INFO')?.cdtime]).toEqual([2, 5, 5]);
  // This refusal carries data, so the `whole` handler copies the 7, while `latest` still returns
  // the accepted reply with 5.
  arrive('BLOODY_INFO', { status: 1, cdtime: 7 });
  expect([model.cdtime, latest('BLOODY_INFO')?.cdtime]).toEqual([7, 5]);
});

test('a reply is announced under the prefix of its socket', () => {
  expect([replyType('USER_CHEST_LIST'), replyType('CROSS_PVP_ENTER')]).toEqual(['.socket1058', '.f.socket2001']);
});

test('red dots are not updated during the first tutorial steps', () => {
  runState.initGame = true;
  // Samples both sides of each limit: −1 and 999 let updates through, 0 and 998 block them.
  const open = [-1, 0, 998, 999].map((step) => {
    AppConfig.TUTOR_STEP = step;
    return runState.getTipOpen();
  });
  expect(open).toEqual([true, false, false, true]);
});
