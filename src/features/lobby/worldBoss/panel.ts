/*
 * Draws the world boss screen: the boss with its life bar and rewards, the damage ranking, and the
 * buttons at the foot. `WorldBossPanel.setInfo` spreads one info object over these parts and ends
 * with `setTime`, which can also run alone when only the clocks change. The boss's phase decides
 * the texts, the badge and whether the battle buttons work. Nothing here sends a message: taps
 * leave as button events or as '.select'.
 */
import { DetailLabel, LeaderBoard, richText, setComponentRed, timeLeft } from '../../../common';
import { StepReward } from '../../../common/eventWindow';
import { bar, button, label, markup, Node, picture } from '../../../engine';
import { AdvertisementCollection, userInfo } from '../../../model';
import { BossPhase, RewardState } from '../../../protocol';
import { ColorEnum, DataBase, t } from '../../../tables';
import { addClock, blockWidth, centred } from '../blocks';
import { ModePanel } from '../modePanel';
import { ActiveType } from '../modes';
import { StartBox } from '../tries';
import { leaderOf, type WorldBossInfo } from './info';

const red = ColorEnum.COLOR_RED_TEXT;
const green = ColorEnum.COLOR_GREEN_TEXT;

/**
 * A `badge` marks a phase in which the boss is gone: its icon turns grey and the badge picture is
 * shown with it. A phase that has no entry here gets no badge and the text of `closed`.
 */
const phases: Record<number, { text: string; color: string; badge?: string }> = {
  [BossPhase.closed]: { text: '活动未开启', color: red },
  [BossPhase.coming]: { text: '距离boss达到还有x', color: green },
  [BossPhase.present]: { text: '距离boss撤离还有x', color: red },
  [BossPhase.killed]: { text: '世界BOSS已击杀', color: red, badge: 'kill_bg' },
  [BossPhase.retreated]: { text: '世界BOSS已撤离', color: red, badge: 'retreat_bg' },
  [BossPhase.killedEarlier]: { text: '世界BOSS已击杀', color: red, badge: 'kill_bg' },
};

/**
 * The bar, the marks below it and the bubble above it are all placed from these values, so they
 * stay aligned when one is changed.
 */
const barX = 140;
const barWidth = 490;
const barY = 286;
const cellSize = 76;

/** The boss, what is left of it, and the rewards on the way. Emits '.select' with the index and the item of a tapped reward. */
export class WorldBossCenterPanel extends Node {
  private readonly ground = picture(this, { src: 'active/boss_stage.png' });
  readonly timeTxt = markup(this.ground, {
    look: 'value',
    size: 27,
    x: 60,
    y: 4,
    width: 560,
    height: 52,
    ...centred,
    overflow: 'shrink',
  });
  private readonly bossIcon = picture(this, { x: 0, y: 52, width: 260, height: 260, fit: 'grow', touchable: false });
  private readonly stateImg = picture(this, { x: 70, y: 190 });
  private readonly nameTxt = label(this, { look: 'value', size: 31, x: 250, y: 84, width: 240, overflow: 'shrink' });
  readonly chest = picture(this, { x: 530, y: 98, width: 110, height: 96, fit: 'inside', touchable: true });
  private readonly plate = picture(this, { x: 505, y: 196, width: 160, height: 40 });
  private readonly holderTxt = label(this.plate, {
    look: 'caption',
    x: 8,
    width: 144,
    height: 38,
    ...centred,
    overflow: 'shrink',
  });
  private readonly life = bar(this, {
    skin: 'scene/prograss_normal.png',
    fill: 'active/boss_life.png',
    x: barX,
    y: barY,
    width: barWidth,
    height: 30,
  });
  /**
   * Its origin is the top left corner of the bar, so x inside it is the distance from the bar's
   * left end, from 0 to 490. `showLife` empties and refills it on each call, so nothing lasting
   * may be put in here.
   */
  private readonly stages = new Node(this, { x: barX, y: barY });
  private readonly bubble = new DetailLabel(this, { src: 'scene/cup_count_bg.png', y: barY - 36, touchable: false });

  constructor(parent: Node) {
    super(parent, { width: blockWidth, height: 446, centerX: 0 });
    addClock(this, 12);
    label(this, {
      look: 'amount',
      text: t('剩余血量'),
      x: 14,
      y: barY,
      width: barX - 18,
      height: 30,
      ...centred,
      overflow: 'shrink',
    });
    const about = { look: 'caption', text: t('和所有战士一起，共同阻挡BOSS的进攻吧！'), x: 250, y: 132, width: 240 } as const;
    label(this, { ...about, wrap: true, leading: 6 });
    label(this, { look: 'caption', text: t('最后一击奖励'), x: 505, y: 68, width: 160, ...centred, overflow: 'shrink' });
  }

