import { type Movie, movie, Node, type NodeOptions } from '../../engine';
import { Quality, RewardState } from '../../protocol';
import { AppConfig } from '../../tables';
import { EffectDirectMove, entityOf, type Item, PackageGrid, selectionCover, setComponentRed, setShaking } from '..';

/** How a reward shows its state, besides its lit ground when it is ready and its tick when it is claimed. */
export interface RewardLook {
  size?: number;
  /** While it can be claimed. */
  shakes?: boolean;
  /** A red dot while it can be claimed. */
  hasDot?: boolean;
  /** Sparks on a special item that is not reached yet. */
  shines?: boolean;
  /** A band of light that runs over a legendary item. */
  sweeps?: boolean;
  /** The same light while it can be claimed. */
  glows?: boolean;
  grounds?: { plain: string; ready: string };
}

const usualGrounds = { plain: 'library/item_bg.png', ready: 'library/item_bg_1.png' };
/** The size of the frames of the sparks. */
const sparksSize = 143;

/** A reward that is reached, claimed and then ticked. It takes taps, but its owner decides what they do. */
export class StepReward extends Node {
  private readonly look: RewardLook;
  private readonly grid = new PackageGrid(this, { width: this.width, height: this.height, touchable: false });
  private readonly cover = selectionCover(this);
  private light: EffectDirectMove | undefined;
  private sparks: Movie | undefined;
  private isShaking = false;

  constructor(parent: Node, { size = 78, shakes, hasDot, shines, sweeps, glows, grounds, ...place }: NodeOptions & RewardLook) {
    super(parent, { ...place, width: size, height: size, touchable: true });
    this.look = { shakes, hasDot, shines, sweeps, glows, grounds };
    this.grid.origin.set(size / 2, size / 2);
  }

  setInfo({ item = {}, state = item.state ?? RewardState.waiting }: { item?: Item; state?: number }): void {
    const { shakes = false, hasDot = false, shines, sweeps, glows, grounds = usualGrounds } = this.look;
    const { article } = entityOf(item);
    const isReady = state === RewardState.ready;
    this.grid.setInfo(item);
    this.grid.setBg(isReady ? grounds.ready : grounds.plain);
    this.cover.visible = state >= RewardState.claimed;
    setComponentRed(this, hasDot && isReady, 0.7);
    if (this.isShaking !== (shakes && isReady)) setShaking(this.grid, shakes && isReady);
    this.isShaking = shakes && isReady;
    if (shines) this.showSparks(state === RewardState.waiting && article?.isShowAni === true);
    this.showLight(Boolean((sweeps && article?.pinzhi === Quality.legendary) || (glows && isReady)));
  }

  private showSparks(isShown: boolean): void {
    if (!isShown) {
      this.sparks?.destroy();
      this.sparks = undefined;
      return;
    }
    const atlas = `${AppConfig.RES_URL}effect/sign.atlas`;
    this.sparks ??= movie(this, { atlas, interval: 100, loop: true, scale: this.width / sparksSize, touchable: false });
    this.sparks.play();
  }

  private showLight(isShown: boolean): void {
    if (isShown && !this.light) {
      const glass = new Node(this.grid, { x: 4, y: 4, width: this.width - 8, height: this.height - 12 });
      glass.clip = true;
      this.light = new EffectDirectMove(glass, 'scene/chest_light.png', this.width);
    }
    if (this.light) this.light.visible = isShown;
    if (isShown) this.light?.playEffect();
    else this.light?.stopEffect();
  }
}
