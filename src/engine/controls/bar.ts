import type { Node, NodeOptions } from '../node';
import { AutoSizeNode } from '../pictures/autoSizeNode';
import { Picture } from '../pictures/picture';

export interface BarOptions extends NodeOptions {
  skin: string;
  /** The picture that grows. Without one the skin itself grows, over a darkened copy. */
  fill?: string;
  slice?: string;
  /** 0 to 1. */
  value?: number;
}

export class Bar extends AutoSizeNode {
  private readonly background: Picture;
  private readonly filling: Picture;
  private part: number;

  constructor(parent: Node | null | undefined, options: BarOptions) {
    super();
    const { skin, fill, slice = '0,20,0,20', value = 0 } = options;
    this.part = value;
    this.background = new Picture(this, { src: skin, slice, grey: fill ? false : 'dark' });
    this.filling = new Picture(this, { src: fill ?? skin, slice });
    this.set(options);
    this.background.on('ready', this.measure, this);
    this.measure();
    parent?.add(this, options.under);
  }

  get skin(): string {
    return this.filling.src;
  }
  /** The picture that grows. */
  set skin(name: string) {
    this.filling.src = name;
  }

  get value(): number {
    return this.part;
  }
  set value(value: number) {
    // 0 / 0 is NaN and shows as empty.
    this.part = Math.min(1, Math.max(0, value || 0));
    this.arrange();
  }

  private measure(): void {
    this.fitContent(this.background.naturalWidth, this.background.naturalHeight);
    this.arrange();
  }

  protected override arrange(): void {
    this.background.resize(this.width, this.height);
    // The fill is never narrower than its two round ends.
    this.filling.resize(Math.max(this.width * this.part, this.height), this.height);
    this.filling.visible = this.part > 0;
  }
}

export const bar = (parent: Node | null | undefined, options: BarOptions): Bar => new Bar(parent, options);
