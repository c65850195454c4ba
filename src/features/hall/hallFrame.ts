import { Node } from '../../engine';
import { app } from '../../framework';
import { HallTitle } from './hallTitle';
import { HallTool } from './hallTool';

/** Empty nodes at the edges of the screen. Each is the view of one of the hall's controllers. */
export class HallLeft extends Node {}
export class HallRight extends Node {}

/** Title bar and tabs around the hall's pages. */
export class HallFrame extends Node {
  readonly halltool = this.add(new HallTool());
  readonly hallRight = this.add(new HallRight());
  readonly hallTitle = this.add(new HallTitle());
  readonly hallLeft = this.add(new HallLeft());

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
    this.hallTitle.y = app.fitdown;
    this.halltool.bottom = 0;
    this.hallRight.x = this.width;
  }
}
