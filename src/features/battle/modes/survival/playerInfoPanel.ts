/*
 * Builds a popup from a single server reply: a card with photo, name, rank, hearts and dice, and
 * below it a small map of the player's path. Everything is made in the constructor and not
 * refreshed, so the popup shows the state at the time of the reply. Monsters are marked by turning
 * the distance of each into a point of the path and shrinking that to the map.
 */
import { CloseType, DiceIcon, StageClosePanel } from '../../../../common';
import { label, Node, picture, row } from '../../../../engine';
import { DiceEntity } from '../../../../model';
import type { Message, Reply } from '../../../../protocol';
import { MonsterType, startingLives } from '../../../../protocol';
import { ColorEnum, ConstCollection, DataBase, t } from '../../../../tables';
import { MonsterPath } from '../../model/path';
import { FightHeart } from '../../view/hudParts';

const highestPower = 5;
const scale = 0.65;
/**
 * Shared by all popups, because it depends only on the fixed line that the survival panel also
 * uses for the player's own board.
 */
const road = new MonsterPath(ConstCollection.selfmultiplyLinePos);

/** A die of a line-up with its power-up level in the battle. */
class MultiplyPlayerDiceElement extends DiceIcon {
  constructor(parent: Node, { id, level, technologylevel }: Message<'UserDice'>) {
    super(parent, { width: 87, height: 87 });
    this.setInfo(new DiceEntity({ diceid: id, level }));
    this.typeImg.visible = false;
    // Levels from 5 up read Max. Below that the number is shown, with 0 counted as 1, so 3 gives
    // LV.3 and 0 gives LV.1.
    const text = technologylevel >= highestPower ? 'Max' : `LV.${technologylevel || 1}`;
    label(this, { size: 18, strokeWidth: 4, bold: true, text, centerX: 0, centerY: 0 });
  }
}

/** How another player is doing: lives, line-up, and the monsters on their path. */
export class MultiplyPlayerInfoPanel extends StageClosePanel {
  constructor({ avatar, playername, rank, blood, dices, monsterlist, killnum }: Reply<'CROSS_MUTIPLY_CHECK_PLAYER'>) {
    super({ height: 660, title: t('玩家骰组信息'), closeType: CloseType.both });
    const ground = new Node(this.body, { y: 60, width: this.width });
    const card = picture(ground, {
      src: 'library/grid_bg_1.png',
      slice: '15,15,15,15',
      width: 616,
      height: 236,
      y: 12,
      centerX: 0,
    });
    const photo = DataBase.getElementById('photo', avatar)?.iconUrl;
    picture(card, { src: photo, x: 13, y: 6, width: 89, height: 89, fit: 'inside' });
    const who = row(card, { x: 112, y: 6, height: 89, align: 'middle', space: 10 });
    label(who, { look: 'value', text: playername });
    picture(who, { src: DataBase.getElementById('rank', rank)?.iconUrl, width: 71, height: 71, fit: 'inside' });
    const hearts = row(who, { space: 3 });
    for (let i = 0; i < startingLives; i++) new FightHeart(hearts, i).heart = blood;
    const line = row(card, { space: 15, y: 118, centerX: 0 });
    for (const die of dices) new MultiplyPlayerDiceElement(line, die);

    const map = picture(ground, { src: 'personresult/road.png', centerX: 0, y: 254 });
    const count = (icon: string, y: number, text: string, color: string) => {
      const line = picture(map, { src: 'fight/name_bg.png', slice: '15,15,15,15', centerX: 0, y, width: 290, height: 52 });
      picture(line, { src: `fight/${icon}.png`, x: 16, centerY: 0 });
      label(line, { look: 'value', text, color, x: 58, width: 220, height: 50, valign: 'middle', overflow: 'shrink' });
    };
    // Counts all monsters in the reply, including those beyond the end of the path, which get no
    // mark on the map.
    count('monster_oppo', 120, t('剩余怪物数x', [monsterlist.length]), ColorEnum.COLOR_RED_TEXT);
    count('monster_kill', 186, t('击杀怪物数x', [killnum]), ColorEnum.COLOR_GREEN_TEXT);
    this.markMonsters(new Node(map, { x: 113, y: 40 }), monsterlist);
  }

  private markMonsters(map: Node, monsters: readonly Message<'Monstercross'>[]): void {
    // The x of the first point and the y of the second become the zero point of the marks, so the
    // line's points must keep their order.
    const [[left], [, top]] = road.points;
    for (const { monsterid, distance } of monsters) {
      // A monster exactly at the end of the path is still marked; one beyond it has no place
      // there.
      if (distance > road.length) continue;
      const { x, y } = road.at(distance);
      const isBoss = DataBase.getElementById('monster', monsterid)?.type === MonsterType.boss;
      const mark = picture(map, { src: `fight/monster_${isBoss ? 'boss' : 'normale'}.png` });
      // The offset from the zero point is scaled, then half the mark's size is taken off to centre
      // it. A monster 200 to the right of the first point lands at 130 minus half the mark's
      // width.
      mark.position.set((x - left) * scale - mark.width / 2, (y - top) * scale - mark.height / 2);
    }
  }
}
