import { type Movie, movie, Node, type NodeOptions, picture, tween } from '../../engine';
import { AppConfig } from '../../tables';

interface UpgradeMarkOptions extends NodeOptions {
  /** The animation of the arrow. */
  arrow: string;
  /** Milliseconds between two sweeps of the light, and of one sweep. */
  pause: number;
  time: number;
}

const lightWidth = 44;

/** Marks a bar or button as ready for an upgrade: an arrow hops at its left end, and a light runs over it. */
export class UpgradeMark extends Node {
  private readonly window = new Node(this, { width: this.width, height: this.height });
  private arrow: Movie | undefined;

  constructor(
    parent: Node,
    private readonly options: UpgradeMarkOptions,
  ) {
    super(parent, { ...options, touchable: false });
  }

  set isOn(value: boolean) {
    if (value === !!this.arrow) return;
    const { window, width, height, options } = this;
    this.arrow?.destroy();
    this.arrow = undefined;
    window.clear();
    window.clip = value;
    if (!value) return;
    const atlas = `${AppConfig.RES_URL}effect/${options.arrow}.atlas`;
    this.arrow = movie(this, { atlas, interval: 100, y: height / 2, anchorX: 0.5, anchorY: 0.5 });
    const light = picture(window, { src: 'diceres/level_light.png', x: -lightWidth, width: lightWidth, height });
    tween(light).wait(options.pause).to({ x: width }, options.time).to({ x: -lightWidth }, 0).repeat();
  }
}
