/*
 * Keeps the latest event and quiz replies for the riddle windows. Each reply replaces the stored
 * object whole, and `refreshTime` then counts its `cdtime` down in place, so readers should fetch
 * the object afresh instead of holding on to it.
 */
import { bindReplies, ClientObject, countDown, type Timed } from '../../../../model';
import { QuestionState, type Reply } from '../../../../protocol';

export type LanternInfo = Reply<'LANTERNRIDDLE_INFO'>;
export type Question = Reply<'RIDDLEANSWER_INFO'>;

class LanternData extends ClientObject implements Timed {
  event: LanternInfo | undefined;

  refreshTime(seconds: number): boolean {
    return !!this.event && countDown(this.event, ['cdtime'], seconds);
  }
}

/** The quiz has a clock of its own. */
class RiddleData extends ClientObject implements Timed {
  question: Question | undefined;

  refreshTime(seconds: number): boolean {
    const { question } = this;
    // The clock stands still unless the question is running; with no question loaded the result is
    // false.
    return question?.type2 === QuestionState.running && countDown(question, ['cdtime'], seconds);
  }
}

export const lantern = bindReplies(new LanternData(), {
  LANTERNRIDDLE_INFO: (data, reply) => {
    data.event = reply;
  },
});
export const riddle = bindReplies(new RiddleData(), {
  RIDDLEANSWER_INFO: (data, reply) => {
    data.question = reply;
  },
});

/**
 * Rounds down and stops at zero: 1999 gives 1, and -500 gives 0.
 */
export const wholeSeconds = (milliseconds: number): number => Math.max(0, Math.floor(milliseconds / 1000));
