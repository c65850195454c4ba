/*
 * Shows the gifts for somebody who comes back: a row for each day and a grand row for all of them.
 * The panel is filled from the REGRESSION_INFO reply and clears its rows before it builds them
 * again. A press goes from the row through the panel's '.click' to the worker, which sends
 * REGRESSION_GET with the row's id.
 */
import { CloseType, rich, StageClosePanel } from '../../common';
import { ActivityGraphWorker, ActivityRow, activityModule, buttonOf, type RowView, word } from '../../common/activity';
import { column } from '../../engine';
import { send } from '../../model';
import type { Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import { AppConfig, ColorEnum, t } from '../../tables';

/** What is claimed with this number is the gift for all days. */
const allDays = 3;

/** Welcomes somebody who was away. Emits '.click' with what is wanted: the index of a day, or 3 for all of them. */
class RegressPanel extends StageClosePanel {
  private readonly rows = column(this.body, { x: 24, y: 244, space: 8 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}back_d_old.png`, closeType: CloseType.both });
    this.frame.slice = '240,40,40,40';
  }

  setInfo({ sing, rewards }: Reply<'REGRESSION_INFO'>): void {
    // A state above claimed gets the words '未签到' instead of a button; a missing state counts as 0.
    const buttonFor = (state = 0) => (state > RewardState.claimed ? word('未签到') : buttonOf(state));
    this.rows.clear();
    for (const [index, { day, status, rewards: gifts }] of sing.entries()) {
      this.addRow(index, {
        state: status,
        text: rich('第xx天', day, ColorEnum.COLOR_YELLOW_TEXT),
        rewards: gifts,
        button: buttonFor(status),
      });
    }
    // The days use their index as id, so 3 is free for this row only while there are at most three
    // days. Its state is that of the first reward.
    this.addRow(allDays, {
      state: rewards[0]?.state,
      text: t('签到x天奖励', [sing.length]),
      rewards,
      button: buttonFor(rewards[0]?.state),
      isGrand: true,
    });
    // Must follow the last row, because the height is taken from the filled column.
    this.height = this.rows.y + this.rows.height + 30;
  }

  private addRow(id: number, view: RowView): void {
    new ActivityRow<number>(this.rows, { width: 632, view: () => view, press: () => this.emit('.click', id) }).show(id, id);
  }
}

class RegressGraphWorker extends ActivityGraphWorker<RegressPanel, 'REGRESSION_INFO'> {
  constructor(panel: RegressPanel) {
    super('RegressGraphWorker', panel, 'REGRESSION_INFO');
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim('REGRESSION_GET');
    panel.on('.click', (id: number) => send('REGRESSION_GET', { id }));
  }
}

export default activityModule({
  pictures: ['back_d_old.png'],
  panel: () => new RegressPanel(),
  worker: (panel) => new RegressGraphWorker(panel),
  opens: 'withReply',
});
