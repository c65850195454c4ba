import type { Texts } from './texts';

/** What the servers answer when something is not possible. They send the key; the client shows the text. */
export const server: Texts = {
  '服务器繁忙，请稍后再试': 'The kingdom is busy. Try again in a moment',
  '连接服务器失败，请稍后再试': 'Could not reach the kingdom. Try again in a moment',
  '登录已失效，请重新登录': 'Please log in again',
  账号在其他地方登录: 'Your account has logged in somewhere else',
  账号不存在: 'No such account',
  账号或密码错误: 'Wrong account or password',
  账号只能包含字母和数字: 'Accounts take letters and digits only',
  战斗已结束: 'This battle is over',
  房间不存在: 'There is no such room',
  不能加入自己的房间: 'You are already in your own room',

  昵称长度或字符不符合要求: 'That name is too long, too short or too odd',
  昵称已被使用: 'Somebody else has that name',
  名称长度不符: 'That name is too long or too short',
  兑换码不存在: 'We do not know that code',
  兑换码已使用: 'That code has been used',
  请输入反馈内容: 'That page is still empty',
  今日反馈次数已用完: 'That was all for today. We are still reading',
  奖励已领取: 'You have had that reward',
  奖励不可领取: 'Not yet!',

  邮件不存在: 'That letter is gone',
  附件已领取: 'You have taken what was in it',
  任务不存在: 'There is no such task',

  宝箱不存在: 'There is no chest',
  已有宝箱正在解锁: 'One lock at a time. Another chest is unlocking',
  宝箱尚未解锁: 'Still locked',
  需要激活月卡: 'That takes a monthly card',
  无法排队: 'It cannot be queued now',
  无法加速: 'It cannot be hurried now',

  尚未拥有该骰子: 'You do not own that die yet',
  尚未拥有该皮肤: 'You do not own that battlefield yet',
  尚未拥有该表情: 'You do not own that emote yet',
  尚未拥有该头像: 'You do not own that avatar yet',
  骰子数量不足: 'You need more cards of this die',
  骰子等级不足: 'The die’s level is too low',
  已达到最高等级: 'Top level already',
  已达到最高觉醒等级: 'Fully awake already',
  阵容尚未解锁: 'That line-up slot is locked',
  阵容需要五颗不同的骰子: 'A line-up takes five different dice',
  所有阵容均已解锁: 'All line-up slots are open',
};
