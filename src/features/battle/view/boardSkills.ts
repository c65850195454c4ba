import { tween } from '../../../engine';
import type { FightDiceVo } from '../model/fightDice';
import type { DiceGrid } from './diceGrid';
import { pictureUrl, pinnedPicture } from './effects';

/** The animations of cell changes; the first that applies plays. A die cannot be moved while it is changed or destroyed. */
export const boardSkills: readonly {
  when: (die: FightDiceVo) => boolean;
  show: (cell: DiceGrid, die: FightDiceVo) => void;
}[] = [
  {
    // A boss turns it into another kind.
    when: ({ change }) => change === 1,
    show: (cell, die) => {
      Object.assign(die, { change: 0, changeAni: 1, tagfight: 0 });
      cell.dice?.change();
      cell.forceunlock();
      cell.play('boss_change', { anchorY: 109 / 130 }, () => {
        die.changeAni = 0;
        cell.refreshGrid();
      });
    },
  },
  {
    // A boss throws a meteor at it.
    when: ({ del }) => del === 1,
    show: (cell, die) => {
      const end = startDestruction(cell, die);
      cell.play('boss_tar', {}, () =>
        cell.play('boss_aerolite_fall', { anchorY: 1 }, () => cell.play('boss_aerolite_explor', {}, end)),
      );
    },
  },
  {
    when: ({ del1 }) => del1 === 1,
    show: (cell, die) => {
      const end = startDestruction(cell, die);
      const ball = pinnedPicture(cell.effectSp, { src: pictureUrl('boss_fireball'), anchorY: 0.1, x: 165, y: -300, angle: 210 });
      tween(ball)
        .to({ x: 38, y: 38 }, 200)
        .call(() => {
          ball.destroy();
          cell.play('boss_fireball_explosion', { interval: 50 }, end);
        });
    },
  },
  {
    when: ({ downgrade }) => downgrade === 1,
    show: (cell, die) => {
      Object.assign(die, { downgrade: 0, downAni: 1 });
      cell.forceunlock();
      cell.play('boss_downgrade', {}, () => cell.play('boss_down', {}, () => endDowngrade(cell, die)));
    },
  },
  {
    when: ({ grow }) => grow > 0,
    show: (cell, die) => {
      cell.play(die.grow === 1 ? 'skill_grow' : 'skill_grow1', {}, () => cell.refreshGrid());
      die.grow = 0;
    },
  },
  {
    when: ({ exchange }) => exchange === 1,
    show: (cell, die) => {
      die.exchange = 0;
      cell.play('skill_magic', { anchorY: 0.6 }, () => cell.refreshGrid());
    },
  },
  {
    when: ({ tagdicedowngrade }) => tagdicedowngrade === 1,
    show: (cell, die) => {
      Object.assign(die, { tagdicedowngrade: 0, downAni: 1 });
      cell.play('sakura_down', { interval: 50 }, () => endDowngrade(cell, die));
    },
  },
];

/** Starts a destruction and returns its last step, which removes only the die that was hit, not one put there meanwhile. */
function startDestruction(cell: DiceGrid, die: FightDiceVo): () => void {
  const { generation } = die;
  Object.assign(die, { del: 0, del1: 0, delAni: 1 });
  cell.forceunlock();
  return () => {
    die.delAni = 0;
    if (die.generation === generation) die.removeDice();
    cell.endHit(die);
  };
}

function endDowngrade(cell: DiceGrid, die: FightDiceVo): void {
  die.downAni = 0;
  if (die.level <= 0) cell.forceunlock();
  cell.endHit(die);
}
