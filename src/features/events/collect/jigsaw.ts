/*
 * Shows a jigsaw whose pieces stand for tasks, with a reward ladder below. Replies are copied into
 * the shared `jigsaw` object, from which the worker has the panel rebuild the pieces, the notes
 * and the ladder. Taps travel the other way: a piece emits its task and the worker leads the
 * player to it, while a ladder step is claimed or explained. Countdown ticks redraw only the time
 * line, so the pieces are not rebuilt for them.
 */
import { CloseType, claimOrExplain, richText, timeLeft } from '../../../common';
import { ActivityGraphWorker, activityModule, PicturePanel, RewardLadder } from '../../../common/eventWindow';
import { grid, label, markup, Node, picture } from '../../../engine';
import { bindReplies, ClientObject, copyFields, send } from '../../../model';
import type { Message } from '../../../protocol';
import { RewardState } from '../../../protocol';
import { AppConfig } from '../../../tables';

type Task = Message<'JigsawTask'>;
/**
 * Any positive status counts as lit, so a lit piece stays lit whichever positive value it has.
 */
const isLit = ({ status }: Task) => status > 0;

/** Every completed task lights up a piece of a picture; the lit pieces bring rewards. */
class JigsawPuzzleInfo extends ClientObject {
  rewardlist: Message<'CommonRewardInfo'>[] = [];
  jigsawtasklist: Task[] = [];
  begintime = 0;
  endtime = 0;
  /** Pieces lit so far. */
  number = 0;
}

const jigsaw = bindReplies(new JigsawPuzzleInfo(), { JIG_SA_INFO: (info, reply) => void copyFields(info, reply, true) }, [
  'begintime',
  'endtime',
]);

const size = 152;
/** The size of the picture in pieces. Further pieces begin the picture again, and all pieces get smaller. */
const [columns, rows] = [4, 3];
const board = { x: 36, y: 266 };
/** Room around a piece for its knobs. */
const knobRoom = 30;

/** A piece and the note with its task. All notes lie above all pieces, whose knobs overlap. */
class JigsawPuzzleElement extends Node {
  /**
   * The element itself goes into `pieces` and its note into `notes`, so the two layers must be
   * filled and cleared together to stay aligned.
   */
  constructor(pieces: Node, notes: Node, task: Task, index: number) {
    super(pieces, { width: size, height: size, touchable: true });
    const { describe, hasnum, num } = task;
    // The picture begins 30 to the left of and above its 152-wide cell, which lets the knobs reach
    // over the neighbours. The file number wraps after 12 pieces: index 13 shows 1.png.
    picture(this, {
      src: `jigsawpuzzle/${index % (columns * rows)}.png`,
      x: -knobRoom,
      y: -knobRoom,
      grey: !isLit(task),
      alpha: isLit(task) ? 1 : 0.3,
    });
    // The note covers the whole piece, so it must not be touchable; otherwise it would catch the
    // taps meant for the piece beneath.
    const note = new Node(notes, { width: size, height: size, touchable: false });
    const middle = { align: 'center', valign: 'middle', look: 'caption', size: 18 } as const;
    picture(note, { src: 'jigsawpuzzle/symbol.png', x: 10, y: 50, grey: !isLit(task) });
    label(note, { ...middle, text: describe, x: 38, y: 26, width: size - 48, height: 70, wrap: true, overflow: 'shrink' });
    label(note, { ...middle, look: 'emphasis', text: `${hasnum}/${num}`, x: 34, y: 96, width: size - 42, height: 28 });
  }
}

class JigsawPuzzlePanel extends PicturePanel {
  private readonly timeTxt = markup(this.body, { look: 'value', width: 680, y: 222, align: 'center' });
  private readonly pieces = grid(this.body, { ...board, columns, spaceX: 0, spaceY: 0 });
  private readonly notes = grid(this.body, { ...board, columns, spaceX: 0, spaceY: 0, touchable: false });
  private readonly whole = picture(this.body, { src: 'jigsawpuzzle/chart_bg.png', x: 28, y: 258, visible: false });
  readonly ladder = new RewardLadder(this.body, {
    x: 28,
    y: 740,
    width: 624,
    spacing: { side: 49, interval: 173, beyond: 49 / 3 },
    reward: { shakes: true },
  });

