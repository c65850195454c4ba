/*
 * Draws the settings window: two columns of buttons and switches, of which only those that
 * `AppConfig` allows are shown. The layout is worked out once, in the constructor, so `AppConfig`
 * has to be filled before the window is built. The window acts on no tap itself; its worker
 * listens to the public controls and calls back to show the player's data, the switch states and
 * the language.
 */
import { CloseType, MusicPlayer, paper, SoundSwitch, StageClosePanel, setComponentRed } from '../../common';
import { type Button, button, type Label, label, Node, type NodeOptions, type Picture, picture, shape } from '../../engine';
import type { UserInfo } from '../../model';
import { AppConfig, ColorEnum, type LangPackVo, t } from '../../tables';

const size = { width: 244, height: 58 };
/**
 * A control is 58 high and its caption starts 34 above it, so 34 are left free between a row and
 * the next caption.
 */
const rowHeight = 126;
const columns = [50, 338];

/** An on/off switch, labelled with its state. */
class Switch extends Node {
  private readonly face: Picture = picture(this, { slice: '24,48,24,48', ...size });
  private readonly text: Label = label(this, { look: 'amount', ...size, align: 'center', valign: 'middle' });

  set isOn(value: boolean) {
    this.face.src = `install/music_${value ? 'open' : 'shut'}.png`;
    this.text.text = t(value ? '开着' : '关着');
  }
}

/**
 * The caption is a child of its control, so it moves and hides with it.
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

/** The settings. What the publisher does not offer is left out, row by row, and the rest closes up. */
export class InstallPanel extends StageClosePanel {
  /**
   * Has to come first among the fields, as the entries, switches and labels below are created
   * inside it.
   */
  private readonly ground = paper(this, { y: 90, insetX: 24, insetY: 126 });
  readonly namebg = this.entry('更改昵称');
  readonly changeLang = this.entry('切换语言');
  readonly cancellationbtn = this.entry('注销账号');
  readonly btnBind = this.entry('绑定帐号');
  readonly useragreementbtn = this.entry('用户协议');
  readonly privacypolicybtn = this.entry('隐私政策');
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
    const { namebg, changeLang, cancellationbtn, btnBind, useragreementbtn, privacypolicybtn, switches } = this;
    const { [SoundSwitch.broadcast]: advertbg, [SoundSwitch.music]: mcOpenbg, [SoundSwitch.effects]: mcShutbg } = switches;
    captionOf(namebg, '昵称');
    captionOf(advertbg, '广播');
    captionOf(mcOpenbg, '音乐');
    captionOf(mcShutbg, '音效');
    captionOf(changeLang, '切换语言');
    changeLang.visible = AppConfig.LangChange;
    cancellationbtn.visible = AppConfig.getlogout();
    btnBind.visible = AppConfig.getBind();
    useragreementbtn.visible = privacypolicybtn.visible = AppConfig.User_Policy;
    const rows: Node[][] = [
      [namebg, advertbg],
      [mcOpenbg, mcShutbg],
      [changeLang],
      [cancellationbtn, btnBind],
      [useragreementbtn, privacypolicybtn],
    ];
    // Hidden controls drop out first, then the rows left empty. Without `cancellationbtn`,
    // `btnBind` takes the left column. With both hidden and all else shown, the policy row moves
    // up from y 68 + 4 * 126 = 572 to 446.
    const shown = rows.map((row) => row.filter(({ visible }) => visible)).filter((row) => row.length);
    shown.forEach((row, line) => {
      for (const [column, control] of row.entries()) control.set({ x: columns[column], y: 68 + line * rowHeight });
    });
    // Five rows give a height of 876, four give 746.
    this.height = shown.length * 130 + 226;
    // Has to follow the loop above, which gives the button its y.
    if (AppConfig.User_Policy) this.divider({ y: useragreementbtn.y - 35 });
    this.divider({ bottom: 60 });
    this.language = AppConfig.LANG_PACK_VO;
  }

  private entry(text: string): Button {
    return button(this.ground, { skin: 'library/tabbutton.png', slice: '16,30,20,30', ...size, text: t(text), textSize: 22 });
  }

  private divider(place: NodeOptions): void {
    shape(this.ground, {
      ...place,
      centerX: 0,
      width: 552,
      height: 3,
      alpha: 0.25,
      draw: (pen, w, h) => pen.rect(0, 0, w, h, ColorEnum.COLOR_WORD_TEXT),
    });
  }

  setInfo({ fuid }: UserInfo): void {
    this.idTxt.text = t('玩家IDx', [fuid]);
    this.serverTxt.text = t('服务器x', [AppConfig.SERVERID]);
    this.showSwitches();
  }

  showSwitches(): void {
    // A set status means silence, hence the negation. `Object.entries` returns the keys as
    // strings, so they are turned back into numbers.
    for (const [output, control] of Object.entries(this.switches)) control.isOn = !MusicPlayer.getSoundStatus(Number(output));
  }

  setTip(isNew: boolean): void {
    setComponentRed(this.namebg, isNew);
  }

  /** The language pack that the player has chosen, which may not be the one in use yet. */
  get language(): LangPackVo | undefined {
    return this.chosen;
  }
  /**
   * Changes only the name on the button; the other texts of the window stay as they are. Without a
   * pack the button is blank.
   */
  set language(pack: LangPackVo | undefined) {
    this.chosen = pack;
    this.changeLang.text = pack?.langname ?? '';
  }
}
