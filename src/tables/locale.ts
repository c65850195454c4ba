import { readXml } from './xml';

export type TextParameter = string | number;

let texts = new Map<string, string>();

/** Replaces the first "{0}", the first "{1}", … in one pass, so that a player's name may itself contain such a marker. */
function fill(text: string, parameters: readonly TextParameter[]): string {
  const open = new Set(parameters.keys());
  return text.replace(/\{(\d+)\}/g, (marker, index) => (open.delete(Number(index)) ? String(parameters[index]) : marker));
}

/** The interface texts of the chosen language pack. */
export const Locale = {
  parseXML(xml: string) {
    texts = new Map(readXml(xml, 'b').rows.map(({ key, value }) => [key, value]));
  },

  getString(key: string, parameters: readonly TextParameter[] = []): string | undefined {
    const text = texts.get(key);
    return text === undefined ? undefined : fill(text, parameters);
  },

  /** The texts prefix + first, prefix + first + 1, … up to the first one missing. */
  getSerialString(prefix: string, first = 0): string[] {
    const found: string[] = [];
    for (let n = first, text = texts.get(prefix + n); text; text = texts.get(prefix + ++n)) found.push(text);
    return found;
  },

  /** A text for markup labels. Only the game's own texts may bring markup: "<" in a parameter is shown as it is. */
  getHtmlString(key: string, parameters: readonly TextParameter[] = []): string | undefined {
    const text = texts.get(key)?.replaceAll('|@', '<').replaceAll('@|', '>');
    const escaped = parameters.map((value) =>
      String(value).replaceAll('&', '&amp;').replaceAll('<', '&lt;').replaceAll('>', '&gt;'),
    );
    return text === undefined ? undefined : fill(text, escaped);
  },
};

/** The text for a key. A missing one shows its key, which the content check would have reported. */
export const t = (key: string, parameters?: readonly TextParameter[]): string => Locale.getString(key, parameters) ?? key;
