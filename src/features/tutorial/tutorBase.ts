import { type PointerDirection, TutorEffect } from '../../common';
import { type Area, clock, Node, type Point, pointer, shape, type Touch, timers } from '../../engine';
import { type ActionType, app, type Factory, factories, type GraphWorker } from '../../framework';
import { fsock, send, sock } from '../../model';
import { commandById } from '../../protocol';
import { branchOf, lastStepOf, type TutorDataVo } from '../../tables';
import { specialSteps } from './specialSteps';
import { speechBox } from './speechBox';
import { findTarget } from './targets';

const darkness = 0.5;
const corner = 14;
const wholeStage = 'stage';
/** A player who keeps tapping in vain for `helpDelay` is helped. A pause of `longestPause` restarts the count. */
const helpDelay = 5000;
const longestPause = 2000;
/** A tap that comes sooner was meant for what lies below, as nobody reads a speech so fast. */
const shortestLook = 500;
/** The margin to the left of things that are only looked at, and above them. */
const margin = { x: 11, y: 9 };

/** What ends a step. */
enum Until {
  targetEvent = 1,
  action,
  reply,
  battleReply,
  panelEvent,
}

/** For each kind of action that can end a step: the prefix that its name lacks in the table. */
const actionPrefix: Partial<Record<number, string>> = {
  [Until.action]: '',
  [Until.reply]: sock.command,
  [Until.battleReply]: fsock.command,
};
const awaitedAction = ({ eventType, commond }: TutorDataVo) => `${actionPrefix[eventType] ?? ''}${commond}` as ActionType;

/** The table uses DOM event names. A click is heard as 'up', because a part of the target may stop the 'tap'. */
const touchNames: Record<string, string> = { click: 'up', mousedown: 'down', mouseup: 'up' };

const areaOf = (node: Node, around: Point = { x: 0, y: 0 }): Area => {
  const { x, y } = node.toStage(-around.x, -around.y);
  const end = node.toStage(node.width, node.height);
  return { x, y, width: end.x - x, height: end.y - y };
};

const middleOf = ({ x, y, width, height }: Area): Point => ({ x: x + width / 2, y: y + height / 2 });

const contains = (area: Area, { x, y }: Point) =>
  x >= area.x && y >= area.y && x < area.x + area.width && y < area.y + area.height;

/** The page, window or battle that a node is a part of. */
function viewOf(node: Node | null): Node | null {
  return !node || node.parent?.parent === app.container ? node : viewOf(node.parent as Node | null);
}

/**
 * One step of the tutorial: dims the stage but for what the step is about, points at it, lets touches through there only, says
 * its words, and waits for the one thing that ends it.
 */
export class TutorBase extends Node {
  /** The controller of the panel that the step is about. */
  worker: GraphWorker | undefined;
  targets: Node[] = [];
  private factory: Factory | undefined;
  private readonly special;
  /** Whether a tap anywhere ends the step. */
  private readonly endsAnywhere: boolean;
  private isShown = false;
  private hasAskedAgain = false;
  private holes: Area[] = [];
  private pointer: Node | undefined;
  /** Covers the hall while the step has nothing to point at. */
  private shield = this.shieldHall();
  private readonly blackArea = shape(this, { width: app.StageWidth, height: app.StageHeight, touchable: false });

