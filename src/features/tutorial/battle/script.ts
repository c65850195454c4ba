/*
 * Plays the server's part in the first battle. Creating the object fills the shared `fightData`;
 * after that, summons, merges and monsters come from queues that lose an entry with each use. When
 * the dice queues run out, random dice take over for the player. Dice moves and the final result
 * go out as protocol messages, while monsters are written into `fightData` first and then
 * announced.
 */
import { SystemTime } from '../../../common';
import { clock, timers } from '../../../engine';
import { fsock, replyType, userInfo } from '../../../model';
import { Currency, commands, create, MoveType } from '../../../protocol';
import { t } from '../../../tables';
import { fightData } from '../../battle/model/fightData';
import type { FightDiceVo } from '../../battle/model/fightDice';
import { PVPFightMonster } from '../../battle/model/monster';
import type { SideNumber } from '../../battle/viewInterfaces';

type Summon = readonly [diceid: number, cell: number];
type Monster = readonly [monsterid: number, blood: number, deathsp: number];

const lineUp = [1011, 1006, 1001, 1003, 1010];
const cells = 15;
const [walker, runner] = [10001, 10007];
const traveller: Monster = [walker, 800, 10];
const challenger: Monster = [walker, 700, 100];
const skin = 2;

/** What the first battle brings. */
const rewards = [
  { id: 1006551, num: 1 },
  { id: Currency.exp, num: 52 },
  { id: Currency.gold, num: 12 },
  { id: Currency.trophy, num: 31 },
];

/** Stands in for the battle server: knows what happens in the first battle, and sends the controller the same messages. */
export class TutorFightData {
  /**
   * Index 0 is the player, 1 the opponent. Entries are taken from the front, so their order is the
   * order of the lesson.
   */
  private readonly summons: readonly [Summon[], Summon[]] = [
    [
      [1003, 2],
      [1003, 11],
      [1001, 1],
      [1003, 14],
      [1011, 12],
      [1006, 7],
      [1001, 3],
      [1006, 6],
    ],
    [
      [1006, 7],
      [1011, 14],
      [1006, 3],
      [1003, 9],
    ],
  ];
  /** The kinds of dice that the player's first merges make. */
  private readonly merges = [1011, 1011, 1011];
  private readonly firstWave: Monster[] = [[walker, 40, 90]];
  /**
   * The first two bring 40 + 220 = 260 SP, which alone reaches the `richEnough` of the fight
   * worker.
   */
  private readonly secondWave: Monster[] = [
    [runner, 300, 40],
    [runner, 300, 220],
    [runner, 300, 10],
    [runner, 300, 10],
  ];
  private readonly thirdWave: Monster[] = [
    [runner, 1300, 280],
    [runner, 2000, 10],
    [runner, 900, 10],
    [runner, 900, 10],
    [runner, 900, 10],
    [runner, 900, 10],
  ];
  /**
   * Ids must stay consecutive: the fight worker finds the monster that crosses over as the id of
   * the killed one plus 1.
   */
  private monsterId = 10_000;

  /** One for each phase of the lesson. */
  readonly waves = [
    () => timers.loop(1000, this, this.addMonster1),
    () => this.release(this.secondWave),
    () => this.release(this.thirdWave),
    () => this.addMonster4(0),
    () => this.addMonster4(1),
  ];

  constructor() {
    this.init();
  }

  private init(): void {
    const { playername, rank, serveruid, photo } = userInfo;
    const dices = lineUp.map((id) => ({ id, level: 1, technologylevel: 1 }));
    const fightdice = Array.from({ length: cells }, (_, id) => ({ id }));
    // Plain names describe the player, those with `to` the opponent, who starts with 100 SP
    // instead of 10.
    fightData.init(
      create('Crossmain', {
        ...{ playername, rank, serveruid, avatar: photo, life: 3, sp: 10, dices, fightdice, bg: skin, unreported: -1 },
        ...{ toplayername: t('新手引导机器人'), torank: 1, toserveruid: -1, tolife: 3, tosp: 100 },
        ...{ todices: dices, tofightdice: fightdice, tobg: skin },
        ...{ firstsp: 10, addsp: 10, needtechnologysp: [100, 200, 400, 700], countdown: 120_000 },
        currentTime: clock.date(),
      }),
    );
  }

