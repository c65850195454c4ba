/*
 * Runs a battle from the server's commands and from a frame loop. Each command first resets the
 * silence watchdog, then passes a filter that depends on the phase, and only then reaches its
 * handler, which usually redraws parts of the panel from `fightData`. The frame loop updates the
 * panel and measures the silence; a long one closes the socket and puts the battle into the
 * rejoining phase, which a fresh snapshot ends. A result moves the battle to its final phase,
 * where further commands are dropped.
 */
import { MusicPlayer, openRecharge } from '../../common';
import { type Node, timers } from '../../engine';
import { factories } from '../../framework';
import { latest, onReply, runState, send } from '../../model';
import type { CommandName, Reply } from '../../protocol';
import { BossChange, DiceCollection, MoveType, Owner, SideEffect, SpLook } from '../../protocol';
import { DataBase, t } from '../../tables';
import { BattleConnection, battleSeat, stopAwaitingEntry } from './connection';
import { clearNumbers, DamageTarget } from './damage';
import { fightAlerts } from './fightAlerts';
import { showMergeEffect } from './mergeEffects';
import { fightData } from './model/fightData';
import { OpeningGraphWorker } from './openingWorker';
import { BattlePhase } from './phase';
import { sendRecord } from './playRecord';
import { PVPFightResultPanel } from './result/resultPanel';
import { ResultScreen } from './result/resultScreen';
import { resultCommands } from './socketWorker';
import type { FieldEvents, FightPanel, SideNumber } from './viewInterfaces';

/**
 * Milliseconds of silence after which `fillbullet` is switched on.
 */
const fillerAfter = 1000;
/**
 * Milliseconds of silence after which the connection is given up.
 */
const dropAfter = 10_000;
/** The extra milliseconds that the server may be silent after the start. */
const startGrace = 2000;

type Handler<C extends CommandName> = (reply: Reply<C>) => void;
/**
 * Called in place of the handler when the reply carries a status other than zero.
 */
type Refused = (reply: { info?: string }) => void;

/**
 * The cast widens the element type, since `includes` would otherwise accept only the result
 * commands themselves.
 */
const isResult = (command: CommandName) => (resultCommands as readonly CommandName[]).includes(command);

/** The controller of one battle: handles the server's commands, drives the panel, and watches the connection. */
export class PVPFightGraphWorker<Panel extends FightPanel = FightPanel> extends OpeningGraphWorker<Panel> {
  private readonly connection = new BattleConnection();
  protected readonly result = new ResultScreen();
  /** Closes the battle. */
  protected readonly leave = (): void => this.factory?.disposeFactory();

