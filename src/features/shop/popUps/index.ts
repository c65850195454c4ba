export { BigMonthlyCardModule, MonthlyCardModule, WeekCardModule } from './cards';
export { PointsExchangeModule } from './exchange';
export { GiftBagModule } from './gifts';
export { CommodityModule, DiceGrowGiftModule, FormatGiftModule, GradeGrowthModule } from './offers';
export { TreasuresShopModule } from './torches';
