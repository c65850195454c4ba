/*
 * Lays out the settings window: buttons and sound switches in two columns, with the player and
 * server texts at the bottom. The constructor decides once, from AppConfig, which controls are
 * visible, places just those and derives the height from their number. Later calls refresh the
 * texts, the switches, the red dot and the chosen language. The class attaches no listeners to its
 * controls; they are public so that other code can.
 */
import { CloseType, MusicPlayer, paper, SoundSwitch, StageClosePanel, setComponentRed } from '../../common';
import { type Button, button, type Label, label, Node, type Picture, picture } from '../../engine';
import type { UserInfo } from '../../model';
import { AppConfig, type LangPackVo, t } from '../../tables';

const size = { width: 244, height: 58 };
const rowHeight = 112;
const columns = [50, 338];

/** A switch that says which way it stands. */
class Switch extends Node {
  private readonly face: Picture = picture(this, { slice: '24,48,24,48', ...size });
  private readonly text: Label = label(this, { look: 'amount', ...size, align: 'center', valign: 'middle' });

  set isOn(value: boolean) {
    this.face.src = `install/music_${value ? 'open' : 'shut'}.png`;
    this.text.text = t(value ? '开着' : '关着');
  }
}

/**
 * The caption is a child of its control, placed above it by a negative y, so it moves and hides
 * together with the control.
 */
const captionOf = (control: Node, text: string) =>
  label(control, {
    look: 'paper',
    text: t(text),
    y: -34,
    width: size.width,
    align: 'center',
    overflow: 'shrink',
    touchable: false,
  });

/** The settings. What the publisher does not offer is left out, and the rest closes up. */
export class InstallPanel extends StageClosePanel {
  /**
   * Has to be initialised before the buttons and switches below, which are all built on it.
   */
  private readonly ground = paper(this, { y: 70, across: 24, down: 96 });
  readonly btnName = this.entry('更改昵称');
  readonly btnLanguage = this.entry('切换语言');
  readonly btnLogOut = this.entry('注销账号');
  readonly btnBind = this.entry('绑定帐号');
  readonly btnPolicy = this.entry('用户协议');
  readonly btnPrivacy = this.entry('隐私政策');
  readonly switches = {
    [SoundSwitch.music]: new Switch(this.ground, size),
    [SoundSwitch.effects]: new Switch(this.ground, size),
    [SoundSwitch.broadcast]: new Switch(this.ground, size),
  };
  private readonly idTxt = label(this.ground, { look: 'paper', left: 40, bottom: 18 });
  private readonly serverTxt = label(this.ground, { look: 'paper', right: 40, bottom: 18 });
  private chosen: LangPackVo | undefined;

  constructor() {
    super({ title: t('设置'), closeType: CloseType.both });
    const { btnName, btnLanguage, btnLogOut, btnBind, btnPolicy, btnPrivacy, switches } = this;
    captionOf(btnName, '昵称');
    captionOf(btnLanguage, '切换语言');
    captionOf(btnLogOut, '账号');
    captionOf(switches[SoundSwitch.broadcast], '广播');
    captionOf(switches[SoundSwitch.music], '音乐');
    captionOf(switches[SoundSwitch.effects], '音效');
    // A Map keeps its insertion order, so the order of these entries is also the order in which
    // the offered buttons are placed.
    const optional = new Map([
      [btnLanguage, AppConfig.LangChange],
      [btnLogOut, AppConfig.getlogout()],
      [btnPolicy, AppConfig.User_Policy],
      [btnPrivacy, AppConfig.User_Policy],
      [btnBind, AppConfig.getBind()],
    ]);
    for (const [control, isOffered] of optional) control.visible = isOffered;
    // These four come first and are shown in any configuration, so they hold the first two rows
    // whatever is left out after them.
    const always = [btnName, switches[SoundSwitch.broadcast], switches[SoundSwitch.music], switches[SoundSwitch.effects]];
    const shown: Node[] = [...always, ...optional.keys()].filter(({ visible }) => visible);
    // Even indices go left and odd ones right, with a new row after every two. Index 5 lands at x
    // 338 and y 56 + 2 * 112 = 280. The 56 at the top leaves room for the captions, which begin 34
    // above their controls.
    for (const [i, control] of shown.entries()) control.set({ x: columns[i % 2], y: 56 + (i >> 1) * rowHeight });
    // An odd count still takes a full row: nine controls need five rows, 5 * 112 + 186 = 746, and
    // four need 410.
    this.height = Math.ceil(shown.length / 2) * rowHeight + 186;
    // Goes through the setter, which also writes the name on the language button.
    this.language = AppConfig.LANG_PACK_VO;
  }

  private entry(text: string): Button {
    return button(this.ground, { skin: 'library/tabbutton.png', slice: '16,30,20,30', ...size, text: t(text), textSize: 22 });
  }

  setInfo({ fuid }: UserInfo): void {
    this.idTxt.text = t('玩家IDx', [fuid]);
    this.serverTxt.text = t('服务器x', [AppConfig.SERVERID]);
    this.showSwitches();
  }

  showSwitches(): void {
    // Object.entries gives the keys as strings, so they are turned back into numbers for the
    // lookup. A switch is on when getSoundStatus answers false, hence the negation.
    for (const [output, control] of Object.entries(this.switches)) control.isOn = !MusicPlayer.getSoundStatus(Number(output));
  }

  setTip(isNew: boolean): void {
    setComponentRed(this.btnName, isNew);
  }

  /** The one that the player has chosen, which may not be the one in use yet. */
  get language(): LangPackVo | undefined {
    return this.chosen;
  }
  /**
   * Changes only this panel's choice and the button's text, not AppConfig. Without a pack the
   * button is left blank.
   */
  set language(pack: LangPackVo | undefined) {
    this.chosen = pack;
    this.btnLanguage.text = pack?.langname ?? '';
  }
}
