import { Node } from '../../engine';
import { app } from '../../framework';
import { HallTitle } from './hallTitle';
import { HallTool } from './hallTool';

/** Title bar and tabs around the hall's pages. */
export class HallFrame extends Node {
  readonly halltool = this.add(new HallTool());
  readonly hallTitle = this.add(new HallTitle());

  constructor() {
    super(null, { width: app.StageWidth, height: app.StageHeight });
    this.hallTitle.y = app.fitdown;
    this.halltool.bottom = 0;
  }
}
