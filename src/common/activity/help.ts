import { t } from '../../tables';

/** Rules, point by point, as a help window takes them. */
export const paragraphs = (...keys: readonly string[]): string => keys.map((key) => t(key)).join('#p');
