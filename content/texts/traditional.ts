import { createRequire } from 'node:module';

/** What the dictionary writes, and what is meant: it takes some words of the game for others. */
const corrections = Object.entries({
  補籤: '補簽',
  連籤: '連簽',
  籤個字: '簽個字',
  點贊: '點讚',
  點個贊: '點個讚',
  周活躍: '週活躍',
  當周: '當週',
  周卡: '週卡',
  周任務: '週任務',
  周積分: '週積分',
  天后: '天後',
  別隻顧: '別只顧',
  同一只: '同一隻',
  看錶情: '看表情',
  高几率: '高機率',
  下游玩: '下遊玩',
  喂吧: '餵吧',
  喂大: '餵大',
  迴歸: '回歸',
  // Taiwan has words of its own, not only characters.
  賬號: '帳號',
  賬戶: '帳戶',
  設置: '設定',
  信息: '資訊',
  消息: '訊息',
  登錄: '登入',
  服務器: '伺服器',
  網絡: '網路',
  充值: '儲值',
  首充: '首儲',
  累充: '累儲',
  再充: '再儲',
  概率: '機率',
  幾率: '機率',
  激活: '啟用',
  搜索: '搜尋',
  屏蔽: '封鎖',
  默認: '預設',
  加載: '載入',
  界面: '介面',
  菜單: '選單',
  視頻: '影片',
  鏈接: '連結',
  設備: '裝置',
  激光: '雷射',
  不在線: '目前離線',
  時間段在線: '時間段上線',
  期間在線: '期間上線',
  在線: '線上',
  倒計時: '倒數',
  創建: '建立',
  還可反饋: '還可回饋',
  反饋: '意見回饋',
  郵箱: '信箱',
  手機號: '手機號碼',
  長度或字符: '長度或字元',
  字符: '文字',
  匹配: '配對',
  連接: '連線',
  圖標: '圖示',
  實時: '即時',
});

let convert: ((text: string) => string) | undefined;

/** The dictionary takes a moment to load, and a server needs it only once a traditional player has come. */
export function toTraditional(simplified: string): string {
  convert ??= (createRequire(import.meta.url)('opencc-js/cn2t') as typeof import('opencc-js')).Converter({
    from: 'cn',
    to: 'tw',
  });
  return corrections.reduce((text, [written, meant]) => text.replaceAll(written, meant), convert(simplified));
}
