/*
 * Turns the records of a running battle into views and keeps both in step. The `set...` methods
 * compare the records of both sides with the views held in maps by id, then add or drop views; the
 * other calls play single events. `update` advances the views every frame and orders the monsters.
 * `init` must run first, because it builds the layers and boards that the rest relies on. Monsters
 * and bullets are retired to shared pools, so a view can outlive the record it was made for.
 */
import { type Movie, Node, type Point } from '../../../engine';
import { runState } from '../../../model';
import type { Message } from '../../../protocol';
import { BuffTypeEnum, boardCells, boardColumns, Owner, SpLook } from '../../../protocol';
import { ConstCollection, DataBase, type MonsterVo, type Path } from '../../../tables';
import type { DamageVo } from '../damage';
import { fightAlerts } from '../fightAlerts';
import type { PVPFightData } from '../model/fightData';
import type { FightDiceVo } from '../model/fightDice';
import { type FightGroundBuff, GroundState } from '../model/groundBuff';
import { MonsterPresence, type PVPFightMonster } from '../model/monster';
import { MonsterPath } from '../model/path';
import type { FightPanel, SideNumber } from '../viewInterfaces';
import { BossMonster } from './bossMonster';
import { playBossOut, SelectBossPanel } from './bossReel';
import type { BulletBase } from './bulletBase';
import { createBullet } from './bulletKinds';
import { playComboSkills } from './comboBanner';
import { DiceGrid } from './diceGrid';
import { effectUrl, pinnedMovie, playOnce } from './effects';
import type { Field } from './field';
import { playBomb, playChest, playStorm } from './fieldEffects';
import { FieldSprite } from './fieldSprite';
import { GroundBuffBase } from './groundBuffs';
import { HudPanel } from './hudPanel';
import type { MonsterBase } from './monsterBase';
import { createMonster } from './monsterKinds';
import { skillHits, strike } from './skillHits';
import { BossInfoAlert, FightComboSkillPanel } from './windows';

const columnStep = 84;
const rowStep = 87;

interface BoardSide {
  readonly towers: readonly DiceGrid[];
  readonly path: MonsterPath;
  readonly rankIcon?: Node;
}

/** The battlefield of two players. It draws; the server decides. */
export class PVPFightPanel extends HudPanel implements FightPanel, Field {
  /**
   * Both sides and the layers below are undefined until `init` has run.
   */
  self!: BoardSide;
  oppo!: BoardSide;
  groundSp!: Node;
  monsterSp!: Node;
  explosionSp!: Node;
  bulletSp!: Node;
  protected readonly selfLinePos: Path = ConstCollection.selfpvpLinePos;
  protected readonly oppoLinePos: Path = ConstCollection.oppopvpLinePos;
  /** Where the boards begin, and where bombs and storms strike, by side. */
  protected readonly boards: readonly [Point, Point] = [
    { x: 153, y: 744 },
    { x: 153, y: 95 },
  ];
  protected readonly bombY: readonly [number, number] = [870, 250];
  protected readonly stormY: readonly [number, number] = [600, 50];
  protected readonly showsRivalSkills: boolean = true;
  private wildSp!: Node;
  private healthSp!: Node;
  private reel: SelectBossPanel | undefined;
  /**
   * By the id of the monster's record. Views are pooled and may change records, so read it through
   * `getMonster`, which checks that the view still shows that id.
   */
  private readonly monsterDic = new Map<number, MonsterBase>();
  /**
   * By the id of the buff's record. A buff view destroys itself when it is over but stays listed
   * here, so an entry may be a destroyed node.
   */
  private readonly groundDic = new Map<number, GroundBuffBase>();
  /** The wild doors, by the side on whose path they stand. */
  private readonly wildDoors: (Movie | undefined)[] = [];

  /**
   * Separate from the constructor: the base constructor runs before this class's own fields, such
   * as `boards` and the paths, have their values, and building the children reads them.
   */
  init(): void {
    this.createChildren();
  }

  /** Back to front. */
  protected createChildren(): void {
    const { container } = this;
    this.createGround();
    // The board layers are made now, to lie under the buttons and names, but are filled at the
    // end, when `createName` and `createRival` have made the rank icons that the sides keep.
    const [own, other] = [0, 1].map(() => layer(container));
    this.createScience();
    this.createSummonButton();
    this.createName();
    this.createHearts();
    this.createRival();
    this.createChatButtons();
    this.createGiveUp();
    this.createButtons();
    this.createCheat();
    this.createBossCount();
    this.groundSp = new Node(container);
    this.wildSp = new Node(container);
    this.monsterSp = layer(container);
    this.explosionSp = new Node(container);
    this.bulletSp = layer(container);
    // `HudPanel` makes this layer without a parent. Adding it here puts it over monsters and
    // bullets, with only the lifted health drawn above it.
    container.add(this.effectLayer);
    this.healthSp = new Node(container);
    this.self = this.createSide(Owner.self, own, this.selfLinePos, this.selfRankIcon);
    this.oppo = this.createSide(Owner.oppo, other, this.oppoLinePos, this.oppoRankIcon);
  }

