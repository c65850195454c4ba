import { CloseType, type Item, rich, StageClosePanel } from '../../../common';
import { ActivityRow, taskButton } from '../../../common/activity';
import { list, markup, picture } from '../../../engine';
import { by, claimOrder } from '../../../model';
import { RewardState } from '../../../protocol';
import { t } from '../../../tables';

/** Something to reach, and what it brings. */
export interface Goal {
  id: number;
  text: string;
  rewards: Item[];
  status: number;
  reached: number;
  needed: number;
  /** Where it is done, and a value for that place. */
  gotos?: number;
  shop?: number;
}

/** What can be claimed comes first, what has been claimed last. */
export const sorted = (goals: readonly Goal[]): Goal[] =>
  [...goals].sort(
    by(
      ({ status }) => claimOrder(status),
      ({ id }) => id,
    ),
  );

interface DrawGoals {
  rewards: { id: number; describe: string; reward: Item[]; status: number; num: number; hasnum: number }[];
  /** How often the player has drawn. */
  number: number;
}

/** Rewards for many draws. */
export const drawGoals = ({ rewards, number }: DrawGoals): { goals: Goal[]; note: string } => ({
  goals: rewards.map(({ id, describe, reward, status, num, hasnum }) => {
    return { id, text: describe, rewards: reward, status, reached: num, needed: hasnum };
  }),
  note: rich('我的抽奖次数x', rewards.length ? number : 0),
});

/** Goals of any kind below each other. Emits '.select' with the one whose button is tapped. */
export class GoalsPanel extends StageClosePanel {
  private readonly rows;
  private readonly note;

  constructor(title: string) {
    super({ height: 822, closeType: CloseType.both, title: t(title) });
    const frame = { slice: '20,20,20,20', centerX: 0, y: 80, width: 632, height: 662 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', ...frame });
    const place = { x: 12, y: 12, width: 608, height: ground.height - 24, space: 12 };
    const press = (goal: Goal) => this.emit('.select', goal);
    const view = ({ text, rewards, status, reached, needed, gotos }: Goal) => ({
      state: status,
      text,
      rewards,
      progress: { reached, needed },
      button: taskButton(status, gotos ?? -1),
    });
    this.rows = list<Goal>(ground, { ...place, row: (parent) => new ActivityRow(parent, { view, press }) });
    this.note = markup(this.body, { look: 'value', width: this.width, bottom: 28, align: 'center' });
  }

  /** `note` is markup. */
  setInfo(goals: Goal[], note = ''): void {
    this.rows.items = goals;
    this.setNote(note);
  }

  setNote(note: string): void {
    this.note.text = note;
  }

  /** For a ladder, which keeps its order: shows where there is something to claim. */
  scrollToReady(): void {
    const first = this.rows.items.findIndex(({ status }) => status === RewardState.ready);
    if (first > 0) this.rows.scrollTo(first, 200);
  }
}
