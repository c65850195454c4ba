/*
 * Shows the two dialogs of a draw that lacks torches: one offers to pay in diamonds, the other
 * says that the diamonds do not suffice either. Both share one set of options, a way by diamonds
 * and a way to the torch shop, and both get a discount badge on the confirm button.
 */
import { Alert, type AlertOptions, addComponentImage, CloseType, richText, showAlert, showSkipAlert } from '../../../../common';
import { picture } from '../../../../engine';
import { ColorEnum, t } from '../../../../tables';

/** What the player can do about missing torches. */
interface Ways {
  withDiamonds: () => void;
  toTorchShop: () => void;
}

/** Diamonds on the right, torches on the left. */
const choiceOptions = (name: string, { withDiamonds, toTorchShop }: Ways): AlertOptions => ({
  flag: Alert.CANCEL_CONFIRM,
  names: [t(name), t('火炬商店')],
  cancel: withDiamonds,
  confirm: toTorchShop,
  closeType: CloseType.both,
});

function addDiscountBadge(alert?: Alert): void {
  if (alert?.buttons.confirm) addComponentImage(alert.buttons.confirm, 'seekingtreasures/discount.png').set({ x: -14, y: -18 });
}

/** Markup has no pictures, so invisible characters keep the diamond's place in the line. */
const filler = '___';
const invisible = '#00000000';
const iconSize = 40;

export function askToSpendDiamonds(diamonds: number, ways: Ways, closed: (isTicked: boolean) => void): void {
  const amount = richText('火炬不足', diamonds + filler, ColorEnum.COLOR_ORANGE_TEXT);
  const text = amount.replace(filler, `<span color='${invisible}'>${filler}</span>`);
  const alert = showSkipAlert(text, { label: t('默认使用钻石抵扣，本次不再提示'), closed }, choiceOptions('钻石抵扣', ways));
  addDiscountBadge(alert);
  // The filler is found again by its transparent colour, so no other piece of the message may use
  // that colour.
  const gap = alert?.message.pieces().find(({ color }) => color === invisible);
  if (!alert || !gap) return;
  // Centres the icon across the gap: with a gap 60 wide it starts (60 - 40) / 2 = 10 to the right
  // of the gap's left edge.
  const place = { x: alert.message.x + gap.x + (gap.width - iconSize) / 2, y: alert.message.y + gap.y - iconSize / 2 };
  picture(alert.body, { src: 'library/icon_diamond.png', ...place, width: iconSize, height: iconSize, fit: 'inside' });
}

export const tellDiamondsShort = (ways: Ways): void =>
  addDiscountBadge(showAlert(t('您的钻石不足，无法抵扣'), { ...choiceOptions('钻石获取', ways), single: false }));
