export { BigMonthlyCardModule, MonthlyCardModule, WeekCardModule } from './cardWorker';
export { ExchangeMallModule, PointsExchangeModule } from './exchange';
export { GiftBagModule } from './gifts';
export { CommodityModule, DiceGrowGiftModule, FormatGiftModule, GradeGrowthModule } from './offerWorker';
export { TreasuresShopModule } from './torches';
