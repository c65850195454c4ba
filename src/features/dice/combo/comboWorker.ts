/*
 * Connects the combo tab to the server. The list is requested through `ask` and drawn when its
 * reply arrives; a level-up or a claimed reward requests it again, so the tab shows the server's
 * state instead of a local guess. `isFirst` decides whether a reply may reset the folding of the
 * cards.
 */
import { addMsg, DotEnum, getArticle, showArticleTip, TabGraphWorker } from '../../../common';
import { type ComboSkillVo, comboSkills, send } from '../../../model';
import { RewardState } from '../../../protocol';
import { type SyncytiumdiceVo, t } from '../../../tables';
import { viewDie } from '../viewDie';
import type { ComboSkillTabContainer } from './comboTab';
import { ComboSkilllevelupPanel } from './levelupPanel';

export class ComboSkillGraphWorker extends TabGraphWorker<ComboSkillTabContainer> {
  /** Whether the next list is the first since the tab was chosen. */
  private isFirst = true;

  constructor(tab: ComboSkillTabContainer) {
    super('ComboSkillGraphWorker', tab);
    this.onAcceptedWhileShown('COMBO_SKILL_INFO', () => {
      tab.setInfo(comboSkills, this.isFirst);
      // Replies that follow a level-up or a claim then keep the folding the player chose.
      this.isFirst = false;
    });
    this.onAcceptedWhileShown('COMBO_SKILL_LEVEL_UP', () => {
      addMsg(t('组合技升级成功'));
      send('COMBO_SKILL_INFO', undefined, true);
    });
    this.onAcceptedWhileShown('COMBO_SKILL_GET_REWARD', ({ articlelist }) => {
      getArticle(articlelist);
      send('COMBO_SKILL_INFO');
    });
    tab.on('.click', viewDie);
    tab.on('.combo.skill.level.up', (skill: ComboSkillVo) => {
      // `enough` is tested when the player confirms, not when the window opens.
      const raise = () => skill.enough && send('COMBO_SKILL_LEVEL_UP', { id: skill.type }, true);
      if (!skill.ismax) new ComboSkilllevelupPanel(skill, raise).openAlert();
    });
    tab.on('.get.comboskill.reward', ({ id, article }: SyncytiumdiceVo) => {
      // The state is looked up at the time of the tap; a reward that is not ready just explains
      // its article.
      if (comboSkills.stateDic.get(id) === RewardState.ready) send('COMBO_SKILL_GET_REWARD', { id });
      else showArticleTip(article);
    });
  }

  protected override onSelect(): void {
    this.isFirst = true;
    DotEnum.addDot(DotEnum.DICE_COMBO);
  }

  protected override ask(): void {
    send('COMBO_SKILL_INFO');
  }
}
