/*
 * Draws the ranking row of a pair: a strip with their place and rounds, and for each partner a
 * face, name, badges, trophies and line-up, with the second partner on the right. Each `show`
 * empties the row and builds it again, so nothing stays from the pair shown before. A tap on a
 * face hands that partner's id to `onAvatar`.
 */
import { avatarIcon, cardBadge, getNameColor, ItemNumGrid, LineUpRow, medal, rankIcon, rankRowWidth } from '../../common';
import { label, Node, picture, type Row } from '../../engine';
import type { Message } from '../../protocol';
import { t } from '../../tables';

export type Pair = Message<'RankInfoForCoordination'>;

const width = rankRowWidth;
const headHeight = 104;
const height = 232;
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

/** Two players and how many rounds they lasted together. */
export class CoordinationElement extends Node implements Row<Pair> {
  constructor(
    parent: Node,
    private readonly onAvatar: (uid: number) => void,
  ) {
    super(parent, { width, height });
  }

  show({ ranking, round, rankinfo }: Pair): void {
    this.clear();
    picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', y: 20, width, height: height - 20 });
    // Places 1 to 3 have strips of their own; from 4 on they share rank_row_4.png.
    picture(this, { src: `library/rank_row_${Math.min(ranking, 4)}.png`, slice: '20,20,20,20', width, height: headHeight });
    medal(this, ranking, { x: (width - 74) / 2, y: 14, size: 74 });
    label(this, { ...centred, look: 'value', size: 28, text: t('回合x', [round]), x: 204, y: 112, width: 200, height: 40 });
    label(this, { ...centred, look: 'value', text: '+', y: 168, width, height: 52 });
    // Takes two partners at most; with one, the right side stays empty.
    for (const [i, partner] of rankinfo.slice(0, 2).entries()) this.addPartner(partner, i === 1);
  }

  private addPartner(one: Pair['rankinfo'][number], isRight: boolean): void {
    /** The right one mirrors the left one. */
    const at = (x: number, size: number) => ({ x: isRight ? width - x - size : x, width: size });
    // The left face starts at 12 and the right one at width - 12 - 76, so both keep a margin of
    // 12.
    const face = picture(this, { ...at(12, 76), src: avatarIcon(one.photo), y: 11, height: 76, fit: 'grow' });
    face.on('tap', () => this.onAvatar(one.serveruid));
    const name = { text: one.playname, color: getNameColor(one.serveruid, one.friend === 1) };
    label(this, { ...at(96, 168), ...centred, ...name, look: 'value', y: 10, height: 38, align: isRight ? 'right' : 'left' });
    for (const [i, src] of [rankIcon(one.rank), cardBadge(one.monthcard, one.monthcardbig)].entries()) {
      picture(this, { ...at(96 + i * 48, 42), src, y: 48, height: 42, fit: 'inside' });
    }
    const trophies = new ItemNumGrid(this, { ...at(isRight ? 14 : 36, 96), y: 118 });
    trophies.iconName = 'library/icon_cup.png';
    trophies.value = one.ranknum;
    // Only the x is taken from `at`. The 280 is the width of five cells of 52 with four gaps of 5,
    // so a change of `size` or `space` has to change it too, or the right line-up is misplaced.
    new LineUpRow(this, { x: at(10, 280).x, y: 168, size: 52, space: 5 }).setInfo(one.dicelist, one.diceawaken);
  }
}
