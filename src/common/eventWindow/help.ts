import { t } from '../../tables';

/** Rules, point by point, as a help window takes them. */
export const paragraphs = (...keys: readonly string[]): string => keys.map((key) => t(key)).join('#p');

/** The same under a heading. */
export const section = (heading: string, ...keys: readonly string[]): string =>
  `<font size='28'>${t(heading)}</font>#p${paragraphs(...keys)}`;
