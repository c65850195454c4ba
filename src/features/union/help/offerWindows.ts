/*
 * Builds the three windows a player goes through to offer a dice swap. DiceChangeAlert shows the
 * swap coins and, per quality tab, the dice that can be asked for; a picked die is previewed and
 * then handed on together with its coin. ChangeSelectDiceAlert takes such a pair and collects one
 * to three dice to give away, and ChangeDiceConfirmAlert shows both sides once more. None of them
 * sends anything: each reports through the callback given to its constructor and then closes, so
 * the caller links the steps.
 */
import { addMsg, CloseType, EmptyNote, ItemViewNumGrid, norTabs, paper, StageClosePanel, showRules } from '../../../common';
import { button, label, list, markup, Node, picture, row } from '../../../engine';
import { type DiceEntity, diceList } from '../../../model';
import { Quality } from '../../../protocol';
import { ColorEnum, DataBase, Locale, t } from '../../../tables';
import { recess } from '../cells';
import type { ExchangeCoin, UnionHelpList } from '../model/help';
import { ChangeDiceElement, diePicture, idsOf, ownedIcon, swapSides } from './cells';
import { previewDie } from './requestWindows';

/**
 * The order is shared by the tabs and the coins above them, and showDice turns the selected tab
 * index back into a quality through it: index 1 means epic.
 */
const qualities = [Quality.legendary, Quality.epic, Quality.rare, Quality.normal];
/**
 * Only the length counts: three entries make three places for dice to give away.
 */
const slots = [0, 1, 2];

/**
 * The amounts in the third entry are fixed text, while the windows work with coin.exchangenum, so
 * a changed exchange rate has to be edited here too.
 */
const rules = [
  '1.交换骰子的双方都需要有同品质的交换币',
  '2.各品质交换币可交换的数量',
  '传说：1换1、史诗：10换10、稀有：50换50、普通：250换250',
  '3.在交换请求未完成或未清掉前，你不能再次发起请求交换，只能取消本次交换后，再发起请求交换',
  '4.请求交换操作完成后，系统将会暂时扣除即将换出的骰子和一个交换币',
  '5.未成功交换的请求信息只会保留8小时。8小时后，会返还骰子和交换币，并清除掉本次请求信息',
  '6.交换成功后：双方都会扣除一个交换币，并且交换到自己想要的骰子',
];

/**
 * Shared by both dice lists; each adds its own y and height. In a recess 600 wide, x 20 and width
 * 560 leave 20 free on either side.
 */
const diceArea = { columns: 4, spaceX: 10, space: 10, x: 20, width: 560 };

/** The first step of an offer: which die does the player want? */
export class DiceChangeAlert extends StageClosePanel {
  private readonly tabs = norTabs(this.body, { y: 66, width: 656, buttonWidth: 144, buttonHeight: 50, size: 22, space: 8 });
  private readonly coins = row(this.body, { space: 42, centerX: 12, y: 138 });
  private readonly area = new Node(recess(this.body, { x: 28, y: 226, width: 600, height: 610 }), { width: 600, height: 610 });
  private readonly footer = markup(this.body, { look: 'caption', x: 28, bottom: 28, width: 540, height: 56, wrap: true });
  private info: UnionHelpList | undefined;

  constructor(private readonly choose: (die: DiceEntity, coin: ExchangeCoin) => void) {
    super({ height: 930, title: t('交换骰子'), closeType: CloseType.both });
    this.footer.restyle({ align: 'center', valign: 'middle', overflow: 'shrink' });
    // The tab pages stay empty nodes, because the tabs draw into one shared area, which showDice
    // refills.
    for (const quality of qualities) this.tabs.addTab(t(`dice_qulity_name_${quality}`), new Node());
    const about = { text: t('可使用交换币与玩家交换骰子'), centerX: 0, y: 188 };
    label(this.body, { look: 'caption', ...about });
    const explain = () => showRules('交换说明', rules);
    button(this.body, { skin: 'library/btn_help.png', right: 26, bottom: 32, onTap: explain });
    this.tabs.on('.select', this.showDice, this);
  }

  refresh(info: UnionHelpList): void {
    this.info = info;
    this.coins.clear();
    for (const quality of qualities) {
      const coin = info.coinOf(quality);
      new ItemViewNumGrid(this.coins, { width: 110 }).setInfo({ id: coin?.articleid, num: coin?.articlenum });
    }
    this.showDice();
  }

  private showDice(): void {
    const quality = qualities[this.tabs.selectIndex];
    const coin = this.info?.coinOf(quality);
    // Before refresh has supplied info there is no coin, so a tab selected that early draws
    // nothing.
    if (!coin) return;
    this.area.clear();
    this.footer.text =
      Locale.getHtmlString('使用交换币交换骰子数量', [
        ColorEnum.COLOR_GREEN_TEXT,
        DataBase.getElementById('article', coin.articleid)?.name ?? '',
        ColorEnum.COLOR_GREEN_TEXT,
        coin.exchangenum,
        t(`dice_qulity_name_${quality}`),
      ]) ?? '';
    // Without a coin left the dice are not listed at all, but the footer above has already stated
    // the rate.
    if (!coin.articlenum) {
      new EmptyNote(this.area, `${t('你需要先去获得交换币')}\n${t('可通过活动获得')}`);
      return;
    }
    const items = diceList.getDiceChangeList(quality);
    if (!items.length) new EmptyNote(this.area, t('暂无可请求交换的骰子'));
    const place = { ...diceArea, y: 4, height: 600 };
    const cells = list<DiceEntity>(this.area, { ...place, row: (parent) => new ChangeDiceElement(parent), items });
    // The handler keeps the coin this tab was drawn with, so the die and the coin passed to choose
    // belong together.
    cells.on('pick', (die: DiceEntity) =>
      previewDie(die, () => {
        this.choose(die, coin);
        this.closePanel();
      }),
    );
  }
}

