/*
 * Connects the task tab with the server: it asks for the tasks, shows the answers and sends the
 * claims. Selecting the tab comes first, because onSelect builds the track that the answer to ask
 * then fills. Rewards and progress are not changed locally after a claim; the worker asks for both
 * again.
 */
import { getArticle, MusicPlayer, showAddItem, showArticleTip, TabGraphWorker } from '../../../common';
import { onNewDay, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { DataBase, type LegionPersonalVo } from '../../../tables';
import { type UnionTaskVo, unionTasks } from '../model/unions';
import type { UnionTaskPanel } from './taskPanel';

export class UnionTaskGraphWorker extends TabGraphWorker<UnionTaskPanel> {
  /** Whether the track still has to scroll to the player's contribution; after a claim it stays where it is. */
  private scrolls = false;

  constructor(panel: UnionTaskPanel) {
    super('UnionTaskGraphWorker', panel, '.unselect.union');
    this.onAcceptedWhileShown('UNION_TASK_INFO', () => {
      // Takes the tasks from the model and not from the reply, because the model holds them
      // sorted.
      panel.setInfo(unionTasks, this.scrolls);
      this.scrolls = false;
    });
    this.onAcceptedWhileShown('UNION_TASK_REWARD', ({ articlelist }) => {
      showAddItem(articlelist);
      this.refresh();
      MusicPlayer.playSound('getvote');
    });
    this.onAcceptedWhileShown('UNION_ACTIVE_REWARD', ({ articlelist }) => {
      this.refresh();
      getArticle(articlelist);
    });
    onNewDay(this, () => this.isShown && this.refresh());
    panel.on('.click', (task?: UnionTaskVo) => {
      // A tap on a box that is waiting or already claimed sends nothing.
      if (task?.status === RewardState.ready) send('UNION_TASK_REWARD', { id: task.id });
    });
  }

  protected override onSelect(): void {
    this.scrolls = true;
    // The track is built at the first selection and kept, so its listeners are attached once.
    if (this.base.contribution) return;
    const track = this.base.setLeague(DataBase.getTableByName('legionpersonal'));
    track.on('.union.selected.reward', ({ id, rewardVo }: LegionPersonalVo, index: number) => {
      // The state is found by position, but the claim names the row's id. A reward that is not
      // ready shows what it contains.
      if (unionTasks.activerewardlist[index] === RewardState.ready) send('UNION_ACTIVE_REWARD', { id });
      else showArticleTip(rewardVo);
    });
    // The finger moves the track, not the pages of the hall.
    track.on('down', () => this.dispatchAction('.stop.move.scene', true));
    // Has to undo what 'down' did, or the pages of the hall would stay locked.
    track.on('up', () => this.dispatchAction('.stop.move.scene', false));
  }

  protected override ask(): void {
    send('UNION_TASK_INFO');
  }

  /** A claim changes the union's own progress too. */
  private refresh(): void {
    send('UNION_TASK_INFO');
    send('UNION_INFO');
  }
}
