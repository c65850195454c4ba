/*
 * Works out which files a battle needs and keeps hold of them until it closes. The list functions
 * walk the fight data and the tables, turn names into URLs by kind and folder, and return plain
 * `Asset` arrays; the class loads such arrays and later gives them back. Dice contribute through
 * two tables keyed by dice type, the second of which is added on top of the first once a die is
 * awakened. The lists may repeat a URL, for instance when both sides bring the same die. An
 * instance serves a single battle, because its end mark is never reset.
 */
import { type Asset, type AssetKind, assets } from '../../engine';
import { BuffTypeEnum, DiceCollection, FightTypeEnum, MonsterType } from '../../protocol';
import { AppConfig, type BuffVo, DataBase } from '../../tables';
import type { BattleSide } from './model/battleSide';
import type { PVPFightData } from './model/fightData';
import type { FightScienceVo } from './model/fightScience';
import { monsterSheet } from './view/monsterFigure';

/** The assets of a battle: most are loaded before it begins, and all but the sounds are released when it closes. */
export class FightResources {
  readonly list: Asset[];
  /**
   * Everything whose loading was started and that has not been released yet, from both lists.
   */
  private held: Asset[] = [];
  /**
   * Set by `release` and read by `load` after its wait, so that a battle closed in the meantime
   * does not start on the later assets.
   */
  private isOver = false;

  /** An asset that several dice need is loaded once. The battle does not wait for the assets in `later`. */
  constructor(
    list: readonly Asset[],
    private readonly later: readonly Asset[] = [],
  ) {
    // Keyed by URL, so a repeated asset keeps the place of its first appearance. Only this list is
    // freed of repeats; `later` is taken as it comes.
    this.list = [...new Map(list.map((asset) => [asset.url, asset])).values()];
  }

  /**
   * Resolves with the outcome of the main list alone. The later list is started after it, so that
   * the two do not compete, and its outcome is not passed on.
   */
  async load(onProgress: (part: number) => void): Promise<boolean> {
    const hasArrived = await this.hold(this.list, onProgress);
    if (!this.isOver) this.hold(this.later);
    return hasArrived;
  }

  private hold(list: readonly Asset[], onProgress?: (part: number) => void): Promise<boolean> {
    // Noted before the loading starts, so that a release in the middle of a load also covers the
    // assets still on their way.
    this.held.push(...list);
    return assets.load([...list], onProgress);
  }

  /** Sounds stay for the next battle. */
  release(): void {
    this.isOver = true;
    // `splice(0)` empties `held` while handing its contents over, so a second call has nothing
    // left to release.
    assets.release(this.held.splice(0).filter(({ kind }) => kind !== 'sound'));
  }
}

/**
 * Empty names are dropped before the folder and the ending are joined on; otherwise a blank table
 * cell would request the bare folder. The names 'a' and '' with folder 'x/' and ending '.sk' give
 * only 'x/a.sk'.
 */
const files = (kind: AssetKind, folder: string, names: readonly string[], ending = ''): Asset[] =>
  names.filter(Boolean).map((name) => ({ url: folder + name + ending, kind }));

/**
 * Unlike the helpers for atlases and skeletons, this one adds no ending: the names have to bring
 * their own.
 */
export const pictures = (folder: string, ...names: string[]) => files('picture', folder, names);
export const atlases = (...names: string[]) => files('atlas', AppConfig.RES_URL, names, '.atlas');
export const effects = (...names: string[]) => files('atlas', `${AppConfig.RES_URL}effect/`, names, '.atlas');
/**
 * The ending is added before `files` drops empty names, so an empty name would survive as '.png'.
 * Pass only real names.
 */
const backgrounds = (...names: string[]) => pictures(AppConfig.BG_URL, ...names.map((name) => `${name}.png`));
const skeletons = (...names: string[]) => files('skeleton', AppConfig.DICE_URL, names, '.sk');

/** What a kind needs besides its face and bullets: names of effects, of backgrounds, of skeletons. */
interface Extra {
  effects?: string[];
  bg?: string[];
  skeletons?: string[];
}
/**
 * Keyed by dice type. An entry is a function where the choice depends on the kind of fight, and
 * `extrasOf` resolves both forms.
 */
