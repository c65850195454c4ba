/*
 * Builds the rows about dice: their base values, awakenings, upgrade costs, detail pages,
 * showcases and tabloids. The base class fills the columns first, and then the read-only fields
 * split lists and resolve ids once per row. Where such a field calls `find`, the other table has
 * to be loaded earlier. Getters that call `find` search at access, so they do not depend on the
 * loading order in that way.
 */
import { AppConfig } from '../appConfig';
import { int, intOr, row, splitInts, text, translated } from '../columns';
import { find } from '../store';
import { parseRewards } from './article';

export class DiceawakenVo extends row({
  id: int,
  diceid: int,
  name: translated('language1'),
  level: int,
  consume: text,
  dicelevel: int,
  describe: translated('language2'),
  describe1: translated('language3'),
  describe2: translated('language4'),
  critratedamage: int,
  probability: int,
  attack: intOr(0),
  attack1: intOr(0),
  speed: intOr(0),
  speed1: intOr(0),
  special1: translated('language5'),
  specialicon1: text,
  displaymode1: int,
  num1: int,
  special2: translated('language6'),
  specialicon2: text,
  displaymode2: int,
  num2: int,
  special3: translated('language7'),
  specialicon3: text,
  displaymode3: int,
  num3: int,
  special4: translated('language8'),
  specialicon4: text,
  displaymode4: int,
  num4: int,
  content: text,
  content1: text,
}) {
  /**
   * An empty `consume` still gives one entry that holds no item, so a length of 1 does not prove
   * that there is a cost.
   */
  readonly consumeArr = parseRewards(this.consume);

  get effectIcon1() {
    return AppConfig.ICON_URL + this.specialicon1;
  }
  get effectIcon2() {
    return AppConfig.ICON_URL + this.specialicon2;
  }
  get effectIcon3() {
    return AppConfig.ICON_URL + this.specialicon3;
  }
  get effectIcon4() {
    return AppConfig.ICON_URL + this.specialicon4;
  }
}

export class DiceVo extends row({
  id: int,
  name: translated('language1'),
  articleid: int,
  bonescartoon: text,
  icon1: text,
  icon2: text,
  icon3: text,
  icon4: text,
  openeffects: text,
  number: int,
  number1: int,
  bulletid: text,
  bulletid1: text,
  quality: int,
  dicelevel: int,
  describe: translated('language2'),
  type: int,
  output: intOr(0),
  auxiliary: intOr(0),
  attacktype: int,
  explain: translated('language3'),
  attack: int,
  upgradeattack: int,
  attackup: int,
  speed: int,
  upgradespeed: int,
  critrate: int,
  targettype: int,
  special1: translated('language4'),
  specialicon1: text,
  displaymode1: int,
  num1: int,
  uptype1: int,
  upgradeeffect1: int,
  effectup1: int,
  special2: translated('language5'),
  specialicon2: text,
  displaymode2: int,
  num2: int,
  uptype2: int,
  upgradeeffect2: int,
  effectup2: int,
  buffid: int,
  buffid1: int,
  buffid2: int,
  show: int,
  content: text,
  risestar1: translated('language6'),
  risestar2: translated('language7'),
  risestar3: translated('language8'),
  risestar4: translated('language9'),
  risestar5: translated('language10'),
  risestar6: translated('language11'),
  sort: int,
  describe1: translated('language12'),
  describe2: translated('language13'),
  whetherawaken: intOr(0),
  awaken: text,
  /** What the kind does in battle, for the battle server. */
  skilltype: text,
}) {
  readonly bulletArr = splitInts(this.bulletid);
  readonly bulletArr1 = splitInts(this.bulletid1);
  /**
   * Needs both the flag and a list of ids; otherwise the die has no awakenings. The diceawaken
   * table must be loaded before the dice table, and ids without a row drop out. Rows are put in
   * order of level: ids whose levels are 3, 1 and 2 come out as 1, 2, 3, whatever their order in
   * the text.
   */
  readonly awakenArr =
    this.whetherawaken === 1 && this.awaken
      ? splitInts(this.awaken)
          .flatMap((id) => find('diceawaken', id) ?? [])
          .sort((a, b) => a.level - b.level)
      : [];

  get article() {
    return find('article', this.articleid);
  }
  get scienceIcon() {
    return AppConfig.ICON_URL + this.icon1;
  }
  get thumbIcon() {
    return AppConfig.ICON_URL + this.icon2;
  }
  get awakenIcon() {
    return AppConfig.ICON_URL + this.icon3;
  }
  get awakenscienceIcon() {
    return AppConfig.ICON_URL + this.icon4;
  }
  get effectIcon1() {
    return AppConfig.ICON_URL + this.specialicon1;
  }
  get effectIcon2() {
    return AppConfig.ICON_URL + this.specialicon2;
  }
  get diceBoneSk() {
    return `${AppConfig.DICE_URL}${this.bonescartoon}.sk`;
  }
  get diceBoneImg() {
    return `${AppConfig.DICE_URL}${this.bonescartoon}.png`;
  }
}

