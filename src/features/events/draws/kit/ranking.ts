import { type Ranked, type RankingOptions, RankingPanel, rankRows, rich } from '../../../../common';
import { t } from '../../../../tables';

/** A player in the ranking of a draw. */
interface Drawer extends Omit<Ranked, 'place'> {
  ranking: number;
  score: number;
}

export interface Ranking {
  rankinfo: Drawer[];
  /** The player's own place and score; a place of 0 or less means unranked. */
  ranking: number;
  score: number;
}

/** Ranks the players by their draws. `unit` is the text that says how many. */
export class DrawRankingPanel extends RankingPanel {
  constructor(
    private readonly unit: string,
    options?: Partial<RankingOptions<Ranked>>,
  ) {
    super({ row: rankRows({ badges: ['level', 'league'] }), emptyText: t('暂无排行'), ...options });
  }

  showRanking({ rankinfo, ranking, score }: Ranking): void {
    const entries = rankinfo.map((one) => ({ ...one, place: one.ranking, detail: rich(this.unit, one.score) }));
    this.setInfo(entries, { place: ranking, detail: rich(this.unit, score) });
  }
}
