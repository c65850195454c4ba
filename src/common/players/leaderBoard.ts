import { type Button, button, label, list, markup, Node, type NodeOptions, picture, type Row } from '../../engine';
import { ColorEnum, t } from '../../tables';
import { getNameColor } from '../format';
import { avatarIcon } from './playerCells';
import { addBadges, type Badge, medal, podiumPlaces, type Ranked } from './ranking';

/** `value` is markup. */
export type Leader = Omit<Ranked, 'figures' | 'detail'> & { value: string | number };

interface LeaderOptions {
  /** By default the league and the monthly cards. */
  badges?: readonly Badge[];
  /** Bare lines of medal, name and value, for a corner of a window. */
  compact?: boolean;
  /** Whether the player's own name is coloured. */
  marksOwn?: boolean;
  /** Adds a button to each row that shows more of that player. */
  onView?: (one: Leader) => void;
}

const space = 5;
const rowHeight = (compact = false) => (compact ? 42 : 68);
const centred = { align: 'center', valign: 'middle', overflow: 'shrink' } as const;

class LeaderRow extends Node implements Row<Leader> {
  constructor(
    parent: Node,
    width: number,
    private readonly options: LeaderOptions,
  ) {
    super(parent, { width, height: rowHeight(options.compact) });
  }

  show(leader: Leader): void {
    const { compact, marksOwn = true } = this.options;
    const color = marksOwn ? getNameColor(leader.serveruid ?? 0, leader.isfriend === 1) : ColorEnum.COLOR_WHITE;
    this.clear();
    if (compact) this.showLine(leader, color);
    else this.showStrip(leader, color);
  }

  private showLine({ place, playername, value }: Leader, color: string): void {
    const line = { look: 'amount', color, height: this.height, valign: 'middle', overflow: 'shrink' } as const;
    medal(this, place, { size: this.height });
    label(this, { ...line, text: playername, x: 56, width: this.width - 270 });
    markup(this, { ...line, text: value, right: 0, width: 200, align: 'right' });
  }

  private showStrip(leader: Leader, color: string): void {
    const { width, height } = this;
    const { badges = ['league', 'cards'], onView } = this.options;
    picture(this, {
      src: `active/ranking_${Math.min(Math.max(leader.place, 1), podiumPlaces)}.png`,
      slice: '0,25,0,25',
      width,
      height,
    });
    medal(this, leader.place, { x: 8, y: 4, size: 58 });
    picture(this, { src: avatarIcon(leader.photo), x: 74, y: 5, width: 54, height: 54, fit: 'grow' });
    const right = onView ? 136 : 16;
    const room = width - right - 260 - 46 * badges.length;
    const line = { x: 138, width: room, height: 64, valign: 'middle', overflow: 'shrink' } as const;
    const name = label(this, { look: 'value', text: leader.playername, color, ...line });
    addBadges(this, leader, badges, { x: name.x + Math.min(room, name.textWidth) + 5, y: 11 });
    const pill = picture(this, { src: 'active/round_bg.png', slice: '0,17,0,17', right, y: 14, width: 110, height: 36 });
    markup(pill, { look: 'emphasis', text: leader.value, x: 6, width: 98, height: 34, ...centred });
    if (onView) button(this, { look: 'blue-small', text: t('查看'), right: 12, y: 10, onTap: () => onView(leader) });
  }
}

export interface LeaderBoardOptions extends NodeOptions, LeaderOptions {
  /** Without a title the board has no frame either. */
  title?: string;
  emptyText?: string;
  /** Leaves room under the rows for the player's own result. */
  hasOwnLine?: boolean;
}

/** The leading players on an event's own screen: three are in sight, further ones scroll. */
export class LeaderBoard extends Node {
  private readonly rows;
  private readonly emptyTxt;
  private readonly ownTxt;
  private titleButtonCount = 0;

  constructor(parent: Node, options: LeaderBoardOptions) {
    const { title, emptyText = t('暂无记录'), hasOwnLine, badges, compact, marksOwn, onView, width = 640, ...place } = options;
    const [x, y] = title ? [16, 62] : [0, 0];
    const rows = { x, y, width: width - 2 * x, height: podiumPlaces * (rowHeight(compact) + space) - space };
    const ownLine = { x, y: y + rows.height + 4, width: rows.width, height: hasOwnLine ? 38 : 0 };
    super(parent, { width, height: ownLine.y + ownLine.height + (title ? 14 : 0), centerX: 0, ...place });
    if (title) {
      picture(this, { src: 'active/title_bg.png', slice: '54,20,20,20', width, height: this.height });
      label(this, { look: 'value', size: 27, text: title, x: 140, width: width - 280, height: 52, ...centred });
    }
    const row = (list: Node) => new LeaderRow(list, rows.width, { badges, compact, marksOwn, onView });
    this.rows = list<Leader>(this, { ...rows, space, row });
    this.emptyTxt = label(this, { look: 'value', text: emptyText, ...rows, ...centred });
    this.ownTxt = markup(this, { look: 'amount', ...ownLine, ...centred });
  }

  /** Adds a button to the title, to the left of those added before. */
  addTitleButton(src = 'active/royale_rank.png', name = 'btnRank'): Button {
    return button(this, { skin: src, name, width: 58, height: 58, right: 10 + 64 * this.titleButtonCount++, y: -8 });
  }

  /** `own` is markup; it is left out while the board is empty. */
  setInfo(leaders: Leader[], own = ''): void {
    this.rows.items = leaders;
    this.emptyTxt.visible = !leaders.length;
    this.ownTxt.text = leaders.length ? own : '';
  }
}

/** False for the placeholder of a place that nobody holds yet. */
export const isPlaceTaken = ({ dicelist }: { dicelist: readonly number[] }): boolean =>
  dicelist.length !== 1 || dicelist[0] !== -1;
