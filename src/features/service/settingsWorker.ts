/*
 * Ties the settings window to the player's data, the server and the surroundings of the game. Taps
 * open dialogs or send requests, and replies refresh the window or show a message.
 * `AppConfig.isApp` decides whether a request to the surroundings goes to `sdk` or to `hostPage`,
 * whose functions are optional.
 */
import {
  addMsg,
  type DocumentPanel,
  hostPage,
  MusicPlayer,
  PolicyPanel,
  PrivacyPanel,
  reload,
  type SoundSwitch,
} from '../../common';
import { GraphWorker } from '../../framework';
import { sdk } from '../../framework/data';
import { onReply, redDots, send, userInfo } from '../../model';
import { AppConfig, type LangPackVo, t } from '../../tables';
import { ChangeLanguagePanel, ChangeNamePanel } from './settingsDialogs';
import type { InstallPanel } from './settingsPanel';

export class InstallGraphWorker extends GraphWorker<InstallPanel> {
  constructor(panel: InstallPanel) {
    super('InstallGraphWorker', panel);
    for (const [output, control] of Object.entries(panel.switches)) control.on('tap', () => this.toggle(Number(output)));
    // `isupdatename` is read at the tap, so each opening offers the free or the paid button by its
    // current value.
    panel.namebg.on('tap', () => new ChangeNamePanel(userInfo.isupdatename === 0, (str) => this.rename(str)).openAlert());
    panel.changeLang.on('tap', () => new ChangeLanguagePanel(panel.language, (pack) => this.changeLanguage(pack)).openAlert());
    panel.cancellationbtn.on('tap', () => (AppConfig.isApp ? reload(true) : hostPage.logOut?.(AppConfig.CHANNEL)));
    panel.btnBind.on('tap', () => AppConfig.isApp && sdk.send('sdkBind'));
    panel.useragreementbtn.on('tap', () => this.read(PolicyPanel, hostPage.openUserAgreement));
    panel.privacypolicybtn.on('tap', () => this.read(PrivacyPanel, hostPage.openPrivacyPolicy));
    onReply(this, 'NEW_TIP', () => this.showTip());
    onReply(this, 'SWITCH_UI_INFO', ({ status, info }) => status && addMsg(info));
    // Status 0 is success. Any other status shows the server's text and leaves the window as it
    // was.
    onReply(this, 'UPDATE_USER_NAME', ({ status, info }) => {
      if (!status) panel.setInfo(userInfo);
      addMsg(status ? info : t('昵称修改成功'));
    });
  }

  /**
   * The window is filled from `userInfo` at once, without waiting for the reply.
   */
  startup(): void {
    send('SWITCH_UI_INFO');
    this.base.setInfo(userInfo);
    this.showTip();
  }

  private showTip(): void {
    this.base.setTip(redDots.has('Change_Name_Tip'));
  }

  private toggle(output: SoundSwitch): void {
    // Status 1 is silent and 0 is audible, so this flips the one output.
    MusicPlayer.setSoundStatusByServer(output, MusicPlayer.getSoundStatus(output) ? 0 : 1);
    this.base.showSwitches();
  }

  private rename(str: string): void {
    send('UPDATE_USER_NAME', { str }, true);
  }

  /** The app restarts in the new language. A web page keeps its texts until it is reloaded. */
  private changeLanguage(pack: LangPackVo): void {
    // Set before the branch, so that the chooser marks the new pack as used in both cases, even
    // while the old texts are still showing.
    this.base.language = pack;
    if (AppConfig.isApp) {
      sdk.send('sdkSetGameLang', pack.type);
      return;
    }
    hostPage.keepLanguage?.(pack.langsign);
    addMsg(t('新语言将在下次打开游戏时生效'));
  }

  /** The page around the game may have documents of its own. */
  private read(Reader: new () => DocumentPanel, open?: () => void): void {
    // The app uses the built-in reader even if the page offers a function; a web page does so only
    // without one.
    if (!AppConfig.isApp && open) open();
    else new Reader().openPanel();
  }
}
