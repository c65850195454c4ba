import { addMsg, CloseType, hear, norTabs, setComponentRed, showIconAlert } from '../../../common';
import { button, label, list, Node, picture } from '../../../engine';
import { app, GraphWorker, Module } from '../../../framework';
import { onReply, redDots, send, sock, userInfo } from '../../../model';
import type { Message } from '../../../protocol';
import { AppConfig, ColorEnum, Locale, t } from '../../../tables';
import { type Fame, HallFameElement, HallFameHistoryPanel } from './cards';
import { HonorTabContainer, HonorTCGraphWorker } from './honors';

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

/** Champions and badges, on a page above the hall. Emits '.remove'. */
class HallFamePanel extends Node {
  private readonly navigator;
  readonly hallFameContainer;
  readonly honorContainer;

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight, touchable: true });
    picture(this, { src: `${AppConfig.BG_URL}nbg.jpg`, centerX: 0, centerY: 0 });
    const top = app.fitdown + 24;
    const plate = picture(this, { src: 'library/title_bg.png', centerX: 0, y: top });
    const middle = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(plate, { look: 'title', stroke: '#935f05', text: t('荣誉'), x: 70, width: 280, height: 60, ...middle });
    button(this, { skin: 'diceres/btnback.png', x: 24, y: top + 6, onTap: () => this.emit('.remove') });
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
    hear(this, 'HALLFAME_WARSHIP', ({ reward }) => {
      const names = this.champions.map(({ name }) => `【${name}】`).join(' ');
      const text = Locale.getHtmlString('恭喜获得荣耀同享礼物', [ColorEnum.COLOR_YELLOW_STROKE, names]) ?? '';
      showIconAlert(text, reward, { title: t('荣耀同享礼物'), closeType: CloseType.button, single: false });
      send('HALLFAME_INFO');
    });
    tab.on('.hallfame.mobai.click', (fame: Fame) => this.worship(fame));
    tab.on('.hallfame.history.click', (fame: Fame) => this.showHistory(fame));
  }

  private worship({ type, num, isworship, user }: Fame): void {
    if (isworship) {
      addMsg(t('已膜拜'));
      return;
    }
    this.champions = user;
    send('HALLFAME_WARSHIP', { type, id: num });
  }

  private showHistory({ type, num }: Fame): void {
    if (!num) {
      addMsg(t('暂无历届信息'));
      return;
    }
    const panel = new HallFameHistoryPanel(type);
    panel.on('.remove', () => {
      this.history = undefined;
    });
    this.history = panel;
    panel.openAlert();
    send('HALLFAME_PREVIOUS_INFO', { type });
  }
}

/** The champions of each season, and the player's own honours. */
export default class HallFameModule extends Module {
  private readonly page = new HallFamePanel();
  private readonly worker = new HallFameGraphWorker(this.page);
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [
    this.worker,
    new HallFameContainerGraphWorker(this.page.hallFameContainer),
    new HonorTCGraphWorker(this.page.honorContainer),
  ];

  override start(): void {
    this.page.on('.remove', () => this.factory.disposeFactory());
    app.uiLayer.add(this.page);
    this.worker.startup();
    send('HALLFAME_INFO');
  }

  override dispose(): void {
    this.page.destroy();
    this.factory.clearFactory();
  }
}
