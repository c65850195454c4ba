/*
 * Takes a fight type through its whole search: the mode table decides whether a line-up window
 * comes first, something else starts instead, or the search begins at once. From there a panel is
 * shown while the search polls the server, and its answer leads either into the battle or to a
 * cancel. The fight type and group kept here feed each request, so they are set before a search
 * starts. Closing goes through the factory, and the cleanup sits in the removal hook.
 */
import { addMsg } from '../../common';
import { timers } from '../../engine';
import { app, factories, GraphWorker } from '../../framework';
import { FIGHT_TYPES, runState, send, userInfo } from '../../model';
import { FightTypeEnum, MatchRequest } from '../../protocol';
import { isInTutorial, t } from '../../tables';
import { enterBattle } from './enterBattle';
import type { PVPMatchAlert } from './lineUpAlert';
import { askMatchServer, type MatchData, type Query, Search } from './matchServer';
import { type Matcher, type MatchMode, matchModes } from './modes';
import { SearchPanel } from './searchPanel';

/** Searches for a battle of any kind and hands it over to its module. */
export class MatchGraphWorker extends GraphWorker<null> implements Matcher {
  private fighttype = 0;
  private groupid = 0;
  private window: PVPMatchAlert | undefined;
  private panel: SearchPanel | undefined;
  private readonly search = new Search(this, {
    found: (data) => this.startPVPGame(data),
    refused: (info) => {
      addMsg(info);
      this.cancelMatch();
    },
  });

  constructor() {
    super('MatchGraphWorker', null);
    this.on('.close.match.game', () => this.closeMatch());
  }

  /**
   * Yields undefined for a type that the table lacks, so startup tests it before the other methods
   * rely on it.
   */
  private get mode(): MatchMode {
    return matchModes[this.fighttype];
  }

  /**
   * The type is stored first because the mode is looked up by it. A mode's instead() may already
   * have started something else when it returns true, so this module then only closes.
   */
  startup(fighttype: number): void {
    this.fighttype = fighttype;
    if (!this.mode || this.mode.instead?.()) this.closeMatch();
    else if (this.mode.window) this.openWindow(this.mode.window());
    else this.startPVPSearch(0);
  }

  private openWindow(window: PVPMatchAlert): void {
    this.window = window;
    window.selectStored(this.fighttype);
    window.on('.start', (groupid: number) => this.startPVPSearch(groupid));
    window.on('.friend', (groupid: number) => this.openRoom(groupid));
    window.on('.clear', () => this.closeMatch());
    app.popUpManager.addPopUp(window, { destroy: true });
  }

  /**
   * Modes without a window come here with group 0 and an empty dice list. The panel is built
   * before begin() runs, and begin() may delay the first request by a timer owned by this worker,
   * which onRemove clears.
   */
  private startPVPSearch(groupid: number): void {
    this.groupid = groupid;
    runState.searched_type = this.fighttype;
    const lineUp = this.window?.lineUp;
    this.panel = new SearchPanel(this.mode.panel ?? {}, lineUp?.diceGroup ?? [], () => this.cancelMatch());
    if (this.mode.begin) this.mode.begin(this);
    else this.matchGame();
    // A lesson cannot do without its battle, however late it begins.
    if (!isInTutorial()) this.panel?.on('.complete', () => this.onTimeOutHandler());
    this.window?.closePanel();
  }

  /**
   * Fields from the mode are spread last and win over the common ones. A co-op search in the
   * tutorial, for example, adds privilege 0 and robot 1 to type, state and groupid.
   */
  matchGame(): void {
    const type = this.fighttype;
    const query: Query = { type, state: MatchRequest.search };
    if (type !== FightTypeEnum.BAN_FIGHT) query.groupid = this.groupid;
    this.search.start(FIGHT_TYPES[type].match, { ...query, ...this.mode.query?.() });
  }

  private startPVPGame(data: MatchData): void {
    enterBattle(this.fighttype, data);
    this.panel?.disableBtn();
  }

  /**
   * Unlike a plain close, this also tells the mode. The fight type outlives onRemove, so the mode
   * can still be looked up after closing.
   */
  private cancelMatch(): void {
    this.closeMatch();
    this.mode.cancelled?.();
    send('CANCEL_MATCH', { id: 1 });
  }

  private closeMatch(): void {
    this.factory?.disposeFactory();
  }

  /** The battle was found but does not begin. */
  private onTimeOutHandler(): void {
    const loading = factories.get('LoadingFightFactory');
    const battle = factories.find(FIGHT_TYPES[this.fighttype].module);
    // Until the loading screen starts, the battle itself reports a silent server. After that, only the code of that screen can
    // still be missing.
    const mayBegin = loading.isWanted ? loading.isReady : battle?.isStart;
    if (mayBegin) {
      this.panel?.disableBtn();
      return;
    }
    this.closeMatch();
    battle?.disposeFactory();
  }

  /**
   * The required level itself is enough: with a lock of 8, level 8 opens a room, while level 7
   * gets the message and keeps the window.
   */
  private openRoom(groupid: number): void {
    const { level, openroomlocklv } = userInfo;
    if (level < openroomlocklv) {
      addMsg(t('等级达到x级开启', [openroomlocklv]));
      return;
    }
    factories.get('NewRoomFactory').startFactory(this.fighttype, groupid);
    this.closeMatch();
  }

  /** However the module ends, nothing of the search is left, here or on the server. */
  override onRemove(): void {
    // The cancel request goes out only if stop() reports a running search; one that found its
    // battle has already stopped itself.
    const type = this.fighttype;
    runState.searched_type = undefined;
    if (this.search.stop()) askMatchServer(FIGHT_TYPES[type].cancel, { type, state: MatchRequest.cancel });
    timers.clear(this);
    this.panel?.destroy();
    this.panel = undefined;
    this.window?.closePanel();
    this.window = undefined;
  }
}
