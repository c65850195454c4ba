/*
 * Builds the reward window with two tabs, one for personal goals and one for bands of ranking
 * places. Both tabs use the same generic list; a view function turns a server entry into the
 * content of a row. Entries come in through `setInfo`, and a tapped button goes out as '.claim'
 * with its entry, so the window itself decides nothing about claims.
 */
import { CloseType, norTabs, StageClosePanel, setComponentRed } from '../../../common';
import {
  ActivityRow,
  claimButton,
  greyButton,
  placesOf,
  type RowOptions,
  type RowView,
  yellowButton,
} from '../../../common/eventWindow';
import { list, Node, picture } from '../../../engine';
import type { Message } from '../../../protocol';
import { t } from '../../../tables';

export type Goal = Message<'WordPersonalReward'>;
export type Band = Message<'RewardInfo'>;

const width = 604;

/**
 * Mind the names: `num` is what has been reached and `hasnum` what is needed, so `num` 3 and
 * `hasnum` 10 mean 3 out of 10.
 */
const goalView = ({ describe, reward, status, num, hasnum }: Goal): RowView => ({
  state: status,
  text: describe,
  rewards: reward,
  progress: { reached: num, needed: hasnum },
  button: claimButton(status, yellowButton('未达成'), greyButton('已领取')),
});

/**
 * A band only informs: it has no state, progress or button, so its tab has nothing to claim.
 */
const bandView = (band: Band): RowView => ({ text: placesOf(band), rewards: band.articlelist });

/** The list of a tab. Emits '.claim' with the entry whose button is tapped. */
export class RewardTab<Entry> extends Node {
  private readonly rows;

  constructor(look: Pick<RowOptions<Entry>, 'view' | 'arrangement' | 'isCentred'>) {
    super(null, { width: 656, height: 900 });
    const place = { x: 12, y: 60, width: 632, height: 820 };
    const ground = picture(this, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    const row = (parent: Node) => new ActivityRow(parent, { width, ...look, press: (entry) => this.emit('.claim', entry) });
    this.rows = list<Entry>(ground, { x: 14, y: 14, width, height: 792, space: 11, row });
  }

  setInfo(entries: Entry[]): void {
    this.rows.items = entries;
  }
}

export class WorldBossRewardWindow extends StageClosePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 900, y: 70 });
  readonly person = new RewardTab({ view: goalView, arrangement: 'stacked' });
  readonly rank = new RewardTab({ view: bandView, arrangement: 'titled', isCentred: true });

  constructor() {
    super({ height: 980, closeType: CloseType.both, title: t('伤害奖励') });
    // The order fixes the tab indices: `setTip` marks button 0, and callers open tabs by number,
    // so the personal goals must stay first.
    this.norTab.addTab(t('个人奖励'), this.person);
    this.norTab.addTab(t('排名奖励'), this.rank);
  }

  setTip(hasReward: boolean): void {
    const tab = this.norTab.getBtn(0);
    if (tab) setComponentRed(tab, hasReward);
  }
}
