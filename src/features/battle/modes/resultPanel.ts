import { MusicPlayer } from '../../../common';
import { button, label, Node, type Picture, picture, shape } from '../../../engine';
import { app } from '../../../framework';
import { ColorEnum, t } from '../../../tables';
import { type CombatStaticsVo, CombatStatisticsPanel } from '../result/combatStatistics';

interface Frame {
  panel: string;
  slice: string;
  height: number;
  /** The panel's middle, from the middle of the screen. */
  centerY: number;
  title: string;
  /** How far the title reaches down into the panel. */
  overlap: number;
  /** From the panel to the buttons. */
  gap: number;
}

/** The frame for modes in which each player fights alone. */
export const personFrame: Frame = {
  panel: 'personresult/bg_blue.png',
  slice: '20,35,82,35',
  height: 440,
  centerY: -50,
  title: 'personresult/blue_title.png',
  overlap: 60,
  gap: 30,
};

/** How a battle has ended. It lies over the battlefield until the player leaves. */
export abstract class ModeResultPanel extends Node {
  protected readonly panelbg: Picture;
  protected readonly titleBg: Picture;
  /** Where the buttons stand. */
  protected readonly footY: number;
  /** The player, and the other one if there is one. */
  protected statistics: [CombatStaticsVo, CombatStaticsVo?] | undefined;

  constructor(
    frame: Frame,
    private readonly leave: () => void,
  ) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    const { width, height } = this;
    shape(this, { width, height, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#11143a', 0.88) });
    const y = (height - frame.height) / 2 + frame.centerY;
    this.panelbg = picture(this, { src: frame.panel, slice: frame.slice, width: 640, height: frame.height, centerX: 0, y });
    const title = new Node(this, { width, y: y + frame.overlap });
    this.titleBg = picture(title, { src: frame.title, centerX: 0, bottom: 0 });
    this.footY = y + frame.height + frame.gap;
    const foot = { width: 260, y: this.footY };
    button(this, { ...foot, look: 'yellow', text: t('确定'), centerX: -150, onTap: () => this.confirm() });
    button(this, { ...foot, look: 'yellow', text: t('战斗统计'), centerX: 150, onTap: () => this.showStatis() });
  }

  /** Gold for those who did well, blue for the others, and words on the ribbon. */
  protected showTitle(atlas: string, isGreat: boolean, words: string): void {
    this.panelbg.src = `${atlas}/bg_${isGreat ? 'red' : 'blue'}.png`;
    this.titleBg.src = `${atlas}/${isGreat ? 'gold' : 'blue'}_title.png`;
    picture(this.titleBg, { src: `${atlas}/${words}.png`, centerX: 0, y: 263 });
  }

  protected addRows(y: number, rows: readonly (readonly [name: string, value: string | number, color?: string])[]): void {
    for (const [i, [name, value, color = ColorEnum.COLOR_YELLOW_TEXT]] of rows.entries()) {
      const plate = { src: 'fight/name_bg.png', slice: '15,15,15,15', width: 520, height: 52 };
      const line = picture(this.panelbg, { ...plate, centerX: 0, y: y + 60 * i });
      label(line, { look: 'value', text: t(name), x: 26, centerY: 0 });
      label(line, { look: 'value', size: 28, text: value, color, right: 26, centerY: 0 });
    }
  }

  protected open(): void {
    app.uiLayer.add(this);
  }

  protected confirm(): void {
    this.leave();
    MusicPlayer.playSound('btnclick');
    this.destroy();
  }

  protected showStatis(): void {
    if (!this.statistics) return;
    const panel = new CombatStatisticsPanel();
    panel.openAlert();
    panel.setInfo(...this.statistics);
  }
}
