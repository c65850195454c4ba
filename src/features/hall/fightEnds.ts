/** The actions that the kinds of battle send when they end. */
export const fightEnds = [
  '.pvp.fight.end',
  '.pve.fight.end',
  '.mirror.fight.end',
  '.arena.fight.end',
  '.person.fight.end',
  '.royale.fight.end',
  '.circle.fight.end',
  '.mutiply.fight.end',
  '.worldboss.fight.end',
  '.ban.fight.end',
  '.openfire.fight.end',
  '.watch.fight.end',
] as const;