/**
 * `DataBase` finds these rows by quality and level together and takes the first match, so a second
 * row with the same pair would never be returned by that search.
 */
export class DiceConsumeVo extends row({
  id: int,
  quality: int,
  level: int,
  consumegold: intOr(0),
  consumedice: intOr(0),
  critratedamage: intOr(0),
}) {}

/**
 * The literal numbers let TypeScript check the column names built from them below, such as
 * `groupname1`; a plain number array would not.
 */
const PAIRINGS = [1, 2, 3, 4, 5] as const;

export interface DicedetailGroupVo {
  groupname: string;
  /** The kinds of the pairing; the player's dice model turns them into dice. */
  diceids: number[];
  groupdescribe: string;
}

export class DiceDetailVo extends row({
  id: int,
  name: text,
  icon: translated('language1'),
  describe1: translated('language3'),
  describe2: translated('language4'),
  describe3: translated('language5'),
  groupname1: translated('language6'),
  dicegroup1: text,
  groupdescribe1: translated('language7'),
  groupname2: translated('language8'),
  dicegroup2: text,
  groupdescribe2: translated('language9'),
  groupname3: translated('language10'),
  dicegroup3: text,
  groupdescribe3: translated('language11'),
  groupname4: translated('language12'),
  dicegroup4: text,
  groupdescribe4: translated('language13'),
  groupname5: translated('language14'),
  dicegroup5: text,
  groupdescribe5: translated('language15'),
  channel: translated('language2'),
}) {
  /**
   * Empty texts are removed, so an index here need not match the column number.
   */
  readonly describeList = [this.describe1, this.describe2, this.describe3].filter(Boolean);
  /**
   * A pairing counts only when its name, dice and description are all filled. If just the second
   * lacks a description, the list holds pairings 1, 3, 4 and 5, in that order.
   */
  readonly groupList: DicedetailGroupVo[] = PAIRINGS.flatMap((n) => {
    const groupname = this[`groupname${n}`];
    const dicegroup = this[`dicegroup${n}`];
    const groupdescribe = this[`groupdescribe${n}`];
    return groupname && dicegroup && groupdescribe ? { groupname, diceids: splitInts(dicegroup), groupdescribe } : [];
  });
  /**
   * "a.png#Slow" gives "diceres/a.png" here and "Slow" in the next list. A tag without "#" gets an
   * empty text there, which keeps both lists equally long.
   */
  readonly iconList = this.icon.split(',').map((tag) => `diceres/${tag.split('#')[0]}`);
  readonly iconDesList = this.icon.split(',').map((tag) => tag.split('#')[1] ?? '');
  readonly dropList = this.channel ? this.channel.split(',') : [];

  /**
   * The detail row has no column for its die: it shares the die's id.
   */
  get dice() {
    return find('dice', this.id);
  }
}

export class DiceshowVo extends row({
  id: int,
  diceid: int,
  icon: text,
  icon1: text,
  dicegroup: text,
  describe: translated('language'),
}) {
  readonly desList = this.describe.split('#');
  /**
   * Keeps the order of the ids and skips those without a row. It holds the dice rows themselves,
   * so the dice table must be loaded before this one.
   */
  readonly diceList = splitInts(this.dicegroup).flatMap((id) => find('dice', id) ?? []);

  get dice() {
    return find('dice', this.diceid);
  }
  get nameIcon() {
    return AppConfig.SKILL_URL + this.icon;
  }
  get comboIcon() {
    return AppConfig.SKILL_URL + this.icon1;
  }
}

export class DiceTabloidVo extends row({ id: int, name: text, banner: text, icon: text, size: text }) {
  readonly sizeArr = splitInts(this.size);

  /**
   * Builds a new array at each access. An empty `icon` still gives one address, that of the folder
   * alone.
   */
  get imgArr() {
    return this.icon.split(',').map((name) => AppConfig.BG_URL + name);
  }
  get bannerUrl() {
    return AppConfig.ACTIVE_BANNER_URL + this.banner;
  }
}
