/*
 * Draws short-lived effects over the board: splinters that fly from burst tiles, and a rising
 * score text. Splinters come from a fixed pool that is used in a ring, and their motion is
 * computed from their age rather than added up frame by frame. One frame timer moves those in
 * flight and stops itself once none is visible.
 */
import { clock, ease, label, Node, type Picture, picture, timers, tween } from '../../engine';
import { ColorEnum } from '../../tables';
import { cellSize, tilePicture } from './tile';

const splinterCount = 96;
/** Speeds in pixels per millisecond, and the speed that gravity adds every millisecond. */
const thrust = 0.42;
const lift = 0.28;
const gravity = 0.0019;

interface Motion {
  x: number;
  y: number;
  speedX: number;
  speedY: number;
  gravity: number;
  spin: number;
  size: number;
  /** The share by which the size changes during the lifetime. */
  growth: number;
  lifetime: number;
}

interface Splinter extends Motion {
  face: Picture;
  born: number;
}

/**
 * The motion of a splinter that stays in place; burst uses it for the swelling tile, which grows
 * to 1.35 times its size.
 */
const still = { speedX: 0, speedY: 0, gravity: 0, spin: 0 };
const randomBetween = (from: number, to: number) => from + Math.random() * (to - from);

/** Shows for a moment the flying splinters of burst tiles, and the points that the tiles were worth. */
export class BurstLayer extends Node {
  /** Made once; the oldest ones fly again. */
  private readonly splinters = Array.from({ length: splinterCount }, (): Splinter => {
    const face = picture(this, { width: cellSize, height: cellSize, pivotX: cellSize / 2, pivotY: cellSize / 2, visible: false });
    return { face, born: 0, x: 0, y: 0, ...still, size: 0, growth: 0, lifetime: 0 };
  });
  private readonly scoreTxt = label(this, {
    look: 'title',
    color: ColorEnum.COLOR_YELLOW_TEXT,
    align: 'center',
    valign: 'middle',
    width: 300,
    height: 60,
    pivotX: 150,
    pivotY: 30,
    visible: false,
  });
  private next = 0;

  constructor(parent: Node) {
    super(parent, { width: parent.width, height: parent.height, touchable: false });
  }

  /** Bursts a tile whose middle is here. */
  burst(x: number, y: number, kind: number, count: number): void {
    // The tile itself swells and fades.
    this.launch(tilePicture(kind), { x, y, ...still, size: 1, growth: 0.35, lifetime: 170 });
    for (let i = 0; i < count; i++) {
      const angle = randomBetween(0, 2 * Math.PI);
      const speed = randomBetween(0.4, 1) * thrust;
      this.launch(`stargame/spark_${kind}.png`, {
        x,
        y,
        speedX: Math.cos(angle) * speed,
        speedY: Math.sin(angle) * speed - lift,
        gravity,
        spin: randomBetween(-0.6, 0.6),
        size: randomBetween(0.28, 0.6),
        growth: -0.6,
        lifetime: 620,
      });
    }
    // One timer serves the whole pool, so a burst during an earlier one joins the running timer.
    if (!timers.has(this, this.fly)) timers.everyFrame(this, this.fly);
  }

  showScore(x: number, y: number, score: number): void {
    const { scoreTxt } = this;
    // A pair is worth 10 points and is shown at 0.92; from 400 points on the size stays at 1.7.
    const size = Math.min(1.7, 0.9 + score / 500);
    // The one label is reused, so the tweens of an earlier score must end before its values are
    // set anew.
    tween.cancel(scoreTxt);
    scoreTxt.text = `+${score}`;
    scoreTxt.set({ x: Math.min(Math.max(x, 70), this.width - 70), y, alpha: 1, scale: 0.4, visible: true });
    tween(scoreTxt).to({ scale: size }, 260, ease.backOut).wait(200).to({ alpha: 0 }, 260);
    // Runs beside the first tween and lasts as long: 260 + 200 + 260 = 720 milliseconds.
    tween(scoreTxt).to({ y: y - 90 }, 720, ease.cubicOut);
  }

  private launch(src: string, motion: Motion): void {
    // The counter only goes up; the remainder turns it into a ring, so launch 97 takes over the
    // first splinter even if that one is still flying.
    const splinter = this.splinters[this.next++ % splinterCount];
    Object.assign(splinter, motion, { born: clock.now() });
    splinter.face.src = src;
    // Makes the splinter visible at once, which fly relies on to find it.
    this.show(splinter);
  }

  private fly(): void {
    const flying = this.splinters.filter(({ face }) => face.visible);
    for (const splinter of flying) this.show(splinter);
    if (!flying.length) timers.clear(this, this.fly);
  }

  private show({ face, born, ...motion }: Splinter): void {
    // Position, angle, size and opacity depend on the age alone, so a late frame does not change
    // the path. Without a vertical speed of its own beyond the lift, a splinter peaks after about
    // 147 milliseconds and ends about 192 pixels below its start.
    const age = clock.now() - born;
    const part = age / motion.lifetime;
    face.set({
      visible: part < 1,
      x: motion.x + motion.speedX * age,
      y: motion.y + motion.speedY * age + (motion.gravity * age ** 2) / 2,
      angle: motion.spin * age,
      scale: motion.size * (1 + motion.growth * part),
      alpha: 1 - part ** 2,
    });
  }
}
