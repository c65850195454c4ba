import { Alert, costButton, currencyEnough, gotoRecharge, highlight, PackageGrid, showAlert } from '../../../common';
import { RewardLadder } from '../../../common/rewardLadder';
import { button, markup, picture } from '../../../engine';
import { latest, send } from '../../../model';
import type { Reply } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { ModeGraphWorker, ModeModule } from '../frame';
import { ActiveType } from '../modes';
import { LineUpBox, Losses, lent, RunPanel } from '../run';

type Run = Reply<'ACTIVE_ARENA'>;

const lossesToEnd = 3;
const lineUpSize = 5;
const ready = 1;

const isOver = ({ winnum, failnum, articlelist }: Run) => winnum >= articlelist.length || failnum >= lossesToEnd;

class ArenaPanel extends RunPanel {
  readonly ladder = new RewardLadder(this.main, { y: this.from, shape: { side: 60, interval: 200 }, hasCursor: true });
  private readonly prize = picture(this.main, {
    src: 'active/label_bg.png',
    slice: '20,20,20,20',
    x: 20,
    y: this.changeScenePos(400),
    width: 680,
    height: 124,
  });
  private readonly prizeTxt = markup(this.prize, { look: 'value', x: 30, width: 500, height: 124, valign: 'middle' });
  private readonly prizeItem = new PackageGrid(this.prize, { right: 20, y: 12, width: 100, height: 100 });
  private readonly lineUp = new LineUpBox(this.main, { title: t('出战阵容'), y: this.changeScenePos(550) });
  private readonly losses = new Losses(this.main, { centerX: 0, y: this.changeScenePos(776) });
  private readonly endTxt = markup(this.main, {
    look: 'amount',
    y: this.changeScenePos(846),
    width: this.width,
    height: 36,
    align: 'center',
    valign: 'middle',
  });
  private readonly below = { y: this.changeScenePos(930), width: 230 };
  readonly btnChoice = button(this.main, { look: 'yellow', centerX: 0, ...this.below });
  readonly btnSkip = button(this.main, { look: 'blue', text: t('放弃'), centerX: -135, ...this.below });
  readonly btnStart = button(this.main, { look: 'yellow', text: t('开始竞赛'), centerX: 135, ...this.below });
  readonly btnReset = costButton(this.picker, {
    look: 'blue',
    text: t('换一批'),
    currency: 'diamond',
    width: 230,
    centerX: -130,
    y: 232,
  });

  constructor() {
    super(t('随机竞技场'), { done: t('确定') });
    this.prizeItem.showTip = true;
    this.picker.btnDone.centerX = 130;
    this.btnChoice.visible = this.btnSkip.visible = this.btnStart.visible = false;
    this.endTxt.text = highlight('将结束本轮竞赛', lossesToEnd, ColorEnum.COLOR_YELLOW_TEXT);
  }

  setInfo(run: Run, scrolls: boolean): void {
    const { winnum, failnum, dices, articlelist } = run;
    const canFight = !isOver(run) && dices.length === lineUpSize;
    this.lineUp.setInfo(dices.map(({ id, level }) => lent(id, level)));
    this.losses.setInfo(failnum);
    this.btnChoice.visible = !canFight;
    this.btnChoice.text = t(isOver(run) ? '结束' : '阵容挑选');
    this.btnSkip.visible = this.btnStart.visible = canFight;
    const steps = articlelist.map((item, i) => ({ at: i + 1, item }));
    this.ladder.setInfo(steps, winnum, scrolls);
    this.prizeTxt.text = highlight('最高奖励', articlelist.length, ColorEnum.COLOR_YELLOW_TEXT);
    const top = articlelist.at(-1);
    if (top) this.prizeItem.setInfo(top);
  }
}

class ArenaGraphWorker extends ModeGraphWorker<ArenaPanel> {
  constructor(panel: ArenaPanel) {
    super('ArenaGraphWorker', panel, ActiveType.arena);
    this.hearChanges('ACTIVE_ARENA_REWARD_GET');
    this.hear('ACTIVE_ARENA_DICE_SELECT_LIST', (reply) => this.showSelect(reply));
    this.hear('ACTIVE_ARENA_DICE_SELECT', () => send('ACTIVE_ARENA_DICE_SELECT_LIST'));
    this.hear('ACTIVE_ARENA_RESET_DICE', () => send('ACTIVE_ARENA_DICE_SELECT_LIST'));
    this.hear('ACTIVE_ARENA_END', () => super.leave());
    const { picker } = panel;
    panel.btnChoice.on('tap', () => (this.isOver ? this.endGame() : send('ACTIVE_ARENA_DICE_SELECT_LIST')));
    panel.btnSkip.on('tap', () => this.giveUp());
    panel.btnStart.on('tap', () => (this.isOver ? this.endGame() : this.match()));
    panel.btnReset.on('tap', () => this.resetDice());
    panel.ladder.on('.select', (index: number) => this.claim('ACTIVE_ARENA_REWARD_GET', index));
    picker.btnDone.on('tap', () => {
      if (picker.isFull) send('ACTIVE_ARENA_DICE_SELECT', { intlist: picker.ids });
      else showAlert(t('请先选中你需要使用的骰子'));
    });
  }

  private get run(): Run | undefined {
    return latest('ACTIVE_ARENA');
  }
  private get isOver(): boolean {
    return !!this.run && isOver(this.run);
  }

  protected override showInfo(isFirst: boolean): void {
    if (this.run) this.base.setInfo(this.run, isFirst);
  }

  /** From the choice of dice the way leads back to the run. */
  protected override leave(): void {
    if (this.base.isPicking) this.base.isPicking = false;
    else super.leave();
  }

  private showSelect({ dices, listdiceinfo, randomarenatick }: Reply<'ACTIVE_ARENA_DICE_SELECT_LIST'>): void {
    const { base } = this;
    base.isPicking = dices.length < lineUpSize;
    if (!base.isPicking) {
      this.ask();
      return;
    }
    base.btnReset.price = randomarenatick;
    base.picker.offer(listdiceinfo.map(({ diceid, level }) => lent(diceid, level)));
  }

  /** Says so where a reward would be lost with the run. */
  private hasClaimedAll(): boolean {
    const isPending = this.run?.articlelist.some(({ state }) => state === ready);
    if (isPending) showAlert(t('竞技场奖励还未领取'));
    return !isPending;
  }

  private endGame(): void {
    if (this.hasClaimedAll()) send('ACTIVE_ARENA_END');
  }

  private giveUp(): void {
    const confirm = () => send('ACTIVE_ARENA_END', { type: 1 });
    if (this.hasClaimedAll()) showAlert(t('是否放弃'), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  private resetDice(): void {
    const price = latest('ACTIVE_ARENA_DICE_SELECT_LIST')?.randomarenatick ?? 0;
    const shop = () => {
      gotoRecharge();
      super.leave();
    };
    if (!currencyEnough('diamond', price, shop)) return;
    const confirm = () => send('ACTIVE_ARENA_RESET_DICE');
    showAlert(t('花费钻石重置所有骰子', [price]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }
}

export default class ArenaModule extends ModeModule {
  override readonly graphWorkers = [new ArenaGraphWorker(new ArenaPanel())] as const;
}
