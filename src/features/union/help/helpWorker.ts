/*
 * Runs the help tab: replies redraw the panel from the shared unionHelps, and taps either send a
 * command or open a window. An offer passes through three windows (the wanted die, the dice
 * offered, a confirmation) and an answer through two. Each window gets a callback that opens the
 * next one, and the last callback sends the command. Hence nothing reaches the server if the
 * player stops halfway.
 */
import { Alert, addMsg, currencyEnough, showAddItem, showAlert, TabGraphWorker } from '../../../common';
import { app, blockTapSeries } from '../../../framework';
import { by, type DiceEntity, diceList, onNewDay, onTick, refresh, send } from '../../../model';
import type { CommandName } from '../../../protocol';
import { t } from '../../../tables';
import { type ExchangeCoin, type UnionHelpVo, unionHelps } from '../model/help';
import { ChangeConfirmAlert, ChangeDiceAlert } from './answerWindows';
import { idsOf } from './cells';
import type { UnionHelpPanel } from './helpPanel';
import { ChangeDiceConfirmAlert, ChangeSelectDiceAlert, DiceChangeAlert } from './offerWindows';
import { DiceRecordAlert } from './recordAlert';
import { DiceHelpAlert, DiceHelpTipAlert } from './requestWindows';

/**
 * After these replies the list is redrawn from unionHelps as it stands, without asking the server
 * again.
 */
const listChanges: CommandName[] = ['UNION_HELP_REQUEST', 'UNION_HELP_RESET'];

export class UnionHelpGraphWorker extends TabGraphWorker<UnionHelpPanel> {
  /** The ids of the requests and offers on the screen. */
  private shown: number[] = [];

  constructor(panel: UnionHelpPanel) {
    super('UnionHelpGraphWorker', panel, '.unselect.union');
    this.onAcceptedWhileShown(
      'UNION_HELP_LIST',
      () => {
        this.showHelps();
        this.refreshWindow();
      },
      { refusal: 'drawn' },
    );
    onTick(this, 'UNION_HELP_LIST', () => {
      // The tick goes on while another tab is open, so a hidden panel neither asks nor redraws.
      if (!this.isShown) return;
      if (unionHelps.checkTime()) refresh('UNION_HELP_LIST');
      panel.showTime(unionHelps);
    });
    this.onAcceptedWhileShown('UNION_HELP_DELETE', () => this.showHelps(), { refusal: 'ignored' });
    this.onAcceptedWhileShown('UNION_HELP_REFRESH', () => this.ask(), { refusal: 'drawn' });
    for (const command of listChanges) this.onAcceptedWhileShown(command, () => this.showHelps());
    this.onAcceptedWhileShown('UNION_HELP_INFO', ({ nums }) => this.askForHelp(nums));
    this.onAcceptedWhileShown('UNION_HELP_OTHER', ({ award }) => {
      showAddItem(award);
      // The reply brings the award, but the entry's new numbers come with a fresh list.
      this.ask();
    });
    this.onAcceptedWhileShown('UNION_HELP_RECORD', ({ recordlist }) => new DiceRecordAlert(recordlist).openAlone());
    this.onAcceptedWhileShown('UNION_CHANGE_INFO', () => this.beginOffer());
    this.onAcceptedWhileShown('UNION_CHANGE_COIN_BUY', () => this.ask());
    this.onAcceptedWhileShown('UNION_CHANGE_SEND', () => this.refreshAfterSwap());
    this.onAcceptedWhileShown('UNION_CHANGE_DICE', () => this.refreshAfterSwap('交换成功'));
    this.onAcceptedWhileShown('UNION_CHANGE_CANCEL', () => this.refreshAfterSwap('撤回成功'));
    onNewDay(this, () => this.isShown && this.ask());

    panel.recordHelp.on('tap', () => send('UNION_HELP_RECORD'));
    // During the wait the same button offers the paid reset: a remaining time of 5000 opens the
    // question, 0 asks for the dice to choose from.
    panel.btnHelp.on('tap', () => (unionHelps.remainingtime > 0 ? this.offerReset() : send('UNION_HELP_INFO')));
    panel.btnChange.on('tap', () => send('UNION_CHANGE_INFO'));
    panel.on('.union.help.other', (help: UnionHelpVo) => this.helpOther(help));
    panel.on('.union.change.dice', (offer: UnionHelpVo) => (offer.isself ? this.takeBack(offer) : this.answer(offer)));
  }

  protected override ask(): void {
    // Only asks; the drawing happens when the reply is accepted.
    send('UNION_HELP_LIST');
  }

  private showHelps(): void {
    const ids = unionHelps.list.map(({ id }) => id);
    // Where one has gone, the next moves up under the finger: quick taps on "Donate" were not meant for it.
    if (this.shown.some((id) => !ids.includes(id))) blockTapSeries();
    this.shown = ids;
    this.base.setInfo(unionHelps);
  }

