/*
 * Builds the result window of a co-op battle from the server's reply. The verdict on idling is
 * worked out first, because it sets the height of the frame and whether rewards appear. The body
 * is a column, so the order of the calls is the order on screen: verdict, players, hint. Rewards
 * are placed separately at the bottom of the frame, and the constructor opens the window itself at
 * the end.
 */
import { getHelpContent, type Item, rankIcon } from '../../../../common';
import { button, column, label, markup, Node, picture, row } from '../../../../engine';
import type { Reply } from '../../../../protocol';
import { ReportState } from '../../../../protocol';
import { ColorEnum, t } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import type { CombatStaticsVo } from '../../result/combatStatistics';
import { ResultReward } from '../../result/resultPanel';
import { ModeResultPanel } from '../resultPanel';
import { mentorBadge } from './mentor';

interface Player extends CombatStaticsVo {
  damage: number;
  isOwn: boolean;
  /** The level for `mentorBadge`; 0 for a player who is not the other's mentor. */
  mentor: number;
  /**
   * 1 puts the idle mark beside the player's name.
   */
  hangup: number;
}

/**
 * Height of one partner's row, shared by the node and its background.
 */
const rowHeight = 108;
/** The middles of the columns. */
const [nameX, leagueX, shareX] = [90, 364, 490];
/**
 * Text keys with the middle of each column; headings are 140 wide and so start 70 to the left of
 * it.
 */
const columns = [
  ['昵称', nameX],
  ['段位', leagueX],
  ['伤害比例', shareX],
] as const;

/** One of the partners, with their share of the damage. */
class PVEResultElement extends Node {
  constructor(parent: Node, { playername, rank, damage, isOwn, mentor, hangup }: Player) {
    super(parent, { width: 580, height: rowHeight });
    // The damage is already a percentage and is rounded to two decimals: 33.3333 becomes 33.33. A
    // missing value counts as 0 instead of showing as NaN.
    const share = Math.round((damage || 0) * 100) / 100;
    picture(this, { src: 'pveresult/row_bg.png', slice: '20,20,20,20', width: 580, height: rowHeight });
    const who = column(this, { x: 28, centerY: 0, space: 4 });
    label(who, { look: 'value', size: 27, text: playername, width: 280, overflow: 'shrink' });
    // Marks that do not apply are falsy; the loop skips them, and with none left the row is
    // hidden.
    const marks = [isOwn && 'pveresult/self.png', hangup === 1 && 'fight/img_hang.png', mentorBadge(mentor)];
    const line = row(who, { align: 'middle', space: 4, visible: marks.some(Boolean) });
    for (const src of marks) if (src) picture(line, { src, scale: 0.9 });
    picture(this, { src: rankIcon(rank), x: leagueX - 44, y: 10, width: 88, height: 88, fit: 'inside' });
    label(this, { look: 'value', size: 27, text: `${share}%`, x: shareX - 70, width: 140, align: 'center', centerY: 0 });
    // Needs more than half, so an even split of 50 and 50 marks neither partner.
    if (share > 50) picture(this, { src: 'pveresult/score_v.png', right: -4, y: -4, scale: 0.85 });
  }
}

/**
 * The position is the reward type and must match the order of the lists in `addRewards`: `award`
 * is 0 and `award3` is 3.
 */
const rewardKinds = [
  { name: '奖励', color: ColorEnum.COLOR_WHITE },
  { name: '导师额外奖励', color: '#fd95fc' },
  { name: '特权额外奖励', color: ColorEnum.COLOR_YELLOW_TEXT },
  { name: '好友奖励', color: ColorEnum.COLOR_YELLOW_TEXT },
];

