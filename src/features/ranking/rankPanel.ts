import { ItemNumGrid, norTabs, TitleBasePanel } from '../../common';
import { label, list, markup, Node, picture, type Row } from '../../engine';
import { ColorEnum, Locale, t } from '../../tables';
import { CoordinationElement, ScoreElement } from './rows';

/** One board with the player's own place below. Emits '.click' with the id of a player whose picture is tapped. */
export class RankingContainer<Entry> extends Node {
  private readonly ground = picture(this, {
    src: 'library/centerbg2.png',
    slice: '20,20,20,20',
    x: 12,
    y: 104,
    width: 632,
    height: 866,
  });
  private readonly rows;
  private readonly nothing = label(this.ground, { look: 'heading', text: t('暂无记录'), centerX: 0, centerY: 0 });
  private readonly placeTxt = markup(this, { look: 'value', x: 32, y: 982, height: 40, valign: 'middle' });
  protected readonly score = new ItemNumGrid(this, { x: 484, y: 986, width: 140, visible: false });

  constructor(row: new (parent: Node) => Row<Entry>, icon?: string) {
    super();
    if (icon) this.score.iconName = icon;
    this.rows = list<Entry>(this.ground, {
      x: 12,
      y: 12,
      width: 608,
      height: 842,
      space: 8,
      row: (parent) => {
        const element = new row(parent);
        element.on('.click', (uid: number) => this.emit('.click', uid));
        return element;
      },
    });
  }

  /** `place` is 0 for a player who is not on the board; `score` is left out where there is none to show. */
  setInfo(entries: Entry[], place: number, score?: string | number): void {
    this.rows.items = entries;
    this.nothing.visible = !entries.length;
    this.placeTxt.text = Locale.getHtmlString('我的排名', [ColorEnum.COLOR_GREEN_TEXT, place > 0 ? place : t('未上榜')]) ?? '';
    this.score.visible = score !== undefined;
    this.score.value = score ?? '';
  }
}

export class BattleRankPanel extends TitleBasePanel {
  readonly norTab = norTabs(this.body, { width: 656, height: 1040, tabY: 40 });
  readonly crown = new RankingContainer(ScoreElement, 'library/icon_crown.png');
  readonly trophy = new RankingContainer(ScoreElement, 'library/icon_cup.png');
  readonly coor = new RankingContainer(CoordinationElement);

  constructor() {
    super({ height: 1040, title: t('fun_name_102') });
    this.norTab.addTab(t('皇冠排行'), this.crown);
    this.norTab.addTab(t('奖杯排行'), this.trophy);
    this.norTab.addTab(t('fun_name_103'), this.coor);
  }
}
