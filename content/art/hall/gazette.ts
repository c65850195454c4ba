// The pages of the kingdom's newspaper, and the guides that are one picture.

import { breakLines } from '../../../src/engine/text/lines';
import { news } from '../../tables/codex';
import { lineUps } from '../../tables/collection';
import { dice as diceTable } from '../../tables/dice';
import type { Text } from '../../tables/text';
import { type CreatureName, creature } from '../creatures/creatures';
import { dice } from '../dice/dice';
import { type Kind, kinds } from '../dice/kinds';
import { at, card, clip, icon, line, panel, paper, type Ramp, ramps, rays, rect, ribbon, text, tint } from '../kit';
import { banner, sheet } from '../posters';
import { definePictures, type Picture, picture, type Say } from '../recipe';

interface Story {
  title: Text;
  text: Text;
  ramp: Ramp;
  /** Drawn on a square of this size. */
  art: (size: number) => string;
}

const width = 600;
const margin = 34;
/**
 * Anchoring at the start makes x the left edge of the words. The masthead does without this style
 * because it centres its lines.
 */
const dark = { outline: 'none', color: '#37444c', anchor: 'start' } as const;

/** Lines of text that begin at x and y; with `middle` they are raised so that y is their middle. */
function wrappedText(x: number, y: number, words: string, size: number, room: number, middle = false): string {
  // The same size is used for measuring here and for drawing below; if they differed, rows would
  // overrun the room or break too early.
  const rows = breakLines([{ text: words }], size, room);
  const step = size * 1.35;
  // Three rows at size 27 are 36.45 apart, so the first is raised by 36.45 and the second lands on
  // y. A single row stays where it is.
  const top = middle ? y - ((rows.length - 1) * step) / 2 : y;
  return rows.map(({ pieces }, i) => text(x, top + i * step, pieces.map((piece) => piece.text).join(''), size, dark)).join('');
}
/** The size at which the words keep to one line. */
function fittedSize(words: string, size: number, room: number): number {
  // Measured without a room, and only the first row counts, so this is meant for words that
  // contain no line break.
  const [{ width: needed }] = breakLines([{ text: words }], size);
  // Width grows in proportion to size: words that need 400 at size 31 get 24.8 in a room of 320.
  // The minimum keeps short words from being enlarged, and a needed width of 0 gives infinity,
  // which leaves the size as it was.
  return Math.min(size, (size * room) / needed);
}
const heading = (x: number, y: number, words: string, size: number, room: number) =>
  text(x, y, words, fittedSize(words, size, room), { ...dark, color: '#2c6fb5' });

/** A square with the hero of the story before a burst of light. */
const portrait = (size: number, { ramp, art }: Story) =>
  card(size, size, ramp, { r: 24, thickness: 8 }) +
  clip(rect(5, 6, size - 10, size - 18, 19), at(-size * 0.2, -size * 0.25, rays(size * 1.4, ramps[ramp][0], 14, 0.7))) +
  at(size * 0.14, size * 0.11, art(size * 0.72));

/** Pictures stand left and right in turn. */
const column = (say: Say, stories: Story[], top: number, step: number) =>
  stories
    .map((story, i) => {
      // The picture shrinks with the step so that stories stay apart: a step of 278 gives the full
      // 190, a step of 236 gives 170.
      const size = Math.min(190, step - 66);
      const isRight = i % 2 === 1;
      // What remains after both margins, the picture and a gap of 26: 316 beside a picture of 190,
      // 336 beside one of 170.
      const room = width - 2 * margin - size - 26;
      // Text starts at the margin when the picture is on the right; otherwise it starts behind the
      // picture, at 250 for a size of 190.
      const x = isRight ? margin : margin + size + 26;
      const y = top + i * step;
      // The dotted rule belongs above a story, so the first one, with index 0, gets none.
      const rule = i ? line(`M${margin} ${y - 22}H${width - margin}`, '#9fb4dc', 3, 0.7, '2 9') : '';
      return (
        rule +
        at(isRight ? width - margin - size : margin, y, portrait(size, story)) +
        heading(x, y + 34, say(...story.title), 31, room) +
        wrappedText(x, y + 74, say(...story.text), 23, room)
      );
    })
    .join('');

/**
 * The lower rule is at 156, so whatever a page puts under the masthead has to start below that;
 * the columns start at 190.
 */
const masthead = (say: Say, name: Text, motto: Text) =>
  text(width / 2, 84, say(...name), fittedSize(say(...name), 56, 500), { outline: '#2c6fb5', width: 11 }) +
  line(`M${margin} 112H${width - margin}`, '#2c6fb5', 4, 0.6) +
  text(width / 2, 142, say(...motto), 20, { outline: 'none', color: '#6b7fa8' }) +
  line(`M${margin} 156H${width - margin}`, '#2c6fb5', 2, 0.6);

/**
 * Takes the name now and the size later, which is the shape a story's art needs, since the size is
 * known only once the column is laid out.
 */
