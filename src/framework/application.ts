import { box, type Node, shape, stage, when } from '../engine';
import { BasePanel } from './panel';
import { PopUpManager } from './popUps';

const designWidth = 720;
const designHeight = 1280;
const tallAspect = 17 / 9;

/** The stage's measures for a screen of this aspect (height / width): as high as the design, or higher on tall screens. */
export function stageLayout(aspect: number, miniGame = false) {
  const StageHeight = Math.floor(Math.max(aspect * designWidth, designHeight));
  const tall = aspect > tallAspect;
  return {
    StageWidth: designWidth,
    StageHeight,
    FormatHeight: designHeight,
    posMove: tall ? (StageHeight - designHeight) / 2 : 0,
    isFit: !tall,
    fitdown: tall ? (miniGame ? 100 : 50) : 0,
  };
}

/** The stage's layers, back to front. Each is as large as the stage and takes no touches itself. */
class Application {
  StageWidth = designWidth;
  StageHeight = designHeight;
  FormatHeight = designHeight;
  /** Centres content of the design height on a tall stage. */
  posMove = 0;
  isFit = true;
  /** The space that screens leave free at the top of a tall stage. */
  fitdown = 0;

  readonly container = box(stage);

  readonly sideLayer = this.layer(false);
  readonly mapLayer = this.layer();
  readonly hallLayer = this.layer();
  readonly maskbgLayer = this.layer(false);
  readonly mapEffectLayer = this.layer(false);
  /** Full-screen views of modules: battlefields, results, match search. */
  readonly uiLayer = this.layer();
  readonly effectLayer = this.layer(false);
  readonly hpLayer = this.layer(false);
  /** Ordinary windows. */
  readonly popUpManager = new PopUpManager(this.container);
  /** Loading, log-in and consent screens. */
  readonly topLayer = this.layer();
  /** Windows above all ordinary screens, such as alerts. */
  readonly toppopUpManager = new PopUpManager(this.container);
  readonly moveLayer = this.layer();
  /** Reveals, level-up screens, floating messages, the busy spinner. */
  readonly topEffectLayer = this.layer();
  readonly tutorLayer = this.layer();
  readonly topsideLayer = this.layer(false);
  readonly recordLayer = this.layer();
  readonly recordpopUpManager = new PopUpManager(this.container);
  /** Directly on the stage, above everything; covers it while input is locked. */
  readonly lockLayer = box(stage, { touchable: true });

  constructor() {
    this.fit(designWidth, designHeight);
  }

  /** Sizes the stage for the screen; done once, when the client starts. */
  fit(screenWidth: number, screenHeight: number, miniGame = false): void {
    Object.assign(this, stageLayout(screenHeight / screenWidth, miniGame));
    const { StageWidth, StageHeight } = this;
    stage.setScaling('show-all', StageWidth, StageHeight);
    this.container.resize(StageWidth, StageHeight);
    for (const layer of this.container.children as Node[]) layer.resize(StageWidth, StageHeight);
  }

  /** The windows and full-screen news that `setHallHidden` has hidden. */
  private hiddenWindows: Node[] = [];

  /** Hides the hall, and whatever lies over it and is not urgent, while a battle covers it; shows them again afterwards. */
  setHallHidden(hidden: boolean): void {
    for (const layer of [this.mapLayer, this.hallLayer]) layer.visible = !hidden;
    for (const one of this.hiddenWindows.splice(0)) if (!one.destroyed) one.visible = true;
    if (!hidden) return;
    const over = [this.popUpManager, this.toppopUpManager, this.topEffectLayer].flatMap(({ children }) => children as Node[]);
    const isUrgent = ({ children }: Node) => children.some((child) => child instanceof BasePanel && child.isUrgent);
    this.hiddenWindows = over.filter((one) => one.touchable && one.visible && !isUrgent(one));
    for (const one of this.hiddenWindows) one.visible = false;
  }

  /** Wraps a function that opens something in the hall after loading: if a battle covers the hall by then, it waits. */
  whenInHall(open: () => void): () => void {
    const { hallLayer } = this;
    if (!hallLayer.visible || !hallLayer.children.length) return open;
    return () => when(() => hallLayer.visible, {}, open);
  }

  clearAllLayer(): void {
    const { mapLayer, hallLayer, maskbgLayer, mapEffectLayer, uiLayer, effectLayer } = this;
    const { topLayer, tutorLayer, moveLayer, topEffectLayer, lockLayer } = this;
    const lower = [mapLayer, hallLayer, maskbgLayer, mapEffectLayer, uiLayer, effectLayer];
    for (const layer of [...lower, topLayer, tutorLayer, moveLayer, topEffectLayer, lockLayer]) layer.removeChildren();
    this.popUpManager.removeAll();
    this.toppopUpManager.removeAll();
  }

  /** Fills the bands that a narrow screen leaves above and below the stage: with these two, or with black. */
  setSide(top: Node, bottom: Node, open = true): void {
    const { sideLayer } = this;
    sideLayer.removeChildren();
    if (stage.fit.y <= 0) return;
    const band = () => shape(null, { width: this.StageWidth, height: 240, draw: (pen, w, h) => pen.rect(0, 0, w, h, '#000000') });
    const above = sideLayer.add(open ? top : band());
    const below = sideLayer.add(open ? bottom : band());
    above.y = -above.height;
    below.y = this.StageHeight;
  }

  private layer(takesTouches = true): Node {
    return box(this.container, { touchable: takesTouches ? undefined : false });
  }
}

export const app = new Application();
