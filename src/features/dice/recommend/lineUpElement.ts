import { CommonChoiceItemElement, SmallDice, setComponentRed } from '../../../common';
import { button, label, Node, picture, type Row, row } from '../../../engine';
import { diceList, type RecommendVo } from '../../../model';
import { type DicedetailGroupVo, t } from '../../../tables';

const claimed = 2;

/** Dice side by side. They emit '.click' on the node that is told. */
function showDice(parent: Node, ids: readonly number[], size: number, listener: Node): void {
  for (const id of ids) {
    const icon = new SmallDice(parent, { width: size, height: size });
    icon.bg.visible = false;
    icon.setInfo(diceList.getDiceAlways(id));
    icon.on('.click', (die) => listener.emit('.click', die));
  }
}

/** A recommended line-up. Emits '.recommend.use', '.recommend.get.reward' and '.click' with a die. */
export class SynergiaGroupElement extends Node implements Row<RecommendVo> {
  constructor(parent: Node) {
    super(parent, { width: 622, height: 256 });
  }

  show(entry: RecommendVo): void {
    this.clear();
    const { name, describe, diceids } = entry.recommenddice;
    const { width, height } = this;
    picture(this, { src: 'diceres/des_bg.png', slice: '30,30,30,30', width, height });
    label(this, { look: 'value', text: name, x: 24, y: 12, width: 440, height: 40, valign: 'middle', overflow: 'shrink' });
    const use = () => this.emit('.recommend.use', entry);
    button(this, { look: 'yellow-small', text: t('使用'), right: 18, y: 12, width: 110, grey: !entry.isHave, onTap: use });
    const dice = row(this, { x: 28, y: 76, space: 14 });
    showDice(dice, diceids, 82, this);
    const { firstReward } = entry;
    if (firstReward) {
      const reward = new CommonChoiceItemElement(this, { right: 28, y: 80, width: 74, height: 74 });
      reward.setInfo(firstReward, entry);
      reward.setCanReward(entry.checkCanReward());
      reward.select = entry.type === claimed;
      setComponentRed(reward, entry.checkCanReward(), 0.8);
      reward.on('.select', () => this.emit('.recommend.get.reward', entry));
    }
    picture(this, { src: 'comboskill/combo_line.png', centerX: 0, y: 172 });
    const text = `${t('阵容简评')}${describe}`;
    const place = { x: 24, y: 180, width: width - 48, height: 62, valign: 'middle' } as const;
    label(this, { ...place, look: 'caption', text, wrap: true, overflow: 'shrink' });
  }
}

/** A line-up that goes well with a die of the codex. Emits '.click' with a die. */
export class DiceDetailGroupElement extends Node {
  constructor(parent: Node, { groupname, diceids, groupdescribe }: DicedetailGroupVo) {
    super(parent, { width: 615 });
    const { width } = this;
    const ground = picture(this, { src: 'diceres/des_bg.png', slice: '30,30,30,30', width });
    label(this, { look: 'value', size: 26, text: groupname, y: 14, width, align: 'center' });
    showDice(row(this, { centerX: 0, y: 76, space: 25 }), diceids, 86, this);
    const text = label(this, { look: 'caption', size: 21, text: groupdescribe, x: 24, y: 190, width: width - 48, wrap: true });
    this.height = ground.height = text.y + text.textHeight + 30;
  }
}