const monster = (name: CreatureName) => (size: number) => creature(size, name);
/**
 * The type in the dice table counts from 1 and points into the keys of kinds by position, so the
 * order in which kinds are declared matters: reordering them would change the dice drawn here. An
 * id that is not in the table throws.
 */
const kindOf = (id: number) => Object.keys(kinds)[diceTable.find((die) => die.id === id)!.type - 1] as Kind;
/**
 * The die takes 88% of the square: at size 100 it starts 6 from the left and 12 from the top,
 * which leaves 6 on the right and lets it rest on the lower edge.
 */
const die = (id: number) => (size: number) => at(size * 0.06, size * 0.12, dice(size * 0.88, { kind: kindOf(id) }));

const lead: Story = {
  title: ['它们又来了', 'They Are Back'],
  text: [
    '今天一早，一队怪物沿着大路走来，心情看上去很差。好在我们的骰子昨晚睡得很香。',
    'This morning a parade of monsters came down the road in a terrible mood. Luckily, our dice had slept well.',
  ],
  ramp: 'orange',
  art: monster('walker'),
};
const events: Story[] = [
  {
    title: ['守门人只求一件事', 'A Word From the Gate'],
    text: [
      '每放走一只怪物，就少一条命。一共三条。守门人说：最好一条也别少。',
      'Every monster that slips through costs a life. There are three. The gatekeeper would like to keep them.',
    ],
    ramp: 'sky',
    art: monster('knight'),
  },
  {
    title: ['两个人更热闹', 'Better Together'],
    text: [
      '合作能拿钥匙，钥匙能开宝箱。请带上朋友，别带上怪物。',
      'Co-op battles earn keys, and keys open chests. Bring a friend. Leave the monsters at home.',
    ],
    ramp: 'green',
    art: (size) => icon(size, 'handshake'),
  },
  {
    title: ['明日天气', 'Tomorrow’s Weather'],
    text: [
      '有雪，有雷，局部有火花。出门请带伞，没有伞就带骰子。',
      'Snow, thunder, sparks in places. Take an umbrella. If you have none, take dice.',
    ],
    ramp: 'violet',
    art: monster('storm'),
  },
];

/**
 * Runs when the module loads, so an id missing from the dice table fails at once. The order of the
 * ids is the order on the page and also picks the ramp.
 */
const stars = [1302, 1201, 1001].map((id, i): Story => {
  const { name, about, motto } = diceTable.find((row) => row.id === id)!;
  return {
    title: name,
    text: [`${about[0]}\n“${motto[0]}”`, `${about[1]}\n“${motto[1]}”`],
    ramp: (['orange', 'violet', 'sky'] as const)[i],
    art: die(id),
  };
});

const letters: Story[] = [
  {
    title: ['尊敬的城堡：', 'Dear Castle,'],
    text: [
      '你们的路太长了，我的鞋都走坏了。能不能把终点搬近一点？',
      'your road is much too long, and I only have the one pair of feet. Could the gate come a little closer?',
    ],
    ramp: 'green',
    art: monster('bucket'),
  },
  {
    title: ['致那颗冰骰子：', 'To the Ice Die:'],
    text: ['我不是走得慢，我是冻住了。请把我的帽子还给我。', 'I am not slow, I am frozen. Kindly return my hat.'],
    ramp: 'sky',
    art: monster('dozer'),
  },
  {
    title: ['编辑部：', 'Dear Editor,'],
    text: [
      '为什么报纸上从来没有怪物赢的消息？我们明明赢过。有一次。',
      'why do you never print it when we win? We did win. Once.',
    ],
    ramp: 'pink',
    art: monster('conjurer'),
  },
];

/**
 * Dice are 104 apart from x 46, so a fifth ends at 550, within the panel that ends at 574, and a
 * sixth would run past it. The panel is 226 high and the page moves down 236 per team, which
 * leaves a gap of 10.
 */
const team = (say: Say, id: number, y: number) => {
  const { name, about, dice: members } = lineUps.find((lineUp) => lineUp.id === id)!;
  const cells = members.map((member, i) => at(margin + 12 + i * 104, y + 50, dice(88, { kind: kindOf(member) })));
  return (
    tint('#c3d6f5', rect(margin - 8, y - 34, width - 2 * margin + 16, 226, 20), 0.7) +
    heading(margin + 12, y + 4, say(...name), 31, 500) +
    cells.join('') +
    text(margin + 12, y + 172, say(...about), fittedSize(say(...about), 21, 510), dark)
  );
};

