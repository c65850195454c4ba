/*
 * Describes reward ladders as data: the commands that ask and claim, the shop section a ladder
 * leads to, and a `pages` function that turns its reply into views. Helpers build the rungs for
 * money, spending and days, and `ladderModule` makes the window. A claim's `id` may be the step's
 * index, its own id or the day, and `type` tells lists apart, so choose a helper by what the claim
 * has to carry as well as by its wording.
 */
import { changeTimeToDateFormat, radixNumber, rich } from '../../common';
import { paragraphs } from '../../common/activity';
import type { Message, Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import { ColorEnum, t } from '../../tables';
import { ladderModule, type PageView, type Rung } from './ladder';

type Step = Pick<Message<'CommonRewardInfo'>, 'num' | 'status' | 'articlelist'>;

const [royalChests, diamonds] = [4, 5];

/** Money has cents, but no more. */
const round = (amount: number): number => radixNumber(amount, 2);

/**
 * Progress stops at what is needed: 36 spent on a step of 30 reads as 30 of 30.
 */
const upTo = (needed: number, reached: number) => ({ reached: Math.min(reached, needed), needed });

/**
 * The claim names a step by its index in the reply, so the steps must not be sorted or filtered
 * before they get here. With 6 paid, a step of 30 that is still waiting asks for 24 more.
 */
const forMoney = (steps: Step[], paid: number, type?: number): Rung[] =>
  steps.map(({ num, status, articlelist }, id) => ({
    title: t('累计充值x元', [num]),
    hint: status === RewardState.waiting ? t('再充x元', [round(num - paid)]) : t('已达成'),
    rewards: articlelist,
    state: status,
    claim: { id, type },
  }));

/** `title` names the sum. */
const forSpending = (title: string, steps: Step[], spent: number, type?: number): Rung[] =>
  steps.map((step, index) => ({
    title: t(title, [step.num]),
    progress: upTo(step.num, spent),
    rewards: step.articlelist,
    state: step.status,
    claim: { id: (step as Partial<Message<'TotaDiamondReward'>>).id ?? index, type },
  }));

/**
 * `claim` decides how a day is named to the server, by its number or by its index. With 2 days
 * reached, the step for day 3 shows 2 of 3.
 */
const forDays = (days: Message<'Continuous'>[], reached: number, claim: (day: number, index: number) => Rung['claim']): Rung[] =>
  days.map(({ day, status, rewards }, index) => ({
    title: t('累计充值x天', [day]),
    progress: upTo(day, reached),
    rewards,
    state: status,
    claim: claim(day, index),
  }));

const closing = (key: string, time: number) => t(key, [changeTimeToDateFormat(time, 'MM-dd hh:mm')]);

/** Chests bring points; `next` is what the next reward takes, or the last one when there is none. */
function chestPoints({ rewardinfo, number, nums }: Reply<'CHEST_GIFT_INFO'>): PageView[] {
  // With 50 points and rewards at 20, 50 and 100, the next is 100 and 50 points are missing: a
  // reward just reached is no longer the next.
  const next = rewardinfo.find(({ num }) => num > number) ?? rewardinfo.at(-1);
  // Stops at 0, as `next` may be a last reward already passed, or undefined when the list is
  // empty; the hint is then left out.
  const missing = Math.max(0, (next?.num ?? 0) - number);
  const hint = missing ? ` ${rich('再获取X积分可领奖', missing, ColorEnum.COLOR_YELLOW_TEXT)}` : '';
  return [
    {
      head: t('当前拥有X积分', [number]) + hint,
      rungs: rewardinfo.map(({ num, status, articlelist }, id) => ({
        title: rich('X积分奖励', num, ColorEnum.COLOR_YELLOW_TEXT),
        progress: upTo(num, number),
        rewards: articlelist,
        state: status,
        claim: { id },
      })),
      notes: [
        t('开启任意宝箱都可获得积分'),
        t('消耗宝箱钥匙开启宝箱不会获得积分'),
        nums.map((points, kind) => t('X宝箱X积分', [t(`chest_name_${kind}`), points])).join(' · '),
      ],
    },
  ];
}
/**
 * Shared by both chest ladders and spread before their own fields. `notes: 3` matches the three
 * lines that `chestPoints` returns.
 */
const chests = { waiting: '前往开箱', shop: royalChests, hasClose: true, isReleased: true, notes: 3, pages: chestPoints };

/** How far the lifetime's ladder has been climbed. */
function lifetime({ chargemx, rechargemoney }: Reply<'LIFT_TIME_RECHARGE'>): PageView[] {
  // With 36 paid and the step of 100 waiting, 64 are missing and the bar shows 36/100. When no
  // step waits this is 0: nothing is missing, and the bar is measured against the last target
  // instead.
  const next = chargemx.find(({ rewardstatus }) => rewardstatus === RewardState.waiting)?.target ?? 0;
  const missing = round(Math.max(0, next - rechargemoney));
  const total = rich('当前已充值x', rechargemoney, ColorEnum.COLOR_GREEN_TEXT);
  const rest = missing ? ` · ${rich('再充值x即可领取下档奖励', missing, ColorEnum.COLOR_GREEN_TEXT)}` : '';
  return [
    {
      head: total + rest,
      progress: { reached: rechargemoney, needed: next || (chargemx.at(-1)?.target ?? 0) },
      rungs: chargemx.map(({ id, target, rewardstatus, articlelist }) => ({
        title: rich('累计充值x奖励', target, ColorEnum.COLOR_YELLOW_TEXT),
        rewards: articlelist,
        state: rewardstatus,
        claim: { id },
      })),
    },
  ];
}

/**
 * Sorts a copy, since `sort` works in place and would reorder the reply's own array.
 */
const byDay = (days: Message<'Continuous'>[]) => [...days].sort((a, b) => a.day - b.day);
/**
 * Ready and claimed days count alike: one claimed, one ready and one waiting give 2.
 */
const reachedOf = (days: Message<'Continuous'>[]) => days.filter(({ status }) => status !== RewardState.waiting).length;

/** Every ladder of rewards for money, diamonds and chests. */
export const ladders = {
  LeiChongFactory: ladderModule({
    worker: 'LeiChongGraphWorker',
    info: 'LEI_CHONG_INFO',
    claim: 'LEI_CHONG_GET',
    picture: 'recharge_bg.png',
    shop: diamonds,
    // The heading rounds the sum; the rungs get it as it came and round the remainder themselves.
    pages: ({ rewardinfo, number }) => [{ head: t('累计充值x元', [round(number)]), rungs: forMoney(rewardinfo, number) }],
  }),
  RiChongFactory: ladderModule({
    worker: 'RiChongGraphWorker',
    info: 'RI_CHONG_INFO',
    claim: 'RI_CHONG_GET',
    picture: 'recharge_bg.png',
    shop: diamonds,
    pages: ({ rewardinfo, number }) => [{ head: t('今日累计充值x元', [number]), rungs: forMoney(rewardinfo, number) }],
  }),
  RiXiaoFactory: ladderModule({
    worker: 'RiXiaoGraphWorker',
    info: 'RI_XIAO_INFO',
    claim: 'RI_XIAO_GET',
    picture: 'consume_bg.png',
    shop: diamonds,
    pages: ({ rewardinfo, number }) => [
      { head: t('今日累计消耗x砖石', [number]), rungs: forSpending('今日累计消耗x钻石', rewardinfo, number) },
    ],
  }),
  LeiXiaoFactory: ladderModule({
    worker: 'LeiXiaoGraphWorker',
    info: 'LEI_XIAO_INFO',
    claim: 'LEI_XIAO_GET',
    picture: 'consume_bg2.png',
    waiting: '前往',
    shop: royalChests,
    pages: ({ rewardinfo, number }) => [
      { head: t('累计消耗xx钻石', [number]), rungs: forSpending('累计消耗xx钻石', rewardinfo, number) },
    ],
  }),

  CaristmasRechargeFactory: ladderModule({
    worker: 'CaristmasRechargeGrpahWorker',
    info: 'CARISTMAS_RECHARGE_INFO',
    claim: 'CARISTMAS_RECHARGE_GET',
    picture: 'caristmas_recharge_bg.png',
    tabs: [t('单日充值'), t('累计充值')],
    notes: 1,
    shop: diamonds,
    help: () => [
      t('充值返利说明'),
      t('1.活动期间，已充值的玩家可在【充值送好礼】的【单日充值】和【累计充值】中领取额外奖励（仅限钻石充值）'),
    ],
    // The views follow the order of `tabs`. Both lists number their steps from 0, so `type` 0 or 1
    // has to tell the claim which list is meant.
    pages: ({ rewardlist1, rewardlist2, todayrecharge, totalrecharge, endtime }) => [
      {
        head: t('今日累计充值x元', [todayrecharge]),
        rungs: forMoney(rewardlist1, todayrecharge, 0),
        notes: [t('单日充值活动，每日24点充值，未领取奖励将通过邮箱发送')],
      },
      {
        head: t('累计充值x元', [totalrecharge]),
        rungs: forMoney(rewardlist2, totalrecharge, 1),
        notes: [closing('累计充值活动，1日24点关闭，未领取奖励将通过邮箱发送', endtime)],
      },
    ],
  }),
  HalloweenMasonryFactory: ladderModule({
    worker: 'HalloweenMasonryGraphWorker',
    info: 'HALLOWEEN_INFO',
    claim: 'HALLOWEEN_REWARD_GET',
    picture: 'halloween_masonry_bg.png',
    tabs: [t('单日消耗'), t('累计消耗')],
    notes: 1,
    waiting: '未达成',
    // No `shop` is given, so `waiting` is shown as a word and a tap on a waiting rung leads
    // nowhere.
    pages: ({ rewardlist, rewardlist2, todayrecharge, totalrecharge, endtime }) => [
      {
        head: t('今日累计消耗x砖石', [todayrecharge]),
        rungs: forSpending('今日累计消耗x砖石', rewardlist, todayrecharge, 0),
        notes: [t('单日消耗钻石奖励，每日24点重置')],
      },
      {
        head: t('累计消耗xx钻石', [totalrecharge]),
        rungs: forSpending('累计消耗xx钻石', rewardlist2, totalrecharge, 1),
        notes: [closing('活动期间消耗钻石活动，将于x点关闭', endtime)],
      },
    ],
  }),

  ContinuousRechargeFactory: ladderModule({
    worker: 'ContinuousRechargeGraphWorker',
    info: 'CONTINUOUS_RECHARGE_INFO',
    claim: 'CONTINUOUS_RECHARGE_GETREWARD',
    picture: 'con_recharge_bg.png',
    tabs: [t('X元累充', [0]), t('X元累充', [1])],
    notes: 1,
    shop: diamonds,
    asks: true,
    isReleased: true,
    // Both gears read 0 until the first reply is there.
    help: (info) => [t('连续充值说明'), t('连续充值说明内容', [info?.gear ?? 0, info?.gear2 ?? 0])],
    // Tier 0 pairs `continone` with `gear`, tier 1 `contintwo` with `gear2`, and the claim sends 1
    // or 2 as `type`. Its `id` is the day itself, so sorting the days does not change what is
    // claimed. The `tab` made here replaces the label from `tabs`.
    pages: ({ continone, contintwo, daymoney, gear, gear2 }) =>
      [continone, contintwo].map((days, tier) => ({
        tab: t('X元累充', [tier ? gear2 : gear]),
        head: rich('今日已充值', daymoney, ColorEnum.COLOR_YELLOW_TEXT),
        rungs: forDays(byDay(days), reachedOf(days), (day) => ({ id: day, type: tier + 1 })),
        notes: [t('未领取的奖励请及时领取')],
      })),
  }),
  NewContinuousRechargeFactory: ladderModule({
    worker: 'NewContinuousRechargeGraphWorker',
    info: 'NEW_CONTINUOUS_RECHARGE_INFO',
    claim: 'NEW_CONTINUOUS_RECHARGE_GET',
    claimGift: 'NEW_CONTINUOUS_RECHARGE_LOADING',
    picture: 'ncontinuousrecharge_bg.png',
    shop: diamonds,
    asks: true,
    hasClose: true,
    help: () => [
      t('提示'),
      paragraphs('新连续充值活动说明', '2.累计天数到达指定值即可领取对应奖励', '3.活动结束后，未领取的奖励将会消失，请及时领取'),
    ],
    // The grand reward, where the reply has one, comes first and is claimed with id 0 and type 1;
    // the days are claimed by index with type 0. Its `title` has to stand after the spread, or the
    // one from `forDays` would win.
    pages: ({ continone, othercontinone: luxury, daynum, reward }) => [
      {
        head: t('活动期间'),
        gift: reward,
        rungs: [
          ...(luxury
            ? [{ ...forDays([luxury], daynum, () => ({ id: 0, type: 1 }))[0], title: t('豪华奖励', [luxury.day]), isGrand: true }]
            : []),
          ...forDays(continone, daynum, (_, id) => ({ id, type: 0 })),
        ],
      },
    ],
  }),

  RecharGecourtestGraphFactory: ladderModule({
    worker: 'RecharGecourtestGraphWorker',
    info: 'LIFT_TIME_RECHARGE',
    claim: 'LIFT_TIME_RECHARGE_GET',
    picture: 'recharge_courtesy_bg.png',
    hasProgress: true,
    hasClose: true,
    shop: diamonds,
    help: () => [
      t('累充好礼说明'),
      paragraphs(
        '1.该活动不设期限，永久有效',
        '2.该活动面向所有充值，任何类型的充值金额都将计入累充',
        '3.累充金额到达指定值，即可领取对应奖励',
      ),
    ],
    pages: lifetime,
  }),

  ChestGiftFactory: ladderModule({
    ...chests,
    worker: 'ChestGiftGraphWorker',
    info: 'CHEST_GIFT_INFO',
    claim: 'CHEST_GIFT_GETREWARD',
    picture: 'chestgift_bg.png',
  }),
  OpenChestFactory: ladderModule({
    ...chests,
    worker: 'OpenChestGraphWorker',
    info: 'NEW_OPENCHEST_INFO',
    claim: 'NEW_OPENCHEST_GETREWARD',
    picture: 'openchest_bg.png',
    banner: 'openchest_banner.png',
  }),
};
