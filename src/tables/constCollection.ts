export type Point = readonly [x: number, y: number];
export type Path = readonly Point[];

const OPPONENT_PATH: Path = [
  [660, 23],
  [660, 423],
  [60, 423],
  [60, 23],
];

/** A path that climbs on the left, crosses and comes down on the right. */
const arch = (bottom: number, top: number): Path => [
  [60, bottom],
  [60, top],
  [660, top],
  [660, bottom],
];

/** Constants that many features share. */
export const ConstCollection = {
  selfpvpLinePos: arch(1065, 665),
  oppopvpLinePos: OPPONENT_PATH,
  selfpveLinePos: [
    [60, 1054],
    [60, 544],
    [670, 544],
  ] as Path,
  oppopveLinePos: [
    [60, 34],
    [60, 544],
    [670, 544],
  ] as Path,
  selfpersonLinePos: arch(802, 402),
  oppopersonLinePos: OPPONENT_PATH,
  selfcircleLinePos: [...arch(1018, 628), [60, 1018]] as Path,
  oppocircleLinePos: [
    [660, 108],
    [660, 498],
    [60, 498],
    [60, 108],
    [660, 108],
  ] as Path,
  selfmultiplyLinePos: arch(927, 527),
  oppomultiplyLinePos: OPPONENT_PATH,

  /** Where the two paths of a co-op battle join. */
  coop_intersection: 510,
  bullet_fly_time: 250,
  Scene_W: 8,
  Scene_H: 10,

  getLine(type: number, side: number): Path {
    if (type === 0) return side === 0 ? this.selfpvpLinePos : this.oppopvpLinePos;
    return side === 0 ? this.selfpveLinePos : this.oppopveLinePos;
  },
};
