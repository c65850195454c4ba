/*
 * Drives the weekly tab. Replies to WEEKEND_TASK_INFO fill weeklyList, which is then drawn; taps
 * claim a task or a step of the ladder, and onClaim asks for the list again. A tick updates the
 * countdown and reloads when it has run out.
 */
import { getHelpContent, showArticleTip, showHelpAlert } from '../../common';
import { paragraphs } from '../../common/eventWindow';
import { onTick, refresh, send } from '../../model';
import { RewardState } from '../../protocol';
import { t } from '../../tables';
import { type WeeklyTask, weeklyList } from './models';
import type { WeeklyTabContainer } from './panel';
import { evenIfRefused, TasksGraphWorker } from './worker';

const weeklyHelp = [
  '1.每完成一个周任务都可获得周积分',
  '2.积分累计到一定数量即可领取对应奖励',
  '3.周任务每周四24：00重置，重置后未领取的奖励及任务会一并重置，请及时领取',
];

export class WeeklyTabGraphWorker extends TasksGraphWorker<WeeklyTabContainer> {
  /** Whether the ladder still has to scroll to the player's points; after that it stays where the player leaves it. */
  private scrolls = true;

  constructor(tab: WeeklyTabContainer) {
    super('WeeklyTabGraphWorker', tab, 'WEEKEND_TASK_INFO');
    this.onAcceptedWhileShown(
      'WEEKEND_TASK_INFO',
      () => {
        // The flag is passed on before it is cleared, so the first drawing scrolls and later ones
        // do not.
        tab.setInfo(weeklyList, this.scrolls);
        this.scrolls = false;
      },
      evenIfRefused,
    );
    onTick(this, 'WEEKEND_TASK_INFO', () => {
      if (!this.isShown) return;
      tab.setTime(weeklyList);
      if (weeklyList.endtime <= 0) refresh('WEEKEND_TASK_INFO');
    });
    this.onClaim(['WEEKEND_TASK_GET', 'WEEKEND_TASK_PRO_GET'], undefined, { showsFirst: true });
    tab.on('.click', (task: WeeklyTask) => this.press(task, () => send('WEEKEND_TASK_GET', { id: task.id })));
    tab.on('.week.get.click', (index: number) => {
      // The ladder's index fits because its steps are mapped from progress one to one.
      const { id, status, reward } = weeklyList.progress[index];
      if (status === RewardState.ready) send('WEEKEND_TASK_PRO_GET', { id });
      else showArticleTip(reward[0]);
    });
    tab.helpbtn.on('tap', () => showHelpAlert(getHelpContent(paragraphs(...weeklyHelp)), t('周任务说明')));
  }
}
