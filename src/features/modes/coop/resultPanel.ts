/*
 * Builds the result screen of a battle fought by two players together, from the server's reply and
 * the fight data. In one pass, setInfo picks a verdict on idling, which sets the panel's height,
 * the place of the headings and whether rewards show. It then adds a row for each player and the
 * rewards, fills the statistics and opens the panel. Children are added without removing earlier
 * ones, so it suits one call per panel.
 */
import { getHelpContent, type Item } from '../../../common';
import { column, label, markup, Node, picture, row } from '../../../engine';
import { send } from '../../../model';
import type { Reply } from '../../../protocol';
import { ColorEnum, DataBase, t } from '../../../tables';
import type { PVPFightData } from '../../battle/model/fightData';
import { ResultReward } from '../../battle/result/resultPanel';
import { ModeResultPanel } from '../resultPanel';
import { mentorBadge } from './mentor';

interface Player {
  name: string;
  rank: number;
  /**
   * Already a percentage, not points: it is only rounded before '%' is added.
   */
  damage: number;
  isOwn: boolean;
  /** 0 for whoever is nobody's mentor. */
  mentor: number;
  /**
   * The value 1 adds a mark beside the name; other values add none.
   */
  hangup: number;
}

/** One of the two, with his share of the damage. */
class PVEResultElement extends Node {
  constructor(parent: Node, { name, rank, damage, isOwn, mentor, hangup }: Player) {
    super(parent, { width: 580, height: 120 });
    // Missing damage counts as 0. Rounds to two decimals: 33.3333 becomes 3333 / 100 = 33.33.
    const share = Math.round((damage || 0) * 100) / 100;
    const middle = { size: 27, strokeWidth: 4, height: 116, valign: 'middle', overflow: 'shrink' } as const;
    picture(this, { src: 'library/grid_bg_1.png', slice: '15,15,15,15', width: 580, height: 116 });
    const nameTxt = label(this, { ...middle, text: name, x: 15, width: 190 });
    // Starts 8 after the end of the name as drawn, so a name 80 wide puts the marks at 15 + 80 + 8
    // = 103.
    const marks = row(this, { x: 15 + nameTxt.textWidth + 8, centerY: 0, align: 'middle', space: 2 });
    if (isOwn) picture(marks, { src: 'pveresult/self.png' });
    if (hangup === 1) picture(marks, { src: 'fight/img_hang.png' });
    if (mentor) picture(marks, { src: mentorBadge(mentor), scale: 0.9 });
    // A rank without an entry leaves src undefined instead of throwing.
    const src = DataBase.getElementById('rank', rank)?.iconUrl;
    picture(this, { src, x: 290, width: 120, height: 120, fit: 'inside' });
    label(this, { ...middle, text: `${share}%`, x: 405, width: 115, align: 'center' });
    // Compares the rounded share, so 50.004 counts as 50 and gets no mark. At 50 each, neither row
    // has one.
    if (share > 50) picture(this, { src: 'pveresult/score_v.png', right: 6, centerY: 0 });
  }
}

/**
 * Looked up by position: the entries match award, award1, award2 and award3 in setInfo, so both
 * orders must change together.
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
    const { name, color } = rewardKinds[type];
    const style = { look: 'amount', wrap: true, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
    label(this, { ...style, text: t(name), color, x: -15, width: 130, height: 40 });
    new ResultReward(this, item).set({ centerX: 0, y: 42 });
  }

  /** How much closer the battle has brought two friends. */
  setIcon(friendship: number): void {
    // Begins at the right edge of the box, which is 100 wide, and so juts out by 57, more than the
    // row's space of 35. Only the last kind of reward gets it, so no neighbour is covered.
    const icon = picture(this, { src: 'friend/friendly_0.png', x: 100, y: 60, width: 57, height: 43 });
    picture(icon, { src: 'friend/friendly_5.png', centerX: 0, centerY: 0 });
    label(icon, { look: 'caption', text: friendship, centerX: 0, centerY: 0 });
  }
}

/**
 * The numbers 0, 1 and 2 are matched against hangupstate from the reply, so the order of the
 * members matters.
 */
enum Report {
  none,
  failed,
  confirmed,
}

/**
 * What is left out falls back to a default where it is read: hintY to 448 and rewardsY to 460.
 * Without text there is no banner.
 */
interface Verdict {
  text?: string;
  color?: string;
  hint?: string;
  hintY?: number;
  rewardsY?: number;
  hidesRewards?: boolean;
}

