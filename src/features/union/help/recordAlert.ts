/*
 * Lists past gifts and swaps as cards in a scrolling window, in the order the records arrive. For
 * each record, drawRecord looks up its type in looks, which supplies the title, an optional colour
 * and a fill function; fill then puts the dice and coins concerned into a row through addDice and
 * addAmount. A new kind of record needs an entry in looks, not a change to the drawing.
 */
import { CloseType, EmptyNote, StageClosePanel } from '../../../common';
import { column, label, markup, Node, picture, row, scroll } from '../../../engine';
import { HelpRecordType, type Message } from '../../../protocol';
import { ColorEnum, DataBase, Locale, t } from '../../../tables';
import { recess } from '../cells';

type ExchangeRecord = Message<'ExchangeRecord'>;
type Copies = Message<'Exchangedice'>;

const width = 610;

/** A die or a coin with its count. */
function addAmount(parent: Node, src: string | undefined, num: number): void {
  const cell = new Node(parent, { width: 96, height: 108 });
  picture(cell, { src, x: 3, y: -10, width: 90, height: 90, fit: 'grow' });
  label(cell, { look: 'value', text: `×${num}`, width: 96, y: 76, align: 'center' });
}

/**
 * Draws nothing when the record carries no copies, so the fill functions can pass optional fields
 * straight on.
 */
const addDice = (parent: Node, copies: Copies | undefined) =>
  copies && addAmount(parent, DataBase.getElementById('dice', copies.diceid)?.article?.iconUrl, copies.num);

interface RecordLook {
  title: string;
  color?: string;
  fill: (line: Node, record: ExchangeRecord) => void;
}

const caption = (parent: Node, text: string) => label(parent, { look: 'value', text: t(text) });

const looks: Record<number, RecordLook | undefined> = {
  [HelpRecordType.gift]: { title: '你获得了x的捐赠', fill: (line, { diceget }) => addDice(line, diceget) },
  [HelpRecordType.swap]: {
    title: 'x和你交换了骰子',
    fill(line, { diceget, diceout }) {
      caption(line, '换得:');
      addDice(line, diceget);
      new Node(line, { width: 30 });
      caption(line, '换出:');
      addDice(line, diceout);
    },
  },
  [HelpRecordType.expired]: {
    title: '你的交换请求已经超时',
    color: ColorEnum.COLOR_RED_TEXT,
    // What comes back may be several stacks of dice, and the coin is drawn only when aid is not 0.
    fill(line, { dicesend, aid, anum }) {
      caption(line, '已退回:');
      for (const copies of dicesend) addDice(line, copies);
      if (aid) addAmount(line, DataBase.getElementById('article', aid)?.iconUrl, anum);
    },
  },
};

function drawRecord(parent: Node, record: ExchangeRecord): void {
  const look = looks[record.type];
  // A type without an entry gets no card; the others are still drawn.
  if (!look) return;
  const ground = picture(parent, { src: 'union/legion_bg_1.png', slice: '14,14,14,14', width, height: 174 });
  const band = recess(ground, { x: 6, y: 6, width: width - 12, height: 44 });
  const text = Locale.getHtmlString(look.title, [ColorEnum.COLOR_YELLOW_TEXT, record.playername]);
  const title = markup(band, { look: 'amount', text, color: look.color, width: width - 12, height: 42 });
  title.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
  // The band ends at 6 + 44 = 50, so the row at 58 leaves a gap of 8; its cells, 108 high, end at
  // 166 of the card's 174.
  look.fill(row(ground, { align: 'middle', space: 8, centerX: 0, y: 58 }), record);
}

/** What help and swaps have brought the player. */
export class DiceRecordAlert extends StageClosePanel {
  constructor(records: ExchangeRecord[]) {
    super({ height: 830, title: t('互助记录'), closeType: CloseType.both });
    const area = scroll(this.body, { x: 23, y: 70, width, height: 728 });
    const rows = column(area.content, { space: 10 });
    for (const record of records) drawRecord(rows, record);
    if (!records.length) new EmptyNote(this.body, t('暂无记录'));
  }
}
