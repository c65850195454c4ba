/*
 * Gives the codex its three kinds of cell. Each has a static size, known before any cell is made,
 * and a show method that puts another entry into the same nodes, so a grid can reuse its cells.
 */
import { cardSize, DiceCard, QualityCard } from '../../../common';
import { label, Node, picture, type Row } from '../../../engine';
import { diceList, type STreasureBook } from '../../../model';
import { Quality } from '../../../protocol';
import { DataBase } from '../../../tables';

export class NameDiceIcon extends Node implements Row<STreasureBook> {
  static readonly size = cardSize;
  private readonly card = new DiceCard(this);

  show({ knowledgeVo: { diceid } }: STreasureBook): void {
    this.card.show(diceList.getDiceAlways(diceid));
  }
}

/** The quality shown for each group of monsters: bosses, minions, elites and summoned ones. */
const monsterQualities = [Quality.legendary, Quality.normal, Quality.epic, Quality.rare];

export class MonsterIconElement extends QualityCard implements Row<STreasureBook> {
  /**
   * As wide as a die's card, with a height of its own.
   */
  static readonly size = { ...cardSize, height: 170 };
  private readonly icon = picture(this, { centerX: 0, y: -14, width: 164, height: 164, fit: 'grow' });
  private readonly nameTxt = label(this, { look: 'small', x: 8, y: 130, width: 140, align: 'center', overflow: 'shrink' });

  show({ knowledgeVo: { name, diceid, subtype } }: STreasureBook): void {
    // The subtype serves as an index into the list above, so subtype 2 is drawn as epic.
    this.showQuality(monsterQualities[subtype]);
    // An id without a row in the monster table leaves the picture without a source instead of
    // throwing.
    this.icon.src = DataBase.getElementById('monster', diceid)?.iconUrl ?? '';
    this.nameTxt.text = name;
  }
}

/** A mode or one of the basics: its picture alone. */
export class NameIconElement extends Node implements Row<STreasureBook> {
  static readonly size = { width: 156, height: 156 };
  /**
   * The static size is set when the class is defined, so it can be spread here for each instance.
   */
  private readonly ground = picture(this, { src: 'diceres/des_bg.png', slice: '25,25,25,25', ...NameIconElement.size });
  private readonly icon = picture(this.ground, { centerX: 0, centerY: -2, width: 120, height: 120, fit: 'grow' });

  show({ knowledgeVo: { iconUrl } }: STreasureBook): void {
    this.icon.src = iconUrl;
  }
}
