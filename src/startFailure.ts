/** The language packs are not there yet, so these few words come with the code. */
const messages = {
  graphics: {
    cn: '游戏需要 WebGL 才能运行。请在浏览器设置中开启硬件加速，或换一个浏览器。',
    tw: '遊戲需要 WebGL 才能執行。請在瀏覽器設定中開啟硬體加速，或換一個瀏覽器。',
    en: 'The game needs WebGL. Please turn on hardware acceleration in your browser, or try another browser.',
  },
  loading: {
    cn: '资源加载失败，请检查网络后重试',
    tw: '資源載入失敗，請檢查網路後重試',
    en: 'The game could not be loaded. Please check your connection and try again.',
  },
};

/** Says on the splash why the game does not start. */
export function showStartFailure(cause: keyof typeof messages, language: string): void {
  const pack = /^zh-(tw|hk|mo|hant)/i.test(language) ? 'tw' : language.startsWith('zh') ? 'cn' : 'en';
  const note = Object.assign(document.createElement('p'), { textContent: messages[cause][pack], role: 'alert' });
  document.querySelector('#splash progress')?.replaceWith(note);
}
