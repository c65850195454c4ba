import { userInfo } from '../model/userInfo';
import { AppConfig, ColorEnum, Locale, type TextParameter, t } from '../tables';

/** Rounds to the given number of decimals, halves upwards. */
export const radixNumber = (value: number, decimals: number): number => Math.round(value * 10 ** decimals) / 10 ** decimals;

/** The rounded number as text; `forced` keeps zeros at the end. */
export function changeNumToString(value: number, decimals = 0, forced = false): string {
  const rounded = radixNumber(value, decimals);
  return forced ? rounded.toFixed(decimals) : `${rounded}`;
}

export const changeNumToPercent = (value: number, decimals = 0, forced = false): string =>
  `${changeNumToString(value * 100, decimals, forced)}%`;

const twoDigits = (value: number) => `${value}`.padStart(2, '0');

function splitSeconds(seconds: number) {
  const part = (size: number, limit = Number.POSITIVE_INFINITY) => Math.floor(seconds / size) % limit;
  return { days: part(86400), hours: part(3600, 24), minutes: part(60, 60), seconds: Math.floor(seconds) % 60 };
}

/** "62:05" */
export const changeSecondToMinuteString = (seconds: number): string =>
  `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(Math.floor(seconds) % 60)}`;

/** Whole seconds of a remaining time, which never falls below 0. */
export const secondsLeft = (milliseconds: number): number => Math.max(0, Math.floor(milliseconds / 1000));

/** "25:00:00" */
export const changeSecondToHourString = (seconds: number): string =>
  `${twoDigits(Math.floor(seconds / 3600))}:${changeSecondToMinuteString(seconds % 3600)}`;

/** The largest unit in words, with the next smaller one unless that is 0. */
export function durationInWords(time: number): string {
  const { days, hours, minutes, seconds } = splitSeconds(time);
  if (days) return hours ? t('x天x小时', [days, hours]) : t('x天', [days]);
  if (hours) return minutes ? t('x小时x分钟', [hours, minutes]) : t('x小时', [hours]);
  if (minutes) return seconds ? t('x分钟x秒', [minutes, seconds]) : t('x分钟', [minutes]);
  return t('x秒', [seconds]);
}

/** Like `durationInWords`, but without seconds. */
export const durationToTheMinute = (time: number): string =>
  time < 3600 ? t('x分钟', [Math.floor(time / 60)]) : durationInWords(time);

/** The largest unit only, down to minutes. */
export function durationInOneUnit(time: number): string {
  const { days, hours, minutes } = splitSeconds(time);
  if (days) return t('x天', [days]);
  return hours ? t('x小时', [hours]) : t('x分钟', [minutes]);
}

/** Fills a pattern such as "YYYY-MM-dd hh:mm" with a moment in local time; each part is replaced once. */
export function changeTimeToDateFormat(time: number, format = 'YYYY-MM-dd hh:mm:ss.SSS'): string {
  const date = new Date(time);
  const parts: [letter: string, value: number, digits: number][] = [
    ['M', date.getMonth() + 1, 2],
    ['d', date.getDate(), 2],
    ['h', date.getHours(), 2],
    ['m', date.getMinutes(), 2],
    ['s', date.getSeconds(), 2],
    ['S', date.getMilliseconds(), 3],
  ];
  const year = date.getFullYear();
  const dated = format.includes('YYYY') ? format.replace('YYYY', `${year}`) : format.replace('YY', `${year % 100}`);
  return parts.reduce((text, [letter, value, digits]) => {
    const long = letter.repeat(digits);
    return text.includes(long) ? text.replace(long, `${value}`.padStart(digits, '0')) : text.replace(letter, `${value}`);
  }, dated);
}