  /**
   * Registers the handlers for the whole life of the worker, so commands can arrive before the
   * battlefield is built; `isDropped` decides which of them count.
   */
  constructor(id: string, base: Panel) {
    super(id, base);
    // A snapshot is drawn only if this client is rejoining. At other times it merely counts as a
    // sign of life.
    this.onCommand('CROSS_PVP_ENTER', () => this.phase === BattlePhase.rejoining && this.enterGame());
    // A refusal here or at the start closes the battle. The other commands name no `refused`, so
    // their refusals pass without effect.
    this.onCommand('CROSS_PVP_LOADING', () => this.begin(), this.leave);
    this.onCommand('CROSS_PVP_START', () => this.started(), this.leave);
    // Methods can be passed bare because `onCommandUnwatched` calls them with the worker as
    // `this`.
    this.onCommand('CROSS_PVP_SYN_DICE', this.diceSynSuccess);
    this.onCommand('CROSS_PVP_SYN_SCIENCE', () => {
      this.base.diceLvlup();
      this.showInfo();
    });
    this.onCommand('CROSS_PVP_SYN_FIGHT', () => this.synFight());
    this.onCommand('CROSS_PVP_BOSS_OUT', () => this.bossOut());
    this.onCommand('CROSS_PVP_RESULT', () => this.showResult());
    this.onCommand('CROSS_PVP_DICE_CHANGE', () => this.changeDice());
    this.onCommand('CROSS_PVP_SP_ADD', this.addTowerSp);
    this.onCommand('CROSS_PVP_DICE_SKILL', this.useSkill);
    this.onCommand('CROSS_PVP_CHAT', this.showFaceChat);
    this.onCommand('CROSS_PVP_GROUND_TRAP', this.showBuffLose);
    this.onCommand('CROSS_DICE_SKILL', this.showDiceSkill);
    this.onCommand('CROSS_SYN_SCIENCE_STATE', this.synScience);
    this.onCommand('CROSS_SYN_DICE', () => this.synAllDice());
    this.onCommand('CROSS_SYN_BOSS', this.bossRecover);
    this.onCommand('CROSS_MONSTER_EXPLOSION', this.addBuffExplosion);
    this.onCommand('CROSS_SYN_GROUND_BUFF', () => this.showGroundBuff());
    this.on('.http.fight.result.watch.ad', ({ status }: { status: number }) => {
      // The conversion also accepts the status as text.
      if (Number(status) === 0) this.result.showAdReward();
    });
    // Once the battlefield is built, this event has no effect.
    this.on('.continue.game', () => this.isBuilt || this.relinkOk());
    this.on('.fight.load.ok', () => {
      // Applies only if nothing changed while loading. A phase already set to late or missed by a
      // command has to stand, or the battle would wait for something that has already passed.
      if (this.phase === BattlePhase.loading) this.phase = fightData.offline ? BattlePhase.late : BattlePhase.waiting;
    });
  }

  /** Handles a battle command, which also resets the silence watchdog. */
  protected onCommand<C extends CommandName>(command: C, handler: Handler<C>, refused?: Refused): void {
    // The reset runs before the phase filter, so dropped and refused replies also prove that the
    // server is alive. After a start heard at 10,000 ms the message time becomes 12,000, so
    // `fillbullet` goes on past 13,000 and the connection is dropped past 22,000 if nothing else
    // comes.
    this.onCommandUnwatched(command, handler, refused, () => {
      this.fillbullet = false;
      this.connection.heard(command === 'CROSS_PVP_START' ? startGrace : 0);
    });
  }

  /** Handles a command in the phases in which the battlefield can show it. A refusal reaches only `refused`. */
  protected onCommandUnwatched<C extends CommandName>(
    command: C,
    handler: Handler<C>,
    refused?: Refused,
    first?: () => void,
  ): void {
    // The order matters: a command dropped in this phase reaches neither the handler nor
    // `refused`, so a late refusal cannot close the battle.
    onReply(this, command, (reply) => {
      first?.();
      if (this.isDropped(command)) return;
      if ((reply as { status?: number }).status) refused?.call(this, reply as { info?: string });
      else handler.call(this, reply);
    });
  }

  /** Whether a command is dropped in this phase. During loading all are, but `phase` notes a result and the field's opening. */
  protected isDropped(command: CommandName): boolean {
    // This check has side effects, so call it once per reply. A result during loading turns the
    // phase to missed, and a loading command after that no longer turns it back to late.
    switch (this.phase) {
      case BattlePhase.loading:
      case BattlePhase.late:
        if (command === 'CROSS_PVP_LOADING') this.phase = BattlePhase.late;
        if (isResult(command)) this.phase = BattlePhase.missed;
        return true;
      case BattlePhase.waiting:
        return command !== 'CROSS_PVP_LOADING' && !isResult(command);
      // Updates that arrive before the snapshot are dropped, as the snapshot redraws everything. A
      // result still passes, because the battle may end meanwhile.
      case BattlePhase.rejoining:
        return command !== 'CROSS_PVP_ENTER' && !isResult(command);
      default:
        // After a result, further commands are dropped, so a repeated result cannot open a second
        // panel.
        return this.phase === BattlePhase.missed || this.phase === BattlePhase.over;
    }
  }

  addBuffExplosion(pumpkin: Reply<'CROSS_MONSTER_EXPLOSION'>): void {
    this.base.startExplosion(pumpkin);
    for (const { monsterid, delblood } of pumpkin.fightmonsterlist) this.showDamage(monsterid, delblood);
  }

