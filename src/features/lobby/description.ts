/*
 * Shows the rules of a mode in a scrolling window, as a column of boards with icon, title and
 * text. The table holds text keys, which are translated only when a board is built. Its type
 * demands an entry for each mode, so a new mode without rules does not compile. The panel picks
 * the entry by type and creates one element for each of its rows, in the order of the table.
 */
import { CloseType, paper, StageClosePanel } from '../../common';
import { column, label, Node, picture, scroll } from '../../engine';
import { t } from '../../tables';
import { ActiveType } from './modes';

/**
 * The icon is a file name below active/, without its extension.
 */
type Row = readonly [icon: string, title: string, text: string];

/**
 * Shared by the modes that have a row on fair play, so that they show the same picture.
 */
const fairIcon = 'royale_description3';
/**
 * The same row for arena and mirror. The royale has its own text under this icon, because critical
 * damage grows there with each win.
 */
const sameCrits: Row = ['des_icon_2', '固定暴击伤害', '在竞技场中，骰子的暴击伤害固定为500%'];

/** The rules of each mode. */
const descriptions: Record<ActiveType, { title: string; rows: readonly Row[] }> = {
  [ActiveType.arena]: {
    title: '随机竞技场说明',
    rows: [
      ['des_icon_0', '3次机会', '在竞技场中，累计失败三次将无法再进行挑战。胜利的次数越多获得的奖励也就越多'],
      [fairIcon, '公平竞技', '在竞技场中，可选择未拥有的骰子对战，对战中所有骰子等级固定为7级'],
      sameCrits,
    ],
  },
  [ActiveType.mirror]: {
    title: '镜像模式说明',
    rows: [
      ['des_icon_3', '相同的骰组', '在镜像模式中，对战双方使用的骰子是随机获得的相同骰组'],
      [fairIcon, '公平竞技', '在镜像模式中，可使用未拥有的骰子对战，对战中所有骰子等级固定为7级'],
      sameCrits,
    ],
  },
  [ActiveType.single]: {
    title: '单人竞技场说明',
    rows: [
      ['single_icon_1', '个人模式', '在这个模式中，你没有对手或盟友。你可以更好的测试你的强力骰子和组合。'],
      [
        'single_icon_2',
        '新纪录',
        '在这个模式中，你可以不停的尝试新骰组去刷新自己和他人的记录，全服最好的新纪录能登上荣耀排行榜。',
      ],
      ['single_icon_3', '丰厚的奖励', '通过的回合数会解锁丰厚奖励道具，赶快拿出你的强力骰组去赢得奖励吧'],
    ],
  },
  [ActiveType.royale]: {
    title: '千人吃鸡模式说明',
    rows: [
      [
        'single_icon_3',
        '丰厚奖励',
        '所有参赛的玩家都会有奖励。奖励会视参赛人数和排名来决定，参赛的人数越多，排名越靠前，奖励越丰厚。',
      ],
      [
        'royale_description2',
        '千人大战',
        '各路强者，都会汇集到一起进行战斗，但冠军只有一个，参赛人数必须在100至2000之间。如果参赛人数不足100，则这次竞赛无法开启。',
      ],
      [
        fairIcon,
        '公平竞技',
        '该模式中，对阵双方都会使用系统配置好的相同经典骰组进行对战，骰子等级视玩家已拥有的骰子等级而定，未拥有的骰子，则为初始等级。骰子等级上限为10级，超过则调整至10，不超过则等级不变',
      ],
      [
        'royale_description4',
        '一次机会',
        '玩家失败一次就会遭到淘汰。如果在倒计时结束时，玩家仍未进行匹配，同样会遭到淘汰，所以一定要及时进行匹配哦。',
      ],
      ['royale_description5', '存活时长', '每个玩家在被淘汰时都会被记录存活时间，比赛结束后，会根据存活时长来排名。'],
      ['des_icon_2', '晋级提升', '玩家每击败一个对手，都会为自己的骰子暴击伤害增加50%。让晋级的玩家更加有优势。'],
    ],
  },
  [ActiveType.loop]: {
    title: '魔力圈圈模式说明',
    rows: [
      ['loop_icon_1', '控制分数', '本模式中，场上每一个存活的怪物都会转换为积分'],
      [
        'loop_icon_2',
        '召唤BOSS',
        '这个模式中的对阵双方，一方每累计消灭20个怪物（精英怪、BOSS均计为1个），就会在对方阵地召唤一个BOSS。',
      ],
      [
        'single_icon_3',
        '胜场奖励',
        '对局胜利后，玩家即能累计一个胜场，累计的胜场，可以领取对应的奖励。胜场将计入排行榜，胜场越多，排名越高。',
      ],
    ],
  },
  [ActiveType.bloody]: {
    title: '血战到底说明',
    rows: [
      [
        'royale_description2',
        '四人对战',
        '血战到底是四人对战玩法，玩家需要阻止场上的怪物冲破防线，怪物冲破防线后，玩家将会损耗1点血量（BOSS计算2点血量）。损耗完全部3点血量的玩家，将会被淘汰。撑的越久的玩家，排名越靠前。',
      ],
      [
        'loop_icon_2',
        '出怪方式',
        '出怪方式为倒计时出怪，倒计时结束时自动出下一波次怪物。如果当前波次某个玩家在倒计时结束前清完所有怪物，则所有玩家提前出怪物。',
      ],
      [
        'single_icon_3',
        '丰厚奖励',
        '战斗结束后，玩家都会获得相应的积分，排名越高，获得的积分越多，积分可以兑换相应奖励。每个玩家的总积分将会计入排行榜，总积分越高排名越靠前，排行榜头部的玩家会额外获得丰厚奖励',
      ],
    ],
  },
  [ActiveType.worldBoss]: {
    title: '世界boss说明',
    rows: [
      ['world_boss_2', '介绍', '世界boss是所有服务器玩家统一参与的活动'],
      ['world_boss_1', '玩法', 'Boss降临后，玩家可以点击boss进去战斗，与boss分身进行战斗'],
      ['single_icon_3', '奖励', '根据玩家对世界boss的伤害会获得不同的奖励'],
      ['world_boss_3', 'Boss等级', 'Boss进攻期间，玩家在30分钟以内击杀Boss，则下次进攻的Boss等级升1。'],
    ],
  },
  [ActiveType.ban]: {
    title: '针锋对决说明',
    rows: [
      ['world_boss_2', '参与规则', '针锋对决参与规则'],
      ['royale_description5', '前期准备', '针锋对决前期准备'],
      ['help_forbid', '禁选阶段', '针锋对决禁选阶段'],
    ],
  },
  [ActiveType.fullFire]: {
    title: '火力全开说明',
    rows: [
      ['fire_descrip1', '畅玩满级', '畅玩满级内容'],
      ['fire_descrip2', '赢得胜利', '赢得胜利内容'],
      ['fire_descrip3', '获得荣耀', '获得荣耀内容'],
    ],
  },
};

