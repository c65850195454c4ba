import { addMsg, CloseType, DotEnum, getArticle, StageClosePanel, showArticleTip, TabGraphWorker } from '../../../common';
import { button, label, row } from '../../../engine';
import { type ComboSkillVo, comboSkills, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { type SyncytiumdiceVo, t } from '../../../tables';
import { CostElement } from '../costElement';
import { explain } from '../explain';
import type { ComboSkillTabContainer } from './comboTab';

/** Asks whether to pay for the next level of a skill. */
class ComboSkilllevelupPanel extends StageClosePanel {
  constructor({ syncytiumskill, articleList, enough }: ComboSkillVo, confirm: () => void) {
    super({ height: 480, title: t('组合技升级'), closeType: CloseType.both });
    const text = t('提升组合技需求', [syncytiumskill?.name ?? '']);
    label(this.body, { look: 'value', text, width: 560, centerX: 0, y: 85, align: 'center', wrap: true });
    const costs = row(this.body, { space: 55, centerX: 0, y: 165 });
    for (const cost of articleList) {
      const cell = new CostElement(costs);
      cell.show(cost);
      cell.on('tap', () => showArticleTip(cost));
    }
    const upgrade = () => {
      confirm();
      this.closePanel();
    };
    button(this.body, { look: 'blue', text: t('取消'), centerX: -130, bottom: 50, onTap: () => this.closePanel() });
    button(this.body, { look: 'yellow', text: t('升级'), centerX: 130, bottom: 50, onTap: upgrade, disabled: !enough });
  }
}

export class ComboSkillGraphWorker extends TabGraphWorker<ComboSkillTabContainer> {
  /** The next list is the first since the tab was chosen. */
  private isFirst = true;

  constructor(tab: ComboSkillTabContainer) {
    super('ComboSkillGraphWorker', tab, '.unselect.dice');
    this.hearWhileShown('COMBO_SKILL_INFO', () => {
      tab.setInfo(comboSkills, this.isFirst);
      this.isFirst = false;
    });
    this.hearWhileShown('COMBO_SKILL_LEVEL_UP', () => {
      addMsg(t('组合技升级成功'));
      send('COMBO_SKILL_INFO');
    });
    this.hearWhileShown('COMBO_SKILL_GET_REWARD', ({ articlelist }) => {
      getArticle(articlelist);
      send('COMBO_SKILL_INFO');
    });
    tab.on('.click', explain);
    tab.on('.combo.skill.level.up', (skill: ComboSkillVo) => {
      const raise = () => skill.enough && send('COMBO_SKILL_LEVEL_UP', { id: skill.type });
      if (!skill.ismax) new ComboSkilllevelupPanel(skill, raise).openAlert();
    });
    tab.on('.get.comboskill.reward', ({ id, article }: SyncytiumdiceVo) => {
      if (comboSkills.stateDic.get(id) === RewardState.ready) send('COMBO_SKILL_GET_REWARD', { id });
      else showArticleTip(article);
    });
  }

  protected override onSelect(): void {
    this.isFirst = true;
    send('COMBO_SKILL_INFO');
    DotEnum.addDot(DotEnum.DICE_COMBO);
  }
}
