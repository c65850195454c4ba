import { by, type DiceEntity } from '../../../model';

const quality = (die: DiceEntity) => -(die.dice?.quality ?? 0);
const place = (die: DiceEntity) => die.dice?.sort || 0;

export const byQuality = by(quality, place);

/** The sort orders of the collection, with the text keys of their menu entries. */
export const sorts = [
  { name: '按等级', order: by<DiceEntity>((die) => -die.level, quality, place) },
  { name: '按品质', order: byQuality },
  { name: '按可升级', order: by<DiceEntity>((die) => -Number(die.checkCanLevel()), quality, place) },
];

export const initialSort = sorts.findIndex(({ order }) => order === byQuality);
