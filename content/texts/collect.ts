/*
 * Supplies the wording of the seasonal little games, looked up by Chinese keys. A bare string
 * gives only the English; a pair gives the Chinese and then the English. Keys are identifiers and
 * may differ from the text shown: the key `2.本活动仅开放7天` displays `2.活动持续开放7天`, so correct the
 * wording in the value and leave the key alone. Numbers in braces are places for values filled in
 * later, and `#p` stands between the numbered points of the long explanations. Coloured parts are
 * wrapped by `span` while the table is being built.
 */
import type { Texts } from './texts';

const span = (index: number, text: string) => `|@span color='{${index}}'@|${text}|@/span@|`;

/** Little games: riddles, words, a jigsaw, legends, a wishing tree and fortune sticks. */
export const collect: Texts = {
  元宵灯谜说明: 'About the riddles',
  元宵灯谜说明内容: [
    '1.灯谜每天开放一场，开放后即可作答。#p2.累计答对一定数量，即可领取对应奖励。#p3.答对最多的三位玩家进入排行榜，答对数量相同时用时短者优先。#p4.每场共有120秒，超时视为放弃，已答对的题目仍然有效。',
    '1. There is one quiz a day.#p2. Right answers add up to rewards.#p3. The three brightest heads stand on the podium. If two know equally much, the quicker one wins.#p4. You have 120 seconds for all of it. When time runs out, what you got right still counts.',
  ],
  答题提示: [`每场共10题，总答题时间${span(0, '120秒')}，超时则立即结束`, `Ten riddles, ${span(0, '120 seconds')}, one try`],
  答题状态: [`{0} ${span(1, '{2}')}`, `{0} ${span(1, '{2}')}`],
  谜题准备中: 'The lanterns are being lit',
  谜题解答中: ['谜题解答中', 'Open for another'],
  谜题活动即将结束: ['今日谜题活动即将结束', 'All done. Fresh riddles tomorrow!'],
  开始答题: 'Begin',
  结束答题: 'Stop',
  结束答题1: [
    '你确定要结束答题吗？结束后将立即退出本轮答题，已答对题目正常计算',
    'Stop here? You get one try a day, but what you solved counts.',
  ],
  下一题: 'Next',
  请先作答该题: 'Answer this one first',
  选出正确答案: ['请从下列答案中选出正确答案：', 'Pick the right answer:'],
  第X题: ['第{0}/{1}题', 'Riddle {0} of {1}'],
  已作答: 'Answered',
  已答对题数: [`已答对：${span(0, '{1}题')}`, `Right: ${span(0, '{1}')}`],
  当前已答对X: ['当前已答对：{0}题', 'Right so far: {0}'],
  共答对X: ['共答对：{0}', 'Right: {0}'],
  共答对X题: ['共答对：{0}题', 'Right: {0}'],
  x题: ['{0}题', '{0} right'],
  剩余题目X: ['剩余题目：{0}题', 'To go: {0}'],
  总计时: [`总计时：${span(0, '{1}')}`, `Time left: ${span(0, '{1}')}`],
  总用时X: ['总用时：{0}', 'Time: {0}'],
  总用时X秒: ['总用时：{0}秒', 'Time: {0}s'],
  时间到: 'Time’s up',
  作答时间已到: ['你的作答时间已到！', 'The lanterns are out!'],
  恭喜答完所有题目: ['恭喜答完所有题目！', 'All ten answered. Bravo!'],
  点错了: 'Not yet',

  新年集字活动说明: ['活动说明', 'Words for Chests'],
  新年集字活动说明内容: [
    '1.每天的对战都有机会掉落字。#p2.集齐一组字，即可兑换对应奖励。#p3.可以开启或关闭兑换提醒，关闭后不再显示红点。#p4.活动结束后，剩余的字将换算成金币发放。',
    '1. Battles drop words.#p2. Complete a phrase and trade it for its chest.#p3. Untick the reminder and the red dot leaves you in peace.#p4. Words left over at the end turn into gold.',
  ],
  集字结束奖励处理: ['活动结束后，剩余未兑换的字将换算成金币，直接发放至您的账户', 'Words left over at the end turn into gold'],
  兑换提醒: 'Remind me',
  剩余兑换: [`剩余兑换：${span(0, '{1}')}`, `Trades left: ${span(0, '{1}')}`],
  已兑完: 'All gone',
  确定兑换提示: [`你确定要用这些字兑换成${span(0, '{1}')}吗？`, `Trade these words for ${span(0, '{1}')}?`],
  数量不足兑换提示: [
    `数量不足无法兑换（${span(0, '对战可以获得所需的字')}）`,
    `A word is still missing (${span(0, 'battles drop them')})`,
  ],

  元旦贴彩: ['活动说明', 'A Kingdom in Pieces'],
  '1.活动期间，每完成一个拼图任务，即可点亮对应拼图，并可领取对应进度奖励': [
    '1.活动期间，每完成一个拼图任务，即可点亮对应拼图，并可领取对应的拼图进度奖励',
    'Every task you finish brings a piece of the picture to life, and pieces add up to rewards.',
  ],

  '1.每解锁指定数量的传说骰子，都可领取对应奖励': [
    '1.每解锁一定数量的传说骰子，即可领取对应奖励',
    '1. Each new legend in your collection brings you closer to a reward.',
  ],
  '2.本活动仅开放7天': ['2.活动持续开放7天', '2. You have seven days.'],
  '3.活动结束后，未领取的奖励将会作废，请及时领取': '3. Unclaimed rewards are gone when it ends.',
  已解锁数量x: [`已解锁数量：${span(0, '{1}')}`, `Legends: ${span(0, '{1}')}`],
  需要解锁数量x: [`需要解锁数量：${span(0, '{1}')}`, `Legends needed: ${span(0, '{1}')}`],
  再解锁x个即可领取下档奖励: [`再解锁${span(0, '{1}')}个即可领取下档奖励`, `${span(0, '{1}')} more for the next reward`],

  圣诞许愿: 'A Wish for You',
  圣诞许愿树: 'Wishing Tree',
  开始许愿: 'Make a wish',
  刷新许愿: ['换个心愿', 'Another wish'],
  '当前奖励不可领取！': 'The tree needs a moment. Come back soon!',
  '所有奖励已领取完！': 'That was the last wish for today',
  再过XXXX就可以再次许愿了: [`${span(0, '{1}')}后就可以再次许愿了`, `Next wish in ${span(0, '{1}')}`],
  累计在线x分钟: ['累计在线{0}分钟', '{0} minutes online'],
  '每天累计在线到达一定时长，即可许愿并领取奖励': [
    '每天累计在线到达一定时长，即可许愿并领取对应奖励',
    'Stay a while each day and your wish comes true',
  ],

  幸运签: 'Fortune sticks',
  幸运商店: 'Lucky shop',
  立即解签: 'Read it',
  再开一次: 'Once more',
  已开启: 'Done for today',
  还有奖励没有领取: ['还有奖励没有领取哦', 'Take your present first'],
  吉祥幸运签说明: ['吉祥幸运签说明', 'Fortune Sticks'],
  吉祥幸运签说明内容: [
    '1.每天最多可开启2个幸运签，开出的幸运签还有幸运奖励可领取#p2.幸运商店每天都有免费宝箱，同时还提供各种幸运礼包',
    '1. Shake out up to two sticks a day. Each brings a present.#p2. The lucky shop has a free gift every day, and packs at friendly prices.',
  ],
  重置倒计时x: [`重置倒计时：${span(0, '{1}')}`, `New sticks in ${span(0, '{1}')}`],
  吉祥商店免费礼物领取: ['活动期间，每天都有免费礼物哦！', 'A free present, every day!'],
  原价符号价格: ['原价：￥{0}', 'Before: ¥{0}'],
  请先购买基础礼包: ['请先购买吉祥小礼包', 'The Little Lucky Pack comes first'],
  元旦幸运签说明: ['元旦幸运签', 'Fortune Sticks'],
  元旦幸运签说明内容: [
    '1.活动期间，每天可开启2个幸运签，领取一次元旦礼，并有幸运商店中的特价商品供玩家购买#p2.幸运签、元旦礼、幸运商店每天零点刷新',
    '1. Two sticks and a little present every day, and bargains in the lucky shop.#p2. Everything is fresh at midnight.',
  ],
  新年礼: ['元旦礼', 'New Year’s gift'],
  幸运商店刷新提示: ['刷新后展示神秘商品哦！', 'Refresh to see the secret goods!'],
};
