/*
 * Connects the mailbox panel to the server: taps become requests, and the replies fill the panel
 * or open one letter. The list is not changed locally; after a successful deletion, reading or
 * award it is asked for again, and the MAIL_HOME reply redraws it. Claiming puts a hold on the
 * shared chest reveals, which ends with the accepted answer, a refusal, a reconnection or the
 * removal of this worker.
 */
import { addMsg, ChoiceChestPanel, chestReveals, entityOf, getArticle, onAccepted } from '../../common';
import { GraphWorker } from '../../framework';
import { onLit, onReconnection, onReply, send } from '../../model';
import { MailState, type Reply } from '../../protocol';
import { t } from '../../tables';
import type { Mail, MailboxPanel } from './mailboxPanel';
import { MessageContent } from './messageContent';

export class MailboxGraphWorker extends GraphWorker<MailboxPanel> {
  constructor(panel: MailboxPanel) {
    super('MailboxGraphWorker', panel);
    onReply(this, 'MAIL_HOME', ({ maillist }) => panel.setInfo(maillist));
    // Shared by both kinds of deletion. With a status other than 0 the list stays as it is.
    const changed = ({ status }: Reply<'MAIL_EMPTY'> | Reply<'DELETE_SINGLE_MESSAGE'>) => status === 0 && this.refresh();
    onReply(this, 'MAIL_EMPTY', changed);
    onReply(this, 'DELETE_SINGLE_MESSAGE', changed);
    onReply(this, 'MESSAGE_READ', ({ status, mailinfo }) => {
      if (status !== 0 || !mailinfo) return;
      this.refresh();
      new MessageContent(
        mailinfo,
        (mail) => this.discard(mail),
        (mail) => this.claim(mail),
      ).openAlone();
    });
    const onRefused = () => chestReveals.release(this);
    const onUnpacked = ({ articlelist }: Reply<'EMAIL_AWARD'>) => {
      chestReveals.release(this);
      this.refresh();
      getArticle(articlelist);
    };
    onAccepted(this, 'EMAIL_AWARD', onUnpacked, { onRefused });
    // The answer to a claim may have been lost with the connection and can then no longer end the
    // hold.
    onReconnection(this, () => {
      chestReveals.release(this);
      this.refresh();
    });
    onLit(this, 'Mail_Tip', () => this.refresh());
    panel.mails.on('pick', ({ lid }: Mail) => send('MESSAGE_READ', { lid }));
    panel.btnDelete.on('tap', () => send('MAIL_EMPTY'));
  }

  override onRemove(): void {
    chestReveals.release(this);
  }

  refresh(): void {
    send('MAIL_HOME');
  }

  private discard({ lid, isread }: Mail): void {
    // The letter's window offers deletion whatever its state, so the state is checked here.
    if (isread === MailState.done) send('DELETE_SINGLE_MESSAGE', { lid });
    else addMsg(t('奖励未领取无法删除'));
  }

  /** If a choice chest is attached, the player first chooses from it. */
  private claim({ lid, isread, ishas, articlelist }: Mail): void {
    // Goes on with a letter that has attachments and is not done yet.
    if (isread === MailState.done || ishas !== 1) return;
    const chest = articlelist.find((item) => entityOf(item).article?.isChoiceChest);
    if (chest) new ChoiceChestPanel(chest, (intlist) => this.unpack(lid, intlist)).openAlert();
    else this.unpack(lid);
  }

  /** The chests in a letter are pushed one by one before the answer. Held until then, they are revealed as one. */
  private unpack(lid: number, intlist?: number[]): void {
    // Nothing would release them if the mailbox was closed before.
    if (this.factory?.isStart) chestReveals.hold(this);
    send('EMAIL_AWARD', { lid, intlist }, true);
  }
}