/** The second step of an offer: which dice does the player put up? */
export class ChangeSelectDiceAlert extends StageClosePanel {
  /**
   * Slots by position, undefined where free. Filled through map and not left as holes, because
   * indexOf(undefined) in choose skips holes and would find no free slot.
   */
  private readonly selectArr: (DiceEntity | undefined)[] = slots.map(() => undefined);
  private readonly ground = paper(this, { y: 66, insetX: 56, insetY: 626 });
  private readonly slots = row(this.ground, { space: 65, centerX: 0, y: 190 });
  private readonly cells;

  constructor(wanted: DiceEntity, coin: ExchangeCoin, offer: (offered: DiceEntity[]) => void) {
    super({ height: 930, title: t('交换骰子'), closeType: CloseType.both });
    const line = row(this.ground, { space: 10, align: 'middle', centerX: 0 });
    label(line, { look: 'paper', size: 25, text: t('你将换得的骰子：') });
    diePicture(line, ownedIcon(wanted), { size: 120 });
    label(this.ground, { look: 'paper', size: 25, text: t('你将换出其中一个骰子：'), centerX: 0, y: 128 });
    const confirm = () => {
      // Drops the free slots but keeps slot order: [first, undefined, third] is offered as [first,
      // third].
      const offered = this.selectArr.filter((die) => !!die);
      if (!offered.length) {
        addMsg(t('你至少需要选择一个换出的骰子'));
        return;
      }
      offer(offered);
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('交换'), centerX: 0, y: 386, onTap: confirm });

    const items = diceList.getDiceChangeOutList(wanted.diceid, coin.quality, coin.exchangenum);
    const title = items.length ? '选择你想换出的骰子：' : '你没有达成条件的骰子进行交换';
    const ground = recess(this.body, { x: 28, y: 472, width: 600, height: 394 });
    label(ground, { look: 'value', text: t(title), centerX: 0, y: items.length ? 12 : 170 });
    // Reads selectArr anew at each call and compares ids, so a row can learn its present state
    // whenever it asks.
    const isChosen = (diceid: number) => this.selectArr.some((die) => die?.diceid === diceid);
    const place = { ...diceArea, y: 48, height: 338 };
    this.cells = list<DiceEntity>(ground, { ...place, row: (parent) => new ChangeDiceElement(parent, isChosen), items });
    this.cells.on('pick', (die: DiceEntity) => this.choose(die));
    const note = Locale.getHtmlString('你需要选择1-3个骰子', [ColorEnum.COLOR_GREEN_TEXT]);
    markup(this.body, { look: 'caption', text: note, centerX: 0, bottom: 26 });
    this.showSlots();
  }

  /** Fills the first free slot, or frees the one that holds the die. */
  private choose(die: DiceEntity): void {
    const held = this.selectArr.findIndex((one) => one?.diceid === die.diceid);
    // With slots [a, b, c], picking b again gives [a, undefined, c], and the next new die goes to
    // index 1, not to the end.
    const slot = held < 0 ? this.selectArr.indexOf(undefined) : held;
    // Three other dice are already chosen, so a fourth pick changes nothing until a slot is freed.
    if (slot < 0) return;
    this.selectArr[slot] = held < 0 ? die : undefined;
    this.showSlots();
    // The choice is kept outside the list's items, so the list has to be told that its rows need
    // drawing again.
    this.cells.refresh();
  }

  private showSlots(): void {
    this.slots.clear();
    for (const die of this.selectArr) {
      const slot = picture(this.slots, { src: 'diceres/dice_bg.png', slice: '15,15,15,15', width: 96, height: 96 });
      if (!die) continue;
      // A 120 picture in a 96 slot: x -12 spreads the extra 24 evenly left and right, while y -18
      // lifts it 6 above centre.
      diePicture(slot, ownedIcon(die), { size: 120, x: -12, y: -18 });
      // A die shown here is held in a slot, so choose takes the freeing branch.
      slot.on('tap', () => this.choose(die));
    }
  }
}

/** Asks once more before the dice and the coin are set aside for the offer. */
export class ChangeDiceConfirmAlert extends StageClosePanel {
  constructor(wanted: DiceEntity, coin: ExchangeCoin, offered: DiceEntity[], confirm: () => void) {
    super({ height: 430, title: t('提示'), closeType: CloseType.both });
    const count = coin.exchangenum;
    swapSides(
      this.body,
      { titles: ['您将得到：', '您将换出：'], one: wanted.diceid, others: idsOf(offered), count },
      { y: 90, width: 608 },
    );
    const answer = () => {
      confirm();
      this.closePanel();
    };
    button(this.body, { look: 'yellow', text: t('确定'), centerX: 0, bottom: 40, onTap: answer });
  }
}
