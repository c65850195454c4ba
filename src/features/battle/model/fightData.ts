import { SystemTime } from '../../../common';
import { bindReplies, ClientObject, ifAccepted } from '../../../model';
import type { Message, Reply } from '../../../protocol';
import { DiceCollection, FightTypeEnum, Owner } from '../../../protocol';
import { AppConfig } from '../../../tables';
import { BattleSide, entryFields } from './battleSide';
import { checkBuff } from './buffs';
import type { FightDiceVo } from './fightDice';
import { applyMove } from './moves';

type Bare<Name> = Name extends `to${infer Rest}` ? Rest : never;

/** Splits a message into the player's fields and the other side's, whose names begin with "to". */
function bothSides<M extends object, Name extends keyof M & Bare<keyof M>>(message: M, names: readonly Name[]) {
  const values = message as Record<string, unknown>;
  const part = (prefix: string) => Object.fromEntries(names.map((name) => [name, values[prefix + name]])) as Pick<M, Name>;
  return [part(''), part('to')] as const;
}

const syncFields = ['life', 'monsterlist', 'fightmuzzle', 'groundBuff', 'awakendicetime', 'circlemessage'] as const;
const boardFields = ['fightdice', 'fightmuzzle'] as const;

/** A line of the chat between partners. */
export interface FightChatVo {
  serveruid: number;
  content: string;
  time: number;
  /** 0 the player's own, 1 the other's. */
  sendtype: 0 | 1;
  photo: number;
}

/** All that is known of the running battle. The server decides everything; this only follows. */
export class PVPFightData extends ClientObject {
  readonly self = new BattleSide(Owner.self);
  readonly oppo = new BattleSide(Owner.oppo);
  /** By number: 0 is the player's own side, 1 the opponent's or the partner's. */
  readonly sides = [this.self, this.oppo] as const;

  fighttype: number = FightTypeEnum.PVP_FIGHT;
  /** 1: this is a battle that was running already. */
  offline = 0;
  bossid = 0;
  /** Milliseconds until the boss arrives, as last heard. */
  countTime = 0;
  round = 0;
  rewardnum = 0;
  rewardtotal = 0;
  /** Dice summoned so far, and what the next one costs. */
  buyNum = 0;
  firstsp = 0;
  addsp = 0;
  delSp = 0;
  /** The emotes that the player may send. */
  chatArr: number[] = [];
  multiplyPlayers: Message<'Manypeople'>[] = [];
  tutor = 0;
  isfriends = 0;
  /** A boss is arriving: nothing else moves until monsters are listed again. */
  locked = false;
  /** Whether the last change left a die of the player that cannot be moved. */
  lockMove = false;
  chatList: FightChatVo[] = [];
  private isInit = false;

  /** SP for the next summon. */
  get cost(): number {
    return Math.max(0, this.firstsp + this.buyNum * this.addsp - this.delSp);
  }

  private get isCoop(): boolean {
    return this.fighttype === FightTypeEnum.PVE_FIGHT;
  }

  init(message: Reply<'CROSS_PVP_ENTER'>): void {
    const { fighttype, offline, monsterid, countdown, round, rewardnum, rewardtotal } = message;
    const { buynum, firstsp, addsp, delsp, useexpressionlist, manypeoplelist, tutor, isfriends } = message;
    this.isInit = true;
    this.locked = false;
    this.lockMove = false;
    Object.assign(this, { fighttype, offline, round, rewardnum, rewardtotal, firstsp, addsp, tutor, isfriends });
    Object.assign(this, { bossid: monsterid, countTime: countdown, buyNum: buynum, delSp: delsp });
    this.chatArr = useexpressionlist;
    this.multiplyPlayers = manypeoplelist;
    this.chatList = [];
    SystemTime.setTime(message.currentTime);
    AppConfig.active_boss = message.huodongtype === 1;

    const parts = bothSides(message, entryFields);
    for (const side of this.sides) {
      side.init(parts[side.type], message.needtechnologysp);
      this.setCircle(side, parts[side.type].circlemessage);
    }
    for (const side of this.sides) side.buff = this.auraBitsOn(side);
  }

  updateDice(move: Message<'Synfightdicereceive'>): void {
    if (!this.isInit) return;
    if (move.flag === Owner.self) {
      this.self.sp = move.sp;
      this.buyNum = move.buynum;
      this.delSp = move.delsp;
    }
    const [side, rival] = move.flag === Owner.self ? [this.self, this.oppo] : [this.oppo, this.self];
    applyMove({ move, side, rival, isCoop: this.isCoop });
  }

  updateScience({ flag, id, level, sp }: Reply<'CROSS_PVP_SYN_SCIENCE'>): void {
    if (!this.isInit) return;
    const side = flag === Owner.self ? this.self : this.oppo;
    if (side === this.self) {
      side.sp = sp;
      for (const science of side.dices) if (science.id === id && science.technologylevel < level) science.levelup = true;
    }
    side.setScience(id, level);
  }