  /** Updates the player's coins in an open window of a swap. */
  private refreshWindow(): void {
    // Finds whichever of the two coin windows is open; with neither there is nothing to refresh.
    const panel = app.toppopUpManager
      .getAllPanels()
      .find((one) => one instanceof DiceChangeAlert || one instanceof ChangeDiceAlert);
    panel?.refresh(unionHelps);
  }

  private askForHelp(counts: number[]): void {
    // The negated quality puts the highest first, and equal ones follow by rising id. A die
    // without table data counts as quality 0.
    const dice = diceList.getDiceHelpList(counts).sort(
      by(
        (die) => -(die.dice?.quality ?? 0),
        ({ diceid }) => diceid,
      ),
    );
    // Picking a die and a count opens one more window, and the request goes out only from that
    // one.
    const confirm = (die: DiceEntity, count: number) =>
      new DiceHelpTipAlert(die, count, () => send('UNION_HELP_REQUEST', { id: die.diceid })).openAlert();
    new DiceHelpAlert(dice, counts, confirm).openAlone();
  }

  private offerReset(): void {
    // The price is kept from the moment of asking, so the amount tested on confirming is the one
    // the player was shown.
    const { articlenum } = unionHelps;
    const confirm = () => {
      if (currencyEnough('diamond', articlenum)) send('UNION_HELP_RESET');
    };
    showAlert(t('花费钻石重置助力cd', [articlenum]), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  private helpOther(help: UnionHelpVo): void {
    // The order matters, since the first reason that applies is the one shown: for a request of
    // the player's own that is also full, the message is that own requests cannot be helped.
    const refusals: [boolean, string][] = [
      [unionHelps.remainingtotalnum <= 0, '今日助力次数已满'],
      [help.isself, '不可助力自己的请求'],
      [help.isfull, '该助力已满'],
      [help.remainingnum <= 0, '你对该助力的帮助次数已满'],
      [help.diceNum <= 0, '你的骰子碎片不足'],
    ];
    const refusal = refusals.find(([isRefused]) => isRefused);
    if (refusal) addMsg(t(refusal[1]));
    else send('UNION_HELP_OTHER', { lid: help.id });
  }

  private beginOffer(): void {
    const panel = new DiceChangeAlert((wanted, coin) => this.chooseOffered(wanted, coin));
    // The constructor gets only the callback, so the coins must be filled in before the window
    // opens; later lists reach it through refreshWindow.
    panel.refresh(unionHelps);
    panel.openAlone();
  }

  private chooseOffered(wanted: DiceEntity, coin: ExchangeCoin): void {
    const confirm = (offered: DiceEntity[]) => {
      // The ids travel as one text: dice 3 and 8 become "3,8".
      const str = idsOf(offered).join(',');
      const post = () => send('UNION_CHANGE_SEND', { id: wanted.diceid, str });
      new ChangeDiceConfirmAlert(wanted, coin, offered, post).openAlert();
    };
    new ChangeSelectDiceAlert(wanted, coin, confirm).openAlert();
  }

  private answer(offer: UnionHelpVo): void {
    const { senddice, changenum, id: lid } = offer;
    const own = diceList.getDiceById(senddice.diceid);
    // The coin is chosen by the quality of the die that the player gives away, not of the one
    // received.
    const coin = unionHelps.coinOf(senddice.dice?.quality);
    // A die the player does not own at all is refused like one with too few copies: for 20 asked,
    // 19 are not enough.
    if (!own || own.hasnum < changenum) addMsg(t('交换所需的骰子不足'));
    else if (!coin || coin.articlenum <= 0) addMsg(t('交换币不足，不能交换'));
    else {
      const confirm = (id: number) =>
        new ChangeConfirmAlert(offer, id, coin, () => send('UNION_CHANGE_DICE', { id, lid })).openAlert();
      new ChangeDiceAlert(offer, coin, confirm).openAlert();
    }
  }

  private takeBack({ id: lid }: UnionHelpVo): void {
    // The offer's id is enough to take it back, and it is sent only after the player confirms.
    const confirm = () => send('UNION_CHANGE_CANCEL', { lid });
    showAlert(t('是否撤回交换请求'), { flag: Alert.CONFIRM_CANCEL, confirm });
  }

  /** Every step of a swap takes a coin or gives one back, and only the list says how many are left. */
  private refreshAfterSwap(notice?: string): void {
    // Draws what unionHelps holds right now, so the change shows at once; the reply to the request
    // that follows draws it again with the current coins.
    this.showHelps();
    this.ask();
    if (notice) addMsg(t(notice));
  }
}
