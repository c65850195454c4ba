import type { LanguageSign } from './tables';

/** The language packs are not there yet, so these few words come with the code. */
const messages = {
  graphics: {
    zh: '游戏需要 WebGL 才能运行。请在浏览器设置中开启硬件加速，或换一个浏览器。',
    zh_ft: '遊戲需要 WebGL 才能執行。請在瀏覽器設定中開啟硬體加速，或換一個瀏覽器。',
    en: 'The game needs WebGL. Please turn on hardware acceleration in your browser, or try another browser.',
  },
  loading: {
    zh: '资源加载失败，请检查网络后重试',
    zh_ft: '資源載入失敗，請檢查網路後重試',
    en: 'The game could not be loaded. Please check your connection and try again.',
  },
};

/** Says on the splash why the game does not start. */
export function showStartFailure(cause: keyof typeof messages, language: LanguageSign): void {
  const note = Object.assign(document.createElement('p'), { textContent: messages[cause][language], role: 'alert' });
  document.querySelector('#splash progress')?.replaceWith(note);
}
