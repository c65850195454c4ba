/*
 * Puts the profile and the level rewards on two tabs of one window, whose title follows the
 * selected tab. One call from outside sets the red marks on both tab buttons and on the avatar.
 */
import { norTabs, setComponentRed, TitleBasePanel } from '../../common';
import { t } from '../../tables';
import { LevelTabContainer } from './levelRewards';
import { PersonalInfoContainer } from './personalInfo';

/** The player's own profile and the rewards of the levels. */
export class UserPanel extends TitleBasePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 1128, tabY: 40 });
  readonly info = new PersonalInfoContainer();
  readonly level = new LevelTabContainer();

  constructor() {
    super({ height: 1128, title: t('个人信息') });
    this.norTab.addTab(t('个人信息'), this.info);
    this.norTab.addTab(t('等级成长'), this.level);
    this.norTab.on('.select', () => {
      this.title = this.norTab.getBtn(this.norTab.selectIndex)!.text;
    });
  }

  setTip(isAvatarNew: boolean, isRewardReady: boolean): void {
    // The indexes follow the order of the `addTab` calls in the constructor.
    setComponentRed(this.norTab.getBtn(0)!, isAvatarNew);
    setComponentRed(this.norTab.getBtn(1)!, isRewardReady);
    this.info.setTip(isAvatarNew);
  }
}
