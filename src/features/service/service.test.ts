/*
 * Drives the settings, gift code, phone and age windows through taps and typed text, with the
 * engine clock moved by hand. Outgoing frames go no further than `asked`, which keeps their ids,
 * and `tell` plays the server by feeding replies back into `sock`. The factories, `userInfo` and
 * `AppConfig` are shared by the tests, so each test leaves its window closed for the next one.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import '../../modules';
import { hostPage } from '../../common';
import { findAll, tap } from '../../dev';
import { clock, type Input } from '../../engine';
import { factories, type ModuleName } from '../../framework';
import { http, jsonp } from '../../framework/data';
import { sock, userInfo } from '../../model';
import { type CommandName, commands, decode, encodeReply, type Fields, frameId, type ReplyName } from '../../protocol';
import { AppConfig } from '../../tables';
import { loadTables } from '../../tables/loadTables';

const asked: number[] = [];

// `LangChange` has to be set before a settings window is built, since `InstallPanel` reads it
// once, in its constructor. The four modules are imported here because static imports would run
// before this hook.
beforeAll(async () => {
  loadTables('zh', 'build/res');
  AppConfig.LangChange = true;
  clock.takeOver();
  vi.spyOn(sock, 'send').mockImplementation((frame) => void asked.push(frameId(frame)));
  await Promise.all(['./settingsModule', './giftCodeModule', './phoneModule', './identityModule'].map((file) => import(file)));
});
beforeEach(() => {
  // Empties the array in place, because the spy pushes into this very one.
  asked.length = 0;
});

/**
 * Encodes the fields and decodes them again, so that a reply passes through the protocol's own
 * format before `sock` gets it.
 */
function tell<C extends CommandName>(command: C, fields: Fields<ReplyName<C>>) {
  const { id, message } = decode(encodeReply(command, fields));
  sock.update2(id, message!);
}

/**
 * Each retry moves the engine clock on by 100 ms and checks again; the limit of 20 seconds counts
 * real time.
 */
async function open(module: ModuleName) {
  factories.get(module).startFactory();
  await vi.waitFor(() => {
    clock.advance(100);
    expect(factories.get(module).isStart).toBe(true);
  }, 20_000);
  clock.advance(1000);
}

const press = (what: string) => {
  tap(what);
  clock.advance(500);
};
/**
 * Sorted from top to bottom, so that index 0 is the upper field whatever order `findAll` yields.
 */
const inputs = () => (findAll('Input') as Input[]).sort((a, b) => a.toStage().y - b.toStage().y);

test('a sound switch sends all sound settings, and a name holds twelve narrow or six wide characters', async () => {
  userInfo.sound = 4;
  await open('InstallFactory');
  for (const [times, mask] of [
    [1, 5],
    [2, 4],
  ]) {
    // The music switch is the one in the left column, x 50, and the second row, y 68 + 126 = 194.
    // It flips bit 1 of the mask and leaves the 4 alone: 4 becomes 5, then 4 again.
    const switches = findAll('Switch');
    tap(switches.find(({ x, y }) => x < 100 && y > 100)!);
    expect(asked.filter((id) => id === commands.USER_SETTING_SOUND.id)).toHaveLength(times);
    expect(userInfo.sound).toBe(mask);
  }

  press('更改昵称');
  const [name] = inputs();
  for (const [typed, kept] of [
    ['一二三四五六七', '一二三四五六'],
    ['abcdefghijklm', 'abcdefghijkl'],
    ['ab一二三四五', 'ab一二三四五'],
    ['一二三四五😀', '一二三四五'],
  ]) {
    // A wide character weighs two: seven make 14, so the last one goes, while two narrow and five
    // wide ones fill the twelve exactly. The emoji, a surrogate pair, does not fit after five wide
    // ones and has to vanish whole.
    name.type(typed);
    expect(name.text).toBe(kept);
  }
  press('确定');
  expect(asked.at(-1)).toBe(commands.UPDATE_USER_NAME.id);
  factories.get('InstallFactory').disposeFactory();
  clock.advance(1000);
});

