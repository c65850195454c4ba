import { evening, eveningEnd } from '../clock';
import type { Realm } from '../feature';
import { drawKoi } from './koi';
import { payLuckyDice } from './luckyDice';

/** Holds the draws that were missed while the server was down, and from then on one every evening. */
export function holdEveningDraws(realm: Realm): void {
  const now = realm.now();
  realm.after(eveningEnd(evening(now)) - now, () => holdEveningDraws(realm));
  drawKoi(realm);
  payLuckyDice(realm);
}
