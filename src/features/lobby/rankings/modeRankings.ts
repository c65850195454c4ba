/*
 * Turns the ranking replies of several modes into what a `RankingPanel` draws: rows with a `place`
 * and either figures or a detail, and a line for the player. The loop, bloody and royale panels
 * take their reply in the constructor and are complete at once. The world boss and full-fire
 * panels start empty and are filled by `showRanking`, so they can be opened before the reply
 * arrives.
 */
import {
  changeSecondToHourString,
  DetailLabel,
  type Figure,
  isPlaceTaken,
  type Ranked,
  RankingPanel,
  RankRow,
  rankRows,
  richText,
} from '../../../common';
import { type Node, picture, stage } from '../../../engine';
import type { Reply } from '../../../protocol';
import { t } from '../../../tables';
import { leaderOf } from '../worldBoss/info';

/** The player's own line, without figures if the player is not ranked. */
const ownLine = (place: number, figures: Figure[]) => ({ place, figures: place > 0 ? figures : [] });

type LoopRanked = Ranked & { loopvip: number };

/** A row with a mark if that player has the privilege; a tap on the mark explains it. */
class LoopVictoryRankElement extends RankRow<LoopRanked> {
  constructor(parent: Node) {
    super(parent, { badges: ['league', 'cards'], hasLineUp: true });
  }

  override show(entry: LoopRanked): void {
    super.show(entry);
    // A `loopvip` of 0 leaves the row without a mark.
    if (!entry.loopvip) return;
    const mark = picture(this.badges, { src: 'active/loop_card.png', width: 42, height: 42, fit: 'inside' });
    mark.on('tap', () => {
      const bubble = new DetailLabel(this.head, { src: 'scene/cup_count_bg.png', x: 178, y: 96 });
      bubble.setInfo(t('尊贵魔力特权'));
      // The bubble stays until the next press on the stage.
      stage.once('down', () => bubble.destroy(), bubble);
    });
  }
}

export class LoopVictoryRankPanel extends RankingPanel<LoopRanked> {
  constructor({ rankinfo, ranking, winnum }: Reply<'LOOP_RANK_INFO'>) {
    super({ row: (parent) => new LoopVictoryRankElement(parent) });
    // Used for the rows and for the player's own line, so that both have the same caption.
    const figures = (wins: number) => [{ caption: t('胜场:'), text: wins }];
    // Entries that `isPlaceTaken` rejects are dropped first. The place is copied from `looprank`,
    // since each reply has its own name for it.
    const rows = rankinfo.filter(isPlaceTaken).map((one) => ({ ...one, place: one.looprank, figures: figures(one.winnum) }));
    this.setInfo(rows, ownLine(ranking, figures(winnum)));
  }
}

export class BloodyVictoryRankPanel extends RankingPanel {
  constructor({ rankinfo, ranking, score }: Reply<'BLOODY_RANK_INFO'>) {
    super({ row: rankRows({ badges: ['league', 'cards'], hasLineUp: true }) });
    const figures = (points: number) => [{ caption: t('积分:'), text: points }];
    // The row reads `diceawaken`, which this reply calls `diceawakenlist`.
    const rows = rankinfo.map((one) => ({
      ...one,
      place: one.bloodyrank,
      figures: figures(one.score),
      diceawaken: one.diceawakenlist,
    }));
    this.setInfo(rows, ownLine(ranking, figures(score)));
  }
}

export class RoyaleRankPanel extends RankingPanel {
  constructor(reply: Reply<'ROYALE_RANK_INFO'>) {
    super({ row: rankRows({ badges: ['level'], hasLineUp: true }) });
    // `time` is in milliseconds and is rounded down to whole seconds: 95500 becomes 95.
    const figures = ({ time, winnum }: { time: number; winnum: number }) => [
      { caption: t('存活时长:'), text: changeSecondToHourString(Math.floor(time / 1000)) },
      { caption: t('胜场:'), text: winnum },
    ];
    const rows = reply.rankling.map((one) => ({ ...one, place: one.hungerrank, figures: figures(one), diceawaken: [] }));
    // The reply itself has the player's `time` and `winnum`, so it can be passed like one of the
    // entries.
    this.setInfo(rows, ownLine(reply.ranking, figures(reply)));
  }
}

export class WorldBossRankingPanel extends RankingPanel {
  constructor() {
    super({ emptyText: t('暂无排行'), row: rankRows({ badges: ['level', 'league'] }) });
  }

  showRanking({ ranlist, ranking, damage }: Reply<'WORLD_BOSS_RANKING_INFO'>): void {
    const rows = ranlist.map((one) => ({ ...leaderOf(one), detail: richText('造成伤害', one.damage) }));
    // The player's damage is given whatever the place is, whereas `ownLine` drops the figures
    // below place 1.
    this.setInfo(rows, { place: ranking, detail: richText('造成伤害', damage) });
  }
}

export class FullAllRankPanel extends RankingPanel {
  constructor(onView: (one: Ranked) => void) {
    super({ row: rankRows({ badges: ['league'], onView }) });
  }

  showRanking({ rankinfo, ranking, score }: Reply<'ACTIVE_FULLFIRE_RANK'>): void {
    const rows = rankinfo.map((one) => ({ ...one, place: one.ranking, detail: richText('积分X', one.soce) }));
    // Here 0 still counts as ranked and only a negative place does not, unlike in `ownLine`, where
    // figures start at place 1.
    this.setInfo(rows, { place: ranking, isRanked: ranking >= 0, detail: richText('积分X', score) });
  }
}
