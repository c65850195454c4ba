/*
 * Draws the small pictures for prize cards, the dice collection and the details of a die, and
 * packs them into the atlas diceres. Families that differ by colour or number are built first as
 * objects from file name to picture, then spread into the atlas beside the single pictures.
 * Numbers in those names come from array positions, so the order of ramps, signs and states
 * matters. Pictures with words are functions that receive say and pass it the wording for each
 * language.
 */
import {
  at,
  badge,
  button,
  card,
  down,
  emblems,
  framed,
  INK,
  icon,
  note,
  onGrid,
  oval,
  plate,
  qualityRamps,
  type Ramp,
  radial,
  ramps,
  rays,
  rect,
  solid,
  type Tone,
  text,
  tint,
  turn,
} from './kit';
import { defineAtlas, picture } from './recipe';

export const crystal = (size: number) => onGrid(size, (w) => solid(emblems.crystal, down('#eafaff', '#bf9dff', '#895cee'), w, 4));

const white = '#ffffff';

/** A prize card: the picture on a burst of light, the name on the strip below (72 of 266). */
const prizeCard = (ramp: Ramp) => {
  // A ramp runs from its palest colour to its darkest. The deep field starts 3 above the gradient
  // and ends level with it at 189, so a dark edge shows along the top and the picture area looks
  // sunken.
  const [glow, light, base, deep] = ramps[ramp];
  return picture(
    205,
    266,
    card(205, 266, ramp, { r: 22, thickness: 9 }) +
      tint(deep, rect(10, 11, 185, 178, 14)) +
      tint(down(light, base), rect(10, 14, 185, 175, 14)) +
      at(14, 12, rays(176, glow, 14, 0.8)) +
      tint(deep, rect(10, 197, 185, 50, 12), 0.75),
  );
};
/**
 * The card without a suffix is sky. The suffixes _1 to _4 take qualityRamps 0 to 3, hence the i -
 * 1.
 */
const prizeCards = Object.fromEntries(
  ['', '_1', '_2', '_3', '_4'].map((suffix, i) => [`lottery_item_bg${suffix}.png`, prizeCard(i ? qualityRamps[i - 1] : 'sky')]),
);

// The cards of the collection are cut into nine parts, so the pips on their edge are a picture of their own.
const qualityCards = Object.fromEntries(
  qualityRamps.flatMap((ramp, i) => {
    const [glow, light, base, deep] = ramps[ramp];
    const hollow = tint(INK, rect(8, 9, 104, 94, 12), 0.45) + tint(radial(light, base, deep, deep), rect(8, 11, 104, 92, 12));
    // Card i gets i + 1 pips, 11 apart and centred on x 24. One pip stands at 24, two at 18.5 and
    // 29.5, and four reach from 7.5 to 40.5, which still fits the width of 48.
    const pips = Array.from({ length: i + 1 }, (_, n) => oval(24 + (n - i / 2) * 11, 5, 3.2));
    return [
      [`card_${i + 1}.png`, picture(120, 120, card(120, 120, ramp, { r: 19, thickness: 9 }) + hollow)],
      [`quality_${i + 1}.png`, picture(48, 10, tint(glow, pips.join('')))],
    ];
  }),
);

// What a die does: it hits one monster, hits many, or supports other dice.
const types = ['arrow', 'sun', 'plus'];
/**
 * The position in types sets both the number in the name and the colour: arrow becomes
 * dice_type_1.png in red. Keep the two lists in step when adding a sign.
 */
const typeMarks = Object.fromEntries(
  types.map((sign, i) => [
    `dice_type_${i + 1}.png`,
    picture(34, 34, badge(34, sign, { ramp: (['red', 'orange', 'green'] as const)[i] })),
  ]),
);

// The copies owned towards the next level: too few, enough, top level.
const states: [name: string, tone: [string, string], ramp: Ramp][] = [
  ['empty', ['#8be0ff', '#38b2f5'], 'sky'],
  ['full', ['#9cf08c', '#36b95d'], 'green'],
  ['max', ['#ffe566', '#ffa913'], 'yellow'],
];
/**
 * The path points up, so degrees 180 gives the downward arrow of down_arraw.png.
 */
const arrow = (size: number, ramp: Ramp, degrees = 0) =>
  onGrid(size, (w) => turn(degrees, solid('M0-46L42 0H19V44H-19V0H-42Z', down(ramps[ramp][1], ramps[ramp][2]), w, 3)));
/**
 * Each state yields a bar and an arrow in two sizes. The bars fill the same rectangles as the
 * inner fields of dicenum_pro_bg.png and pro_bg_b.png, 96 x 20 at 2,2 and 52 x 36 at 4,4, so a
 * size changed here must change there too.
 */
const counters = Object.fromEntries(
  states.flatMap(([name, [light, base], ramp]) => [
    [`dicenum_${name}_bar.png`, picture(100, 24, tint(down(light, base), rect(2, 2, 96, 20, 8)))],
    [`dicenum_${name}_arrow.png`, picture(30, 30, arrow(30, ramp))],
    [
      `${name}_bar_b.png`,
      picture(60, 44, tint(down(light, base), rect(4, 4, 52, 36, 14)) + tint(white, rect(14, 8, 32, 6, 3), 0.4)),
    ],
    [`${name}_arrow_b.png`, picture(62, 62, arrow(62, ramp))],
  ]),
);