  /** The opponent pays nothing. */
  summonDice(side: SideNumber): boolean {
    const { self, cost } = fightData;
    // Checked before the queue is touched, so a summons that is too dear does not use up a
    // scripted die.
    if (side === 0 && cost > self.sp) return false;
    // With the queue empty, a random die goes to a free cell. If there is none, `to` is undefined
    // and the method ends before any SP is taken.
    const [diceid, to] = this.summons[side].shift() ?? [this.getRandomDice(), fightData.getEmptyGrid()?.id];
    if (to === undefined) return false;
    // SP and count change before `tellMove`, because the message carries their current values.
    if (side === 0) {
      self.sp -= cost;
      fightData.buyNum++;
    }
    this.tellMove({ flag: side, from: -1, to, type: MoveType.summon, diceid, level: 1 });
    return true;
  }

  /** Returns whether this merge was a part of the lesson. */
  synDice(from: FightDiceVo, to: FightDiceVo): boolean {
    // Undefined after the third merge. The die is then random, and the false result keeps the
    // worker from advancing the tutorial.
    const scripted = this.merges.shift();
    const diceid = scripted ?? this.getRandomDice();
    this.tellMove({ flag: 0, from: from.id, to: to.id, type: MoveType.merge, diceid, level: to.level + 1 });
    return scripted !== undefined;
  }

  /** The opponent's board fills. */
  addOppoTower(): void {
    // Ends the chain when the scripted dice are used up: four dice, 300 ms apart, so the last
    // comes 900 ms after the first.
    if (!this.summons[1].length) return;
    this.summonDice(1);
    timers.once(300, this, this.addOppoTower);
  }

  addMonster4(path: SideNumber): void {
    this.addMonster(path, traveller);
  }

  /** Both sides are attacked until one of them falls. */
  addMonster5(): void {
    // Not announced, since the next call announces both monsters at once.
    this.addMonster(0, challenger, 0, false);
    this.addMonster(1, challenger);
    timers.once(1000, this, this.addMonster5);
  }

  stopMonster(): void {
    // Ends the endless chain of `addMonster5` along with the other timers of this object.
    timers.clear(this);
  }

  addSp(): void {
    fightData.self.sp += 500;
  }

  endGame(): void {
    const { self, oppo } = fightData;
    const result = create('Gameover', {
      ...{ life: self.life, level: 1, rank: self.rank, playername: self.playername, award: rewards },
      ...{ tolife: oppo.life, tolevel: 1, torank: 1, toplayername: oppo.playername },
    });
    // The worker's `showResultPanel` later reads this message back with `latest`.
    fsock.update2(commands.CROSS_PVP_RESULT.id, result);
  }

  /** Never the last of the line-up, which would need explaining. */
  private getRandomDice(): number {
    // The index runs from 0 to 3: a random 0.8 gives 3.2, thus 3, which is 1003. Index 4 is out of
    // reach.
    return lineUp[Math.floor(Math.random() * (lineUp.length - 1))];
  }

  /**
   * Runs once a second: the first tick sends the only monster, the second finds the queue empty
   * and ends the loop. Only here is the reward also passed as `addsp`.
   */
  private addMonster1(): void {
    const monster = this.firstWave.shift();
    if (monster) this.addMonster(0, monster, monster[2]);
    else timers.clear(this, this.addMonster1);
  }

  /**
   * Passes the same array on to its next call, so the wave empties itself: four monsters leave at
   * 0, 500, 1000 and 1500 ms, and the call at 2000 ms stops.
   */
  private release(wave: Monster[]): void {
    const monster = wave.shift();
    if (!monster) return;
    this.addMonster(0, monster);
    timers.once(500, this, this.release, wave);
  }

  private addMonster(path: SideNumber, [monsterid, blood, deathsp]: Monster, addsp = 0, isTold = true): void {
    const side = fightData.sides[path];
    const monster = new PVPFightMonster(path);
    Object.assign(monster, { id: this.monsterId++, monsterid, blood, deathsp, addsp, lastTime: SystemTime.now() });
    side.monsters.push(monster);
    // The list and the map must hold the same monsters; the worker removes a monster from both and
    // learns from the map whether it was still there.
    side.monsterDic.set(monster.id, monster);
    if (isTold) fsock.dispatchAction(replyType('CROSS_PVP_SYN_FIGHT'), fightData);
  }

  private tellMove(move: { flag: SideNumber; from: number; to: number; type: MoveType; diceid: number; level: number }): void {
    const { self, buyNum: buynum, delSp: delsp } = fightData;
    fsock.update2(commands.CROSS_PVP_SYN_DICE.id, create('Synfightdicereceive', { ...move, sp: self.sp, buynum, delsp }));
  }
}
