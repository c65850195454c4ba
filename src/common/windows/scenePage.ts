import { Node, type Picture, picture, type Touch, timers } from '../../engine';
import { app, factories, GraphWorker } from '../../framework';
import { AppConfig, isInTutorial } from '../../tables';
import { HallCollection } from '../hallTabs';

const swipeStart = 60;
const scrollStart = 50;

/** Adds the hall's sky behind everything in a node as wide as the stage. It covers the stage's whole height. */
function addSky(parent: Node): Picture {
  const sky = picture(parent, { src: `${AppConfig.BG_URL}nbg.jpg` });
  const cover = () => {
    sky.height = Math.max(sky.naturalHeight, app.StageHeight);
    sky.y = parent.height - app.StageHeight - (sky.height - app.StageHeight) / 2;
  };
  sky.on('ready', cover);
  cover();
  return sky;
}

/** A page of the hall: its sky and, above it, what it shows. */
export class BaseScenePanel extends Node {
  readonly bg: Picture;
  readonly container: Node;
  /** The height of the tabs, which cover the page's lower end. */
  readonly bH = AppConfig.BH;

  constructor(
    readonly type: number,
    /** The place of the page's button among the tabs. */
    readonly index = HallCollection.Main_Fun_Arr.indexOf(type),
  ) {
    super(null, { width: app.StageWidth, height: app.StageHeight - app.fitdown, touchable: true });
    this.bg = addSky(this);
    this.container = new Node(this, { width: this.width, height: this.height });
  }

  /** Converts a y of the design to this screen: tall screens stretch the room above the tabs. */
  changeScenePos(y: number): number {
    if (app.isFit) return y;
    return Math.floor((y * (this.height - this.bH)) / (app.FormatHeight - this.bH));
  }
}

/** What a feature brings to the hall: its page, and the controllers of the page and of its parts, the page's own first. */
export interface ScenePage {
  panel: BaseScenePanel;
  workers: [BaseSceneGraphWorker, ...GraphWorker[]];
}

/** The base of the pages' controllers: turns pages by finger. */
export class BaseSceneGraphWorker<Page extends BaseScenePanel = BaseScenePanel> extends GraphWorker<Page> {
  /** Whether the page is the chosen one. */
  selected = false;
  /** Whether the page is on its way in, out or under the finger. */
  scenemove = false;
  private stopMove = false;
  private isPressed = false;
  private direction = 0;

  constructor(name: string, page: Page) {
    super(name, page);
    page.on('down', () => this.press());
    page.on('move', (touch: Touch) => this.drag(touch));
    page.on('up', () => this.release());
    page.on('.scene.function.select', () => this.onSelectPage());
    page.on('.scene.function.unselect', () => this.onUnSelectPage());
    page.on('.scene.move.over', () => this.onMoveOver());
    this.on('.stop.move.scene', (isStopped: boolean) => timers.atFrameEnd(this, this.protectMove, isStopped));
  }

  protected onSelectPage(): void {
    this.scenemove = this.selected = true;
  }

  protected onUnSelectPage(): void {
    this.scenemove = true;
    this.selected = false;
  }

  protected onMoveOver(): void {
    this.scenemove = false;
    if (isInTutorial()) this.dispatchAction('.scene.move.over');
  }

  /** Something inside the page follows the finger, so the page must not. */
  private protectMove(isStopped: boolean): void {
    this.stopMove = isStopped;
  }

  private press(): void {
    // A sliding page cannot be swiped.
    if (!isInTutorial() && !this.scenemove) this.isPressed = true;
  }

  private drag(touch: Touch): void {
    if (!this.isPressed) return;
    // The press may belong to something else already, such as a list that scrolls.
    if (this.stopMove || (touch.dragged && !this.scenemove)) {
      this.release();
      return;
    }
    const moved = touch.x - touch.startX;
    if (moved && HallCollection.getNextType(this.base.index, moved > 0 ? 0 : 1) < 0) return;
    if (!this.scenemove) {
      if (Math.abs(moved) < swipeStart) {
        this.stopMove = Math.abs(touch.y - touch.startY) >= scrollStart;
        return;
      }
      this.scenemove = touch.dragged = true;
    }
    if (moved) this.direction = moved > 0 ? 0 : 1;
    this.base.x = moved;
    this.dispatchAction('.hand.move.scene', this.direction);
  }

  private release(): void {
    if (!this.isPressed) return;
    this.isPressed = this.scenemove = this.stopMove = false;
    const { index, x, width } = this.base;
    const targetType = Math.abs(x) > width / 4 ? HallCollection.getNextType(index, x > 0 ? 0 : 1) : -1;
    const position = targetType < 0 ? index : HallCollection.Main_Fun_Arr.indexOf(targetType);
    factories.get('HallFactory').dispatchAction('.scene.function.scroll.select', position);
  }
}
