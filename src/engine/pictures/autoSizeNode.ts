import { Node } from '../node';

/** A node that is as large as its content until it is given a size. */
export class AutoSizeNode extends Node {
  protected hasWidth = false;
  protected hasHeight = false;
  private settling = false;

  override get width(): number {
    return super.width;
  }
  override set width(value: number) {
    this.hasWidth = true;
    super.resize(value, this.height);
  }
  override get height(): number {
    return super.height;
  }
  override set height(value: number) {
    this.hasHeight = true;
    super.resize(this.width, value);
  }

  override resize(width: number, height: number): void {
    this.hasWidth = this.hasHeight = true;
    super.resize(width, height);
  }

  /** Takes the content's size where none was given. */
  protected fitContent(width: number, height: number): void {
    this.settling = true;
    super.resize(this.hasWidth ? this.width : width, this.hasHeight ? this.height : height);
    this.settling = false;
  }

  protected override resized(): void {
    if (!this.settling) this.arrange();
  }

  /** Called when a size was given from outside. */
  protected arrange(): void {}
}
