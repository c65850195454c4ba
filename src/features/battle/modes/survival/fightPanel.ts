import { changeSecondToMinuteString } from '../../../../common';
import { grid, picture } from '../../../../engine';
import type { Message } from '../../../../protocol';
import { AppConfig, ConstCollection, t } from '../../../../tables';
import type { PVPFightData } from '../../model/fightData';
import { LonePanel } from '../lonePanel';
import { MultiplyPlayerElement } from './playerElement';

const labelY = 156;

/** The player's own board, and above it the state of all players. */
export class MultiplyFightPanel extends LonePanel {
  private playerList: MultiplyPlayerElement[] = [];
  /** Waves that are announced but have not yet flown to the label. */
  private lowRound = 0;
  protected override readonly canGiveUp = false;
  protected override readonly selfLinePos = ConstCollection.selfmultiplyLinePos;
  protected override readonly boards = [
    { x: 153, y: 606 },
    { x: 153, y: 606 },
  ] as const;
  protected override readonly bombY = [730, 730] as const;
  protected override readonly stormY = [480, 0] as const;

  protected override createChildren(): void {
    super.createChildren();
    this.bossIcon.set({ x: 120, y: labelY, width: 63, height: 63 }).src = 'fight/clock.png';
    const plate = picture(this.container, {
      src: 'fight/name_bg.png',
      slice: '15,15,15,15',
      x: 90,
      y: labelY,
      width: 540,
      height: 63,
    });
    plate.add(this.countTxt.set({ x: 14, y: 0, width: 512, height: 61 }));
    Object.assign(this.countTxt, { size: 29, strokeWidth: 4, align: 'center', overflow: 'shrink' });
    const playerBox = grid(this.container, { x: 35, y: 262, columns: 2, spaceX: 150, spaceY: 5 });
    const pressed = (player: Message<'Manypeople'>) => this.emit('.select', player);
    this.playerList = [0, 1, 2, 3].map(() => new MultiplyPlayerElement(playerBox, pressed));
  }

  protected override groundsOf(_fight: PVPFightData): readonly string[] {
    return [`${AppConfig.BG_URL}mutiply_fight_bg.jpg`];
  }

  setPlayers(players: readonly Message<'Manypeople'>[]): void {
    for (const [i, card] of this.playerList.entries()) card.setInfo(players[i]);
  }

  /** Shows the next wave coming from the player who brought it on. Returns that player's name, if they are listed. */
  addNewMonster(serveruid: number): string | undefined {
    const card = this.playerList.find(({ vo }) => vo?.serveruid === serveruid);
    if (!card) return undefined;
    this.lowRound++;
    const { x, y } = this.container.toStage(190, labelY + 30);
    card.addNewMonster(x, y, () => void this.lowRound--);
    return card.vo?.playername;
  }

  /** The wave, and the time until the next one. */
  override showCount({ round, countTime }: PVPFightData, show = true): void {
    if (!show || countTime < 0) return;
    const time = changeSecondToMinuteString(Math.floor(countTime / 1000));
    this.countTxt.text = t('第几波来临时间', [round - this.lowRound, time]);
  }
}
