import { AppConfig } from '../../tables';
/**
 * What the page around the game may define, all of it optional: the settings of its channel, and functions for what only the
 * page can do. Read at the moment of use, since a page may bring them late.
 */
export interface HostPage {
  /** A page for developers: nothing is reported, adverts count as watched. */
  localdebug?: boolean;
  /** Set by mini-game hosts, where the game is no ordinary page: the kind of host. */
  $minigame?: string;
  /** Asks for the versions of resources even on a developer's page. */
  $useversion?: boolean;

  loginUrl?: string;
  serverUrl?: string;
  /** Where names are verified and phones bound, ending in "/"; it overrides the address from the server entry. */
  accountUrl?: string;
  paper1?: string;
  paper2?: string;
  /** Addresses by channel: for the log-in checks and orders of phones, for shared links and for reports. */
  channelDic?: Record<string, string>;
  rechargeDic?: Record<string, string>;
  /** The same for orders made in a browser. */
  indentPort?: Record<string, string>;
  shareDic?: Record<string, string>;
  statisDic?: Record<string, string>;
  /** Scripts of payment services by name. */
  jsDic?: Record<string, string>;

  /** The game has something to show, so the page can remove its splash. */
  loadingON?(): void;
  login?(): void;
  logOut?(channel: string): void;
  /** Remembers the language for the next start. */
  keepLanguage?(sign: string): void;
  /** Hides the page's customer service while a battle runs. */
  kfHide?(): void;
  kfShow?(): void;
  /** Takes the player to the payment of an order. */
  paystart?(channel: string, reply: unknown): void;
  /** Only on mini-game hosts, which handle purchases from the order to the payment. */
  sendpay?(order: Record<string, string | number>): void;
  openSurvey?(channel: string, username: string, serverId: number): void;
  openSurveyProperty?(channel: string, username: string, serverId: number): void;
  /** The player has finished the first part of the tutorial. Only on mini-game hosts. */
  createButton?(): void;
  /** Offers the client for desktops. */
  download?(channel: string): void;
  watchVideo?(channel: string, slot: number, serverId: number): void;
  /** Only on hosts that can record the screen. */
  recordStart?(): void;
  recordStop?(): void;
  shareRecord?(path: string): void;
  /** Lets the player share the game. */
  shareUrl?(channel: string, serverId: number, oldServerId: number): void;
  openUserAgreement?(): void;
  openPrivacyPolicy?(): void;
}

export const hostPage = globalThis as HostPage;

/** Whether the game runs on the mini-game host that can record the screen. */
export const offersRecording = (): boolean => Boolean(AppConfig.device.miniGame && hostPage.recordStart);

/** The address of a path of the account services. */
export const accountService = (path: string): string => (hostPage.accountUrl ?? AppConfig.ACCOUNT_URL) + path;
