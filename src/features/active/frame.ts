import {
  BaseScenePanel,
  currencyEnough,
  getArticle,
  gotoRecharge,
  HallCollection,
  hear,
  MusicPlayer,
  showArticleTip,
} from '../../common';
import type { Step } from '../../common/activity';
import { button, Node, picture } from '../../engine';
import { dispatchTo, factories, GraphWorker, Module } from '../../framework';
import { queue } from '../../framework/data';
import { onReply, send, sock } from '../../model';
import { type CommandName, type Message, type Reply, type RequestFields, RewardState } from '../../protocol';
import { AppConfig, ConstCollection } from '../../tables';
import { addTitle, blockWidth, titleTop } from './blocks';
import { type ActiveType, activeModes, endActionOf } from './modes';

const tellScene = dispatchTo('SceneFactory');

/** The pictures that may head a screen, the larger one first. */
const scenes = [
  { name: 'poster', height: 400 },
  { name: 'head', height: 180 },
];
const leastGap = 6;

/** The screen of a mode; it covers the list of all modes. */
export class ModePanel extends BaseScenePanel {
  /** The height of the title and of the buttons beside it. */
  private readonly titleY = this.changeScenePos(titleTop);
  readonly btnBack = button(this.container, { skin: 'active/btn_back.png', x: 16, y: this.titleY + 2 });
  /** Where the content begins. */
  protected readonly from = this.titleY + 78;
  /** What is left down to the tabs, whose chosen one reaches up a little. */
  protected readonly room = this.height - this.bH - 20 - this.from;
  /** What the screen shows unless it is busy with something else. */
  protected readonly main = new Node(this.container, { width: this.width, height: this.height });
  private readonly scene = picture(this.main, { centerX: 0, touchable: false });
  private signs = 0;

  constructor(
    title: string,
    private readonly mode: ActiveType,
  ) {
    super(HallCollection.Function_Hall_Active);
    addTitle(this, title);
  }

  /** Spreads blocks evenly from the title to the tabs. The room that they leave goes to a picture of the mode. */
  protected stack(blocks: Node[], hasScene = true): void {
    const spare = this.room - blocks.reduce((sum, { height }) => sum + height + leastGap, 0);
    const fitting = scenes.find(({ height }) => hasScene && height <= spare);
    this.scene.visible = !!fitting;
    if (fitting) {
      this.scene.src = `${AppConfig.ACTIVE_BANNER_URL}${fitting.name}_${this.mode}.png`;
      this.scene.resize(blockWidth, fitting.height);
    }
    const all = fitting ? [this.scene, ...blocks] : blocks;
    const gap = (this.room - all.reduce((sum, { height }) => sum + height, 0)) / (all.length + 0.5);
    let y = this.from + gap / 2;
    for (const block of all) {
      block.y = Math.round(y);
      y += block.height + gap;
    }
  }

  /** A round button at the right of the title, from the edge inwards. */
  protected sign(src: string) {
    return button(this.container, { skin: src, width: 64, height: 64, right: 16 + 70 * this.signs++, y: this.titleY + 2 });
  }
}

/** Leads a mode: enters its battles, and brings its screen up to date after them. */
export abstract class ModeGraphWorker<Panel extends ModePanel = ModePanel> extends GraphWorker<Panel> {
  private reconnecting = false;
  private isFirst = true;
  private readonly mode;

  constructor(name: string, panel: Panel, type: ActiveType) {
    super(name, panel);
    this.mode = activeModes[type];
    this.hear(this.mode.info, () => {
      this.showInfo(this.isFirst);
      this.isFirst = false;
    });
    this.on(endActionOf(type), () => this.fightEnd());
    onReply(this, 'USER_LOGIN', ({ status }) => status === 0 && this.reconnectOk());
    panel.btnBack.on('tap', () => this.leave());
  }

  /** The mode's info has arrived, perhaps for the first time in this visit. */
  protected abstract showInfo(isFirst: boolean): void;

  startup(): void {
    this.ask();
  }

  protected ask(): void {
    send(this.mode.info);
  }

  protected match(): void {
    factories.get('MatchFactory').startFactory(this.mode.fighttype);
  }

  /** The way back. */
  protected leave(): void {
    this.close();
  }

  protected close(): void {
    this.factory?.disposeFactory();
    tellScene('.back.to.active');
  }

  protected hear<C extends CommandName>(command: C, done: (reply: Reply<C>) => void): void {
    hear(this, command, done);
  }

  /** Commands that change how the player stands, and may bring items. */
  protected hearChanges(...names: CommandName[]): void {
    for (const command of names) {
      this.hear(command, (reply) => {
        this.ask();
        getArticle((reply as { articlelist?: Message<'ArticleInfo'>[] }).articlelist);
      });
    }
  }

  /** Whether he can pay; if not, the way to the shop leads out of the mode. */
  protected hasDiamonds(price: number): boolean {
    return currencyEnough('diamond', price, () => {
      gotoRecharge();
      this.close();
    });
  }

  protected claim<C extends CommandName>(command: C, id: number): void {
    MusicPlayer.playSound('click');
    send(command, { id } as RequestFields<C>);
  }

  /** A tap on a ladder claims the reward when it is ready, and else explains it. */
  protected claimOrExplain(command: CommandName, id: number, { item }: Step): void {
    if (item?.state === RewardState.ready) {
      this.claim(command, id);
      return;
    }
    MusicPlayer.playSound('click');
    if (item) showArticleTip(item);
  }

  /** A new connection brings all that the battle has changed. */
  protected fightEnd(): void {
    ConstCollection.reconnect = true;
    sock.reconnect();
    this.reconnecting = true;
  }

  private reconnectOk(): void {
    if (!this.reconnecting) return;
    this.reconnecting = false;
    this.ask();
  }
}

/** Puts the screen of its first controller over the list of modes. Every visit begins with a new one. */
export abstract class ModeModule extends Module {
  abstract override readonly graphWorkers: readonly [ModeGraphWorker, ...GraphWorker[]];
  override readonly dataWorkers = [sock, queue];

  override start(): void {
    const [worker] = this.graphWorkers;
    tellScene('.active.add.panel', { type: 0, target: worker.base });
    worker.startup();
  }

  override dispose(): void {
    tellScene('.active.remove.panel', { target: this.graphWorkers[0].base });
    this.factory.clearFactory();
  }
}
