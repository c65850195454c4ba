/*
 * Shows a returning player's daily rewards and one more gift for all the days, and claims them.
 * Each REGRESSION_INFO reply redraws every row, and a press goes out from the panel as '.click'
 * with the row's state and id. The worker sends REGRESSION_GET for it only when that state is
 * ready, so a press on any other row has no effect on the server.
 */
import { CloseType, richText, StageClosePanel } from '../../../common';
import {
  ActivityGraphWorker,
  ActivityRow,
  activityModule,
  claimButton,
  type RowView,
  yellowButton,
} from '../../../common/eventWindow';
import { column, type Node, picture, scroll } from '../../../engine';
import { send } from '../../../model';
import { giftForAllDays, missedDay, type Reply, RewardState } from '../../../protocol';
import { AppConfig, ColorEnum } from '../../../tables';

const width = 632;

/** `missedText` is written on the button of a day that was missed. */
function claimView(state: number, missedText: string): Pick<RowView, 'state' | 'button'> {
  // The state is left out for a missed day, so its press emits undefined, which never equals
  // ready.
  if (state >= missedDay) return { button: yellowButton(missedText) };
  return { state, button: claimButton(state, yellowButton('未领取')) };
}

/** The rewards of a returning player. Emits '.click' with a reward's state and id: the index of its day, or `giftForAllDays`. */
class RegressPanel extends StageClosePanel {
  private readonly rows = column(scroll(this.body, { x: 24, y: 244, width, height: 644 }).content, { space: 7 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}back_d_old.png`, closeType: CloseType.both });
  }

  setInfo({ sing, rewards }: Reply<'REGRESSION_INFO'>): void {
    this.rows.clear();
    for (const [index, { day, status, rewards: gifts }] of sing.entries()) {
      this.addRow(index, {
        ...claimView(status, '未签到'),
        text: richText('第xx天', day, ColorEnum.COLOR_YELLOW_TEXT),
        rewards: gifts,
      });
    }
    // The first reward's state stands for the whole gift; an empty list counts as state 0.
    const extra = this.addRow(giftForAllDays, {
      ...claimView(rewards[0]?.state ?? 0, '未领取'),
      text: '',
      rewards,
      isGrand: true,
    });
    picture(extra, { src: 'regress/icon.png', x: 12, y: 8 });
  }

  /**
   * The press closes over this view, so it reports the state that was drawn. A later state needs a
   * new setInfo, which rebuilds the rows.
   */
  private addRow(id: number, view: RowView): Node {
    const press = () => this.emit('.click', view.state, id);
    const row = new ActivityRow<RowView>(this.rows, { width, arrangement: 'titled', view: () => view, press });
    row.show(view, id);
    return row;
  }
}

class RegressGraphWorker extends ActivityGraphWorker<RegressPanel, 'REGRESSION_INFO'> {
  constructor(panel: RegressPanel) {
    super('RegressGraphWorker', panel, 'REGRESSION_INFO');
    this.onInfo((reply) => panel.setInfo(reply));
    this.onClaim('REGRESSION_GET');
    panel.on('.click', (state: number, id: number) => state === RewardState.ready && send('REGRESSION_GET', { id }));
  }
}

export default activityModule({
  pictures: ['back_d_old.png'],
  panel: () => new RegressPanel(),
  worker: (panel) => new RegressGraphWorker(panel),
});
