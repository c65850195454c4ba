import { AppConfig } from './appConfig';

/** The branches of the tutorial; each has a thousand step numbers of its own. */
export const TutorBranch = { firstPlay: 0, coop: 1, critical: 2 } as const;
const branchLength = 1000;
export const NO_TUTOR_STEP = -1;

export const branchOf = (step: number): number => Math.floor(step / branchLength);
export const firstStepOf = (branch: number): number => branch * branchLength;
/** The number that completes a branch. No step in the table has it. */
export const lastStepOf = (branch: number): number => firstStepOf(branch + 1) - 1;

/** Whether a step of the tutorial is running: any, or one of the given branch. */
export const isInTutorial = (branch?: number): boolean =>
  AppConfig.TUTOR_STEP !== NO_TUTOR_STEP && (branch === undefined || branchOf(AppConfig.TUTOR_STEP) === branch);
