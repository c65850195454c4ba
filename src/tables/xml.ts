/** The attributes of one element, entities resolved. */
export type Attributes = Record<string, string>;

export interface Table {
  root: Attributes;
  rows: Attributes[];
}

const ENTITIES: Attributes = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

function decode(value: string): string {
  if (!/[&\t\r\n]/.test(value)) return value;
  const plain = value.replace(/\r\n?|[\t\n]/g, ' ');
  return plain.replace(/&(?:#x([\da-f]+)|#(\d+)|(\w+));/gi, (entity, hex?: string, decimal?: string, name?: string) => {
    if (name) return ENTITIES[name] ?? entity;
    return String.fromCodePoint(Number.parseInt(hex ?? decimal!, hex ? 16 : 10));
  });
}

/**
 * Reads the configuration files: a root element around rows that carry attributes only. That is all of XML they use, and
 * a plain walk over the text reads it in the browser and in Node alike. Rows inside comments do not count.
 */
export function readXml(text: string, rowName: string): Table {
  let root: Attributes | undefined;
  let closed = false;
  const rows: Attributes[] = [];
  let at = 0;

  /** The text up to a mark. Throws if the mark is missing, as in an error page or half a file. */
  const upTo = (mark: string) => {
    const end = text.indexOf(mark, at);
    if (end < 0) throw new Error(`The table of "${rowName}" is broken`);
    const found = text.slice(at, end);
    at = end + mark.length;
    return found;
  };

  const readAttributes = (): Attributes => {
    const attributes: Attributes = {};
    for (;;) {
      while (text.charCodeAt(at) <= 32) at++;
      if (text[at] === '>' || text[at] === '/') return attributes;
      const name = upTo('=').trimEnd();
      while (text.charCodeAt(at) <= 32) at++;
      attributes[name] = decode(upTo(text[at++]));
    }
  };

  for (at = text.indexOf('<'); at >= 0; at = text.indexOf('<', at)) {
    at++;
    if (text.startsWith('!--', at)) upTo('-->');
    else if (text[at] === '/') closed = true;
    else if (text[at] !== '?') {
      const start = at;
      while (text.charCodeAt(at) > 32 && text[at] !== '>' && text[at] !== '/') at++;
      const name = text.slice(start, at);
      const attributes = readAttributes();
      if (!root) {
        root = attributes;
        closed = text[at] === '/';
      } else if (name === rowName) rows.push(attributes);
    }
  }
  if (!root || !closed) throw new Error(`The table of "${rowName}" is broken`);
  return { root, rows };
}

const ESCAPES: Attributes = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\n': '&#10;' };

export const escapeXml = (value: string): string => value.replace(/[&<>"\n]/g, (char) => ESCAPES[char]);
