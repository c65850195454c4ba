/*
 * Runs the survival battle between the server and the panel. Messages about results, eliminated
 * players and looked-up players become panels or short notices, and a tap on a player card becomes
 * a request. Each round after the first announces its wave before the base class opens it, and the
 * player cards are refreshed together with the monsters.
 */
import { addMsg } from '../../../../common';
import { latest, send } from '../../../../model';
import type { Message } from '../../../../protocol';
import { AppConfig, t } from '../../../../tables';
import { fightAlerts } from '../../fightAlerts';
import { fightData } from '../../model/fightData';
import { RoundGraphWorker } from '../roundWorker';
import type { MultiplyFightPanel } from './fightPanel';
import { MultiplyPlayerInfoPanel } from './playerInfoPanel';
import { MultiplyFightResultPanel } from './resultPanel';

/** In place of a player's id: the wave came when its time was up, not because a player was faster. */
const nobody = -1;

export class MultiplyFightGraphWorker extends RoundGraphWorker<MultiplyFightPanel> {
  protected override readonly comboY = 500;

  constructor(id: string, base: MultiplyFightPanel) {
    super(id, base);
    base.on('.select', this.onSelectPlayerHandler, this);
    this.onCommand('CROSS_MUTIPLY_RESULT', () => this.showResult());
    this.onCommand(
      'CROSS_MUTIPLY_CHECK_PLAYER',
      (player) => fightAlerts.open(new MultiplyPlayerInfoPanel(player)),
      ({ info }) => addMsg(info ?? ''),
    );
    this.onCommand('CROSS_PLAYER_OBTAIN', ({ playername }) => addMsg(t('玩家被淘汰', [playername])));
  }

  protected override openRound(round: number): void {
    // Must come before the base call, so that the panel already counts the wave as in flight when
    // the round opens. The loading message has to be stored by then, as its serveruid tells who
    // brought the wave.
    if (round > 1) this.nextWave(latest('CROSS_PVP_LOADING')!.serveruid);
    super.openRound(round);
  }

  private nextWave(serveruid: number): void {
    // An id of -1 gives the time-up notice; an id that no card holds gives undefined and no
    // notice.
    const name = serveruid === nobody ? '' : this.base.addNewMonster(serveruid);
    if (name) addMsg(t('击杀出下一波怪', [name]));
    else if (serveruid === nobody) addMsg(t('时间到出下一波怪'));
  }

  override showMonster(): void {
    super.showMonster();
    this.base.setPlayers(fightData.multiplyPlayers);
  }

  onSelectPlayerHandler({ serveruid, blood }: Message<'Manypeople'>): void {
    // The player's own card and players without lives send nothing.
    if (serveruid !== AppConfig.SERVERUID && blood > 0) send('CROSS_MUTIPLY_CHECK_PLAYER', { lid: serveruid });
  }

  override showResultPanel(): void {
    const result = latest('CROSS_MUTIPLY_RESULT');
    if (result) this.result.open(new MultiplyFightResultPanel(this.leave)).setInfo(result);
  }
}
