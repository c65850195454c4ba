import { currency } from './currency';
import { type Commands, refuse } from './feature';
import { grant, type Item } from './items';
import type { Player } from './player';

interface Mail {
  lid: number;
  title: string;
  content: string;
  stype: string;
  articlelist: Item[];
  /** 0 unread, 1 read, 2 nothing left to claim. */
  isread: 0 | 1 | 2;
  until: number;
}

const kept = 30 * 86_400_000;

const mailsOf = (player: Player, now: number) => {
  const box = player.part('mails', () => ({ last: 0, list: [] as Mail[], welcomed: false }));
  if (!box.welcomed) {
    box.welcomed = true;
    sendMail(player, now, '欢迎来到骰子王国', '带上你的骰子，别把怪物放进门。这点心意请收下。', [
      { id: currency.gold, num: 1000 },
      { id: currency.diamond, num: 100 },
    ]);
  }
  box.list = box.list.filter((mail) => mail.until > now);
  return box;
};

export function sendMail(player: Player, now: number, title: string, content: string, articlelist: Item[] = []) {
  const box = player.part('mails', () => ({ last: 0, list: [] as Mail[], welcomed: true }));
  box.list.unshift({ lid: ++box.last, title, content, stype: '骰子王国', articlelist, isread: 0, until: now + kept });
}

const shown = (mail: Mail, now: number) => ({
  ...mail,
  time: Math.ceil((mail.until - now) / 86_400_000),
  ishas: mail.articlelist.length > 0 ? 1 : 0,
});

const mailOf = (player: Player, now: number, lid: number) =>
  mailsOf(player, now).list.find((mail) => mail.lid === lid) ?? refuse('邮件不存在');

export const mailCommands: Commands = {
  MAIL_HOME: ({ player, realm }) => ({ maillist: mailsOf(player, realm.now()).list.map((mail) => shown(mail, realm.now())) }),
  MESSAGE_READ({ player, realm }, { lid }) {
    const mail = mailOf(player, realm.now(), lid);
    mail.isread ||= mail.articlelist.length > 0 ? 1 : 2;
    return { mailinfo: shown(mail, realm.now()) };
  },
  EMAIL_AWARD({ player, realm }, { lid }) {
    const mail = mailOf(player, realm.now(), lid);
    if (mail.isread === 2 || mail.articlelist.length === 0) refuse('附件已领取');
    mail.isread = 2;
    return { articlelist: grant(player, mail.articlelist, realm.random) };
  },
  MAIL_EMPTY({ player, realm }) {
    const box = mailsOf(player, realm.now());
    // What still holds something for the player stays.
    box.list = box.list.filter((mail) => mail.isread === 0 || (mail.isread === 1 && mail.articlelist.length > 0));
  },
  DELETE_SINGLE_MESSAGE({ player, realm }, { lid }) {
    const mail = mailOf(player, realm.now(), lid);
    const box = mailsOf(player, realm.now());
    box.list = box.list.filter((other) => other !== mail);
  },
};
