import { buffRows, bulletRows, monsterRows, monsterskillRows } from './battle';
import {
  dicedetailsRows,
  diceshowRows,
  expressionRows,
  recommenddiceRows,
  skinRows,
  syncytiumdiceRows,
  syncytiumskillRows,
} from './collection';
import { diceawakenRows, diceconsumeRows, diceRows } from './dice';
import { articleRows, everydayshopRows, shopRows, treasureRows } from './items';
import { honorRows, levelRows, rankRows, trophyRows } from './progress';
import type { RawTables } from './raw';
import { activityRows, dicetabloidRows, knowledgeRows, legionpersonalRows, legionphotoRows, photoRows, tutorRows } from './world';

/** All tables as the content describes them, texts in every language. */
export const tables: RawTables = {
  article: articleRows,
  diceawaken: diceawakenRows,
  dice: diceRows,
  diceconsume: diceconsumeRows,
  trophy: trophyRows,
  monsterskill: monsterskillRows,
  monster: monsterRows,
  bullet: bulletRows,
  rank: rankRows,
  buff: buffRows,
  treasure: treasureRows,
  level: levelRows,
  shop: shopRows,
  everydayshop: everydayshopRows,
  expression: expressionRows,
  skin: skinRows,
  dicetabloid: dicetabloidRows,
  photo: photoRows,
  legionphoto: legionphotoRows,
  legionpersonal: legionpersonalRows,
  recommenddice: recommenddiceRows,
  dicedetails: dicedetailsRows,
  activity: activityRows,
  honor: honorRows,
  syncytiumdice: syncytiumdiceRows,
  syncytiumskill: syncytiumskillRows,
  diceshow: diceshowRows,
  tutor: tutorRows,
  knowledge: knowledgeRows,
};
