import { type Ranked, type RankingOptions, RankingPanel, rankRows, richText } from '../../../../common';
import { t } from '../../../../tables';

/** A player in the ranking of a draw. */
interface RankedPlayer extends Omit<Ranked, 'place'> {
  ranking: number;
  score: number;
}

export interface Ranking {
  rankinfo: RankedPlayer[];
  /** The player's own place and score; a place of 0 or less means unranked. */
  ranking: number;
  score: number;
}

/** Ranks the players by their draws. `scoreKey` is the text that says how many. */
export class DrawRankingPanel extends RankingPanel {
  constructor(
    private readonly scoreKey: string,
    options?: Partial<RankingOptions<Ranked>>,
  ) {
    super({ row: rankRows({ badges: ['level', 'league'] }), emptyText: t('暂无排行'), ...options });
  }

  showRanking({ rankinfo, ranking, score }: Ranking): void {
    const entries = rankinfo.map((one) => ({ ...one, place: one.ranking, detail: richText(this.scoreKey, one.score) }));
    this.setInfo(entries, { place: ranking, detail: richText(this.scoreKey, score) });
  }
}
