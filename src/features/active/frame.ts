import {
  BaseScenePanel,
  currencyEnough,
  getArticle,
  gotoRecharge,
  HallCollection,
  type HearOptions,
  hear,
  type Item,
  MusicPlayer,
  showArticleTip,
} from '../../common';
import { button, Node, picture } from '../../engine';
import { dispatchTo, factories, GraphWorker, Module } from '../../framework';
import { queue } from '../../framework/data';
import { onReply, onTick, refresh, send, sock } from '../../model';
import { type CommandName, RewardState } from '../../protocol';
import { AppConfig } from '../../tables';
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
  protected sign(src: string, name: string) {
    return button(this.container, { skin: src, name, width: 64, height: 64, right: 16 + 70 * this.signs++, y: this.titleY + 2 });
  }
}

type ClaimCommand =
  | 'ACTIVE_ARENA_REWARD_GET'
  | 'ACTIVE_FULLFIRE_REWARDS'
  | 'ACTIVE_PERSON_GET'
  | 'BLOODY_REWARD'
  | 'LOOP_REWARD'
  | 'LOOP_VIP_REWARD'
  | 'WORLD_BOSS_REWARD_GET';

/** The controller of a mode: enters its battles, and brings its screen up to date after them. */
export abstract class ModeGraphWorker<Panel extends ModePanel = ModePanel> extends GraphWorker<Panel> {
  private reconnecting = false;
  private isFirst = true;
  private readonly mode;

  /** With `anyLogInCounts` a refused log-in also ends the wait after a battle. */
  constructor(name: string, panel: Panel, type: ActiveType, { anyLogInCounts = false } = {}) {
    super(name, panel);
    this.mode = activeModes[type];
    hear(this, this.mode.info, () => {
      this.showInfo(this.isFirst);
      this.isFirst = false;
    });
    this.on(endActionOf(type), () => this.fightEnd());
    onReply(this, 'USER_LOGIN', ({ status }) => {
      if (!this.reconnecting || (status !== 0 && !anyLogInCounts)) return;
      this.reconnecting = false;
      this.reconnectOk();
    });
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

  /** Commands that hand out items: the mode's info is asked for again, and the items are shown. */
  protected onClaim(...commands: ClaimCommand[]): void {
    for (const command of commands) {
      hear(this, command, ({ articlelist }) => {
        this.ask();
        getArticle(articlelist);
      });
    }
  }

  /** A purchase or an advert shows its effect through the mode's next info. */
  protected askAfter(command: CommandName, options?: HearOptions): void {
    hear(this, command, () => this.ask(), options);
  }

  /** Draws the mode's times every second, and asks for its info once `isOver` says that one has run out. */
  protected onCountdown(isOver: () => boolean, draw: () => void): void {
    onTick(this, this.mode.info, () => {
      draw();
      if (isOver()) refresh(this.mode.info);
    });
  }

  /** Whether he can pay; if not, the way to the shop leads out of the mode. */
  protected hasDiamonds(price: number): boolean {
    return currencyEnough('diamond', price, () => {
      gotoRecharge();
      this.close();
    });
  }

  /** A tap on a reward claims it when it is ready, and else explains it. */
  protected claimOrExplain(command: ClaimCommand, id: number, item: Item | undefined, { clicks = true } = {}): void {
    if (clicks) MusicPlayer.playSound('click');
    if (item?.state === RewardState.ready) send(command, { id });
    else if (item) showArticleTip(item);
  }

  /** A new connection brings all that the battle has changed. */
  protected fightEnd(): void {
    sock.reconnect();
    this.reconnecting = true;
  }

  /** The log-in after a battle has been answered. */
  protected reconnectOk(): void {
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
