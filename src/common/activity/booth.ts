import { AppConfig, t } from '../../tables';
import { CloseType, StageClosePanel } from '..';

/** A booth of the fair: a picture as its frame, and a button that explains the rules. */
export class BoothPanel extends StageClosePanel {
  constructor(background: string, title: string, ...rules: readonly string[]) {
    super({ picture: AppConfig.BG_URL + background, closeType: CloseType.both });
    this.btnHelp.set({ x: 24, y: 96 });
    this.setHelpInfo(t(title), rules.map((rule) => t(rule)).join('#p'));
  }
}
