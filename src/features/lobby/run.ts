/*
 * Holds the building blocks for modes that are played in runs with a line-up chosen for them. The
 * picker keeps one array of slots as its only record of the choice; each tap changes a slot and
 * then redraws slots, button and offer from it. RunPanel places the picker over the mode's own
 * screen and shows one of the two at a time. The loss marks and the line-up box are plain displays
 * that are filled through setInfo.
 */
import { DiceEyeChoiceIcon, DiceIcon, norTabs } from '../../common';
import { type Button, button, label, list, Node, type NodeOptions, picture, type Row, row } from '../../engine';
import { DiceEntity } from '../../model';
import { lineUpSize, Quality } from '../../protocol';
import { t } from '../../tables';
import { blockWidth, centred, Section, Strip } from './blocks';
import { ModePanel } from './modePanel';
import type { ActiveType } from './modes';

export const lossesToEnd = 3;
/** The picker's buttons stand between its slots and the dice on offer. */
export const pickButtonsY = 184;
/**
 * The slots end at 172 and the buttons begin at 184, so a button has 88 before the offer starts.
 */
const offerTop = 272;

/** A die that a mode lends: for its battles it counts as the player's own. */
export const lend = ({ diceid, level, awakennum = 0 }: Pick<DiceEntity, 'diceid' | 'level'> & Partial<DiceEntity>): DiceEntity =>
  new DiceEntity({ diceid, level, awakennum, hasnum: 1, active: true });

/** A place in a line-up that is being chosen. */
class DiceSelectIcon extends DiceIcon {
  private readonly choiceTxt = label(this, {
    look: 'caption',
    text: t('待选择'),
    width: 100,
    height: 100,
    ...centred,
    overflow: 'shrink',
  });
  private readonly arrowImg = picture(this, { src: 'active/change_img.png', centerX: 0, y: -46, width: 34, height: 34 });

  /**
   * An empty slot is passed as undefined and invites a choice; a filled one shows the arrow for a
   * change instead.
   */
  override setInfo(die?: DiceEntity): void {
    super.setInfo(die);
    this.choiceTxt.visible = !die;
    this.arrowImg.visible = !!die;
  }
}

/**
 * Keeps no choice of its own: it asks the picker whenever it is shown, so the marks change only
 * when the list is filled again.
 */
class OfferedDie extends Node implements Row<DiceEntity> {
  private readonly icon = new DiceEyeChoiceIcon(this, { x: 15, y: 26 });

  constructor(
    parent: Node,
    private readonly isChosen: (die: DiceEntity) => boolean,
  ) {
    super(parent, { width: 130, height: 136 });
  }

  show(die: DiceEntity): void {
    this.icon.setInfo(die);
    this.icon.select = this.isChosen(die);
  }
}

/**
 * The tabs are added in this order, and the selected index is looked up here again, so the order
 * serves both.
 */
const qualities = [Quality.legendary, Quality.epic, Quality.rare, Quality.normal];

/** Five dice out of those on offer: a tap chooses a die or puts it back. A gap is filled by the next one. */
export class DicePicker extends Node {
  private readonly icons: DiceSelectIcon[];
  readonly btnDone: Button;
  private readonly offered;
  private readonly tabs;
  private all: DiceEntity[] = [];
  /**
   * After offer it has one entry for each slot, with undefined marking a gap.
   */
  private chosen: (DiceEntity | undefined)[] = [];

  constructor(parent: Node, { done, hasTabs = false, ...options }: NodeOptions & { done: string; hasTabs?: boolean }) {
    super(parent, { width: 720, ...options });
    const lineUp = new Strip(this, { height: 172 });
    this.icons = Array.from({ length: lineUpSize }, (_, slot) => {
      const icon = new DiceSelectIcon(lineUp, { x: 42 + slot * 124, y: 52 });
      icon.on('.click', () => this.put(slot, undefined));
      return icon;
    });
    const offer = new Section(this, { title: t('选择你的出战阵容'), y: offerTop, height: this.height - offerTop });
    const from = hasTabs ? 116 : 56;
    this.offered = list<DiceEntity>(offer, {
      x: 15,
      y: from,
      width: 650,
      height: offer.height - from - 14,
      columns: lineUpSize,
      // Looks up this.chosen at each call, because offer replaces the array.
      row: (inside) => new OfferedDie(inside, (die) => this.chosen.includes(die)),
    });
    this.offered.on('pick', this.toggle, this);
    if (hasTabs) {
      this.tabs = norTabs(offer, { y: 64, width: blockWidth, buttonWidth: 150, space: 10, size: 23 });
      // The pages are empty nodes: a tab only selects the quality by which the one shared list is
      // filtered.
      for (const quality of qualities) this.tabs.addTab(t(`dice_qulity_name_${quality}`), new Node());
      this.tabs.on('.select', this.refresh, this);
    }
    this.btnDone = button(this, { look: 'yellow', text: done, width: 230, centerX: 0, y: pickButtonsY });
  }

