import { NineSliceSprite, Texture } from 'pixi.js';
import type { Node, NodeOptions } from '../node';
import { partOf, trimmed } from './crop';
import { greyed } from './grey';
import { QuadNode } from './quads';
import { textures } from './textures';

/** none: own size; inside: whole and in the middle, never enlarged; grow: the same, but enlarged too; fill: stretched. */
export type Fit = 'none' | 'inside' | 'grow' | 'fill';

export interface PictureOptions extends NodeOptions {
  src?: string;
  /** Widths of the borders that are not stretched: "top,right,bottom,left". */
  slice?: string;
  fit?: Fit;
  /** Without colours; dark: like the empty part of a bar. */
  grey?: boolean | 'dark';
  tint?: string;
  /** How many pictures the file holds, one below the other; `state` is the index of the one that is shown. */
  states?: number;
}

export class Picture extends QuadNode {
  private source = '';
  private borders: string | undefined;
  private fitMode: Fit = 'fill';
  private greyMode: boolean | 'dark' = false;
  private stateCount: number;
  private shownState = 0;
  private whole: Texture | undefined;
  private sliced: NineSliceSprite | undefined;

  constructor(parent?: Node | null, options: PictureOptions = {}) {
    super();
    this.set(options);
    this.borders = options.slice;
    this.fitMode = options.fit ?? 'fill';
    this.greyMode = options.grey ?? false;
    this.stateCount = options.states ?? 1;
    if (options.tint) this.tint = options.tint;
    this.onDestroy(() => this.source && textures.drop(this.source, this));
    this.src = options.src ?? '';
    parent?.add(this, options.under);
  }

  get src(): string {
    return this.source;
  }
  set src(name: string) {
    const before = this.source;
    if (name === before) return;
    this.source = name;
    this.whole = undefined;
    if (name) {
      textures.use(name, this, (texture) => {
        if (this.source !== name) return;
        this.whole = texture;
        this.arrange();
        this.emit('ready');
      });
    }
    // Released last, since the old and the new picture may share an atlas.
    if (before) textures.drop(before, this);
    if (!this.whole) this.arrange();
  }

  /** Whether the picture is there to be seen. */
  get ready(): boolean {
    return !!this.whole;
  }

  /** The picture's own size, 0 until it is known. */
  get naturalWidth(): number {
    return this.whole?.width ?? 0;
  }
  get naturalHeight(): number {
    return (this.whole?.height ?? 0) / this.stateCount;
  }

  get slice(): string | undefined {
    return this.borders;
  }
  set slice(value: string | undefined) {
    this.borders = value;
    this.arrange();
  }

  get fit(): Fit {
    return this.fitMode;
  }
  set fit(value: Fit) {
    this.fitMode = value;
    this.arrange();
  }

  get state(): number {
    return this.shownState;
  }
  set state(value: number) {
    if (value === this.shownState) return;
    this.shownState = value;
    this.arrange();
  }

  get grey(): boolean | 'dark' {
    return this.greyMode;
  }
  set grey(value: boolean | 'dark') {
    if (value === this.greyMode) return;
    this.greyMode = value;
    this.arrange();
  }

  protected override arrange(): void {
    const { whole, stateCount } = this;
    if (!whole || !this.borders) {
      this.sliced?.destroy();
      this.sliced = undefined;
    }
    this.setQuads(whole && !this.borders ? 1 : 0);
    this.repaint();
    if (!whole) return;
    const texture = stateCount > 1 ? partOf(whole, this.shownState, stateCount) : whole;
    this.fitContent(texture.width, texture.height);
    const shown = this.greyMode ? greyed(texture, this.greyMode === 'dark') : texture;
    if (this.borders) this.showSliced(shown, this.borders);
    else this.showWhole(shown);
  }

  private showWhole(texture: Texture): void {
    let scaleX = this.width / texture.width;
    let scaleY = this.height / texture.height;
    if (this.fitMode !== 'fill') scaleX = scaleY = Math.min(scaleX, scaleY, this.fitMode === 'grow' ? Infinity : 1);
    if (this.fitMode === 'none') scaleX = scaleY = 1;
    const middle = this.fitMode === 'inside' || this.fitMode === 'grow' ? 0.5 : 0;
    const [quad] = this.setQuads(1);
    quad.show(texture);
    quad.scaleX = scaleX;
    quad.scaleY = scaleY;
    quad.x = (this.width - texture.width * scaleX) * middle;
    quad.y = (this.height - texture.height * scaleY) * middle;
  }

  private showSliced(texture: Texture, slices: string): void {
    const [top, right, bottom, left] = slices.split(',').map(Number);
    // An atlas trims empty edges: the borders shrink by what was trimmed, and the picture moves in by as much.
    const { trim, orig } = texture;
    const cut = trim
      ? {
          top: trim.y,
          right: orig.width - trim.x - trim.width,
          bottom: orig.height - trim.y - trim.height,
          left: trim.x,
        }
      : { top: 0, right: 0, bottom: 0, left: 0 };
    this.sliced ??= this.addChildAt(new NineSliceSprite({ texture: Texture.EMPTY }), 0);
    const sprite = this.sliced;
    sprite.texture = trim ? trimmed(texture) : texture;
    sprite.topHeight = Math.max(0, top - cut.top);
    sprite.rightWidth = Math.max(0, right - cut.right);
    sprite.bottomHeight = Math.max(0, bottom - cut.bottom);
    sprite.leftWidth = Math.max(0, left - cut.left);
    sprite.position.set(cut.left, cut.top);
    const width = this.width - cut.left - cut.right;
    const middle = width - sprite.leftWidth - sprite.rightWidth;
    // A squeezed middle would take on colours of its neighbours in the atlas. It is cut instead, and each end keeps its half.
    if (middle > 0 && middle < orig.width - left - right) {
      sprite.leftWidth += middle / 2;
      sprite.rightWidth += middle / 2;
    }
    sprite.setSize(width, this.height - cut.top - cut.bottom);
  }
}

export const picture = (parent?: Node | null, options?: PictureOptions): Picture => new Picture(parent, options);
