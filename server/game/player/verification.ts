// Real-name verification and phone binding. Both are asked for over the web and rewarded in the game.
import { randomInt } from 'node:crypto';
import { adultAge, Currency, Identity } from '../../../src/protocol';
import { type Commands, type Context, refuse } from '../feature';
import { sendMail } from '../mail';
import { grant } from './items';
import type { Player } from './player';

const gold = (num: number) => ({ id: Currency.gold, num });
const diamond = (num: number) => ({ id: Currency.diamond, num });
const identityReward = [gold(1000), diamond(50)];
const bindingReward = [gold(2000), diamond(100)];

const oldest = 120;
const pauseBetweenCodes = 60_000;
const codeLasts = 600_000;
const triesPerCode = 5;

/** Only the age is kept, neither name nor number; 0 while it is not verified. */
const identityOf = (player: Player) => player.part('identity', () => ({ rewarded: false, age: 0 }));

export const ageOf = (player: Player | undefined, identity: Identity): number =>
  identity === Identity.none ? adultAge : (player && identityOf(player).age) || 0;

const weights = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2];

/** Reads the age off an identity card number of 18 digits, whose last is a check digit. */
function ageOnCard(card: string, today: Date): number {
  const match = /^\d{6}(\d{4})(\d{2})(\d{2})\d{3}[\dXx]$/.exec(card);
  const sum = weights.reduce((total, weight, index) => total + weight * Number(card[index]), 0);
  if (!match || '10X98765432'[sum % 11] !== card[17].toUpperCase()) return 0;
  const [year, month, day] = match.slice(1).map(Number);
  if (new Date(year, month - 1, day).getMonth() !== month - 1) return 0;
  const isBirthdayAhead = new Date(today.getFullYear(), month - 1, day) > today;
  return today.getFullYear() - year - (isBirthdayAhead ? 1 : 0);
}

const isAge = (age: number) => age > 0 && age <= oldest;

export function verifyIdentity({ player, realm }: Context, name: string, card: string) {
  if (realm.settings.identity !== Identity.form) refuse('功能未开启');
  if (identityOf(player).age) refuse('已完成实名认证');
  if (!name.trim()) refuse('请输入真实姓名');
  const age = ageOnCard(card, new Date(realm.now()));
  if (!isAge(age)) refuse('身份证号码错误');
  identityOf(player).age = age;
  return { age, msg: '' };
}

/** The last code of each player. It is kept in no record, since the refusal of a wrong try would undo its count there. */
const codes = new WeakMap<Player, { mobile: string; code: string; sentAt: number; tries: number }>();

function checkBindable({ player, realm }: Context, mobile: string) {
  if (!realm.settings.phoneBinding) refuse('功能未开启');
  if (player.record.phonenum > 0) refuse('已绑定');
  if (!/^1\d{10}$/.test(mobile)) refuse('手机号格式错误');
}

/** No text message can be sent from here: the code is the answer's `notice`, and also scrolls over the player's screen. */
export function sendCode(context: Context, mobile: string) {
  const { player, realm } = context;
  checkBindable(context, mobile);
  const last = codes.get(player);
  if (last && realm.now() - last.sentAt < pauseBetweenCodes) refuse('操作太频繁，请稍后再试');
  const code = String(randomInt(1000, 10_000));
  codes.set(player, { mobile, code, sentAt: realm.now(), tries: 0 });
  const notice = `验证码：${code}`;
  player.push('SYSTEM_BROADCAST', { content: notice });
  return { msg: '', notice };
}

export function bindPhone(context: Context, mobile: string, code: string) {
  const { player, realm } = context;
  checkBindable(context, mobile);
  const sent = codes.get(player);
  const isValid = sent && ++sent.tries <= triesPerCode && realm.now() - sent.sentAt < codeLasts;
  if (!isValid || sent.mobile !== mobile || sent.code !== code) refuse('验证码错误');
  player.record.phonenum = 1;
  sendMail(player, realm.now(), '手机绑定奖励', '手机号绑定成功，这是给你的谢礼。', bindingReward);
  return { msg: '' };
}

export const verificationCommands: Commands = {
  BIN_DING_INFO: ({ player }) => ({ articlelist: bindingReward, oldid: player.record.phonenum > 0 ? 1 : 0 }),
  AUTH_REWARDS_INFO: () => ({ articlelist: identityReward }),
  AUTH_REWARDS_GET({ player, realm }, { id: age }) {
    const identity = identityOf(player);
    if (identity.rewarded) refuse('奖励已领取');
    if (realm.settings.identity === Identity.byPhone && isAge(age)) identity.age = age;
    if (!identity.age) refuse('请先完成实名认证');
    identity.rewarded = true;
    return { articlelist: grant(player, identityReward, realm.random) };
  },
};
