/*
 * Describes one language pack; the file's `default` attribute is read into `isdefault`.
 */
import { fromAttribute, int, intOr, row, text } from '../columns';

export class LangPackVo extends row({
  id: int,
  type: int,
  langpack: text,
  langname: text,
  langsign: text,
  field: text,
  isdefault: fromAttribute('default', int),
  letter: int,
  sales: int,
  shenhe: intOr(0),
}) {}
