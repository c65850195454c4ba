import { ColorEnum, Locale } from '../../tables';
import { changeSecondToDateString } from '../format';

/** Markup of a text whose value stands out. */
export const highlight = (key: string, value: string | number, color: string = ColorEnum.COLOR_GREEN_TEXT): string =>
  (Locale.getHtmlString(key) ?? key).replace('{0}', `<span color='${color}'>${value}</span>`);

/** A remaining time in words; none is below zero. */
export const timeLeft = (milliseconds: number): string => changeSecondToDateString(Math.max(0, Math.floor(milliseconds / 1000)));
