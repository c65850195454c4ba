// What the booths of the fair are built from: their frame, what hangs from their roofs, and the skies behind them.

import type { Text } from '../../tables/text';
import {
  at,
  clip,
  down,
  fittedText,
  glow,
  gold,
  INK,
  line,
  metal,
  onGrid,
  outlines,
  oval,
  panel,
  type Ramp,
  radial,
  ramps,
  rays,
  rect,
  ribbon,
  scatter,
  solid,
  star,
  tilt,
  tint,
  turn,
} from '../kit';
import type { Prop } from '../props';
import { type Picture, picture } from '../recipe';

export const boothWidth = 680;
const festive: Ramp[] = ['yellow', 'red', 'sky', 'green', 'pink'];
export const times = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, i) => draw(i)).join('');

/** A lit paper lantern. */
export const lantern =
  (ramp: Ramp): Prop =>
  (size) =>
    onGrid(size, (w) => {
      const [shine, light, base, deep] = ramps[ramp];
      return (
        tint(radial(`${ramps.yellow[1]}aa`, `${ramps.yellow[1]}00`), oval(0, -8, 60)) +
        solid('M-3 22H3L7 48H-7Z', gold, w * 0.7, 1) +
        solid(rect(-15, -44, 30, 12, 4) + rect(-15, 16, 30, 11, 4), gold, w, 1.5) +
        solid(oval(0, -8, 40, 30), radial(shine, light, base), w, 3) +
        line('M-12-36C-28-22-28 6-12 20M12-36C28-22 28 6 12 20M0-37V21', deep, 2.2, 0.45)
      );
    });

export const balloon =
  (ramp: Ramp): Prop =>
  (size) =>
    onGrid(
      size,
      (w) =>
        line('M0 14C-8 28 8 38 0 58', ramps.cream[1], 2) +
        solid('M0 10L6 19H-6Z M0-48C34-48 34-2 0 12C-34-2-34-48 0-48Z', metal(ramp), w, 4) +
        line('M-15-26Q-13-36-5-39', '#ffffff', 4, 0.8),
    );

/** Stripes with scalloped ends, as on a market stall. */
export const awning = (ramp: Ramp) => {
  const stripe = 47;
  const flap = (i: number) => `M${11 + i * stripe} 8h${stripe}v34a${stripe / 2} ${stripe / 2} 0 0 1-${stripe} 0Z`;
  return times(14, (i) => solid(flap(i), metal(i % 2 ? 'cream' : ramp), 2, 1));
};

/** Things on a cord that sags from `left` to `right`. */
export const strung = (count: number, hang: (index: number) => string, { left = 0, right = boothWidth, y = 18, sag = 34 } = {}) =>
  line(`M${left} ${y}Q${(left + right) / 2} ${y + 2 * sag} ${right} ${y}`, INK, 3.5) +
  times(count, (i) => {
    const part = (i + 0.5) / count;
    return at(left + part * (right - left), y + 4 * sag * part * (1 - part), hang(i));
  });

/** Two swags that leave the middle free for the scene. */
const swags = (count: number, hang: (index: number) => string) =>
  strung(count, hang, { right: 340, y: 14, sag: 20 }) + strung(count, (i) => hang(count - 1 - i), { left: 340, y: 14, sag: 20 });

export const bunting = swags(7, (i) => turn((3 - i) * 4, solid('M-18 0H18L0 38Z', metal(festive[i % festive.length]), 2.4, 1.5)));
export const lanterns = (...colors: Ramp[]) => swags(5, (i) => at(-25, -3, lantern(colors[i % colors.length])(50)));
export const fairyLights = swags(
  8,
  (i) => at(-22, -13, glow(44, ramps.yellow[1])) + solid(oval(0, 9, 7, 9), metal(festive[i % festive.length]), 2, 1),
);
export const vines = swags(11, (i) =>
  turn(i % 2 ? 24 : -24, solid('M0-4C16 6 14 26 0 38C-14 26-16 6 0-4Z', metal(i % 3 ? 'green' : 'lime'), 2.4, 2)),
);
export const stalactites = solid(
  `M0 0V30${times(11, (i) => `l14 4l16 ${[48, 22, 34][i % 3]}l16 ${-[48, 22, 34][i % 3]}l16-4`)}V0Z`,
  metal('coal'),
  3,
  3,
);

export const confetti = scatter(23, 34, (next) => {
  const color = ramps[festive[Math.floor(next() * festive.length)]][1];
  return tilt(30 + next() * 620, 60 + next() * 130, next() * 180, tint(color, rect(-5, -3, 10, 6, 2), 0.9));
});
export const stars = (width: number, height: number) =>
  scatter(11, (width * height) / 5000, (next) =>
    at(next() * width, next() * height, tint(ramps.yellow[0], star(4, 9, 2.5), 0.4 + next() * 0.6), 0.4 + next() * 0.7),
  );
export const moon = (size: number) =>
  at(-size, -size, glow(2 * size, ramps.yellow[0], 0.6)) +
  tint(metal('cream'), oval(0, 0, size / 2)) +
  at(0, 0, tint(ramps.cream[3], oval(-18, -14, 9) + oval(16, 12, 13) + oval(-12, 24, 6), 0.25), size / 100);

type Well = [x: number, y: number, width: number, height: number];

interface Booth {
  name: Text;
  height: number;
  ramp: Ramp;
  /** Stands on the ribbon with the name; 0,0 is the middle of the ribbon's upper edge. */
  scene: string;
  roof: string;
  /** Behind everything. */
  sky?: string;
  /** Darker places for content. */
  wells?: Well[];
  /** How far below the window's top the name hangs. */
  top?: number;
}

/** The window of an event, in its own colour from top to bottom. */
export const booth = ({ name, height, ramp, scene, roof, sky = confetti, wells = [], top = 190 }: Booth): Picture =>
  picture(boothWidth, height, (say) => {
    const [light, , base, deep] = ramps[ramp];
    const middle = boothWidth / 2;
    const wall =
      tint(down(base, deep, deep), rect(0, 0, boothWidth, height)) + at(middle - 420, top / 2 - 400, rays(840, light, 22, 0.36));
    const hollows = wells.map(
      ([x, y, w, h]) =>
        tint(ramps.moss[3], rect(x, y, w, h, 20), 0.6) + tint('#ffffff', rect(x + 16, y + h - 2, w - 32, 2, 1), 0.2),
    );
    return (
      panel(boothWidth, height) +
      clip(rect(11, 13, boothWidth - 22, height - 29, 9), wall + sky + roof) +
      hollows.join('') +
      at(middle, top - 26, scene) +
      at(84, top - 30, ribbon(boothWidth - 168, 62, { tone: 'yellow' })) +
      fittedText(middle, top - 2, say(...name), boothWidth - 260, 38, outlines.yellow)
    );
  });

/** What fills the screen behind an event. `art` is drawn for the design's height; taller screens see more above and below. */
export const backdrop = (sky: string, art: string): Picture =>
  picture(720, 1600, tint(sky, rect(0, 0, 720, 1600)) + at(0, 160, art));
