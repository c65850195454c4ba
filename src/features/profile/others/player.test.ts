/*
 * Checks both cards on panels in the UI layer, with members made locally instead of fetched from a
 * server. One test goes through pairs of offices and looks for the expel button, the other through
 * friendship and origin. The tables are loaded and the user's own union is set to 5 once, before
 * both.
 */
import { beforeAll, expect, test } from 'vitest';
import { findAll } from '../../../dev';
import { app } from '../../../framework';
import { userInfo } from '../../../model';
import { decode, encodeReply, Office } from '../../../protocol';
import { loadTables } from '../../../tables/loadTables';
import { FriendInfoPanel, MemberInfoPanel } from './panels';
import type { Member } from './sections';

beforeAll(() => {
  loadTables('zh', 'build/res');
  Object.assign(userInfo, { unionid: 5 });
});

const unioninfo = { unionid: 5, name: 'Half-Beat Band' };
/**
 * Encoding and decoding gives the fields not named here the form they have in a decoded reply;
 * `fields` then overwrites the ones under test.
 */
const memberOf = (fields: object): Member => {
  const { message } = decode(encodeReply('UNION_PLAYER_INFO', { name: 'Bo', type: 1, unioninfo }));
  return Object.assign(message as Member, fields);
};

// Two deputies fail because the office must be strictly higher, and the last row fails because the
// member's union is 6 and the user's is 5.
test.each([
  [Office.leader, Office.deputy, 5, true],
  [Office.deputy, Office.elite, 5, true],
  [Office.deputy, Office.deputy, 5, false],
  [Office.elite, Office.member, 5, false],
  [Office.leader, Office.member, 6, false],
])('office %i may expel a member with office %i of union %i: %s', (own, unionposition, unionid, rules) => {
  // Set before `show`, which reads the user's own office at that moment.
  userInfo.unionposition = own;
  const panel = new MemberInfoPanel();
  app.uiLayer.add(panel);
  panel.show(memberOf({ unionposition, unioninfo: { ...unioninfo, unionid } }));
  expect(findAll('踢出', panel).length > 0).toBe(rules);
  panel.destroy();
});

test('a card from the friend list has a menu and no friend request for friends; other cards always offer the request', () => {
  const panel = new FriendInfoPanel();
  app.uiLayer.add(panel);
  const shown = (isfriend: number, openedFrom: number) => {
    panel.show(memberOf({ isfriend, dicelist: [{ diceid: 1001, level: 3 }] }), openedFrom);
    return [panel.profile.btnAdd.visible, findAll('拉黑', panel).length > 0];
  };
  // Each pair is the request button and the menu. An origin of 1 counts as the friend list, 0 as
  // elsewhere.
  expect([shown(1, 1), shown(0, 1), shown(1, 0)]).toEqual([
    [false, true],
    [true, true],
    [true, false],
  ]);
});
