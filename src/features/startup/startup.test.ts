/*
 * Plays the start of the client from the title screen to the hall, and its recovery from failures,
 * against test servers. Before each test `load` replaces every module and the shared `client`,
 * `AppConfig`, `runState` and `factories`. A test then starts a factory, lets time pass, taps by
 * caption, and checks what the client recorded as sent, received and shown. Other client modules
 * are imported inside the tests, after `load`, because an import at the top would keep an instance
 * that the running client no longer uses.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Combatant } from '../../../server/battle/combatant';
import { modeOf } from '../../../server/battle/modes';
import type { TestClient } from '../../../test/node/client';
import { FightTypeEnum } from '../../protocol';

/**
 * Request ids in the order in which they must be sent. The last one, 1020, is also looked for
 * among the received messages, as the sign that the hall is reached.
 */
const chain = [1001, 5007, 5022, 7030, 7029, 5027, 1020];

/**
 * Assigned anew by each `load`, so a value taken from them before a second `load` belongs to the
 * old page.
 */
let client: TestClient;
let AppConfig: typeof import('../../tables').AppConfig;
let runState: typeof import('../../model').runState;
let factories: typeof import('../../framework').factories;

/** Loads the page from scratch. */
async function load(servers?: TestClient['servers']) {
  // Resetting the modules does not undo stubbed globals, so both steps are needed, and both come
  // before the imports, which may read globals while they run.
  vi.unstubAllGlobals();
  vi.resetModules();
  ({ AppConfig } = await import('../../tables'));
  ({ runState } = await import('../../model'));
  ({ factories } = await import('../../framework'));
  // Imported after the reset as well, so that the test client drives the same module instances as
  // the tests. Passing the servers of an earlier client keeps their state over a page load.
  client = new (await import('../../../test/node/client')).TestClient(servers);
}

beforeEach(async () => {
  await load();
});

async function enter() {
  client.start('StartFactory');
  // Ends as soon as 1020 is the latest message, after at most 100 steps of 100. If another message
  // follows it within the same step, the loop runs to its limit and the check below still passes.
  for (let time = 0; client.received.at(-1) !== 1020 && time < 10_000; time += 100) await client.pass(100);
  expect(client.received).toContain(1020);
  // Set here, because the tests do not wait for the hall and play no tutorial.
  runState.login_time = 0;
  AppConfig.TUTOR_STEP = -1;
}

test('a visitor reaches the hall without typing anything, with all log-in requests in order', async () => {
  await enter();
  expect(client.sent.slice(0, 7)).toEqual(chain);
  expect([...factories.open.keys()]).not.toContain('LoadingFactory');
  const { userInfo } = await import('../../model');
  // The visitor's name is this prefix and random characters, as `getVisitor` builds it when the
  // browser has no account stored.
  expect(userInfo.playername).toMatch(/^玩家/);
});

test('a lost connection can be restored without a restart, also at the second try', async () => {
  await enter();
  // Set before the cut, so that the first attempt to reconnect fails too. The count must stay 1
  // after it: the alert may come back, but not pile up.
  client.isOffline = true;
  client.cut();
  await client.pass(500);
  expect(client.count('与服务器断开连接')).toBe(1);
  await client.tap('重新连接');
  await client.pass(1000);
  expect(client.count('与服务器断开连接')).toBe(1);
  client.isOffline = false;
  // Emptied so that the requests of the first log-in do not count. A restored connection sends
  // 1001 again, marked as a reconnection, but not 5007.
  client.sent.length = 0;
  await client.tap('重新连接');
  await client.pass(1000);
  expect(client.asked.get(1001)).toMatchObject({ reconnect: 1 });
  expect(client.sent).not.toContain(5007);
  expect(client.sees('与服务器断开连接')).toBe(false);
});

