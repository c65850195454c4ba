/*
 * Turns the reward list of a draw event into uniform goals and shows them as rows in a dialog.
 * `goalsOf` maps the raw entries and `sortGoals` returns a sorted copy, but neither calls the
 * other, and the panels keep the order they are given, so sorting is up to the caller. The panel's
 * list makes its rows through a factory; a tap on a row's reward box travels back to the caller
 * through `press`.
 */
import { CloseType, type Item, NProgressBar, richText, StageClosePanel, selectionCover } from '../../../../common';
import { label, list, markup, Node, picture, type Row } from '../../../../engine';
import { by, claimOrder } from '../../../../model';
import { RewardState } from '../../../../protocol';
import { t } from '../../../../tables';
import { iconOf } from './prizes';

/** Something to reach, and what it brings. */
export interface Goal {
  id: number;
  name?: string;
  text: string;
  rewards: Item[];
  status: number;
  reached: number;
  needed: number;
}

/** What can be claimed comes first, what has been claimed last. */
export const sortGoals = (goals: readonly Goal[]): Goal[] =>
  [...goals].sort(
    by(
      ({ status }) => claimOrder(status),
      ({ id }) => id,
    ),
  );

interface DrawGoals {
  rewards: { id: number; describe: string; reward: Item[]; status: number; num: number; hasnum: number }[];
}

/** Rewards for many draws. */
export const goalsOf = ({ rewards }: DrawGoals): Goal[] =>
  rewards.map(({ id, describe, reward, status, num, hasnum }) => {
    // `num` becomes the progress and `hasnum` the target: 3 and 10 give a bar at 0.3 with the text
    // "3/10".
    return { id, text: describe, rewards: reward, status, reached: num, needed: hasnum };
  });

const rowWidth = 608;
const margin = 18;
const box = { width: 147, height: 88 };
const mostRewards = 2;
const line = { valign: 'middle', overflow: 'shrink' } as const;
/**
 * Doubles as the set of states that are still open. A status without an entry here gets the
 * 'quiet' background in `show` and the cover over its rewards in `addRewards`, so adding an entry
 * changes both.
 */
const grounds: Record<number, string> = { [RewardState.waiting]: 'open', [RewardState.ready]: 'ready' };

interface GoalLook {
  /** Whether the description is dark on a light box, not white on a dark one. */
  isOnPaper?: boolean;
}

/** A goal without a button: the box with its rewards shows the state, and takes the tap. */
export class GoalRow extends Node implements Row<Goal> {
  constructor(
    parent: Node,
    private readonly press: (goal: Goal) => void,
    private readonly look: GoalLook = {},
  ) {
    super(parent, { width: rowWidth, height: 190 });
  }

  show(goal: Goal): void {
    const { name, text, status, reached, needed } = goal;
    const { width, height } = this;
    const textWidth = width - 3 * margin - box.width;
    // A row can be shown again with another goal; without this the new parts would pile up on the
    // old ones.
    this.clear();
    picture(this, { src: `library/task_${grounds[status] ?? 'quiet'}.png`, slice: '24,24,24,24', width, height });
    if (name) label(this, { ...line, look: 'value', text: name, x: margin, y: 8, width: textWidth, height: 36 });
    const { isOnPaper } = this.look;
    const src = isOnPaper ? 'library/centerbg.png' : 'scene/task_base.png';
    const slip = picture(this, { src, slice: '20,20,20,20', x: margin, width: textWidth });
    // Both variants end at y = 134, just above the bar at 144: with a name the slip runs from 46
    // for 88, without one it starts at 18 and is 88 + 46 - 18 = 116 high.
    slip.set(name ? { y: 46, height: box.height } : { y: margin, height: box.height + 46 - margin });
    const room = { x: 14, width: textWidth - 28, height: slip.height, align: 'center', wrap: true } as const;
    label(slip, { ...line, ...room, look: isOnPaper ? 'paper' : 'amount', text });
    const caption = { right: margin, y: 8, width: box.width, height: 36, align: 'center' } as const;
    label(this, { ...line, ...caption, look: 'emphasis', text: t('奖励') });
    // The tap is passed on whatever the status is, so `press` has to decide what happens for a
    // goal that cannot be claimed.
    this.addRewards(goal).on('tap', () => this.press(goal));
    const bar = new NProgressBar(this, { x: margin, y: 144, width: width - 2 * margin, height: 26 });
    bar.value = reached / needed;
    bar.text = `${reached}/${needed}`;
  }

  private addRewards({ rewards, status, name }: Goal): Node {
    const src = `library/item_bg${status === RewardState.ready ? '_1' : ''}.png`;
    const slot = picture(this, { name: 'rewardBox', src, slice: '13,13,13,13', ...box, right: margin, y: 46 });
    // Further rewards are left out of the box without a hint.
    const shown = rewards.slice(0, mostRewards);
    const size = shown.length > 1 ? 38 : 58;
    // Goals for draws, which have no names, put a sign before a lone count.
    const sign = name === undefined && shown.length === 1 ? '×' : '';
    shown.forEach((item, index) => {
      // Centres the stack in the box, less 6 at its lower edge. One reward of size 58 stands at y
      // = 12; two of size 38 stand at 3 and 41. The icons end at x = 66 in both cases, so the
      // counts line up at 70.
      const y = (box.height - 6 - shown.length * size) / 2 + index * size;
      picture(slot, { src: iconOf(item), x: 66 - size, y, width: size, height: size, fit: 'inside' });
      label(slot, { ...line, look: 'emphasis', text: `${sign}${item.num ?? 1}`, x: 70, y, width: 70, height: size });
    });
    selectionCover(slot, box.width, box.height).visible = !(status in grounds);
    return slot;
  }
}

interface GoalsOptions<Entry> {
  /** A text key. */
  title: string;
  closeType: CloseType;
  /** Where the line of `setNote` stands, if there is one. */
  note?: 'above' | 'below';
  row: (parent: Node) => Row<Entry>;
}

/** Goals or tasks below each other. */
export class GoalsPanel<Entry = Goal> extends StageClosePanel {
  readonly rows;
  private readonly note;

  constructor({ title, closeType, note, row }: GoalsOptions<Entry>) {
    super({ height: note ? 940 : 894, closeType, title: t(title) });
    // A note above pushes the list down by 46, from 80 to 126, and the dialog is higher by the
    // same 46 (940, not 894). A note below uses that extra height under the list, which then ends
    // at 860, for its line at 874.
    const frame = { slice: '20,20,20,20', centerX: 0, y: note === 'above' ? 126 : 80, width: 632, height: 780 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', ...frame });
    this.rows = list<Entry>(ground, { x: 12, y: 12, width: rowWidth, height: ground.height - 24, space: 12, row });
    this.note = markup(this.body, { look: 'value', width: this.width, y: note === 'above' ? 80 : 874, align: 'center' });
  }

  /** Takes markup. */
  setNote(note: string): void {
    this.note.text = note;
  }
}

/** The goals for many draws, and below them how many the player has made. */
export class DrawGoalsPanel extends GoalsPanel {
  constructor(press: (goal: Goal) => void, look?: GoalLook) {
    // May stand before `super` because it uses only the parameters and not `this`.
    const row = (parent: Node) => new GoalRow(parent, press, look);
    super({ title: '个人抽奖奖励', closeType: CloseType.shade, note: 'below', row });
  }

  /**
   * With no goals the line reads 0, whatever `draws` says.
   */
  setInfo(goals: Goal[], draws: number): void {
    this.rows.items = goals;
    this.setNote(richText('我的抽奖次数x', goals.length ? draws : 0));
  }
}
