/*
 * Keeps the activity window in step with `activityList`. Replies serve as a signal, and the data
 * is read from the model each time. A tapped activity is reported, looked up in the registry and
 * opened, after which this module disposes of its own factory.
 */
import { ActivityGraphWorker } from '../../../common/eventWindow';
import { factories } from '../../../framework';
import { type ActivityVo, activityList, onReply, send } from '../../../model';
import { activities } from '../registry';
import type { AllActivityPanel } from './panel';

export class AllActivityGraphWorker extends ActivityGraphWorker<AllActivityPanel, 'ACTIVITY_MAIN'> {
  constructor(panel: AllActivityPanel) {
    super('AllActivityGraphWorker', panel, 'ACTIVITY_MAIN');
    // With no activities left the window closes instead of showing an empty list.
    this.onInfo(() => {
      if (activityList.huodonglist.length) panel.setInfo(activityList.huodonglist);
      else this.window?.close();
    });
    this.onCountdown(
      () => activityList.huodonglist.some(({ isExpired }) => isExpired),
      () => panel.setTime(),
    );
    onReply(this, 'NEW_TIP', () => panel.showTips());
    panel.on('.activity.selected', ({ id }: ActivityVo) => this.select(id));
  }

  protected override openWindow(): void {
    // An activity without a banner address yields an empty array, which `flatMap` drops from the
    // pictures to load.
    this.openAfterLoading(activityList.huodonglist.flatMap(({ activity }) => activity?.bannerUrl ?? []));
  }

  private select(id: number): void {
    send('NEW_ACTIVITY_CLICK', { id });
    // An id that the registry lacks leaves all four undefined; it ends in the console message, and
    // the module still closes below.
    const { module, needsId, shop, reportCommand } = activities[id] ?? {};
    if (reportCommand) send(reportCommand);
    // `module` wins over `shop`. The id is passed only if the entry asks for it; otherwise
    // `startFactory` gets no argument at all.
    if (module) factories.get(module).startFactory(...(needsId ? [id] : []));
    else if (shop) factories.get('HallFactory').dispatchAction('.go.to.shop', shop);
    else console.info(`未找到对应的工厂：${id}`);
    this.factory?.disposeFactory();
  }
}