  synAllDice(): void {
    this.base.synAllDice();
  }

  /** Shows how much a boss has healed, or the phoenix as an egg and back. */
  bossRecover({ id, type, addblood }: Reply<'CROSS_SYN_BOSS'>): void {
    // The id does not tell the side, so both are searched, the player's own first.
    const monster = fightData.self.monsterDic.get(id) ?? fightData.oppo.monsterDic.get(id);
    if (!monster) return;
    // `recover: 1` makes `DamageTarget` show a heal: 250.7 appears as '+250'. Since `forcelose`
    // stays false, the number leaves the monster's shown health alone. Other types are stored as
    // the state itself.
    if (type === BossChange.heal) this.showDamage(id, addblood, { recover: 1 });
    else monster.phoenixState = type;
  }

  /**
   * `flag` is the index of the side. If the reply names no die, or one that the side does not
   * have, only the tower state is redrawn.
   */
  synScience({ flag, userDice }: Reply<'CROSS_SYN_SCIENCE_STATE'>): void {
    if (userDice) fightData.sides[flag]?.diceDic.get(userDice.id)?.count(userDice.num);
    this.showTowerState();
  }

  showDiceSkill({ list, tolist }: Reply<'CROSS_DICE_SKILL'>): void {
    for (const hit of list) this.base.addDiceSkill(hit, Owner.self);
    for (const hit of tolist) this.base.addDiceSkill(hit, Owner.oppo);
  }

  /**
   * Applies a move to the data, then to the cells. A merge from cell 3 to cell 7 plays the effect,
   * empties cell 3 and refreshes cell 7; any other move refreshes both.
   */
  diceSynSuccess(move: Reply<'CROSS_PVP_SYN_DICE'>): void {
    this.checkDrag(() => fightData.updateDice(move));
    const { towers } = move.flag === Owner.self ? this.base.self : this.base.oppo;
    const to = towers[move.to];
    const from = towers[move.from];
    if (to && move.type === MoveType.merge) {
      showMergeEffect(this.base, move, fightData.fighttype);
      // This side effect changes more than the two cells, so the boards are redrawn as well.
      if (move.totype1 === SideEffect.kill) this.base.changeDice(fightData);
      from?.removeDice();
    } else {
      from?.refreshGrid();
    }
    to?.refreshGrid();
    this.showTowerState();
    this.showInfo();
  }

  /**
   * Both lists are treated alike, because the buffs and monsters are found by id, whatever their
   * side.
   */
  showBuffLose({ groundfight, togroundfight }: Reply<'CROSS_PVP_GROUND_TRAP'>): void {
    for (const { groundbuffid, fightmonsterlist } of [...groundfight, ...togroundfight]) {
      this.base.touchGroundBuff(groundbuffid);
      for (const { monsterid, delblood } of fightmonsterlist) this.showDamage(monsterid, delblood);
    }
  }

  /** Redraws the whole battle from a new snapshot. */
  enterGame(): void {
    // The phase has to change first: `startFight` refuses to run while rejoining.
    this.phase = BattlePhase.fighting;
    this.showBaseInfo();
    this.showInfo();
    this.showTower();
    this.showMonster();
    this.showHp();
    this.showTowerState();
    this.startFight();
    runState.fight_relink = false;
  }

  /** Joins a battle that has started, or even ended, while this client was loading. */
  relinkOk(): void {
    // The result came during loading, so there is no battle left to join; `endFight` builds the
    // battlefield to show behind it.
    if (this.phase === BattlePhase.missed) {
      this.showResult();
      return;
    }
    // The battlefield has to exist before the snapshot arrives, because `enterGame` draws onto it.
    this.startup();
    this.rejoin();
  }

  /** Asks for a new snapshot. */
  protected rejoin(): void {
    // Set before the requests go out, so that the answer to the entry request passes the phase
    // filter. A start reply that arrives before the snapshot is dropped, and the loop is then
    // started by `enterGame`.
    this.phase = BattlePhase.rejoining;
    this.fightStart();
    send('CROSS_PVP_START');
  }