  protected createSide(type: SideNumber, board: Node, line: Path, rankIcon?: Node): BoardSide {
    const { x, y } = this.boards[type];
    const towers = Array.from({ length: boardCells }, (_, i) => {
      // The cell in column 2, row 1 of the own board begins at x 153 + 2 * 84 = 321 and y 744 + 87
      // = 831.
      const [column, row] = this.cellAt(type, i);
      return new DiceGrid(board, this, type, i, { x: x + column * columnStep, y: y + row * rowStep });
    });
    return { towers, path: new MonsterPath(line), rankIcon };
  }

  /** Column and row of a cell: the opponent sits across the table. */
  protected cellAt(type: SideNumber, index: number): [column: number, row: number] {
    // Counting from the end turns the board by half a turn. On a board of 15 cells in 5 columns,
    // the opponent's cell 0 takes place 14: column 4, row 2.
    const place = type === Owner.self ? index : boardCells - 1 - index;
    return [place % boardColumns, Math.floor(place / boardColumns)];
  }

  private sideOf(type: number): BoardSide {
    return type === Owner.self ? this.self : this.oppo;
  }
  private get towers(): DiceGrid[] {
    return [...this.self.towers, ...this.oppo.towers];
  }

  bombNew(type: SideNumber): void {
    playBomb(this, { x: this.width / 2, y: this.bombY[type] });
  }

  addStorm(type: SideNumber, awakened: boolean): void {
    playStorm(this, { x: this.width / 2, y: this.stormY[type] }, awakened);
  }

  addPaw({ flag, id }: Message<'Dicecommonbuff'>): void {
    const cell = this.sideOf(flag).towers[id];
    if (cell) playOnce(this.container, effectUrl('skill_wild'), { ...cell.center, interval: 100 });
  }

  addTowerSp(gain: Message<'Commondicebuffaddsp'>): void {
    this.sideOf(gain.flag).towers[gain.id]?.addSp(gain);
  }

  addMomman({ flag, id, type }: Message<'Commondicebuffaddsp'>): void {
    const cell = this.sideOf(flag).towers[id];
    // Only the player's own chest has a target, the summon button. For the opponent, or in a mode
    // without that button, the chest opens and no SP fly.
    if (cell) playChest(this, cell.center, type === SpLook.awakenedChest, flag === Owner.self ? this.btnBuy : undefined);
  }

  synAllDice(): void {
    for (const cell of this.towers) cell.updateDice();
  }

  getMonster(id: number): MonsterBase | undefined {
    const monster = this.monsterDic.get(id);
    // The view may show another monster by now.
    return monster?.vo?.id === id ? monster : undefined;
  }

  setTower({ sides }: PVPFightData): void {
    for (const cell of this.towers) {
      // A cell without a die in the records is left as it is; nothing is cleared here.
      const vo = sides[cell.type].diceTower[cell.gridID];
      if (vo) cell.setInfo(vo);
    }
  }

  setTowerState(_fight: PVPFightData): void {
    for (const cell of this.towers) cell.refreshState();
  }

  /** Views follow their records by themselves: only new records need one. */
  setMonster({ sides }: PVPFightData): void {
    // First pass: lets go of views that no longer match. A monster that is `gone` is not retired
    // here, so its view can finish by itself.
    for (const [id, view] of this.monsterDic) {
      const { vo } = view;
      // A view whose record has vanished without dying is left over from before a reconnection.
      if (vo && vo.deathState !== MonsterPresence.gone && sides[vo.type].monsterDic.get(id) !== vo) view.retire();
      // A view without a record has nothing more to do with this id. Deleting entries from a Map
      // while looping over it is allowed and skips no others.
      if (!view.vo) this.monsterDic.delete(id);
    }
    for (const { monsters } of sides) {
      // Compares the records themselves and not their ids: after a reconnection a new object may
      // carry a known id, and it needs a view of its own.
      for (const vo of monsters) if (this.monsterDic.get(vo.id)?.vo !== vo) this.addMonster(vo);
    }
  }

  /** New monsters are drawn behind the others. */
  private addMonster(vo: PVPFightMonster, isShown = false): MonsterBase {
    const monster = createMonster(vo.monster, this, this.sideOf(vo.type).path);
    monster.setInfo(vo, isShown);
    this.monsterSp.add(monster, true);
    // Replaces any earlier view under this id. `setMonster` then finds the record shown and makes
    // no second view.
    this.monsterDic.set(vo.id, monster);
    return monster;
  }

