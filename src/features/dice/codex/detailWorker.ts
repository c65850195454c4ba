import { onAccepted } from '../../../common';
import { app, GraphWorker } from '../../../framework';
import { latest, send, TreasureBookVo, treasureBook } from '../../../model';
import { DataBase } from '../../../tables';
import {
  TreasureBossDetailPanel,
  TreasureCommonDetailPanel,
  type TreasureDetailBasePanel,
  TreasureDiceDetailPanel,
  TreasureMonsterDetailPanel,
} from './detailPanels';

/** The group of the bosses among the monster entries. */
const bosses = 0;

/** The window that explains an entry; undefined if the tables lack its details. */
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

export class TreasureDetailGraphWorker extends GraphWorker<null> {
  private panel: TreasureDetailBasePanel | undefined;
  private id = 0;

  constructor() {
    super('TreasureDetailGraphWorker', null);
    onAccepted(this, 'TREASUREBOOK_INFO', () => this.show());
    onAccepted(this, 'LIKE_DICE_INFO', () => {
      this.show();
      if (this.praise) send('LIKE_DICE_OPEN');
    });
  }

  /** `fromDie`: opened from a die's own window, perhaps before the codex itself has been loaded. */
  startup(id: number, fromDie: boolean): void {
    const panel = windowOf(id);
    if (!panel) {
      this.factory?.disposeFactory();
      return;
    }
    this.panel = panel;
    this.id = id;
    if (!(panel instanceof TreasureDiceDetailPanel)) this.show();
    panel.on('.remove', () => this.factory?.disposeFactory());
    panel.btnClaim.on('tap', () => send('TREASUREBOOK_GET_REWARDS', { id }));
    app.popUpManager.addPopUp(panel, { destroy: true });
    if (fromDie) send('TREASUREBOOK_INFO');
    if (!(panel instanceof TreasureDiceDetailPanel)) return;
    const die = { id: panel.detail.id };
    panel.like.btn.on('tap', () => send('LIKE_DICE', die));
    send('LIKE_DICE_INFO', die);
  }

  override onRemove(): void {
    this.panel?.removeForParent();
    this.panel = undefined;
  }

  /** The likes of the open guide's die, once they have arrived. */
  private get praise() {
    const praise = latest('LIKE_DICE_INFO')?.praiseinfo;
    return this.panel instanceof TreasureDiceDetailPanel && praise?.id === this.panel.detail.id ? praise : undefined;
  }

  /** A guide needs both the codex and the likes; whichever reply comes second fills it. */
  private show(): void {
    const { panel, praise } = this;
    const entry = treasureBook.getEntry(this.id);
    if (entry) panel?.showReward(entry);
    if (panel instanceof TreasureDiceDetailPanel && praise && latest('TREASUREBOOK_INFO')) panel.setInfo(praise);
  }
}