  updateMonster(message: Reply<'CROSS_PVP_SYN_FIGHT'>): void {
    if (!this.isInit) return;
    this.multiplyPlayers = message.manypeoplelist;
    // A time ahead of the battle clock means that the snapshot which set the clock was delayed.
    if (message.currentTime > SystemTime.now()) SystemTime.setTime(message.currentTime);
    if (this.locked && !message.monsterlist.length && !message.tomonsterlist.length) return;
    this.locked = false;
    this.countTime = message.countdown;
    this.self.sp = message.sp;
    const parts = bothSides(message, syncFields);
    for (const side of this.sides) {
      const part = parts[side.type];
      this.setCircle(side, part.circlemessage);
      side.wildTime = part.awakendicetime;
      side.life = part.life;
      side.updateMonsters(part.monsterlist, message.currentTime);
      side.updateGroundBuffs(part.groundBuff, 0);
      side.addShots(part.fightmuzzle);
    }
  }

  updateBoss({ id, toid, monsterid, blood, toblood }: Reply<'CROSS_PVP_BOSS_OUT'>): void {
    if (!this.isInit) return;
    this.self.setBoss(id, monsterid, blood);
    if (toid) this.oppo.setBoss(toid, monsterid, toblood);
    this.locked = true;
  }

  diceChange(message: Reply<'CROSS_PVP_DICE_CHANGE'>): void {
    if (!this.isInit) return;
    const parts = bothSides(message, boardFields);
    this.lockMove = !this.self.changeDice(parts[0].fightdice);
    this.oppo.changeDice(parts[1].fightdice);
    for (const side of this.sides) side.addMuzzles(parts[side.type].fightmuzzle);
  }

  updateAllDice(message: Reply<'CROSS_SYN_DICE'>): void {
    if (!this.isInit) return;
    const parts = bothSides(message, boardFields);
    for (const side of this.sides) {
      side.resyncDice(parts[side.type].fightdice);
      side.addMuzzles(parts[side.type].fightmuzzle);
    }
  }

  updateGroundBuff({ groundBuff, togroundBuff }: Reply<'CROSS_SYN_GROUND_BUFF'>): void {
    if (!this.isInit) return;
    this.self.updateGroundBuffs(groundBuff, 1);
    this.oppo.updateGroundBuffs(togroundBuff, 1);
  }

  /** Settles all pending cell animations at once, while there is no battlefield to play them. */
  skipAnimations(): void {
    for (const { diceTower } of this.sides) for (const cell of diceTower) cell.skipAnimations();
  }

  /** A new round means that the boss is gone. A hidden page misses the lists of monsters that would unlock the battle. */
  nextRound(): void {
    this.locked = false;
  }

  reportplayer({ info }: Reply<'CROSS_REORT_PLAYER'>): void {
    if (info === 'success') this.self.reported = 1;
  }

  addChat({ serveruid, content, time }: Message<'SyChatpush'>): void {
    if (!this.isInit) return;
    const side = serveruid === this.oppo.serveruid ? this.oppo : this.self;
    this.chatList.push({ serveruid, content, time, sendtype: side.type, photo: side.head });
  }

  /** A random empty cell for the player's next die; undefined when the board is full. */
  getEmptyGrid(): FightDiceVo | undefined {
    return this.self.getEmptyGrid();
  }

  /** A random target for a move against the opponent's board. */
  getEnemyGrid(): FightDiceVo | undefined {
    return this.oppo.getTakenGrid();
  }

  private setCircle(side: BattleSide, circle: Message<'Circlemessage'> | undefined): void {
    if (this.fighttype === FightTypeEnum.CIRCLE_FIGHT) side.circle = circle;
  }

  /** Auras stay on their own board; only Time dice reach over to the other one. */
  private auraBitsOn(side: BattleSide): number {
    const kindsOf = ({ dices }: BattleSide) => dices.map(({ dice }) => dice?.type ?? 0);
    const isTime = (kind: number) => kind === DiceCollection.Time_Dice;
    const rival = side === this.self ? this.oppo : this.self;
    return [...kindsOf(side).filter((kind) => !isTime(kind)), ...kindsOf(rival).filter(isTime)].reduce(checkBuff, 0);
  }
}

export const fightData = bindReplies(new PVPFightData(), {
  CROSS_PVP_ENTER: (fight, snapshot) => fight.init(snapshot),
  CROSS_PVP_LOADING: (fight) => fight.nextRound(),
  CROSS_PVP_SYN_SCIENCE: ifAccepted((fight, reply) => fight.updateScience(reply)),
  CROSS_PVP_SYN_FIGHT: (fight, push) => fight.updateMonster(push),
  CROSS_PVP_BOSS_OUT: (fight, push) => fight.updateBoss(push),
  CROSS_PVP_DICE_CHANGE: (fight, push) => fight.diceChange(push),
  CROSS_SYN_DICE: (fight, push) => fight.updateAllDice(push),
  CROSS_REORT_PLAYER: (fight, reply) => fight.reportplayer(reply),
  CROSS_SYN_GROUND_BUFF: (fight, push) => fight.updateGroundBuff(push),
});
