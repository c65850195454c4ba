import { avatarIcon, Standing } from '../../common';
import { label, Node, type NodeOptions, picture, row } from '../../engine';
import { ColorEnum } from '../../tables';

interface PlayerSummary {
  avatar: number;
  playername: string;
  sid: number;
  trophy: number;
  level: number;
  rank: number;
}

/** A player's avatar, name, server, trophies, level and league. */
export class PlayerCard extends Node {
  private readonly head = picture(this, { y: 4, width: 84, height: 84, fit: 'grow' });
  /** The line of the name; owners add their own signs to its end. */
  readonly line = row(this, { x: 100, height: 42, space: 6, align: 'middle' });
  readonly nameTxt = label(this.line, { look: 'amount', size: 23 });
  private readonly serverTxt = label(this.line, { look: 'small', color: ColorEnum.COLOR_GREEN_TEXT });
  readonly standing = new Standing(this, { x: 100, y: 42 });

  show({ avatar, playername, sid, trophy, level, rank }: PlayerSummary): void {
    this.head.src = avatarIcon(avatar);
    this.nameTxt.text = playername;
    this.serverTxt.text = `(S${sid})`;
    this.standing.show(trophy, level, rank);
  }
}

/** A player in a list; subclasses add their buttons at the right. */
export class PlayerRow extends Node {
  protected readonly bg = picture(this, { slice: '14,14,14,14', width: this.width, height: this.height });
  protected readonly card = new PlayerCard(this, { x: 14, y: 7 });

  constructor(parent: Node, size: NodeOptions = { width: 622, height: 109 }) {
    super(parent, size);
  }

  protected showPlayer(player: PlayerSummary, index: number): void {
    this.bg.src = `union/legion_bg_${(index % 2) + 1}.png`;
    this.card.show(player);
  }
}
