import { DiceIcon } from '../../../../common';
import { label, picture, row } from '../../../../engine';
import { diceList } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { startingLives } from '../../../../protocol';
import { ColorEnum, DataBase, t } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { PVPFightResultPanel } from '../../result/resultPanel';

/** The result as the player below sees it. */
export class WatchPVPFightResultPanel extends PVPFightResultPanel {
  override setInfo(vo: Reply<'CROSS_PVP_RESULT'>, fight: PVPFightData): void {
    super.setInfo(vo, fight);
    // Filled again without the battle model, the banner has no friend button.
    this.oppoLabel.setInfo(startingLives - vo.life, vo.toplayername, vo.torank);
    if (vo.life <= 0) this.recommend(vo.recommenddice);
  }

  protected override offerAdvert(): void {}

  /** A line-up that does better, as far as the watcher has its dice. */
  private recommend(id: number): void {
    const line = DataBase.getElementById('recommenddice', id);
    if (!line) return;
    const { outcome } = this;
    const hint = {
      look: 'amount',
      color: ColorEnum.COLOR_RED_TEXT,
      align: 'center',
      overflow: 'shrink',
      width: this.width,
    } as const;
    label(outcome, { ...hint, text: t('战斗失败不必气馁，看看大神是怎么搭配阵容的') });
    const frame = picture(outcome, { src: 'pvpresult/recommendbg.png', width: 570, height: 113 });
    const dice = row(frame, { space: 25, centerX: 0, centerY: 0 });
    for (const kind of line.diceids) {
      const icon = new DiceIcon(dice, { width: 86, height: 86, isPlain: true });
      icon.setInfo(diceList.getDiceAlways(kind));
      icon.dice.grey = !diceList.checkHaveDice(kind);
      icon.showTip = true;
    }
  }
}
