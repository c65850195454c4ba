import { showAlert } from '../../common';
import { send } from '../../model';
import { t } from '../../tables';
import type { ActiveType } from './modes';
import { ModeGraphWorker } from './modeWorker';
import type { RunPanel } from './run';

/** The controller of a mode whose line-up is picked from lent dice. `pickCommand` is the command that hands the pick in. */
export abstract class RunGraphWorker<Panel extends RunPanel> extends ModeGraphWorker<Panel> {
  constructor(
    name: string,
    panel: Panel,
    type: ActiveType,
    pickCommand: 'ACTIVE_ARENA_DICE_SELECT' | 'ACTIVE_FULLFIRE_CHOICEDICE',
  ) {
    super(name, panel, type);
    const { picker } = panel;
    picker.btnDone.on('tap', () => {
      if (picker.isFull) send(pickCommand, { intlist: picker.ids });
      else showAlert(t('请先选中你需要使用的骰子'));
    });
  }

  /** From the picker the back button leads to the mode's own screen. */
  protected override leave(): void {
    if (this.base.isPicking) this.base.isPicking = false;
    else this.close();
  }
}
