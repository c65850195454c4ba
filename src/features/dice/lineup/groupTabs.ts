import { Button, Node, type NodeOptions, picture, tabs } from '../../../engine';

class DiceGroupTabButton extends Button {
  private readonly lockIcon = picture(this, { src: 'scene/yellow_lock.png', scale: 0.5, right: -6, top: -10, visible: false });
  private readonly tip = picture(this, { src: 'hall/newtips.png', scale: 0.7, right: -6, top: -8, visible: false });

  constructor(text: string) {
    super(null, { skin: 'diceres/tabbutton_group.png', text, textLook: 'heading', textSize: 33, width: 72, height: 54 });
  }

  /** On a locked tab, the red dot replaces the lock. */
  setState(isLocked: boolean, hasDot: boolean): void {
    this.face.alpha = isLocked ? 0.5 : 1;
    this.tip.visible = isLocked && hasDot;
    this.lockIcon.visible = isLocked && !hasDot;
  }
}

/** Chooses a line-up: emits '.select', or '.cancel' for a locked one, which changes nothing. */
export class DiceGroupTabNavigator extends Node {
  private readonly tab = tabs(this, { names: ['1', '2', '3'], space: 13, make: (name) => new DiceGroupTabButton(name) });
  private locked: boolean[] = [];
  private last = 0;

  constructor(parent?: Node | null, options?: NodeOptions) {
    super(parent, options);
    this.tab.on('change', (index: number) => {
      if (index === this.last) return;
      if (this.locked[index]) {
        this.tab.index = this.last;
        this.emit('.cancel', index);
        return;
      }
      this.last = index;
      this.emit('.select', index);
    });
  }

  get selectIndex(): number {
    return this.last;
  }

  /** The red dot goes on the first locked line-up, which is the next to be unlocked. */
  setState(locked: boolean[], hasDot: boolean): void {
    this.locked = locked;
    const buttons = this.tab.buttons as DiceGroupTabButton[];
    buttons.forEach((button, i) => {
      button.setState(locked[i], hasDot && i === locked.indexOf(true));
    });
  }
}
