import { CloseType, norTabs, paper, StageClosePanel } from '../../../common';
import { type Button, button, label, Node, picture, row } from '../../../engine';
import { userInfo } from '../../../model';
import { t } from '../../../tables';
import { CodePad } from './codePad';

/** A wide button with a picture and a name, in the middle as a pair. */
class RoomModeElement extends Node {
  private readonly title;

  constructor(parent: Node, mode: 'pvp' | 'pve', y: number, onTap: () => void) {
    super(parent, { width: 520, height: 120, centerX: 0, y });
    const face: Button = button(this, { skin: `room/btn_${mode}.png`, onTap });
    const pair = row(face, { space: 16, centerX: 0, centerY: -6, align: 'middle' });
    picture(pair, { src: `room/icon_${mode}.png` });
    this.title = label(pair, { look: mode === 'pvp' ? 'yellow' : 'blue', size: 36 });
  }

  set text(text: string) {
    this.title.text = text;
  }
}

/** Emits '.create' with the kind of battle. */
class CreateRoomTabContainer extends Node {
  private readonly pvp = new RoomModeElement(this, 'pvp', 40, () => this.emit('.create', 0));
  private readonly pve = new RoomModeElement(this, 'pve', 190, () => this.emit('.create', 1));

  constructor() {
    super(null, { width: 600, height: 660 });
    this.pvp.text = t('对战模式');
    const line = { width: 560, centerX: 0, align: 'center', wrap: true } as const;
    label(this, { look: 'value', text: t('选择你要玩的模式即可创建房间！'), y: 360, ...line });
    label(this, { look: 'emphasis', text: t('注意：房间模式里对战模式无法获得奖励!'), y: 430, ...line });
    this.on('enter', this.showTries, this);
  }

  private showTries(): void {
    const { coordinationtime, coordinationtimemax } = userInfo;
    this.pve.text = `${t('协同模式')} (${coordinationtime}/${coordinationtimemax})`;
  }
}

/** Joins a room, or creates one. */
export class RoomPanel extends StageClosePanel {
  readonly pad = new CodePad();
  readonly create = new CreateRoomTabContainer();
  readonly tabs = norTabs(this.body, { width: 600, height: 660, centerX: 0, y: 150, tabY: -80 });

  constructor() {
    super({ title: t('开房间'), height: 850, closeType: CloseType.both });
    this.tabs.addTab(t('加入房间'), this.pad);
    this.tabs.addTab(t('创建房间'), this.create);
  }
}

export class JoinRoomPanel extends StageClosePanel {
  readonly pad = new CodePad(this.body, { centerX: 0, y: 90 });

  constructor() {
    super({ title: t('加入房间'), height: 790, closeType: CloseType.both });
  }
}

/** Asks whether to join or to create. Emits '.join' or '.create'. */
export class NewRoomPanel extends StageClosePanel {
  constructor() {
    super({ title: t('与好友一起游戏'), height: 420, closeType: CloseType.both });
    paper(this, { y: 80, across: 56, down: 240 });
    const text = t('创建房间或者加入房间进行游戏');
    label(this.body, { look: 'paper', size: 31, text, width: 540, height: 180, centerX: 0, y: 80, wrap: true }).restyle({
      align: 'center',
      valign: 'middle',
    });
    button(this.body, { look: 'blue', text: t('创建房间'), centerX: -140, bottom: 60, onTap: () => this.emit('.create') });
    button(this.body, { look: 'yellow', text: t('加入房间'), centerX: 140, bottom: 60, onTap: () => this.emit('.join') });
  }
}