type Extras = Partial<Record<number, Extra | ((fighttype: number) => Extra)>>;

const isCoop = (fighttype: number) => fighttype === FightTypeEnum.PVE_FIGHT;
/**
 * Builds an entry with one effect for the coop fight and another for the rest. `effects` comes
 * after the spread because it replaces the list in `more` with a merged one. `coopOr('kill_up',
 * 'kill_down', pictured('skill_light'))` yields effect 'kill_up' and background 'skill_light' in
 * coop, and 'kill_down' with the same background elsewhere.
 */
const coopOr =
  (own: string, other: string, more: Extra = {}) =>
  (fighttype: number) => ({
    ...more,
    effects: [isCoop(fighttype) ? own : other, ...(more.effects ?? [])],
  });
const animated = (...names: string[]): Extra => ({ effects: names });
const pictured = (...names: string[]): Extra => ({ bg: names });

const D = DiceCollection;

const extras: Extras = {
  [D.Elec_Dice]: pictured('dice_light_yellow'),
  [D.Light_Dice]: animated('buff_speed'),
  [D.Crit_Dice]: animated('buff_crit'),
  [D.Arrow_Dice]: animated('skill_arraw'),
  [D.LightRed_Dice]: pictured('dice_light_red'),
  [D.Nuclear_Dice]: { bg: ['Nbomb'], effects: ['NBomb_explosion'] },
  [D.Lightsaber_Dice]: animated('light_sword'),
  [D.Hell_Dice]: animated('buff_death'),
  [D.Grow_Dice]: animated('skill_grow'),
  [D.Summon_Dice]: animated('skill_summon'),
  [D.Sun_Dice]: pictured('sun_round'),
  [D.Kill_Dice]: coopOr('kill_up', 'kill_down', pictured('skill_light')),
  [D.Gun_Dice]: animated('gun_target'),
  [D.Transfer_Dice]: coopOr('sp_monster_die', 'sp_monster_out'),
  [D.Time_Dice]: animated('buff_time'),
  [D.Combination_Dice]: animated('combo'),
  [D.Moon_Dice]: { bg: ['moon_round'], effects: ['buff_moon'] },
  [D.Rage_Dice]: animated('skill_rage'),
  [D.Magic_Dice]: animated('skill_magic'),
  [D.Wild_Dice]: animated('skill_wild'),
  [D.Mammon_Dice]: animated('skill_mammon'),
  [D.Oracle_Dice]: animated('oracle_combo', 'oracle_explosion'),
  [D.Seiya_Dice]: { bg: ['meteor'], effects: ['meteor_explosion'] },
  [D.Pharaoh_Dice]: { effects: ['skill_stone'], bg: ['skill_band'] },
  [D.Thor_Dice]: pictured('dice_light_blue'),
  [D.Satan_Dice]: animated('satan_combo'),
  [D.Sakura_Dice]: coopOr('sakura_up', 'sakura_down', pictured('sakura_light', 'sakura_sign')),
  [D.Drum_Dice]: animated('buff_drum'),
  [D.Angel_Dice]: { bg: ['angel_light'], effects: ['skill_angel'] },
  [D.Water_Dice]: animated('skill_water'),
  [D.Pumpkin_Dice]: animated('pumpkin_explosion'),
  [D.Flag_Dice]: animated('skill_explorsion'),
  [D.Berserker_Dice]: animated('buff_berserker'),
  [D.Eat_Dice]: animated('eat_combo'),
  [D.Fairy_Dice]: animated('skill_fairy'),
  [D.Sacrifice_Dice]: animated('skill_sacrifice', 'skill_addsp'),
  [D.Bull_Dice]: animated('effect_bull'),
  [D.Iceblast_Dice]: animated('skill_iceblast'),
  [D.Meteor_Dice]: { bg: ['meteorfire'], effects: ['meteorfire_explosion'] },
  [D.Nevermore_Dice]: { bg: ['shadow_soul'], effects: ['skill_shadow'] },
  [D.Cross_Buff_Dice]: animated('buff_cross_0', 'buff_cross_1'),
  [D.Ice_Dragon_Dice]: animated('dragon_explosion1', 'dragon_explosion2'),
};

