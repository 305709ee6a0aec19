/** As much XML as office files need. Neither a worker nor the server has a parser for it. */

const NAMED: Record<string, string> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" };

export const unescaped = (text: string): string =>
  text.replace(/&(?:#(x?)([\da-f]+)|(\w+));/gi, (whole, hex, code, name) => {
    if (name) return NAMED[name] ?? whole;
    const point = Number.parseInt(code, hex ? 16 : 10);
    return point <= 0x10ffff ? String.fromCodePoint(point) : whole;
  });

/** Some programs write every element with a prefix. */
export const withoutPrefixes = (xml: string): string => xml.replace(/<(\/?)\w+:(?=\w)/g, '<$1');

export interface Element {
  attributes: Record<string, string>;
  inside: string;
}

/** The elements of a name, one after the other; none may lie in another one of its own. */
export function* elements(xml: string, name: string): Generator<Element> {
  const found = new RegExp(`<${name}(\\s[^>]*?)?(?:/>|>([\\s\\S]*?)</${name}>)`, 'g');
  for (const [, attributes = '', inside = ''] of xml.matchAll(found)) {
    yield { attributes: attributesOf(attributes), inside };
  }
}

export const element = (xml: string, name: string): Element | undefined =>
  elements(xml, name).next().value ?? undefined;

function attributesOf(text: string): Record<string, string> {
  const pairs = Array.from(text.matchAll(/([\w:]+)\s*=\s*(?:"([^"]*)"|'([^']*)')/g));
  return Object.fromEntries(pairs.map(([, name, a, b]) => [name, unescaped(a ?? b ?? '')]));
}

/** All that is written in it, without how it is to be read aloud. */
export function writtenIn(xml: string): string {
  const texts = elements(xml.replace(/<rPh\b[\s\S]*?<\/rPh>/g, ''), 't');
  return unescaped(Array.from(texts, ({ inside }) => inside).join(''));
}