const judgedIdle: Verdict = { text: '你已被判定为挂机', color: '#ffadad', hint: '自己被举报提示', hidesRewards: true };
const verdicts: Record<number, Verdict> = {
  [Report.none]: {},
  [Report.failed]: { text: '举报失败：对方未挂机', color: '#c6c6c6' },
  [Report.confirmed]: {
    text: '举报成功：对方挂机',
    color: ColorEnum.COLOR_YELLOW_TEXT,
    hint: '别人被举报提示',
    hintY: 414,
    rewardsY: 486,
  },
};

const heads: [text: string, x: number][] = [
  ['昵称', 100],
  ['段位', 370],
  ['伤害比例', 480],
];

/** How far the pair has come, who did how much, and what it brought. */
export class PVEFightResultPanel extends ModeResultPanel {
  constructor(leave: () => void) {
    const slice = '20,30,200,30';
    const title = 'pveresult/pve_title.png';
    super({ panel: 'pveresult/pve_bg.png', slice, height: 720, centerY: 50, title, overlap: 50, gap: 60 }, leave);
  }

  setInfo(result: Reply<'CROSS_PVE_RESULT'>, { isfriends, tutor, oppo }: PVPFightData): void {
    const { titleBg, panelbg } = this;
    const { round, rank, torank, friendnum } = result;
    const gold = { look: 'title', color: ColorEnum.COLOR_YELLOW_TEXT, strokeWidth: 5 } as const;
    label(titleBg, { ...gold, text: t('x回合', [round]), centerX: 0, y: 262 });
    if (isfriends === 0) {
      const icon = picture(titleBg, { src: 'hall/friend_icon.png', centerX: 215, y: 258 });
      icon.on('tap', () => send('FRIEND_APPLY', { longlist: [oppo.serveruid] }));
    }
    // Being judged idle outranks the outcome of a report by this player. A hangupstate without an
    // entry gives the plain layout.
    const verdict = result.hangupstate1 === 1 ? judgedIdle : (verdicts[result.hangupstate] ?? {});
    this.setReportInfo(verdict);

    const vbox = column(panelbg, { y: 170, space: 5, centerX: 0 });
    const { playername, damage, hangup, toplayername, todamage, tohangup } = result;
    // Only the higher rank of the pair can carry the mentor's badge. With rank 8, torank 5 and
    // tutor 2, the own row gets 2 and the other 0; equal ranks give 0 to both.
    const mentor = rank > torank ? tutor : 0;
    const tomentor = rank < torank ? tutor : 0;
    new PVEResultElement(vbox, { name: playername, rank, damage, hangup, mentor, isOwn: true });
    new PVEResultElement(vbox, {
      name: toplayername,
      rank: torank,
      damage: todamage,
      hangup: tohangup,
      mentor: tomentor,
      isOwn: false,
    });

    const rewardBox = row(panelbg, { y: verdict.rewardsY ?? 460, space: 35, centerX: 0, visible: !verdict.hidesRewards });
    // Takes the first item of each list and ignores the rest. An empty list adds no reward, and
    // the others still keep their kind, as type is the list's position. All four lists must be
    // present, since a missing one can't be destructured.
    for (const [type, [item]] of [result.award, result.award1, result.award2, result.award3].entries()) {
      const reward = item && new PVEReward(rewardBox, type, item);
      if (type === 3) reward?.setIcon(friendnum);
    }
    const { avatar, fightblood, toavatar, tofightblood } = result;
    this.statistics = [
      { playername, avatar, rank, fightblood },
      { playername: toplayername, avatar: toavatar, rank: torank, fightblood: tofightblood },
    ];
    this.open();
  }

  /** What came of a report; without one its place is saved. */
  private setReportInfo({ text, color, hint, hintY = 448 }: Verdict): void {
    const { panelbg } = this;
    // A verdict makes the panel 33 taller and moves the headings down by 40, which leaves room for
    // the banner at 66.
    panelbg.height = text ? 743 : 710;
    for (const [head, x] of heads) label(panelbg, { text: t(head), size: 27, strokeWidth: 4, x, y: text ? 135 : 95 });
    if (text) {
      const banner = picture(panelbg, { src: 'pveresult/report_bg.png', y: 66, centerX: 0 });
      label(banner, { text: t(text), size: 29, bold: true, strokeWidth: 4, color, centerX: 0, centerY: 0 });
    }
    // Leaves 15 free on either side, in line with the hint's x of 15.
    const width = panelbg.width - 30;
    const style = { size: 21, bold: true, color: '#ffadad', align: 'center', wrap: true } as const;
    if (hint) markup(panelbg, { ...style, text: getHelpContent(t(hint), 21), x: 15, y: hintY, width });
  }
}
