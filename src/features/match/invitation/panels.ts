import { CloseType, chatDice, paper, StageClosePanel } from '../../../common';
import { button, label, markup, picture } from '../../../engine';
import type { Reply } from '../../../protocol';
import { FightTypeEnum } from '../../../protocol';
import { Locale, t } from '../../../tables';
import { Countdown } from '../countdown';

/** The friend has been asked. Emits '.cancel' when the player has waited enough. */
export class InviteFightPanel extends StageClosePanel {
  constructor() {
    super({ title: t('邀请'), height: 540, closeType: CloseType.button });
    const ground = paper(this, { y: 70, across: 56, down: 220 });
    const cancel = () => this.emit('.cancel');
    picture(ground, { src: 'scene/about_friends.png', centerX: 0, y: 14 });
    label(ground, { look: 'paperTitle', text: t('等待玩家加入战斗'), centerX: 0, y: 164 });
    const countdown = new Countdown(ground, { centerX: 0, y: 220 });
    countdown.on('.complete', cancel);
    countdown.start(30);
    button(this.body, { look: 'blue', text: t('取消'), centerX: 0, bottom: 48, onTap: cancel });
    this.btnClose.on('tap', cancel);
  }
}

/** A friend asks for a battle. Emits '.accept' or '.refuse'. */
export class ReceiveFightPanel extends StageClosePanel {
  private readonly countdown = new Countdown(this.body, { centerX: 0, y: 384 });
  private readonly buttons;

  constructor({ fighttype, playername, userdice }: Reply<'FRIEND_INVITE_PUSH'>) {
    super({ title: t('邀请'), height: 610, closeType: CloseType.button });
    const refuse = () => this.emit('.refuse');
    const key = fighttype === FightTypeEnum.PVP_FIGHT ? '邀请好友玩对战' : '邀请好友玩协同';
    const text = Locale.getHtmlString(key, ['#a7ffce', playername]);
    markup(this.body, {
      look: 'heading',
      size: 28,
      text,
      width: 560,
      centerX: 0,
      y: 62,
      height: 100,
      align: 'center',
      valign: 'middle',
      wrap: true,
    });
    const ground = paper(this, { y: 170, across: 40, down: 420 });
    label(ground, { look: 'paper', text: t('对方出战阵容'), centerX: 0, y: 12 });
    chatDice(ground, userdice, { y: 68, space: 18 });
    this.countdown.on('.complete', refuse);
    this.countdown.start(20);
    this.buttons = [
      button(this.body, { look: 'red', text: t('拒绝'), centerX: -140, bottom: 60, onTap: refuse }),
      button(this.body, { look: 'green', text: t('同意'), centerX: 140, bottom: 60, onTap: () => this.emit('.accept') }),
    ];
    this.btnClose.on('tap', refuse);
  }

  /** The player has said yes; only leaving takes it back. */
  accepted(): void {
    this.countdown.stop();
    for (const one of this.buttons) one.disabled = true;
  }
}
