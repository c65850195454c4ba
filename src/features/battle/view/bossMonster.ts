import { SystemTime } from '../../../common';
import { label, Node, type Picture, picture, stage, timers, tween } from '../../../engine';
import { FightTypeEnum } from '../../../protocol';
import { Locale } from '../../../tables';
import { fightData } from '../model/fightData';
import { MonsterPresence, Phoenix, type PVPFightMonster } from '../model/monster';
import type { MonsterPath } from '../model/path';
import { bossSkills } from './bossSkills';
import { effectUrl, pictureUrl, playOnce } from './effects';
import { MonsterBase } from './monsterBase';

const flightTime = 800;
const countUpTime = 400;
const talkTime = 2000;
const edge = 20;
/** The height of the tallest boss above its place on the path. */
const headHeight = 120;
const footHeight = 70;

const phoenixLooks: Partial<Record<Phoenix, string>> = { [Phoenix.egg]: 'boss_egg', [Phoenix.reborn]: 'boss_revive' };

/** A boss stops for its skills and says something about them. */
export class BossMonster extends MonsterBase {
  /** The skill that runs, 0 for none. */
  private skillId = 0;
  private endShow: (() => void) | undefined;
  private words: BossWords | undefined;
  private phoenix: Phoenix | undefined;
  private counted = 0;

  constructor() {
    super(true);
  }

  get walkPath(): MonsterPath {
    return this.path;
  }
  get battlefield() {
    return this.field;
  }
  get isAlive(): boolean {
    return !!this.vo && this.vo.deathState !== MonsterPresence.gone;
  }

  /** Places the boss at the start of its path, with its health still hidden. */
  initBoss(): void {
    this.hpTxt.text = '';
    const [[x, y]] = this.path.points;
    this.position.set(x, y);
  }

  override update(): void {
    super.update();
    if (this.vo) this.showPhoenix(this.vo);
  }

  protected override flyOver(): void {
    this.movehp = 0;
    this.bg.roar();
    const [[x, y]] = this.path.points;
    tween(this)
      .to({ movehp: this.vo?.blood ?? 0 }, countUpTime)
      .to({ x, y }, flightTime)
      .call(() => this.field.emit('.boss.out.over'));
  }

  protected get movehp(): number {
    return this.counted;
  }
  protected set movehp(value: number) {
    this.counted = value;
    this.showHp(value);
  }

  protected override move(): void {
    const { vo } = this;
    if (!vo) return;
    const now = SystemTime.now();
    const { skill } = vo;
    if (!this.skillId && skill && skill.starttime <= now && now < skill.endtime) this.useSkill(skill.skillid);
    else if (this.skillId && !(skill && now < skill.endtime)) this.endSkill();
    if (this.skillId) vo.lastTime = now;
    else super.move();
  }

  protected override monsterdie(): void {
    if (this.skillId) this.endSkill();
    super.monsterdie();
  }

  protected override reset(): void {
    this.endShow?.();
    this.endShow = undefined;
    this.skillId = 0;
    this.phoenix = undefined;
    this.words?.destroy();
    super.reset();
  }

  private useSkill(id: number): void {
    // An egg uses no skill. The skill can still begin when the boss is reborn.
    if (this.phoenix === Phoenix.egg) return;
    this.skillId = id;
    if (fightData.fighttype !== FightTypeEnum.CIRCLE_FIGHT) this.say(id);
    this.bg.roar();
    this.endShow = bossSkills[id]?.(this, this.vo!);
  }

  private say(skillId: number): void {
    const lines = Locale.getSerialString(`monster_skill_${skillId}_`, 1);
    if (!lines.length) return;
    this.words?.destroy();
    this.words = new BossWords(this.field.overlay, this, lines[Math.floor(Math.random() * lines.length)]);
  }

  private endSkill(): void {
    const id = this.skillId;
    this.skillId = 0;
    const end = this.endShow;
    this.endShow = undefined;
    end?.();
    this.field.emit('.boss.skill.end', id);
  }

  /** The state in which the boss is first seen plays no animation. */
  private showPhoenix({ phoenixState, monster }: PVPFightMonster): void {
    const before = this.phoenix;
    if (phoenixState === before) return;
    this.phoenix = phoenixState;
    if (phoenixState === Phoenix.egg) this.bg.show(monster, pictureUrl('egg'));
    else if (before === Phoenix.egg) this.bg.show(monster);
    const look = phoenixLooks[phoenixState];
    if (before !== undefined && look) playOnce(this.frontLayer, effectUrl(look), { interval: 100 });
  }
}

/** What a boss says for a moment. It lies over everything on the field, stones and auras of the dice included. */
class BossWords extends Node {
  private readonly grid: Picture = picture(this, { src: 'fight/word_grid.png', slice: '15,15,15,15', width: 250, height: 50 });
  private readonly arrow: Picture = picture(this, { src: 'fight/word_arrow.png', x: -17, pivotY: 24 });

  constructor(
    overlay: Node,
    private readonly boss: Node,
    text: string,
  ) {
    super(overlay);
    this.grid.height = label(this.grid, { text, x: 20, y: 15, width: 210, look: 'paper', wrap: true }).textHeight + 30;
    this.follow();
    timers.everyFrame(this, this.follow);
    timers.once(talkTime, this, this.destroy);
  }

  /** Stays above the boss's head, or below its feet near the top of the screen. */
  private follow(): void {
    const { x, y } = this.boss.toStage();
    const { width, height } = this.grid;
    const isAbove = y - headHeight - height > edge;
    this.position.set(this.boss.x, this.boss.y + (isAbove ? -headHeight : footHeight));
    this.arrow.scaleY = isAbove ? 1 : -1;
    this.grid.y = isAbove ? -8 - height : 8;
    this.grid.x = Math.min(Math.max(x, edge + width / 2), stage.width - edge - width / 2) - x - width / 2;
  }
}
