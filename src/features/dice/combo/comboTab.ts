/*
 * Draws the combo skills as a column of foldable cards, with a row for each dice group of a skill.
 * Data goes down from the container's `setInfo` to the cards and on to their rows. Taps travel the
 * other way: a row emits on its card, and the container repeats the card's events under the same
 * names, so a listener needs to know the container alone. The fold state lives in the cards, which
 * are reused by index, and so outlasts a refresh.
 */
import {
  CellGrid,
  comboValue,
  ownDiceOf,
  PackageGrid,
  SkillCard,
  SmallDice,
  selectionCover,
  setComponentRed,
} from '../../../common';
import { column, markup, Node, picture, type Row, row, scroll, type Touch } from '../../../engine';
import type { ComboSkillList, ComboSkillVo, DiceEntity } from '../../../model';
import { Quality, RewardState } from '../../../protocol';
import { ColorEnum, Locale, type SyncytiumdiceVo } from '../../../tables';
import { LevelupButton } from './levelupButton';

const cardWidth = 671;
const rowHeight = 140;

interface GroupState {
  group: SyncytiumdiceVo;
  skill: ComboSkillVo;
  /** The `RewardState` of the group's reward. */
  state: number;
}

/** A dice group of a combo skill: its bonus, its dice, and the reward for owning them all. */
class ComboSkillDiceGroupElement extends Node implements Row<GroupState> {
  private readonly stripe = picture(this, {
    src: 'comboskill/combo_skill_bg.png',
    slice: '40,40,40,40',
    x: 8,
    width: cardWidth - 16,
    height: rowHeight,
  });
  private readonly values = row(this, { x: 26, y: 8, space: 30 });
  private readonly value = markup(this.values, { look: 'caption' });
  private readonly nextValue = markup(this.values, { look: 'caption' });
  private readonly dice = row(this, { x: 28, y: 54, space: 16 });
  private readonly reward = new PackageGrid(this, { right: 26, y: 24, width: 90, height: 90 });
  private readonly cover = selectionCover(this.reward);
  private group: SyncytiumdiceVo | undefined;

  constructor(parent: Node, card: ComboSkillElement) {
    super(parent, { width: cardWidth, height: rowHeight });
    // The group is read at the time of the tap, so a row that has been given another group reports
    // the current one.
    this.reward.on('.select', () => card.emit('.get.comboskill.reward', this.group));
    this.dice.on('.click', (die?: DiceEntity) => card.emit('.click', die));
  }

  /**
   * The reward has three looks: ready is highlighted with a red dot, claimed is covered, and any
   * other state shows neither.
   */
  show({ group, skill: { syncytiumskill: skill, nextsyncytiumskill: next }, state }: GroupState, index: number): void {
    this.stripe.visible = index % 2 === 0;
    this.group = group;
    const green = ColorEnum.COLOR_GREEN_TEXT;
    // Without a current skill the line gets no values, while the line for the next level may still
    // be filled.
    const value = skill ? [group.describe, green, comboValue(skill, group)] : [];
    this.value.text = Locale.getHtmlString('组合技的数值', value) ?? '';
    this.nextValue.text = next ? (Locale.getHtmlString('下一级的数值', [green, comboValue(next, group)]) ?? '') : '';
    // `show` can run again on the same row, so the old icons must go before new ones are added.
    this.dice.clear();
    for (const die of ownDiceOf(group)) {
      const icon = new SmallDice(this.dice, { width: 78, height: 78, isPlain: true });
      icon.bg.visible = false;
      icon.setInfo(die);
      icon.on('.click', () => this.dice.emit('.click', die));
    }
    this.reward.setInfo(group.article);
    this.reward.setSelect(state === RewardState.ready, 'library/item_bg_1.png');
    setComponentRed(this.reward, state === RewardState.ready, 0.8);
    this.cover.visible = state === RewardState.claimed;
  }
}

