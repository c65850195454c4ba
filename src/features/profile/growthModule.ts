/*
 * Shows a window with a vertical track of level rewards, the player's experience and the next
 * major reward. Each LEVEL_INFO reply passes through the worker to the panel, first the reward
 * states and then the player's level, and the panel hands both on to the track. A tap on a box
 * goes the other way: the track emits the row, its state and its index, and the worker turns them
 * into a claim. States and claims count rows from 0 with the first level included, although that
 * level has no box.
 */
import { claimOrExplain, experienceText, ItemGrid, progressBar, RewardGrid, TitleBasePanel } from '../../common';
import { ActivityGraphWorker, type ActivityWindow, activityModule } from '../../common/eventWindow';
import { label, Node, picture, Scroll, stage, type Touch } from '../../engine';
import { send, type UserInfo, userInfo } from '../../model';
import { RewardState } from '../../protocol';
import { ColorEnum, DataBase, type LevelVo, t } from '../../tables';

/**
 * Pixels along the track: the space before the first level and after the last, and the distance
 * between two levels.
 */
const [margin, interval] = [164, 132];
const barWidth = 30;
/** How far below the top of the track a level stands when it is scrolled to. */
const lead = 300;

/**
 * Levels count from 1: level 1 stands at 164 and level 3 at 164 + 2 * 132 = 428.
 */
const placeOf = (level: number): number => margin + (level - 1) * interval;

/** How far the track is filled: past the player's level by the share of experience gained. */
const fillHeight = (level: number, gained: number, levels: number): number =>
  level < levels ? placeOf(level) + interval * gained : placeOf(levels) + margin / 2;

class GrownReward extends RewardGrid {
  state: number = RewardState.waiting;

  constructor(
    parent: Node,
    readonly row: LevelVo,
  ) {
    super(parent, { touchable: true });
    const { article, num = 0 } = row.rewardVo ?? {};
    // Only gold and diamonds show an amount, such as X50; for other articles the text stays empty.
    this.numTxt.text = article?.isgold || article?.isdiamond ? `X${num}` : '';
    this.numTxt.color = article?.isgold ? ColorEnum.COLOR_YELLOW_TEXT : ColorEnum.COLOR_GREEN_TEXT;
    this.setBoxStatus(RewardState.waiting);
  }

  /**
   * Gold and diamonds take their closed picture from the level's row, other articles from the
   * article itself. The opened picture appears only for a claimed reward whose article has an
   * `icon`; a row without any picture ends up with an empty source.
   */
  setBoxStatus(state: number): void {
    const { rewardVo, iconUrl, level } = this.row;
    const article = rewardVo?.article;
    const closed = article?.isgold || article?.isdiamond ? iconUrl : article?.iconUrl;
    this.state = state;
    this.icon.src = (state === RewardState.claimed && article?.icon ? article.iconopenUrl : closed) ?? '';
    this.setTextValue(state, t('x级', [level]));
    this.setState(state);
  }
}

/** Reward boxes at both sides of a bar. A tap on one emits '.click' with its row, its state and its place in the table. */
class HierarchicalGrownGrid extends Scroll {
  private readonly bar;
  /** One box for each level but the first. */
  readonly boxes: GrownReward[];

  constructor(
    parent: Node,
    private readonly levels: readonly LevelVo[],
  ) {
    super(parent, { centerX: 0, y: 110, width: 600, height: 600 });
    const { content } = this;
    const length = placeOf(levels.length) + margin;
    const right = (this.width + barWidth) / 2;
    const slice = '0,15,0,15';
    content.resize(this.width, length);
    // Turned by 90 degrees, the track's width runs down the content and its thickness reaches to
    // the left of `x`. That is why it is placed by its right edge: (600 + 30) / 2 = 315, so the
    // bar covers 285 to 315.
    const track = new Node(content, { x: right, angle: 90 });
    picture(track, { src: 'scene/prograss_normal2.png', slice, width: length, height: barWidth });
    this.bar = picture(track, { src: 'scene/prograss_normal2$bar.png', slice, width: margin, height: barWidth });
    for (const { level } of levels) picture(track, { src: 'scene/bar_line.jpg', x: placeOf(level) - 1, height: barWidth });
    this.boxes = levels.slice(1).map((row, i) => {
      const box = new GrownReward(content, row);
      // Boxes alternate, beginning with level 2 on the left. Each keeps 42 pixels from the bar and
      // is centred on its level's mark.
      box.set({ x: i % 2 ? right + 42 : right - barWidth - 42 - box.width, y: placeOf(row.level) - box.height / 2 });
      // The first row was cut off, so `i + 1` restores the index in the table: the box of level 2
      // sends 1.
      box.on('tap', () => this.emit('.click', row, box.state, i + 1));
      return box;
    });
  }

  setStatus(states: number[]): void {
    // `states` has an entry for the first level too, hence the shift by one. Levels that the
    // server's list does not reach count as waiting.
    for (const [i, box] of this.boxes.entries()) box.setBoxStatus(states[i + 1] ?? RewardState.waiting);
  }

