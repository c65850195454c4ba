/*
 * Runs a card game in which the player picks a wish, then turns cards over for free or for
 * diamonds. The first reply decides the screen: with a wish already chosen the board is requested,
 * otherwise the choice is shown, and an accepted choice leads to the board as well. The board
 * reply is kept in the controller, and `flip` and `reset` take prices and card states from it.
 * After a flip the board is requested again, while a reset starts over from the first question.
 * Tasks that earn free flips live in a side window with a countdown.
 */
import {
  Alert,
  addMsg,
  CloseType,
  changeSecondToHourString,
  currencyEnough,
  htmlTransform,
  type Item,
  onAccepted,
  richText,
  showAlert,
} from '../../../common';
import { activityModule, section } from '../../../common/eventWindow';
import { button, label, list, markup, Node, picture, type Row } from '../../../engine';
import { bindReplies, ClientObject, countDown, onTick, refresh, send, type Timed } from '../../../model';
import { faceDown, type Reply, RewardState } from '../../../protocol';
import { t } from '../../../tables';
import {
  CardScreen,
  Cards,
  DrawGraphWorker,
  type Goal,
  GoalRow,
  GoalsPanel,
  iconOf,
  prizeViewTime,
  showGain,
  sortGoals,
} from './kit';

type Board = Reply<'LOCKY_BOX_DRAW_INFO'>;

const help = [
  '1.先选择心仪的骰子放入卡牌组中，然后通过消耗钻石翻牌获得',
  '2.可以在【获取次数】中，获得免费的翻牌次数',
  '3.翻牌所消耗的钻石会逐次提升',
  '4.【重置卡牌】会根据当前场上剩余未翻开卡牌计算消耗，未翻开的卡牌越多，消耗的钻石越多',
  '5.活动时间11月9日-11月11日（共3天）',
];
/** The `type` of a list of wishes from which one was chosen, and the `state` of a wish that is not on offer. */
const [wishChosen, withheld] = [1, 1];

/** The time until the tasks are renewed. */
class LuckyTaskInfo extends ClientObject implements Timed {
  /**
   * In milliseconds, as `taskClock` divides it by 1000.
   */
  time = 0;

  refreshTime(seconds: number): boolean {
    return countDown(this, ['time'], seconds);
  }
}

/**
 * Shared by the whole module: the reply fills it, the clock reads it and `tick` checks it,
 * independent of the window being open.
 */
const tasks = bindReplies<LuckyTaskInfo>(new LuckyTaskInfo(), { LUCKY_TASK_INFO: 'whole' });
/**
 * Negative time is shown as 0 and part seconds are dropped: 61500 gives 61.
 */
const taskClock = () => richText('任务刷新倒计时x', changeSecondToHourString(Math.floor(Math.max(0, tasks.time) / 1000)));

/** A line of the record of other players' wins. */
class LuckyRecordElement extends Node implements Row<string> {
  private readonly text = markup(this, { look: 'caption', x: 16, width: 600, height: 28, valign: 'middle' });

  constructor(parent: Node) {
    super(parent, { width: 630, height: 28 });
  }

  show(line: string): void {
    this.text.text = htmlTransform(line);
  }
}

class LuckyRemakePanel extends CardScreen {
  readonly cards = new Cards(this.board, { y: 172, width: 650, height: 636, columns: 4, back: 'underground/lucky_brand.png' });
  private readonly records;
  private readonly wish: Node;
  private readonly wishImg;
  private readonly freeTxt;
  private readonly priceTxt;
  readonly numbtn;
  readonly resetbtn;

