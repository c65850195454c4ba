import type { Node, Point, Touch } from '../../engine';
import type { Message } from '../../protocol';
import type { MonsterVo } from '../../tables';
import type { DamageVo } from './damage';
import type { PVPFightData } from './model/fightData';
import type { FightDiceVo } from './model/fightDice';
import type { FightScienceVo } from './model/fightScience';
import type { FightGroundBuff } from './model/groundBuff';
import type { PVPFightMonster } from './model/monster';
import type { MonsterPath } from './model/path';

// The interfaces through which the battle controllers of all modes use their battlefield, so that they import no view class.

/** 0 the player's own side, 1 the opponent's or the partner's. */
export type SideNumber = 0 | 1;

/** One pip of a die. */
export interface PipView extends Node {
  /** Where its bullets start, in the coordinates of the battlefield. */
  readonly localPoint: Point;
  fire(): void;
}

export interface DieView extends Node {
  getBattery(index: number): PipView | undefined;
  /** Plays the firing animation of the die's body. */
  simulateFire(): void;
}

/** A cell of a board. */
export interface CellView extends Node {
  readonly type: SideNumber;
  readonly gridID: number;
  readonly vo: FightDiceVo | undefined;
  readonly dice: DieView | undefined;
  /** The bullet for the next shot. If the kind's second bullet was loaded, this uses it up. */
  takeBullet(): number;
  /** Redraws the die at the end of the frame. */
  refreshGrid(): void;
  removeDice(): void;

  // What merges do to a cell. `source` is the cell from which the effect flies.
  dicekill(source: CellView, fighttype: number): void;
  diceRock(source: CellView, fighttype: number): void;
  diceSakura(source: CellView, fighttype: number): void;
  diceAngel(source: CellView, fighttype: number): void;
  diceSacrifice(): void;
  lvpower(): void;
  bombN(distance: number, path: MonsterPath, kind: number): void;
  wildDoor(distance: number, path: MonsterPath): void;
}

export interface MonsterView extends Node {
  readonly vo: PVPFightMonster | undefined;
  /** Reduces the shown health; a negative amount adds to it. */
  loseHp(amount: number): void;
  /** Winces at a hit. */
  flinch(): void;
}

export interface FieldSide {
  /** The 15 cells; the position in the list is the cell's number. */
  readonly towers: readonly CellView[];
  readonly path: MonsterPath;
  readonly rankIcon?: Node;
}

/** The events that the parts of the battlefield emit on the panel for the controller, with their arguments. */
export interface FieldEvents {
  /** A die of the player is grabbed. */
  '.start.move.dice': [cell: CellView, touch: Touch];
  '.buy.dice.science': [entry: FightScienceVo];
  '.check.fight.dice': [entry: FightScienceVo];
  /** A muzzle would fire, but the server planned nothing for it. */
  '.battery.fire': [cell: CellView, muzzle: number];
  '.battery.order.fire': [cell: CellView, muzzle: number, attack: Message<'Dicenextattack'>];
  '.fight.chat.select': [expression: number];
  '.boss.out.over': [];
  '.place.ground.buff': [id: number, side: SideNumber];
  '.add.wild.door': [side: SideNumber];
}

/** The battlefield. It only draws; the controller decides. */
export interface FightPanel extends Node {
  readonly self: FieldSide;
  readonly oppo: FieldSide;
  readonly btnBuy?: Node;
  readonly btnGiveUp?: Node;
  readonly btnChatSelf?: Node;
  readonly btnChatOppo?: Node;
  readonly btnCombo: Node;
  readonly bossIcon: Node;
  readonly sicon?: Node;
  readonly btnCheat?: Node;
  /** Whether the opponent's emotes are shown. */
  openchat: boolean;

  init(): void;
  createChat(fight: PVPFightData): void;
  /** Ends everything that belongs to the battlefield, wherever it is shown, and the panel itself. */
  destroy(): void;

  setBaseInfo(fight: PVPFightData): void;
  setInfo(fight: PVPFightData): void;
  setTower(fight: PVPFightData): void;
  setTowerState(fight: PVPFightData): void;
  setMonster(fight: PVPFightData): void;
  setGroundBuff(fight: PVPFightData): void;
  setHp(fight: PVPFightData): void;
  showCount(fight: PVPFightData, show?: boolean): void;
  changeDice(fight: PVPFightData): void;
  synAllDice(): void;
  diceLvlup(): void;

  /** Every frame, while no boss arrives. */
  update(): void;
  stopUpdate(): void;
  endGame(): void;

  getMonster(id: number): MonsterView | undefined;
  addDiceBullet(damage: DamageVo): void;
  addBuff(buff: FightGroundBuff | undefined, side: SideNumber): void;
  touchGroundBuff(id: number): void;
  createBoss(fight: PVPFightData): void;

  startMove(dragged: FightDiceVo): void;
  stopMove(dragged: FightDiceVo): void;

  bombNew(side: SideNumber): void;
  addStorm(side: SideNumber, awakened: boolean): void;
  addPaw(skill: Message<'Dicecommonbuff'>): void;
  addTowerSp(gain: Message<'Commondicebuffaddsp'>): void;
  addMomman(gain: Message<'Commondicebuffaddsp'>): void;
  addDiceSkill(hit: Message<'Dicefightskill'>, side: SideNumber): void;
  startExplosion(pumpkin: Message<'SyPumpkindice'>): void;
  addWild(side: SideNumber, fight: PVPFightData): void;
  showWild(fight: PVPFightData): void;

  showFace(expression: number, side: SideNumber): void;
  showChat(): void;
  hideChat(): void;
  /** The bubble with the name of that side's rank. */
  createTalkView(side: SideNumber, fight: PVPFightData): void;

  /** The banners of both sides' strongest combo skills, at these heights; `done` is called at once when there are none. */
  playComboSkills(fight: PVPFightData, selfY: number, oppoY: number, done: () => void): void;
  /** The reel that comes to rest on the boss of that index. */
  selectBoss(bosses: readonly MonsterVo[], index: number, done: () => void): void;
  playBossOut(boss: MonsterVo): void;
  openComboSkill(fight: PVPFightData): void;
  openBossInfo(boss: MonsterVo): void;
}
