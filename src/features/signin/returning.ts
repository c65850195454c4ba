import { CloseType, RewardState, StageClosePanel } from '../../common';
import { ActivityGraphWorker, activityModule, type ButtonView, buttonOf, Rewards, showButton } from '../../common/activity';
import { button, column, markup, Node, picture } from '../../engine';
import { send } from '../../model';
import type { Message, Reply } from '../../protocol';
import { AppConfig, ColorEnum, Locale } from '../../tables';

/** What is claimed with this number is the gift for all days. */
const allDays = 3;
const missed: ButtonView = { text: '未签到', look: 'yellow-small', grey: true };

/** One day's gifts, or those for all days. */
class ReturnRow extends Node {
  constructor(parent: Node, ground: string, gifts: Message<'ArticleInfo'>[], view: ButtonView, press: () => void, title = '') {
    super(parent, { width: 608, height: 148 });
    picture(this, { src: ground });
    markup(this, { look: 'value', text: title, x: 22, y: 14 });
    if (!title) picture(this, { src: 'regress/icon.png', x: -10, y: -18, scale: 0.8 });
    new Rewards(this, { x: 20, y: 60, size: 76 }).setItems(gifts);
    const btn = button(this, { look: 'yellow-small', width: 150, height: 54, right: 22, y: 70, onTap: press });
    showButton(btn, view);
  }
}

/** Welcomes somebody who was away. Emits '.click' with what is wanted: the index of a day, or 3 for all of them. */
class RegressPanel extends StageClosePanel {
  private readonly rows = column(this.body, { x: 36, y: 244, space: 12 });

  constructor() {
    super({ picture: `${AppConfig.BG_URL}back_d_old.png`, closeType: CloseType.both });
    this.frame.slice = '240,40,40,40';
  }

  setInfo({ sing, rewards }: Reply<'REGRESSION_INFO'>): void {
    this.rows.clear();
    sing.forEach(({ day, status, rewards: gifts }, index) => {
      const view = status > RewardState.claimed ? missed : buttonOf(status, '未领取');
      const title = Locale.getHtmlString('第xx天', [ColorEnum.COLOR_YELLOW_TEXT, day]);
      const press = () => status === RewardState.ready && this.emit('.click', index);
      new ReturnRow(this.rows, 'regress/ri_xiao.png', gifts, view, press, title);
    });
    const state = rewards[0]?.state ?? RewardState.waiting;
    const press = () => state === RewardState.ready && this.emit('.click', allDays);
    new ReturnRow(this.rows, 'regress/lei_xiao.png', rewards, buttonOf(state, '未领取'), press);
    this.height = 244 + this.rows.height + 40;
  }
}

class RegressGraphWorker extends ActivityGraphWorker<RegressPanel, 'REGRESSION_INFO'> {
  constructor(panel: RegressPanel) {
    super('RegressGraphWorker', panel, 'REGRESSION_INFO');
    this.shows((reply) => panel.setInfo(reply));
    this.claims('REGRESSION_GET');
    panel.on('.click', (id: number) => send('REGRESSION_GET', { id }));
  }
}

export default activityModule({
  pictures: ['back_d_old.png'],
  panel: () => new RegressPanel(),
  worker: (panel) => new RegressGraphWorker(panel),
  waits: true,
});