test('every failure during the start shows one alert with a way out', async () => {
  const { files } = await import('../../engine');
  // The original reader is kept, because the second case below fails for one file only and passes
  // the other addresses on.
  const { read } = files;
  const restart = watchRestarts();
  const { world } = client.servers;
  const web = world.request;
  // Replaces the reply for addresses that contain `path`, wrapped in the callback that the client
  // expects. Other requests still go to the original `web`.
  const answering = (path: string, reply: object) => {
    world.request = async (request) =>
      request.url.includes(path) ? { type: '', body: `callbackJsonp(${JSON.stringify(reply)})` } : web(request);
  };

  // The list of languages is missing.
  files.read = () => Promise.reject(new Error('404'));
  client.start('StartFactory');
  await client.until('资源加载失败，请检查网络后重试');
  await client.tap('重新连接');
  // The restart is only noted, so the same page runs on and the count adds up over the whole test:
  // 1 here, then 2 and 3.
  expect(restart).toHaveBeenCalledTimes(1);

  // A table is missing.
  files.read = (address) => (address.endsWith('dice.xml') ? Promise.reject(new Error('404')) : read(address));
  client.start('LoadingFactory');
  await client.until('资源加载失败，请检查网络后重试');
  await client.tap('重试');
  expect(restart).toHaveBeenCalledTimes(2);

  // The server entry is silent, refuses the player, or is closed.
  AppConfig.TOKEN = 'x';
  client.isOffline = true;
  client.start('ServerFactory');
  await client.until('连接服务器失败，请稍后再试');
  client.isOffline = false;
  // The new reply must be in place before the tap, which asks the entry again. This tap and the
  // next one together add a single restart.
  answering('getServers', { status: 0, data: { isweihu: 1, msg: '维护中' } });
  await client.tap('重新连接');
  await client.until('维护中');
  expect(client.sent).toEqual([]);
  await client.tap('重新连接');
  expect(restart).toHaveBeenCalledTimes(3);

  // The server sends the player away, which also closes the connection.
  world.request = web;
  // The log-in is started directly, since the entry's last answer was a refusal. It needs the
  // original `world.request`, restored just above.
  factories.get('ServerFactory').disposeFactory();
  factories.get('LoginFactory').startFactory();
  await client.pass(1000);
  expect(client.received).toContain(1020);
  const { sock } = await import('../../model');
  // The notice arrives first and the connection drops right after it. Only the notice may be
  // shown, since an offer to reconnect would hide why the player was sent away.
  sock.update2(1100, { status: 1, info: '账号在其他地方登录' });
  client.cut();
  await client.pass(500);
  expect(client.sees('账号在其他地方登录')).toBe(true);
  expect(client.sees('与服务器断开连接')).toBe(false);
});

test('a player who reloads the page during a battle is back in it', async () => {
  const table = await rejoinBattle();
  expect(factories.get('PVPFactory').isStart).toBe(true);
  expect(runState.fight_table_id).toBe(table.id);
});

test('a phone player gives consent and logs in, and can retry each failed step', async () => {
  const { platform, sdk } = await import('../../framework/data');
  const calls: string[] = [];
  // Must be in place before `prepare` and the start. Only the names of the calls are kept here,
  // while `onPhone` keeps their arguments too.
  platform.bridge = () => ({ os: 'android', call: (name) => calls.push(name) });
  vi.stubGlobal('channelDic', { phone: 'Index/checkLogin' });
  AppConfig.isApp = true;
  await factories.get('PrivacyPolicyFactory').prepare();
  // Imitates the phone's reply to the call `name`. Status 0 is the default, and a test passes
  // `status: 1` to make the step fail.
  const answer = (name: string, fields: object = {}) => sdk.callback({ type: `${name}Back`, status: 0, ...fields });

  client.start('StartFactory');
  await client.pass(500);
  answer('sdkGetXieyiState', { status: 1 });
  await client.tap('重新连接');
  answer('sdkGetXieyiState', { xieyiValue: 0 });
  await client.tap('拒绝');
  await client.tap('返回');
  // Refusing and going back leads to the same consent screen again, and nothing has been stored on
  // the phone yet.
  expect([factories.get('PrivacyPolicyFactory').isStart, calls.includes('sdkSetXieyiState')]).toEqual([true, false]);
  await client.tap('同意');
  // None of these starts the loading a second time.
  answer('sdkGetXieyiState', { xieyiValue: 0 });
  // This language comes after consent, when loading has already begun, so the pack stays `cn/`.
  // The same answer before consent gives `en/` in a later test.
  answer('sdkGetGameLang', { language: 3 });
  await client.until('v1.0.0');
  expect(client.sees('同意')).toBe(false);
  expect(AppConfig.LANG_PACK).toBe('cn/');

  await client.tap('btnEnter');
  answer('sdkInit');
  answer('sdkLogin', { status: 1 });
  await client.tap('重试');
  await client.tap('btnEnter');
  // Without a session the log-in is refused, and the alert shows the reply as it came. The player
  // can then enter again.
  answer('sdkLogin', { channel: 'phone', username: 'Ann' });
  await client.until('{"status":1,"info":"请输入密码"}');
  await client.tap('确定');
  await client.tap('btnEnter');
  // The session contains `&` and `=`, which have a meaning of their own in a query string.
  answer('sdkLogin', { channel: 'phone', username: 'Ann', session: 'a&b=c' });
  await client.pass(1000);
  expect(calls).toEqual(
    expect.arrayContaining(['sdkGetXieyiState', 'sdkGetXieyiState', 'sdkSetXieyiState', 'sdkInit', 'sdkLogin', 'sdkLogin']),
  );
  expect(client.received).toContain(1020);
});

