/*
 * Builds a reward window, with a single page or several tabs, from a `Ladder` description. The
 * worker passes each reply through the ladder's `pages` and gives the views to `LadderPanel`,
 * which fills its pages by index, so views and tabs must come in the same order. Taps travel the
 * other way: a page emits '.click' with the rung, and the worker claims it, leads to the shop or
 * does nothing. The worker does not change a rung's state itself; a new state comes with the next
 * reply.
 */
import {
  Alert,
  CloseType,
  gotoRecharge,
  type Item,
  MusicPlayer,
  NorTabNavigator,
  progressBar,
  StageClosePanel,
  setComponentRed,
  showAlert,
} from '../../common';
import {
  ActivityGraphWorker,
  ActivityRow,
  type ActivityWindow,
  activityModule,
  type ButtonView,
  blueButton,
  buttonOf,
  type RowView,
  word,
} from '../../common/activity';
import { button, list, markup, Node, picture } from '../../engine';
import { send } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { RewardState } from '../../protocol';
import { AppConfig, t } from '../../tables';
import { DailyGift } from './dailyGift';

/** The step before this one has not been reached. */
const locked = 3;

/** A reward of a ladder. */
export interface Rung {
  /** What it takes, as markup. */
  title: string;
  /** How far the player is. */
  hint?: string;
  progress?: RowView['progress'];
  isGrand?: boolean;
  rewards: Item[];
  state: number;
  /** What is sent to claim it. */
  claim: { id: number; type?: number };
}

/** What one page of a ladder's window shows. */
export interface PageView {
  head: string;
  rungs: Rung[];
  notes?: string[];
  /** Where the label of its tab depends on the event. */
  tab?: string;
  progress?: { reached: number; needed: number };
  /** Given once a day, besides the ladder. */
  gift?: Item;
}

/**
 * `pages` returns one view for each tab, or a single one where there are no tabs. `notes` is the
 * number of lines reserved at the foot of a page: lines without a text are emptied, and notes
 * beyond that number are not shown.
 */
export interface Ladder<Info extends CommandName = CommandName> {
  worker: string;
  info: Info;
  claim: CommandName;
  /** Claims the daily gift. */
  claimGift?: CommandName;
  picture: string;
  /** Leads to the shop as well. */
  banner?: string;
  /** Labels of the tabs where there are several pages. */
  tabs?: string[];
  pages: (reply: Reply<Info>) => PageView[];
  hasProgress?: boolean;
  notes?: number;
  /** On the button of a rung that has not been reached. */
  waiting?: string;
  /** The section of the shop to which that leads; without one it leads nowhere. */
  shop?: number;
  /** Asks before it leads there. */
  asks?: boolean;
  help?: (reply?: Reply<Info>) => [title: string, content: string];
  hasClose?: boolean;
  isReleased?: boolean;
}

const width = 632;
const lineHeight = 28;
/** Of the window's picture: below its title, and above its lower edge. */
const [top, bottom] = [264, 1050];

/** The next step's button leads; those beyond it are plainer. */
function rungView({ title, hint, progress, rewards, state, isGrand }: Rung, waiting: ButtonView, isNext: boolean): RowView {
  // A locked rung is passed on as waiting, with `isLocked` to tell the two apart.
  const isLocked = state === locked;
  const button = buttonOf(
    isLocked ? RewardState.waiting : state,
    isNext && waiting.look ? { ...waiting, look: 'yellow-small' } : waiting,
  );
  return { state: isLocked ? RewardState.waiting : state, text: title, note: hint, progress, rewards, button, isLocked, isGrand };
}

class LadderPage extends Node {
  private readonly head = markup(this, {
    look: 'value',
    width,
    height: 34,
    align: 'center',
    valign: 'middle',
    overflow: 'shrink',
  });
  private readonly rungs;
  private readonly notes;
  private readonly progress: ReturnType<typeof progressBar> | undefined;
  readonly btnShop: ReturnType<typeof button> | undefined;
  readonly gift: DailyGift | undefined;
  private next: Rung | undefined;

