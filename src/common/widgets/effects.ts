import { createBezierPoints, ease, lerp, Node, Picture, type Point, tween } from '../../engine';
import { app } from '../../framework';

/** In the order of their numbers. */
const kinds = ['gold', 'diamond', 'key', 'cup', 'crown'] as const;
export type CurrencyKind = (typeof kinds)[number];

/** The hall's counters, to which won currencies fly. The hall registers them here. */
export const currencyCounters: Partial<Record<CurrencyKind, Node>> = {};

const waves = 3;
const waveGap = 100;
const flightTime = 1200;
const totalTime = 1800;
/** The number of segments of a flight's path. */
const pathSegments = 60;

/** A flying icon. As `path` goes from 0 to 1, it follows a curve that bends to one side. */
class CoinItem extends Picture {
  private part = 0;
  private readonly points: Point[];

  constructor(parent: Node, kind: CurrencyKind, from: Point, to: Point, curvature: number) {
    super(parent, { src: `library/icon_${kind}.png`, width: 54, height: 54, pivotX: 27, pivotY: 27, fit: 'grow' });
    const [across, down] = [to.x - from.x, to.y - from.y];
    const bend = { x: from.x + across / 4 + down * curvature, y: from.y + down / 4 - across * curvature };
    this.points = [...createBezierPoints([from, bend, to], pathSegments), to];
    this.path = 0;
  }

  get path(): number {
    return this.part;
  }
  set path(part: number) {
    this.part = part;
    const at = part * pathSegments;
    const next = Math.min(Math.floor(at) + 1, pathSegments);
    this.position.copyFrom(lerp(this.points[next - 1], this.points[next], at - next + 1));
  }
}

/** The size of each counter before its first bounce: a second one may begin while it is still enlarged. */
const restingScales = new WeakMap<Node, number>();

/** Briefly enlarges a counter when the icons arrive. */
function bounce(counter: Node): void {
  const scaleX = restingScales.get(counter) ?? counter.scaleX;
  restingScales.set(counter, scaleX);
  tween.cancel(counter);
  counter.origin.set(counter.width / 2, counter.height / 2);
  tween(counter)
    .to({ scale: scaleX * 1.25 }, 80, ease.quadOut)
    .to({ scale: scaleX }, 200, ease.backOut);
}

interface FlightOptions {
  /** Icons per wave. */
  count?: number;
  done?: () => void;
}

/** Lets icons of a currency fly in three waves from a point of the stage to its counter. */
export function flyCurrency(start: Point, kind: CurrencyKind | number, { count = 8, done }: FlightOptions = {}): void {
  const name = typeof kind === 'number' ? kinds[kind] : kind;
  const counter = currencyCounters[name]?.onStage ? currencyCounters[name] : undefined;
  const target = counter ? counter.toStage(counter.width / 2, counter.height / 2) : { x: app.StageWidth / 2, y: 40 };
  const layer = new Node(app.topEffectLayer, { touchable: false });
  const launch = () => {
    for (let i = 0; i < count; i++) {
      const side = i % 2 ? 1 : -1;
      const coin = new CoinItem(layer, name, start, target, (side * Math.floor((i + 1) / 2)) / 8);
      tween(coin)
        .to({ path: 1, scale: 0.6, angle: 360 }, flightTime, ease.cubicInOut)
        .call(() => coin.destroy());
    }
  };
  launch();
  const schedule = tween(layer);
  for (let wave = 1; wave < waves; wave++) schedule.wait(waveGap).call(launch);
  schedule
    .wait(flightTime - waveGap * (waves - 1))
    .call(() => counter && !counter.destroyed && bounce(counter))
    .wait(totalTime - flightTime)
    .call(() => {
      done?.();
      layer.destroy();
    });
}

/** A light that sweeps over its surroundings every few seconds; cut it off with a clip. */
export class EffectDirectMove extends Picture {
  private isPlaying = false;

  constructor(
    parent: Node | null | undefined,
    src: string,
    private readonly length: number,
    private readonly pause = 2000,
  ) {
    super(parent, { src, x: -length });
  }

  playEffect(): void {
    if (this.isPlaying) return;
    this.isPlaying = true;
    this.x = -this.length;
    tween(this).wait(this.pause).to({ x: this.length }, 800).to({ x: -this.length }, 0).repeat();
  }

  stopEffect(): void {
    this.isPlaying = false;
    tween.cancel(this);
  }
}

/** A light that turns without end behind something precious. */
export class EffectRotate extends Picture {
  constructor(parent: Node | null | undefined, src: string) {
    super(parent, { src });
    const center = () => this.origin.set(this.width / 2, this.height / 2);
    this.on('ready', center);
    center();
  }

  playEffect(turnTime = 1440): void {
    tween.cancel(this);
    tween(this).to({ angle: 360 }, turnTime).to({ angle: 0 }, 0).repeat();
  }

  stopEffect(): void {
    tween.cancel(this);
  }
}
