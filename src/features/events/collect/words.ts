/*
 * Lets the player trade sets of collected words for prize boxes. A COLLECT_WORDS_INFO reply fills
 * the shared `words` store, the worker hands that store to the panel, and the rows read the held
 * counts from it while they draw, so it must be filled before the list gets its items. Taps travel
 * the other way: a row emits them on the panel together with its box, and the worker answers with
 * a request, a question or a message. Counts and remaining exchanges are not changed locally; they
 * change when the next info reply replaces them.
 */
import {
  Alert,
  addMsg,
  CloseType,
  durationToTheMinute,
  entityOf,
  gotoFunction,
  type Item,
  onAccepted,
  PackageGrid,
  richText,
  setComponentRed,
  showArticleTip,
  showHtmlAlert,
} from '../../../common';
import { ActivityGraphWorker, activityModule, PicturePanel } from '../../../common/eventWindow';
import { button, checkBox, label, list, markup, Node, picture, type Row, row, scroll } from '../../../engine';
import { bindReplies, by, ClientObject, send } from '../../../model';
import { type Message, type Reply, WordReminder } from '../../../protocol';
import { ColorEnum, Locale, t } from '../../../tables';

type Box = Message<'CollectBox'>;
const fightPage = 2;

/** Words that chests drop, and the boxes that whole phrases buy. */
export class CollectWordsData extends ClientObject {
  /**
   * Kept sorted by `order`, which is also the sequence of the rows in the panel.
   */
  box: Box[] = [];
  endtime = 0;
  /**
   * Number held of each word, keyed by word id. An id that is absent counts as 0.
   */
  private held = new Map<number, number>();

  /**
   * Replaces the whole state, so a word that the new reply leaves out falls back to 0. The spread
   * sorts a copy and leaves the array of the reply in its own order.
   */
  setInfo({ box, word, endtime }: Reply<'COLLECT_WORDS_INFO'>): void {
    this.box = [...box].sort(by(({ order }) => order));
    this.held = new Map(word.map(({ id, num }) => [id, num]));
    this.endtime = endtime;
  }

  countOf(id: number): number {
    return this.held.get(id) ?? 0;
  }

  /**
   * True when each needed word is held in sufficient number. With 2 and 1 needed and 2 and 0 held,
   * the second word fails (0 >= 1) and so does the box. A box that needs no words passes.
   */
  checkItemNumAchieve({ exchangeword }: Box): boolean {
    return exchangeword.every(({ id, num }) => this.countOf(id) >= num);
  }

  /** Whether the box can be bought and the player wants to be reminded of it. */
  hasTip(box: Box): boolean {
    return box.num > 0 && box.status === WordReminder.on && this.checkItemNumAchieve(box);
  }
}

const words = bindReplies(new CollectWordsData(), { COLLECT_WORDS_INFO: (data, reply) => data.setInfo(reply) });

/** A word that a phrase needs; grey until there are enough of it. */
function addWord(parent: Node, word: Item, held: number): void {
  // A word without `num` needs 0 of itself, so it shows as complete whatever is held.
  const { num = 0 } = word;
  const isEnough = held >= num;
  const place = new Node(parent, { width: 86, height: 108 });
  const tile = picture(place, { src: entityOf(word).article?.iconUrl, width: 86, height: 86, alpha: isEnough ? 1 : 0.6 });
  tile.grey = !isEnough;
  tile.on('tap', () => showArticleTip(word));
  const color = isEnough ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_WHITE;
  const text = Locale.getHtmlString('数量总数量', [color, held, num]) ?? '';
  markup(place, { look: 'caption', text, y: 82, width: 86, align: 'center' });
}

/** A set of words with its box. Emits its taps on `target`. */
class CollectWordsElement extends Node implements Row<Box> {
  constructor(
    parent: Node,
    private readonly target: Node,
  ) {
    super(parent, { width: 632, height: 176 });
  }

