/** Every widget on one page, to look at during development: "npm run dev", then /gallery.html. */
import {
  bar,
  box,
  button,
  checkBox,
  column,
  digits,
  ease,
  files,
  grid,
  input,
  label,
  list,
  markup,
  mask,
  movie,
  Node,
  picture,
  row,
  scroll,
  shape,
  skeleton,
  sound,
  stage,
  startDrawing,
  tabs,
  timers,
  tween,
} from '.';

/**
 * The row view for the list in `panels`. The list measures one row and uses its size for all of
 * them, so the size is fixed here: 44 high, with a plate of 40.
 */
class Line extends Node {
  /**
   * Field values are set right after `super` returns, so the label is a child before the plate is
   * made; `under` then puts the plate beneath the text.
   */
  private readonly words = label(this, { x: 12, y: 8, look: 'paper' });

  constructor(parent: Node) {
    super(parent, { width: 300, height: 44 });
    shape(this, { draw: (pen) => pen.roundRect(0, 0, 300, 40, 10, '#ffffff', 0.85), under: true });
  }

  /**
   * Called again whenever the list reuses this row, so it must overwrite everything that depends
   * on the item.
   */
  show(item: string): void {
    this.words.text = item;
  }
}

const traits = ['boss', 'chain', 'chance', 'charge', 'crit', 'link', 'poison', 'power', 'push', 'skill', 'slow', 'speed'];

/**
 * Returns the label, so that `controls` can keep one as its log line.
 */
const caption = (x: number, y: number, text: string) => label(stage, { x, y, look: 'small', text });

function pictures(): void {
  caption(20, 16, 'picture: own size, inside, nine-slice, grey, tint, loose, masked; all cached');
  // The pictures differ in height; in a row 90 high, the one of 40 starts at (90 - 40) * 0.5 = 25.
  const line = row(stage, { x: 20, y: 44, space: 14, align: 'middle' });
  const src = 'library/icon_gold.png';
  picture(line, { src });
  picture(line, { src: 'library/btnclose.png', width: 90, height: 40, fit: 'inside' });
  picture(line, { src: 'library/panelbg_b.png', slice: '40,40,40,40', width: 150, height: 90 });
  picture(line, { src, grey: true });
  picture(line, { src, tint: '#ff8888' });
  picture(line, { src: 'monster/boss01.png', width: 80, height: 80, fit: 'grow' });
  const photo = picture(line, { src: 'bg/loading.jpg', width: 80, height: 80 });
  // The pie's centre is the middle of the 80 by 80 photo, and its radius reaches the edges.
  mask(photo, { pie: { x: 40, y: 40, radius: 40, to: 270 } });
  line.cached = true;
}

function texts(): void {
  caption(20, 150, 'label, markup with a link, digits');
  label(stage, { x: 20, y: 176, look: 'title', text: 'Kingdom 骰子王国' });
  label(stage, {
    x: 400,
    y: 176,
    width: 140,
    height: 60,
    look: 'small',
    wrap: true,
    overflow: 'shrink',
    text: '一段会自动换行并缩小的文字 that shrinks to fit',
  });
  const story = "Gain <span color='#fff17c'>300</span> <b>gold</b>, <a href='event:more'>more</a><br/>second line";
  const told = markup(stage, { x: 20, y: 236, look: 'caption', text: story });
  // The new text contains no link, so this works for one tap.
  told.on('link', (event: string) => {
    told.text = `link: ${event}`;
  });
  const count = digits(stage, { x: 400, y: 240, look: 'critical', text: 0 });
  // Adds 7 a frame, about 420 a second at 60 frames, to show digits that change constantly.
  timers.everyFrame(count, () => {
    count.text = Number(count.text) + 7;
  });
}

function controls(): void {
  caption(20, 310, 'button, check, tabs, bar, input');
  const log = caption(420, 310, '');
  const buttons = row(stage, { x: 20, y: 340, space: 10 });
  // `as const` keeps the four words as literal types; otherwise `look` would be a plain string.
  for (const look of ['yellow', 'blue', 'green', 'red'] as const) {
    button(buttons, { look: `${look}-small`, text: look, onTap: () => sound.play('cn/sound/btnclick.mp3') });
  }
  button(buttons, { look: 'blue-small', text: 'grey', grey: true });
  const choice = checkBox(stage, { x: 20, y: 400, text: 'checked', checked: true });
  choice.on('change', () => {
    log.text = `checked: ${choice.checked}`;
  });
  const pages = tabs(stage, { x: 180, y: 396, names: ['One', 'Two', 'Three'], space: 6, scale: 0.85 });
  // `index` is already the new one here, because the tabs store it before they emit.
  pages.on('change', () => {
    log.text = `tab: ${pages.index}`;
  });
  const progress = bar(stage, { x: 20, y: 470, width: 300, height: 26, skin: 'scene/prograss_normal$bar.png' });
  // Fills in two seconds, empties in half a second, then starts over.
  tween(progress).to({ value: 1 }, 2000, ease.sineInOut).to({ value: 0 }, 500).repeat();
  // Made before the input so that it lies behind it, with a margin of 10 at the sides and 4 above
  // and below.
  shape(stage, { x: 350, y: 462, draw: (pen) => pen.roundRect(0, 0, 340, 44, 10, '#ffffff') });
  input(stage, { x: 360, y: 466, width: 320, height: 36, look: 'paper', prompt: 'Type here, 8 characters', limit: 8 });
}