  /** Shows the ground buffs that do not wait for a throw. */
  setGroundBuff({ sides }: PVPFightData): void {
    // Drops a view when its side no longer holds that very record, even if another record has
    // taken the id.
    for (const [id, { vo, type }] of this.groundDic) if (sides[type].groundBuffDic.get(id) !== vo) this.removeGroundBuff(id);
    for (const { groundBuffs, type } of sides) {
      for (const vo of groundBuffs) if (vo.isDue) this.addGroundBuff(vo, type);
    }
  }

  addBuff(vo: FightGroundBuff | undefined, type: SideNumber): void {
    // The new view marks the record as shown, so a second call for the same throw does nothing.
    if (vo?.state === GroundState.thrown) this.addGroundBuff(vo, type);
  }

  private addGroundBuff(vo: FightGroundBuff, type: SideNumber): void {
    // Must come first: a view that is overwritten in the map would stay on the ground with nothing
    // left to remove it by.
    this.removeGroundBuff(vo.id);
    this.groundDic.set(vo.id, new GroundBuffBase(this.groundSp, vo, type, this.sideOf(type).path));
  }

  private removeGroundBuff(id: number): void {
    this.groundDic.get(id)?.destroy();
    this.groundDic.delete(id);
  }

  touchGroundBuff(id: number): void {
    const buff = this.groundDic.get(id);
    if (buff && !buff.destroyed) buff.touch();
  }

  changeDice(_fight: PVPFightData): void {
    for (const cell of this.towers) cell.changeDice();
  }

  addDiceBullet(damage: DamageVo): void {
    const bullet = createBullet(damage.bullet);
    // Some bullets have no view; the damage then goes unseen.
    if (!bullet) return;
    bullet.setInfo(damage, this);
    this.bulletSp.add(bullet);
  }

  diceLvlup(): void {
    for (const cell of this.towers) cell.lvlup();
    this.levelupScience();
  }

  startMove(dragged: FightDiceVo): void {
    for (const cell of this.self.towers) cell.startMove(dragged);
  }

  stopMove(dragged: FightDiceVo): void {
    for (const cell of this.self.towers) cell.endMove(dragged);
  }

  /** Every frame. */
  update(): void {
    // Sorting must come before `liftLeaders`, which takes the order of the children for the order
    // on the path. Monsters that leave during their update are then already out of the list.
    updateAll<MonsterBase>(this.monsterSp);
    this.sortMonsters();
    this.liftLeaders();
    runState.bulletNum = this.bulletSp.children.length;
    for (const cell of this.self.towers) cell.update();
    for (const cell of this.oppo.towers) cell.update();
    updateAll<BulletBase>(this.bulletSp);
    updateAll<GroundBuffBase>(this.groundSp);
  }

  /** The monsters that have walked farthest are drawn in front. One sorting pass a frame is enough. */
  private sortMonsters(): void {
    const monsters = this.monsterSp.children as MonsterBase[];
    for (let i = 1; i < monsters.length; i++) {
      const [behind, before] = [monsters[i - 1], monsters[i]];
      // A step of a bubble sort: distances 5, 3, 1 become 3, 1, 5 in this frame and 1, 3, 5 in the
      // next. A view without a record counts as 0 and drifts to the back.
      if ((behind.vo?.distance ?? 0) > (before.vo?.distance ?? 0)) this.monsterSp.swapChildren(behind, before);
    }
  }

  /** Nearly every shot explodes on the first monster of a path, so its health is drawn above the shots. */
  private liftLeaders(): void {
    const monsters = this.monsterSp.children as MonsterBase[];
    const hasLeader = [false, false];
    // From the front backwards, so the first living monster met on each side is its leader. All
    // others get `undefined`, which takes back the lift of a former leader.
    for (let i = monsters.length - 1; i >= 0; i--) {
      const { vo } = monsters[i];
      const leads = !!vo && vo.deathState !== MonsterPresence.gone && !hasLeader[vo.type];
      if (leads) hasLeader[vo.type] = true;
      monsters[i].liftHealth(leads ? this.healthSp : undefined);
    }
  }

  stopUpdate(): void {
    for (const cell of this.towers) cell.stop();
    this.clearBullet();
  }

  endGame(): void {
    this.reel?.destroy();
    this.clearMonster();
    this.clearBuff();
    this.clearBullet();
    // The overlay lies over the result screen.
    this.overlay.clear();
  }

  clearMonster(): void {
    // Works on a copy, because `retire` takes the monster out of the list; looping over the list
    // itself would skip every second one.
    for (const monster of [...this.monsterSp.children] as MonsterBase[]) monster.retire();
    // The retired views may come back from the pool for other monsters, so the old ids must not
    // lead to them.
    this.monsterDic.clear();
  }

