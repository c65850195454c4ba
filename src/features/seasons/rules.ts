import { getHelpContent, showHelpAlert } from '../../common';
import { t } from '../../tables';

/** Explains something point by point. */
export const showRules = (title: string, rules: readonly string[]): void =>
  showHelpAlert(getHelpContent(rules.map((rule) => t(rule)).join('#p')), t(title));
