/*
 * Describes a tutorial step, whose missing links are worked out from its own id.
 */
import { int, intOr, row, text, translated } from '../columns';

export class TutorDataVo extends row({
  id: int,
  content: translated('language'),
  direct: intOr(0),
  type: int,
  factory: text,
  worker: text,
  element: text,
  eventType: int,
  commond: text,
  backid: (attributes) => intOr(int(attributes, 'id'))(attributes, 'backid'),
  className: text,
  forced: int,
  // A row with id 38 and no `nextStep` gets 39.
  nextStep: (attributes) => intOr(int(attributes, 'id') + 1)(attributes, 'nextStep'),
  posit: intOr(-1),
}) {}
