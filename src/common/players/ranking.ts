import { button, label, list, markup, Node, type NodeOptions, picture, type Row } from '../../engine';
import { t } from '../../tables';
import { getNameColor, rich } from '../format';
import { TitleBasePanel } from '../windows/windows';
import { avatarIcon, cardBadge, LineUpRow, levelBadge, rankIcon } from './playerCells';

/** What a player has reached: markup, or an amount of what the icon shows. */
export interface Figure {
  text: string | number;
  icon?: string;
}

/** What all rankings know of a player; what is left out is not shown. */
export interface Ranked {
  place: number;
  playername: string;
  photo: number;
  serveruid?: number;
  level?: number;
  /** His league. */
  rank?: number;
  isfriend?: number;
  monthlycard?: number;
  monthlycardbig?: number;
  /** One or two. */
  figures: Figure[];
  dicelist?: number[];
  /** Above 0 for every awakened die. */
  diceawaken?: number[];
}

export const rankRowWidth = 608;
const headHeight = 104;
const lineUpHeight = 116;
const figureWidth = 184;
const podium = 3;
const centred = { align: 'center', valign: 'middle' } as const;

/** A place on its medal; the first three have their own. */
export function medal(parent: Node, place: number, { size, ...at }: { x?: number; y?: number; size: number }): void {
  const face = picture(parent, { src: `library/medal_${Math.min(place, podium + 1)}.png`, ...at, width: size, height: size });
  const room = { x: size * 0.2, width: size * 0.6, height: size * 0.9 };
  label(face, { look: 'value', size: size * 0.37, text: place, ...room, ...centred, overflow: 'shrink' });
}

