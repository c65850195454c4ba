/*
 * Builds the dialogs for joining and creating rooms and turns taps into events, leaving requests
 * to the modules and workers that listen. RoomPanel holds the keypad and the choice of mode as two
 * tabs and exposes both for its module. JoinRoomPanel shows the keypad alone, and NewRoomPanel
 * offers just the two choices as buttons.
 */
import { CloseType, norTabs, paper, StageClosePanel } from '../../../common';
import { button, label, Node, picture } from '../../../engine';
import { userInfo } from '../../../model';
import { FightTypeEnum } from '../../../protocol';
import { t } from '../../../tables';
import { CodePad } from './codePad';

/** Emits '.create' with the kind of battle. */
class CreateRoomTabContainer extends Node {
  private readonly triesTxt;

  constructor() {
    super(null, { width: 600, height: 660 });
    const words = { x: 290, width: 246, align: 'center', overflow: 'shrink' } as const;
    // Returns the button so that labels can be laid on it; the tap passes on the kind of battle it
    // was built with.
    const mode = (fighttype: number, skin: string, y: number) =>
      button(this, { skin, centerX: 0, y, onTap: () => this.emit('.create', fighttype) });
    const pvp = mode(FightTypeEnum.PVP_FIGHT, 'room/btn_pvp.png', 20);
    label(pvp, { look: 'yellow', size: 46, text: t('对战模式'), y: 58, ...words });
    const pve = mode(FightTypeEnum.PVE_FIGHT, 'room/btn_pve.png', 240);
    label(pve, { look: 'blue', size: 46, text: t('协同模式'), y: 40, ...words });
    this.triesTxt = label(pve, { look: 'blue', y: 102, ...words });
    const line = { width: 560, centerX: 0, align: 'center', wrap: true } as const;
    label(this, { look: 'value', text: t('选择你要玩的模式即可创建房间！'), y: 474, ...line });
    label(this, { look: 'emphasis', text: t('注意：房间模式里对战模式无法获得奖励!'), y: 550, ...line });
    // Read on each 'enter' rather than once in the constructor, so the label follows changes of
    // userInfo in between.
    this.on('enter', this.showTries, this);
  }

  private showTries(): void {
    this.triesTxt.text = `（${userInfo.coordinationtime}/${userInfo.coordinationtimemax}）`;
  }
}

/** Joins a room, or creates one. */
export class RoomPanel extends StageClosePanel {
  readonly pad = new CodePad();
  readonly create = new CreateRoomTabContainer();
  /**
   * Field initialisers run after super() and before the rest of the constructor, so body exists
   * here and the tabs are ready for addTab.
   */
  readonly tabs = norTabs(this.body, {
    width: 600,
    height: 660,
    centerX: 0,
    y: 150,
    tabY: -84,
    buttonWidth: 246,
    buttonHeight: 54,
    space: 20,
  });

  constructor() {
    super({ title: t('开房间'), height: 850, closeType: CloseType.both });
    // The order of these two calls decides the indices that RoomModule.start selects by; swapping
    // them would open the wrong tab.
    this.tabs.addTab(t('加入房间'), this.pad);
    this.tabs.addTab(t('创建房间'), this.create);
  }
}

export class JoinRoomPanel extends StageClosePanel {
  /**
   * Placed in the body directly. There is no tab here whose '.select' would clear the code, so
   * that is left to the worker's startup.
   */
  readonly pad = new CodePad(this.body, { centerX: 0, y: 90 });

  constructor() {
    super({ title: t('加入房间'), height: 790, closeType: CloseType.both });
  }
}

/** Asks whether to join or to create. Emits '.join' or '.create'. */
export class NewRoomPanel extends StageClosePanel {
  constructor() {
    super({ title: t('与好友一起游戏'), height: 470, closeType: CloseType.both });
    const ground = paper(this, { y: 70, insetX: 56, insetY: 230 });
    picture(ground, { src: 'scene/about_friends.png', centerX: 0, y: 6 });
    const words = { width: 540, height: 84, centerX: 0, y: 144, align: 'center', valign: 'middle', wrap: true } as const;
    label(ground, { look: 'paper', size: 28, text: t('创建房间或者加入房间进行游戏'), ...words });
    button(this.body, {
      look: 'blue',
      text: t('创建房间'),
      width: 250,
      centerX: -140,
      bottom: 56,
      // Carries no kind of battle, unlike the '.create' of the tab above; NewRoomModule adds the
      // one it was started with.
      onTap: () => this.emit('.create'),
    });
    button(this.body, {
      look: 'yellow',
      text: t('加入房间'),
      width: 250,
      centerX: 140,
      bottom: 56,
      onTap: () => this.emit('.join'),
    });
  }
}
