/*
 * Ties the achievements tab to the server: list replies fill the tab while it is shown, and a
 * click on a task sends its claim.
 */
import { send } from '../../model';
import { type Achievement, achieveList } from './models';
import type { AchieveTabContainer } from './panel';
import { evenIfRefused, flyCurrencies, TasksGraphWorker } from './worker';

export class AchieveGraphWorker extends TasksGraphWorker<AchieveTabContainer> {
  constructor(tab: AchieveTabContainer) {
    super('AchieveGraphWorker', tab, 'ACHIEVE_LIST');
    // Reads `achieveList` when the reply arrives, so the tab gets the current list.
    this.onAcceptedWhileShown('ACHIEVE_LIST', () => tab.setInfo(achieveList), evenIfRefused);
    this.onClaim(['ACHIEVE_GET'], flyCurrencies);
    // Achievements are claimed by their `type`, not their `id`.
    tab.on('.click', (task: Achievement) => this.press(task, () => send('ACHIEVE_GET', { id: task.type })));
  }
}
