/*
 * Draws the goods and trimmings of a shop: shelves, price tags, light effects and heaps of coins
 * and gems. Small makers fix the look of each kind and take a colour or size, and the atlas at the
 * end calls them under the file names. Heaps are worked out from a count, and `heap` is also
 * exported as bare markup for use in other pictures. Tags choose their letter size only when
 * drawn, since the words differ by language.
 */
import { dice } from '../dice/dice';
import {
  at,
  badge,
  button,
  card,
  chest,
  clip,
  down,
  entry,
  glow,
  icon,
  line,
  onGrid,
  outlines,
  panel,
  plate,
  type Ramp,
  ramps,
  rays,
  rect,
  ribbon,
  solid,
  stamp,
  star,
  type Tone,
  text,
  tint,
} from '../kit';
import { defineAtlas, type Picture, picture } from '../recipe';

/** A price tag: a notched star with few words. */
const tag = (size: number, ramp: Ramp, words: [string, string], letters = size * 0.24) =>
  picture(size, size, (say) => {
    const word = say(...words);
    // Long words shrink to the width of the star: `Starter` on a tag of 90 gets 99 / 7 = 14.1
    // instead of 21.6, while `Gift` on 64 keeps its 15.4.
    const fits = Math.min(letters, (size * 1.1) / word.length);
    return (
      onGrid(size, (w) => solid(star(14, 47, 40), down(ramps[ramp][1], ramps[ramp][2]), w, 4)) +
      text(size / 2, size / 2 + fits * 0.34, word, fits, { width: 3 })
    );
  });
/**
 * The two numbers state one discount in two ways: 折 counts the tenths still to be paid, the
 * percentage what is taken off. They have to add up to the whole, as 7 and 30 do.
 */
const off = (tenths: string, percent: string, ramp: Ramp = 'red') => tag(78, ramp, [`${tenths}折`, `-${percent}%`]);

const titleBar = (tone: Tone) => picture(640, 66, at(14, 3, ribbon(612, 50, { tone })));
const halo = (size: number, color: string) => picture(size, size, glow(size, color, 0.9) + rays(size, '#ffffff', 14, 0.6));
/**
 * The rays are twice as large as the shelf is high and are centred on it. The clip ends 12 above
 * the bottom, so the thick lower edge of the card stays clear of them.
 */
const shelf = (ramp: Ramp, width = 655, height = 304): Picture =>
  picture(
    width,
    height,
    card(width, height, ramp, { r: 26, thickness: 9 }) +
      clip(
        rect(6, 7, width - 12, height - 19, 21),
        at(width / 2 - height, -height / 2, rays(height * 2, ramps[ramp][0], 18, 0.4)),
      ),
  );
const goods = (ramp: Ramp) =>
  picture(
    90,
    120,
    card(90, 120, ramp, { r: 20 }) +
      tint(ramps[ramp][3], rect(10, 74, 70, 34, 9), 0.55) +
      tint(ramps[ramp][0], rect(10, 11, 70, 58, 11), 0.35),
  );

/** A heap that grows with the offer: the fewer things there are, the larger they are drawn. */
export const heap = (name: 'coin' | 'gem', count: number) => {
  // Takes the smallest pyramid that holds the count; the four hold 1, 3, 6 and 10, listed from the
  // bottom row up. More than 10 finds none and fails on the next line, so 10 is the limit for
  // callers. A count of 0 gives an empty heap.
  const rows = [[1], [2, 1], [3, 2, 1], [4, 3, 2, 1]].find((widths) => widths.reduce((sum, width) => sum + width, 0) >= count)!;
  const size = [104, 74, 60, 48][rows.length - 1];
  const [across, up] = [size * 0.6, size * 0.52];
  // This is the middle of the bottom row, despite the name. It lies below 65 by half the height of
  // the rows above it, which centres a full pyramid in the box of 130: three rows of size 60 give
  // 65 + 31.2 = 96.2.
  const top = 65 + ((rows.length - 1) * up) / 2;
  let left = count;
  const things = rows.flatMap((width, row) => {
    // Rows are filled from the bottom until nothing is left, so 8 things lie as 4, 3, 1 and 0.
    // `left` carries over from row to row, which makes the order of the rows matter.
    const here = Math.min(width, left);
    left -= here;
    return Array.from({ length: here }, (_, i) => {
      // Centring by `here`, not by `width`, keeps a row that is not full in the middle. Steps
      // smaller than the size let things overlap, and upper rows are painted over lower ones.
      return at(65 + (i - (here - 1) / 2) * across - size / 2, top - row * up - size / 2, icon(size, name));
    });
  });
  return things.join('');
};
const pile = (name: 'coin' | 'gem', count: number) => picture(130, 130, heap(name, count));
/**
 * How many things each step of the price list shows, the first step at index 0. No entry may
 * exceed the 10 that `heap` can hold.
 */
