/*
 * Joins the four rarity tables into one list of dice.
 */
import { epic } from './epic';
import { legendary } from './legendary';
import { normal } from './normal';
import { rare } from './rare';

/**
 * Keeps each table's own order, with normal first and legendary last.
 */
export const dice = [...normal, ...rare, ...epic, ...legendary];
