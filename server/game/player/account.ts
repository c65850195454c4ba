import { coopChest } from '../../../content/tables/itemIds';
import { unlocks } from '../../../content/tables/unlocks';
import type { Fields, Message } from '../../../src/protocol';
import { Currency, longestNickname, MenuPage, noLetter, renamePrice } from '../../../src/protocol';
import { DataBase } from '../../../src/tables';
import type { Settings } from '../../settingNames';
import { oneLine } from '../../translation';
import { type Commands, type Context, type Realm, type RedDots, refuse } from '../feature';
import { seasonEnd, seasonLast, seasonNumber } from '../seasons/calendar';
import { grant, take } from './items';
import type { AccountRecord, Player } from './player';
import { circlePassPrice, coopAdverts, coopPrice, coopTimes, keysForChest, seasonPrice } from './prices';
import { experienceOf } from './progress';

export const newRecord = (name: string, isGuided: boolean): AccountRecord => ({
  playername: name,
  level: 1,
  nowexp: 0,
  nextexp: experienceOf(1),
  score: 0,
  maxscore: 0,
  rank: 1,
  maxrank: 1,
  gold: 1000,
  diamond: 100,
  // The tutorial gives its co-op lesson only to a player who is one key short of the chest.
  keynum: isGuided ? keysForChest - 1 : 0,
  coordinationtime: coopTimes,
  lookadvmax: coopAdverts,
  monthcoordination: 0,
  sound: 0,
  noviceguidance: isGuided ? '' : '999,1999,2999',
  novicefightnum: 1,
  rewards: DataBase.getTableByName('trophy').map(() => 0),
  rankvipreward: DataBase.getTableByName('trophy').map(() => 0),
  rankvip: 0,
  photo: 1001,
  isupdatename: 0,
  phonenum: 0,
  feedbacktime: 3,
  monthcard: 0,
  monthcardbig: 0,
  weeklycard: 0,
  ischarge: 1,
  showrecharge: 1,
  issignin: 0,
  theplayerlet: noLetter,
  segressionSign: 0,
  posterstatus: 1,
  upactivityshopid: 0,
  unionid: 0,
  unionposition: 0,
  privilegenum: 0,
  loopsectionvip: 0,
  bubbles: 0,
});

/** The whole account record: what the player has, and the rules of this server that the client shows. */
export const loginReply = (player: Player, now: number, httpurl: string): Fields<'LoginMain'> => ({
  ...player.record,
  status: 0,
  username: player.account.name,
  serveruid: player.uid,
  serverid: 1,
  fuid: player.uid,
  httpurl,
  coordinationtimemax: coopTimes,
  coordinationdiamond: coopPrice,
  coordinationaid: coopChest,
  keyneednum: keysForChest,
  recharge: 0,
  rankcycle: seasonNumber(now),
  rankseason: seasonNumber(now),
  rankendtime: seasonLast(now),
  rankremainingtime: seasonEnd(now) - now,
  rankvipmoney: seasonPrice,
  showrankvipmoney: String(seasonPrice),
  loopvipmoney: circlePassPrice,
  showloopvipmoney: String(circlePassPrice),
  monthcardbigmoney: 68,
  showmonthcardbigmoney: '68',
  // Levels that unlock parts of the hall.
  coordinationlv: unlocks.coop.level,
  activitylocklv: unlocks.events.level,
  friendunlocklv: unlocks.friends.level,
  friendinvitationlv: unlocks.friends.level,
  openroomlocklv: unlocks.friends.level,
  unionlocklv: unlocks.unions.level,
  rankingunlocklv: unlocks.rankings.level,
  feedbacklv: 1,
  halloffameunlocklv: unlocks.hallOfFame.level,
  questionnairelv: 1,
  cooperationprimary: 3,
  cooperationsenior: 6,
  loginstatus: 1,
});

export const nameWidth = (name: string) => [...name].reduce((sum, letter) => sum + (letter.charCodeAt(0) < 127 ? 1 : 2), 0);

const takenNames = (realm: Realm) => realm.peek(() => new Set(realm.players().map(({ record }) => record.playername)));

