/*
 * Adapts the two-player battle panel to a field with one board: it gives the player's controls new
 * places, builds neither a rival nor a cheat control, and hides the emote buttons. The opponent's
 * side still exists as plain data, a path without towers or a board, so createSide returns an
 * object for either owner.
 */
import type { Node } from '../../../engine';
import { Owner } from '../../../protocol';
import { ConstCollection } from '../../../tables';
import { MonsterPath } from '../model/path';
import { PVPFightPanel } from '../view';
import { fieldPlaces } from '../view/hudPanel';
import type { SideNumber } from '../viewInterfaces';

/** A battlefield with the player's board only, and without emotes. */
export class LonePanel extends PVPFightPanel {
  protected override readonly showsRivalSkills: boolean = false;
  protected override readonly oppoLinePos = ConstCollection.oppopersonLinePos;
  protected override readonly places = {
    ...fieldPlaces,
    bg: { y: -160 },
    selfScience: { x: 94, y: 1162, space: 24 },
    btnBuy: { x: 307, y: 1007 },
    spCounter: { x: 81, y: 1061 },
    selfName: { x: 540, y: 1057 },
    selfHeart: { x: 577, y: 1095 },
    btnCombo: { x: 210, y: 1045 },
    btnChatOppo: { x: 579, y: 73 },
  };

  protected override createRival(): void {}
  protected override createCheat(): void {}

  protected override createChatButtons(): void {
    super.createChatButtons();
    // The base class still makes the buttons, so both fields keep their meaning; they are just not
    // shown.
    for (const button of [this.btnChatSelf, this.btnChatOppo]) button?.set({ visible: false });
  }

  protected override createSide(type: SideNumber, board: Node, line: typeof this.selfLinePos, rankIcon?: Node) {
    // The empty list means that looking up a tower of this side by its id gives undefined.
    if (type === Owner.oppo) return { towers: [], path: new MonsterPath(line), rankIcon };
    return super.createSide(type, board, line, rankIcon);
  }

  /** A lost life only plays its sound and empties a heart. */
  override loseHpEffect(): void {}
}
