export { AppConfig, type Device, type HostGlobals, type LanguageSign, languageSignOf, type ServerEntry } from './appConfig';
export { ColorEnum } from './colorEnum';
export { ConstCollection, type Path, type Point } from './constCollection';
export { DataBase, TABLE_NAMES } from './dataBase';
export { Locale, type TextParameter, t } from './locale';
export { ArticleEntity, type ArticleVo, parseReward, parseRewards } from './rows/article';
export type { BuffVo, BulletVo, MonsterSkillVo, MonsterVo } from './rows/battle';
export type { ExpressionVo, RecommenddiceVo, SkinVo, SyncytiumdiceVo, SyncytiumskillVo } from './rows/collection';
export type {
  DiceawakenVo,
  DiceConsumeVo,
  DiceDetailVo,
  DicedetailGroupVo,
  DiceshowVo,
  DiceTabloidVo,
  DiceVo,
} from './rows/dice';
export type { LangPackVo } from './rows/langPack';
export type { KnowledgeVo, LegionActivityVo, LegionPersonalVo, LegionphotoVo, PhotoVo } from './rows/profile';
export type { HonorVo, LevelVo, RankVo, TrophyVo } from './rows/progress';
export type { EverydayShopVo, ShopVo, TreasureDiceVo, TreasureVo } from './rows/shop';
export { PackContent, ShopPayment } from './rows/shop';
export type { TutorDataVo } from './rows/tutor';
export type { RowTypes } from './schema';
export type { TableName } from './store';
export { branchOf, firstStepOf, isInTutorial, lastStepOf, NO_TUTOR_STEP, TutorBranch } from './tutorSteps';
export { readXml } from './xml';
