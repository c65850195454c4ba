/*
 * Shows how a survival battle ended for the player, with a title, four rows of figures and one
 * entry of statistics. The constructor only chooses the frame; setInfo fills the panel and then
 * opens it.
 */
import { changeSecondToMinuteString } from '../../../../common';
import type { Reply } from '../../../../protocol';
import { t } from '../../../../tables';
import { ModeResultPanel, personFrame } from '../resultPanel';

export class MultiplyFightResultPanel extends ModeResultPanel {
  constructor(leave: () => void) {
    super({ ...personFrame, height: 380 }, leave);
  }

  setInfo(result: Reply<'CROSS_MUTIPLY_RESULT'>): void {
    const { userrank, round, time, jifen, playername, avatar, rank, fightblood } = result;
    // Only first place gets the champion title; second place already counts as eliminated.
    const isChampion = userrank === 1;
    this.showTitle('personresult', isChampion, isChampion ? 'champion' : 'eliminate');
    this.addRows(92, [
      ['排名', userrank],
      ['回合数', t('回合数x', [round])],
      ['存活时长', changeSecondToMinuteString(Math.floor(time / 1000))],
      ['获得积分', jifen],
    ]);
    this.statistics = [{ playername, avatar, rank, fightblood }];
    this.open();
  }
}