  constructor() {
    super({
      background: 'jigsawpuzzle_bg.png',
      closeType: CloseType.shade,
      help: { title: '元旦贴彩', rules: ['1.活动期间，每完成一个拼图任务，即可点亮对应拼图，并可领取对应进度奖励'] },
    });
  }

  /**
   * Rebuilds both layers from nothing on each info. `scrolls` is handed on to the ladder.
   */
  setInfo(info: JigsawPuzzleInfo, scrolls: boolean): void {
    const { jigsawtasklist: tasks, rewardlist, number } = info;
    this.pieces.clear();
    this.notes.clear();
    tasks.forEach((task, index) => {
      const piece = new JigsawPuzzleElement(this.pieces, this.notes, task, index);
      piece.on('tap', () => this.emit('.puzzle.cell.selcet', task));
    });
    // Up to 12 tasks fit in three rows and keep scale 1. With 20 tasks there are five rows, so the
    // scale is 3 / 5 = 0.6. An empty list divides by zero, and the minimum turns that Infinity
    // into 1.
    const scale = Math.min(1, rows / Math.ceil(tasks.length / columns));
    // Both layers get the same scale and offset, or the notes would drift off their pieces. At
    // scale 0.6 the 608-wide grid loses 243.2, half of which, 121.6, is added on the left to keep
    // it centred.
    for (const layer of [this.pieces, this.notes]) layer.set({ scale, x: board.x + (columns * size * (1 - scale)) / 2 });
    // `every` is true for an empty list, so the length is tested first to keep the finished
    // picture hidden when there are no tasks.
    this.whole.visible = tasks.length > 0 && tasks.every(isLit);
    // Only the first article of a reward is shown on the ladder.
    const steps = rewardlist.map(({ num, articlelist, status }) => ({ needed: num, item: articlelist[0], state: status }));
    this.ladder.setInfo(steps, number, scrolls);
    this.setTime(info);
  }

  setTime({ endtime }: JigsawPuzzleInfo): void {
    this.timeTxt.text = richText('离活动结束:', timeLeft(endtime));
  }
}

class JigsawPuzzleGraphWorker extends ActivityGraphWorker<JigsawPuzzlePanel, 'JIG_SA_INFO'> {
  private isFirst = true;

  constructor(panel: JigsawPuzzlePanel) {
    super('JigsawPuzzleGraphWorker', panel, 'JIG_SA_INFO');
    this.onInfo(() => {
      // Scrolling is asked for on the first info alone, and only while `TUTOR_STEP` is -1. The
      // flag is cleared either way, so a first info that comes during the tutorial uses up the
      // chance.
      panel.setInfo(jigsaw, this.isFirst && AppConfig.TUTOR_STEP === -1);
      this.isFirst = false;
    });
    this.onCountdown(
      () => jigsaw.endtime <= 0,
      () => panel.setTime(jigsaw),
    );
    this.onClaim('JIG_SA_BAR_GET_REWARD');
    // The id is the index in `rewardlist`, and the same number is sent with the claim.
    panel.ladder.on('.select', (id: number) => {
      const { status, articlelist } = jigsaw.rewardlist[id];
      claimOrExplain(status, articlelist[0], () => send('JIG_SA_BAR_GET_REWARD', { id }));
    });
    panel.on('.puzzle.cell.selcet', ({ status, goto, shop }: Task) => {
      // Taps on pieces in any other state are ignored.
      if (status === RewardState.waiting) this.goTo(goto, shop);
    });
  }
}

export default activityModule({
  pictures: ['jigsawpuzzle_bg.png'],
  panel: () => new JigsawPuzzlePanel(),
  worker: (panel) => new JigsawPuzzleGraphWorker(panel),
});
