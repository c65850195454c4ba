/*
 * Builds the rows for monsters, their skills, bullets and buffs. Read-only fields are worked out
 * once while a row is built, whereas getters run at each access and so follow later changes of
 * `AppConfig`.
 */
import { AppConfig } from '../appConfig';
import { int, real, row, splitInts, text, translated } from '../columns';
import { find } from '../store';

export class MonsterSkillVo extends row({
  id: int,
  type: int,
  name: translated('language1'),
  describe: translated('language2'),
}) {}

export class MonsterVo extends row({
  id: int,
  type: int,
  bosstype: int,
  monstertype: int,
  name: translated('language1'),
  background: translated('language3'),
  background2: translated('language4'),
  icon: text,
  icon1: text,
  icon2: text,
  icon3: text,
  speed: int,
  /** Delays and cool-downs of the skills in milliseconds, joined by ",", for the battle server. */
  initialskilltime: text,
  skillgroup: text,
  skillcd: text,
  proportion: real,
  radius: int,
  display: int,
  sort: int,
  key: translated('language2'),
}) {
  /**
   * Looked up during construction, so the monsterskill table must be loaded before this one; an id
   * without a row is left out.
   */
  readonly skillList = splitInts(this.skillgroup).flatMap((id) => find('monsterskill', id) ?? []);
  /**
   * The key "a.png#Fast,b.png" gives the pictures "diceres/a.png" and "diceres/b.png" here and the
   * texts "Fast" and "" below, so equal indexes belong together.
   */
  readonly iconList = this.key.split(',').map((tag) => `diceres/${tag.split('#')[0]}`);
  readonly iconDesList = this.key.split(',').map((tag) => tag.split('#')[1] ?? '');

  get iconUrl() {
    return AppConfig.MONSTER_URL + (AppConfig.active_boss ? this.icon2 : this.icon);
  }
  get thumbIcon() {
    return AppConfig.MONSTER_URL + (AppConfig.active_boss ? this.icon3 : this.icon1);
  }
}

export class BulletVo extends row({
  id: int,
  type: int,
  bulletanimation: text,
  explosionanimation: text,
  proportion: int,
}) {
  get bulletURL() {
    return `bullet/ammunition/${this.bulletanimation}`;
  }
  get explosionURL() {
    return `${AppConfig.BULLET_URL}${this.explosionanimation}.atlas`;
  }
}

/**
 * An empty icon stays empty, as the bare folder would look like a picture address.
 */
const buffUrl = (icon: string) => (icon ? AppConfig.BUFF_URL + icon : '');

export class BuffVo extends row({
  id: int,
  icon: text,
  icon1: text,
  icon2: text,
  targettype: int,
  type: int,
  cover: int,
  time: int,
  superposition: int,
  effect: int,
  range: int,
  deathbuff: int,
}) {
  get iconUrl() {
    return buffUrl(this.icon);
  }
  get iconUrl1() {
    return buffUrl(this.icon1);
  }
  get iconUrl2() {
    return buffUrl(this.icon2);
  }
  get deathbuffVo(): BuffVo | undefined {
    return find('buff', this.deathbuff);
  }
}