  /**
   * Despite its name, this only sends the entry request. `sendtype` 1 is the value that
   * `entryRequest` uses for entering again.
   */
  fightStart(): void {
    send('CROSS_PVP_ENTER', { ...battleSeat(), sendtype: 1 });
  }

  showFaceChat({ id }: Reply<'CROSS_PVP_CHAT'>): void {
    this.base.showFace(id, Owner.oppo);
  }

  showTowerState(): void {
    this.base.setTowerState(fightData);
  }

  /**
   * The id is resolved to a dice type through the table, and types other than these two show
   * nothing here.
   */
  useSkill(skill: Reply<'CROSS_PVP_DICE_SKILL'>): void {
    const kind = DataBase.getElementById('dice', skill.diceid)?.type;
    if (kind === DiceCollection.Snowstore_Dice) this.base.addStorm(skill.flag as SideNumber, skill.awakentype === 1);
    if (kind === DiceCollection.Wild_Dice) this.base.addPaw(skill);
  }

  addTowerSp(gain: Reply<'CROSS_PVP_SP_ADD'>): void {
    if (gain.type === SpLook.number || gain.type === SpLook.sparks) this.base.addTowerSp(gain);
    else this.base.addMomman(gain);
  }

  changeDice(): void {
    if (fightData.lockMove) this.removeEvent();
    this.base.changeDice(fightData);
  }

  /** Stops the battle and clears the paths; the boards stay on screen behind the result. */
  protected endFight(): void {
    // Stops the frame loop first, so that neither an update nor the watchdog runs during the
    // teardown.
    timers.clear(this);
    this.removeEvent();
    // A result can arrive before the battlefield was built, but the steps below and the result
    // need it.
    if (!this.isBuilt) this.startup();
    this.phase = BattlePhase.over;
    this.base.endGame();
    clearNumbers();
    fightAlerts.close();
    this.sendRecord();
  }

  showResult(): void {
    // Has to come first: it closes the battle's alerts, and would otherwise also close the
    // surrender notice opened below.
    this.endFight();
    // If the opponent gave up, the result panel waits until the notice is confirmed.
    if (latest('CROSS_PVP_RESULT')?.tosurrender !== 1) this.showResultPanel();
    else fightAlerts.show(t('对方投降'), { confirm: () => this.showResultPanel() });
  }

  showResultPanel(): void {
    const result = latest('CROSS_PVP_RESULT');
    if (!result) return;
    this.result.open(new PVPFightResultPanel(this.leave)).setInfo(result, fightData);
    // A gift is offered only if recharging is open and the result names one with an id above zero.
    if (openRecharge() && result.recommendlibaoid > 0) factories.get('FormatGiftFactory').startFactory(result.recommendlibaoid);
  }

  bossOut(): void {
    // Pauses the loop, and with it the watchdog, until '.boss.out.over'. The pause does not count
    // as silence: after 3000 ms the first frame sees a gap above 500 and `silence` starts again
    // from that moment.
    timers.clear(this);
    this.base.stopUpdate();
    this.base.createBoss(fightData);
    this.showTime(false);
    MusicPlayer.playSound('boss');
    this.addBossOutAni();
  }

  addBossOutAni(): void {
    const row = fightData.self.monsters.find((monster) => monster.isBoss)?.monster;
    if (row) this.base.playBossOut(row);
    // Without a boss view no '.boss.out.over' would restart the loop.
    else this.startFight();
  }

  startFight(): void {
    // The boss animation may finish after the battle has ended or lost its connection, and must
    // not revive the loop then.
    if (this.phase === BattlePhase.over || this.phase === BattlePhase.rejoining) return;
    timers.everyFrame(this, this.onEnterFrameHandler);
  }

