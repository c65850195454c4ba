import { column, scroll } from '../../engine';
import { type ComboSkillActiveList, type DiceEntity, diceList } from '../../model';
import { type SyncytiumdiceVo, type SyncytiumskillVo, t } from '../../tables';
import { CloseType, paper, StageClosePanel } from '../windows/windows';
import { ComboSkillCard } from './comboSkillCards';

/** The player's own dice of a combo group; a stand-in for each that is not owned. */
export const ownDiceOf = (group: SyncytiumdiceVo): DiceEntity[] =>
  group.diceids.flatMap((id) => diceList.getDiceAlways(id) ?? []);

interface ActiveSkill {
  syncytiumskill: SyncytiumskillVo | undefined;
  level: number;
  dicegroupList: SyncytiumdiceVo[];
}

const tallest = 628;

/** The active combo skills of a line-up, with the dice of their groups. */
export class ActiveComboSkillPanel extends StageClosePanel {
  private readonly area;
  private readonly cards;

  constructor() {
    super({ height: tallest + 130, title: t('组合技效果'), closeType: CloseType.both });
    const ground = paper(this, { y: 70, insetX: 30, insetY: 110 });
    this.area = scroll(ground, { y: 10, width: ground.width, height: tallest });
    this.cards = column(this.area.content, { y: 20, space: 30 });
  }

  /** For one of the player's own line-ups. */
  setInfo({ skillList }: ComboSkillActiveList): this {
    return this.show(skillList, ownDiceOf);
  }

  /** For a line-up that a mode lends: its dice stand in for the player's. */
  setCommonInfo(skills: ActiveSkill[], lineUp: DiceEntity[]): this {
    return this.show(skills, ({ diceids }) => diceids.flatMap((id) => lineUp.find(({ diceid }) => diceid === id) ?? []));
  }

  private show(skills: ActiveSkill[], diceOf: (group: SyncytiumdiceVo) => DiceEntity[]): this {
    const { area, cards } = this;
    cards.clear();
    for (const { syncytiumskill: skill, level, dicegroupList } of skills) {
      const groups = dicegroupList.map((group) => ({ group, dice: diceOf(group) }));
      if (skill) new ComboSkillCard(cards, skill, level, groups);
    }
    cards.x = (area.width - cards.width) / 2;
    area.height = Math.min(tallest, cards.y + cards.height + 20);
    this.height = area.height + 130;
    return this;
  }
}
