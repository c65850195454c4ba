/*
 * Describes six sign-in calendars as data and turns each into a window module. A description names
 * the message that brings its state, a `viewOf` that turns this message into days to draw, and the
 * commands that claim a day or make up for it. `CalendarPanel` takes the layout and
 * `CalendarGraphWorker` the whole description, so what differs between the calendars is kept here.
 * The position of a day in the list from `viewOf` is also the id sent to the server, so the order
 * of that list must not change on the way.
 */
import {
  CloseType,
  changeTimeToDateFormat,
  coarseTimeLeft,
  getArticle,
  getDayText,
  type Item,
  richText,
  showAlert,
  showArticleTip,
} from '../../../common';
import { type ActivityOptions, activityModule } from '../../../common/eventWindow';
import type { ModuleClass } from '../../../framework';
import { AdvertisementCollection, send, userInfo } from '../../../model';
import type { CommandName, Message } from '../../../protocol';
import { missedDay, OutingClaim, RewardState, SignClaim } from '../../../protocol';
import { ColorEnum, DataBase, t } from '../../../tables';
import type { Day } from './dayCell';
import { moreLogin, noviceLogin } from './loginGifts';
import { CalendarPanel } from './panel';
import { type Calendar, CalendarGraphWorker } from './worker';

/**
 * `getAdOpen` is called below without its object, so it must not rely on `this`.
 */
const { SIGN_TIMES_ADD, SIGN_REPAIR, OUT_SIGN_REPAIR, getAdOpen } = AdvertisementCollection;
const dayName = (index: number) => t(`day_${index}`);
/**
 * Reads a missing gift or a gift without a state as 0. The defaults cover undefined but not null,
 * which would throw here.
 */
const stateOf = ({ state = 0 }: { state?: number } = {}) => state;

/** Picks the picture of a day's card: before it can be claimed, while it can, and after. */
const groundOf = (state: number, [waiting, ready, claimed]: [string, string, string]) =>
  state === RewardState.waiting ? waiting : state === RewardState.ready ? ready : claimed;

/**
 * A missed day can be made up only while its state is still 0. It is paid for with an advert if
 * the given slot is open, otherwise with diamonds. Doubling is a separate matter: it needs both
 * the server's flag and an open slot of its own.
 */
const daysOf = (days: Message<'SigninInfo'>[], slot: number, ground: (state: number) => string): Day[] =>
  days.map(({ articlelist: item = {}, isrepair, isdouble }, index) => ({
    title: dayName(index),
    item,
    ground: ground(stateOf(item)),
    makeUp: isrepair === 1 && !stateOf(item) ? (getAdOpen(slot) ? 'advert' : 'diamonds') : undefined,
    tintsCurrency: true,
    isDouble: isdouble === 1 && getAdOpen(SIGN_TIMES_ADD),
  }));

