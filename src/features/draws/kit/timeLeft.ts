import { changeSecondToDateString } from '../../../common';
import { ColorEnum, t } from '../../../tables';

/** Markup of how long something still runs; `over` names the text for when it does not. */
export function timeLeft(key: string, milliseconds: number, over = ''): string {
  if (milliseconds <= 0) return t(over);
  const left = changeSecondToDateString(Math.floor(milliseconds / 1000));
  return `${t(key)}<span color='${ColorEnum.COLOR_GREEN_TEXT}'>${left}</span>`;
}