  show(box: Box): void {
    // The row is rebuilt from nothing for each box; without this the parts of the box shown before
    // would stay beneath the new ones.
    this.clear();
    const { num, status, exchangeword } = box;
    const isSoldOut = num === 0;
    picture(this, { src: 'collectword/row_bg.png' });
    const left = richText('剩余兑换', num, isSoldOut ? ColorEnum.COLOR_RED_TEXT : ColorEnum.COLOR_GREEN_TEXT);
    markup(this, { look: 'amount', text: left, x: 22, y: 13, height: 38, valign: 'middle' });
    const needed = scroll(this, { x: 14, y: 54, width: 346, height: 108, horizontal: true });
    const line = row(needed.content);
    for (const word of exchangeword) addWord(line, word, words.countOf(word.id));
    picture(this, { src: 'collectword/becomes.png', x: 362, y: 84 });
    const prize = new PackageGrid(this, { x: 408, y: 62, width: 90, height: 90 });
    if (box.box) prize.setInfo(box.box);
    prize.showTip = true;
    // A sold-out row ends here, without check box or button, so it has nothing left that could
    // emit a tap.
    if (isSoldOut) {
      picture(this, { src: 'collectword/have_get.png', x: 500, y: 68 });
      return;
    }
    const hint = checkBox(this, {
      text: t('兑换提醒'),
      textLook: 'amount',
      checked: status === WordReminder.on,
      right: 20,
      y: 11,
      scale: 0.9,
    });
    // Passes the box but not the new tick. The request carries just the box id, and the tick is
    // drawn from `status` again once the list has been reloaded.
    hint.on('change', () => this.target.emit('.collect.words.hint.click', box));
    const btn = button(this, { look: 'yellow-small', text: t('兑换'), x: 508, y: 80, width: 112, height: 54 });
    btn.grey = !words.checkItemNumAchieve(box);
    btn.on('tap', () => this.target.emit('.collect.words.exchange.click', box));
    // The red mark needs the reminder as well as the words: a button can be in full colour and
    // still have no mark.
    setComponentRed(btn, words.hasTip(box), 0.8);
  }
}

class CollectWordsPanel extends PicturePanel {
  /**
   * Field initialisers run after `super()` has returned, so `this.body` already exists here.
   */
  private readonly timeTxt = markup(this.body, { look: 'value', width: 680, y: 224, align: 'center' });
  private readonly boxes;

  constructor() {
    super({
      background: 'collectword_bg.png',
      closeType: CloseType.shade,
      help: { title: '新年集字活动说明', rules: ['新年集字活动说明内容'] },
    });
    const place = { x: 24, y: 266, width: 632, height: 576, space: 12 };
    // The panel passes itself as the target of the rows, because that is where the worker listens
    // for their events.
    this.boxes = list<Box>(this.body, { ...place, row: (parent) => new CollectWordsElement(parent, this) });
    const note = { look: 'caption', x: 30, width: 620, bottom: 34, align: 'center', overflow: 'shrink' } as const;
    label(this.body, { ...note, text: t('集字结束奖励处理') });
  }

  setInfo({ box, endtime }: CollectWordsData): void {
    this.boxes.items = box;
    // Divides by 1000 and rounds down, so 90500 becomes 90. The text is written here and nowhere
    // else, so it stands still between two info replies.
    this.timeTxt.text = richText('活动倒计时', durationToTheMinute(Math.floor(endtime / 1000)));
  }
}

class CollectWordsGraphWorker extends ActivityGraphWorker<CollectWordsPanel, 'COLLECT_WORDS_INFO'> {
  constructor(panel: CollectWordsPanel) {
    super('CollectWordsGraphWorker', panel, 'COLLECT_WORDS_INFO', { refusal: 'told' });
    this.onInfo(() => panel.setInfo(words));
    this.onClaim('COLLECT_WORDS_EXCHAGNE', { showsFirst: true });
    // An accepted change of the reminder reloads the info, which redraws the tick and the red mark
    // from the new `status`.
    onAccepted(this, 'COLLECT_WORDS_EXCHAGNE_HINT', () => this.ask());
    panel.on('.collect.words.exchange.click', (box: Box) => this.onExchange(box));
    panel.on('.collect.words.hint.click', ({ boxid: id }: Box) => send('COLLECT_WORDS_EXCHAGNE_HINT', { id }));
  }

  /**
   * Sold out is tested first, so a player who has enough words for an empty box gets the message
   * and no question. After that, enough words lead to a confirmation and too few to an offer to go
   * and get more.
   */
  private onExchange(box: Box): void {
    if (box.num === 0) addMsg(t('已兑完'));
    else if (words.checkItemNumAchieve(box)) {
      const name = entityOf(box.box ?? {}).article?.name ?? '';
      const confirm = () => send('COLLECT_WORDS_EXCHAGNE', { id: box.boxid });
      showHtmlAlert(richText('确定兑换提示', name, ColorEnum.COLOR_ORANGE_TEXT), { flag: Alert.CONFIRM_CANCEL, confirm });
    } else {
      const confirm = () => {
        gotoFunction(fightPage);
        this.base.closePanel();
      };
      showHtmlAlert(richText('数量不足兑换提示', '', ColorEnum.COLOR_ORANGE_TEXT), {
        names: [t('去获取')],
        closeType: CloseType.button,
        confirm,
      });
    }
  }
}

export default activityModule({
  pictures: ['collectword_bg.png'],
  panel: () => new CollectWordsPanel(),
  worker: (panel) => new CollectWordsGraphWorker(panel),
  releasesOnClose: true,
});
