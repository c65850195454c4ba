import { hostPage, randomString } from '../common';
import type { NativeBridge } from '../framework/data';

/**
 * Simulates the native layer of a phone for developers: open the page with "?host=android" or "?host=ios". It asks for consent,
 * logs in, shows adverts and takes payments, each after a moment, as a phone would. "refuse=sdkLogin" makes a call fail.
 */

type Page = typeof globalThis & { sdkCallback(reply: string): void; nativeBridge?: NativeBridge };
const page = globalThis as Page;
const delay = 300;
const consentKey = 'phone.consent';
const languageKey = 'phone.language';
const sessionKey = 'phone.session';

/** A payment service refuses an order that lacks any of these. */
const orderFields = [
  ...['serverId', 'serverName', 'roleID', 'roleName', 'roleLevel', 'payLevel'],
  ...['cpOrder', 'qorOrderId', 'price', 'goodsId', 'goodsName'],
];

const answer = (type: string, fields: object = {}, wait = delay) =>
  setTimeout(() => page.sdkCallback(JSON.stringify({ type, status: 0, ...fields })), wait);

/** The phone's identity, by which its account is found again. */
function session(): string {
  const known = localStorage.getItem(sessionKey);
  if (known) return known;
  const made = randomString(32, 36);
  localStorage.setItem(sessionKey, made);
  return made;
}

const calls: Record<string, (argument: string) => void> = {
  sdkInit: () => answer('sdkInitBack'),
  sdkLogin() {
    const key = session();
    answer('sdkLoginBack', { username: `phone${key.slice(0, 6)}`, session: key, channel: 'phone', version: '1.0.0', bind: 0 });
  },
  sdkLoginOut: (code) => answer('sdkLoginOutBack', { code: Number(code) }),
  sdkGetXieyiState: () => answer('sdkGetXieyiStateBack', { xieyiValue: Number(localStorage.getItem(consentKey) ?? 0) }),
  sdkSetXieyiState: (state) => localStorage.setItem(consentKey, state),
  sdkGetSysLang: () =>
    answer('sdkGetSysLangBack', { language: new URLSearchParams(location.search).get('lang') ?? navigator.language }),
  sdkSetGameLang(type) {
    localStorage.setItem(languageKey, type);
    answer('sdkSetGameLangBack');
  },
  sdkBind: () => answer('sdkBindBack'),
  share: () => answer('sdkShareBack'),
  sdkOpenFullWeb: (url) => answer(url.startsWith(`${hostPage.paper1}`) ? 'survey' : 'survey_property', {}, 2000),
  sdkPsy(written) {
    const order = JSON.parse(written);
    const missing = orderFields.filter((field) => order[field] === undefined);
    if (missing.length) console.error(`phone: the order lacks ${missing.join(', ')}`);
    answer('sdkPsyBack', { status: missing.length ? 1 : 0 });
  },
  showRewardedAd: () => answer('sdkShowRewardBack', { code: 9 }, 2000),
  sdkToBrowser: (url) => window.open(url, '_blank', 'noopener'),
  exitGame: () => location.replace('about:blank'),
};

export function simulatePhone(os: 'android' | 'ios', refused: string[]): void {
  answer('sdkGetGameLangBack', { language: Number(localStorage.getItem(languageKey)) }, 0);
  page.nativeBridge = {
    os,
    call(written, argument = '') {
      const name = written.replace(/:$/, '');
      console.info('phone', name);
      if (refused.includes(name)) answer(`${name}Back`, { status: 1 });
      else calls[name]?.(`${argument}`);
    },
  };
}
