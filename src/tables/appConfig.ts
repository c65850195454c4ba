import type { LangPackVo } from './rows/langPack';
import { find, rowsOf } from './store';

/** What the host page or the native runtime defines before the game starts. Absent, empty, 0 and false count alike. */
export interface HostGlobals {
  initApp?: () => void;
  $token?: string;
  $channel?: string;
  $username?: string;
  $version?: string;
  $ui_version?: number;
  $address?: string;
  $serveraddress?: string;
  $iswd?: number;
  $lang_pack?: number;
  $appshenhe?: number;
  $iosshenhe?: number;
}

export interface Device {
  /** Inside the native phone runtime. */
  app?: boolean;
  /** Inside a mini-game host. */
  miniGame?: boolean;
  /** The host's name, if it gives one; the host 'tt' has pictures of its own. */
  miniGameHost?: string;
  ios?: boolean;
  android?: boolean;
  /** Whether the game uses its layout for tall screens. */
  tall?: boolean;
  /** Language tag such as "en-GB", which picks the pack when the host names none. */
  language?: string;
}

/** The part of the server-entry reply that configures the client. */
export interface ServerEntry {
  [field: string]: unknown;
  url?: string;
}

const ENTRY_FLAGS = {
  OPEN_SHARE: 'wx_share',
  OpenReport: 'xiaobao',
  OpenPaper: 'survey',
  OpenNewPaper: 'survey_property',
  IosRecharge: 'allow_pay',
  canlogout: 'zhuxiao',
  BindAccount: 'bind_account',
  weixin_down: 'xiazai',
  Mobile_Bind: 'channel_moblie',
  User_Policy: 'privacy_policy',
  LangChange: 'change_lang',
  DeskTop: 'desktop',
  PrivilegeGift: 'gifts',
  DiceComments: 'dice_comments',
  Install_ui: 'ui',
  Change_Ui: 'changeui',
} as const;

const ENTRY_VALUES = {
  TOKEN: 'token',
  CHANNEL: 'channel',
  USERNAME: 'username',
  SERVERNAME: 'servername',
  SERVERID: 'serverid',
  OLD_SERVERID: 'old_sid',
  IP: 'ip',
  Announce: 'announcement',
  advertiseState: 'advert',
  APP_SHEN_HE: 'shenhe',
  Auth_type: 'identity',
  Auth_state: 'u_ident',
  ACCOUNT_URL: 'account_url',
} as const;

const OWN_PICTURES = { logo: 'logo_1.png' };
/** Pictures of the start screens by publishing channel; '' is the page before its log-in. Other channels have no logo. */
const CHANNEL_PICTURES: Record<string, { loading?: string; logo?: string }> = {
  '': OWN_PICTURES,
  local: OWN_PICTURES,
  phone: OWN_PICTURES,
  mini: OWN_PICTURES,
};

/** Where each sort of resource lies inside a language pack. */
const FOLDERS = {
  ROOT: '',
  BG_URL: 'bg/',
  ICON_URL: 'icon/',
  DICE_URL: 'dice/',
  MONSTER_URL: 'monster/',
  RES_URL: 'res/atlas/',
  BULLET_URL: 'res/atlas/bullet/',
  FONT_URL: 'font/',
  SOUND_URL: 'sound/',
  RANK_URL: 'rank/',
  BUFF_URL: 'buff/',
  PHOTO_URL: 'photo/',
  SKILL_URL: 'skill/',
  ACTIVE_BANNER_URL: 'activebanner/',
  TREASUREBOOK_URL: 'treasuryicon/',
};

const REVIEW_PACK = 999;
/** The `LANG_GAME_TYPE` of the edition that is rated in the app stores. */
const STORE_EDITION = 3;

const STORE_PAGES = { ios: '', android: '' };

const NO_FLAGS = Object.fromEntries(Object.keys(ENTRY_FLAGS).map((name) => [name, false])) as Record<
  keyof typeof ENTRY_FLAGS,
  boolean
>;

