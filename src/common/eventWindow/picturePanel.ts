import { AppConfig, t } from '../../tables';
import { type CloseType, StageClosePanel } from '..';
import { paragraphs } from './help';

export interface PicturePanelOptions {
  /** File name of the picture that is its frame. */
  background: string;
  closeType: CloseType;
  /** Text keys of what the help button explains; without them there is no such button. */
  help?: { title?: string; rules: readonly string[] };
}

/** The window of a draw or a collecting event: a large picture in place of the frame. */
export class PicturePanel extends StageClosePanel {
  constructor({ background, closeType, help }: PicturePanelOptions) {
    super({ picture: AppConfig.BG_URL + background, closeType });
    this.btnHelp.set({ x: 24, y: 96 });
    if (help) this.setHelpInfo(help.title ? t(help.title) : '', paragraphs(...help.rules));
  }
}
