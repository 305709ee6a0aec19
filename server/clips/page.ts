import { htmlATexto, muestraAlgo } from '../../src/records/html';

/** What a page says about itself, and its own text without what stands around it. */
export interface ReadPage {
  title: string;
  author: string | null;
  publishedAt: string | null;
  excerpt: string;
  html: string;
  text: string;
}

/** How long a text is, and how long it takes to read. */
export function readingTime(text: string): { words: number; minutes: number } {
  const words = text.split(/\s+/).filter(Boolean).length;
  return { words, minutes: Math.max(1, Math.round(words / 220)) };
}

/** Never words of the page. */
const WITHOUT_WORDS = ['script', 'style', 'noscript', 'template', 'iframe', 'svg', 'object'];
/** What every page of a site has. */
const AROUND = ['nav', 'footer', 'aside', 'select'];
/** So, too, but some pages have their own text in them. */
const PERHAPS_AROUND = ['header', 'form'];
/** In letters: a search field has a few words, an article's beginning more. */
const HARDLY_ANY = 200;
/** A page's own text holds at least that much of all its words; else it has none of its own, such as a list. */
const OWN_SHARE = 0.3;

export function readPage(source: string, url: string): ReadPage {
  const html = without(source, WITHOUT_WORDS);
  const about = metaOf(html);
  const body = ownText(
    withoutButtons(withoutClosed(without(inside(html, 'body') ?? html, AROUND))),
  );
  const published = about('article:published_time') || about('date');
  return {
    title:
      about('og:title') ||
      entities(htmlATexto(inside(html, 'title') ?? ''))
        .replace(/\s+/g, ' ')
        .trim(),
    author: about('author') || about('article:author') || null,
    publishedAt: Number.isNaN(Date.parse(published)) ? null : new Date(published).toISOString(),
    excerpt: about('og:description') || about('description'),
    html: muestraAlgo(withoutComments(body)) ? withWholeAddresses(body, url) : '',
    text: wordsOf(body),
  };
}

/** A letter, all of which is its own. */
export function readMail(source: string, url: string): Pick<ReadPage, 'html' | 'text'> {
  const html = without(source, WITHOUT_WORDS);
  const body = inside(html, 'body') ?? html;
  return { html: withWholeAddresses(body, url), text: wordsOf(body) };
}

/** What an open one says may be the page itself. */
const withoutClosed = (html: string) =>
  without(html, ['dialog'], (dialog) => !/^<dialog[^>]*\sopen[\s=>/]/i.test(dialog));

/** Of the buttons, the questions that unfold their answers and the pictures that are made larger stay. */
function withoutButtons(html: string): string {
  const kept = without(html, ['button'], (button) => {
    const unfolds = /^<button[^>]*\saria-(?:expanded|controls)\s*=/i.test(button);
    const isMenu = /^<button[^>]*\saria-haspopup\s*=/i.test(button);
    return !(unfolds && !isMenu) && !/<img\s/i.test(button) && !/\?\s*$/.test(htmlATexto(button));
  });
  const tags = upToLast('>', kept);
  // The page's own lines, each by itself.
  return tags.replace(/<(\/?)button(?=[\s>/])[^>]*>/gi, '<$1div>') + kept.slice(tags.length);
}

/** The longest article, or all of a thread. */
function ownText(body: string): string {
  const length = lettersIn(body);
  const measured = (html: string) => ({ html, letters: lettersIn(html) });
  const [longest] = [threadOf(elements(body, 'article')), ...elements(body, 'main')]
    .map(measured)
    .sort((one, other) => other.letters - one.letters);
  if (longest && longest.letters >= length * OWN_SHARE) return longest.html;
  return without(body, PERHAPS_AROUND, (html) => lettersIn(html) < HARDLY_ANY);
}

/** In letters. One shorter article beside the longest is of the site. */
const ANSWER = 30;
/** Nobody reads a page with more of them. */
const MOST_POSTS = 2000;

/** Articles beside the longest are answers to it, or only point to theirs. */
function threadOf(articles: readonly string[]): string {
  const letters = articles.map(lettersIn);
  const longest = letters.indexOf(letters.reduce((most, each) => Math.max(most, each), 0));
  if (articles.length > MOST_POSTS) return articles[longest] ?? '';
  const posts = articles.filter((html, at) => at === longest || !pointsElsewhere(html));
  const isThread = posts.length > 2 || posts.every((html) => lettersIn(html) >= ANSWER);
  return isThread && posts.length > 1
    ? posts.map((html) => `<div>${html}</div>`).join('')
    : (articles[longest] ?? '');
}

