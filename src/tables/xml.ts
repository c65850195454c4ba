/** The attributes of one element, entities resolved. */
export type Attributes = Record<string, string>;

const TAG = /<!--[\s\S]*?-->|<([\w:.-]+)((?:\s+[\w:.-]+\s*=\s*(?:"[^"]*"|'[^']*'))*)\s*\/?>/g;
const ATTRIBUTE = /([\w:.-]+)\s*=\s*(?:"([^"]*)"|'([^']*)')/g;
const ENTITIES: Attributes = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

function decode(value: string): string {
  const plain = /[\t\r\n]/.test(value) ? value.replace(/\r\n?|[\t\n]/g, ' ') : value;
  if (!plain.includes('&')) return plain;
  return plain.replace(/&(?:#x([\da-f]+)|#(\d+)|(\w+));/gi, (entity, hex?: string, decimal?: string, name?: string) => {
    if (name) return ENTITIES[name] ?? entity;
    return String.fromCodePoint(Number.parseInt(hex ?? decimal!, hex ? 16 : 10));
  });
}

function attributesOf(text: string): Attributes {
  const attributes: Attributes = {};
  for (const [, name, double, single] of text.matchAll(ATTRIBUTE)) attributes[name] = decode(double ?? single);
  return attributes;
}

export interface Table {
  root: Attributes;
  rows: Attributes[];
}

/**
 * Reads our configuration files: a root element around rows that carry attributes only. That is all of XML they use,
 * so one pass of a pattern does it, in the browser and in Node alike. Rows inside comments do not count.
 */
export function readXml(text: string, rowName: string): Table {
  const rows: Attributes[] = [];
  let root: Attributes | undefined;
  let rootName = '';
  for (const [, name, attributes] of text.matchAll(TAG)) {
    if (!name) continue;
    if (!root) {
      root = attributesOf(attributes);
      rootName = name;
    } else if (name === rowName) rows.push(attributesOf(attributes));
  }
  // A page of an error server or a half-loaded file must not pass for an empty table.
  if (!root || !(text.trimEnd().endsWith(`</${rootName}>`) || rows.length === 0)) throw new Error(`broken table of "${rowName}"`);
  return { root, rows };
}

const ESCAPES: Attributes = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', '\n': '&#10;' };

export const escapeXml = (value: string): string => value.replace(/[&<>"\n]/g, (char) => ESCAPES[char]);
