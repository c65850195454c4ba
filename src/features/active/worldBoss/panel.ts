/*
 * Draws the world boss screen from one state object. `setInfo` of the outer panel passes the state
 * to the boss view, turns the ranking into board rows, fills the start box and ends with
 * `setTime`, which can also run alone when just the clocks have moved. The phase number in `type`
 * runs through it all: it picks text, colour and badge from one table and decides whether a fight
 * can be started. The panel sends nothing itself; a tap on a claimable reward leaves the boss view
 * as '.select'.
 */
import { ClockGrid, DetailLabel, highlight, ShakePackageRewardGrid, setComponentRed, timeLeft } from '../../../common';
import { LeaderBoard } from '../../../common/leaderBoard';
import { bar, button, label, Node, picture } from '../../../engine';
import { userInfo } from '../../../model';
import { AdvertisementCollection, ColorEnum, DataBase, t } from '../../../tables';
import { ModePanel } from '../frame';
import { StartBox } from '../tries';
import { byDamage, type WorldBossInfo } from './info';

const red = ColorEnum.COLOR_RED_TEXT;
const green = ColorEnum.COLOR_GREEN_TEXT;

/** Of the boss: on its way, here, killed or gone. */
export const present = 2;
/**
 * Keyed by the phase number that the state carries in `type`. A badge marks a phase in which the
 * boss is no longer there: it greys the boss picture and lies over it. Phases 3 and 5 look the
 * same.
 */
const phases: Record<number, { text: string; color: string; badge?: string }> = {
  0: { text: '活动未开启', color: red },
  1: { text: '距离boss达到还有x', color: green },
  2: { text: '距离boss撤离还有x', color: red },
  3: { text: '世界BOSS已击杀', color: red, badge: 'kill_bg' },
  4: { text: '世界BOSS已撤离', color: red, badge: 'retreat_bg' },
  5: { text: '世界BOSS已击杀', color: red, badge: 'kill_bg' },
};

const centred = { align: 'center', valign: 'middle' } as const;
const barWidth = 620;
const barY = 206;
const cellSize = 76;

/** The boss, what is left of it, and the rewards on the way. Emits '.select' with the place of a reward that can be claimed. */
export class WorldBossCenterPanel extends Node {
  private readonly bossIcon = picture(this, { x: 50, width: 190, height: 180, fit: 'inside' });
  private readonly stateImg = picture(this, { x: 85, y: 140 });
  private readonly nameTxt = label(this, { look: 'value', size: 29, x: 250, y: 26, width: 260, overflow: 'shrink' });
  readonly chest = picture(this, { x: 560, y: 36, width: 110, height: 96, fit: 'inside', touchable: true });
  private readonly plate = picture(this, { x: 530, y: 134, width: 170, height: 40 });
  private readonly holderTxt = label(this.plate, {
    look: 'caption',
    x: 8,
    width: 154,
    height: 38,
    ...centred,
    overflow: 'shrink',
  });
  private readonly life = bar(this, {
    skin: 'scene/prograss_normal.png',
    fill: 'scene/prograss_normal$bar.png',
    x: 50,
    y: barY,
    width: barWidth,
    height: 30,
  });
  /**
   * Starts at the same x as the bar, so positions inside it are measured from the bar's left end.
   */
  private readonly stages = new Node(this, { x: 50, y: barY });
  private readonly bubble = new DetailLabel(this, { src: 'scene/cup_count_bg.png', y: barY - 36, touchable: false });

  constructor(parent: Node, y: number) {
    super(parent, { y, width: 720, height: 360 });
    const about = { look: 'caption', text: t('和所有战士一起，共同阻挡BOSS的进攻吧！'), x: 250, y: 70, width: 270 } as const;
    label(this, { ...about, wrap: true, leading: 6 });
    label(this, { look: 'caption', text: t('最后一击奖励'), x: 520, y: 4, width: 190, ...centred, overflow: 'shrink' });
  }

  setInfo({ type, bosscont, thef }: WorldBossInfo): void {
    // Without a boss or a holder nothing is touched, and the view keeps what it showed before.
    if (!bosscont || !thef) return;
    const boss = DataBase.getElementById('monster', bosscont.id);
    const badge = phases[type]?.badge;
    this.bossIcon.src = boss?.iconUrl ?? '';
    this.bossIcon.grey = !!badge;
    this.stateImg.src = badge ? `active/${badge}.png` : '';
    this.nameTxt.text = t('x LVx', [boss?.name ?? '', bosscont.level]);
    this.chest.src = DataBase.getElementById('article', thef.oldid)?.iconUrl ?? '';
    this.showHolder(thef);
    this.showLife(bosscont.damage, bosscont.bossreward);
  }