  constructor(height: number, { hasProgress, claimGift, notes = 0, waiting = '充值', shop }: Ladder) {
    super(null, { x: (680 - width) / 2, width, height });
    // `y` moves down as optional parts take their space, and the list gets what is left above the
    // notes. On a page 666 high with three notes and no other parts, the list starts at 44 and the
    // footer takes 3 * 28 + 12 = 96, which leaves 526.
    let y = 44;
    if (hasProgress) {
      this.progress = progressBar(this, { x: 6, y: y + 10, width: 450, height: 34 });
      this.btnShop = button(this, { look: 'yellow-small', text: t('充值'), right: 6, y, width: 150, height: 54 });
      y += 66;
    }
    if (claimGift) {
      this.gift = new DailyGift(this, { y, width });
      y += this.gift.height + 10;
    }
    const footer = notes ? notes * lineHeight + 12 : 0;
    const before = shop === undefined ? word(waiting) : blueButton(waiting);
    // Compares with `next` when a row is drawn, so `setInfo` has to choose `next` before it hands
    // over the items. With a progress bar no rung is singled out.
    const view = (rung: Rung) => rungView(rung, before, !hasProgress && rung === this.next);
    const row = (parent: Node) => new ActivityRow(parent, { width, view, press: (rung: Rung) => this.emit('.click', rung) });
    this.rungs = list<Rung>(this, { y, width, height: height - y - footer, space: 8, row });
    this.notes = Array.from({ length: notes }, (_, i) => {
      const line = { width, height: lineHeight, align: 'center', valign: 'middle', overflow: 'shrink' } as const;
      return markup(this, { look: 'caption', y: height - (notes - i) * lineHeight, ...line });
    });
  }

  setInfo({ head, rungs, notes = [], progress, gift }: PageView): void {
    this.head.text = head;
    this.next = rungs.find(({ state, isGrand }) => state === RewardState.waiting && !isGrand);
    this.rungs.items = rungs;
    // The list opens at the first rung that is ready or waiting. Where there is none, `findIndex`
    // gives -1 and the list goes to its top.
    const first = rungs.findIndex(({ state }) => state === RewardState.ready || state === RewardState.waiting);
    this.rungs.scrollTo(Math.max(0, first));
    this.notes.forEach((line, i) => {
      line.text = notes[i] ?? '';
    });
    if (gift) this.gift?.setInfo(gift);
    if (!this.progress || !progress) return;
    // A `needed` of 0 is divided as 1, and the bar stops at full: 36 of 100 gives 0.36, 120 of 100
    // gives 1. The text keeps the real figures.
    this.progress.value = Math.min(1, progress.reached / (progress.needed || 1));
    this.progress.text = `${progress.reached}/${progress.needed}`;
  }
}

/** The window of a ladder, or of several behind tabs. */
export class LadderPanel extends StageClosePanel {
  readonly pages: LadderPage[];
  readonly nor: NorTabNavigator | undefined;
  readonly banner = picture(this.body, { x: 24, y: top, width, height: 112, touchable: true });

  constructor(ladder: Ladder) {
    const { picture: src, tabs = [], banner, hasClose } = ladder;
    super({ picture: AppConfig.BG_URL + src, closeType: hasClose ? CloseType.both : CloseType.shade });
    if (banner) this.banner.src = AppConfig.BG_URL + banner;
    this.banner.visible = !!banner;
    // Banner and tabs push the page down and shorten it: with tabs alone it starts at 264 + 62 =
    // 326 and is 1050 - 326 = 724 high.
    const y = top + (banner ? 120 : 0) + (tabs.length ? 62 : 0);
    this.pages = (tabs.length ? tabs : ['']).map(() => new LadderPage(bottom - y, ladder));
    if (!tabs.length) {
      this.pages[0].y = y;
      this.body.add(this.pages[0]);
      return;
    }
    this.nor = new NorTabNavigator(this.body, { y: top, width: 680, buttonWidth: 230, buttonHeight: 50, space: 40 });
    this.nor.container.y = y - top;
    tabs.forEach((name, i) => {
      this.nor!.addTab(name, this.pages[i]);
    });
  }

