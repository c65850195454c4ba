import { Currency, MailState } from '../../src/protocol';
import { DataBase, parseRewards } from '../../src/tables';
import { type Commands, type RedDots, refuse } from './feature';
import { amountOf, grant, type Item, take } from './player/items';
import type { Player } from './player/player';

interface Mail {
  lid: number;
  title: string;
  content: string;
  stype: string;
  articlelist: Item[];
  /** A `MailState`. */
  isread: number;
  until: number;
}

const lifetime = 30 * 86_400_000;

const boxOf = (player: Player) => player.part('mails', () => ({ last: 0, list: [] as Mail[], welcomed: false }));

const choiceChests = () => DataBase.getTableByName('article').filter((row) => row.isChoiceChest);
/** Whether a letter still holds a choice chest. It does not expire then: the chest may have been paid for and is nowhere else. */
const awaitsChoice = ({ isread, articlelist }: Mail) =>
  isread !== MailState.done && articlelist.some(({ id }) => DataBase.getElementById('article', id)?.isChoiceChest);
const expiryOf = (mail: Mail, now: number) => (awaitsChoice(mail) ? now + lifetime : mail.until);

function mailsOf(player: Player, now: number) {
  const box = boxOf(player);
  if (!box.welcomed) {
    box.welcomed = true;
    sendMail(player, now, '欢迎来到骰子王国', '带上你的骰子，别把怪物放进门。这点心意请收下。', [
      { id: Currency.gold, num: 1000 },
      { id: Currency.diamond, num: 100 },
    ]);
  }
  // Choice chests, wherever they were won, are moved to the mailbox: the player makes the choice there.
  for (const { id } of choiceChests()) {
    while (amountOf(player, id) > 0) {
      take(player, id, 1);
      sendMail(player, now, '自选宝箱', '这个宝箱由你做主：挑出你最想要的骰子吧。', [{ id, num: 1 }]);
    }
  }
  box.list = box.list.filter((mail) => expiryOf(mail, now) > now);
  return box;
}

export function sendMail(player: Player, now: number, title: string, content: string, articlelist: Item[] = []) {
  const box = boxOf(player);
  box.list.unshift({
    lid: ++box.last,
    title,
    content,
    stype: '骰子王国',
    articlelist,
    isread: MailState.unread,
    until: now + lifetime,
  });
}

/** What a letter holds, with the player's picks in place of one choice chest. Further ones come as new letters. */
function withChoice(items: Item[], picks: number[]): Item[] {
  const chests = choiceChests();
  const first = items.find((item) => chests.some(({ id }) => id === item.id));
  const chest = chests.find(({ id }) => id === first?.id);
  if (!first || !chest) return items;
  const offers = parseRewards(chest.ids);
  const chosen = [...new Set(picks)].flatMap((place) => offers[place] ?? []);
  if (chosen.length !== chest.type) refuse('请先选择奖励');
  return [...items.filter((item) => item !== first), { id: first.id, num: first.num - 1 }, ...chosen];
}

const shown = (mail: Mail, now: number) => ({
  ...mail,
  time: Math.ceil((expiryOf(mail, now) - now) / 86_400_000),
  ishas: mail.articlelist.length > 0 ? 1 : 0,
});

const mailOf = (player: Player, now: number, lid: number) =>
  mailsOf(player, now).list.find((mail) => mail.lid === lid) ?? refuse('邮件不存在');

export const mailCommands: Commands = {
  MAIL_HOME: ({ player, realm }) => ({ maillist: mailsOf(player, realm.now()).list.map((mail) => shown(mail, realm.now())) }),
  MESSAGE_READ({ player, realm }, { lid }) {
    const mail = mailOf(player, realm.now(), lid);
    mail.isread ||= mail.articlelist.length > 0 ? MailState.read : MailState.done;
    return { mailinfo: shown(mail, realm.now()) };
  },
  EMAIL_AWARD({ player, realm }, { lid, intlist }) {
    const mail = mailOf(player, realm.now(), lid);
    if (mail.isread === MailState.done || mail.articlelist.length === 0) refuse('附件已领取');
    const items = withChoice(mail.articlelist, intlist);
    mail.isread = MailState.done;
    return { articlelist: grant(player, items, realm.random) };
  },
  MAIL_EMPTY({ player, realm }) {
    const box = mailsOf(player, realm.now());
    // Letters that still hold something for the player stay.
    box.list = box.list.filter((mail) => mail.isread !== MailState.done);
  },
  DELETE_SINGLE_MESSAGE({ player, realm }, { lid }) {
    const mail = mailOf(player, realm.now(), lid);
    if (mail.isread !== MailState.done) refuse('奖励未领取无法删除');
    const box = boxOf(player);
    box.list = box.list.filter((other) => other !== mail);
  },
};

export const mailDots: RedDots = {
  /** Changes with every letter, so that an open mailbox hears of it. */
  Mail_Tip({ player, realm }) {
    const { list, last } = mailsOf(player, realm.now());
    return list.some(({ isread }) => isread === MailState.unread) && last;
  },
};
