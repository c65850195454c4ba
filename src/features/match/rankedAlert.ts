/*
 * Builds the line-up window for ranked battles on top of the general one, adding a rules button
 * and, if an activity is on show, its progress and perhaps a bubble over the match button. It also
 * replaces the stored line-up with a lent one while the player's novice fight count points to such
 * an entry.
 */
import { showRules } from '../../common';
import { button, label, picture, row } from '../../engine';
import { type ActivityVo, activityPushes, DiceGroup, diceList, userInfo } from '../../model';
import { trialGroupId } from '../../protocol';
import { t } from '../../tables';
import { PVPMatchAlert } from './lineUpAlert';

const bosses = [
  '白银竞技场常出现：守墓者、美杜莎、魔法师',
  '黄金竞技场常出现：守墓者、美杜莎、魔法师、祭司、魔龙王、凤凰',
  '钻石竞技场常出现：魔法师、祭司、魔龙王、凤凰、恶魔之王',
  '王者竞技场常出现：魔法师、祭司、魔龙王、凤凰、恶魔之王',
];
/** Only these activities have a bubble. */
const bubbles: Record<number, string> = { 1: 'library/pvp_bubble1.png', 2: 'library/pvp_bubble2.png' };

/** Before a ranked battle: shows the activity for which it counts. */
export class PVPFunMatchAlert extends PVPMatchAlert {
  constructor() {
    // The bubble is chosen before super() because the window's extra height depends on it. Without
    // an activity the id falls back to 0, which has no picture, so the height stays 0.
    const { showActivity } = activityPushes;
    const bubble = userInfo.bubbles === 0 ? bubbles[showActivity?.id ?? 0] : undefined;
    super({ about: '', extraHeight: bubble ? 70 : 0, start: t('排位赛'), withFriend: true });
    const onTap = () => showRules('战场Boss说明', bosses);
    button(this.body, { name: 'helpbtn', skin: 'library/btn_help.png', x: 30, y: 17, onTap });
    if (showActivity) this.showActivity(showActivity);
    if (bubble) picture(this.btnMatch, { src: bubble, centerX: 0, bottom: 62, touchable: false });
  }

  /** New players are lent a line-up for their first battles, shown under the name of their own. */
  override selectStored(fighttype: number): void {
    // The count starts at 1: a value of 1 takes entry 0, while 0 or a count past the end finds
    // nothing and leaves the stored choice. The entry is copied into a new group, so the shared
    // one keeps its own name.
    const trial = diceList.leadgroupArr[userInfo.novicefightnum - 1];
    const groupname = diceList.getGroupById(diceList.fightid)?.groupname ?? '';
    if (trial) this.select(trialGroupId, Object.assign(new DiceGroup(), trial, { groupname }));
    else super.selectStored(fighttype);
  }

  private showActivity({ num, activity }: ActivityVo): void {
    const counter = row(this.body, { centerX: 140, bottom: 15, align: 'middle' });
    picture(counter, { src: activity?.rewardVo.article?.iconUrl, width: 32, height: 34, fit: 'inside' });
    label(counter, { look: 'caption', text: `${num}/${activity?.content ?? 0}` });
  }
}
