import { CloseType, DiceIcon, NorTabNavigator, openers, paper, StageClosePanel } from '../../../common';
import { column, label, markup, Node, picture, row, scroll } from '../../../engine';
import { send } from '../../../model';
import {
  ColorEnum,
  Locale,
  type MonsterSkillVo,
  type MonsterVo,
  type SyncytiumdiceVo,
  type SyncytiumskillVo,
  t,
} from '../../../tables';
import type { FightComboSkillDiceVo, FightComboSkillVo } from '../model/comboSkills';
import type { PVPFightData } from '../model/fightData';
import { valueshow } from './gains';

const bossInfo = 1;
const viewOnly = 1;

/** What one skill of a boss does. */
export class BossSkillElement extends Node {
  constructor(parent: Node, vo: MonsterSkillVo) {
    super(parent, { width: 615 });
    const card = picture(this, { src: 'diceres/des_bg.png', slice: '35,35,35,35', width: 615 });
    label(this, { text: vo.name, size: 26, strokeWidth: 4, y: 25, width: 615, align: 'center' });
    const story = label(this, { text: vo.describe, size: 21, strokeWidth: 4, x: 25, y: 70, width: 565, wrap: true, leading: 10 });
    this.height = card.height = 70 + story.textHeight + 35;
  }
}

/** Who comes, and what it can do. */
export class BossInfoAlert extends StageClosePanel {
  constructor(vo: MonsterVo) {
    super({ height: 700, closeType: CloseType.both, title: t('详细信息') });
    const ground = paper(this, { y: 100, across: 30, down: 150 });
    picture(ground, { src: vo.iconUrl, x: 10, y: 22, width: 135, height: 135, fit: 'inside' });
    label(ground, { text: vo.name, look: 'paperTitle', x: 160, y: 20 });
    label(ground, { text: vo.background, look: 'paper', x: 160, y: 60, width: ground.width - 180, wrap: true, leading: 4 });
    const section = picture(ground, { src: 'diceres/recommend_label.png', slice: '0,32,0,3', width: 200, y: 190 });
    label(section, { text: t('boss技能'), size: 26, strokeWidth: 4, centerX: 0, centerY: 0 });
    const region = scroll(ground, { y: 250, width: ground.width, height: ground.height - 270 });
    const cards = column(region.content, { space: 10, x: (ground.width - 615) / 2 });
    for (const skill of vo.skillList) new BossSkillElement(cards, skill);
  }

  override openAlert(clear = false): void {
    if (!this.manager) super.openAlert(clear);
    send('FUNCTION_STATICS', { id: bossInfo });
  }
}

/** How much of a combo skill one of its groups gets. */
export function groupValue({ num, numtype, display }: SyncytiumskillVo, { coefficient }: SyncytiumdiceVo): string {
  const value = valueshow(numtype, Math.round(num * coefficient) / 100);
  return value && (display === 0 ? '+' : '-') + value;
}

/** A group of dice, and what it brings. */
class FightComboSkillDiceElement extends Node {
  constructor(parent: Node, index: number, { diceList, syncytiumdice }: FightComboSkillDiceVo, skill: SyncytiumskillVo) {
    super(parent, { width: 601, height: 105 });
    if (index % 2 === 0) {
      picture(this, { src: 'comboskill/combo_skill_bg.png', slice: '40,40,40,40', width: 601, height: 105 });
    }
    const dice = row(this, { x: 20, y: 20, space: 15 });
    for (const die of diceList) {
      const icon = new DiceIcon(dice, { width: 65, height: 65, isPlain: true });
      icon.setInfo(die);
      icon.on('.click', () => openers.dice(die, viewOnly));
    }
    if (!syncytiumdice) return;
    const value = groupValue(skill, syncytiumdice);
    const text = Locale.getHtmlString('组合技的数值', [syncytiumdice.describe, ColorEnum.COLOR_GREEN_TEXT, value]) ?? '';
    markup(this, { text, size: 20, strokeWidth: 3, x: 420, width: 175, height: 105, valign: 'middle', wrap: true });
  }
}

/** A combo skill with the groups that make it up. */
export class FightComboSkillElement extends Node {
  constructor(parent: Node, { level, dicegroupList, syncytiumskill: skill }: FightComboSkillVo) {
    super(parent, { width: 601 });
    if (!skill) return;
    const body = picture(this, { src: `comboskill/combo_bg_${skill.quality}.png`, slice: '40,40,40,40', width: 601 });
    const title = picture(this, {
      src: `comboskill/combo_title_${skill.quality}.png`,
      slice: '20,30,20,30',
      width: 601,
      height: 92,
    });
    picture(title, { src: skill.nameIcon, y: -15, width: 192, height: 67, fit: 'inside' });
    const plate = picture(title, { src: 'comboskill/levelbg.png', slice: '0,20,0,20', width: 80, x: 200, y: 10 });
    label(plate, { text: `Lv.${level}`, size: 22, strokeWidth: 3, centerX: 0, centerY: 0 });
    markup(title, { text: skill.describe, size: 20, x: 15, y: 48, width: 570, height: 42, valign: 'middle' });
    const groups = column(this);
    dicegroupList.forEach((group, i) => void new FightComboSkillDiceElement(groups, i, group, skill));
    groups.y = title.height + 10;
    this.height = body.height = groups.y + groups.height + 10;
  }
}

/** The combo skills that act in the battle; without tabs the player's own only. */
export class FightComboSkillPanel extends StageClosePanel {
  constructor(fight: PVPFightData, hasTabs = true) {
    super({ height: 920, closeType: CloseType.both, title: t('组合技效果') });
    const ground = paper(this, { y: 170, across: 30, down: 220 });
    const region = scroll(ground, { y: 10, width: ground.width, height: ground.height - 40 });
    const none = label(ground, { text: t('暂未激活组合技'), look: 'paperTitle', centerX: 0, centerY: 0 });
    const show = (side: number) => {
      const { skillList } = fight.sides[side].comboSkill;
      region.content.clear();
      const cards = column(region.content, { x: (ground.width - 601) / 2, y: 20, space: 30 });
      for (const skill of skillList) new FightComboSkillElement(cards, skill);
      region.offset = 0;
      none.visible = !skillList.length;
    };
    show(0);
    if (!hasTabs) return;
    const sides = new NorTabNavigator(this.body, { width: this.width, height: this.height, tabY: 90, under: false });
    for (const name of ['我方', '敌方']) sides.addTab(t(name), new Node());
    sides.on('.select', () => show(sides.selectIndex));
  }
}
