import { BaseSceneGraphWorker, type BaseScenePanel, HallCollection } from '../../../common';
import { factories, GraphWorker, type Module } from '../../../framework';
import { onReply } from '../../../model';
import { InvitationPush } from '../../../protocol';
import type { SceneFrame } from './sceneFrame';

/** The action that opens a section of a page, by the page's type. */
type Jump = '.go.to.shop' | '.go.to.union';
const jumps: Record<number, Jump> = {
  [HallCollection.Function_Hall_Shop]: '.go.to.shop',
  [HallCollection.Function_Hall_Union]: '.go.to.union',
};

export class SceneGraphWorker extends GraphWorker<SceneFrame> {
  constructor(scene: SceneFrame) {
    super('SceneGraphWorker', scene);
    this.on('.scene.function.select', ([type, slide]: [number, boolean?]) => scene.selectIndex(type, slide));
    this.on('.hand.move.scene', (direction: number) => scene.handMove(direction));
    onReply(this, 'FRIEND_INVITE_PUSH', ({ type }) => {
      if (type === InvitationPush.invited) factories.get('InviteFightFactory').startFactory();
    });
  }
}

/** Stands in for a page that is still loading, and keeps the actions that the page would have heard. */
export class WaitingGraphWorker extends BaseSceneGraphWorker<BaseScenePanel> {
  private section: number | undefined;
  private haveNoticesEnded = false;

  private readonly jump: Jump | undefined;

  constructor(placeholder: BaseScenePanel) {
    super('SceneWaiting', placeholder);
    const jump = jumps[placeholder.type];
    this.jump = jump;
    if (!jump) return;
    this.on(jump, (section: number) => {
      this.section = section;
    });
    // The shop page requests its goods on this action.
    if (jump === '.go.to.shop')
      this.on('.login.notify.end', () => {
        this.haveNoticesEnded = true;
      });
  }

  handOver(factory: Module['factory']): void {
    if (this.haveNoticesEnded) factory.dispatchAction('.login.notify.end');
    if (this.jump && this.section !== undefined && this.selected) factory.dispatchAction(this.jump, this.section);
  }
}
