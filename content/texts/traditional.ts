import { createRequire } from 'node:module';

/** Where the dictionary takes a word of the game for another: what it writes, and what is meant. */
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
  高几率: '高幾率',
  下游玩: '下遊玩',
  喂吧: '餵吧',
  喂大: '餵大',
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
