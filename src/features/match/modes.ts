import { DotEnum } from '../../common';
import { timers } from '../../engine';
import { dispatchTo, factories } from '../../framework';
import { activityPushes, send, userInfo } from '../../model';
import { FightTypeEnum } from '../../protocol';
import { AppConfig, isInTutorial, lastStepOf, TutorBranch, t } from '../../tables';
import { PVEMatchAlert, PVPMatchAlert } from './lineUpAlert';
import type { Query } from './matchServer';
import { PVPFunMatchAlert } from './rankedAlert';
import type { SearchOptions } from './searchPanel';

/** What the modes see of the controller that searches for them. */
export interface Matcher {
  /** Sends the first request. */
  matchGame(): void;
}

/** How to search for a battle of one kind. */
export interface MatchMode {
  /** Where the line-up is chosen; without it the search begins at once. */
  window?: () => PVPMatchAlert;
  panel?: SearchOptions;
  /** Additional fields of the request. */
  query?: () => Query;
  /** May start something else in place of the match, and then returns true. */
  instead?: () => boolean;
  /** In place of sending the first request. */
  begin?: (matcher: Matcher) => void;
  cancelled?: () => void;
}

/** During these steps of the tutorial the ranked button leads straight into the scripted battle. */
const firstBattleSteps = { from: 1, to: 9 };
const startLesson = () => factories.get('TutorFightNewFactory').startFactory();

const ranked: MatchMode = {
  window: () => new PVPFunMatchAlert(),
  instead() {
    const isLesson = AppConfig.TUTOR_STEP >= firstBattleSteps.from && AppConfig.TUTOR_STEP <= firstBattleSteps.to;
    if (isLesson) startLesson();
    return isLesson;
  },
  begin(matcher) {
    if (isInTutorial()) timers.once(500, matcher, startLesson);
    else matcher.matchGame();
    DotEnum.addDot(DotEnum.PVP_MATCH);
    const { showActivity } = activityPushes;
    if (showActivity && userInfo.bubbles === 0) send('ACTIVE_BUBBLES', { id: showActivity.id });
  },
  cancelled: () => DotEnum.addDot(DotEnum.PVP_MATCH_CANCEL),
};

const closeCoopLesson = () => factories.get('TutorFactory').dispatchAction('.tutor.next', lastStepOf(TutorBranch.coop));

const coop: MatchMode = {
  window: () => new PVEMatchAlert(),
  panel: { tips: 'match_pve_tip_', caption: '正在寻找伙伴' },
  query: () => ({ privilege: 0, ...(isInTutorial() && { robot: 1 }) }),
  begin(matcher) {
    const { tutorDic, keynum, keyneednum } = userInfo;
    if (!tutorDic.has(TutorBranch.coop)) {
      // The lesson ends with the chest that this battle's key will open.
      if (keynum >= keyneednum - 1) factories.get('TutorFactory').dispatchAction('.tutor.fun.start', TutorBranch.coop);
      else closeCoopLesson();
    }
    if (isInTutorial()) timers.once(2000, matcher, matcher.matchGame);
    else matcher.matchGame();
    DotEnum.addDot(DotEnum.PVE_MATCH);
  },
  // The server has refused the lesson's battle; a step left waiting for it would lock the hall.
  cancelled: () => isInTutorial(TutorBranch.coop) && closeCoopLesson(),
};

const tellRoyale = dispatchTo('RoyaleFactory');

const royale: MatchMode = {
  begin(matcher) {
    matcher.matchGame();
    tellRoyale('.start.royale.match');
  },
  cancelled: () => tellRoyale('.cancel.royale.match'),
};

const withLineUp = (title: string, panel?: SearchOptions): MatchMode => ({
  window: () => new PVPMatchAlert({ title: t(title), about: t(`${title}匹配说明`), illustration: 'horde' }),
  panel,
});

const alone = { caption: '正在准备战场' };

export const matchModes: Record<number, MatchMode> = {
  [FightTypeEnum.PVP_FIGHT]: ranked,
  [FightTypeEnum.PVE_FIGHT]: coop,
  [FightTypeEnum.MIRROR_FIGHT]: { panel: { tips: 'match_mirror_tip_' } },
  [FightTypeEnum.ARENA_FIGHT]: { panel: { tips: 'match_arena_tip_' } },
  [FightTypeEnum.ROYALE_FIGHT]: royale,
  [FightTypeEnum.CIRCLE_FIGHT]: withLineUp('魔力圈圈', { tips: 'match_circle_tip_' }),
  [FightTypeEnum.MULTIPLY_FIGHT]: withLineUp('血战到底', { tips: 'match_mutiply_tip_', players: 4 }),
  [FightTypeEnum.BAN_FIGHT]: {},
  [FightTypeEnum.OPENFIRE_FIGHT]: { panel: { tips: 'match_openfire_tip_' } },
  [FightTypeEnum.PERSON_FIGHT]: withLineUp('个人竞技', alone),
  [FightTypeEnum.WORLDBOSS_FIGHT]: withLineUp('世界boss', alone),
};