  setInfo({ type, bosscont, thef }: WorldBossInfo): void {
    // Without data on both the boss and the chest the earlier drawing is left as it is, not
    // cleared.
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
   * The player's own chest is shown by its state: ready gives the claim text and plate 1, waiting
   * gives the same text as a chest without a holder, and any other state gives the name. Another
   * player's name is shown whatever the state.
   */
  private showHolder({ playername, serverid, state }: NonNullable<WorldBossInfo['thef']>): void {
    const isMine = playername !== '' && serverid === userInfo.serveruid;
    const canClaim = isMine && state === RewardState.ready;
    this.plate.src = `library/task_zt_${canClaim ? 1 : 0}.png`;
    this.holderTxt.text = canClaim
      ? t('可领取')
      : playername && !(isMine && state === RewardState.waiting)
        ? playername
        : t('虚位以待');
    this.holderTxt.color = isMine && state !== RewardState.waiting ? green : ColorEnum.COLOR_WHITE;
  }

  /** The bar empties from the right, so the reward for all of the damage stands at its left end. */
  private showLife(damage: number, rewards: NonNullable<WorldBossInfo['bosscont']>['bossreward']): void {
    // The last reward's threshold counts as the boss's full health, so the list has to end with
    // the highest one. With a last `num2` of 1000 and a damage of 300, 700 are left, the bar
    // stands at 0.7 and the bubble is centred at 140 + 490 * 0.7 = 483.
    const health = rewards.at(-1)?.num2 ?? 0;
    // Damage beyond the full health leaves 0, not a negative rest.
    const left = Math.max(0, health - damage);
    this.life.value = left / health;
    this.bubble.setInfo(`${left}`);
    // The width is read after the text is set, so a bubble that grows with its text is still
    // centred on the end of the bar.
    this.bubble.x = barX + (barWidth * left) / (health || 1) - this.bubble.width / 2;
    this.stages.clear();
    // Marks are evenly spaced whatever their values; the lower limit of 1 avoids a division by
    // zero when there are no rewards.
    const step = barWidth / Math.max(1, rewards.length);
    const mark = (value: number, x: number) =>
      label(this.stages, { look: 'caption', text: value, x: x - 46, y: 31, width: 92, align: 'center', overflow: 'shrink' });
    mark(0, 0);
    // Marks rise from left to right as health left, while rewards run from right to left as damage
    // done. With thresholds 100 to 500 the step is 98: the reward for 100 damage is centred at
    // 392, right under the mark 400, which is the health left by then.
    rewards.forEach(({ num2, articlelist: [item] }, i) => {
      mark(num2, step * (i + 1));
      // The last step needs no line, since it falls on the right end of the bar.
      if (i < rewards.length - 1) picture(this.stages, { src: 'scene/bar_line.jpg', x: step * (i + 1) - 1, y: 3, height: 24 });
      // A step without an item keeps its mark and line but gets no cell to tap.
      if (!item) return;
      const x = step * (rewards.length - 1 - i) - cellSize / 2;
      const cell = new StepReward(this.stages, { x, y: 60, size: cellSize });
      cell.setInfo({ item });
      // `i` is the position in the server's list, not the place counted from the left, so it can
      // serve as the index of a claim.
      cell.on('tap', () => this.emit('.select', i, item));
    });
  }
}

export class WorldBossPanel extends ModePanel {
  readonly center = new WorldBossCenterPanel(this.main);
  readonly board = new LeaderBoard(this.main, { title: t('伤害排行榜'), width: blockWidth, hasOwnLine: true });
  readonly btnRank = this.board.addTitleButton();
  /**
   * The foot joins two buttons in one node, so that `stack` treats them as a single block.
   */
  private readonly foot = new Node(this.main, { width: this.width, height: 106 });
  readonly btnReward = button(this.foot, { look: 'blue', text: t('伤害奖励'), width: 250, x: 76 });
  readonly startBox = new StartBox(this.foot, { buyText: '购买次数', x: 366 });

  constructor() {
    super(t('世界BOSS'), ActiveType.worldBoss);
    this.stack([this.center, this.board, this.foot], false);
  }

  setInfo(info: WorldBossInfo): void {
    const { type, ranklist, isWaiting, reset, canWatch, bestdamage } = info;
    const isHere = type === BossPhase.present;
    const { startBox } = this;
    this.center.setInfo(info);
    this.board.setInfo(ranklist.map(leaderOf), t('今日最好战绩', [bestdamage]));
    // `left` is omitted because this mode shows no count of tries: the player may either attack or
    // has to wait, and `reset` is the price of ending the wait.
    const tries = { canStart: !isWaiting, price: reset, canWatch };
    startBox.setInfo(tries, AdvertisementCollection.WORLD_BOSS_COUNT_ADD);
    // Waiting decides which of the two buttons is visible, the phase whether it can be used:
    // outside `present` both are disabled.
    startBox.btnStart.disabled = startBox.btnBuy.disabled = !isHere;
    this.setTime(info);
  }

  setTime({ type, boostypecdtime, isWaiting, cdtime }: WorldBossInfo): void {
    const { text, color } = phases[type] ?? phases[BossPhase.closed];
    this.center.timeTxt.text = richText(text, timeLeft(boostypecdtime), color);
    // The comparison relies on the numeric order of BossPhase: in phases above `present` the wait
    // for another attack is no longer shown.
    this.startBox.setTime(isWaiting && type <= BossPhase.present ? '重置倒计时' : '', cdtime);
  }

  setTip(hasReward: boolean): void {
    setComponentRed(this.btnReward, hasReward);
  }
}
