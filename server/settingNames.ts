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

/** Kept apart from the values, so that a check of these at the start can tell an operator of a misspelt name. */
export interface Settings extends Record<Switch, boolean> {
  maintenance: string;
  announcement: string;
  identity: Identity;
  proxies: string[];
}
