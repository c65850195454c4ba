/*
 * Builds the windows that explain a battle: the coming boss with its skills, and the combo skills
 * of the two sides. Both panels work out their height from the amount of content before they are
 * created, then lay a scrolling column of cards on a paper ground. The combo panel keeps one
 * scroll region and refills it when another side is chosen.
 */
import { CloseType, ComboSkillCard, NorTabNavigator, paper, StageClosePanel } from '../../../common';
import { column, label, Node, picture, scroll } from '../../../engine';
import { type MonsterSkillVo, type MonsterVo, t } from '../../../tables';
import { fightAlerts } from '../fightAlerts';
import type { PVPFightData } from '../model/fightData';

/**
 * Shared by the card and the boss panel, which needs it to centre the column.
 */
const cardWidth = 590;

/** What one skill of a boss does. */
export class BossSkillElement extends Node {
  constructor(parent: Node, vo: MonsterSkillVo) {
    super(parent, { width: cardWidth });
    const card = picture(this, { src: 'diceres/des_bg.png', slice: '35,35,35,35', width: cardWidth });
    label(this, { text: vo.name, size: 26, strokeWidth: 4, centerX: 0, y: 18 });
    const story = label(this, {
      text: vo.describe,
      size: 21,
      strokeWidth: 4,
      x: 25,
      y: 56,
      width: cardWidth - 50,
      wrap: true,
      leading: 4,
    });
    // The height is known only after the story has wrapped. A story 50 high gives 56 + 50 + 26 =
    // 132, for the card and its background alike.
    this.height = card.height = 56 + story.textHeight + 26;
  }
}

/** The coming boss with its story and skills. */
export class BossInfoAlert extends StageClosePanel {
  constructor(vo: MonsterVo) {
    // Allows 150 for each skill, so three make 820. Longer descriptions do not stretch the window;
    // the list scrolls instead.
    super({ height: 370 + 150 * vo.skillList.length, closeType: CloseType.both, title: t('详细信息') });
    const ground = paper(this, { y: 70, insetX: 30, insetY: 95 });
    picture(ground, { src: vo.iconUrl, y: 10, width: 170, height: 170, fit: 'inside' });
    label(ground, { text: vo.name, look: 'paperTitle', x: 175, y: 20 });
    label(ground, { text: vo.background, look: 'paper', x: 175, y: 60, width: ground.width - 195, wrap: true, leading: 4 });
    const section = picture(ground, { src: 'diceres/recommend_label.png', slice: '0,32,0,3', x: 18, width: 200, y: 195 });
    label(section, { text: t('boss技能'), size: 26, strokeWidth: 4, centerX: 0, centerY: 0 });
    const region = scroll(ground, { y: 250, width: ground.width, height: ground.height - 260 });
    const cards = column(region.content, { space: 10, x: (ground.width - cardWidth) / 2 });
    for (const skill of vo.skillList) new BossSkillElement(cards, skill);
  }
}

/** The combo skills that act in the battle; without tabs the player's own only. */
export class FightComboSkillPanel extends StageClosePanel {
  constructor(fight: PVPFightData, hasTabs = true) {
    // Measures both sides, so the window fits the longer list and keeps its size when the tab
    // changes. Two skills with three groups count as 5.6 rows, a height of 848; fewer than 2 rows
    // count as 2, and 920 is the limit.
    const rows = fight.sides.map(({ comboSkill }) => 1.3 * comboSkill.skillList.length + comboSkill.groupList.length);
    super({ height: Math.min(920, 260 + 105 * Math.max(2, ...rows)), closeType: CloseType.both, title: t('组合技效果') });
    const ground = paper(this, { y: hasTabs ? 150 : 70, insetX: 30, insetY: hasTabs ? 175 : 95 });
    const region = scroll(ground, { y: 10, width: ground.width, height: ground.height - 20 });
    const none = label(ground, { text: t('暂未激活组合技'), look: 'paperTitle', centerX: 0, centerY: 0 });
    // Rebuilds the list from scratch, so it can be called again for either side. Groups without a
    // table entry are left out.
    const show = (side: number) => {
      const { skillList } = fight.sides[side].comboSkill;
      region.content.clear();
      const cards = column(region.content, { y: 10, space: 20 });
      for (const { syncytiumskill: skill, level, dicegroupList } of skillList) {
        const groups = dicegroupList.flatMap(({ syncytiumdice: group, diceList: dice }) => (group ? { group, dice } : []));
        if (skill) new ComboSkillCard(cards, skill, level, groups, { onOpened: fightAlerts.track });
      }
      // Placed after the loop because it reads the width of the filled column.
      cards.x = (ground.width - cards.width) / 2;
      region.offset = 0;
      none.visible = !skillList.length;
    };
    // Shows the player's own side before any tab exists, which is all that is needed without tabs.
    show(0);
    if (!hasTabs) return;
    const sides = new NorTabNavigator(this.body, { width: this.width, height: this.height, tabY: 72, under: false });
    // The tabs get empty nodes, as both use the one region above. Their order must match
    // fight.sides, because the selected index is passed on as the side.
    for (const name of ['我方', '敌方']) sides.addTab(t(name), new Node());
    sides.on('.select', () => show(sides.selectIndex));
  }
}
