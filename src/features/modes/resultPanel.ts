import { MusicPlayer } from '../../common';
import { button, Node, type Picture, picture, shape } from '../../engine';
import { app } from '../../framework';
import { t } from '../../tables';
import { type CombatStaticsVo, CombatStatisticsPanel } from '../battle/result/combatStatistics';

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
    shape(this, { width, height, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#000000', 0.7) });
    const y = (height - frame.height) / 2 + frame.centerY;
    this.panelbg = picture(this, { src: frame.panel, slice: frame.slice, width: 640, height: frame.height, centerX: 0, y });
    const title = new Node(this, { width, y: y + frame.overlap });
    this.titleBg = picture(title, { src: frame.title, centerX: 0, bottom: 0 });
    this.footY = y + frame.height + frame.gap;
    const foot = { look: 'yellow', y: this.footY } as const;
    button(this, { ...foot, text: t('确定'), centerX: -150, onTap: () => this.confirm() });
    button(this, { ...foot, text: t('战斗统计'), centerX: 150, onTap: () => this.showStatis() });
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
