import { type Movie, Node, tween } from '../../../engine';
import type { FightDiceVo } from '../model/fightDice';
import { type EffectOptions, effectUrl, pictureUrl, pinnedMovie, pinnedPicture } from './effects';

const middle = { x: 38, y: 38 };
const flowerTurnTime = 12_000;

interface Mark extends EffectOptions {
  shows: (die: FightDiceVo) => boolean;
  effect?: string;
}

/** The signs of lasting effects on a die. */
const marks: readonly Mark[] = [
  // A flower turns at the corner.
  { shows: ({ tagdice }) => tagdice === 1 },
  { shows: ({ tagfight }) => tagfight > 0, effect: 'skill_angel', interval: 200, y: 0 },
  { shows: ({ shenshengtag }) => shenshengtag === 1, effect: 'buff_sword', interval: 100, anchorY: 0.6 },
  { shows: ({ xingyantag }) => xingyantag === 1, effect: 'buff_xinyan', interval: 150 },
];

function make(layer: Node, { shows: _, effect, ...options }: Mark): Node {
  if (effect) return pinnedMovie(layer, effectUrl(effect), { ...middle, ...options });
  const flower = pinnedPicture(layer, { src: pictureUrl('sakura_sign') });
  tween(flower).to({ angle: 360 }, flowerTurnTime).to({ angle: 0 }, 0).repeat();
  return flower;
}

/** The lasting signs over one cell: marks, auras, and the stone of a bound die. */
export class CellMarks extends Node {
  private readonly shown = new Map<unknown, Node>();

  showMarks(die: FightDiceVo | undefined): void {
    for (const mark of marks) this.show(mark, !!die?.diceid && mark.shows(die), () => make(this, mark));
  }

  /** A loop at the cell's middle; another effect under the same key takes its place. */
  showLoop(key: unknown, effect: string | undefined, options: EffectOptions): void {
    const url = effect ?? '';
    if (url && (this.shown.get(key) as Movie | undefined)?.atlas !== url) this.show(key, false);
    this.show(key, !!url, () => pinnedMovie(this, url, { ...middle, ...options }));
  }

  /** Plays once and keeps its last picture. */
  cover(key: string, isOn: boolean, interval = 100): void {
    this.show(key, isOn, () => pinnedMovie(this, effectUrl(key), { ...middle, interval, loop: false }));
  }

  private show(key: unknown, isOn: boolean, make?: () => Node): void {
    const node = this.shown.get(key);
    if (isOn === !!node) return;
    node?.destroy();
    if (isOn && make) this.shown.set(key, make());
    else this.shown.delete(key);
  }
}
