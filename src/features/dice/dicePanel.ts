/*
 * Stacks a tab bar and three equally large tab pages on the scene and passes red dots on to them.
 * The size is worked out once in the constructor; which dots are lit is decided by the caller of
 * `setTip`.
 */
import { BaseScenePanel, NorTabNavigator, setComponentRed } from '../../common';
import { t } from '../../tables';
import { ComboSkillTabContainer } from './combo/comboTab';
import { FightDiceTabContainer } from './lineup/fightDiceTab';
import { IndividuationTabContainer } from './style/individuationTab';

/** The page of the collection: line-ups, combo skills and the player's own style. */
export class DicePanel extends BaseScenePanel {
  readonly tabNavigator = new NorTabNavigator(this.container, { y: this.changeScenePos(140), width: this.width });
  readonly dice;
  readonly comboskill;
  readonly individuation;

  constructor(type: number) {
    super(type);
    const { tabNavigator, width } = this;
    const top = this.changeScenePos(200);
    const height = this.height - top - this.bH;
    // The container's position counts from the bar, so the bar's own offset is taken off to make
    // the content start at `top`.
    tabNavigator.container.y = top - tabNavigator.y;
    this.dice = new FightDiceTabContainer(width, height);
    this.comboskill = new ComboSkillTabContainer(width, height);
    this.individuation = new IndividuationTabContainer(width, height);
    tabNavigator.addTab(t('出战骰子'), this.dice);
    tabNavigator.addTab(t('组合技'), this.comboskill);
    tabNavigator.addTab(t('个性对战'), this.individuation);
  }

  setTip(tabs: boolean[], [hasNewSkin, hasNewFace]: [boolean, boolean]): void {
    tabs.forEach((isRed, i) => {
      const button = this.tabNavigator.getBtn(i);
      // A tab without a button is skipped rather than failing the others.
      if (button) setComponentRed(button, isRed, 0.8);
    });
    this.individuation.setTip(hasNewSkin, hasNewFace);
  }
}
