/** The battlefields that took the place of those of earlier versions. */
const successors: Record<number, number> = { 1001: 2, 1002: 5, 1003: 6, 1004: 8, 1005: 11, 1006: 12 };
const firstSkinItem = 1004000;

const successorOf = (skin: number) => successors[skin] ?? skin;

/** The records of a player that name battlefields. */
export const recordsWithSkins = ['owned', 'unseen', 'style', 'shop'];

/** Puts today's battlefields into such a record of an earlier version. */
export function renewSkins(json: string): string {
  const record = JSON.parse(json);
  if (record.skins) record.skins = [...new Set(record.skins.map(successorOf))];
  if (record.skin) record.skin = successorOf(record.skin);
  for (const good of record.data?.senior ?? []) good.id = firstSkinItem + successorOf(good.id - firstSkinItem);
  return JSON.stringify(record);
}
