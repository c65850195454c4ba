/*
 * Lets the player enter a duel mode with a pool of fifteen dice, from the two entry buttons to the
 * start of the match. A tap on a button opens the selection window, filled with the dice of the
 * last info reply, and its confirmation stores the ids in the worker. Without a ticket the worker
 * sends the purchase first and the ids only once that is accepted, so the ids must be stored
 * before the purchase goes out. Accepted dice refresh the info and start the match; a refusal at
 * either step only refreshes the info.
 */
import {
  addMsg,
  CloseType,
  costButton,
  currencyEnough,
  DiceChoiceIcon,
  gotoRecharge,
  norTabs,
  onAccepted,
  paper,
  StageClosePanel,
} from '../../common';
import { type Asset, button, label, list, markup, Node, type Row } from '../../engine';
import { by, type DiceEntity, diceList, latest, send } from '../../model';
import { Quality } from '../../protocol';
import { AppConfig, ColorEnum, Locale, t } from '../../tables';
import { addPoster } from './blocks';
import { ModeModule } from './modeModule';
import { ModePanel } from './modePanel';
import { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';

/**
 * A function, so that BG_URL is read at each use and not when the module loads.
 */
const banner = () => `${AppConfig.BG_URL}ban_banner.jpg`;
const poolSize = 15;
/** Shown until the server names the price. */
const usualPrice = 10;
const columns = 5;
const caption = { look: 'paper', size: 25, x: 22, height: 36, valign: 'middle' } as const;
/** The qualities of the tabs; 0 stands for all. */
const qualities = [0, Quality.legendary, Quality.epic, Quality.rare, Quality.normal];

/**
 * The quality is negated so that the highest comes first; equal qualities go by their sort value,
 * and a die without table data counts as 0 in both.
 */
const byQuality = by<DiceEntity>(
  ({ dice }) => -(dice?.quality ?? 0),
  ({ dice }) => dice?.sort ?? 0,
);

/**
 * Serves both lists. The pool passes no predicate, so its dice are never marked; an empty place
 * arrives as undefined.
 */
class DieCell extends Node implements Row<DiceEntity | undefined> {
  private readonly icon = new DiceChoiceIcon(this, { x: 12, y: 22, width: 90, height: 90 });

  constructor(
    parent: Node,
    private readonly isChosen: (die: DiceEntity) => boolean = () => false,
  ) {
    super(parent, { width: 114, height: 116 });
  }

  show(die: DiceEntity | undefined): void {
    this.icon.setInfo(die);
    this.icon.select = !!die && this.isChosen(die);
  }
}

/** Picks the fifteen dice for the duel; a tap adds a die to the pool or takes it out. */
export class BanDiceSelectPanel extends StageClosePanel {
  private readonly ground = paper(this, { y: 76, insetX: 24, insetY: 110 });
  private readonly countTxt = markup(this.ground, { ...caption, y: 14 });
  private readonly pool = list<DiceEntity | undefined>(this.ground, {
    ...this.listPlace(52, 348),
    row: (parent) => new DieCell(parent),
  });
  private readonly tabs = norTabs(this.ground, {
    y: 456,
    width: this.ground.width,
    buttonWidth: 112,
    space: 8,
    buttonHeight: 44,
    size: 20,
  });
  private readonly owned = list<DiceEntity>(this.ground, {
    ...this.listPlace(514, 390),
    // Looks up this.chosen whenever a cell is shown, because toggle replaces the array instead of
    // changing it.
    row: (parent) => new DieCell(parent, ({ diceid }) => this.chosen.includes(diceid)),
  });
  private readonly btnEnter;
  private readonly hasTicket: boolean;

  constructor(
    /** Ids, since a new connection replaces all dice objects. */
    private chosen: number[],
    { hasTicket, price, confirm }: { hasTicket: boolean; price: number; confirm: (ids: number[]) => void },
  ) {
    super({ height: 1136, closeType: CloseType.both, title: t('选择骰子') });
    // Must be set before the first refresh below, which reads it to colour the button.
    this.hasTicket = hasTicket;
    const done = () => {
      confirm(this.chosen);
      this.closePanel();
    };
    const onTap = () => {
      // The count is checked before ticket and diamonds: 14 dice end in the message even for a
      // ticket holder, who otherwise skips the price check.
      if (this.chosen.length < poolSize) addMsg(t('骰子数量不足'));
      else if (hasTicket || currencyEnough('diamond', price, () => this.goShop())) done();
    };
    const place = { look: 'yellow', width: 240, centerX: 0, bottom: 14, onTap } as const;
    this.btnEnter = hasTicket
      ? button(this.ground, { ...place, text: t('游戏开始') })
      : costButton(this.ground, { ...place, text: t('确定报名'), currency: 'diamond', price });
    label(this.ground, { ...caption, text: t('选择你要带入的骰子'), y: 412 });
    // The nodes stay empty, since a tab only supplies its index, which refresh looks up in
    // qualities.
    for (const quality of qualities) this.tabs.addTab(t(`dice_qulity_name_${quality}`), new Node());
    this.tabs.on('.select', this.refresh, this);
    // One handler is enough: a die tapped in the pool is always a chosen one and so is taken out.
    for (const table of [this.pool, this.owned]) table.on('pick', this.toggle, this);
    this.refresh();
  }

  private listPlace(y: number, height: number) {
    // The width holds five cells and the four gaps between them: 5 * 114 + 4 * 5 = 590.
    return { x: 18, y, width: columns * 114 + 20, height, columns, spaceX: 5 };
  }

  private toggle(die: DiceEntity | undefined): void {
    if (!die) return;
    const { diceid } = die;
    // Compares ids, which outlive the dice objects. A sixteenth die is ignored without a message,
    // so the pool never exceeds fifteen.
    if (this.chosen.includes(diceid)) this.chosen = this.chosen.filter((id) => id !== diceid);
    else if (this.chosen.length < poolSize) this.chosen = [...this.chosen, diceid];
    this.refresh();
  }

  private refresh(): void {
    const { chosen } = this;
    const isFull = chosen.length === poolSize;
    const quality = qualities[this.tabs.selectIndex];
    const color = isFull ? ColorEnum.COLOR_GREEN_STROKE : ColorEnum.COLOR_RED_STROKE;
    this.countTxt.text = Locale.getHtmlString('已选择的骰子', [color, chosen.length, poolSize]) ?? '';
    // The list keeps fifteen entries whatever is chosen: with three dice, places 3 to 14 have no
    // id to look up.
    this.pool.items = Array.from({ length: poolSize }, (_, i) => diceList.getDiceById(chosen[i]));
    // The filter yields a new array, so the sort leaves the shared dice list in its own order.
    // Quality 0 lets every die through.
    this.owned.items = diceList.diceList.filter(({ dice }) => !quality || dice?.quality === quality).sort(byQuality);
    this.btnEnter.grey = !isFull && !this.hasTicket;
  }

  private goShop(): void {
    this.closePanel();
    gotoRecharge();
  }
}

class BanPanel extends ModePanel {
  private readonly foot = new Node(this.main, { width: this.width, height: 80 });
  private readonly buttonOptions = { look: 'yellow', width: 260, centerX: 0, visible: false } as const;
  readonly btnStart = button(this.foot, { ...this.buttonOptions, text: t('游戏开始') });
  readonly btnSign = costButton(this.foot, { ...this.buttonOptions, text: t('报名'), currency: 'diamond' });

  constructor() {
    super(t('针锋对决'), ActiveType.ban);
    // Both buttons are created hidden in the same place; this first call shows one of them before
    // a reply has come.
    this.setInfo(false, usualPrice);
    this.stack([addPoster(this.main, banner()), this.foot], false);
  }

  setInfo(hasTicket: boolean, price: number): void {
    this.btnStart.visible = hasTicket;
    this.btnSign.visible = !hasTicket;
    this.btnSign.price = price;
  }
}

class BanGraphWorker extends ModeGraphWorker<BanPanel> {
  /**
   * Bridges the wait between the purchase and its reply, as the accepted purchase carries no dice.
   */
  private ids: number[] = [];

  constructor(panel: BanPanel) {
    super('BanGraphWorker', panel, ActiveType.ban);
    // If the dice are refused after the ticket was paid, the ticket must not be offered again.
    const onRefused = () => this.ask();
    onAccepted(this, 'ACTIVITY_BANFIGHT_BUYTICKET', () => this.commitDices(), { onRefused });
    const entered = () => {
      this.ask();
      this.match();
    };
    onAccepted(this, 'ACTIVITY_BANFIGHT_CHIOCEDICE', entered, { onRefused });
    panel.btnStart.on('tap', () => this.startGame());
    // With fewer than fifteen dice owned the pool could never be filled, so the message replaces
    // the window.
    panel.btnSign.on('tap', () => (diceList.diceList.length < poolSize ? addMsg(t('骰子数量不足')) : this.startGame()));
  }

  private get info() {
    return latest('ACTIVITY_BANFIGHT_INFO');
  }

  protected override showInfo(): void {
    this.base.setInfo(!!this.info?.hasticket, this.info?.needdiamond ?? 0);
  }

  /** The window opens with the dice chosen last time. */
  private startGame(): void {
    if (!this.info) return;
    const { hasticket, needdiamond, dices } = this.info;
    // Ids that find no die are dropped, so the pool may open with fewer than fifteen and must then
    // be filled up.
    const owned = dices.flatMap((id) => diceList.getDiceById(id) ?? []).sort(byQuality);
    const confirm = (ids: number[]) => {
      this.ids = ids;
      if (hasticket) this.commitDices();
      else send('ACTIVITY_BANFIGHT_BUYTICKET');
    };
    const chosen = owned.map(({ diceid }) => diceid);
    new BanDiceSelectPanel(chosen, { hasTicket: hasticket !== 0, price: needdiamond, confirm }).openAlert();
  }

  private commitDices(): void {
    send('ACTIVITY_BANFIGHT_CHIOCEDICE', { intlist: this.ids });
  }
}

export default class BanModule extends ModeModule {
  static assets = (): Asset[] => [{ url: banner(), kind: 'picture' }];

  override readonly graphWorkers = [new BanGraphWorker(new BanPanel())] as const;
}
