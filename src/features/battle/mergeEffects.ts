/*
 * Plays the extra effect of a merge by looking up the move's totype1 in a table of small handlers.
 * showMergeEffect first works out which board merged and which is its rival, then passes both on
 * with the cell that holds the result. A totype1 without a handler shows nothing.
 */
import type { Message } from '../../protocol';
import { Owner, SideEffect } from '../../protocol';
import type { CellView, FieldSide, FightPanel, SideNumber } from './viewInterfaces';

interface MergeContext {
  move: Message<'Synfightdicereceive'>;
  panel: FightPanel;
  fighttype: number;
  /** The board on which the dice merged, and the other one. */
  side: FieldSide;
  rival: FieldSide;
  /**
   * The cell at move.to on the merging side; to1, to2 and lockid index either board, depending on
   * the handler.
   */
  target: CellView;
}

/** What a merge shows besides its new die: on its own board, on the other one, or on a path. */
const effects: Record<number, (merge: MergeContext) => void> = {
  [SideEffect.kill]: ({ rival, move, target, fighttype }) => rival.towers[move.to1]?.dicekill(target, fighttype),
  [SideEffect.band]: ({ rival, move, target, fighttype }) => {
    for (const id of move.lockid) rival.towers[id]?.diceRock(target, fighttype);
  },
  [SideEffect.sakura]: ({ rival, move, target, fighttype }) => rival.towers[move.to1]?.diceSakura(target, fighttype),
  [SideEffect.angel]: ({ rival, move, target, fighttype }) => rival.towers[move.to1]?.diceAngel(target, fighttype),
  [SideEffect.sacrifice]: ({ side, move }) => side.towers[move.to1]?.diceSacrifice(),
  [SideEffect.summon]: ({ side, move }) => {
    side.towers[move.to1]?.refreshGrid();
    // The second cell is refreshed only when a second die came: with diceid2 at 0, just to1 is
    // redrawn.
    if (move.diceid2) side.towers[move.to2]?.refreshGrid();
  },
  [SideEffect.levelPower]: ({ target }) => target.lvpower(),
  [SideEffect.bomb]: ({ side, move, target }) => target.bombN(move.distance, side.path, 2),
  [SideEffect.awakenedBomb]: ({ panel, move }) => panel.bombNew(move.flag as SideNumber),
  [SideEffect.wildDoor]: ({ rival, move, target }) => target.wildDoor(move.distance, rival.path),
};

export function showMergeEffect(panel: FightPanel, move: MergeContext['move'], fighttype: number): void {
  // The flag is seen from this player: Owner.self makes panel.self the merging side, and any other
  // value swaps the two boards.
  const [side, rival] = move.flag === Owner.self ? [panel.self, panel.oppo] : [panel.oppo, panel.self];
  effects[move.totype1]?.({ move, panel, fighttype, side, rival, target: side.towers[move.to] });
}
