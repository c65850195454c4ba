/*
 * Shows a pass with a free and a paid column of rewards, one row per level, and lets the player
 * claim rewards or pay diamonds for the next level. An `ADMITTANCE_INFO` reply goes through the
 * worker to `setInfo`, which redraws the header, the rows and the line that marks the progress.
 * Taps travel the other way: a row emits its track, the panel adds the row's index, and the worker
 * looks the level up in the latest reply before it sends a request. The panel itself keeps no copy
 * of the pass, so what a tap does depends on the newest reply.
 */
import {
  Alert,
  addMsg,
  CloseType,
  claimOrExplain,
  currencyButton,
  currencyEnough,
  type Item,
  ItemGrid,
  MusicPlayer,
  onAccepted,
  progressBar,
  richText,
  StageClosePanel,
  showHtmlAlert,
  timeLeft,
} from '../../common';
import { ActivityGraphWorker, activityModule } from '../../common/eventWindow';
import { label, markup, Node, picture, scroll } from '../../engine';
import { factories } from '../../framework';
import { latest, send } from '../../model';
import { type Message, PassLadder, type Reply, RewardState, RewardTrack } from '../../protocol';
import { AppConfig, ColorEnum, t } from '../../tables';
import { type Columns, RoadRow, rowHeight } from './road/row';

type Pass = Reply<'ADMITTANCE_INFO'>;
type Level = Message<'PassMainInfo'>;

const width = 632;
const columns: Columns = { free: 132, badge: width / 2, paid: 498 };
const headingHeight = 110;

/**
 * A level without a reward on this track yields an empty object, so callers can read fields
 * without a check, and `stateOf` then reports `waiting`.
 */
const rewardOf = (level: Level, track: RewardTrack): Item =>
  (track === RewardTrack.free ? level.crownrewardlist : level.crownviprewardlist) ?? {};
const stateOf = (level: Level, track: RewardTrack) => rewardOf(level, track).state ?? RewardState.waiting;

class AdmittancePanel extends StageClosePanel {
  private readonly timeTxt = markup(this.body, { look: 'amount', y: 252, width: 656, height: 30, align: 'center' });
  private readonly header = picture(this.body, {
    src: 'library/rounded_rectangle.png',
    slice: '10,10,10,10',
    x: 12,
    y: 288,
    width,
    height: 96,
  });
  private readonly pro = progressBar(this.header, { x: 60, y: 32, width: 330, height: 34 });
  private readonly cake = new ItemGrid(this.header, { x: 14, y: 16, width: 64, height: 64 });
  private readonly levelTxt;
  readonly privilegeImage = picture(this.header, { right: 14, y: 7, width: 112, height: 78, touchable: true });
  private readonly area = scroll(this.body, { x: 12, y: 392, width, height: 700 });
  private readonly road = new Node(this.area.content, { width });
  private readonly line = picture(this.area.content, { src: 'admittance/line.png', slice: '0,10,0,10', width, visible: false });
  readonly moneyGrid = currencyButton(this.area.content, {
    look: 'green-small',
    currency: 'diamond',
    width: 124,
    height: 54,
    x: columns.badge - 62,
    visible: false,
  });
  /**
   * Position i holds the row for `levels[i]`. Rows are kept and refilled between replies, so their
   * listeners are attached once, in `addRow`.
   */
  private rows: RoadRow[] = [];

  constructor() {
    super({ picture: `${AppConfig.BG_URL}admittance_bg.png`, closeType: CloseType.both });
    this.setHelpInfo(t('周年庆通行证说明'), t('周年庆通行证说明内容'));
    const badge = picture(this.header, { src: 'admittance/level_bg.png', x: 404, y: 14, width: 68, height: 68 });
    this.levelTxt = label(badge, { look: 'value', width: 68, height: 66, align: 'center', valign: 'middle' });
    this.cake.showTip = true;
    picture(this.area.content, { src: 'admittance/free_icon.png', x: columns.free - 118, y: 4 });
    picture(this.area.content, { src: 'admittance/privilege_icon.png', x: columns.paid - 118, y: 4 });
  }

  setInfo(pass: Pass): void {
    const { psasinfo: levels, unlocklevel, maxlevel, crownsum, needcrown, crownisvip } = pass;
    // At the last level the bar is simply full and has no text, and the division below is not
    // used. Before that, 30 cakes of 40 give 0.75 and the text 30/40.
    const isDone = unlocklevel >= maxlevel;
    this.timeTxt.text = richText('活动结束倒计时', timeLeft(pass.overtime));
    this.cake.setInfo({ id: pass.crownarticleid, num: crownsum });
    this.pro.value = isDone ? 1 : crownsum / needcrown;
    this.pro.text = isDone ? '' : `${crownsum}/${needcrown}`;
    this.levelTxt.text = unlocklevel;
    this.privilegeImage.src = `admittance/privilege_${crownisvip ? 1 : 0}.png`;
    this.setLevels(levels, unlocklevel);
    // The lower edge of the last unlocked row: with 2 levels unlocked it lies two row heights
    // below the heading, between the rows at index 1 and 2. This relies on the list starting at
    // level 1. The 54 high button is moved up by 27 so that its middle sits on this edge.
    const edge = headingHeight + unlocklevel * rowHeight;
    this.line.visible = this.moneyGrid.visible = !isDone;
    this.line.y = edge - 4;
    this.moneyGrid.y = edge - 27;
    this.moneyGrid.price = pass.needdiamond;
    // Looks for the first level with something to claim on either track.
    const next = levels.findIndex((level) =>
      [RewardTrack.free, RewardTrack.paid].some((track) => stateOf(level, track) === RewardState.ready),
    );
    // With nothing to claim the index is -1 and the scroll position stays as the player left it.
    // Index 0 leaves it alone too. Index 3 scrolls to 110 plus three row heights, the top of that
    // row.
    if (next > 0) this.area.offset = headingHeight + next * rowHeight;
  }

