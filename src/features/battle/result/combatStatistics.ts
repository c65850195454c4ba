/*
 * Compares how much damage each kind of dice did in a finished battle. The panel's setInfo hands a
 * record to each side's section, which sums the damage and gives its list one row per kind. A row
 * divides its own damage by that sum, read through a callback, so the section must know the sum
 * before its rows are shown. The winner's mark is the one thing that depends on both sides, so the
 * panel sets it on the sections itself.
 */
import { changeNumToPercent, progressBar, StageClosePanel } from '../../../common';
import { type Label, label, list, Node, type Picture, picture } from '../../../engine';
import { app } from '../../../framework';
import type { Message } from '../../../protocol';
import { ColorEnum, DataBase, t } from '../../../tables';

type Damage = Message<'Dicefightblood'>;

/** How one side fared in a battle. */
export interface CombatStaticsVo {
  playername: string;
  avatar: number;
  rank: number;
  /** The damage of each kind of the line-up. */
  fightblood: readonly Damage[];
  /** The player's lives at the end; without them neither side is marked as the winner. */
  life?: number;
}

const sectionWidth = 611;
const sectionHeight = 423;
const headHeight = 80;
/** Five of them fill the section. */
const rowHeight = 67;

/** One kind of dice and its share of all damage. */
export class CombatStatisticsGrid extends Node {
  private readonly bg = picture(this, {
    src: 'library/statistics_bg.png',
    slice: '0,10,0,10',
    width: sectionWidth,
    height: rowHeight,
  });
  private readonly touzi = picture(this, { x: 3, y: 4, width: 57, height: 57, fit: 'inside' });
  private readonly touziname = label(this, { look: 'emphasis', size: 20, x: 66, y: 8, width: 118, overflow: 'shrink' });
  private readonly touzigrade = label(this, { look: 'amount', size: 20, x: 66, y: 34 });
  private readonly pro = progressBar(this, { width: 300, centerX: 35, centerY: 0 });
  private readonly rate = label(this, {
    look: 'emphasis',
    size: 27,
    x: 503,
    width: 100,
    height: rowHeight,
    valign: 'middle',
    overflow: 'shrink',
  });

  /**
   * The sum comes as a function, not a number, because a section creates its list before setInfo
   * has worked the sum out.
   */
  constructor(
    parent: Node | null,
    private readonly total: () => number,
  ) {
    super(parent, { width: sectionWidth, height: rowHeight });
  }

  show({ diceid, level, diceawaken, fightblood }: Damage, index: number): void {
    const dice = DataBase.getElementById('dice', diceid);
    // A die without damage gets 0 outright, which also avoids 0 / 0 when the whole side did none.
    // With damages of 300 and 100 the sum is 400, and the shares are 0.75 and 0.25.
    const share = fightblood ? fightblood / this.total() : 0;
    // Rows 0, 2 and 4 have the strip behind them and the odd ones do not, which keeps neighbouring
    // rows apart.
    this.bg.visible = index % 2 === 0;
    // An awakened die has its own icon. A diceid that the table lacks falls back here and in the
    // name instead of throwing.
    this.touzi.src = (diceawaken > 0 ? dice?.awakenIcon : dice?.article?.iconUrl) ?? '';
    this.touziname.text = dice?.name ?? '';
    this.touzigrade.text = `LV.${level}`;
    this.pro.value = share;
    this.rate.text = changeNumToPercent(share, 2);
  }
}

/** One side: the player, and the damage of each of their dice. */
class CombatSection extends Node {
  /**
   * Open to the panel, which decides from the player's lives which side carries which mark.
   */
  readonly winlose: Picture;
  private readonly photoicon: Picture;
  private readonly roleName: Label;
  private readonly gradebg: Picture;
  private total = 0;
  /**
   * The list is 423 - 80 = 343 high: five rows of 67 and the four gaps of 2 between them fit
   * exactly.
   */
  private readonly list = list<Damage>(this, {
    y: headHeight,
    width: sectionWidth,
    height: sectionHeight - headHeight,
    space: 2,
    // The arrow function reads the field at the moment a row asks, so existing rows also see the
    // sum of a later setInfo.
    row: (parent) => new CombatStatisticsGrid(parent, () => this.total),
  });

  constructor(parent: Node, nameColor: string) {
    super(parent, { width: sectionWidth, height: sectionHeight, centerX: 0 });
    const { width, height } = this;
    picture(this, { src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height, under: true });
    const head = picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: headHeight });
    this.photoicon = picture(head, { x: 2, centerY: 0, width: 66, height: 66, fit: 'inside' });
    this.roleName = label(head, { look: 'heading', color: nameColor, x: 76, height: headHeight, valign: 'middle' });
    this.gradebg = picture(head, { width: 80, height: 80, centerY: 0, fit: 'inside' });
    this.winlose = picture(head, { right: 0, top: 0 });
  }

  setInfo({ playername, avatar, rank, fightblood }: CombatStaticsVo): void {
    // Comes before the list's items are set, since a row shown with the old sum would give wrong
    // shares. An empty line-up gives 0.
    this.total = fightblood.reduce((sum, one) => sum + one.fightblood, 0);
    this.list.items = [...fightblood];
    this.roleName.text = playername;
    this.photoicon.src = DataBase.getElementById('photo', avatar)?.iconUrl ?? '';
    this.gradebg.src = DataBase.getElementById('rank', rank)?.iconUrl ?? '';
    // The badge follows the end of the name, so the text must be set first. A name 120 wide puts
    // it at 76 + 120 + 2 = 198.
    this.gradebg.x = this.roleName.x + this.roleName.textWidth + 2;
  }
}

const marks = { won: 'library/statistics_win_01.png', lost: 'library/statistics_win_02.png' };

/** Shows how much damage each die did, for one side or both. */
export class CombatStatisticsPanel extends StageClosePanel {
  private readonly bg: Node;
  private readonly player: CombatSection;
  private readonly opponent: CombatSection;

  constructor() {
    super({ height: 1000, title: t('战斗统计') });
    this.bg = picture(this.body, { src: 'library/centerbg2.png', slice: '10,10,10,10', width: 637, height: 880, y: 75 });
    this.bg.centerX = 0;
    this.player = new CombatSection(this.bg, ColorEnum.COLOR_GREEN_TEXT);
    this.opponent = new CombatSection(this.bg, ColorEnum.COLOR_WHITE);
  }

  /**
   * At most one such panel is open at a time: while another one is, the call does nothing.
   */
  override openAlert(clear = false): void {
    if (!app.toppopUpManager.getAllPanels().some((panel) => panel instanceof CombatStatisticsPanel)) super.openAlert(clear);
  }

  setInfo(player: CombatStaticsVo, opponent?: CombatStaticsVo): void {
    this.player.setInfo(player);
    // A single section is centred in the ground, at (880 - 423) / 2 = 228.5. With two, they start
    // at 8 and at 8 + 423 + 8 = 439.
    this.player.y = opponent ? 8 : (this.bg.height - sectionHeight) / 2;
    this.opponent.visible = !!opponent;
    this.opponent.y = this.player.y + sectionHeight + 8;
    if (opponent) this.opponent.setInfo(opponent);
    const { life } = player;
    // Undefined and 0 differ: 0 means that the player lost, so the opponent gets the winning mark,
    // while undefined hides both marks below.
    const hasWon = life !== undefined && life > 0;
    for (const [section, wins] of [
      [this.player, hasWon],
      [this.opponent, !hasWon],
    ] as const) {
      section.winlose.visible = life !== undefined;
      section.winlose.src = wins ? marks.won : marks.lost;
    }
  }
}
