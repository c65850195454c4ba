/*
 * Draws the royale's screen from the shared `royaleInfo`: the prizes, a view that depends on the
 * state, and at most one of two buttons. `setInfo` settles the buttons first, because the layout
 * at its end leaves out the foot if neither is visible. The view is exchanged only when `viewOf`
 * asks for another class, and its events are passed on as the panel's own.
 */
import { costButton } from '../../../common';
import { button, label, Node, picture, row } from '../../../engine';
import { type Message, RoyalePhase } from '../../../protocol';
import { t } from '../../../tables';
import { Strip } from '../blocks';
import { ModePanel } from '../modePanel';
import { ActiveType } from '../modes';
import { royaleInfo as info } from './info';
import { type RoyaleStateBase, viewOf } from './views';

type Watching = Message<'Watching'>;

export class RoyalePanel extends ModePanel {
  readonly btnRank = this.addButton('active/royale_rank.png', 'btnRank');
  private readonly prizeBg = new Strip(this.main, { height: 76 });
  private readonly prizes = row(this.prizeBg, { centerX: 0, y: 12, space: 12, align: 'middle' });
  readonly btnReward = button(this.prizeBg, {
    skin: 'library/btn_help.png',
    name: 'btnReward',
    right: 16,
    y: 10,
    visible: false,
  });
  private readonly foot = new Node(this.main, { width: this.width, height: 80 });
  /**
   * Has to stand above the two buttons: fields are initialised in order, and both use it.
   */
  private readonly buttonOptions = { look: 'yellow', width: 250, centerX: 0, visible: false } as const;
  readonly btnSign = costButton(this.foot, { ...this.buttonOptions, text: t('报名'), currency: 'diamond' });
  readonly btnConfirm = button(this.foot, this.buttonOptions);
  /**
   * Undefined before the first `setInfo` and after `clearView`.
   */
  view: RoyaleStateBase | undefined;

  constructor() {
    super(t('吃鸡战场'), ActiveType.royale);
    this.stack([this.prizeBg, this.foot]);
  }

  setInfo(): void {
    this.showButtons();
    const isSignUp = info.state === RoyalePhase.signUp;
    const isCurrent = info.state === RoyalePhase.closed || info.state === RoyalePhase.running;
    this.btnReward.visible = isCurrent;
    const { windiamond, wingold, lastwindiamond, lastwingold } = info;
    // Closed and running show the prizes of this round. Other states except sign-up show the last
    // ones if there is a champion, and the rest get a message instead.
    if (isCurrent) this.showItemReward(windiamond, wingold);
    else if (!isSignUp && info.hasChampion) this.showItemReward(lastwindiamond, lastwingold);
    else this.showItemReward();
    this.changeStateView(viewOf(info));
    const view = this.view!;
    view.setInfo(info);
    const hasButton = this.btnSign.visible || this.btnConfirm.visible;
    this.stack([this.prizeBg, view, ...(hasButton ? [this.foot] : [])]);
  }

  private showButtons(): void {
    const { state, issignup, nowpeople, totalpeople, signupdiamond } = info;
    const { btnSign, btnConfirm } = this;
    const showConfirm = (text: string, grey: boolean) => {
      btnConfirm.text = t(text);
      btnConfirm.grey = grey;
      btnConfirm.visible = true;
    };
    btnSign.price = signupdiamond;
    // Both are hidden first, so that each branch only has to show one. A running royale in which
    // the player is out shows neither.
    btnSign.visible = btnConfirm.visible = false;
    if (state === RoyalePhase.running) {
      if (info.isSurvivor) showConfirm('开始匹配', false);
    } else if (state === RoyalePhase.closed) showConfirm(issignup ? '等待开始' : '未报名', true);
    else if (state === RoyalePhase.signUp && issignup) showConfirm('已报名', true);
    else if (state === RoyalePhase.signUp && nowpeople >= totalpeople) showConfirm('已满员', true);
    else {
      // Reached with free places during sign-up, where the button works, and in the remaining
      // states, where it is grey.
      btnSign.visible = true;
      btnSign.grey = state !== RoyalePhase.signUp;
    }
  }

  /** What the champion gets. */
  private showItemReward(...amounts: [diamonds?: number, gold?: number]): void {
    // The number of arguments counts, not their value: two amounts of 0 are still drawn, and only
    // a call without any shows the message.
    this.prizeBg.message = amounts.length ? '' : t('赛事官正在统计');
    this.prizes.clear();
    amounts.forEach((amount, i) => {
      // The position decides on the icon, so diamonds must be passed before gold.
      picture(this.prizes, { src: `library/icon_${i ? 'gold' : 'diamond'}.png`, width: 48, height: 48 });
      label(this.prizes, { look: 'value', text: amount });
    });
  }

  private changeStateView(View: new () => RoyaleStateBase): void {
    // New info in the same state keeps the view and only refreshes it through `setInfo`.
    if (this.view instanceof View) return;
    this.clearView();
    this.view = new View();
    // A new view has no listeners yet, so they are attached each time one is made.
    for (const type of ['.royale.open.state.situation', '.royale.watch.click', '.royale.watch.cell.click']) {
      this.view.on(type, (battle?: Watching) => this.emit(type, battle));
    }
    this.main.add(this.view);
  }

  /**
   * Forgetting the view as well makes the next `setInfo` build a new one, even for the same state.
   */
  clearView(): void {
    this.view?.destroy();
    this.view = undefined;
  }
}
