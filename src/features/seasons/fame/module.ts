import { addMsg, CloseType, hear, type Item, norTabs, PanelModule, rich, setComponentRed, showIconAlert } from '../../../common';
import { button, label, list, Node, picture } from '../../../engine';
import { app, BasePanel, GraphWorker } from '../../../framework';
import { onReply, redDots, send, userInfo } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, ColorEnum, t } from '../../../tables';
import { type Fame, HallFameElement, HallFameHistoryPanel } from './cards';
import { HonorTabContainer, HonorTCGraphWorker } from './honors';

const gifts = ['HALLFAME_WARSHIP', 'HALLFAME_GETREWARD'] as const;

class HallFameContainer extends Node {
  private readonly rows;
  private readonly nothing = label(this, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 0 });

  constructor(size: { width: number; height: number }) {
    super(null, size);
    this.rows = list<Fame>(this, {
      x: (size.width - 616) / 2,
      y: 20,
      width: 616,
      height: size.height - 40,
      columns: 2,
      spaceX: 24,
      space: 20,
      row: (parent) => new HallFameElement(parent, this),
    });
  }

  setInfo(all: Fame[]): void {
    this.rows.items = all;
    this.nothing.visible = !all.length;
  }
}

/** Champions and badges, in a window that fills the stage. */
class HallFamePanel extends BasePanel {
  private readonly navigator;
  readonly hallFameContainer;
  readonly honorContainer;

  constructor() {
    super({ width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, centerX: 0, centerY: 0 });
    const top = app.fitdown + 24;
    const plate = picture(this, { src: 'library/title_bg.png', centerX: 0, y: top });
    const middle = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(plate, { look: 'title', stroke: '#935f05', text: t('荣誉'), x: 70, width: 280, height: 60, ...middle });
    button(this, { skin: 'diceres/btnback.png', x: 24, y: top + 6, onTap: () => this.removeForParent() });
    const bar = { y: top + 92, width: this.width, buttonWidth: 296, buttonHeight: 64, size: 24, space: 20 };
    this.navigator = norTabs(this, bar);
    this.navigator.container.y = 76;
    const size = { width: this.width, height: this.height - top - 168 };
    this.hallFameContainer = new HallFameContainer(size);
    this.honorContainer = new HonorTabContainer(size);
    this.navigator.addTab(t('名人堂'), this.hallFameContainer);
    this.navigator.addTab(t('荣誉墙'), this.honorContainer);
  }

  setTips(tips: boolean[]): void {
    tips.forEach((isRed, index) => {
      const tab = this.navigator.getBtn(index);
      if (tab) setComponentRed(tab, isRed);
    });
  }
}

class HallFameGraphWorker extends GraphWorker<HallFamePanel> {
  constructor(panel: HallFamePanel) {
    super('HallFameGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.startup());
  }

  startup(): void {
    const isOpen = userInfo.level >= userInfo.halloffameunlocklv;
    this.base.setTips([isOpen && redDots.has('HALLFAME_TIP_ID'), redDots.has('Honor_Tip')]);
  }
}

class HallFameContainerGraphWorker extends GraphWorker<HallFameContainer> {
  private champions: Message<'HalloffameUser'>[] = [];
  private history: HallFameHistoryPanel | undefined;

  constructor(tab: HallFameContainer) {
    super('HallFameContainerGraphWorker', tab);
    hear(this, 'HALLFAME_INFO', ({ halloffamelist }) => tab.setInfo(halloffamelist));
    hear(this, 'HALLFAME_PREVIOUS_INFO', ({ halloffamelist }) => this.history?.setInfo(halloffamelist));
    for (const command of gifts) hear(this, command, ({ reward }) => this.showGift(reward));
    tab.on('.hallfame.mobai.click', (fame: Fame) => {
      if (fame.isworship) addMsg(t('已膜拜'));
      else this.askForGift('HALLFAME_WARSHIP', fame);
    });
    // No card offers this gift at present.
    tab.on('.hallfame.gift.click', (fame: Fame) => this.askForGift('HALLFAME_GETREWARD', fame));
    tab.on('.hallfame.history.click', (fame: Fame) => this.showHistory(fame));
  }

  private askForGift(command: (typeof gifts)[number], { type, num, user }: Fame): void {
    this.champions = user;
    send(command, { type, id: num });
  }

  private showGift(reward: Item[]): void {
    const names = this.champions.map(({ name }) => `【${name}】`).join(' ');
    const text = rich('恭喜获得荣耀同享礼物', names, ColorEnum.COLOR_YELLOW_STROKE);
    showIconAlert(text, reward, { title: t('荣耀同享礼物'), closeType: CloseType.button, single: false });
    this.champions = [];
    send('HALLFAME_INFO');
  }

  private showHistory({ type, num }: Fame): void {
    if (!num) {
      addMsg(t('暂无历届信息'));
      return;
    }
    const panel = new HallFameHistoryPanel(type);
    panel.on('.remove', () => {
      if (this.history === panel) this.history = undefined;
    });
    this.history = panel;
    app.popUpManager.addPopUp(panel, { destroy: true });
    send('HALLFAME_PREVIOUS_INFO', { type });
  }
}

/** The champions of each season, and the player's own honours. */
export default class HallFameModule extends PanelModule {
  readonly panel = new HallFamePanel();
  private readonly worker = new HallFameGraphWorker(this.panel);
  override readonly graphWorkers = [
    this.worker,
    new HallFameContainerGraphWorker(this.panel.hallFameContainer),
    new HonorTCGraphWorker(this.panel.honorContainer),
  ];
  protected override readonly isReleased = true;

  override start(): void {
    super.start();
    this.worker.startup();
    send('HALLFAME_INFO');
  }

  protected override addPanel(): void {
    app.popUpManager.addPopUp(this.panel, { playStart: false, playClose: false });
  }
}
