/** Elements that load a file as soon as they are shown. */
const LOADS =
  /<(?:img|image|input|picture|source|track|audio|video|embed|iframe|object|link)(?![\w-])/iy;
const MAY_LOAD = /^<[a-z]{0,7}$/i;
/** Such a tag as it is commonly written, from its name on. */
const TAG = /<\w+((?:\s+[^\s"'<>/=]+(?:\s*=\s*(?:"[^"]*"|'[^']*'|[^\s"'`<>]+))?)*)\s*\/?>/y;
const ADDRESS = /\s(?:src|srcset|href|data|poster)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s"'`<>]+))/gi;
/** Longer ones, with the picture itself in them, aren't waited for. */
const LONGEST = 50_000;

const addressesIn = (html: string) =>
  [...html.matchAll(ADDRESS)].map((found) =>
    (found[1] ?? found[2] ?? found[3] ?? '').replaceAll('&amp;', '&').trim(),
  );

/**
 * Takes out of a model's HTML what would load a file from an address that `own` doesn't have. A page asks for such an
 * address at once, and whoever wrote a part of the material may have had the model put what it read into it.
 */
class Sieve {
  #held = '';
  #endsInTag = false;
  readonly #known: ReadonlySet<string>;

  constructor(own: string) {
    this.#known = new Set(addressesIn(own));
  }

  push(piece: string, isLast = false): string {
    this.#held += piece;
    let text = '';
    let at = 0;
    for (let next = this.#next(at); next >= 0; next = this.#next(at)) {
      text += this.#held.slice(at, next);
      at = next;
      LOADS.lastIndex = at;
      if (!LOADS.test(this.#held)) {
        if (!isLast && MAY_LOAD.test(this.#held.slice(at, at + 10))) break;
        text += '<';
        at += 1;
        continue;
      }
      TAG.lastIndex = at;
      const [tag] = (piece.includes('>') && TAG.exec(this.#held)) || [];
      if (!tag && !isLast && this.#held.length - at < LONGEST) break;
      const isKnown = tag && addressesIn(tag).every((address) => this.#known.has(address));
      // What nobody reads as a tag for sure is shown as text. A blank keeps what is around one from becoming another.
      text += isKnown ? tag : !tag ? '&lt;' : this.#isWithinTag(text) ? ' ' : '';
      at += tag?.length ?? 1;
    }
    const isOver = this.#next(at) < 0;
    if (isOver) text += this.#held.slice(at);
    this.#held = isOver ? '' : this.#held.slice(at);
    this.#endsInTag = this.#isWithinTag(text);
    return text;
  }

  /** Whether a "<" still stands open behind what was told so far. */
  #isWithinTag(text: string): boolean {
    const [open, close] = [text.lastIndexOf('<'), text.lastIndexOf('>')];
    return open === close ? this.#endsInTag : open > close;
  }

  #next = (from: number) => this.#held.indexOf('<', from);
}

export async function* withoutMedia(
  pieces: AsyncIterable<string>,
  own = '',
): AsyncGenerator<string> {
  const sieve = new Sieve(own);
  for await (const piece of pieces) {
    const text = sieve.push(piece);
    if (text) yield text;
  }
  const rest = sieve.push('', true);
  if (rest) yield rest;
}

/** The same for Markdown, whose pictures become links: nobody follows one without wanting to. */
export const markdownWithoutMedia = (markdown: string): string =>
  new Sieve('').push(markdown.replace(/!+\[/g, '['), true);
