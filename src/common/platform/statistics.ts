/*
 * Reports milestones, named events and statistics to the channel. A milestone is a row of a table:
 * in the app its role and event go to the native layer, while elsewhere the page's function named
 * by `hook` is called. Statistics requests are sent only in the app and only if the page names an
 * address for the channel. They carry advertSlot, which therefore has to be set before the request
 * is made.
 */
import { jsonp, sdk, withQuery } from '../../framework/data';
import { userInfo } from '../../model';
import { AppConfig } from '../../tables';
import { hostPage } from './hostPage';

/**
 * Counting continues from 2, so `entered` is 3 and `levelUp` is 4. None is 0, which lets
 * reportMilestone test for a role by truthiness.
 */
enum RoleReport {
  created = 2,
  entered,
  levelUp,
}

interface Milestone {
  /** The native layer is sent the role's data, with this reason. */
  role?: RoleReport;
  event?: string;
  /** The page's function, and which of the two argument orders it takes. */
  hook: string;
  /**
   * Without it the user name comes first and the IP is added at the end.
   */
  order?: 'channel first';
}

/**
 * `satisfies` checks the rows but keeps their names, so reportMilestone accepts only these keys. A
 * hook is checked merely as a string: a misspelt one would silently report nothing.
 */
const milestones = {
  enterGame: { role: RoleReport.entered, event: 'View_Content', hook: 'enterGame', order: 'channel first' },
  buryingOnline: { hook: 'buryingOnline' },
  createRole: { role: RoleReport.created, hook: 'createRole', order: 'channel first' },
  levelUp: { role: RoleReport.levelUp, hook: 'levelUp', order: 'channel first' },
  guideStart: { event: 'NewRole_Tutorial', hook: 'guide_start' },
  guideEnd: { event: 'Tutorial_Completed', hook: 'guide_end' },
  viewOrder: { hook: 'view_order' },
  enterUnion: { event: 'Add_To_Wishlist', hook: 'unionEvent' },
  firstDayMonth: { event: 'NewRole_Month', hook: 'firstDayMonth' },
  firstDayRecharge: { event: 'NewRole_Pack', hook: 'firstDayRecharge' },
} satisfies Record<string, Milestone>;

/**
 * The native layer gets the role as JSON text, with the old server's number as `serverId`.
 */
function roleOf(dataType: number): string {
  const { SERVERUID, SERVERNAME, OLD_SERVERID } = AppConfig;
  const { playername, level } = userInfo;
  return JSON.stringify({
    roleName: playername,
    roleID: SERVERUID,
    roleLevel: level,
    payLevel: 0,
    serverName: SERVERNAME,
    serverId: OLD_SERVERID,
    dataType,
  });
}

/** Reports to the channel's analytics; no reply is read. */
export const StatisManager = {
  /** The slot of the advert last asked for goes with every request. */
  advertSlot: 0,

  reportMilestone(name: keyof typeof milestones): void {
    if (hostPage.localdebug) return;
    // The type widens the row to Milestone, so that fields which some rows lack can be read as
    // undefined.
    const { role, event, hook, order }: Milestone = milestones[name];
    if (AppConfig.isApp) {
      if (role) sdk.send('sdkSubmitRole', roleOf(role));
      if (event) StatisManager.reportEvent(event);
      return;
    }
    const { CHANNEL, USERNAME, SERVERUID, SERVERID, OLD_SERVERID, SERVERNAME, IP } = AppConfig;
    const { playername, level } = userInfo;
    // The page's functions receive plain positional arguments, so moving a value here changes its
    // meaning for them. For example, levelUp starts with the channel and guideEnd with the user
    // name.
    const values = order
      ? [CHANNEL, USERNAME, SERVERUID, playername, SERVERID, OLD_SERVERID, SERVERNAME, level]
      : [USERNAME, CHANNEL, OLD_SERVERID, SERVERNAME, SERVERUID, playername, level, IP];
    // A page without this function is no error; the milestone is then skipped.
    const report = (hostPage as Record<string, unknown>)[hook];
    if (typeof report === 'function') report(...values);
  },

  reportEvent(name: string): void {
    if (AppConfig.isApp) sdk.send('sdkEvent', name);
  },

  sendStatis(path: 'Api/watchVideo' | 'Api/finishedVideo' | 'Api/uploadShare'): void {
    const { isApp, CHANNEL, OLD_SERVERID, USERNAME, device } = AppConfig;
    const base = hostPage.statisDic?.[CHANNEL];
    if (!isApp || !base) return;
    const query = {
      channel: CHANNEL,
      serverid: OLD_SERVERID,
      type: StatisManager.advertSlot,
      cp_userid: USERNAME,
      pt: device.ios ? 'ios' : 'android',
    };
    // The path is appended as it stands, so the channel's address must end in a slash: "stats/"
    // gives "stats/Api/watchVideo".
    jsonp.send('.static.report', withQuery(base + path, query), 'callbackJsonp', false);
  },
};