/** The runtime configuration: what host, server entry and chosen language pack say, readable everywhere. */
export const AppConfig = {
  TOKEN: '',
  CHANNEL: '',
  USERNAME: '',
  VERSION: '',
  UI_VERSION: 0,
  isApp: false,
  isWD: 0,
  ADDRESS: '',
  ADDRESSURL: '',
  SERVERADDRESS: '',

  SERVERNAME: '',
  SERVERID: 0,
  OLD_SERVERID: 0,
  SERVERUID: 0,
  IP: '',
  Announce: '',
  advertiseState: undefined as Record<number, number> | undefined,
  APP_SHEN_HE: 0,
  IOS_SHEN_HE: 0,
  /** Base address of the account services, where the server entry names one. */
  ACCOUNT_URL: '',
  Auth_type: 0,
  Auth_state: 0,
  isBind: false,
  ...NO_FLAGS,

  LANG_PACK_TYPE: 0,
  LANG_PACK: '',
  LANG_PACK_VO: undefined as LangPackVo | undefined,
  LANG_GAME_TYPE: 0,
  TUTOR_STEP: -1,
  /** The bosses of this battle wear festive costumes. */
  active_boss: false,
  BH: 122,
  device: {} as Device,

  ...FOLDERS,
  BASE_ROOT: '',

  /** `host` is read after its `initApp` has run, which may set globals. `visitor` fills in account fields that it leaves out. */
  app_res(host: HostGlobals, device: Device = {}, visitor: HostGlobals = {}) {
    host.initApp?.();
    this.device = device;
    this.TOKEN = host.$token || visitor.$token || '';
    this.CHANNEL = host.$channel || visitor.$channel || '';
    this.USERNAME = host.$username || visitor.$username || '';
    this.VERSION = host.$version || '';
    this.UI_VERSION = host.$ui_version || 1;
    this.APP_SHEN_HE = host.$appshenhe || 0;
    this.IOS_SHEN_HE = host.$iosshenhe || 0;
    this.isApp = Boolean(device.app);
    this.ADDRESS = (device.miniGame && host.$address) || '';
    this.BASE_ROOT = this.ADDRESS;
    this.ADDRESSURL = host.$address || '';
    this.SERVERADDRESS = host.$serveraddress || '';
    this.isWD = host.$iswd || 0;
    if (!this.isApp) this.LANG_PACK_TYPE = host.$lang_pack || 0;
    this.BH = device.tall && device.ios ? 150 : 122;
  },

  /** Applies the reply of the server entry. An address that the host gave wins over the server's. */
  setServerEntry(reply: ServerEntry) {
    const self = this as Record<string, unknown>;
    for (const [name, field] of Object.entries(ENTRY_VALUES)) if (reply[field] !== undefined) self[name] = reply[field];
    for (const [name, field] of Object.entries(ENTRY_FLAGS)) self[name] = Number(reply[field]) === 1;
    this.SERVERADDRESS ||= reply.url ?? '';
    if (this.APP_SHEN_HE) {
      this.User_Policy = false;
      this.LangChange = false;
    }
  },

  /** Chooses the language pack: the review edition's, else the one asked for, else the device language's, else the default. */
  getLangPack() {
    const packs = rowsOf('langpack');
    const sign = languageSignOf(this.device.language);
    const pack =
      (this.APP_SHEN_HE === 1 ? find('langpack', REVIEW_PACK) : undefined) ??
      find('langpack', this.LANG_PACK_TYPE) ??
      packs.find((row) => row.langsign === sign) ??
      packs.find((row) => row.isdefault === 1) ??
      packs.at(-1);
    if (!pack) return;
    this.LANG_PACK_VO = pack;
    this.LANG_PACK_TYPE = pack.type;
    this.LANG_PACK = pack.langpack;
    this.parseLang();
  },

  /** Builds the resource roots of the chosen pack from the folder names, so it may run again. */
  parseLang() {
    for (const [name, folder] of Object.entries(FOLDERS))
      this[name as keyof typeof FOLDERS] = this.ADDRESS + this.LANG_PACK + folder;
  },

  /** Effects play from ".ogg" in the app, everything else from ".mp3". */
  getMusicName(name: string, music = false) {
    return `${this.SOUND_URL}${name}${this.isApp && !music ? '.ogg' : '.mp3'}`;
  },
  getLoadingBg() {
    return this.BG_URL + (CHANNEL_PICTURES[this.CHANNEL]?.loading ?? 'loading.jpg');
  },
  getLogo() {
    const logo = CHANNEL_PICTURES[this.CHANNEL]?.logo;
    return logo ? this.BG_URL + logo : '';
  },
  evaluateUrl() {
    if (!this.isApp || this.LANG_GAME_TYPE !== STORE_EDITION) return '';
    return this.device.ios ? STORE_PAGES.ios : STORE_PAGES.android;
  },
  getBind() {
    return this.BindAccount;
  },
  getlogout() {
    return this.canlogout;
  },
  openLog() {
    return !this.device.ios && !this.device.android && this.CHANNEL !== 'qorgame51';
  },
  /** Whether the developers' auto-play is available: switched off. */
  openCheat: () => false,
  cheatType() {
    return this.SERVERID === 899 || this.SERVERID === 902 ? 1 : 2;
  },
};

export type LanguageSign = 'zh' | 'zh_ft' | 'en';

/** The game's language for a device's language; undefined if the device names none. */
export function languageSignOf(language = ''): LanguageSign | undefined {
  if (/^zh\b.*(tw|hk|mo|hant|ft)/i.test(language.replaceAll('_', '-'))) return 'zh_ft';
  if (/^zh\b/i.test(language)) return 'zh';
  return language ? 'en' : undefined;
}
