/*
 * Shows how an attempt on the world boss ended. One flag, whether the boss is gone, chooses the
 * title, the line, the text outline and whether the boss is pictured. Below come the outcome, the
 * damage dealt and the user's statistics, and setInfo opens the panel as its last step.
 */
import { markup, picture } from '../../../../engine';
import type { UserInfo } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { WorldBossOutcome } from '../../../../protocol';
import { ColorEnum, DataBase, Locale } from '../../../../tables';
import { ModeResultPanel, personFrame } from '../resultPanel';

/** By `WorldBossOutcome`. */
const outcomes = ['boss逃跑', '击败boss', '击杀boss'];

export class WorldBossFightResultPanel extends ModeResultPanel {
  constructor(leave: () => void) {
    super({ ...personFrame, height: 380, panel: 'worldbossresult/bg_blue.png', title: 'worldbossresult/blue_title.png' }, leave);
  }

  setInfo({ state, playername, killblood, fightblood }: Reply<'CROSS_WORLD_BOSS_RESULT'>, user: UserInfo, bossid: number): void {
    const { panelbg } = this;
    // Defeated and withdrawn both count as gone and get the red look without a boss picture; any
    // other state gets the blue look with one.
    const isGone = state === WorldBossOutcome.defeated || state === WorldBossOutcome.withdrawn;
    this.showTitle('worldbossresult', isGone, isGone ? 'pass' : 'fail');
    const src = isGone ? undefined : DataBase.getElementById('monster', bossid)?.iconUrl;
    picture(this.titleBg, { src, centerX: 0, y: 4, width: 320, height: 320, fit: 'grow' });
    // Shared by both texts. The width is 60 less than the panel's and centred, which leaves 30
    // free on either side.
    const middle = { align: 'center', wrap: true, centerX: 0, width: panelbg.width - 60 } as const;
    // The state is the index into the outcomes, so 1 picks the second text, and the array must
    // keep the order of the enum.
    const outcome = Locale.getHtmlString(outcomes[state] ?? '', [ColorEnum.COLOR_YELLOW_TEXT, playername]) ?? '';
    const stroke = isGone ? ColorEnum.COLOR_RED_STROKE : ColorEnum.COLOR_BLUE_STROKE;
    markup(panelbg, { ...middle, text: outcome, size: 35, stroke, strokeWidth: 6, leading: 10, y: 104 });
    picture(panelbg, { src: `worldbossresult/${isGone ? 'red' : 'blue'}_line.png`, centerX: 0, y: 244 });
    const damage = Locale.getHtmlString('对boss伤害x', [ColorEnum.COLOR_GREEN_TEXT, killblood]) ?? '';
    markup(panelbg, { ...middle, text: damage, look: 'value', size: 31, y: 278 });
    // The statistics describe the user, whereas the playername from the reply appears only in the
    // outcome text.
    this.statistics = [{ playername: user.playername, avatar: user.photo, rank: user.rank, fightblood }];
    this.open();
  }
}
