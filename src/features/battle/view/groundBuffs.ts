import { SystemTime } from '../../../common';
import { Node, tween } from '../../../engine';
import { FightTypeEnum, GroundBuffId } from '../../../protocol';
import { AppConfig, DataBase } from '../../../tables';
import { fightData } from '../model/fightData';
import { type FightGroundBuff, GroundState, WipeState } from '../model/groundBuff';
import type { MonsterPath } from '../model/path';
import type { SideNumber } from '../viewInterfaces';
import { effectUrl, pinnedPicture, playOnce } from './effects';

/** The die whose bullets show the blasts of mines. */
const engineer = 1302;
const bombPictures: Partial<Record<number, number>> = { [FightTypeEnum.PVE_FIGHT]: 2, [FightTypeEnum.CIRCLE_FIGHT]: 4 };

interface GroundKind {
  /** Lies there until a monster steps on it; the blast comes from this list of the engineer's bullets. */
  mine?: 'bulletArr' | 'bulletArr1';
  /** Appears out of an animation. */
  entrance?: string;
  /** Lies in the middle of the board that the path surrounds. */
  central?: boolean;
}

const kinds: Record<number, GroundKind> = {
  [GroundBuffId.mine]: { mine: 'bulletArr' },
  [GroundBuffId.awakenedMine]: { mine: 'bulletArr1' },
  [GroundBuffId.bull]: { entrance: 'effect_bull' },
  [GroundBuffId.bomb]: { central: true },
};

/** The middle of the path's bounding box. */
function middleOf({ points }: MonsterPath) {
  const middle = (values: number[]) => (Math.min(...values) + Math.max(...values)) / 2;
  return { x: middle(points.map(([x]) => x)), y: middle(points.map(([, y]) => y)) };
}

/** A trap or boon on a path. */
export class GroundBuffBase extends Node {
  private readonly img = pinnedPicture(this, {});
  private readonly kind: GroundKind;

  constructor(
    parent: Node,
    readonly vo: FightGroundBuff,
    readonly type: SideNumber,
    path: MonsterPath,
  ) {
    super(parent);
    this.kind = kinds[vo.buffid] ?? {};
    const { x, y } = this.kind.central ? middleOf(path) : path.at(vo.distance);
    this.position.set(x, y);
    this.img.src = this.kind.central ? this.bomb : vo.skin;
    if (vo.state === GroundState.thrown) {
      tween(this.img).to({ scale: 0.1 }, 0).to({ scale: 1 }, 500);
    } else if (this.kind.entrance) {
      this.img.visible = false;
      playOnce(this, effectUrl(this.kind.entrance), { anchorY: 90 / 120, interval: 100 }, () => {
        this.img.visible = true;
      });
    }
    vo.state = GroundState.shown;
  }

  /** Every frame. */
  update(): void {
    const { vo, kind } = this;
    const isOver = !kind.mine && SystemTime.now() >= vo.starttime + vo.intervaltime;
    if (isOver && vo.wipe === WipeState.live) vo.wipe = WipeState.removed;
    if (vo.wipe === WipeState.removed) this.destroy();
  }

  /** A monster has stepped on it. */
  touch(): void {
    const { vo, kind, img } = this;
    if (!kind.mine || vo.wipe === WipeState.exploded) return;
    vo.wipe = WipeState.exploded;
    const blast = DataBase.getElementById('bullet', DataBase.getElementById('dice', engineer)?.[kind.mine][vo.buffnum - 1] ?? 0);
    img.visible = false;
    const vanish = () => {
      vo.wipe = WipeState.removed;
      this.destroy();
    };
    if (blast) playOnce(this, blast.explosionURL, {}, vanish);
    else vanish();
  }

  private get bomb(): string {
    return `${AppConfig.BG_URL}bomb_buff_${(bombPictures[fightData.fighttype] ?? 0) + this.type}.png`;
  }
}