  /**
   * Needs no more views than there are pages. A tab gets its red dot when one of its rungs is
   * ready; a window without tabs has nothing to mark.
   */
  setInfo(views: PageView[]): void {
    views.forEach((view, i) => {
      this.pages[i].setInfo(view);
      const tab = this.nor?.getBtn(i);
      if (!tab) return;
      if (view.tab) this.nor?.changeTab(i, view.tab);
      setComponentRed(
        tab,
        view.rungs.some(({ state }) => state === RewardState.ready),
      );
    });
  }
}

type Send = (command: CommandName, fields?: object) => void;

class LadderGraphWorker<Info extends CommandName> extends ActivityGraphWorker<LadderPanel, Info> {
  private shownTab = 0;

  constructor(
    panel: LadderPanel,
    private readonly ladder: Ladder<Info>,
  ) {
    super(ladder.worker, panel, ladder.info);
    const { claim, claimGift, pages, help } = ladder;
    // The first call has no reply, so `help` has to cope with `undefined`; each reply then
    // replaces the text.
    if (help) panel.setHelpInfo(...help());
    this.onInfo((reply) => {
      panel.setInfo(pages(reply));
      if (help) panel.setHelpInfo(...help(reply));
    });
    this.onClaim(claim);
    this.askAfterPurchase();
    panel.banner.on('tap', () => this.toShop());
    panel.nor?.on('.select', () => this.select());
    for (const page of panel.pages) {
      page.on('.click', (rung: Rung) => this.press(rung));
      page.btnShop?.on('tap', () => this.toShop());
      page.gift?.on('.claim', () => claimGift && (send as Send)(claimGift));
    }
    if (claimGift) this.onClaim(claimGift);
  }

  override begin(window: ActivityWindow, tab: unknown = 0): void {
    // The argument may be of any type: '1' and 1.7 both give 1, and text that is no number gives
    // 0. The field is set before the tab is selected, so a '.select' that comes of it counts as no
    // change and asks nothing more.
    this.shownTab = Math.trunc(Number(tab)) || 0;
    if (this.base.nor) this.base.nor.selectIndex = this.shownTab;
    super.begin(window);
  }

  /** Each look at another page shows the latest. */
  private select(): void {
    const index = this.base.nor!.selectIndex;
    if (index === this.shownTab) return;
    this.shownTab = index;
    this.ask();
  }

  /**
   * The rung still has its own state here, so a locked one, though drawn as waiting, matches no
   * branch and only makes the sound, as does a claimed one.
   */
  private press({ state, claim }: Rung): void {
    MusicPlayer.playSound('click');
    if (state === RewardState.ready) (send as Send)(this.ladder.claim, claim);
    else if (state === RewardState.waiting && this.ladder.asks) {
      showAlert(t('是否前往充值'), { flag: Alert.CONFIRM_CANCEL, confirm: () => this.toShop() });
    } else if (state === RewardState.waiting) this.toShop();
  }

  private toShop(): void {
    if (this.ladder.shop === undefined) return;
    gotoRecharge(this.ladder.shop);
    this.base.closePanel();
  }
}

/**
 * `Info` ties `pages` and `help` to the reply of one command. The panel gets the ladder as the
 * wider type by a cast, which holds because it calls neither of the two; the worker does.
 */
export const ladderModule = <Info extends CommandName>(ladder: Ladder<Info>) => {
  const { picture: src, banner, isReleased } = ladder;
  return activityModule({
    pictures: banner ? [src, banner] : [src],
    panel: () => new LadderPanel(ladder as unknown as Ladder),
    worker: (panel) => new LadderGraphWorker(panel, ladder),
    isReleased,
  });
};
