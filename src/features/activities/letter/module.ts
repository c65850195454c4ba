/*
 * Leads the player through a letter with one request that is asked twice. Its reply says whether
 * the letter is open: if not, the envelope is shown, and a tap on it opens the letter and asks
 * again, which brings the page. Claiming the gifts closes the page, and with the last window the
 * module ends. `letter` and `panel` hold the current state, and replies that no longer fit it are
 * dropped. However the module ends, it tells the log-in notices to go on.
 */
import { getArticle, hear, type StageClosePanel } from '../../../common';
import { assets } from '../../../engine';
import { app, factories, GraphWorker, Module } from '../../../framework';
import { latest, onReply, redDots, send, sock } from '../../../model';
import type { Reply } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { type Letter, LetterContentPanel, LetterPanel, letters } from './panels';

/** A letter to the player: first its envelope, then the page with its gifts. It may be one of the notices after the log-in. */
export default class LetterModule extends Module {
  override readonly dataWorkers = [sock];
  private readonly worker = new GraphWorker('LetterGraphWorker', undefined);
  override readonly graphWorkers = [this.worker];
  private letter: Letter | undefined;
  private panel: StageClosePanel | undefined;

  constructor(factory: Module['factory']) {
    super(factory);
    // Listens for the messages of all letters once, at the construction, as the wanted one is not
    // known before `start`.
    for (const letter of Object.values(letters)) {
      hear(this.worker, letter.info, (reply) => this.show(letter, reply));
      hear(this.worker, letter.open, () => this.ask());
      // Closing the page is enough here: it is the current panel, so its removal ends the module.
      hear(this.worker, letter.get, ({ articlelist }) => {
        getArticle(articlelist);
        this.panel?.closePanel();
      });
    }
    onReply(this.worker, 'NEW_TIP', () => this.showTip());
  }

  /** `id` names the activity; there is no letter for others. */
  override start(id: number): void {
    // An activity without a letter gives undefined and ends the module at once, which still passes
    // the turn to the next notice.
    this.letter = letters[id as keyof typeof letters];
    if (this.letter) this.ask();
    else this.factory.disposeFactory();
  }

  override dispose(): void {
    const { panel } = this;
    // Cleared before closing, so the '.remove' listener no longer finds its panel to be the
    // current one and does not end the module a second time.
    this.panel = undefined;
    panel?.closePanel();
    factories.get('LoginNotifyFactory').dispatchAction('.next.step.event');
  }

  private ask(): void {
    if (this.letter) send(this.letter.info);
  }

  private async show(letter: Letter, reply: Reply<'PLAYER_LETTER_INFO'>): Promise<void> {
    const isOpen = reply.open === 1;
    await assets.load([{ url: AppConfig.BG_URL + (isOpen ? letter.page : letter.envelope), kind: 'picture' }]);
    // Three things can change while the picture loads: the module may have ended, another letter
    // may have been started, or a newer reply may have come. In each case this reply must not open
    // a window.
    if (!this.factory.isStart || letter !== this.letter || reply !== latest(letter.info)) return;
    if (isOpen) this.showPage(letter, reply);
    else this.showEnvelope(letter);
  }

  private showEnvelope(letter: Letter): void {
    const panel = new LetterPanel(letter);
    panel.sp.on('tap', () => send(letter.open));
    this.open(panel);
  }

  private showPage(letter: Letter, reply: Reply<'PLAYER_LETTER_INFO'>): void {
    const panel = new LetterContentPanel(letter, reply);
    panel.btn.on('tap', () => send(letter.get));
    this.open(panel);
    // Comes after `open`, because it works on the current panel and would still find the envelope
    // before.
    this.showTip();
  }

  /** Takes the place of what was there. The module ends with its last window. */
  private open(panel: StageClosePanel): void {
    // The new panel becomes the current one before the old one closes. The other way round, the
    // old panel's '.remove' would still match and end the module between envelope and page.
    const before = this.panel;
    this.panel = panel;
    before?.closePanel();
    panel.on('.remove', () => this.panel === panel && this.factory.disposeFactory());
    app.popUpManager.addPopUp(panel, { destroy: true });
  }

  private showTip(): void {
    const { panel, letter } = this;
    // The envelope has no red dot, so a tip that comes while it is shown changes nothing.
    if (letter && panel instanceof LetterContentPanel) panel.setTip(redDots.has(letter.tip));
  }
}