const sign: Calendar<'SIGN_INFO'> = {
  name: 'SignGraphWorker',
  layout: {
    picture: 'sign_bg.png',
    closeType: CloseType.shade,
    top: 326,
    bannerTop: 208,
    cell: { width: 150, height: 222 },
  },
  info: 'SIGN_INFO',
  claims: ['SIGN_REWARD', 'SIGN_EXTRA_REWARD'],
  // The bonus is added behind the ordinary days, and `claim` depends on that place. Its card looks
  // the same before and while it can be claimed; only the claimed state changes it. Any week other
  // than 1 uses the second set of pictures.
  viewOf({ signinlist, extrareward = {} as never, day, week }) {
    const ground = (state: number) => groundOf(state, ['sign/yellow_bg.png', 'sign/bonus_bg.png', 'sign/blue_bg.png']);
    const set = week === 1 ? 1 : 2;
    const bonus = {
      title: t('7天签到奖励'),
      item: extrareward,
      isSilentOnceClaimed: true,
      ground: groundOf(stateOf(extrareward), ['sign/bonus_bg.png', 'sign/bonus_bg.png', 'sign/blue_bg.png']),
    };
    return {
      days: [...daysOf(signinlist, SIGN_REPAIR, ground), bonus],
      title: `sign/sign_title${set}.png`,
      banner: `sign/sign_banner${set}.png`,
      prize: extrareward,
      note: richText('已连续签到x天', day),
    };
  },
  // The last position is the bonus, which has a command of its own without an id. With seven days
  // and the bonus, `count` is 8: index 7 claims the bonus, index 6 the seventh day.
  claim(index, _day, count) {
    if (index === count - 1) send('SIGN_EXTRA_REWARD', {});
    else send('SIGN_REWARD', { id: index, type: SignClaim.plain });
  },
  double: { slot: SIGN_TIMES_ADD, claim: (index) => send('SIGN_REWARD', { id: index, type: SignClaim.double }) },
  makeUp: {
    slot: SIGN_REPAIR,
    // The server sends the limit and the number already used: with a limit of 3 and 1 used, 2 are
    // left.
    left: ({ maxrepairnum, repairnum }) => maxrepairnum - repairnum,
    price: ({ repairdiamond }) => repairdiamond,
    send: (id, way) => send('SIGN_REWARD', { id, type: SignClaim[way] }),
    usedUpText: '你的补签次数已用完，不能进行补签操作',
    playsClick: true,
  },
};

const outing: Calendar<'OUTING_SIGN_INFO'> = {
  name: 'OutingGraphWorker',
  layout: {
    picture: 'outing_bg.png',
    closeType: CloseType.both,
    top: 250,
    space: 12,
    cell: { width: 148, height: 222, cover: 'outing/maskbg.png' },
  },
  info: 'OUTING_SIGN_INFO',
  claims: ['OUTING_SIGN_GET'],
  viewOf({ signinfo, othersigninfo }) {
    // The closing gift comes in a field of its own and may be absent; if present, it becomes the
    // last day.
    const all = othersigninfo ? [...signinfo, othersigninfo] : signinfo;
    const days = daysOf(all, OUT_SIGN_REPAIR, (state) => `outing/outing_${state === RewardState.ready ? 0 : 2}.png`);
    const last = days.at(-1);
    // Changes the object that `daysOf` has just made, not the message. The guard is for an empty
    // list, which has no last day.
    if (last) Object.assign(last, { title: t('连续X日签到', [7]), ground: 'outing/outing_1.png' });
    // `daysOf` may mark a day as doubled, but this calendar has no `double` command, so the mark
    // is taken off.
    return { days: days.map((day) => ({ ...day, isDouble: false })) };
  },
  // The last day goes out with the same command as the others and differs only in its type.
  claim: (id, _day, count) => send('OUTING_SIGN_GET', { id, type: id === count - 1 ? OutingClaim.last : OutingClaim.plain }),
  makeUp: {
    slot: OUT_SIGN_REPAIR,
    // Already the number that is left, so nothing is subtracted, unlike in `sign`.
    left: ({ times }) => times,
    price: ({ diamonds }) => diamonds,
    send: (id, way) => send('OUTING_SIGN_GET', { id, type: OutingClaim[way] }),
    checksFirst: true,
    usedUpText: '补签次数不足，无法补签！',
  },
};

/** Only chests, packs and coins have details here. */
function explainWeekendGift({ id = 0 }: Item): void {
  const article = DataBase.getElementById('article', id);
  // Coins are tested first and get a plain text; chests and packs get the tip with their contents.
  // An unknown id or another kind of article shows nothing.
  if (article?.ischangecoin) showAlert(article.description, { title: article.name, closeType: CloseType.none });
  else if (article?.isdicechest || article?.isgift) showArticleTip(article);
}

