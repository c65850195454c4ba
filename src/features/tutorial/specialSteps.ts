import { LotteryPanel, TutorEffect } from '../../common';
import type { Area, Node, Touch } from '../../engine';
import { app, type GraphWorker, lockStage } from '../../framework';
import { type ChestInfo, chestList, diceList, userInfo } from '../../model';
import { ChestState, RewardState } from '../../protocol';
import { DataBase, lastStepOf, TutorBranch } from '../../tables';
import { hasStarterLineUp } from './lineUp';
import { MergeHint } from './mergeHint';
import { member } from './targets';
import type { TutorBase } from './tutorBase';

/** The methods that the tutorial calls on the controllers of panels. */
interface Guided extends GraphWorker {
  nextStep?(): void;
  addBoss?(): void;
  endBossAni?(): void;
  startRoundAni?(round: number): void;
}

interface Cell extends Node {
  vo?: { diceid: number; level: number };
}

/** What a step does differently from the others. */
interface SpecialStep {
  /** The panel shows what the step is about; until then the tutorial waits. */
  isReady?(step: TutorBase): boolean;
  /** The step that the tutorial goes to at once instead of showing this one. */
  instead?(step: TutorBase): number | undefined;
  targets?(step: TutorBase): Node[];
  /** The targets are only to be looked at: a tap anywhere leads on, and nothing is said. */
  isLookOnly?: true;
  /** In place of the usual pointer. */
  point?(step: TutorBase, holes: Area[]): Node;
  /** Starts something that lasts as long as the step. Returns the function that ends it. */
  during?(step: TutorBase): () => void;
  /** Runs when the next step is on screen. */
  after?(worker: Guided): void;
}

const lastStep = lastStepOf(TutorBranch.firstPlay);
const explainChestsStep = 39;
const waitForChestStep = 42;
const openChestStep = 44;
/** The most seconds that the player has to wait for a chest. */
const longestWait = 3;

/** The first chest is opened in front of the player, unless it takes too long. */
function chestLesson({ treasure, state, time }: Partial<ChestInfo> = {}): number | undefined {
  if (!treasure) return lastStep;
  if (state === ChestState.unlocking && time! <= longestWait) return waitForChestStep;
  if (state === ChestState.locked && time! <= longestWait) return undefined;
  return state === ChestState.ready ? openChestStep : lastStep;
}

const coinDie = 1010;
const newDie = 1012;
const oldDie = 1006;

const ownCells = ({ worker }: TutorBase) => (worker?.base as { self?: { towers: Cell[] } })?.self?.towers ?? [];
const ownedDice = ({ worker }: TutorBase) => (worker?.base as { myDiceList?: Cell[] })?.myDiceList ?? [];
const newOne = (step: TutorBase) => ownedDice(step).find(({ vo }) => vo?.diceid === newDie);

/** The last attribute of the die that has just levelled up: the damage of critical hits. */
function criticalRow(): Node[] {
  const boxes = app.topEffectLayer.children.map((screen) => member(screen, 'vbox')).find(Boolean);
  return boxes ? [boxes.children.at(-1) as Node] : [];
}

const asList = (node: Node | undefined) => (node ? [node] : []);

/** By `className` in the `tutor` table. */
export const specialSteps: Record<string, SpecialStep> = {
  BranchEndTutor: { instead: ({ vo }) => vo.nextStep },
  EnterTutorStep: { after: (worker) => worker.nextStep?.() },
  BossOutTutor: { after: (worker) => worker.addBoss?.() },
  MonsterOutTutor: { after: (worker) => worker.endBossAni?.() },
  // The battle has stopped before its first round.
  PveStartTutor: { after: (worker) => worker.startRoundAni?.(1) },

  CheckBuyDiceTutor: {
    instead: (step) =>
      ownCells(step).filter(({ vo }) => vo?.diceid === coinDie).length === 2 ? step.vo.nextStep + 1 : undefined,
  },
  CheckRewardTutor: {
    instead: ({ vo }) =>
      userInfo.rewards[0] === RewardState.ready ? undefined : DataBase.getElementById('tutor', vo.nextStep)?.backid,
    targets: ({ worker }) => asList(member(worker?.base, 'rewardIcon')),
  },
  CheckTreasureTutor: { instead: () => chestLesson(chestList.list[0]) },
  WaitTreasureOpen: {
    // On a slow line the chest is open before this step begins, and the awaited message has already come.
    instead({ vo }) {
      const state = chestList.list[0]?.state;
      if (state === ChestState.unlocking) return undefined;
      return state === ChestState.ready ? vo.nextStep : explainChestsStep;
    },
    during() {
      lockStage(true, 'waittreasure');
      return () => lockStage(false, 'waittreasure');
    },
  },
  // With its pictures cached, the reveal is on screen before this step can wait for its signal.
  WaitRevealTutor: {
    instead: ({ vo }) => (app.topEffectLayer.children.some((child) => child instanceof LotteryPanel) ? vo.nextStep : undefined),
  },

  SynDiceTutor: {
    targets(step) {
      const [diceid, level] = step.vo.element.split(':').map(Number);
      const alike = ownCells(step).filter(({ vo }) => vo?.diceid === diceid && vo.level === level);
      return alike.length > 1 ? alike.slice(0, 2) : [];
    },
    point: (step, holes) => new MergeHint(step, holes),
  },
  FindDiceTutor: {
    // The page fills its list over several frames.
    isReady: (step) => !diceList.getDiceById(newDie) || !hasStarterLineUp() || !!newOne(step),
    instead: (step) => (hasStarterLineUp() && diceList.getDiceById(oldDie) && newOne(step) ? undefined : lastStep),
    targets: (step) => asList(newOne(step)),
    // The list must not scroll away under the finger or the mouse.
    during(step) {
      const die = newOne(step);
      const hold = (touch: Touch) => touch.stop();
      const stay = () => {};
      die?.on('move', hold).on('turn', stay);
      return () => die?.off('move', hold).off('turn', stay);
    },
  },

  CritShowAniTutor: { isLookOnly: true, targets: criticalRow },
  SpShowAniTutor: {
    isLookOnly: true,
    targets: ({ worker }) => asList(member(worker?.base, 'spGrid')),
    point(step, [{ x, y, width, height }]) {
      const pointer = new TutorEffect(step, step.vo.direct as -1);
      pointer.position.set(x + width, y + height / 2);
      return pointer;
    },
    after: (worker) => worker.endBossAni?.(),
  },
};
