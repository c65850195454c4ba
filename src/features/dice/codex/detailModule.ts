import { hear } from '../../../common';
import { app, GraphWorker, Module } from '../../../framework';
import { send, sock, TreasureBookVo, treasureBook } from '../../../model';
import { DataBase } from '../../../tables';
import {
  TreasureBossDetailPanel,
  TreasureCommonDetailPanel,
  type TreasureDetailBasePanel,
  TreasureDiceDetailPanel,
  TreasureMonsterDetailPanel,
} from './detailPanels';

const bosses = 0;

/** The window that explains an entry; nothing where the tables know too little of it. */
function windowOf(id: number): TreasureDetailBasePanel | undefined {
  const entry = DataBase.getElementById('knowledge', id);
  if (!entry || entry.type === TreasureBookVo.Type_Dice) {
    const detail = DataBase.getElementById('dicedetails', entry?.diceid ?? id);
    return detail && new TreasureDiceDetailPanel(detail);
  }
  if (entry.type !== TreasureBookVo.Type_Monster) return new TreasureCommonDetailPanel(entry);
  const monster = DataBase.getElementById('monster', entry.diceid);
  return monster && new (entry.subtype === bosses ? TreasureBossDetailPanel : TreasureMonsterDetailPanel)(monster);
}

class TreasureDetailGraphWorker extends GraphWorker<null> {
  private panel: TreasureDetailBasePanel | undefined;
  private id = 0;

  constructor() {
    super('TreasureDetailGraphWorker', null);
    hear(this, 'TREASUREBOOK_INFO', () => this.showReward());
    hear(this, 'LIKE_DICE_INFO', ({ praiseinfo }) => {
      if (!(this.panel instanceof TreasureDiceDetailPanel) || praiseinfo?.id !== this.id) return;
      this.panel.like.setInfo(praiseinfo);
      send('LIKE_DICE_OPEN');
    });
  }

  /** `fromDie`: asked for by a die's own window, perhaps before the codex was ever opened. */
  startup(id: number, fromDie: boolean): void {
    const panel = windowOf(id);
    if (!panel) {
      this.factory?.disposeFactory();
      return;
    }
    this.panel = panel;
    this.id = id;
    this.showReward();
    panel.on('.remove', () => this.factory?.disposeFactory());
    panel.btnClaim.on('tap', () => send('TREASUREBOOK_GET_REWARDS', { id }));
    app.popUpManager.addPopUp(panel, { destroy: true });
    if (fromDie) send('TREASUREBOOK_INFO');
    if (!(panel instanceof TreasureDiceDetailPanel)) return;
    panel.like.btn.on('tap', () => send('LIKE_DICE', { id }));
    send('LIKE_DICE_INFO', { id });
  }

  override onRemove(): void {
    this.panel?.removeForParent();
    this.panel = undefined;
  }

  private showReward(): void {
    const entry = treasureBook.getEntry(this.id);
    if (entry) this.panel?.showReward(entry);
  }
}

/** Explains one entry of the codex. */
export default class TreasureDetailModule extends Module {
  private readonly worker = new TreasureDetailGraphWorker();
  override readonly dataWorkers = [sock];
  override readonly graphWorkers = [this.worker];

  override start(id: number, fromDie = false): void {
    this.worker.startup(id, fromDie);
  }
}
