import './modules';
import { addMsg, MusicPlayer, reloadIfOutdated, setOpeners, showArticleTip, showHelpAlert, showSingleWeak, tl } from './common';
import { setHooks } from './framework';
import { AppConfig, t } from './tables';

/** Connects the lower layers to the windows and settings above them. The page and the tests both start with this. */
export function setUp(): void {
  setHooks({
    isLogging: () => AppConfig.openLog(),
    atlasRoot: () => AppConfig.RES_URL,
    setBusy: (key, isOn, seconds) => (isOn ? tl.startLoad(key, seconds) : tl.stopLoad(key)),
    loadingFailed: async () => {
      if (!(await reloadIfOutdated())) addMsg(t('资源加载失败，请检查网络后重试'));
    },
    weakNetwork: showSingleWeak,
    // The socket's address answers HTTP as well.
    server: () => ({ address: AppConfig.SERVERADDRESS.replace(/^ws/, 'http'), token: AppConfig.TOKEN }),
    playSound: MusicPlayer.playSound,
  });
  setOpeners({
    help: showHelpAlert,
    article: showArticleTip,
    dice: async (...die) => (await import('./features/dice/info')).openDiceInfo(...die),
  });
}