test('a chosen language is stored for the next start, and the running page keeps its own', async () => {
  const kept: string[] = [];
  hostPage.keepLanguage = (sign) => kept.push(sign);
  await open('InstallFactory');
  // The first text is on the settings button, which shows the name of the current pack. `确定` then
  // runs the `cancel` callback of the question, the one that switches.
  for (const text of ['简体中文', 'English', '确定']) press(text);
  expect([kept, AppConfig.LANG_PACK, findAll('English').length > 0]).toEqual([['en'], 'cn/', true]);
  factories.get('InstallFactory').disposeFactory();
  clock.advance(1000);
});

test('a refused gift code stays in the field, and an accepted one closes the window', async () => {
  await open('GiftBagCodeFactory');
  press('兑换');
  expect(asked).toEqual([]);
  inputs()[0].type(' CODE ');
  press('兑换');
  expect(asked).toEqual([commands.ACTIVATION_CODE.id]);
  // Status 1 refuses the code, and the typed text has to survive that, spaces included. The second
  // reply carries no status and counts as accepted.
  tell('ACTIVATION_CODE', { status: 1, info: 'no' });
  expect(inputs()[0].text).toBe(' CODE ');
  tell('ACTIVATION_CODE', { articlelist: [{ id: 1000001, num: 5 }] });
  clock.advance(1000);
  expect(factories.get('GiftBagCodeFactory').isStart).toBe(false);
  press('确定');
});

test('the next phone code can be requested only after a minute', async () => {
  const request = vi.spyOn(http, 'send').mockReturnValue();
  await open('BinDingFactory');
  const panel = findAll('BinDingPanel')[0] as unknown as { getbtn: { text: string; disabled: boolean } };
  const shown = () => [panel.getbtn.text, panel.getbtn.disabled];
  inputs()[0].type('+86 139');
  press('获取');
  expect(request).toHaveBeenCalledTimes(1);
  expect(request.mock.calls[0][2]?.query).toMatchObject({ mobile: '+86 139' });
  http.dispatchAction('.httpgetcode', { status: 0 });
  // The countdown starts with the reply, not with the tap: 59s at once, 0s and still disabled
  // after 59 seconds, free again after 60.
  expect(shown()).toEqual(['59s', true]);
  clock.advance(59_000);
  expect(shown()).toEqual(['0s', true]);
  clock.advance(1000);
  expect(shown()).toEqual(['获取', false]);
  // Starts a second countdown, so that the window is disposed of while it runs; the button has to
  // be reset at once.
  http.dispatchAction('.httpgetcode', { status: 0 });
  factories.get('BinDingFactory').disposeFactory();
  expect(shown()).toEqual(['获取', false]);
  clock.advance(1000);
});

test('a verified age claims its reward and removes the menu entry', async () => {
  const request = vi.spyOn(jsonp, 'send').mockReturnValue();
  const told = vi.spyOn(factories.get('SceneFactory'), 'dispatchAction');
  await open('AuthenticationFactory');
  const [name, code] = inputs();
  name.type('A&B=C');
  press('提交认证');
  expect(request).not.toHaveBeenCalled();
  // Three characters too many are typed. The `&` right after the number in the expected query
  // shows that they were cut off.
  code.type('11010119900307123x-99');
  press('提交认证');
  expect(request.mock.calls[0][1]).toContain('name=A%26B%3DC&idcard=11010119900307123x&');
  jsonp.dispatchAction('.jsonpgetVerifyCode', { status: 0, age: 16 });
  expect([AppConfig.Auth_state, asked.at(-1)]).toEqual([16, commands.AUTH_REWARDS_GET.id]);
  expect(told).toHaveBeenCalledWith('.auth.verify.success');
  tell('AUTH_REWARDS_GET', { articlelist: [{ id: 1000001, num: 5 }] });
  expect(factories.get('AuthenticationFactory').isStart).toBe(false);
});
