import type { Identity } from '../src/protocol';

type Switch =
  | 'anniversary'
  | 'phoneBinding'
  | 'accountBinding'
  | 'downloadGuide'
  | 'desktopGuide'
  | 'gazette'
  | 'survey'
  | 'secondSurvey'
  | 'adverts'
  | 'sharing'
  | 'privilegeGifts'
  | 'payments'
  | 'deletingComments'
  | 'logOut'
  | 'languageChange'
  | 'documents'
  | 'reviewEdition';

/** Kept apart from the values, which are checked against these names at the start: an operator may have misspelt one. */
export interface Settings extends Record<Switch, boolean> {
  maintenance: string;
  announcement: string;
  identity: Identity;
  proxies: string[];
}
