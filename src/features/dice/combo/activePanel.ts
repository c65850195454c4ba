/*
 * Lists the combo skills it is given in a closable window that shrinks when their cards need less
 * room. Its two exported helpers turn a dice group into dice and open a view-only window for a
 * die.
 */
import { CloseType, ComboSkillCard, paper, StageClosePanel, showDiceInfo } from '../../../common';
import { column, scroll } from '../../../engine';
import { type ComboSkillActiveVo, type DiceEntity, diceList } from '../../../model';
import { type SyncytiumdiceVo, t } from '../../../tables';
import { InfoMode } from '../info/choices';

/**
 * An id without a die contributes an empty array, which `flatMap` drops, so the result may be
 * shorter than `diceids`.
 */
export const diceOf = (group: SyncytiumdiceVo) => group.diceids.flatMap((id) => diceList.getDiceAlways(id) ?? []);

export const explain = (die?: DiceEntity) => die && showDiceInfo(die, InfoMode.viewOnly);

/** The combo skills of a line-up, with the dice that wake them. */
export class ActiveComboSkillPanel extends StageClosePanel {
  constructor(skills: ComboSkillActiveVo[]) {
    super({ height: 758, title: t('组合技效果'), closeType: CloseType.both });
    const ground = paper(this, { y: 70, across: 30, down: 110 });
    const area = scroll(ground, { y: 10, width: ground.width, height: ground.height - 20 });
    const cards = column(area.content, { y: 20, space: 30 });
    for (const { syncytiumskill: skill, level, dicegroupList } of skills) {
      const groups = dicegroupList.map((group) => ({ group, dice: diceOf(group) }));
      if (skill) new ComboSkillCard(cards, skill, level, groups);
    }
    cards.x = (ground.width - cards.width) / 2;
    // Cards 400 high need 20 + 400 + 20 = 440, which makes the window 570 high; cards that need
    // more than the area scroll.
    area.height = Math.min(area.height, cards.y + cards.height + 20);
    this.height = area.height + 130;
  }
}
