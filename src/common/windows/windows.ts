import { type Button, button, type Label, label, type Node, type Picture, picture, stage, type Touch } from '../../engine';
import { app, BasePanel, hooks } from '../../framework';
import { ColorEnum } from '../../tables';
import { getHelpContent } from '../format';
import { openers } from '../openers';
import { MusicPlayer } from '../platform/musicPlayer';

/** What dismisses a window, besides its own controls. */
export enum CloseType {
  /** A tap on the shade around it. */
  shade,
  /** Any tap at all. */
  anywhere,
  /** Its close button. */
  button,
  /** The close button or the shade. */
  both,
  none = 100,
}

export interface WindowOptions {
  height?: number;
  width?: number;
  title?: string;
  closeType?: CloseType;
  /** The red frame instead of the blue one. */
  red?: boolean;
  /** A picture in place of the frame; the window becomes as large as it. */
  picture?: string;
}

export const panelWidth = 656;

/** The frame of nearly every window: `body` holds what the window shows. */
export class StageClosePanel extends BasePanel {
  readonly frame: Picture;
  readonly titleSp: Picture;
  readonly titleTxt: Label;
  readonly btnClose: Button;
  readonly btnHelp: Button;
  private closedBy: CloseType;
  private help: { title: string; content: string } | undefined;

  constructor(options: WindowOptions) {
    super();
    const { height = 0, width = panelWidth, title = '', closeType = CloseType.shade, red, picture: src } = options;
    this.closedBy = closeType;
    this.frame = src
      ? picture(this.body, { src })
      : picture(this.body, { src: `library/panelbg_${red ? 'r' : 'b'}.png`, slice: '20,20,25,20' });
    this.titleSp = picture(this.body, { src: 'library/title_bg.png', centerX: 0, top: -22, visible: !src });
    this.titleTxt = label(this.titleSp, {
      look: 'title',
      stroke: ColorEnum.COLOR_YELLOW_STROKE,
      align: 'center',
      valign: 'middle',
      overflow: 'shrink',
    });
    this.titleTxt.set({ left: 70, width: 280, height: 60 });
    this.btnClose = button(this.body, { skin: 'library/btnclose.png', right: -20, top: -20, onTap: () => this.dismiss() });
    this.btnHelp = button(this, {
      skin: 'library/btn_help.png',
      x: 30,
      y: 17,
      visible: false,
      onTap: () => this.showHelp(),
    });
    this.closeType = closeType;
    this.title = title;
    if (!src) this.resize(width, height);
    else if (this.frame.ready) this.fitPicture();
    else this.frame.on('ready', this.fitPicture, this);
    this.on('enter', this.listen, this);
    this.on('leave', this.stopListening, this);
    this.on('.remove', () => MusicPlayer.playSound('closepanel'));
  }

  protected override resized(): void {
    super.resized();
    this.frame?.resize(this.width, this.height);
  }

  set title(value: string) {
    this.titleTxt.text = value;
    this.titleSp.visible = value !== '';
  }

  get closeType(): CloseType {
    return this.closedBy;
  }
  set closeType(value: CloseType) {
    this.closedBy = value;
    this.btnClose.visible = value === CloseType.button || value === CloseType.both;
  }

  /** Shows the help button and what it explains. */
  setHelpInfo(title: string, content: string): void {
    this.help = { title, content: getHelpContent(content) };
    this.btnHelp.visible = true;
  }

  closePanel(): void {
    this.removeForParent();
  }

  /** Opens the window above all others; it is destroyed when it closes. */
  openAlert(clear = false): void {
    app.toppopUpManager.addPopUp(this, { clear, destroy: true });
  }

  /** For a window that a reply opens: it replaces any other of its class, so that two quick taps never stack two. */
  openAlone(): void {
    const manager = app.toppopUpManager;
    for (const other of manager.getAllPanels()) if (other.constructor === this.constructor) manager.removePopUp(other, false);
    this.openAlert();
  }

  private showHelp(): void {
    if (this.help) openers.help(this.help.content, this.help.title);
  }

  private fitPicture(): void {
    this.resize(this.frame.naturalWidth, this.frame.naturalHeight);
    if (this.manager?.getTopPanel() === this) this.manager.centerPanel();
  }

  private listen(): void {
    if (hooks.isLogging()) console.info(`打开弹窗:${this.constructor.name}`);
    stage.on('tap', this.tapped, this);
  }

  private stopListening(): void {
    stage.off('tap', this.tapped, this);
  }

  /** Press and release must both lie on the shade: a drag out of the window keeps it open. */
  private tapped(touch: Touch): void {
    const { closedBy } = this;
    const isOnShade = touch.target === this.parent && !this.hits(touch.x, touch.y);
    if (closedBy === CloseType.anywhere && this.parent?.visible) this.closePanel();
    else if (isOnShade && (closedBy === CloseType.shade || closedBy === CloseType.both)) this.dismiss();
  }

  /** Closes the window by its close button or its shade. */
  protected dismiss(): void {
    this.closePanel();
    if (this.closedBy === CloseType.shade || this.closedBy === CloseType.both) this.emit('.clear');
  }
}

/** A window whose title stands above its frame: lists and records. */
export class TitleBasePanel extends StageClosePanel {
  constructor(options: WindowOptions) {
    super({ closeType: CloseType.both, ...options });
    this.titleSp.top = -60;
    this.btnClose.top = -32;
    this.btnHelp.y = -28;
  }
}

/** The light ground on which a window's content lies; it stays smaller than the window by `insetX` and `insetY`. */
export function paper(panel: StageClosePanel, options: { y: number; insetX: number; insetY: number }): Node {
  const { y, insetX, insetY } = options;
  const ground = picture(panel.body, { src: 'library/centerbg.png', slice: '20,20,20,20', centerX: 0, y });
  const follow = () => ground.resize(panel.width - insetX, Math.max(0, panel.height - insetY));
  panel.on('resize', follow);
  follow();
  return ground;
}
