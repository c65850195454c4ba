import { evening, eveningEnds } from '../clock';
import type { Realm } from '../feature';
import { drawCarp } from './koi';
import { payLuckyDice } from './luckyDice';

/** Holds the draws that were missed while the server was down, and from then on one every evening. */
export function holdEveningDraws(realm: Realm): void {
  const now = realm.now();
  realm.after(eveningEnds(evening(now)) - now, () => holdEveningDraws(realm));
  drawCarp(realm);
  payLuckyDice(realm);
}
