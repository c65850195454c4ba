/*
 * Asks for confirmation before a partner is reported. The only button is the alert's cancel
 * button, so the confirmation travels through `cancel`; it is relabelled and greyed after a
 * report.
 */
import { Alert, CloseType, getHelpContent, HtmlAlert } from '../../../../common';
import { t } from '../../../../tables';

/** Reports a partner who does not play. */
export class PVEReportPanel extends HtmlAlert {
  constructor(isReported: boolean, confirm: () => void) {
    super(`${t('举报描述1')}<br/><br/>${getHelpContent(t('举报描述2'))}`, {
      flag: Alert.SINGLE_FORBID,
      closeType: CloseType.button,
      title: t('举报'),
      names: [t(isReported ? '已举报' : '我要举报')],
      cancel: confirm,
    });
    if (this.buttons.cancel) this.buttons.cancel.grey = isReported;
  }
}