const disconnected = '与服务器断开连接';

/** Notes every restart of the page. */
function watchRestarts() {
  // One mock stands for both `reload` and `replace`, so a restart counts whichever way it is done.
  // `load` removes the stub, so call this after `rejoinBattle`, not before.
  const restart = vi.fn();
  vi.stubGlobal('location', {
    href: '/',
    pathname: '/',
    search: '',
    reload: restart,
    replace: restart,
  });
  return restart;
}

/**
 * Logs in, opens a battle for that player directly on the server, then loads a fresh page against
 * the same servers and logs in again. Returns the server's table, so that a test can compare its
 * id.
 */
async function rejoinBattle(fighttype: number = FightTypeEnum.PVP_FIGHT) {
  await enter();
  // Read before the second `load`, which replaces `AppConfig`. Without the token put back, the new
  // page would not carry the first page's log-in.
  const { TOKEN, SERVERUID } = AppConfig;
  const { world, time } = client.servers;
  const fighter = world.game.combatant(SERVERUID, 0, 0) as Combatant;
  // The opponent is a copy of the player's own fighter with another `uid`, played by a bot.
  const table = world.battles.open(modeOf(fighttype)!, [fighter, { ...fighter, uid: 1, botSkill: 0.5 }], time);
  await load(client.servers);
  AppConfig.TOKEN = TOKEN;
  await enter();
  await client.pass(500);
  return table;
}

type Model = typeof import('../../model');

test.each<[string, (model: Model) => unknown, string, number?]>([
  ['both connections', () => client.cut(), disconnected],
  ['both connections while dice are banned', () => client.cut(), disconnected, FightTypeEnum.BAN_FIGHT],
  ['the game connection', ({ sock }) => sock.close(), disconnected],
  ['the battle connection', ({ fsock }) => fsock.close(), disconnected],
  ['the account to another place', () => client.tell('MESSAGE_PUSH', { status: 1, info: 'Elsewhere' }), 'Elsewhere'],
  [
    'the battle connection and then the account',
    async ({ fsock }) => {
      // The lost connection is noticed first here, yet the later notice about the account must be
      // the one alert left.
      fsock.close();
      await client.pass(100);
      client.tell('MESSAGE_PUSH', { status: 1, info: 'Elsewhere' });
    },
    'Elsewhere',
  ],
])('losing %s in a battle shows one alert that restarts the page once the server is back', async (_, lose, text, fighttype) => {
  await rejoinBattle(fighttype);
  await client.pass(4000);
  const restart = watchRestarts();
  // Imported only now, because `rejoinBattle` has replaced the modules and an earlier `sock` would
  // belong to the old page.
  await lose(await import('../../model'));
  await client.pass(1000);
  // The first round checks the alert and then taps while offline. The second round's check proves
  // that this tap neither restarted the page nor added an alert. Then the server is back, and the
  // tap restarts once.
  for (const online of [false, true]) {
    expect([client.count('Alert'), client.count(text), restart.mock.calls.length]).toEqual([1, 1, 0]);
    client.isOffline = !online;
    await client.tap('重新连接');
  }
  expect(restart).toHaveBeenCalledTimes(1);
});

test('the page restarts for a newer build or missing code, but not during a battle', async () => {
  await enter();
  const restart = watchRestarts();
  // Makes `/old.js` the script that the running page was loaded from, to be compared with the
  // script in the page fetched at a reconnection.
  vi.stubGlobal('document', { querySelector: () => ({ getAttribute: () => '/old.js' }) });
  const build = (script: string) => `<script type="module" src="${script}"></script>`;
  // Returns the restarts counted so far, not those of this call, so the expected numbers add up
  // from one call to the next.
  const reconnect = async (page: string, isFighting = false) => {
    client.page = page;
    runState.fight_state = isFighting;
    (await import('../../model')).sock.reconnect();
    await client.pass(1000);
    return restart.mock.calls.length;
  };
  // Neither the same build nor a page without a script, such as a hotel's log-in page, is a reason
  // to restart.
  for (const page of [build('/old.js'), 'Log in to the Wi-Fi of this hotel']) expect(await reconnect(page)).toBe(0);
  expect([await reconnect(build('/new.js'), true), await reconnect(build('/new.js'))]).toEqual([0, 1]);
  const { hooks } = await import('../../framework/hooks');
  hooks.loadingFailed();
  await client.pass(500);
  expect([restart.mock.calls.length, client.sees('资源加载失败，请检查网络后重试')]).toEqual([2, false]);
});

