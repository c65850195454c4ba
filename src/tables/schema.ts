/*
 * Ties each table name to the class that builds its rows, and derives the row types from that one
 * object. The names and types carry on into the store, so a table added here is at once a valid
 * name for `find` and `rowsOf`, with the right row type.
 */
import { ArticleVo } from './rows/article';
import { BuffVo, BulletVo, MonsterSkillVo, MonsterVo } from './rows/battle';
import { ExpressionVo, RecommenddiceVo, SkinVo, SyncytiumdiceVo, SyncytiumskillVo } from './rows/collection';
import { DiceawakenVo, DiceConsumeVo, DiceDetailVo, DiceshowVo, DiceTabloidVo, DiceVo } from './rows/dice';
import { LangPackVo } from './rows/langPack';
import { KnowledgeVo, LegionActivityVo, LegionPersonalVo, LegionphotoVo, PhotoVo } from './rows/profile';
import { HonorVo, LevelVo, RankVo, TrophyVo } from './rows/progress';
import { EverydayShopVo, ShopVo, TreasureVo } from './rows/shop';
import { TutorDataVo } from './rows/tutor';

/**
 * The row type of every table but `language`, in the order of reading: rows that look others up while they are built
 * come after them.
 */
export const ROW_TYPES = {
  article: ArticleVo,
  diceawaken: DiceawakenVo,
  dice: DiceVo,
  diceconsume: DiceConsumeVo,
  trophy: TrophyVo,
  monsterskill: MonsterSkillVo,
  monster: MonsterVo,
  bullet: BulletVo,
  rank: RankVo,
  buff: BuffVo,
  treasure: TreasureVo,
  level: LevelVo,
  shop: ShopVo,
  everydayshop: EverydayShopVo,
  expression: ExpressionVo,
  skin: SkinVo,
  dicetabloid: DiceTabloidVo,
  photo: PhotoVo,
  legionphoto: LegionphotoVo,
  legionpersonal: LegionPersonalVo,
  recommenddice: RecommenddiceVo,
  dicedetails: DiceDetailVo,
  activity: LegionActivityVo,
  honor: HonorVo,
  syncytiumdice: SyncytiumdiceVo,
  syncytiumskill: SyncytiumskillVo,
  diceshow: DiceshowVo,
  tutor: TutorDataVo,
  knowledge: KnowledgeVo,
  langpack: LangPackVo,
};

/**
 * `InstanceType` turns each class into the type of its instances, so `RowTypes['shop']` is
 * `ShopVo`. The store imports this type alone, which is gone at run time, so row classes can use
 * the store without importing this module in a circle.
 */
export type RowTypes = { [N in keyof typeof ROW_TYPES]: InstanceType<(typeof ROW_TYPES)[N]> };
