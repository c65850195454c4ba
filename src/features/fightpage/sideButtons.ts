/*
 * Places the hall's function buttons in columns at both screen edges and keeps their icons, hints
 * and red marks current. The worker listens for news, fetches the list of open ids and passes it
 * to the panel, which makes or reuses a button for each id and lays it out. Gifts and tips are
 * written onto the buttons after that, looked up by id. Between rebuilds, openarr is the worker's
 * record of what is on show.
 */
import { BtnElement, FCollection, functionHooks } from '../../common';
import { movie, Node } from '../../engine';
import { app, GraphWorker } from '../../framework';
import { activityList, HIDDEN_ACTIVITY_CHANGE, onReply, onTick, refresh, send } from '../../model';
import { AppConfig, ConstCollection, DataBase, t } from '../../tables';

const recharge = 301;
const buttonSize = 65;
const pitch = 108;
const margin = 20;
const edge = 8;
/** So many stand below each other before a further column begins. */
const perColumn = 4;

/** The buttons at both sides of the castle. A tap emits '.click' with the function's id. */
export class HallMenuPanel extends Node {
  /**
   * Buttons stay here after they leave the screen, so an id that returns gets its old button back
   * and make runs once per id.
   */
  private readonly btnDic = new Map<number, BtnElement>();

  /**
   * Also finds buttons that are not on show at present; undefined means the id has never been
   * shown.
   */
  getBtn = (id: number): BtnElement | undefined => this.btnDic.get(id);

  /** Shows these buttons, in turn on the left and on the right. */
  setValue(ids: number[]): void {
    for (const button of this.btnDic.values()) button.remove();
    ids.forEach((id, i) => {
      const button = this.add(this.btnDic.get(id) ?? this.make(id));
      // Two neighbours in the list share a place, one on each side. Index 9 has place 4: a second
      // column with inset 20 + 85 + 32.5 = 137.5, on the right because 9 is odd, and in the top
      // row because 4 % 4 is 0.
      const place = i >> 1;
      const inset = margin + Math.floor(place / perColumn) * (buttonSize + margin) + buttonSize / 2;
      const middle = i % 2 ? app.StageWidth - inset : inset;
      const y = (place % perColumn) * pitch;
      // A long name moves inwards instead of over the edge.
      const center = () => {
        // Centred on the column, then held within the edges: at middle 52.5 a button 120 wide
        // would start at -7.5 and is moved to 8.
        const x = middle - button.width / 2;
        button.set({ x: Math.min(Math.max(x, edge), app.StageWidth - button.width - edge), y });
      };
      button.on('resize', center);
      center();
    });
  }

  private make(id: number): BtnElement {
    const button = new BtnElement(null, { width: buttonSize, height: buttonSize });
    button.btnId = id;
    button.nameText = t(`fun_name_${id}`);
    if (id === recharge) {
      const atlas = `${AppConfig.RES_URL}effect/icon_effect.atlas`;
      button.effect = movie(null, { atlas, interval: 150, anchorX: 0.5, anchorY: 0.5, touchable: false });
    }
    button.on('.click', (pressed: number) => this.emit('.click', pressed));
    this.btnDic.set(id, button);
    return button;
  }
}

/** Keeps the side buttons up to date. */
export class HiddenActivityGraphWorker extends GraphWorker<HallMenuPanel> {
  private openarr: number[] = [];

  constructor(panel: HallMenuPanel) {
    super('HiddenActivityGraphWorker', panel);
    this.on('.hall.start', () => {
      this.rebuild();
      for (const offer of ['ONEGIFT_INFO', 'LOGINGIFT_INFO', 'SPECIALGIFT_INFO'] as const) send(offer);
    });
    // Any of these may alter which functions are open, so the whole list is built anew; a new tip,
    // below, merely updates the marks.
    for (const news of ['.hall.activity.change', '.novice.login.change', '.tutor.new.end', HIDDEN_ACTIVITY_CHANGE])
      this.on(news, () => this.rebuild());
    onReply(this, 'NEW_TIP', () => this.showTips());
    onTick(this, 'ACTIVITY_MAIN', () => this.checkTimes());
  }

  private rebuild(): void {
    // The order matters: setValue creates the buttons that showGifts and showTips then look up.
    this.openarr = FCollection.getOpenList();
    this.base.setValue(this.openarr);
    this.showGifts();
    this.showTips();
  }

  private showGifts(): void {
    for (const id of this.openarr) {
      const gift = functionHooks.nextGifts[id]?.();
      const button = this.base.getBtn(id);
      // An id without a gift hook, or with no next gift, keeps the icon it has.
      if (!gift || !button) continue;
      button.url = DataBase.getElementById('article', gift.id)?.iconUrl ?? '';
      button.contentText = gift.hint;
    }
  }

  private showTips(): void {
    // The button must exist, which holds because openarr is handed to setValue right after it is
    // assigned. Before the first rebuild the list is empty and nothing happens.
    for (const id of this.openarr) this.base.getBtn(id)!.newTip = FCollection.hasTip(id);
  }

  /** An activity of its own button has begun or ended. */
  private checkTimes(): void {
    // No refresh is requested while a fight is on; a later tick makes up for it.
    if (ConstCollection.fight_state) return;
    // An open activity is due when its time has run out; one not yet open is due when begintime
    // reaches zero, provided its display is 1.
    const isOver = activityList.hiddenlist.some(({ time, begintime, isopen, activity }) =>
      isopen === 1 ? time <= 0 : begintime <= 0 && activity?.display === 1,
    );
    if (isOver) refresh('ACTIVITY_MAIN');
  }
}
