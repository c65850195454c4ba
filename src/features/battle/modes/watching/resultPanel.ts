/*
 * Adapts the result of a two-player battle for a spectator. The base class fills the panel first,
 * then the opponent's banner is set again, and a recommended line-up is added if the lower player
 * has no lives left. The advert is left out.
 */
import { DiceIcon } from '../../../../common';
import { label, picture, row } from '../../../../engine';
import { diceList } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { startingLives } from '../../../../protocol';
import { ColorEnum, DataBase, t } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { PVPFightResultPanel } from '../../result/resultPanel';

/** The result from the lower player's point of view. */
export class WatchPVPFightResultPanel extends PVPFightResultPanel {
  override setInfo(vo: Reply<'CROSS_PVP_RESULT'>, fight: PVPFightData): void {
    // Has to run first, because the banner it fills is overwritten below. The number given there
    // is startingLives minus the remaining lives, which is how many the lower player lost.
    super.setInfo(vo, fight);
    // Set again without the battle model, which hides the banner's friend button.
    this.oppoLabel.setInfo(startingLives - vo.life, vo.toplayername, vo.torank);
    if (vo.life <= 0) this.recommend(vo.recommenddice);
  }

  protected override offerAdvert(): void {}

  /** Recommends a line-up. Dice that the spectator does not own are grey. */
  private recommend(id: number): void {
    const line = DataBase.getElementById('recommenddice', id);
    // An id without a table entry simply adds nothing to the panel.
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
      // The line-up may contain kinds that the spectator lacks, so the icon is filled for each
      // kind and ownership decides only the grey.
      icon.setInfo(diceList.getDiceAlways(kind));
      icon.dice.grey = !diceList.checkHaveDice(kind);
      icon.showTip = true;
    }
  }
}