const weekend: Calendar<'WEEKEND_SIGN_INFO'> = {
  name: 'WeekendSignGraphWorker',
  layout: {
    picture: 'weekend_sign_bg.png',
    closeType: CloseType.shade,
    top: 356,
    bannerTop: 238,
    cell: { width: 158, height: 245, cover: 'weekendsign/maskbg.png' },
  },
  info: 'WEEKEND_SIGN_INFO',
  claims: ['WEEKEND_SING_GET_REWARD', 'WEEKEND_SING_BOUND_GET_REWARD'],
  // `opneday` runs parallel to `articlelist`: its value at an index picks the name of that
  // weekday, and its length is the number of days in the title of the bonus.
  viewOf({ articlelist, Bonus = {} as never, opneday }) {
    const ground = (state: number, usual: string) => `weekendsign/${state === RewardState.ready ? 'yellow' : usual}_bg.png`;
    const days = articlelist.map((item, index) => ({
      title: t(`week_name_${opneday[index]}`),
      item,
      ground: ground(item.state, 'violet'),
      tintsCurrency: true,
      isMissed: item.state >= missedDay,
    }));
    // The bonus is red while its state is 0 and violet afterwards, except that a claimable one is
    // yellow like the other days.
    const usual = stateOf(Bonus) ? 'violet' : 'red';
    const bonus = {
      title: t('签到x天奖励', [opneday.length]),
      item: Bonus,
      ground: ground(stateOf(Bonus), usual),
      tintsCurrency: true,
      isMissed: stateOf(Bonus) >= missedDay,
    };
    return { days: [...days, bonus], banner: 'weekendsign/banner.png', prize: Bonus };
  },
  explainsPress: true,
  playsClick: true,
  explain: explainWeekendGift,
  // A chest is revealed by the hall.
  show: (items, { oldid = 0 }) => DataBase.getElementById('article', oldid)?.isdicechest || getArticle(items),
  // The bonus is last here too, and its command carries no id.
  claim(id, _day, count) {
    if (id === count - 1) send('WEEKEND_SING_BOUND_GET_REWARD');
    else send('WEEKEND_SING_GET_REWARD', { id });
  },
};

const eightDaysHelp = ['1.活动期间，每天登录即可领取对应天数奖励', '2.本签到活动不设补签，按照登录天数依次领取每天奖励'];

const eightDays: Calendar<'NEW_MID_SIGN_INFO'> = {
  name: 'MidSignGraphWorker',
  layout: {
    picture: 'new_mid_sign_bg.png',
    closeType: CloseType.shade,
    top: 250,
    cell: { width: 150, height: 222, cover: 'mid/black_mid_bg.png' },
    help: { title: '2021元旦签到礼', lines: eightDaysHelp },
  },
  info: 'NEW_MID_SIGN_INFO',
  claims: ['NEW_MID_SIGN_REWARD'],
  showsFirst: true,
  viewOf({ signinfo, begintime, endtime }) {
    const date = (time: number) => changeTimeToDateFormat(time, 'YYYY/MM/dd');
    return {
      days: signinfo.map((item, index) => {
        // Only the last day has a card of its own while it waits. Once claimed, it gets the same
        // red card as the rest.
        const waiting = index === signinfo.length - 1 ? 'mid/bound_bg.png' : 'mid/red_mid_bg.png';
        const ground = groundOf(item.state, [waiting, 'mid/yellow_mid_bg.png', 'mid/red_mid_bg.png']);
        return { title: t('第x天', [index + 1]), item, ground, isSilentOnceClaimed: true };
      }),
      note: t('活动时间x', [`${date(begintime)}-${date(endtime)}`]),
    };
  },
  claim: (id) => send('NEW_MID_SIGN_REWARD', { id }),
};

/** Gifts in rows that a tap claims. The major days have cards of their own. */
const gifts = (atlas: string, isBig: (index: number) => boolean, lastWidth?: number) => (items: Message<'ArticleInfo'>[]) =>
  items.map((item, index): Day => {
    const isLast = !!lastWidth && index === items.length - 1;
    // A wide last day keeps its own card even when it can be claimed. For the other days the ready
    // card goes before the one for major days.
    const isReady = item.state === RewardState.ready && !isLast;
    const ground = isReady ? 'item_1' : isLast || isBig(index) ? 'last_item_bg' : 'item_0';
    return { title: getDayText(index + 1), item, ground: `${atlas}/${ground}.png`, width: isLast ? lastWidth : undefined };
  });
