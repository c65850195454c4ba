/*
 * Draws the mailbox: a list of letters, a button to delete them all, and a note for when there are
 * none. `MailboxPanel.setInfo` hands the letters to the list, whose rows draw themselves through
 * `show`. A row's look follows from two fields, the reading state and whether there is a gift. The
 * panel sends nothing itself; the list and the button are public for its user to listen to.
 */
import { EmptyNote, TitleBasePanel } from '../../common';
import { button, label, list, Node, picture, type Row } from '../../engine';
import { MailState, type Message } from '../../protocol';
import { ColorEnum, t } from '../../tables';

/**
 * The entry type of the list, exported so that other code can name it without knowing the message.
 */
export type Mail = Message<'MailInfo'>;

interface Style {
  frame: string;
  icon: string;
  giftIcon: string;
  text: string;
  color: string;
}

/** Indexed by `MailState`. */
const styles: Style[] = [
  {
    frame: 'email/rectangle.png',
    icon: 'email/unread_email.png',
    giftIcon: 'email/tubiao2.png',
    text: '未查看',
    color: ColorEnum.COLOR_RED_TEXT,
  },
  {
    frame: 'email/rectangle.png',
    icon: 'email/read_email2.png',
    giftIcon: 'email/tubiao2.png',
    text: '未领取',
    color: ColorEnum.COLOR_YELLOW_TEXT,
  },
  {
    frame: 'email/receive_small.png',
    icon: 'email/read_email2.png',
    giftIcon: 'email/tubiao1.png',
    text: '已领取',
    color: ColorEnum.COLOR_WHITE,
  },
];

/**
 * `show` sets every part that depends on the mail, so nothing of an earlier mail remains if a row
 * is given another one.
 */
export class MailBoxElement extends Node implements Row<Mail> {
  private readonly frame = picture(this, { slice: '14,14,14,14', width: 606, height: 126 });
  private readonly icon = picture(this, { x: 26, y: 25, width: 76, height: 72, fit: 'grow' });
  private readonly dot = picture(this, { src: 'hall/newtips.png', x: 86, y: 14, scale: 0.9 });
  private readonly titleTxt = label(this, { look: 'paper', size: 26, x: 124, y: 14, width: 340, height: 36, overflow: 'shrink' });
  private readonly senderTxt = label(this, { look: 'paperSmall', size: 20, x: 124, y: 52 });
  private readonly timeTxt = label(this, { look: 'paperSmall', x: 124, y: 82, alpha: 0.7 });
  private readonly stateTxt = label(this, {
    look: 'amount',
    width: 120,
    height: 122,
    right: 16,
    align: 'center',
    valign: 'middle',
  });

  constructor(parent: Node) {
    super(parent, { width: 606, height: 126 });
    this.stateTxt.overflow = 'shrink';
  }

  show({ isread, ishas, title, stype, time }: Mail): void {
    // A state without an entry in `styles` is drawn like a finished mail. The dimming below tests
    // `isread` itself, so such a row keeps its full opacity.
    const { frame, icon, giftIcon, text, color } = styles[isread] ?? styles[MailState.done];
    this.frame.src = frame;
    // The gift icon takes precedence over the envelope; for an unread gift only the dot, the state
    // text and its colour tell that it is unread.
    this.icon.src = ishas === 1 ? giftIcon : icon;
    this.dot.visible = isread === MailState.unread;
    // Finished mails are dimmed whether or not they had a gift.
    this.alpha = isread === MailState.done ? 0.5 : 1;
    this.titleTxt.text = title;
    this.senderTxt.text = t('发件人x', [stype]);
    this.timeTxt.text = t('x天后自动删除', [time]);
    // The state text speaks of the gift, so a mail without one shows none, even when it is unread.
    this.stateTxt.text = ishas === 1 ? t(text) : '';
    this.stateTxt.color = color;
  }
}

/** All mails as the server lists them. */
export class MailboxPanel extends TitleBasePanel {
  readonly mails = list<Mail>(this.body, {
    x: 25,
    y: 40,
    width: 606,
    height: 806,
    space: 11,
    row: (parent) => new MailBoxElement(parent),
  });
  /**
   * Both this note and the delete button start hidden, so an empty mailbox is not announced before
   * the first list has arrived.
   */
  private readonly nothing = new EmptyNote(this.body, t('暂无邮件'), { visible: false });
  readonly btnDelete = button(this.body, {
    look: 'red',
    text: t('一键删除'),
    width: 270,
    centerX: 0,
    bottom: 26,
    visible: false,
  });

  constructor() {
    super({ height: 964, title: t('邮件') });
  }

  /**
   * Replaces the whole list. The button and the note exclude each other: one letter is enough to
   * show the button, and an empty list shows the note.
   */
  setInfo(mails: Mail[]): void {
    this.mails.items = mails;
    this.btnDelete.visible = mails.length > 0;
    this.nothing.visible = !mails.length;
  }
}
