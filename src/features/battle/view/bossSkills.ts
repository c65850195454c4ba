import { SystemTime } from '../../../common';
import { type Node, timers, tween } from '../../../engine';
import { BossSkillId } from '../../../protocol';
import { DamageTarget } from '../damage';
import type { PVPFightMonster } from '../model/monster';
import type { BossMonster } from './bossMonster';
import { effectUrl, pictureUrl, pinnedMovie, pinnedPicture, playOnce } from './effects';

/** Starts the animation of a skill, and returns the function that stops it when the skill ends or the boss dies. */
type Show = (boss: BossMonster, vo: PVPFightMonster) => () => void;

const interval = 100;
const portalRounds = 2;
const growTime = 500;

const removerOf = (node: Node) => () => node.destroyed || node.destroy();

/** An animation around the boss. `then` runs only if nothing cuts it short. */
const animated =
  (name: string, then?: (boss: BossMonster, vo: PVPFightMonster) => void): Show =>
  (boss, vo) =>
    removerOf(playOnce(boss.backLayer, effectUrl(name), { interval }, () => then?.(boss, vo)));

/** A portal at the start of the path, behind the monsters that come out of it. It plays twice, even if the boss dies. */
const portal = (name: string) => (boss: BossMonster) => {
  const layer = boss.parent as Node;
  const [[x, y]] = boss.walkPath.points;
  const { container } = boss.battlefield;
  const gate = pinnedMovie(container, effectUrl(name), { interval: 200, x, y });
  container.addChildAt(gate, container.getChildIndex(layer));
  const close = () => timers.once(portalRounds * gate.frameCount * 200, gate, removerOf(gate));
  if (gate.ready) close();
  else gate.once('ready', close);
};

/** A ring grows around the boss, which loses its buffs. Then their icons are not updated until the skill ends. */
const purify: Show = (boss, vo) => {
  const ring = pinnedPicture(boss.frontLayer, { src: pictureUrl('boss_refine_round'), scale: 0.3 });
  tween(ring)
    .to({ scale: 1 }, growTime)
    .call(() => {
      vo.clearskill = true;
      ring.destroy();
    });
  return () => {
    vo.clearskill = false;
    if (!ring.destroyed) ring.destroy();
  };
};

const dragon: Show = (boss) => {
  const image = pinnedPicture(boss.frontLayer, { src: pictureUrl('boss_dragon') });
  tween(image)
    .to({ scale: 1.5 }, growTime)
    .to({ scale: 1 }, growTime)
    .call(() => image.destroy());
  return removerOf(image);
};

/** After the run-up the boss dashes, with a trail that turns with the path. */
const sprint: Show = (boss, vo) => {
  const runUp = playOnce(boss.frontLayer, effectUrl('boss_sprint'), { interval });
  return () => {
    if (!runUp.destroyed) runUp.destroy();
    if (!boss.isAlive) return;
    const trail = pinnedPicture(boss.frontLayer, { src: pictureUrl('boss_sprint_light') });
    const follow = () => {
      const { skill } = vo;
      if (skill?.skillid !== BossSkillId.dash || skill.nexttime < SystemTime.now() || !boss.isAlive) trail.destroy();
      else trail.angle = boss.walkPath.heading(vo.distance % boss.walkPath.length);
    };
    timers.everyFrame(trail, follow);
    follow();
  };
};

const heal = (boss: BossMonster, { id, skill }: PVPFightMonster) => {
  if (skill) new DamageTarget(boss, { fightmonster: id, fightblood: skill.addblood, recover: 1 }).explosion();
};

export const bossSkills: Partial<Record<number, Show>> = {
  [BossSkillId.summon]: animated('boss_summon', portal('boss_portal')),
  [BossSkillId.petrify]: animated('boss_lock'),
  [BossSkillId.transform]: animated('boss_magic'),
  [BossSkillId.meteor]: animated('boss_aerolite'),
  [BossSkillId.purify]: purify,
  [BossSkillId.heal]: animated('boss_recover', heal),
  [BossSkillId.downgrade]: dragon,
  [BossSkillId.dash]: sprint,
  [BossSkillId.fireRain]: animated('boss_fireball'),
  [BossSkillId.summonBoss]: animated('boss_summon_boss', portal('boss_portal_boss')),
};
