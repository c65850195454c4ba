import { type Label, label, Node, type NodeOptions, type Picture, picture } from '../../engine';
import { diceList } from '../../model';
import { AppConfig, DataBase, t } from '../../tables';
import { changeNumToPercent } from '../format';

/** The picture of the monthly cards that a player holds. */
export function cardBadge(monthly: number, big: number): string {
  if (big === 1) return `scene/month_big_${monthly === 1 ? 1 : 0}.png`;
  return monthly === 1 ? 'scene/crown_card.png' : '';
}

export const avatarIcon = (photo: number): string =>
  DataBase.getElementById('photo', photo)?.iconUrl ?? `${AppConfig.PHOTO_URL}tx_moren.png`;

export const rankIcon = (rank: number): string => DataBase.getElementById('rank', rank)?.iconUrl ?? '';

/** A level on its shield. */
export function levelBadge(parent: Node, { size, ...place }: { x?: number; y?: number; size: number }): Label {
  const badge = picture(parent, { src: 'hall/levelbg.png', ...place, width: size, height: size });
  const middle = { align: 'center', valign: 'middle' } as const;
  return label(badge, { look: 'amount', size: size * 0.42, width: size, height: size * 0.94, ...middle });
}

/** Trophies on a plate, with the cup at its left end. */
export function trophyPlate(parent: Node, place: NodeOptions): Label {
  const plate = picture(parent, { src: 'union/round_bg.png', slice: '0,16,0,16', width: 116, height: 32, ...place });
  picture(plate, { src: 'library/icon_cup.png', x: -6, y: -4, width: 40, height: 40, fit: 'inside' });
  return label(plate, { look: 'caption', x: 34, width: 74, height: 30, align: 'center', valign: 'middle', overflow: 'shrink' });
}

/** How far a player has come: trophies, level and league in one line. */
export class Standing extends Node {
  private readonly trophyTxt = trophyPlate(this, { x: 6, y: 6 });
  private readonly levelTxt = levelBadge(this, { x: 130, size: 44 });
  private readonly rankImg = picture(this, { x: 178, y: -2, width: 52, height: 48, fit: 'inside' });

  set plateSkin(src: string) {
    (this.trophyTxt.parent as Picture).src = src;
  }

  show(trophies: number, level: number, rank: number): void {
    this.trophyTxt.text = trophies;
    this.levelTxt.text = level;
    this.rankImg.src = rankIcon(rank);
  }
}

const slots = 5;

/** A player's line-up of which only the kinds of dice are known. Its height is the size of a die. */
export class LineUpRow extends Node {
  private readonly dice: Picture[];

  constructor(parent: Node, { size, space, ...options }: NodeOptions & { size: number; space: number }) {
    super(parent, { width: slots * (size + space) - space, height: size, ...options });
    this.dice = Array.from({ length: slots }, (_, slot) => {
      const x = slot * (size + space);
      picture(this, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', x, width: size, height: size });
      return picture(this, { x: x - size / 8, y: -0.2 * size, width: 1.25 * size, height: 1.25 * size, fit: 'grow' });
    });
  }

  /** `awakened` holds a number above 0 for every awakened die. */
  setInfo(ids: number[], awakened: number[]): void {
    this.dice.forEach((die, slot) => {
      const row = DataBase.getElementById('dice', ids[slot]);
      die.src = (awakened[slot] > 0 ? row?.awakenIcon : row?.article?.iconUrl) ?? '';
    });
  }
}

interface Statistic {
  title: string;
  format?: (value: number) => string;
  icon?: string;
}

/** In the order in which the server lists them. */
const statistics: Statistic[] = [
  { title: '胜率', format: (value) => changeNumToPercent(value / 10_000, 2) },
  { title: '胜场' },
  { title: '累计场数' },
  { title: '最多连胜场数' },
  { title: '最多奖杯', icon: 'library/icon_cup.png' },
  { title: '已搜集骰子', format: (value) => `${value}/${diceList.totalNum}` },
];

/** One of a player's statistics: its title, and the value below. */
class ContentElement extends Node {
  private readonly valueTxt: Label;
  private readonly icon: Picture;

  constructor(
    parent: Node,
    private readonly statistic: Statistic,
    options: NodeOptions,
  ) {
    super(parent, { width: 290, height: 84, ...options });
    const { width } = this;
    label(this, { look: 'caption', text: t(statistic.title), x: 4, width, overflow: 'shrink' });
    const plate = picture(this, { src: 'scene/icon_challenge.png', slice: '10,10,10,10', y: 30, width, height: 46 });
    this.valueTxt = label(plate, { look: 'paper', size: 24, x: 19, height: 42, valign: 'middle' });
    this.icon = picture(plate, { src: statistic.icon, y: 5, width: 32, height: 32, fit: 'inside' });
  }

  setInfo(value: number): void {
    this.valueTxt.text = this.statistic.format?.(value) ?? value;
    this.icon.x = 24 + this.valueTxt.textWidth;
  }
}

/** What a player has achieved in battles, in three rows of two. */
export class BattleStatistics extends Node {
  private readonly cells = statistics.map(
    (statistic, i) => new ContentElement(this, statistic, { x: (i % 2) * 314, y: Math.floor(i / 2) * 84 }),
  );

  constructor(parent: Node, options?: NodeOptions) {
    super(parent, { width: 604, height: 252, ...options });
  }

  setInfo(values: number[]): void {
    this.cells.forEach((cell, i) => {
      cell.setInfo(values[i] ?? 0);
    });
  }
}
