import { button, label, list, markup, Node, type NodeOptions, picture, type Row, row } from '../../engine';
import { t } from '../../tables';
import { getNameColor, richText } from '../format';
import { CloseType, TitleBasePanel } from '../windows/windows';
import { avatarIcon, cardBadge, LineUpRow, levelBadge, rankIcon } from './playerCells';

/** A value on a small plate, after its caption or its icon. */
export interface Figure {
  text: string | number;
  caption?: string;
  icon?: string;
}

/** What a player has reached: figures at the right end of the row, or a line of markup under the name. */
export interface Score {
  figures?: readonly Figure[];
  detail?: string;
}

/** What rankings know of a player. */
export interface Ranked extends Score {
  place: number;
  playername: string;
  photo: number;
  serveruid?: number;
  level?: number;
  /** The player's league. */
  rank?: number;
  isfriend?: number;
  monthlycard?: number;
  monthlycardbig?: number;
  dicelist?: number[];
  /** Above 0 for every awakened die. */
  diceawaken?: number[];
}

export type Badge = 'level' | 'league' | 'cards';

export const rankRowWidth = 608;
export const podiumPlaces = 3;
const headHeight = 104;
const lineUpHeight = 116;
const badgeSize = 42;
const figureWidth = 208;
const centred = { align: 'center', valign: 'middle' } as const;

/** A place on its medal; the first three have their own. */
export function medal(parent: Node, place: number, { size, ...at }: { x?: number; y?: number; size: number }): void {
  const face = picture(parent, {
    src: `library/medal_${Math.min(place, podiumPlaces + 1)}.png`,
    ...at,
    width: size,
    height: size,
  });
  const room = { x: size * 0.2, width: size * 0.6, height: size * 0.9 };
  label(face, { look: 'value', size: size * 0.37, text: place, ...room, ...centred, overflow: 'shrink' });
}

/** Those of the named badges that the player has, side by side. */
export function addBadges(parent: Node, player: Ranked, badges: readonly Badge[], at: { x: number; y: number }): Node {
  const { level = 0, rank = 0, monthlycard = 0, monthlycardbig = 0 } = player;
  const line = row(parent, { ...at, space: 4 });
  for (const badge of badges) {
    const src = badge === 'league' ? rankIcon(rank) : cardBadge(monthlycard, monthlycardbig);
    if (badge === 'level') levelBadge(line, { size: badgeSize }).text = level;
    else if (src) picture(line, { src, width: badgeSize, height: badgeSize, fit: 'inside' });
  }
  return line;
}

function addFigure(parent: Node, { text, caption, icon }: Figure, { right, y }: { right: number; y: number }): void {
  const width = caption ? 104 : 140;
  const line = { y, height: 34, valign: 'middle', overflow: 'shrink' } as const;
  const plate = picture(parent, { src: 'scene/cup_count_bg.png', slice: '0,12,0,12', right, y, width, height: 36 });
  const x = icon ? 34 : 6;
  label(plate, { ...line, look: caption ? 'good' : 'amount', text, x, y: 0, width: width - x - 6, align: 'center' });
  if (icon) picture(plate, { src: icon, x: -12, y: -5, width: 46, height: 46, fit: 'inside' });
  if (!caption) return;
  label(parent, {
    ...line,
    look: 'amount',
    text: caption,
    right: right + width + 5,
    width: figureWidth - width - 5,
    align: 'right',
  });
}

export interface RankRowOptions<Entry> {
  /** Replies carry more than their ranking shows, so each ranking names its badges. */
  badges: readonly Badge[];
  /** Makes room for the player's dice below. */
  hasLineUp?: boolean;
  /** A tap on the player's picture. */
  onAvatar?: (entry: Entry) => void;
  /** Adds a button that shows more of the player. */
  onView?: (entry: Entry) => void;
}

/** A player in a ranking. What a subclass adds to `head` or `badges` is cleared for the next player. */
export class RankRow<Entry extends Ranked = Ranked> extends Node implements Row<Entry> {
  protected readonly head: Node;
  protected badges: Node | undefined;
  private readonly lineUp: LineUpRow | undefined;