  constructor(readonly vo: TutorDataVo) {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: false });
    this.special = specialSteps[vo.className] ?? {};
    this.endsAnywhere = !!this.special.isLookOnly || (vo.element === wholeStage && vo.eventType === Until.targetEvent);
    this.onDestroy(() => {
      this.stopWaiting();
      this.shield.destroy();
    });
  }

  private get event(): string {
    return touchNames[this.vo.commond] ?? this.vo.commond;
  }

  /** Waits for a module that has not started yet, and shows nothing until then. */
  setInfo(): void {
    const { vo } = this;
    this.factory = factories.find(vo.factory);
    if (this.factory && !this.factory.isStart) {
      this.factory.actions.on('fac_start', this, this.factoryStart);
      return;
    }
    if (vo.eventType in actionPrefix) this.factory?.actions.on(awaitedAction(vo), this, this.finish);
    this.leadGuide();
    if (!this.destroyed) timers.everyFrame(this, this.leadGuide);
  }

  private factoryStart(): void {
    this.factory?.actions.off('fac_start', this, this.factoryStart);
    this.setInfo();
  }

  /** Every frame: panels may come late, move and go. */
  private leadGuide(): void {
    const { vo, special } = this;
    this.worker = this.factory?.graphWorker(vo.worker);
    if (vo.worker && !this.worker) return;
    if (!this.isShown) {
      if (special.isReady?.(this) === false) return;
      const other = special.instead?.(this);
      if (other !== undefined) {
        this.nextTutor(other);
        return;
      }
      this.isShown = true;
      this.drawGuide();
    }
    this.aim(this.findTargets());
  }

  private findTargets(): Node[] {
    const { vo, special, worker } = this;
    if (special.targets) return special.targets(this);
    const target = vo.element === wholeStage ? undefined : findTarget(vo, worker);
    return target?.onStage ? [target] : [];
  }

  private drawGuide(): void {
    const { vo, special } = this;
    if (this.endsAnywhere) {
      this.touchable = true;
      timers.once(shortestLook, this, () => this.on(this.event, this.touched, this));
    }
    if (vo.content && !special.isLookOnly) speechBox(this, vo);
    const undo = special.during?.(this);
    if (undo) this.onDestroy(undo);
  }

  /** Follows the targets when they change or move. */
  private aim(targets: Node[]): void {
    const { vo, special } = this;
    if (targets.length !== this.targets.length || targets.some((target, i) => target !== this.targets[i])) {
      this.listen(false);
      this.targets = targets;
      this.listen(true);
      this.shield.destroy();
      if (!targets.length) this.shield = this.shieldHall();
    }
    if (!vo.direct && !special.isLookOnly) return;
    const areas = targets.map((target) => areaOf(target, special.isLookOnly && margin));
    const holes = areas.some((area, i) => this.isCovered(targets[i], area)) ? [] : areas;
    if (JSON.stringify(holes) === JSON.stringify(this.holes)) return;
    this.holes = holes;
    this.changeRec();
  }

  /** Keeps the player off the hall. Windows, battles and reveals lie above it. */
  private shieldHall(): Node {
    const shield = new Node(app.hallLayer, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    let first = -Infinity;
    let last = -Infinity;
    shield.on('tap', () => {
      const now = clock.now();
      if (now - last > longestPause) first = now;
      last = now;
      if (now - first < helpDelay) return;
      first = now;
      this.retry();
    });
    return shield;
  }

  /** What the step waits for was refused or lost: asks once more, then goes on where a reload would lead, or ends the lesson. */
  private retry(): void {
    const { id, eventType, commond, backid } = this.vo;
    const awaited = eventType === Until.reply ? commandById(Number(commond)) : undefined;
    if (awaited && !awaited.request && !this.hasAskedAgain) {
      this.hasAskedAgain = true;
      send(awaited.name);
    } else {
      factories.get('TutorFactory').dispatchAction('.tutor.next', backid === id ? lastStepOf(branchOf(id)) : backid);
    }
  }

  /** Whether something covers the target. The player has to close it first. */
  private isCovered(target: Node, area: Area): boolean {
    const { x, y } = middleOf(area);
    const view = viewOf(pointer.nodeAt(x, y));
    return !!view && view !== this && view !== viewOf(target);
  }

  /** The target itself handles a touch before the tutorial hears of it. */
  private listen(isOn: boolean): void {
    const { vo, targets, worker, event } = this;
    if (this.endsAnywhere) return;
    const source = vo.eventType === Until.targetEvent ? targets[0] : vo.eventType === Until.panelEvent ? worker?.base : undefined;
    if (!(source instanceof Node) || source.destroyed) return;
    if (isOn) source.on(event, this.touched, this);
    else source.off(event, this.touched, this);
  }

  private changeRec(): void {
    const { vo, holes, special } = this;
    if (!this.endsAnywhere) this.touchable = holes.length > 0 && vo.forced === 1;
    this.drawBlack();
    // The usual pointer follows a target that moves, so that its ring goes on playing.
    if (special.point || !holes.length) {
      this.pointer?.destroy();
      this.pointer = undefined;
    }
    if (!holes.length) return;
    if (special.point) this.pointer = special.point(this, holes);
    else if (vo.direct) {
      const { x, y } = middleOf(holes[0]);
      this.pointer ??= new TutorEffect(this, vo.direct as PointerDirection);
      this.pointer.position.set(x, y);
    }
  }

  private drawBlack(): void {
    const { holes, blackArea } = this;
    blackArea.visible = holes.length > 0;
    blackArea.draw((pen, width, height) => {
      // Also darkens the bands beyond the stage on screens of other proportions.
      pen.rect(0, -200, width, height + 400, '#000000', darkness);
      for (const hole of holes) pen.hole(hole.x, hole.y, hole.width, hole.height, corner);
    });
  }

  /** Touches inside the holes reach what lies there. */
  override covers(point: Point): boolean {
    return super.covers(point) && (this.endsAnywhere || !this.holes.some((hole) => contains(hole, point)));
  }

  private touched(touch?: Touch): void {
    if (this.vo.commond !== 'click' || touch?.isTap) this.finish();
  }

  /**
   * All other listeners to the same touch or action run before the next step appears. That step must not wait for the end of the
   * frame, because the reply that it waits for may arrive earlier.
   */
  private finish(): void {
    this.stopWaiting();
    queueMicrotask(() => this.destroyed || this.nextTutor(this.vo.nextStep));
  }

  private stopWaiting(): void {
    const { factory, vo } = this;
    timers.clear(this, this.leadGuide);
    this.listen(false);
    this.off(this.event, this.touched, this);
    factory?.actions.off('fac_start', this, this.factoryStart);
    factory?.actions.off(awaitedAction(vo), this, this.finish);
  }

  /** Shows the next step before the panel's controller acts, so that the step misses nothing. */
  private nextTutor(id: number): void {
    const { worker, special } = this;
    factories.get('TutorFactory').dispatchAction('.tutor.next', id);
    if (worker) special.after?.(worker);
  }
}
