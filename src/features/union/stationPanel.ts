/*
 * Lays out the home page of a union: a head with emblem, name, level and notice, and below it
 * three tabs for chat, help and tasks. The three pages are built first, since the tab navigator
 * takes them as its contents. After that setInfo fills the head from the station model and setTip
 * sets the red dots, both as often as needed.
 */
import { norTabs, setComponentRed, showRules } from '../../common';
import { button, label, Node } from '../../engine';
import { t } from '../../tables';
import { board, emblem, LevelBar, recess } from './cells';
import { UnionChatPanel } from './chat/chatPanel';
import { UnionHelpPanel } from './help/helpPanel';
import { emblemIcon, type unionStation } from './model/unions';
import { UnionTaskPanel } from './task/taskPanel';

const tabTop = 260;
/**
 * Measured from the top of the station, like tabTop. The pages get what is left below it: a
 * station 1000 high leaves them 670.
 */
const pageTop = 330;

const rules = [
  '1.团贡是每个军团成员的贡献总合，它能升级军团',
  '2.团贡可以通过完成军团任务获得，助力骰子解锁后，向别人捐赠骰子也可以获得团贡',
  '3.军团升级的好处有：',
  'a.解锁助力骰子功能',
  'b.解锁交换骰子功能',
  'c.增加军团容纳成员的上限',
];

/** The home of the player's union. */
export class UnionStationPanel extends Node {
  readonly chat;
  readonly help;
  readonly task;
  readonly tabNavigator;
  readonly icon;
  private readonly nameTxt;
  private readonly onlineTxt;
  private readonly level;
  private readonly announceTxt;
  readonly btnApply;
  readonly btnRank;

  constructor(width: number, height: number) {
    super(null, { width, height });
    this.chat = new UnionChatPanel(width, height - pageTop);
    this.help = new UnionHelpPanel(width, height - pageTop);
    this.task = new UnionTaskPanel(width, height - pageTop);
    this.tabNavigator = norTabs(this, {
      y: tabTop,
      width,
      height: height - tabTop,
      buttonWidth: 214,
      buttonHeight: 54,
      space: 14,
    });
    // The container lies inside the navigator, which itself starts at tabTop, so it takes the
    // difference: 330 - 260 = 70.
    this.tabNavigator.container.y = pageTop - tabTop;
    // The order of these calls fixes the tab numbers 0, 1 and 2, on which setTip and the tab
    // number of '.go.to.union' rely.
    this.tabNavigator.addTab(t('聊天'), this.chat);
    this.tabNavigator.addTab(t('军团互助'), this.help);
    this.tabNavigator.addTab(t('军团任务'), this.task);

    const head = board(this, { x: 8, y: 10, width: width - 16, height: 238 });
    this.icon = emblem(head, { x: 26, y: 24 });
    this.nameTxt = label(head, { look: 'value', x: 138, y: 18, width: 250, height: 36, valign: 'middle', overflow: 'shrink' });
    this.onlineTxt = label(head, {
      look: 'good',
      size: 20,
      x: 396,
      y: 18,
      width: 130,
      height: 36,
      align: 'right',
      valign: 'middle',
    });
    this.onlineTxt.overflow = 'shrink';
    this.level = new LevelBar(head, { x: 132, y: 58, width: 392, height: 60 });
    this.level.on('tap', () => showRules('团贡说明', rules));
    this.btnApply = button(head, { skin: 'union/btn_affairs.png', x: 538, y: 28, name: 'btnApply' });
    this.btnRank = button(head, { skin: 'union/btn_rank.png', x: 618, y: 28, name: 'btnRank' });
    const ground = recess(head, { x: 22, y: 126, width: width - 60, height: 88 });
    // The text keeps 14 free on either side of the recess: width - 60 less 28 is width - 88.
    this.announceTxt = label(ground, {
      look: 'caption',
      x: 14,
      y: 4,
      width: width - 88,
      height: 78,
      valign: 'middle',
      wrap: true,
    });
    this.announceTxt.overflow = 'shrink';
  }

  setInfo({ union, onlinemembernum }: typeof unionStation): void {
    // Until the first UNION_INFO is accepted there is no union, and the head stays as it is.
    if (!union) return;
    this.icon.src = emblemIcon(union.iconid);
    this.nameTxt.text = union.name;
    this.onlineTxt.text = t('在线人数x', [onlinemembernum, union.membernum]);
    this.level.setInfo(union);
    this.announceTxt.text = union.describe;
  }

  /** The red dots of the tabs and of the affairs. */
  setTip(tabs: boolean[], hasAffairs: boolean): void {
    // The flags come in the order of the tabs, so entry i belongs to button i. There must be no
    // more flags than tabs.
    tabs.forEach((isRed, i) => {
      setComponentRed(this.tabNavigator.getBtn(i)!, isRed, 0.8);
    });
    // Entry 1 is the help tab, whose page shows the same tip inside.
    this.help.showTip(tabs[1]);
    setComponentRed(this.btnApply, hasAffairs, 0.8);
  }
}
