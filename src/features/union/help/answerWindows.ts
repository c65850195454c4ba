/*
 * Holds the two windows through which a player accepts another member's swap. ChangeDiceAlert lets
 * the player pick a die, checks the choice and hands its id to choose; ChangeConfirmAlert then
 * asks once more. Neither sends a command: the controller links them by callbacks and sends after
 * the second.
 */
import { addMsg, CloseType, currencyButton, ItemViewNumGrid, StageClosePanel } from '../../../common';
import { label, type Node } from '../../../engine';
import { diceList } from '../../../model';
import { DataBase, t } from '../../../tables';
import type { ExchangeCoin, UnionHelpList, UnionHelpVo } from '../model/help';
import { idsOf, swapSides } from './cells';

/** Pays with one coin. */
function coinButton(parent: Node, { articleid }: ExchangeCoin, onTap: () => void): void {
  const one = currencyButton(parent, { look: 'yellow', price: 1, centerX: 0, bottom: 44, onTap });
  // The coin differs from offer to offer, so its icon comes from the article table; an unknown
  // article leaves an empty icon path.
  one.setIcon(DataBase.getElementById('article', articleid)?.iconUrl ?? '');
}

/** Accepts an offer: which of the dice does the player want? */
export class ChangeDiceAlert extends StageClosePanel {
  /**
   * -1 stands for no choice yet; confirm tests for a negative id.
   */
  private selectid = -1;
  private coin: ExchangeCoin;
  private readonly coinNum = new ItemViewNumGrid(this.body, { right: 34, y: 66, width: 120 });

  constructor(
    { changenum: count, senddice, getdice }: UnionHelpVo,
    coin: ExchangeCoin,
    private readonly choose: (diceid: number) => void,
  ) {
    super({ height: 470, title: t('提示'), closeType: CloseType.both });
    this.coin = coin;
    const others = idsOf(getdice);
    // Only the icons of the right side come back, so the die the player gives away at the left
    // cannot be chosen.
    const icons = swapSides(
      this.body,
      { titles: ['您将换出：', '请选取一个骰子：'], one: senddice.diceid, others, count, isChoice: true },
      { y: 128, width: 608 },
    );
    for (const icon of icons) {
      icon.on('.select', (diceid: number) => {
        this.selectid = diceid;
        // Each icon compares the id with its own, which frames the new choice and clears the old
        // one in the same pass.
        for (const other of icons) other.setSelect(diceid);
      });
    }
    coinButton(this.body, coin, () => this.confirm());
    this.showCoin();
  }

  /** The player's coins may have changed. */
  refresh(helps: UnionHelpList): void {
    // Looks the coin up again by quality and keeps the old one if the list has none.
    this.coin = helps.coinOf(this.coin.quality) ?? this.coin;
    this.showCoin();
  }

  private showCoin(): void {
    this.coinNum.setInfo({ id: this.coin.articleid, num: this.coin.articlenum });
  }

  private confirm(): void {
    // The first failed test decides the message, and the window stays open so that the player can
    // choose again. The coin is read at the tap, so a refresh in between counts.
    if (this.selectid < 0) addMsg(t('请先选择一个需要获得的骰子'));
    else if (!diceList.checkHaveDice(this.selectid)) addMsg(t('你还没有该骰子，无法通过交换获得'));
    else if (this.coin.articlenum <= 0) addMsg(t('交换币不足，不能交换'));
    else {
      this.choose(this.selectid);
      this.closePanel();
    }
  }
}

/** Asks for confirmation before an offer is accepted. */
export class ChangeConfirmAlert extends StageClosePanel {
  constructor({ changenum: count, senddice }: UnionHelpVo, diceid: number, coin: ExchangeCoin, confirm: () => void) {
    super({ height: 470, title: t('提示'), closeType: CloseType.both });
    label(this.body, { look: 'value', text: t('你确定要换骰子么？'), centerX: 0, y: 72 });
    // The sides are turned round compared with ChangeDiceAlert: the chosen die is at the left as
    // the gain, and senddice, which the accepting player hands over, at the right.
    swapSides(
      this.body,
      { titles: ['您将得到：', '您将换出：'], one: diceid, others: [senddice.diceid], count },
      { y: 128, width: 608 },
    );
    // Tests nothing itself; the controller opens this window only after the checks in
    // ChangeDiceAlert have passed.
    coinButton(this.body, coin, () => {
      confirm();
      this.closePanel();
    });
  }
}