function figurePlate(parent: Node, { text, icon }: Figure, at: { right: number; y: number }): void {
  const width = icon ? 140 : figureWidth;
  const plate = picture(parent, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', ...at, width, height: 36 });
  const x = icon ? 34 : 8;
  markup(plate, { look: 'amount', text, x, width: width - x - 8, height: 34, ...centred, overflow: 'shrink' });
  if (icon) picture(plate, { src: icon, x: -12, y: -5, width: 46, height: 46, fit: 'inside' });
}

export interface RankRowOptions<Entry> {
  /** Makes room for his dice below. */
  hasLineUp?: boolean;
  /** A tap on his picture. */
  onFace?: (entry: Entry) => void;
  /** Adds a button that shows more of him. */
  onView?: (entry: Entry) => void;
}

/** A player on a board. What a subclass adds to `head` goes with the next player. */
export class RankRow<Entry extends Ranked = Ranked> extends Node implements Row<Entry> {
  protected readonly head: Node;
  private readonly lineUp: LineUpRow | undefined;

  constructor(
    parent: Node,
    private readonly options: RankRowOptions<Entry> = {},
  ) {
    super(parent, { width: rankRowWidth, height: headHeight + (options.hasLineUp ? lineUpHeight : 0) });
    if (options.hasLineUp) {
      picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', y: 20, width: this.width, height: this.height - 20 });
      this.lineUp = new LineUpRow(this, { x: 46, y: headHeight + 16, size: 88, space: 19 });
    }
    this.head = new Node(this, { width: this.width, height: headHeight });
  }

  show(entry: Entry): void {
    const { head } = this;
    const { onFace, onView } = this.options;
    head.clear();
    const ground = `library/rank_row_${Math.min(entry.place, podium + 1)}.png`;
    picture(head, { src: ground, slice: '20,20,20,20', width: head.width, height: head.height });
    medal(head, entry.place, { x: 10, y: 14, size: 74 });
    const face = picture(head, { src: avatarIcon(entry.photo), x: 90, y: 11, width: 76, height: 76, fit: 'grow' });
    if (onFace) face.on('tap', () => onFace(entry));
    this.showWho(entry);
    const top = entry.figures.length > 1 || onView ? 11 : 31;
    for (const [index, figure] of entry.figures.entries()) figurePlate(head, figure, { right: 14, y: top + index * 40 });
    if (onView) button(head, { look: 'blue-small', text: t('查看'), right: 14, y: 50, height: 44, onTap: () => onView(entry) });
    this.lineUp?.setInfo(entry.dicelist ?? [], entry.diceawaken ?? []);
  }

  /** His name, and below it level, league and monthly cards. */
  private showWho({ playername, serveruid = 0, isfriend, level, rank = 0, monthlycard = 0, monthlycardbig = 0 }: Entry): void {
    const { head } = this;
    const badges = [rankIcon(rank), cardBadge(monthlycard, monthlycardbig)].filter(Boolean);
    const color = getNameColor(serveruid, isfriend === 1);
    const line = { x: 178, y: level || badges.length ? 10 : 30, width: 222, height: 38, valign: 'middle' } as const;
    label(head, { look: 'value', text: playername, color, ...line, overflow: 'shrink' });
    if (level) levelBadge(head, { x: line.x, y: 48, size: 42 }).text = level;
    for (const [index, src] of badges.entries()) {
      picture(head, { src, x: line.x + 48 * (index + (level ? 1 : 0)), y: 48, width: 42, height: 42, fit: 'inside' });
    }
  }
}

export interface RankBoardOptions<Entry> {
  /** Mostly a `RankRow`; as wide as `rankRowWidth`. */
  row: (parent: Node) => Row<Entry>;
}

/** The rows of a ranking, and below them the player's own place. A window with tabs has one on each page. */
export class RankBoard<Entry> extends Node {
  private readonly rows;
  private readonly nothing;
  private readonly own;

  constructor(parent: Node | null, { row, ...options }: NodeOptions & RankBoardOptions<Entry> & { height: number }) {
    super(parent, { x: 12, width: rankRowWidth + 24, ...options });
    const { width } = this;
    const height = this.height - 60;
    const ground = picture(this, { src: 'library/centerbg2.png', slice: '20,20,20,20', width, height });
    this.rows = list<Entry>(ground, { x: 12, y: 12, width: rankRowWidth, height: height - 24, space: 8, row });
    this.nothing = label(ground, { look: 'heading', text: t('暂无排行'), centerX: 0, centerY: 0, visible: false });
    this.own = new Node(this, { y: height + 10, width, height: 40 });
  }

  /** A place of 0 or less is none. */
  setInfo(entries: Entry[], place: number, figures: readonly Figure[] = []): void {
    const { own } = this;
    this.rows.items = entries;
    this.nothing.visible = !entries.length;
    own.clear();
    const text = rich('我的排名', place > 0 ? place : t('未上榜'));
    const width = own.width - 30 - figures.length * (figureWidth + 8);
    markup(own, { look: 'value', text, x: 16, width, height: own.height, valign: 'middle', overflow: 'shrink' });
    for (const [index, figure] of figures.toReversed().entries()) {
      figurePlate(own, figure, { right: 14 + index * (figureWidth + 8), y: 2 });
    }
  }
}

/** The window of one ranking. `onHelp` brings a button that tells what the places earn. */
export class RankingPanel<Entry = Ranked> extends TitleBasePanel {
  readonly board: RankBoard<Entry>;

  constructor({ title = t('fun_name_102'), onHelp, row }: RankBoardOptions<Entry> & { title?: string; onHelp?: () => void }) {
    super({ height: 960, title });
    this.board = new RankBoard(this.body, { y: 30, height: 906, row });
    this.btnHelp.visible = !!onHelp;
    if (onHelp) this.btnHelp.on('tap', onHelp);
  }
}

interface RankingOptions<Entry> extends RankRowOptions<Entry> {
  title?: string;
  /** In place of a plain `RankRow`. */
  row?: RankBoardOptions<Entry>['row'];
}

/** Shows a ranking that has arrived, with the player's own place and figures. */
export function openRanking<Entry extends Ranked>(
  entries: Entry[],
  place: number,
  figures: readonly Figure[],
  { title, row, ...options }: RankingOptions<Entry> = {},
): void {
  const panel = new RankingPanel<Entry>({ title, row: row ?? ((parent) => new RankRow(parent, options)) });
  panel.board.setInfo(entries, place, figures);
  panel.openAlert();
}