/**
 * Used for the boards and for the scrolled area alike, so a board fills the area exactly.
 */
const width = 606;
/**
 * The least height of a board, so that short texts still give boards of equal size.
 */
const shortest = 203;

/**
 * Sizes itself by its text, which can be measured only after the label has been laid out.
 */
class DescriptionElement extends Node {
  constructor(parent: Node, [icon, title, text]: Row) {
    super(null, { width });
    // Created first so that it lies beneath icon and texts; its height follows once the text is
    // measured.
    const ground = picture(this, { src: 'library/grid_bg_1.png', slice: '20,20,20,20', width });
    picture(this, { src: `active/${icon}.png`, x: 16, y: 18, width: 64, height: 64 });
    label(this, { look: 'emphasis', size: 26, text: t(title), x: 98, y: 20 });
    // Wraps at 606 - 118 = 488, which leaves 20 free to the right of a text that begins at 98.
    const about = label(this, { look: 'amount', text: t(text), x: 98, y: 60, width: width - 118, wrap: true, leading: 8 });
    // The text begins at 60 and keeps 26 below it. A text 100 high needs 186 and gets the minimum
    // of 203; one 150 high gives 236.
    this.height = ground.height = Math.max(shortest, about.y + about.textHeight + 26);
    // Joins the column last, when its height is final, so the boards below are placed correctly
    // from the start.
    parent.add(this);
  }
}

/** The rules of a mode, one in each row. */
export class DescriptionPanel extends StageClosePanel {
  constructor(type: ActiveType) {
    // Read before super, which already needs the title.
    const { title, rows } = descriptions[type];
    super({ height: 830, closeType: CloseType.both, title: t(title) });
    const ground = paper(this, { y: 70, insetX: 26, insetY: 100 });
    // The 28 are the margin of 14 above, repeated below.
    const area = scroll(ground, { x: 12, y: 14, width, height: ground.height - 28 });
    const list = column(area.content, { space: 15 });
    for (const row of rows) new DescriptionElement(list, row);
  }
}