/**
 * Each kind of fight has its own pair: 2 and 3 for coop, 4 and 5 for the circle fight, 0 and 1 for
 * everything else.
 */
const bombPictures = (fighttype: number) => {
  if (isCoop(fighttype)) return ['bomb_buff_2', 'bomb_buff_3'];
  return fighttype === FightTypeEnum.CIRCLE_FIGHT ? ['bomb_buff_4', 'bomb_buff_5'] : ['bomb_buff_0', 'bomb_buff_1'];
};

/**
 * Loaded in addition to the entry in `extras`, not in place of it, so only what awakening adds
 * belongs here.
 */
const awakenedExtras: Extras = {
  [D.Nuclear_Dice]: (fighttype) => ({ skeletons: ['bombN'], bg: bombPictures(fighttype) }),
  [D.Joker_Dice]: animated('skill_copy'),
  [D.Lightsaber_Dice]: animated('buff_sword'),
  [D.Hell_Dice]: animated('buff_death_1'),
  [D.Grow_Dice]: animated('skill_grow1'),
  [D.Summon_Dice]: animated('skill_summon1'),
  [D.Nutrition_Dice]: animated('effect_lv_add'),
  // In coop the awakened die adds nothing to its plain entry.
  [D.Transfer_Dice]: (fighttype) => (isCoop(fighttype) ? {} : animated('sp_monster_out1')),
  [D.Time_Dice]: animated('buff_time1'),
  [D.Combination_Dice]: animated('combo_1'),
  [D.Wild_Dice]: { bg: ['wild_point'], effects: ['wild_door'] },
  [D.Mammon_Dice]: animated('skill_mammon1'),
  [D.Oracle_Dice]: animated('oracle_combo1', 'oracle_explosion1'),
  [D.Seiya_Dice]: { bg: ['meteor1'], effects: ['meteor_explosion1'] },
  [D.Thor_Dice]: pictured('dice_light_pink'),
  [D.Moon_God_Dice]: animated('buff_change'),
  [D.Meteor_Dice]: animated('buff_xinyan'),
};

/**
 * Buff types without an entry load only their icons.
 */
const buffEffects: Partial<Record<number, string>> = {
  [BuffTypeEnum.DEATH_BUFF]: 'skill_death',
  [BuffTypeEnum.N_DEATH_BUFF]: 'skill_ndeath',
  [BuffTypeEnum.RETURN_BUFF]: 'skill_return',
};

/**
 * An undefined buff gives an empty list, so callers can pass optional fields without a check.
 * Blank icon names fall away in `files`.
 */
export function buffResources(buff: BuffVo | undefined): Asset[] {
  if (!buff) return [];
  const effect = buffEffects[buff.type];
  return [...pictures(AppConfig.BUFF_URL, buff.icon, buff.icon1, buff.icon2), ...(effect ? effects(effect) : [])];
}

/** The assets of a buff and of the one that it leaves behind. */
const withDeathBuff = (buff: BuffVo | undefined) => [...buffResources(buff), ...buffResources(buff?.deathbuffVo)];

/**
 * A dice type without an entry is normal and needs nothing extra.
 */
function extrasOf(table: Extras, kind: number, fighttype: number): Asset[] {
  const entry = table[kind];
  const extra = typeof entry === 'function' ? entry(fighttype) : entry;
  if (!extra) return [];
  return [...effects(...(extra.effects ?? [])), ...backgrounds(...(extra.bg ?? [])), ...skeletons(...(extra.skeletons ?? []))];
}

/**
 * A missing bullet row or animation becomes an empty name, which `files` drops, so such a bullet
 * causes no request.
 */
const explosions = (bullets: readonly number[]) =>
  files(
    'atlas',
    AppConfig.BULLET_URL,
    bullets.map((id) => DataBase.getElementById('bullet', id)?.explosionanimation ?? ''),
    '.atlas',
  );

/**
 * Collects the files of one die on one side. An entry without a dice row contributes nothing. The
 * awakened state swaps `icon1` for `icon4`, but otherwise only adds to the plain set.
 */