  constructor(
    parent: Node,
    private readonly options: RankRowOptions<Entry>,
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
    const { onAvatar, onView } = this.options;
    const { place, photo, figures = [] } = entry;
    head.clear();
    const ground = `library/rank_row_${Math.min(place, podiumPlaces + 1)}.png`;
    picture(head, { src: ground, slice: '20,20,20,20', width: head.width, height: head.height });
    medal(head, place, { x: 10, y: 14, size: 74 });
    const avatar = picture(head, { src: avatarIcon(photo), x: 90, y: 11, width: 76, height: 76, fit: 'grow' });
    if (onAvatar) avatar.on('tap', () => onAvatar(entry));
    this.showPlayer(entry);
    const top = figures.length > 1 ? 11 : 31;
    for (const [index, figure] of figures.entries()) addFigure(head, figure, { right: 14, y: top + index * 40 });
    if (onView) button(head, { look: 'blue-small', text: t('查看'), right: 14, y: 26, onTap: () => onView(entry) });
    this.lineUp?.setInfo(entry.dicelist ?? [], entry.diceawaken ?? []);
  }

  /** The badges follow the name, unless figures take that room: then they stand under it. */
  private showPlayer(entry: Entry): void {
    const { head } = this;
    const { badges, onView } = this.options;
    const { playername, serveruid = 0, isfriend, detail, figures } = entry;
    const hasRoom = !!detail || !figures?.length;
    const y = hasRoom && !detail ? 30 : 10;
    const line = { x: 178, height: 38, valign: 'middle', overflow: 'shrink' } as const;
    const room = onView ? 290 : 410;
    const width = hasRoom ? room - badges.length * (badgeSize + 4) : 204;
    const name = label(head, {
      ...line,
      look: 'value',
      text: playername,
      color: getNameColor(serveruid, isfriend === 1),
      y,
      width,
    });
    const at = hasRoom ? { x: line.x + Math.min(width, name.textWidth) + 6, y: y - 2 } : { x: line.x, y: 48 };
    this.badges = addBadges(head, entry, badges, at);
    if (detail) markup(head, { ...line, look: 'amount', text: detail, y: 50, width: room });
  }
}

export interface RankBoardOptions<Entry> {
  /** Mostly a `RankRow`; as wide as `rankRowWidth`. */
  row: (parent: Node) => Row<Entry>;
  emptyText?: string;
}

/** The player's own place, in the line under a ranking. */
export interface OwnPlace extends Score {
  place: number;
  /** By default, whether the place is above 0. */
  isRanked?: boolean;
}

/** The rows of a ranking, and below them the player's own place. A window with tabs has one on each page. */
export class RankBoard<Entry> extends Node {
  private readonly rows;
  readonly emptyTxt;
  private readonly own;

  constructor(parent: Node | null, options: NodeOptions & RankBoardOptions<Entry> & { height: number }) {
    const { row, emptyText = t('暂无记录'), ...place } = options;
    super(parent, { x: 12, width: rankRowWidth + 24, ...place });
    const { width } = this;
    const height = this.height - 60;
    const ground = picture(this, { src: 'library/centerbg2.png', slice: '20,20,20,20', width, height });
    this.rows = list<Entry>(ground, { x: 12, y: 12, width: rankRowWidth, height: height - 24, space: 8, row });
    this.emptyTxt = label(ground, { look: 'heading', text: emptyText, centerX: 0, centerY: 0, visible: false });
    this.own = new Node(this, { y: height + 10, width, height: 40 });
  }

  setInfo(entries: Entry[], { place, isRanked = place > 0, figures = [], detail }: OwnPlace): void {
    const { own } = this;
    const line = { look: 'value', height: own.height, valign: 'middle', overflow: 'shrink' } as const;
    this.rows.items = entries;
    this.emptyTxt.visible = !entries.length;
    own.clear();
    const width = detail ? 290 : own.width - 30 - figures.length * figureWidth;
    markup(own, { ...line, text: richText('我的排名', isRanked ? place : t('未上榜')), x: 12, width });
    if (detail) markup(own, { ...line, text: detail, right: 14, width: 300, align: 'right' });
    for (const [index, figure] of [...figures].reverse().entries())
      addFigure(own, figure, { right: 14 + index * figureWidth, y: 2 });
  }
}

export interface RankingOptions<Entry> extends RankBoardOptions<Entry> {
  title?: string;
  closeType?: CloseType;
}

/** The window of one ranking. Its `btnHelp` is hidden unless the owner shows it. */
export class RankingPanel<Entry = Ranked> extends TitleBasePanel {
  private readonly board: RankBoard<Entry>;

  constructor({ title = t('fun_name_102'), closeType = CloseType.both, ...options }: RankingOptions<Entry>) {
    super({ height: 960, title, closeType });
    this.board = new RankBoard(this.body, { y: 30, height: 906, ...options });
  }

  setInfo(entries: Entry[], own: OwnPlace): void {
    this.board.setInfo(entries, own);
  }
}

/** The `row` option for plain rows. */
export const rankRows =
  <Entry extends Ranked>(options: RankRowOptions<Entry>) =>
  (parent: Node): RankRow<Entry> =>
    new RankRow(parent, options);
