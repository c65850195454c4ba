export { BigMonthlyCardModule, MonthlyCardModule, WeekCardModule } from './cards';
export { ExchangeMallModule, PointsExchangeModule } from './exchange';
export { GiftBagModule } from './gifts';
export { CommodityModule, DiceGrowGiftModule, FormatGiftModule, GradeGrowthModule } from './offers';
export { TreasuresShopModule } from './torches';
