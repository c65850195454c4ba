/** Prices and limits that several features and the account record share. */
export const keysForChest = 10;
export const coopPrice = 50;
/** Tries that adverts bring in a day. */
export const coopAdverts = 3;
export const coopTimes = 5;
export const seasonPrice = 30;
export const rankFundPrice = 68;
export const birthdayPassPrice = 45;
export const circlePassPrice = 30;
