import { Alert } from '../../common';
import { Identity } from '../../protocol';
import { AppConfig, t } from '../../tables';

/** Ends the game for today, or until the player has proved to be of age. */
export class AuthAlert extends Alert {
  constructor(text: string, quit: () => void) {
    const canVerify = AppConfig.Auth_state === 0 && AppConfig.Auth_type !== Identity.byPhone;
    super(text, {
      title: t('防沉迷提示'),
      flag: canVerify ? Alert.CONFIRM_CANCEL : Alert.SINGLE_CANCEL,
      names: canVerify ? [t('立即认证'), t('退出游戏')] : [t('退出游戏')],
      cancel: quit,
      isUrgent: true,
    });
  }
}
