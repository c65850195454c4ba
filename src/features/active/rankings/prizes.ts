/*
 * Shows what the places of a ranking earn, one row for each place or band of places. The shared
 * table derives the window's height from the number of prizes, draws the headings and stacks the
 * rows; its subclasses choose the title, the way to close and the room kept free for notes.
 */
import { CloseType, ItemViewElement, paper, StageClosePanel, type WindowOptions } from '../../../common';
import { column, label, markup, Node, picture, row } from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';

type Prizes = Message<'RewardInfo'>;

const width = 606;
const height = 88;
const outOfRanking = '-1';
const centred = { align: 'center', valign: 'middle' } as const;

/** "4,10" are all places from 4 to 10. */
export const placesOf = (rank: string): string =>
  rank === outOfRanking ? t('参与奖励') : t('第x名', [rank.split(',').slice(0, 2).join('-')]);

/** What a place, or a band of places, earns. */
class RankRewardElement extends Node {
  constructor(parent: Node, { rank, articlelist }: Prizes, isMarked: boolean) {
    super(null, { width, height });
    if (isMarked) picture(this, { src: 'active/reward_icon.png', slice: '14,14,14,14', y: 4, width, height: height - 8 });
    label(this, { look: 'value', size: 29, text: placesOf(rank), width: 270, height, ...centred, overflow: 'shrink' });
    const items = row(null, { y: 9, space: 8 });
    for (const item of articlelist) {
      const cell = new ItemViewElement(items, { width: 70, height: 70 });
      cell.setInfo(item);
      cell.showTip = true;
    }
    // The centring around 440 has to wait until the cells are in, as it needs the final width: two
    // cells of 70 with a gap of 8 make 148, so they start at 366.
    items.x = 440 - items.width / 2;
    this.add(items);
    parent.add(this);
  }
}

/** What the places of a mode's ranking earn. */
class PrizeTable extends StageClosePanel {
  protected readonly ground = paper(this, { y: 80, across: 24, down: 110 });

  constructor(prizes: readonly Prizes[], room: number, options: WindowOptions) {
    // Ten prizes with a room of 100 need 190 + 60 + 880 + 100 = 1230. The options are spread last,
    // so a height among them would win over this one.
    super({ height: 190 + 60 + prizes.length * height + room, ...options });
    const heading = { look: 'paperTitle', y: 22, width: 200, align: 'center' } as const;
    label(this.ground, { ...heading, text: t('名次'), x: 48 });
    label(this.ground, { ...heading, text: t('奖励'), x: 353 });
    const rows = column(this.ground, { x: 13, y: 68 });
    prizes.forEach((prize, i) => {
      new RankRewardElement(rows, prize, i % 2 === 0);
    });
  }
}

export class BloodyRankReward extends PrizeTable {
  constructor(prizes: readonly Prizes[]) {
    super(prizes, 100, { title: t('奖励说明'), closeType: CloseType.both });
    const notes = ['玩家的积分可领取相应的奖励', '进入排行榜的还可领取额外奖励'];
    notes.forEach((note, i) => {
      const text = Locale.getHtmlString(note, [ColorEnum.COLOR_YELLOW_TEXT]) ?? '';
      // The first note sits 60 above the bottom and the second 24, both inside the room of 100
      // requested from the table. More notes would need more room.
      markup(this.ground, { look: 'paper', text, bottom: 60 - i * 36, width: this.ground.width, align: 'center' });
    });
  }
}

export class RoyaleRankReward extends PrizeTable {
  constructor(prizes: readonly Prizes[]) {
    super(prizes, 0, { title: t('本届奖励说明'), closeType: CloseType.button });
  }
}
