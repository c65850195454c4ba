/*
 * Shows a die's information in a window and turns what the player does there into the opener's
 * callbacks. The base listens to the information page: a choice goes to confirm, the use button to
 * cancel, and both close the window. One subclass shows just that page; the other puts it on a tab
 * beside an awakening page and wires both alike. Build the window first, then call setInfo to fill
 * it.
 */
import { addMsg, CloseType, type DiceInfoOptions, InfoMode, norTabs, StageClosePanel, setComponentRed } from '../../../common';
import { button, type Node } from '../../../engine';
import { factories } from '../../../framework';
import type { DiceEntity } from '../../../model';
import { isInTutorial, t } from '../../../tables';
import { DiceAwakeContainer } from './awakePage';
import { InfoChoice } from './choices';
import { sheetWidth } from './diceSheet';
import { DiceInfoContainer } from './infoPage';

/** The base of both dice information windows. They send nothing: the opener's handlers get the player's choice. */
export abstract class DiceWindow extends StageClosePanel {
  constructor(
    protected readonly page: DiceInfoContainer,
    private readonly options: DiceInfoOptions,
    height: number,
  ) {
    super({ height, title: t('骰子信息'), closeType: CloseType.both });
    this.listenTo(page);
  }

  get btnUse(): Node {
    return this.page.btnUse;
  }

  setInfo(die: DiceEntity, hasGuide: boolean, hasComments: boolean): void {
    this.page.setInfo(die);
    this.page.showDetail(hasGuide);
    const onTap = () => factories.get('CommentFactory').startFactory(die.diceid);
    const visible = hasGuide && hasComments;
    // Each call adds a comment button, hidden unless both flags are set, so fill a window once.
    button(this.body, { name: 'btnComment', skin: 'library/comment_icon.png', x: 22, y: 10, scale: 0.75, visible, onTap });
  }

  /**
   * Runs from the base constructor, before a subclass has its own fields, so it may use just the
   * page it is given and the options.
   */
  protected listenTo(page: Node): void {
    page.on('.choose', (choice: InfoChoice) => {
      this.options.confirm?.(choice);
      this.closePanel();
    });
    page.on('.use', () => {
      this.options.cancel?.();
      this.closePanel();
    });
    page.on('.remove', this.closePanel, this);
  }
}

/** For a die that cannot awaken. */
export class DiceInfoAlert extends DiceWindow {
  constructor(mode: InfoMode, options: DiceInfoOptions) {
    super(new DiceInfoContainer(mode, options.action), options, 740);
    this.body.add(this.page.set({ y: 60 }));
    // The tutorial waits for the confirmation, so the close button confirms too.
    if (isInTutorial() && mode !== InfoMode.owned) this.btnClose.on('tap', () => options.confirm?.(InfoChoice.upgrade));
  }
}

const pageTop = 125;

/** For a die that can awaken, with a second page for its awakening. */
export class DiceAwakeInfoAlert extends DiceWindow {
  private readonly tabs = norTabs(this.body, { y: 60, width: sheetWidth });
  private readonly awake: DiceAwakeContainer;

  constructor(mode: InfoMode, options: DiceInfoOptions) {
    super(new DiceInfoContainer(mode, options.action), options, 805);
    this.page.portrait.glows = false;
    this.awake = new DiceAwakeContainer(mode);
    this.listenTo(this.awake);
    // The container's position counts from the tabs, so 125 - 60 = 65 puts the pages at 125 in the
    // body.
    this.tabs.container.y = pageTop - this.tabs.y;
    this.tabs.addTab(t('普通'), this.page);
    this.tabs.addTab(t('觉醒'), this.awake);
    this.tabs.on('.cancel', () => addMsg(t('觉醒技即将开启')));
  }

  override setInfo(die: DiceEntity, hasGuide: boolean, hasComments: boolean): void {
    super.setInfo(die, hasGuide, hasComments);
    // A die with no awakening entries, or without its dice data, loses the second tab, and the
    // awakening page stays unfilled.
    if (!die.dice?.awakenArr.length) {
      this.tabs.disableTab(1);
      return;
    }
    this.awake.setInfo(die);
    const tab = this.tabs.getBtn(1);
    if (tab && hasGuide) setComponentRed(tab, die.canAwake, 0.8);
  }
}