/** A combo skill and its dice groups; a tap on the title folds them away. */
class ComboSkillElement extends SkillCard {
  isFolded = false;
  private readonly arrow = picture(this.head, { right: 14, centerY: -4 });
  private readonly btnLevelup = new LevelupButton(this.head, { right: 70, y: 24 });
  /**
   * The grid hands its rows this card, on which they emit their events.
   */
  private readonly groups: CellGrid<GroupState, ComboSkillDiceGroupElement> = new CellGrid(this.content, {
    cell: { width: cardWidth, height: rowHeight },
    make: (parent) => new ComboSkillDiceGroupElement(parent, this),
  });
  /**
   * Kept so that a tap on the title can refill the grid without new data.
   */
  private states: GroupState[] = [];
  private vo: ComboSkillVo | undefined;

  constructor(parent: Node) {
    super(parent, cardWidth, 245);
    this.head.on('tap', () => {
      this.isFolded = !this.isFolded;
      this.fold();
    });
    this.btnLevelup.on('tap', (touch: Touch) => {
      // The button lies on the title, so without this the same tap would also fold or unfold the
      // card.
      touch.stop();
      this.emit('.combo.skill.level.up', this.vo);
    });
  }

  setInfo(vo: ComboSkillVo, states: Map<number, number>): void {
    this.vo = vo;
    const skill = vo.syncytiumskill;
    // A skill without its table entry leaves the card's look and rows as they were.
    if (!skill) return;
    this.showSkill(skill, vo.level);
    this.btnLevelup.setValue(vo);
    // A group that is absent from the map counts as waiting.
    this.states = skill.groupList.map((group) => ({ group, skill: vo, state: states.get(group.id) ?? RewardState.waiting }));
    this.fold();
  }

  /**
   * Folding empties the grid instead of hiding it; the card then takes its height from what the
   * grid holds. Until a skill is known, the arrow uses the normal quality.
   */
  private fold(): void {
    const quality = this.vo?.syncytiumskill?.quality ?? Quality.normal;
    this.arrow.src = `comboskill/arrow_${quality}_${this.isFolded ? 1 : 0}.png`;
    this.groups.show(this.isFolded ? [] : this.states);
    this.unfold(this.groups.height);
  }
}

/** Every combo skill. Emits '.combo.skill.level.up', '.get.comboskill.reward' and '.click' with a die. */
export class ComboSkillTabContainer extends Node {
  /**
   * Field initialisers run after `super`, so the width and height passed to the constructor are
   * already set here.
   */
  private readonly area = scroll(this, { y: 16, width: this.width, height: this.height - 16 });
  private readonly cards = column(this.area.content, { x: (this.width - cardWidth) / 2, y: 20, space: 30 });

  constructor(width: number, height: number) {
    super(null, { width, height });
  }

  /** With `isFirst`, only cards with something to claim are unfolded; otherwise all stay as the player left them. */
  setInfo({ list, stateDic }: ComboSkillList, isFirst: boolean): void {
    const cards = this.cards.children as ComboSkillElement[];
    // `cards` is the column's live list of children: the loop ends because `addCard` makes that
    // same array longer. With 3 cards and 5 skills it runs twice.
    while (cards.length < list.length) this.addCard();
    list.forEach((skill, i) => {
      const groups = skill.syncytiumskill?.groupList ?? [];
      // Must come before the card's `setInfo`, which draws the card according to `isFolded`. A
      // skill without groups has nothing ready and starts folded.
      if (isFirst) cards[i].isFolded = !groups.some(({ id }) => stateDic.get(id) === RewardState.ready);
      cards[i].setInfo(skill, stateDic);
    });
  }

  private addCard(): void {
    const card = new ComboSkillElement(this.cards);
    for (const event of ['.combo.skill.level.up', '.get.comboskill.reward', '.click'])
      card.on(event, (what: unknown) => this.emit(event, what));
  }
}
