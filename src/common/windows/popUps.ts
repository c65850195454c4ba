import { type Point, pointer } from '../../engine';
import { app, type BasePanel } from '../../framework';
import { diceList, runState } from '../../model';
import { type ArticleVo, DataBase, t } from '../../tables';
import { nameAndCount } from '../format';
import { ChoiceChestDescPanel } from '../items/choiceChest';
import { ConfirmItemsPanel, checkNewDice, GiftBagElement, GiftPanel } from '../items/giftPanels';
import { entityOf, type Item } from '../items/itemCells';
import { DiceGetPanel } from '../items/reveal';
import { type ChestOptions, chestOf, TreasureListPanel, TreasurePanel } from '../items/treasurePanels';
import { InfoMode, type ItemLike, openers } from '../openers';
import { type CurrencyKind, flyCurrency } from '../widgets/effects';
import {
  Alert,
  type AlertOptions,
  HelpInfoAlert,
  HtmlAlert,
  IconAlert,
  MidTurnDiamondAlert,
  type SkipHint,
  SkipHintAlert,
} from './alerts';
import { addMsg } from './messages';
import { CloseType, type StageClosePanel } from './windows';

// biome-ignore lint/suspicious/noExplicitAny: only the kind of window matters
type Kind = abstract new (...args: any[]) => BasePanel;

/** Whether a window of this kind is on screen, one that is just closing included. */
const isOpen = (kind: Kind) => app.toppopUpManager.getAllPanels().some((panel) => panel instanceof kind);

function open<Panel extends StageClosePanel>(kind: Kind, make: () => Panel, single = true): Panel | undefined {
  if (single && isOpen(kind)) return undefined;
  const panel = make();
  panel.openAlert();
  return panel;
}

/** `single`: refuses to open while another one of its kind is on screen. */
type Options = AlertOptions & { single?: boolean };

export const showAlert = (text: string, options: Options = {}): Alert | undefined =>
  open(Alert, () => new Alert(text, options), options.single);

export const showHtmlAlert = (text: string, options: Options = {}): HtmlAlert | undefined =>
  open(HtmlAlert, () => new HtmlAlert(text, options), options.single);

export const showIconAlert = (text: string, items: Item[], options: Options = {}): IconAlert | undefined =>
  open(IconAlert, () => new IconAlert(text, items, options), options.single);

export const showSkipAlert = (text: string, skip: SkipHint, options: Options = {}): SkipHintAlert | undefined =>
  open(SkipHintAlert, () => new SkipHintAlert(text, skip, options), options.single);

/** Lets the player confirm that diamonds are spent, unless they have switched the question off. */
export function confirmDiamonds(text: string, spend: () => void): void {
  if (runState.mid_skip_alert) spend();
  else open(MidTurnDiamondAlert, () => new MidTurnDiamondAlert(text, spend));
}

export const showHelpAlert = (text: string, title?: string): void => new HelpInfoAlert(text, title || undefined).openAlert();

/** Shows what a chest holds, in the window that its table row asks for; nothing if there is no row for the player's level. */
export function showDiceChest(itemId: number, options?: ChestOptions): void {
  if (chestOf(itemId)?.treasure.display === 1) showTreasureList(itemId, options);
  else if (chestOf(itemId)) open(TreasurePanel, () => new TreasurePanel(itemId, options));
}

export function showTreasureList(itemId: number, options?: ChestOptions): void {
  if (chestOf(itemId)) open(TreasureListPanel, () => new TreasureListPanel(itemId, options));
}

export const showGiftChest = (itemId: number, confirm?: () => void): void =>
  void open(ConfirmItemsPanel, () => new GiftPanel(itemId, confirm));

export const showGiftReward = (items: Item[], title?: string, confirm?: () => void): GiftBagElement | undefined =>
  open(GiftBagElement, () => new GiftBagElement(items, title || undefined, confirm));

export const showChoiceChest = (chest: Item): void => void open(ChoiceChestDescPanel, () => new ChoiceChestDescPanel(chest));

export const showDiceInfo: typeof openers.dice = (...args) => openers.dice(...args);

export const showCurrencyEffect = (
  point: Point,
  kind: CurrencyKind | number = 'gold',
  { count = 5, done }: { count?: number; done?: () => void } = {},
): void => flyCurrency(point, kind, { count, done });

const articleOf = (item: ItemLike): ArticleVo | undefined => {
  if (typeof item === 'number') return DataBase.getElementById('article', item);
  return 'articleType' in item ? item : DataBase.getElementById('article', item.id ?? 0);
};

/** Explains an item in the way that suits its kind. */
export function showArticleTip(item: ItemLike): void {
  const article = articleOf(item);
  if (!article) return;
  if (article.isdicechest) showDiceChest(article.id);
  else if (article.ischangecoin) showAlert(article.description, { closeType: CloseType.shade, title: article.name });
  else if (article.isdice) {
    const dice = diceList.getDiceAlways(article.secondid);
    if (dice) showDiceInfo(dice, InfoMode.viewOnly);
  } else if (article.isgift) showGiftChest(article.id);
  else if (article.isChoiceChest) showChoiceChest(article);
}

/** Hands received items out: currencies fly to their counters, dice are revealed, event coins get a floating message. */
export function getArticle(items: Item[] = []): void {
  if (!items.length) return;
  for (const item of items) {
    const { article, num } = entityOf(item);
    if (article?.isgold) showCurrencyEffect(pointer.lastPoint, 'gold');
    else if (article?.isdiamond) showCurrencyEffect(pointer.lastPoint, 'diamond');
    else if (article?.ischangecoin) addMsg(nameAndCount(article.name, num));
    else if (article?.isdice) new DiceGetPanel().setInfo(item);
  }
  checkNewDice();
}

export function showAddItem(items: Item[] = []): void {
  for (const item of items) {
    const { article, num } = entityOf(item);
    if (article) addMsg(`${article.name}+${num}`);
  }
}

/** Explains something in several texts, one below the other. Takes their keys. */
export const showRules = (title: string, lines: string[]) => showHelpAlert(lines.map((line) => t(line)).join('<br/>'), t(title));