function panels(): void {
  caption(20, 520, 'list, scroll with one across inside, grid');
  const items = Array.from({ length: 1000 }, (_, i) => `Row ${i + 1} of 1000`);
  // Rows repeat every 44 + 4 = 48 pixels, so a height of 220 needs five of them at offset 0 and
  // six at offset 40, however many items there are.
  const rows = list(stage, { x: 20, y: 548, width: 300, height: 220, space: 4, items, row: (parent: Node) => new Line(parent) });
  rows.on('pick', (index: number) => console.log('picked', index));
  const outer = scroll(stage, { x: 350, y: 548, width: 340, height: 220 });
  const stack = column(outer.content, { space: 8 });
  for (let i = 0; i < 5; i++) {
    // Each strip scrolls sideways inside the vertical panel. A finger that moves 10 across and 3
    // down drags the strip; one that moves mostly down drags the outer panel, since a touch
    // belongs to one panel only.
    const across = scroll(stack, { width: 340, height: 84, horizontal: true });
    const line = row(across.content, { space: 6 });
    // Twelve pictures of 80 with gaps of 6 take 1026 pixels, so a strip 340 wide scrolls by up to
    // 686. Adding `i` starts each strip one trait later, and the remainder wraps round to the
    // first.
    for (let n = 0; n < 12; n++)
      picture(line, { src: `icon/attr_${traits[(i + n) % traits.length]}.png`, width: 80, height: 80, fit: 'grow' });
  }
  const cells = grid(stage, { x: 20, y: 780, columns: 10, spaceX: 4, spaceY: 4 });
  // Twenty cells in ten columns fill two rows; hue steps of 18 degrees go once round the colour
  // circle, from 0 to 342.
  for (let i = 0; i < 20; i++)
    shape(cells, { width: 26, height: 26, draw: (pen) => pen.rect(0, 0, 26, 26, `hsl(${i * 18}, 80%, 60%)`) });
}

function motions(): void {
  caption(20, 850, 'movie, skeletons: tap one');
  movie(stage, {
    x: 80,
    y: 960,
    scale: 0.6,
    atlas: 'res/atlas/effect/dice_effect.atlas',
    interval: 100,
    anchorX: 0.5,
    anchorY: 0.5,
  });
  movie(stage, {
    x: 210,
    y: 960,
    scale: 0.5,
    atlas: 'res/atlas/box/bx_mubaoxiang.atlas',
    interval: 120,
    anchorX: 0.5,
    anchorY: 0.5,
  });
  for (let i = 0; i < 5; i++) {
    const cell = box(stage, { x: 300 + i * 84, y: 920, width: 76, height: 80, touchable: true });
    const die = skeleton(cell, { x: 38, y: 40, file: `dice/sz_100${i + 1}.sk`, clip: 0 });
    // Shares the die's file and position but plays another clip, chosen by name instead of by
    // number.
    const pip = skeleton(cell, { x: 38, y: 40, file: `dice/sz_100${i + 1}.sk`, clip: 'battery_normal_1' });
    cell.on('tap', () => {
      pip.play('battery_normal_1', false);
      die.play(`syn_${i + 1}`, false);
      // Goes back to the first clip when the `syn_` clip has ended; `once` drops the listener
      // after that.
      die.once('end', () => die.play(0));
    });
  }
}

function easings(): void {
  caption(20, 1030, 'tween: every easing, two seconds on any screen');
  // Rows follow the written order of `ease`, so a curve added there appears here too. The back and
  // elastic curves leave the range from 0 to 1, which carries their marks past 20 or 690.
  Object.values(ease).forEach((curve, i) => {
    const mark = shape(stage, { x: 20, y: 1062 + i * 9, draw: (pen) => pen.circle(0, 0, 4, `hsl(${i * 17}, 85%, 65%)`) });
    tween(mark).to({ x: 690 }, 2000, curve).wait(300).to({ x: 20 }, 2000, curve).wait(300).repeat();
  });
}

// Comes first because picture addresses and scales are looked up in the index; until it is read,
// every picture counts as loose with a scale of 1. A failed read does not stop the page.
await files.loadIndex();
stage.background = '#3c5aa8';
await startDrawing(document.getElementById('game')!);
for (const show of [pictures, texts, controls, panels, motions, easings]) show();
