/*
 * Draws two kinds of ranking row and the window that lists them. The window passes a row factory
 * to its list and hands over the entries in `setInfo`; each row then fills itself in `show`. A row
 * empties its inner box there and builds the contents anew from the entry, so nothing of the
 * previous player stays behind. The card's backgrounds and dice are made once and kept.
 */
import { box, button, label, list, markup, Node, picture, type Row, row, stage } from '../engine';
import { ColorEnum, Locale, t } from '../tables';
import { avatarIcon, DetailLabel, LineUpRow, TitleBasePanel } from '.';
import { highlight } from './highlight';
import { medal, nameLine, type Ranked } from './leaderBoard';

/** A figure with its name. */
export type Value = readonly [name: string, value: string | number];

export interface RankedLineUp extends Ranked {
  dicelist: number[];
  /** Above 0 for every awakened die. */
  diceawaken?: number[];
  /**
   * Any number but 0 puts the privilege mark on the player's picture.
   */
  loopvip?: number;
  /** In place of the one value of shorter boards. */
  values?: Value[];
}

/**
 * Shared by rows and list; the window's ground is 632 wide, which leaves 12 at either side.
 */
const width = 608;

/**
 * Sets no x on label or plate, so `parent` has to be a `row` that puts them side by side. The name
 * is translated here, so callers pass it untranslated.
 */
function addValue(parent: Node, [name, value]: Value): void {
  label(parent, { look: 'amount', text: t(name), height: 32, valign: 'middle' });
  const pill = picture(parent, { src: 'active/round_bg.png', slice: '0,17,0,17', width: 110, height: 32 });
  const centred = { align: 'center', valign: 'middle' } as const;
  label(pill, { look: 'good', text: value, width: 110, height: 30, ...centred, overflow: 'shrink' });
}

/** A player with his line-up below. */
export class RankedCard extends Node implements Row<RankedLineUp> {
  private readonly strip;
  /**
   * Five dice take 5 * 109 - 9 = 536, which fits the width of 608 from x 35.
   */
  private readonly lineUp = new LineUpRow(this, { x: 35, y: 108, size: 100, space: 9 });

  constructor(
    parent: Node,
    private readonly unit = '',
  ) {
    super(parent, { width, height: 230 });
    // Field initialisers run right after `super`, so the dice exist already and would be covered
    // without `under`.
    picture(this, { under: true, src: 'library/grid_bg_1.png', slice: '10,10,10,10', width, height: 230 });
    const head = picture(this, { src: 'library/rounded_rectangle.png', slice: '10,10,10,10', width, height: 80 });
    // A box of its own, so that clearing it leaves the head's picture in place.
    this.strip = box(head, { width, height: 80 });
  }

  show(one: RankedLineUp): void {
    const { strip } = this;
    strip.clear();
    medal(new Node(strip, { x: 2, y: 3 }), one.place, 72);
    picture(strip, { src: avatarIcon(one.photo), x: 78, y: 7, width: 66, height: 66, fit: 'grow' });
    // Only a missing list falls back to the single value; an empty one shows no figures.
    const values = one.values ?? [[this.unit, one.value] as const];
    nameLine(strip, one, { x: 154, height: 78, room: 130, hasLevel: !one.rank });
    const figures = box(strip, { right: 10, height: 80, width: 210 });
    values.forEach((value, i) => {
      // Two figures stand at y 5 and 41, a single one at 23, near the middle of the strip's 80.
      const line = row(figures, { right: 0, y: values.length > 1 ? 5 + i * 36 : 23, space: 6 });
      addValue(line, value);
    });
    if (one.loopvip) this.addPrivilege();
    this.lineUp.setInfo(one.dicelist, one.diceawaken ?? []);
  }

  /**
   * The mark sits in the strip and goes with the next `show`. The bubble hangs on the card itself,
   * so it stays until a tap on the stage destroys it.
   */
  private addPrivilege(): void {
    const mark = picture(this.strip, { src: 'active/loop_card.png', x: 128, y: 44, width: 36, height: 33 });
    mark.on('tap', () => {
      const bubble = new DetailLabel(this, { src: 'scene/cup_num_bg.png', x: 120, y: 80 });
      bubble.setInfo(t('尊贵魔力特权'));
      stage.once('tap', () => bubble.destroy(), bubble);
    });
  }
}

/** A player in one line, and what else there is to see of him. */
export class RankedStrip extends Node implements Row<Ranked> {
  private readonly content = box(this, { width, height: 96 });

  constructor(
    parent: Node,
    private readonly unit: string,
    private readonly view?: (one: Ranked) => void,
  ) {
    super(parent, { width, height: 96 });
  }

  show(one: Ranked, index: number): void {
    const { content, view } = this;
    content.clear();
    // The ground alternates with the position in the list, not with the place: index 0 and 2 take
    // picture 1, index 1 takes picture 2.
    picture(content, { src: `union/legion_bg_${1 + (index % 2)}.png`, slice: '20,20,20,20', width, height: 96 });
    medal(new Node(content, { x: 14, y: 10 }), one.place, 74);
    picture(content, { src: avatarIcon(one.photo), x: 102, y: 11, width: 74, height: 74, fit: 'grow' });
    nameLine(content, one, { x: 190, height: 54, room: 180, hasLevel: true });
    const text = highlight(this.unit, one.value);
    markup(content, { look: 'amount', text, x: 190, y: 50, height: 34, valign: 'middle' });
    if (view) button(content, { look: 'blue-small', text: t('查看'), right: 14, y: 26, onTap: () => view(one) });
  }
}

/** All players of a mode's ranking, and the own place below. */
export class RankingPanel<Entry extends Ranked> extends TitleBasePanel {
  private readonly ground = picture(this.body, {
    src: 'library/centerbg2.png',
    slice: '20,20,20,20',
    centerX: 0,
    y: 50,
    width: 632,
    height: 830,
  });
  private readonly rows;
  private readonly nothing = label(this.ground, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 0 });
  private readonly placeTxt = markup(this.body, { look: 'value', size: 27, x: 24, y: 894, height: 40, valign: 'middle' });
  private readonly own = row(this.body, { right: 22, y: 898, space: 6 });

  /**
   * `make` builds the rows, which should be as wide as `width`.
   */
  constructor(make: (parent: Node) => Row<Entry>) {
    super({ height: 960, title: t('fun_name_102') });
    this.rows = list<Entry>(this.ground, { x: 12, y: 13, width, height: 804, space: 8, row: make });
  }

  /** A place of 0 or less is none. */
  setInfo(entries: Entry[], ranking: number, values: readonly Value[]): void {
    this.rows.items = entries;
    this.nothing.visible = !entries.length;
    const place = ranking > 0 ? ranking : t('未上榜');
    this.placeTxt.text = Locale.getHtmlString('我的排名', [ColorEnum.COLOR_GREEN_TEXT, place]) ?? '';
    this.own.clear();
    // Without a place the values are left out too: a ranking of 0 shows just the text for
    // unranked.
    if (ranking > 0) for (const value of values) addValue(this.own, value);
  }
}

/** With line-ups and one figure. */
export class ScoreRankingPanel extends RankingPanel<RankedLineUp> {
  constructor(unit: string, entries: RankedLineUp[], ranking: number, score: number) {
    // The factory uses the parameter `unit`, since `this` can't be used before `super` returns.
    super((parent) => new RankedCard(parent, unit));
    this.setInfo(entries, ranking, [[unit, score]]);
  }
}