  /**
   * Who has the last-hit reward. An empty name gives the placeholder, and another player's name
   * stands in white. For the player himself `state` decides: 0 still gives the placeholder, 1 the
   * call to claim on the lit plate, and anything else his own name in green.
   */
  private showHolder({ playername, serverid, state }: NonNullable<WorldBossInfo['thef']>): void {
    // The name is tested too, because it is what tells that there is a holder at all.
    const isMine = playername !== '' && serverid === userInfo.serveruid;
    const canClaim = isMine && state === 1;
    this.plate.src = `library/task_zt_${canClaim ? 1 : 0}.png`;
    this.holderTxt.text = canClaim ? t('可领取') : playername && !(isMine && state === 0) ? playername : t('虚位以待');
    this.holderTxt.color = isMine && state !== 0 ? green : ColorEnum.COLOR_WHITE;
  }

  /** The bar empties from the right, so the reward for all of the damage stands at its beginning. */
  private showLife(damage: number, rewards: NonNullable<WorldBossInfo['bosscont']>['bossreward']): void {
    // The last reward asks for the most damage, so its threshold serves as the full health. This
    // needs the rewards in rising order.
    const health = rewards.at(-1)?.num2 ?? 0;
    // Damage can go beyond the last threshold; the rest then stays at 0 instead of turning
    // negative.
    const left = Math.max(0, health - damage);
    this.life.value = left / health;
    this.bubble.setInfo(`${left}`);
    // Centres the bubble on the end of the filled part. With a health of 1000 and 250 damage, 750
    // are left, the bar stands at 0.75 and the bubble's middle at 50 + 620 * 0.75 = 515.
    this.bubble.x = 50 + (barWidth * left) / (health || 1) - this.bubble.width / 2;
    // The marks and cells are built anew on each call, so the old ones have to go first.
    this.stages.clear();
    // Rewards are spread evenly, whatever the gaps between their thresholds. At least 1 is taken
    // as the divisor, so an empty list does not divide by zero.
    const step = barWidth / Math.max(1, rewards.length);
    const mark = (value: number, x: number) =>
      label(this.stages, { look: 'caption', text: value, x: x - 60, y: 31, width: 120, align: 'center' });
    mark(0, 0);
    // Numbers run from left to right while the cells run from right to left. With four rewards a
    // step is 155: the numbers stand at 155, 310, 465 and 620, but the first cell is centred on
    // 465, which the shrinking bar reaches first, and the last one on 0.
    rewards.forEach(({ num2, articlelist: [item] }, i) => {
      mark(num2, step * (i + 1));
      // A stage without an article keeps its number and gets no cell.
      if (!item) return;
      const x = step * (rewards.length - 1 - i) - cellSize / 2;
      const cell = new ShakePackageRewardGrid(this.stages, { x, y: 60, width: cellSize, height: cellSize });
      cell.setInfo(item);
      // The state is looked at when the cell is tapped, and the event carries the index in
      // `bossreward`, not an id.
      cell.on('tap', () => item.state === 1 && this.emit('.select', i));
    });
  }
}

export class WorldBossPanel extends ModePanel {
  private readonly clock = new ClockGrid(this.container, { y: this.from, height: 46 });
  readonly center = new WorldBossCenterPanel(this.container, this.changeScenePos(262));
  readonly board = new LeaderBoard(this.container, { title: t('伤害排行榜'), y: this.changeScenePos(630) });
  readonly btnReward = button(this.container, {
    look: 'blue',
    text: t('伤害奖励'),
    width: 230,
    x: 60,
    y: this.changeScenePos(980),
  });
  readonly start = new StartBox(this.container, { more: '购买次数', x: 380, y: this.changeScenePos(980) });

  constructor() {
    super(t('世界BOSS'));
  }

  setInfo(info: WorldBossInfo): void {
    const { type, ranklist, resetstate, reset, advertisementstate, bestdamage } = info;
    // Fighting, buying tries and watching an advert for one are all tied to this one phase.
    const isHere = type === present;
    const { start } = this;
    this.center.setInfo(info);
    this.board.setInfo(ranklist.map(byDamage), { own: t('今日最好战绩', [bestdamage]) });
    const tries = { canStart: resetstate === 0, price: reset, canWatch: isHere && advertisementstate === 1 };
    start.setInfo(tries, AdvertisementCollection.WORLD_BOSS_COUNT_ADD);
    // Comes after the box has been filled, so the phase has the last word: even with a try left,
    // both buttons stay disabled while the boss is not here.
    start.btnStart.disabled = start.btnBuy.disabled = !isHere;
    this.setTime(info);
  }

  /**
   * Uses nothing but the phase, the two countdowns and `resetstate`, so the clocks can move on
   * without rebuilding the board or the reward cells.
   */
  setTime({ type, boostypecdtime, resetstate, cdtime }: WorldBossInfo): void {
    // A phase that the table does not know is shown like phase 0.
    const { text, color } = phases[type] ?? phases[0];
    this.clock.setInfo(highlight(text, timeLeft(boostypecdtime), color));
    // The reset countdown gets its caption when `resetstate` is 1 and the phase is 0, 1 or 2. Once
    // the boss is killed or gone the caption is empty.
    this.start.setTime(resetstate === 1 && type <= present ? '重置倒计时' : '', cdtime);
  }

  setTip(hasReward: boolean): void {
    setComponentRed(this.btnReward, hasReward);
  }
}