  constructor() {
    super('card_table.jpg');
    this.setHelpInfo(t('全民狂欢季 优惠享福利'), section('活动1•翻牌狂欢季', ...help));
    const { board } = this;
    const frame = picture(board, {
      src: 'scene/icon_mask.png',
      slice: '20,20,20,20',
      x: 38,
      y: 826,
      width: 644,
      height: 130,
    });
    this.records = list<string>(frame, { x: 7, y: 8, width: 630, height: 114, row: (parent) => new LuckyRecordElement(parent) });
    this.wish = new Node(board, { x: 50, y: 980, width: 620, height: 130 });
    label(this.wish, { look: 'heading', text: t('心愿奖励:'), height: 120, valign: 'middle', width: 140, overflow: 'shrink' });
    this.wishImg = picture(this.wish, { x: 146, width: 120, height: 120, fit: 'inside' });
    this.freeTxt = label(this.wish, { look: 'value', x: 290, y: 16 });
    const price = label(this.wish, { look: 'value', text: t('本次翻牌价格：'), x: 290, y: 66 });
    picture(this.wish, {
      src: 'library/icon_diamond.png',
      x: 296 + price.textWidth,
      y: 62,
      width: 38,
      height: 38,
      fit: 'inside',
    });
    // Follows the diamond, which starts at 296 plus the width of the text and is 38 wide; 340
    // leaves a gap of 6.
    this.priceTxt = label(this.wish, { look: 'value', x: 340 + price.textWidth, y: 66 });
    this.numbtn = button(board, { look: 'yellow', text: t('获取次数'), x: 100, y: 1140, width: 230 });
    this.resetbtn = button(board, { look: 'blue', text: t('重置卡牌'), x: 390, y: 1140, width: 230 });
  }

  /** The help button belongs to the board. */
  override hideAll(): void {
    super.hideAll();
    this.btnHelp.visible = false;
  }

  setInfo({ articlelist, articleone, contents, freenum, needdiamond, reset }: Board): void {
    this.showBoard(t('幸运卡牌'));
    // `hideAll` switches the help button off along with the board, so it has to be switched on
    // again here.
    this.btnHelp.visible = true;
    this.cards.setInfo(articlelist);
    // Reversed on a copy, because `reverse` works in place and the controller keeps this reply.
    this.records.items = [...contents].reverse();
    this.records.scrollTo(contents.length);
    this.wishImg.src = iconOf(articleone);
    this.freeTxt.text = `${t('免费翻牌次数：')}${freenum}`;
    this.priceTxt.text = needdiamond;
    this.resetbtn.visible = reset !== 0;
    // Without the reset button the other one moves to the middle of the pair: both together span
    // 100 to 620 with their centre at 360, and 245 + 230 / 2 is 360 too.
    this.numbtn.x = reset ? 100 : 245;
  }
}

class LuckyRemakeGraphWorker extends DrawGraphWorker<LuckyRemakePanel, 'LUCKY_BOX_CHOICE_INFO'> {
  /**
   * Kept apart from `info`, which holds the reply about the choice of a wish.
   */
  private board: Board | undefined;

  constructor(panel: LuckyRemakePanel) {
    super('LuckyRemakeGraphWorker', panel, 'LUCKY_BOX_CHOICE_INFO');
    panel.on('.remove', () => panel.hideAll());
    const showTips = this.trackRedDots([panel.numbtn, 'Lucky_Task_Tip']);
    this.onInfo(({ articlelist, type }) => {
      const isOffered = ({ state }: Item) => state !== withheld;
      if (type === wishChosen) this.askBoard();
      else panel.showChoice(t('选择心愿骰子'), articlelist, { noChoiceText: '未选择心愿骰子！', isOffered });
    });
    onAccepted(this, 'LUCKY_BOX_CHOICE', this.askBoard);
    this.onState('LOCKY_BOX_DRAW_INFO', (reply) => {
      this.board = reply;
      panel.setInfo(reply);
      showTips();
    });
    this.onDraw('LOCKY_LUCK_DRAW', ({ articleone }) => {
      this.askBoard();
      if (articleone) showGain(articleone);
      this.endShow(prizeViewTime);
    });
    onAccepted(this, 'LOCKY_BOX_DRAE_RESET', () => {
      // Asks for the choice again instead of the board, since that reply tells whether a wish has
      // to be picked anew. The old screen is hidden until the answer comes.
      this.ask();
      panel.hideAll();
    });
    this.listenToTasks();
    panel.on('.choose', (id: number) => send('LUCKY_BOX_CHOICE', { id }));
    panel.cards.on('.click', (index: number) => this.flip(index));
    panel.numbtn.on('tap', () => send('LUCKY_TASK_INFO'));
    panel.resetbtn.on('tap', () => this.reset());
  }