/**
 * The last gift is as wide as two cells and the space between them: 142 + 12 + 142 = 296. Change
 * it together with the layout of `firstLogins`.
 */
const firstDays = gifts('novicelogin', () => false, 296);
/**
 * Without a width for the last gift, it is treated like the others, and `checkBigRewardDay` alone
 * decides, from the index counted from 0, which days are major.
 */
const laterDays = gifts('morelogin', moreLogin.checkBigRewardDay);

const firstLogins: Calendar<'NOVICELOGIN_INFO'> = {
  name: 'NoviceLoginGraphWorker',
  layout: {
    picture: 'novicelogin_bg.png',
    closeType: CloseType.shade,
    top: 244,
    bannerTop: -102,
    space: 12,
    cell: { width: 142, height: 144, isPlain: true },
  },
  info: 'NOVICELOGIN_INFO',
  refusal: 'told',
  claims: ['NOVICELOGIN_GET_REWARDS'],
  showsFirst: true,
  explainsPress: true,
  viewOf({ rewardlist, endtime }) {
    // Building the view also updates the shared user state: 1 while at least one gift can be
    // claimed, otherwise 0, also for an empty list.
    userInfo.noviceloginopen = rewardlist.some(({ state }) => state === RewardState.ready) ? 1 : 0;
    return {
      days: firstDays(rewardlist),
      banner: `novicelogin/seven_banner${noviceLogin.getshowHintPicIndex()}.png`,
      prize: rewardlist[noviceLogin.getshowHintPicIndex() - 1],
      note: richText('活动倒计时', coarseTimeLeft(endtime), ColorEnum.COLOR_WHITE),
    };
  },
  claim: (id) => send('NOVICELOGIN_GET_REWARDS', { id }),
};

const loginGifts: Calendar<'LOGINGIFT_INFO'> = {
  name: 'MoreLoginGraphWorker',
  layout: {
    picture: 'morelogin_bg.png',
    closeType: CloseType.shade,
    top: 244,
    bannerTop: -102,
    space: 12,
    cell: { width: 142, height: 134, isPlain: true },
  },
  info: 'LOGINGIFT_INFO',
  refusal: 'told',
  claims: ['LOGINGIFT_GET_REWARDS'],
  showsFirst: true,
  explainsPress: true,
  // The index of the hint counts from 1, as the names of the banner pictures do, so the prize is
  // one place lower in the list: banner 1 goes with `rewardlist[0]`.
  viewOf: ({ rewardlist }) => ({
    days: laterDays(rewardlist),
    banner: `morelogin/seven_banner${moreLogin.getshowHintPicIndex()}.png`,
    prize: rewardlist[moreLogin.getshowHintPicIndex() - 1],
  }),
  claim: (id) => send('LOGINGIFT_GET_REWARDS', { id }),
};

/**
 * Only these two options may differ between calendars; the rest follows from the description.
 */
type ModuleOptions = Pick<ActivityOptions<CalendarPanel>, 'isNotice' | 'releasesOnClose'>;

/**
 * The options are spread first, so they can't replace the picture, panel or worker. Panel and
 * worker are made from the same `calendar`, which keeps the layout and the commands together, and
 * its type parameter ties `viewOf` to the message named in `info`.
 */
const moduleOf = <Info extends CommandName>(calendar: Calendar<Info>, options: ModuleOptions = {}): ModuleClass =>
  activityModule({
    ...options,
    pictures: [calendar.layout.picture],
    panel: () => new CalendarPanel(calendar.layout),
    worker: (panel) => new CalendarGraphWorker(panel, calendar),
  });

/** The modules, by the names that `src/modules.ts` uses. */
export const calendars = {
  sign: moduleOf(sign, { isNotice: true }),
  outing: moduleOf(outing),
  weekend: moduleOf(weekend),
  eightDays: moduleOf(eightDays),
  firstLogins: moduleOf(firstLogins, { isNotice: true, releasesOnClose: true }),
  loginGifts: moduleOf(loginGifts, { releasesOnClose: true }),
};
