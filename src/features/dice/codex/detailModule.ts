import { hear, type StageClosePanel } from '../../../common';
import { app, GraphWorker, Module } from '../../../framework';
import { send, sock, TreasureBookVo } from '../../../model';
import { DataBase } from '../../../tables';
import { TreasureCommonDetailPanel, TreasureDiceDetailPanel, TreasureMonsterDetailPanel } from './detailPanels';

const bosses = 0;

/** The window that explains an entry; nothing where the tables know too little of it. */
function windowOf(id: number): StageClosePanel | undefined {
  const entry = DataBase.getElementById('knowledge', id);
  if (!entry || entry.type === TreasureBookVo.Type_Dice) {
    const detail = DataBase.getElementById('dicedetails', entry?.diceid ?? id);
    return detail && new TreasureDiceDetailPanel(detail);
  }
  if (entry.type !== TreasureBookVo.Type_Monster) return new TreasureCommonDetailPanel(entry);
  const monster = DataBase.getElementById('monster', entry.diceid);
  return monster && new TreasureMonsterDetailPanel(monster, entry.subtype === bosses);
}

class TreasureDetailGraphWorker extends GraphWorker<null> {
  constructor() {
    super('TreasureDetailGraphWorker', null);
    hear(this, 'LIKE_DICE_INFO', () => send('LIKE_DICE_OPEN'));
  }
}

/** Explains one entry of the codex. */
export default class TreasureDetailModule extends Module {
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [new TreasureDetailGraphWorker()];
  private panel: StageClosePanel | undefined;

  /** `fromDie`: asked for by a die's own window, perhaps before the codex was ever opened. */
  override start(id: number, fromDie = false): void {
    this.panel = windowOf(id);
    if (!this.panel) {
      this.factory.disposeFactory();
      return;
    }
    this.panel.on('.remove', () => this.factory.disposeFactory());
    app.popUpManager.addPopUp(this.panel, { destroy: true });
    if (fromDie) send('TREASUREBOOK_INFO');
    if (this.panel instanceof TreasureDiceDetailPanel) send('LIKE_DICE_INFO', { id });
  }

  override dispose(): void {
    this.panel?.removeForParent();
    this.panel = undefined;
  }
}
