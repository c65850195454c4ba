import { type Button, button, column, label, Node, type NodeOptions, picture, row } from '../../engine';
import { t } from '../../tables';
import { avatarIcon, cardBadge, getNameColor, medal, type Ranked, rankIcon } from '..';

export type Leader = Omit<Ranked, 'figures'> & { value: string | number };

const podium = 3;
const height = 68;
const centred = { align: 'center', valign: 'middle' } as const;

class RankElement extends Node {
  constructor(parent: Node, width: number, one: Leader, view?: () => void) {
    super(parent, { width, height });
    const { place, photo, value, playername, serveruid = 0, isfriend, rank = 0, monthlycard = 0, monthlycardbig = 0 } = one;
    picture(this, { src: `active/ranking_${place}.png`, slice: '0,25,0,25', width, height });
    medal(this, place, { x: 8, y: 4, size: 58 });
    picture(this, { src: avatarIcon(photo), x: 74, y: 5, width: 54, height: 54, fit: 'grow' });
    const right = view ? 136 : 16;
    const room = width - right - 345;
    const color = getNameColor(serveruid, isfriend === 1);
    const line = { x: 138, width: room, height: 64, valign: 'middle', overflow: 'shrink' } as const;
    const name = label(this, { look: 'value', text: playername, color, ...line });
    const badges = row(this, { x: name.x + Math.min(room, name.textWidth) + 5, y: 10, space: 2 });
    for (const src of [rankIcon(rank), cardBadge(monthlycard, monthlycardbig)].filter(Boolean)) {
      picture(badges, { src, width: 42, height: 44, fit: 'inside' });
    }
    const pill = picture(this, { src: 'active/round_bg.png', slice: '0,17,0,17', right, y: 14, width: 110, height: 36 });
    label(pill, { look: 'emphasis', text: value, width: 110, height: 34, ...centred, overflow: 'shrink' });
    if (view) button(this, { look: 'blue-small', text: t('查看'), right: 12, y: 10, onTap: view });
  }
}

/** The best three of a mode, and buttons that lead to all of them. */
export class LeaderBoard extends Node {
  private readonly rows = column(this, { x: 16, y: 62, space: 5 });
  private readonly nothing = label(this, { look: 'value', text: t('暂无记录'), centerX: 0, centerY: 20 });
  private readonly ownTxt = label(this, { look: 'amount', y: 294, width: this.width, height: 36, ...centred });
  readonly btnRank: Button;
  private signs = 0;

  constructor(parent: Node, { title, ...options }: NodeOptions & { title: string }) {
    super(parent, { width: 640, height: 294, centerX: 0, ...options });
    const { width } = this;
    picture(this, { under: true, src: 'active/title_bg.png', slice: '54,20,20,20', width, height: 294 });
    label(this, { look: 'value', size: 27, text: title, width, height: 52, ...centred });
    this.btnRank = this.sign('active/royale_rank.png');
  }

  /** A button on the title, from the right. */
  sign(src: string): Button {
    return button(this, { skin: src, width: 58, height: 58, right: 10 + 64 * this.signs++, y: -8 });
  }

  /** `own` is what the player himself has reached. */
  setInfo(all: readonly Leader[], { own = '', view }: { own?: string; view?: (one: Leader) => void } = {}): void {
    this.rows.clear();
    for (const one of all.slice(0, podium)) new RankElement(this.rows, this.width - 32, one, view && (() => view(one)));
    this.nothing.visible = !all.length;
    this.ownTxt.text = all.length ? own : '';
  }
}

/** Not a placeholder for a place that nobody holds yet. */
export const isTaken = ({ dicelist }: { dicelist: readonly number[] }): boolean => dicelist.length !== 1 || dicelist[0] !== -1;
