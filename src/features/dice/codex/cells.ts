import { DiceIcon } from '../../../common';
import { label, Node, picture, type Row } from '../../../engine';
import { diceList, type STreasureBook } from '../../../model';
import { DataBase } from '../../../tables';

/** An entry of the codex. Emits '.click' with it. */
abstract class EntryCell extends Node implements Row<STreasureBook> {
  protected entry: STreasureBook | undefined;

  constructor(parent: Node, height: number) {
    super(parent, { width: 120, height });
    this.on('tap', () => this.emit('.click', this.entry));
  }

  show(entry: STreasureBook): void {
    this.entry = entry;
    this.fill(entry);
  }

  protected abstract fill(entry: STreasureBook): void;
}

export class NameDiceIcon extends EntryCell {
  private readonly icon = new DiceIcon(this, { width: 120, height: 120, isPlain: true });
  private readonly nameTxt = label(this, { look: 'small', x: -14, y: 124, width: 148, height: 26, align: 'center' });

  constructor(parent: Node) {
    super(parent, 150);
    this.nameTxt.overflow = 'shrink';
  }

  protected override fill({ knowledgeVo: { name, diceid } }: STreasureBook): void {
    const die = diceList.getDiceAlways(diceid);
    this.icon.setInfo(die);
    this.icon.dice.grey = !die?.active;
    this.nameTxt.text = name;
  }
}

/** Bosses are larger than those that walk before them. */
const monsterSizes = [160, 102, 116];

export class MonsterIconElement extends EntryCell {
  private readonly icon;
  private readonly nameTxt = label(this, { look: 'small', size: 19, x: -14, width: 148, height: 30, align: 'center' });

  constructor(parent: Node, group: number) {
    super(parent, monsterSizes[group] ?? 150);
    // Pictures of monsters leave much room around them.
    const size = 1.35 * (this.height - 36);
    this.icon = picture(this, { x: (120 - size) / 2, y: (this.height - 36 - size) / 2, width: size, height: size, fit: 'grow' });
    this.nameTxt.y = this.height - 30;
    this.nameTxt.restyle({ overflow: 'shrink', valign: 'middle' });
  }

  protected override fill({ knowledgeVo: { name, diceid } }: STreasureBook): void {
    this.icon.src = DataBase.getElementById('monster', diceid)?.iconUrl ?? '';
    this.nameTxt.text = name;
  }
}

export class NameIconElement extends EntryCell {
  private readonly icon = picture(this, { width: 120, height: 120, fit: 'grow' });

  constructor(parent: Node) {
    super(parent, 120);
  }

  protected override fill({ knowledgeVo }: STreasureBook): void {
    this.icon.src = knowledgeVo.iconUrl;
  }
}
