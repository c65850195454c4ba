/*
 * Plays through the windows of the hall's menu with a simulated client and server. Each test calls
 * visit for a fresh page with chosen server switches, then taps by visible text or node name. The
 * checks cover what the player sees as well as the messages sent and the player's record on the
 * server. Time passes when a test asks for it, through pass or until.
 */
import { expect, test, vi } from 'vitest';
import type { Settings } from '../../../server/settingNames';
import type { Input } from '../../engine';
import { Identity } from '../../protocol';

/** Opens a new page on a server with these switches. */
async function visit(settings: Partial<Settings>, hasNotices = false) {
  // Gives the visit its own copies of the modules, so no state is carried over from an earlier
  // test. That is why client, dev, engine and model are imported dynamically after it: a static
  // import would hold a different copy from the one the client uses.
  vi.resetModules();
  const { TestClient, TestServers } = await import('../../../test/node/client');
  const dev = await import('../../dev');
  const client = new TestClient(new TestServers({ settings }), hasNotices);
  // Fills the inputs from top to bottom by their position on the stage, whatever order the search
  // returns. Fewer texts than inputs leave the lower ones as they are.
  const fill = (...texts: string[]) => {
    const inputs = (dev.findAll('Input') as Input[]).sort((a, b) => a.toStage().y - b.toStage().y);
    for (const [i, text] of texts.entries()) inputs[i].type(text);
  };
  const fromMenu = async (entry: string) => {
    await client.tap('btnMenu');
    await client.tap(entry);
    await client.pass(600);
  };
  // Touches a point near the corner of the stage, outside the window, then gives it time to close.
  const tapShade = async () => {
    const { pointer } = await import('../../engine');
    pointer.down(4, 4);
    pointer.up(4, 4);
    await client.pass(1200);
  };
  return { client, dev, fill, fromMenu, tapShade };
}

test('a verified player is rewarded once, and a minor gets the notice that ends play', async () => {
  const { client, fill, fromMenu } = await visit({ identity: Identity.form });
  await client.enterHall();
  // Taken before the verification, so that the later comparison shows exactly one reward of 50
  // although the form was submitted twice.
  const { diamond } = client.player.record;
  await fromMenu('实名认证');
  fill('Ann', '110101203003070010');
  await client.tap('提交认证');
  expect(client.sees('身份证号码错误')).toBe(true);
  fill('Ann', '110101201203070016');
  await client.tap('提交认证');
  await client.pass(2500);
  expect([client.lastSent('AUTH_REWARDS_GET')?.id, client.player.record.diamond]).toEqual([14, diamond + 50]);
  await client.tap('btnMenu');
  expect([client.sees('设置'), client.sees('实名认证')]).toEqual([true, false]);

  // The notice arrives twice, yet a single window may be open. As the player is verified by now,
  // it offers leaving the game but no verification.
  for (const _ of [1, 2]) client.tell('CHENG_MI_ALERT', { type: 2, info: 'Enough for today' });
  await client.pass(500);
  expect([client.count('AuthAlert'), client.sees('退出游戏'), client.sees('立即认证')]).toEqual([1, true, false]);
});

test('a phone is bound with the shown code, which brings a reward by mail', async () => {
  const { client, dev, fill, fromMenu } = await visit({ phoneBinding: true });
  await client.enterHall();
  await fromMenu('手机绑定');
  fill('13900000000');
  await client.tap('获取');
  // The code is read from the texts on the screen, as a player would do it; if none is shown, the
  // destructuring throws and the test fails.
  const [code] = /(?<=验证码：)\d+/.exec(dev.texts().join())!;
  // A wrong code comes first, to show that it is refused and that the form can still be used
  // afterwards.
  fill('13900000000', '0');
  await client.tap('立即绑定');
  expect(client.sees('验证码错误')).toBe(true);
  fill('13900000000', code);
  await client.tap('立即绑定');
  await client.pass(500);
  await fromMenu('邮件');
  await client.until('手机绑定奖励');
  expect(client.player.record.phonenum).toBe(1);
});

test('the download guide follows the log-in, and both guides keep their red dot until they are opened', async () => {
  const { client, fromMenu, tapShade } = await visit({ downloadGuide: true, desktopGuide: true }, true);
  const { redDots, userInfo } = await import('../../model');
  await client.enterHall();
  // Sets the player's state by hand after entering the hall, before waiting for the guide to open
  // by itself.
  Object.assign(userInfo, { issignin: 0, theplayerlet: -1, recharge: 1 });
  await client.until('DownLoadImgPanel');
  await client.pass(500);
  await tapShade();
  for (const [entry, window, dot] of [
    ['下载有礼', 'DownLoadImgPanel', 'DOWNLOAD_TIP'],
    ['添加桌面', 'WeChatPanel', 'Desk_Top_TIP'],
  ] as const) {
    // For the download guide this also shows that the window that opened by itself and was closed
    // above did not clear the dot; opening it from the menu does.
    expect(redDots.has(dot)).toBe(true);
    await fromMenu(entry);
    await client.until(window);
    await tapShade();
    expect(redDots.has(dot)).toBe(false);
  }
});

