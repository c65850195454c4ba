import { CloseType, chatDice, Hourglass, paper, StageClosePanel, type WindowOptions } from '../../../common';
import { type Button, button, label, markup, type Node, picture } from '../../../engine';
import { app } from '../../../framework';
import type { Reply } from '../../../protocol';
import { FightTypeEnum } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';

/** Whether a reveal or a level-up screen covers all windows. */
const isCovered = () => (app.topEffectLayer.children as Node[]).some(({ touchable, visible }) => touchable && visible);

/** One side of an invitation. Closing it and letting its time run out both emit `giveUp`; only the controller removes it. */
export abstract class CountdownPanel extends StageClosePanel {
  protected readonly countdown = new Hourglass(null, { centerX: 0 });
  protected readonly buttons: Button[] = [];

  constructor(
    options: WindowOptions,
    seconds: number,
    private readonly giveUp: string,
  ) {
    super({ ...options, closeType: CloseType.button });
    this.countdown.on('.complete', () => this.dismiss());
    this.countdown.start(seconds, isCovered);
  }

  /** The battle is agreed on: nothing is left to answer or to wait for. */
  settle(): void {
    this.countdown.stop();
    for (const one of this.buttons) one.disabled = true;
  }

  /** Its time must not run out while it disappears. */
  override closePanel(): void {
    this.countdown.stop();
    super.closePanel();
  }

  protected override dismiss(): void {
    this.emit(this.giveUp);
  }
}

/** Waits for the friend's answer. Emits '.cancel' when the player gives up or the time is over. */
export class InviteFightPanel extends CountdownPanel {
  constructor() {
    super({ title: t('提示'), height: 540 }, 30, '.cancel');
    const ground = paper(this, { y: 70, insetX: 56, insetY: 220 });
    picture(ground, { src: 'scene/about_friends.png', centerX: 0, y: 14 });
    label(ground, { look: 'paperTitle', text: t('等待玩家加入战斗'), centerX: 0, y: 164 });
    ground.add(this.countdown).y = 220;
    this.buttons.push(button(this.body, { look: 'blue', text: t('取消'), centerX: 0, bottom: 48, onTap: () => this.dismiss() }));
  }
}

/** A friend asks for a battle. Emits '.accept' or '.refuse'. */
export class ReceiveFightPanel extends CountdownPanel {
  constructor({ fighttype, playername, userdice }: Reply<'FRIEND_INVITE_PUSH'>) {
    super({ title: t('好友邀请'), height: 610 }, 20, '.refuse');
    const key = fighttype === FightTypeEnum.PVP_FIGHT ? '邀请好友玩对战' : '邀请好友玩协同';
    const text = Locale.getHtmlString(key, [ColorEnum.COLOR_GREEN_TEXT, playername]);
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
    const ground = paper(this, { y: 170, insetX: 40, insetY: 420 });
    label(ground, { look: 'paper', text: t('对方出战阵容'), centerX: 0, y: 12 });
    chatDice(ground, userdice, { y: 68, space: 18 });
    this.body.add(this.countdown).y = 384;
    this.buttons.push(
      button(this.body, { look: 'red', text: t('拒绝'), centerX: -140, bottom: 60, onTap: () => this.dismiss() }),
      button(this.body, { look: 'green', text: t('同意'), centerX: 140, bottom: 60, onTap: () => this.emit('.accept') }),
    );
  }
}
