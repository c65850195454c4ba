/** The list with something at this place; if it has a place already, the two swap. */
export const placed = <T>(list: readonly T[], place: number, chosen: T): T[] =>
  list.map((one, i) => (i === place ? chosen : one === chosen ? list[place] : one));