class PVEReward extends Node {
  constructor(parent: Node, type: number, item: Item) {
    super(parent, { width: 100, height: 130 });
    // A type outside 0 to 3 would have no entry here, and the destructuring would throw.
    const { name, color } = rewardKinds[type];
    const style = { look: 'caption', align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(this, { ...style, text: t(name), color, x: -15, width: 130, height: 40 });
    new ResultReward(this, item).set({ centerX: 0, y: 42 });
  }

  /** Shows how much friendship the battle has earned the two friends. */
  setIcon(friendship: number): void {
    const icon = picture(this, { src: 'friend/friendly_0.png', x: 70, y: 30, width: 57, height: 43 });
    picture(icon, { src: 'friend/friendly_5.png', centerX: 0, centerY: 0 });
    label(icon, { look: 'caption', text: friendship, centerX: 0, centerY: 0 });
  }
}

/**
 * What the window says about idling. `text` and `hint` are text keys, translated when they are
 * drawn; without a hint no paragraph is added below the players.
 */
interface Verdict {
  text: string;
  color: string;
  hint?: string;
  hidesRewards?: boolean;
}

const judgedIdle: Verdict = {
  text: '你已被判定为挂机',
  color: ColorEnum.COLOR_RED_TEXT,
  hint: '自己被举报提示',
  hidesRewards: true,
};
/** By the state of the player's own report. */
const verdicts: Record<number, Verdict | undefined> = {
  [ReportState.failed]: { text: '举报失败：对方未挂机', color: '#c6c6c6' },
  [ReportState.confirmed]: { text: '举报成功：对方挂机', color: ColorEnum.COLOR_YELLOW_TEXT, hint: '别人被举报提示' },
};

type Result = Reply<'CROSS_PVE_RESULT'>;

/**
 * Being judged idle comes first and hides the outcome of the player's own report. States without
 * an entry give undefined, and then no banner appears.
 */
const verdictOf = ({ hangupstate, hangupstate1 }: Result) => (hangupstate1 === 1 ? judgedIdle : verdicts[hangupstate]);
/**
 * Parts of the frame's height. The banner and the hint are drawn 8 lower than listed here, which
 * pays for the column's space of 8.
 */
const heights = { plain: 380, verdict: 72, hint: 72, rewards: 150 };

/**
 * The height grows with what is shown: 380 + 150 = 530 without a verdict, 380 + 72 + 150 = 602 for
 * a failed report, 674 for a confirmed one with its hint, and 380 + 72 + 72 = 524 for a player
 * judged idle, whose rewards are left out. A new block in the body needs its share here too, or it
 * runs into the rewards.
 */
function frameOf(verdict: Verdict | undefined) {
  const height =
    heights.plain +
    (verdict ? heights.verdict : 0) +
    (verdict?.hint ? heights.hint : 0) +
    (verdict?.hidesRewards ? 0 : heights.rewards);
  const title = 'pveresult/pve_title.png';
  return { panel: 'pveresult/pve_bg.png', slice: '30,30,40,30', height, centerY: 70, title, overlap: 50, gap: 30 };
}

/** The result of a co-op battle: the rounds, each partner's share of the damage, and the rewards. */
export class PVEFightResultPanel extends ModeResultPanel {
  constructor(result: Result, { isfriends, tutor }: PVPFightData, leave: () => void) {
    const verdict = verdictOf(result);
    super(frameOf(verdict), leave);
    const { titleBg } = this;
    label(titleBg, {
      look: 'title',
      stroke: ColorEnum.COLOR_YELLOW_STROKE,
      text: t('x回合', [result.round]),
      centerX: 0,
      y: 262,
    });
    // Only partners who are not yet friends get the button; the panel just emits the event and
    // leaves the request to its listeners.
    if (isfriends === 0) {
      const onTap = () => this.emit('.add.friend');
      button(titleBg, { skin: 'hall/friend_icon.png', centerX: 196, y: 260, onTap });
    }
    const body = column(this.panelbg, { x: 30, y: 62, space: 8 });
    if (verdict) this.addVerdict(body, verdict);
    this.addPlayers(body, result, tutor);
    if (verdict?.hint) {
      const style = { look: 'caption', color: ColorEnum.COLOR_RED_TEXT, align: 'center', valign: 'middle', wrap: true } as const;
      markup(body, { ...style, text: getHelpContent(t(verdict.hint), 21), width: 580, height: heights.hint - 8 });
    }
    if (!verdict?.hidesRewards) this.addRewards(result);
    // Last, when all the content is in place; a caller need not open the window again.
    this.open();
  }

  private addVerdict(body: Node, { text, color }: Verdict): void {
    const banner = picture(body, { src: 'pveresult/row_bg.png', slice: '20,20,20,20', width: 580, height: heights.verdict - 8 });
    label(banner, { look: 'value', text: t(text), color, centerX: 0, centerY: 0 });
  }

  private addPlayers(body: Node, result: Result, tutor: number): void {
    const heads = new Node(body, { width: 580, height: 36 });
    for (const [head, x] of columns)
      label(heads, { look: 'amount', text: t(head), x: x - 70, y: 4, width: 140, align: 'center' });
    const { playername, avatar, rank, fightblood, damage, hangup, torank } = result;
    const self = { playername, avatar, rank, fightblood };
    const partner = { playername: result.toplayername, avatar: result.toavatar, rank: torank, fightblood: result.tofightblood };
    // `tutor` is one level for the pair, so the ranks decide who gets it: with ranks 5 and 3 and
    // level 2, the first row gets 2 and the second 0. Equal ranks give 0 to both.
    new PVEResultElement(body, { ...self, damage, hangup, mentor: rank > torank ? tutor : 0, isOwn: true });
    const { todamage, tohangup } = result;
    new PVEResultElement(body, {
      ...partner,
      damage: todamage,
      hangup: tohangup,
      mentor: rank < torank ? tutor : 0,
      isOwn: false,
    });
    // Own player first, in the same order as the rows; the inherited statistics take both entries
    // from here.
    this.statistics = [self, partner];
  }

  private addRewards({ award, award1, award2, award3, friendnum }: Result): void {
    const rewardBox = row(this.panelbg, { bottom: 40, space: 40, centerX: 0 });
    // Uses the first item of each list. An empty list is skipped but keeps its number, so `award1`
    // is still type 1 when `award` is empty.
    for (const [type, [item]] of [award, award1, award2, award3].entries()) {
      const reward = item && new PVEReward(rewardBox, type, item);
      // Only the friend reward, the first item of `award3`, carries the friendship points.
      if (item && item === award3[0]) reward?.setIcon(friendnum);
    }
  }
}
