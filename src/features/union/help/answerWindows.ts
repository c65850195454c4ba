import { addMsg, CloseType, currencyButton, ItemViewNumGrid, StageClosePanel } from '../../../common';
import { label, type Node, picture } from '../../../engine';
import { diceList } from '../../../model';
import { DataBase, t } from '../../../tables';
import type { ExchangeCoin, UnionHelpList, UnionHelpVo } from '../model/help';
import { ChangeDiceIcon, diceChoices } from './cells';

/** Pays with one coin. */
function coinButton(parent: Node, { articleid }: ExchangeCoin, onTap: () => void): void {
  const one = currencyButton(parent, { look: 'yellow', price: 1, centerX: 0, bottom: 44, onTap });
  one.setIcon(DataBase.getElementById('article', articleid)?.iconUrl ?? '');
}

/** Takes an offer: which of the dice does the player want? */
export class ChangeDiceAlert extends StageClosePanel {
  private selectid = -1;
  private coin: ExchangeCoin;
  private readonly coinNum = new ItemViewNumGrid(this.body, { right: 34, y: 66, width: 120 });

  constructor(
    { changenum: count, senddice, getdice }: UnionHelpVo,
    coin: ExchangeCoin,
    private readonly choose: (diceid: number) => void,
  ) {
    super({ height: 757, title: t('提示'), closeType: CloseType.both });
    this.coin = coin;
    label(this.body, { look: 'value', text: t('您将换出：'), centerX: 0, y: 124 });
    new ChangeDiceIcon(this.body, senddice.diceid, { count, centerX: 0, y: 190 });
    label(this.body, { look: 'value', text: t('请选取一个骰子：'), centerX: 0, y: 370 });
    const icons = diceChoices(this.body, getdice, { count, space: 75, or: false, y: 440 });
    for (const icon of icons) {
      icon.on('.select', (diceid: number) => {
        this.selectid = diceid;
        for (const other of icons) other.setSelect(diceid);
      });
    }
    coinButton(this.body, coin, () => this.confirm());
    this.showCoin();
  }

  /** The player's coins may have changed. */
  refresh(helps: UnionHelpList): void {
    this.coin = helps.coinOf(this.coin.quality) ?? this.coin;
    this.showCoin();
  }

  private showCoin(): void {
    this.coinNum.setInfo({ id: this.coin.articleid, num: this.coin.articlenum });
  }

  private confirm(): void {
    if (this.selectid < 0) addMsg(t('请先选择一个需要获得的骰子'));
    else if (!diceList.checkHaveDice(this.selectid)) addMsg(t('你还没有该骰子，无法通过交换获得'));
    else if (this.coin.articlenum <= 0) addMsg(t('交换币不足，不能交换'));
    else {
      this.choose(this.selectid);
      this.closePanel();
    }
  }
}

/** Asks once more. */
export class ChangeConfirmAlert extends StageClosePanel {
  constructor({ changenum: count, senddice }: UnionHelpVo, diceid: number, coin: ExchangeCoin, confirm: () => void) {
    super({ height: 581, title: t('提示'), closeType: CloseType.both });
    label(this.body, { look: 'value', text: t('你确定要换骰子么？'), centerX: 0, y: 90 });
    const side = { width: 240, align: 'center', y: 170 } as const;
    label(this.body, { look: 'amount', text: t('您将得到：'), x: 56, ...side });
    new ChangeDiceIcon(this.body, diceid, { count, x: 128, y: 240 });
    picture(this.body, { src: 'union/arrow.png', centerX: 0, y: 260 });
    label(this.body, { look: 'amount', text: t('您将换出：'), x: 360, ...side });
    new ChangeDiceIcon(this.body, senddice.diceid, { count, x: 432, y: 240 });
    coinButton(this.body, coin, () => {
      confirm();
      this.closePanel();
    });
  }
}