  private setLevels(levels: Level[], unlocked: number): void {
    // `splice` takes the surplus rows out of the array and returns them for destruction: with 5
    // rows and 3 levels, those at index 3 and 4 go. When there are more levels than rows it
    // returns nothing.
    for (const row of this.rows.splice(levels.length)) row.destroy();
    levels.forEach((level, i) => {
      const [free, paid] = [RewardTrack.free, RewardTrack.paid].map((track) => ({
        item: rewardOf(level, track),
        state: stateOf(level, track),
      }));
      // Creates a row only where none exists yet.
      this.rows[i] ??= this.addRow(i);
      const badge = { src: 'admittance/level_bg.png', size: 76, text: level.level };
      const next = levels[i + 1];
      // For the last level there is no next one, and this is undefined, which counts as not
      // reached.
      const isNextReached = next && next.level <= unlocked;
      this.rows[i].show({ badge, free, paid, isReached: level.level <= unlocked }, { isFirst: i === 0, isNextReached });
    });
    this.area.content.height = headingHeight + levels.length * rowHeight + 20;
  }

  private addRow(index: number): RoadRow {
    const row = new RoadRow(this.road, 'format', columns);
    row.y = headingHeight + index * rowHeight;
    // The index is fixed when the row is made. That stays right because a row never moves to
    // another position, whatever level it shows later.
    for (const event of ['.click', '.click.lock']) row.on(event, (track: RewardTrack) => this.emit(event, track, index));
    return row;
  }
}

class AdmittanceGraphWorker extends ActivityGraphWorker<AdmittancePanel, 'ADMITTANCE_INFO'> {
  constructor(panel: AdmittancePanel) {
    super('AdmittanceGraphWorker', panel, 'ADMITTANCE_INFO', { refusal: 'told' });
    this.onInfo((pass) => panel.setInfo(pass));
    this.onClaim('ADMITTANCE_GET_REWARDS', { showsFirst: true });
    // A paid skip changes the levels and the price, so the pass is asked for again.
    onAccepted(this, 'ADMITTANCE_SKIP', () => send('ADMITTANCE_INFO', undefined, true));
    this.askAfterPurchase();
    panel.privilegeImage.on('tap', () => factories.get('AdmittancePrivilegeFactory').startFactory());
    panel.moneyGrid.on('tap', () => this.skip());
    panel.on('.click', (track: RewardTrack, index: number) => this.claim(track, index));
    panel.on('.click.lock', (track: RewardTrack) => {
      // Before a first reply the privilege counts as lacking. A locked free reward, or a paid one
      // with the privilege already bought, gets the hint to collect cakes instead.
      const lacksPrivilege = track === RewardTrack.paid && !latest('ADMITTANCE_INFO')?.crownisvip;
      addMsg(t(lacksPrivilege ? '购买特权可解锁额外奖励' : '收集蛋糕可解锁更多奖励'));
    });
  }

  private claim(track: RewardTrack, index: number): void {
    MusicPlayer.playSound('click');
    // The level comes from the latest reply and not from the drawn row. If the reply or the level
    // is absent, the tap ends here after its sound.
    const level = latest('ADMITTANCE_INFO')?.psasinfo[index];
    if (!level) return;
    // The request counts levels from 0, so level 1 is sent as id 0.
    const request = { id: level.level - 1, type: track === RewardTrack.paid ? PassLadder.paid : PassLadder.free };
    claimOrExplain(stateOf(level, track), rewardOf(level, track), () => send('ADMITTANCE_GET_REWARDS', request));
  }

  private skip(): void {
    const price = latest('ADMITTANCE_INFO')?.needdiamond;
    // Compares with undefined so that a price of 0 still counts as a price.
    if (price === undefined || !currencyEnough('diamond', price, this.goShop)) return;
    const text = richText('花费X钻石解锁', price, ColorEnum.COLOR_GREEN_STROKE);
    // The skip is sent from the confirm callback, so cancelling sends nothing.
    showHtmlAlert(text, { flag: Alert.CONFIRM_CANCEL, confirm: () => send('ADMITTANCE_SKIP', undefined, true) });
  }
}

/** The birthday's road: cakes from chests open its levels. */
export default activityModule({
  pictures: ['admittance_bg.png'],
  panel: () => new AdmittancePanel(),
  worker: (panel) => new AdmittanceGraphWorker(panel),
  releasesOnClose: true,
});
