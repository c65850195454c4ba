import { type Point, tween } from '../../../engine';
import type { Message } from '../../../protocol';
import { DiceCollection, ShotType } from '../../../protocol';
import { DamageTarget } from '../damage';
import { angleTo } from '../geometry';
import { effectUrl, pictureUrl, pinnedPicture, playOnce } from './effects';
import type { MonsterBase } from './monsterBase';

type Skill = Message<'Dicefightskill'>;

interface SkillHit {
  effect: (skill: Skill) => string;
  interval?: number;
  anchorY?: number;
  /** Whether the damage may be critical. */
  crits?: boolean;
  /** Whether the number is exempt from the thinning on a crowded screen. */
  forceshow?: boolean;
  /** Something that arrives before the blow: it falls from above, or flies over from the die. */
  missile?: { picture: (skill: Skill) => string; time: number; falls?: boolean };
  /** The die on the cell plays its skill animation. */
  acts?: (skill: Skill) => boolean;
}

const isAwake = ({ awakentype }: Skill) => awakentype === 1;
const isSpecial = ({ fighttype }: Skill) => fighttype === ShotType.skill;

/** Skills of dice that hit a monster, by the kind of die. */
export const skillHits: Partial<Record<number, SkillHit>> = {
  [DiceCollection.Oracle_Dice]: {
    effect: (skill) => (isAwake(skill) ? 'oracle_explosion1' : 'oracle_explosion'),
    acts: () => true,
  },
  [DiceCollection.Ice_Dragon_Dice]: {
    effect: ({ fighttype }) => (fighttype === ShotType.plain ? 'dragon_explosion1' : 'dragon_explosion2'),
    interval: 100,
    crits: true,
    forceshow: true,
    acts: () => true,
  },
  [DiceCollection.Seiya_Dice]: {
    effect: (skill) => (isAwake(skill) ? 'meteor_explosion1' : 'meteor_explosion'),
    missile: { picture: (skill) => (isAwake(skill) ? 'meteor1' : 'meteor'), time: 200, falls: true },
    acts: isSpecial,
  },
  [DiceCollection.Fairy_Dice]: { effect: () => 'skill_fairy', anchorY: 214 / 260, crits: true, acts: isSpecial },
  [DiceCollection.Nevermore_Dice]: {
    effect: () => 'skill_shadow',
    crits: true,
    missile: { picture: () => 'shadow_soul', time: 300 },
  },
};

/** `from` is the place of the die that strikes. */
export function strike(monster: MonsterBase, skill: Skill, hit: SkillHit, from: Point): void {
  const { effect, interval = 50, anchorY = 0.5, crits, forceshow = false, missile } = hit;
  const { effectLayer } = monster;
  const id = monster.vo?.id;
  const land = () => {
    playOnce(effectLayer, effectUrl(effect(skill)), { interval, anchorY });
    const critrate = crits ? skill.critrate : 0;
    new DamageTarget(monster, { fightblood: skill.blood, fightmonster: id, critrate, forceshow }).explosion();
  };
  if (!missile) {
    land();
    return;
  }
  const start = missile.falls ? { x: 80, y: -300 } : { x: from.x - monster.x, y: from.y - monster.y };
  const angle = missile.falls ? 30 : angleTo(start, { x: 0, y: 0 });
  const flying = pinnedPicture(effectLayer, { src: pictureUrl(missile.picture(skill)), anchorY: 1, angle, ...start });
  tween(flying)
    .to({ x: 0, y: 0 }, missile.time)
    .call(() => {
      flying.destroy();
      land();
    });
}
