/*
 * Connects the profile window and two of its tab pages to the server's replies and the player's
 * model. The window's worker opens a tab and keeps two tips in step with the red dots. The page
 * workers register their reply handlers in the constructor, send their questions in `ask` and
 * write what comes back into the page. An accepted claim on the level page asks again, so the page
 * is redrawn from the server's answer.
 */
import { getArticle, showArticleTip, TabGraphWorker } from '../../common';
import { factories, GraphWorker } from '../../framework';
import { diceList, onReply, redDots, send, userInfo } from '../../model';
import { RewardState } from '../../protocol';
import type { LevelVo } from '../../tables';
import type { LevelTabContainer } from './levelRewards';
import type { PersonalInfoContainer } from './personalInfo';
import type { UserPanel } from './userPanel';

export class UserGraphWorker extends GraphWorker<UserPanel> {
  constructor(panel: UserPanel) {
    super('UserGraphWorker', panel);
    onReply(this, 'NEW_TIP', () => this.showTips());
  }

  startup(tab: number): void {
    this.base.norTab.open(tab);
    this.showTips();
  }

  private showTips(): void {
    this.base.setTip(redDots.has('PHOTO_TIP'), redDots.has('Level_Award_Tip'));
  }
}

export class PersonalInfoGraphWorker extends TabGraphWorker<PersonalInfoContainer> {
  constructor(page: PersonalInfoContainer) {
    super('PersonalInfoGraphWorker', page);
    page.photo.on('tap', () => factories.get('PhotoFactory').startFactory());
    this.onReplyWhileShown('DICE_LIST', () => this.showLineUp());
    this.onReplyWhileShown('ROLR_INFO', (reply) => {
      page.setLeagueInfo(reply.maxrank, userInfo.score, userInfo.maxscore);
      page.setInfo(reply);
    });
  }

  protected override ask(): void {
    send('ROLR_INFO');
    this.showLineUp();
  }

  /**
   * The line-up comes from the model, so `ask` can draw it at once while ROLR_INFO is under way.
   * Where no group has the id `fightid`, an empty line-up is drawn.
   */
  private showLineUp(): void {
    this.base.setDiceInfo(diceList.groupArr.find(({ id }) => id === diceList.fightid)?.diceGroup ?? []);
  }
}

export class LevelTCGraphWorker extends TabGraphWorker<LevelTabContainer> {
  /** Whether the ladder still has to scroll to the player's level; after a claim it stays where it is. */
  private scrolls = false;

  constructor(page: LevelTabContainer) {
    super('LevelTCGraphWorker', page);
    // A ready row is claimed by its index; a row in another state shows the tip of its reward, if
    // it has one.
    page.grown.on('.click', (row: LevelVo, state: number, index: number) => {
      if (state === RewardState.ready) send('LEVEL_INFO_GET', { id: index });
      else if (row.rewardVo) showArticleTip(row.rewardVo);
    });
    this.onReplyWhileShown('LEVEL_INFO', ({ reward }) => {
      page.setBoxStatus(reward);
      page.setRoleInfo(userInfo, this.scrolls);
      this.scrolls = false;
    });
    this.onAcceptedWhileShown('LEVEL_INFO_GET', ({ articlelist }) => {
      send('LEVEL_INFO');
      getArticle(articlelist);
    });
  }

  protected override onSelect(): void {
    this.scrolls = true;
  }

  protected override ask(): void {
    send('LEVEL_INFO');
  }
}
