import { avatarIcon, levelBadge, rankIcon } from '../../common';
import { label, Node, picture, row } from '../../engine';
import { ColorEnum } from '../../tables';

interface Shown {
  avatar: number;
  playername: string;
  sid: number;
  trophy: number;
  level: number;
  rank: number;
}

/** A player in a list. What can be done stands at the right. */
export class PlayerRow extends Node {
  protected readonly bg = picture(this, { slice: '14,14,14,14', width: 622, height: 109 });
  private readonly head = picture(this, { x: 14, y: 11, width: 84, height: 84, fit: 'grow' });
  private readonly line = row(this, { x: 114, y: 10, height: 40, space: 6, align: 'middle' });
  protected readonly nameTxt = label(this.line, { look: 'amount', size: 23 });
  private readonly serverTxt = label(this.line, { look: 'small', color: ColorEnum.COLOR_GREEN_TEXT });
  private readonly pill = picture(this, { src: 'union/round_bg.png', slice: '0,16,0,16', x: 120, y: 57, width: 106, height: 30 });
  private readonly trophyTxt = label(this.pill, { look: 'small', x: 32, width: 68, height: 28, valign: 'middle' });
  private readonly levelTxt = levelBadge(this, { x: 236, y: 51, size: 42 });
  private readonly rankImg = picture(this, { x: 284, y: 50, width: 48, height: 44, fit: 'inside' });

  constructor(parent: Node) {
    super(parent, { width: 622, height: 109 });
    picture(this.pill, { src: 'library/icon_cup.png', x: -6, y: -4, width: 36, height: 36, fit: 'inside' });
  }

  protected showPlayer({ avatar, playername, sid, trophy, level, rank }: Shown, index: number): void {
    this.bg.src = `union/legion_bg_${(index % 2) + 1}.png`;
    this.head.src = avatarIcon(avatar);
    this.nameTxt.text = playername;
    this.serverTxt.text = `(S${sid})`;
    this.trophyTxt.text = trophy;
    this.levelTxt.text = level;
    this.rankImg.src = rankIcon(rank);
  }
}
