/*
 * Turns taps and list events of the invitation panel into server commands and draws the replies
 * back into it. Requests start at `startup`, which asks for the invitation info; its accepted
 * reply runs `showInfo`. Each accepted claim, binding or friend request runs `startup` again, so
 * the panel is redrawn from a new reply and not patched by hand. The handlers keep no copy of the
 * info: they read it through `latest` and must cope with its absence.
 */
import { addMsg, getArticle, onAccepted, showGiftReward } from '../../../common';
import { GraphWorker } from '../../../framework';
import { latest, onNewDay, onReconnection, onReply, redDots, send, userInfo } from '../../../model';
import { InviteCodeState, type Message, RewardState } from '../../../protocol';
import { t } from '../../../tables';
import { codeStateTexts, type Invited, type InviteFriendPanel, InviteSharePanel, type Task } from './panels';

type ChangeCommand =
  'INVITATION_INVITE_GET_REWARDS' | 'INVITATION_BIND_GET_REWARDS' | 'INVITATION_DAY_GET_REWARDS' | 'FRIEND_APPLY';

export class InviteFriendGraphWorker extends GraphWorker<InviteFriendPanel> {
  constructor(panel: InviteFriendPanel) {
    super('InviteFriendGraphWorker', panel);
    onAccepted(this, 'INVITATION_FRIEND_INFO', () => this.showInfo());
    this.askAfter('INVITATION_INVITE_GET_REWARDS', getArticle);
    this.askAfter('INVITATION_DAY_GET_REWARDS', getArticle);
    this.askAfter('INVITATION_BIND_GET_REWARDS', (items) => {
      const gifts = showGiftReward(items);
      // `showGiftReward` may return nothing, so the text is replaced only when there is something
      // to put it on.
      if (gifts) gifts.contentText = t('恭喜完成绑定！获得奖励如下');
    });
    this.askAfter('FRIEND_APPLY');
    onReply(this, 'NEW_TIP', () => this.showTip());
    onReconnection(this, () => this.startup());
    onNewDay(this, () => this.startup());
    panel.norTab.on('.select', () => this.showInfo());
    panel.btnInvite.on('tap', () => this.share());
    panel.daily.on('.select', () => {
      if (latest('INVITATION_FRIEND_INFO')?.rewards?.state === RewardState.ready) send('INVITATION_DAY_GET_REWARDS');
    });
    panel.gifts.on('.click', ({ id, status }: Task) => {
      // A task still waiting for invitations opens the share card; any other status sends the
      // claim with the task's id.
      if (status === RewardState.waiting) this.share();
      else send('INVITATION_INVITE_GET_REWARDS', { id });
    });
    panel.bind.btnBind.on('tap', () => this.bind());
    panel.invited.on('.click', ({ serveruid }: Invited) => send('FRIEND_APPLY', { longlist: [serveruid] }));
  }

  startup(): void {
    send('INVITATION_FRIEND_INFO');
  }

  private askAfter(command: ChangeCommand, reward?: (items: Message<'ArticleInfo'>[]) => void): void {
    onAccepted(this, command, (reply) => {
      // The replies of these commands differ in shape, so the articles are passed on only where
      // the reply has them.
      if ('articlelist' in reply) reward?.(reply.articlelist);
      this.startup();
    });
  }

  private showInfo(): void {
    const info = latest('INVITATION_FRIEND_INFO');
    if (info) this.base.setInfo(info);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('INVITATION_TIP_ID'));
  }

  private bind(): void {
    // A missing or unknown state counts as open. A state with a hint ends in that message,
    // whatever was typed; otherwise a code is needed before anything is sent.
    const { hint } =
      codeStateTexts[latest('INVITATION_FRIEND_INFO')?.bindingstate ?? InviteCodeState.open] ??
      codeStateTexts[InviteCodeState.open];
    const { text: str } = this.base.bind.code;
    if (hint) addMsg(t(hint));
    else if (str) send('INVITATION_BIND_GET_REWARDS', { str });
    else addMsg(t('请输入邀请码'));
  }

  private share(): void {
    const info = latest('INVITATION_FRIEND_INFO');
    if (!info) return;
    new InviteSharePanel(info, userInfo).openAlert();
    send('STATISTICS_INVITEFRIEND');
  }
}
