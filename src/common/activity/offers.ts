import { AppConfig, ColorEnum, DataBase, t } from '../../tables';
import { type Item, rich } from '..';
import { greyButton, type RowView, yellowButton } from './rows';

/** "2.4": what is left of the price, in tenths. */
export const tenthsOf = (now: number, before: number): string => `${(now * 10) / before}`.slice(0, 3);

/** A pack of the shop at a lower price; `left` more can be bought. */
export function offerView(shopId: number, rewards: Item[], left: number): RowView {
  const { displaynum = '', price = 0 } = DataBase.getElementById('shop', shopId) ?? {};
  const [now, before] = [Number(displaynum), Number(price)];
  // Some languages tell what is paid, others what is saved.
  const discount = AppConfig.LANG_PACK_VO?.sales ? Math.round(100 - (now * 100) / before) : tenthsOf(now, before);
  return {
    text: before ? t('x折特惠', [discount]) : '',
    note: rich('剩余购买次数', left, left ? ColorEnum.COLOR_GREEN_TEXT : ColorEnum.COLOR_RED_TEXT),
    rewards,
    button: left ? yellowButton(t('符号价格', [displaynum])) : greyButton('已购买'),
  };
}