  clearBuff(): void {
    this.groundSp.clear();
    this.groundDic.clear();
  }

  clearBullet(): void {
    for (const bullet of [...this.bulletSp.children] as BulletBase[]) bullet.retire();
  }

  /** The boss flies in, and everything else gives way. */
  createBoss({ sides }: PVPFightData): void {
    for (const vo of sides.flatMap(({ monsters }) => monsters)) {
      // A boss gets its view here, already shown, and not by way of `setMonster`; `addMonster`
      // enters it in the map like any other.
      const boss = vo.isBoss ? this.addMonster(vo, true) : undefined;
      if (boss instanceof BossMonster) boss.initBoss();
    }
    for (const monster of [...this.monsterSp.children] as MonsterBase[]) monster.flyToCenter();
  }

  addDiceSkill(skill: Message<'Dicefightskill'>, type: SideNumber): void {
    const monster = this.getMonster(skill.monsterid);
    const kind = DataBase.getElementById('dice', skill.diceid)?.type;
    const cell = this.sideOf(type).towers[skill.location];
    const hit = skillHits[kind ?? 0];
    // The monster may have died, its view may show another one by now, or the kind of die may have
    // no hit of its own. The message is then dropped whole.
    if (!monster || !hit || !cell) return;
    strike(monster, skill, hit, cell.center);
    // The die moves only if the cell still holds the kind that struck, since it may have changed
    // while the message was on its way.
    if (hit.acts?.(skill) && cell.vo?.dice?.type === kind) cell.dice?.startSkill();
  }

  startExplosion({ distance, type, monsterid }: Message<'SyPumpkindice'>): void {
    this.getMonster(monsterid)?.removeBuff(BuffTypeEnum.PUMPKIN_BUFF);
    // Placed by the distance in the message and not by the monster, so the explosion is seen even
    // if that monster has already left.
    playOnce(this.explosionSp, effectUrl('pumpkin_explosion'), this.sideOf(type).path.at(distance));
  }

  /** A door that one side has opened stands on the other side's path. */
  addWild(type: SideNumber, { sides }: PVPFightData): void {
    const on = type === Owner.self ? Owner.oppo : Owner.self;
    if (sides[on].wildTime <= 0) return;
    // The door stands at the first point of the path.
    const [[x, y]] = this.sideOf(on).path.points;
    // Made once for each side and then reused: `showWild` hides it when the time is up, and the
    // next opening shows it again.
    this.wildDoors[on] ??= pinnedMovie(this.wildSp, effectUrl('wild_door'), { x, y, interval: 100, playing: false });
    const door = this.wildDoors[on];
    door.visible = true;
    door.play();
  }

  showWild({ sides }: PVPFightData): void {
    for (const { type, wildTime } of sides) {
      const door = this.wildDoors[type];
      if (!door?.visible || wildTime > 0) continue;
      door.stop();
      door.visible = false;
    }
  }

  playComboSkills(fight: PVPFightData, selfY: number, oppoY: number, done: () => void): void {
    // Calls the imported function, not this method: inside a class a bare name does not refer to
    // its members.
    playComboSkills(this.overlay, fight, [selfY, oppoY], done);
  }

  selectBoss(bosses: readonly MonsterVo[], index: number, done: () => void): void {
    // Ends a reel that is still turning, so there is one at most. It gets no parent from here,
    // which is why `endGame` and `destroy` have to destroy it too.
    this.reel?.destroy();
    this.reel = new SelectBossPanel(bosses, this.container.y, done);
    this.reel.selectBoss(index);
  }

  playBossOut(boss: MonsterVo): void {
    playBossOut(this.overlay, boss);
  }

  openComboSkill(fight: PVPFightData): void {
    fightAlerts.open(new FightComboSkillPanel(fight, this.showsRivalSkills));
  }

  openBossInfo(boss: MonsterVo): void {
    fightAlerts.open(new BossInfoAlert(boss));
  }

  override destroy(): void {
    if (this.destroyed) return;
    this.reel?.destroy();
    super.destroy();
    // The pools are static and hold views that are no longer children of this panel, so destroying
    // the panel does not reach them.
    FieldSprite.clearPools();
  }
}

/** A render group: adding or removing a child rebuilds only this layer. */
function layer(parent: Node): Node {
  const node = new Node(parent);
  node.enableRenderGroup();
  return node;
}

/** Updates every child once, though some leave meanwhile. */
function updateAll<T extends Node & { update(): void }>({ children }: Node): void {
  // `children` is the live list. If A leaves [A, B, C] during its update, B moves to index 0, and
  // the index stays there to meet it. An update must not insert a sibling before itself, or it
  // would run again.
  for (let i = 0; i < children.length; ) {
    const child = children[i] as T;
    child.update();
    if (children[i] === child) i++;
  }
}
