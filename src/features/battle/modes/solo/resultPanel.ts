/*
 * Shows how a solo run ended and passes on where the player goes next. setInfo compares the run
 * with the best one so far, picks the pictures, fills the rows and opens the panel, with four tips
 * below unless the run was both complete and a record. A tip or the confirm button hands its Exit
 * to the worker, and then the panel destroys itself.
 */
import { changeSecondToMinuteString, MusicPlayer } from '../../../../common';
import { label, picture } from '../../../../engine';
import type { UserInfo } from '../../../../model';
import type { Reply } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import { ModeResultPanel, personFrame } from '../resultPanel';

/** Where the player goes from the result. */
export enum Exit {
  out,
  shop,
  lineUp,
  upgrade,
  criticals,
}

const advice: [exit: Exit, icon: string, text: string][] = [
  [Exit.shop, 'gain', '获取骰子'],
  [Exit.lineUp, 'team', '调整组合'],
  [Exit.upgrade, 'up', '升级骰子'],
  [Exit.criticals, 'crit', '提升暴击率'],
];

type Result = Reply<'CROSS_PERSON_RESULT'>;

/** More rounds than ever, a better score, or the same result in less time. */
const isRecord = ({ round, usermaxround, score, maxscore, time, maxtime }: Result) =>
  round > usermaxround || score > maxscore || (round === usermaxround && score === maxscore && time < maxtime);

/** Shows how far the run got, the best result so far, and ways to get stronger. */
export class PersonFightResultPanel extends ModeResultPanel {
  constructor(private readonly go: (exit: Exit) => void) {
    // Sits 40 higher than the shared frame, which leaves more room below the buttons for the tips.
    super({ ...personFrame, centerY: -90 }, () => go(Exit.out));
  }

  setInfo(result: Result, { playername, rank }: UserInfo): void {
    const { round, maxround, usermaxround, score, maxscore, time, fightblood, avatar } = result;
    const hasPassed = round === maxround;
    // With rounds and scores equal to the best, 125,000 ms against 130,000 is a record, but an
    // equal time is not. A higher score counts even if the run ended in an earlier round.
    const isBest = isRecord(result);
    // A cleared run gets gold and pass_title even without a record. A failed one gets gold and
    // fail_title_1 with a record, else blue and fail_title_0.
    this.showTitle('personresult', hasPassed || isBest, hasPassed ? 'pass_title' : `fail_title_${isBest ? 1 : 0}`);
    const { panelbg } = this;
    picture(panelbg, { src: `personresult/${hasPassed ? `pass_${isBest ? 1 : 0}` : 'fail_0'}.png`, right: 20, y: 66 });
    label(panelbg, { text: t('回合数x', [round]), size: 48, strokeWidth: 5, centerX: 0, y: 82 });
    this.addRows(164, [
      ['总回合', t('回合数x', [maxround])],
      ['历史最好成绩', t('回合数x', [Math.max(round, usermaxround)])],
      ['评分', score, score > maxscore ? ColorEnum.COLOR_GREEN_TEXT : undefined],
      ['用时', changeSecondToMinuteString(Math.floor(time / 1000))],
    ]);
    this.statistics = [{ playername, avatar, rank, fightblood }];
    if (!hasPassed || !isBest) this.giveAdvice();
    this.open();
  }

  private giveAdvice(): void {
    const ground = { src: 'personresult/bg_blue.png', slice: personFrame.slice, width: 640, height: 270 };
    const box = picture(this, { ...ground, centerX: 0, y: this.footY + 100 });
    label(box, { look: 'emphasis', size: 27, text: t('你还可以变的更强'), centerX: 0, y: 24 });
    for (const [i, [exit, icon, text]] of advice.entries()) {
      // Spreads the four icons evenly around the middle, at -222, -74, 74 and 222.
      const button = picture(box, { src: `personresult/icon_danren_${icon}.png`, centerX: 148 * i - 222, y: 76 });
      label(button, { look: 'caption', text: t(text), align: 'center', wrap: true, centerX: 0, width: 140, y: 106 });
      button.on('tap', () => {
        this.go(exit);
        MusicPlayer.playSound('btnclick');
        this.destroy();
      });
    }
  }
}