/** "第十二天": the day of an event, in the language's own numerals. */
export function getDayText(day: number): string {
  // This language writes days in digits, which are not put together like numerals.
  if (t('big_10') === '10') return t('第x天', [day]);
  const tens = Math.floor(day / 10);
  const keys = day <= 10 ? [day] : [tens > 1 && tens, 10, day % 10];
  return t('第x天', [keys.map((key) => (key ? t(`big_${key}`) : '')).join('')]);
}

const markupColors = {
  '#green': ColorEnum.COLOR_GREEN_TEXT,
  '#red': ColorEnum.COLOR_RED_TEXT,
  '#blue': ColorEnum.COLOR_BLUE_TEXT,
  '#black': '#000000',
  '#grey': ColorEnum.COLOR_GRAY_TEXT,
  '#yellow': ColorEnum.COLOR_YELLOW_TEXT,
  '#purple': ColorEnum.COLOR_PURPLE_TEXT,
  '#white': ColorEnum.COLOR_WHITE,
  '#orange': ColorEnum.COLOR_YELLOW_TEXT,
};

const coloredPattern = new RegExp(`(${Object.keys(markupColors).join('|')}).*?#end`, 'gs');

/** Turns the colour words of server texts ("#red … #end") into markup. The text between, often a player's name, is escaped. */
export function htmlTransform(text: string): string {
  const escaped = text.replace(coloredPattern, (part) => part.replaceAll('&', '&amp;').replaceAll('<', '&lt;'));
  const colored = Object.entries(markupColors).reduce(
    (done, [word, color]) => done.replaceAll(word, `<span color='${color}'>`),
    escaped,
  );
  return colored.replaceAll('#end', '</span>');
}

/** Help texts mark their paragraphs with "#p". */
export function getHelpContent(content: string, size = 25): string {
  if (!content.includes('#p')) return content;
  return content
    .split('#p')
    .map((paragraph) => `<span style='fontSize:${size}'>${paragraph}</span>`)
    .join('<br/>');
}

/** How wide a text counts for the limits of names and notices: 1 for ASCII characters, 2 for all others. */
export const getStrBytesLen = (text: string): number =>
  [...Array(text.length).keys()].reduce((sum, i) => sum + (text.charCodeAt(i) < 127 ? 1 : 2), 0);

/** Shortens a text from its end until `getStrBytesLen` is within the limit. */
export function limitText(text: string, limit: number): string {
  let characters = [...text];
  while (getStrBytesLen(characters.join('')) > limit) characters = characters.slice(0, -1);
  return characters.join('');
}

export function getNameColor(serveruid: number, isFriend = false): string {
  if (serveruid === userInfo.serveruid) return ColorEnum.COLOR_GREEN_TEXT;
  return isFriend ? ColorEnum.COLOR_YELLOW_TEXT : ColorEnum.COLOR_WHITE;
}

/** An item's name and how many there are; only languages written in letters put a space between them. */
export const nameAndCount = (name: string | undefined, count: number, sign = 'x'): string =>
  `${name ?? ''}${AppConfig.LANG_PACK_VO?.letter === 1 ? ' ' : ''}${sign}${count}`;

/** Markup of a text whose values stand out: its "{0}" is the colour, and the values, escaped, follow from "{1}" on. */
export const richText = (
  key: string,
  values: TextParameter | TextParameter[],
  color: string = ColorEnum.COLOR_GREEN_TEXT,
): string => Locale.getHtmlString(key, [color, values].flat()) ?? key;

/** A remaining time in words that end at minutes, for lines that do not tick every second. */
export const coarseTimeLeft = (milliseconds: number): string => durationToTheMinute(Math.max(0, Math.floor(milliseconds / 1000)));

/** A remaining time in words, never below zero. */
export const timeLeft = (milliseconds: number): string => durationInWords(Math.max(0, Math.floor(milliseconds / 1000)));

const highestLevel = 50;

/** The caption of the player's experience bar. */
export const experienceText = (level: number, nowexp: number, nextexp: number): string =>
  level >= highestLevel ? t('已满级') : `${nowexp}/${nextexp}`;