type Page = (say: Say, name: Text) => string;
/** The pages lie on the window's paper and join without a seam. */
const pages: Record<string, Page> = {
  'news_1_1.jpg': (say, name) =>
    masthead(say, name, ['每日一份，基本属实', 'Fresh every day. Mostly true.']) +
    clip(
      rect(margin, 180, width - 2 * margin, 220, 24),
      tint(ramps.orange[1], rect(margin, 180, width, 220)) + at(80, 60, rays(440, ramps.orange[0], 18, 0.8)),
    ) +
    (['gatecrasher', 'walker', 'knight', 'piggy'] as const)
      .map((who, i) => at(52 + i * 124, 226 + (i % 2) * 16, creature(128, who)))
      .join('') +
    heading(margin, 444, say(...lead.title), 36, 532) +
    wrappedText(margin, 484, say(...lead.text), 23, width - 2 * margin),
  'news_1_2.jpg': (say) => column(say, events, 46, 278),
  'news_2_1.jpg': (say, name) =>
    masthead(say, name, ['本周最会打的三颗', 'Three that made the monsters write home.']) + column(say, stars, 190, 236),
  'news_3_1.jpg': (say, name) =>
    masthead(say, name, ['照着摆就行', 'Go on, copy them. We did.']) +
    lineUps
      .slice(0, 3)
      .map(({ id }, i) => team(say, id, 220 + i * 236))
      .join(''),
  'news_4_1.jpg': (say, name) =>
    masthead(say, name, ['原文刊登，错字归怪物', 'Printed as they came, bite marks and all.']) + column(say, letters, 190, 236),
};

/**
 * The height comes from the news table and the width is fixed here. The file name must also be a
 * key of pages, because the lookup has no fallback.
 */
const drawPage = (name: Text, file: string, height: number): [string, Picture] => [
  file,
  picture(width, height, (say) => pages[file](say, name)),
];
export const gazette = definePictures(
  'bg',
  Object.fromEntries(news.flatMap(({ name, pictures }) => pictures.map(([file, height]) => drawPage(name, file, height)))),
);
/**
 * Matched to the news table by position, so there must be an entry here for each of its rows: a
 * row without one would fail when its pair is unpacked.
 */
const signs: [Ramp, Story['art']][] = [
  ['orange', monster('walker')],
  ['violet', die(1302)],
  ['sky', die(1005)],
  ['pink', monster('conjurer')],
];
export const headlines = definePictures(
  'activebanner',
  Object.fromEntries(
    news.map(({ name }, i) => {
      const [ramp, art] = signs[i];
      return [`news_${i + 1}.png`, banner(556, 136, ramp, at(14, 22, art(80)), name)];
    }),
  ),
);

/** What to do, one step after the other. */
const steps = (rows: [sign: string, says: Text][]) => (say: Say) =>
  rows
    .map(([sign, says], i) =>
      at(
        24,
        36 + i * 148,
        card(112, 112, (['orange', 'sky', 'green'] as const)[i], { r: 24, thickness: 8 }) +
          at(22, 18, icon(68, sign)) +
          wrappedText(140, 64, say(...says), 27, 390, true),
      ),
    )
    .join('');

const across = 656;
/**
 * The result of steps is a function that still waits for the language, so sheet can call it while
 * drawing. Each step takes its ramp from a list of three, which makes three the most a guide can
 * hold; they start at y 36, 184 and 332.
 */
export const guides = definePictures('bg', {
  'guide_down_bg.png': sheet(
    across,
    800,
    'green',
    icon(140, 'phone'),
    ['下载有礼', 'Get the App', '下載有禮'],
    steps([
      ['phone', ['在手机的应用商店里找到骰子王国。', 'Find Dice Kingdom in the app store of your phone.']],
      ['person', ['用现在的账号登录，骰子都会跟过去。', 'Log in with this account. Your dice come along.']],
      ['gift', ['打开邮箱，领取见面礼。', 'Open your mail. We have left something there.']],
    ]),
  ),
  'we_chat_bg.png': sheet(
    across,
    800,
    'teal',
    icon(140, 'plus'),
    ['添加到桌面', 'Add to Desktop'],
    steps([
      ['menu', ['打开右上角的菜单。', 'Open the menu in the upper right corner.']],
      ['plus', ['选择“添加到桌面”。', 'Choose “Add to desktop”.']],
      ['swords', ['下次点一下就能开打。', 'From now on, every battle is one tap away.']],
    ]),
  ),
  'report_bg.png': picture(700, 1100, (say) => {
    // Rays of size 520 placed at x 90 are centred on 350, the middle of the page. They rise above
    // the top edge, so they are clipped to the same strip as the tint.
    const light = tint(ramps.orange[1], rect(11, 13, 678, 130, 9)) + at(90, -190, rays(520, ramps.orange[0], 18, 0.7));
    const names = say('骰子小报', 'Kingdom Gazette', '骰子小報');
    return (
      panel(700, 1100) +
      clip(rect(11, 13, 678, 130, 9), light) +
      at(28, 128, paper(644, 934)) +
      at(110, 34, ribbon(480, 70, { tone: 'yellow' })) +
      text(350, 82, names, 38, { outline: '#935f05' })
    );
  }),
});
