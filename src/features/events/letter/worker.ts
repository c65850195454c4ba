/*
 * Leads the player from a letter's envelope to its page and gifts. `startup` requests the letter's
 * info, and each reply passes through `show`, which loads the picture and opens the fitting
 * window. Tapping the envelope sends the open command; its acceptance requests the info again, and
 * the new state brings the page. `state` weeds out outdated loads, and `panel` tells a replaced
 * window from one that the player closed.
 */
import { getArticle, onAccepted, type StageClosePanel } from '../../../common';
import { assets } from '../../../engine';
import { app, factories, GraphWorker } from '../../../framework';
import { onReconnection, onReply, redDots, send } from '../../../model';
import type { Reply } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { type Letter, LetterContentPanel, LetterPanel, letters } from './panels';

type LetterState = Reply<'PLAYER_LETTER_INFO'>;

/** Shows the envelope until it has been opened, and then the page. */
export class LetterGraphWorker extends GraphWorker {
  private letter: Letter | undefined;
  /** The newest reply; an older one may still be waiting for its picture. */
  private state: LetterState | undefined;
  /**
   * Doubles as the identity that the '.remove' handler in `open` compares with.
   */
  private panel: StageClosePanel | undefined;

  constructor() {
    super('LetterGraphWorker', undefined);
    for (const letter of Object.values(letters)) {
      // Handlers exist for both letters, so a reply for the one that is not on show has to be
      // ignored.
      onReply(this, letter.info, (state) => letter === this.letter && this.show(letter, state));
      onAccepted(this, letter.open, () => send(letter.info));
      onAccepted(this, letter.get, ({ articlelist }) => {
        send(letter.open);
        getArticle(articlelist);
        this.factory?.disposeFactory();
      });
    }
    // Before `startup` there is no letter, and a reconnection then requests nothing.
    onReconnection(this, () => this.letter && send(this.letter.info));
    onReply(this, 'NEW_TIP', () => this.showTip());
  }

  startup(letter: Letter): void {
    this.letter = letter;
    send(letter.info);
  }

  override onRemove(): void {
    const { panel } = this;
    // Cleared before closing: the '.remove' handler then no longer sees its own panel and does not
    // dispose again, and a `show` still waiting for a picture stops at its state check.
    this.panel = this.state = undefined;
    panel?.closePanel();
  }

  private async show(letter: Letter, state: LetterState): Promise<void> {
    const isOpen = state.open === 1;
    this.state = state;
    await assets.load([{ url: AppConfig.BG_URL + (isOpen ? letter.page : letter.envelope), kind: 'picture' }]);
    // If a reply with the opened letter arrives while the envelope is still loading, `state` has
    // moved on and the envelope's call ends here instead of covering the page.
    if (state !== this.state) return;
    // The page is rebuilt for each reply, as its gifts and button depend on the state. An envelope
    // that is already open stays as it is.
    if (isOpen) this.showPage(letter, state);
    else if (!(this.panel instanceof LetterPanel)) this.showEnvelope(letter);
  }

  private showEnvelope(letter: Letter): void {
    const panel = new LetterPanel(letter);
    panel.sp.on('tap', () => send(letter.open));
    this.open(panel);
  }

  private showPage(letter: Letter, state: LetterState): void {
    const panel = new LetterContentPanel(letter, state);
    panel.btn.on('tap', () => send(letter.get));
    panel.growupBtn.on('tap', () => factories.get('GrowupFactory').startFactory());
    this.open(panel);
    // A 'NEW_TIP' that came before the page existed had no button to mark, so the tip is set again
    // here.
    this.showTip();
  }

  /** Replaces the open window. The module closes when its last window does. */
  private open(panel: StageClosePanel): void {
    // The new panel is stored before the old one closes. The old panel's handler then finds a
    // different `this.panel` and leaves the module running.
    const before = this.panel;
    this.panel = panel;
    before?.closePanel();
    panel.on('.remove', () => this.panel === panel && this.factory?.disposeFactory());
    app.popUpManager.addPopUp(panel, { destroy: true });
  }

  private showTip(): void {
    if (this.panel instanceof LetterContentPanel) this.panel.setTip(redDots.has('NEW_LETTER_TIP', 'LETTER_TIP'));
  }
}