/**
 * The coloured field leaves 2.5 above it but 5.5 below, so the board seems to have a thick lower
 * edge.
 */
const valueBoard = (color: string) =>
  picture(60, 60, tint('#1d3975', rect(0, 0, 60, 60, 12)) + tint(color, rect(2.5, 2.5, 55, 52, 10)));
const tab = (tone: Tone) => button(90, 54, { tone });
/**
 * All measures follow from the letter size, and the picture must be large enough to hold them.
 * Size 30 makes a card of 78 x 45 inside 82 x 46; size 22 makes one of 57.2 x 33 inside 60 x 34.
 */
const label = (words: string, ramp: Ramp, size: number) => {
  const width = size * 2.6;
  return card(width, size * 1.5, ramp, { r: size * 0.5, thickness: 3 }) + text(width / 2, size * 1.03, words, size);
};

/**
 * Names must stay unique across the spread families and the single entries, because a later key
 * silently replaces an earlier one.
 */
export const diceres = defineAtlas('diceres', {
  ...prizeCards,
  ...qualityCards,
  ...typeMarks,
  'tray.png': picture(90, 90, tint(INK, rect(0, 0, 90, 90, 20)) + tint('#2f4a99', rect(3, 3, 84, 84, 17))),
  ...counters,
  'dice_bg.png': picture(70, 74, framed(70, 74, 'blue')),
  'dicenum_pro_bg.png': picture(100, 24, tint(INK, rect(0, 0, 100, 24, 10)) + tint('#39437d', rect(2, 2, 96, 20, 8))),
  'pro_bg_b.png': picture(60, 44, tint(INK, rect(0, 0, 60, 44, 18)) + tint('#39437d', rect(4, 4, 52, 36, 14))),
  'levelbg.png': picture(38, 38, tint(INK, oval(19, 19, 19)) + tint(down('#ffffff', '#cfdcf6'), oval(19, 19, 16))),
  'level_bg_1.png': picture(180, 50, plate(180, 50)),
  'level_light.png': picture(40, 30, tint(down('#ffffffaa', '#ffffff66'), 'M18 0H36L22 30H4Z')),
  'crown.png': picture(56, 46, turn(14, at(4, -4, icon(48, 'crown')))),
  'new.png': picture(82, 46, (say) => label(say('新', 'NEW'), 'red', 30)),
  'new_small.png': picture(60, 34, (say) => label(say('新', 'NEW'), 'red', 22)),
  'awake.png': picture(40, 40, badge(40, 'sun', { ramp: 'orange' })),
  'unawake.png': picture(
    276,
    42,
    (say) => plate(276, 42, 14) + text(138, 29, say('未觉醒', 'Not awakened', '未覺醒'), 23, { color: '#ffadad' }),
  ),
  'is_get.png': picture(
    110,
    40,
    (say) => plate(110, 40, 14) + text(55, 27, say('未获得', 'Not owned', '未獲得'), 19, { color: '#ffadad' }),
  ),
  'type_attact.png': picture(54, 54, badge(54, 'swords', { ramp: 'red' })),
  'type_assist.png': picture(54, 54, badge(54, 'plus', { ramp: 'green' })),
  'down_arraw.png': picture(30, 30, arrow(30, 'red', 180)),
  'des_bg.png': picture(90, 90, tint('#1d3975', rect(0, 0, 90, 90, 20)) + tint('#3465b8', rect(3, 3, 84, 81, 18))),
  'attr_bg.png': valueBoard('#3465b8'),
  'attr_lvup_bg.png': valueBoard('#2f9a6a'),
  'attr_sp_bg.png': valueBoard('#6f55cf'),
  'attr_scienceup_bg.png': valueBoard('#c9782a'),
  'attr_icon_bg.png': picture(64, 64, tint('#1d3975', rect(0, 0, 64, 64, 16)) + tint('#5b86d6', rect(3, 3, 58, 57, 14))),
  'dice_name_bg.png': picture(190, 42, card(190, 42, 'sky', { r: 14, thickness: 4 })),
  'recommend_label.png': picture(120, 48, card(120, 48, 'orange', { r: 14, thickness: 5 })),
  'dropbg.png': picture(60, 40, note(60, 40, 12)),
  'face_bg.png': picture(80, 80, note(80, 80, 26)),
  'btn.png': picture(90, 54, tab('blue')),
  'tabbutton_group.png': picture(90, 64, button(90, 64, { tone: 'blue' })),
  'line.png': picture(200, 6, tint('#ffffff', 'M0 3L100 0L200 3L100 6Z', 0.7)),
  'shuijing_icon.png': picture(220, 180, at(20, 0, rays(180, '#bfe9ff', 12, 0.8)) + at(45, 22, crystal(130))),
});
