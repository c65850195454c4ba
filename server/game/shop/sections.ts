/*
 * Gives names to the shoptype numbers of the shop table and picks a section's rows.
 */
import { DataBase } from '../../../src/tables';

/** Sections of the shop table. */
export const section = {
  packs: 2,
  chests: 4,
  diamonds: 5,
  gold: 6,
  hot: 9,
  growth: 11,
  festival: 15,
  lineUps: 19,
  privileges: 20,
  boosts: 21,
};

/**
 * The filter makes a new array on each call, so callers may sort it without disturbing the table.
 */
export const shopRows = (type: number) => DataBase.getTableByName('shop').filter((row) => row.shoptype === type);