const heaps = [1, 3, 5, 6, 8, 9, 10];
const piles = Object.fromEntries(
  [1, 2, 3, 4, 5, 6, 7].flatMap((step) => [
    [`gold_${step}.png`, pile('coin', heaps[step - 1])],
    [`diamond_${step}.png`, pile('gem', heaps[step - 1])],
  ]),
);

export const shop = defineAtlas('shop', {
  ...piles,
  'blue_title.png': titleBar('blue'),
  'red_title.png': titleBar('red'),
  'gold_title.png': titleBar('yellow'),
  'charge_btn.png': picture(90, 76, button(90, 76, { tone: 'blue' })),
  'tile.png': picture(60, 60, tint('#ffffff', rect(0, 0, 60, 60, 16), 0.3)),
  'notice.png': picture(80, 40, tint('#2f4a99', rect(0, 0, 80, 40, 18), 0.9)),
  'item_violet_bg.png': goods('violet'),
  'item_blue_bg.png': goods('sky'),
  'item_oriange_bg.png': goods('orange'),
  'gift_bg_0.png': shelf('sky', 650, 304),
  'gift_bg_1.png': shelf('violet', 650, 304),
  'dice_growup_bg.png': shelf('teal', 650, 304),
  'privilege_bg_0.png': shelf('green', 316, 290),
  'privilege_bg_1.png': shelf('sky', 316, 290),
  'privilege_bg_2.png': shelf('violet', 316, 290),
  'privilege_bg_3.png': shelf('orange', 316, 290),
  'recharge_bg.png': picture(650, 150, (say) =>
    entry(650, 150, {
      tone: 'blue',
      art:
        text(250, 66, say('首充翻倍', 'First purchase', '首儲翻倍'), 38, { outline: outlines.blue }) +
        text(250, 108, say('每档仅一次', 'counts double', '每檔僅一次'), 26, { outline: outlines.blue }),
    }),
  ),
  'tou_zi.png': picture(150, 164, at(8, 14, dice(134, { kind: 'sun' }))),
  'big_animation.png': picture(60, 164, tint(down('#ffffffcc', '#ffffff77'), 'M34 0H56L28 164H6Z')),
  'monthcard_effect.png': picture(60, 140, tint(down('#ffffffcc', '#ffffff77'), 'M34 0H56L28 140H6Z')),
  'chest_shop_bg.png': picture(364, 88, panel(364, 88, { tone: 'navy' })),
  'chest_timer_bg.png': picture(140, 34, plate(140, 34)),
  'gift_add.png': picture(40, 40, icon(40, 'plus')),
  'gift_chest.png': picture(140, 140, chest(140, { tier: 'royal' })),
  'legend_icon.png': picture(150, 56, (say) => at(8, 3, ribbon(134, 40)) + text(75, 31, say('传说', 'Legend', '傳說'), 25)),
  'shop_star.png': picture(
    60,
    60,
    onGrid(60, (w) => solid(star(4, 48, 14), down('#ffffff', '#ffe566'), w, 2)),
  ),
  'send.png': tag(64, 'green', ['送', 'Gift']),
  'discount.png': picture(74, 90, solid('M8 4H66V82L37 66L8 82Z', down('#ffe566', '#ffb21a'), 3, 3)),
  'sales_bg.png': picture(70, 62, solid('M4 4H64L52 31L64 58H4Z', down('#ff8f78', '#f04a58'), 3, 3)),
  'sales_bg_1.png': picture(
    90,
    90,
    onGrid(90, (w) => solid(star(14, 47, 40), down('#ff8f78', '#f04a58'), w, 4)),
  ),
  'seven_discount.png': off('7', '30'),
  'active_five.png': off('5', '50', 'violet'),
  'active_seven_discount.png': off('7', '30', 'violet'),
  'five.png': off('5', '50'),
  'six.png': off('6', '40'),
  'eight.png': off('8', '20'),
  'nine.png': off('9', '10'),
  'fragment_nine.png': off('9', '10'),
  'double.png': tag(78, 'red', ['双倍', 'x2']),
  'active_double.png': tag(78, 'violet', ['双倍', 'x2']),
  'new_player.png': tag(90, 'green', ['新手', 'Starter']),
  'have_buy.png': picture(170, 90, (say) => stamp(170, 90, say('已购买', 'BOUGHT', '已購買'), '#3cc46a')),
  'no_available.png': picture(
    84,
    34,
    (say) => card(84, 34, 'red', { r: 10, thickness: 3 }) + text(42, 23, say('未拥有', 'New', '未擁有'), 17, { width: 3 }),
  ),
  'high_mall_game_count.png': picture(48, 48, badge(48, 'film', { ramp: 'green' })),
  'slash.png': picture(90, 16, line('M3 13L87 3', '#f04a58', 2.6)),
  'light_l.png': halo(200, '#fff6b8'),
  'light_s.png': halo(140, '#fff6b8'),
  'light_p.png': halo(170, '#efe0ff'),
  'light_y.png': halo(170, '#ffe566'),
  'week_diamond.png': pile('gem', 3),
  'monthly_dimand.png': pile('gem', 5),
  'big_monthly_dimand.png': pile('gem', 9),
});
