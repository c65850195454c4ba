import { app, type BasePanel, type PopUpManager } from '../../framework';

/** A window of which at most one is open: opening it again returns the open one, to be filled with new content. */
export class OneWindow<Panel extends BasePanel> {
  shown: Panel | undefined;

  constructor(
    private readonly make: () => Panel,
    private readonly manager: PopUpManager = app.toppopUpManager,
  ) {}

  open(): Panel {
    if (this.shown) return this.shown;
    const panel = this.make();
    this.shown = panel;
    panel.once('.remove', () => {
      this.shown = undefined;
    });
    this.manager.addPopUp(panel, { destroy: true });
    return panel;
  }

  close(): void {
    this.shown?.removeForParent();
  }
}
