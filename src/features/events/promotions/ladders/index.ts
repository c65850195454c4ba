export * from './chestPoints';
export { default as RechargeCourtesyModule } from './lifetime';
export * from './streaks';
export { LeiChongModule, LeiXiaoModule, RiChongModule, RiXiaoModule } from './totals';
export * from './twoTabs';
