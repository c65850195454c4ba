/** A copy of the list with `chosen` at `place`; if the list holds it already, the two entries swap. */
export const placeOrSwap = <T>(list: readonly T[], place: number, chosen: T): T[] =>
  list.map((one, i) => (i === place ? chosen : one === chosen ? list[place] : one));
