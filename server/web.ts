import type { Account, Accounts } from './accounts';
import type { Logins } from './logins';
import { inLanguage } from './speech';

export interface WebRequest {
  /** Path and query as the client asked for them. */
  url: string;
  /** Host and port under which the client reaches this server. */
  host: string;
  secure?: boolean;
  /** The network address that asks. */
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
export function createWeb(accounts: Accounts, logins: Logins, more: (path: string[]) => WebHandler | undefined) {
  const serverEntry: WebHandler = (query, request) => {
    const account = accounts.byToken(query('token'));
    if (!account) return { status: 1, msg: '登录已失效，请重新登录' };
    return { status: 0, msg: '', data: { ...entryOf(account, query), url: socketAddress(request, 'game') } };
  };
  const logIn = async ({ visitor = '' }: WebRequest, name: string, password: string, channel: string) => {
    if (!/^[\p{L}\p{N}_.@-]{1,32}$/u.test(name)) return { status: 1, info: '账号只能包含字母和数字' };
    if (password.length < 1 || password.length > 64) return { status: 1, info: '请输入密码' };
    const checked = await logins.check(visitor, name, password).catch((error) => console.error('A log-in failed:', error));
    if (!checked) return { status: 1, info: '服务器繁忙，请稍后再试' };
    if (checked === 'tooOften') return { status: 1, info: '操作太频繁，请稍后再试' };
    if (checked === 'wrong') return { status: 1, info: '账号或密码错误' };
    return { status: 0, info: '', data: { token: checked.token, username: name, channel, isbind: 0 } };
  };

  const handlers: Record<string, WebHandler> = {
    'Index/qorToken': (query, request) => logIn(request, query('account'), query('password'), 'local'),
    // The phone's native layer names its session where the page names a password.
    'Index/checkLogin': (query, request) => logIn(request, query('username'), query('session'), query('channel') || 'local'),
    'Game/getServers': serverEntry,
    'Game/getServersxyx': serverEntry,
    'Api/smrz': (query) => checkIdentity(query('idcard')),
    'Api/sendsms': () => ({ status: 1, msg: '本地服务器不能发送短信' }),
    'Api/checkcode': () => ({ status: 1, msg: '验证码错误' }),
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
    request.language = Number(values.get('language')) || request.language;
    const reply = JSON.stringify(inLanguage(await handler((key) => values.get(key) ?? '', request), request.language));
    const callback = values.get('callback');
    if (callback && /^[A-Za-z_$][\w$]{0,63}$/.test(callback)) {
      return { type: 'text/javascript; charset=utf-8', body: `${callback}(${reply.replace(/</g, '\\u003c')})` };
    }
    return { type: 'application/json; charset=utf-8', body: reply };
  };
}

const ignore: WebHandler = () => ({ status: 0 });

function entryOf(account: Account, query: Query) {
  return {
    token: query('token'),
    username: account.name,
    channel: query('channel') || 'local',
    servername: '本地服务器',
    serverid: 1,
    old_sid: 1,
    shenhe: 0,
    announcement:
      '欢迎来到骰子王国！<br/><br/>怪物们又在门口排队了。带上五颗骰子，合成、升级，把它们挡在外面。<br/><br/>兑换码 WELCOME 能换一份见面礼。',
    ip: '127.0.0.1',
    advert: Object.fromEntries(Array.from({ length: 19 }, (_, slot) => [slot + 1, 1])),
    wx_share: 1,
    xiaobao: 1,
    survey: 0,
    allow_pay: 1,
    zhuxiao: 1,
    identity: 0,
    u_ident: 18,
    xiazai: 0,
    ui: 0,
    channel_moblie: 0,
    privacy_policy: 1,
    changeui: 0,
    survey_property: 0,
    desktop: 0,
    gifts: 1,
    dice_comments: 0,
    bind_account: 0,
    change_lang: 1,
    isweihu: 0,
    msg: '',
  };
}

/** Reads the age off an identity card number of 18 digits, whose last is a check digit. */
function checkIdentity(card: string, now = new Date()) {
  const match = /^\d{6}(\d{4})(\d{2})(\d{2})\d{3}[\dXx]$/.exec(card);
  const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];
  const sum = weights.reduce((total, weight, index) => total + weight * Number(card[index]), 0);
  if (!match || '10X98765432'[sum % 11] !== card[17].toUpperCase()) return { status: 1, age: 0, msg: '身份证号码错误' };
  const [year, month, day] = match.slice(1).map(Number);
  const birthdayPassed = now.getMonth() + 1 > month || (now.getMonth() + 1 === month && now.getDate() >= day);
  return { status: 0, age: now.getFullYear() - year - (birthdayPassed ? 0 : 1), msg: '' };
}
