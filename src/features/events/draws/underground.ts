/*
 * Runs a card-flipping palace, floor by floor. The info reply decides what is shown: the choice of
 * a chest or, once one is chosen, the board, which has to be asked for with a second message.
 * Flipping a card sends a draw; an ordinary prize refreshes the same board, while the chest ends
 * the floor and asks for the info anew, which leads on to the next choice. The last board received
 * is kept, since a tap is checked against it before anything is sent.
 */
import { Alert, currencyEnough, getArticle, ItemGrid, onAccepted, showSkipAlert } from '../../../common';
import { activityModule, paragraphs } from '../../../common/eventWindow';
import { button, label, Node } from '../../../engine';
import { send } from '../../../model';
import { faceDown, type Reply } from '../../../protocol';
import { t } from '../../../tables';
import { CardScreen, Cards, DrawGraphWorker, ItemsPanel, MidComboLotteryPanel, prizeViewTime } from './kit';

type Floor = Reply<'UNDERGROUND_DRAW_INFO'>;

/**
 * The server's flags are numbers; type, freenum and isfinalreward are all compared with this.
 */
const yes = 1;
const help = [
  '1.进入每层地宫前，需先选定一个目标宝箱',
  '2.你需要在地宫中翻卡探索，翻到目标宝箱后，即进入下一层地宫',
  '3.地宫层数无限，前5层目标宝箱固定，5层之后随机',
  '4.翻开一张卡牌会耗费一点体力（每天首次翻牌不耗费体力）',
  '6.体力不足时，可以消耗钻石购买，每一层的首次购买消耗固定钻石，后续购买，钻石的消耗会逐次增加',
];

class UndergroundPanel extends CardScreen {
  readonly cards = new Cards(this.board, { y: 300, width: 580, height: 680, back: 'underground/cardbackbg_l.png' });
  readonly rewarding = button(this.page, { name: 'rewarding', skin: 'underground/old_box.png', right: 16, y: 110 });
  private readonly icon;
  private readonly staminaTxt;
  private readonly priceTxt;

  constructor() {
    super('palace_vault.jpg');
    this.setHelpInfo(t('地宫探索活动说明'), paragraphs(...help));
    const { board } = this;
    const line = new Node(board, { x: 210, y: 228, width: 300, height: 56 });
    const name = label(line, { look: 'value', text: t('拥有体力值：'), height: 56, valign: 'middle' });
    // Laid out after the measured label: with a text 150 wide, the icon covers 154 to 210 and the
    // amount begins at 216.
    this.icon = new ItemGrid(line, { x: name.textWidth + 4, width: 56, height: 56 });
    this.icon.showTip = true;
    this.staminaTxt = label(line, { look: 'value', x: name.textWidth + 66, height: 56, valign: 'middle' });
    const note = { width: board.width, align: 'center' } as const;
    label(board, { ...note, look: 'heading', text: t('点击地格探索奖励'), y: 1000 });
    label(board, { ...note, look: 'emphasis', text: t('每日第一次探索不消耗体力'), y: 1052 });
    this.priceTxt = label(board, { ...note, look: 'emphasis', y: 1086 });
  }

  setInfo({ number, physical, rewardlist, freenum, neednum }: Floor): void {
    this.showBoard(t('第x层迷宫', [number]));
    this.cards.setInfo(rewardlist);
    this.icon.setInfo(physical ?? {});
    // The note about the free flip takes the place of the amount, and missing stamina counts as 0.
    this.staminaTxt.text = freenum === yes ? t('首次免费') : (physical?.num ?? 0);
    this.priceTxt.text = t('当前购买体力', [neednum]);
  }
}

/** The chest of a floor has been found. */
class UndergroundChestGetPanel extends MidComboLotteryPanel {
  constructor(onClose: () => void) {
    super(onClose, { title: '恭喜获得本层宝箱', confirm: '下一层' });
    for (const [index, key] of ['恭喜您找到本层的宝箱', '点击进入到下一层'].entries())
      label(this.content, { look: 'heading', text: t(key), y: 880 + 50 * index, width: this.width, align: 'center' });
  }
}

