// Settings that an operator can change. The server reads this file when it starts.

import { Identity } from '../src/protocol';
import type { Settings } from './settingNames';

export const settings: Settings = {
  /** The text of the maintenance alert; while there is one, nobody gets in. */
  maintenance: '',
  announcement:
    '欢迎来到骰子王国！<br/><br/>怪物们又在门口排队了。带上五颗骰子，合成、升级，把它们挡在外面。<br/><br/>兑换码 WELCOME 能换一份见面礼。',
  identity: Identity.none,
  /** Every player is greeted with the anniversary poster, once. */
  anniversary: false,

  phoneBinding: false,
  accountBinding: false,
  downloadGuide: false,
  desktopGuide: false,
  gazette: true,
  survey: false,
  secondSurvey: false,

  adverts: true,
  sharing: true,
  privilegeGifts: true,
  /** Inside mini-game hosts on iOS. */
  payments: true,
  deletingComments: false,
  logOut: true,
  languageChange: true,
  /** The user agreement and the privacy policy in the settings. */
  documents: true,
  reviewEdition: false,
  /** Network addresses of proxies on other machines. Only they and one on this machine are believed when they name a visitor. */
  proxies: [],
};