test('in the app the survey opens its page for the player, and its answer is rewarded once', async () => {
  const { client, fromMenu } = await visit({ survey: true });
  const { platform, sdk } = await import('../../framework/data');
  const { AppConfig } = await import('../../tables');
  await client.enterHall();
  const call = vi.fn();
  // The bridge and the app flag are set after entering the hall, so that part runs as in a browser
  // and the survey as in the app.
  platform.bridge = () => ({ os: 'android', call });
  vi.stubGlobal('paper1', 'survey?v=4');
  Object.assign(AppConfig, { isApp: true, USERNAME: 'a&b' });
  const { diamond } = client.player.record;
  await fromMenu('调查问卷');
  // The user name a&b has to arrive as a%26b, otherwise its second half would be read as a
  // separate parameter.
  expect(call.mock.calls).toEqual([['sdkOpenFullWeb', 'survey?v=4&username=a%26b&channel=local&serverid=1&closebtn=0']]);
  // The same answer is reported twice, but the diamonds may rise by 30 once. The last call to the
  // app closes the survey page.
  for (const _ of [1, 2]) sdk.callback({ type: 'survey', status: 0 });
  await client.until('GiftBagElement');
  expect([client.player.record.diamond, call.mock.lastCall]).toEqual([diamond + 30, ['sdkCloseFullWeb']]);
});

test('feedback needs a text, and can be sent three times a day', async () => {
  const { client, fill, fromMenu } = await visit({});
  await client.enterHall();
  await fromMenu('我的反馈');
  await client.tap('发送');
  expect(client.sees('您还未输入您的建议哦～')).toBe(true);
  fill('More dice 🎲');
  // Ten letters and spaces plus one dice make 11, which shows that the emoji counts as a single
  // character.
  expect(client.sees('11/500')).toBe(true);
  // Each round sends the message and closes the thanks. The text is typed once, since the field
  // keeps it. The fourth attempt below is refused before sending, so the count stays at 3.
  for (const _ of [1, 2, 3]) for (const text of ['发送', '我知道了']) await client.tap(text);
  await client.tap('发送');
  expect([client.sees('您本日反馈次数不足哦'), client.timesSent('SUGGEST_SEND')]).toEqual([true, 3]);
});

test('nobody gets in during maintenance', async () => {
  const { client } = await visit({ maintenance: 'Back at six' });
  client.start('StartFactory');
  await client.until('Back at six');
  // The empty list shows that the client stops before it sends a single message.
  expect(client.sent).toEqual([]);
});

test('a player who was online before the maintenance cannot reconnect during it', async () => {
  const { client } = await visit({});
  await client.enterHall();
  // The switch is turned on while the player is inside, so the refusal can come from the
  // reconnection alone.
  client.world.game.realm.settings.maintenance = 'Back at six';
  (await import('../../model')).sock.reconnect();
  await client.until('Back at six');
  expect(client.player.online).toBe(false);
});

// After the settings, each case lists the expected rows of buttons from top to bottom. A row holds
// one or two texts, and the first is the left one.
test.each<[Partial<Settings>, ...string[][]]>([
  [{ languageChange: false, accountBinding: true }, ['注销账号', '绑定帐号'], ['用户协议', '隐私政策']],
  [{ logOut: false, accountBinding: true }, ['简体中文'], ['绑定帐号'], ['用户协议', '隐私政策']],
])('the settings leave no gaps between their buttons with %o', async (settings, ...rows) => {
  const { client, dev, fromMenu } = await visit(settings);
  await client.enterHall();
  await fromMenu('设置');
  const places = rows.map((row) => row.map((text) => dev.middleOf(dev.findAll(text)[0])));
  // The left column lies at x below 360 and the right one beyond it. A row of two must give true,
  // false and a row of one just true, so a single button stands on the left.
  expect(places.map((row) => row.map(({ x }) => x < 360))).toEqual(rows.map((row) => [true, false].slice(0, row.length)));
  // One distinct y per row means that its buttons are level; the next check wants as many
  // different heights as rows, so no two rows coincide.
  expect(places.map((row) => new Set(row.map(({ y }) => y)).size)).toEqual(rows.map(() => 1));
  expect(new Set(places.map(([{ y }]) => y)).size).toBe(rows.length);
});