/** Whether diamonds are paid without asking. Lasts until the next log-in, however often the palace is left. */
let skipsHint = false;

class UndergroundGraphWorker extends DrawGraphWorker<UndergroundPanel, 'UNDERGROUND_SELECT_INFO'> {
  private floor: Floor | undefined;
  private readonly prizes = this.sideWindow(() => new ItemsPanel('奖励一览'));

  constructor(panel: UndergroundPanel) {
    super('UndergroundSelectGraphWorker', panel, 'UNDERGROUND_SELECT_INFO');
    // A type of 1 means the chest is already chosen, so the board is fetched instead of the choice
    // being shown.
    this.onInfo(({ articlelist, type, number }) => {
      if (type === yes) send('UNDERGROUND_DRAW_INFO');
      else panel.showChoice(t('选择宝箱奖励', [number]), articlelist, { noChoiceText: '请先选择本层的宝箱奖励' });
    });
    onAccepted(this, 'UNDERGROUND_SELECT_DICE', () => send('UNDERGROUND_DRAW_INFO'));
    this.onState('UNDERGROUND_DRAW_INFO', (reply) => {
      // Kept for flip, which reads stamina, price and card states from it.
      this.floor = reply;
      panel.setInfo(reply);
    });
    this.onDraw('UNDERGROUND_DRAW_GRID', ({ isfinalreward, rewardlist }) => {
      // An ordinary card opens no result panel here whose closing could end the show, so endShow
      // is called directly with prizeViewTime.
      if (isfinalreward !== yes) {
        getArticle(rewardlist);
        send('UNDERGROUND_DRAW_INFO');
        this.endShow(prizeViewTime);
        return;
      }
      new UndergroundChestGetPanel(() => this.endShow()).setInfo(rewardlist.slice(0, 1));
      // Asks for the info, not the board: the next floor starts with the choice of a chest.
      this.ask();
      panel.hideAll();
    });
    onAccepted(this, 'UNDERGROUND_REWARD_INFO', ({ allreward }) => this.prizes.open().setItems(allreward), { refusal: 'drawn' });
    panel.on('.remove', () => panel.hideAll());
    panel.on('.choose', (id: number) => send('UNDERGROUND_SELECT_DICE', { id }));
    panel.cards.on('.click', (index: number) => this.flip(index));
    panel.rewarding.on('tap', () => send('UNDERGROUND_REWARD_INFO'));
  }

  /**
   * The card's index is also the id sent. Cards missing from the board or already turned are
   * ignored, as is a tap while mustWait holds.
   */
  private flip(id: number): void {
    const { floor } = this;
    if (floor?.rewardlist[id]?.state !== faceDown || this.mustWait()) return;
    const { freenum, physical, neednum } = floor;
    const draw = () => this.sendDraw('UNDERGROUND_DRAW_GRID', { id });
    const pay = () => {
      if (currencyEnough('diamond', neednum, this.goShop)) draw();
    };
    // The free flip and the stamina are used up before diamonds come into question.
    if (freenum === yes || (physical?.num ?? 0) > 0) draw();
    else if (skipsHint) pay();
    else {
      const closed = (isTicked: boolean) => {
        // Takes over the box either way, so closing unticked leaves the question on.
        skipsHint = isTicked;
      };
      const skip = { label: t('本次登入不再提示'), isBelowText: true, closed };
      showSkipAlert(t('体力不足，花费钻石翻开', [neednum]), skip, { flag: Alert.CONFIRM_CANCEL, confirm: pay });
    }
  }
}

export default activityModule({
  pictures: ['palace_vault.jpg'],
  panel: () => new UndergroundPanel(),
  worker: (panel) => new UndergroundGraphWorker(panel),
  opens: 'withReply',
});
