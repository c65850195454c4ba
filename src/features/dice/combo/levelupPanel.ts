/*
 * Shows the costs of a level-up and leaves the action to the caller: the upgrade button runs
 * `confirm` and closes the window, while cancelling just closes it. The contents are filled once,
 * in the constructor, and do not follow later changes of the skill.
 */
import { CloseType, StageClosePanel, showArticleTip } from '../../../common';
import { button, label, row } from '../../../engine';
import type { ComboSkillVo } from '../../../model';
import { t } from '../../../tables';
import { CostElement } from '../costElement';

/** Asks whether to pay for the next level of a skill. */
export class ComboSkilllevelupPanel extends StageClosePanel {
  constructor({ syncytiumskill, articleList, enough }: ComboSkillVo, confirm: () => void) {
    super({ height: 480, title: t('组合技升级'), closeType: CloseType.both });
    const text = t('提升组合技需求', [syncytiumskill?.name ?? '']);
    label(this.body, { look: 'value', text, width: 560, centerX: 0, y: 85, align: 'center', wrap: true });
    const costs = row(this.body, { space: 55, centerX: 0, y: 165 });
    for (const cost of articleList) {
      const cell = new CostElement(costs);
      cell.show(cost);
      // A tap on a cost explains that article and leaves the window open.
      cell.on('tap', () => showArticleTip(cost));
    }
    const upgrade = () => {
      confirm();
      this.closePanel();
    };
    button(this.body, { look: 'blue', text: t('取消'), centerX: -130, bottom: 50, onTap: () => this.closePanel() });
    // `enough` is read here once, so the button stays as it was when the window opened.
    button(this.body, { look: 'yellow', text: t('升级'), centerX: 130, bottom: 50, onTap: upgrade, disabled: !enough });
  }
}
