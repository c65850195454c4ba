import { avatarIcon, cardBadge, getNameColor, ItemNumGrid, LineUpRow, rankIcon } from '../../common';
import { type Label, label, Node, type Picture, picture } from '../../engine';
import type { Message } from '../../protocol';
import { DataBase, t } from '../../tables';

const width = 608;
const height = 230;
const medals = 4;
const centred = { align: 'center', valign: 'middle' } as const;

/** A place on its medal; the first three have their own. */
class Medal extends Node {
  private readonly face: Picture = picture(this, { width: 74, height: 74 });
  private readonly placeTxt: Label = label(this, { look: 'value', size: 27, width: 74, height: 66, ...centred });

  show(value: number): void {
    this.face.src = `library/medal_${Math.min(value, medals)}.png`;
    this.placeTxt.text = value;
  }
}

/** A row of a board: a strip with who it is, and room below. Emits '.click' with the id of a player whose picture is tapped. */
class RankRow extends Node {
  protected readonly strip: Node;

  constructor(parent: Node) {
    super(parent, { width, height });
    picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height });
    this.strip = picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: 80 });
  }
}

class Face extends Node {
  private readonly image = picture(this, { width: 66, height: 66, fit: 'grow' });
  private player = 0;

  constructor(row: Node, parent: Node, x: number) {
    super(parent, { x, y: 7, width: 66, height: 66 });
    this.on('tap', () => row.emit('.click', this.player));
  }

  setInfo({ serveruid, photo }: { serveruid: number; photo: number }): void {
    this.player = serveruid;
    this.image.src = avatarIcon(photo);
  }
}

/** One player with trophies or crowns. */
export class ScoreElement extends RankRow {
  private readonly medal = new Medal(this.strip, { x: 0, y: 4 });
  private readonly face = new Face(this, this.strip, 76);
  private readonly nameTxt = label(this.strip, {
    look: 'value',
    size: 28,
    x: 154,
    width: 172,
    height: 78,
    valign: 'middle',
    overflow: 'shrink',
  });
  private readonly rankImg = picture(this.strip, { y: 6, width: 68, height: 68, fit: 'inside' });
  private readonly badge = picture(this.strip, { y: 22, width: 50, height: 36, fit: 'inside' });
  private readonly score = new ItemNumGrid(this.strip, { x: 494, y: 24, width: 102 });
  private readonly lineUp = new LineUpRow(this, { x: 35, y: 108, size: 100, space: 9 });

  show(entry: Message<'RankInfo'>): void {
    const { nameTxt, rankImg } = this;
    this.medal.show(entry.ranking);
    this.face.setInfo(entry);
    nameTxt.text = entry.playname;
    nameTxt.color = getNameColor(entry.serveruid, entry.friend === 1);
    rankImg.src = rankIcon(entry.rank);
    rankImg.x = nameTxt.x + nameTxt.textWidth + 4;
    this.badge.src = cardBadge(entry.monthcard, entry.monthcardbig);
    this.badge.x = rankImg.x + 72;
    this.score.iconName = DataBase.getElementById('article', entry.articleid)?.iconUrl ?? '';
    this.score.value = entry.score;
    this.lineUp.setInfo(entry.dicelist, entry.diceawakenlist);
  }
}

/** One of two partners, on the left or on the right. */
class Partner {
  private readonly face: Face;
  private readonly nameTxt: Label;
  private readonly rankImg: Picture;
  private readonly badge: Picture;
  private readonly trophies: ItemNumGrid;
  private readonly lineUp: LineUpRow;

  constructor(row: Node, strip: Node, isRight: boolean) {
    const at = (x: number, size: number) => (isRight ? width - x - size : x);
    this.face = new Face(row, strip, at(7, 66));
    this.nameTxt = label(strip, {
      look: 'value',
      x: at(80, 180),
      width: 180,
      height: 78,
      align: isRight ? 'right' : 'left',
      valign: 'middle',
      overflow: 'shrink',
    });
    this.trophies = new ItemNumGrid(row, { x: at(28, 92) + (isRight ? 20 : 0), y: 104, width: 92 });
    this.trophies.iconName = 'library/icon_cup.png';
    this.rankImg = picture(row, { x: at(131, 56), y: 88, width: 56, height: 62, fit: 'inside' });
    this.badge = picture(row, { x: at(191, 46), y: 102, width: 46, height: 34, fit: 'inside' });
    this.lineUp = new LineUpRow(row, { x: at(10, 280), y: 166, size: 52, space: 5 });
  }

  show(entry: Message<'RankInfoOther'> | undefined): void {
    this.face.visible = !!entry;
    this.nameTxt.text = entry?.playname ?? '';
    if (entry) this.face.setInfo(entry);
    this.nameTxt.color = getNameColor(entry?.serveruid ?? 0, entry?.friend === 1);
    this.trophies.value = entry?.ranknum ?? '';
    this.rankImg.src = rankIcon(entry?.rank ?? 0);
    this.badge.src = cardBadge(entry?.monthcard ?? 0, entry?.monthcardbig ?? 0);
    this.lineUp.setInfo(entry?.dicelist ?? [], entry?.diceawaken ?? []);
  }
}

/** Two players and how many rounds they lasted together. */
export class CoordinationElement extends RankRow {
  private readonly partners = [false, true].map((isRight) => new Partner(this, this.strip, isRight));
  private readonly medal = new Medal(this.strip, { x: (width - 74) / 2, y: 4 });
  private readonly roundTxt = label(this, {
    look: 'value',
    size: 28,
    x: 240,
    y: 96,
    width: width - 480,
    ...centred,
    overflow: 'shrink',
  });

  constructor(parent: Node) {
    super(parent);
    label(this, { look: 'value', text: '+', y: 176, width, align: 'center' });
  }

  show(entry: Message<'RankInfoForCoordination'>): void {
    this.medal.show(entry.ranking);
    this.roundTxt.text = t('回合x', [entry.round]);
    this.partners.forEach((partner, i) => {
      partner.show(entry.rankinfo[i]);
    });
  }
}
