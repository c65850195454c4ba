import { BaseScenePanel } from '../../common';
import { UnionRecommendPanel } from './join/recommendPanel';
import { UnionStationPanel } from './stationPanel';

/** The union page: the player's own union, or unions to join. */
export class UnionPanel extends BaseScenePanel {
  readonly join = new UnionRecommendPanel(this.width, this.height - this.bH);
  readonly station = new UnionStationPanel(this.width, this.height - this.bH);

  get showsStation(): boolean {
    return !!this.station.parent;
  }

  /** Emits '.select' and '.unselect' even if the same side stays, so that its controller asks again. */
  selectType(isMember: boolean): void {
    const [shown, other] = isMember ? [this.station, this.join] : [this.join, this.station];
    this.container.removeChildren();
    this.container.add(shown);
    shown.emit('.select');
    other.emit('.unselect');
  }
}
