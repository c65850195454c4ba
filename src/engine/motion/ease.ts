/** Maps elapsed time to progress; both 0 to 1. */
export type Ease = (part: number) => number;

/**
 * Plays a curve backwards and upside down, so a slow start becomes a slow end: `quadIn` gives
 * 0.0625 at 0.25, `quadOut` 0.4375.
 */
const out =
  (ease: Ease): Ease =>
  (part) =>
    1 - ease(1 - part);
/**
 * Squeezes the curve into the first half and its mirror image into the second: `quadInOut` gives
 * 0.125 at 0.25 and 0.875 at 0.75.
 */
const inOut =
  (ease: Ease): Ease =>
  (part) =>
    part < 0.5 ? ease(part * 2) / 2 : 1 - ease(2 - part * 2) / 2;

const sineIn: Ease = (part) => 1 - Math.cos((part * Math.PI) / 2);
const quadIn: Ease = (part) => part ** 2;
const cubicIn: Ease = (part) => part ** 3;
const quartIn: Ease = (part) => part ** 4;
/**
 * Outside -1 to 1 the root is NaN.
 */
const circleIn: Ease = (part) => 1 - Math.sqrt(1 - part ** 2);
/** Draws back a tenth of the way first. */
const backIn: Ease = (part) => part * part * (2.70158 * part - 1.70158);
/**
 * The formula gives about -0.0005 at 0, so the ends are returned as they are.
 */
const elasticIn: Ease = (part) =>
  part === 0 || part === 1 ? part : -(2 ** (10 * part - 10)) * Math.sin(((part * 10 - 10.75) * 2 * Math.PI) / 3);

function bounceOut(part: number): number {
  // Four hops, each a parabola with its middle and its height above the ground.
  const hops = [
    [1 / 2.75, 0, 0],
    [2 / 2.75, 1.5 / 2.75, 0.75],
    [2.5 / 2.75, 2.25 / 2.75, 0.9375],
    [Number.POSITIVE_INFINITY, 2.625 / 2.75, 0.984375],
  ];
  // The infinite last end guarantees a match. For 0.5 the second hop applies: 7.5625 * (0.5 -
  // 0.5455) ** 2 + 0.75 is about 0.766.
  const [, middle, height] = hops.find(([end]) => part < end)!;
  return 7.5625 * (part - middle) ** 2 + height;
}
const bounceIn = out(bounceOut);

/**
 * `satisfies` checks each curve yet keeps the exact names as keys.
 */
export const ease = {
  linear: (part: number) => part,
  sineIn,
  sineOut: out(sineIn),
  sineInOut: inOut(sineIn),
  quadIn,
  quadOut: out(quadIn),
  quadInOut: inOut(quadIn),
  cubicIn,
  cubicOut: out(cubicIn),
  cubicInOut: inOut(cubicIn),
  quartIn,
  quartOut: out(quartIn),
  quartInOut: inOut(quartIn),
  circleIn,
  circleOut: out(circleIn),
  circleInOut: inOut(circleIn),
  backIn,
  backOut: out(backIn),
  backInOut: inOut(backIn),
  elasticIn,
  elasticOut: out(elasticIn),
  elasticInOut: inOut(elasticIn),
  bounceIn,
  bounceOut,
  bounceInOut: inOut(bounceIn),
} satisfies Record<string, Ease>;