test('a reconnection whose log-in is never answered ends in an alert, even while the stage is locked', async () => {
  await enter();
  const { sock, send } = await import('../../model');
  // A connection that opens but swallows what it receives, so the log-in is neither answered nor
  // refused.
  const connect = vi.spyOn(client.world, 'connect').mockReturnValue({ receive() {}, closed() {} });
  sock.reconnect();
  (await import('../../framework')).lockStage(true, 'lottery');
  await client.pass(1000);
  send('MAIL_HOME', undefined, true);
  await client.pass(15_000);
  expect(client.count(disconnected)).toBe(1);
  // Restored before the tap, so that this attempt reaches the real test server and can succeed.
  connect.mockRestore();
  await client.tap('重新连接');
  await client.pass(1000);
  expect([sock.reconnecting, sock.isConnect(), client.sees(disconnected)]).toEqual([false, true, false]);
});

test('one heartbeat is sent every 30 seconds, also after a reconnection', async () => {
  await enter();
  (await import('../../model')).sock.reconnect();
  // Just over two periods of 30 seconds, hence two heartbeats. A timer left running from the first
  // connection would raise the count.
  await client.pass(61_000);
  expect(client.timesSent('HEART_BEAT')).toBe(2);
});

test.each(['library.atlas', 'badword.dic'])('the start does not go on without %s', async (name) => {
  const { files } = await import('../../engine');
  const { read } = files;
  files.read = (address) => (address.includes(name) ? Promise.reject(new Error('404')) : read(address));
  client.start('StartFactory');
  await client.until('资源加载失败，请检查网络后重试');
  // Time goes on after the alert, to prove that no log-in starts behind it.
  await client.pass(1500);
  expect(client.sent).toEqual([]);
});

/** Runs the client on a phone: records its calls to the phone, and lets the test answer them. */
async function onPhone() {
  const { platform, sdk } = await import('../../framework/data');
  // The array is filled as calls are made, so a test may take it first and read it after later
  // steps.
  const calls: unknown[][] = [];
  platform.bridge = () => ({ os: 'android', call: (...call) => calls.push(call) });
  return { calls, answer: (name: string, fields: object = {}) => sdk.callback({ type: `${name}Back`, status: 0, ...fields }) };
}

test.each(['before the start', 'while consent is awaited'])('a language that the phone names %s is used', async (moment) => {
  const { answer } = await onPhone();
  AppConfig.isApp = true;
  await factories.get('PrivacyPolicyFactory').prepare();
  if (moment === 'before the start') answer('sdkGetGameLang', { language: 3 });
  client.start('StartFactory');
  await client.pass(500);
  // The language must arrive before the consent answer on the next line, which lets the start go
  // on.
  if (moment !== 'before the start') answer('sdkGetGameLang', { language: 3 });
  answer('sdkGetXieyiState', { xieyiValue: 0 });
  await client.until('Accept');
  expect(AppConfig.LANG_PACK).toBe('en/');
});

test('an age that the phone verified before the log-in is reported from the hall', async () => {
  const { answer } = await onPhone();
  client.start('StartFactory');
  await client.pass(200);
  answer('sdkVerification', { age: 20, yyyymmdd: '20060101' });
  await client.until('HallTool');
  // The age came long before the hall, so it has to be kept until then and sent exactly once.
  await client.pass(300);
  expect([client.timesSent('AUTH_REWARDS_GET'), client.lastSent('AUTH_REWARDS_GET')?.id]).toEqual([1, 20]);
});

test('the phone receives an order with everything that a payment needs', async () => {
  await client.enterHall();
  const { calls } = await onPhone();
  const { RechargeManager, RechargeType } = await import('../../common');
  AppConfig.isApp = true;
  vi.stubGlobal('rechargeDic', { [AppConfig.CHANNEL]: 'order' });
  RechargeManager.startRecharge(30, RechargeType.card);
  await client.pass(500);
  // The order is the first argument of the call, as JSON. If the call was never made, the text is
  // `undefined` and parsing it fails the test.
  const order = JSON.parse(`${calls.find(([name]) => name === 'sdkPsy')?.[1]}`);
  const { uid: roleID, record } = client.player;
  expect(order).toMatchObject({ serverId: 1, roleID, roleName: record.playername, roleLevel: 1, payLevel: 0, price: 30 });
  for (const field of ['serverName', 'cpOrder', 'qorOrderId', 'goodsId', 'goodsName']) expect(order).toHaveProperty(field);
});