  onEnterFrameHandler(): void {
    // `locked` freezes only the panel's update; the watchdog below keeps running.
    if (!fightData.locked) this.base.update();
    this.base.showWild(fightData);
    // Asked in each frame, because a gap between two calls is taken for a sleeping page and would
    // reset the silence.
    const silence = this.connection.silence();
    if (silence > fillerAfter) this.fillbullet = true;
    if (silence > dropAfter) this.dropConnection();
  }

  /** The controls that are bound in this mode. */
  protected controls(): (Node | undefined)[] {
    // Some controls may be absent from a panel; `addBaseEvent` skips those.
    const { btnBuy, btnGiveUp, btnChatSelf, btnChatOppo, btnCombo, bossIcon, sicon, btnCheat, self, oppo } = this.base;
    return [btnBuy, btnGiveUp, btnChatSelf, btnChatOppo, btnCombo, bossIcon, sicon, btnCheat, self.rankIcon, oppo.rankIcon];
  }

  /**
   * Connects the panel's controls and battlefield events to this worker. The tapped node itself is
   * passed on, so one handler serves all controls.
   */
  addBaseEvent(): void {
    for (const node of this.controls()) node?.on('tap', () => this.onMouseHandler(node));
    this.onFieldEvent('.start.move.dice', this.startMoveHandler);
    this.onFieldEvent('.buy.dice.science', this.buyScienceHandler);
    this.onFieldEvent('.battery.fire', this.fireFillerShot);
    this.onFieldEvent('.battery.order.fire', this.firePlannedShot);
    this.onFieldEvent('.fight.chat.select', this.sendFaceHandler);
    this.onFieldEvent('.check.fight.dice', this.openDiceInfo);
    this.onFieldEvent('.boss.out.over', this.bossOutOverHandler);
    this.onFieldEvent('.place.ground.buff', this.placegroundbuffHandler);
    this.onFieldEvent('.add.wild.door', this.addWildDoorHandler);
  }

  placegroundbuffHandler(id: number, type: SideNumber): void {
    this.base.addBuff(fightData.sides[type].groundBuffDic.get(id), type);
  }

  bossOutOverHandler(): void {
    this.startFight();
  }

  /** The battle closes, whatever stage it had reached. */
  close(): void {
    // Stops the loop before the panel is destroyed, since a further frame would call into it.
    timers.clear(this);
    this.removeEvent();
    if (this.isBuilt) this.closeFace();
    this.base.destroy();
    this.result.close();
    clearNumbers();
  }

  private started(): void {
    // Cancels the timeout of the entry request, which would otherwise close the socket in the
    // running battle.
    stopAwaitingEntry(this);
    this.phase = BattlePhase.fighting;
    this.startFight();
  }

  /**
   * The regular update: redraws everything that changes with the monsters, but leaves the dice to
   * their own commands.
   */
  private synFight(): void {
    this.showInfo();
    this.showMonster();
    this.showGroundBuff();
    this.showHp();
    this.showTime();
  }

  /**
   * Ties the handler's parameters to the event's declared values and binds the handler to this
   * worker.
   */
  private onFieldEvent<Event extends keyof FieldEvents>(event: Event, handler: (...values: FieldEvents[Event]) => void): void {
    this.base.on(event, handler, this);
  }

  private showDamage(fightmonster: number, fightblood: number, more: { recover?: 1 } = {}): void {
    const view = this.base.getMonster(fightmonster);
    // Nothing appears for a monster without a view or for an amount of zero. The id is passed
    // along so that `checkTarget` can tell whether the view still shows the same monster.
    if (view && fightblood > 0) new DamageTarget(view, { fightmonster, fightblood, ...more }).explosion();
  }

  /** After a long silence the battle is entered again on a new connection. */
  private dropConnection(): void {
    // Ends the loop, so the drop is not repeated in the next frame. The phase changes before the
    // socket closes, and from then on only a snapshot or a result gets through.
    timers.clear(this);
    this.removeEvent();
    this.phase = BattlePhase.rejoining;
    this.connection.drop();
  }

  /**
   * Calls the imported function of the same name, not itself; as a method it can be overridden by
   * a subclass.
   */
  protected sendRecord(): void {
    sendRecord();
  }
}
