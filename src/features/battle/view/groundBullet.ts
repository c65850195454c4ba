import { SystemTime } from '../../../common';
import { fightData } from '../model/fightData';
import { BulletBase } from './bulletBase';

/** A bullet that is thrown at a place on the path, where it lays a ground buff. */
export class GroundBullet extends BulletBase {
  override update(): void {
    const { vo } = this;
    if (!vo?.path) {
      this.retire();
      return;
    }
    if (!this.approach(vo.path.at(vo.distance))) return;
    // It may land before the buff begins.
    const buff = fightData.sides[vo.type].groundBuffDic.get(vo.buffuid);
    if (buff && buff.starttime > SystemTime.now()) return;
    this.field.emit('.place.ground.buff', vo.buffuid, vo.type);
    this.retire();
  }
}
