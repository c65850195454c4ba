/*
 * Tests the record row and the report form on their own, without entering the hall. Records pass
 * through the protocol's encoding and decoding first, so fields that a test leaves out hold what a
 * decoded reply would give them. Player 7 is the user and player 8 the opponent.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { findAll, tap, texts } from '../../dev';
import { clock } from '../../engine';
import { app } from '../../framework';
import { userInfo } from '../../model';
import { decode, encodeReply, type Fields, type Reply } from '../../protocol';
import { loadTables } from '../../tables/loadTables';
import { type BattleRecord, CombatRecordElement } from './recordElement';
import { ReportPanel } from './reportPanel';

const [me, other] = [7, 8];

beforeAll(() => {
  loadTables('zh', 'build/res');
  userInfo.serveruid = me;
});

// The layers, the alerts and the clock are shared, so what one test opened must be gone before the
// next looks for nodes.
afterEach(() => {
  app.uiLayer.clear();
  app.toppopUpManager.removeAll();
  clock.advance(1000);
});

const ranked = {
  playerserveruid1: me,
  playerserveruid2: other,
  hasrank1: 111,
  hasrank2: 222,
  fightwin: 1,
  crownnum1: 3,
  crownnum2: 1,
  ranknum: 20,
};

/** A record as it arrives from the server. */
function recordOf(fields: Fields<'FightInfo'>): BattleRecord {
  const { message } = decode(encodeReply('FIGHT_RECORD', { fithginfo: [{ ...ranked, ...fields }] }));
  return (message as Reply<'FIGHT_RECORD'>).fithginfo[0];
}

test('a battle record shows the values of its battle type', () => {
  const element = new CombatRecordElement(app.uiLayer);
  const shown = (fields: Fields<'FightInfo'>) => {
    element.show(recordOf(fields));
    // Sorted, so that the expectations do not depend on the order in which the labels were added.
    return texts(element).sort();
  };
  // The same row is reused: nothing of the previous record may remain.
  expect(shown({})).toEqual(['+20', '222', '3-1', '胜利'].sort());
  expect(shown({ fightwin: 0, ranknum: -15 })).toContain('-15');
  expect(shown({ roomtype: 1 })).toEqual(['+20', '222', '胜利'].sort());
  // A cooperative battle has no crowns and no trophy change, though the record carries values for
  // both.
  expect(shown({ type: 1, round: 23 })).toEqual(['222', '回合23']);
  expect(shown({ type: 5 })).toEqual(['222', '胜利']);
  expect(shown({ type: 9 })).toEqual(['3-1', '胜利']);
  // This type has no entry among the kinds, so the strip and crowns vanish and only the opponent's
  // trophies remain.
  expect(shown({ type: 102 })).toEqual(['222']);
  expect(shown({ type: 102, playerserveruid2: 0 })).toEqual([]);
  // With the sides swapped, the trophies shown are those of the first player, as the user is now
  // the second.
  expect(shown({ type: 3, playerserveruid1: other, playerserveruid2: me })).toEqual(['111', '3-1', '胜利']);
});

test('a record offers no friend request to friends or to the player', () => {
  const element = new CombatRecordElement(app.uiLayer);
  const isOffered = (fields: Fields<'FightInfo'>) => {
    element.show(recordOf(fields));
    return findAll('AddFriendGrid', element).length > 0;
  };
  // In turn: a stranger, a friend, the user on the second side, and no second player at all.
  expect([{}, { isfriend: 1 }, { playerserveruid2: me }, { playerserveruid2: 0 }].map(isOffered)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test('a row passes on one friend request, however often its button is tapped', () => {
  Object.assign(userInfo, { level: 5, friendunlocklv: 2 });
  const element = new CombatRecordElement(app.uiLayer);
  const asked: number[] = [];
  element.on('.add.friend', (uid: number) => asked.push(uid));
  element.show(recordOf({}));
  const [button] = findAll('AddFriendGrid', element);
  button.resize(40, 40);
  for (let taps = 0; taps < 2; taps++) tap(button);
  // A second request would make this [8, 8].
  expect(asked).toEqual([other]);
});

test('a report names the ticked reasons in order', () => {
  let report: unknown[] = [];
  const panel = new ReportPanel((...given) => {
    report = given;
  });
  clock.takeOver();
  panel.openAlert();
  clock.advance(1000);
  // Ticked in the opposite order of the form, index 2 before index 0, to prove that the result is
  // sorted by index.
  for (const reason of ['广告', '违规昵称']) tap(reason);
  tap(findAll('Button', panel).find((button) => texts(button).includes('我要举报'))!);
  // The empty text is passed on as well: refusing it is left to the worker.
  expect(report).toEqual([[0, 2], '']);
});