function diceResources(entry: FightScienceVo, fighttype: number): Asset[] {
  const { dice, awakennum, buff, buff1, buff2 } = entry;
  if (!dice) return [];
  const isAwake = awakennum > 0;
  const plain = [
    ...skeletons(dice.bonescartoon),
    ...pictures(AppConfig.ICON_URL, isAwake ? dice.icon4 : dice.icon1, dice.icon2),
    ...explosions(dice.bulletArr),
    ...extrasOf(extras, dice.type, fighttype),
    ...withDeathBuff(buff),
  ];
  // For this type `content` carries the id of a further buff as text, hence the parsing.
  if (dice.type === D.Wild_Dice) plain.push(...buffResources(DataBase.getElementById('buff', Number.parseInt(dice.content, 10))));
  // The second bullet list, `buff1` and `buff2` are loaded only for an awakened die.
  if (!isAwake) return plain;
  const awakened = extrasOf(awakenedExtras, dice.type, fighttype);
  return [...plain, ...explosions(dice.bulletArr1), ...withDeathBuff(buff1), ...withDeathBuff(buff2), ...awakened];
}

/** The portraits on the reel and beside the countdown. The walking monsters are all on one sheet. */
const bossPortraits = () =>
  DataBase.getTableByName('monster')
    .filter(({ type }) => type === MonsterType.boss)
    .flatMap(({ icon, icon1, icon2, icon3 }) =>
      pictures(AppConfig.MONSTER_URL, ...(AppConfig.active_boss ? [icon2, icon3] : [icon, icon1])),
    );

/**
 * A side without a combo skill needs nothing. The background follows the quality of the skill:
 * quality 3 asks for 'dice_bg_3.png'.
 */
function comboResources({ comboSkill }: BattleSide): Asset[] {
  const row = comboSkill.maxskill?.syncytiumskill;
  if (!row) return [];
  return [...pictures(AppConfig.SKILL_URL, row.icon, `dice_bg_${row.quality}.png`), ...skeletons('zuheji')];
}

/**
 * Splits at any run of white space, so a list may span several lines. Without the trim, the line
 * break at the start of such a list would produce an empty first name.
 */
const words = (text: string) => text.trim().split(/\s+/);

const bossEffects = words(`
  boss_select_fire boss_summon boss_portal boss_lock boss_petrifaction boss_magic boss_change boss_aerolite boss_tar
  boss_aerolite_fall boss_aerolite_explor boss_recover boss_down boss_downgrade boss_sprint boss_fireball boss_egg boss_revive
  boss_fireball_explosion boss_summon_boss boss_portal_boss
`);
/**
 * Names without an ending, because `backgrounds` adds '.png'.
 */
const bossPictures = words('boss_refine_round boss_dragon boss_sprint_light boss_fireball egg');
const sounds = words('boss bossselect buy_success explosion fire monster_death science_lvl_up syn_fail syn_success');

/** Without the music: it is as large as all pictures together, and starts when it has loaded. */
const soundResources = (): Asset[] => sounds.map((name) => ({ url: AppConfig.getMusicName(name), kind: 'sound' }));

/** The battlefield of a ranked battle. */
export const fieldResources = ({ self, oppo }: PVPFightData): Asset[] => [
  ...pictures(AppConfig.BG_URL, self.skin?.icon1 ?? '', oppo.skin?.icon4 ?? '', 'red_light.png'),
  ...atlases('fight', 'pvpresult'),
];

/** Everything but the battlefield itself. */
export const fightResources = (fight: PVPFightData): Asset[] => [
  ...fight.sides.flatMap(({ dices }) => dices.flatMap((entry) => diceResources(entry, fight.fighttype))),
  ...fight.sides.flatMap(comboResources),
  ...commonResources(),
];

/** What every battle needs, whatever the players and their dice. */
export const commonResources = (): Asset[] => [
  ...atlases('bullet/ammunition'),
  ...bossPortraits(),
  { url: monsterSheet(), kind: 'skeleton' },
  ...effects('dice_science_lvlup', 'monster_death'),
  ...(AppConfig.device.miniGame ? [] : soundResources()),
];

/** What only bosses and the end of a battle show. */
export const laterResources = (): Asset[] => [
  ...effects(...bossEffects, 'win_label_effect', 'lose_label_effect'),
  ...backgrounds(...bossPictures),
  ...skeletons('bossyujing'),
];
