import type { Account, Accounts } from './accounts';
import { type Context, serverFields } from './game/feature';
import { isSurveyOpen } from './game/player/account';
import type { Player } from './game/player/player';
import { ageOf, bindPhone, sendCode, verifyIdentity } from './game/player/verification';
import type { GameServer } from './game/server';
import { isAccountBound } from './game/tasks';
import type { Logins } from './logins';
import type { Settings } from './settingNames';
import { inLanguage } from './translation';

export interface WebRequest {
  /** Path and query as the client asked for them. */
  url: string;
  /** Host and port under which the client reaches this server. */
  host: string;
  secure?: boolean;
  /** The network address that the request comes from. */
  visitor?: string;
  /** Type number of the language pack that the browser's user would choose. */
  language?: number;
}

export interface WebReply {
  type: string;
  body: string;
}

type Query = (name: string) => string;
export type WebHandler = (query: Query, request: WebRequest) => unknown | Promise<unknown>;

export const socketAddress = ({ host, secure }: { host: string; secure?: boolean }, kind: 'game' | 'battle') =>
  `${secure ? 'wss' : 'ws'}://${host}/${kind}`;

/** The web addresses of the game, by the end of their path: the host page may put anything before it. */
export function createWeb(
  accounts: Accounts,
  logins: Logins,
  game: GameServer,
  more: (path: string[]) => WebHandler | undefined,
) {
  const serverEntry: WebHandler = (query, request) => {
    // The client knows the player's language, which the request does not name, and translates these texts itself.
    request.language = undefined;
    const account = accounts.byToken(query('token'));
    if (!account) return { status: 1, msg: '登录已失效，请重新登录' };
    const entry = game.realm.peek(() => entryOf(account, game.player(account.uid), query, game.realm.settings));
    const account_url = `${request.secure ? 'https' : 'http'}://${request.host}/account/${encodeURIComponent(query('token'))}/`;
    return { status: 0, msg: '', data: { ...entry, url: socketAddress(request, 'game'), account_url } };
  };
  const logIn = async ({ visitor = '' }: WebRequest, name: string, password: string, channel: string) => {
    if (!/^[\p{L}\p{N}_.@-]{1,32}$/u.test(name)) return { status: 1, info: '账号只能包含字母和数字' };
    if (password.length < 1 || password.length > 64) return { status: 1, info: '请输入密码' };
    const checked = await logins.check(visitor, name, password).catch((error) => console.error('A log-in failed:', error));
    if (!checked) return { status: 1, info: '服务器繁忙，请稍后再试' };
    if (checked === 'tooOften') return { status: 1, info: '操作太频繁，请稍后再试' };
    if (checked === 'wrong') return { status: 1, info: '账号或密码错误' };
    const player = game.player(accounts.byToken(checked.token)!.uid);
    const isbind = game.realm.peek(() => isAccountBound(player)) ? 1 : 0;
    return { status: 0, info: '', data: { token: checked.token, username: name, channel, isbind } };
  };

  /** The query of these requests names the account only; its token is part of the address that the server entry hands out. */
  const accountService =
    (nameKey: string, act: (context: Context, query: Query) => object): WebHandler =>
    (query, request) => {
      const account = accounts.byToken(/\/account\/([^/?]+)\//.exec(request.url)?.[1] ?? '');
      const player = account?.name === query(nameKey) ? game.player(account.uid) : undefined;
      if (!player) return { status: 1, msg: '登录已失效，请重新登录' };
      // The game server answers in the player's own language.
      request.language = undefined;
      return game.serve(player, (context) => act(context, query));
    };

  const handlers: Record<string, WebHandler> = {
    'Index/qorToken': (query, request) => logIn(request, query('account'), query('password'), 'local'),
    // The phone's native layer names its session where the page names a password.
    'Index/checkLogin': (query, request) => logIn(request, query('username'), query('session'), query('channel') || 'local'),
    'Game/getServers': serverEntry,
    'Game/getServersxyx': serverEntry,
    'Api/smrz': accountService('username', (context, query) => verifyIdentity(context, query('name'), query('idcard'))),
    'Api/sendsms': accountService('userid', (context, query) => sendCode(context, query('mobile'))),
    'Api/checkcode': accountService('userid', (context, query) => bindPhone(context, query('mobile'), query('code'))),
  };

  return async function answer(request: WebRequest): Promise<WebReply | undefined> {
    const [path, search = ''] = request.url.split('?', 2);
    const parts = path.split('/').filter(Boolean);
    const name = parts.slice(-2).join('/');
    // Statistics go to many paths below these two, and nobody reads the answer.
    const handler = Object.hasOwn(handlers, name)
      ? handlers[name]
      : (more(parts) ?? (/^Api(two)?\//.test(name) ? ignore : undefined));
    if (!handler) return undefined;
    const values = new URLSearchParams(search);
    const reply = JSON.stringify(inLanguage(await handler((key) => values.get(key) ?? '', request), request.language));
    const callback = values.get('callback');
    if (callback && /^[A-Za-z_$][\w$]{0,63}$/.test(callback)) {
      return { type: script, body: `${callback}(${reply.replace(/</g, '\\u003c')})` };
    }
    // Phones load their reports as scripts, though these call nothing.
    if (handler === ignore) return { type: script, body: '' };
    return { type: 'application/json; charset=utf-8', body: reply };
  };
}

const script = 'text/javascript; charset=utf-8';
const ignore: WebHandler = () => ({ status: 0 });

function entryOf(account: Account, player: Player | undefined, query: Query, settings: Settings) {
  const switches = {
    shenhe: settings.reviewEdition,
    wx_share: settings.sharing,
    xiaobao: settings.gazette,
    survey: isSurveyOpen(player, settings, 'survey'),
    survey_property: isSurveyOpen(player, settings, 'secondSurvey'),
    allow_pay: settings.payments,
    zhuxiao: settings.logOut,
    xiazai: settings.downloadGuide,
    desktop: settings.desktopGuide,
    channel_moblie: settings.phoneBinding,
    bind_account: settings.accountBinding,
    privacy_policy: settings.documents,
    gifts: settings.privilegeGifts,
    dice_comments: settings.deletingComments,
    change_lang: settings.languageChange,
    isweihu: settings.maintenance !== '',
    ui: false,
    changeui: false,
  };
  return {
    token: query('token'),
    username: account.name,
    channel: query('channel') || 'local',
    ...serverFields,
    old_sid: 1,
    announcement: settings.announcement,
    ip: '127.0.0.1',
    advert: Object.fromEntries(Array.from({ length: 19 }, (_, slot) => [slot + 1, Number(settings.adverts)])),
    identity: settings.identity,
    u_ident: ageOf(player, settings.identity),
    msg: settings.maintenance,
    ...Object.fromEntries(Object.entries(switches).map(([name, isOn]) => [name, Number(isOn)])),
  };
}
