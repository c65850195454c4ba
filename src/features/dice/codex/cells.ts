import { getHelpContent } from '../../../common';
import { label, markup, Node, picture, type Row } from '../../../engine';
import { diceList, type STreasureBook } from '../../../model';
import { DataBase } from '../../../tables';
import { cardSize, DiceCard, QualityCard } from '../diceCard';

export class NameDiceIcon extends Node implements Row<STreasureBook> {
  static readonly size = cardSize;
  private readonly card = new DiceCard(this);

  show({ knowledgeVo: { diceid } }: STreasureBook): void {
    this.card.show(diceList.getDiceAlways(diceid));
  }
}

/** By the groups of monsters: bosses, minions, elites and the summoned. */
const monsterQualities = [4, 1, 3, 2];

export class MonsterIconElement extends QualityCard implements Row<STreasureBook> {
  static readonly size = { ...cardSize, height: 170 };
  private readonly icon = picture(this, { centerX: 0, y: -14, width: 164, height: 164, fit: 'grow' });
  private readonly nameTxt = label(this, { look: 'small', x: 8, y: 130, width: 140, align: 'center', overflow: 'shrink' });

  show({ knowledgeVo: { name, diceid, subtype } }: STreasureBook): void {
    this.showQuality(monsterQualities[subtype]);
    this.icon.src = DataBase.getElementById('monster', diceid)?.iconUrl ?? '';
    this.nameTxt.text = name;
  }
}

/** A mode or one of the basics, with the first line of its page. */
export class NameIconElement extends Node implements Row<STreasureBook> {
  static readonly size = { width: 654, height: 164 };
  private readonly ground = picture(this, { src: 'diceres/des_bg.png', slice: '25,25,25,25', ...NameIconElement.size });
  private readonly icon = picture(this.ground, { x: 20, centerY: 0, width: 120, height: 126, fit: 'grow' });
  private readonly nameTxt = label(this.ground, { look: 'heading', x: 162, y: 22, width: 470, overflow: 'shrink' });
  private readonly aboutTxt = markup(this.ground, { look: 'amount', x: 162, y: 72, width: 470, height: 72, wrap: true });

  show({ knowledgeVo: { iconUrl, name, describe } }: STreasureBook): void {
    this.icon.src = iconUrl;
    this.nameTxt.text = name;
    this.aboutTxt.text = getHelpContent(describe.split('#p')[0], 22);
  }
}
