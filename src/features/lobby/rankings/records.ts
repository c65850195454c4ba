/*
 * Lists past battles in a dialog, each as a block with one line per player: place, name, rank,
 * score and line-up. The battles are passed to the constructor and go to the list as they are. The
 * list creates a `BloodyRecordElement` for a row, and its `show` builds the lines from one battle.
 */
import { getNameColor, LineUpRow, medal, rankIcon, TitleBasePanel } from '../../../common';
import { label, list, Node, picture, type Row } from '../../../engine';
import type { Message } from '../../../protocol';
import { t } from '../../../tables';

type Battle = Message<'BloodyRecordlist'>;

const width = 608;
const lineHeight = 66;
const seats = 4;
const middle = { height: 50, valign: 'middle' } as const;

/** One battle of four players, with the place of each. */
class BloodyRecordElement extends Node implements Row<Battle> {
  private readonly lines;

  constructor(parent: Node) {
    // The height is fixed for four players, 16 + 4 * 66 = 280, however many lines a battle brings.
    super(parent, { width, height: 16 + seats * lineHeight });
    picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: this.height });
    // A node of its own for the lines, so that `show` can clear them without removing the
    // background.
    this.lines = new Node(this, { x: 8, y: 14 });
  }

  show({ recordlist }: Battle): void {
    // Without this, the lines of a battle shown before would remain under the new ones.
    this.lines.clear();
    recordlist.forEach((one, i) => {
      const line = new Node(this.lines, { y: i * lineHeight });
      medal(line, one.bloodyrank, { y: 2, size: 46 });
      const color = getNameColor(one.serveruid);
      const name = label(line, {
        look: 'caption',
        text: one.playername,
        color,
        x: 52,
        width: 92,
        ...middle,
        overflow: 'shrink',
      });
      // Puts the rank icon 4 behind the end of the name, which starts at 52 and gets at most 92. A
      // name 40 wide gives 96; one of 150 is capped and gives 148.
      const badge = 56 + Math.min(92, name.textWidth);
      picture(line, { src: rankIcon(one.rank), x: badge, y: 7, width: 36, height: 36, fit: 'inside' });
      label(line, { look: 'small', text: t('积分:'), x: 186, width: 56, ...middle, align: 'right', overflow: 'shrink' });
      const pill = picture(line, { src: 'active/round_bg.png', slice: '0,17,0,17', x: 242, y: 9, width: 58, height: 32 });
      const score = {
        look: 'good',
        size: 20,
        text: one.score,
        width: 58,
        height: 30,
        align: 'center',
        valign: 'middle',
      } as const;
      label(pill, { ...score, overflow: 'shrink' });
      new LineUpRow(line, { x: 306, y: 0, size: 50, space: 7 }).setInfo(one.dicelist, one.diceawaken);
    });
  }
}

/** How the player's last survival battles went. */
export class BloodyRecordPanel extends TitleBasePanel {
  constructor(battles: Battle[]) {
    super({ height: 1000, title: t('fun_name_104') });
    const place = { y: 50, centerX: 0, width: 632, height: 920 };
    const ground = picture(this.body, { src: 'library/centerbg2.png', slice: '20,20,20,20', ...place });
    list<Battle>(ground, {
      x: 12,
      y: 13,
      width,
      height: 894,
      space: 10,
      items: battles,
      row: (parent) => new BloodyRecordElement(parent),
    });
    // With no battles the list has no rows, and this text fills the ground instead.
    if (!battles.length) label(ground, { look: 'heading', text: t('暂无战斗记录'), centerX: 0, centerY: 0 });
  }
}