/** Its title is a link, or hardly anything else stands there. */
function pointsElsewhere(article: string): boolean {
  if (!/<a\s/i.test(article)) return false;
  const links = elements(article, 'a');
  const titles = TITLES.filter((name) => article.includes(`<${name}`));
  return (
    titles.flatMap((name) => elements(article, name)).some((title) => /<a\s/i.test(title)) ||
    links.some((link) => /<h[1-6][\s>]/i.test(link)) ||
    lettersIn(links.join(' ')) > lettersIn(article) / 2
  );
}

const TITLES = ['h1', 'h2', 'h3', 'h4', 'h5', 'h6'];

const lettersIn = (html: string) => htmlATexto(withoutComments(html)).replace(/\s+/g, '').length;

const wordsOf = (html: string) =>
  htmlATexto(withoutComments(html))
    .split('\n')
    .map((line) => entities(line).replace(/\s+/g, ' ').trim())
    .filter(Boolean)
    .join('\n');

/**
 * Where something is looked for that ends so. Behind the last end, the text would be searched anew from each beginning:
 * a page made for that keeps the whole server busy for an hour.
 */
const upToLast = (end: string, html: string) => html.slice(0, html.lastIndexOf(end) + end.length);

function withoutComments(html: string): string {
  const commented = upToLast('-->', html);
  return commented.replace(/<!--.*?-->/gs, '') + html.slice(commented.length);
}

/** An HTML without elements of these names. Where nothing closes one, only its tag goes. */
function without(
  html: string,
  names: readonly string[],
  goes: (element: string) => boolean = () => true,
): string {
  const open = new RegExp(`<(${names.join('|')})(?=[\\s>/])[^>]*>`, 'gi');
  // From one that nothing closes on, looking again would take for ever.
  const unclosed = new Set<string>();
  const tags = upToLast('>', html);
  let kept = '';
  let at = 0;
  for (let match = open.exec(tags); match; match = open.exec(tags)) {
    const name = match[1]?.toLowerCase() ?? '';
    const end = unclosed.has(name) ? -1 : endOf(tags, name, match.index);
    if (end < 0) unclosed.add(name);
    const isKept = end >= 0 && !goes(html.slice(match.index, end));
    kept += html.slice(at, isKept ? end : match.index);
    at = end < 0 ? match.index + match[0].length : end;
    open.lastIndex = at;
  }
  return kept + html.slice(at);
}

/** Where an element ends that begins at a place, those of its kind inside it included. */
function endOf(html: string, name: string, from: number): number {
  const tags = new RegExp(`<(/?)${name}(?=[\\s>/])[^>]*>`, 'gi');
  tags.lastIndex = from;
  let depth = 0;
  for (let tag = tags.exec(html); tag; tag = tags.exec(html)) {
    depth += tag[1] ? -1 : 1;
    if (depth <= 0) return tag.index + tag[0].length;
  }
  return -1;
}

/** What stands in each element of a name that lies in no other one of it. */
function elements(html: string, name: string): string[] {
  const tags = upToLast('>', html);
  const open = new RegExp(`<${name}(?=[\\s>])[^>]*>`, 'gi');
  const found: string[] = [];
  for (let match = open.exec(tags); match; match = open.exec(tags)) {
    const end = endOf(tags, name, match.index);
    const until = end < 0 ? html.length : html.lastIndexOf('<', end - 1);
    found.push(html.slice(match.index + match[0].length, until));
    if (end < 0) break;
    open.lastIndex = end;
  }
  return found;
}

/** What stands in the first element of a name. */
function inside(html: string, name: string): string | null {
  const tags = upToLast('>', html);
  const open = new RegExp(`<${name}(?=[\\s>])[^>]*>`, 'i').exec(tags);
  if (!open) return null;
  const end = endOf(tags, name, open.index);
  const until = end < 0 ? html.length : html.lastIndexOf('<', end - 1);
  return html.slice(open.index + open[0].length, until);
}