/** A new player gets the name of the account, with a number after it if that name is taken. */
export function freeName(realm: Realm, wanted: string): string {
  const taken = takenNames(realm);
  let name = wanted;
  for (let number = 2; taken.has(name); number++) name = `${wanted}${number}`;
  return name;
}

const pagesSeen = (player: Player) => player.part<number[]>('menuPagesSeen', () => []);

/** The menu entries of the guides keep their red dot until they have been opened. */
export const accountDots: RedDots = {
  Desk_Top_TIP: ({ player, realm }) => realm.settings.desktopGuide && !pagesSeen(player).includes(MenuPage.desktopGuide),
  DOWNLOAD_TIP: ({ player, realm }) => realm.settings.downloadGuide && !pagesSeen(player).includes(MenuPage.downloadGuide),
};

/** Whether this log-in shows the anniversary poster: once, and not before level 2, when newcomers get their first notices. */
export function offerAnniversaryPoster({ player, realm }: Context): boolean {
  if (!realm.settings.anniversary || player.record.level < 2) return false;
  const poster = player.part('anniversaryPoster', () => ({ isShown: false }));
  const isDue = !poster.isShown;
  poster.isShown = true;
  return isDue;
}

type Survey = 'survey' | 'secondSurvey';
const surveysAnswered = (player: Player) => player.part<Survey[]>('surveysAnswered', () => []);

export const isSurveyOpen = (player: Player | undefined, settings: Settings, survey: Survey): boolean =>
  settings[survey] && !(player && surveysAnswered(player).includes(survey));

const surveyReward =
  (survey: Survey) =>
  ({ player, realm }: Context) => {
    if (!isSurveyOpen(player, realm.settings, survey)) refuse('奖励已领取');
    surveysAnswered(player).push(survey);
    return { articlelist: grant(player, [diamond(30)], realm.random) };
  };

export const accountCommands: Commands = {
  UPDATE_USER_NAME({ player, realm }, { str }) {
    const name = str.trim();
    if (nameWidth(name) < 2 || nameWidth(name) > longestNickname || /[\p{C}<>|#]/u.test(name)) refuse('昵称长度或字符不符合要求');
    if (takenNames(realm).has(name)) refuse('昵称已被使用');
    const price = player.record.isupdatename === 0 ? 0 : renamePrice;
    take(player, Currency.diamond, price);
    player.record.playername = name;
    player.record.isupdatename = 1;
    return { name };
  },
  USER_SETTING_SOUND({ player }, { id }) {
    player.record.sound = id & 7;
  },
  ACTIVATION_CODE({ player, realm }, { str }) {
    const reward = giftCodes[str.trim().toUpperCase()] ?? refuse('兑换码不存在');
    const used = player.part<string[]>('giftCodes', () => []);
    if (used.includes(str.trim().toUpperCase())) refuse('兑换码已使用');
    used.push(str.trim().toUpperCase());
    return { articlelist: grant(player, reward, realm.random) };
  },
  SUGGEST_SEND({ player }, { str }) {
    if (!str.trim()) refuse('请输入反馈内容');
    if (player.record.feedbacktime <= 0) refuse('今日反馈次数已用完');
    player.record.feedbacktime--;
    // The operator reads it in the server's output.
    console.log(`Feedback from player ${player.uid}: ${oneLine(str)}`);
    // The client shows the new count with the reply, so it has to be there before.
    player.synchronise();
  },
  PAPER_REWARD: surveyReward('survey'),
  PAPER_NEW_REWARD: surveyReward('secondSurvey'),
  /** The bubble over the ranked button has been followed. It comes again the next day. */
  ACTIVE_BUBBLES({ player }) {
    player.record.bubbles = 1;
  },
  REMOVE_REPORT_TIP({ player }, { type }) {
    const seen = pagesSeen(player);
    if (type in MenuPage && !seen.includes(type)) seen.push(type);
  },
};

const gold = (num: number) => ({ id: Currency.gold, num });
const diamond = (num: number) => ({ id: Currency.diamond, num });
const giftCodes: Record<string, { id: number; num: number }[]> = { WELCOME: [gold(5000), diamond(200)] };

export type LoginRequest = Message<'LoginSend'>;
