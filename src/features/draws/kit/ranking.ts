import { getNameColor, medal, type Ranked, RankingPanel, RankRow, rich } from '../../../common';
import { label, markup, Node } from '../../../engine';
import { ColorEnum } from '../../../tables';

/** A player as the rankings of draws list him. */
interface Drawer extends Omit<Ranked, 'place' | 'figures'> {
  ranking: number;
  serveruid: number;
  score: number;
}

export interface Ranking {
  rankinfo: Drawer[];
  /** The player's own; a place of 0 or less is none. */
  ranking: number;
  score: number;
}

/** Who drew most. `unit` is the text that says how often. */
export class DrawRankingPanel extends RankingPanel {
  constructor(
    private readonly unit: string,
    showPrizes?: () => void,
  ) {
    super({ row: (parent) => new RankRow(parent), onHelp: showPrizes });
  }

  setInfo({ rankinfo, ranking, score }: Ranking): void {
    const figures = (draws: number) => [{ text: rich(this.unit, draws) }];
    const entries = rankinfo.map((one) => ({ ...one, place: one.ranking, figures: figures(one.score) }));
    this.board.setInfo(entries, ranking, figures(score));
  }
}

/** The best three, for a corner of a window. */
export class BestThree extends Node {
  constructor(
    parent: Node,
    private readonly unit: string,
    options: { x: number; y: number; width: number },
  ) {
    super(parent, { ...options, height: 132 });
  }

  setInfo(ranked: Drawer[]): void {
    this.clear();
    for (const [index, one] of ranked.slice(0, 3).entries()) {
      const line = new Node(this, { y: index * 44, width: this.width, height: 42 });
      const color = getNameColor(one.serveruid);
      const size = { height: 42, valign: 'middle' } as const;
      medal(line, one.ranking, { size: 42 });
      label(line, { ...size, look: 'amount', text: one.playername, color, x: 56, width: 190, overflow: 'shrink' });
      const text = rich(this.unit, one.score, ColorEnum.COLOR_YELLOW_TEXT);
      markup(line, { ...size, look: 'amount', text, right: 0, width: 200, align: 'right' });
    }
  }
}