test('binding an account claims its reward, and a log-out withdraws consent and blocks taps until the restart', async () => {
  await client.enterHall();
  const { answer, calls } = await onPhone();
  const restart = watchRestarts();
  expect(await client.sentBy(() => answer('sdkBind'))).toContain('BIND_AOUNT_REWARD');
  answer('sdkLoginOut', { code: 1 });
  const { tap } = await import('../../dev');
  tap('btnMenu');
  await client.pass(300);
  // After 300 the tap has opened nothing and consent is withdrawn, but the restart is still to
  // come. It follows within the next 200.
  expect([client.sees('设置'), restart.mock.calls.length, calls]).toEqual([false, 0, [['sdkSetXieyiState', '0']]]);
  await client.pass(200);
  expect(restart).toHaveBeenCalledTimes(1);
});

test('music restarts a second after the phone gives the sound back, unless it is switched off', async () => {
  await client.enterHall();
  const { sdk } = await import('../../framework/data');
  const { sound } = await import('../../engine');
  const switchSound = async (status: number) => {
    // The wait of 1100 is a little longer than the second after which the music restarts.
    const sent = await client.sentBy(() => sdk.callback({ type: 'sound_switch', status }), 1100);
    return [sound.musicMuted, sent.includes('USER_SETTING_SOUND')];
  };
  expect(await switchSound(0)).toEqual([true, false]);
  const { MusicPlayer } = await import('../../common');
  MusicPlayer.playMusic('pvpfight');
  // Watched only after the track has been chosen, so that the one expected call is the restart and
  // not the first play.
  const music = vi.spyOn(sound, 'playMusic');
  expect(await switchSound(1)).toEqual([false, true]);
  expect(music).toHaveBeenCalledExactlyOnceWith(AppConfig.getMusicName('pvpfight', true));
  // With this setting the phone's signal must change nothing: the music stays muted and no request
  // is sent.
  (await import('../../model')).userInfo.sound = 1;
  expect(await switchSound(1)).toEqual([true, false]);
});

test('a mini-game host can start the tile game without any server, even if it answers late', async () => {
  const { sdk } = await import('../../framework/data');
  AppConfig.device = { miniGame: true };
  // The host's log-in does nothing, so the start runs into its alert first. The answer sent
  // afterwards must remove that alert and open the game.
  vi.stubGlobal('login', () => {});
  const request = vi.spyOn(client.world, 'request');
  client.start('StartFactory');
  await client.until('连接服务器失败，请稍后再试');
  sdk.callback({ type: 'minigamelogin', status: 0, token: 'x', channel: 'mini', entertype: 1 });
  await client.until('StarGameLoadingFrame');
  await client.until('第1关');
  expect(['连接服务器失败，请稍后再试', 'TitleScene'].map(client.sees)).toEqual([false, false]);
  expect([factories.get('StarGameLoadingFactory').isStart, client.sent, request.mock.calls]).toEqual([false, [], []]);
});

test('a listed bitmap font is loaded with the tables and can be used for text', async () => {
  const { bitmapText, files } = await import('../../engine');
  // Has to happen before `enter`, because the listed fonts are loaded along with the tables.
  (await import('./fonts')).FontEnum.FONT_ARRAY.push('price');
  const one = '<char id="49" x="30" y="0" width="12" height="20" xoffset="1" yoffset="2" xadvance="14"/>';
  const font = new TextEncoder().encode(`<font><info size="20"/><chars count="1">${one}</chars></font>`);
  const { read } = files;
  files.read = async (address) => (address.includes('font/price.fnt') ? font : read(address));
  await enter();
  const line = bitmapText(null, { font: 'price', text: '1 1' });
  // The first glyph stands at its offset 1 and moves the pen by 14. The space, which the font
  // lacks, adds 10 and no child, so the second glyph stands at 24 + 1 = 25. The width is 24 + 14 =
  // 38, the height 2 + 20 = 22.
  expect([line.width, line.height, line.children.map(({ x }) => x)]).toEqual([38, 22, [1, 25]]);
});
