import { CloseType, DiceIcon, paper, StageClosePanel } from '../../../common';
import { button, label, markup, row } from '../../../engine';
import { DiceEntity } from '../../../model';
import type { Reply } from '../../../protocol';
import { FightTypeEnum, Locale, t } from '../../../tables';
import { Countdown } from '../countdown';

/** The friend has been asked. Emits '.cancel' when the player has waited enough. */
export class InviteFightPanel extends StageClosePanel {
  constructor() {
    super({ title: t('提示'), height: 460, closeType: CloseType.button });
    paper(this, { y: 70, across: 56, down: 230 });
    const cancel = () => this.emit('.cancel');
    label(this.body, {
      look: 'paperTitle',
      text: t('等待玩家加入战斗'),
      width: 540,
      centerX: 0,
      y: 105,
      align: 'center',
      wrap: true,
    });
    const countdown = new Countdown(this.body, { centerX: 0, y: 190 });
    countdown.on('.complete', cancel);
    countdown.start(30);
    button(this.body, { look: 'blue', text: t('取消'), centerX: 0, bottom: 60, onTap: cancel });
    this.btnClose.on('tap', cancel);
  }
}

/** A friend asks for a battle. Emits '.accept' or '.refuse'. */
export class ReceiveFightPanel extends StageClosePanel {
  private readonly countdown = new Countdown(this.body, { centerX: 0, y: 375 });
  private readonly buttons;

  constructor({ fighttype, playername, userdice }: Reply<'FRIEND_INVITE_PUSH'>) {
    super({ title: t('邀请'), height: 610, closeType: CloseType.button });
    const refuse = () => this.emit('.refuse');
    const key = fighttype === FightTypeEnum.PVP_FIGHT ? '邀请好友玩对战' : '邀请好友玩协同';
    const text = Locale.getHtmlString(key, ['#a7ffce', playername]);
    markup(this.body, { look: 'heading', size: 28, text, width: 560, centerX: 0, y: 75, align: 'center', wrap: true });
    label(this.body, { look: 'caption', text: t('对方出战阵容'), centerX: 0, y: 190 });
    const dice = row(this.body, { space: 18, centerX: 0, y: 235 });
    for (const { diceid, level, awaken: awakennum } of userdice) {
      new DiceIcon(dice).setInfo(Object.assign(new DiceEntity(), { diceid, level, awakennum }));
    }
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
