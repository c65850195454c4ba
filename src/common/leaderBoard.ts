/*
 * Draws players for ranking lists, and a panel with the best three of a mode. `setInfo` replaces
 * the rows on each call: every `RankElement` builds its medal with `medal` and its name, league
 * and cards with `nameLine`, which lays them out from left to right. Buttons on the title are
 * placed by `sign`, whose counter `signs` belongs to the board.
 */
import { type Button, button, column, type Label, label, Node, type NodeOptions, picture } from '../engine';
import { t } from '../tables';
import { avatarIcon, cardBadge, getNameColor, levelBadge, rankIcon } from '.';

/** What the boards of all modes know of a player. */
export interface Ranked {
  place: number;
  playername: string;
  photo: number;
  rank: number;
  monthlycard?: number;
  monthlycardbig?: number;
  serveruid?: number;
  level?: number;
  isfriend?: number;
  value: string | number;
}

const medals = 4;
const podium = 3;
const centred = { align: 'center', valign: 'middle' } as const;

/** A place on its medal; the first three have their own. */
export function medal(parent: Node, place: number, size: number): void {
  // Places from the fourth on share one picture: place 12 gives min(12, 4) = 4, while the label
  // still says 12.
  const face = picture(parent, { src: `library/medal_${Math.min(place, medals)}.png`, width: size, height: size });
  label(face, { look: 'value', size: size * 0.37, text: place, width: size, height: size * 0.9, ...centred });
}

interface NamePlace {
  x: number;
  height: number;
  /** For the name alone. */
  room: number;
  hasLevel?: boolean;
}

/** Name, league and cards of a player in one line. */
export function nameLine(parent: Node, one: Ranked, { x, height, room, hasLevel }: NamePlace): void {
  const name = label(parent, {
    look: 'value',
    text: one.playername,
    color: getNameColor(one.serveruid ?? 0, one.isfriend === 1),
    x,
    width: room,
    height,
    valign: 'middle',
    overflow: 'shrink',
  });
  // Follows the drawn text rather than the box, so a short name leaves no hole: with x 138, room
  // 120 and a text 80 wide, `next` is 138 + 80 + 5 = 223. A longer text counts as `room` at most.
  let next = x + Math.min(room, name.textWidth) + 5;
  // A level that is missing or 0 draws no badge and takes no space.
  if (hasLevel && one.level) {
    levelBadge(parent, { x: next, y: height / 2 - 21, size: 42 }).text = one.level;
    next += 46;
  }
  picture(parent, { src: rankIcon(one.rank), x: next, y: height / 2 - 25, width: 44, height: 50, fit: 'inside' });
  const cards = cardBadge(one.monthlycard ?? 0, one.monthlycardbig ?? 0);
  if (cards) picture(parent, { src: cards, x: next + 46, y: height / 2 - 17, width: 40, height: 35, fit: 'inside' });
}

class RankElement extends Node {
  constructor(parent: Node, one: Ranked, view?: () => void) {
    // Built without a parent; the last statement adds the finished row to the column.
    super(null, { width: 600, height: 68 });
    const { place, photo, value } = one;
    picture(this, { src: `active/ranking_${place}.png`, slice: '0,25,0,25', width: 600, height: 68 });
    medal(new Node(this, { x: 8, y: 4 }), place, 58);
    picture(this, { src: avatarIcon(photo), x: 74, y: 5, width: 54, height: 54, fit: 'grow' });
    // With the button, the pill starts at 600 - 140 - 110 = 350, and the longest name line ends at
    // 138 + 120 + 5 + 46 + 40 = 349. Widening `room` would push the cards under the pill.
    nameLine(this, one, { x: 138, height: 64, room: view ? 120 : 170 });
    const pill = picture(this, {
      src: 'active/round_bg.png',
      slice: '0,17,0,17',
      right: view ? 140 : 16,
      y: 14,
      width: 110,
      height: 36,
    });
    const text = { look: 'emphasis', text: value, width: 110, height: 34, ...centred, overflow: 'shrink' } as const;
    label(pill, text);
    if (view) button(this, { look: 'blue-small', text: t('查看'), right: 12, y: 10, onTap: view });
    parent.add(this);
  }
}

/** The best three of a mode, and buttons that lead to all of them. */
export class LeaderBoard extends Node {
  private readonly rows = column(this, { x: 20, y: 62, space: 6 });
  private readonly nothing = label(this, { look: 'value', text: t('暂无记录'), y: 60, width: 640, height: 210, ...centred });
  private readonly ownTxt: Label;
  readonly btnRank: Button;
  private signs = 0;

  constructor(parent: Node, { title, ...options }: NodeOptions & { title: string }) {
    super(parent, { width: 640, height: 290, centerX: 0, ...options });
    // The field initialisers have already added `rows` and `nothing`, so `under` is needed to keep
    // the ground behind them.
    const ground = { under: true, src: 'active/title_bg.png', slice: '54,20,20,20', width: 640, height: this.height };
    picture(this, ground);
    label(this, { look: 'value', size: 27, text: title, width: 640, height: 52, ...centred });
    this.ownTxt = label(this, { look: 'amount', y: 286, width: 640, height: 40, ...centred });
    this.btnRank = this.sign('active/royale_rank.png');
  }

  /** A button on the title, from the right. */
  sign(src: string): Button {
    // Each call moves one step to the left: `right` is 10 for `btnRank`, then 74, then 138.
    return button(this, { skin: src, width: 58, height: 58, right: 10 + 64 * this.signs++, y: -8 });
  }

  /** `own` is what the player himself has reached. */
  setInfo(all: readonly Ranked[], { own = '', view }: { own?: string; view?: (index: number) => void } = {}): void {
    // Loops over a copy, so that destroying a row cannot disturb the iteration.
    for (const row of [...this.rows.children]) row.destroy();
    all.slice(0, podium).forEach((one, i) => {
      new RankElement(this.rows, one, view && (() => view(i)));
    });
    // An empty list shows the notice and blanks the player's own line, even if `own` was given.
    this.nothing.visible = !all.length;
    this.ownTxt.text = all.length ? own : '';
  }
}

/** Placeholders for places that nobody holds yet. */
export const isTaken = ({ dicelist }: { dicelist: readonly number[] }): boolean => dicelist.length !== 1 || dicelist[0] !== -1;
