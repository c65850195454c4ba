/*
 * Compares the text, number, banned-word and message helpers with literal results. The Chinese
 * texts that the formatters look up are loaded into Locale once, before the first test. The last
 * two tests step the clock by hand and read messages from the same layer, so those of one must
 * have run out before the other counts them.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { clock } from '../engine';
import { parseMarkup } from '../engine/text/markup';
import { app } from '../framework';
import { Locale } from '../tables';
import { ShieldUtils } from './bannedWords';
import * as format from './format';
import { CalculateUtils } from './longNumbers';
import { addMsg } from './windows/messages';

const texts = {
  x天x小时: '{0}天{1}小时',
  x天: '{0}天',
  x小时x分钟: '{0}小时{1}分钟',
  x小时: '{0}小时',
  x分钟x秒: '{0}分钟{1}秒',
  x分钟: '{0}分钟',
  x秒: '{0}秒',
  第x天: '第{0}天',
  ...Object.fromEntries([...'一二三四五六七八九十'].map((numeral, i) => [`big_${i + 1}`, numeral])),
};

beforeAll(() => {
  const rows = Object.entries(texts).map(([key, value]) => `<b key="${key}" value="${value}"/>`);
  Locale.parseXML(`<bs>${rows.join('')}</bs>`);
});

describe('formatted texts', () => {
  it('show a coloured name exactly as it was written', () => {
    const runs = parseMarkup(format.htmlTransform('#green&lt;b&gt;x<b>#end joins'));
    expect(runs).toEqual([{ text: '&lt;b&gt;x<b>', color: '#a7ffce' }, { text: ' joins' }]);
  });

  // Seconds first, then the results in the order of the four calls below. 90061 is a day, an hour,
  // a minute and a second: the words stop after two units, while the clock form does not wrap at
  // 24 hours and gives 25:01:01.
  it.each([
    [90061, '1天1小时', '1天1小时', '1天', '25:01:01'],
    [86400, '1天', '1天', '1天', '24:00:00'],
    [3661, '1小时1分钟', '1小时1分钟', '1小时', '01:01:01'],
    [7200, '2小时', '2小时', '2小时', '02:00:00'],
    [61, '1分钟1秒', '1分钟', '1分钟', '00:01:01'],
    [59, '59秒', '0分钟', '0分钟', '00:00:59'],
  ])('show a duration of %i seconds', (seconds, ...expected) => {
    expect([
      format.durationInWords(seconds),
      format.durationToTheMinute(seconds),
      format.durationInOneUnit(seconds),
      format.changeSecondToHourString(seconds),
    ]).toEqual(expected);
  });

  it.each([
    ['YYYY-MM-dd hh:mm:ss.SSS', '2023-11-05 06:13:20.045'],
    ['YYYY年MM月dd日', '2023年11月05日'],
    ['M/d', '11/5'],
    ['mm:ss', '13:20'],
  ])('show a date as %s', (pattern, expected) => {
    expect(format.changeTimeToDateFormat(new Date(2023, 10, 5, 6, 13, 20, 45).getTime(), pattern)).toBe(expected);
  });

  it('number days with the numerals of the language', () => {
    // `map` also passes the index and the array, so a second parameter of getDayText would receive
    // 0, 1, 2 and so on here.
    expect([3, 10, 12, 20, 25].map(format.getDayText)).toEqual(['第三天', '第十天', '第十二天', '第二十天', '第二十五天']);
  });

  it('round halves upwards and keep zeros when asked to', () => {
    expect([format.radixNumber(2.5, 0), format.radixNumber(-2.5, 0)]).toEqual([3, -2]);
    expect([format.changeNumToString(3, 2, true), format.changeNumToPercent(0.1234, 1)]).toEqual(['3.00', '12.3%']);
  });

  it('are cut to a length that counts Chinese characters double', () => {
    // Four Chinese characters fill all 8 places. In the next case 'ab骰' takes 4 of 5, and another
    // character would need 6, so one place stays empty.
    expect(format.limitText('骰子王国abc', 8)).toBe('骰子王国');
    expect(format.limitText('ab骰子', 5)).toBe('ab骰');
  });
});

describe('long numbers', () => {
  it('stay exact, and dividing by zero gives no number', () => {
    const { compare, add, minus, dividebyStr, dividebyNum } = CalculateUtils;
    // 9007199254740993 is 2^53 + 1, which a JavaScript number cannot hold, so the sum is right
    // only if the digits are never turned into one.
    expect([compare('007', '7'), add('9007199254740993', '1'), minus('3', '10')]).toEqual([0, '9007199254740994', '-7']);
    expect([dividebyStr('100', '7'), dividebyNum('100', '7'), dividebyStr('1', '0')]).toEqual(['14', 14.28, undefined]);
  });

  it.each([
    ['1234567', '1.2M', '123.4万'],
    ['1999', '1.9K', '1999'],
    ['999', '999', '999'],
    ['-1000000', '-1M', '-100万'],
    ['1234567890123', '1.2T', '12345亿'],
  ])('are shortened: %s', (value, western, chinese) => {
    expect([CalculateUtils.changeNumToText(value), CalculateUtils.changeNumToTextCN(value)]).toEqual([western, chinese]);
  });
});

describe('banned words', () => {
  it('are found even with other letters in between', () => {
    ShieldUtils.parseWords('ab\t0\r\nq\n\n');
    expect(['xaxb', 'BA', 'a', ''].map(ShieldUtils.isShield)).toEqual([true, true, false, false]);
    // In 'aqua b' the first a and the b make up 'ab' and q is a word by itself, so the letters
    // between them stay. The last a of 'cab a' has no b after it.
    expect(['xaxb', 'AB', 'aqua b', 'cab a'].map(ShieldUtils.shieldWords)).toEqual(['x*x*', '**', '**ua *', 'c** a']);
  });

  it('are searched in a long text without delay', () => {
    ShieldUtils.parseWords('aaaaaaaaaaaaaaaab');
    // The text keeps matching the start of the word but never brings the b, the worst case for a
    // search that goes back and tries again.
    expect(ShieldUtils.isShield('a'.repeat(100_000))).toBe(false);
  });
});

it('shows eleven of twelve messages at once, one every 200 ms, each for 1.5 s', () => {
  clock.takeOver();
  const shown = new Map<string, number[]>();
  for (let i = 1; i <= 12; i++) addMsg(`${i}`);
  for (let time = 0; time < 4000; time += 50) {
    for (const { children } of app.topEffectLayer.children as { children: { text?: string }[] }[]) {
      const text = children.find((child) => child.text)?.text;
      if (text) shown.set(text, [...(shown.get(text) ?? []), time]);
    }
    clock.advance(50);
  }
  const times = [...shown].map(([text, seen]) => [text, Math.round(seen[0] / 200), seen.length * 50]);
  // Message 1 shows at once. Of those that then wait, 2 is dropped, so 3 takes slot 1 and 12 takes
  // slot 10, at about 2000 ms. With 1500 ms of life it is gone before sampling ends at 4000.
  expect(times.map(([text, start]) => [text, start])).toEqual(
    ['1', '3', '4', '5', '6', '7', '8', '9', '10', '11', '12'].map((text, i) => [text, i]),
  );
  for (const [, , life] of times) expect(Math.abs((life as number) - 1500)).toBeLessThanOrEqual(100);
});

it('does not delay a message when the one before is removed while it rises', () => {
  clock.takeOver();
  addMsg('first');
  clock.advance(50);
  app.topEffectLayer.clear();
  addMsg('second');
  expect(app.topEffectLayer.children).toHaveLength(1);
  clock.advance(2000);
  expect(app.topEffectLayer.children).toHaveLength(0);
});
