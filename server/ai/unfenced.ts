/** A line that some models put before a text, and the mark of the block of code that they wrap it in. */
const OPENING = /^(?:([^\n`]{1,150})\n\s*)?```(markdown|md|html|json)?[ \t]*(?:\n|$)/i;
/** Nobody begins a remark like this. */
const OWN_BEGINNING = /^[#<>|{[*-]/;
/** What follows the block is a remark, too, unless it is longer. */
const REMARK = 300;

/** Takes a text out of the block of code that it came in, piece by piece. Blocks that belong to the text stay. */
class Unwrapping {
  #held = '';
  #state: 'beginning' | 'bare' | 'wrapped' | 'after' = 'beginning';
  #isInBlock = false;

  push(piece: string): string {
    this.#held += piece;
    if (this.#state === 'beginning') {
      this.#held = this.#held.trimStart();
      if (mayOpen(this.#held)) return '';
      this.#begin();
    }
    return this.#state === 'bare' ? this.#take(this.#held.trimEnd().length) : this.#lines();
  }

  end(): string {
    if (this.#state === 'beginning') this.#begin();
    if (this.#state === 'bare') return this.#held.trimEnd();
    const text = this.#lines(true);
    if (this.#state !== 'after') return (text + this.#held).trimEnd();
    const after = this.#held.trimStart().slice('```'.length).trimEnd();
    const last = after.lastIndexOf('\n```');
    // What looked like the end was a block of the text's own where another end follows.
    if (last >= 0) return `${text}\n\`\`\`${after.slice(0, last)}`;
    return text + (after.length > REMARK ? after : '');
  }

  #begin(): void {
    const [opening = '', remark, kind] = OPENING.exec(this.#held) ?? [];
    const isWrapped = opening !== '' && (!remark || Boolean(kind));
    if (isWrapped) this.#held = this.#held.slice(opening.length);
    this.#state = isWrapped ? 'wrapped' : 'bare';
  }

  /** Whole lines of a wrapped text, without the blanks before what may be its end. */
  #lines(isLast = false): string {
    let end = 0;
    while (this.#state === 'wrapped') {
      const next = this.#held.indexOf('\n', end);
      if (next < 0 && !isLast) break;
      const line = this.#held.slice(end, next < 0 ? undefined : next).trim();
      if (line === '```' && !this.#isInBlock) this.#state = 'after';
      else {
        if (line.startsWith('```')) this.#isInBlock = !this.#isInBlock;
        if (next < 0) break;
        end = next + 1;
      }
    }
    return this.#take(this.#held.slice(0, end).trimEnd().length);
  }

  #take(length: number): string {
    const text = this.#held.slice(0, length);
    this.#held = this.#held.slice(length);
    return text;
  }
}

/** Whether more of the text may turn its beginning into that of a block. */
function mayOpen(text: string): boolean {
  if (OWN_BEGINNING.test(text)) return false;
  const [first = '', ...rest] = text.split('\n', 20);
  if (rest.length === 0) return first.length <= 150;
  if (first.startsWith('```') || first.length > 150) return false;
  const next = rest.join('\n').trimStart();
  return '```'.startsWith(next.slice(0, 3)) && !next.includes('\n');
}

/** A streamed text without the block of code that some models wrap it in. */
export async function* unfenced(pieces: AsyncIterable<string>): AsyncGenerator<string> {
  const unwrapping = new Unwrapping();
  for await (const piece of pieces) {
    const text = unwrapping.push(piece);
    if (text) yield text;
  }
  const rest = unwrapping.end();
  if (rest) yield rest;
}

export function withoutFence(text: string): string {
  const unwrapping = new Unwrapping();
  return (unwrapping.push(text) + unwrapping.end()).trim();
}
