import { diamond, gold, goldenChest, ironChest } from '../../../content/tables/itemIds';
import { QuestionState, QuizRequest, QuizState, RiddlePhase } from '../../../src/protocol';
import { day, periodOf, untilNext } from '../clock';
import { type Commands, type Context, type RedDots, refuse } from '../feature';
import { addScore, newContest, scoreOf } from '../modes/contest';
import type { Player } from '../player/player';
import { claimRung, hasReadyRung, type Ladder, rungs } from '../rewards';
import { claimsOf, lastOfWeek, ranksOf, startOfWeek } from './event';

/** The daily quiz: ten questions with three answers each, one try. */
const questions: { title: string; answers: [string, string, string]; correct: number }[] = [
  { title: '一套阵容有几颗骰子？', answers: ['4', '5', '6'], correct: 1 },
  { title: '每位玩家的战场有几格？', answers: ['9', '12', '15'], correct: 2 },
  { title: '骰子最多能合成到几点？', answers: ['6', '7', '9'], correct: 1 },
  { title: '对战开始时有几条命？', answers: ['3', '2', '5'], correct: 0 },
  { title: '合作模式需要几名玩家？', answers: ['4', '3', '2'], correct: 2 },
  { title: '两颗2点的骰子合成后是几点？', answers: ['4', '3', '2'], correct: 1 },
  { title: '普通骰子有几个面？', answers: ['6', '8', '4'], correct: 0 },
  { title: '三颗普通骰子最多掷出几点？', answers: ['12', '15', '18'], correct: 2 },
  { title: '骰子有几种品质？', answers: ['3', '4', '5'], correct: 1 },
  { title: '房间号有几位数字？', answers: ['6', '4', '8'], correct: 0 },
];
const timeForAll = 2 * 60_000;

const ladder: Ladder = [
  [3, gold, 300],
  [6, diamond, 20],
  [8, ironChest, 1],
  [10, goldenChest, 1],
];
const contest = newContest({ name: 'quiz', period: day, residentScore: (trophies) => 3 + Math.min(6, Math.sqrt(trophies) / 12) });

/** Clients count whole seconds, and may ask a little early. */
const tolerance = 1000;

/** How long a run that began before midnight delays the next one, so that it can be finished and its rewards claimed. */
const longestRun = 2 * timeForAll;

function runOf(context: Context) {
  const { player, realm } = context;
  const now = realm.now();
  const today = periodOf(day, now);
  const fresh = () => ({
    day: today,
    state: QuizState.ahead as number,
    at: 0,
    used: 0,
    next: 0,
    right: 0,
    claimed: [] as number[],
  });
  // Earlier versions kept today's run, its points and its claims in separate records.
  const run = player.part('quiz run', () => ({
    ...fresh(),
    ...player.periodic('quiz', day, now, () => ({})),
    right: scoreOf(realm, contest, player),
    claimed: [...claimsOf(context, 'quiz', day)],
  }));
  // `abs` covers a run from a future day, which was begun before the clock was set back.
  if (run.day !== today && Math.abs(now - run.at) >= longestRun) Object.assign(run, fresh());
  return run;
}

/** Ends a run whose time is up or whose last question is answered. */
function current(context: Context) {
  const run = runOf(context);
  const used = context.realm.now() - run.at;
  if (run.state === QuizState.running && (used >= timeForAll - tolerance || run.next === questions.length)) {
    Object.assign(run, { state: QuizState.done, used: Math.min(timeForAll, used) });
  }
  return run;
}

/** The best three; who was quicker wins a tie. */
function podium(context: Context) {
  const { realm } = context;
  const timeOf = (player: Player) => {
    if (realm.isResident(player.uid)) return (45 + ((player.uid * 13) % 60)) * 1000;
    const { state, used } = runOf({ player, realm });
    // A run that the player has left ends only when the player comes back.
    return state === QuizState.running ? timeForAll : used;
  };
  return ranksOf(context, contest)
    .list.map((row) => ({ ...row, playname: row.playername, time: timeOf(row.player) }))
    .sort((a, b) => b.score - a.score || a.time - b.time)
    .slice(0, 3)
    .map((row, index) => ({ ...row, ranking: index + 1 }));
}

export const quizCommands: Commands = {
  LANTERNRIDDLE_INFO(context) {
    const { state, used, right, claimed, at, day: begun } = current(context);
    const now = context.realm.now();
    return {
      rewards: rungs(ladder, right, claimed).map((rung) => ({ num: rung.at, articlelist: rung.articlelist })),
      ranklist: podium(context),
      answernum: right,
      answertime: used,
      cdtime: begun === periodOf(day, now) ? untilNext(day, now) : at + longestRun - now,
      type: RiddlePhase.open,
      type2: state,
      starttime: startOfWeek(context),
      endtime: lastOfWeek(context),
    };
  },
  RIDDLEANSWER_RIDDLE_STATUS(context, { type }) {
    const run = current(context);
    if (type === QuizRequest.begin) {
      if (run.state !== QuizState.ahead) refuse('今日次数已用完');
      Object.assign(run, { state: QuizState.running, at: context.realm.now() });
    } else if (run.state === QuizState.running) Object.assign(run, { state: QuizState.done, used: context.realm.now() - run.at });
    return { type };
  },
  RIDDLEANSWER_INFO(context) {
    const { state, at, used, next, right } = current(context);
    const { title, answers } = questions[Math.min(next, questions.length - 1)];
    const ending = next === questions.length ? QuestionState.complete : QuestionState.late;
    return {
      num: next + 1,
      answernum: right,
      title,
      answerlist: answers,
      cdtime: state === QuizState.running ? at + timeForAll - context.realm.now() : 0,
      allnum: questions.length,
      type2: state === QuizState.running ? QuestionState.running : ending,
      answertime: used,
    };
  },
  RIDDLEANSWER_ANSWER(context, { id, type }) {
    const run = current(context);
    if (id <= run.next) refuse('已作答');
    if (run.state !== QuizState.running || id !== run.next + 1) refuse('作答时间已到');
    const { correct } = questions[run.next++];
    if (type === correct) {
      run.right++;
      // The ranking of the day on which the run began is over at midnight.
      if (run.day === periodOf(day, context.realm.now())) addScore(context.realm, contest, context.player, 1);
    }
    // The clock stops with the last answer, not with the next request.
    current(context);
    return { choiceinedx: type, resultinedx: correct };
  },
  RIDDLEANSWER_GET_REWARDS(context, { id }) {
    const { right, claimed } = runOf(context);
    return { rewards: claimRung(context, ladder, right, claimed, id).articlelist };
  },
};

export const quizDots: RedDots = {
  GUESSING_RIDDLE_ID(context) {
    const { right, claimed } = runOf(context);
    return hasReadyRung(ladder, right, claimed);
  },
};