  /**
   * An arrow function in a field, so that it keeps `this` when it is passed directly as a handler.
   */
  private readonly askBoard = (): void => send('LOCKY_BOX_DRAW_INFO');

  private flip(id: number): void {
    const { board } = this;
    // Covers several cases at once: no board yet, an index without a card, and a card that is
    // already turned all differ from `faceDown`.
    if (board?.articlelist[id]?.state !== faceDown || this.mustWait()) return;
    const draw = () => this.sendDraw('LOCKY_LUCK_DRAW', { id });
    // Free flips are used up first and need no confirmation; with none left, `buy` asks for the
    // current price.
    if (board.freenum > 0) draw();
    else this.buy('你是否花费x钻石翻牌', board.needdiamond, draw);
  }

  private buy(question: string, price: number, done: () => void): void {
    const confirm = () => {
      // The balance is checked on confirming, not when the question appears, so diamonds spent or
      // gained in between count.
      if (currencyEnough('diamond', price, this.goShop)) done();
    };
    showAlert(t(question, [price]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  private reset(): void {
    const { board } = this;
    if (!board) return;
    const deal = () => send('LOCKY_BOX_DRAE_RESET');
    // The order matters: a free reset goes through at once, even with every card still face down.
    // A paid one first needs at least one turned card, and then the player's consent.
    if (board.resetdiamond === 0) deal();
    else if (board.articlelist.every(({ state }) => state === faceDown)) addMsg(t('至少翻牌一次才能重置！'));
    else this.buy('重置卡牌更换所有卡牌', board.resetdiamond, deal);
  }

  /** Every list of tasks opens the window, also one that was requested because the countdown had ended. */
  private listenToTasks(): void {
    // A press on a task that is not ready sends nothing.
    const press = ({ id, status }: Goal) => status === RewardState.ready && send('LUCKY_GET_REWARD', { id });
    const row = (parent: Node) => new GoalRow(parent, press);
    const window = this.sideWindow(
      () => new GoalsPanel({ title: '次数获取任务', closeType: CloseType.both, note: 'above', row }),
    );
    const tick = () => {
      // The clock is written only if the window is open, but the check for expired time below runs
      // either way.
      window.shown?.setNote(taskClock());
      if (tasks.time <= 0 && !tasks.status) refresh('LUCKY_TASK_INFO');
    };
    const show = ({ tasklist }: Reply<'LUCKY_TASK_INFO'>) => {
      // Translates the server's fields for the shared rows: `hasnum` is the progress and `num` the
      // target.
      const goals = tasklist.map(({ id, name, describe, reward, status, num, hasnum }) => {
        return { id, name, text: describe, rewards: reward, status, reached: hasnum, needed: num };
      });
      window.open().rows.items = sortGoals(goals);
      // Writes the countdown immediately rather than leaving it blank until the next tick.
      tick();
    };
    onAccepted(this, 'LUCKY_TASK_INFO', show, { refusal: 'drawn' });
    onTick(this, 'LUCKY_TASK_INFO', tick);
    onAccepted(this, 'LUCKY_GET_REWARD', () => {
      // A claimed reward can change both the task and the number of free flips, so both are
      // requested again.
      send('LUCKY_TASK_INFO');
      this.askBoard();
    });
  }
}

export default activityModule({
  pictures: ['card_table.jpg'],
  panel: () => new LuckyRemakePanel(),
  worker: (panel) => new LuckyRemakeGraphWorker(panel),
  opens: 'withReply',
});
