/*
 * Shows the end-of-level bonus and works out how much of it remains. The owner passes the full
 * bonus and the leftover count to setInfo, then raises leftStar as tiles go, which redraws the
 * bonus text.
 */
import { label, Node, picture } from '../../engine';
import { t } from '../../tables';
import { bonusAfter } from './board';

/** The bonus at the end of a level, which shrinks with every leftover tile. */
export class ExScorePanel extends Node {
  private readonly bg = picture(this, { src: 'stargame/rewardbg.png', slice: '30,30,30,30', width: 350, height: 150 });
  private readonly bonus = label(this.bg, { look: 'heading', size: 27, align: 'center', width: 350, y: 35 });
  private readonly rest = label(this.bg, { look: 'value', size: 23, align: 'center', width: 350, y: 80 });
  private totalScore = 0;
  private totalStar = 0;
  private removed = 0;

  constructor(parent: Node) {
    super(parent, { width: 350, height: 150, centerX: 0, centerY: 0, visible: false, touchable: false });
  }

  setInfo(totalScore: number, totalStar: number): void {
    Object.assign(this, { totalScore, totalStar });
    this.rest.text = t('剩余方块', [totalStar]);
    // Goes through the setter, so the count restarts and the text is drawn from the new total.
    this.leftStar = 0;
  }

  get rewardScore(): number {
    // Of a full bonus of 500, three removed tiles leave 91 percent, which is 455; from ten on it
    // is 0.
    return bonusAfter(this.totalScore, this.removed);
  }

  /** How many leftover tiles have been removed so far. */
  get leftStar(): number {
    return this.removed;
  }
  set leftStar(value: number) {
    this.removed = value;
    this.bonus.text = t('奖励分数', [this.rewardScore]);
  }

  get removeEnd(): boolean {
    return this.removed === this.totalStar;
  }
}