  setBarHeight(level: number, gained: number): void {
    this.bar.width = fillHeight(level, gained, this.levels.length);
  }

  /**
   * Level 5 stands at 692, so the offset becomes 392 and the level appears 300 below the top.
   */
  scrollTo(level: number): void {
    this.offset = placeOf(level) - lead;
  }
}

class HierarchicalGrowthPanel extends TitleBasePanel {
  private readonly bar = progressBar(this.body, { x: 110, y: 50, width: 468, height: 32 });
  private readonly badge = picture(this.body, { src: 'hall/levelbg.png', x: 72, y: 32, width: 68, height: 68, touchable: false });
  private readonly levelTxt = label(this.badge, { look: 'value', width: 68, height: 64, align: 'center', valign: 'middle' });
  readonly grown = new HierarchicalGrownGrid(this.body, DataBase.getTableByName('level'));
  private readonly strip = picture(this.body, {
    src: 'library/grid_bg_1.png',
    slice: '10,10,10,10',
    x: 26,
    y: 722,
    width: 604,
    height: 116,
  });
  private readonly prizeIcon = new ItemGrid(this.strip, { x: 16, y: 5, width: 106, height: 106 });
  private readonly prizeTxt = label(this.strip, { look: 'value', x: 136, width: 450, height: 116, valign: 'middle', wrap: true });
  private readonly hint = picture(this.body, { src: 'user/jiemian2.png', centerX: 0, y: 90, visible: false });

  constructor() {
    super({ height: 870, title: t('等级成长') });
    this.prizeIcon.on('tap', () => this.grown.scrollTo(this.nextPrize.level));
    this.bar.on('tap', (touch: Touch) => {
      // Keeps this tap from going on to the stage, where the listener added below would hide the
      // hint at once.
      touch.stop();
      this.hint.visible = true;
      stage.once('tap', this.hideHint, this);
    });
    this.on('leave', this.hideHint, this);
  }

  /** The level of the first major reward that is not claimed yet; the last level if all are. */
  private get nextPrize(): LevelVo {
    // Reads the states held by the boxes, so it is right only after `setStatus`. The fallback
    // needs a table of at least two levels.
    const { boxes } = this.grown;
    return (boxes.find(({ row, state }) => row.prize === 1 && state < RewardState.claimed) ?? boxes.at(-1)!).row;
  }

  /**
   * The boxes must have their new states before `nextPrize` is read, or the strip would still name
   * a reward that has just been claimed.
   */
  setBoxStatus(states: number[]): void {
    this.grown.setStatus(states);
    const { level, rewardVo } = this.nextPrize;
    if (rewardVo) this.prizeIcon.setInfo(rewardVo);
    this.prizeTxt.text = t('级可领取', [level, rewardVo?.article?.name ?? '']);
  }

  setRoleInfo({ level, nowexp, nextexp }: UserInfo, scrolls: boolean): void {
    this.levelTxt.text = level;
    this.bar.value = nowexp / nextexp;
    this.bar.text = experienceText(level, nowexp, nextexp);
    // The same fraction fills the bar and the track: 30 of 120 experience is 0.25, which is 33
    // pixels past the level's mark.
    this.grown.setBarHeight(level, this.bar.value);
    if (scrolls) this.grown.scrollTo(level);
  }

  private hideHint(): void {
    // When the window is left without another tap, the listener is still waiting on the stage and
    // has to be taken off here.
    stage.off('tap', this.hideHint, this);
    this.hint.visible = false;
  }
}

class HierarchicalGrownGraphWorker extends ActivityGraphWorker<HierarchicalGrowthPanel, 'LEVEL_INFO'> {
  /** Whether the next reply scrolls the track to the player's level: only the first after each opening does. */
  private scrolls = true;

  constructor(panel: HierarchicalGrowthPanel) {
    super('HierarchicalGrownGraphWorker', panel, 'LEVEL_INFO');
    this.onInfo(({ reward }) => {
      panel.setBoxStatus(reward);
      panel.setRoleInfo(userInfo, this.scrolls);
      // Later replies leave the track where the player has moved it.
      this.scrolls = false;
    });
    this.onClaim('LEVEL_INFO_GET');
    panel.grown.on('.click', ({ rewardVo }: LevelVo, state: number, id: number) => {
      // The request goes in as a callback, so a tap on a box does not send anything by itself.
      claimOrExplain(state, rewardVo, () => send('LEVEL_INFO_GET', { id }));
    });
  }

  override begin(window: ActivityWindow): void {
    // Set before the base class begins, so that a reply to this opening already finds it.
    this.scrolls = true;
    super.begin(window);
  }
}

/** The rewards of all levels in a window of their own. */
export default activityModule({
  panel: () => new HierarchicalGrowthPanel(),
  worker: (panel) => new HierarchicalGrownGraphWorker(panel),
});
