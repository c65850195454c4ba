import {
  Alert,
  addMsg,
  BaseSceneGraphWorker,
  CloseType,
  closeAllButHall,
  HallCollection,
  MusicPlayer,
  type StageClosePanel,
  showAlert,
  showSkipAlert,
} from '../../common';
import type { Node } from '../../engine';
import { factories } from '../../framework';
import { latest, onReconnection, onReply, onTick, redDots, refresh, runState, send } from '../../model';
import { FightTypeEnum, ModeState, noBattle, type Reply, RoyalePhase } from '../../protocol';
import { isInTutorial, t } from '../../tables';
import { activityInfo } from './activityInfo';
import { offerTicket } from './arena/buyAlert';
import { DescriptionPanel } from './description';
import type { ActivePanel } from './lobbyPanel';
import { ActiveType, activeModes } from './modes';
import { RoyaleCountAlert } from './royale/dialogs';

/** The controller of the list of modes. It opens them, and shows the royale's alerts. */
export class ActiveGraphWorker extends BaseSceneGraphWorker<ActivePanel> {
  /** The mode whose screen lies over the list; 0 for none. */
  private type: ActiveType | 0 = 0;
  /** The alert that last called the player to a royale. */
  private royaleAlert: StageClosePanel | undefined;

  constructor(page: ActivePanel) {
    super('ActiveGraphWorker', page);
    this.on('.back.to.active', () => this.backToActive());
    this.on('.active.add.panel', ({ target }: { target: Node }) => page.enterPanel(target));
    this.on('.active.remove.panel', ({ target }: { target: Node }) => page.removeActivePanel(target));
    onReply(this, 'ACTIVE_INFO', () => this.selected && page.setInfo());
    onTick(this, 'ACTIVE_INFO', () => this.selected && this.showActiveTime());
    onReply(this, 'ACTIVE_ARENA_BUY', ({ status, info }) => {
      if (!this.selected) return;
      if (status === 0) this.enter(ActiveType.arena);
      else addMsg(info);
    });
    onReconnection(this, () => this.selected && !this.type && send('ACTIVE_INFO'));
    onReply(this, 'NEW_TIP', () => this.selected && this.showTip());
    onReply(this, 'ROYALE_BATTLE_STATE', ({ state }) => this.selected && this.checkOpen(state));
    onReply(this, 'ROYALE_PUSH_FIGHT_TIME', (push) => this.selected && this.showRoyaleTime(push));
    page.on('.click', (type: ActiveType) => this.onClickHandler(type));
    page.on('.show.active.help', (type: ActiveType) => new DescriptionPanel(type).openAlert());
  }

  /** The page is loaded after the hall, so a royale push may have arrived before it. */
  override onRegister(): void {
    const push = latest('ROYALE_BATTLE_STATE');
    const isRejoining = (latest('RELINK_FIGHT_GAME')?.id ?? noBattle) !== noBattle;
    if (push && !isRejoining) this.checkOpen(push.state);
  }

  protected override onSelectPage(): void {
    super.onSelectPage();
    this.showTip();
    send(this.type ? activeModes[this.type].info : 'ACTIVE_INFO');
  }

  protected override onUnSelectPage(): void {
    super.onUnSelectPage();
    if (this.type) factories.get(activeModes[this.type].module).dispatchAction('.unselect.active');
  }

  private backToActive(): void {
    this.type = 0;
    this.base.enterPanel();
    send('ACTIVE_INFO');
  }

  private showActiveTime(): void {
    if (activityInfo.isOutdated) refresh('ACTIVE_INFO');
    this.base.setTime();
  }

  private showTip(): void {
    const { base } = this;
    base.getActive(ActiveType.loop).showTip(redDots.has('Loop_Tip'));
    const ofBoss = redDots.has('World_Boss_Personal_Red', 'World_Boss_All_Damage_Red', 'World_Boss_Last_kill_Red');
    base.getActive(ActiveType.worldBoss).showTip(ofBoss);
    base.getActive(ActiveType.fullFire).showTip(redDots.has('FULLFIRE_TIP_ID'));
  }

  private onClickHandler(type: ActiveType): void {
    if (!activityInfo.getUnlock(type)) {
      addMsg(t('等级到达x级开启', [activityInfo.getUnlockLv(type)]));
      return;
    }
    if (activityInfo.getOpen(type) === ModeState.coming) return;
    const { randomArena } = activityInfo;
    if (type === ActiveType.arena && !randomArena?.type) {
      offerTicket(randomArena?.ticket ?? 0, () => send('ACTIVE_ARENA_BUY'));
    } else this.enter(type);
    MusicPlayer.playSound('openactive');
  }

  private enter(type: ActiveType): void {
    // Another mode may be open by the time that a ticket's purchase is answered.
    if (this.type && this.type !== type) factories.get(activeModes[this.type].module).disposeFactory();
    this.type = type;
    factories.get(activeModes[type].module).startFactory();
  }

  private get isInRoyale(): boolean {
    return this.selected && this.type === ActiveType.royale;
  }

  /** Players are not called away from a battle or a lesson, nor while they are already searching for a royale match. */
  private get canInterrupt(): boolean {
    return !runState.isFighting && !isInTutorial() && runState.searched_type !== FightTypeEnum.ROYALE_FIGHT;
  }

  private checkOpen(state: number): void {
    if (!this.canInterrupt) return;
    const options = { closeType: CloseType.button, confirm: () => this.gotoRoyale() };
    if (state === RoyalePhase.signUp && !this.isInRoyale) {
      const closed = (isTicked: boolean) => isTicked && send('ROYALE_SKIP_HINT');
      this.closeRoyaleAlert();
      this.royaleAlert = showSkipAlert(t('万人吃鸡已经开启报名，赶紧去参加吧！'), { closed }, options);
    } else if (state === RoyalePhase.running && this.isInRoyale) {
      addMsg(t('吃鸡模式已经开始，祝你好运哦！'));
    } else if (state === RoyalePhase.running) {
      this.closeRoyaleAlert();
      this.royaleAlert = showAlert(t('万人吃鸡已经开始，赶紧去匹配吧！'), { ...options, flag: Alert.SINGLE_CONFIRM });
    }
  }

  /** Closes the previous call if it is still open: each new one replaces it. */
  private closeRoyaleAlert(): void {
    this.royaleAlert?.manager?.removePopUp(this.royaleAlert, false);
  }

  private gotoRoyale(): void {
    // Whatever is open would lie over the royale.
    closeAllButHall();
    if (!this.selected) {
      factories.get('HallFactory').dispatchAction('.scene.function.select', [HallCollection.Function_Hall_Active, true]);
    }
    this.enter(ActiveType.royale);
  }

  private showRoyaleTime({ time }: Reply<'ROYALE_PUSH_FIGHT_TIME'>): void {
    if (!this.canInterrupt) return;
    const match = () => {
      const matching = factories.get('MatchFactory');
      // Otherwise an open search for another mode would go on instead.
      matching.dispatchAction('.close.match.game');
      matching.startFactory(FightTypeEnum.ROYALE_FIGHT);
    };
    this.closeRoyaleAlert();
    const alert = new RoyaleCountAlert(match);
    this.royaleAlert = alert;
    alert.openAlert();
    alert.setTime(time);
  }
}
