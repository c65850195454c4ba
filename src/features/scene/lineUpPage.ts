/*
 * Lets the player change the dice of the line-up used for battle. The panel only draws and emits;
 * the worker holds the marked slot and redraws from diceList when the page is selected, a slot is
 * tapped or a change is answered. Choosing a die sends a request and moves the mark, but both
 * become visible only with the next redraw.
 */
import { addMsg, BaseSceneGraphWorker, BaseScenePanel, DiceIcon, MusicPlayer, type ScenePage } from '../../common';
import { label, list, Node, picture, row } from '../../engine';
import { type DiceEntity, diceList, onReply, send } from '../../model';
import { t } from '../../tables';

const slots = [0, 1, 2, 3, 4];

/** Leaves room for what dice carry on their heads. */
class DiceCell extends Node {
  private readonly icon = new DiceIcon(this, { x: 12, y: 20, width: 100, height: 100 });

  constructor(parent: Node) {
    super(parent, { width: 120, height: 128 });
  }
  show(die: DiceEntity): void {
    this.icon.setInfo(die);
  }
}

/** The five dice for battle, and all others to choose from. */
class LineUpPanel extends BaseScenePanel {
  private readonly frame = picture(this.container, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    width: 680,
    height: 230,
    centerX: 0,
    y: 150,
  });
  readonly slots = row(this.frame, { space: 16, centerX: 0, y: 86 });
  private readonly ground = picture(this.container, {
    src: 'library/panelbg_b.png',
    slice: '20,20,25,20',
    width: 680,
    height: this.height - this.bH - 420,
    centerX: 0,
    y: 400,
  });
  readonly dice = list(this.ground, {
    x: 24,
    y: 18,
    width: 632,
    height: this.ground.height - 44,
    columns: 5,
    spaceX: 8,
    space: 10,
    row: (parent) => new DiceCell(parent),
  });

  constructor(type: number) {
    super(type);
    label(this.frame, { text: t('出战骰子'), look: 'heading', y: 18, width: 680, align: 'center' });
    // Each icon emits its own index from 0 to 4, so a tap names the place and not the die lying in
    // it.
    for (const slot of slots) new DiceIcon(this.slots, { width: 112, height: 112 }).on('.click', () => this.emit('.slot', slot));
  }

  show(chosen: readonly DiceEntity[], others: DiceEntity[], slot: number): void {
    (this.slots.children as DiceIcon[]).forEach((icon, i) => {
      icon.setInfo(chosen[i]);
      icon.bg.tint = i === slot ? '#ffd95e' : '#ffffff';
    });
    this.dice.items = others;
  }
}

class LineUpGraphWorker extends BaseSceneGraphWorker<LineUpPanel> {
  private slot = 0;

  constructor(page: LineUpPanel) {
    super('DiceGraphWorker', page);
    page.on('.slot', (slot: number) => {
      this.slot = slot;
      this.show();
    });
    page.dice.on('pick', (die: DiceEntity) => this.choose(die));
    onReply(this, 'DICE_CHANGE', () => this.show());
    // A refusal adds its message, but the page is redrawn either way from what diceList holds by
    // then.
    onReply(this, 'DICE_GROUP_CHANGE', ({ status, info }) => {
      if (status !== 0) addMsg(info);
      this.show();
    });
  }

  protected override onSelectPage(): void {
    super.onSelectPage();
    this.show();
  }

  /**
   * Looked up on each use, so a change of fightid takes effect with the next redraw or choice.
   */
  private get group() {
    return diceList.getGroupById(diceList.fightid);
  }

  /**
   * The filter compares objects, not ids: the dice of a group must be the same objects as in
   * diceList, or chosen dice would be offered again. Without a group, all dice are offered.
   */
  private show(): void {
    const chosen = this.group?.diceGroup ?? [];
    this.base.show(
      chosen,
      diceList.diceList.filter((die) => !chosen.includes(die)),
      this.slot,
    );
  }

  /** The die takes the marked place; the next one is marked after it. */
  private choose({ diceid }: DiceEntity): void {
    const { group } = this;
    if (!group) return;
    MusicPlayer.playSound('click');
    // Works on a copy, leaving the group as it is until the server answers. With the ids [1, 2, 3,
    // 4, 5], slot 1 and die 9, it sends [1, 9, 3, 4, 5]. A slot beyond the end of the list would
    // throw.
    send('DICE_GROUP_CHANGE', { lineup: group.id, diceidlist: group.diceidlist.with(this.slot, diceid) });
    // After the last slot the mark returns to the first: (4 + 1) % 5 = 0.
    this.slot = (this.slot + 1) % slots.length;
  }
}

export default function lineUpPage(type: number): ScenePage {
  const panel = new LineUpPanel(type);
  return { panel, workers: [new LineUpGraphWorker(panel)] };
}