function metaOf(html: string): (name: string) => string {
  const found = new Map<string, string>();
  for (const [tag] of upToLast('>', html).matchAll(/<meta\s[^>]*>/gi)) {
    const attribute = (name: string) =>
      new RegExp(`\\b${name}\\s*=\\s*(?:"([^"]*)"|'([^']*)')`, 'i')
        .exec(tag)
        ?.slice(1)
        .find(Boolean);
    const name = (attribute('property') ?? attribute('name'))?.toLowerCase();
    if (name && !found.has(name)) found.set(name, entities(attribute('content') ?? '').trim());
  }
  return (name) => found.get(name) ?? '';
}

/** One that stands in the page itself. */
const PICTURE = /^data:image\//i;

/** The page is read elsewhere than where it stood. */
function withWholeAddresses(html: string, base: string): string {
  const whole = (given: string) => {
    const address = given.replaceAll('&amp;', '&').trim();
    if (!URL.canParse(address, base)) return null;
    const { protocol, href } = new URL(address, base);
    const isHarmless = /^(?:https?|mailto):$/.test(protocol);
    return isHarmless ? href.replaceAll('&', '&amp;').replaceAll('"', '%22') : '';
  };
  const tags = upToLast('>', html);
  const attribute = /(\s)(src|href|srcset)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'>]+))/gi;
  const complete = tags.replace(/<[a-z][^>]*>/gi, (tag) =>
    atOnce(tag).replace(attribute, (all, before: string, name: string, ...given: string[]) => {
      const value = given.slice(0, 3).find((one) => one !== undefined) ?? '';
      if (name.toLowerCase() === 'srcset') {
        // Each address with the width that it is for.
        const each = value.split(/,\s+/).map((one) => {
          const [address = '', ...width] = one.trim().split(/\s+/);
          return [whole(address) ?? address, ...width].join(' ');
        });
        return `${before}${name}="${each.join(', ')}"`;
      }
      if (name.toLowerCase() === 'src' && PICTURE.test(value)) return all;
      const address = whole(value);
      if (address === null) return all;
      return address ? `${before}${name}="${address}"` : before;
    }),
  );
  return complete + html.slice(tags.length);
}

/** A picture that scripts would bring once somebody scrolls there. */
function atOnce(tag: string): string {
  if (!/^<img\s/i.test(tag)) return tag;
  const given = (name: string) =>
    new RegExp(`\\sdata-(?:lazy-)?${name}\\s*=\\s*(?:"([^"]*)"|'([^']*)'|([^\\s"'>]+))`, 'i')
      .exec(tag)
      ?.slice(1)
      .find(Boolean);
  const address = given('(?:src|original)') ?? given('srcset')?.trim().split(/\s/)[0];
  if (!address) return tag;
  return tag
    .replace(/\ssrc(?:set)?\s*=\s*(?:"[^"]*"|'[^']*'|[^\s"'>]+)/gi, '')
    .replace(/^<img/i, () => `<img src="${address.replaceAll('"', '%22')}"`);
}

const NAMED: Record<string, string> = {
  quot: '"',
  apos: "'",
  nbsp: ' ',
  laquo: '«',
  raquo: '»',
  ldquo: '“',
  rdquo: '”',
  lsquo: '‘',
  rsquo: '’',
  hellip: '…',
  ndash: '–',
  mdash: '—',
  iquest: '¿',
  iexcl: '¡',
  copy: '©',
  euro: '€',
  amp: '&',
  lt: '<',
  gt: '>',
};
const ACCENTS: Record<string, string> = {
  acute: '\u0301',
  grave: '\u0300',
  tilde: '\u0303',
  uml: '\u0308',
  circ: '\u0302',
  cedil: '\u0327',
};

/** "&eacute;", "&#233;" and "&quot;" as the characters that they stand for. */
const entities = (text: string) =>
  text.replace(/&(?:#(x?)([\da-f]{1,6})|(\w{2,8}));/gi, (all, hex, code, name) => {
    if (code) {
      const point = Number.parseInt(code, hex ? 16 : 10);
      return point > 0 && point <= 0x10ffff ? String.fromCodePoint(point) : '';
    }
    const [, letter = '', accent = ''] =
      /^([a-z])(acute|grave|tilde|uml|circ|cedil)$/i.exec(name) ?? [];
    return accent ? (letter + ACCENTS[accent]).normalize('NFC') : (NAMED[name] ?? all);
  });