  /** Offers these dice. Those that are also in `lineUp` are chosen from the start. */
  offer(dice: DiceEntity[], lineUp: readonly { diceid: number }[] = []): void {
    this.all = dice;
    // A die that is not on offer leaves a gap in its place: a line-up of 7 and 9 with only 7 on
    // offer fills the first slot and leaves the second open. Array.from writes real undefined
    // entries, which indexOf can find later; it would skip the holes of a sparse array.
    this.chosen = Array.from({ length: lineUpSize }, (_, slot) => dice.find(({ diceid }) => diceid === lineUp[slot]?.diceid));
    this.refresh();
  }

  /**
   * Dice are compared as objects, so the die has to come from the array given to offer; an equal
   * copy would be taken for a new one. The test for a full line-up matters because indexOf would
   * otherwise return -1 and the die would be stored outside the slots.
   */
  toggle(die: DiceEntity): void {
    const slot = this.chosen.indexOf(die);
    if (slot >= 0) this.put(slot, undefined);
    else if (!this.isFull) this.put(this.chosen.indexOf(undefined), die);
  }

  get isFull(): boolean {
    return this.ids.length === lineUpSize;
  }

  get ids(): number[] {
    // An empty array vanishes in flatMap, so gaps drop out while the order of the slots stays: 3,
    // gap, 5 becomes 3, 5.
    return this.chosen.flatMap((die) => die?.diceid ?? []);
  }

  private put(slot: number, die: DiceEntity | undefined): void {
    this.chosen[slot] = die;
    this.refresh();
  }

  private refresh(): void {
    this.icons.forEach((icon, slot) => {
      icon.setInfo(this.chosen[slot]);
    });
    // The colour is only a sign; RunGraphWorker tests isFull again on the tap and answers an
    // incomplete pick with an alert.
    this.btnDone.grey = !this.isFull;
    // Without tabs the quality stays undefined and all dice are offered.
    const quality = this.tabs && qualities[this.tabs.selectIndex];
    this.offered.items = quality ? this.all.filter(({ dice }) => dice?.quality === quality) : this.all;
  }
}

/** A mark for each of the losses that end a run. */
export class Losses extends Node {
  private readonly marks = row(this, { space: 10 });

  constructor(parent: Node, options?: NodeOptions) {
    super(parent, { width: 194, height: 58, ...options });
    this.setInfo(0);
  }

  setInfo(count: number): void {
    this.marks.clear();
    // Marks light up from the left: a count of 2 gives 1, 1, 0, and a count above the limit lights
    // them all without adding more.
    for (let i = 0; i < lossesToEnd; i++)
      picture(this.marks, { src: `active/lost_${count > i ? 1 : 0}.png`, width: 58, height: 58 });
  }
}

/** A line-up for one mode; a tap on a die explains it. */
export class LineUpBox extends Section {
  private readonly icons = Array.from({ length: lineUpSize }, (_, slot) => new DiceIcon(this, { x: 42 + slot * 124, y: 80 }));

  constructor(parent: Node, height: number) {
    super(parent, { title: t('出战阵容'), height });
    for (const icon of this.icons) icon.showTip = true;
  }

  /**
   * Slots beyond the end of the array receive undefined, which clears a die left from an earlier
   * line-up.
   */
  setInfo(dice: readonly DiceEntity[]): void {
    this.icons.forEach((icon, slot) => {
      icon.setInfo(dice[slot]);
    });
  }
}

/** The screen of a mode that is played in runs, with dice chosen for it. */
export class RunPanel extends ModePanel {
  readonly picker: DicePicker;

  constructor(title: string, type: ActiveType, options: { done: string; hasTabs?: boolean }) {
    super(title, type);
    // Starts 8 lower and is 8 shorter, so its lower edge stays at the end of the content area.
    this.picker = new DicePicker(this.container, {
      ...options,
      y: this.contentTop + 8,
      height: this.contentHeight - 8,
      visible: false,
    });
  }

  get isPicking(): boolean {
    return this.picker.visible;
  }
  /**
   * The two visibilities are set together, and the getter reads the picker's alone, so changing
   * either elsewhere would break the pair.
   */
  set isPicking(value: boolean) {
    this.picker.visible = value;
    this.main.visible = !value;
  }
}
