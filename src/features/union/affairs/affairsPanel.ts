/*
 * Draws the window of the union's affairs: a log and a list of applications, each on a tab of its
 * own. Both lists share one base that creates the rows and shows a note when there are none. Data
 * comes in through `setInfo` and reaches a row through `show`. Taps on an application leave as
 * events of the list itself, so listeners never deal with single rows.
 */
import {
  addMsg,
  avatarIcon,
  CloseType,
  cardBadge,
  changeTimeToDateFormat,
  EmptyNote,
  htmlTransform,
  norTabs,
  rankIcon,
  StageClosePanel,
  setComponentRed,
  trophyPlate,
} from '../../../common';
import { button, label, list, markup, Node, picture, type Row } from '../../../engine';
import type { Message } from '../../../protocol';
import { ColorEnum, t } from '../../../tables';
import { NameLine, recess } from '../cells';
import type { ApplyVo } from '../model/unions';

type Transaction = Message<'TransactionRecord'>;

const width = 609;
const height = 850;
/** The types of record whose headline is red, such as a departure or a demotion. */
const setbacks = [1, 2, 5, 6];

/** A card with a headline. */
class HeadlineCard extends Node {
  /**
   * Left empty here. A log row fills it anew for each record, an application row once in its
   * constructor.
   */
  protected readonly titleTxt;

  constructor(parent: Node, cardHeight: number) {
    super(parent, { width, height: cardHeight });
    picture(this, { src: 'union/legion_bg_1.png', slice: '14,14,14,14', width, height: cardHeight });
    const band = recess(this, { x: 8, y: 8, width: width - 16, height: 46 });
    this.titleTxt = label(band, { look: 'amount', width: width - 16, height: 44, align: 'center', valign: 'middle' });
  }
}

/** Something that happened in the union. */
class ThingsElement extends HeadlineCard implements Row<Transaction> {
  /**
   * Field initialisers run after `super` returns, so the ground and the headline are already there
   * when these texts are added.
   */
  private readonly text = markup(this, { look: 'amount', x: 20, y: 58, width: width - 40, height: 58, wrap: true });
  private readonly timeTxt = label(this, { look: 'small', right: 22, bottom: 14 });

  constructor(parent: Node) {
    super(parent, 150);
    this.text.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
  }

  show({ title, translaten, type, time }: Transaction): void {
    this.titleTxt.text = title;
    // A record of type 5 gets a red headline, one of type 3 a green one; a type that is not listed
    // counts as good news.
    this.titleTxt.color = setbacks.includes(type) ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_GREEN_TEXT;
    this.text.text = htmlTransform(translaten);
    this.timeTxt.text = changeTimeToDateFormat(time, 'YYYY-MM-dd');
  }
}

/** An application to join. Emits '.agree.apply', '.refuse.apply' and '.union.player.info'. */
class AffairsElement extends HeadlineCard implements Row<ApplyVo> {
  private readonly photo = picture(this, { x: 22, y: 74, width: 110, height: 110, fit: 'grow' });
  /**
   * A name takes up at most 200, so it ends by 352. The level badge starts 10 further on and is 46
   * wide, which ends it near 408, clear of the rank picture at 470.
   */
  private readonly title = new NameLine(this, { x: 152, y: 70, longest: 200 });
  private readonly rank = picture(this, { x: 470, y: 58, width: 62, height: 62, fit: 'inside' });
  private readonly card = picture(this, { x: 536, y: 68, width: 58, height: 42, fit: 'inside' });
  private readonly trophyTxt = trophyPlate(this, { x: 158, y: 144 });
  private vo: ApplyVo | undefined;

  constructor(parent: Node, target: Node) {
    super(parent, 200);
    this.titleTxt.text = t('申请加入军团');
    // Returns a handler instead of emitting at once, so `this.vo` is read at the moment of the
    // tap. A row that has since been given another application therefore reports the new one.
    const tell = (type: string) => () => target.emit(type, this.vo);
    this.photo.on('tap', tell('.union.player.info'));
    button(this, { look: 'red-small', text: t('拒绝'), x: 312, y: 136, width: 134, height: 50, onTap: tell('.refuse.apply') });
    button(this, { look: 'blue-small', text: t('同意'), x: 458, y: 136, width: 134, height: 50, onTap: tell('.agree.apply') });
  }

  show(vo: ApplyVo): void {
    // Must change together with what is drawn: the buttons send this object, and a stale one would
    // accept or refuse the wrong player.
    this.vo = vo;
    this.photo.src = avatarIcon(vo.photo);
    this.title.setInfo(vo.playername, vo.level);
    this.rank.src = rankIcon(vo.rank);
    this.card.src = cardBadge(vo.monthlycard, vo.monthlycardbig);
    this.trophyTxt.text = vo.trophy;
  }
}

/** A list with a note for when it is empty. */
class AffairsList<T> extends Node {
  private readonly rows;
  private readonly nothing;

  constructor(nothing: string, row: (parent: Node, target: Node) => Row<T>) {
    super(null, { width: 656, height });
    // The list supplies just the parent, and the wrapper adds this node as the target of the row's
    // events. An x of 24 about centres the rows: (656 - 609) / 2 is 23.5.
    this.rows = list<T>(this, { x: 24, width, height, space: 10, row: (parent) => row(parent, this) });
    // Translated here, so subclasses pass the bare key.
    this.nothing = new EmptyNote(this, t(nothing));
  }

  setInfo(items: T[]): void {
    this.rows.items = items;
    this.nothing.visible = items.length === 0;
  }
}

/** The union's log. */
export class ThingsPanel extends AffairsList<Transaction> {
  constructor() {
    super('暂无事务记录', (parent) => new ThingsElement(parent));
  }
}

/** The applications to join. */
export class AffairsPanel extends AffairsList<ApplyVo> {
  constructor() {
    super('暂无申请入团记录', (parent, target) => new AffairsElement(parent, target));
  }
}

/** The window with the log and the applications as its tabs. */
export class AffairsContainer extends StageClosePanel {
  readonly things = new ThingsPanel();
  readonly applications = new AffairsPanel();
  private readonly tabs = norTabs(this.body, { y: 62, width: 656, height, buttonWidth: 250, buttonHeight: 54, space: 24 });

  constructor() {
    super({ height: 1010, title: t('团务'), closeType: CloseType.both });
    this.tabs.container.y = 72;
    // The order of these calls fixes the indexes used below: 0 is the log, 1 the applications.
    this.tabs.addTab(t('事务记录'), this.things);
    this.tabs.addTab(t('申请列表'), this.applications);
    this.tabs.on('.cancel', () => addMsg(t('只有团长或副团长职务才可查看申请列表')));
  }

  /** Opens at the log, which is asked for again. */
  setInfo(isOfficer: boolean): void {
    // The log is opened before the other tab is disabled, so somebody who has lost the office is
    // not left on the applications from an earlier visit.
    this.tabs.open(0);
    this.tabs.disableTab(1, !isOfficer);
  }

  setTip(hasApplications: boolean): void {
    // The button is sure to exist, since the constructor has added both tabs.
    setComponentRed(this.tabs.getBtn(1)!, hasApplications, 0.8);
  }
}
